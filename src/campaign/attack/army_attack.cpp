// The army window from the tap on an attack to its result.

#include "battle/report/personal_report.h"
#include "campaign/attack/army_window.h"
#include "campaign/attack/battle_summary.h"
#include "protocol/battle.h"
#include "protocol/campaign.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/flows/battle_gate.h"
#include "ui/flows/orders.h"
#include "ui/kit/door_names.h"
#include "ui/kit/replay.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr u32 kDropAnswer = Packet_S2C_BattleDropedInfo::kId;
constexpr int kGoldAttackQuestion = 9, kQuestionZ = 150, kResultZ = 60;
constexpr Vec kCostPlace{400, 200};
constexpr float kSweepPause = 1.5f;

bool closeFormation() {
  Node* formation = findNamed<Node>("ChangeFormationDialog");
  if (!formation || !formation->parent()) return false;
  formation->removeFromParent();
  return true;
}

gate::Step ordersFor(int battleKind, int needed, const gate::Next& lacking, bool waits = true) {
  // A hard stage takes several orders, so one bought does not start the attack.
  auto onlyTell = [] { notice("playerinfo.order.text5"); };
  return gate::orders({.needed = needed,
                       .costAt = kCostPlace,
                       .waits = waits,
                       .lacking = lacking,
                       .bought = battleKind == kHardBattle ? gate::Next(onlyTell) : nullptr});
}

}  // namespace

void CCArmyDialog::attack() {
  goldAttackMode = false;
  if (!CCReourceManager::getIsCanBattle()) return;
  const bool fromFormation = closeFormation();
  if (!attack_->enabled() || !attack_->visible()) return;  // the formation's button knows nothing of our state
  if (groupArmy) {
    removeFromParent();
    openWindow("CCArmyGroupFightDialog", {.p = stage()});
  } else if (!fromFormation && passStatusOf(army_) == kTarget && attacksFromFormation()) {
    openWindow("ChangeFormationDialog"_door, {.p = stage(), .opener = this});
  } else {
    passChecks(ordersOf(battleKind), [this] { enterBattle(); });
  }
}

void CCArmyDialog::goldAttack() {
  goldAttackMode = true;
  if (!CCReourceManager::getIsCanBattle()) return;
  // He buys neither the wait off nor an order for an attack that is too dear.
  const i64 wait = gate::waitPrice(), order = player::orders() < 1 ? orderPrice() : 0;
  if ((wait > 0 || player::orders() < 1) && player::gold() < wait + order + goldAttackPrice())
    return void(notice("lk.attack.error3", kQuestionZ));
  passChecks(1, [this] { offerGoldAttack(); });
}

void CCArmyDialog::passChecks(int ordersNeeded, std::function<void()> then) {
  auto stop = [this] { stopAutoBattle(); };
  gate::pass(this,
             {gate::wait(kCostPlace), ordersFor(battleKind, ordersNeeded, stop), gate::soldiers({.lacking = stop}),
              gate::equipment({.plainCaptions = goldAttackMode, .lacking = stop})},
             std::move(then));
}

void CCArmyDialog::offerGoldAttack() {
  spend(this, {.kind = kGoldAttackQuestion,
               .price = [this] { return goldAttackPrice(); },
               .pay = [this] { enterBattle(); },
               .box = {.z = kQuestionZ},
               .fill = [this](CCOKDialog& box) { box.buyNotice("lk.armydialog.text2", goldAttackPrice()); },
               .lack = Spend::Box,
               .lackText = "lk.attack.error3",
               .spent = "sysset.notice.text21",
               .spentAt = kCostPlace});
}

bool CCArmyDialog::wantReport() const { return passStatusOf(army_) == kTarget || GlobelValue::isSeeReport; }

void CCArmyDialog::enterBattle() {
  closeFormation();
  MenuItem* pressed = goldAttackMode ? goldAttack_ : attack_;
  if (battleKind == kEliteBattle) {
    sendAttack(Packet_C2S_EliteInstanceAttack::of(instanceId, wantReport()), pressed, wantReport());
  } else if (battleKind == kHardBattle && !goldAttackMode) {
    sendAttack(Packet_C2S_RequestBattleHard_PVE::of(instanceId, army_.ident(), false), pressed, true);
  } else {
    sendAttack(Packet_C2S_RequestBattle_PVE::of(battleKind, instanceOrCurrent(instanceId), army_.ident(),
                                                !goldAttackMode, wantReport()),
               pressed, wantReport());
  }
}

