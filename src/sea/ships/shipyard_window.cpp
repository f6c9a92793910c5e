#include "protocol/requests/sea.h"
#include "protocol/ships.h"
#include "sea/icons.h"
#include "sea/ships/ship_prices.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/soldier_card.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace sea {
namespace {

using namespace Protocol;

constexpr size_t kShipKinds = 9, kMaterialsShown = 3;
constexpr int kBoxZ = 50;
constexpr float kIconScale = 0.7f;
constexpr const char* kSuccessColour = "0xffff66";
constexpr Looks kRowButton{"c47_1.png", "c47_2.png", "c47_3.png"};
enum BuildMode : u32 { kFromMaterials = 1, kForGold = 2 };

std::string shipPicture(int shipId) { return CCDataTools::getShipsPath(shipId) + ".png"; }
XmlRecord soldierOf(int shipId) { return CCDataTools::getSoldierInfo(CCDataTools::getShipSoldierId(shipId)); }

// Name, navy level, skill and rates of the ship that was tapped last.
class CCSeaShipAttribute : public Layer {
 public:
  CCSeaShipAttribute() {
    Sprite* back = picture(this, "UI/a/a189.png", {698, 222});
    label(back, "ship.material.shipinfo", {back->width() / 2, back->height() - 11}, 16, kPaleYellow);
    Sprite* sheet = picture(back, "d824.png", {back->width() / 2, 130});
    frame_ = picture(sheet, "d745.png", {sheet->width() / 2, 330});
    frame_->setScale(1.15f);
    tableIcon(frame_, CCDataTools::getShipImagePath(1), middleOf(frame_), kIconScale);
    constexpr float kFactHeights[] = {233, 188, 17};
    for (int i = 0; i < 3; ++i) facts_[i] = addRow(sheet, strf("ship.attr.%d", i + 1), {25, kFactHeights[i]}, 80);
    for (int i = 0; i < kSoldierRates; ++i)
      rates_[i] = addRow(sheet, strf("ship.attr1.%d", i + 1), {i % 2 ? 110 : 25, 145 - 43 * (i / 2)}, 40);
    facts_[kNavyLevel]->setColour(kGreen);
  }

  void updatePropertyInfo(int shipId) {
    frame_->removeAllChildren();
    tableIcon(frame_, shipPicture(shipId), middleOf(frame_), kIconScale);
    const XmlRecord soldier = soldierOf(shipId);
    const int navyLevel = CCDataTools::getShipNavyLevel(shipId);
    facts_[kName]->setText(soldier.text("name"));
    facts_[kNavyLevel]->setText(navyLevel < 0 ? ""
                                              : gameText("ship.attr1.shipsoldier") + std::to_string(navyLevel) +
                                                    gameText("ship.attr1.level"));
    facts_[kSkill]->setText(CCDataTools::getSkillInfo(CCDataTools::getShipSkill(shipId)).text("name"));
    const SoldierRates rates = ratesOf(soldier);
    for (int i = 0; i < kSoldierRates; ++i) showGrade(rates_[i], i, rates[i]);
  }

 private:
  enum Fact { kName, kNavyLevel, kSkill };

  static Label* addRow(Node* sheet, const std::string& key, Vec at, float gap) {
    label(sheet, gameText(key), at, 18, kPaleYellow);
    return label(sheet, {}, at + Vec{gap, 0}, 18, kPaleYellow);
  }

  Sprite* frame_;
  std::array<Label*, 3> facts_;
  std::array<Label*, kSoldierRates> rates_;
};

// A material's picture, which shows its name while the finger is on it.
class MaterialIcon : public MenuItem {
 public:
  explicit MaterialIcon(const ShipMaterial& material) {
    setContentSize({96, 96});
    setAnchor(kCentre);
    setScale(kIconScale);
    tableIcon(this, CCDataTools::getShipImagePath(material.type), middleOf(this), 1);
    label(this, CCDataTools::getMaterialName(material.type), {48, 121}, 26, kCream)
        ->showWhile({this, &MenuItem::isSelected});
    label(this, std::to_string(material.held) + "/" + std::to_string(material.needed), {48, -10}, 24,
          material.held >= material.needed ? kGreen : kCream);
  }
};

// The nine kinds of ship: the player's own to repair, then the others to build.
class CCSeaShipScrollList : public Layer {
 public:
  explicit CCSeaShipScrollList(CCSeaShipAttribute* attributes) : attributes_(attributes) {
    rows_ = list(this, {.pos = {20, 20},
                        .view = {560, 393},
                        .grid = {.dy = 130, .x0 = 290, .y0 = 73, .least = 1178},
                        .mark = nullptr,
                        .id = [this](int i) { return ships_[i].id; },
                        .cell = [this](int i) { return makeRow(ships_[i]); },
                        .picked = [this](int i) { menuShipCallback(i); }});
    load();
  }

