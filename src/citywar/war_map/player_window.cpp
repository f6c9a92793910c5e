#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_pieces.h"
#include "protocol/character.h"
#include "ui/kit/figures.h"
#include "ui/resources/resource_manager.h"

namespace citywar {

namespace {

constexpr int kExchangeZ = 51;
constexpr u32 kFood = Packet_S2C_WorldCityUpdateBattleRes::kId, kError = Packet_S2C_WorldCityErrInfo::kId;
constexpr WarTab kPages[] = {kBasesTab, kArmiesTab, kBattlesTab};

// Turns orders into food. The server tells only the food, so the orders are counted off here, and on again if refused.
// Lies on the scene, since he may leave the page before.
class FoodExchange : public Node {
 public:
  FoodExchange(i64 count, Callback<> exchanged)
      : m_spent(u32(std::min(count, warOrders()))), m_exchanged(std::move(exchanged)) {
    GlobelValue::s_worldCityBattleOrderBuy.orders -= m_spent;
    ask(this, Packet_C2S_WorldCityExchangeFood::of(count), {kFood, kError}, &FoodExchange::waitExchangeFood);
  }

  void waitExchangeFood(float) {
    const u32 answer = take(this, {kFood, kError}, {.any = true});
    if (!answer) return;
    if (answer == kError) {
      GlobelValue::s_worldCityBattleOrderBuy.orders += m_spent;
      toastWarError();
    } else {
      m_exchanged();
    }
    removeFromParent();
  }

 private:
  const u32 m_spent;
  Callback<> m_exchanged;
};

// The player's standing in the war.
class WarFightPlayerInfo : public ModalLayer {
 public:
  WarFightPlayerInfo() : ModalLayer({.back = "UI/a/a120.png", .at = {400, 300}, .closeAt = {760, 380}}) {
    addPortrait();
    addFigures();
    for (int i = 0; i < 4; ++i)
      button(menu, {.looks = "c47", .text = numberedText(12 + i), .at = {240 + 135 * i, 240}, .colour = kCream},
             {this, [this, i] { menuItemCallback(i); }});
    button(menu, {.looks = "d388.png", .at = {590, 290}}, {this, &WarFightPlayerInfo::addFoodMenuCallback});
    showWarGuide(WarGuide::Player, this);
  }

 private:
  void addPortrait() {
    label(this,
          figure(GlobelValue::gameTime.year) + gameText(strf("playerinfo.year.season%d", GlobelValue::gameTime.season)),
          {95, 360}, 20, kPaleYellow);
    picture(this, "UI/a/a115.png", {95, 290});
    if (const XmlRecord side = sideRecord(ownSide())) {
      add(resources().spriteWithFile("Image/" + side.text("icon"), "UI/a/a116.png", false), {95, 290});
      picture(this, sideEmblem(ownSide()), {660, 315});
    }
    Node* badge = picture(this, "d372.png", {60, 255});
    Node* level = figureLabel(badge, figure(player::cityLevel()), middleOf(badge));
    level->setScale(1.1f);
    level->setColour(kPaleYellow);
    picture(this, "UI/a/a123.png", {160, 300});
  }

  void addFigures() {
    const std::pair<std::string, const char*> values[] = {{player::name(), nullptr},
                                                          {strf("%zu/5", standing().armySlots.size()), kWhiteDigits},
                                                          {sideName(ownSide()), nullptr},
                                                          {figure(player::gold()), kYellowDigits},
                                                          {figure(standing().contribution), kWhiteDigits},
                                                          {figure(warFood()), kWhiteDigits}};
    for (int i = 0; const auto& [text, font] : values) {
      const std::string key = "worldfight.label.text" + figure(6 + i);
      const Vec at{300 + 200 * (i % 2), 360 - 35 * (i / 2)};
      label(this, key.c_str(), at - Vec{90, 0}, 20, colourOf(TextTools::getGameStringColor(key)));
      if (i++ >= 2) picture(this, "UI/a/a122.png", at);
      if (font) {
        digits(this, text, font, 0.3f, at);
      } else {
        label(this, text, at, 20, kPaleYellow);
      }
    }
  }

  void menuItemCallback(size_t index) {
    if (index >= std::size(kPages)) return openWarWindow("WarFightIntro", {}, {this, [this] { removeFromParent(); }});
    openWarTab(kPages[index]);
    removeFromParent();
  }

  void addFoodMenuCallback() {
    Boxed<Callback<i64>> exchange({this, &WarFightPlayerInfo::exchangeFood});
    openWindow("WarFightOrderNumChangeFoodLayer", {.z = kExchangeZ, .with = &exchange});
  }

  void exchangeFood(i64 count) {
    const auto showAnew = [this] {
      removeFromParent();
      openWarWindow("WarFightPlayerInfo");
    };
    runningScene()->add(make<FoodExchange>(count, Callback<>{this, showAnew}), {});
  }
};

const Door kDoor = door<WarFightPlayerInfo>("WarFightPlayerInfo");

}  // namespace

}  // namespace citywar
