// The reward lists whose rows are numbers to reach: targets, login days, ranks, spending, smelting, the guild's level.

#include "activity/list/page_header.h"
#include "activity/list/reward_list.h"
#include "protocol/activity_schedule.h"
#include "protocol/festival.h"
#include "protocol/guild.h"
#include "protocol/pay_activities.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace activity {
namespace {

using G = GlobelValue;

// A status word counts in its low byte, and has a bit for each claimed row above that.
constexpr int kFirstTargetBit = 8, kFirstOrderBit = 16, kSmeltingBits = 6;

// A status of 0x0305 counts 5.
int countIn(u32 status) { return status & 0xff; }
// Shifting a 32-bit word by 32 or more is undefined, so rows beyond the word simply read as not
// claimed.
bool hasBit(u32 word, size_t bit) { return bit < 32 && (word >> bit & 1); }

// Null for types that keep no status word. targetView and loginDayView read through the result
// unchecked, so they may run only for the types listed here.
u32* statusWordOf(int type) {
  switch (type) {
    case kLevelTargets: return &G::activityUpLevelStatusInfo.status;
    case kPrestigeTargets: return &G::activityAdvancementStatusInfo.status;
    case kVipGifts: return &G::g_activityVipLevelStatusInfo.status;
    case kLordTargets: return &G::g_activityMasterUpLvlInfo.status;
    case kLoginDays: return &G::activityLoadRewardStatusInfo.status;
    default: return nullptr;
  }
}

// Counts from 1; 0 for none.
i32* claimableRankOf(int type) {
  // The pointer has two uses: rankView reads the rank through it, while rewardListener only asks
  // whether the type is a rank list at all.
  return type == kLevelRanks   ? &G::activitybubugaosheng.value
         : type == kTowerRanks ? &G::activityshilianta.value
                               : nullptr;
}

int getCostOrderNum() { return countIn(G::g_activityOrderConsume.value); }
// Tier 2 is bit 18. Tiers from 16 on fall outside the word and read as not claimed.
bool isGetOrderActivityReward(size_t tier) { return hasBit(G::g_activityOrderConsume.value, kFirstOrderBit + tier); }

std::vector<RewardRow> guildRewards(int tier, size_t row) {
  std::vector<RewardRow> rewards;
  const auto rows = G::g_cropsRewardInfo.find(tier);
  // An unknown tier or a row past its end gives an empty list, so callers may pass an index
  // straight from the server.
  if (rows == G::g_cropsRewardInfo.end() || row >= rows->second.size()) return rewards;
  for (const auto& [type, amount] : rows->second[row]) rewards.push_back(lookedUp(config::toInt(type), amount));
  return rewards;
}

}  // namespace

// The type's two label texts go before and after the number; a type without labels shows the bare
// number.
std::string activityContentScroll::titleOf(int threshold) const {
  const auto keys = G::activityLable.find(activityType);
  if (keys == G::activityLable.end()) return std::to_string(threshold);
  return Text(keys->second[0].c_str()).str() + std::to_string(threshold) + Text(keys->second[1].c_str()).str();
}

std::vector<RewardRow> activityContentScroll::rewardsAt(i64 threshold) const {
  // These two types show a count worked out by shownCount from the reward and the city's level.
  // The others keep the count that the look-up gives.
  const bool ownCounts = activityType == kSpendingExt || activityType == kOrdersSpent;
  std::vector<RewardRow> rows;
  for (const Reward& reward : content_.rewardsAt(threshold)) {
    RewardRow row = lookedUp(reward.type, reward.id);
    if (ownCounts && reward.count != 0) row.count = std::to_string(shownCount(reward, Show::Rank, player::cityLevel()));
    if (row) rows.push_back(std::move(row));
  }
  return rows;
}

void activityContentScroll::toastRewardsAt(i64 threshold) {
  for (const RewardRow& reward : rewardsAt(threshold)) toastOnPage(gameText("festival.draw") + reward.text());
}

// The value goes with the claim button, and its meaning depends on the list: an index for targets,
// a rank for ranks, the threshold itself for gold and orders spent.
void activityContentScroll::addTier(int threshold, Claim state, i64 value) {
  Node* row = addRow();
  addTitle(row, titleOf(threshold));
  addIcons(row, rewardsAt(threshold));
  addClaim(row, state, value);
}

// ---- Targets, login days and ranks.

void activityContentScroll::targetView() {
  const u32 status = *statusWordOf(activityType);
  const int targets = content_.thresholds.size();
  for (int i = 0; i < targets; ++i) {
    const bool claimed = hasBit(status, kFirstTargetBit + i);
    // The low byte is how many targets are reached, so it is compared with the index and not with
    // the threshold. With 5 targets and status 0x0103, row 0 is claimed and hidden, rows 1 and 2
    // are ready, and rows 3 and 4 lie ahead.
    if (i >= countIn(status)) {
      // Claimed targets drop out of the list except the last one, which stays as Taken so that a
      // finished list still has a row.
      addTargetAhead(content_.thresholds[i]);
    } else if (!claimed || i == targets - 1) {
      addTier(content_.thresholds[i], claimed ? Claim::Taken : Claim::Ready, i);
    }
  }
}

