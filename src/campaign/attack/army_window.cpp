#include "campaign/attack/army_window.h"

#include "campaign/attack/army_sheet.h"
#include "protocol/campaign.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/door_names.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr int kResetQuestion = 93, kResetPrice = 20, kQuestionZ = 150;
constexpr int kFirstBuffTag = 10;
constexpr int kLastPlainArmy = 1960, kLastPlainHardArmy = 100723;  // later ones are attacked from the formation

// Buttons of one place are never shown together.
constexpr Vec kFormationPlace{635, 245}, kStrategyPlace{635, 190}, kExtraPlace{635, 135}, kAttackPlace{635, 70};

const Door kDoor = door(
    "CCArmyDialog",
    [](const Open& open) -> Node* {
      const XmlRecord troop = chooseArmy(open);
      const XmlRecord* carried = open.carried<XmlRecord>();
      return make<CCArmyDialog>(jsonInt(open.p, "instanceId"), jsonInt(open.p, "battleKind"),
                                carried ? *carried : troop);
    },
    R"({"instanceId": 2, "battleKind": 0, "armyId": 205})");

}  // namespace

CCArmyDialog::CCArmyDialog(int instanceId, int battleKind, XmlRecord npcArmy)
    : instanceId(instanceId), battleKind(battleKind), army_(GlobelValue::army), groupArmy(isGroupArmy(army_)) {
  setTitle(army_.text("name"));
  if (GlobelValue::g_HardArmyDoubleReward && battleKind == kHardBattle)
    picture(this, "d1038.png", {125, 425}, kCentre, 100);
  sheet_ = add(make<ArmySheet>(army_, npcArmy, battleKind), {}, 1);
  addButtons();
  if (battleKind == kNormalBattle || battleKind == kHardBattle) addBuffs();
  notifications::observe(events::kAttackHandedBack, {this, [this] {
                                                       if (onStage()) attack();
                                                     }});
}

void CCArmyDialog::addButtons() {
  using Rule = std::function<bool()>;
  const auto addButton = [this](Tag tag, const char* key, Vec at, Rule shown, Rule works = {}) {
    const Looks looks = at == kAttackPlace ? Looks{"c57_1.png", "c57_2.png", "c72_3.png"}
                                           : Looks{"c72_1.png", "c72_2.png", "c72_3.png"};
    MenuItem* item = button(menu, {looks, key, at, tag, 22}, {this, &CCArmyDialog::menuCallback});
    item->showWhile({this, std::move(shown)});
    item->enableWhile({this, std::move(works)});
    return item;
  };
  const bool hard = battleKind == kHardBattle;
  const auto rests = [this] { return !autoBattleOn; };
  const auto isNext = [this] { return passStatusOf(army_) == kTarget && !groupArmy; };
  const auto lacksAttacks = [=, this] { return hard && state_ && state_->attacksLeft == 0; };
  attack_ = addButton(kAttack, "lk.gj", kAttackPlace, std::not_fn(lacksAttacks), [this] { return mayAttack(); });
  if (!groupArmy) addButton(kStrategy, "lk.gl", kStrategyPlace, {}, [this] { return isOpen() && !autoBattleOn; });
  goldAttack_ = addButton(kGoldAttack, "lk.armydialog.text1", kExtraPlace,
                          [=, this] { return !hard && isStateKnown() && !mayAttack(); });
  addButton(kReset, "lk.armydialog.cz", kAttackPlace, lacksAttacks, rests);
  addButton(
      kSweep, "lk.armydialog.sd", kExtraPlace, [=, this] { return hard && state_ && !state_->blocked; }, rests);
  addButton(kFormation, "lk.armydialog.bz", kFormationPlace, [=, this] { return isNext() && !attacksFromFormation(); });
  addButton(kRepeat, "lk.armydialog.lz", kFormationPlace, [=, this] { return isNext() && attacksFromFormation(); });
  skipBox_ =
      menu->add(make<TickBox>(!GlobelValue::isSeeReport, TapCallback{this, &CCArmyDialog::selectCallback}), {125, 70});
  for (Node* part : std::array<Node*, 2>{skipBox_, label(this, "lk.campass.text3", {150, 70}, 20, kCream, kLeft)})
    part->showWhile({this, &CCArmyDialog::maySkipReplay});
}

void CCArmyDialog::addBuffs() {
  int shown = 0;
  for (XmlRecord buff : CCDataTools::getCampaginCfg(instanceId).section("Buffs", "Buff")) {
    const int type = buff.integer("buffType");
    const XmlRecord kind = CCDataTools::getBuffInfoById(type);
    if (!kind) continue;
    buffTips[type] = buff.text("tooltip");
    const Vec at{565 + shown % 3 * 60, 380 - shown / 3 * 60};
    ++shown;
    MenuItem* item =
        button(menu, {.looks = "c56", .at = at, .tag = type + kFirstBuffTag}, {this, &CCArmyDialog::menuBuffCallback});
    std::string icon = kind.text("iconClass");
    CCDataTools::replaceStr(icon, "tx", "TX");
    Sprite* face = resources().spriteWithFile("Image/ResType/" + icon + "_01.png", CCReourceManager::kStandByPicture);
    item->add(face, item->contentSize().centre(), 1)->stretchTo({60, 60});
  }
}

void CCArmyDialog::onEnter() {
  CCDialogBase2::onEnter();
  refresh();
}

