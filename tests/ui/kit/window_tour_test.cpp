#include "support/window_tour.h"

#include <gtest/gtest-spi.h>

#include "host/server/sample.h"
#include "net/cmd_manager.h"
#include "ui/kit/kit.h"

namespace {

BARE(FoundTeam, 60001);
BARE(JoinTeam, 60002);
BARE(PayTwenty, 60003);
bool hasTeam = false;  // he learns it from the server
SAMPLE(FoundTeam) { hasTeam = true; }
SAMPLE(JoinTeam) { hasTeam = true; }
SAMPLE(PayTwenty) { reply.lord.character.gold -= 20; }

// A pop-up whose one button does what its door says.
struct PopUp : ModalLayer {
  PopUp(const char* close, std::function<void(PopUp*)> tap) : ModalLayer({.back = "UI/a/a141.png", .close = close}) {
    button(menu, {"c47", "cancel", kScreenCentre}, {this, [this, tap] { tap(this); }});
  }
};
struct Ghost : ModalLayer {};

void visit(const char* name, Door::Maker maker, TourStop::Way way = TourStop::Soundly) {
  door(name, maker);
  TourStop{name, kDesignSize, {}, way}.visit();
}

TEST(Tour, FindsTheWayOutBehindAWindowThatATapOpened) {
  visit("Opener", [](const Open&) -> Node* {
    return make<PopUp>("c52", [](PopUp*) { runningScene()->addChild(make<PopUp>(nullptr, [](PopUp*) {}), 60); });
  });
}

TEST(Tour, CountsQuittingAfterAQuestionAsAWayOut) {
  visit("Quitter", [](const Open&) -> Node* {
    return make<PopUp>(nullptr, [](PopUp* self) { question(self, {.yes = [](bool) { director().end(); }}); });
  });
}

TEST(Tour, TapsButtonsThatATapBringsUpOrANeighbourCovers) {
  static std::set<std::string> tapped;
  visit("Folded", [](const Open&) -> Node* {
    auto* window = make<PopUp>("c52", [](PopUp* self) {
      button(addMenuTo(self), {.looks = "c47", .at = {200, 100}}, {self, [] { tapped.insert("later"); }});
    });
    button(window->child<Menu>(), {.looks = "c47", .at = kScreenCentre}, {window, [] { tapped.insert("covered"); }});
    return window;
  });
  EXPECT_EQ(tapped, (std::set<std::string>{"covered", "later"}));
}

TEST(Tour, ReportsAButtonThatItsWindowHasKilled) {
  struct Greedy : PopUp {
    Greedy() : PopUp(nullptr, [](PopUp*) {}) {}
    void onEntranceFinished() override { claimTouches(0, true), setBackKeyEnabled(true); }
    void onBackKey() override { removeFromParent(); }
  };
  EXPECT_NONFATAL_FAILURE(visit("Greedy", [](const Open&) -> Node* { return make<Greedy>(); }), "keeps the touch");
}

TEST(Tour, ReportsATrap) {
  Door::Maker trap = [](const Open&) -> Node* { return make<PopUp>(nullptr, [](PopUp*) {}); };
  EXPECT_NONFATAL_FAILURE(visit("Trap", trap), "no way out");
}

TEST(Tour, ReportsAnInvisibleLayer) {
  Door::Maker haunted = [](const Open&) -> Node* {
    return make<PopUp>("c52", [](PopUp*) { runningScene()->addChild(make<Ghost>()); });
  };
  EXPECT_NONFATAL_FAILURE(visit("Haunted", haunted), "invisible layer");
}

TEST(Tour, ReportsALeak) {
  static std::vector<Ref<Node>> kept;
  Door::Maker leaky = [](const Open&) -> Node* {
    return make<PopUp>("c52", [](PopUp* self) { kept.push_back(self); });
  };
  EXPECT_NONFATAL_FAILURE(visit("Leaky", leaky), "outlived");
}

TEST(HastyTour, ReportsAnOrderThatHeWouldNotHaveGivenHadHeWaited) {
  Door::Maker hall = [](const Open&) -> Node* {
    auto* window = make<PopUp>("c52", [](PopUp*) { hasTeam || FoundTeam().send(); });
    button(window->child<Menu>(), {.looks = "c47", .at = {200, 100}}, {window, [] { hasTeam || JoinTeam().send(); }});
    return window;
  };
  EXPECT_NONFATAL_FAILURE(visit("Hall", hall, TourStop::Hastily), "had he waited: nothing");
}

TEST(HastyTour, ReportsWhatAStallMakesHimPayTwice) {
  Door::Maker shop = [](const Open&) -> Node* {
    return make<PopUp>("c52", [](PopUp*) {
      auto order = std::make_unique<Dedude::Buffer>();
      PayTwenty() >> *order;
      CCCmdManager::addSendCmd(std::move(order));  // past the rule that keeps it back
    });
  };
  EXPECT_NONFATAL_FAILURE(visit("Shop", shop, TourStop::Hastily), "tapped again in a stall");
}

}  // namespace
