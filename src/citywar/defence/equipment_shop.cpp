#include "citywar/defence/battle_rules.h"
#include "citywar/defence/battle_strip.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/with_files.h"

namespace citywar::defence {
namespace {

using Strip = CityBattleMenuLayer;

constexpr int kTypes = 6, kLastLevel = -1, kBoxZ = 50;

XmlRecord itemOf(int id) { return CCDataTools::getCityBattleItem(id); }
const std::vector<u8>& equipped() { return GlobelValue::s_cityBattleField.items; }

// The equipped item of which this is the next level; 0 if there is none.
int levelBelow(int id) {
  for (int owned : equipped()) {
    if (itemOf(owned).integer("nextId") == id) return owned;
  }
  return 0;
}

XmlRecord offerOfType(int type) {
  for (int owned : equipped()) {
    if (itemOf(owned).integer("type") != type) continue;
    if (const int next = itemOf(owned).integer("nextId"); next != kLastLevel) return itemOf(next);
    break;
  }
  const XmlRecords chain = CCDataTools::getCityBattleItemsByType(type);
  return chain.findIf([&](XmlRecord item) { return !chain.find("nextId", item.ident()); });
}

// Name, effect and price of the chosen item.
class EqInfoPanel : public Node {
 public:
  explicit EqInfoPanel(MenuItem* opButton) : opButton(opButton) {
    const float middle = picture(this, "UI/a/a501.png", {}, kBottomLeft)->width() / 2;
    pictureArea = picture(this, "UI/a/a113.png", {middle, 160});
    nameRow = picture(this, "UI/a/a147.png", {middle, 90});
    effectRow = picture(this, "UI/a/a147.png", {middle, 57});
    priceRow = picture(this, "UI/a/a147.png", {middle, 24});
    label(this, "cities.battle.text41", {45, 90}, 16);
    label(this, "cities.battle.text42", {45, 57}, 16);
    priceCaption = label(this, {}, {45, 24}, 16);
  }

  void upateInfo(int id, bool isCurrent) {
    for (Node* part : {pictureArea, nameRow, effectRow, priceRow}) part->removeAllChildren();
    priceCaption->setText(gameText(isCurrent        ? "cities.battle.text43"
                                   : levelBelow(id) ? "cities.battle.text45"
                                                    : "cities.battle.text44"));
    if (Label* caption = captionOf(opButton)) caption->setText(priceCaption->text());
    const XmlRecord item = itemOf(id);
    if (!item) return;

    const float y = nameRow->height() / 2;
    pictureArea->add(iconOf(equipmentPicture(id)), pictureArea->contentSize().centre());
    label(nameRow, item.text("name"), {135, y}, 16, qualityColour(id % kLevelsPerChain));
    const std::string effect = CCDataTools::getEffectType(item.integer("effectType")).text("display");
    const float end = label(effectRow, effect, {90, y}, 16, kPaleYellow, kLeft)->boundingBox().right();
    label(effectRow, strf("+%1.0f%%", item.number("effectValue") * 100), {end, y}, 16, {255, 155, 0}, kLeft);
    label(priceRow, isCurrent ? std::to_string(sellValue(id)) : item.text("cost"), {isCurrent ? 140 : 135, y}, 16,
          kBrightYellow);
  }

 private:
  MenuItem* opButton;
  Sprite *pictureArea, *nameRow, *effectRow, *priceRow;
  Label* priceCaption;
};

// Where battle points buy, raise and replace the equipment of one slot.
class CityBattleEqShopDialog : public ModalLayer {
 public:
  CityBattleEqShopDialog(int currentItemId, Strip* menuLayer) : currentItemId(currentItemId), menuLayer(menuLayer) {
    withFiles(this, {{"UI/a/a501.png", "UI/a/a499.png"}}, &CityBattleEqShopDialog::resourceCheck);
  }

  void resourceCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::RemoveSay, 55)) return;
    addFrame({.back = "UI/a/a499.png", .close = nullptr});
    MenuItem* opButton =
        button(menu, {"c48", "cities.battle.text28", {640, 230}}, {this, &CityBattleEqShopDialog::itemOpCallback});
    button(menu, {"c47", "cities.battle.text29", {640, 170}}, {this, &ModalLayer::menuCloseCallback});
    infoPanel = add(make<EqInfoPanel>(opButton), {375, 131});

    if (currentItemId != 0) menuItemCallback(addItem(currentItemId, {640, 300}));
    for (int type = 1, shown = 0; type <= kTypes; ++type) {
      const int id = offerOfType(type).ident();
      if (id < 1) continue;
      MenuItem* item = addItem(id, {150 + 90 * (shown % 3), 290 - 95 * (shown / 3)});
      if (type == 1 && currentItemId == 0) menuItemCallback(item);
      ++shown;
    }
  }

  void menuItemCallback(Object* sender) {
    auto* item = static_cast<Node*>(sender);
    if (mark_) mark_->removeFromParent();
    mark_ = picture(item, "d473.png", item->contentSize().centre());
    mark_->setScale(1.2f);
    selectedItemId = item->tag();
    infoPanel->upateInfo(selectedItemId, selectedItemId == currentItemId);
  }

  void itemOpCallback() {
    const XmlRecord item = itemOf(selectedItemId);
    if (!item) return;
    const std::string name = item.text("name"), cost = item.text("cost");
    if (selectedItemId == currentItemId)
      return offer(gameText("cities.battle.text49", name, sellValue(selectedItemId)), selectedItemId, Strip::kSell);
    if (item.integer("cost") > battlePoints()) return toast("cities.battle.text64", kToastYellow);
    if (const int owned = levelBelow(selectedItemId))
      return offer(gameText("cities.battle.text48", cost, name), owned, Strip::kUpgrade);
    if (std::ssize(equipped()) < kEquipmentSlots)
      return offer(gameText("cities.battle.text47", cost, name), selectedItemId, Strip::kBuy);
    offer(gameText("cities.battle.text127", itemOf(currentItemId).text("name"), sellValue(currentItemId), cost, name),
          currentItemId << 16 | selectedItemId, Strip::kReplace);
  }

 private:
  MenuItem* addItem(int id, Vec at) {
    const TapCallback tap{this, &CityBattleEqShopDialog::menuItemCallback};
    auto* item = menu->add(make<SpriteItem>(iconOf(equipmentPicture(id)), nullptr, nullptr, tap), at, 0, id);
    item->setScale(0.8f);
    return item;
  }

  void offer(std::string text, int value, Strip::Deal op) {
    question(this, {.text = std::move(text),
                    .form = op == Strip::kReplace ? Question::LeftBlock : Question::Line,
                    .z = kBoxZ,
                    .yes = [this, value, op](bool) {
                      if (menuLayer) menuLayer->buyEq(value, op);
                      removeFromParent();
                    }});
  }

  int currentItemId, selectedItemId = 0;
  Weak<Strip> menuLayer;
  EqInfoPanel* infoPanel = nullptr;
  Sprite* mark_ = nullptr;
};

const Door kDoor = door(
    "CityBattleEqShopDialog",
    [](const Open& open) -> Node* {
      return make<CityBattleEqShopDialog>(jsonInt(open.p, "itemId"), dynamic_cast<Strip*>(open.opener));
    },
    R"({"itemId": 12})");

}  // namespace
}  // namespace citywar::defence
