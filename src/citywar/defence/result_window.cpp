#include "citywar/defence/battle_rules.h"
#include "protocol/requests/city_defense.h"
#include "state/globel_value.h"
#include "ui/kit/with_files.h"

namespace citywar::defence {
namespace {

using G = GlobelValue;

constexpr int kTouchPriority = -130, kCostBoxZ = 1024, kDiscountedItem = 16;
constexpr int kCheapQuestion = 1103, kDearQuestion = 1105;
constexpr int kNoSide = 0, kFirstLineText = 99;
enum Outcome { kFirstSideWon, kDrawn, kSecondSideWon };

// The two ways to a higher multiplier. The purse need hold only half of what the box names.
constexpr struct Change {
  const char *look, *offLook, *caption, *question;
  Vec at;
  int questionKind, price, goldNeeded;
  double topMultiplier;
} kChanges[] = {
    {"d875.png",
     "d875_1.png",
     "cities.battle.text107",
     "cities.battle.text118",
     {430, 180},
     kCheapQuestion,
     40,
     20,
     2.5},
    {"d874.png",
     "d874_1.png",
     "cities.battle.text108",
     "cities.battle.text119",
     {550, 180},
     kDearQuestion,
     200,
     100,
     5},
};

const char* headerOf(int side) {
  const int outcome = G::s_cityBattleResult.outcome;
  if (side != kNoSide && outcome == kDrawn) return "d778_2.png";
  const bool won = side != kNoSide && outcome == (side == 1 ? kFirstSideWon : kSecondSideWon);
  return won ? "d778_1.png" : "d778_3.png";
}

// A battle that was only drawn always went the same way.
void writeOneKeyFigures() {
  auto& result = G::s_cityBattleResult;
  result.score1 = 1;
  result.outcome = kFirstSideWon;
  result.credit = 35;
  result.rank = 1;
  result.kills = 13;
  result.coins = 2500;
}

// How the battle went, and its reward, which gold multiplies.
class CityBattleResultDialog : public ModalLayer {
 public:
  using Self = CityBattleResultDialog;

  explicit CityBattleResultDialog(bool isOneKey) : isOneKey(isOneKey) {
    withFiles(this, {{"UI/a/a498.png"}}, &Self::resourceCheck);
  }

  void resourceCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::RemoveSay, 55)) return;
    if (isOneKey) writeOneKeyFigures();
    const int side = isOneKey ? 1 : ownFighter() ? ownFighter()->side : kNoSide;
    addFrame({.back = "UI/a/a498.png", .touch = kTouchPriority, .close = nullptr});
    picture(this, headerOf(side), {400, 410});
    addLines(side);

    const float iconEnd = picture(this, "d870.png", {300, 270})->boundingBox().right();
    rewardLabel = addNumber(std::to_string(G::s_cityBattleResult.reward), {iconEnd, 270});
    multiplierLabel = addNumber("1.0", {260, 180});
    picture(this, "d872.png", {330, 180});
    button(menu, {"c47", "cities.battle.text98", {400, 110}}, {this, &Self::menuExitCallback});
    for (int type = 0; type < std::ssize(kChanges); ++type) addChangeButton(type);
  }

  void menuChangeReward(Object* sender) {
    const int type = static_cast<Node*>(sender)->tag() - 1;
    const Change& change = kChanges[type];
    const auto discounted = [](int gold) { return [gold] { return G::s_getDiscountedValue(kDiscountedItem, gold); }; };
    const auto pay = [this, type] {
      if (!mayRaise(type)) return;  // an earlier change may have come under the question
      ask(this, Protocol::Packet_C2S_CityDefenseBattleChangeReward::of(G::s_cityBattleFormation.battleId, type),
          &Self::waitChangeRes, {.layer = true});
    };
    spend(this, {.kind = change.questionKind,
                 .price = discounted(change.price),
                 .tested = discounted(change.goldNeeded),
                 .pay = pay,
                 .box = {.text = [=] { return gameText(change.question, discounted(change.price)()); }, .z = kCostBoxZ},
                 .lackText = "cities.battle.text120"});
  }

  void waitChangeRes(float) {
    if (!take<Protocol::Packet_S2C_CityDefenseBattleChangeRewardRes>(this)) return;
    multiplier = G::s_cityBattleChangeRewardRes.multiplier();
    const u32 total = G::s_cityBattleChangeRewardRes.total;
    u16& reward = G::s_cityBattleResult.reward;
    if (total != 0 && multiplier > 0) reward = u16(std::min<double>(total / multiplier, UINT16_MAX));
    multiplierLabel->setText(strf("%1.1f", multiplier));
    rewardLabel->setText(strf("%1.0f", total != 0 ? total : reward * multiplier));
  }

  void menuExitCallback() { isOneKey ? removeFromParent() : leaveForCity(); }

 private:
  bool mayRaise(int type) const {
    return G::s_cityBattleResult.reward >= 1 && multiplier < kChanges[type].topMultiplier;
  }

  void addLines(int side) {
    const auto& result = G::s_cityBattleResult;
    std::string values[] = {"",
                            "",
                            std::to_string(result.kills),
                            std::to_string(result.credit),
                            std::to_string(result.coins),
                            std::to_string(result.rank)};
    if (side != kNoSide) {
      values[0] = gameText(side == 1 ? "cities.battle.text105" : "cities.battle.text106");
      values[1] = std::to_string(side == 1 ? result.score1 : result.score2);
    }
    for (int i = 0; i < std::ssize(values); ++i) {
      const Vec at{250 + 200 * (i / 3), 365 - 28 * (i % 3)};
      const Label* caption = label(this, numberedText(kFirstLineText + i), at, 18, kCream, kLeft);
      label(this, values[i], at + Vec{caption->width(), 0}, 18, kBrightYellow, kLeft);
    }
  }

  TextNode* addNumber(std::string text, Vec at) {
    TextNode* number = add(make<BitmapLabel>(std::move(text), "fonts/Arial_Yellow.fnt"), at);
    number->setAnchor(kLeft);
    number->setScale(0.6f);
    return number;
  }

  void addChangeButton(int type) {
    const Change& change = kChanges[type];
    SpriteItem* item = button(menu, {{change.look, change.look, change.offLook}, {}, change.at, type + 1},
                              {this, &Self::menuChangeReward});
    if (Node* pressed = item->selectedImage()) pressed->setOpacity(100);
    label(item, change.caption, {item->width() / 2, item->height() + 10}, 16, kPaleYellow);
    item->enableWhile({this, [this, type] { return mayRaise(type); }});
  }

  bool isOneKey;
  double multiplier = 1;
  TextNode *rewardLabel = nullptr, *multiplierLabel = nullptr;
};

const Door kDoor = door(
    "CityBattleResultDialog",
    [](const Open& open) -> Node* { return make<CityBattleResultDialog>(jsonBool(open.p, "value")); },
    R"({"value": true})");

}  // namespace
}  // namespace citywar::defence