void activityContentScroll::addTargetAhead(int threshold) {
  Node* row = addRow();
  addTitle(row, titleOf(threshold));
  addClaim(row, Claim::Ahead, 0);
  const auto rewards = rewardsAt(threshold);
  // Rewards beyond kMostIcons are not drawn, as iconPlace is asked only for places below that
  // limit.
  for (size_t i = 0; i < std::min(rewards.size(), kMostIcons); ++i) {
    row->add(bareIcon(rewards[i], 50), iconPlace(i));
    label(row, rewards[i].count, iconPlace(i), 13, kGold);
    label(row, rewards[i].name, iconPlace(i) - Vec{0, 15}, 13, kGold);
  }
}

void activityContentScroll::loginDayView() {
  const u32 status = *statusWordOf(kLoginDays);
  for (size_t i = 0; i < content_.thresholds.size(); ++i) {
    // The claimed bit goes by the row's place in the list, while the test of days below goes by
    // the day number. For a first row of day 3, the bit is 8 but the count must reach 3.
    if (hasBit(status, kFirstTargetBit + i)) continue;
    const int day = content_.thresholds[i];
    Node* row = addRow();
    addTitle(row, titleOf(day));
    if (countIn(status) >= day) {
      addClaim(row, Claim::Ready, day);
    } else {
      label(row, "allactivity.jinxingzhong", kButtonAt, 16, kCream);
    }

    std::vector<RewardData> gifts;
    for (const Reward& reward : content_.rewardsAt(day)) {
      const u32 type = reward.type, value = reward.id;
      // For a thing, value is an id and the count is 1. For anything else value is the amount, so
      // it moves to the count and the id becomes 0. summedRewards can then merge entries: amounts
      // 100 and 50 of one type become 150, and the same thing twice becomes a count of 2.
      gifts.push_back(lookedUp(type, value).thing ? RewardData{type, value, 1} : RewardData{type, 0, value});
    }
    std::vector<RewardRow> merged;
    for (const RewardData& gift : summedRewards(gifts)) merged.push_back(lookedUp(gift));
    addIcons(row, merged);
  }
}

void activityContentScroll::rankView() {
  int rank = 0;
  for (int threshold : content_.thresholds) {
    // Ranks count from 1 to match the server's value, where 0 means no rank; that 0 therefore
    // makes no row claimable.
    ++rank;
    addTier(threshold, rank == *claimableRankOf(activityType) ? Claim::Ready : Claim::None, rank);
  }
}

void activityContentScroll::rewardListener(float) {
  if (!take<Protocol::Packet_S2C_ActivityRewardInfo>(this)) return;
  const int type = G::activityRewardInfo.type;
  // Login days and ranks are answered counting from 1, targets from 0. An answer of 3 means
  // thresholds[2] for a rank but thresholds[3] for a target.
  const bool countsFromOne = type == kLoginDays || claimableRankOf(type);
  // The arithmetic is done in i64 so that an answer of 0 becomes -1, which the range check below
  // rejects, rather than wrapping to a huge index.
  const i64 index = i64{G::activityRewardInfo.value} - countsFromOne;
  if (type == activityType && index >= 0 && index < std::ssize(content_.thresholds))
    toastRewardsAt(content_.thresholds[index]);
  // Runs for every answer taken, even when its type is not the page's and nothing was toasted.
  schedule(&activityContentScroll::removeLastLayer);
}

// ---- Gold and orders spent.

void activityContentScroll::spendingView() {
  const auto& spent = G::g_activityLoadConsumeReward;
  // Two passes over the same thresholds put the unclaimed tiers first and the claimed ones after
  // them, each group in the order of the list.
  for (bool claimedOnes : {false, true}) {
    for (size_t i = 0; i < content_.thresholds.size(); ++i) {
      const int threshold = content_.thresholds[i];
      const auto* known = findBy(spent.tiers, &Protocol::ConsumeRewardTier::goldenCoins, u32(threshold));
      const bool claimed = known && known->getState == 1;
      if (claimed != claimedOnes) continue;
      // A tier the server has not listed stays Ahead, however much has been spent.
      const bool reached = known && i64{spent.costCoins} >= threshold;
      addTier(threshold, !reached ? Claim::Ahead : claimed ? Claim::Taken : Claim::Ready, threshold);
    }
  }
}

void activityContentScroll::waitGetConsumeReward(float) {
  // The answer is taken before its result is read; any result but 1 leaves the button and the
  // state as they were.
  if (!take<Protocol::Packet_S2C_GetConsumeRewardReply>(this) || G::g_getConsumeRewardReply.result != 1) return;
  const u32 threshold = G::g_getConsumeRewardReply.value;
  // Noted in the shared state as well as on the button, so that the next spendingView puts this
  // tier among the claimed ones.
  if (auto* tier = findBy(G::g_activityLoadConsumeReward.tiers, &Protocol::ConsumeRewardTier::goldenCoins, threshold))
    tier->getState = 1;
  markClaimed();
  toastRewardsAt(threshold);
}

