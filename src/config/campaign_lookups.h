#pragma once

// What the tables say about campaigns.
struct CampaignLookups {
  static int getCampainMapId(int campaignId);  // 0 for an unknown campaign
};
