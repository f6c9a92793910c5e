#include "city/amounts.h"

#include "ui/kit/kit.h"

namespace city {

BitmapLabel* digits(Node* parent, std::string text, const char* font, float scale, Vec at) {
  auto* number = parent->add(make<BitmapLabel>(std::move(text), font), at);
  number->setScale(scale);
  return number;
}

void flash(Node* number, Colour own) {
  number->runAction(act::repeat(act::sequence({act::tintTo(0.1f, kRed), act::tintTo(0.1f, own)}), 2));
}

}  // namespace city
