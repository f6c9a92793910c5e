/*
 * Steers the replay through its phases and ties each button to the phases in which it may be used.
 * The opening animation ends by starting the scene's lanes; the scene's watch or the skip button
 * then calls endBattle, and once the verdict has played the phase becomes kOver. Replay resets the
 * scene and returns to the opening. The scene creates its report list after this menu, so the
 * constructors must not touch that list.
 */
#include "battle/group/group_menu.h"

#include "battle/controls/report_area.h"
#include "battle/group/duel.h"
#include "battle/group/duel_list.h"
#include "battle/group/field.h"
#include "battle/group/group_scene.h"
#include "battle/group/win_streaks.h"
#include "battle/verdict.h"
#include "platform/utf8.h"
#include "ui/flows/countries.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

constexpr Vec kReportAreaAt{50, 150};

}  // namespace

battleMenuLayer::battleMenuLayer(CCGroupBattleSence* scene, GroupBattleData* report)
    : battleMenuLayer(scene, ownReward(*report), 455) {
  // The shared constructor has already added the titles, so the picture goes to z -1 to lie behind
  // them.
  picture(this, "a125.png", {400, 440}, kCentre, -1);
  // The shared constructor leaves this null. Each public constructor must set it, because sliding
  // the list and replaying use it unchecked.
  reportArea_ = addReportArea(this, report, kReportAreaAt);
}

battleMenuLayer::battleMenuLayer(CCGroupBattleSence* scene, std::optional<OwnReward> reward, float titleY)
    : scene_(scene), reward_(std::move(reward)) {
  fitToScreen(this);
  menu_ = addMenuTo<Menu>(this);
  auto addButton = [&](ButtonTag tag, const char* caption, float x) -> MenuItem* {
    return button(menu_, {{"c47_1.png", "c47_2.png", "c47_3.png"}, caption, {x, 30}, tag, 18, kWhite},
                  {this, &battleMenuLayer::menuCallback});
  };
  MenuItem* skip = addButton(kSkipTag, "battle.group.text4", 730);
  // The comparison relies on the order of Phase. The button is visible during the opening but
  // enabled only once the lanes have started.
  skip->showWhile({this, [this] { return phase_ <= kFighting; }});
  skip->enableWhile({this, [this] { return phase_ == kFighting; }});
  listButton_ = addButton(kListTag, "battle.group.text5", 600);
  MenuItem* share = menu_->add(make<LabelItem>(labelOf("chat.showreportitem", 20, kPaleYellow),
                                               TapCallback{this, &battleMenuLayer::reportItemCallback}),
                               {200, 20}, 10);
  // Exit stands at the same place as skip. Their phases do not overlap, so the two are not shown
  // together.
  for (MenuItem* item : {addButton(kReplayTag, "battle.group.text10", 470), listButton_,
                         addButton(kExitTag, "battle.group.text11", 730), share})
    item->showWhile({this, [this] { return phase_ == kOver; }});

  attackTitle_ = label(this, {}, {250, titleY}, 15, kPaleYellow);
  defenseTitle_ = label(this, {}, {550, titleY}, 15, kPaleYellow);
  result_ = add(make<Node>(), {});
  schedule(&battleMenuLayer::animSchedule, 1);
}

std::string battleMenuLayer::titleOf(bool attacking) const {
  const GroupSide& side = scene_->side(attacking);
  return strf("%s%d/%d", side.name.c_str(), side.waiting(), int(side.teams.size()));
}

void battleMenuLayer::updateTitle() {
  attackTitle_->setText(titleOf(true));
  defenseTitle_->setText(titleOf(false));
}

void battleMenuLayer::animSchedule(float) {
  // Unscheduling itself makes the repeating timer fire once per opening.
  unschedule(&battleMenuLayer::animSchedule);
  add(make<Sprite>(), kScreenCentre)
      ->runAction(act::sequence(
          {playOver(0.5f, frameAnimation("TZTX001", 11)), act::call({this, &battleMenuLayer::animCallback1})}));
}

void battleMenuLayer::animCallback1(Node* opening) {
  opening->removeFromParent();
  // Starting the lanes also sets the scene's watch for the end, which skip has to stop; hence skip
  // is enabled after this, by the phase.
  scene_->startLanes();
  phase_ = kFighting;
}

void battleMenuLayer::endBattle() {
  for (const GroupDuel& duel : scene_->duels) {
    // Matters after a skip, when fights may still be running. A duel without a report has no fight
    // to stop.
    if (duel.fight) duel.fight->stopAllAction();
  }
  phase_ = kVerdict;
  const int result = scene_->result;
  // A draw gets the defeat effect. An unknown result gives an empty name, for which showResult
  // goes straight to the buttons.
  showResult(result == kBattleWon                              ? kVictoryEffect
             : result == kBattleLost || result == kBattleDrawn ? kDefeatEffect
                                                               : "");
}

