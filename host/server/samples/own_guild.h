#pragma once

#include "host/server/sample.h"

std::string ownGuildName(Reply& reply);  // empty for a lord without one
