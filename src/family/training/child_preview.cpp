#include "family/training/skill_sheet.h"
#include "protocol/children_city.h"
#include "protocol/requests/family.h"
#include "state/containers.h"
#include "ui/kit/with_files.h"

namespace family {
namespace {

constexpr int kNoOccupation = -1;

// The skills and occupations that a child in training can still reach.
class ChildPreviewLayer : public ChildSkillSheet {
 public:
  explicit ChildPreviewLayer(int childPosition) : position_(childPosition) {
    withFiles(this, {{"UI/a/a962.png"}}, &ChildPreviewLayer::ResCheck);
  }

 private:
  void ResCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a962.png", .close = nullptr});
    label(background, "wifeandson.preview", {background->width() / 2, background->height() - 5}, 16, kPaleYellow, kTop);
    askThen(this, Protocol::Packet_C2S_RedChildPreview::of(position_), [this] { initUI(); });
  }

  void initUI() {
    const auto& preview = GlobelValue::s_redchildPreviewReturn;
    const float middle = background->width() / 2;
    for (auto [key, y] : {std::pair{"wifeandson.preview.text1", 200}, {"wifeandson.preview.text2", 60}}) {
      picture(background, "d1084.png", {middle, y});
      label(background, key, {middle, y}, 18, {204, 255, 153});
    }
    for (size_t i = 0; i < preview.skills.size(); ++i)
      addSkill(preview.skills[i], {i % 5 * 120 + 70, 150 - int(i / 5) * 40});
    std::vector<int> occupations;
    for (int type : preview.occupations) {
      if (type != kNoOccupation && !holds(occupations, type)) occupations.push_back(type);
    }
    for (float x = middle + 40 - 40.f * occupations.size(); int type : occupations) {
      label(background, childOccupation(type), {x, 25}, 18, {31, 237, 74});
      x += 80;
    }
  }

  const int position_;
};

const Door kDoor =
    door("ChildPreviewLayer", [](const Open& open) -> Node* { return make<ChildPreviewLayer>(childIndexOf(open)); });

}  // namespace
}  // namespace family
