// Exclusive weapons and their drawings.

#include "host/server/samples/items_weapons.h"

#include "config/lookups/equipment_lookups.h"
#include "config/texts.h"
#include "host/server/sample.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/window_answers.h"
#include "state/containers.h"
#include "ui/items/weapon_rules.h"

namespace {

using practice::stock::kDrawing, practice::stock::kQuenchStone;
constexpr u32 kUniversalDrawing = 2;
constexpr u16 kLastStage = 9;

void use(Reply& reply, u32 drawing, u32 orElse) {
  reply.payThing(kDrawing, reply.lord.owns(kDrawing, drawing) > 0 ? drawing : orElse, 1);
}

XmlRecord drawingOf(u32 id) { return EquipmentLookups::getExclusiveWeaponInfo(int(id)); }

int slotOf(u32 general, u32 skillId) {
  const auto skills = weapon::skillsOf(EquipmentLookups::getExclusiveWeaponByGeneral(int(general)));
  const WeaponSkill* skill = findBy(skills, &WeaponSkill::skillId, int(skillId));
  return skill ? skill->slot : 0;
}

// They join when he first looks at the materials: from the start, their quality would put them at the head of every
// list of his generals, before those who fight and wear his equipment.
void enlistWeaponBearers(Reply& reply) {
  Lord& lord = reply.lord;
  if (!lord.isVeteran || lord.general(kGuanYu)) return;
  for (u32 general : {kGuanYu, kZhaoYun}) lord.addGeneral(general, 60);
  reply.roster();
}

}  // namespace

std::vector<u32> piecesOf(u32 drawing) {
  std::vector<u32> pieces;
  for (const std::string& id : TextTools::mySplit(drawingOf(drawing).text("needDrawing"), ','))
    pieces.push_back(std::stoi(id));
  return pieces;
}

SAMPLE(Packet_C2S_ExWeaponList) {
  Packet_S2C_ExclusvieWeaponInfo all;
  if (reply.lord.isVeteran) {
    for (const auto& [general, weapon] : reply.kept<Armoury>().weapons) all.weapons.push_back(weapon);
  }
  reply(request, all);
}

SAMPLE(Packet_C2S_ExWeaponMeterial) {
  enlistWeaponBearers(reply);
  Packet_S2C_ExclusvieWeaponResourseNew part;
  for (const auto& [id, count] : reply.lord.things(kDrawing)) part.materials.push_back({u32(id), count});
  reply(request, part);
  reply.answer<Packet_S2C_ExclusvieWeaponResourseEnd>(u32(reply.lord.owns(kQuenchStone)));
}

SAMPLE(Packet_C2S_WeaponUpgrade) {
  exclusiveWeaponInfo& weapon = reply.kept<Armoury>().weapons[request.generalId];
  weapon.generalId = request.generalId;
  if (weapon.rank > 0 && weapon.stage < kLastStage) {
    reply.pay(kQuenchStone, EquipmentLookups::getExclusiveWeaponUpgradeStone(weapon.rank, weapon.stage + 1));
    ++weapon.stage;
  } else {
    const u32 own = EquipmentLookups::getExclusiveWeaponByGeneral(int(request.generalId)).integer("drawingId");
    for (int n = EquipmentLookups::getExclusiveWeaponUnlockCost(weapon.rank + 1); n > 0; --n)
      use(reply, own, kUniversalDrawing);
    ++weapon.rank;
    weapon.stage = 0;
  }
  reply.general(weapon.generalId);
  reply.answer<Packet_S2C_ExclusvieWeaponUpgrade>(u32{1}, weapon.generalId, weapon.rank, weapon.stage);
}

SAMPLE(Packet_C2S_GeneralSetWeapon) {
  auto& weapons = reply.kept<Armoury>().weapons;
  if (!weapons.contains(request.generalId)) return;
  exclusiveWeaponInfo& weapon = weapons[request.generalId];
  const int slot = slotOf(request.generalId, request.skillId);
  std::vector<u32> on{weapon.skillId1, weapon.skillId2};
  std::erase_if(on, [&](u32 skill) { return skill == 0 || slotOf(request.generalId, skill) == slot; });
  if (!request.switchOff) on.push_back(request.skillId);
  reply.answer<Packet_S2C_GeneralSetWeapon>(request.generalId, list32(on));
  weapon.skillId1 = on.empty() ? 0 : on.front();
  weapon.skillId2 = on.size() < 2 ? 0 : on.back();
}

SAMPLE(Packet_C2S_ExWeaponCompose) {
  for (u32 piece : piecesOf(request.drawingId)) use(reply, piece, drawingOf(piece).integer("type") + 5);
  reply.pay(kQuenchStone, 500);
  reply.lord.gain(kDrawing, 1, request.drawingId);
  Packet_S2C_ExclusvieWeaponCompose done;
  done.result = 1;
  done.drawingId = request.drawingId;
  reply(done);
}

SAMPLE(Packet_C2S_ExWeaponDecompose) {
  reply.payThing(kDrawing, request.targetObject, 1);
  reply.lord.gain(kDrawing, 1, kUniversalDrawing);
  reply(request, u32{1}, request.targetObject, kUniversalDrawing);
}

SAMPLE(Packet_C2S_ExWeaponAppointDecompsePatch) {
  reply.payThing(kDrawing, request.drawingId, request.quantity);
  reply.lord.gain(kQuenchStone, i64{20} * request.quantity);
  reply(request, request.drawingId, request.quantity);
}