  void waitRes(float) {
    if (!take<Packet_S2C_ShipLoadInfo>(this)) return;
    ships_.clear();
    for (const ShipInfo& owned : GlobelValue::shipInfos) ships_.push_back({int(owned.shipId), owned.durability});
    for (int id = 1; id <= int(kShipKinds); ++id) {
      if (!find(id)) ships_.push_back({id, std::nullopt});
    }
    ships_.resize(kShipKinds);
    rows_->reload(kShipKinds);
  }

  void menuShipCallback(int row) {
    chosen_ = ships_[row].id;
    attributes_->updatePropertyInfo(chosen_);
  }

  void menuRepairCallback(int shipId, double cost) {
    if (player::silver() < cost) return toast("ship.repairt.lack");
    ask(this, Packet_C2S_ShipRepair::of(shipId), &CCSeaShipScrollList::waitRepairRes, {.layer = true});
  }

  void waitRepairRes(float) {
    if (!take<Packet_S2C_ShipRepair>(this) || GlobelValue::repairRet != 0) return;
    Ship* ship = find(GlobelValue::repairShipId);
    if (!ship || !ship->durability) return;
    ship->durability = kFullDurability;
    rows_->reload(kShipKinds);
    toast("ship.repairt.suc", kSuccessColour);
  }

  void menuBuildCallback(int shipId) {
    if (player::silver() < CCDataTools::getShipCost(shipId)) return toast("seatrade.nomoneyleft");
    build(shipId, kFromMaterials);
  }

  void menuBuildGoldCallback(int shipId) {
    const auto price = [shipId] { return i64{goldBuildPrice(shipId)}; };
    const auto offer = [=] { return gameText("ship.build.goldbuild.text1", price(), soldierOf(shipId).text("name")); };
    spend(this, {.price = price,
                 .pay =
                     [this, shipId] {
                       // It may have been built from materials under the question.
                       if (const Ship* ship = find(shipId); ship && !ship->durability) build(shipId, kForGold);
                     },
                 .box = {.text = offer, .z = kBoxZ},
                 .lackText = "ship.build.goldbuild.text2"});
  }

  void waitBuildRes(float) {
    if (!take<Packet_S2C_ShipManufacture>(this) || GlobelValue::buildShipRet != 0) return;
    toast("ship.build.suc", kSuccessColour);
    load();
  }

 private:
  struct Ship {
    int id = 0;
    std::optional<u32> durability{};  // only of one that the player owns
  };

  void load() { ask(this, Packet_C2S_ShipLoadInfo(), &CCSeaShipScrollList::waitRes, {.layer = true}); }

  void build(int shipId, BuildMode mode) {
    ask(this, Packet_C2S_ShipManufacture::of(shipId, mode), &CCSeaShipScrollList::waitBuildRes, {.layer = true});
  }

  Ship* find(int shipId) {
    const auto found = std::find_if(ships_.begin(), ships_.end(), [&](const Ship& ship) { return ship.id == shipId; });
    return found == ships_.end() ? nullptr : &*found;
  }

  Node* makeRow(const Ship& ship) {
    SpriteItem* row = button(nullptr, {"UI/a/a455.png"}, {});
    row->setContentSize({507, 128});
    constexpr Vec kPictureAt{68, 64};
    Sprite* frame = picture(row, "d745.png", kPictureAt);
    frame->setScale(1.15f);
    Sprite* mark = picture(row, "d473.png", kPictureAt, kCentre, 1);
    mark->setScale(1.15f);
    mark->showWhile({this, [this, id = ship.id] { return id == chosen_; }});
    ship.durability ? showWear(row, frame, ship.id, *ship.durability) : showPlan(row, frame, ship.id);
    return row;
  }

