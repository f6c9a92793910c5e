#include "pvp/competition/goods_list.h"
#include "state/general_data.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"

namespace pvp {
namespace {

using JsonType::Goods;

constexpr u32 kShopAnswer = CompetitionMsg::kShopAnswer;
constexpr int kSkinQuestionZ = 255;
constexpr Colour kInk{233, 234, 187};

i64 exchangesLeft(const Goods& good) {
  for (const auto& bought : competition().exchangeInfo.goods) {
    if (bought.groupKey == u32(good.groupKey) && bought.index == u32(good.position))
      return i64{good.repeatNum} - bought.exchanged;
  }
  return good.repeatNum;
}

// Ids of other kinds of goods may be the same numbers.
bool isOwned(const Goods& good) {
  const auto& owned = competition().superGeneralItems;
  return good.rewardType == kSpecialGeneralReward &&
         std::any_of(owned.begin(), owned.end(), [&](const auto& special) { return special.id == u32(good.rewardId); });
}

std::string insteadOfSkin(int skinId) {
  std::string text;
  for (XmlRecord reward : GeneralData::getGeneralSkinInfo(skinId).children("Reward")) {
    const auto texts = CCDataTools::getRewardIconPathAndNameAndCount1(reward.integer("costType"),
                                                                      reward.integer("value"), reward.integer("num"));
    text += (text.empty() ? "" : ",") + texts[1] + "*" + texts[2];
  }
  return text;
}

// The tab on which the competition's points, or its integral, are spent.
class CCompetitionExchange : public CCDialogBase1 {
 public:
  explicit CCompetitionExchange(int kind) : kind_(kind) {
    awaitAnswers(this, {kShopAnswer}, &CCompetitionExchange::waitExchangeInfo);
    hub().sendMsg_1236();
    hub().askForShop(kind);
    initUI();
    goods_->updateList(goodsOf(kind));
    refresh();
  }

  void initUI() {
    price_ = addPlate(153, 47);
    left_ = addPlate(154, 20);
    exchange_ = button(menu, {{"c48_1.png", "c48_2.png", "c47_3.png"}, "cities.battle.text85", {700, 30}, kNoTag, 16},
                       {this, &CCompetitionExchange::exchangeCallback});
    points_ = addBalance("d1271.png", 255, 155, 270, kInk);
    integral_ = addBalance("d1272.png", 400, 156, 420, kYellow);
    if (!forIntegral()) textBlock(this, competitionText(169), {245, 44}, 14, {240, 0, 0}, {270, 0, Align::Left}, kLeft);
    goods_ = add(make<CExchangeList>(Callback<>(this, &CCompetitionExchange::goodSelectCallback)), {});
  }

  void waitExchangeInfo(float) {
    if (!take(this, {kShopAnswer})) return;
    // The rank, which decides what is covered, comes with the shop's answer.
    if (const u32 rank = competition().exchangeInfo.rank; std::exchange(listedForRank_, rank) != rank)
      goods_->updateList(goodsOf(kind_));
    refresh();
  }

  void refresh() {
    points_->setText(std::to_string(competition().points));
    integral_->setText(std::to_string(competition().integral));
    goodSelectCallback();
  }

  void goodSelectCallback() {
    const auto& good = goods_->getSelectGood();
    price_->setText(std::to_string(good ? good->price : 0));
    left_->setText(std::to_string(good ? exchangesLeft(*good) : 0));
    exchange_->setEnabled(good && !isOwned(*good) && stateOf(*good) != GoodState::LevelTooLow);
  }

  void exchangeCallback() {
    if (!goods_->getSelectGood()) return;
    const Goods good = *goods_->getSelectGood();
    if (exchangesLeft(good) <= 0) return say(competitionText(173));
    if (i64{forIntegral() ? competition().integral : competition().points} < good.price)
      return say(competitionText(forIntegral() ? 166 : 167));
    if (stateOf(good) == GoodState::RankTooLow) return say(competitionText(168));
    if (good.rewardType != kSkinReward || !GeneralData::checkHasSkin(good.rewardId)) return exchange(good);
    question(this, {.text = gameText("collected.general.exchange.has", insteadOfSkin(good.rewardId)),
                    .z = kSkinQuestionZ,
                    .yes = [this, good](bool) { exchange(good); }});
  }

 private:
  bool forIntegral() const { return kind_ == CompetitionMsg::kIntegralShop; }

  Label* addPlate(int caption, float y) {
    Sprite* plate = picture(this, "UI/a/a542_01.png", {130, y});
    label(plate, competitionText(caption), {50, plate->height() / 2}, 14, kPaleYellow);
    return label(plate, {}, {157, plate->height() / 2}, 14, kInk);
  }

  Label* addBalance(const char* icon, float iconX, int caption, float x, Colour colour) {
    picture(this, icon, {iconX, 20});
    const Label* name = label(this, competitionText(caption), {x, 20}, 14, colour, kLeft);
    return label(this, {}, {x + name->width() + 5, 20}, 14, colour, kLeft);
  }

  void exchange(const Goods& good) {
    awaitAnswers(this, {kShopAnswer}, &CCompetitionExchange::waitExchangeInfo);
    forIntegral() ? hub().sendMsg_1275(good.groupKey, good.position) : hub().sendMsg_1234(good.groupKey, good.position);
  }

  int kind_;
  std::optional<u32> listedForRank_;
  CExchangeList* goods_ = nullptr;
  Label *price_ = nullptr, *left_ = nullptr, *points_ = nullptr, *integral_ = nullptr;
  MenuItem* exchange_ = nullptr;
};

const Door kPointDoor = door(
    "CPointExchangeBase", [](const Open&) -> Node* { return make<CCompetitionExchange>(CompetitionMsg::kPointShop); });
const Door kIntegralDoor = door("CIntegralExChangeBase", [](const Open&) -> Node* {
  return make<CCompetitionExchange>(CompetitionMsg::kIntegralShop);
});

}  // namespace
}  // namespace pvp
