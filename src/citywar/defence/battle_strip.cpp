#include "citywar/defence/battle_strip.h"

#include "citywar/defence/battle_map.h"
#include "protocol/requests/city_defense.h"
#include "state/client_records.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/items/item_cells.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"

namespace citywar::defence {
namespace {

using namespace Protocol;
using G = GlobelValue;
using Self = CityBattleMenuLayer;

constexpr u32 kBought = Packet_S2C_CityDefenseBattleEquipRes::kId,
              kUpgraded = Packet_S2C_CityDefenseBattleUpgradeEquipRes::kId,
              kSold = Packet_S2C_CityDefenseBattleSellEquipRes::kId,
              kStreak = Packet_S2C_CityDefenseBattleWinningStreak::kId,
              kStreakEnded = Packet_S2C_CityDefenseBattleEndWinningStreak::kId;
constexpr int kBoxZ = 50;
constexpr int kInspirePoints = 70, kInspireGold = 2;
constexpr int kReturnSlot = kEquipmentSlots, kLastGateOfSide1 = 6, kBonusPerGate = 2;
enum InspireType { kForPoints, kForGold };
enum Tag { kChat = 1, kMarket, kStatus, kGenerals, kLevelUp, kInspire, kInspireWithGold, kDraft, kReports, kAutoPlay };

constexpr Piece kLayout[] = {
    picture("UI/a/a497.png", {400, 30}),
    picture("d391.png", {10, 435}, kLeft),
    picture("d392.png", {90, 435}, kLeft),
    picture("d877.png", {170, 435}, kLeft),
    picture("d868.png", {100, 462}),
    label("cities.battle.text72", {60, 462}, 18),
    button("c47", "cities.battle.text7", {740, 27}, calls<&Self::menuExitCallback>),
    button("c47", "cities.battle.text16", {60, 27}).tagged(kChat),
    button("c47", "cities.battle.text17", {170, 27}).tagged(kMarket),
    button("c47", "cities.battle.text18", {280, 27}).tagged(kStatus),
    button("c47", "cities.battle.text26", {390, 27}).tagged(kGenerals),
    button("c47", "citybattle.hangup.text19", {390, 105}).tagged(kAutoPlay),
    button("c48", "cities.battle.text27", {500, 27}).tagged(kLevelUp),
    button("c48", "cities.battle.text124", {610, 27}).tagged(kReports),
    button({"c65_1.png", "c65_2.png", "c65_3.png"}, "dialog.pvp.text10", {45, 395}).tagged(kDraft),
};

constexpr struct {
  Tag tag;
  const char *looks, *icon, *caption;
  Vec at;
} kInspireButtons[] = {
    {kInspire, "c65", "d389.png", "dialog.pvp.text13", {45, 335}},
    {kInspireWithGold, "c62", "d390.png", "dialog.pvp.text14", {130, 335}},
};

int inspiration(int type) {
  return type == kForPoints ? G::s_cityBattleField.inspireByPoints : G::s_cityBattleField.inspireByGold;
}

bool isAtHome() { return isOnOwnCampCell() || isOnOwnRebornCell(); }

std::string streakTitle(int count) {
  constexpr int kFirstTitle = 111, kOtherTitle = 115, kStep = 5, kLongestNamed = 20;
  const bool named = count > 0 && count <= kLongestNamed && count % kStep == 0;
  return numberedText(named ? kFirstTitle + count / kStep - 1 : kOtherTitle);
}

}  // namespace

Self::CityBattleMenuLayer(CityBattleFightLayer* map) : fightLayer(map) {
  fitToScreen(this);
  isCanZB = false;
  setBackKeyEnabled(true);
  addButtons();
  addFigures();
  slots_ = addMenuTo(this);
  reloadItemMenu();
  showInspiration();
  updateTimer(0);
  schedule(&Self::updateTimer, 0.1f);
  watchAnswers(this, {kStreak, kStreakEnded}, &Self::listenerLianSha);
}

void Self::addButtons() {
  const TapCallback tap{this, &Self::menuItemCallback};
  Menu* menu = addPieces(this, kLayout, {.byTag = tap});
  menu->child<MenuItem>(kDraft)->enableWhile({this, [] { return bool(isCanZB); }});
  for (const auto& each : kInspireButtons) {
    MenuItem* item = button(menu, {each.looks, {}, each.at, each.tag}, tap);
    picture(item, each.icon, item->contentSize().centre());
    textBlock(item, each.caption, item->contentSize().centre(), 15, {255, 255, 102}, {40});
  }
}

void Self::addFigures() {
  const auto behind = [this](const char* caption, Vec at) {
    return at + Vec{label(this, caption, at, 18, kWhite, kLeft)->width(), 0};
  };
  const auto figure = [this](Vec at, Colour colour) {
    TextNode* number = figureLabel(this, "0", at, kLabelZ);
    number->setAnchor(kLeft);
    number->setColour(colour);
    return number;
  };
  pointsLabel = figure(behind("cities.battle.text63", {10, 270}), kBrightYellow);
  cooldownLabel = figure(behind("cities.battle.text65", {10, 290}), kCyan);
  cooldownReadyLabel = label(this, "cities.battle.text66", cooldownLabel->position(), 18, kGreen, kLeft);
  timeLeftLabel = figure(behind("cities.battle.text67", {200, 70}), kWhite);
  soldierLabel = figure(behind("cities.battle.text68", {90, 395}) + Vec{10, 0}, kCyan);
  inspireLabel0 = label(this, {}, {28, 435}, 18, kWhite, kLeft);
  inspireLabel1 = label(this, {}, {108, 435}, 18, kWhite, kLeft);
  gateBonusLabel = label(this, {}, {188, 435}, 18, kWhite, kLeft);
  scoreLabel = label(this, {}, {145, 462}, 18, kBrightYellow);
}

void Self::reloadItemMenu() {
  slots_->removeAllChildren();
  const auto& items = G::s_cityBattleField.items;
  for (int slot = 0; slot <= kReturnSlot; ++slot) {
    const int itemId = slot < kReturnSlot && slot < std::ssize(items) ? items[slot] : 0;
    MenuItem* item =
        button(slots_, {"c265", {}, {480 + 70 * slot, 95}, itemId << 16 | slot}, {this, &Self::menuBuyEqCallback});
    const Vec middle = item->contentSize().centre();
    picture(item, slot == kReturnSlot ? "d877_1.png" : "d869.png", middle);
    if (itemId != 0) item->add(iconOf(equipmentPicture(itemId)), middle)->setScale(0.6f);
  }
}

// ---- What changes by itself

void Self::updateTimer(float) {
  const auto& field = G::s_cityBattleField;
  pointsLabel->setText(std::to_string(battlePoints()));
  const int rest = G::s_cityBattleMoveCDTimes.getMoveLeftTime();
  cooldownReadyLabel->setVisible(rest < 1);
  cooldownLabel->setVisible(rest >= 1);
  cooldownLabel->setText(strf("00:0%d", rest));
  timeLeftLabel->setText(clockText(std::max<i64>(field.secondsLeft - (now() - field.receivedAt), 0)));
  showSoldiers();

  const bool firstSide = ownFighter() && ownFighter()->side == 1;
  scoreLabel->setText(std::to_string(firstSide ? field.allianceCredit1 : field.allianceCredit2));
  const auto isFallenEnemy = [firstSide](const CityDefenseHealth& gate) {
    return i32(gate.health) < 1 && (gate.gateId > kLastGateOfSide1) == firstSide;
  };
  const i64 fallen = std::count_if(field.healths.begin(), field.healths.end(), isFallenEnemy);
  gateBonusLabel->setText(gameText("cities.battle.text71", kBonusPerGate * fallen));
}

void Self::showSoldiers() {
  const i64 most = CCDataUitls::getMaxArmyCount(player::buildingLevel(player::kBarracks));
  soldierLabel->setText(std::to_string(player::soldiers()) + "/" + std::to_string(most));
  if (std::exchange(shownSoldierCount, player::soldiers()) == player::soldiers()) return;
  soldierLabel->runAction(act::repeat(act::sequence({act::tintTo(0.1f, kRed), act::tintTo(0.1f, kCyan)}), 2));
}

void Self::showInspiration() {
  inspireLabel0->setText(gameText("cities.battle.text69", inspiration(kForPoints)));
  inspireLabel1->setText(gameText("cities.battle.text70", inspiration(kForGold)));
}

void Self::listenerLianSha(float) {
  if (take(this, {kStreak})) {
    const auto& run = G::s_winningStreak;
    toast(gameText("cities.battle.text110", nameOf(run.playerId, run.serverName), streakTitle(run.streak), run.streak),
          kToastYellow);
  }
  if (take(this, {kStreakEnded})) {
    const auto& end = G::s_endWinningStreak;
    toast(gameText("cities.battle.text116", nameOf(end.playerId, end.serverName),
                   nameOf(end.otherPlayerId, end.otherServerName), streakTitle(end.streak)),
          kToastYellow);
  }
}

// ---- Taps

void Self::menuItemCallback(Object* sender) {
  switch (static_cast<Node*>(sender)->tag()) {
    case kChat: openWindow("CCChatDialog"_door, {.p = jsonOf({{"battlefield", true}})}); break;
    case kMarket: openTab(11, {.tag = 6, .row = {9, 10, 11, 12}}); break;
    case kStatus: ask(this, Packet_C2S_CityDefenseBattleLoadSituation(), &Self::waitInfoLoad, {.layer = true}); break;
    case kGenerals: openTab(13, {.tag = 6, .row = {13, 14, 78, 0, 15, 16, 17}}); break;
    case kLevelUp: raiseSoldiers(); break;
    case kInspire: inspire(kForPoints); break;
    case kInspireWithGold: inspire(kForGold); break;
    case kDraft: openTab(8, {.tag = 7, .row = {7, 8}}); break;
    case kReports: openWindow("CityBattleReportDialog"_door); break;
    case kAutoPlay: autoBattle(); break;
  }
}

void Self::autoBattle() { openWindow("CCBattleHangUpLayer"_door, {.opener = fightLayer.get()}); }

void Self::waitInfoLoad(float) {
  if (take<Packet_S2C_CityDefenseBattleSituation>(this)) openTab(48, {.tag = 46});
}

void Self::raiseSoldiers() {
  if (ownFighter() && ownFighter()->shape >= kTopSoldierLevel) return toast("cities.battle.text82");
  if (!isAtHome()) return toast("cities.battle.text51", kToastYellow);
  openWindow("CitybattleSoldierLvlUpDialog"_door, {.opener = fightLayer.get()});
}

void Self::inspire(int type) {
  if (std::min(inspiration(kForPoints), inspiration(kForGold)) >= kTopInspiration) return toast("cities.battle.text73");
  if (type == kForPoints && battlePoints() < kInspirePoints) return toast("cities.battle.text74");
  if (type == kForGold && player::gold() < kInspireGold) return toast("cities.battle.text75");
  inspireType = type;
  inspirationBefore_ = inspiration(kForPoints) + inspiration(kForGold);
  ask(this, Packet_C2S_CityDefenseBattleInspire::of(type), &Self::waitGWRes, {.layer = true});
}

// The handler keeps no result, so a refusal shows in levels that stayed as they were.
void Self::waitGWRes(float) {
  if (!take<Packet_S2C_CityDefenseBattleInspireResponse>(this)) return;
  showInspiration();
  if (inspiration(kForPoints) + inspiration(kForGold) > inspirationBefore_) {
    toast(inspireType == kForPoints ? "cities.battle.text76" : "cities.battle.text77", kToastYellow);
  } else if (inspiration(inspireType) >= kTopInspiration) {
    toast("cities.battle.text73");
  }
}

void Self::menuBuyEqCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  if ((tag & 0xffff) == kReturnSlot) {
    if (fightLayer && !G::s_isStartCityBattleHangUp) fightLayer->moveBackHome();
  } else if (isAtHome()) {
    openWindow("CityBattleEqShopDialog"_door, {.p = jsonOf({{"itemId", tag >> 16}}), .opener = this});
  } else {
    toast("cities.battle.text46", kToastYellow);
  }
}

