/*
 * Shows how a personal battle ended, with its losses, reward and grade, and offers to replay it,
 * leave it or post its link. The constructor builds everything from the report and, for the
 * player's own battle, may also send a draft request. Replay removes the dialog and restarts the
 * battle layer found in the same scene, while exit leaves the replay or first opens a page of
 * advice. The handlers go on reading the report after construction, so it must outlive the dialog.
 */
#include "battle/controls/result_dialog.h"

#include <random>

#include "battle/controls/battle_controls.h"
#include "battle/controls/report_area.h"
#include "battle/controls/share_dialogs.h"
#include "battle/personal/battle_layer.h"
#include "battle/personal/battle_scene.h"
#include "config/colours.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "platform/clock.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace battle {
namespace {

constexpr int kReplayZ = 555, kExitZ = 556, kLinkZ = 10, kShareDialogZ = 30;

struct RewardLook {
  std::string icon, name, colour;
};

// Gives nothing for a type without a case or an id without a record, and addRewardIcon then tries
// the next reward. An item takes its colour from its quality, a purple or orange reward from the
// reward table, and a material is white.
std::optional<RewardLook> lookOf(const ResourceInfo& reward) {
  constexpr int kMaterial = 24, kOtherMaterial = 42;
  switch (reward.type) {
    case cost_type::kItem:
      if (XmlRecord item = StoreLookups::getItemInfo(reward.itemId)) {
        return RewardLook{"Image/" + item.text("icon"), item.text("name"),
                          TypeLookups::getQualityTypeInfo(item.integer("qualityType")).text("color")};
      }
      break;
    // Here icon1 is used as it stands, without the "Image/" folder that items and materials need
    // in front.
    case cost_type::kPurple:
    case cost_type::kOrange:
      if (XmlRecord kind = TypeLookups::getRewardInfo(reward.type))
        return RewardLook{kind.text("icon1"), kind.text("name"), kind.text("color")};
      break;
    case kMaterial:
    case kOtherMaterial:
      if (XmlRecord material = StoreLookups::getMaterialInfo(reward.itemId))
        return RewardLook{"Image/" + material.text("icon"), material.text("name"), "0xffffff"};
      break;
  }
  return std::nullopt;
}

void draftAutomatically() {
  if (!DraftDialogStatics::isAutoDraft) return;
  GlobelValue::maxDraftNum = draft::most();  // the battle has cost soldiers
  if (GlobelValue::maxDraftNum == 0) return;
  // An earlier draft answer is dropped before the request goes out, so that it cannot be taken for
  // the answer to this one.
  Answers::clear(Protocol::Packet_S2C_DraftRes::kId);
  Protocol::Packet_C2S_Draft request;
  request.count = GlobelValue::maxDraftNum;
  request.send();
}

// A page of advice, 1 to 4, that the player's city is far enough for.
int drawGuidePage() {
  // The remainder gives 0 to 3, so a draw of 7 means page 4. At city level 5 a drawn page 3 falls
  // back to page 2.
  std::mt19937 dice(clocks::now());
  const int page = dice() % 4 + 1, level = player::cityLevel();
  if (page == 2 && level < 2) return 1;
  if (page == 3 && level <= 8) return 2;
  return page;
}

}  // namespace

BattleResultDialog::BattleResultDialog(PersonalBattleData* report, bool lookupOnly) : report(report) {
  fitToScreen(this);
  picture(this, "a90.png", {400, 215});
  addOutcome();
  addFigures();
  addGrade();
  addRewardIcon();

  // The menu must exist before addShareButtons and addReportAreas run, since both put their items
  // on it.
  menu = add(make<Menu>(), {}, kLinkZ, kMenuTag);
  replayItem = button(menu, {"c47", "battle.menuitem.replay", {340, 70}, kNoTag, 16, kWhite, kReplayZ},
                      {this, &BattleResultDialog::menuReplayCallback});
  exitItem = button(menu, {"c47", "battle.menuitem.exit", {460, 70}, kNoTag, 16, kWhite, kExitZ},
                    {this, &BattleResultDialog::menuExitCallback});
  if (isOwn()) {
    if (!lookupOnly) addShareButtons();
    draftAutomatically();
  }
  addReportAreas();
}

// Only the attacker owns the report. A player who was the defender gets no share buttons, no
// automatic draft and no advice on leaving.
bool BattleResultDialog::isOwn() const { return report->attackerName == player::name(); }

