/*
 * Lays out the names, levels and blessing icons above a personal battle, and the buttons that
 * steer it. The handlers for skipping, effects and speed look the battle layer up by tag in the
 * running scene at the moment of the tap, and leave it alone unless it is playing. The cards
 * switch only flips a global flag, and the buff button shows or hides a pop-up. After a switch its
 * caption is worked out again from the new state.
 */
#include "battle/controls/battle_controls.h"

#include "battle/controls/buff_list.h"
#include "battle/personal/battle_layer.h"
#include "battle/personal/battle_scene.h"
#include "config/lookups/store_lookups.h"
#include "protocol/master.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/tooltip.h"

namespace battle {
namespace {

constexpr int kMasterLevelToSkip = 20, kMasterLevelForCards = 50, kCityLevelForBuffs = 100;
constexpr int kHighestShownLevel = 999, kPrefixedCampaignType = 4;
constexpr int kButtonZ = 666, kPopupZ = 45;
constexpr float kQuick = CCPersonerBattleLayer::kFastTimeCoff, kSlow = 1.6f;
constexpr Colour kNameColour{244, 244, 88};

// Either condition is enough. The constructor asks once to pick the button's pictures, and
// menuResultCallback asks again at the tap, so a level gained in between counts.
bool maySkip() { return GlobelValue::s_isHasResItem || GlobelValue::s_loadMasterExp.level >= kMasterLevelToSkip; }

// Each caption names what a tap does.
std::string effectsCaption(bool on) { return gameText(on ? "battle.menuitem.closetx" : "battle.menuitem.opentx"); }
// A factor of 0 gets the same caption as the quick speed.
std::string speedCaption(float factor) {
  return gameText(factor == 0 || factor == kQuick ? "battle.menuitem.normal" : "battle.menuitem.fast");
}
std::string cardsCaption() {
  return gameText(GlobelValue::isOpenMasterAction ? "battle.menuitem.masterAction02"
                                                  : "battle.menuitem.masterAction01");
}

// Null when no scene runs or the running scene has no battle layer under that tag, so callers must
// test the result.
CCPersonerBattleLayer* runningBattle() {
  Scene* scene = runningScene();
  auto* layer = scene ? scene->child<CCPersonerBattleLayer>(CCPersonerBattleScene::kBattleLayerTag) : nullptr;
  if (!layer) logDebug("CCPersonerBattleLayer layer==NULL");
  return layer;
}

}  // namespace

BattleUILayer::BattleUILayer(PersonalBattleData* report) {
  fitToScreen(this);
  picture(this, "a125.png", {400, 430});
  // The prefix must go in before addName reads defenderName below, or the plate would show the
  // bare name.
  if (StoreLookups::getCampaginCfg(report->stageId).integer("type") == kPrefixedCampaignType)
    report->defenderName.insert(0, gameText("dialog.campass.text11"));

  leftBlessIcon = addBlessing(report->attackerBless, 100);
  rightBlessIcon = addBlessing(report->defenderBless, 700);
  addName(report->attackerName, 240, report->attackerLevel);
  // Level 999 is still drawn; from 1000 on addName gets no level and writes the name alone.
  addName(report->defenderName, 520,
          report->defenderLevel <= kHighestShownLevel ? std::optional<int>(report->defenderLevel) : std::nullopt);
  addButtons(add(make<Menu>(), {}, 0, kMenuTag));
  setTouchEnabled(true);
}

// The first captions come from the settings in GlobelValue, while the effects and speed handlers
// later read and change the battle layer's own fields.
void BattleUILayer::addButtons(Menu* menu) {
  auto addButton = [&](Looks looks, const Text& caption, Vec at, void (BattleUILayer::*tapped)(Object*)) {
    return button(menu, {.looks = looks, .text = caption, .at = at, .size = 16, .colour = kWhite, .z = kButtonZ},
                  {this, tapped});
  };
  // A player who may not skip gets the same picture for both looks.
  resultItem = addButton({"c210_1.png", maySkip() ? "c210_2.png" : "c210_1.png"}, "battle.menuitem.result", {525, 50},
                         &BattleUILayer::menuResultCallback);
  resultItem->setVisible(GlobelValue::s_isHasResItem);
  effectsLabel = captionOf(
      addButton("c210", effectsCaption(GlobelValue::isOpenTX), {600, 50}, &BattleUILayer::menuCloseTXCallback));
  speedLabel = captionOf(
      addButton("c210", speedCaption(GlobelValue::timeCoff), {750, 50}, &BattleUILayer::menuTimeCoffCallback));

  MenuItem* buffs = addButton("c297", {}, {786, 350}, &BattleUILayer::menuShowBuffCallback);
  // Colons in the text stand for line breaks, so "A:B" becomes two lines hanging from the top of
  // the button.
  std::string lines = gameText("battle.menuitem.bufferMsg");
  std::replace(lines.begin(), lines.end(), ':', '\n');
  label(buffs, lines, {buffs->width() / 2, buffs->height() - 10}, 15, {254, 251, 164}, kTop);
  buffs->setVisible(player::cityLevel() >= kCityLevelForBuffs);

  MenuItem* cards = addButton("c210", cardsCaption(), {675, 50}, &BattleUILayer::menuOpenMasterActionCallback);
  masterLabel = captionOf(cards);
  cards->setVisible(GlobelValue::s_loadMasterExp.level >= kMasterLevelForCards);
}

// The name is centred on x, so the level starts from half its width: a name 60 wide at 240 puts
// the level at 240 + 30 + 20 = 290.
void BattleUILayer::addName(const std::string& name, float x, std::optional<int> level) {
  constexpr float kY = 445;
  const Label* shown = label(this, name, {x, kY}, 15, kNameColour);
  if (!level) return;
  add(make<BitmapLabel>(strf("Lv%d", *level), "fonts/arial16.fnt"), {x + shown->width() / 2 + 20, kY}, kLabelZ)
      ->setColour(kNameColour);
}

// A blessing of 0 gives no icon, and onTouchBegan skips the null. Otherwise the value travels as
// the sprite's tag, in hundredths: a tag of 150 is shown as 1.5.
Sprite* BattleUILayer::addBlessing(int blessing, float x) {
  return blessing ? add(resources().spriteWithFile("UI/huyou.png"), {x, 400}, 0, blessing) : nullptr;
}

// The touch is converted to each icon's own coordinates and compared with its size, edges
// excluded. A miss also returns true; a claimed touch is followed to its end, where onTouchEnded
// hides the description.
bool BattleUILayer::onTouchBegan(const Touch& touch) {
  for (Sprite* icon : {leftBlessIcon, rightBlessIcon}) {
    if (!icon) continue;
    const Vec at = icon->fromWorld(touch.location);
    if (at.x <= 0 || at.x >= icon->width() || at.y <= 0 || at.y >= icon->height()) continue;
    std::string text = gameText("huyou.text1");
    TextTools::replaceStr(text, "{1}", TextTools::floatTostr(icon->tag() / 100.f));
    CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(text, kScreenCentre);
  }
  return true;
}

void BattleUILayer::onTouchEnded(const Touch&) { CCDescriptionLayer::Hide(); }

// A battle that exists but is not playing counts as none, so the handlers need a single null test.
CCPersonerBattleLayer* BattleUILayer::playingBattle() {
  CCPersonerBattleLayer* battle = runningBattle();
  return battle && battle->isPlaying ? battle : nullptr;
}

// The right to skip is tested before the battle, so a player without it gets the toast even when
// nothing is playing. seeResult is set before the dialog opens.
void BattleUILayer::menuResultCallback(Object*) {
  CCPersonerBattleLayer* battle = playingBattle();
  if (!maySkip()) return toast("battle.menuitem.levlelimit01");
  if (!battle) return;
  battle->seeResult = true;
  battle->openResultDialog(battle->battleData);
}

void BattleUILayer::menuCloseTXCallback(Object*) {
  CCPersonerBattleLayer* battle = playingBattle();
  if (!battle) return;
  battle->isOpenTX = !battle->isOpenTX;
  if (effectsLabel) effectsLabel->setText(effectsCaption(battle->isOpenTX));
}

// Any factor other than the quick one becomes quick, and quick becomes 1.6. The exact comparison
// works because this handler assigns the very constant it compares with.
void BattleUILayer::menuTimeCoffCallback(Object*) {
  CCPersonerBattleLayer* battle = playingBattle();
  if (!battle) return;
  battle->timeCoff = battle->timeCoff == kQuick ? kSlow : kQuick;
  if (speedLabel) speedLabel->setText(speedCaption(battle->timeCoff));
}

void BattleUILayer::menuOpenMasterActionCallback(Object*) {
  GlobelValue::isOpenMasterAction = !GlobelValue::isOpenMasterAction;
  if (masterLabel) masterLabel->setText(cardsCaption());
}

// The pop-up's close button only hides it, so a later tap can show the same one again. It is a
// child of the scene and not of this layer, so it does not go away with the layer;
// closeShowBuffLayer takes it out.
void BattleUILayer::menuShowBuffCallback(Object*) {
  if (buffPopup && buffPopup->parent()) return buffPopup->setVisible(!buffPopup->visible());
  buffPopup = CGameBufferShowLayer::create();
  runningScene()->addChild(buffPopup, kPopupZ);
}

void BattleUILayer::closeShowBuffLayer() {
  if (buffPopup) buffPopup->removeFromParent();
  buffPopup = nullptr;
}

}  // namespace battle
