#pragma once

#include "engine/notifications.h"
#include "protocol/wire.h"
#include "state/kept_answers.h"
#include "ui/kit/asking.h"

// Asks the server, and hands the answer's record to `then`:
//
//   askFor(this, Packet_C2S_HorseOmen::of(1), [this](const Packet_S2C_HorseOmen& omen) { words_->setText(omen.words);
//   });
//
// It is the answer to this question, whoever else asks the same. Where a handler works the record over and keeps it, it
// is as it is kept. All else is as with `askThen`.

// The record for one question. Until its own answer has come it follows those of the others.
template <class Answer>
class AwaitedRecord : public Object {
 public:
  explicit AwaitedRecord(Node* asker) : asker_(asker) {
    notifications::observe(std::to_string(Answer::kId), {this, &AwaitedRecord::onAnswer});
  }
  const Answer& record() const { return record_; }

 private:
  void onAnswer(Object* message) {
    if (hasCome_ || !asker_) return;
    record_ = keptAnswer<Answer> ? *keptAnswer<Answer> : Protocol::read<Answer>(*static_cast<Dedude::Buffer*>(message));
    hasCome_ = arrived(asker_, Answer::kId);
  }

  Weak<Node> asker_;
  Answer record_;
  bool hasCome_ = false;
};

template <class Named = void, class Request, class Then>
void askFor(Node* self, const Request& request, Then then, AskOpt options = {}) {
  using Answer = std::conditional_t<std::is_void_v<Named>, typename Request::AnsweredBy, Named>;
  const auto awaited = Ref<AwaitedRecord<Answer>>::adopt(new AwaitedRecord<Answer>(self));
  askThen<Answer>(
      self, request, [awaited, then] { then(awaited->record()); }, std::move(options));
}
