#include "config/fixed_rules.h"
#include "config/lookups/contest_lookups.h"
#include "protocol/formation.h"
#include "protocol/requests/cross_server.h"
#include "protocol/world_boss.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"
#include "ui/kit/with_files.h"
#include "world_boss/achievements.h"
#include "world_boss/battlefield.h"
#include "world_boss/rank_panel.h"

namespace world_boss {

using namespace Protocol;
using G = GlobelValue;

namespace {

constexpr u32 kPlayerAnswer = Packet_S2C_CrossServerWorldBossPlayerInfo::kId,
              kBattleAnswer = Packet_S2C_CrossServerWorldBossBattle::kId,
              kBossAnswer = Packet_S2C_CrossServerWorldBossInfo::kId,
              kBoughtAnswer = Packet_S2C_CrossServerWorldBossBuyTimes::kId,
              kAutoAnswer = Packet_S2C_CrossServerWorldBossAutoAttack::kId,
              kRanksAnswer = Packet_S2C_CrossServerWorldBossRankInfo::kId,
              kSavedAnswer = Packet_S2C_CrossServerWorldBossSava::kId;
enum ButtonTag {
  kClose = 200,
  kChat,
  kHelp,
  kAttack,
  kShowRanks = 207,
  kHideRanks,
  kFormation,
  kSave,
  kAchievements = 212,
  kAutoAttack,
  kBuy,
  kSkill,
};
constexpr int kBoxTag = 744355998, kBoxZ = 50, kChatZ = 55, kFormationZ = 60, kRefusalZ = 100;
constexpr int kAttacksPerLot = 5, kAutoAttackVip = 5, kFormationTab = 15, kSeaTab = 53, kSeaTabLevel = 100;
constexpr int kLotPrices[] = {20, 50};
constexpr u8 kShade = 115;
constexpr char kLostAttack[] = "reset5SBattleSoldier", kStrikeBack[] = "playBattleAction", kReplay[] = "resetWanjia";

const auto& me() { return G::s_crossServerWorldBossPlayerInfo; }
i64 attacksLeft() { return kAttacksPerLot * (i64{me().lotsBought} + 1) - me().attacksUsed; }
bool mayBuy() { return me().lotsBought < std::size(kLotPrices); }

bool formationIsEmpty() {
  const auto formation = G::formations.find(G::allFormationInfo.defaultFormationId);
  return formation != G::formations.end() && formation->second && formation->second->members.empty();
}

bool jundgeTip() {
  const std::vector<Achievement> all = Achievement::all();
  return std::any_of(all.begin(), all.end(),
                     [](auto& each) { return !each.claimed() && each.threshold() < damageTotal(); });
}

void openFormation() {
  std::vector<int> tabs{13, 14, 78, 0, 15, 16, 17};
  if (player::cityLevel() >= kSeaTabLevel) tabs.push_back(kSeaTab);
  openTab(kFormationTab, {.z = kFormationZ, .row = tabs});
}

// The day's fight of all servers against one boss.
class WorldBossBattle : public CCDialogUiExt<WorldBossBattle> {
 public:
  WorldBossBattle();

  void OnInit() override;
  void OnClick(int tag) override;
  bool OnCmdIdObserver(int id) override;
  void onEnter() override;
  void closeLayer();

 private:
  MenuItem* addButton(const char* looks, Vec at, int tag) {
    return button(menu_, {.looks = looks, .at = at, .tag = tag}, getHandler());
  }
  void addFrameButtons();
  void addBossBar();
  void addAttackButtons();
  void showBoss();
  void updateUI(float);
  void updateBossInfo();
  void playTip(bool show);

  void attack();
  void unlockAttack();
  void resetWanjia();
  void offerAttacks();
  void startAutoAttack();

