// Gifts for generals who have gone through the epiphany.

#include "activity/list/reward_list.h"
#include "config/lookups/store_lookups.h"
#include "protocol/activity_schedule.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace activity {
namespace {

using namespace Protocol;
using G = GlobelValue;

// From {"6": [{"id": 101}], "1": [500, 2], "2": 10}.
std::vector<RewardRow> giftsIn(const Json::Value& byType) {
  std::vector<RewardRow> gifts;
  if (!byType.isObject()) return gifts;
  for (const std::string& key : byType.getMemberNames()) {
    const int type = config::toInt(key);
    const Json::Value& value = byType[key];
    if (type == kItemReward) {
      for (const Json::Value& item : listIn(value)) gifts.push_back(lookedUp(type, jsonInt(item, "id")));
      continue;
    }
    const i64 amount = intIn(value.isArray() ? value[0] : value), factor = intIn(listIn(value)[1]);
    gifts.push_back(lookedUp(type, std::clamp<i64>(factor ? amount * factor : amount, 0, INT32_MAX)));
  }
  std::erase_if(gifts, [](const RewardRow& gift) { return !gift; });
  return gifts;
}

bool giftWaits(u32 generalId) {
  const auto* entry = findBy(G::s_loadEpiphanyInfo.entries, &EpiphanyEntry::ident, generalId);
  return entry && entry->state == 1;
}

bool servesOrWaits(u32 generalId) {
  const auto isHe = [&](const SGeneralInfo* general) { return general && general->generalId == generalId; };
  return holds(G::recruitGeneralList, generalId) || std::any_of(G::generalList.begin(), G::generalList.end(), isHe);
}

void addPortrait(Node* row, XmlRecord general) {
  if (!general) return;
  row->add(bareIcon({.picture = "Image/" + general.text("icon")}, 50), {50, 40});
  label(row, general.text("name"), {50, 10}, 14, qualityColour(general.integer("qualityType")));
}

void addStrip(Node* row, const std::vector<RewardRow>& gifts) {
  constexpr Size kStrip{220, 60};
  constexpr float kPitch = 55;
  Node* strip = ScrollViewControl::scrollLayerCreate(row, kStrip,
                                                     {std::max(kStrip.width, kPitch * gifts.size() - 5), kStrip.height},
                                                     {125, 2}, ScrollView::kHorizontal);
  float x = 25;
  for (const RewardRow& gift : gifts) {
    Node* icon = strip->add(bareIcon(gift, 50), {x, kStrip.height / 2});
    label(icon, gift.name, {25, 6}, 11);
    label(icon, gift.count, {25, 18}, 11);
    x += kPitch;
  }
}

}  // namespace

void activityContentScroll::loadEpiphany() {
  ask(this, Packet_C2S_LOAD_EPIPHANY_INFO(), &activityContentScroll::waitDunWuRewardInfo);
}

void activityContentScroll::waitDunWuRewardInfo(float) {
  if (!take<Packet_S2C_LoadEpiphanyInfo>(this)) return;
  if (!G::isloadGenerals) Packet_C2S_AllGeneralInfo().send();
  if (!G::isloadRecruitGenerals) Packet_C2S_GetRecruitGeneral_Ids().send();
  schedule(&activityContentScroll::waitAllGeneralInfo);
  waitAllGeneralInfo(0);
}

void activityContentScroll::waitAllGeneralInfo(float) {
  if (!G::isloadGenerals || !G::isloadRecruitGenerals) return;
  unschedule(&activityContentScroll::waitAllGeneralInfo);
  dunwuView();
}

void activityContentScroll::dunwuView() {
  if (const Json::Value root = parseJson(G::s_epiphqnyInfo.content); root.isObject()) {
    for (const std::string& id : root.getMemberNames()) epiphanyRewards[config::toInt(id)] = giftsIn(root[id]);
  }
  for (const auto& [id, gifts] : epiphanyRewards) {
    Node* row = addRow();
    addPortrait(row, StoreLookups::getGeneralInfo(id));
    addStrip(row, gifts);
    addClaim(row, !giftWaits(id) ? Claim::Taken : servesOrWaits(id) ? Claim::Ready : Claim::Locked, id);
  }
  fitToRows();
}

void activityContentScroll::getDunWuReward(float) {
  if (!take<Packet_S2C_GetEpiphanyReward>(this)) return;
  markClaimed();
  for (const RewardRow& gift : epiphanyRewards[G::s_getEpiphanyReward.value])
    toast(gameText("dialog.supperFirstRecharge.text9", gift.name, gift.count), kToastGreen);
}

}  // namespace activity
