#include "campaign/ancient_city/parts.h"

#include <random>

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "state/globel_value.h"
#include "ui/items/rewards.h"
#include "ui/kit/figures.h"
#include "ui/resources/resource_manager.h"

namespace campaign::ancient {
namespace {

constexpr int kFirstTaunt = 76, kTaunts = 6;

std::string taunt() {
  return gameText(strf("dialog.ancientCity.text%d", kFirstTaunt + int(std::random_device()() % kTaunts)));
}

std::string stakeIn(int cityId) {
  std::string stake;
  for (XmlRecord reward : cityRecord(cityId).child("Challenger").children("Reward")) {
    stake += rewardName(reward.integer("costType")) + "*" + reward.text("maxValue") + " ";
  }
  return stake;
}

}  // namespace

TextNode* addDigits(Node* parent, std::string text, Vec at, Vec anchor) {
  auto* digits = figureLabel(parent, std::move(text), at, kLabelZ);
  digits->setAnchor(anchor);
  return digits;
}

void addPortrait(Node* parent, const std::string& icon, Vec at) {
  Sprite* frame = picture(parent, "UI/a/a113.png", at);
  if (icon.empty()) return;
  frame->add(resources().spriteWithFile("Image/" + icon, "d756.png"), frame->contentSize().centre())
      ->stretchTo({76, 76});
}

void addHeading(Node* parent, const char* words, Vec at) {
  picture(picture(parent, "UI/a/a552_9.png", at), words, {100, 23});
}

void addDeadArrow(Node* parent, const char* arrow, Vec at) {
  picture(picture(parent, "c51_1.png", at), arrow, {22, 50});
}

Node* rewardIcon(int rewardType, float size) {
  const std::string icon = TypeLookups::getRewardInfo(rewardType).text("icon1");
  return icon.empty() ? make<Node>() : rewardCell({.picture = icon, .name = {}, .count = {}}, {size, size});
}

Sprite* createRewardItem(Node* parent, int rewardType, i64 count, Vec at) {
  Sprite* cell = picture(parent, "d856_1.png", at);
  cell->add(rewardIcon(rewardType, 76), {53, 100});
  label(cell, rewardName(rewardType), {53, 50}, 18, kBrightYellow);
  label(cell, std::to_string(count), {53, 28}, 18, kBrightYellow);
  return cell;
}

void addChallengerCard(Node* parent, int cityId, TapCallback challenge, TapCallback refuse) {
  static constexpr Piece kLayout[] = {
      label("dialog.ancientCity.text9", {390, 280}, 23).boxed(400, 25, Align::Left),
      label("dialog.ancientCity.text18", {320, 130}, 20).boxed(400, 25, Align::Left),
      label("dialog.ancientCity.text57", {300, 80}, 20, kRed).boxed(400, 25, Align::Left),
  };
  const auto& met = GlobelValue::s_ancientCityMeetPlayer;
  Sprite* card = picture(parent, "UI/a/a340.png", kScreenCentre);
  addPieces(card, kLayout);
  addPortrait(card, StoreLookups::getGeneralInfo(met.generalId).text("icon"), {70, 190});

  const std::string name = gameText("dialog.ancientCity.text37", met.playerName);
  const std::string who = name + " " + gameText("dialog.ancientCity.text26") + std::to_string(met.level) + " " +
                          gameText("dialog.ancientCity.text27") + std::to_string(met.power);
  textBlock(card, who, {320, 210}, 20, kWhite, {400, 25, Align::Left});
  textBlock(card, name + taunt(), {320, 170}, 20, kWhite, {400, 0, Align::Left});
  textBlock(card, stakeIn(cityId), {260, 110}, 20, kGreen, {500});

  Menu* menu = addMenuTo(card);
  button(menu, {"c69", "dialog.ancientCity.text19", {160, 45}, Node::kNoTag, 20, kBrightYellow}, std::move(challenge));
  button(menu, {"c69", "dialog.ancientCity.text20", {370, 45}, Node::kNoTag, 20, kBrightYellow}, std::move(refuse));
}

Sprite* addRoomPanel(Node* parent, Vec at) {
  return picture(picture(parent, "UI/a/a552_10.png", at), "UI/a/a552_11.png", {180, 220});
}

void addSecretRoom(Node* parent, Vec at, TapCallback repair, TapCallback leave) {
  Sprite* room = addRoomPanel(parent, at);
  addHeading(room, "d891_1.png", {180, 210});
  textBlock(picture(room, "UI/a/a131.png", {180, 90}), gameText("dialog.ancientCity.text24", kRepairPrice), {160, 45},
            18, kWhite, {300, 75, Align::Left});
  Menu* menu = addMenuTo(room);
  button(menu, {"c281", "dialog.ancientCity.text22", {100, -60}, Node::kNoTag, 15, kBrightYellow}, std::move(repair));
  button(menu, {"c281", "dialog.ancientCity.text92", {260, -60}, Node::kNoTag, 15, kBrightYellow}, std::move(leave));
}

GrowingList::GrowingList(Vec at, Size view, Grid grid) : CCScrollViewFix(view), grid_(grid) {
  setDirection(kVertical);
  setPosition(at);
  setContentSize(view);
  rows_ = add(make<Node>(), {0, view.height});
}

void GrowingList::append(Node* row) {
  rows_->add(row, grid_.at(rows_->children().size()));
  const float height = std::max(viewSize().height, grid_.height(rows_->children().size()));
  setContentSize({viewSize().width, height});
  rows_->setY(height);
}

}  // namespace campaign::ancient
