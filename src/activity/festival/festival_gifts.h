#pragma once

#include "protocol/festival.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/widgets/property_row.h"

// What the festival's page and its window have in common.

namespace activity {

inline constexpr u32 kFestivalInfoAnswer = Protocol::Packet_S2C_LoadFestivalInfo::kId,
                     kFestivalGiftAnswer = Protocol::Packet_S2C_DrawFestivalGift::kId;

i64 festivalSecondsLeft();

// Toasts the gift that has just been answered. False if it was refused.
bool takeFestivalGift(CCNoticeLayer* notices);

inline bool hasFestivalGift() { return GlobelValue::loadFestivalInfo.giftsLeft > 0; }

// The player's points and gifts.
struct FestivalStanding {
  static void addRow(CDialogProPertyWidget& row, Node* parent, const char* name, Vec at, int z = 0);
  void show();

  CDialogProPertyWidget points, gifts;
};

}  // namespace activity
