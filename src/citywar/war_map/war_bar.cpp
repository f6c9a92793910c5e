#include "citywar/war_map/war_bar.h"

#include "citywar/war_map/rank_panel.h"
#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_map.h"
#include "protocol/character.h"
#include "ui/flows/quit_box.h"
#include "ui/widgets/menu_items.h"

namespace citywar {

namespace {

constexpr u32 kMasterLost = Packet_S2C_WorldCityMasterLost::kId, kWarOver = Packet_S2C_WorldCityOver::kId,
              kLeaveMessages = Packet_S2C_WorldCityLeaveMsgInfo::kId;
constexpr int kQuitBoxZ = 1011, kSaveBoxZ = 60, kChatZ = 55;
constexpr float kCountersX = 77;

struct Function {
  Looks looks;
  const char* sign;
  int tab, windowTag;
};
constexpr Function kFunctions[] = {
    {{"f60.png", "f60_2.png"}, "f76.png", 26, 23}, {{"f59.png", "f59_2.png"}, "f77.png", 13, 6},
    {{"f58.png", "f58_2.png"}, "f78.png", 5, 9},   {{"f57.png", "f57_2.png"}, "f79.png", 7, 8},
    {{"f56.png", "f56_2.png"}, "f80.png", 22, 22}, {"f187", "f188.png", kArmiesTab, kWarPageTag},
    {"f189", "f190.png", kPlotsTab, kWarPageTag},
};
constexpr const char* kSeasons[] = {"f85_1.png", "f86_1.png", "f87_1.png", "f88_1.png"};

// Empty where the tab's usual row is meant.
std::vector<int> rowOf(int tab) {
  std::vector<int> row;
  switch (tab) {
    case 13:
      row = {13, 14, 78, 0, 15, 16, 17};
      if (player::cityLevel() > 99) row.push_back(53);
      break;
    case 5:
      row = {1, 63, 3, 5, 6, 4};
      if (GlobelValue::s_isSpecialVersion) std::erase(row, 3);
      break;
    case 22: return player::hasGuild() ? std::vector{22, 23, 24, 25, 54} : std::vector{22};
    case kArmiesTab: return {kBasesTab, kBattlesTab, kArmiesTab, kReservesTab, kPlotsTab, kDisastersTab};
  }
  return row;
}

void showChanged(TextNode* counter, const std::string& text, Colour colour) {
  if (counter->text() == text) return;
  counter->setText(text);
  counter->runAction(act::repeat(act::sequence({act::tintTo(0.1f, kRed), act::tintTo(0.1f, colour)}), 2));
}

std::string armiesText() { return strf("%zu/5", standing().armySlots.size()); }

}  // namespace

SpriteItem* addWarChatButton(Menu* menu) {
  return overlaid(button(menu, {.looks = "c210", .at = {45, 45}, .z = 1},
                         {menu, [] { openWindow("CCChatDialog"_door, {.z = kChatZ}); }}),
                  "d668.png");
}

WarFightUILayer::WarFightUILayer(bool onWarMap)
    : m_onWarMap(onWarMap), m_menu(addMenuTo(this, 1)), m_msgMenu(addMenuTo(this)) {
  fitToScreen(this);
  setBackKeyEnabled(true);
  addButtons();
  addCounters();
  showStrength();
  if (onWarMap) {
    add(make<WarFightRankPanel>(), {}, 2);
    updateLeaveMsgInfo();
  } else {
    showWarGuide(WarGuide::ResourceMap, this);
  }
  for (u32 id : {kLeaveMessages, kMasterLost, kWarOver}) watchAnswers(this, {id}, &WarFightUILayer::listener, 0.5f);
}

void WarFightUILayer::addButtons() {
  addWarChatButton(m_menu);
  button(m_menu,
         {.looks = "c48",
          .text = m_onWarMap ? "worldfight.label.text1" : "worldfight.label.text30",
          .at = {730, 40},
          .colour = kWhite},
         {this, &WarFightUILayer::menuItemExitCallback});
  SpriteItem* player =
      button(m_menu, {.looks = "f92.png", .at = {0, 480}}, {this, [] { openWarWindow("WarFightPlayerInfo"); }});
  player->setAnchor(kTopLeft);
  player->setOpacity(0);
  player->setScaleXY(0.28f, 0.54f);
  button(m_menu, {.looks = "f186_02", .at = {14, 400}}, {this, [] { openWarWindow("WarFightPlotInfoUI"); }})
      ->setAnchor(kTopLeft);
  for (int i = 0; const Function& function : kFunctions) {
    SpriteItem* item = button(m_menu, {.looks = function.looks, .at = {630 - 70 * i, 35}, .tag = i + 1, .z = i},
                              {this, &WarFightUILayer::menuItemRightCallback});
    overlaid(item, function.sign, Vec{item->width() / 2, 20});
    ++i;
  }
  m_battleAlert = playForever(this, {"yj_%02d.png", 13, 0.9f}, {285, 40}, 2);
  m_battleAlert->setScale(0.7f);
  m_battleAlert->setColour(kRed);
  m_battleAlert->setVisible(false);
  SpriteItem* save =
      button(m_menu, {.looks = "c290", .at = {130, 50}, .z = 6}, {this, &WarFightUILayer::menuItemSaveCallback});
  overlaid(save, "d904.png", Vec{save->width() / 2, 20});
}

void WarFightUILayer::addCounters() {
  if (GlobelValue::gameTime.season < std::size(kSeasons)) {
    Node* season = picture(this, kSeasons[GlobelValue::gameTime.season], {9, 478}, kTopLeft);
    digits(season, figure(GlobelValue::gameTime.year), "fonts/futura-48.fnt", 0.3f, middleOf(season));
  }
  m_goldIcon = picture(this, "f69.png", {kCountersX, 457}, kTopLeft);
  m_goldLabel =
      digits(this, figure(player::gold()), kYellowDigits, 0.3f, {kCountersX + m_goldIcon->width(), 457}, kTopLeft);
  m_goldLabel->setColour(kYellow);
  m_armyIcon = picture(this, "f96_1.png", {0, 457}, kTopLeft);
  m_armyLabel = digits(this, armiesText(), kWhiteDigits, 0.3f, {0, 457}, kTopLeft);
  updateCounters();
}

void WarFightUILayer::updateCounters() {
  showChanged(m_goldLabel, figure(player::gold()), kYellow);
  showChanged(m_armyLabel, armiesText(), kWhite);
  m_armyIcon->setX(m_goldLabel->boundingBox().right() + 10);
  m_armyLabel->setX(m_armyIcon->boundingBox().right());
}

// An arrow up or down before the counters, which make room for it.
void WarFightUILayer::showStrength() {
  constexpr float kRoom = 40;
  const double factor = SideStrength().food;
  const int way = factor < 1 ? -1 : factor > 1;
  if (std::exchange(m_strengthWay, way) == way) return;
  if (m_strengthArrow) std::exchange(m_strengthArrow, nullptr)->removeFromParent();
  m_goldIcon->setX(kCountersX + (way ? kRoom : 0));
  m_goldLabel->setX(m_goldIcon->position().x + m_goldIcon->width());
  updateCounters();
  if (way == 0) return;
  const bool down = way < 0;
  const Vec bob{0, down ? -15 : 15};
  m_strengthArrow = add(make<Node>(), {}, 1);
  plate(m_strengthArrow, down ? "UI/QT069_0005.png" : "UI/QT070_0005.png", {92, down ? 455 : 440}, {32, 46})
      ->runAction(act::forever(act::sequence({act::moveBy(0.5f, bob), act::moveBy(0.5f, -bob)})));
  addMenuTo(m_strengthArrow)
      ->add(TransparentMenuItem::create({60, 60}, {this, &WarFightUILayer::menuItemMasterInfoCallback}), {92, 447});
}

void WarFightUILayer::menuItemMasterInfoCallback() {
  const SideStrength strength;
  if (strength.food == 1) return;
  tell(gameText("worldfight.label.text240", sideName(ownSide()),
                gameText(strength.food < 1 ? "worldfight.label.text236" : "worldfight.label.text237"),
                percentText(strength.foodFactor()), percentText(strength.troopFactor())));
}

void WarFightUILayer::menuItemRightCallback(Object* sender) {
  const Function& function = kFunctions[static_cast<Node*>(sender)->tag() - 1];
  openTab(function.tab, {.tag = function.windowTag, .row = rowOf(function.tab)});
}

void WarFightUILayer::menuItemExitCallback() { m_onWarMap ? backToMainCity() : goBack(); }

void WarFightUILayer::menuItemSaveCallback() {
  confirm(
      this, "worldfight.label.text402",
      [this] {
        askThen(this, Packet_C2S_WorldCityBattleCellSave(), [] { toast("worldfight.label.text403", kToastGreen); });
      },
      kSaveBoxZ);
}

void WarFightUILayer::onBackKey() {
  logDebug("CCGamePublicWidget::keyBackClicked");
  askToQuit(this, {.z = kQuitBoxZ});
}

// Toasts stand still under another scene, and would be stale on the return.
void WarFightUILayer::onLeave() {
  const bool covered = m_onWarMap && parent() && parent() != runningScene();
  if (Node* toasts = covered ? parent()->childByTag(CCNoticeLayer::kSharedTag) : nullptr) toasts->setVisible(false);
  Layer::onLeave();
}

void WarFightUILayer::loadNewBieGuide() { showWarGuide(WarGuide::MapBar, this); }

void WarFightUILayer::listener(float) {
  // The map itself rests while another scene lies over it, and armies arrive there, too.
  if (auto* map = WarFightMapLayer::sharedFightMapLayer()) map->endMarches();
  updateCounters();
  showStrength();
  if (take(this, {kLeaveMessages}) && m_onWarMap) updateLeaveMsgInfo();
  if (std::exchange(GlobelValue::s_worldCityIsShowMsg, false)) menuItemMasterInfoCallback();
  if (take(this, {kMasterLost}) && ownSideFell()) return unschedule(&WarFightUILayer::listener);
  if (take(this, {kWarOver}) && ownSide() != 0) s_warRewardShown ? backToMainCity() : openWarWindow("WarFightReward");
  m_battleAlert->setVisible(GlobelValue::s_isHasBattle);
}

// The bar of a covered map hears of it too, once the scene above has told the player and gone.
bool WarFightUILayer::ownSideFell() {
  const bool untold = std::exchange(GlobelValue::s_isMasterLost, false);
  if (GlobelValue::s_worldCityMasterLost.lostSide != ownSide()) {
    if (untold) toastFallenSide();
    return false;
  }
  if (untold || !m_onWarMap) {
    noticeThen("worldfight.label.text340", {this, &WarFightUILayer::menuItemExitCallback}, kWarWindowZ);
  } else {
    backToMainCity();
  }
  return true;
}

void WarFightUILayer::updateLeaveMsgInfo() {
  const auto& messages = sideMessages();
  if (std::exchange(GlobelValue::s_isMyChangeLeaveMsg, false))
    toast(messages.size() == m_msgCount ? "worldfight.label.text230" : "worldfight.label.text371", kToastYellow);
  m_msgCount = messages.size();
  m_msgMenu->removeAllChildren();
  WarFightMapLayer* map = WarFightMapLayer::sharedFightMapLayer();
  if (!map) return;
  for (int i = 0; const WorldCityMsgInfo& message : messages) {
    Node* item = button(m_msgMenu, {.looks = "f183", .at = {760, 380 - 80 * i++}},
                        {map, [map, message] { map->showCityMessage(message); }});
    label(item, "worldfight.label.text223", {item->width() / 2, 0}, 18, {255, 255, 99});
  }
  map->updateCityMsgInfo();
}

}  // namespace citywar
