#include "ui/widgets/text_fit.h"

#include "platform/utf8.h"

// Doubles, then halves, so that the work depends on the length of the line and not on that of the text.
std::string_view fittingStart(std::string_view text, float room, float fontSize, std::string_view font) {
  auto start = [&](size_t characters) { return utf8::substr(text, 0, characters); };
  auto fits = [&](size_t characters) { return measureText(start(characters), fontSize, font).width <= room; };
  size_t fitting = 0, tooMany = 32;
  while (fits(tooMany)) {
    if (start(tooMany).size() == text.size()) return text;
    fitting = std::exchange(tooMany, tooMany * 2);
  }
  while (tooMany - fitting > 1) {
    size_t middle = (fitting + tooMany) / 2;
    (fits(middle) ? fitting : tooMany) = middle;
  }
  return start(fitting);
}
