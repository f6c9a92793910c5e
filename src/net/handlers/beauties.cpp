#include "protocol/beauties.h"

#include "config/fight_power.h"
#include "config/lookups/beauty_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/requests/family.h"
#include "state/find_marks.h"
#include "state/globel_value.h"
#include "state/wearer.h"

namespace Handlers {

namespace {

// A beauty with her "iconType", which is looked up once and not for each comparison.
using RankedBeauty = std::pair<int, BosomFriendInfo>;

bool compare_bosom(const RankedBeauty& a, const RankedBeauty& b) {
  return std::tie(a.first, a.second.favour) > std::tie(b.first, b.second.favour);
}

void sortBeauties(std::vector<BosomFriendInfo>& beauties) {
  std::vector<RankedBeauty> ranked;
  for (const auto& beauty : beauties) {
    ranked.emplace_back(BeautyLookups::getGirlProperty(std::to_string(beauty.npcId)).integer("iconType"), beauty);
  }
  std::stable_sort(ranked.begin(), ranked.end(), compare_bosom);
  std::transform(ranked.begin(), ranked.end(), beauties.begin(), [](const auto& entry) { return entry.second; });
}

}  // namespace

KEEP_THEN(bosom_friend_info, bosomFriendInfo) {
  for (const auto& beauty : m.friends) GlobelValue::s_NpcIdAndHappyLv[beauty.npcId] = beauty.happyLv;
  markFound(Found::Beauties);
  sortBeauties(m.friends);
  addPower(FightPower::bosomFriendAboutForce());
}

KEEP_THEN(bosom_personal_info, bosomFriendPersonalInfo) {
  GlobelValue::s_NpcIdAndHappyLv[m.npcId] = m.happyLv;
  GlobelValue::s_idBosomFriendPersonalInfo[m.npcId] = m;
  GlobelValue::s_refreshFriendPersonalInfo = true;
  if (m.npcId == GlobelValue::bosomFriendSysInfo.wifeId) addPower(FightPower::wifeAboutForce());
}

KEEP_THEN(bosom_friend_famous_info, bosomFriendFamousInfo) {
  for (const auto& gift : m.famous) logDebug("famousId=%d,count=%d", gift.famousId, gift.count);
}

KEEP_THEN(bosom_friend_talk, bosomFriendTalk) {
  constexpr u32 kLastTalkWithoutGifts = 2;
  i32& level = GlobelValue::s_NpcIdAndHappyLv[m.npcId];
  GlobelValue::s_happyLevelUp = level < i64(m.happyLv);
  level = m.happyLv;
  if (m.talkType <= kLastTalkWithoutGifts) return;
  for (auto& gift : GlobelValue::s_bosomFriendRedFamousInfo.famous) {
    if (gift.famousId == m.famousId) gift.count -= std::min(gift.count, m.cost);
  }
}

// Whoever has been talked to goes, and every talk counts towards the fee of the next.
KEEP_THEN(bosom_friend_npc_reward, bosomFriendNpcReward) {
  auto& search = GlobelValue::bosomFriendInfo;
  if (const auto gone = std::ranges::find(search.found, m.personId); gone != search.found.end())
    search.found.erase(gone);
  ++search.talksUsed;
}

// She has joined the intimates or left them: their list and her level tell.
KEEP_THEN(bosom_famous_deal_with, bosomFriendDearWith) {
  Packet_C2S_BosomFriendNpcInfo().send();
  Packet_C2S_BosomFriendInfo().send();
}

KEEP_THEN(bosom_friend_marry, bosomFriendMarry) {
  if (m.result) GlobelValue::bosomFriendSysInfo.wifeId = m.wifeId;
}

KEEP(bosom_friend_marry_promise, bosomFriendMarryPromise)
KEEP(bosom_friend_bind_general, s_bosomFriendBindGeneral)
KEEP(bosom_friend_bind_general_num, s_bosomFriendBindGeneralNum)
KEEP(bosom_friend_red_famous_info, s_bosomFriendRedFamousInfo)
KEEP(bosom_friend_set_welcome, s_bosomFriendSetWelcome)
KEEP(bosom_friend_send_welcome, s_bosomFriendSendWelcome)
FLAG(Packet_S2C_BosomFriendPregnancy::kId, bosom_friend_pregnancy)

ON(bosom_friend_divorce, Packet_S2C_BosomFriendDivorce) {
  GlobelValue::g_idAndExp[std::to_string(std::exchange(GlobelValue::bosomFriendSysInfo.wifeId, 0))] = 0;
  addPower(FightPower::wifeAboutForce());
}

ON(bosom_friend_sys_info, Packet_S2C_BosomFriendSysInfo) {
  auto& stored = GlobelValue::bosomFriendSysInfo;
  if (stored.cmdId == cmd && stored.childMark != m.childMark) GlobelValue::isHasNewChild = 1;
  stored = m;
  stored.cmdId = cmd;  // tells a record that has come from an empty one
}

KEEP_THEN(bosom_friend_npc_info, bosomFriendNpcInfo) {
  for (const auto& item : TextTools::mySplit(m.levels, ';')) {
    const auto idAndValue = TextTools::mySplit(item, ',');
    if (idAndValue.size() < 2) continue;
    const int value = config::toInt(idAndValue[1]);
    GlobelValue::g_idAndLel[idAndValue[0]] = value & 0xFF;
    GlobelValue::g_idAndExp[idAndValue[0]] = value >> 8;
  }
}

KEEP_THEN(bosom_friend_wife_reset, s_bosomFriendWifeReset) {
  constexpr int kLevelAfterReset = 15;
  const std::string wife = std::to_string(std::exchange(GlobelValue::bosomFriendSysInfo.wifeId, 0));
  GlobelValue::g_idAndLel[wife] = kLevelAfterReset;
  GlobelValue::g_idAndExp[wife] = 0;
  addPower(FightPower::marryAboutForce());
}

}  // namespace Handlers
