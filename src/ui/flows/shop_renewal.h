#pragma once

#include "platform/types.h"

// Seconds until the mall and the shop for the dials' points have new goods. They come four times a day.
i64 untilShopRenewal(i64 moment);
