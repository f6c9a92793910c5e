#include "campaign/prison/prison_page.h"
#include "config/lookups/tower_lookups.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/towers.h"
#include "state/answers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/patience.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/replay.h"

using namespace Protocol;

namespace campaign {
namespace {

constexpr int kBossBeaten = 2, kBossWithShortFlinch = 7;
constexpr int kNameTag = 123, kWalkerZ = 2, kBoxZ = 10, kRewardZ = 60;
constexpr size_t kShownMessages = 5;
constexpr float kMoveTimeOut = 5;
constexpr char kMoveOut[] = "move out";

constexpr Vec aperturePoint[] = {{210, 215}, {275, 175}, {340, 135}};
constexpr Vec desPoint[] = {{425, 320}, {457, 263}, {515, 230}};
constexpr Vec kCampFront[] = {{25, 203}, {90, 163}, {155, 123}}, kCampRankStep{-30, -18};
// An army stands far to the right in its picture.
constexpr Vec kArmyShift{-140, 18}, kArmyNameAt{323, 146};
constexpr Vec kToastAt{300, 192};

// The boss's sheets hold every second frame.
Action bossAction(int move, int count) {
  auto* animation = make<Animation>();
  for (int i = 0; i < count; ++i) {
    SpriteFrame* frame = frames::find(strf("%s_2_%d_%04d.png", bossAnimation().c_str(), move, 2 * i + 1));
    if (frame) animation->frames.emplace_back(frame);
  }
  return act::animateOver(1, animation);
}

bool isInCamp() {
  const auto& camp = GlobelValue::knightCurPrisonVec;
  return std::any_of(camp.begin(), camp.end(),
                     [](const KnightMoveInfo& member) { return std::string(member.playerName) == player::name(); });
}

std::string keyOf(const KnightMoveInfo& member) {
  return std::string(member.serverId) + "," + std::string(member.playerName);
}

// A team's fight against a prison boss: each member sends his army through one of three gates, again and again.
class CCKnightTowersFightLayer : public PrisonPage, public LiveInstance<CCKnightTowersFightLayer> {
  using Self = CCKnightTowersFightLayer;

 public:
  CCKnightTowersFightLayer() : ordinal_(i64(GlobelValue::knightTowerReconnectInfo.ownAttacks) + 1) {
    Answers::clear(kPrisonMoveAnswer);
    Answers::clear(Packet_S2C_KnightTowerPlayerAttack::kId);
    GlobelValue::s_isInKnight = true;
    addFrame({.close = nullptr});
    picture(this, "UI/a/a461.png", {}, kBottomLeft);
    addBoss();
    addCountdown();
    addGatesAndCamp();
    addChatAndExit();
    messages_ = add(make<CCNoticeLayer>(true), {}, 3);
    // The next move and the next attack are held back while their flags are set, so only these polls clear them.
    schedule(&Self::waitMoveRes, 0.2f);
    schedule(&Self::waitAttackBossRes, 0.2f);
    schedule(&Self::waitMemberRes, 0.2f);
    schedule(&Self::waitRewardRes, 0.5f);
    waitMemberRes(0);
  }

  ~CCKnightTowersFightLayer() override {
    if (pThis != this) return;
    GlobelValue::s_isInKnight = false;
    GlobelValue::knightCurPrisonVec.clear();
  }

  void menuApertureCallback(Object* sender) {
    const int gate = static_cast<Node*>(sender)->tag() + 1;
    waitAttackBossRes(0);  // an attack that has just ended makes the next one dearer
    if (!mayMove()) return;
    if (attackPrice(ordinal_) == 0) return move(gate);
    const auto offer = [this] {
      return gameText("milleniumprison.costmoney1") + std::to_string(attackPrice(ordinal_)) +
             gameText("milleniumprison.costmoney2");
    };
    question(this, {.text = offer, .z = kBoxZ, .yes = [this, gate](bool) { move(gate); }});
  }

  void waitMoveRes(float) {
    if (take(this, {kPrisonMoveAnswer})) updataMoveAciton();
  }

  void updataMoveAciton() {
    if (GlobelValue::knightMoveVec.size() != 1) return;
    const KnightMoveInfo& mover = GlobelValue::knightMoveVec.front();
    if (mover.gate < 1 || mover.gate > std::size(aperturePoint)) return;
    if (isMe(mover.playerName, mover.serverId)) {
      unschedule(kMoveOut);
      toast("milleniumprison.joinattackbosssuccess", kToastGreen, kToastAt);
    }
    createAttackBoss(mover, aperturePoint[mover.gate - 1], desPoint[mover.gate - 1]);
  }

