#pragma once

#include "protocol/requests/chat.h"
#include "ui/flows/show_area.h"

namespace horses {

// The chat channels in which the player may show a blood line off.
class CCHorseShowArea : public ShowArea {
 public:
  CCHorseShowArea() : ShowArea("horse.info.text95") {}

 private:
  void send(u8 channel, u32 blood) override { Protocol::Packet_C2S_ShowHorse::of(channel, blood).send(); }
};

}  // namespace horses
