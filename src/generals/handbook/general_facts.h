#pragma once

#include "config/xml_data.h"
#include "platform/types.h"
#include "protocol/evaluation.h"

// What both handbooks say of a general.
namespace generals::facts {

inline constexpr u32 kUsageAnswer = Protocol::Packet_S2C_GeneralUsedInfo::kId,
                     kUserNumAnswer = Protocol::Packet_S2C_GeneralUserNum::kId;

const XmlRecords& allGenerals();                    // by ascending id
XmlRecords obtainableNamed(std::string_view name);  // his stages that a player can get
bool matchesSearch(XmlRecord general, const std::string& searchKey);
std::string occupationLine(XmlRecord general);  // with its two kinds of soldiers
float shareOfUsers(i64 useCount);               // 0 until the players have been counted

}  // namespace generals::facts