  void createAttackBoss(const KnightMoveInfo& mover, Vec gate, Vec destination) {
    Sprite* walker = playForever(this, {"LD_BLUE_1_2_0%d.png", 4, 0.5f}, gate + kArmyShift, kWalkerZ);
    label(walker, std::string(mover.playerName), kArmyNameAt, 17)->setTag(kNameTag);
    walker->runAction(act::sequence(
        {act::moveTo(mover.seconds, destination + kArmyShift), act::call({this, &Self::reportBossAmimation})}));
    walkers_[keyOf(mover)] = walker;
  }

  void reportBossAmimation(Node* walker) {
    walker->stopAllActions();
    walker->runAction(act::sequence(
        {act::repeat(Frames{"LD_BLUE_1_3_0%d.png", 8, 1}.action(), 2), act::call({this, &Self::attackBoss})}));
    if (!boss_) return;
    boss_->stopAllActions();
    boss_->runAction(act::sequence({bossAction(2, preBossIdent == kBossWithShortFlinch ? 12 : 16), bossAction(3, 9),
                                    act::call({this, &Self::letBossStand})}));
  }

  // Only the walker's own game asks for the battle.
  void attackBoss(Node* walker) {
    const std::string& name = walker->child<Label>(kNameTag)->text();
    if (name == player::name() || name.substr(name.rfind(']') + 1) == player::name()) {
      Packet_C2S_KnightTowerTeamAttack().send();
    }
    walker->removeFromParent();
  }

  void waitAttackBossRes(float) {
    if (!take<Packet_S2C_KnightTowerPlayerAttack>(this)) return;
    const auto& attack = GlobelValue::knightAttackInfo;
    if (isMe(attack.playerName, attack.serverId)) ++ordinal_;
    const std::string text = std::string(attack.playerName) + gameText("milleniumprison.attackboss1") +
                             chosenBoss().text("name") + gameText("milleniumprison.attackboss2") +
                             std::to_string(GlobelValue::laskBossBlood) + gameText("milleniumprison.attackboss3") +
                             gameText("milleniumprison.attackboss4");
    messages_->showMsgContByClickLeftAlignment(text, "0xffff99", 5, 352, {this, &Self::onReportClick}, reports_.size());
    reports_.push_back({attack.reportId, attack.reportServer});
    if (reports_.size() > kShownMessages) messages_->clickMenu->removeChildByTag(reports_.size() - kShownMessages - 1);
    showHealth();
  }

  void waitMemberRes(float) {
    const auto& camp = GlobelValue::knightCurPrisonVec;
    for (size_t slot = 0; slot < camp_.size(); ++slot) {
      camp_[slot]->setVisible(slot < camp.size());
      if (slot >= camp.size()) continue;
      camp_[slot]->child<Label>()->setText(camp[slot].playerName);
      if (const auto walker = walkers_.find(keyOf(camp[slot])); walker != walkers_.end() && walker->second) {
        walker->second->setVisible(false);
      }
    }
  }

  void onReportClick(Object* sender) {
    const Report& report = reports_.at(static_cast<Node*>(sender)->tag());
    if (report.id == 0) return;
    GlobelValue::isKnightInReport = true;
    const auto host = GlobelValue::gameServerAddress.find(report.server);
    playReport({.id = reportId(report.id), .host = host != GlobelValue::gameServerAddress.end() ? host->second : ""});
  }

  void waitRewardRes(float) {
    if (!take<Packet_S2C_KnightTowerResult>(this)) return;
    unschedule(&Self::waitRewardRes);
    if (GlobelValue::knightTowerRes.result == kBossBeaten) boss_->removeFromParent();
    openWindow("CCKnightTowersFightReward", {.z = kRewardZ});
  }

 private:
  struct Report {
    u64 id;
    std::string server;
  };

