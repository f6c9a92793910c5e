#include "citywar/defence/battle_map.h"
#include "ui/data_tools.h"
#include "ui/resources/resource_manager.h"

namespace citywar::defence {
namespace {

constexpr int kBoxZ = 50;
constexpr const char* kPortraits[kTopSoldierLevel] = {"Image/Soldier/bz1000.png", "Image/Soldier/bz1200.png",
                                                      "Image/Soldier/bz2110.png", "Image/Soldier/bz3133.png",
                                                      "Image/Soldier/bz3222_1.png"};

std::string abilityLine(XmlRecord ability) {
  constexpr int kTextBeforeFirst = 31, kLastInPercent = 2, kLastType = 5;
  const int type = ability.integer("type");
  if (type < 1 || type > kLastType) return "";
  const float value = ability.real("value");
  return config::fillMarkers(numberedText(kTextBeforeFirst + type),
                             {type <= kLastInPercent ? std::to_string(int(value * 100)) : strf("%.2g", value)});
}

// The player's soldiers beside those of the next level, which battle points buy.
class CitybattleSoldierLvlUpDialog : public ModalLayer {
 public:
  using Self = CitybattleSoldierLvlUpDialog;

  explicit CitybattleSoldierLvlUpDialog(CityBattleFightLayer* fightLayer) : fightLayer(fightLayer) {
    withFiles(this, {{"UI/a/a499.png", "UI/a/a500.png"}}, &Self::resourceCheck);
  }

  void resourceCheck(bool ok, int) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a137.png", {400, 190}),
        label("cities.battle.text30", {260, 330}, 18),
        label("cities.battle.text31", {540, 330}, 18),
        button("c48", "cities.battle.text27", {230, 160}, calls<&Self::soldierLvlUpCallback>),
        button("c47", "cities.battle.text29", {570, 160}, calls<&ModalLayer::menuCloseCallback>),
    };
    if (!loaded(this, ok, Fail::RemoveSay, 55)) return;
    addFrame({.back = "UI/a/a499.png", .close = nullptr});
    addPieces(this, kLayout, {.menu = menu});
    if (!ownFighter()) return;
    const int level = ownFighter()->shape;
    addLevel(level, 300, "d852.png", kWhite);
    if (level < kTopSoldierLevel) addLevel(level + 1, 600, "d852_1.png", kBrightYellow);
  }

  void soldierLvlUpCallback() {
    if (!ownFighter() || ownFighter()->shape >= kTopSoldierLevel) return;
    const auto next = [] {
      return ownFighter() ? CCDataTools::getCityBattleSoldier(ownFighter()->shape + 1) : XmlRecord();
    };
    if (!next()) return;
    if (battlePoints() < next().integer("cost")) return toast("cities.battle.text64", kToastYellow);
    question(this, {.text = [=] { return gameText("cities.battle.text50", next().text("cost")); },
                    .z = kBoxZ,
                    .yes =
                        [this](bool) {
                          if (fightLayer) fightLayer->upLvlSoilder();
                          removeFromParent();
                        }});
  }

 private:
  void addLevel(int level, float x, const char* frameName, Colour colour) {
    const XmlRecord soldier = CCDataTools::getCityBattleSoldier(level);
    Sprite* frame = picture(this, frameName, {x - 140, 257});
    const Vec middle = frame->contentSize().centre();
    if (level >= 1 && level <= kTopSoldierLevel)
      frame->add(resources().spriteWithFile(kPortraits[level - 1]), middle + Vec{0, 10})->setScale(0.85f);
    label(frame, soldier.text("name"), {middle.x, 20}, 15, colour);

    Sprite* sheet = picture(this, "UI/a/a500.png", {x, 257});
    int line = 0;
    for (XmlRecord ability : soldier.children("Ability"))
      label(sheet, abilityLine(ability), {8, 93 - 20 * line++}, 15, colour, kLeft);
  }

  Weak<CityBattleFightLayer> fightLayer;
};

const Door kDoor = door("CitybattleSoldierLvlUpDialog", [](const Open& open) -> Node* {
  return make<CitybattleSoldierLvlUpDialog>(dynamic_cast<CityBattleFightLayer*>(open.opener));
});

}  // namespace
}  // namespace citywar::defence
