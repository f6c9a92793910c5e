#include "management/simple_mode/simple_window.h"

#include "protocol/hunting.h"
#include "protocol/requests/country.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "ui/kit/list.h"

namespace management {
namespace {

constexpr int kTowerAnswer = Protocol::Packet_S2C_LoadTrialsTowerInfo::kId,
              kHuntsAnswer = Protocol::Packet_S2C_HuntingCountInfo::kId, kSellSlot = 2;
enum Tag { kClose = 0, kRunTab = 4, kRunAll = 5 };

// The window of the sale's threshold writes into the saved copy, which the working one is about to replace.
void carrySaleThreshold() {
  const int saved = option(kDraws, kSellSlot, kSaved);
  if (saved != option(kDraws, kSellSlot)) setOption(kDraws, kSellSlot, saved);
}

const Door kDoor = door<GameSimpleLayer>("GameSimpleLayer");

}  // namespace

GameSimpleLayer::~GameSimpleLayer() {
  carrySaleThreshold();
  if (fits(GlobelValue::assistantSetting_sendData_Temp))
    GlobelValue::assistantSetting_sendData = GlobelValue::assistantSetting_sendData_Temp;
}

void GameSimpleLayer::OnInit() {
  Sprite* back = picture(this, "UI/a/a944.png", kScreenCentre);
  const auto [wide, high] = back->contentSize();
  label(back, "gamesimple.text1", {wide / 2, high - 20}, 22, kPaleYellow);
  Menu* menu = addMenuTo<MyMenu>(back);
  const TapCallback byTag(this, [this](Object* item) { OnClick(static_cast<Node*>(item)->tag()); });
  button(menu, {.looks = "c272", .at = {wide - 20, high - 20}, .tag = kClose}, byTag);
  tabs_.clear();
  for (int i = 0; i < int(views_.size()); ++i) {
    tabs_.push_back(button(menu,
                           {.looks = {"c312_1.png", "c313_1.png", "c313_1.png"},
                            .text = numberedText("gamesimple.text", i + 2),
                            .at = {80.f + 100 * i, 380},
                            .tag = i + 1,
                            .off = {0, -5}},
                           byTag));
  }
  button(menu, {"c68", "gamesimple.text6", {150, 35}, kRunTab, 22}, byTag);
  button(menu, {"c69", "gamesimple.text7", {550, 35}, kRunAll, 22}, byTag);

  AddCmdIdObserver(kTowerAnswer, kHuntsAnswer);
  Answers::clear(kHuntsAnswer);
  Protocol::Packet_C2S_LoadTrialsTowerInfo().send();
  Protocol::Packet_C2S_HuntingCountInfo().send();
  // What the salary of his office rests on.
  Protocol::Packet_C2S_LoadMainInfo().send();
  Protocol::Packet_C2S_LoadKingOfficerInfo().send();
}

void GameSimpleLayer::OnInitScrollView(std::vector<InitViewStu>& views) {
  views_ = {make<GameSimpleRiChangView>(), make<GameSimpleJiuguanView>(), make<GameSimpleChengzhanView>()};
  for (int i = 0; i < int(views_.size()); ++i)
    views.push_back({.pos = {35, 80}, .size = {730, 290}, .pView = getChooseLayer(i), .nTag = i});
  ChooseLayer(1);
}

void GameSimpleLayer::OnClick(int tag) {
  if (tag != kClose && tag < kRunTab) return ChooseLayer(tag);
  carrySaleThreshold();
  saveEdits();
  if (tag == kClose) return Close();
  openRunLog(tag == kRunTab ? tab_ : kEverything, this);
}

bool GameSimpleLayer::OnCmdIdObserver(int id) {
  if (id == kTowerAnswer && dailyChores()) dailyChores()->setTowerFloor(GlobelValue::loadTrialsTowerInfo.towerLayer);
  if (id == kHuntsAnswer) RefreshTimes();
  return true;
}

void GameSimpleLayer::ChooseLayer(int tab) {
  tab_ = chooseOne(tabs_, tab_ - 1, tab - 1) + 1;
  for (int i = 0; i < int(views_.size()); ++i) views_[i]->setVisible(i + 1 == tab);
}

GameSimpleView* GameSimpleLayer::getChooseLayer(int index) const {
  if (index < 0 || index >= int(views_.size())) return nullptr;
  return views_[index];
}

void GameSimpleLayer::RefreshTimes() {
  if (dailyChores()) dailyChores()->RefreshLeftTimes();
}

}  // namespace management
