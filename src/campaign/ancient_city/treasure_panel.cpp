#include "campaign/ancient_city/treasure_panel.h"

namespace campaign::ancient {
namespace {

constexpr int kGoldUnit = 1, kGradeBoxZ = 60;

constexpr Piece kGradeSigns[] = {
    label("dialog.ancientCity.text99", {180, 170}, 18, kRed),
    picture("d872.png", {90, 110}),
};

}  // namespace

TreasurePanel::TreasurePanel(const Places& places, TapCallback take) : cellScale_(places.cellScale) {
  Sprite* panel = picture(this, "UI/a/a552_10.png", places.panel);
  Sprite* heading = picture(panel, "UI/a/a552_9.png", {panel->width() / 2, panel->height()});
  picture(heading, "d891_2.png", heading->contentSize().centre() - Vec{0, 5});
  cells_ = panel->add(make<Node>(), {});
  gradeSigns_ = panel->add(make<Node>(), {});
  addPieces(gradeSigns_, kGradeSigns);
  gradePicture_ = picture(gradeSigns_, "d873_01.png", {50, 110});

  buttons_ = addMenuTo(this);
  button(buttons_, {.looks = {"d875.png", "d875.png", "d875_1.png"}, .at = places.cheapChange, .tag = 1},
         {this, [this] { menuChangeReward(kCheapChange); }})
      ->enableWhile({this, &TreasurePanel::mayRaiseCheaply});
  SpriteItem* dear =
      button(buttons_, {.looks = {"d874.png", "d874.png", "d874_1.png"}, .at = places.dearChange, .tag = 2},
             {this, [this] { menuChangeReward(kDearChange); }});
  dear->selectedImage()->setOpacity(100);
  dear->enableWhile({this, &TreasurePanel::mayRaise});
  button(buttons_, {"c281", "dialog.ancientCity.text102", places.take, kNoTag, 15, kBrightYellow}, std::move(take));
}

void TreasurePanel::updateRightPanelInfo(int grade) {
  cells_->removeAllChildren();
  for (size_t i = 0; i < std::min(treasure().size(), kMostCells); ++i) {
    const AncientCityReward& reward = treasure()[i];
    createRewardItem(cells_, reward.rewardType, i64(reward.count) * std::max(grade, 1), {35 + 59 * int(i), 250})
        ->setScale(cellScale_);
  }
}

void TreasurePanel::setRewardRateVisiable(bool visible) {
  gradeSigns_->setVisible(visible);
  buttons_->setVisible(visible);
}

void TreasurePanel::menuChangeReward(GradeChange change) {
  spend(this,
        {.kind = change.cheap ? kCheapGradeQuestion : kDearGradeQuestion,
         .price = [change] { return change.price; },
         .pay =
             [this, change] {
               // An earlier change may have come under the question.
               if (!(change.cheap ? mayRaiseCheaply() : mayRaise())) return;
               ask(this, Packet_C2S_AncientCityChangeReward::of(change.cheap), &TreasurePanel::waitChangeRewardMsg);
             },
         .box = {.z = kGradeBoxZ, .caption = "wifeandson.nonoitce222"},
         .fill = [change](CCOKDialog& box) { box.costNotice1("dialog.ancientCity.text105", change.price, kGoldUnit); },
         .lackText = "rider.label.goldNotEnough",
         .assignsTick = true});
}

void TreasurePanel::waitChangeRewardMsg(float) {
  if (take(this, {kGradeChanged})) showGrade(answeredGrade());
}

void TreasurePanel::showGrade(int grade) {
  grade_ = grade;
  gradePicture_->setFrameNamed(strf("d871_%02d.png", grade));
  updateRightPanelInfo(grade);
}

}  // namespace campaign::ancient
