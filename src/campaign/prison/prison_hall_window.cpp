#include "campaign/prison/prison_hall_panels.h"
#include "campaign/prison/prison_scene.h"
#include "protocol/battle.h"
#include "protocol/requests/towers.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/battle_gate.h"
#include "ui/flows/chat_sending.h"
#include "ui/widgets/count_down_widgets.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr u32 kMembersAnswer = Packet_S2C_KnightTowerPlayerInfo::kId,
              kStartedAnswer = Packet_S2C_KnightTowerReconnect::kId;
constexpr int kInvitationLink = 19, kGuildMember = 2, kLastCountryBossLevel = 164, kFirstLimitKind = 2;
constexpr int kInviteRestSeconds = 10, kThrottleSeconds = 5;
constexpr char kThrottle[] = "throttle";

enum Limit { kSameCountry, kSameGuild, kNoLimit, kLimits };
constexpr struct {
  const char* text;
  u8 channel;  // where its invitations go
} kLimitRows[kLimits] = {{"milleniumprison.samecountry", chat::kCountry},
                         {"milleniumprison.samecorps", chat::kGuild},
                         {"milleniumprison.nolimit", chat::kAll}};

const NpcMutiBattleTeamInfo* teamAt(int index) { return index < 0 ? nullptr : &GlobelValue::knightTowerTeamVec[index]; }

bool inTeam() { return !GlobelValue::knightTeamPlayerVec.empty(); }
const NpcMutiBattleTeamInfo* ownTeam() {
  return inTeam() ? teamAt(prisonTeamIndex(GlobelValue::myCreateKnightId)) : nullptr;
}

// The prison's team hall: join a team for the chosen boss, or found one, fill it and start the fight.
class CCMilleniumPrisonArmyFightLayer : public PrisonPage {
  using Self = CCMilleniumPrisonArmyFightLayer;

 public:
  explicit CCMilleniumPrisonArmyFightLayer(CCMilleniumPrisonLayer* prison)
      : prison_(prison),
        levels_(getBoosLevel()),
        limit_(chosenBoss().integer("lvLimit") > kLastCountryBossLevel ? kNoLimit : kSameCountry) {
    curSelectTag = 0;
    m_bossLvl = chosenLevel();
    // What the last fight left must not show in the next.
    GlobelValue::knightAttackInfo.bossBlood = -1;
    GlobelValue::knightTowerReconnectInfo = {};
    GlobelValue::KnightTowerNumInfo.isReConnect = 0;

    Files files = fightFiles();
    files.list.insert(files.list.end(), {"UI/a/a355.png", "UI/a/a465.png", "UI/a/a466.png"});
    withFiles(this, files, &Self::waitDownloadBackImageRes);
  }

  static std::vector<int> getBoosLevel() { return chosenBoss().children("Troop").integers("level"); }

  void waitDownloadBackImageRes(bool ok, int) {
    if (!loaded(this, ok)) return backToBosses();
    if (prison_) prison_->setVisible(false);
    build();
    showTeams();
    watchAnswers<Packet_S2C_KnightTowerTeamInfo>(this, &Self::waitTeamInfoRes, 0.1f);
    watchAnswers(this, {kMembersAnswer, gate::kRefused}, &Self::waitTeamersInfoRes, 0.1f);
    for (u32 id : {kStartedAnswer, kPrisonMoveAnswer}) Answers::clear(id);
    watchAnswers(this, {kStartedAnswer, kPrisonMoveAnswer}, &Self::waitAttackRes1);
    if (const auto invitation = prisonInvitation()) {
      GlobelValue::m_chatAutoJoinTeam = false;
      joinTeambyTag(prisonTeamIndex(invitation->teamId));
    }
  }

  void waitTeamInfoRes(float) {
    if (take<Packet_S2C_KnightTowerTeamInfo>(this)) showTeams();
  }

  void waitTeamersInfoRes(float) {
    if (take(this, {kMembersAnswer})) showTeams();
    if (take(this, {gate::kRefused})) gate::tellRefusal();
  }

  void waitAttackRes1(float) {
    if (!take(this, {kStartedAnswer, kPrisonMoveAnswer})) return;
    showTeams();  // the team may have been told of within the same tenth of a second
    push(kPrisonFightScene);
    if (prison_) prison_->setVisible(true);
    removeFromParent();
  }

  void waitStart(float) { take(this, {kStartedAnswer, gate::kRefused}, {.any = true}); }
  void waitTeamChange(float) { take(this, {kMembersAnswer, gate::kRefused}, {.any = true}); }

