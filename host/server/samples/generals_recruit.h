#pragma once

#include "host/server/lord.h"

// He stands in no formation any more.
void leaveService(practice::Lord& lord, u32 generalId);