  void addBoss() {
    const XmlRecord army = TowerLookups::getKnightTowerBossProperty(preBossIdent, cur_boosLevelTag);
    const bool endless = preBossIdent == kEndlessBoss;
    level_ = endless ? m_bossLvl : army.integer("level");
    maxHealth_ = std::max(endless ? i32(u32(m_bossLvl) * 10'000'000u - 2'000'000'000u) : army.integer("soldierNum"), 0);

    Sprite* groove = picture(this, "b24.png", {520, 435}, kCentre, 2);
    bar_ = picture(groove, "b26.png", {}, kLeft);
    bar_->setPosition(groove->contentSize().centre() - Vec{bar_->width() / 2, 0});
    health_ = label(groove, {}, groove->contentSize().centre(), 17, kPaleYellow);
    showHealth();
    boss_ = picture(this, bossAnimation() + "_2_1_0001.png", {560, 340});
    letBossStand();
  }

  void letBossStand() { boss_->runAction(act::forever(bossAction(1, 12))); }

  void showHealth() {
    const int left = maxHealth_ - std::clamp(GlobelValue::knightAttackInfo.bossBlood, 0, maxHealth_);
    bar_->setScaleX(maxHealth_ > 0 ? float(left) / maxHealth_ : 0);
    health_->setText(strf("%s    Lv%d      %d/%d", chosenBoss().chars("name"), level_, left, maxHealth_));
  }

  void addCountdown() {
    picture(this, "d839.png", {390, 410}, kCentre, 2);
    countdown(
        label(this, {}, {390, 384}, 22, kPaleYellow),
        [] { return std::max<i64>(GlobelValue::knightTowerReconnectInfo.left(), 0); },
        [](i64 left) {
          return left <= 3600 ? CCDataUitls::getTimeMiniteStr(left) : CCDataUitls::getTimeHourStr(left);
        });
  }

  void addGatesAndCamp() {
    Menu* gates = addMenuTo(this);
    for (int i = 0; i < std::ssize(aperturePoint); ++i) {
      button(gates, {.looks = "LD_CSZ_01.png", .at = aperturePoint[i], .tag = i}, {this, &Self::menuApertureCallback});
      playForever(this, {"LD_CSZ_%02d.png", 10, 1}, aperturePoint[i]);
    }
    for (size_t slot = 0; slot < camp_.size(); ++slot) {
      camp_[slot] =
          picture(this, "LD_BLUE_1_2_01.png", kCampFront[slot % 3] + kCampRankStep * float(slot / 3), kCentre, 1);
      label(camp_[slot], {}, kArmyNameAt, 15);
    }
  }

  bool isOver() const { return !isScheduled(&Self::waitRewardRes); }

  bool mayMove() const {
    if (isOver()) return false;
    if (isInCamp()) return !isScheduled(kMoveOut);
    if (!GlobelValue::knightCurPrisonVec.empty()) toast("milleniumprison.hasbeeninattack", kToastRed, kToastAt);
    return false;
  }

  // A refused move has no answer of its own, so the gates open again after a while. They stay shut while the server is
  // silent: it may only have stalled, and would take the price twice.
  void move(int gate) {
    if (isOver()) return;
    schedule(kMoveOut, kMoveTimeOut, [this, heard = patience::heardAt()](float) {
      if (patience::heardAt() != heard) unschedule(kMoveOut);
    });
    Packet_C2S_KnightTowerTeamPlayerMove::of(gate).send();
  }

  i64 ordinal_;  // of the player's next attack
  int level_, maxHealth_;
  Weak<Sprite> boss_;
  Sprite* bar_;
  Label* health_;
  CCNoticeLayer* messages_;
  std::array<Sprite*, kPrisonTeamSize> camp_;
  std::map<std::string, Weak<Node>> walkers_;
  std::vector<Report> reports_;
};

// The scene that all members of a prison team share.
class CCKnightTowersFightScene : public Scene {
 public:
  CCKnightTowersFightScene() {
    if (const auto& told = GlobelValue::KnightTowerNumInfo; told.isReConnect == 1) setFightLevel(told.bossLevel);
    Answers::clear(Packet_S2C_KnightTowerResult::kId);
    addChild(make<CCSocketErrorLayer>());
    withFiles(this, fightFiles(), &CCKnightTowersFightScene::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Leave)) return;
    sheets_.load("Image/PlunderWar/LD_BLUE.plist");
    sheets_.load("Image/PlunderWar/LD_CSZ.plist");
    sheets_.load("Image/Anim/" + bossAnimation() + ".plist");
    addChild(make<CCKnightTowersFightLayer>());
  }

 private:
  Sheets sheets_;
};

const Door kDoor = door<CCKnightTowersFightScene>(kPrisonFightScene);

}  // namespace
}  // namespace campaign
