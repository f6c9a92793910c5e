#pragma once

#include "city/hud/parts.h"

namespace city {

namespace hud {

// Of the children of icons.
inline constexpr int kLightTag = 0, kOnceGlowTag = 5, kOnlineGlowTag = 325, kDrawSevenGlowTag = 111, kTitleTag = 111,
                     kCompetitionCaptionTag = 123, kNineYearCaptionTag = 1111, kTimeLeftTag = 102400;
// The tag of the competition's icon says whether it has been dressed for the running competition.
inline constexpr int kCompetitionUnknownTag = 44, kCompetitionKnownTag = 33;

void buildIcons(Hud& hud);
void applyIconRules(Hud& hud);  // shows and hides the icons that follow the state alone
void dressCompetitionIcon(Hud& hud);
void makeActivityCampaignIcon(Hud& hud, int stage);
void readSuperFirstPayLimit(Hud& hud);
std::string nineYearPicture(const char* suffix);

}  // namespace hud

}  // namespace city
