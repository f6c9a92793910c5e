#include "family/school/child_panel.h"

#include "family/school/school_looks.h"
#include "protocol/requests/family.h"
#include "ui/kit/door_names.h"

namespace family {
namespace {

struct ChildAttribute {
  const char* caption;
  double Child::*base, Child::*growth;
};
constexpr ChildAttribute kAttributes[] = {
    {"general.info.label2", &Child::leader, &Child::leaderIncrease},
    {"general.info.label3", &Child::strength, &Child::strengthIncrease},
    {"general.info.label4", &Child::intellect, &Child::intellectIncrease},
};

Child formerStudyOf(Child child) {
  const auto& former = GlobelValue::generalSchoolChildOldInfo;
  child.leader = former.leader;
  child.strength = former.strength;
  child.intellect = former.intellect;
  child.leaderIncrease = former.leaderIncrease;
  child.strengthIncrease = former.strengthIncrease;
  child.intellectIncrease = former.intellectIncrease;
  child.occupationType = child.oldOccupationType;
  child.skillId = child.oldSkillId;
  return child;
}

const Door kDoor = door(
    "SchoolLayer",
    [](const Open& open) -> Node* {
      return make<SchoolLayer>(childIndexOf(open), ChildCardMode(jsonInt(open.p, "mode")));
    },
    R"({"child": 1, "mode": 2})");

}  // namespace

void addChildNumbers(Node* card, const Child& child, std::string (*growthText)(double)) {
  picture(card, "d853.png", card->contentSize().centre());
  framedPortrait(card, child, {110, 210});
  addCardLines(card, {{"wifeandson.name", {68, 142}},
                      {child.name, {140, 142}},
                      {"wifeandson.sexy", {68, 110}},
                      {childSex(child), {140, 110}},
                      {"wifeandson.skill", {68, 78}},
                      {childHobby(child), {140, 78}},
                      {"wifeandson.job", {68, 46}},
                      {childTemperament(child), {140, 46}},
                      {"wifeandson.shuxing", {235, 238}},
                      {"wifeandson.shuxingbase", {315, 238}},
                      {"dialog.epiphqny.text5", {390, 238}},
                      {"general.info.label6", {235, 86}},
                      {childOccupation(child.occupationType), {350, 86}},
                      {"general.info.label7", {235, 49}}});
  constexpr float kRows[] = {198, 160, 123};
  for (int i = 0; const ChildAttribute& each : kAttributes) {
    const float y = kRows[i++];
    addCardLines(card, {{each.caption, {235, y}},
                        {wholeText(child.*each.base), {315, y}},
                        {growthText(child.*each.growth), {390, y}}});
  }
}

SchoolLayer::SchoolLayer(int childPosition, ChildCardMode mode) : position_(childPosition) {
  Sprite* backdrop = picture(this, "UI/a/a475.png", kSchoolPanelAt, kCentre, 3);
  const Vec middle = backdrop->contentSize().centre() - Vec{0, 10};
  schoolIcon(backdrop, "UI/a/SJ007.png", middle)->setScaleXY(0.85f, 0.8f);
  card_ = picture(backdrop, "UI/a/a479.png", middle, kCentre, 2);
  const Child* child = childAt(position_);
  if (!child) return;
  if (mode == ChildCardMode::GraduationChoice) {
    askThen(this, Protocol::Packet_C2S_GeneralSchoolChildOldInfo::of(position_), [this] { oldSchedule(); });
  } else if (mode == ChildCardMode::Numbers) {
    addChildNumbers(card_, *child, tenthsText);
    label(card_, childSkillName(child->skillId), kChildSkillAt, 16);
  } else {
    addGrades(*child, mode == ChildCardMode::FaceChoice);
  }
}

void SchoolLayer::addGrades(const Child& child, bool withFaceChoice) {
  framedPortrait(card_, child, {80, 210});
  Sprite* table = picture(card_, "d854.png", card_->contentSize().centre() + Vec{60, 0});
  addCardLines(table, {{"wifeandson.name", {25, 195}},
                       {child.name, {97, 195}},
                       {"wifeandson.sexy", {170, 195}},
                       {childSex(child), {250, 195}},
                       {"wifeandson.skill", {25, 155}},
                       {childHobby(child), {97, 155}},
                       {"wifeandson.job", {170, 155}},
                       {childTemperament(child), {250, 155}},
                       {"wifeandson.shuxing", {35, 110}},
                       {"wifeandson.shuxingbase", {120, 110}},
                       {"wifeandson.shuxingincrease", {230, 110}}});
  constexpr float kRows[] = {77, 48, 15};
  for (int i = 0; const ChildAttribute& each : kAttributes) {
    const float y = kRows[i++], growth = cutToTenths(child.*each.growth);
    const int base = config::toInt(wholeText(child.*each.base));
    addCardLines(
        table,
        {{each.caption, {35, y}},
         {CCDataTools::getBaseByValue(base), {120, y}, colourOf(CCDataTools::getBaseValueColor(base))},
         {CCDataTools::getIncreaseByValue(growth), {230, y}, colourOf(CCDataTools::getIncreaseValueColor(growth))}});
  }
  if (!withFaceChoice) return;
  schoolButton(addMenuTo<MyMenu>(table, 10), "c47", "wifeandson.choosePre", {table->width() / 2 - 220, 60},
               {this, &SchoolLayer::chooseChangeName});
}

void SchoolLayer::chooseChangeName() {
  if (auto* school = ancestor<SchoolDialog>())
    school->showPanel(makeWindow("SendGiftLayer"_door, forChild(position_, 10, school)));
}

void SchoolLayer::oldSchedule() {
  const Child* child = childAt(position_);
  if (!child) return;
  Menu* studies = addMenuTo<MyRadioMenu>(card_, 200);
  addStudy(studies, kFormerStudy, formerStudyOf(*child));
  addStudy(studies, kNewStudy, *child);
  schoolButton(addMenuTo<MyMenu>(card_, 200), "c47", "dialog.dynamic.text2",
               card_->contentSize().centre() - Vec{0, 140}, {this, &SchoolLayer::chooseSkill});
}

void SchoolLayer::addStudy(Menu* menu, Study study, const Child& values) {
  const bool former = study == kFormerStudy;
  Node* item = button(menu, {.looks = "UI/a/a482", .at = card_->contentSize().centre() + Vec{former ? -100 : 100, 0}},
                      {this, [this, study] { marked_ = study; }});
  addCardLines(item,
               {{former ? "wifeandson.oldstudy" : "wifeandson.newstudy", {item->width() / 2, item->height() - 15}},
                {"general.info.label6", {50, 70}},
                {childOccupation(values.occupationType), {130, 70}, kYellow},
                {"general.info.label7", {50, 40}},
                {childSkillName(values.skillId), {130, 40}, kYellow}});
  for (float y = 160; const ChildAttribute& each : kAttributes) {
    const auto baseText = former && each.base == &Child::leader ? tenthsText : wholeText;
    addCardLines(item, {{each.caption, {50, y}},
                        {baseText(values.*each.base), {110, y}},
                        {tenthsText(values.*each.growth), {160, y}}});
    y -= 30;
  }
}

void SchoolLayer::chooseSkill() {
  if (!marked_) return toast("wifeandson.chooseskill");
  forgetGenerals();  // now, for he may leave the school before the answer
  askThen(this, Protocol::Packet_C2S_GeneralSchoolMakeGeneral::of(position_, u32(*marked_)),
          [this, study = *marked_] { chooseSkillScheduel(study); });
}

void SchoolLayer::chooseSkillScheduel(Study study) {
  const Child& child = GlobelValue::generalSchollChildInfo.child;
  if (const XmlRecord general = CCDataTools::getGeneralInfo(child.generalId))
    general.set("skillId", std::to_string(study == kNewStudy ? child.skillId : child.oldSkillId));
  if (auto* school = ancestor<SchoolDialog>()) {
    school->list()->CreateChildren();
    school->showGraduate(position_);
  }
}

}  // namespace family
