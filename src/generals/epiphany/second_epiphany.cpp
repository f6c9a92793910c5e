#include "config/lookups/equipment_lookups.h"
#include "generals/epiphany/stage_window.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/items/weapon_panel.h"

namespace generals {
namespace {

constexpr int kSixFoodsQuality = 2, kHerbsQuality = 5, kWeaponQuality = 6;
constexpr int kHerbsLevel = 230;
constexpr int kWeaponViewZ = 10001;

// The exclusive weapon that the next stage will carry.
class ShowWeaponLayer : public Layer {
 public:
  static ShowWeaponLayer* node() { return make<ShowWeaponLayer>(); }

  ShowWeaponLayer() {
    claimTouches(0, true);
    add(make<ColourLayer>(Colour{0, 0, 30}, 150, kDesignSize), {});
    detail_ = add(CExWeaponDetail::node(kWeaponOfEpiphany), {80, 28});
    button(addMenuTo(this, 1), {.looks = "c272", .at = {710, 445}}, {this, [this] { removeFromParent(); }});
  }

  void refresh(int generalId) {
    if (detail_) detail_->refresh(generalId, -1, -1);
  }
  bool onTouchBegan(const Touch&) override { return true; }

 private:
  Weak<CExWeaponDetail> detail_;
};

// The epiphany of every stage but the third, with the foods of that stage's quality.
class CCSecondEpiphqnyDialog : public EpiphanyStage {
 public:
  explicit CCSecondEpiphqnyDialog(const Open& open) : EpiphanyStage(open) {
    nothingIsEnough = true;
    if (isTooEarly()) isOwned = false;
    withFiles(this, {{"UI/a/a401_{3..4}.png", "Image/ResType/zabao{51..53}.png"}}, &CCSecondEpiphqnyDialog::resCheck);
  }

 private:
  bool isTooEarly() const { return qualityType == kHerbsQuality && player::cityLevel() < kHerbsLevel; }

  void addPage() override {
    addFrame({qualityType == kHerbsQuality ? "UI/a/a401_4.png" : "UI/a/a401_3.png"});
    if (successor.integer("qualityType") != kWeaponQuality) return;
    if (const XmlRecord weapon = EquipmentLookups::getExclusiveWeaponByGeneral(successor.ident())) addWeapon(weapon);
  }

  void addWeapon(XmlRecord weapon) {
    Node* group = add(make<Node>(), {400, 0});
    picture(group, "d1131_" + weapon.text("ident") + ".png", {80, 110});
    Sprite* frame = picture(group, "d783.png", {170, 110});
    auto* item = make<SpriteItem>(
        iconOf(strf("Image/ExWeapon/weapon_%d.png", successor.ident())), nullptr, nullptr,
        TapCallback(this, [this] { add(ShowWeaponLayer::node(), {}, kWeaponViewZ)->refresh(successor.ident()); }));
    addMenuTo(frame)->add(item, frame->contentSize().centre())->setScale(0.85f);
  }

  void addFoods(Menu* buttons) override {
    const bool herbs = qualityType == kHerbsQuality;
    const int first = herbs ? kSnowLotus : kBun;
    const float firstButtonX = qualityType == 1 ? 285 : 100;
    for (int i = 0; i < (qualityType == kSixFoodsQuality ? 6 : 3); ++i) {
      addRow(first + i, i);
      if (isOwned) createEatFoodButton(buttons, first + i, {firstButtonX + 125 * i, kFoodButtonY});
    }

    constexpr float kStockX[] = {125, 235, 340, 450, 555, 660};
    for (int i = 0; i < (herbs ? 3 : 6); ++i) {
      addStock(first + i, this, {kStockX[i], kStockY});
      if (herbs) picture(this, foodIcon(first + i), {kStockX[i] - 30, kStockY})->setScale(0.5f);
    }
  }

  void addRow(int kind, int place) {
    const bool herbs = qualityType == kHerbsQuality;
    const auto [iconX, barX] = place >= 3                  ? std::pair{235, 320}
                               : herbs || qualityType == 1 ? std::pair{140, 234}
                                                           : std::pair{46, 140};
    const float y = rowY(place % 3);
    picture(this, herbs ? foodIcon(kind) : strf("d910_%d.png", place + 1), {iconX, y})->setScale(herbs ? 0.5f : 1);
    addBar(kind, "b41.png", strf("b41_%d.png", place + 1), {barX, y});
  }

  void offerSource(int kind) override {
    const bool isAncientTreasure = kind >= kPearl && kind <= kCenser;
    isAncientTreasure ? offerAncientCity() : offerJar();
  }

  void goToJar() override {
    if (runningSceneIs("CBScene")) return toast("crossBattle.text101");
    EpiphanyStage::goToJar();
  }

  void menuDunWuCallback() override {
    if (isTooEarly()) return toast(gameText("dialog.epiphqny.text36", kHerbsLevel), kToastGreen);
    EpiphanyStage::menuDunWuCallback();
  }
};

const Door kDoor = door(
    "CCSecondEpiphqnyDialog", [](const Open& o) -> Node* { return make<CCSecondEpiphqnyDialog>(o); },
    R"({"generalId": 9, "owned": true, "quality": 2})");

}  // namespace
}  // namespace generals
