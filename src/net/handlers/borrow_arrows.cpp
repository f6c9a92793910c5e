#include "protocol/borrow_arrows.h"

#include "config/lookups/reward_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/clock.h"
#include "state/client_records.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

// The line of the boat's record.
std::string getAwardStr(const BorrowAwardTime& sail) {
  constexpr const char* kWordings[] = {"borrow.arrow.back.text2", "borrow.arrow.back.text3", "borrow.arrow.back.text4"};
  const bool known = u32(sail.sailType) < std::size(kWordings);
  const i64 counted = !known ? 0 : sail.sailType == 1 ? sail.arrows / 2 : sail.arrows;
  std::string line = TextTools::getGameString("borrow.arrow.back.text1");
  if (known) TextTools::replaceStr(line, "{0}", TextTools::getGameString(kWordings[sail.sailType]));
  TextTools::replaceStr(line, "{1}", counted * 1000);
  TextTools::replaceStr(line, "{2}", counted);
  TextTools::replaceStr(line, "{3}", sail.arrows);
  if (sail.rewardCount <= 0) return line;
  const auto reward = RewardLookups::getRewardIconPathAndNameAndCount(sail.rewardType, sail.rewardId, false);
  return line + gameText("borrow.arrow.speacial.award", reward[1], sail.rewardCount);
}

void setExchanged(u32 exchangeId, u32 count) {
  for (auto& [page, goods] : GlobelValue::s_borrowArrowsStoreMap) {
    for (auto& item : goods) {
      if (u32(item.exchangeId) == exchangeId) item.remaining = item.exchangeLimit - count;
    }
  }
}

}  // namespace

KEEP_THEN(borrow_arrows_infos, s_borrowArrowsInfos) {
  GlobelValue::g_SailRecord.clear();
  GlobelValue::g_SailRecordStr.clear();
}

KEEP(borrow_arrows_calcul, s_borrosArrowsCalcul)
KEEP(borrow_arrows_rank, s_borrowsArrowsRank)

KEEP_THEN(borrow_arrows_sail, s_borrowsArrowsSail) { GlobelValue::s_borrowArrowsInfos.sailingValue = m.sailingValue; }

KEEP_THEN(borrow_arrows_back, s_borrowsArrowsBack) {
  GlobelValue::s_borrosArrowsCalcul.value = 0;
  auto& boat = GlobelValue::s_borrowArrowsInfos;
  boat.sailingValue = 0;
  boat.forecast = 0;
  boat.sailCount = m.sailCount;
  boat.points = GlobelValue::s_borrowsArrowsExchangeInfos.points = m.points;
  boat.boatExp = m.boatExp;
  const auto serverTime = i32(clocks::arrival() + GlobelValue::s_athleticsFixServerTimeDelta);
  const BorrowAwardTime sail{serverTime,        i32(m.arrows),   i32(m.sailType),
                             i32(m.rewardType), i32(m.rewardId), i32(m.rewardCount)};
  GlobelValue::g_SailRecord.push_back(sail);
  GlobelValue::g_SailRecordStr.push_back(getAwardStr(sail));
}

KEEP_THEN(borrow_arrows_buy_times, s_borrowsArrowsBuyTimes) {
  GlobelValue::s_borrowArrowsInfos.boughtTimes = m.boughtTimes;
}

KEEP_THEN(borrow_arrows_exchange_infos, s_borrowsArrowsExchangeInfos) {
  for (const auto& made : m.exchanges) setExchanged(made.exchangeId, made.count);
}

KEEP_THEN(borrow_arrows_exchange_award, s_borrowsArrowsExchangeAward) {
  GlobelValue::s_borrowsArrowsExchangeInfos.points = m.points;
  GlobelValue::s_borrowArrowsInfos.points = m.points;
  setExchanged(m.exchangeId, m.count);
}

}  // namespace Handlers
