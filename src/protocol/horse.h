#pragma once

// The stable. An `ident` names one stage of a blood line.

#include "protocol/wire.h"

namespace Protocol {

// One horse.
struct HorseInfo {
  u32 ident{};
  i64 exp{};  // within its stage
  u8 isTraining{};
  void wire(auto& io) { io(ident, exp, isTraining); }
};

// A horse was unlocked.
struct Packet_S2C_HorseUnLock : Answer<Packet_S2C_HorseUnLock, 3837> {
  u32 ident{};
  void wire(auto& io) { io(ident); }
};

// A horse was raised.
struct Packet_S2C_HorseLevelUp : Answer<Packet_S2C_HorseLevelUp, 3838> {
  u32 unread{};
  u32 newIdent{};
  void wire(auto& io) { io(unread, newIdent); }
};

// A horse's training has begun or ended.
struct Packet_S2C_HorseTrain : Answer<Packet_S2C_HorseTrain, 3839> {
  u32 unread{};
  u8 flag{};  // not 0: it has begun
  void wire(auto& io) { io(unread, flag); }
};

// A horse's training was rushed. Stage and experience are those after the rush.
struct Packet_S2C_HorseTrainRush : Answer<Packet_S2C_HorseTrainRush, 3840> {
  u32 ident{};
  u32 blood{};
  i64 exp{};
  u32 unreadA{}, unreadB{};
  u32 rate{};
  void wire(auto& io) { io(ident, blood, exp, unreadA, unreadB, rate); }
};

// The state of the stable.
struct Packet_S2C_HorseInfo : Answer<Packet_S2C_HorseInfo, 3841> {
  u32 rushCountToday{};
  u32 rushBonusCount{};  // scales what training yields on top
  u32 trainPlacesBought{};
  u32 achieve{};
  i64 forage{};
  u16 horseCount{};  // as the server last listed, so without horses added since
  std::vector<HorseInfo> horses;
  void wire(auto& io) {
    io(rushCountToday, rushBonusCount, trainPlacesBought, achieve, forage, listOf(horseCount, horses));
  }
};

// One horse anew.
struct Packet_S2C_HorseSingleInfo : Answer<Packet_S2C_HorseSingleInfo, 3842> {
  HorseInfo horse;
  void wire(auto& io) { io(horse); }
};

// A training place was bought.
struct Packet_S2C_HorseBuyTrainNum : Answer<Packet_S2C_HorseBuyTrainNum, 3843> {
  u32 trainNum{};
  void wire(auto& io) { io(trainNum); }
};

// The inspire that runs.
struct Packet_S2C_HorseInspire : Answer<Packet_S2C_HorseInspire, 3844> {
  u32 blood{};    // 0: none
  u32 endTime{};  // by the server's clock
  void wire(auto& io) { io(blood, endTime); }
};

// A horse was fed. Stage and experience are those after the meal.
struct Packet_S2C_HorseFeedForage : Answer<Packet_S2C_HorseFeedForage, 3845> {
  u32 ident{};
  u32 unreadA{};
  i64 exp{};
  u32 unreadB{};
  void wire(auto& io) { io(ident, unreadA, exp, unreadB); }
};

}  // namespace Protocol
