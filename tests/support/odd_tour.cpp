#include "support/odd_tour.h"

#include <sanitizer/common_interface_defs.h>
#include <sys/time.h>

#include <csignal>

#include "net/command_table.h"
#include "support/odd_server.h"
#include "support/tour_tools.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/old_kit/form.h"

using namespace tour;
using odd::Dice, odd::Mood, odd::Way;

namespace {

constexpr double kStep = 0.11, kPatience = 40, kLongStep = 8, kFineStep = 0.25;
constexpr int kEndlessTurns = 30, kTapsARound = 4, kMostTriesToLeave = 6;
constexpr size_t kMostButtons = 30;
constexpr int kHungAfterProcessorSeconds = 15;

// What a way may cost, in nodes times frames: a small window gets more rounds than a large one, on every machine alike.
struct Share {
  int leastRounds, mostRounds;
  i64 work;
};
constexpr i64 kWorkOfAFrame = 30, kWorkOfANewNode = 30;
constexpr Share kBentShare{6, 120, 400'000}, kOddShare{6, 40, 300'000}, kStateShare{1, 3, 50'000};

std::string roundUnderWay;

void tellRound() { std::fprintf(stderr, "\n%s\n", roundUnderWay.c_str()); }

void abortAfter(int processorSeconds) {
  std::signal(SIGVTALRM, [](int) { std::fputs("It hangs.\n", stderr), std::abort(); });
  const itimerval timer{.it_value = {.tv_sec = processorSeconds}};
  setitimer(ITIMER_VIRTUAL, &timer, nullptr);
}

u64 chosenSeed() {
  const char* seed = std::getenv("ODD_SEED");
  return seed ? std::strtoull(seed, nullptr, 10) : 0;
}

u64 mixed(u64 seed, std::string_view name) {
  for (u8 letter : name) seed = Dice(seed + letter).next();
  return seed;
}

void shutOtherFolders(const Door& own) {
  const auto folderOf = [](std::string_view file) { return file.substr(0, file.rfind('/')); };
  for (const Door* other : catalogue::doors()) {
    const Door shut = *other;
    if (folderOf(shut.file) == folderOf(own.file) || folderOf(shut.file).find("src/ui") != std::string::npos) continue;
    catalogue::remove(shut.name);
    if (shut.scene) sceneDoor(shut.name, [](const Open&) -> Node* { return make<Scene>(); });
  }
}

class OddVisit {
 public:
  explicit OddVisit(const TourStop& stop)
      : stop_(stop), door_(*catalogue::find(stop.window)), r_({.window = stop.size}), dice_(0) {}

  void run() {
    r_.hush();
    if (stop_.tour.veteran) r_.logIn();
    shutOtherFolders(door_);
    server_.emplace(r_, stop_);
    clearStage(r_);
    makeLastingNodes();
    const int nodesBefore = Node::liveCount();
    learn();
    if (server_->windowListens()) answerOutOfStep(), answerBent(), answerOddly();
    openInOddState();
    if (testing::Test::HasFailure()) return tellRound();
    announce("all ways together");
    clearStage(r_);
    EXPECT_EQ(Node::liveCount(), nodesBefore) << "nodes have outlived their scene\n" << roundUnderWay;
  }

 private:
  // ---- The ways

  // One sound visit: which tap brings which answers, and which leads out.
  void learn() {
    announce("sound answers");
    if (!open({})) return;
    noteHeard("");
    std::vector<std::string> signatures;
    for (MenuItem* item : buttonsInReach(window_)) signatures.push_back(signatureOf(item));
    hadButtons_ = !signatures.empty() && !hasLeft();
    signatures.resize(std::min(signatures.size(), kMostButtons));
    for (const std::string& signature : signatures) {
      if ((hasLeft() || !findButton(signature)) && !open({})) break;
      server_->heard.clear();
      if (MenuItem* item = findButton(signature)) tap(item);
      // The plain ways out come first: the others may open a box over them.
      if (hasLeft()) waysOut_.insert(server_->heard.empty() ? waysOut_.begin() : waysOut_.end(), signature);
      if (hasLeft() && server_->heard.empty()) exits_.insert(signature);
      noteHeard(signature);
    }
    server_->stopLearning();
    learning_ = false;
  }

  void noteHeard(const std::string& button) {
    for (const std::string& answer : server_->heard) {
      const u32 id = odd::idOf(answer);
      if (!sampled_.insert(id).second) continue;
      samples_.push_back({id, odd::spotsIn(answer), button});
      if (!button.empty() && (askers_.empty() || askers_.back() != button)) askers_.push_back(button);
    }
  }

  void answerOutOfStep() {
    constexpr std::pair<Way, const char*> kWays[] = {
        {Way::Never, "never"}, {Way::Refused, "refused"}, {Way::Twice, "twice"}, {Way::Reversed, "in reverse order"}};
    throwFor("out of step");
    for (auto [way, name] : kWays) {
      if (samples_.empty() && way != Way::Never) return;
      const u64 seed = way == Way::Refused ? 0 : dice_.next();
      play(strf("out of step: %s", name), {way, seed});
      for (size_t i = 0; i < std::clamp<size_t>(askers_.size(), 1, way <= Way::Refused ? 6 : 2); ++i) {
        play(strf("out of step: %s, after a tap", name), {way, seed, true}, i < askers_.size() ? askers_[i] : "");
      }
    }
    if (!samples_.empty()) play("out of step: refused with a reason", {Way::Refused, 2 + dice_.below(2), true});
  }

  void answerBent() {
    std::erase_if(samples_, [](const Sample& sample) { return sample.spots == 0; });
    if (samples_.empty()) return;
    throwFor("bent");
    repeat(kBentShare, [&] {
      // Of two the larger, since a list has more to go wrong than a yes.
      const Sample one = dice_.among(samples_), other = dice_.among(samples_);
      const Sample& sample = one.spots >= other.spots ? one : other;
      const size_t spot = dice_.below(sample.spots);
      play(strf("bent: spot %zu of answer %u", spot, sample.id), {Way::Bent, dice_.next(), false, sample.id, spot},
           sample.button);
    });
  }

  void answerOddly() {
    throwFor("odd");
    repeat(kOddShare, [&] {
      const bool afterTap = dice_.oneIn(3);
      play("odd", {Way::Odd, dice_.next(), afterTap}, afterTap && !askers_.empty() ? dice_.among(askers_) : "");
    });
  }

  // Half of all answers, then the rest: a window that the first half shuts at once has had its chance with the other.
  // They are the same for every window, so what a handler does with them shows everywhere or nowhere.
  void openInOddState() {
    throwFor("odd state");
    for (u32 half : {0, 1}) {
      if (testing::Test::HasFailure()) return;
      clearStage(r_);
      for (u32 id : odd::everyAnswerId()) {
        Dice dice(mixed(chosenSeed(), std::to_string(id)));
        if (dice.below(2) != half) continue;
        announce(strf("odd state: answer %u arrives", id));
        server_->sayUnasked(id, dice);
      }
      repeat(kStateShare, [&] { play("odd state", {dice_.oneIn(2) ? Way::Sound : Way::Never}); });
    }
  }

  void throwFor(std::string_view way) { dice_ = Dice(mixed(mixed(chosenSeed(), stop_.window), way)); }

  void repeat(Share share, const std::function<void()>& round) {
    work_ = 0;
    for (int n = 0; n < share.mostRounds && (n < share.leastRounds || work_ < share.work); ++n) round();
  }

  void announce(const std::string& way) {
    // Of tests/city/hud/hud_test.cpp it is city/hud.
    const std::string file = testing::UnitTest::GetInstance()->current_test_info()->file();
    const size_t folder = std::strlen("tests/");
    const auto seed = static_cast<unsigned long long>(chosenSeed());
    roundUnderWay = strf("Window %s, way \"%s\", seed %llu. Repeat it with\n  ODD_SEED=%llu ./test %s -k '*/%s'",
                         stop_.window.c_str(), way.c_str(), seed, seed,
                         file.substr(folder, file.rfind('/') - folder).c_str(), stop_.testName().c_str());
    abortAfter(kHungAfterProcessorSeconds);
  }

  // ---- One round

  void play(const std::string& way, Mood mood, const std::string& firstButton = "") {
    if (testing::Test::HasFailure()) return;
    announce(way);
    Dice hands(dice_.next());
    if (open(mood)) {
      if (MenuItem* item = findButton(firstButton)) tap(item);
      for (int taps = firstButton.empty() ? kTapsARound : 1; taps > 0 && !hasLeft(); --taps) {
        std::vector<MenuItem*> items = buttonsInReach(window_);
        std::erase_if(items, [&](MenuItem* item) { return exits_.contains(signatureOf(item)); });
        if (!items.empty()) tap(hands.among(items));
      }
      expectFreedom();
    }
    for (const std::string& error : r_.takeErrors()) ADD_FAILURE() << "logged: " << error;
  }

  bool open(Mood mood) {
    clearStage(r_);
    r_.java().forgetCalls();
    server_->begin(mood);
    const int nodesBefore = Node::liveCount();
    window_ = openAt(stop_, r_);
    if (!window_) return false;
    exchange();
    work_ += kWorkOfANewNode * (Node::liveCount() - nodesBefore);
    return true;
  }

  void pass(double seconds, double step) {
    work_ += i64(std::ceil(seconds / step)) * (kWorkOfAFrame + Node::liveCount());
    r_.run(seconds, step);
  }

  // Until the window has nothing more to ask.
  void exchange() {
    std::vector<u32> asked;
    for (int turn = 0; turn < kEndlessTurns; ++turn) {
      pass(kStep, kStep);
      if (director().ended()) return;
      asked = server_->serve();
      if (asked.empty() && turn > 0) return void(r_.settle());
    }
    // A run that the player has started goes on as long as the server agrees.
    if (learning_) runs_.insert(asked.begin(), asked.end());
    const bool isRun = runs_.contains(asked.front()) || std::ranges::count(stop_.tour.runOf, asked.front());
    if (isRun || r_.find<CNoTouchProgress>() || testing::Test::HasFailure()) return;
    ADD_FAILURE() << "request " << asked.front() << " " << CCCmdS_2_CProcess::nameOf(asked.front())
                  << " is repeated without end";
  }

  // ---- Hands

  bool hasLeft() const { return tour::hasLeft(window_); }

  MenuItem* findButton(const std::string& signature) const {
    return signature.empty() ? nullptr : tour::findButton(window_, signature);
  }

  void tap(MenuItem* item) {
    server_->noteTap();
    tapButton(r_, item);
    confirmBox(r_, window_);
    exchange();
    if (learning_ && r_.waiting()) CCProgress::closeProgress();
  }

  // ---- What must hold

  Node* waitingLayer() const {
    for (TouchBlocker* layer : r_.all<TouchBlocker>()) {
      if (layer->visibleWithAncestors() && !dynamic_cast<CNoTouchProgress*>(layer)) return layer;
    }
    return nullptr;
  }

  void expectFreedom() {
    if (!director().ended()) director().draw();
    pass(kPatience, kLongStep);
    exchange();
    // Animations hardly move in long steps, and one of them may have to end first.
    for (double waited = 0; waited < kPatience && waitingLayer(); ++waited) pass(1, kFineStep);
    if (director().ended()) return;
    ASSERT_FALSE(waitingLayer()) << "a waiting layer still stands:\n" << r_.describe();
    if (hasLeft()) return;

    server_->begin({});
    if (door_.scene) {
      // A map is left by its HUD, which this tour has shut out.
      const bool wantsHud = catalogue::missing().contains("CCGamePublicWidget");
      EXPECT_TRUE(!hadButtons_ || wantsHud || findsAButton()) << "nothing is left to tap:\n" << r_.describe();
    } else if (takesTouches(window_)) {
      // A page that is no window of its own is free once its pop-up has gone.
      EXPECT_TRUE(leaves() || !takesTouches(window_)) << "no way out:\n" << r_.describe();
    }
  }

  void tryGestures() {
    for (Vec at : {Vec{5, 5}, kScreenCentre}) {
      if (!hasLeft()) r_.tapAt(at), pass(kFineStep, kFineStep);
    }
    if (!hasLeft()) r_.back(), confirmBox(r_, window_);
  }

  bool findsAButton() {
    for (int tries = 0; tries < kMostTriesToLeave && !hasLeft() && buttonsInReach(window_).empty(); ++tries) {
      tryGestures();
      pass(kLongStep, kFineStep);
    }
    return hasLeft() || !buttonsInReach(window_).empty();
  }

  // The known way out first, since it mostly works; then all that a player would try.
  bool leaves() {
    Dice hands(0);
    std::set<std::string> tried;
    for (int tries = 0; tries < kMostTriesToLeave && !leavesAsKnown(); ++tries) {
      // A touch beside a pop-up closes it, and the gestures would open the next one.
      r_.tapAt({5, 5}), pass(kFineStep, kFineStep);
      if (leavesAsKnown()) break;
      tapCross();
      tryGestures();
      if (auto* form = dynamic_cast<KitForm*>(window_.get())) {
        for (Vec place : form->buttonPlaces()) r_.tapAt(place);
      }
      for (size_t taps = 0; taps < kMostButtons && !leavesAsKnown(); ++taps) settleOrders(), tapAnother(tried, hands);
      for (double waited = 0; waited < kLongStep && !hasLeft(); ++waited) pass(1, kFineStep);
    }
    return hasLeft();
  }

  // Pop-ups may lie on each other, each with its own.
  void tapCross() {
    for (MenuItem* item : r_.buttons()) {
      const auto* look = item->child<Sprite>();
      if (look && look->pictureName().find("c52_") != std::string::npos) return tap(item);
    }
  }

  bool leavesAsKnown() {
    for (const std::string& exit : waysOut_) {
      if (MenuItem* item = hasLeft() ? nullptr : findButton(exit)) tap(item);
    }
    return hasLeft();
  }

  // Each once, then at random: the way out may take two taps.
  void tapAnother(std::set<std::string>& tried, Dice& hands) {
    const std::vector<MenuItem*> items = buttonsInReach(window_);
    if (items.empty()) return;
    // From the end: a list is younger than the close button, so it comes first.
    const auto isNew = [&](MenuItem* item) { return tried.insert(signatureOf(item)).second; };
    const auto next = std::find_if(items.rbegin(), items.rend(), isNew);
    tap(next != items.rend() ? *next : hands.among(items));
    if (r_.waiting()) pass(kPatience, kLongStep);
  }

  struct Sample {
    u32 id;
    size_t spots;
    std::string button;  // that brings it; empty for the opening
  };

  const TourStop& stop_;
  const Door& door_;
  Robot r_;
  std::optional<odd::Server> server_;
  Dice dice_;
  Weak<Node> window_;
  i64 work_ = 0;

  bool learning_ = true, hadButtons_ = false;
  std::vector<Sample> samples_;
  std::set<u32> sampled_, runs_;
  std::vector<std::string> askers_;  // buttons, by their signatures
  std::vector<std::string> waysOut_;
  std::set<std::string> exits_;  // those of them that bring no answer
};

}  // namespace

void visitOddly(const TourStop& stop) {
#if __has_feature(address_sanitizer)
  __sanitizer_set_death_callback(tellRound);
#endif
  OddVisit(stop).run();
  abortAfter(0);
}
