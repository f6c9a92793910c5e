#include "config/campaign_lookups.h"

#include "config/store_lookups.h"

int CampaignLookups::getCampainMapId(int campaignId) { return StoreLookups::getCampaginCfg(campaignId).integer("mapId"); }
