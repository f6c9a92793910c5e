#pragma once

#include "engine/label.h"
#include "platform/types.h"

namespace city {

// The numbers of the HUD and of the money bar.

inline constexpr const char *kYellowDigits = "fonts/Arial_Yellow.fnt", *kMoneyDigits = "fonts/Arial_Money.fnt",
                            *kSmallDigits = "fonts/arial16.fnt";

BitmapLabel* digits(Node* parent, std::string text, const char* font, float scale, Vec at);
void flash(Node* number, Colour own);  // red and back, twice

// Flashes if it is not the amount last shown.
template <class Amount>
void showAmount(BitmapLabel* number, Amount& shown, i64 amount, Colour own) {
  if (std::exchange(shown, Amount(amount)) != Amount(amount)) flash(number, own);
  number->setText(std::to_string(shown));
}

}  // namespace city
