#pragma once

// The mailbox: an index of all mails, and the bodies loaded so far.

#include "protocol/wire.h"

namespace Protocol {

// One mail.
struct MailInfo {
  u64 mailId{};
  std::string sender;
  u8 readFlag{};
  u8 get_state{};  // 1 = the attachment is taken
  u8 mailType{};   // 0 player, 2 battle, else system
  std::string title;
  std::string content;
  std::string reward;  // the attachment, empty for none
  u32 year{};
  u8 season{};
  u32 dayTime{};                       // seconds into the day
  std::vector<std::string> linkNames;  // the links found in the content
  void wire(auto& io) {
    io(mailId, sender, readFlag, get_state, mailType, title, content, reward, year, season, dayTime);
  }
};

// One entry of the index.
struct MailIdTypes {
  u64 mailId{};
  u32 indexValue{};
  u8 mailType{};
  u8 flag{};
  u8 deletable{};  // 1 = a bulk delete may remove it
  void wire(auto& io) { io(mailId, indexValue, mailType, flag, deletable); }
};

// The index.
struct Packet_S2C_MailListIds : Answer<Packet_S2C_MailListIds, 2177> {
  std::vector<MailIdTypes> entries;
  void wire(auto& io) { io(list8(entries, 50)); }
};

// Some bodies. What goes beyond `kRoom` bytes is passed over, so a server spreads its mails over several messages.
struct Packet_S2C_MailInfo : Answer<Packet_S2C_MailInfo, 2173> {
  static constexpr size_t kRoom = 1536;
  std::vector<MailInfo> mails;
  void wire(auto& io) {
    io.inBlock(sizeof(u16), kNoCap,
               [&] { io.inBlock(0, io.reading() ? std::min(io.left(), kRoom) : kNoCap, [&] { io(rest(mails)); }); });
  }
};

// A mail has come.
struct Packet_S2C_NewMail : Answer<Packet_S2C_NewMail, 2172> {
  u64 mailId{};
  u8 mailType{};
  void wire(auto& io) { io(mailId, mailType); }
};

// Mails were deleted.
struct Packet_S2C_DelMailRes : Answer<Packet_S2C_DelMailRes, 2176> {
  u8 result{};  // 0 one mail, 1 all of a type, 2 failed
  u64 mailId{};
  void wire(auto& io) { io(result, mailId); }
};

// An attachment was taken.
struct Packet_S2C_GetRewardReply : Answer<Packet_S2C_GetRewardReply, 2189> {
  u64 mailId{};
  u8 result{};  // 1 = success
  void wire(auto& io) { io(mailId, result); }
};

// Around the mails of a list.
struct Packet_S2C_MailBegin : Answer<Packet_S2C_MailBegin, 2174> {};

struct Packet_S2C_MailEnd : Answer<Packet_S2C_MailEnd, 2175> {};

}  // namespace Protocol
