#pragma once

#include "protocol/children.h"
#include "state/child_stage.h"

// Screens know a child by its position in the list. Its slot is the number in its record, which a few messages use.

namespace family {

using Child = Protocol::GeneralSchoolChild;

inline constexpr int kNoChild = -1;
inline constexpr u32 kChildrenAnswer = Protocol::Packet_S2C_GeneralSchoolChildren::kId,
                     kOneChildAnswer = Protocol::Packet_S2C_GeneralSchoolChildInfo::kId;

Child* childAt(int position);  // null outside the list; an answer may move it
Child childOrBlank(int position);
int positionOfSlot(u32 slot);
int answeredChild();  // the position of the one that the server has last told of
int bornChildren();
void nameChild(int position, const std::string& name);

std::string childPortraitFile(const Child& child);
std::string childSex(const Child& child);
std::string childHobby(const Child& child);
std::string childTemperament(const Child& child);
std::string childOccupation(int occupation);
std::string childSkillName(int skillId);

std::string wholeText(double value);
double cutToTenths(double value);
std::string tenthsText(double value);

// The lists of generals are loaded anew when they are next needed.
void forgetGenerals();

}  // namespace family