  void joinTeambyTag(int index) {
    const NpcMutiBattleTeamInfo* team = teamAt(index);
    if (!team) return;
    if (inTeam()) return toast("milleniumprison.youhavebeeninteam");
    if (team->countryLimit != 0 && int(team->countryLimit) != player::country()) {
      return toast("milleniumprison.countrylimit");
    }
    if (team->cropsId != 0 && int(team->cropsId) != player::guildId()) return toast("milleniumprison.corpserrorlimit");
    changeTeam(Packet_C2S_KnightTowerTeamJion::of(preBossIdent, team->teamId, team->serverId));
  }

  void menuCreateCallback() {
    if (limit_ == kSameGuild && player::guildState() != kGuildMember)
      return toast("milleniumprison.error1", kToastGreen);
    setFightLevel(chosenLevel());
    changeTeam(Packet_C2S_KnightTowerTeamCreate::of(preBossIdent, kFirstLimitKind + limit_, ownServerOnly_, m_bossLvl));
  }

  void menuSelectedCallback(Object* sender) {
    if (sender == limitToggle_) limit_ = (limit_ + 1) % kLimits;
    if (sender == serverToggle_) ownServerOnly_ = !ownServerOnly_;
    showChoices();
  }

  void changeLevelCallback(Object* sender) {
    const int next = curSelectTag + (static_cast<Node*>(sender)->tag() == 0 ? -1 : 1);
    if (next >= 0 && next < std::ssize(levels_)) curSelectTag = next;
    showChoices();
  }

  void menuInviteCallback(Object* sender) {
    PBWaitNode::addWait(static_cast<MenuItem*>(sender), kInviteRestSeconds);
    if (isScheduled(kThrottle)) return toast("dialog.af.info11", kToastRed, {400, 100});
    const NpcMutiBattleTeamInfo* team = ownTeam();
    if (!team) return;
    std::string sentence = chosenBoss().text("name");
    if (preBossIdent == kEndlessBoss) sentence += gameText("dialog.af.info17", int(m_bossLvl));
    sentence += team->passed == 1 ? "(" + gameText("dialog.af.info9") + ")" + gameText("dialog.af.info12")
                                  : gameText("dialog.af.info14");
    sentence += std::to_string(team->playerCount) + gameText("dialog.af.info13");
    chat::sendInvitation(kLimitRows[limit_].channel, sentence, kInvitationLink,
                         {std::to_string(preBossIdent), team->serverId, std::to_string(team->teamId)});
    toast("dialog.af.info15", "0x33cc00");
    scheduleOnce(kThrottle, kThrottleSeconds, [] {});
  }

  bool mayKick() const { return members_->selected(); }
  void menuKickPlayerCallback() {
    const NpcMutiBattlePlayerInfo& member = *members_->selected();
    changeTeam(Packet_C2S_KnightTowerTeamKick::of(member.playerName, member.serverId));
  }

  void menuLeaveTeamCallback() { changeTeam(Packet_C2S_KnightTowerTeamLeave()); }
  void menuDismissCallback() { Packet_C2S_KnightTowerTeamLeave().send(); }

  void menuAttackBossCallback() {
    if (std::ssize(GlobelValue::knightTeamPlayerVec) < chosenBoss().integer("minCount")) {
      return toast("milleniumprison.lackplayer");
    }
    ask(this, Packet_C2S_KnightTowerTeamStart(), {kStartedAnswer, gate::kRefused}, &Self::waitStart);
  }

  void menuCloseCallback(Object* = nullptr) override {
    Packet_C2S_KnightTowerTeamLeave().send();
    backToBosses();
  }

 private:
  void build() {
    static constexpr Piece kGround[] = {picture("UI/a/a465.png", {500, 240}), picture("UI/a/a466.png", {110, 200})};
    static constexpr Piece kLeader[] = {
        button("c47", "milleniumprison.invite", {300, 50}, calls<&Self::menuInviteCallback>),
        button("c47", "milleniumprison.dismiss", {440, 50}, calls<&Self::menuDismissCallback>),
        button({"c47_1.png", "c47_2.png", "c47_3.png"}, "milleniumprison.kick", {570, 50},
               calls<&Self::menuKickPlayerCallback>)
            .enabledWhile(asks<&Self::mayKick>),
        button("c48", "milleniumprison.fire", {700, 50}, calls<&Self::menuAttackBossCallback>),
    };
    addFrame({.back = "UI/a/a462.png", .close = nullptr});
    addPieces(this, kGround);
    picture(this, bossPortrait(), {85, 310});
    teams_ =
        add(make<PrisonTeamList>(Callback<u64>{this, [this](u64 id) { joinTeambyTag(prisonTeamIndex(id)); }}), {}, 1);
    members_ = add(make<PrisonMemberList>(), {}, 1);
    leaderMenu_ = addPieces(this, kLeader);
    leave_ = button(menu, {"c47", "milleniumprison.leaveteam", {400, 50}}, {this, &Self::menuLeaveTeamCallback});
    addFounding();
  }

