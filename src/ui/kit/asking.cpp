#include "ui/kit/asking.h"

#include "protocol/wire.h"
#include "state/answers.h"
#include "ui/dialog/waiting_layers.h"

namespace {

// One `ask` or watch. It is its own waiter, so one screen can both watch an id and ask for it.
struct Wait : Object {
  Wait(Node* screen, std::span<const u32> ids, TimerId poll)
      : screen(screen), ids(ids.begin(), ids.end()), poll(std::move(poll)) {}

  bool isFor(std::span<const u32> wanted) const {
    return std::is_permutation(ids.begin(), ids.end(), wanted.begin(), wanted.end());
  }
  bool touches(std::span<const u32> wanted) const {
    return std::find_first_of(ids.begin(), ids.end(), wanted.begin(), wanted.end()) != ids.end();
  }
  bool abandoned() const { return !screen || !screen->isScheduled(poll); }

  void unlock() {
    const AskOpt held = std::exchange(locks, {.giveUp = 0});
    if (held.busy && screen) *held.busy = false;
    if (held.off) held.off->setEnabled(true);
    if (held.layer) CCProgress::closeProgress(layer ? layer->parent() : nullptr);
  }

  Weak<Node> screen;
  std::vector<u32> ids;
  TimerId poll;
  bool forLife = false;
  AskOpt locks{.giveUp = 0};
  Weak<CCProgress> layer;
  double waited = 0;
};

// All waits. It looks after those whose screen has closed or whose answer is lost.
class Waits : public Object {
 public:
  static Waits& shared() {
    static auto& waits = *new Waits;
    return waits;
  }

  Wait& add(Node* screen, std::span<const u32> ids, const TimerId& poll, float every, std::function<void()> body = {}) {
    // Asking again takes the place of the earlier wait; what that one locked stays locked until this one ends.
    Wait* wait = findIf([&](Wait& w) { return w.screen == screen && w.poll == poll && w.isFor(ids); });
    if (!wait) wait = waits_.emplace_back(Ref<Wait>::adopt(new Wait(screen, ids, poll)));
    screen->schedule(poll, every, [this, screen, poll, body](float seconds) {
      const Running outer = std::exchange(running_, {screen, &poll});
      body ? body() : (static_cast<Object*>(screen)->*poll.member)(seconds);
      running_ = outer;
    });
    scheduler().schedule(this, &Waits::lookAfter);
    return *wait;
  }

  // The wait that a `take` means: one of the poll that is running, or, when it is called by hand, any that fits.
  Wait* meantBy(Node* screen, std::span<const u32> ids) {
    auto ours = [&](Wait& w) { return w.screen == screen && (running_.screen != screen || w.poll == *running_.poll); };
    if (Wait* exact = findIf([&](Wait& w) { return ours(w) && w.isFor(ids); })) return exact;
    if (Wait* near = findIf([&](Wait& w) { return ours(w) && w.touches(ids); })) return near;
    return findIf([&](Wait& w) { return w.screen == screen && w.touches(ids); });
  }

  bool keepsBusy(const bool* busy) {
    return busy && findIf([&](Wait& w) { return w.locks.busy == busy && !w.abandoned(); }) && *busy;
  }

  void end(Ref<Wait> wait) {
    std::erase_if(waits_, [&](const Ref<Wait>& each) { return each.get() == wait.get(); });
    const bool pollStillNeeded = findIf([&](Wait& w) { return w.screen == wait->screen && w.poll == wait->poll; });
    if (wait->screen && !pollStillNeeded) wait->screen->unschedule(wait->poll);
    wait->unlock();
  }

 private:
  struct Running {
    const Node* screen = nullptr;
    const TimerId* poll = nullptr;
  };

  template <class Test>
  Wait* findIf(Test test) {
    auto found = std::find_if(waits_.begin(), waits_.end(), [&](const Ref<Wait>& each) { return test(*each); });
    return found == waits_.end() ? nullptr : found->get();
  }

