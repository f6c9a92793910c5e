#include "lord/talents/talent_page.h"

#include "config/lookups/master_lookups.h"
#include "protocol/master.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "ui/resources/resource_manager.h"

namespace lord {
namespace {

using namespace Protocol;

constexpr int kResetPrice = 100, kMenuZ = 6;
constexpr Size kIconSize{47, 47};

Sprite* iconOf(XmlRecord talent) {
  Sprite* icon = resources().spriteWithFileExt("Image/Tech/" + talent.text("icon"), "d756.png");
  icon->stretchTo(kIconSize);
  return icon;
}

}  // namespace

TalentPage::TalentPage(TalentPageId id) : pageId(id), record_(MasterLookups::getMasterInfoById(id)) {
  picture(this, "UI/a/a620.png", {410, 410})->stretchTo({586, 46});
  label(this, record_.text("name"), {410, 410}, 25, {102, 255, 0});
  if (!record_) return;
  addMenu = addMenuTo(this, kMenuZ);
  iconMenu_ = addMenuTo(this, kMenuZ);
  load();
}

void TalentPage::load() { ask(this, Packet_C2S_MasterLoadAllInfo(), &TalentPage::loadMasterInfos); }

void TalentPage::loadMasterInfos(float) {
  if (!take<Packet_S2C_LoadMasterInfo>(this)) return;
  auto& master = GlobelValue::s_loadMasterInfo;
  const bool open = master.openPages >= (pageId == kStrategyPage ? 1 : pageId);
  total_ = pointsLeft = open ? master.pointsLeft(pageId) : 0;

  panel = picture(this, "UI/a/a671.png", {400, 210});
  pointsLabel_ = label(panel, pointsLine(), {393, 320}, 18, kPointsGreen);
  for (XmlRecord talent : record_.children("Skill")) addRow(talent);
  reset_ = button(
      addMenu, {{"c69_1.png", "c69_2.png", "c68_3.png"}, "master.system.text2", {410, 30}, kNoTag, 18, {255, 204, 102}},
      {this, &TalentPage::menuResetCallback});
  resetButtonStr(total_ - pointsLeft);
  rowsBuilt();
}

void TalentPage::addRow(XmlRecord talent) {
  const size_t index = rows.size();
  const float y = 318 - 72.f * index;
  auto* icon = make<SpriteItem>(iconOf(talent), nullptr, nullptr,
                                TapCallback(this, [this, index] { noticeMenuCallback(rows[index]); }));
  icon->setContentSize(kIconSize);
  iconMenu_->add(icon, {50, y + 2}, 0, talent.ident());

  Row& row = rows.emplace_back(Row{talent, keyOf(talent), y - 58, icon});
  textBlock(panel, talent.text("content"), {270, row.lineY}, 18, kWhite, {300, 0, Align::Left});
  addLabels(row);
  const int points = recordedPoints(row.key);
  total_ += spentOn(talent, points);
  if (!showPoints(row, points) || pointsLeft < 1) return;
  row.add = button(addMenu, {.looks = "c295", .at = {700, y}, .tag = row.key},
                   {this, [this, index] { menuCallback(rows[index]); }});
}

int TalentPage::recordedPoints(int key) const {
  for (const MasterSkillInfo& skill : GlobelValue::s_loadMasterInfo.skills) {
    if (skill.skillKind == pageId && skill.skillType == key) return skill.skillCount;
  }
  return 0;
}

void TalentPage::noticeMenuCallback(const Row& row) { toast(row.talent.text("desc"), kToastGreen); }

std::string TalentPage::pointsLine() const { return gameText("master.system.text3", pointsLeft); }

void TalentPage::askToAdd(const Packet& request) {
  ask<Packet_S2C_AllocMasterSkill>(this, request, &TalentPage::waitAddRes, {.layer = true});
}

void TalentPage::waitAddRes(float) {
  if (!take<Packet_S2C_AllocMasterSkill>(this) || !panel) return;
  const auto& added = GlobelValue::s_allocMasterSkill;
  resetLeftPointLableStr(added.leftPoints);
  if (pointsLeft == 0) setAddButtonVisiable();
  for (Row& row : rows) {
    if (row.key == added.skillType && !showPoints(row, added.skillCount) && row.add) row.add->setVisible(false);
  }
  resetButtonStr(total_ - pointsLeft);
  loadOtherSkill();
  pointAdded();
}

void TalentPage::setAddButtonVisiable() {
  for (Row& row : rows) {
    if (MenuItem* add = std::exchange(row.add, nullptr)) add->removeFromParent();
  }
}

void TalentPage::resetLeftPointLableStr(int left) {
  pointsLeft = left;
  pointsLabel_->setText(pointsLine());
}

void TalentPage::resetButtonStr(int allocated) {
  captionOf(reset_)->setText(gameText("master.system.text2", allocated));
  reset_->setEnabled(allocated > 0);
}

Packet_C2S_ResetMasterSkill TalentPage::resetRequest() const { return Packet_C2S_ResetMasterSkill::of(pageId, 0, 0); }

void TalentPage::menuResetCallback() {
  // The box closes with the button, which an earlier reset takes away.
  spend(reset_, {.price = [] { return kResetPrice; },
                 .pay = [this] { ask<Packet_S2C_ResetSkill>(this, resetRequest(), &TalentPage::waitResetRes); },
                 .box = {.text = gameText("master.system.text4", kResetPrice, record_.text("name")), .z = kQuestionZ},
                 .lackText = "rider.label.goldNotEnough"});
}

void TalentPage::waitResetRes(float) {
  if (!take<Packet_S2C_ResetSkill>(this)) return;
  if (panel) std::exchange(panel, nullptr)->removeFromParent();
  addMenu->removeAllChildren();
  iconMenu_->removeAllChildren();
  rows.clear();
  load();
  loadOtherSkill();
}

// Other windows have to learn what a reset has taken, though nobody waits for it here.
void TalentPage::onLeave() {
  if (isScheduled(&TalentPage::waitResetRes)) Packet_C2S_MasterLoadAllInfo().send();
  CCDialogBase1::onLeave();
}

void TalentPage::loadOtherSkill() { Packet_C2S_MasterLoadOtherSkill().send(); }

}  // namespace lord
