#include "minigames/red_envelopes/envelopes.h"

#include "protocol/activity_schedule.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/pieces.h"

namespace minigames {

std::optional<Wave> waveAt(int index) {
  const std::vector<int> numbers = CCDataTools::getRedEnvelopeConfigByIndex(index);
  if (numbers.empty()) return std::nullopt;
  return Wave{CCDataTools::getRewardInfoName(numbers[0]), numbers[1], numbers[2], numbers[3]};
}

void closeRedEnvelope(Node* window) {
  window->schedule("event's end", 1, [window](float) {
    if (GlobelValue::s_activityRedEnvelopeInfo.getLeftTime() == 0) window->removeFromParent();
  });
}

Node* addEnvelopeGround(Node* window, const char* file) {
  Sprite* ground = picture(window, file, kScreenCentre);
  Sprite* bar = picture(window, "UI/a/a626.png", {400, ground->height()});
  label(bar, "redEnvelope.title", bar->contentSize().centre() + Vec{0, 5}, 18, kEnvelopeTitle);
  return ground;
}

}  // namespace minigames
