#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "generals/handbook/general_facts.h"
#include "generals/handbook/handbook_window.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"

namespace generals {
namespace {

constexpr int kSlotQualities[] = {1, 2, 3, 5};
constexpr int kSlots = std::size(kSlotQualities);
constexpr Size kSlotSize{77, 77};
// The occupation's growth of soldiers follows as the eighth.
constexpr const char* kAttributes[] = {"leader",         "strength",         "intellect",        "soldierNum",
                                       "leaderIncrease", "strengthIncrease", "intellectIncrease"};
constexpr float kPlateScale = 0.8f, kOnPlateScale = 1.25f;

// A general's page in the handbook: his stages, and the values of the one that is tapped. A touch beside it closes it.
class CCNewHandBookGeneralLayer : public ModalLayer {
 public:
  explicit CCNewHandBookGeneralLayer(int generalId)
      : ModalLayer({.back = "UI/a/a665.png", .close = nullptr}), general_(StoreLookups::getGeneralInfo(generalId)) {
    OnInit();
  }

  void OnInit() {
    label(background, "newhandbook.general1", {background->width() / 2, background->height() - 2}, 16, kPaleYellow,
          kTop);
    stages_ =
        facts::obtainableNamed(general_.text("name")).whereIf([](XmlRecord each) { return each.integer("camp") != 0; });
    addHeading();
    addStages();
    addValues();
    ResetGeneralInfo(stages_.first().ident());
  }

  void ResetGeneralInfo(int ident) {
    const XmlRecord stage = stages_.byIdent(ident);
    if (!stage) return;
    for (size_t i = 0; i < std::size(kAttributes); ++i) values_[i]->setText(stage.text(kAttributes[i]));
    values_.back()->setText(TypeLookups::getOccupationInfo(stage.integer("occupationType")).text("soldierNumIncrease"));
    access_->setText(stage.text("accessMethod"));
    const int skillId = stage.integer("skillId");
    const XmlRecord skill = StoreLookups::getSkillInfo(skillId);
    skillName_->setText(skill.text("name"));
    skillText_->setText(SkillLookups::getSkillTotalDesByIdAndLvl(skillId, 0, skill.text("tooltip")));
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!background->containsWorldPoint(touch.location)) removeFromParent();
    for (Sprite* slot : slots_) {
      if (slot->visible() && Rect({}, kSlotSize).contains(slot->fromWorld(touch.location)))
        ResetGeneralInfo(slot->tag());
    }
    return true;
  }

 private:
  Sprite* addPlate(float x, const char* caption, const std::string& value, Colour colour) {
    Sprite* plate = picture(background, "UI/a/a914.png", {x, 370});
    plate->setScale(kPlateScale);
    label(plate, caption, {57, plate->height() / 2}, 20)->setScale(kOnPlateScale);
    label(plate, value, {190, plate->height() / 2}, 20, colour)->setScale(kOnPlateScale);
    return plate;
  }

  void addHeading() {
    addPlate(130, "newhandbook.general2", general_.text("name"), kWhite);
    const HandbookUsage usage(general_.text("name"));
    Sprite* plate = addPlate(350, "newhandbook.general3", usage.text(), kPaleYellow);
    picture(plate, "d1118.png", {120, plate->height() / 2}, kLeft)->setScaleX(usage.barFill() * kOnPlateScale);

    Sprite* line = picture(background, "UI/a/a959.png", {25, 330}, kLeft);
    label(line, "newhandbook.general4", {50, line->height() / 2}, 20);
    label(line, facts::occupationLine(general_), {205, line->height() / 2}, 20);
  }

  void addStages() {
    label(background, "newhandbook.general1", {15, 270}, 20, kWhite, kLeft);
    for (int i = 0; i < kSlots; ++i) {
      const XmlRecords ofQuality = stages_.where("qualityType", kSlotQualities[i]);
      Sprite* slot = slots_[i] = picture(background, strf("d1028_%d.png", i + 1), {140 + 95 * i, 270});
      slot->setVisible(!ofQuality.empty());
      if (ofQuality.empty()) continue;
      const XmlRecord stage = ofQuality.last();
      slot->setTag(stage.ident());
      slot->add(generalHead(stage, {.scale = 0.7f, .mark = 0, .name = false}), kSlotSize.centre());
      if (i + 1 < kSlots && stage.integer("nextId") != 0)
        picture(background, "d725.png", {185 + 95 * i, 270}, kCentre, 1);
    }
  }

  void addValues() {
    Sprite* skill = picture(background, "UI/a/a950.png", {background->width() / 2, 190});
    skillName_ = textBlock(skill, {}, {120, 60}, 18, kWhite, {200, 0, Align::Left});
    skillText_ = textBlock(skill, {}, {20, 50}, 15, kWhite, {400, 0, Align::Left}, kTopLeft);

    label(background, "newhandbook.general5", {15, 95}, 18, kWhite, kLeft);
    Sprite* box = picture(background, "d1119.png", {background->width() - 20, 95}, kRight);
    for (int i = 0; i < int(values_.size()); ++i) {
      const bool left = i < 4;
      const int y = 95 - 27 * (i % 4);
      label(box, gameText(strf("newhandbook.general%d", i + 6)), {left ? 41 : 233, y}, 18);
      values_[i] = label(box, {}, {left ? 135 : 323, y}, 18);
    }
    label(background, "newhandbook.general14", {60, 25}, 18);
    access_ = textBlock(background, {}, {300, 27}, 14, kWhite, {400, 0, Align::Left});
  }

  XmlRecord general_;
  XmlRecords stages_;
  std::array<Sprite*, kSlots> slots_{};
  std::array<Label*, std::size(kAttributes) + 1> values_{};
  Label *skillName_ = nullptr, *skillText_ = nullptr, *access_ = nullptr;
};

const Door kDoor = door(
    "CCNewHandBookGeneralLayer",
    [](const Open& o) -> Node* { return make<CCNewHandBookGeneralLayer>(jsonInt(o.p, "generalId")); },
    R"({"generalId": 1702})");

}  // namespace
}  // namespace generals
