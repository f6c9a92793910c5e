#include "ui/kit/asking.h"

#include "engine/director.h"
#include "engine/notifications.h"
#include "engine/quick_taps.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/requests/account.h"
#include "state/answer_interest.h"
#include "state/answers.h"
#include "state/open_requests.h"
#include "ui/dialog/box.h"
#include "ui/dialog/waiting_layers.h"
#include "ui/kit/animations.h"
#include "ui/kit/ways_out.h"

namespace {

constexpr double kShowsWhyAfter = 0.5;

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
    const AskOpt held = std::exchange(locks, {});
    if (held.busy && screen) *held.busy = false;
    if (held.off) held.off->setEnabled(true);
    if (held.layer) CCProgress::closeProgress(layer ? layer->parent() : nullptr);
  }

  Weak<Node> screen;
  std::vector<u32> ids;
  TimerId poll;
  bool forLife = false;
  AskOpt locks;
  Weak<CCProgress> layer;
};

// Boxes and the ways out work while an order is out.
bool worksMeanwhile(const MenuItem& item) {
  for (const Node* node = item.parent(); node; node = node->parent()) {
    if (dynamic_cast<const FramedBox*>(node) || dynamic_cast<const TouchBlocker*>(node)) return true;
  }
  return isWayOut(item);
}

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
    screen->schedule(poll, every, [this, screen, poll, every, body](float seconds) {
      // It would draw the screen anew under his finger, so it follows as soon as he lets go.
      if (quickTaps::isTouching()) return screen->schedule(poll, 0, {});
      if (every > 0) screen->schedule(poll, every, {});
      const Running outer = std::exchange(running_, {screen, &poll});
      body ? body() : (static_cast<Object*>(screen)->*poll.member)(seconds);
      running_ = outer;
    });
    return *wait;
  }

  // The wait that a `take` means: one of the poll that is running, or, when it is called by hand, any that fits.
  Wait* meantBy(Node* screen, std::span<const u32> ids) {
    auto ours = [&](Wait& w) { return w.screen == screen && (running_.screen != screen || w.poll == *running_.poll); };
    if (Wait* exact = findIf([&](Wait& w) { return ours(w) && w.isFor(ids); })) return exact;
    if (Wait* near = findIf([&](Wait& w) { return ours(w) && w.touches(ids); })) return near;
    return findIf([&](Wait& w) { return w.screen == screen && w.touches(ids); });
  }

  // ---- Orders that taps have given.

  // Without a link no answer comes.
  static bool orderIsOut(double since = 0) { return MyThread::isSocketOk && OpenRequests::shared().holdButtons(since); }

  // Whether a button is dead.
  bool holdsBack(const MenuItem& item) {
    const bool isSameAgain = item.containsWorldPoint(tapAt_);
    if (!orderIsOut()) {
      // Whoever has just chosen something else, and lost that tap, would give the same order for what he had before.
      const bool isForFormerChoice =
          isSameAgain && clocks::steady() - lostChoiceAt_ < quickTaps::kRest && !worksMeanwhile(item);
      if (!isForFormerChoice) lostChoiceAt_ = -quickTaps::kRest;
      tapAt_ = item.worldBox().centre();
      return isForFormerChoice;
    }
    if (!worksMeanwhile(item)) {
      logDebug("a tap waits for the answer to an order");
      if (!isSameAgain) lostChoiceAt_ = clocks::steady();
      return true;
    }
    return false;
  }

  // Whoever asks for one of its answers next must not wait for one more.
  void giveUp(Ref<Wait> wait) {
    OpenRequests::shared().giveUp(wait.get());
    end(wait);
  }

  void endRefused(u32 refusal) {
    for (const Ref<Wait>& wait : std::vector(waits_)) {
      if (wait->locks.layer && !wait->touches({&refusal, 1})) giveUp(wait);
    }
    OpenRequests::shared().freeButtons();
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
  // When the messages of a frame have come, before the screens look.
  Waits() {
    scheduler().scheduleUpdate(this, ReadBufferBank::kUpdatePriority + 1, [this](float) { lookAfter(); });
  }

  struct Running {
    const Node* screen = nullptr;
    const TimerId* poll = nullptr;
  };

  template <class Test>
  Wait* findIf(Test test) {
    auto found = std::find_if(waits_.begin(), waits_.end(), [&](const Ref<Wait>& each) { return test(*each); });
    return found == waits_.end() ? nullptr : found->get();
  }

  void lookAfter() {
    OpenRequests& requests = OpenRequests::shared();
    const bool wereDead = std::exchange(buttonsAreDead_, orderIsOut());
    for (const Ref<Wait>& wait : std::vector(waits_)) {
      const OpenRequest* request = requests.find(wait);
      const bool abandoned = wait->abandoned();
      const bool givenUp = request && isGivenUp(*wait, *request);
      // A rare poll must neither keep buttons dead nor show the old price when they work again.
      if (!abandoned && wereDead && hasNews(*wait)) wait->screen->schedule(wait->poll, 0, {});
      if (!abandoned && !givenUp) continue;
      if (givenUp && request->holdsButtons()) requests.freeButtons();
      if (layerServesAnother(*wait)) wait->locks.layer = false;
      abandoned ? end(wait) : wait->unlock();
    }
    // He can't have seen yet that his choice was lost.
    if (orderIsOut() && lostChoiceAt_ >= 0) lostChoiceAt_ = clocks::steady();
    showWheel(orderIsOut(kShowsWhyAfter));
    // In a quiet hour only this tells a refusal without a word from a tunnel.
    if (!orderIsOut()) nextSignAt_ = 1;
    if (orderIsOut(nextSignAt_)) nextSignAt_ += 4, Protocol::Packet_C2S_KeepActive().send();
  }

  static bool hasNews(const Wait& wait) {
    return std::ranges::any_of(wait.ids, [&wait](u32 id) { return Answers::shared().has(&wait, id); });
  }

  static bool isGivenUp(const Wait& wait, const OpenRequest& request) {
    const auto& [every, layer, busy, off, giveUp] = wait.locks;
    return giveUp > 0 ? request.age() >= giveUp : (layer || busy || off) && request.isGivenUp();
  }

  // It takes no touches, unlike the waiting layer, whose place it has.
  void showWheel(bool shown) {
    if (!shown && wheel_) wheel_->removeFromParent();
    if (shown && !wheel_ && runningScene() && !CCProgress::getProgress())
      wheel_ = playForever(runningScene(), {"loading_%02d.png", 12, 0.8f}, winSize().centre(), CCProgress::kTag);
  }

  bool layerServesAnother(const Wait& wait) {
    CCProgress* shown = CCProgress::getProgress();
    if (!shown) return false;
    return shown != wait.layer || findIf([&](Wait& w) { return &w != &wait && w.locks.layer && !w.abandoned(); });
  }

  std::vector<Ref<Wait>> waits_;
  Vec tapAt_;  // the last one that counted
  double lostChoiceAt_ = -quickTaps::kRest;
  bool buttonsAreDead_ = false;
  double nextSignAt_ = 1;  // of life that the server is asked for, in seconds after the order
  Running running_;
  Weak<Node> wheel_;
};

