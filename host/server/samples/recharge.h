#pragma once

#include "host/server/sample.h"

// What he has recharged since the last call counts, as one payment, for the rewards that ask for it.
void countRecharge(Reply& reply);
