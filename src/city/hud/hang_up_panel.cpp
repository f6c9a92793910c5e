#include "city/hud/hang_up_panel.h"

#include "city/hud/hud_windows.h"
#include "protocol/requests/sea.h"
#include "protocol/sea_aggression.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace city {
namespace {

const Door kDoor = door<KjhdLayer>("KjhdLayer");
constexpr HudWindow kResult{"CCKjhdResultLayer"_door, 255};

constexpr const char* kOptionTexts[] = {"kjhd.text29", "kjhd.text30", "kjhd.text31"};
constexpr int kOptions = std::size(kOptionTexts);

Vec placeOf(int option) { return {260, 320 - 40 * option}; }

// The state's high half has one bit for each option.
int runningOption() {
  constexpr int kBarred = 1, kRunning = 2;
  const int state = GlobelValue::hangUpInfo.hangUp;
  if ((state & (kBarred | kRunning)) != kRunning) return 0;
  for (int option = 1; option <= kOptions; ++option) {
    if (state >> 4 == 1 << option) return option;
  }
  return 0;
}

}  // namespace

KjhdLayer::KjhdLayer()
    : ModalLayer(
          {.back = "UI/a/a141.png", .title = "kjhd.text33", .titleAt = Vec{400, 320}, .close = nullptr, .menuZ = 1}) {
  button(menu, {.looks = "c57", .text = "kjhd.text28", .at = {400, 155}, .size = 20, .z = 1},
         {this, &KjhdLayer::menuCallback});
  for (int option = 1; option <= kOptions; ++option) {
    SpriteItem* box = button(menu, {.looks = "c206", .at = placeOf(option), .tag = option, .z = 1},
                             {this, &KjhdLayer::menuChooseIndexCallback});
    label(box, kOptionTexts[option - 1], {box->width() + 5, box->height() / 2}, 20, kCream, kLeft);
  }
  mark_ = picture(this, "d603.png", {}, kCentre, 2);
  choose(runningOption());
}

void KjhdLayer::choose(int option) {
  chosen_ = option;
  mark_->setVisible(option != 0);
  mark_->setPosition(placeOf(option));
}

void KjhdLayer::menuChooseIndexCallback(Object* option) {
  if (auto* box = dynamic_cast<Node*>(option)) choose(box->tag() == chosen_ ? 0 : box->tag());
}

void KjhdLayer::menuCallback(Object*) {
  if (chosen_ == 0) return removeFromParent();
  // The scene waits, for he is told what the fight has brought also if he leaves the panel before the answer.
  const auto waitReward = [self = Weak<KjhdLayer>(this)] {
    kResult.open();
    logDebug("ADD CCKjhdResultLayer");
    if (self) self->removeFromParent();
  };
  askThen(runningScene(), Protocol::Packet_C2S_SeaAggressionHangUp::of(chosen_), waitReward);
}

}  // namespace city
