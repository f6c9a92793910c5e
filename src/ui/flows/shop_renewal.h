#pragma once

#include "platform/types.h"

class TextNode;

// Seconds until the mall and the shop for the dials' points have new goods. They come four times a day.
i64 untilShopRenewal(i64 moment);

// Shows the time until then, again and again, and each time asks for the new goods.
void countToRenewal(TextNode* label, std::function<void()> ask);
