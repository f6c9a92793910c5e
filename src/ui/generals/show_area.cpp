#include "ui/generals/show_area.h"

#include "protocol/requests/chat.h"
#include "state/generals.h"

void CCGeneralShowArea::send(u8 channel, u32 generalId) {
  if (roster::findGeneral(generalId)) Protocol::Packet_C2S_ShowGeneral::of(channel, generalId).send();
}
