#pragma once

// Requests about chat lines and what is shown off in them.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_ChatMsg : Quick<Packet_C2S_ChatMsg, 84> {
  // A piece of a line: plain text, a face or a link.
  struct Part {
    u16 kind{};
    std::string text;
    void wire(auto& io) { io(kind, text); }
  };
  u8 channel{};
  Str<30> serverId;  // of whom a private line is for; only a real server can confirm that it isn't a second name
  Str<36> targetName;
  u16 partCount{1};
  std::vector<Part> content;  // 910 bytes in all; what does not fit is cut
  void wire(auto& io) { io(channel, serverId, targetName, partCount, padded<910>(items(content, partCount))); }
};

struct Packet_C2S_ShowEquipment : Quick<Packet_C2S_ShowEquipment, 86> {
  u8 channel{};
  u32 itemId{};
  void wire(auto& io) { io(channel, itemId); }
};

struct Packet_C2S_ShowGeneral : Quick<Packet_C2S_ShowGeneral, 87> {
  u8 channel{};
  u32 generalId{};
  void wire(auto& io) { io(channel, generalId); }
};

struct Packet_C2S_ShowBosomFriend : Quick<Packet_C2S_ShowBosomFriend, 88> {
  u8 channel{};
  u32 beautyId{};
  void wire(auto& io) { io(channel, beautyId); }
};

struct Packet_C2S_ShowMedal : Quick<Packet_C2S_ShowMedal, 92> {
  u8 channel{};
  u32 medalId{};
  void wire(auto& io) { io(channel, medalId); }
};

struct Packet_C2S_ShowHorse : Quick<Packet_C2S_ShowHorse, 96> {
  u8 channel{};
  u32 bloodLine{};
  void wire(auto& io) { io(channel, bloodLine); }
};

}  // namespace Protocol