void CCArmyDialog::sendAttack(const Packet& request, MenuItem* pressed, bool reported) {
  for (u32 id : {gate::kFought, gate::kRefused, kDropAnswer}) Answers::clear(id);
  GlobelValue::battleDropedInfo.clear();  // of battles whose windows have closed
  CCReourceManager::s_waitBattleTime = autoBattleOn ? 1 : 0;
  if (reported) return gate::askBattle(this, request, &CCArmyDialog::waitBattle, {.off = pressed});
  watchAnswers(this, {kDropAnswer}, &CCArmyDialog::dropBattle);
  ask(this, request, {gate::kRefused, kDropAnswer}, &CCArmyDialog::waitRefusal, {.off = pressed});
}

void CCArmyDialog::waitRefusal(float) {
  const u32 answer = take(this, {gate::kRefused, kDropAnswer}, {.any = true});
  if (answer == gate::kRefused) gate::tellRefusal();
  // Some refusals come without a word.
  if (answer != kDropAnswer && !OpenRequests::shared().isOut({kDropAnswer})) stopAutoBattle();
}

void CCArmyDialog::waitBattle(float) {
  if (gate::takeBattle(this) != gate::kFought) return;
  if (GlobelValue::isSeeReport) {
    GlobelValue::s_isHasResItem = passStatusOf(army_) != kTarget;
    return replay(false);
  }
  CCProgress::openProgress();
  download_.emplace(battle::ReportKind::Personal).start();
  schedule(&CCArmyDialog::waitDownLoad);
}

void CCArmyDialog::replay(bool downloaded) {
  gate::raiseBattleFailedGuide();
  removeFromParent();
  Replay report = Replay::announced();
  report.downloaded = downloaded;
  playReport(report);
}

void CCArmyDialog::waitDownLoad(float) {
  if (!download_ || !download_->ended()) return;
  unschedule(&CCArmyDialog::waitDownLoad);
  CCProgress::closeProgress();
  const battle::PersonalBattleData* report = GlobelValue::data;
  if (!report) {
    toast("notice.fighting.text4", kToastRed, kSummaryPlace);
    refresh();
  } else if (report->result == battle::kBattleWon) {
    removeFromParent();
    showVictory(*report);
  } else {
    offerLostReplay(report->defenderName);
  }
}

void CCArmyDialog::offerLostReplay(const std::string& enemy) {
  question(this, {.text = gameText("notice.fighting.text3") + "[" + enemy + "]" + gameText("notice.fighting.text6"),
                  .z = kResultZ,
                  .yes = [this](bool) { replay(true); },
                  .no = [this] { refresh(); }});
}

void CCArmyDialog::dropBattle(float) {
  if (!take(this, {kDropAnswer})) return;
  for (const Packet_S2C_BattleDropedInfo& outcome : std::exchange(GlobelValue::battleDropedInfo, {})) {
    if (outcome.result == battle::kBattleWon) {
      showVictory(outcome, battleKind);
    } else {
      toast(gameText("notice.fighting.text10", army_.text("name")), kToastYellow);
      stopAutoBattle();
    }
  }
  if (autoBattleOn) return schedule(&CCArmyDialog::autoBattle, kSweepPause);
  removeFromParent();
}

void CCArmyDialog::sweep() {
  if (state_->attacksLeft == 0) return autoBattleOn ? stopAutoBattle() : offerReset();
  if (army_.integer("type") == 4 || battleKind != kHardBattle) return;
  auto stop = [this] { stopAutoBattle(); };
  gate::pass(this, {ordersFor(battleKind, ordersOf(battleKind), stop, false), gate::soldiers({.lacking = stop})},
             [this] {
               autoBattleOn = true;
               sendAttack(Packet_C2S_RequestBattleHard_PVE::of(instanceId, army_.ident(), true), nullptr, false);
             });
}

void CCArmyDialog::autoBattle(float) {
  unschedule(&CCArmyDialog::autoBattle);
  askForState(instanceId);
}

}  // namespace campaign
