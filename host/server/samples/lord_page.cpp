// The lord's own page: talents, titles, portraits, rankings and gift codes.

#include "config/lookups/master_lookups.h"
#include "host/server/samples/items_equip.h"
#include "host/server/samples/looks.h"
#include "host/server/samples/talents.h"
#include "lord/talents/tactic_prices.h"
#include "protocol/account.h"
#include "protocol/master.h"
#include "protocol/ranking.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"
#include "state/lord_level.h"

namespace {

constexpr int kResetPrice = 100;
constexpr u32 kBattleExperience = 50;
constexpr u8 kStrategyPage = 5;
enum RankingKind : u8 { kByLevel = 1, kByPower = 2, kByPrestige = 4 };

struct Master {
  Master() { talents.openPages = kStrategyPage; }

  Packet_S2C_LoadMasterInfo talents;
  std::vector<u32> boughtHeads{101};
  u32 title = 2, tactic = 0;
  bool giftTaken = false;  // by a code
};

u16 priceOf(u8 page, u16 key, int points) {
  constexpr u16 kDearTalent = 36;  // from its 51st point on
  if (page != kStrategyPage) return key == kDearTalent && points >= 50 ? 2 : 1;
  return lord::costOfNextLevel(MasterLookups::getMasterInfoById(page).children("Skill").byIdent(key), points);
}

void addPoint(Reply& reply, u8 page, u16 key) {
  if (page < 1 || page > kStrategyPage) return;
  auto& talents = reply.kept<Master>().talents;
  auto skill = std::find_if(talents.skills.begin(), talents.skills.end(), [&](const MasterSkillInfo& each) {
    return each.skillKind == page && each.skillType == key;
  });
  if (skill == talents.skills.end()) skill = talents.skills.insert(skill, {page, key, 0});
  u16& left = talents.pointsLeft(page);
  left -= std::min(left, priceOf(page, key, skill->skillCount));
  reply.answer<Packet_S2C_AllocMasterSkill>(page, key, ++skill->skillCount, left);
}

void tellExperience(Reply& reply) {
  reply.answer<Packet_S2C_LoadMasterExp>(reply.lord.level, reply.kept<Master>().talents.exp);
}

// Each level brings a point for every page, but tactics are rarer.
void learn(Reply& reply, u32 experience) {
  auto& talents = reply.kept<Master>().talents;
  talents.exp += experience;
  for (u32 needed; talents.exp >= (needed = lordLevelExperience(reply.lord.level)); ++reply.lord.level) {
    talents.exp -= needed;
    for (int page = 1; page < kStrategyPage; ++page) ++talents.pointsLeft(page);
    if ((reply.lord.level + 1) % lord::kLevelsPerTacticPoint == 0) ++talents.pointsLeft(kStrategyPage);
  }
  tellExperience(reply);
}

void tellChestHeads(Reply& reply) {
  reply.answer<Packet_S2C_MasterHeadpicChestList>(list32(reply.kept<OwnedLooks>().heads));
}

}  // namespace

int pointsIn(Lord& lord, Talent talent) {
  for (const MasterSkillInfo& skill : lord.kept<Master>().talents.skills) {
    if (skill.skillKind != kStrategyPage && skill.skillType == u16(talent)) return skill.skillCount;
  }
  return 0;
}

VETERAN {
  auto& talents = lord.kept<Master>().talents;
  talents.infoValue = 3;
  talents.exp = 640;
  for (int page = 1; page <= kStrategyPage; ++page) talents.pointsLeft(page) = 6;
  talents.skills = {{1, 31, 12}, {1, 32, 5}, {2, 11, 8}, {3, u16(Talent::Levy), 4}, {kStrategyPage, 1, 1}};
}

SAMPLE(Packet_C2S_MasterLoadAllInfo) {
  auto& talents = reply.kept<Master>().talents;
  talents.level = reply.lord.level;
  reply(request, talents);
}

SAMPLE(Packet_C2S_MasterLoadExp) { tellExperience(reply); }
SAMPLE(Packet_C2S_RequestBattle_PVE) { learn(reply, kBattleExperience); }

SAMPLE(Packet_C2S_AllocMasterSkill) {
  addPoint(reply, request.pageId, request.talentKey);
  tellSoldiers(reply);
}
SAMPLE(Packet_C2S_MasterAllocTaolue) { addPoint(reply, kStrategyPage, request.talentId); }
SAMPLE(Packet_C2S_MasterSelectTaolueSkill) { reply(request, reply.kept<Master>().tactic = request.talentId); }
SAMPLE(Packet_C2S_MasterLoadOtherSkill) { reply(Packet_S2C_LoadMasterOtherSkill()); }