  void addFounding() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a355.png", {655, 420}),
        label("milleniumprison.bosslvl", {655, 420}, 17, kPaleYellow),
        picture("c204_1.png", {655, 375}),
        button("d1117.png", "", {565, 375}, calls<&Self::changeLevelCallback>).tagged(0),
        button("d1116.png", "", {745, 375}, calls<&Self::changeLevelCallback>).tagged(1),
        picture("UI/a/a134.png", {655, 235}),
        label("milleniumprison.corpslimit", {555, 235}, 17, kCream, kLeft),
        picture("UI/a/a134.png", {655, 175}),
        label("milleniumprison.servicerlimit", {555, 175}, 17, kCream, kLeft),
        button("c48", "milleniumprison.create", {670, 50}, calls<&Self::menuCreateCallback>),
        button("c47", "milleniumprison.exit", {400, 50}, calls<&Self::menuCloseCallback>),
    };
    founding_ = add(make<Node>(), {}, 1);
    Menu* buttons = addPieces(founding_, kLayout, {.owner = this});
    level_ = label(founding_, {}, {655, 375}, 17);
    button(buttons, {"c399.png", "milleniumprison.cheakgoods", {655, 315}}, {this, &Self::showGoods});
    limitToggle_ = addToggle(buttons, {700, 235});
    serverToggle_ = addToggle(buttons, {700, 175});
  }

  MenuItem* addToggle(Menu* buttons, Vec at) {
    MenuItem* item = button(buttons, {.looks = "c60", .at = at}, {this, &Self::menuSelectedCallback});
    picture(item, "d379.png", {item->width() - 15, item->height() / 2}, kCentre, 1);
    label(item, {}, item->contentSize().centre() - Vec{8, 0}, 17, kPaleYellow);
    return item;
  }

  // Apart from `m_bossLvl`, which keeps a joined team's level even if the team leaves the list as its fight begins.
  int chosenLevel() const { return curSelectTag < std::ssize(levels_) ? levels_[curSelectTag] : m_bossLvl; }

  void showGoods() {
    m_bossLvl = chosenLevel();
    openWindow("CCMilleniumPrisonBossGoodsLayer");
  }

  void showChoices() {
    level_->setText(std::to_string(chosenLevel()));
    captionOf(limitToggle_)->setText(gameText(kLimitRows[limit_].text));
    captionOf(serverToggle_)->setText(gameText(ownServerOnly_ ? "milleniumprison.on" : "milleniumprison.off"));
  }

  void showTeams() {
    const auto& players = GlobelValue::knightTeamPlayerVec;
    const bool leads = inTeam() && isMe(players.front().playerName, players.front().serverId);
    teams_->updataTeamList();
    teams_->setJoinable(!inTeam());
    members_->updataTeamPlayersList();
    leaderMenu_->setVisible(leads);
    leave_->setVisible(inTeam() && !leads);
    founding_->setVisible(!inTeam());
    if (!inTeam()) showChoices();
    if (const NpcMutiBattleTeamInfo* team = ownTeam()) setFightLevel(team->levelLimit);
  }

  void changeTeam(const Packet& request) {
    ask(this, request, {kMembersAnswer, gate::kRefused}, &Self::waitTeamChange, {.layer = true});
  }

  void backToBosses() {
    GlobelValue::knightTowerTeamVec.clear();
    removeFromParent();
    if (!prison_) return;
    prison_->setVisible(true);
    prison_->askForCounts();
  }

  Weak<CCMilleniumPrisonLayer> prison_;
  std::vector<int> levels_;
  int limit_;
  bool ownServerOnly_ = false;
  PrisonTeamList* teams_;
  PrisonMemberList* members_;
  Node* founding_;
  Menu* leaderMenu_;
  MenuItem *leave_, *limitToggle_, *serverToggle_;
  Label* level_;
};

const Door kDoor = door("CCMilleniumPrisonArmyFightLayer", [](const Open& open) -> Node* {
  return make<CCMilleniumPrisonArmyFightLayer>(dynamic_cast<CCMilleniumPrisonLayer*>(open.opener));
});

}  // namespace
}  // namespace campaign
