#include "citywar/defence_entry/entry_scene.h"

#include "citywar/defence/battle_rules.h"
#include "citywar/defence_entry/rank_panel.h"
#include "citywar/defence_entry/team_window.h"
#include "config/xml_data.h"
#include "net/my_thread.h"
#include "protocol/requests/city_defense.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/flows/battle_menu.h"
#include "ui/flows/chat_sending.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/hud_controls.h"

namespace citywar::defence {
namespace {

using namespace Protocol;
using G = GlobelValue;
using Self = CityEnterLayer;

constexpr int kWindowZ = 50, kOneKeyResultZ = 66, kSettingsZ = 1024, kSignupBoxZ = 1033;
constexpr int kChatTag = 1004326, kRulesTag = 1004327;
constexpr int kLevelOfTier[Self::kTiers] = {81, 151, 181};
constexpr int kOneKeyQuestion = 48;
constexpr int kInvitationLink = 20, kWaitAfterCancel = 60;
enum Phase { kOpen = 1, kClosed };
constexpr int kRanksTag = 1;

constexpr Piece kLayout[] = {
    picture("UI/a/a506.png", {}, kBottomLeft, -1),
    picture("d832.png", {670, 410}).shownWhile(asks<&Self::hidesRanks>),
    label("cities.battle.text121", {640, 410}, 18, kPaleYellow).shownWhile(asks<&Self::hidesRanks>),
    button("c65", "", {760, 410}, calls<&Self::menuPHCallback>).tagged(kRanksTag),
    button("c47", "cities.battle.text16", {90, 27}, calls<&Self::menuChatCallback>),
    button("c47", "cities.battle.text128", {220, 27}, calls<&Self::menuYaoQingCallback>)
        .shownWhile(asks<&Self::isInTeam>),
    button("c47", "cities.battle.text146", {220, 27}, calls<&Self::meunOneKeyBattleCallback>)
        .shownWhile(asks<&Self::isAlone>),
    button("c47", "cities.battle.text10", {350, 27}, calls<&Self::meunDHCallback>),
    button("c47", "cities.battle.text129", {480, 27}, calls<&Self::menuShuoMingCallback>),
    button("c47", "cities.battle.text147", {610, 27}, calls<&Self::meunAutoBattle>).shownWhile(asks<&Self::maySignUp>),
    button("c48", "cities.battle.text6", {610, 27}, calls<&Self::menuCancelBook>).shownWhile(asks<&Self::isInTeam>),
    button("c48", "cities.battle.text7", {740, 27}, calls<&Self::menuExitCallback>),
};

// 0 below the first.
int tierOfLevel() {
  return std::count_if(std::begin(kLevelOfTier), std::end(kLevelOfTier),
                       [](int level) { return player::cityLevel() >= level; });
}

bool hasFoughtToday() { return G::s_cityBattleChallengeNum.count != 0; }

bool mustWaitToSignUp(int noticeZ) {
  const i64 left = G::s_cityDefenseBattleStatus.signupWait.left();
  if (left > 0)
    notice(gameText("cities.battle.text11") + std::to_string(left) + gameText("cities.battle.text12"), noticeZ);
  return left > 0;
}

const char* warningFor(int tier) {
  if (hasFoughtToday() && !G::s_isAutoStartCityBattleHangUp) return "cities.battle.text156";
  const int above = tierOfLevel() - tier;
  return above >= 2 ? "cities.battle.text91" : above == 1 ? "cities.battle.text92" : nullptr;
}

void closeChatAndRules() {
  for (int tag : {kChatTag, kRulesTag}) runningScene()->removeChildByTag(tag);
}

class CityEnterScene : public Scene, public BattleMenuStatics {
 public:
  CityEnterScene() {
    addChild(make<CityEnterLayer>());
    addChild(make<CCSocketErrorLayer>());
  }
};

const Door kDoor = door<CityEnterScene>("CityEnterScene");

}  // namespace

// ---- Building

Self::CityEnterLayer() {
  fitToScreen(this);
  setBackKeyEnabled(true);
  isOpen = G::s_cityDefenseBattleStatus.status == kOpen;
  addBottomMenu();
  addBanner();
  for (int tier = 1; tier <= kTiers; ++tier) addTier(tier);

  // The waiting layer goes on the running scene, which this one has yet to become.
  scheduleOnce("load", 0, [this] {
    Answers::clear(Packet_S2C_CityDefenseBattleSignupStatus::kId);
    awaitAnswers<Packet_S2C_CityDefenseBattleShowCredit>(this, &Self::enterBegin, {.layer = true});
    Packet_C2S_CityDefenseBattleLoadSignupStatus().send();
    Packet_C2S_CityDefenseBattleLoadChallengeNum().send();
    Packet_C2S_CityDefenseBattleLoadTotalCreditRank().send();
    Packet_C2S_CityDefenseBattleLoadWeekCreditRank().send();
  });
}

// A plain menu, so that it stays in reach under the team's window.
void Self::addBottomMenu() {
  bottomMenu = addMenuTo<Menu>(this, 5);
  BattleMenuStatics::battleMenu = bottomMenu;
  addPieces(this, kLayout, {.menu = bottomMenu});
  Node* ranks = bottomMenu->childByTag(kRanksTag);
  rankArrow = picture(ranks, "d865_1.png", ranks->contentSize().centre());
}

void Self::addBanner() {
  Sprite* banner = picture(this, "UI/a/a491.png", {400, 448}, kCentre, -1);
  picture(banner, "d862.png", {147, 40});
  phaseIcon = picture(banner, "d863.png", {297, 40});
  picture(banner, "d839_1.png", {407, 50});
  countdownLabel = figureLabel(banner, "00:00:00", {407, 32});
  countdownLabel->setScale(1.3f);
}

void Self::addTier(int tier) {
  constexpr int kTextBeforeTitles = 150;
  Sprite* panel = picture(this, "d867.png", {200 * tier, 240});
  panel->showWhile({this, [this] { return isOpen; }});
  const float x = panel->width() / 2;
  picture(panel, strf("d867_%d.png", tier), {x, 188});
  label(panel, numberedText(kTextBeforeTitles + tier), {x, 133}, 18, {255, 255, 99});
  tierCountLabels[tier - 1] = label(panel, {}, {x, 92}, 18, kCyan);
  showCount(tier, 0);
  SpriteItem* enter =
      button(addMenuTo(panel), {{"c235_1.png", "c235_2.png", "c235_2.png"}, "cities.battle.text5", {x, 47}, tier},
             {this, &Self::menuItemEnter});
  if (Node* dimmed = enter->disabledImage()) dimmed->setOpacity(100);
  enter->setEnabled(tier <= tierOfLevel());
}

void Self::showCount(int tier, int players) {
  tierCountLabels[tier - 1]->setText(gameText("cities.battle.text4") + strf(" %d/%d", players, kTeamSize));
}

// ---- What goes on by itself

void Self::enterBegin(float) {
  if (!take<Packet_S2C_CityDefenseBattleShowCredit>(this)) return;
  const bool invited = std::exchange(G::m_chatAutoJoinTeam, false);
  if (!G::s_cityBattleWaitPlayerList.players.empty()) {
    selectedTier = G::m_cityBattleSceneEnterLvl;
    CCProgress::openProgress();
    scheduleOnce("openTeam", 0.3f, [this] {
      CCProgress::closeProgress();
      openTeam(BattleTeamDialog::kSignedUp);
    });
  } else if (invited) {
    joinInvitation();
  }
  schedule(&Self::signup_status);
  nextSignTime(0);
  schedule(&Self::nextSignTime);
  // The city tells him the result.
  notifications::observe(std::to_string(Packet_S2C_CityDefenseBattleFinalResult::kId),
                         {this, &Self::closeTeamAfterBattle});
}

// It has been fought without him.
void Self::closeTeamAfterBattle() {
  if (!teamDialog) return;
  teamDialog->removeFromParent();
  inTeam = false;
}

// Any player can have written the link.
void Self::joinInvitation() {
  const auto& link = G::m_chatAutoJoinTeamStr;
  const bool open = G::s_cityDefenseBattleStatus.status == kOpen;
  const bool leadsHere = link.size() >= 2 && config::toInt(link[0]) == kInvitationLink;
  const int tier = open && leadsHere ? config::toInt(link[1]) : 0;
  if (tier >= 1 && tier <= std::max(tierOfLevel(), 1)) enter(tier);
}

void Self::signup_status(float) {
  if (take<Packet_S2C_CityDefenseBattleSignupStatus>(this)) {
    schedule(&Self::signup_status, 1.5f);
    for (int tier = 1; tier <= kTiers; ++tier) showCount(tier, G::s_cityDefenseBattleSignupStatus.players[tier - 1]);
  }
  Packet_C2S_CityDefenseBattleLoadSignupStatus().send();
}

void Self::nextSignTime(float) {
  const auto& status = G::s_cityDefenseBattleStatus;
  i64 left = 0;
  if (status.status == kOpen || status.status == kClosed) {
    isOpen = status.status == kOpen;
    phaseIcon->setFrameNamed(isOpen ? "d863_1.png" : "d863.png");
    left = (isOpen ? status.endsIn : status.opensIn).left();
  }
  const auto& waits = G::s_cityBattleMoveCDTimes;
  if (const i64 untilStart = waits.queueWait - (now() - waits.queueStamp); untilStart >= 1) left = untilStart;
  countdownLabel->setVisible(left >= 1);
  countdownLabel->setText(clockText(left));
}

// ---- Signing up

void Self::menuItemEnter(Object* sender) { enter(static_cast<Node*>(sender)->tag()); }

void Self::waitMeunAutoBattle() {
  if (!teamDialog && tierOfLevel() >= 1) enter(tierOfLevel());
}

void Self::enter(int tier) {
  selectedTier = tier;
  if (teamDialog) teamDialog->removeFromParent();
  if (mustWaitToSignUp(kSignupBoxZ)) return;
  const char* warning = warningFor(tier);
  if (!warning) return openTeam(tier);
  question(this, {.text = warning, .z = kSignupBoxZ, .yes = [this, tier](bool) { openTeam(tier); }});
}

void Self::openTeam(int tier) {
  closeChatAndRules();
  teamDialog = make<BattleTeamDialog>(tier);
  showOnScene(teamDialog.get(), kWindowZ);
  inTeam = true;
}

// It takes effect here whatever the server says.
void Self::menuCancelBook() {
  if (teamDialog) teamDialog->removeFromParent();
  inTeam = false;
  G::s_isAutoStartCityBattleHangUp = G::s_isAutoEnterCityBattle = false;
  CCProgress::openProgress();
  Packet_C2S_CityDefenseBattleQuit().send();
  schedule(&Self::waitCancelRes, 1);
}

void Self::waitCancelRes(float) {
  unschedule(&Self::waitCancelRes);
  G::s_cityDefenseBattleStatus.signupWait.start(kWaitAfterCancel);
  G::s_cityBattleWaitPlayerList.players.clear();
  G::s_cityBattleMoveCDTimes.queueWait = G::s_cityBattleMoveCDTimes.queueStamp = 0;
  CCProgress::closeProgress();
  settleOrders();
}

void Self::menuYaoQingCallback() {
  if (!std::exchange(inviteReady, false)) return toast("cities.battle.text140");
  const int missing = kTeamSize - int(G::s_cityBattleWaitPlayerList.players.size());
  chat::sendInvitation(chat::kCountry, gameText("cities.battle.text141", missing), kInvitationLink,
                       {std::to_string(selectedTier), "1", "1"}, MyThread::SERVER_ID);
  toast("dialog.af.info15", "0x33cc00");
  scheduleOnce("waitTime", 10, [this] { inviteReady = true; });
}

void Self::meunAutoBattle() {
  if (mustWaitToSignUp(kWindowZ)) return;
  const auto openSettings = [this](bool) { openWindow("CCBattleHangUpLayer"_door, {.z = kSettingsZ, .opener = this}); };
  if (!hasFoughtToday()) return openSettings(false);
  question(this, {.text = "cities.battle.text156", .z = kWindowZ, .yes = openSettings});
}

// ---- The reward without a battle

void Self::meunOneKeyBattleCallback() {
  if (hasFoughtToday()) return toast("cities.battle.text154");
  const auto offer = [](CCOKDialog& box) {
    const i64 price = oneKeyPrice(player::vip(), player::cityLevel());
    price == 0 ? box.setStr1(gameText("cities.battle.text158")) : box.costNotice1("cities.battle.text148", price, 1);
    box.OkNoticeExt1("cities.battle.text157");
  };
  question(this,
           {.caption = "wifeandson.nonoitce222", .yes = [this](bool ticked) { drawReward(ticked); }, .fill = offer});
}

void Self::drawReward(bool ticked) {
  if (player::gold() < oneKeyPrice(player::vip(), player::cityLevel())) return toast("rich.label.goldNotEnough");
  setDontAskAgain(kOneKeyQuestion, ticked);
  ask(this, Packet_C2S_CityDefenseBattleDrawRewardOnce(), &Self::waitCityDefenseBattleDrawRewardOnce);
}

void Self::waitCityDefenseBattleDrawRewardOnce(float) {
  if (!take<Packet_S2C_CityDefenseBattleDrawRewardOnce>(this)) return;
  ++G::s_cityBattleChallengeNum.count;
  G::s_cityBattleResult.reward = u16(G::s_cityDefenseBattleDrawRewardOnce.reward);
  G::s_cityBattleFormation.battleId = G::s_cityDefenseBattleDrawRewardOnce.battleId;
  openWindow("CityBattleResultDialog"_door, {.z = kOneKeyResultZ, .p = jsonOf({{"value", true}})});
}

// ---- Other windows

void Self::menuChatCallback() {
  if (openWindow("CCChatDialog"_door, {.tag = kChatTag})) bottomMenu->setVisible(false);
}

void Self::meunDHCallback() {
  if (ranksShown) menuPHCallback();
  closeChatAndRules();
  openTab(72, {.tag = 72, .row = {72, 73}});
}

void Self::menuShuoMingCallback() {
  closeChatAndRules();
  openWindow("CityBattleIntroduce"_door, {.tag = kRulesTag});
}

void Self::menuPHCallback() {
  ranksShown = !ranksShown;
  rankArrow->setFrameNamed(ranksShown ? "d865_2.png" : "d865_1.png");
  ranksShown ? CityBattleRankPanel::openCityBattleRankPanel() : CityBattleRankPanel::closeCityBattleRankPanel();
}

void Self::menuExitCallback() {
  leaveForCity();
  if (auto* hud = HudControls::on(director().nextScene())) hud->enterDailyMission();
}

void Self::onBackKey() { askToEndGame(this); }

}  // namespace citywar::defence