SAMPLE(Packet_C2S_ResetMasterSkill) {
  if (request.pageId < 1 || request.pageId > kStrategyPage) return;
  reply.pay(kGold, kResetPrice);
  auto& talents = reply.kept<Master>().talents;
  for (MasterSkillInfo& skill : talents.skills) {
    if (skill.skillKind != request.pageId) continue;
    for (; skill.skillCount > 0; --skill.skillCount)
      talents.pointsLeft(request.pageId) += priceOf(request.pageId, skill.skillType, skill.skillCount - 1);
  }
  tellSoldiers(reply);
  reply.answer<Packet_S2C_ResetSkill>(request.pageId, talents.pointsLeft(request.pageId));
}

SAMPLE(Packet_C2S_MasterTitleInfo) {
  reply.lord.isVeteran ? reply(request, reply.kept<Master>().title, u32{2}, u32{1}, u32{7})
                       : reply(Packet_S2C_MasterTitleInfo());
}
SAMPLE(Packet_C2S_MasterTitleSelect) { reply.kept<Master>().title = request.titleKind; }

SAMPLE(Packet_C2S_AskChestMasterHeadList) { tellChestHeads(reply); }
SAMPLE(Packet_C2S_SetMasterHeadPortrait) {
  reply.lord.head = {request.portraitType, request.portraitId};
  reply(request, request.portraitType, request.portraitId);
}

AT_EVERY_LOGIN {
  const Master& master = reply.kept<Master>();
  if (master.tactic) reply.answer<Packet_S2C_MasterSelectTaolueSkill>(master.tactic);
  if (reply.lord.head[1]) reply.answer<Packet_S2C_SendMasterImg>(reply.lord.head);
}

SAMPLE(Packet_C2S_MasterLoadHeadPortrait) {
  std::vector<u16> unlockedTypes{3, 4};
  reply.answer<Packet_S2C_LoadMasterHeadPortrait>(list16(unlockedTypes));
  reply.answer<Packet_S2C_MasterImgBuyList>(list32(reply.kept<Master>().boughtHeads));
  tellChestHeads(reply);
  reply(Packet_S2C_MasterExtraGeneralSkinList());
}

SAMPLE(Packet_C2S_MasterBuyHeadPortrait) {
  reply.pay(kGold, MasterLookups::getMasterHeadById(request.portraitIdent).integer("cost"));
  reply.kept<Master>().boughtHeads.push_back(request.portraitIdent);
  reply(request, request.portraitIdent);
}

SAMPLE(Packet_C2S_LoadRankInfo) {
  constexpr u32 kRivals = 44, kAPage = 20;
  constexpr std::array kStyles{"江东", "西凉", "河北", "荆襄", "巴蜀", "辽东", "中原", "塞北", "淮南"};
  constexpr std::array kNames{"猛虎", "卧龙", "飞将", "游侠", "霸王"};
  const Lord::Profile own = reply.lord.profile();
  const auto [value, step] = request.kind == kByLevel      ? std::pair<u32, u32>(own.level, 5)
                             : request.kind == kByPower    ? std::pair<u32, u32>(own.power, 80)
                             : request.kind == kByPrestige ? std::pair<u32, u32>(own.prestige, 9'500)
                                                           : std::pair<u32, u32>(reply.lord.isVeteran ? 12 : 0, 1);
  std::vector<RankEntry> ranking;
  for (u32 i = 0; i < kRivals; ++i) {
    const std::string name = std::string(kStyles[i % kStyles.size()]) + kNames[i % kNames.size()];
    ranking.push_back({name, i % 3 + 1, (kRivals + 4 - i) * step});
  }
  const auto place =
      std::find_if(ranking.begin(), ranking.end(), [own = value](auto& rival) { return rival.value <= own; });
  const u32 rank = place - ranking.begin() + 1;
  ranking.insert(place, {own.name, own.country, value});

  Packet_S2C_LoadRankInfo page;
  page.type = request.kind;
  page.total = ranking.size();
  for (size_t i = (request.page - 1) * kAPage; i < std::min<size_t>(request.page * kAPage, ranking.size()); ++i)
    page.entries.push_back(ranking[i]);
  reply(page);
  reply.answer<Packet_S2C_RankSelfInfo>(rank, value);
}

SAMPLE(Packet_C2S_ExternalAccountGiftPay) {
  constexpr u8 kNoCode = 1, kHasHadIt = 3;
  Packet_S2C_ExternalAccountGiftPay gift;
  gift.result = request.code.empty() ? kNoCode : std::exchange(reply.kept<Master>().giftTaken, true) ? kHasHadIt : 0;
  if (gift.result == 0) {
    reply.lord.character.gold += gift.amounts[0] = 200;
    reply.lord.character.silver += gift.amounts[1] = 50'000;
  }
  reply(gift);
}

WEB_SAMPLE("/restnew/getPhoneCode/") { return R"({"status": 0, "data": {"smsid": 7001}})"; }
WEB_SAMPLE("/restnew/bindPhone/") { return R"({"status": 0})"; }
