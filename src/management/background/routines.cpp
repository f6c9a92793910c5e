// The background assistant's chores other than sea trade.

#include "management/background/chore_steps.h"
#include "management/background/listener.h"
#include "management/levy/income.h"
#include "protocol/bag.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/country.h"
#include "protocol/etching.h"
#include "protocol/general.h"
#include "protocol/guild.h"
#include "protocol/levy.h"
#include "protocol/official.h"
#include "protocol/patrol.h"
#include "protocol/requests/city.h"
#include "protocol/requests/country.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/guild.h"
#include "protocol/requests/sea.h"
#include "protocol/ships.h"
#include "protocol/smelting.h"
#include "protocol/tavern.h"
#include "protocol/workshop.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/rewards.h"
#include "ui/kit/kit.h"

using namespace Protocol;
using namespace assistant;

namespace management {
namespace {

using Self = CAssistantListennerLayer;
using G = GlobelValue;

constexpr u32 kDrafted = Packet_S2C_DraftRes::kId, kSoldiersCame = Packet_S2C_UpdateGeneralInfo::kId,
              kFreeDraftsCame = Packet_S2C_DraftFreeSoldierRes::kId,
              kCaravanInfo = Packet_S2C_EtchedHouseCaravanInfo::kId;
constexpr float kSlowly = 0.5f;
constexpr u32 kPatrolsPerDay = 16, kProductionsPerDay = 10, kSoundShip = 2000;

}  // namespace

void Self::levy(float) {
  if (!isOn(kLevy, kSaved)) return;
  schedule(&Self::levyProcessEvent);
  if (steps::today(kLevy).left <= 0) return unschedule(&Self::levy);
  if (levying_ || !steps::levyFits() || player::left(Slot::Levy) > 0) return;
  expectedLevy_ = expectedLevyIncome();
  ask(this, Packet_C2S_Collection(), &Self::levyProcess, {.busy = &levying_});
}

void Self::levyProcess(float) {
  if (!take<Packet_S2C_Collection>(this)) return;
  static constexpr std::array kToasts{&CCNoticeLayer::showCollectionRes1, &CCNoticeLayer::showCollectionRes2,
                                      &CCNoticeLayer::showCollectionRes3, &CCNoticeLayer::showCollectionRes4};
  (CCNoticeLayer::sharedNoticeLayer()->*kToasts[(G::isHaveContribute ? 2 : 0) + (G::isHaveGoldenCoins ? 1 : 0)])(
      i64(expectedLevy_));
}

void Self::levyProcessEvent(float) {
  if (choosing_ || !isOn(kLevy, kSaved) || !steps::levyEventWaits()) return;
  choosing_ = true;
  awaitAnswers<Packet_S2C_EventSelect>(this, &Self::levyProcessEndEvent);
  steps::chooseInLevyEvent(kSaved);
}

void Self::levyProcessEndEvent(float) {
  if (!take<Packet_S2C_EventSelect>(this)) return;
  if (!steps::settleLevyEvent()) return;  // `choosing_` stays, or the refused choice would go out for ever
  choosing_ = false;
  std::vector<Reward> gains;
  for (const auto& gain : G::collectionRewards) gains.push_back({.type = gain.kind, .count = gain.value});
  rewardToasts(gains, Show::Levy, "dialog.collection.event.text1", {.colour = "0x33ff00"});
}

void Self::farmHarvest(float) {
  if (steps::today(kHarvest).left <= 0) return unschedule(&Self::farmHarvest);
  if (isOn(kHarvest, kSaved) && steps::harvestFits() && G::harvest.result == 0)
    ask(this, Packet_C2S_FramHarvest(), &Self::farmHarvestProcess, {.busy = &harvesting_});
}

void Self::farmHarvestProcess(float) {
  if (take<Packet_S2C_FramHarvest>(this) && G::harvest.result == 0)
    toast(gameText("build.panel.text7") + std::to_string(G::harvest.amount) + gameText("build.panel.text8"),
          "0x33CC00");
}

void Self::freeDraft(float) {
  if (!isOn(kDraft, kSaved) || drafting_) return;
  if (G::freeDraftTimes <= 0) {
    if (option(kDraft, 0, kSaved)) schedule(&Self::foodDraft);
    return unschedule(&Self::freeDraft);
  }
  if (!draft::freeBatchFits() || player::left(Slot::FreeDraft) > 0) return;
  soldiersBefore_ = player::soldiers();
  ask(this, Packet_C2S_Draft::of(draft::kFree, draft::freeBatch(), 0), {kDrafted, kSoldiersCame, kFreeDraftsCame},
      &Self::freeDraftProcess, {.every = kSlowly, .busy = &drafting_});
}

void Self::freeDraftProcess(float) {
  if (take(this, {kDrafted, kSoldiersCame, kFreeDraftsCame})) toastDraft();
}

void Self::foodDraft(float) {
  if (drafting_ || !isOn(kDraft, kSaved) || !option(kDraft, 0, kSaved) || draft::most() <= 0) return;
  soldiersBefore_ = player::soldiers();
  ask(this, Packet_C2S_Draft::of(draft::kForFood, draft::most(), 0), {kDrafted}, &Self::foodDraftRes,
      {.busy = &drafting_});
}

void Self::foodDraftRes(float) {
  if (take(this, {kDrafted})) toastDraft();
}

void Self::toastDraft() const {
  toast(gameText("assistant.freedraft.get1") + std::to_string(player::soldiers() - soldiersBefore_) +
        gameText("assistant.freedraft.get2"));
}

void Self::talk2npc(float) {
  if (steps::today(kTalk).left <= 0) return unschedule(&Self::talk2npc);
  if (isOn(kTalk, kSaved))
    ask(this, Packet_C2S_Talk2Npc(), &Self::talk2npcProcess, {.every = kSlowly, .busy = &talking_});
}

void Self::talk2npcProcess(float) { take<Packet_S2C_TavernTalkRes>(this); }

void Self::patrol(float) {
  if (G::patrolInfo.leftTimes == 0) return unschedule(&Self::patrol);
  if (isOn(kPatrol, kSaved) && G::patrolInfo.leftTimes <= kPatrolsPerDay)
    ask(this, Packet_C2S_LoadPatrolInfo(), &Self::loadPatrolInfo, {.every = kSlowly, .busy = &patrolling_});
}

void Self::loadPatrolInfo(float) {
  if (take<Packet_S2C_PatrolInfo>(this) && G::patrolInfo.leftTimes > 0)
    ask<Packet_S2C_PatrolReward>(this, Packet_C2S_PatorlOK(), &Self::patrolInfoReWard,
                                 {.every = kSlowly, .busy = &patrolling_});
}

void Self::patrolInfoReWard(float) { take<Packet_S2C_PatrolReward>(this); }

void Self::product(float) {
  const u32 left = G::workShopInfo.produceCount;
  if (left == 0) return unschedule(&Self::product);
  if (producing_ || !isOn(kWorkshop, kSaved) || left > kProductionsPerDay || player::left(Slot::Workshop) > 0) return;
  const auto request = Packet_C2S_WorkShopProduce::of(0, steps::workshopOption());
  askThen(this, request, [request] { logDebug("id=%d,type=%d", request.kind, request.option); }, {.busy = &producing_});
}

void Self::drawSalary(float) {
  if (!isOn(kSalary, kSaved)) return;
  if (!steps::officeSalaryDue() && !steps::salaryDue()) return unschedule(&Self::drawSalary);
  if (!drawingOfficeSalary_ && option(kSalary, 1, kSaved) && steps::officeSalaryDue() && steps::officeHasSalary())
    ask(this, Packet_C2S_GetSalary(), &Self::cheakRes, {.busy = &drawingOfficeSalary_});
  if (!drawingSalary_ && option(kSalary, 0, kSaved) && steps::salaryDue() && steps::salaryFits())
    ask(this, Packet_C2S_DrawSalary(), &Self::drawSalaryProcess, {.every = kSlowly, .busy = &drawingSalary_});
}

// A refused salary stays busy, or it would be asked for without end.
void Self::cheakRes(float) {
  if (!take<Packet_S2C_GetSalary>(this)) return;
  steps::settleOfficeSalary();
  drawingOfficeSalary_ = steps::officeSalaryDue();
}

void Self::drawSalaryProcess(float) {
  if (take<Packet_S2C_DrawSalary>(this)) drawingSalary_ = steps::salaryDue();
}

void Self::sendPoliticsLoadMessage() { Packet_C2S_LoadMainInfo().send(); }

void Self::waitCrops(float) {
  if (!isOn(kDonation, kSaved) || !player::hasGuild()) return;
  unschedule(&Self::waitCrops);
  sendPerDatContribute();
}

void Self::sendPerDatContribute() {
  ask(this, Packet_C2S_PerDayContribute(), &Self::waitPerPayContribute, {.busy = &donating_});
}

void Self::waitPerPayContribute(float) {
  if (!take<Packet_S2C_PerDayContribute>(this) || steps::donationLeft() == 0) return;
  ask(this, Packet_C2S_LoadCropsTechnology::of(player::guildId()), &Self::waitCropsTech, {.busy = &donating_});
}

void Self::waitCropsTech(float) {
  if (!take<Packet_S2C_LoadCropsTechnology>(this)) return;
  if (steps::guildTechnologyFull()) return toast("assistant.corps.give.text3");
  const auto* tech = findBy(G::cropsTech.techs, &CropsTechEntry::techId, G::cropsTech.defaultTech);
  const i64 silver = std::min(steps::donationLeft(), player::silver());
  if (!tech || silver <= 0) return;
  askThen(this, Packet_C2S_Contribute::of(tech->techId, tech->techLevel, silver),
          [] { toast("assistant.corps.give.text4", kToastGreen); }, {.busy = &donating_});
}

void Self::autoRepairShip(float) {
  if (!take<Packet_S2C_ShipLoadInfo>(this)) return;
  for (const ShipInfo& ship : G::shipInfos) {
    if (ship.durability < kSoundShip && CCDataTools::getShipCost(ship.shipId) > 0)
      Packet_C2S_ShipRepair::of(ship.shipId).send();
  }
}

void Self::autoSmelt(float) {
  if (G::s_loadSmeltInfo.runsLeft == 0) return unschedule(&Self::autoSmelt);
  ask(this, Packet_C2S_DoSmelt(), &Self::autoSmeltListenner, {.busy = &smelting_});
}

void Self::autoSmeltListenner(float) {
  if (!take<Packet_S2C_DoSmelt>(this)) return;
  if (!G::s_doSmelt.result) return unschedule(&Self::autoSmelt);
  steps::settleSmelting();
  toast("assistant.auto.autoSmeltSuccess");
}

void Self::autoBusiness(float) {
  if (!take(this, {kCaravanInfo})) return;
  unschedule(&Self::autoBusiness);
  if (steps::today(kOldCaravans).left > 0)
    ask(this, Packet_C2S_EtchedHouseCaravanDispatch(), &Self::autoBusinessListenner);
}

void Self::autoBusinessListenner(float) {
  if (!take<Packet_S2C_EtchedHouseCaravanDispatch>(this)) return;
  const EtchedInfo& gain = G::etchedHouseCaravanDispatch.dispatch;
  rewardToasts({{gain.etchType, gain.etchId, gain.count}}, Show::Plain, "dialog.active.text15");
  G::s2c_msg[kCaravanInfo] = true;
  schedule(&Self::autoBusiness, 1);
}

void Self::autoApointInfo(float) {
  if (!std::exchange(autoAppoint, false)) return;
  for (const AppointItem& drawn : G::appointItemsInfo.items) {
    const RewardRow row = rewardRow(steps::drawnReward(drawn));
    const Colour ink = qualityColour(row.quality);
    if (row) toast(gameText("dialog.appoint.text15") + row.name, strf("0x%02x%02x%02x", ink.r, ink.g, ink.b));
  }
}

void Self::autoCityDevelop(float) {
  unschedule(&Self::autoCityDevelop);
  if (isOn(kDevelopment, kSaved)) steps::develop(kSaved);
}

}  // namespace management
