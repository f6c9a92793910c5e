#include "app/entry.h"
#include "support/paths.h"
#include "support/robot.h"
#include "ui/dialog/tabs.h"
#include "ui/kit/kit.h"

Robot& Robot::launch() {
  app::start(winSize(), paths::world());
  return frame();
}

Robot& Robot::open(std::string_view name) {
  const Door* door = catalogue::find(name);
  return open(name, door ? door->exampleOpening() : Open{});
}

Robot& Robot::open(std::string_view name, const Open& how) {
  const int menuId = menuIdOfWindow(name);
  if (!(menuId ? openTab(menuId, how) : openWindow(name, how))) ADD_FAILURE() << name << " did not open";
  return frame();
}

bool Robot::waiting() const { return CCProgress::getProgress() != nullptr; }

bool Robot::asked() const { return find<CCOKDialog>() != nullptr; }

std::vector<std::string> Robot::toasts() const {
  std::vector<std::string> lines;
  for (const CCNoticeLayer* layer : all<CCNoticeLayer>()) {
    std::optional<float> lineY;
    for (const Node* part : layer->children()) {
      auto* text = dynamic_cast<const TextNode*>(part);
      if (!text) continue;
      if (std::exchange(lineY, text->position().y) != text->position().y) lines.emplace_back();
      lines.back() += text->text();
    }
  }
  return lines;
}

testing::AssertionResult Robot::toasted(std::string_view word) const {
  const std::string ofKey = TextTools::getGameString(word);
  const auto lines = toasts();
  const bool shown = std::any_of(lines.begin(), lines.end(), [&](const std::string& line) {
    return line.find(word) != line.npos || (!ofKey.empty() && line.find(ofKey) != line.npos);
  });
  if (shown) return testing::AssertionSuccess();
  return testing::AssertionFailure() << testing::PrintToString(lines);
}
