#include "army/rebuild/soldier_pair.h"

#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/figures.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace army {
namespace {

constexpr int kLockTag = 655, kLockingLevel = 200, kLockingVip = 8;

}  // namespace

bool isLocked(const SGeneralInfo& general, u32 soldierId) {
  return general.soldierLock != 0 && plainKind(soldierId) == plainKind(general.soldierLock);
}

RebuildSoilderInfoPanel::RebuildSoilderInfoPanel(const char* title, bool current)
    : generalId_(GlobelValue::rebuildGeneralId) {
  const Sprite* back = picture(this, "UI/a/a228.png", {}, kBottomLeft);
  label(this, title, {back->width() / 2, back->height() - 12}, 14, kPaleYellow);
  Menu* menu = addMenuTo(this);
  for (int slot : {0, 1}) {
    MenuItem* item = button(menu, {{"c205_1.png", "c205_2.png", "c205_2.png"}, {}, {105 + 159 * slot, 275}},
                            {this, [this, slot] { menuSoldierCallback(slot); }});
    soldiers_.push_back(item);
    names_[slot] = label(item, {}, {item->width() / 2, 23}, 15);
  }
  locks_ = addMenuTo(this);
  addProperties();
  updateGeneralSoldiers(current);
}

void RebuildSoilderInfoPanel::addProperties() {
  description_ = textBlock(this, {}, {200, 157}, 15, kPaleYellow, {360, 50, Align::Left});
  Sprite* kindBox = picture(this, "UI/a/a1251.png", {190, 120});
  label(kindBox, "dialog.general.soldierpanel.soldiertype", {86, kindBox->height() / 2}, 16, kCream);
  kind_ = label(kindBox, {}, {232, kindBox->height() / 2}, 16, {51, 204, 0});
  for (int index = 0; index < kSoldierRates; ++index) {
    Sprite* box = picture(this, "UI/a/a1252.png", {index % 2 ? 268 : 113, 89 - 33 * (index / 2)});
    label(box, rateName(index), {45, box->height() / 2}, 16, kCream);
    grades_[index] = figureLabel(box, "", {115, box->height() / 2});
  }
}

bool RebuildSoilderInfoPanel::isCanSetLock() {
  return player::cityLevel() >= kLockingLevel || player::vip() >= kLockingVip;
}

void RebuildSoilderInfoPanel::updateGeneralSoldiers(bool current, int chosen) {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (!general) return;
  const auto ids = current ? std::array{general->soldierId1, general->soldierId2}
                           : std::array{general->rebuildSoldierId1, general->rebuildSoldierId2};
  for (int slot : {0, 1}) showSoldier(slot, ids[slot], current && isLocked(*general, ids[slot]));
  menuSoldierCallback(chosen);
  if (current && isCanSetLock()) updateSetLockUI();
}

void RebuildSoilderInfoPanel::showSoldier(int slot, u32 soldierId, bool locked) {
  MenuItem* item = soldiers_[slot];
  const XmlRecord soldier = soldierId ? CCDataTools::getSoldierInfo(soldierId) : XmlRecord();
  showSoldierOn(item, soldier);
  item->setTag(soldier ? soldierId : 0);
  names_[slot]->setText(soldier.text("name"));
  item->removeChildByTag(kLockTag);
  if (!soldier || !locked) return;
  Sprite* veil = item->add(spriteOf("UI/a/a1254.png"), item->contentSize().centre(), 1, kLockTag);
  picture(veil, "d1308.png", veil->contentSize().centre());
}

void RebuildSoilderInfoPanel::menuSoldierCallback(int slot) {
  if (!roster::findGeneral(generalId_)) return;
  selected_ = chooseOne(soldiers_, selected_, slot);
  updateSoldierProperty(soldiers_[slot]->tag());
}

void RebuildSoilderInfoPanel::updateSoldierProperty(u32 soldierId) {
  const XmlRecord soldier = soldierId ? CCDataTools::getSoldierInfo(soldierId) : XmlRecord();
  description_->setText(soldierDescription(soldier));
  kind_->setText(soldier ? CCDataTools::getSoldierType(soldier.integer("type")).text("name") : "");
  const SoldierRates rates = ratesOf(soldier);
  for (int index = 0; index < kSoldierRates; ++index) {
    soldier ? void(showGrade(grades_[index], index, rates[index])) : grades_[index]->setText("");
  }
}

void RebuildSoilderInfoPanel::updateSetLockUI() {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  locks_->removeAllChildren();
  Vec at{105, 192};
  for (u32 id : {general->soldierId1, general->soldierId2}) {
    const bool locked = isLocked(*general, id);
    MenuItem* item =
        button(locks_, {locked ? "c491" : "c492_1.png", {}, at, int(id)}, {this, [this, id] { menuSetCallback(id); }});
    label(item, locked ? "dialog.rebuild.text5" : "dialog.rebuild.text4",
          {item->width() * (locked ? 0.3f : 0.7f), item->height() / 2}, 16,
          locked ? Colour{204, 183, 173} : Colour{255, 255, 176});
    at.x += 161;
  }
}

void RebuildSoilderInfoPanel::menuSetCallback(u32 soldierId) {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (!general) return;
  toLock_ = soldierId;
  if (isLocked(*general, soldierId)) return onOk(false);
  question(this, {.text = "dialog.rebuild.text3", .form = Question::CentredBlock, .yes = [this](bool t) { onOk(t); }});
}

void RebuildSoilderInfoPanel::onOk(bool) {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (!general) return;
  const bool unlock = isLocked(*general, toLock_);
  ask(this, Packet_C2S_GeneralSetSoldierLock::of(generalId_, unlock ? general->soldierLock : toLock_, unlock),
      &RebuildSoilderInfoPanel::waitSetLockCallBack);
}

void RebuildSoilderInfoPanel::waitSetLockCallBack(float) {
  if (take<Packet_S2C_GeneralSetSoldierLock>(this)) updateGeneralSoldiers(true, selected_);
}

}  // namespace army
