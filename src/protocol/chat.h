#pragma once

// Chat lines, broadcasts and the server's small prompts.

#include "protocol/wire.h"

namespace Protocol {

// What a chat line says.
struct ChatContent {
  u16 contentType{};  // 1 plain, 16 a cross-server tip, others have a display of their own
  Str<906> text;      // may hold chat markup
  void wire(auto& io) { io(contentType, text); }
};

// One chat line.
struct Packet_S2C_ChatMsg : Answer<Packet_S2C_ChatMsg, 2132> {
  u8 kindByte{};
  u32 senderValue{};
  u8 channel{};  // 0 system, 1 all, 2 country, 3 guild, 4 area, 5 private, 7 battlefield
  u8 country{};
  u8 titleKind{};  // 1 officer, 2 arena title, 3 world boss
  u8 titleIndex{};
  u8 attr1{};
  u8 attr2{};
  u8 isInstructor{};
  Str<30> serverId;  // empty for lines of this server
  Str<48> serverLabel;
  u8 offline{};           // 2 = the target of a private line is not online
  u8 privateDirection{};  // 1 to the player, 2 from the player
  Str<36> senderName;
  u16 partKind{};  // number of content parts
  ChatContent content;
  void wire(auto& io) {
    io(kindByte, senderValue, channel, country, titleKind, titleIndex, attr1, attr2, isInstructor, serverId,
       serverLabel, offline, privateDirection, senderName, partKind, content);
  }
};

// One scrolling notice.
struct Packet_S2C_BroadMsg : Answer<Packet_S2C_BroadMsg, 2133> {
  u32 spare{};
  u32 lifetime{};  // seconds
  Stamp receivedAt;
  u32 interval{};  // seconds between showings
  Str<910> text;
  void wire(auto& io) { io(spare, lifetime, receivedAt, interval, text); }
};

// Pieces separated by ";", the first being the VIP level that the player last saw.
struct Packet_S2C_PromptInfo : Answer<Packet_S2C_PromptInfo, 2140> {
  std::string prompt;
  void wire(auto& io) { io(text(prompt, 2048)); }
};

// Whether to hint at free soldiers.
struct Packet_S2C_Instructor : Answer<Packet_S2C_Instructor, 2138> {
  u8 flag{};
  void wire(auto& io) { io(flag); }
};

}  // namespace Protocol