  static MenuItem* addPricedButton(Menu* menu, const char* key, i64 cost, TapCallback tap) {
    MenuItem* item = button(menu, {.looks = kRowButton, .text = key, .at = {447, 72}, .size = 20}, std::move(tap));
    label(item, gameText("ship.material.cost") + " " + std::to_string(cost), {item->width() / 2, item->height() + 10},
          17, kCream);
    return item;
  }

  void showWear(Node* row, Node* frame, int shipId, u32 durability) {
    tableIcon(frame, shipPicture(shipId), middleOf(frame), kIconScale);
    const float share = float(std::min(durability, kFullDurability)) / kFullDurability;
    Sprite* bar = picture(row, "b22.png", {});
    bar->setPosition({bar->width() / 2 + 110, 74});
    bar->setScaleX(0.7f);
    picture(bar, "b23.png", {}, kBottomLeft)->setScaleX(share);
    label(row, strf("%2.0f%%", share * 100), {bar->position().x, 39}, 20, kPaleYellow);
    const double cost = repairCost(shipId, durability, player::buildingLevel(kRepairYard));
    addPricedButton(listMenu(row), "ship.material.repair", i64(cost),
                    {this, [=, this] { menuRepairCallback(shipId, cost); }})
        ->setEnabled(durability < kFullDurability);
  }

  void showPlan(Node* row, Node* frame, int shipId) {
    const int drawing = CCDataTools::getShipTypeId(shipId);
    Node* icon = tableIcon(frame, CCDataTools::getShipImagePath(drawing), middleOf(frame), kIconScale);
    Sprite* heading = picture(row, "d825.png", {});
    heading->setPosition({heading->width() / 2 + 122, 64});
    for (int i = 0; i < 4; ++i) {
      label(heading, gameText(strf("ship.material.need%d", i + 1)), middleOf(heading) + Vec{0, 30 - 20 * i}, 20,
            kPaleYellow);
    }
    Menu* menu = listMenu(row);
    bool canBuild = materialHeld(drawing) > 0;
    if (!canBuild) {
      label(row, CCDataTools::getMaterialContent(drawing), {279, 17}, 17, kRed);
      for (Node* part : icon->children()) part->setOpacity(100);
    }
    const std::vector<ShipMaterial> materials = materialsOf(shipId);
    for (size_t i = 0; i < std::min(materials.size(), kMaterialsShown); ++i) {
      menu->add(make<MaterialIcon>(materials[i]), {198 + 77 * i, 81});
      canBuild &= materials[i].held >= materials[i].needed;
    }
    addPricedButton(menu, "ship.material.build", CCDataTools::getShipCost(shipId),
                    {this, [=, this] { menuBuildCallback(shipId); }})
        ->setEnabled(canBuild);
    button(menu, {.looks = kRowButton, .text = "ship.build.goldbuild", .at = {447, 25}, .size = 20},
           {this, [=, this] { menuBuildGoldCallback(shipId); }});
  }

  CCSeaShipAttribute* attributes_;
  ListView* rows_ = nullptr;
  std::vector<Ship> ships_;
  int chosen_ = 0;
};

// The shipyard's board, with the list and the attribute panel.
class CCSeaShipBuilding : public Layer {
 public:
  CCSeaShipBuilding() {
    Sprite* back = picture(this, "UI/a/a454.png", {311, 222});
    back->setContentSize({599, 423});
    label(back, "ship.material.ship", {299.5, 412}, 16, kPaleYellow);
    addChild(make<CCSeaShipScrollList>(add(make<CCSeaShipAttribute>(), {})));
  }
};

// Where ships are built and repaired.
class CCSeaShipBuildingDilaog : public CCDialogBase1 {
 public:
  CCSeaShipBuildingDilaog() { addChild(make<CCSeaShipBuilding>()); }
};

const Door kDoor = door<CCSeaShipBuildingDilaog>("CCSeaShipBuildingDilaog");

}  // namespace
}  // namespace sea
