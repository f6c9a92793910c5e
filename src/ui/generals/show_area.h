#pragma once

// The cards make their own. Elsewhere: `add(make<CCGeneralShowArea>(), at, z)`.

#include "ui/flows/show_area.h"

// The chat channels in which the player may show a general off.
class CCGeneralShowArea : public ShowArea {
 public:
  CCGeneralShowArea() : ShowArea("chat.showgenerals") {}

 private:
  void send(u8 channel, u32 generalId) override;
};