  void lookAfter(float seconds) {
    for (const Ref<Wait>& wait : std::vector(waits_)) {
      wait->waited += seconds;
      const bool abandoned = wait->abandoned();
      if (!abandoned && !(wait->locks.giveUp > 0 && wait->waited >= wait->locks.giveUp)) continue;
      if (layerServesAnother(*wait)) wait->locks.layer = false;
      abandoned ? end(wait) : wait->unlock();
    }
    if (waits_.empty()) scheduler().unschedule(this, &Waits::lookAfter);
  }

  bool layerServesAnother(const Wait& wait) {
    CCProgress* shown = CCProgress::getProgress();
    if (!shown) return false;
    return shown != wait.layer || findIf([&](Wait& w) { return &w != &wait && w.locks.layer && !w.abandoned(); });
  }

  std::vector<Ref<Wait>> waits_;
  Running running_;
};

void begin(Node* self, std::span<const u32> ids, const TimerId& poll, AskOpt options, std::function<void()> body = {}) {
  Wait& wait = Waits::shared().add(self, ids, poll, options.every, std::move(body));
  for (u32 id : ids) {
    // What was locked can be tapped again only once its answer has been given up.
    if (options.layer || options.busy) Answers::shared().forget(&wait, id);
    Answers::shared().expect(&wait, id);
  }

  options.layer |= std::exchange(wait.locks.layer, false);
  wait.unlock();
  wait.locks = options;
  wait.waited = 0;
  if (options.busy) *options.busy = true;
  if (options.off) options.off->setEnabled(false);
  if (options.layer) {
    CCProgress::openProgress();
    wait.layer = CCProgress::getProgress();
  }
}

std::span<const u32> spanOf(AnswerIds ids) { return {ids.begin(), ids.size()}; }

}  // namespace

void ask(Node* self, const Protocol::Packet& request, AnswerIds ids, TimerId poll, AskOpt options) {
  if (Waits::shared().keepsBusy(options.busy)) return;
  begin(self, spanOf(ids), poll, options);
  request.send();
}

void askThen(Node* self, const Protocol::Packet& request, AnswerIds ids, std::function<void()> then, AskOpt options) {
  if (Waits::shared().keepsBusy(options.busy)) return;
  // Named after its answers, so that a wait whose answer was lost can't take the next one away.
  std::string name = "answers";
  for (u32 id : ids) name += " " + std::to_string(id);
  begin(self, spanOf(ids), name, options, [self, ids = std::vector(ids), then] {
    if (take(self, ids) && then) then();
  });
  request.send();
}

void awaitAnswers(Node* self, std::span<const u32> ids, TimerId poll, AskOpt options) {
  begin(self, ids, poll, options);
}

void watchAnswers(Node* self, AnswerIds ids, TimerId poll, float every) {
  Wait& wait = Waits::shared().add(self, spanOf(ids), poll, every);
  if (std::exchange(wait.forLife, true)) return;
  for (u32 id : ids) Answers::shared().watch(&wait, id);
}

bool arrived(Node* self, u32 id) {
  Wait* wait = Waits::shared().meantBy(self, {&id, 1});
  return Answers::shared().has(wait ? static_cast<Object*>(wait) : self, id);
}

u32 take(Node* self, std::span<const u32> ids, Take how) {
  Answers& answers = Answers::shared();
  Wait* wait = Waits::shared().meantBy(self, ids);
  const Object* waiter = wait ? static_cast<Object*>(wait) : self;

  std::vector<u32> come;
  std::copy_if(ids.begin(), ids.end(), std::back_inserter(come), [&](u32 id) { return answers.has(waiter, id); });
  if (come.empty() || (!how.any && come.size() < ids.size())) return 0;
  // A watcher of several ids is told of them one by one.
  if (how.any && wait && wait->forLife) come.resize(1);

  for (u32 id : come) answers.use(waiter, id, how.keep);
  if (wait && !wait->forLife) {
    for (u32 id : ids) answers.forget(wait, id);  // the outcomes that did not come
    Waits::shared().end(wait);
  }
  return come.front();
}

void pollUntil(Node* self, std::function<bool()> test, std::function<void()> then, float every) {
  static int serial = 0;
  const std::string name = "until " + std::to_string(++serial);
  self->schedule(name, every, [=](float) {
    if (!test()) return;
    self->unschedule(name);
    if (then) then();
  });
}
