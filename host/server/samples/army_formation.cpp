// Formations of generals and of beauties, and the beauties' bindings.

#include "config/lookups/store_lookups.h"
#include "host/server/samples/family_home.h"
#include "host/server/samples/generals_recruit.h"
#include "protocol/requests/family.h"
#include "protocol/requests/formations.h"
#include "state/containers.h"

namespace {

constexpr u32 kNobody = 0xFFFFFFFF;
constexpr size_t kBeauties = 4;
constexpr u8 kOffTheField = 255, kRefused = 1;

struct Beauties {
  std::map<u32, std::vector<FormationMember>> seated{{1, {{2, 1}, {4, 2}}}};  // by formation
  Packet_S2C_BosomFriendBindGeneral bindings = threeRows();
  u32 rowsBought = 0;

  static Packet_S2C_BosomFriendBindGeneral threeRows() {
    Packet_S2C_BosomFriendBindGeneral rows;
    rows.binds = {{2, 1}, {3, 0}, {0, 0}};
    return rows;
  }
};

// Without those who are no longer with him.
Beauties& beautiesOf(Reply& reply) {
  Beauties& beauties = reply.kept<Beauties>();
  const auto hasLeft = [&](u32 id) { return !holds(reply.kept<Home>().intimates, id); };
  for (auto& [formation, members] : beauties.seated)
    std::erase_if(members, [&](const FormationMember& member) { return hasLeft(member.generalId); });
  for (BosomFriendBind& bind : beauties.bindings.binds) {
    bind.generalId = presentNumber(reply.lord, bind.generalId);
    if (bind.generalId == 0 || hasLeft(bind.beautyId)) bind.beautyId = 0;
  }
  return beauties;
}

void tellSeating(Reply& reply, u32 formationId, std::vector<FormationMember> members) {
  Packet_S2C_BosomFriendBattle answer;
  answer.formationId = formationId;
  answer.members = reply.kept<Beauties>().seated[formationId] = std::move(members);
  reply(answer);
}

std::string nameOf(u32 generalId) { return StoreLookups::getGeneralInfo(generalId).text("nameSpell"); }

// Whoever gives his place up may have the same name. That of a child isn't in the table.
bool hasNamesake(const Formation_Info& formation, u32 generalId, u8 position) {
  const std::string name = nameOf(generalId);
  return !name.empty() && std::ranges::any_of(formation.members, [&](const FormationMember& member) {
    return member.generalId != generalId && member.position != position && nameOf(member.generalId) == name;
  });
}

}  // namespace

SAMPLE(Packet_C2S_FormationGenaralBattle) {
  Formation_Info* formation = reply.lord.formation(request.formationId);
  if (!formation) return;
  if (hasNamesake(*formation, request.generalId, request.position))
    return reply(request, request.formationId, kRefused, request.generalId, request.position, kNobody, kOffTheField);
  FormationMember* moved = findBy(formation->members, &FormationMember::generalId, request.generalId);
  FormationMember* other = findBy(formation->members, &FormationMember::position, request.position);
  if (other == moved) other = nullptr;
  reply.answer<Packet_S2C_FormationGenaralChangeRes>(request.formationId, u8{0}, request.generalId, request.position,
                                                     other ? other->generalId : kNobody,
                                                     moved ? moved->position : kOffTheField);
  if (moved && other) other->position = moved->position;
  if (FormationMember* place = moved ? moved : other) {
    *place = {request.position, request.generalId};
  } else {
    formation->members.push_back({request.position, request.generalId});
  }
}

SAMPLE(Packet_C2S_FormationRemoveGenaral) {
  if (Formation_Info* formation = reply.lord.formation(request.formationId))
    std::erase_if(formation->members, [&](auto& member) { return member.generalId == request.generalId; });
  reply.answer<Packet_S2C_FormationGenaralChangeRes>(request.formationId, u8{0}, request.generalId, kOffTheField,
                                                     kNobody, kOffTheField);
}

SAMPLE(Packet_C2S_SetDafaultFormation) {
  reply(request, u8{0}, reply.lord.formations.defaultFormationId = request.formationId);
}

SAMPLE(Packet_C2S_LoadAllBosomFriendBattle) {
  Packet_S2C_LoadAllBosomFriendBattle all;
  for (const Formation_Info& each : reply.lord.formations.formationList) {
    all.formations.push_back(
        {each.formationId, each.formationLevel, each.formationByte, beautiesOf(reply).seated[each.formationId]});
  }
  reply(all);
}

SAMPLE(Packet_C2S_BosomFriendBattle) {
  std::vector<FormationMember> members;
  for (const auto& [position, id] : request.members) members.push_back({position, id});
  tellSeating(reply, request.formationId, members);
}

SAMPLE(Packet_C2S_AutoBosomFriendBattle) {
  const auto& his = reply.kept<Home>().intimates;
  std::vector<FormationMember> members;
  for (int position : StoreLookups::getGameFormation(request.formationId).children("Location").integers("index")) {
    if (members.size() < std::min(kBeauties, his.size())) members.push_back({u8(position), his[members.size()]});
  }
  tellSeating(reply, request.formationId, members);
}

SAMPLE(Packet_C2S_BosomFriendBindNumInfo) { reply(request, beautiesOf(reply).bindings); }

SAMPLE(Packet_C2S_BosomFriendBindGeneral) {
  auto& bindings = reply.kept<Beauties>().bindings;
  if (request.rowIndex < bindings.binds.size())
    bindings.binds[request.rowIndex] = {request.generalId, request.bosomFriendId};
  reply.answer<Packet_S2C_BosomFriendBindGeneral>(bindings);
}

SAMPLE(Packet_C2S_BosomFriendBindNumAdd) {
  Beauties& beauties = reply.kept<Beauties>();
  reply.pay(2, 200 * (beauties.rowsBought + 1));
  beauties.bindings.binds.emplace_back();
  reply(request, ++beauties.rowsBought);
}