void Self::buyEq(int value, Deal op) {
  const auto deal = [this](const Packet& request, u32 answer) {
    dealAnswer_ = answer;
    ask(this, request, {answer}, &Self::waitBuyRes, {.layer = true});
  };
  switch (op) {
    case kSell: return deal(Packet_C2S_CityDefenseBattleSellEquip::of(value), kSold);
    case kUpgrade: return deal(Packet_C2S_CityDefenseBattleUpgradeEquip::of(value), kUpgraded);
    case kBuy: return deal(Packet_C2S_CityDefenseBattleBuyEquip::of(value), kBought);
    case kReplace:
      Packet_C2S_CityDefenseBattleSellEquip::of(value >> 16).send();
      return deal(Packet_C2S_CityDefenseBattleBuyEquip::of(value & 0xffff), kBought);
  }
}

void Self::waitBuyRes(float) {
  if (take(this, {dealAnswer_})) reloadItemMenu();
}

void Self::menuExitCallback() {
  if (!G::s_isStartCityBattleHangUp) return leaveForCity();
  question(this, {.text = "cities.battle.text144", .z = kBoxZ, .yes = [](bool) {
                    G::s_isStartCityBattleHangUp = false;
                    leaveForCity();
                  }});
}

void Self::onBackKey() { askToEndGame(this); }

}  // namespace citywar::defence
