#include "campaign/ancient_city/city_window.h"
#include "campaign/ancient_city/shops/shop.h"
#include "ui/kit/animations.h"

namespace campaign::ancient {

struct CCAncientCityDialog::Show {
  const char *sheet, *frames;
  int count;
  Vec at;
};

namespace {

using Self = CCAncientCityDialog;

constexpr char kChestSheet[] = "Image/AncientCity/secretBox.plist";
constexpr float kFrameSeconds = 0.05f;
constexpr int kAnimationZ = 4096, kInspireZ = 10;
constexpr int kFloorTextsFrom = 68;
constexpr Vec kRightPanel{580, 220}, kTitleOverPanels{400, 430}, kChestGlow{68, 205};
constexpr Vec kBagCells[kMostCells] = {{60, 230}, {160, 230}, {260, 230}, {60, 80}, {160, 80}, {260, 80}};

struct Flight {
  Vec control1, control2, end;
  std::vector<int> rewardTypes;
};
constexpr Vec kFlightStart{550, 240};
constexpr float kFlightSeconds[] = {0.8f, 1.1f, 1.5f};
const Flight kFlights[] = {
    {{520, 10}, {500, 600}, {100, 300}, {26, 27, 28, 39}},
    {{510, 10}, {490, 600}, {200, 300}, {40}},
    {{500, 10}, {480, 600}, {300, 300}, {41}},
    {{490, 10}, {470, 600}, {100, 150}, {55}},
    {{480, 10}, {460, 600}, {200, 150}, {56}},
    {{470, 10}, {450, 600}, {300, 150}, {57, 67, 68, 69}},
};

const Flight* flightOf(int rewardType) {
  for (const Flight& flight : kFlights) {
    if (std::count(flight.rewardTypes.begin(), flight.rewardTypes.end(), rewardType)) return &flight;
  }
  return nullptr;
}

Colour difficultyColour(int difficulty) {
  constexpr Colour kFromTwo[] = {kBlue, kGreen, {255, 255, 0}, kRed, {160, 32, 240}, {255, 102, 0}};
  return difficulty >= 2 && difficulty <= 7 ? kFromTwo[difficulty - 2] : kWhite;
}

Vec formationCell(int cell) {
  if (cell < 1 || cell > 9) return {};
  return {20 + 40 * ((cell - 1) % 3), 100 - 40 * ((cell - 1) / 3)};
}

void addTroop(Node* screen, XmlRecord troop) {
  if (!troop) return;
  label(picture(screen, "UI/a/a406.png", {310, 290}), troop.text("name"), {220, 20}, 20,
        difficultyColour(troop.integer("difficulty")));
  Sprite* formation = picture(screen, "UI/a/a552_7_" + troop.text("formationId") + ".png", {400, 200});
  formation->setContentSize({122, 122});
  const auto cellsAndTexts = TextTools::mySplitStr(troop.text("armys"), ",");
  for (size_t i = 0; i + 1 < cellsAndTexts.size(); i += 2) {
    label(formation, cellsAndTexts[i + 1], formationCell(config::toInt(cellsAndTexts[i])), 23);
  }
}

bool wasJustFound(int rewardType) {
  return std::any_of(lastRewards().begin(), lastRewards().end(),
                     [=](const AncientCityReward& found) { return found.rewardType == rewardType; });
}

}  // namespace

void Self::runOnceAnimation(const Show& show, Node* parent, std::function<void()> then) {
  hold();
  sheets_.load(show.sheet);
  if (animation_) animation_->removeFromParent();
  animation_ = playOnce(parent, {show.frames, show.count, show.count * kFrameSeconds}, show.at, kAnimationZ,
                        {this, [this, then](Node* sprite) {
                           sprite->removeFromParent();
                           release();
                           then();
                         }});
}

void Self::createAncientCityTitle(Vec at) {
  const std::string floor = gameText("dialog.ancientCity.text44", currentFloor());
  label(picture(stage_, "UI/a/a552_5.png", at, kCentre, 1),
        gameText("dialog.ancientCity.text.new", cityRecord(cityId_).text("name"), floor), {110, 25}, 20);
}

void Self::createAncientCityExtNotice() {
  label(picture(stage_, "UI/a/a412.png", {400, 35}), "dialog.ancientCity.text13", {90, 13}, 20, kRed);
}

// ---- A troop.

void Self::revealTroop() {
  hold();
  auto enter = [this] {
    runOnceAnimation({"Image/AncientCity/enterSence.plist", "QT075_00%02d.png", 10, {380, 220}}, stage_,
                     [this] { createAncientCityLayer(true); });
  };
  overlay_->runAction(act::sequence({act::scaleTo(0.5f, 1.3f), act::scaleTo(0.5f, 1), act::call({this, enter})}));
}

void Self::createAncientCityLayer(bool fresh) {
  Sprite* screen = picture(stage_, "UI/a/a552_6.png", {400, 210});
  createAncientCityTitle({400, 420});
  addTroop(screen, troopRecord(cityId_));
  addPortrait(screen, floorRecord(cityId_).text("icon"), {230, 200});
  if (floorRecord(cityId_)) {
    textBlock(picture(screen, "UI/a/a417.png", {310, 100}),
              gameText(strf("dialog.ancientCity.text%d", currentFloor() + kFloorTextsFrom)), {210, 30}, 20, kWhite,
              {410});
  }
  createInspirePanel();

  Menu* buttons = addMenuTo(screen);
  button(buttons, {.looks = {"f59.png", "f59_2.png"}, .at = {628, 200}}, whenIdle(&Self::menuGeneralCallback));
  button(buttons, {.looks = {"f58.png", "f58_2.png"}, .at = {628, 130}}, whenIdle(&Self::menuEqCallback));
  if (fresh) {
    createAncientCityButton(buttons, 105, "dialog.ancientCity.text66", "UI/a/a552_8_1.png", &Self::skipCallback);
    createAncientCityButton(buttons, 240, "dialog.ancientCity.text6", "UI/a/a552_8_2.png", &Self::attackCallback);
    createAncientCityButton(buttons, 375, "dialog.ancientCity.text7", "UI/a/a552_8_3.png", &Self::randerCallback);
    createAncientCityButton(buttons, 510, "dialog.ancientCity.text8", "UI/a/a552_8_4.png", &Self::escapeCallback);
    return;
  }
  if (currentFloor() != 1)
    createAncientCityButton(buttons, 310, "dialog.ancientCity.text5", "UI/a/a552_8_1.png", &Self::fornicationCallback);
  button(buttons, {"c47", "dialog.crop.apply.text14", {435, 35}, kNoTag, 18, kBrightYellow},
         whenIdle(&Self::closeAncientCitySence));
  button(buttons, {"c69", "dialog.ancientCity.text89", {165, 35}, kNoTag, 18, kBrightYellow},
         whenIdle(&Self::continueChallenge));
}

void Self::createAncientCityButton(Menu* buttons, float x, const char* caption, const char* sign, Action action) {
  MenuItem* item =
      button(buttons, {.looks = "c69", .text = caption, .at = {x, 35}, .colour = kBrightYellow, .off = {20, 0}},
             whenIdle(action));
  picture(item, sign, {40, 33}, kCentre, 11);
}

void Self::createInspirePanel() {
  static constexpr struct {
    const char *sign, *caption;
    float x;
  } kKinds[] = {{"d391.png", "dialog.pvp.text11", 15}, {"d392.png", "dialog.pvp.text12", 105}};

  Sprite* panel = picture(stage_, "UI/a/a355.png", {120, 297}, kCentre, kInspireZ);
  const float y = panel->height() / 2;
  for (size_t kind = 0; kind < inspiration_.size(); ++kind) {
    const auto& [sign, caption, x] = kKinds[kind];
    picture(panel, sign, {x, y});
    label(panel, gameText(caption) + ":", {x + 35, y}, 16);
    inspirationLabels_[kind] = addDigits(panel, std::to_string(inspiration_[kind]), {x + 65, y});
  }
  MenuItem* item =
      button(addMenuTo(stage_, kInspireZ), {.looks = "c62", .at = {75, 250}}, whenIdle(&Self::inspireButtonCallBack));
  picture(item, "d390.png", item->contentSize().centre());
  textBlock(item, "dialog.pvp.text14", {12, item->height() - 8}, 16, kPaleYellow, {32}, kTopLeft);
}

// ---- Other people.

void Self::createChallengerLayer() {
  addChallengerCard(stage_, cityId_, whenIdle(&Self::challengeCallback), whenIdle(&Self::refuseCallback));
}

void Self::createSecretShopLayer() {
  stage_->addChild(make<Shop>(Shop::kOnTheWalk, whenIdle(&Self::closeSecretShopCallback)));
}

// ---- The bag, and the chest that fills it.

void Self::createRewardLayer(const Bag& rewards, bool animate) {
  if (rewardPanel_) rewardPanel_->removeFromParent();
  Sprite* panel = picture(stage_, "UI/a/a552_10.png", {210, 220});
  rewardPanel_ = panel;
  addHeading(panel, "d891_2.png", {180, 330});
  std::vector<Vec> sparkles;
  for (size_t i = 0; i < std::min(rewards.size(), kMostCells); ++i) {
    createRewardItem(panel, rewards[i].rewardType, rewards[i].count, kBagCells[i]);
    if (wasJustFound(rewards[i].rewardType)) sparkles.push_back(kBagCells[i] + Vec{0, 20});
  }
  if (rewards.size() >= kMostCells) addDeadArrow(panel, "d725.png", {330, 150});
  if (!animate) return;
  if (sparkles.empty()) return openRewardEndEnterSelectLayer();

  sheets_.load("Image/AncientCity/itemSprite.plist");
  const Frames frames{"QT076_00%02d.png", 10, 10 * kFrameSeconds};
  for (size_t i = 0; i + 1 < sparkles.size(); ++i) playOnce(panel, frames, sparkles[i], kAnimationZ);
  playOnce(panel, frames, sparkles.back(), kAnimationZ, {this, &Self::openRewardEndEnterSelectLayer});
}

void Self::revealChest() {
  runOnceAnimation({kChestSheet, "QT071_00%02d.png", 10, {430, 250}}, stage_, [this] { chestLayer(); });
}

void Self::chestLayer() {
  createAncientCityTitle(kTitleOverPanels);
  if (lastRewardsAreChest()) createRewardLayer(bag_, false);
  Sprite* room = addRoomPanel(stage_, kRightPanel);
  addHeading(room, "d891_3.png", {180, 210});
  picture(picture(room, "UI/a/a552_12.png", {180, -30}), "d891_4.png", {160, 40});
  Menu* lid = addMenuTo(picture(room, "UI/a/a552_13.png", {185, 88}));
  button(lid, {.looks = {}, .at = {56, 58}}, whenIdle(&Self::openRewardCallback))->setContentSize({67, 40});
  chest_ = room->parent();
  animation_ = playForever(chest_, {"QT072_00%02d.png", 12, 0.9f}, kChestGlow, kAnimationZ);
  createAncientCityExtNotice();
}

void Self::openRewardCallback() {
  runOnceAnimation({kChestSheet, "QT073_00%02d.png", 13, kChestGlow}, chest_, [this] { openRewardEnd(); });
}

void Self::openRewardEnd() {
  hold();
  bool lastFlies = false;
  if (lastRewardsAreChest()) {
    for (const AncientCityReward& reward : lastRewards()) {
      toastGain(reward.rewardType, reward.count);
      lastFlies = flyToBag(reward.rewardType, &reward == &lastRewards().back());
    }
  }
  if (!lastFlies) changeReward1();
}

bool Self::flyToBag(int rewardType, bool last) {
  const Flight* path = flightOf(rewardType);
  if (!path) return false;
  for (const float& seconds : kFlightSeconds) {
    std::vector steps{
        act::together({act::bezierTo(seconds, path->control1, path->control2, path->end), act::fadeIn(seconds)})};
    if (last && &seconds == std::end(kFlightSeconds) - 1) steps.push_back(act::call({this, &Self::changeReward1}));
    steps.push_back(act::remove());
    picture(stage_, "UI/a/a552_16.png", kFlightStart, kCentre, kAnimationZ)->runAction(act::sequence(std::move(steps)));
  }
  return true;
}

void Self::changeReward1() {
  bag_ = treasure();
  createRewardLayer(bag_, true);
}

void Self::openRewardEndEnterSelectLayer() {
  leaveSence();
  release();
  selectLayer(currentFloor() != kLastFloor && currentFloor() != kSecretFloor);
}

void Self::selectLayer(bool mayGoOn) {
  createAncientCityTitle(kTitleOverPanels);
  createRewardLayer(treasure(), false);
  Menu* buttons = addMenuTo(addRoomPanel(stage_, kRightPanel));
  auto addChoice = [&](const char* caption, float y, Action action) {
    button(buttons, {"c281", caption, {180, y}, kNoTag, 15, kBrightYellow}, whenIdle(action));
  };
  if (mayGoOn) {
    addChoice("dialog.ancientCity.text25", 100, &Self::continueMoveCallback);
    addChoice("dialog.ancientCity.text23", -20, &Self::getRewardAndLeaveCallback);
  } else {
    addChoice("dialog.ancientCity.text23", 100, &Self::getEndReward);
  }
  createAncientCityExtNotice();
}

// ---- The secret room.

void Self::revealSecretRoom() {
  overlay_->setFile("UI/a/a556.png");
  runOnceAnimation({"Image/AncientCity/secretRoom.plist", "1040101_5_tx2_00%02d.png", 15, {400, 250}}, stage_,
                   [this] { secretRoomLayer(); });
}

void Self::secretRoomLayer() {
  bag_ = treasure();  // this floor has no chest to bring it up to date
  createAncientCityTitle(kTitleOverPanels);
  createRewardLayer(treasure(), false);
  addSecretRoom(stage_, kRightPanel, whenIdle(&Self::repairSecretRoomCallback), whenIdle(&Self::getEndReward));
  createAncientCityExtNotice();
}

}  // namespace campaign::ancient
