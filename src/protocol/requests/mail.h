#pragma once

// Requests about the mail box.

#include "protocol/wire.h"

namespace Protocol {

struct Packet_C2S_SendMail : Request<Packet_C2S_SendMail, 144> {
  Str<36> recipient;
  Str<135> title;
  Str<1365> content;
  void wire(auto& io) { io(recipient, title, content); }
};

// The ids beyond `count` are zero.
struct Packet_C2S_RecvMail : Quick<Packet_C2S_RecvMail, 145, struct Packet_S2C_MailEnd> {
  u8 count{};
  std::array<u64, 5> mailIds{};
  void wire(auto& io) { io(count, mailIds); }
};

struct Packet_C2S_DelMail : Request<Packet_C2S_DelMail, 146, struct Packet_S2C_DelMailRes> {
  u64 mailId{};
  void wire(auto& io) { io(mailId); }
};

struct Packet_C2S_DelAllMail : Request<Packet_C2S_DelAllMail, 147, struct Packet_S2C_DelMailRes> {
  u8 listType{};
  void wire(auto& io) { io(listType); }
};

struct Packet_C2S_ReadMail : Quick<Packet_C2S_ReadMail, 148> {
  u64 mailId{};
  void wire(auto& io) { io(mailId); }
};

BARE_QUICK(Packet_C2S_MailInfo, 154);

struct Packet_C2S_MailReward : Request<Packet_C2S_MailReward, 155, struct Packet_S2C_GetRewardReply> {
  u64 mailId{};
  void wire(auto& io) { io(mailId); }
};

}  // namespace Protocol
