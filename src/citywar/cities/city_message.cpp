#include "citywar/war_map/war_pieces.h"

namespace citywar {

namespace {

constexpr Colour kSenderColour{255, 255, 99};

// What somebody of the player's side has written on a city. A touch beside it closes it.
class WarFightCityMsgInfoDialog : public ModalLayer {
 public:
  WarFightCityMsgInfoDialog(int cityId, const std::string& sender, const std::string& server)
      : ModalLayer({.back = "UI/a/a550.png", .close = nullptr}), cityId(cityId) {
    if (cityRecord(cityId)) {
      Node* city = add(cityButton(cityId, {}), {580, 250});
      if (const WorldCityInfo* listed = listedCity(cityId)) addOwnerFlag(city, listed->master);
    }
    // Several may have written on the same city.
    const auto isMeant = [&](const WorldCityMsgInfo& message) {
      return message.cityId == u32(cityId) && message.senderName == sender && message.senderServer == server;
    };
    if (const WorldCityMsgInfo* message = findIf(sideMessages(), isMeant)) {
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
    [](const Open& open) -> Node* {
      return make<WarFightCityMsgInfoDialog>(jsonInt(open.p, "cityId"), jsonText(open.p, "sender"),
                                             jsonText(open.p, "server"));
    },
    R"({"cityId": 6, "sender": "云中鹤", "server": "war2"})");

}  // namespace

}  // namespace citywar
