#pragma once

#include "state/window_statics.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace campaign {

inline constexpr char kCampaignScene[] = "CCGameCampainSence";

// The map of one campaign, with the HUD and the ways to the campaigns round it.
class CCGameCampainSence : public Scene,
                           public CampaignSceneStatics,
                           public CampaignSceneKind,
                           public LiveInstance<CCGameCampainSence> {
 public:
  CCGameCampainSence(int campaignId, int kind, int stageToOpen);
  ~CCGameCampainSence() override;

  const int campaignId;

 private:
  Sheets sheets_;
};

void goToCampaign(int campaignId, int kind);
// A tile with the campaign's title, tagged with its id.
SpriteItem* campaignButton(Menu* menu, int campaignId, Vec at, TapCallback tap);

}  // namespace campaign
