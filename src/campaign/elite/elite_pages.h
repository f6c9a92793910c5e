#pragma once

#include "protocol/elite_instance.h"
#include "state/for_player.h"
#include "ui/flows/buy_count.h"

// The six maps of the elite campaign, as its window and its card table show them.
namespace campaign {

inline constexpr u32 kCardCountsAnswer = Protocol::Packet_S2C_EliteCardsInfo::kId;
inline constexpr int kElitePages = 6, kEliteBoxZ = 60;

struct ElitePage {
  const char *picture, *cardButton, *materialPicture;
  int material;
  const char *cardBack, *cardPressed, *cardDisabled, *pickedFace, *otherFace;
  // The numbers of its texts.
  int title, cardsLine, buyQuestion, useQuestion, useTitle, noCards, unit;
};

// Of CCSuperCampaignDialog. They outlast the window, so that it opens where it was closed.
struct EliteStatics {
  static constexpr int s_mapMinId = 1;
  static inline ForPlayer<int> s_mapId{1}, s_mapMaxId{5};

  static std::string getLeftNumStr(std::string_view counts);  // the current page's cards in "1,5;2,0"
};

const ElitePage& currentElitePage();
std::string eliteTextKey(int map, int ElitePage::*number);  // empty for an unknown map
// Without a receiver the count window buys the cards itself.
void askHowManyCardsToBuy(int map, OnBuyOk* receiver);

}  // namespace campaign