void BattleResultDialog::addOutcome() {
  constexpr const char* kPictures[] = {"d344_1.png", "d344_3.png", "d344_2.png"};  // won, lost, drawn
  std::string title = report->attackerName;
  // The result serves as an index into kPictures, so the range test has to come first. A draw has
  // its own picture but counts as failed, both in the title and for the advice in
  // menuExitCallback. A result out of range shows just the attacker's name.
  if (report->result >= kBattleWon && report->result <= kBattleDrawn) {
    isFailed = report->result != kBattleWon;
    picture(this, kPictures[report->result - kBattleWon], {400, 368});
    title += gameText(isFailed ? "battle.resultlabel.failed" : "battle.resultlabel.success");
  }
  label(this, title, {400, 335}, 15, kCream);
  logDebug("battle result=%d", report->result);
}

void BattleResultDialog::addFigures() {
  const std::pair<Text, i64> rows[] = {
      {"battle.resultlabel.jgsunshi", losses(true)},
      {"battle.resultlabel.fssunshi", losses(false)},
      {TypeLookups::getRewardInfo(report->rewardType).text("name"), report->rewardAmount},
  };
  float y = 300;
  for (const auto& [caption, value] : rows) {
    picture(this, "a91.png", {400, y});
    label(this, caption, {340, y}, 15);
    add(make<BitmapLabel>(std::to_string(value), "fonts/arial16.fnt"), {443, y});
    y -= 33;
  }
}

// Reports before kWithSoldiersLeft carry the losses ready-made. Later ones list the soldiers left,
// so the loss is summed per general: 500 and 300 soldiers with 200 and 0 left give 300 + 300 =
// 600.
i64 BattleResultDialog::losses(bool firstSide) const {
  if (report->version < PersonalBattleData::kWithSoldiersLeft)
    return firstSide ? report->attackerLoss : report->defenderLoss;
  i64 lost = 0;
  for (const GeneralInfo& general : report->generals(firstSide))
    lost += general.soldiers - getLostSoldier(general.position, firstSide);
  return lost;
}

// Returns the soldiers left at a position, not those lost. Without a record it returns 0, so
// losses counts that general's whole force as lost; if a position occurs twice, the last record
// wins.
i64 BattleResultDialog::getLostSoldier(unsigned char position, int firstSide) const {
  i64 left = 0;
  for (const generalLost& record : firstSide ? report->attackerLeft : report->defenderLeft) {
    if (record.position == position) left = record.soldiers;
  }
  return left;
}

// The animation's number is the grade plus 2, so grade 1 plays QT003 and grade 9 plays QT011. The
// frame counts must match the pictures in each set: 11 for grade 1, 10 for grades 2 to 7, and 5
// for 8 and 9.
void BattleResultDialog::addGrade() {
  const int grade = report->grade;
  if (grade < 1 || grade > 9) return;
  const auto [seconds, frames] = grade == 1   ? std::pair{0.7f, 11}
                                 : grade <= 7 ? std::pair{0.6f, 10}
                                              : std::pair{0.3f, 5};
  runResultFiniteTimeTX(strf("QT0%02d", grade + 2), seconds, frames, {470, 160});
}

void BattleResultDialog::runResultFiniteTimeTX(std::string name, float duration, int frames, Vec at) {
  auto* animation = make<Animation>();
  for (int number = 1; number <= frames; ++number) {
    // Frames are numbered from 1 with two digits, as in QT003_01.png. One that is not found is
    // left out, so no null gets into the animation.
    if (SpriteFrame* frame = resources().spriteFrameByName(strf("%s_%02d.png", name.c_str(), number)))
      animation->frames.push_back(frame);
  }
  add(make<Sprite>(), at)
      ->runAction(act::sequence({playOver(duration, animation), act::call({this, &BattleResultDialog::callback})}));
}

void BattleResultDialog::callback(Node*) { logDebug("BattleResultDialog::callback"); }

void BattleResultDialog::addRewardIcon() {
  constexpr float kWidestUnscaled = 85;
  // The list begins with the merit, which has no icon.
  std::optional<RewardLook> look;
  // The search stops at the first reward that has a look, so at most one icon is shown. If none
  // has, the frame is not drawn either.
  for (size_t i = 0; i < report->materials.size() && !look; ++i) look = lookOf(report->materials[i]);
  if (!look) return;
  Sprite* frame = picture(this, "a92.png", {339, 160});
  Sprite* icon = frame->add(resources().spriteWithFile(look->icon, "d756.png"), {frame->width() / 2, 67});
  // An icon 100 wide shrinks to 80, while one of exactly 85 keeps its size.
  if (icon->width() > kWidestUnscaled) icon->setScale(0.8f);
  label(frame, look->name, {frame->width() / 2, 13}, 15, ColourTools::getColorCCC3(look->colour));
}

