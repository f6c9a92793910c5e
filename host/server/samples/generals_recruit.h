#pragma once

#include "host/server/lord.h"

// He stands in no formation any more.
void leaveService(practice::Lord& lord, u32 generalId);

// His number in the stage that he has reached; 0 if he doesn't serve.
u32 presentNumber(practice::Lord& lord, u32 generalId);
