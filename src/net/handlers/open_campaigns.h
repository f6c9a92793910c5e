#pragma once

#include "platform/types.h"

namespace Handlers {

// Campaign 32 is opened early, but is to be listed behind the campaigns 29 to 31. The first place never takes part.
void orderOpenCampaigns(std::vector<u16>& ids);

}  // namespace Handlers
