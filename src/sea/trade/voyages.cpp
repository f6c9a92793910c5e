#include "sea/trade/voyages.h"

#include "protocol/requests/sea.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

bool refuse(const char* key, const char* colour) {
  toast(key, colour);
  return false;
}

// The reasons count from 1; others have no words.
void tellRefusal(int result, std::initializer_list<const char*> reasons) {
  if (result >= 1 && result <= std::ssize(reasons)) toast(reasons.begin()[result - 1]);
}

bool isOthersShip(u64 chosen, u64 own, const char* ownKey) {
  if (chosen == 0) return refuse("seatrade.nochoose", kToastGreen);
  return chosen != own || refuse(ownKey, kToastRed);
}

std::string goodsName(int goods) {
  return goods < std::ssize(kWorkshopGoods) ? gameText(kWorkshopGoods[goods].nameKey)
                                            : CCDataTools::getSeaTradeGoodName(goods);
}

}  // namespace

XmlRecords harbourGoods() { return CCDataTools::getSeaTradeInfo(player::buildingLevel(player::kHarbour)); }

void addFleetMark(Node* parent, Vec at) { playForever(parent, {"GZTX_%02d.png", 20, 1}, at, 1); }

void askForOwnState() { Protocol::Packet_C2S_SeaTradeLoadSelfInfo::of(GlobelValue::portId).send(); }

bool noteIfOwn(const Protocol::SeaShip& ship) {
  auto& own = GlobelValue::tradeLoadSelfInfo;
  if (ship.ownerId != own.shipId) return false;
  own.secondsAtSea = ship.secondsAtSea;
  own.secondsProtected = ship.secondsProtected;
  own.receivedAt = ship.receivedAt;
  return true;
}

bool maySpeedUp(u64 chosenShip, u64 ownShip) { return isOthersShip(chosenShip, ownShip, "seatrade.noagreeaddself"); }

bool mayRob(u64 chosenShip, u64 ownShip, i64 robberiesLeft) {
  if (!isOthersShip(chosenShip, ownShip, "seatrade.noagreerobself")) return false;
  return robberiesLeft > 0 || refuse("seatrade.robover", kToastGreen);
}

bool canPayToSail(SailMode mode, i64 goldForGoods) {
  constexpr i64 kWindGold = 5;
  return player::gold() >= goldForGoods + (mode == kWindSail ? kWindGold : 0) ||
         refuse("seatrade.nogoldenleft", kToastRed);
}

void tellStartRefusal() {
  tellRefusal(GlobelValue::getTradeStartRet, {"seatrade.enterinerror2", "seatrade.enterinerror1"});
}

i64 speedUpReward() { return i64{100} * player::cityLevel(); }

bool tellSpeedUp() {
  const int result = GlobelValue::addShipSpeedInfo.result;
  if (result == 0) toast(gameText("seatrade.addspeedreward") + std::to_string(speedUpReward()), kToastGreen);
  tellRefusal(result, {"seatrade.addspeedcd", "seatrade.addspeedover", "seatrade.trade.beaccerlatelimit",
                       "seatrade.trade.notinchannel"});
  return result == 0;
}

void tellRobberyRefusal(int result) {
  tellRefusal(result, {"seatrade.rodcd", "seatrade.protectshow", "seatrade.norobnumshow"});
}

std::string robberyText(const Protocol::Packet_S2C_SeaTradeRob& robbery, bool byOutcome) {
  auto around = [&](const char* before, const char* after) {
    return gameText(before) + robbery.otherName + gameText(after);
  };
  if (robbery.goods >= 0) {
    const std::string booty =
        CCDataTools::getRewardInfo(robbery.rewardType).text("name") + "*" + std::to_string(robbery.rewardCount);
    return robbery.wasRobbed ? around("seatrade.robbed1", "seatrade.robbed2") + goodsName(robbery.goods) +
                                   gameText("seatrade.robbed3") + booty
                             : around("seatrade.atted", "seatrade.rob1") + goodsName(robbery.goods) +
                                   gameText("seatrade.rob2") + booty;
  }
  // Only a ship that was beaten gets protection.
  const bool beaten = robbery.cooldown.seconds > 0;
  if (robbery.wasRobbed) {
    return byOutcome && beaten ? around("seatrade.robbed4_fail", "seatrade.robbed5_fail")
                               : around("seatrade.robbed4", "seatrade.robbed5");
  }
  if (!byOutcome) return around("seatrade.atted", "seatrade.shipnogoods");
  return around("seatrade.atted", beaten ? "seatrade.shipnogoods_suc" : "seatrade.shipnogoods_fail");
}

}  // namespace sea
