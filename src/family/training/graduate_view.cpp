#include "family/training/training_panel.h"
#include "state/red_child_data.h"
#include "ui/widgets/scroll_views.h"

namespace family {
namespace {

constexpr Colour kCaption{244, 244, 146}, kValue{0, 255, 6};
constexpr int kAdvanceZ = 125;
constexpr float kStripWidth = 150, kIconStep = 60;

std::string occupationWithSoldiers(int type) {
  const XmlRecord occupation = CCDataTools::getOccupationInfo(type);
  if (!occupation) return "";
  const auto soldier = [&](const char* key) {
    return CCDataTools::getSoldierInfo(occupation.integer(key)).text("name");
  };
  return occupation.text("name") + "(" + soldier("soldierId1") + "," + soldier("soldierId2") + ")";
}

const char* badgeOf(u32 stage) {
  if (stage == ChildStage::kAwakenedGeneral) return "wifeandson.out111";
  return stage == ChildStage::kBackFromCity ? "wifeandson.out222" : "wifeandson.out";
}

}  // namespace

void ChooseTeacherBefore::addGraduate(const Child& child) {
  Sprite* sheet = picture(infoPanel_, "d853.png", infoPanel_->contentSize().centre(), kCentre, 2);
  Node* table = infoPanel_->add(make<Node>(), sheet->boundingBox().origin(), 2);
  const std::vector<int>& achievements = RedChildData::m_rc_achivementsdata[childIndex_];
  if (child.stage < ChildStage::kBackFromCity || achievements.empty()) {
    addCardLines(table, {{"wifeandson.name", {22, 108}, kCaption},
                         {child.name, {100, 108}, kValue},
                         {"wifeandson.sexy", {22, 77}, kCaption},
                         {childSex(child), {100, 77}, kValue},
                         {"wifeandson.job", {22, 46}, kCaption},
                         {childTemperament(child), {100, 46}, kValue},
                         {"wifeandson.skill", {22, 15}, kCaption},
                         {childHobby(child), {100, 15}, kValue}});
  } else {
    const Rect whole = sheet->textureRect();
    sheet->setTextureRect({whole.x + kStripWidth, whole.y, std::max(whole.width - kStripWidth, 0.f), whole.height});
    sheet->setX(sheet->position().x + kStripWidth / 2);
    showAchivementsGet(achievements);
  }
  addGraduateFigures(table, child);

  Sprite* portrait = framedPortrait(infoPanel_, child, {115, 213});
  addGeneralTagExt(portrait, child);
  Sprite* badge = picture(portrait->parent(), "UI/a/a810.png", {portrait->parent()->width() / 2, 0}, kCentre, 1);
  label(badge, badgeOf(child.stage), badge->contentSize().centre(), 16, kGreen);
  schoolButton(menu_, "c232", "wifeandson.advance", {background_->width() / 2, 35},
               {this, &ChooseTeacherBefore::advancedCallBack});
}

void ChooseTeacherBefore::advancedCallBack() {
  openWindow("ChildAdvancedLayer", forChild(childIndex_, kAdvanceZ, this));
}

void ChooseTeacherBefore::addGraduateFigures(Node* table, const Child& child) {
  constexpr float kRows[] = {200, 163, 126, 89, 52, 15};
  for (int row = 1; float y : kRows)
    label(table, gameText(strf("wifeandson.shuxing%d", row++)), {190, y}, 16, kCaption);
  addCardLines(table, {{"wifeandson.shuxing7", {270, 200}, kCaption},
                       {"wifeandson.shuxing8", {343, 200}, kCaption},
                       {wholeText(child.leader), {270, 163}},
                       {strf("%.2f", child.leaderIncrease), {343, 163}},
                       {wholeText(child.strength), {270, 126}},
                       {strf("%.2f", child.strengthIncrease), {343, 126}},
                       {wholeText(child.intellect), {270, 89}},
                       {strf("%.2f", child.intellectIncrease), {343, 89}},
                       {occupationWithSoldiers(child.occupationType), {308, 15}}});
  if (!CCDataTools::getSkillInfo(child.skillId)) return;
  skillValueLabel_ = label(table, childSkillName(child.skillId), {308, 52}, 16);
  skillTip_ = add(childSkillTip(child.skillId), {245, 250}, 1000);
  skillTip_->setVisible(false);
}

void ChooseTeacherBefore::showAchivementsGet(const std::vector<int>& achievements) {
  Sprite* caption = picture(this, "UI/a/a957.png", {420, 245}, kCentre, 15);
  caption->setScale(0.8f);
  label(caption, "wifeandson.achievementget", caption->contentSize().centre() + Vec{0, 3}, 16, kPaleYellow);
  const float length = kIconStep * achievements.size(), shown = std::min(length, kStripWidth);
  auto* strip = add(make<CCScrollViewFix>(Size{shown, 50}), {340 + (kStripWidth - shown) / 2, 180}, 31);
  strip->setDirection(ScrollView::kHorizontal);
  strip->setContentSize({length, 50});
  for (int i = 0; int id : achievements) {
    Sprite* icon = schoolIcon(strip->container(), RedChildData::getAchivementIcon(id), {kIconStep * i++, 0}, 0.5f);
    icon->setAnchor(kBottomLeft);
    icon->setTag(id);
    achievementIcons_.emplace_back(icon);
  }
}

}  // namespace family
