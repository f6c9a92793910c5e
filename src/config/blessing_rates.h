#pragma once

#include "platform/types.h"

// What the blessing is worth. Its levels count from 0.
namespace blessing {

double calcReduceRate(int cityLevel, i64 level);
int getKradd(i64 total, i64 level);  // the bonus, in percent
u32 weeklyCap(i64 level);

}  // namespace blessing
