#pragma once

#include "host/server/lord.h"

// In whatever stage.
bool serves(practice::Lord& lord, u32 generalId);

// He stands in no formation any more.
void leaveService(practice::Lord& lord, u32 generalId);
