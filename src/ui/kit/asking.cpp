#include "ui/kit/asking.h"

#include "config/texts.h"
#include "engine/director.h"
#include "engine/label.h"
#include "engine/notifications.h"
#include "engine/quick_taps.h"
#include "net/my_thread.h"
#include "net/stalled_orders.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "state/answers.h"
#include "ui/dialog/box.h"
#include "ui/dialog/waiting_layers.h"
#include "ui/kit/animations.h"
#include "ui/kit/modal_layer.h"

namespace {

// So long an order may keep the buttons dead: a refusal may have no answer.
constexpr double kLongestOrder = 5, kShowsWhyAfter = 0.5;
// An answer that nobody awaits has by then been seen by those who follow it.
constexpr double kSeenBy = 0.3;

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
  double deadFor = 0;  // so long all buttons may be dead for its sake; 0 when it is no order that a tap has given
  bool left = false;   // he has tapped a way out meanwhile
  bool sent = true;    // false until what `awaitAnswers` waits for has gone out
  u64 number = 0;      // counts questions and orders as they go out
};

// An order that a tap has sent past `ask`; its answer is known all the same.
struct SentOrder {
  u32 answer;
  u64 number;
  bool answered = false;
  double waited = 0, seenFor = 0;
};

bool isWayOut(const MenuItem& item) {
  for (const Node* node = item.parent(); node; node = node->parent()) {
    if (dynamic_cast<const FramedBox*>(node) || dynamic_cast<const TouchBlocker*>(node)) return true;
    if (auto* window = dynamic_cast<const ModalLayer*>(node); window && window->wayOut() == &item) return true;
  }
  // Other windows have a close button of their own, or one that says "cancel" or "close".
  const auto* look = item.child<Sprite>();
  for (const char* cross : {"c52_", "c272_"}) {
    if (look && look->pictureName().find(cross) != std::string::npos) return true;
  }
  const auto* caption = item.child<TextNode>();
  return caption && std::ranges::any_of(std::array{"cancel", "seatrade.nosure", "dialog.cg.text5"},
                                        [caption](const char* key) { return caption->text() == gameText(key); });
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

  // ---- Orders that taps have given.

  bool orderIsOut(double since = 0) {
    return findIf([since](Wait& w) { return w.waited < w.deadFor && w.waited >= since; }) ||
           std::any_of(sent_.begin(), sent_.end(), [since](const SentOrder& order) { return order.waited >= since; });
  }

  // Whether a button is dead.
  bool holdsBack(const MenuItem& item) {
    const bool isSameAgain = item.containsWorldPoint(tapAt_);
    if (!orderIsOut()) {
      // Whoever has just chosen something else, and lost that tap, would give the same order for what he had before.
      const bool isForFormerChoice =
          isSameAgain && clocks::steady() - lostChoiceAt_ < quickTaps::kRest && !isWayOut(item);
      lostChoiceAt_ = isForFormerChoice ? clocks::steady() : -quickTaps::kRest;
      tapAt_ = item.worldBox().centre();
      return isForFormerChoice;
    }
    if (!isWayOut(item)) {
      logDebug("a tap waits for the answer to order %u", lastOrder_);
      if (!isSameAgain) lostChoiceAt_ = clocks::steady();
      return true;
    }
    for (const Ref<Wait>& wait : waits_) wait->left = true;
    return false;
  }

  void settleOrders() {
    for (const Ref<Wait>& wait : waits_) wait->deadFor = 0;
    sent_.clear();
  }

  // Whoever asks for one of its answers next must not wait for one more.
  void giveUp(Ref<Wait> wait) {
    for (u32 id : wait->ids) Answers::shared().forget(wait.get(), id);
    end(wait);
  }

  void endRefused(u32 refusal) {
    for (const Ref<Wait>& wait : std::vector(waits_)) {
      if (wait->locks.layer && !wait->touches({&refusal, 1})) giveUp(wait);
    }
    settleOrders();
  }

  // While `ask` sends, the order is that of its wait.
  void send(const Protocol::Packet& request, Wait& wait) {
    const Weak<Wait> outer = std::exchange(sending_, &wait);
    request.send();
    sending_ = outer;
  }

  void noteSent(const Protocol::Packet& request) {
    lastOrder_ = request.cmdId;
    Wait* awaited = sending_;
    const u32 answer = request.answeredBy();
    if (!awaited) awaited = findIf([](Wait& w) { return w.waited == 0 && !w.sent; });
    if (awaited) {
      awaited->sent = true;
      awaited->left = false;
      awaited->deadFor =
          awaited->locks.giveUp > 0 ? std::min<double>(awaited->locks.giveUp, kLongestOrder) : kLongestOrder;
    } else if (answer) {
      // Many answers raise no flag, or only with good news, so the message itself counts.
      notifications::observe(std::to_string(answer), {this, [this, answer](Object*) { noteAnswer(answer); }});
      sent_.push_back({answer, ++lastNumber_});
    } else {
      return;
    }
    scheduler().schedule(this, &Waits::lookAfter);
  }

  void noteAsked(Wait& wait) { wait.number = ++lastNumber_; }

  // The server answers in the order in which it is asked, so it has dealt with what went out before.
  void noteAnswered(const Wait& question) {
    for (const Ref<Wait>& wait : waits_) {
      if (wait->number < question.number) wait->deadFor = 0;
    }
    std::erase_if(sent_, [&](const SentOrder& order) { return order.number < question.number; });
  }

  void noteAnswer(u32 id) {
    for (SentOrder& order : sent_) order.answered |= order.answer == id;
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
      const bool abandoned = wait->abandoned();
      if (abandoned && wait->waited == 0) wait->left = true;  // the tap has closed its own window
      wait->waited += seconds;
      if (isSettled(*wait, abandoned)) wait->deadFor = 0;
      // A rare poll must not keep the buttons dead once the answers are there.
      if (!abandoned && wait->waited < wait->deadFor && hasAllAnswers(*wait)) wait->screen->schedule(wait->poll, 0, {});
      if (!abandoned && !(wait->locks.giveUp > 0 && wait->waited >= wait->locks.giveUp)) continue;
      if (layerServesAnother(*wait)) wait->locks.layer = false;
      abandoned && wait->waited >= wait->deadFor ? end(wait) : wait->unlock();
    }
    std::erase_if(sent_, [&](SentOrder& order) { return isOver(order, seconds); });
    showWheel(orderIsOut(kShowsWhyAfter));
    if (waits_.empty() && sent_.empty()) scheduler().unschedule(this, &Waits::lookAfter);
  }

  static bool hasAllAnswers(const Wait& wait) {
    return !wait.ids.empty() &&
           std::ranges::all_of(wait.ids, [&wait](u32 id) { return Answers::shared().has(&wait, id); });
  }

  // If its screen has gone without his doing, the game has heard enough. On a new link no answer comes.
  static bool isSettled(const Wait& wait, bool abandoned) {
    const auto come = [&wait](u32 id) { return Answers::shared().has(&wait, id); };
    return !MyThread::isSocketOk || (abandoned && (!wait.left || std::any_of(wait.ids.begin(), wait.ids.end(), come)));
  }

  bool isOver(SentOrder& order, float seconds) {
    if (!MyThread::isSocketOk || (order.waited += seconds) >= kLongestOrder) return true;
    if (!order.answered) return false;
    const bool stillToBeSeen = findIf([&](Wait& w) {
      return !w.abandoned() && w.touches({&order.answer, 1}) && Answers::shared().has(&w, order.answer);
    });
    return !stillToBeSeen || (order.seenFor += seconds) >= kSeenBy;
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
  std::vector<SentOrder> sent_;
  Weak<Wait> sending_;
  Vec tapAt_;  // the last one that counted
  double lostChoiceAt_ = -quickTaps::kRest;
  u32 lastOrder_ = 0;
  u64 lastNumber_ = 0;
  Running running_;
  Weak<Node> wheel_;
};

