#pragma once

// The lines that the chat shows, those of the server and those that the client makes itself.

#include "platform/types.h"

namespace Protocol {
struct Packet_S2C_ChatMsg;
}

namespace chat {

enum Channel : u8 { kSystem = 0, kAll = 1, kCountry = 2, kGuild = 3, kArea = 4, kPrivate = 5, kBattlefield = 7 };

inline constexpr u16 kPlainText = 1;
inline constexpr u16 kCrossServerTip = 16;
inline constexpr size_t kLinesKept = 25;

// A line of the client's own. A text that is too long for a line is cut between characters.
Protocol::Packet_S2C_ChatMsg makeLine(u8 channel, u16 contentType, std::string_view text);

// Keeps the line as the newest one and tells the chat screens.
void pushChat(const Protocol::Packet_S2C_ChatMsg& line);
// How many lines that has been since the start, also those that are no longer kept.
size_t linesPushed();

}  // namespace chat
