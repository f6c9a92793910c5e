#include "protocol/area.h"
#include "protocol/battle.h"
#include "protocol/character.h"
#include "protocol/requests/guild.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/entries/area_maps.h"
#include "ui/kit/door_names.h"
#include "ui/kit/sounds.h"
#include "ui/resources/resource_manager.h"
#include "world/areas.h"
#include "world/dialogs/area_rules.h"
#include "world/dialogs/dialog_parts.h"

namespace world {
namespace {

using namespace Protocol;

constexpr u32 kAreaAnswer = Packet_S2C_WorldAreaInfo::kId, kBenefitAnswer = Packet_S2C_LoadResBenefitInfo::kId,
              kHarvestAnswer = Packet_S2C_GainWorldResBenefit::kId, kDevelopAnswer = Packet_S2C_InvestRes::kId;
constexpr int kDoorOpen = 1, kLastPeacefulCap = 20, kSilverStore = 1, kGranary = 2, kBoxZ = 100;
constexpr int kWarDeclared = 0, kGuildTooLow = 2, kWarAlreadyDeclared = 4;

// The panel of one world area: who holds it, and what the player may do there.
class CWorldInfoDialog : public CCDialogBase2 {
 public:
  explicit CWorldInfoDialog(int area);

  void loadInfo(float);
  void menuEnterCallBack() { openAreaMap(area_, 1); }
  void menuMoveInCallBack();
  void menuDevelopCallBack() { openWindow("CWorldDevDialog", {.z = kBoxZ}); }
  void menuAttackCallBack();
  void menuDoorCallBack();
  void menuHarvestCallBack();
  void menuAbandonCallBack();
  void waitMoveIn(float);
  void waitAttack(float);
  void waitDoor(float);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { tip_->setVisible(false); }
  void onTouchCancelled(const Touch&) override { tip_->setVisible(false); }

 private:
  enum Row { kHolder, kFeature, kLevelCap, kTraits, kCondition, kDoor, kBusiness, kProduce, kMilitary, kProsperity };
  static constexpr Row kYield = kFeature, kOpening = kLevelCap, kHarvests = kTraits;  // of a resource area

  void addRows();
  void addButtons();
  void askForArea() const;
  void showArea();
  void showResourceArea();
  void showCity();
  void showBenefits();
  void showDevelopment();
  std::string tipFor(int row) const;

  const WorldData* opened() const { return findBy(GlobelValue::worldInfos.areas, &WorldData::areaId, area_); }
  bool isOurs() const { return info_ && isOwnGuild(info_->guildId); }
  static int harvestsAllowed() { return std::max(CCDataTools::getPositionHarvestCount(guildPosition()), 0); }
  static int harvestsLeft() { return std::max(harvestsAllowed() - GlobelValue::loadResBenefitInfo.harvestsTaken, 0); }

  void say(const Text& text, const char* colour) { toast(text, colour, kScreenCentre, toasts_); }

