#pragma once

#include "host/server/sample.h"

// That the roc brings to each general.
int soldiersOfRoc(Lord& lord);
