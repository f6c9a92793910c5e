#include "army/formation/places.h"

#include "protocol/beauties.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace army {

std::bitset<kSlots> openSlots(int formationId, int level) {
  std::bitset<kSlots> open;
  for (XmlRecord place : CCDataTools::getGameFormation(formationId).children("Location").upTo("level", level)) {
    if (const int position = place.integer("index"); isPosition(position)) open.set(position - 1);
  }
  return open;
}

XmlRecord technologyOf(int formationId) {
  const XmlRecord formation = CCDataTools::getGameFormation(formationId);
  return formation ? CCDataTools::getGameTech(formation.integer("techId")) : XmlRecord();
}

bool holds(const Members& members, u32 id) {
  return std::any_of(members.begin(), members.end(), [id](auto& member) { return member.generalId == id; });
}

bool isSameNameGeneral(int formationId, u32 generalId, int position) {
  auto spelling = [](u32 id) { return CCDataTools::getGeneralInfo(id).text("nameSpell"); };
  const std::string name = spelling(generalId);
  const Formation_Info* formation = roster::findFormation(formationId);
  if (!formation || name.empty()) return false;
  return std::any_of(formation->members.begin(), formation->members.end(), [&](const FormationMember& member) {
    return member.position != position && member.generalId != generalId && spelling(member.generalId) == name;
  });
}

void sameNameTip(int formationId, u32 generalId, int position) {
  if (isSameNameGeneral(formationId, generalId, position)) toast("speacial.general.samename", kToastRed, {400, 320});
}

BosomFriendBattleInfo* beautiesOf(int formationId) {
  const auto found = GlobelValue::s_allBosomFriendBattleMap.find(formationId);
  return found != GlobelValue::s_allBosomFriendBattleMap.end() ? &found->second : nullptr;
}

Members withBeauty(Members members, u32 id, int position) {
  FormationMember* herself = findBy(members, &FormationMember::generalId, id);
  FormationMember* occupant = findBy(members, &FormationMember::position, u8(position));
  if (herself && occupant) {
    std::swap(herself->position, occupant->position);
  } else if (herself) {
    herself->position = position;
  } else if (occupant) {
    occupant->generalId = id;
  } else {
    members.push_back({u8(position), id});
  }
  return members;
}

Members withoutBeauty(Members members, u32 id) {
  std::erase_if(members, [id](auto& member) { return member.generalId == id; });
  return members;
}

Packet_C2S_BosomFriendBattle seatingRequest(int formationId, const Members& members) {
  Packet_C2S_BosomFriendBattle request;
  request.formationId = formationId;
  for (const auto& [position, id] : members) request.members.push_back({position, id});
  return request;
}

std::string beautyPicture(int id) {
  const XmlRecord beauty = CCDataTools::getGirlProperty(std::to_string(id));
  return beauty ? "Image/" + beauty.text("icon") : "";
}

Node* createBeautyHeadpg(int id) {
  constexpr Colour kEffectInk{31, 237, 74};
  Sprite* head = iconOf(beautyPicture(id));
  if (const BosomFriendInfo* own = CCDataTools::getBosomFriendInfoByIdent(id))
    label(head, strf("Lv%d", own->favour), {head->width() - 23, head->height() - 10}, 16, kPaleYellow);
  const std::string effect = CCDataTools::getGirlProperty(std::to_string(id)).text("attrType");
  label(head, CCDataTools::getEffectById(effect, true), {15, 10}, 16, kEffectInk);
  return head;
}

MenuItem* formationButton(Menu* menu, int formationId, int index, float top, TapCallback tap) {
  const std::string look = strf("UI/a/a211_%d.png", formationId);
  return button(menu, {.looks = look, .at = {index % 2 == 0 ? 35 : 95, top - 65 * (index / 2)}}, std::move(tap));
}

void moveFormationMark(Node* from, Node* to) {
  constexpr int kMarkTag = 123;
  if (from) from->removeChildByTag(kMarkTag);
  if (to) to->add(spriteOf("d600.png"), to->contentSize().centre(), 1, kMarkTag);
}

}  // namespace army