void battleMenuLayer::showResult(const std::string& effect) {
  result_->removeAllChildren();
  // Without an effect there is no animation whose end could change the phase, so it changes here,
  // and no reward is drawn.
  if (effect.empty()) return resumeButton();
  showVerdict(result_, effect, kScreenCentre, 0.5f, {this, &battleMenuLayer::animCallback2})->setZ(0);
  if (reward_) showOwnReward(result_, *reward_, 185, 20);
}

void battleMenuLayer::menuCallback(Object* sender) {
  switch (tagOf(sender)) {
    // The -1 makes checkEnd stop the watch without calling endBattle, which then runs just once,
    // from here.
    case kSkipTag: scene_->checkEnd(-1); return endBattle();
    case kListTag: return slideList(!scene_->reportLayer->isShown());
    case kReplayTag: return playAgain();
    case kExitTag: return leaveReplay(this);
  }
}

// The list would lie over the panel and take its taps.
void battleMenuLayer::reportItemCallback(Object*) {
  if (scene_->reportLayer->isShown()) slideList(false);
  reportArea_->showReport();
}

void battleMenuLayer::slideList(bool in) {
  // The button stays disabled until the curtain arrives and reportCallback enables it again, so it
  // cannot reverse a slide halfway.
  listButton_->setEnabled(false);
  if (in) reportArea_->setVisible(false);
  scene_->reportLayer->slide(in, {this, &battleMenuLayer::reportCallback});
}

void battleMenuLayer::playAgain() {
  phase_ = kOpening;
  reportArea_->setVisible(false);
  result_->removeAllChildren();
  scene_->replay();
  // Read before slideList, which flips the flag at once.
  const bool listShown = scene_->reportLayer->isShown();
  if (listShown) slideList(false);
  // The curtain takes 0.5 seconds to leave, so 0.6 keeps the opening from starting under it.
  schedule(&battleMenuLayer::animSchedule, listShown ? 0.6f : 0.1f);
}

// The scene must have set winNumLayer before it makes this menu: the pointer is copied here and
// used at the end of the constructor.
battleMenuLayerNew::battleMenuLayerNew(CCGroupBattleSenceNew* scene, GroupBattleDataNew* report)
    : battleMenuLayer(scene, ownReward(*report), 445), streaks_(scene->winNumLayer) {
  picture(this, "UI/a/a697.png", {400, 440}, kCentre, -1)->stretchTo({642, 85});
  label(this, countryName(report->attackCountry), {110, 445}, 20);
  label(this, countryName(report->defenseCountry), {690, 445}, 20);
  label(this, "dialog.pvp.text20", {140, 445}, 15);
  label(this, "dialog.pvp.text21", {660, 445}, 15);
  reportArea_ = addReportArea(this, report, kReportAreaAt);
  streaksButton_ = streaksHandle(menu_, "c316_2.png", {770, 390}, {this, &battleMenuLayerNew::openStreaks});
  streaks_->whenClosed = {this, [this] { streaksButton_->setVisible(true); }};
}

std::string battleMenuLayerNew::titleOf(bool attacking) const {
  constexpr int kFullSide = 30;
  const GroupSide& side = scene_->side(attacking);
  const std::string name = utf8::shortened(titleOfSide(side.name), 25, 10);
  // The two titles mirror each other, for example "name 12/30" on the left and "12/30 name" on the
  // right. The total is fixed and does not come from the number of teams.
  return attacking ? strf("%s %d/%d", name.c_str(), side.waiting(), kFullSide)
                   : strf("%d/%d %s", side.waiting(), kFullSide, name.c_str());
}

void battleMenuLayerNew::openStreaks() {
  // The streaks panel does not open over the list; in turn, the list button closes the panel
  // before the list slides.
  if (scene_->reportLayer->isShown()) return;
  streaksButton_->setVisible(false);
  streaks_->setVisible(true);
}

void battleMenuLayerNew::menuCallback(Object* sender) {
  switch (tagOf(sender)) {
    case kSkipTag: streaks_->showWinNumResult(*scene_); break;
    case kListTag: streaks_->close(); break;
    case kReplayTag: streaks_->clearItemInfo(); break;
  }
  // The base handler runs last, after the panel has been brought into line with the button. Exit
  // needs nothing from the panel.
  battleMenuLayer::menuCallback(sender);
}

}  // namespace battle