// Both stay hidden: sharing outside the game is switched off in this edition.
void BattleResultDialog::addShareButtons() {
  // shareItem is created only if both the report and the global setting allow it, whereas
  // shareNewItem is made in either case.
  if (report->shareFlag == 1 && GlobelValue::s_isShare) {
    shareItem = button(menu, {.looks = {"UI/a/share0.png", "UI/a/share1.png"}, .at = {750, 130}, .z = kExitZ},
                       {this, &BattleResultDialog::menuShareCallback});
    shareItem->setScale(0.8f);
    shareItem->setVisible(false);
  }
  shareNewItem = button(menu, {"c210", "battle.share.new", {42, 52}, kNoTag, 14, kCream, kExitZ},
                        {this, &BattleResultDialog::menuShareCallbackNew});
  shareNewItem->setVisible(false);
}

void BattleResultDialog::addReportAreas() {
  auto addLink = [&](const char* key, float x, void (BattleResultDialog::*tapped)(Object*)) {
    menu->add(make<LabelItem>(labelOf(key, 20, kPaleYellow), TapCallback{this, tapped}), {x, 20}, kLinkZ);
  };
  addLink("chat.showreportitem", 500, &BattleResultDialog::reportItemCallback);
  // The second link and panel exist only for a report listed in the arena's map, so both link
  // handlers test athleticsArea before using it. The two panels hold the same report; isArenaPair
  // makes this one post it with the arena flag set.
  if (GlobelValue::s_athleticsReportIdMap.contains(report->reportId)) {
    addLink("chat.show_athletics_reportitem", 240, &BattleResultDialog::reportAthleticsItemCallback);
    athleticsArea = addReportArea(this, report, {125, 150});
    athleticsArea->isArenaPair = true;
    athleticsArea->setTitle(gameText("chat.show_athletics_report"));
  }
  reportArea = addReportArea(this, report, {550, 150});
}

void BattleResultDialog::menuReplayCallback(Object*) {
  // The parent has to be fetched before removeFromParent, which cuts the link to it and may free
  // the dialog. The steps after the removal therefore use only this local pointer and no members.
  Node* scene = parent();
  if (!scene) return;
  removeFromParent();
  if (auto* controls = scene->child<BattleUILayer>(CCPersonerBattleScene::kUiLayerTag)) {
    controls->setTouchEnabled(true);
    controls->child<Menu>(BattleUILayer::kMenuTag)->setTouchEnabled(true);
  }
  if (auto* battle = scene->child<CCPersonerBattleLayer>(CCPersonerBattleScene::kBattleLayerTag)) {
    battle->setTouchEnabled(true);
    battle->rePlay();
  }
}

void BattleResultDialog::menuExitCallback(Object*) {
  logDebug("BattleResultDialog::menuExitCallback");
  // Another battle may have been announced while this one was watched.
  if (GlobelValue::reportId == report->reportId) GlobelValue::reportId.clear();
  // The order of the tests matters. Someone else's report leaves the flag alone because isOwn
  // comes first, while the player's own report clears it even after a win because isFailed comes
  // last.
  if (isOwn() && std::exchange(GlobelValue::showBattleFailedGuide, false) && isFailed) {
    // When the advice opens, only the dialog goes and leaveReplay is not called. If the window
    // cannot be opened, the player leaves the replay as usual.
    if (openWindow("CCBattleFailedGuide"_door, {.p = jsonOf({{"page", drawGuidePage()}})})) return removeFromParent();
  }
  leaveReplay(this);
}

// The two panels never show together: each link hides the other's panel first. showReport toggles,
// so a second tap on the same link closes its panel.
void BattleResultDialog::reportItemCallback(Object*) {
  if (athleticsArea) athleticsArea->setVisible(false);
  reportArea->showReport();
}

void BattleResultDialog::reportAthleticsItemCallback(Object*) {
  reportArea->setVisible(false);
  if (athleticsArea) athleticsArea->showReport();
}

void BattleResultDialog::menuShareCallback(Object*) {
  // With the menu's touches off, replay and exit cannot be tapped beneath the share dialog.
  menu->setTouchEnabled(false);
  addChild(make<BattleShareDialog>(report), kShareDialogZ);
}

void BattleResultDialog::menuShareCallbackNew(Object*) {
  // A second tap closes the dialog. The member is cleared as the dialog is removed, so it does not
  // point at a removed node and the next tap builds a new one.
  if (shareNewDialog) return std::exchange(shareNewDialog, nullptr)->removeFromParent();
  shareNewDialog = add(make<BattleShareDialogNew>(report, this), {}, kShareDialogZ);
}

}  // namespace battle
