// The right side of the older handbook.

#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "generals/handbook/general_facts.h"
#include "generals/old_handbook/general_lists.h"
#include "generals/old_handbook/old_handbook_window.h"
#include "protocol/evaluation.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/button_factories.h"

namespace generals {
namespace {

constexpr float kMiddle = 155, kFont = 16;
constexpr int kPortraitTag = 666, kHeadSide = 76;
constexpr Colour kValueGreen{30, 229, 72};
// Two tags side by side and a third under the first. The length of this array also caps how many
// tags createTag shows.
constexpr Vec kTagSlots[] = {{79, 41}, {223, 41}, {79, 17}};
constexpr Grid kStageGrid{.cols = 3, .dx = 93, .dy = 85, .x0 = 54, .y0 = -135};
// Narrower columns to go with the smaller heads: four of them span 3 * 70 = 210 between centres,
// against 2 * 93 = 186 for three.
constexpr Grid kManyStagesGrid{.cols = 4, .dx = 70, .dy = 85, .x0 = 48, .y0 = -135};
constexpr int kStagesInFullSize = 6;
constexpr Size kAccessSize{280, 50};

// One row of the attribute panel. The value label takes its y from the caption, so only its x is
// given.
struct AttributeLine {
  const char *attribute, *caption;
  Vec captionAt;
  float valueX;
};
// addAttributes pushes one value label for each row and updateGeneralInfo fills them by the same
// index, so both have to walk this table in the same order.
constexpr AttributeLine kAttributes[] = {
    {"leader", "general.handbook.text9", {25, 110}, 90},
    {"strength", "general.handbook.text10", {25, 90}, 90},
    {"intellect", "general.handbook.text11", {25, 70}, 90},
    {"soldierNum", "general.handbook.text12", {25, 50}, 90},
    {"leaderIncrease", "general.handbook.text13", {175, 110}, 260},
    {"strengthIncrease", "general.handbook.text14", {175, 90}, 260},
    {"intellectIncrease", "general.handbook.text15", {175, 70}, 260},
};

Sprite* titledPanel(Node* sheet, const char* file, float y, const char* title) {
  Sprite* panel = picture(sheet, file, {kMiddle, y});
  label(panel, title, {panel->width() / 2, panel->height() - 13}, kFont);
  return panel;
}

}  // namespace

// Builds the right side without a general. The labels and nodes kept in detail_ are filled later
// by updateGeneralInfo and, for the tags, by createTag.
void CCHandBookDialog::addDetail(Node* back) {
  auto* view = back->add(make<CCScrollViewFix>(Size{325, 385}), {430, 20});
  view->setDirection(ScrollView::kVertical);
  view->setContentSize({308, 634});
  // The sheet is 634 high in a view of 385, with y counted from the bottom. The negative offset
  // pulls it down so that the upper part shows first.
  view->setContentOffset({0, -235});
  Node* sheet = view->container();

  // Besides the pointers this empties values. Otherwise a rebuild would append its labels behind
  // the old ones, and the indices in updateGeneralInfo would reach labels of the former build.
  detail_ = {};
  detail_.portrait = picture(sheet, "UI/a/a113.png", {50, 561});
  Sprite* names = picture(sheet, "UI/a/a815_1.png", {200, 560});
  label(names, "general.handbook.text6", {101, 73}, kFont);
  detail_.name = label(names, {}, {66, 46}, kFont);
  label(names, "general.handbook.text5", {30, 13}, kFont);
  detail_.usage = label(names, {}, {120, 13}, kFont, kValueGreen);

  Sprite* votes = picture(sheet, "UI/a/a816.png", {kMiddle, 470}, kCentre, 1);
  label(votes, "general.handbook.text29", {votes->width() / 2, 65}, kFont);
  detail_.tags = votes->add(make<Node>(), {});
  // The skill button hangs from this menu too, though its y of -345 puts it far below the votes
  // panel.
  Menu* menu = listMenu(votes, 50);
  button(menu, {"c53", "general.handbook.text31", {240, 15}, kEvaluate, 20, {0, 255, 0}}, getHandler());
  detail_.skill =
      captionOf(button(menu, {"c53", "general.handbook.text7", {140, -345}, kSkill, kFont, kValueGreen}, getHandler()));

  detail_.stages = listMenu(picture(sheet, "UI/a/a817_1.png", {kMiddle, 328}));
  addAttributes(sheet);
  detail_.access = textBlock(titledPanel(sheet, "UI/a/a818.png", 35, "general.handbook.text18"), {}, {13, 50}, kFont,
                             kWhite, {kAccessSize.width, kAccessSize.height, Align::Left}, kTopLeft);
}

void CCHandBookDialog::addAttributes(Node* sheet) {
  Sprite* panel = titledPanel(sheet, "UI/a/a817_2.png", 150, "general.handbook.text30");
  for (const AttributeLine& line : kAttributes) {
    label(panel, line.caption, line.captionAt, kFont);
    detail_.values.push_back(label(panel, {}, {line.valueX, line.captionAt.y}, kFont));
  }
  label(panel, "general.handbook.text17", {25, 30}, kFont);
  detail_.occupation = label(panel, {}, {70, 30}, kFont, kWhite, kLeft);
  label(panel, "general.handbook.text7", {25, 10}, kFont);
}

// The stages of one general are separate records that share his name, so the name is the key that
// brings them together.
XmlRecords CCHandBookDialog::getGeneralInfoByName(const std::string& name) { return facts::obtainableNamed(name); }

// Fills the right side for one general. addDetail must have run before, since everything is
// written through detail_. The votes are asked for at the end, and createTag draws them when the
// answer comes.
void CCHandBookDialog::updateGeneralInfo(int generalId) {
  const XmlRecord general = StoreLookups::getGeneralInfo(generalId);
  // An id without a record leaves the former general on show and generalId_ unchanged.
  if (!general) return;
  // The portrait is added under a fixed tag so that the next call can find it here; without the
  // removal portraits would pile up.
  detail_.portrait->removeChildByTag(kPortraitTag);
  detail_.portrait->add(CCHandBookView::portrait(general, kHeadSide), {50, 50}, 1, kPortraitTag);
  const XmlRecord skill = StoreLookups::getSkillInfo(general.integer("skillId"));
  detail_.skill->setText(skill.textOr("name", gameText("general.handbook.text7")));
  detail_.name->setText(general.text("name"));
  detail_.name->setColour(qualityColour(general.integer("qualityType")));
  for (size_t i = 0; i < std::size(kAttributes); ++i)
    detail_.values[i]->setText(general.text(kAttributes[i].attribute));
  detail_.occupation->setText(facts::occupationLine(general));
  logDebug("%s", detail_.occupation->text().c_str());
  showAccess(general.text("accessMethod"));
  showStages(getGeneralInfoByName(general.text("name")));

  // OnClick passes this id to the evaluation and skill windows.
  generalId_ = generalId;
  Protocol::Packet_C2S_GeneralEvaluateInfo::of(generalId).send();
}

// In smaller letters where they are many.
void CCHandBookDialog::showAccess(const std::string& text) {
  // The font goes down from 16 a point at a time until the wrapped text is at most 50 high. It
  // stops at 8 even if the text is still too high.
  constexpr float kLeastFont = 8;
  float font = kFont;
  while (font > kLeastFont && measureText(text, font, kBoldFont, kAccessSize.width).height > kAccessSize.height) --font;
  detail_.access->setFontSize(font);
  detail_.access->setText(text);
}

// Up to six stages stand in three columns at full size; from seven on they stand in four columns
// at three quarters of it.
void CCHandBookDialog::showStages(const XmlRecords& stages) {
  const bool many = stages.count() > kStagesInFullSize;
  detail_.stages->removeAllChildren();
  for (int i = 0; i < stages.count(); ++i) {
    const int id = stages[i].ident();
    MenuItem* head = generalHeadButton(id, {.fit = kHeadSide, .mark = 0, .name = false, .asOwned = false},
                                       {this, &CCHandBookDialog::headIconsCallback});
    detail_.stages->add(head, (many ? kManyStagesGrid : kStageGrid).at(i));
    // Multiplies the scale that the head already has instead of replacing it: a head made at 0.8
    // ends at 0.6.
    if (many) head->setScale(head->scale() * 0.75f);
    CDialogButtonWidget::addGeneralTag(head, stages[i].integer("qualityType"));
    label(head, gameText("general.handbook.text5") + " " + CCHandBookView::getGeneralUserNum(id),
          {head->width() / 2, 10}, kFont, {39, 255, 85});
  }
  detail_.usage->setText(CCHandBookView::addBili(CCHandBookView::rateOfAll(stages)));
}

void CCHandBookDialog::headIconsCallback(Object* sender) {
  constexpr char kLine[] = "hesdIcons!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!!";
  // Read before updateGeneralInfo, because showStages removes the tapped head together with its
  // neighbours.
  const int generalId = static_cast<Node*>(sender)->tag();
  logDebug("%s", kLine);
  logDebug("%s%d", kLine, generalId);
  updateGeneralInfo(generalId);
}

// Shows up to three of the leading tags. The set orders them by id, so leaders 9, 4 and 7 take the
// slots as 4, 7, 9 and do not change places when their votes overtake one another.
void CCHandBookDialog::createTag() {
  const auto& counts = GlobelValue::s_generalEvaluateInfo.tags;  // the most votes first
  std::set<int> ids;
  for (size_t i = 0; i < std::min(counts.size(), std::size(kTagSlots)); ++i) ids.insert(counts[i].tagId);

  detail_.tags->removeAllChildren();
  const Vec* slot = kTagSlots;
  for (int id : ids) {
    // The slot is used up before the record is checked, so a tag without a description leaves a
    // gap and the others keep their places.
    const Vec at = *slot++;
    const XmlRecord description = GeneralLookups::getGeneralDesById(id);
    if (!description) continue;
    Sprite* tag = picture(detail_.tags, "UI/a/a820.png", at);
    picture(tag, "UI/a/a820_2.png", {10, tag->height() / 2});
    label(tag, description.text("name"), {20, tag->height() / 2}, kFont, kWhite, kLeft);
  }
}

}  // namespace generals
