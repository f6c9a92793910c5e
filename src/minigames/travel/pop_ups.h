#pragma once

#include "ui/kit/modal_layer.h"

namespace minigames {

struct PromptLine {
  std::string text;
  std::optional<u64> report{};  // the battle that a link behind the text plays
};

// A title over lines that scroll: the board's rules, or the fights for black inns.
class CTravelPromptLayer : public ModalLayer {
 public:
  CTravelPromptLayer(const Text& title, const std::vector<PromptLine>& lines);
};

// What a whole lap has brought.
class CTravelOverResult : public ModalLayer {
 public:
  explicit CTravelOverResult(const std::vector<std::string>& lines);
};

// Somebody whom the traveller meets, and what he says.
class showLayer2 : public ModalLayer {
 public:
  showLayer2(const std::string& icon, const std::string& name, const std::string& speech);
};

}  // namespace minigames
