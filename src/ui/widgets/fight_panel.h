#pragma once

#include "engine/layer.h"

// A log of the last six fights, the newest at the layer's origin. One panel holds lines of one kind.
class FightPanel : public Layer {
 public:
  // Three pieces; the first and the third have the colour.
  void addContent(std::string first, std::string second, std::string third, int r, int g, int b);
  void showContent(int r, int g, int b);
  // Four pieces in fixed colours.
  void addContent2(std::string first, std::string second, std::string third, std::string fourth);
  void showContent2();

  std::vector<std::string> firstTexts, secondTexts, thirdTexts, fourthTexts;  // oldest first

 private:
  void addLine(std::array<std::string, 4> pieces);
  void showLines(std::initializer_list<Colour> colours);
  std::array<std::vector<std::string>*, 4> columns() { return {&firstTexts, &secondTexts, &thirdTexts, &fourthTexts}; }
};
