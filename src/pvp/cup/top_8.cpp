#include "pvp/cup/top_8.h"

#include "ui/data_tools.h"
#include "ui/flows/countries.h"
#include "ui/kit/figures.h"

namespace pvp {
namespace {

constexpr int kEmptyTag = 1004, kFlagTag = 1005, kEmptyCoverTag = 1006, kBetsTag = 1009, kPickTag = 3244;
constexpr int kRoundOfEight = 2;

void showWinner(SpriteItem* slot, const Protocol::ChallengeBattleInfo& battle) {
  const Vec middle = middleOf(slot);
  auto* flag = slot->child<Sprite>(kFlagTag);
  if (const CountryLook* look = countryLook(battle.winnerCountry)) flag->setFrameNamed(look->flag);
  label(flag, CCDataTools::getCountryTypeXml(battle.winnerCountry).text("shortName"), middleOf(flag) + Vec{0, 8}, 15,
        kPaleYellow);
  flag->setVisible(true);
  slot->childByTag(kEmptyTag)->setVisible(false);
  slot->childByTag(kEmptyCoverTag)->setVisible(false);
  label(slot, battle.winnerName.empty() ? Text("dialog.challenge.text51") : Text(battle.winnerName), middle + Vec{5, 0},
        18, kPaleYellow);
  BitmapLabel* bets = figureLabel(slot, "", {27, middle.y - 4}, kLabelZ);
  bets->setScale(0.9f);
  bets->setTag(kBetsTag);
}

bool isBetOn(const Protocol::ChallengeBattleInfo& battle) {
  return !battle.winnerName.empty() && battle.winnerName == cup::calendar().chipName;
}

// Most slots can't be tapped, and would show their usual look all the same.
void standOut(SpriteItem* slot) {
  const auto* pressed = dynamic_cast<Sprite*>(slot->selectedImage());
  if (pressed && !slot->disabledImage()) slot->setDisabledImage(spriteOf(pressed->pictureName()));
  slot->selected();
}

}  // namespace

Challenge8Layer::Challenge8Layer(char mode) : cup_(cup::ofMode(mode)) {
  picture(this, "UI/a/a365.png", {400, 220});
  Menu* menu = addMenuTo(this, 1);
  for (int i = 0; i < 8; ++i) {
    addSlot(menu, kEight, {"c225_1.png", "c225_2.png", "c225_4.png"}, {122 + 186 * (i / 2), 200 - 50 * (i % 2)});
    rows_[kEight].slots.back()->setCallback({this, &Challenge8Layer::menu8Callback});
  }
  for (int i = 0; i < 4; ++i) addSlot(menu, kFour, "c226", {122 + 186 * i, 263});
  for (int i = 0; i < 2; ++i) addSlot(menu, kTwo, "c227", {280 + 235 * i, 318});
  addSlot(menu, kChampion, "c227", {400, 377});
  schedule(&Challenge8Layer::updateInfo, 0.5f);
}

void Challenge8Layer::addSlot(Menu* menu, Stage stage, Looks looks, Vec at) {
  SpriteItem* slot = rows_[stage].slots.emplace_back(button(menu, {.looks = looks, .at = at}, {}));
  slot->setEnabled(false);
  const Vec middle = middleOf(slot);
  const Piece marks[] = {
      picture("d708.png", middle, kCentre, 1).tagged(kEmptyTag),
      picture("d696.png", {29, middle.y + 2}, kCentre, 2).tagged(kFlagTag).hidden(),
      picture("d708_1.png", middle, kCentre, 1).tagged(kEmptyCoverTag),
  };
  addPieces(slot, marks);
}

std::span<const Protocol::ChallengeBattleInfo> Challenge8Layer::battlesOf(int stage) const {
  if (stage == kChampion) return {&cup_.final, cup_.final.level != 0 ? 1u : 0u};
  const auto& round = *cup_.rounds[kRoundOfEight + stage];
  return {round.data(), std::min(round.size(), rows_[stage].slots.size())};
}

void Challenge8Layer::menu8Callback(Object* sender) {
  if (m_chosenItem) {
    m_chosenItem->setEnabled(true);
    m_chosenItem->removeChildByTag(kPickTag);
  }
  m_chosenItem = static_cast<MenuItem*>(sender);
  m_chosenItem->setEnabled(false);
  m_choosePos = m_chosenItem->tag();
  picture(m_chosenItem, "c225_2.png", middleOf(m_chosenItem), kCentre, 1)->setTag(kPickTag);
}

void Challenge8Layer::updateInfo(float) {
  if (cup::calendar().phase >= cup::kLastEight && take(this, {cup::kBattlesLoaded})) {
    for (int stage = kEight; stage < kStages; ++stage) fillRow(stage);
  }
  if (cup_.type != Cup::kChallenge) return;
  for (int stage = kEight; stage < kChampion; ++stage) updateCount(stage);
}

void Challenge8Layer::fillRow(int stage) {
  const auto battles = battlesOf(stage);
  if (battles.empty() || std::exchange(rows_[stage].filled, true)) return;
  const int decidedIn = std::min<int>(cup::kLastEight + stage, cup::kLastTwo), phase = cup::calendar().phase;
  for (size_t i = 0; i < battles.size(); ++i) {
    SpriteItem* slot = rows_[stage].slots[i];
    showWinner(slot, battles[i]);
    slot->setTag(i);
    // The pick serves only the bet, which the king's war doesn't have.
    slot->setEnabled(stage == kEight && cup_.type == Cup::kChallenge && battles[i].winnerCountry != 0);
    if (phase == decidedIn - 1 || phase == decidedIn) slot->runAction(cup::blink());
    if (stage == kChampion && isBetOn(battles[i])) standOut(slot);
  }
}

void Challenge8Layer::updateCount(int stage) {
  const auto battles = battlesOf(stage);
  for (size_t i = 0; i < battles.size(); ++i) {
    SpriteItem* slot = rows_[stage].slots[i];
    auto* count = slot->child<BitmapLabel>(kBetsTag);
    if (!count) continue;
    const auto found = cup_.chips.find(battles[i].winnerName);
    const auto bets = found != cup_.chips.end() ? found->second : Protocol::ChipChallengeInfo();
    count->setText(std::to_string(std::array{bets.amongEight, bets.amongFour, bets.amongTwo}[stage]));
    if (isBetOn(battles[i])) standOut(slot);
  }
}

}  // namespace pvp
