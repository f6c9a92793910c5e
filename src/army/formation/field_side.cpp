#include "army/formation/field_side.h"

#include "protocol/general.h"
#include "state/generals.h"
#include "ui/data_tools.h"
#include "ui/generals/troop_figures.h"
#include "ui/kit/kit.h"

namespace army {
namespace {

constexpr int kFigureTag = 777, kOpenMarkTag = 778, kNamePlateTag = 779;
constexpr int kNoSoldier = -1, kPopUpZ = 255;

}  // namespace

int soldierLedBy(u32 generalId) {
  const auto* general = roster::findGeneral(generalId);
  if (!general) return kNoSoldier;
  return general->eliteForceId > 0 ? CCDataTools::getEliteForceConnectSoldierId(general->eliteForceId)
                                   : general->activeSoldierId;
}

Node* createGeneralSoldier(int generalId, int soldierId, bool facingRight) {
  if (soldierId == kNoSoldier) return nullptr;
  Sprite* troop = CCDataTools::getSoldierInfo(soldierId) ? troopFigures(soldierId, facingRight) : make<Sprite>();
  troop->setTag(generalId);
  troop->setScale(0.9f);
  Sprite* flag = troopFlag(generalId, soldierId, "", facingRight);
  troop->add(flag, {facingRight ? 67 : 92, flag->height() / 2});
  return troop;
}

FormationPanel::FormationPanel(bool mirrored) : mirrored_(mirrored) {
  auto look = [mirrored](u8 opacity) {
    Sprite* ground = spriteOf("UI/a/a1140.png");
    ground->setFlipX(mirrored);
    ground->setOpacity(opacity);
    return ground;
  };
  Menu* menu = addMenuTo<MyMenu>(this);
  for (int i = 0; i < kSlots; ++i) {
    const int row = i / 3, column = i % 3;
    auto* slot = make<SpriteItem>(look(255), look(255), look(80), TapCallback{this, &FormationPanel::ItemPosCallBack});
    slots_[i] = menu->add(slot, {110 * column + (mirrored ? 15 : -15) * row - 100, 85 - 85 * row}, 100 - i);
  }
  closeAll();
}

void FormationPanel::closeAll() {
  for (int slot = 0; slot < kSlots; ++slot) SetPos(slot, kClosed, kNoSoldier);
}

void FormationPanel::SetFormation(int formationId, int type) {
  type_ = type;
  own_ = true;
  closeAll();
  const auto* formation = roster::findFormation(formationId);
  if (!formation) return;
  const auto open = openSlots(formationId, formation->formationByte);
  for (int slot = 0; slot < kSlots; ++slot) {
    if (open[slot]) SetPos(slot, kEmpty, kNoSoldier);
  }
  if (type == kGeneralFormation) {
    for (const auto& [position, id] : formation->members) SetPos(position - 1, id, soldierLedBy(id));
  } else if (const auto* beauties = beautiesOf(formationId)) {
    for (const auto& [position, id] : beauties->members) SetPos(position - 1, id, kNoSoldier);
  }
}

void FormationPanel::SetEnemy(XmlRecord troop) {
  troop_ = troop;
  type_ = kGeneralFormation;
  own_ = false;
  closeAll();
  for (XmlRecord army : troop.children("Army"))
    SetPos(army.integer("index") - 1, army.integer("generalId"), army.integer("soldierId"));
}

void FormationPanel::SetPos(int slot, int id, int soldierId) {
  if (!isPosition(slot + 1)) return;
  MenuItem* item = slots_[shownAt(slot)];
  for (int tag : {kFigureTag, kOpenMarkTag, kNamePlateTag}) item->removeChildByTag(tag);
  const Vec middle = item->contentSize().centre();
  if (id == kEmpty) {
    item->add(spriteOf("UI/a/a1140_1.png"), middle, 1, kOpenMarkTag)->setFlipX(mirrored_);
  } else if (id > 0 && type_ == kBeautyFormation) {
    item->add(createBeautyHeadpg(id), middle, 1, kFigureTag)->setScale(0.68f);
  } else if (id != kClosed) {
    const XmlRecord general = CCDataTools::getGeneralInfo(id);
    if (!general) return;
    showGeneral(item, general, soldierId);
  }
  item->setTag(id);
  item->setEnabled(id != kClosed);
}

void FormationPanel::showGeneral(MenuItem* item, XmlRecord general, int soldierId) {
  if (Node* troop = createGeneralSoldier(general.ident(), soldierId, !mirrored_))
    item->add(troop, mirrored_ ? Vec{-20, 70} : Vec{-10, 67}, 1, kFigureTag);
  Sprite* plate =
      item->add(spriteOf("UI/a/a1141.png"), {item->width() / 2 + (mirrored_ ? 10 : -5), 20}, 2, kNamePlateTag);
  label(plate, general.text("name"), plate->contentSize().centre(), 18, qualityColour(general.integer("qualityType")));
}

void FormationPanel::updateSoldier(int generalId, int soldierId) {
  if (const auto* general = roster::findGeneral(generalId); general && general->eliteForceId != 0) return;
  for (int slot = 0; slot < kSlots; ++slot) {
    if (slots_[shownAt(slot)]->tag() == generalId) SetPos(slot, generalId, soldierId);
  }
}

int FormationPanel::getTouchPos(const Touch& touch) const {
  for (int slot = 0; slot < kSlots; ++slot) {
    if (slots_[slot]->containsWorldPoint(touch.location)) return slot;
  }
  return -1;
}

int FormationPanel::getTouchGeneral(const Touch& touch) const {
  const int slot = getTouchPos(touch);
  return slot < 0 ? kClosed : slots_[slot]->tag();
}

void FormationPanel::ItemPosCallBack(Object* sender) {
  const int shown = std::find(slots_.begin(), slots_.end(), sender) - slots_.begin();
  const Node* generals = findNamed<Node>(kGeneralsPanelName);
  if (shown == kSlots || (generals && generals->visible()) || type_ != kGeneralFormation) return;
  if (!slots_[shown]->childByTag(kFigureTag)) return;

  Json::Value who = jsonOf({{"generalId", slots_[shown]->tag()}});
  if (!own_) {
    const XmlRecord army = troop_.children("Army").find("index", shownAt(shown) + 1);
    for (const char* key : {"skillLevel", "soldierId"}) who[key] = army.integer(key);
  }
  openWindow("ChangeFormationGeneralInfo", {.z = kPopUpZ, .p = who});
}

}  // namespace army
