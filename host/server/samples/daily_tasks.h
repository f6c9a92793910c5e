#pragma once

#include "host/server/sample.h"

// How often the reward of a daily task is due, also of activeness. The second time costs gold, if he has chosen it.
int timesRewarded(Reply& reply);
