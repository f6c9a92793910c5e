#pragma once

#include <bitset>

#include "config/xml_data.h"
#include "engine/menu.h"
#include "protocol/formation.h"
#include "protocol/requests/formations.h"

// The nine places of a formation, and what every view of them shares. Position p is slot p - 1; slots run by rows.
namespace army {

inline constexpr int kSlots = 9;
inline constexpr int kBeautiesFromLevel = 120;  // of the city
inline constexpr u32 kGeneralMovedAnswer = Protocol::Packet_S2C_FormationGenaralChangeRes::kId,
                     kBeautiesSeatedAnswer = Protocol::Packet_S2C_BosomFriendBattle::kId;

using Members = std::vector<Protocol::FormationMember>;

inline bool isPosition(int position) { return position >= 1 && position <= kSlots; }
std::bitset<kSlots> openSlots(int formationId, int level);
XmlRecord technologyOf(int formationId);  // has the formation's name, description and effect
bool holds(const Members& members, u32 id);

// The server refuses two generals of one name; whoever places the second is told why.
bool isSameNameGeneral(int formationId, u32 generalId, int position);
void sameNameTip(int formationId, u32 generalId, int position);

Protocol::BosomFriendBattleInfo* beautiesOf(int formationId);  // null without a record
// Whoever stands at the position takes the newcomer's former place, or leaves if she had none.
Members withBeauty(Members members, u32 id, int position);
Members withoutBeauty(Members members, u32 id);
Protocol::Packet_C2S_BosomFriendBattle seatingRequest(int formationId, const Members& members);

std::string beautyPicture(int id);  // empty for one that the tables lack
Node* createBeautyHeadpg(int id);   // with her level and her effect

// Two to a row, downwards from `top`; the chosen one is marked.
MenuItem* formationButton(Menu* menu, int formationId, int index, float top, TapCallback tap);
void moveFormationMark(Node* from, Node* to);  // either may be null

}  // namespace army
