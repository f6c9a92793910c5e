#pragma once

#include "engine/menu.h"
#include "platform/types.h"

namespace Protocol {
struct Packet;
}

// Waiting for the server's answers. A wait ends with its node.
//
//   ask(this, Packet_C2S_AddTrainSolt::of(2), &CCTrainDialog::waitRes, {.layer = true});
//
//   void CCTrainDialog::waitRes(float) {
//     if (!take<Packet_S2C_AddTrainSoltRes>(this)) return;
//     // Here the flag is cleared, the poll has stopped and the waiting layer is closed.
//   }
//
// A request knows the answer that always follows it; another is named: ask<Packet_S2C_X>(this, request, …). All of
// these functions also take a list of ids, for several answers or those that are chosen at run time.

// While the answer to an order that he has given by a tap is out, prices and things may change under the next tap. So
// no button does anything then, in whatever window, but for those of boxes and the ways out, and soon the wheel shows
// why. An order is any request that is not declared as Quick and whose answer is awaited or declared.

using AnswerIds = std::initializer_list<u32>;

// The id of the named answer, else of the one that the request knows.
template <class Request, class Named>
constexpr u32 answerTo() {
  if constexpr (std::is_void_v<Named>) {
    return Request::AnsweredBy::kId;
  } else {
    return Named::kId;
  }
}

// What the screen itself locks while an answer is out. All of it is released on every way out, and once the request is
// given up.
struct AskOpt {
  float every = 0;       // seconds between polls; 0 = each frame
  bool layer = false;    // the waiting layer is open
  bool* busy = nullptr;  // a member of the screen, true meanwhile; a second `ask` with it sends nothing
  Weak<MenuItem> off{};  // disabled meanwhile
  // Seconds until the three are released, for who needs that later or earlier than when the request is given up (see
  // state/open_requests.h). The wait goes on.
  float giveUp = 0;
  static constexpr float kNever = std::numeric_limits<float>::infinity();
};

// Clears the flags of `ids`, sends, and runs `poll` until it takes the answer. Its first run is one period later.
void ask(Node* self, const Protocol::Packet& request, AnswerIds ids, TimerId poll, AskOpt options = {});
// The same without a poll of one's own: `then` runs once, when all of `ids` have come. Asking for the same
// ids again replaces it.
void askThen(Node* self, const Protocol::Packet& request, AnswerIds ids, std::function<void()> then,
             AskOpt options = {});
template <class Answer = void, class Request>
void ask(Node* self, const Request& request, TimerId poll, AskOpt options = {}) {
  ask(self, request, {answerTo<Request, Answer>()}, std::move(poll), std::move(options));
}
template <class Answer = void, class Request>
void askThen(Node* self, const Request& request, std::function<void()> then, AskOpt options = {}) {
  askThen(self, request, {answerTo<Request, Answer>()}, std::move(then), std::move(options));
}
// `ask` without the sending, for requests that go out elsewhere. Call it first.
void awaitAnswers(Node* self, std::span<const u32> ids, TimerId poll, AskOpt options = {});
inline void awaitAnswers(Node* self, AnswerIds ids, TimerId poll, AskOpt options = {}) {
  awaitAnswers(self, std::span(ids.begin(), ids.size()), std::move(poll), std::move(options));
}
template <class Answer>
void awaitAnswers(Node* self, TimerId poll, AskOpt options = {}) {
  awaitAnswers(self, {Answer::kId}, std::move(poll), std::move(options));
}
// Runs `poll` for the node's life; its `take` sees every arrival, whoever else takes it too.
void watchAnswers(Node* self, AnswerIds ids, TimerId poll, float every = 0);
template <class Answer>
void watchAnswers(Node* self, TimerId poll, float every = 0) {
  watchAnswers(self, {Answer::kId}, std::move(poll), every);
}

struct Take {
  bool any = false;   // one of the ids is enough
  bool keep = false;  // the flag stays set
};

// The first line of a poll. 0 = not yet; else the first of `ids` that has come, and the wait is over.
// Without an `ask` before it, it only tests and clears the flags.
u32 take(Node* self, std::span<const u32> ids, Take how = {});
inline u32 take(Node* self, AnswerIds ids, Take how = {}) {
  return take(self, std::span(ids.begin(), ids.size()), how);
}
template <class Answer>
u32 take(Node* self, Take how = {}) {
  return take(self, {Answer::kId}, how);
}
// Whether `take` would find the id: to look at an answer that may be somebody else's before taking it.
bool arrived(Node* self, u32 id);

// Buttons work again though an answer is out: he has been told something instead.
void settleOrders();
// `refusal` has come in place of what the waiting layer stands for. Who waits for the refusal itself goes on.
void endRefused(u32 refusal);
// None of `ids` will come. Else the next screen that asks for them would wait for one more.
void stopAsking(Node* self, AnswerIds ids);

// For the end flags of web requests and values of the Java side: `then` runs once, after `test` has said yes.
void pollUntil(Node* self, std::function<bool()> test, std::function<void()> then, float every = 0);