[[maybe_unused]] const bool kButtonsAreDeadWhileAnOrderIsOut = [] {
  Menu::isDead = [](const MenuItem& item) { return liesUnderABox(item) || Waits::shared().holdsBack(item); };
  Protocol::whenTapSends = [](const Protocol::Packet& order) { Waits::shared().noteSent(order); };
  return true;
}();

Wait& begin(Node* self, std::span<const u32> ids, const TimerId& poll, AskOpt options,
            std::function<void()> body = {}) {
  Wait& wait = Waits::shared().add(self, ids, poll, options.every, std::move(body));
  // What was locked can be tapped again only once its answer has been given up. That to a mere look may still come.
  const bool givenUp =
      (options.layer || options.busy) && (wait.locks.layer || wait.locks.busy || wait.locks.giveUp == 0);
  for (u32 id : ids) {
    if (givenUp) Answers::shared().forget(&wait, id);
    Answers::shared().expect(&wait, id);
  }

  options.layer |= std::exchange(wait.locks.layer, false);
  wait.unlock();
  wait.locks = options;
  wait.waited = wait.deadFor = 0;
  Waits::shared().noteAsked(wait);
  if (options.busy) *options.busy = true;
  if (options.off) options.off->setEnabled(false);
  if (options.layer) {
    CCProgress::openProgress();
    wait.layer = CCProgress::getProgress();
  }
  return wait;
}

void send(const Protocol::Packet& request, Wait& wait) {
  if (Protocol::standsStalled(request)) {
    for (u32 id : wait.ids) Answers::shared().shareEarlier(&wait, id);
  }
  Waits::shared().send(request, wait);
}

std::span<const u32> spanOf(AnswerIds ids) { return {ids.begin(), ids.size()}; }

}  // namespace

void ask(Node* self, const Protocol::Packet& request, AnswerIds ids, TimerId poll, AskOpt options) {
  if (Waits::shared().keepsBusy(options.busy)) return;
  send(request, begin(self, spanOf(ids), poll, options));
}

void askThen(Node* self, const Protocol::Packet& request, AnswerIds ids, std::function<void()> then, AskOpt options) {
  if (Waits::shared().keepsBusy(options.busy)) return;
  // Named after its answers, so that a wait whose answer was lost can't take the next one away.
  std::string name = "answers";
  for (u32 id : ids) name += " " + std::to_string(id);
  send(request, begin(self, spanOf(ids), name, options, [self, ids = std::vector(ids), then] {
         if (take(self, ids) && then) then();
       }));
}

void awaitAnswers(Node* self, std::span<const u32> ids, TimerId poll, AskOpt options) {
  begin(self, ids, poll, options).sent = false;
}

void settleOrders() { Waits::shared().settleOrders(); }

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
  if (wait && !wait->forLife) {
    for (u32 id : ids) answers.forget(wait, id);  // the outcomes that did not come
    Waits::shared().noteAnswered(*wait);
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