void activityContentScroll::ordersView() {
  for (size_t i = 0; i < content_.thresholds.size(); ++i) {
    const int threshold = content_.thresholds[i];
    const Claim reached = isGetOrderActivityReward(i) ? Claim::Taken : Claim::Ready;
    // The count of orders comes from the low byte and so can't exceed 255. With thresholds 10 and
    // 20 and 12 orders spent, the first is Ready or Taken and the second Ahead.
    addTier(threshold, getCostOrderNum() >= threshold ? reached : Claim::Ahead, threshold);
  }
}

void activityContentScroll::waitGetConsumeOrderReward(float) {
  if (!take<Protocol::Packet_S2C_ActivityConsumeOrderReward>(this)) return;
  const auto& answer = G::g_activityConsumeOrderReward;
  const auto& tiers = content_.thresholds;
  const auto tier = std::find(tiers.begin(), tiers.end(), int(answer.threshold));
  // The answer names only a threshold; whether the tier was really drawn is read from its bit in
  // the status word, which must be set by now.
  if (!isGetOrderActivityReward(tier == tiers.end() ? 0 : tier - tiers.begin())) return;
  markClaimed();
  toastRewardsAt(answer.threshold);
}

// ---- Smelting.

void activityContentScroll::smeltingView() {
  const auto& progress = G::s_smeltInfo1;
  for (size_t i = 0; i < content_.thresholds.size(); ++i) {
    const int threshold = content_.thresholds[i];
    Node* row = addRow();
    addTitle(row, gameText("allactivity.smelting1", threshold));
    // The reward's id is the amount to show here, so no look-up is needed.
    for (const Reward& reward : content_.rewardsAt(threshold))
      label(row, gameText("allactivity.smelting2", reward.id), kRow.centre() - Vec{16, 0}, 16, {255, 255, 0});
    // Only the low kSmeltingBits bits of claimed are read as claim marks, the same bound that
    // waitGetSmeltReward keeps when it sets them.
    const Claim reached = i < kSmeltingBits && hasBit(progress.claimed, i) ? Claim::Taken : Claim::Ready;
    addClaim(row, i64{progress.smelted} >= threshold ? reached : Claim::Ahead, threshold);
  }
}

void activityContentScroll::waitGetSmeltReward(float) {
  if (!take<Protocol::Packet_S2C_SmeltDrawReward>(this)) return;
  markClaimed();
  // He may come back to the page before the server tells of his smelting again.
  const auto& tiers = content_.thresholds;
  // For a value not in the list this is tiers.size(), which the next test turns away, so no stray
  // bit is set. The third threshold gives 1 << 2.
  const auto tier = std::find(tiers.begin(), tiers.end(), int(G::s_smeltDrawReward.value)) - tiers.begin();
  if (tier < std::min<i64>(tiers.size(), kSmeltingBits)) G::s_smeltInfo1.claimed |= 1 << tier;
  for (const Reward& reward : content_.rewardsAt(G::s_smeltDrawReward.value))
    toastOnPage(gameText("allactivity.smelting4", reward.id));
}

// ---- The guild.

void activityContentScroll::guildView() {
  constexpr int kMember = 2;
  // The queue has to be tested here because front() below needs at least one entry.
  if (player::guildState() != kMember || G::g_cropsRewardInfoQueue.empty()) return;
  // Kept in a member because waitGetCropsRewardsPos later looks up its rewards by the same tier.
  // Before any tier is reached, the first in the queue is shown.
  guildTierKey = reachedGuildTier().value_or(G::g_cropsRewardInfoQueue.front());
  for (size_t i = 0; i < G::g_cropsRewardInfo[guildTierKey].size(); ++i) {
    Node* row = addRow();
    addTitle(row, gameText("allactivity.cropsactivity.text" + std::to_string(i + 1)));
    addIcons(row, guildRewards(guildTierKey, i));
    // The status is the index of the one row that can be claimed; the rest show None, whether they
    // lie before or after it.
    addClaim(row, i == G::g_cropsReardStatus.status ? Claim::Ready : Claim::None, i);
  }
}

void activityContentScroll::waitGetCropsRewards(float) {
  if (take<Protocol::Packet_S2C_CropsRewardStatus>(this)) schedule(&activityContentScroll::removeLastLayer);
}

void activityContentScroll::waitGetCropsRewardsPos(float) {
  if (!take<Protocol::Packet_S2C_CropsRewardGet>(this)) return;
  // Relies on guildView having set guildTierKey. An index beyond the tier's rows gives an empty
  // list and so no toast.
  for (const RewardRow& reward : guildRewards(guildTierKey, G::g_cropsRewardGet.index)) {
    if (reward) toast(gameText("allactivity.cropsactivity.reward.alert", "", reward.name, reward.count), kToastGreen);
  }
}

}  // namespace activity