void CCArmyDialog::refresh() {
  if (isCounted()) askForState(instanceOrCurrent(instanceId));
}

bool CCArmyDialog::isOpen() const {
  return army_ && passStatusOf(army_) != kLocked && passStatusOf(army_) != kAfterTarget;
}

bool CCArmyDialog::isCounted() const {
  return (passStatusOf(army_) == kTarget || passStatusOf(army_) == kBeaten) &&
         (army_.integer("type") >= 2 || battleKind == kHardBattle);
}

bool CCArmyDialog::isStateKnown() const { return state_ && !OpenRequests::shared().isOut({kArmyStateAnswer}); }

bool CCArmyDialog::mayAttack() const {
  if (!isOpen() || autoBattleOn) return false;
  if (!isCounted()) return true;
  return isStateKnown() &&
         (!state_->blocked || army_.integer("type") == 4 || (battleKind == kHardBattle && state_->attacksLeft > 0));
}

bool CCArmyDialog::maySkipReplay() const {
  if (passStatusOf(army_) == kTarget) return !isCounted() && GlobelValue::s_eliteInstanceInfo.clearedFlag != 0;
  return passStatusOf(army_) == kBeaten && army_.integer("type") >= 1 && battleKind != kHardBattle;
}

bool CCArmyDialog::attacksFromFormation() const {
  return (battleKind == kNormalBattle && army_.ident() > kLastPlainArmy) ||
         (battleKind == kHardBattle && army_.ident() > kLastPlainHardArmy);
}

void CCArmyDialog::askForState(int instance) {
  ask(this, Packet_C2S_LookUpInstanceNpcInfo::of(instance, army_.ident()), &CCArmyDialog::loadStep);
}

void CCArmyDialog::loadStep(float) {
  // The hall of a group fight is told its army's state under the same id.
  if (GlobelValue::npcInfo.npcId != u32(army_.ident()) || !take(this, {kArmyStateAnswer})) {
    if (!autoBattleOn || OpenRequests::shared().isOut({kArmyStateAnswer})) return;
    stopAutoBattle();  // it got lost, and must not end the next sweep too
    return stopAsking(this, {kArmyStateAnswer});
  }
  state_ = GlobelValue::npcInfo;
  sheet_->showAttacksLeft(state_->attacksLeft);
  if (autoBattleOn) sweep();
}

void CCArmyDialog::offerReset() {
  if (dontAskAgain(kResetQuestion)) return reset(true);
  question(this, {.z = kQuestionZ, .tick = true, .yes = [this](bool ticked) { reset(ticked); }})
      ->buyNotice("lk.armydialog.text3", kResetPrice);
}

void CCArmyDialog::reset(bool ticked) {
  if (state_->attacksLeft != 0) return;  // a reset has just brought some
  if (state_->paidCount > player::vip()) {
    toast(gameText("lk.attack.error7", player::vip() + 1));
    return stopAutoBattle();
  }
  setDontAskAgain(kResetQuestion, ticked);
  if (player::gold() < kResetPrice) {
    notice("lk.attack.error6");
    return stopAutoBattle();
  }
  if (ticked) CCNoticeLayer::sharedNoticeLayer()->showCostMsg("lk.armydialog.text3", kResetPrice);
  ask(this, Packet_C2S_LookUpInstanceNpcReset::of(instanceId, army_.ident()), &CCArmyDialog::loadStep);
}

Json::Value CCArmyDialog::stage() const { return jsonOf({{"instanceId", instanceId}, {"battleKind", battleKind}}); }

void CCArmyDialog::menuCallback(Object* sender) {
  const auto* item = dynamic_cast<Node*>(sender);
  switch (item ? item->tag() : kNoTag) {
    case kAttack: return attack();
    case kGoldAttack: return goldAttack();
    case kSweep: return sweep();
    case kReset: return offerReset();
    case kStrategy:
      removeFromParent();
      openWindow("CCNewStrategyDialog", {.p = stage()});
      return;
    case kFormation: openWindow("ChangeFormationDialog"_door, {.p = stage(), .opener = this}); return;
    case kRepeat: return openRepeatedBattles();
  }
}

void CCArmyDialog::openRepeatedBattles() {
  const Weak<Node> battles(
      openWindow("CRepeatePveControlLayer"_door,
                 {.p = jsonOf({{"mode", battleKind}, {"campaignId", instanceId}, {"stageId", army_.ident()}})}));
  // They count among the day's attacks, and may have beaten the army.
  pollUntil(
      this, [battles] { return !battles || !battles->parent(); }, [this] { refresh(); });
}

void CCArmyDialog::selectCallback(Object*) { GlobelValue::isSeeReport = !skipBox_->ticked(); }

void CCArmyDialog::menuBuffCallback(Object* sender) {
  const auto* item = dynamic_cast<Node*>(sender);
  const auto tip = item ? buffTips.find(item->tag() - kFirstBuffTag) : buffTips.end();
  if (tip != buffTips.end() && !tip->second.empty()) toast(tip->second, kToastGreen);
}

bool CCArmyDialog::onTouchBegan(const Touch& touch) {
  sheet_->showTipsAt(touch.location);
  return true;
}

void CCArmyDialog::onTouchEnded(const Touch&) { sheet_->hideTips(); }

}  // namespace campaign
