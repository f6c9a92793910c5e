#include "family/training/training_panel.h"
#include "protocol/general.h"
#include "protocol/requests/family.h"
#include "state/generals.h"
#include "ui/generals/info_card.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"

namespace family {
namespace {

// Which of the player's generals is to teach the child.
class ChooseTeacher : public ModalLayer {
 public:
  ChooseTeacher(int childIndex, ChooseTeacherBefore* owner)
      : ModalLayer({.back = "UI/a/a136.png"}), childIndex_(childIndex), owner_(owner) {
    closeButton->setPosition(kScreenCentre + background->contentSize().centre() - Vec{0, 10});
    GlobelValue::allGeneralInfo.generals.clear();
    GlobelValue::trainGenerlIndex = GlobelValue::transferRes = 0;
    GlobelValue::isloadRecruitGenerals = false;
    roster::reloadRoster();
    pollUntil(
        this, [] { return GlobelValue::isloadGenerals != 0; }, [this] { init(); });
  }

 private:
  void init() {
    schoolButton(menu, "c47", "wifeandson.chooseteacher", {background->width() / 2, 65},
                 {this, &ChooseTeacher::chooseTeacher});
    picture(background, "UI/a/a484.png", {265, 240}, kCentre, 2);
    auto* card = add(make<CCGeneralInfoPanel>(false, nullptr), {580, 40}, 5);
    std::vector<int> ids;
    for (const auto* general : GlobelValue::generalList) ids.push_back(general->generalId);
    const auto cell = [ids](int i) {
      const Colour colour = qualityColour(CCDataTools::getGeneralInfo(ids[i]).integer("qualityType"));
      return button(nullptr,
                    {.looks = {"c203_1.png", "c203_2.png", "c203_2.png"},
                     .text = GeneralTools::getGeneralName(ids[i]),
                     .size = 16,
                     .colour = colour},
                    {});
    };
    const auto picked = [this, card, ids](int i) {
      candidate_ = ids[i];
      card->updateGeneralInfo(candidate_, false, nullptr);
    };
    constexpr int kRow = 52, kMostRows = 5;
    const int count = ids.size(), rows = std::clamp((count + 3) / 4, 1, kMostRows);
    const Vec place = count < 20 ? Vec{5, 323 - (rows - 1) * kRow} : Vec{45, 120};
    list(this,
         {.pos = place,
          .view = {560, rows * kRow},
          .grid = {4, 125, kRow, 110 - place.x, kRow / 2},
          .count = count,
          .mark = nullptr,
          .disableChosen = true,
          .pickFirst = false,
          .cell = cell,
          .picked = picked},
         100);
  }

  void chooseTeacher() {
    if (!candidate_) return;
    const u32 former = childOrBlank(childIndex_).teacherId;
    if (former && former != u32(candidate_))
      tellUnasked(ChooseTeacherBefore::kTeacherPrompt, ChooseTeacherBefore::kTeacherPrice);
    // He may leave this list and the school before the answer. Whoever opens the training calls the teacher that he
    // knows of, and another one has his price.
    const auto chosen = [owner = owner_, list = Weak<Node>(this)] {
      const auto& offer = GlobelValue::generalSchoolProjectInfo;
      if (Child* child = childAt(offer.childIndex)) child->teacherId = offer.teacherId;
      if (list) list->removeFromParent();
      if (owner) owner->chooseTeacherOver();
    };
    askThen(runningScene(), Protocol::Packet_C2S_GeneralSchoolChildTeacher::of(childIndex_, candidate_), chosen);
  }

  const int childIndex_;
  Weak<ChooseTeacherBefore> owner_;
  int candidate_ = 0;
};

const Door kDoor = door("ChooseTeacher", [](const Open& open) -> Node* {
  return make<ChooseTeacher>(childIndexOf(open), dynamic_cast<ChooseTeacherBefore*>(open.opener));
});

}  // namespace
}  // namespace family
