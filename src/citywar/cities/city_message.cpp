#include "citywar/war_map/war_pieces.h"

namespace citywar {

namespace {

constexpr Colour kSenderColour{255, 255, 99};

// What somebody of the player's side has written on a city. A touch beside it closes it.
class WarFightCityMsgInfoDialog : public ModalLayer {
 public:
  explicit WarFightCityMsgInfoDialog(int cityId)
      : ModalLayer({.back = "UI/a/a550.png", .close = nullptr}), cityId(cityId) {
    if (cityRecord(cityId)) {
      Node* city = add(cityButton(cityId, {}), {580, 250});
      if (const WorldCityInfo* listed = listedCity(cityId)) addOwnerFlag(city, listed->master);
    }
    if (const WorldCityMsgInfo* message = findBy(sideMessages(), &WorldCityMsgInfo::cityId, cityId)) {
      label(this, message->senderName, {430, 320}, 18, kSenderColour);
      label(this, "worldfight.label.text226", {250, 300}, 16, kSenderColour, kLeft);
      textBlock(this, message->text, {250, 285}, 16, kWhite, {240, 0, Align::Left}, kTopLeft);
      label(this, "worldfight.label.text227", {380, 175}, 16, kRed);
    }
    button(menu, {"c47", "worldfight.label.text225", {305, 210}}, {this, &WarFightCityMsgInfoDialog::menuPaiQian});
    button(menu, {"c48", "worldfight.label.text224", {450, 210}}, {this, &ModalLayer::menuCloseCallback});
  }

  bool onTouchBegan(const Touch& touch) override {
    if (background->containsWorldPoint(touch.location)) return true;
    removeFromParent();
    return false;
  }

 private:
  void menuPaiQian() {
    openCityWindow(cityId);
    removeFromParent();
  }

  int cityId;
};

const Door kDoor = door(
    "WarFightCityMsgInfoDialog",
    [](const Open& open) -> Node* { return make<WarFightCityMsgInfoDialog>(jsonInt(open.p, "cityId")); },
    R"({"cityId": 6})");

}  // namespace

}  // namespace citywar