[[maybe_unused]] const bool kButtonsAreDeadWhileAnOrderIsOut = [] {
  Menu::isDead = [](const MenuItem& item) { return liesUnderABox(item) || Waits::shared().holdsBack(item); };
  return true;
}();

void begin(Node* self, std::span<const u32> ids, const TimerId& poll, AskOpt options, std::function<void()> body = {}) {
  Wait& wait = Waits::shared().add(self, ids, poll, options.every, std::move(body));
  // What was locked can be tapped again only once its answer has been given up. That to a mere look may still come, but
  // none where nothing has gone out.
  const OpenRequest* earlier = OpenRequests::shared().find(&wait);
  if (earlier && (!earlier->isSent || earlier->isGivenUp() || wait.locks.layer || wait.locks.busy))
    OpenRequests::shared().giveUp(&wait);
  for (u32 id : ids) Answers::clear(id), showInterestIn(id);
  OpenRequests::shared().expect(&wait, ids);

  options.layer |= std::exchange(wait.locks.layer, false);
  wait.unlock();
  wait.locks = options;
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
  if (Waits::shared().keepsBusy(options.busy) || OpenRequests::shared().isMet(request)) return;
  begin(self, spanOf(ids), poll, options);
  request.send();
}

void askThen(Node* self, const Protocol::Packet& request, AnswerIds ids, std::function<void()> then, AskOpt options) {
  if (Waits::shared().keepsBusy(options.busy) || OpenRequests::shared().isMet(request)) return;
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

void settleOrders() { OpenRequests::shared().freeButtons(); }

void endRefused(u32 refusal) { Waits::shared().endRefused(refusal); }

void stopAsking(Node* self, AnswerIds ids) {
  Wait* wait = Waits::shared().meantBy(self, spanOf(ids));
  if (wait && !wait->forLife) Waits::shared().giveUp(wait);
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
  if (wait && !wait->forLife) Waits::shared().end(wait);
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