  Sheets sheets_;
  Sprite* panel_ = nullptr;
  Menu* menu_ = nullptr;
  Battlefield* field_ = nullptr;
  WorldBossBattleRankListView* ranks_ = nullptr;
  Label *bossName_ = nullptr, *skillText_ = nullptr;
  Node* skillBox_ = nullptr;
  Weak<Node> tip_;
  bool attacks_ = false;  // until the replay starts, or until the answer is given up
};

WorldBossBattle::WorldBossBattle() {
  for (const char* sheet : {"lvbu_attack1", "lvbu_attack2", "lvbu_die", "lvbu_wait", "wanjia", "lvbu_skill1",
                            "lvbu_skill2", "bing1", "bing2", "QT221"}) {
    sheets_.load(strf("Image/WorldBoss/%s.plist", sheet));
  }
}

void WorldBossBattle::OnInit() {
  panel_ = picture(this, "UI/a/worldboss.png", kScreenCentre);
  field_ = panel_->add(make<Battlefield>(), {});
  menu_ = addMenuTo(this, 1);
  addFrameButtons();
  ranks_ = panel_->add(make<WorldBossBattleRankListView>(Vec{panel_->width() - 120, 260}), {}, 2);
  ranks_->setVisible(false);
  addBossBar();
  addAttackButtons();
  CCProgress::openProgress();
  AddCmdIdObserver(kStatusAnswer, kBossAnswer, kBattleAnswer, kRanksAnswer, kSavedAnswer, kPlayerAnswer, kBoughtAnswer,
                   kAutoAnswer);
  schedule(&WorldBossBattle::updateUI, 1);
}

// Also after each replay.
void WorldBossBattle::onEnter() {
  DialogCore::onEnter();
  Packet_C2S_CrossServerWorldBossLoad().send();
}

void WorldBossBattle::closeLayer() {
  unschedule(&WorldBossBattle::updateUI);
  // The field goes a frame before this window does.
  for (const char* timer : {kLostAttack, kStrikeBack, kReplay}) unschedule(std::string(timer));
  CCProgress::closeProgress();
  Close();
}

// ---- Building.

void WorldBossBattle::addFrameButtons() {
  const auto [w, h] = panel_->contentSize();
  for (const auto& [tag, x, sign] :
       {std::tuple{kChat, 50.f, "d668.png"}, {kHelp, w - 150, "d668_1.png"}, {kClose, w - 50, "d667.png"}}) {
    MenuItem* item = addButton("c209", {x, 50}, tag);
    picture(item, sign, item->contentSize().centre(), kCentre, 1);
  }
  addButton("c358", {w - 19, h / 2}, kShowRanks)->showWhile({this, [this] { return !ranks_->visible(); }});
  addButton("c357", {w - 248, h / 2}, kHideRanks)->showWhile({this, [this] { return ranks_->visible(); }});
}

void WorldBossBattle::addBossBar() {
  Sprite* bar = picture(panel_, "UI/a/a881.png", {0, panel_->width() / 2 - 10}, kBottomLeft, 50);
  const float y = bar->height() / 2;
  picture(bar, "d1043_3.png", {50, y});
  bossName_ = label(bar, gameText("world.boss.battle.text42") + " LV:0", {102, y + 10}, 16, {255, 47, 19}, kLeft);
  label(bar, "world.boss.battle.text42", {125, y - 15}, 16, {255, 251, 164});
  skillBox_ = bar->add(make<ColourLayer>(kBlack, kShade, Size{270, 60}), {130, -70}, 692);
  skillBox_->setVisible(false);
  skillText_ = textBlock(skillBox_, {}, {1, 50}, 16, kCream, {260, 0, Align::Left}, kTopLeft);
  menu_->add(make<LabelItem>(labelOf(std::string("[XXXXXXX]"), 16, {24, 255, 0}), getHandler()),
             {200, panel_->height() - 63}, 0, kSkill);
}

void WorldBossBattle::addAttackButtons() {
  const Vec middle = panel_->contentSize().centre();
  Node* row = panel_->add(make<ColourLayer>(kBlack, kShade, Size{172, 23}), {0, middle.y + 30});
  label(row, "world.boss.battle.text44", {55, 12}, 16, kCream);
  follow(label(row, {}, {130, 12}, 16, kCream), [] { return std::to_string(attacksLeft()); });
  addButton("c375", {170, middle.y + 43}, kBuy);

  MenuItem* attack = addButton("c361", {middle.x + 35, 120}, kAttack);
  attack->enableWhile({this, [this] { return !attacks_; }});
  label(attack, "world.boss.battle.text01", {attack->width() / 2, 17}, 16, {252, 255, 83});
  MenuItem* automatic = addButton("c374", {50, middle.y - 10}, kAutoAttack);
  automatic->enableWhile({this, [] { return !me().autoAttacking; }});
  label(automatic, "world.boss.battle.text40", {automatic->width() / 2, 15}, 16, {252, 251, 164});

  for (const auto& [tag, looks, dx, sign] : {std::tuple{kFormation, "c286", -40, "d900.png"},
                                             {kSave, "c290", 35, "d904.png"},
                                             {kAchievements, "c376", 110, "d905.png"}}) {
    MenuItem* item = addButton(looks, {middle.x + dx, 50}, tag);
    item->setScale(0.8f);
    picture(item, sign, {54, 20}, kBottom, 1);
  }
}

// ---- Showing.

void WorldBossBattle::showBoss() {
  const auto& info = G::s_crossServerWorldBossInfo;
  const XmlRecord boss = ContestLookups::getWorldBossCfByIdent(info.bossId);
  if (!boss) return;
  skillText_->setText(boss.text("desc"));
  skillText_->setY(skillText_->height() + 8);
  skillBox_->setContentSize({skillText_->width() + 10, skillText_->height() + 10});
  skillBox_->setY(-skillText_->height());
  menu_->child<LabelItem>(kSkill)->setText(gameText("world.boss.battle.text43", boss.text("skillName")));
  bossName_->setText(boss.text("name") + " LV:" + std::to_string(info.level));
}

void WorldBossBattle::updateUI(float) {
  if (FixedRules::getWorldBossState() == kWorldBossAsleep) {
    toast("world.boss.battle.text39");
    return closeLayer();
  }
  updateBossInfo();
}

void WorldBossBattle::updateBossInfo() {
  ranks_->showOwnRank();
  playTip(jundgeTip());
}

void WorldBossBattle::playTip(bool show) {
  if (!show && tip_) tip_->removeFromParent();
  if (!show || tip_) return;
  tip_ = playForever(this, {"QT221_%04d.png", 12, 1}, {510, 50}, 100);
  tip_->setScale(0.8f);
}

bool WorldBossBattle::OnCmdIdObserver(int id) {
  switch (id) {
    case kBattleAnswer:
      unschedule(std::string(kLostAttack));
      attacks_ = true;
      scheduleOnce(kStrikeBack, 2, [this] { field_->playBattleAction(); });
      scheduleOnce(kReplay, 2.5f, [this] { resetWanjia(); });
      break;
    case kBossAnswer: showBoss(); break;
    case kBoughtAnswer: toast("world.boss.battle.text58", kGoodNews); break;
    case kAutoAnswer: toast("world.boss.battle.text59", kGoodNews); break;
    case kRanksAnswer: ranks_->showRanks(); break;
    case kSavedAnswer: toast("world.boss.battle.text28", kGoodNews); break;
  }
  updateBossInfo();
  CCProgress::closeProgress();
  return true;
}

// ---- Acting.

void WorldBossBattle::OnClick(int tag) {
  switch (tag) {
    case kClose: closeLayer(); break;
    case kChat: openWindow("CCChatDialog"_door, {.z = kChatZ}); break;
    case kHelp: openWindow("WorldBossBattleHelp"_door); break;
    case kAttack: attack(); break;
    case kShowRanks:
    case kHideRanks: ranks_->setVisible(tag == kShowRanks); break;
    case kFormation: openFormation(); break;
    case kSave:
      question(
          this,
          {.text = "world.boss.battle.text27", .form = Question::Line, .z = kBoxZ, .tag = kBoxTag, .yes = [](bool) {
             Packet_C2S_CrossServerWorldBossSava().send();
           }});
      break;
    case kAchievements: openWindow("WorldBossAcheieveReward"_door); break;
    case kAutoAttack: startAutoAttack(); break;
    case kBuy: offerAttacks(); break;
    case kSkill: skillBox_->setVisible(!skillBox_->visible()); break;
  }
}

void WorldBossBattle::attack() {
  if (FixedRules::getWorldBossState() != kWorldBossOpen) return toast("world.boss.battle.text38");
  if (attacksLeft() <= 0) {
    toast("world.boss.battle.text64");
    return toast("world.boss.battle.text52", kGoodNews);
  }
  if (formationIsEmpty()) {
    notice("battle.failed.text1", kRefusalZ);
    return;
  }
  attacks_ = true;
  field_->playWanjiaAction(Battlefield::kCharge);
  Packet_C2S_CrossServerWorldBossAttack().send();
  CCProgress::openProgress();
  scheduleOnce(kLostAttack, 10, [this] { unlockAttack(); });
}

void WorldBossBattle::unlockAttack() {
  field_->playWanjiaAction(Battlefield::kFallBack);
  CCProgress::closeProgress();
  attacks_ = false;
}

void WorldBossBattle::resetWanjia() {
  unlockAttack();
  if (const u64 report = G::s_crossServerWorldBossBattle.reportId) playReport({.id = reportId(report)});
}

void WorldBossBattle::offerAttacks() {
  if (!mayBuy()) return toast("world.boss.battle.text53");
  const auto buy = [](bool) {
    if (!mayBuy()) return;
    if (player::gold() < kLotPrices[me().lotsBought]) return toast("world.boss.battle.text65");
    Packet_C2S_CrossServerWorldBossBuyTimes().send();
  };
  const auto offer = [] {
    return gameText("world.boss.battle.text51",
                    kLotPrices[std::min<size_t>(me().lotsBought, std::size(kLotPrices) - 1)]);
  };
  question(this, {.text = offer, .form = Question::CentredBlock, .z = kBoxZ, .tag = kBoxTag, .yes = buy});
}

void WorldBossBattle::startAutoAttack() {
  if (player::vip() < kAutoAttackVip) return toast("world.boss.battle.text60");
  if (i32(me().autoAllowance) <= 0) return toast("world.boss.battle.text61");
  if (me().autoAttacking) {
    toast("world.boss.battle.text50", kGoodNews);
    return toast("world.boss.battle.text62");
  }
  Packet_C2S_CrossServerWorldBossAutoAttack().send();
}

const Door kDoor = door<WorldBossBattle>("WorldBossBattle");

}  // namespace

}  // namespace world_boss