  const int area_;
  const XmlRecord record_;
  std::optional<Packet_S2C_WorldAreaInfo> info_;
  bool harvestsKnown_ = false;
  PropertyRows rows_;
  MenuItem* door_;
  CCNoticeLayer* toasts_;
  Sprite* tip_;
  Label* tipLabel_;
  ScreenSound sound_{"Sound/34-Develop.mp3"};
};

const Door kDoor = door(
    "CWorldInfoDialog", [](const Open& open) -> Node* { return make<CWorldInfoDialog>(jsonInt(open.p, "area")); },
    R"({"area": 8})");

CWorldInfoDialog::CWorldInfoDialog(int area) : area_(area), record_(CCDataTools::getWorldItem(area)) {
  GlobelValue::worldIndex = area;
  setTitle(CCDataTools::getWorldName(area));
  picture(this, "UI/a/a165.png", {85, 410}, kTopLeft, 1);
  addRows();
  addButtons();
  tip_ = add(resources().spriteWithFile("UI/a/a406.png"), kScreenCentre, 100);
  tip_->setVisible(false);
  tipLabel_ = textBlock(tip_, {}, {227, 21}, 18, kWhite, {400});
  toasts_ = add(make<CCNoticeLayer>(), {}, 50);
  add(waitLine("world.dev.coolTime", Slot::Invest), {617, 70}, 5);
  add(waitLine("world.moveIn.coolTime", Slot::MoveCity), {617, 50}, 7);
  sound_.preload();

  const AnswerIds answers{kAreaAnswer, kBenefitAnswer, kHarvestAnswer, kDevelopAnswer};
  for (u32 id : answers) Answers::clear(id);
  watchAnswers(this, answers, &CWorldInfoDialog::loadInfo, 0.1f);
  askForArea();
}

void CWorldInfoDialog::askForArea() const {
  Packet_C2S_WorldAreaInfo::of(area_).send();
  if (isResourceArea(area_)) Packet_C2S_LoadResBenefitInfo::of(area_).send();
}

void CWorldInfoDialog::addRows() {
  rows_ = addPropertyRows(
      this, {.strip = "UI/a/a334.png", .first = {125, 388}, .step = 30},
      {"world.SubordinateForces", "world.cityFeature", "world.maxLevel", "world.cityfeature", "world.moveInCondition",
       "world.doorStatus", "world.dev.business", "world.dev.produce", "world.dev.military", "world.dev.prosperity"});
  for (const CDialogProPertyWidget& row : rows_) {
    const float middle = row.getSprite()->width() / 2;
    row.getSprite()->setVisible(false);
    row.getPropertyName()->setX(middle - 140);
    row.getPropertyName()->setScale(0.8f);
    row.getPropertyValue()->setX(middle + 50);
    row.getPropertyValue()->setScale(0.8f);
    row.getPropertyValue()->setColour(kPaleYellow);
  }
  rows_[kHolder].getPropertyValue()->setColour(kRed);
}

void CWorldInfoDialog::addButtons() {
  using Self = CWorldInfoDialog;
  using Rule = std::function<bool()>;
  auto* buttons = addMenuTo(this, 2);
  const auto addButton = [&](const char* key, float y, void (Self::*tap)(), Rule shown, Rule works) {
    SpriteItem* made = cornerButton(buttons, kPlainButton, key, {583, y}, {this, tap});
    made->showWhile({this, std::move(shown)});
    made->enableWhile({this, std::move(works)});
    return made;
  };
  const auto isCity = [this] { return info_ && !isResourceArea(area_); };
  const auto isSource = [this] { return info_ && harvestsKnown_; };
  const auto isWarTarget = [this] {
    return info_ && leadsGuild() && record_.integer("initCountryType") == 0 &&
           record_.integer("maxLevel") > kLastPeacefulCap;
  };
  const auto isOurs = [this] { return this->isOurs(); };
  const auto isPassed = [premise = record_.integer("premiseCampaignId")] {
    return premise == 0 || player::pass(premise);
  };

  addButton("world.enter", 388, &Self::menuEnterCallBack, isCity, [=, this] { return opened() && isPassed(); });
  addButton("world.moveIn", 328, &Self::menuMoveInCallBack, isCity, [this] {
    return info_ && opened() && mayMoveInto(record_, opened()->country, info_->doorState == kDoorOpen);
  });
  addButton("world.develop", 268, &Self::menuDevelopCallBack, isCity, [this] {
    return area_ == player::ownArea() && area_ != kBeginnersArea && player::left(Slot::Invest) <= 0;
  });
  addButton("world.attack", 208, &Self::menuAttackCallBack, isWarTarget, std::not_fn(isOurs));
  door_ = addButton(
      "world.closeTheDoor", 148, &Self::menuDoorCallBack, [=] { return isWarTarget() && isCity() && isOurs(); },
      isOurs);
  addButton("world.resGains", 388, &Self::menuHarvestCallBack, isSource,
            [=] { return isOurs() && harvestsLeft() > 0; });
  addButton("world.resAbandon", 328, &Self::menuAbandonCallBack, isSource, [=] { return isOurs() && leadsGuild(); });
}

void CWorldInfoDialog::loadInfo(float) {
  // The answer may be that of a panel which was closed before it came.
  if (take(this, {kAreaAnswer}) && GlobelValue::worldAreaInfo.areaId == area_) showArea();
  if (info_ && take(this, {kBenefitAnswer})) showBenefits();
  if (info_ && take(this, {kHarvestAnswer})) {
    if (GlobelValue::gainWorldResBenefit.result == 0) ++GlobelValue::loadResBenefitInfo.harvestsTaken;
    showBenefits();
  }
  if (take(this, {kDevelopAnswer})) showDevelopment();
}

void CWorldInfoDialog::showArea() {
  info_ = GlobelValue::worldAreaInfo;
  rows_[kHolder].setPropertyValue(info_->name.empty() ? CCDataTools::getCountryType(record_.integer("initCountryType"))
                                                      : std::string(info_->name));
  isResourceArea(area_) ? showResourceArea() : showCity();
}

void CWorldInfoDialog::showResourceArea() {
  for (Row row : {kHolder, kYield, kOpening}) rows_[row].getSprite()->setVisible(true);
  rows_[kYield].setPropertyName(gameText("world.resYield"));
  rows_[kYield].setPropertyValue(std::to_string(yieldOf(record_, info_->level)) +
                                 (info_->guildId == 0 ? gameText("world.resYieldExt") : ""));
  rows_[kOpening].setPropertyName(gameText("world.openCondition"));
  rows_[kOpening].setPropertyValue(record_.text("moveCondition"));
  rows_[kHarvests].setPropertyName(gameText("world.gainCounts"));
}

void CWorldInfoDialog::showCity() {
  const bool doorOpen = info_->doorState == kDoorOpen;
  if (opened() && opened()->country == player::country()) rows_[kHolder].getPropertyValue()->setColour(kPaleYellow);
  for (const CDialogProPertyWidget& row : rows_) row.getSprite()->setVisible(true);
  rows_[kFeature].setPropertyValue(CCDataTools::getWorldFeature(record_.integer("featureType")));
  rows_[kLevelCap].setPropertyValue(record_.text("maxLevel"));
  rows_[kTraits].setPropertyValue(CCDataTools::getCityFeature(record_.text("cityFeature")));
  rows_[kCondition].setPropertyValue(record_.text("moveCondition"));
  rows_[kDoor].setPropertyValue(gameText(doorOpen ? "world.doorOpen" : "world.doorClose"));
  rows_[kDoor].getPropertyValue()->setColour(doorOpen ? kPaleYellow : kRed);
  if (Label* caption = captionOf(door_))
    caption->setText(gameText(doorOpen ? "world.closeTheDoor" : "world.openTheDoor"));
  for (size_t kind = 0; kind < info_->development.size(); ++kind) {
    rows_[kBusiness + kind].setPropertyValue(std::to_string(whole(info_->development[kind])) + "/10000");
  }
  rows_[kProsperity].setPropertyValue(std::to_string(info_->prosperity) + "/12000");
}

void CWorldInfoDialog::showBenefits() {
  if (!isResourceArea(area_)) return;
  harvestsKnown_ = true;
  rows_[kHarvests].getSprite()->setVisible(isOurs());
  rows_[kHarvests].setPropertyValue(strf("%d/%d", harvestsLeft(), harvestsAllowed()));
}

void CWorldInfoDialog::showDevelopment() {
  Packet_C2S_WorldAreaInfo::of(player::ownArea()).send();
  const auto& gain = GlobelValue::investRes;
  auto line = [](const std::string& key, int amount) { return gameText(key) + std::to_string(amount) + "\n"; };
  std::string text = gameText("world.dev.success") + "\n" + line("world.dev.getPrestige", gain.prestige) +
                     line("world.dev.getSoul", gain.soul);
  for (size_t i = 0; i < gain.rewards.size(); ++i) {
    if (gain.rewards[i] > 0) text += line("world.dev.getReawrd" + std::to_string(i + 1), gain.rewards[i]);
  }
  toast(text, kToastGreen, {400, 280}, toasts_);
  sound_.play();
}

void CWorldInfoDialog::menuMoveInCallBack() {
  if (area_ == kCountryChoiceArea && player::country() == 0) {
    openWindow("CSelectCountryDialog"_door, {.z = kBoxZ});
    return removeFromParent();
  }
  if (area_ == player::ownArea()) return say("world.alrealyInTheCity", kToastGreen);
  ask(this, Packet_C2S_AreaMoveCity::of(player::ownArea(), area_), &CWorldInfoDialog::waitMoveIn);
}

void CWorldInfoDialog::waitMoveIn(float) {
  if (!take<Packet_S2C_MoveinRes>(this) || GlobelValue::moveInRes.result != 0) return;
  openAreaMap(player::ownArea(), player::areaPage());
}

void CWorldInfoDialog::menuAttackCallBack() {
  ask(this, Packet_C2S_RequestMutiBattle_PVP::of(area_), &CWorldInfoDialog::waitAttack);
}

void CWorldInfoDialog::waitAttack(float) {
  if (!take<Packet_S2C_BattleApplyRes>(this)) return;
  switch (GlobelValue::battleApplyRes.result) {
    case kWarDeclared: say("world.battle.sucess", kToastGreen); break;
    case kGuildTooLow: notice("world.battle.cropsLevelLimit2", kBoxZ); break;
    case kWarAlreadyDeclared: say("world.battle.alreadyExist", kToastGreen); break;
  }
}

void CWorldInfoDialog::menuDoorCallBack() {
  ask(this, Packet_C2S_CityDoor::of(area_, info_->doorState), &CWorldInfoDialog::waitDoor);
}

void CWorldInfoDialog::waitDoor(float) {
  if (take<Packet_S2C_CityDoor>(this) && GlobelValue::cityDoor.result == 0) removeFromParent();
}

void CWorldInfoDialog::menuHarvestCallBack() {
  if (area_ < kFirstFoodArea) {
    const i64 cap = CCDataUitls::getMaxCoin(player::buildingLevel(kSilverStore));
    if (player::silver() >= cap) return say("dialog.collection.error1", kToastRed);
  } else if (player::food() >= CCDataUitls::getMaxFood(player::buildingLevel(kGranary))) {
    return say("world.reachFoodMax", kToastRed);
  }
  Packet_C2S_GainWorldResBenefit::of(area_).send();
}

void CWorldInfoDialog::menuAbandonCallBack() {
  const auto answered = [this] {
    if (GlobelValue::giveUpWorldRes.result != 0) return;
    askForArea();
    Packet_C2S_WorldData().send();  // the map below flies the guild's flag
  };
  question(this, {.text = "resource.notice.text4", .form = Question::Line, .z = kBoxZ, .yes = [this, answered](bool) {
                    askThen(this, Packet_C2S_GiveupWorldRes::of(area_), answered);
                  }});
}

bool CWorldInfoDialog::onTouchBegan(const Touch& touch) {
  for (int row = kBusiness; row <= kProsperity; ++row) {
    const Sprite* strip = rows_[row].getSprite();
    if (!strip->visible() || !strip->containsWorldPoint(touch.location)) continue;
    tipLabel_->setText(tipFor(row));
    tip_->setVisible(true);
  }
  return true;
}

std::string CWorldInfoDialog::tipFor(int row) const {
  // The rate's type decides the precision, and with it the rounding at the edges.
  auto percent = [&](auto rate) { return whole((whole(info_->development[row - kBusiness]) * rate + 1) * 100); };
  switch (row) {
    case kBusiness: return gameText("world.dev.tooltip1", percent(0.00005), percent(0.0004f));
    case kProduce: return gameText("world.dev.tooltip2", percent(0.00015));
    case kMilitary: return gameText("world.dev.tooltip3", percent(0.0001f));
  }
  const float factor = whole(info_->prosperityFactor) / 30.f;
  auto twoPlaces = [](float value) { return strf("%.2f", value); };
  return gameText("world.dev.tooltip4", twoPlaces(factor / 6), twoPlaces(factor), twoPlaces(factor * 0.5f),
                  twoPlaces(2 * factor / 3));
}

}  // namespace
}  // namespace world
