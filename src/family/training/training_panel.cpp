#include "family/training/training_panel.h"

#include "family/prices.h"
#include "protocol/requests/family.h"
#include "state/red_child_data.h"
#include "ui/kit/follow.h"
#include "ui/widgets/scroll_views.h"
#include "ui/widgets/tooltip.h"

namespace family {
namespace {

using View = ChooseTeacherBefore::View;

constexpr int kAllTrainings = 168, kSeries = 4, kOneKeyVip = 9;
constexpr int kBubbleTag = 98988, kOneKeyZ = 100, kPopUpZ = 255;
constexpr float kBubbleSeconds = 2;

std::string cutPercent(i64 trainings) {
  return TextTools::doubleToString(std::trunc(float(trainings) / kAllTrainings * 10000) / 100.0);
}

const Door kDoor = door("ChooseTeacherBefore", [](const Open& open) -> Node* {
  const int position = childIndexOf(open);
  const View ofPupil = childOrBlank(position).teacherId ? View::Training : View::NoTeacher;
  return make<ChooseTeacherBefore>(position, jsonInt(open.p, "graduate") ? View::Graduate : ofPupil,
                                   jsonInt(open.p, "makeGeneral"));
});

}  // namespace

ChooseTeacherBefore::ChooseTeacherBefore(int childIndex, View view, bool makeGeneral) : childIndex_(childIndex) {
  claimTouches(0, false);
  const Child* child = childAt(childIndex);
  if (!child) return;
  if (view == View::Training) {
    askThen(this, Protocol::Packet_C2S_GeneralSchoolChildTeacher::of(childIndex, child->teacherId),
            [this] { init(View::Training); });
    return;
  }
  init(view);
  if (makeGeneral) this->makeGeneral(childIndex);
}

void ChooseTeacherBefore::init(View view) {
  const Child child = childOrBlank(childIndex_);
  removeAllChildren();
  achievementIcons_.clear();
  view_ = view;
  selection_ = kNothing;
  detailPage_ = false;

  background_ = picture(this, "UI/a/a475.png", kSchoolPanelAt, kCentre, 3);
  Sprite* inner = schoolIcon(background_, "UI/a/SJ007.png", background_->contentSize().centre() - Vec{0, 10});
  inner->setContentSize({618, 410});
  inner->setScaleXY(0.85f, 0.8f);
  infoPanel_ = picture(inner, view == View::Graduate ? "UI/a/a479.png" : "UI/a/a483.png",
                       inner->contentSize().centre() + Vec{0, view == View::Training ? 130 : 20}, kCentre, 2);
  menu_ = addMenuTo<MyMenu>(background_, 10);
  projectMenu_ = addMenuTo<MyRadioMenu>(background_, 10);
  picture(this, "d625_1.png", {390, 22}, kCentre, 11);
  follow(label(this, {}, {420, 22}, 16, {251, 216, 96}, kLeft, 11), [] { return std::to_string(player::gold()); });

  if (view == View::Graduate) return addGraduate(child);
  addDetails(child);
  addProgress(child);
  if (view == View::Training) return addTraining(child);
  schoolButton(menu_, "c47", "wifeandson.chooseteacher", {background_->width() / 2, 100},
               {this, &ChooseTeacherBefore::chooseTeacher});
}

void ChooseTeacherBefore::addDetails(const Child& child) {
  addGeneralTagExt(framedPortrait(infoPanel_, child, {64, 52}), child);
  addCardLines(infoPanel_, {{"wifeandson.name", {165, 91}},
                            {child.name, {240, 91}},
                            {"wifeandson.sexy", {322, 91}},
                            {childSex(child), {397, 91}},
                            {"wifeandson.job", {165, 56}},
                            {childTemperament(child), {240, 56}},
                            {"wifeandson.skill", {322, 56}},
                            {childHobby(child), {397, 56}}});
}

void ChooseTeacherBefore::addProgress(const Child& child) {
  Sprite* groove = picture(infoPanel_, "b31.png", {300, 20}, kCentre, 2);
  progressBar_ = picture(groove, "b32.png", {26, 3}, kBottomLeft, 2);
  percentLabel_ = label(groove, {}, groove->contentSize().centre(), 16);
  const bool second = child.stage == ChildStage::kSecondPeriod;
  trainings_ = 0;
  if (!second && child.stage != ChildStage::kFirstPeriod) return progressBar_->setScaleX(0);
  trainings_ = i64{child.trainCount} + (second ? kFirstPeriodTrainings : 0);
  if (view_ == View::Training) return showProgress(strf("%.2f", trainings_ * 100.0 / kAllTrainings));
  showProgress(second ? cutPercent(trainings_) : std::to_string(trainings_ * 100 / kAllTrainings));
}

void ChooseTeacherBefore::showProgress(const std::string& percent) {
  progressBar_->setScaleX(std::min(float(trainings_) / kAllTrainings, 1.f));
  percentLabel_->setText(percent + "%");
}

void ChooseTeacherBefore::refreshJindu() {
  showProgress(cutPercent(++trainings_));
  if (Child* child = childAt(childIndex_))
    child->trainCount = child->trainCount == kFirstPeriodTrainings ? 0 : child->trainCount + 1;
}

void ChooseTeacherBefore::addTraining(const Child& child) {
  using Self = ChooseTeacherBefore;
  static constexpr Piece kAlways[] = {
      label("wifeandson.todaytraintimes", {0, -50}, 16, kGreen),
      schoolButton("c47", "wifeandson.gotrain", {70, 30}, calls<&Self::toTrain>),
      schoolButton("c47", "wifeandson.restudy", {190, 30}, calls<&Self::reStudy>),
      schoolButton("c48", "wifeandson.changeteacher", {430, 30}, calls<&Self::chooseTeacher>),
  };
  static constexpr Piece kFirstPeriod[] = {
      schoolButton("c48", "wifeandson.refreshproject", {310, 30}, calls<&Self::reProject>),
      schoolButton("c47", "wifeandson.onekeytrain", {310, -35}, calls<&Self::oneKeyTrain>),
  };
  static constexpr Piece kSecondPeriod[] = {
      schoolButton("c48", "wifeandson.preview", {310, 30}, calls<&Self::previewChildinfo>),
      schoolButton("c48", "wifeandson.backpage", {310, -35}, calls<&Self::backpage>),
  };
  const auto& offer = GlobelValue::generalSchoolProjectInfo;
  addPieces(background_, kAlways, {this, menu_});
  freeTrainLabel_ = label(background_, {}, {90, -50}, 16, kGreen);
  showFreeTrainings(i64{kFreeTrainings} - offer.trainedToday);
  if (child.stage == ChildStage::kSecondPeriod) {
    addPieces(background_, kSecondPeriod, {this, menu_});
    backpage();
  } else if (child.stage == ChildStage::kFirstPeriod) {
    addPieces(background_, kFirstPeriod, {this, menu_});
    const TapCallback tap{this, [this] { switchBlessing(blessing_->ticked()); }};
    TickBox* box = menu_->add(make<TickBox>(offer.blessOn != 0, tap), {-50, -20}, 3);
    label(box, gameText("wifeandson.godgress", GlobelValue::s_getDiscountedValue(kBlessingDiscount, kBlessingPrice)),
          {box->width() + 90, box->height() / 2}, 16);
    blessing_ = box;
    refreshMenu(kOfferColours);
  }
}

void ChooseTeacherBefore::switchBlessing(bool on) {
  if (blessing_) blessing_->setTicked(on);
  Protocol::Packet_C2S_GeneralSchoolUseGodBless::of(childIndex_, on).send();
}

void ChooseTeacherBefore::showFreeTrainings(i64 left) {
  freeTrainings_ = std::max<i64>(left, 0);
  freeTrainLabel_->setText(std::to_string(freeTrainings_) + "/" + std::to_string(kFreeTrainings));
}

void ChooseTeacherBefore::clearSelection() {
  selection_ = kNothing;
  static_cast<MyRadioMenu*>(projectMenu_)->resetMenu();
  for (Node* item : projectMenu_->children()) static_cast<MenuItem*>(item)->unselected();
}

void ChooseTeacherBefore::clearItems() {
  clearSelection();
  projectMenu_->removeAllChildren();
  detailPage_ = false;
}

MenuItem* ChooseTeacherBefore::addItem(int place, int tag, XmlRecord record, const std::string& icon, TapCallback tap) {
  MenuItem* item = button(projectMenu_, {.looks = "d856", .at = {70 + 120 * place, 140}, .tag = tag}, std::move(tap));
  label(item, record.text("name"), {item->width() / 2, 50}, 16);
  if (record) schoolIcon(item, icon, {item->width() / 2, 100}, 0.75f);
  return item;
}

void ChooseTeacherBefore::refreshMenu(const RankColours& colours) {
  clearItems();
  GlobelValue::preGeneralSchoolProjectInfo = GlobelValue::generalSchoolProjectInfo;
  for (int place = 0; u32 id : GlobelValue::generalSchoolProjectInfo.projectIds) {
    const XmlRecord project = CCDataTools::getHobbyById(id);
    const size_t rank = project.integer("effectValue");
    MenuItem* item =
        addItem(place, place, project, "Image/" + project.text("icon"), {this, &ChooseTeacherBefore::chooseProject});
    item->setUserData(id);
    label(item, CCDataTools::getChildTrainById(rank).text("name"), {item->width() / 2, 30}, 16,
          rank - 1 < colours.size() ? colours[rank - 1] : kWhite);
    ++place;
  }
}

void ChooseTeacherBefore::chooseProject(Object* sender) {
  Node* item = static_cast<Node*>(sender);
  selection_ = item->tag();
  const int effect = CCDataTools::getHobbyById(item->userData()).integer("effectType");
  const bool ofAttribute = effect >= 27 && effect <= 29;
  const float x = selection_ == 0 ? item->width() : selection_ == 3 ? 0 : item->width() / 2;
  removeBubbles();
  Node* bubble = item->add(make<Node>(), {x, item->height() + 20}, 10, kBubbleTag);
  const std::vector<::Run> runs{{ofAttribute ? "wifeandson.attributeTips" : "wifeandson.attributeTips2"},
                                {CCDataTools::getEffectNameById(effect), ofAttribute ? kRed : kGold}};
  const Node* words = bubble->add(make<MultiColourLabel>(runs, 18), {}, 1);
  picture(bubble, "d679.png", {})->stretchTo({words->width() + 20, words->height() + 12});
  scheduleOnce("TwoScendsSchdule", kBubbleSeconds, [this] { removeBubbles(); });
}

void ChooseTeacherBefore::removeBubbles() {
  for (Node* item : projectMenu_->children()) item->removeChildByTag(kBubbleTag);
}

void ChooseTeacherBefore::backpage() {
  clearItems();
  const Child child = childOrBlank(childIndex_);
  const bool keepsSkill = child.skillId != 0 && child.skillId == child.oldSkillId;
  for (int series = 1; series <= kSeries; ++series) {
    if (keepsSkill && series != CCDataTools::getTranTypeById(player::country(), child.skillId)) continue;
    const XmlRecord record = CCDataTools::getSeriesNameById(series);
    addItem(series - 1, series - 1, record, record.text("icon"), {this, [this, series] { goNextPage(series); }});
  }
}

void ChooseTeacherBefore::goNextPage(int series) {
  clearItems();
  detailPage_ = true;
  for (int place = 0; XmlRecord detail : CCDataTools::getDetailSeriesById(series)) {
    addItem(place++, detail.ident(), detail, "Image/" + detail.text("icon"),
            {this, [this, ident = detail.ident()] { selection_ = ident; }});
  }
}

void ChooseTeacherBefore::oneKeyTrain() {
  if (player::vip() < kOneKeyVip) return CCDataTools::showVipLvlRequire(kOneKeyVip);
  openWindow("OneKeyTrainLayer", forChild(childIndex_, kOneKeyZ, this));
}

void ChooseTeacherBefore::previewChildinfo() { openWindow("ChildPreviewLayer", forChild(childIndex_, kPopUpZ)); }

bool ChooseTeacherBefore::onTouchBegan(const Touch& touch) {
  for (const Weak<Node>& icon : achievementIcons_) {
    if (!icon || !icon->containsWorldPoint(touch.location) || !shownByScrollViews(*icon, touch.location)) continue;
    const XmlRecord achievement = RedChildData::getIncidentDataById(icon->tag());
    std::string what = RedChildData::TickOutFontColor(achievement.text("desc"));
    TextTools::replaceStr(what, "value", "");
    CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(std::vector{achievement.text("name"), what},
                                                                  inDesignPoints(touch.location));
  }
  if (skillTip_ && Rect(0, 0, 200, 30).contains(skillValueLabel_->fromWorld(touch.location)))
    skillTip_->setVisible(true);
  if (const MenuItem* detail = detailPage_ ? projectMenu_->itemAt(touch.location) : nullptr)
    openWindow("ShowTrainSkillLayer198", {.z = kPopUpZ, .p = jsonOf({{"series", detail->tag()}})});
  return true;
}

void ChooseTeacherBefore::onTouchEnded(const Touch&) {
  CCDescriptionLayer::Hide();
  if (skillTip_) skillTip_->setVisible(false);
}

void ChooseTeacherBefore::onLeave() {
  Layer::onLeave();
  stopOneKey();
}

}  // namespace family
