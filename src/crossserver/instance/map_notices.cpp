#include "crossserver/instance/map_window.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {
namespace {

constexpr u32 kClearingResult = 3, kDefeat = 2;
enum { kOddRoadTag = 1, kEvenRoadTag, kVictoryTag, kDefeatTag, kRewardGlowTag, kSeatTag };
constexpr int kFlyingRewards[] = {6, 22, 23, 24, 25, 29, 30, 31, 32};
constexpr Vec kRewardAt{400, 340};

// By reward name. They outlast the window; the entry window empties them for a new run.
std::map<std::string, i32>& totalsOf(int kind) {
  return *std::array{&GlobelValue::s_crossInstancePersonalReward, &GlobelValue::s_crossInstanceTeamReward,
                     &GlobelValue::s_crossInstanceSpecialReward}[kind];
}

}  // namespace

void CCAncientBattleDialog::takeNotice(const Notice& notice) {
  if (notice.stageIndex >= kStages) return;
  const int stage = notice.stageIndex, before = teamProgress();
  const bool seatUsed = notice.seatFlag == 1, cleared = seatUsed || notice.resultKind == kClearingResult;
  if (seatUsed) {
    toast("dialog.ancientBattle.text25", kToastGreen);
    --team().pendingSeatCount;
    addAttackNumTag();
  }
  if (cleared) GlobelValue::s_crossInstanceBattleReward.rewardFlags |= 1u << stage;

  int reached = stage;
  for (auto& member : team().players) {
    if (member.playerId != notice.playerId || member.serverId != notice.serverId) continue;
    if (cleared || member.memberProgress < u32(before)) reached = stage + 1;
    member.memberProgress = reached;
  }
  grantRewards(notice);
  team().teamProgress = std::max(before, reached);
  updateNumLable();

  if (reached > stage && stage < std::ssize(m_roadSprites)) {
    play(m_background, kSheet, m_roadSprites[stage]->position(), stage % 2 ? "QT154_2_00" : "QT154_1_00", 11,
         stage % 2 ? kEvenRoadTag : kOddRoadTag, 1);
  }
  if (reached == kStages) {
    play(this, kSheet, kScreenCentre, "QT152_00", 11, kVictoryTag, 1000);
  } else if (notice.outcome == kDefeat) {
    play(this, kSheet, kScreenCentre, "QT153_00", 16, kDefeatTag, 1000);
  }
  createBattleItems();
  if (seatUsed) play(m_stageButtons[std::max(reached - 1, 0)], kSheet, {0, 50}, "QT159_00", 20, kSeatTag, 666);
}

// Only the newest animation of a tag is removed at its end, so an older one goes now.
void CCAncientBattleDialog::play(Node* parent, const char* sheet, Vec at, const char* prefix, int frames, int tag,
                                 int z) {
  removeAnimation(tag);
  addAnimation(parent, sheet, at, prefix, frames, tag, false, z);
}

void CCAncientBattleDialog::grantRewards(const Notice& notice) {
  const XmlRecord stage = CCDataTools::getRewardByLvlAndNum(player::cityLevel(), notice.stageIndex);
  if (notice.personalReward > 0) {
    toast("dialog.ancientBattle.text23", kToastGreen);
    for (XmlRecord record : stage.children("PersonalReward")) showReward(record, kPersonal);
  }
  if (notice.teamReward > 0) {
    toast("dialog.ancientBattle.text24", kToastGreen);
    for (XmlRecord record : stage.children("TeamReward")) showReward(record, kTeam);
  } else if (notice.personalReward > 0) {
    toast("dialog.ancientBattle.text26", kToastGreen);
  }
  if (const XmlRecord special = CCDataTools::getAncientBattleSpecialRewardInfo()[notice.specialRewardIndex])
    showReward(special, kSpecial);
  if (m_rewardPanel->visible()) SetReward();
}

void CCAncientBattleDialog::showReward(XmlRecord record, RewardKind kind) {
  const Reward reward = rewardOf(record);
  const RewardRow row = rewardRow(reward, Show::Instance);
  if (!row) return;
  const i64 amount = reward.type == kItemReward ? 1 : cappedProduct(row.amount, vipFactor(player::vip()));
  toast(gameText("dialog.ancientBattle.text12") + row.name + "*" + to_str(amount), kToastGreen);
  i32& total = totalsOf(kind)[row.name];
  total = std::clamp<i64>(cappedSum(total, amount), 0, std::numeric_limits<i32>::max());
  createRewardSprite(reward.type, row.picture);
}

void CCAncientBattleDialog::createRewardSprite(int costType, const std::string& icon) {
  if (icon.empty() || !std::count(std::begin(kFlyingRewards), std::end(kFlyingRewards), costType)) return;
  play(this, kRewardSheet, kRewardAt, "QT158_00", 11, kRewardGlowTag, 100);
  Node* cell = add(rewardCell({.picture = icon}, {70, 70}), kRewardAt, 666);
  for (Node* part : cell->children()) part->runAction(act::sequence({act::fadeIn(1), act::fadeOut(1)}));
  cell->runAction(act::sequence({act::delay(2), act::remove()}));
}

void CCAncientBattleDialog::addRewardPanel() {
  const float top = m_background->height();
  m_rewardHeader = picture(m_background, "c377_1.png", {650, top - 120});
  label(m_background, "dialog.ancientBattle.text32", {650, top - 70}, 16, {255, 196, 20});
  const Sprite* plain = spriteOf("c377_2.png");
  m_rewardPanel =
      add(make<NineSlice>(plain->frame(), Rect{2, 40, plain->width() - 4, plain->height() - 50}), {650, top - 8}, 111);
  m_rewardPanel->setAnchor(kTop);
  m_rewardPanel->setVisible(false);
}

int CCAncientBattleDialog::OnDragBegin(Vec point) {
  constexpr Rect kChest{54, 170, 56, 54};  // on the header
  if (kChest.contains(m_rewardHeader->fromWorld(point))) {
    m_rewardPanel->setVisible(!m_rewardPanel->visible());
    SetReward();
  }
  return 0;
}

void CCAncientBattleDialog::SetReward() {
  m_rewardPanel->removeAllChildren();
  const size_t specials = totalsOf(kSpecial).size();
  const float added = specials > 0 ? 25 + 20 * specials : 0;
  m_rewardPanel->setContentSize({169, 224 + added});
  Vec cursor{365, 145 + added};
  for (int kind : {kPersonal, kTeam, kSpecial}) {
    if (totalsOf(kind).empty()) continue;
    addLabel(m_rewardPanel, gameText(kSectionTitles[kind]), cursor, kYellow, Align::Left, 16);
    cursor.y -= 25;
    for (const auto& [name, count] : totalsOf(kind)) {
      addLabel(m_rewardPanel, name + (kind == kSpecial ? ": " : "*") + to_str(count), cursor + Vec{30, 0}, kWhite,
               Align::Left, 16);
      cursor.y -= 20;
    }
    cursor.y -= 8;
  }
}

}  // namespace crossserver::instance
