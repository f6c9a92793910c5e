#include "army/office/orders.h"

#include "army/office/force_card.h"
#include "protocol/requests/military_office.h"
#include "state/containers.h"
#include "state/for_player.h"
#include "state/military_office.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"

using namespace Protocol;

namespace army {
namespace {

constexpr int kUnlockBook = 63, kSkillResetGold = 200, kResetBoxZ = 255;
constexpr Colour kNamed{250, 157, 47};

struct MaterialPrice {
  int material = 0;
  i64 count = 0;
};
ForPlayer<MaterialPrice> levelUpPrice;  // outlasts the window, which he may close before the answer

XmlRecord forceRow(int id) { return CCDataTools::getEliteforceInfo(id); }

// The first two positions belong to the player's own camp.
bool hasFreePosition() {
  for (int pos = military().getPosElites().size() - 1; pos > 1; --pos) {
    const EliteForcePos* place = military().getElitePosInfoByPos(pos);
    if (place && place->soldierId == 0) return true;
  }
  return false;
}

bool hasGold(i64 cost) {
  if (player::gold() < cost) toast("goldNotEnough");
  return player::gold() >= cost;
}

}  // namespace

i64 levelUpCount(i64 ofTable, int camp, int ownCountry) {
  if (camp == CMilitaryMgr::kNeutralCamp) return ofTable * 3 / 2;
  return camp == ownCountry ? ofTable : ofTable * 2;
}

i64 resetWaitLeft() { return std::max<i64>(military().resetCdEnd - now(Clock::Server), 0); }

// What is paid is what `text` or `fill` has told last.
CCOKDialog* Order::confirm(Saying text, int z, std::function<void(CCOKDialog&)> fill) {
  return question(
      screen_,
      {.text = std::move(text), .z = z, .yes = [this](bool ticked) { onOk(ticked); }, .fill = std::move(fill)});
}

void SoliderLevelUpDioalog::offer(int soldierId) {
  const EliteForcePos* place = military().getElitePos(soldierId);
  const EliteForceSoldier* soldier = military().getSoldier(soldierId);
  if (!place || !soldier) return;
  if (place->state == CMilitaryMgr::kUnlocking) return toast("MilitaryOffice.text15");
  if (!CCDataTools::getEliteSoldierLevelUpInfo(soldierId, soldier->level + 1)) {
    return toast("MilitarySkill.lvup.max", kToastGreen);
  }
  soldierId_ = soldierId;
  confirm({}, kBoxZ, [this](CCOKDialog& box) { tellCost(box); });
}

void SoliderLevelUpDioalog::tellCost(CCOKDialog& box) {
  const EliteForceSoldier* soldier = military().getSoldier(soldierId_);
  if (!soldier) return;
  const XmlRecord force = forceRow(soldierId_),
                  step = CCDataTools::getEliteSoldierLevelUpInfo(soldierId_, soldier->level);
  const XmlRecord cost = step.children().first();
  material_ = cost.integer("value");
  count_ = levelUpCount(cost.integer("num"), force.integer("campId"), player::country());
  const std::string price = CCDataTools::getMaterialInfo(material_).text("name") + "*" + std::to_string(count_) + "," +
                            std::to_string(step.integer("needTime") / 60) + gameText("time.hour") + ",";
  auto* line = make<MultiColourLabel>(std::vector<Run>{{"MilitaryOffice.text8", kParchment},
                                                       {force.text("name"), kNamed},
                                                       {"MilitaryOffice.text11", kParchment},
                                                       {price, kNamed},
                                                       {"MilitaryOffice.text12", kParchment}},
                                      16);
  box.add(line, {220, 270}, kLabelZ)->setAnchor(kLeft);
}

void SoliderLevelUpDioalog::onOk(bool) {
  if (!CMilitaryMgr::isMaterialEnough(material_, count_)) return;
  levelUpPrice = MaterialPrice{material_, count_};
  Packet_C2S_ExtraTrainMilitaryMasion::of(soldierId_).send();
}

void takeLevelUpMaterial() {
  const MaterialPrice price = levelUpPrice;
  levelUpPrice = MaterialPrice();
  if (price.count > 0) CMilitaryMgr::calMaterial(price.material, price.count);
}

void SoldierUnlockDioalog::offer(int soldierId) {
  const XmlRecord force = forceRow(soldierId);
  if (force.integer("campId") == player::country()) {
    return toast(gameText("MilitarySoldier.unlock.level", force.text("openLv")), kToastGreen);
  }
  if (!hasFreePosition()) return toast("MilitarySoldier.pos.empty.lack", kToastGreen);
  soldierId_ = soldierId;
  confirm([this] {
    books_ = military().getUnlockMilitarySoldierCostBook(soldierId_);
    gold_ = military().getUnlockMilitarySoldierCostGold(soldierId_);
    return gameText("MilitarySoldier.unlock.cost", books_, gold_);
  });
}

void SoldierUnlockDioalog::onOk(bool) {
  if (!CCDataTools::CheckGoldIsEnough(gold_) || !CMilitaryMgr::isMaterialEnough(kUnlockBook, books_)) return;
  Packet_C2S_ExtraUnlockEnemyCountry::of(soldierId_).send();
}

void ResetSoldierDioalog::offer(int soldierId) {
  const EliteForceSoldier* soldier = military().getSoldier(soldierId);
  if (!soldier) return;
  if (soldier->level <= 1) return toast("MilitarySkill.reset.noneed", kToastGreen);
  soldierId_ = soldierId;
  CCOKDialog* box = confirm(gameText("MilitarySkill.reset", forceRow(soldierId).text("name")), kResetBoxZ);
  label(box, "MilitarySkill.reset.cd", kScreenCentre, 14, kRed);
}

void ResetSoldierDioalog::onOk(bool) {
  const i64 wait = resetWaitLeft();
  if (wait == 0) return void(Packet_C2S_ExtraMilitaryMansionGeneralReset::of(soldierId_).send());
  const auto part = [](i64 count, const char* unit) { return std::to_string(count) + gameText(unit); };
  const i64 days = wait / 86400;
  const std::string left =
      (days ? part(days, "time.day") : "") + part(wait / 3600 % 24, "time.hour") + part(wait / 60 % 60, "time.minute");
  toast(gameText("MilitarySkill.reset.cd.left", left), kToastGreen);
}

void ResetSkillDioalog::offer(int soldierId) {
  const EliteForceSoldier* soldier = military().getSoldier(soldierId);
  if (!soldier || soldier->resetTime > now(Clock::KeepAlive)) return;
  soldierId_ = soldierId;
  confirm([this] {
    const EliteForceSoldier* told = military().getSoldier(soldierId_);
    free_ = told && told->freeResets > 0;
    return free_ ? "MilitaryOffice.text23" : "MilitaryOffice.text24";
  });
}

void ResetSkillDioalog::onOk(bool) {
  if (free_ || hasGold(kSkillResetGold)) Packet_C2S_ExtraMilitaryMasionResetSkill::of(soldierId_).send();
}

void ResetSkillDioalog::countReset(int soldierId) {
  EliteForceSoldier* soldier = military().getSoldier(soldierId);
  if (std::exchange(free_, false) && soldier && soldier->freeResets > 0) --soldier->freeResets;
}

void ClearCDDioalog::offer(int soldierId) {
  const EliteForceSoldier* soldier = military().getSoldier(soldierId);
  if (!soldier || soldier->state == CMilitaryMgr::kReady) return;
  soldierId_ = soldierId;
  kind_ = soldier->state;
  confirm({}, kBoxZ, [this](CCOKDialog& box) { box.costNotice(cost_ = military().getClearCDCost(soldierId_)); });
}

void ClearCDDioalog::onOk(bool) {
  constexpr int kNoCards = 0;
  if (!hasGold(cost_)) return;
  if (kind_ == CMilitaryMgr::kTraining) {
    Packet_C2S_ExtraTrainMilitaryMasionCd::of(soldierId_, kNoCards).send();
  } else {
    Packet_C2S_ExtraTrainMilitaryMasionUnlockCd::of(soldierId_, kNoCards).send();
  }
}

void SkillLevelUpDioalog::offer(int soldierId, int position) {
  EliteForceSoldier* soldier = military().getSoldier(soldierId);
  const EliteForceSkill* skill = soldier ? findBy(soldier->skills, &EliteForceSkill::position, position) : nullptr;
  if (!skill || !forceRow(soldierId)) return;
  const int level = military().skillLevel(soldierId, position);
  if (CMilitaryMgr::getEliteSkillIsMaxLv(position, level)) return toast("MilitaryOffice.text18", kToastGreen);
  for (auto [material, count] : CMilitaryMgr::getEliteSkillLVUpMaterialNum(soldierId, position, level + 1)) {
    if (!CMilitaryMgr::isMaterialEnough(material, count)) return;
  }
  soldierId_ = soldierId;
  position_ = position;
  confirm(gameText("MilitaryOffice.text12_1", CCDataTools::getSkillInfo(skill->skillId).text("name")));
}

void SkillLevelUpDioalog::onOk(bool) { Packet_C2S_ExtraMilitaryMasionSkillLevelUp::of(soldierId_, position_).send(); }

void ElementLevelUpDioalog::setData(int soldierId, int element, int material, int count) {
  soldierId_ = soldierId;
  element_ = element;
  material_ = material;
  count_ = count;
}

void ElementLevelUpDioalog::onOk(bool) {
  if (!CMilitaryMgr::isMaterialEnough(material_, count_)) return;
  Packet_C2S_ExtraMilitaryMasionSkillLevelUpSoldierAttr::of(soldierId_, element_, material_).send();
}

}  // namespace army
