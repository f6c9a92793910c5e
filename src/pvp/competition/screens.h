#pragma once

// What the competition's screens share.

#include "config/xml_data.h"
#include "pvp/competition/messages.h"
#include "pvp/parts.h"

namespace pvp {

inline constexpr Colour kAsh{193, 188, 172}, kBrightGreen{42, 255, 0}, kDarkInk{40, 18, 13}, kNightBlue{0, 0, 30};
inline constexpr int kSpecialGeneralReward = 64, kSkinReward = 91;
inline constexpr u8 kGameNotPlayed = 7;
inline constexpr i64 kNoReport = -1;

template <class... Values>
std::string competitionText(int number, const Values&... values) {
  return gameText(strf("dialog.competition.text%d", number), values...);
}
std::string stageName(int stage);  // empty outside 1 to 8
std::string numberWord(int number);
std::string withServer(const std::string& server, const std::string& name);
Run inOwnColour(const std::string& key);
inline void say(const Text& text) { toast(text, kToastGreen); }

bool cheeredNow(u32 roundBits);  // in the round that runs
const CompetitionGoods::Pages& goodsOf(int shopKind);
XmlRecord recordOf(const JsonType::Goods& good);

// Opens a window of the catalogue inside another, so that it closes with that.
Node* openInside(Node* window, const char* name, const Open& open = {});
// The corner button that opens the tool bar, and is hidden meanwhile.
void addToolButton(Node* window, Menu* menu);

}  // namespace pvp
