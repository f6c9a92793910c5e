// The lord's own page: talents, titles, portraits, rankings and gift codes.

#include "config/lookups/master_lookups.h"
#include "host/server/sample.h"
#include "protocol/account.h"
#include "protocol/master.h"
#include "protocol/ranking.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"

namespace {

constexpr int kGold = 2, kResetPrice = 100;
constexpr u8 kStrategyPage = 5;

struct Master {
  Master() {
    talents.infoValue = 3;
    talents.exp = 640;
    talents.openPages = 5;
    for (int page = 1; page <= 5; ++page) talents.pointsLeft(page) = 6;
    talents.skills = {{1, 31, 12}, {1, 32, 5}, {2, 11, 8}, {3, 21, 4}, {kStrategyPage, 1, 1}};
  }

  Packet_S2C_LoadMasterInfo talents;
  std::vector<u32> boughtHeads{101};
  u32 title = 2, tactic = 0;
  std::array<u16, 2> head{};  // kind and id
};

void addPoint(Reply& reply, u8 page, u16 key) {
  if (page < 1 || page > kStrategyPage) return;
  auto& talents = reply.kept<Master>().talents;
  auto skill = std::find_if(talents.skills.begin(), talents.skills.end(), [&](const MasterSkillInfo& each) {
    return each.skillKind == page && each.skillType == key;
  });
  if (skill == talents.skills.end()) skill = talents.skills.insert(skill, {page, key, 0});
  u16& left = talents.pointsLeft(page);
  left -= left > 0;
  reply.answer<Packet_S2C_AllocMasterSkill>(page, key, ++skill->skillCount, left);
}

void tellChestHeads(Reply& reply) {
  std::vector<u32> heads{27};
  reply.answer<Packet_S2C_MasterHeadpicChestList>(list32(heads));
}

}  // namespace

SAMPLE(Packet_C2S_MasterLoadAllInfo) {
  auto& talents = reply.kept<Master>().talents;
  talents.level = reply.lord.level;
  reply(request, reply.lord.isVeteran ? talents : Packet_S2C_LoadMasterInfo());
}

SAMPLE(Packet_C2S_AllocMasterSkill) { addPoint(reply, request.pageId, request.talentKey); }
SAMPLE(Packet_C2S_MasterAllocTaolue) { addPoint(reply, kStrategyPage, request.talentId); }
SAMPLE(Packet_C2S_MasterSelectTaolueSkill) { reply(request, reply.kept<Master>().tactic = request.talentId); }
SAMPLE(Packet_C2S_MasterLoadOtherSkill) { reply(Packet_S2C_LoadMasterOtherSkill()); }

SAMPLE(Packet_C2S_ResetMasterSkill) {
  if (request.pageId < 1 || request.pageId > kStrategyPage) return;
  reply.pay(kGold, kResetPrice);
  auto& talents = reply.kept<Master>().talents;
  for (MasterSkillInfo& skill : talents.skills) {
    if (skill.skillKind == request.pageId) talents.pointsLeft(request.pageId) += std::exchange(skill.skillCount, 0);
  }
  reply.answer<Packet_S2C_ResetSkill>(request.pageId, talents.pointsLeft(request.pageId));
}

SAMPLE(Packet_C2S_MasterTitleInfo) { reply(request, reply.kept<Master>().title, u32{2}, u32{1}, u32{7}); }
SAMPLE(Packet_C2S_MasterTitleSelect) { reply.kept<Master>().title = request.titleKind; }

SAMPLE(Packet_C2S_AskChestMasterHeadList) { tellChestHeads(reply); }
SAMPLE(Packet_C2S_SetMasterHeadPortrait) {
  reply.kept<Master>().head = {request.portraitType, request.portraitId};
  reply(request, request.portraitType, request.portraitId);
}

AT_EVERY_LOGIN {
  const Master& master = reply.kept<Master>();
  if (master.tactic) reply.answer<Packet_S2C_MasterSelectTaolueSkill>(master.tactic);
  if (master.head[1]) reply.answer<Packet_S2C_SendMasterImg>(master.head);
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
  constexpr u32 kRanked = 45, kAPage = 20, kOwnRank = 7;
  constexpr std::array kStyles{"江东", "西凉", "河北", "荆襄", "巴蜀", "辽东", "中原", "塞北", "淮南"};
  constexpr std::array kNames{"猛虎", "卧龙", "飞将", "游侠", "霸王"};
  const u32 step = request.kind == 2 ? 9'000 : request.kind == 4 ? 3'000 : 1;
  const auto valueAt = [&](u32 rank) { return (reply.lord.cityLevel() + kOwnRank - rank) * step; };
  Packet_S2C_LoadRankInfo page;
  page.type = request.kind;
  page.total = kRanked;
  for (u32 rank = (request.page - 1) * kAPage + 1; rank <= kRanked && page.entries.size() < kAPage; ++rank) {
    const std::string name = std::string(kStyles[rank % kStyles.size()]) + kNames[rank % kNames.size()];
    page.entries.push_back({rank == kOwnRank ? reply.lord.name : name, rank % 3 + 1, valueAt(rank)});
  }
  reply(page);
  reply.answer<Packet_S2C_RankSelfInfo>(kOwnRank, valueAt(kOwnRank));
}

SAMPLE(Packet_C2S_ExternalAccountGiftPay) {
  Packet_S2C_ExternalAccountGiftPay gift;
  gift.result = request.code.empty();
  if (gift.result == 0) {
    reply.lord.character.gold += gift.amounts[0] = 200;
    reply.lord.character.silver += gift.amounts[1] = 50'000;
  }
  reply(gift);
}

WEB_SAMPLE("/restnew/getPhoneCode/") { return R"({"status": 0, "data": {"smsid": 7001}})"; }
WEB_SAMPLE("/restnew/bindPhone/") { return R"({"status": 0})"; }
