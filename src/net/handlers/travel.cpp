#include "protocol/travel.h"

#include "net/handlers/rows.h"
#include "protocol/character.h"
#include "state/containers.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

void useDie() { countDown(GlobelValue::s_enterTravelWorld.diceLeft); }

// Each roll adds to the wait; the top bit says that there is room for another.
void lengthenDiceWait() {
  constexpr u32 kMayRoll = 1u << 31;
  constexpr u32 kWaitPerRoll = 300;
  constexpr u32 kLongestWait = 3600;
  u32& word = GlobelValue::charTimeInfo.slots[size_t(Slot::Dice)].seconds;
  const u32 wait = (word & ~kMayRoll) + kWaitPerRoll;
  word = wait <= kLongestWait ? wait | kMayRoll : wait & ~kMayRoll;
}

}  // namespace

KEEP(enter_travel_world, s_enterTravelWorld)
KEEP(arrive_terminal, s_arriveTerminal)
KEEP(travel_blackshop_msg, s_travelBlackShopMsg)
KEEP(travel_get_animalReward, s_getAnimalReward)
IN_PLACE(meet_treasure, s_meetTreasure)
IN_PLACE(gamble, s_gamble)
IN_PLACE(win_gamble, s_winGamble)
IN_PLACE(arrive_stage, s_arriveStage)
IN_PLACE(meet_buff, s_meetBuff)
IN_PLACE(pay_taxes, s_payTaxes)
IN_PLACE(meet_adventure, s_meetAdventrue)
IN_PLACE(buy_hotel, s_buyHotel)
IN_PLACE(meet_reward_order, s_meetRewardOrder)
IN_PLACE(travel_buy_times, s_travelBuyTimes)
FLAG(Packet_S2C_TravelGetRobberResult::kId, travel_get_robber_result)

LAYOUT(Packet_S2C_PlayDice)
HANDLER(Packet_S2C_PlayDice::kId, play_dice) {
  read(buf, GlobelValue::s_travelPlayDice);
  useDie();
  lengthenDiceWait();
  raiseFlag(cmd);
}

LAYOUT(Packet_S2C_ForceFoward)
HANDLER(Packet_S2C_ForceFoward::kId, force_forward) {
  read(buf, GlobelValue::s_forceFoward);
  useDie();
  ++GlobelValue::s_enterTravelWorld.forceForwardCount;
  raiseFlag(cmd);
}

ON_QUIET(travel_change_owner, Packet_S2C_TravelChangeOwner) {
  if (m.ownerName[0] == '\0') {
    GlobelValue::s_is_travel_giveup_blackinn = true;
    GlobelValue::s_travel_giveup_blackinn = m;
    return;
  }
  GlobelValue::s_travelChangeOwner = m;
  raiseFlag(cmd);
}

}  // namespace Handlers
