/*
 * Shows what the child would bring home now and, once the player agrees, carries out the return.
 * Depending on the child's homecoming value there is either a plain confirm and cancel, or a
 * choice between just going home and also sending a second request. The requests run one after the
 * other through callbacks, and the city scene is left after the last of them.
 */
#include "family/child_city/city_scene.h"
#include "family/prices.h"
#include "protocol/requests/family.h"

namespace family {
namespace {

using City = RedChildCityScene;

constexpr u8 kMayTravelAgain = 5;
constexpr u32 kTravelAgain = 5;

// What the child brings home if it leaves its city now.
class RCBackHomeChooseDialog : public ModalLayer {
 public:
  RCBackHomeChooseDialog() : ModalLayer({.back = "UI/a/a141.png", .closeInset = 0}) {
    const Vec middle = background->contentSize().centre();
    const auto& costs = City::grade().seasonCosts;
    // Each of the three amounts is worked out from the grade's cost of that resource and the
    // current season, once, when the dialog is built.
    const auto reward = [&](int kind) { return broughtHome(costs[kind], City::season()); };
    textBlock(background, gameText("wifeandson.city.backhome1", reward(0), reward(1), reward(2)), middle + Vec{0, 30},
              18, kWhite, {400});
    Menu* buttons = addMenuTo(background, 1);
    const auto choice = [&](const char* key, float side, TapCallback tap) {
      // A side of -1 puts the button 100 to the left of the middle and 1 puts it 100 to the right.
      button(buttons, {.looks = "c57", .text = key, .at = {middle.x + 100 * side, 50}, .colour = kWhite}, tap);
    };
    const TapCallback plainly{this, [this] { goHome(false); }};
    if (childOrBlank(City::child_pos).homecoming == kMayTravelAgain) {
      textBlock(background, "wifeandson.city.backhome3", middle - Vec{0, 20}, 16, kRed, {400});
      choice("wifeandson.city.backhome4", -1, plainly);
      choice("wifeandson.city.backhome5", 1, {this, [this] { goHome(true); }});
    } else {
      choice("comfirm", -1, plainly);
      choice("cancel", 1, {this, &ModalLayer::menuCloseCallback});
    }
  }

 private:
  // The return must come before the rebuild request, which is therefore sent from whenHome. If no
  // child stands at the position, nothing is sent and the dialog stays open.
  void goHome(bool toTravelAgain) {
    const Child* child = childAt(City::child_pos);
    if (!child) return;
    const auto whenHome = [this, toTravelAgain] {
      if (!toTravelAgain) return leave();
      send(Protocol::Packet_C2S_GeneralSchoolChildRebuild::of(City::child_pos, kTravelAgain), [this] { leave(); });
    };
    // Where a later answer was lost it is home already, and the same order would take its awakening back.
    if (child->stage == ChildStage::kBackFromCity) return whenHome();
    send(Protocol::Packet_C2S_GeneralSchoolChildReBuildSkill::of(child->slot), whenHome);
  }

  void send(const Protocol::Packet& request, std::function<void()> then) {
    askThen(this, request, {kOneChildAnswer}, std::move(then), {.layer = true});
  }

  // BackToSeraglioSence is static, so it can still be called after the dialog has been removed.
  // Use no member after the removal.
  void leave() {
    removeFromParent();
    RedChildCityLayer::BackToSeraglioSence();
  }
};

const Door kDoor = door<RCBackHomeChooseDialog>("RCBackHomeChooseDialog");

}  // namespace
}  // namespace family
