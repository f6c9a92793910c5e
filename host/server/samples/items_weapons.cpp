// Exclusive weapons and their drawings.

#include "config/lookups/equipment_lookups.h"
#include "config/texts.h"
#include "host/server/sample.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"

namespace {

constexpr u32 kGuanYu = 601, kZhaoYun = 602, kUniversalDrawing = 2;
constexpr u16 kLastStage = 9;

// Zhao Yun's spear is in use; Guan Yu's blade lies in its four pieces.
struct Armoury {
  std::map<u32, exclusiveWeaponInfo> weapons{{kZhaoYun, {kZhaoYun, 1, 7, 1}}};
  std::map<u32, u32> drawings{{9, 2}, {12, 1}, {21, 3}, {22, 1}, {23, 1}, {24, 2}, {25, 7}, {26, 1}, {27, 1}, {102, 2}};
  u32 stones = 3000;

  void use(u32 drawing, u32 orElse) {
    u32& count = drawings[drawings[drawing] > 0 ? drawing : orElse];
    count -= count > 0;
  }
  void pay(int price) { stones -= std::min<u32>(stones, std::max(price, 0)); }
};

XmlRecord drawingOf(u32 id) { return EquipmentLookups::getExclusiveWeaponInfo(int(id)); }

std::vector<u32> piecesOf(u32 drawing) {
  std::vector<u32> pieces;
  for (const std::string& id : TextTools::mySplit(drawingOf(drawing).text("needDrawing"), ','))
    pieces.push_back(std::stoi(id));
  return pieces;
}

// They join when he first looks at the materials: from the start, their quality would put them at the head of every
// list of his generals, before those who fight and wear his equipment.
void enlistWeaponBearers(Reply& reply) {
  Lord& lord = reply.lord;
  if (!lord.isVeteran || lord.general(kGuanYu)) return;
  for (u32 general : {kGuanYu, kZhaoYun}) lord.addGeneral(general, 60);
  Packet_S2C_AllGeneralInfo roster;
  roster.generals.assign(lord.generals.begin(), lord.generals.end());
  roster.mainGeneralId = roster.generals.front().generalId;
  roster.freeRebuilds = 3;
  reply(2207, roster);
}

}  // namespace

SAMPLE(Packet_C2S_ExWeaponList) {
  Packet_S2C_ExclusvieWeaponInfo all;
  if (reply.lord.isVeteran) {
    for (const auto& [general, weapon] : reply.kept<Armoury>().weapons) all.weapons.push_back(weapon);
  }
  reply(3977, all);
}

SAMPLE(Packet_C2S_ExWeaponMeterial) {
  enlistWeaponBearers(reply);
  Packet_S2C_ExclusvieWeaponResourseNew part;
  for (const auto& [id, count] : reply.kept<Armoury>().drawings) part.materials.push_back({id, count});
  reply(3978, part);
  reply(3983, reply.kept<Armoury>().stones);
}

SAMPLE(Packet_C2S_WeaponUpgrade) {
  Armoury& armoury = reply.kept<Armoury>();
  exclusiveWeaponInfo& weapon = armoury.weapons[request.generalId];
  weapon.generalId = request.generalId;
  if (weapon.rank > 0 && weapon.stage < kLastStage) {
    armoury.pay(EquipmentLookups::getExclusiveWeaponUpgradeStone(weapon.rank, ++weapon.stage));
  } else {
    weapon.stage = 0;
    const u32 own = EquipmentLookups::getExclusiveWeaponByGeneral(int(request.generalId)).integer("drawingId");
    for (int n = EquipmentLookups::getExclusiveWeaponUnlockCost(++weapon.rank); n > 0; --n)
      armoury.use(own, kUniversalDrawing);
  }
  reply(3980, u32{1}, weapon.generalId, weapon.rank, weapon.stage);
}

SAMPLE(Packet_C2S_GeneralSetWeapon) {
  auto& weapons = reply.kept<Armoury>().weapons;
  if (!weapons.contains(request.generalId)) return;
  exclusiveWeaponInfo& weapon = weapons[request.generalId];
  std::vector<u32> on{weapon.skillId1, weapon.skillId2};
  std::erase_if(on, [&](u32 skill) { return skill == 0 || skill == request.skillId; });
  if (!request.switchOff) on.push_back(request.skillId);
  reply(4022, request.generalId, list32(on));
  weapon.skillId1 = on.empty() ? 0 : on.front();
  weapon.skillId2 = on.size() < 2 ? 0 : on.back();
}

SAMPLE(Packet_C2S_ExWeaponCompose) {
  Armoury& armoury = reply.kept<Armoury>();
  for (u32 piece : piecesOf(request.drawingId)) armoury.use(piece, drawingOf(piece).integer("type") + 5);
  armoury.pay(500);
  ++armoury.drawings[request.drawingId];
  Packet_S2C_ExclusvieWeaponCompose done;
  done.result = 1;
  done.drawingId = request.drawingId;
  reply(3979, done);
}

SAMPLE(Packet_C2S_ExWeaponDecompose) {
  Armoury& armoury = reply.kept<Armoury>();
  armoury.use(request.targetObject, request.targetObject);
  ++armoury.drawings[kUniversalDrawing];
  reply(3981, u32{1}, request.targetObject, kUniversalDrawing);
}

SAMPLE(Packet_C2S_ExWeaponAppointDecompsePatch) {
  Armoury& armoury = reply.kept<Armoury>();
  const u32 sold = std::min(request.quantity, armoury.drawings[request.drawingId]);
  armoury.drawings[request.drawingId] -= sold;
  armoury.stones += 20 * sold;
  reply(3982, request.drawingId, sold);
}
