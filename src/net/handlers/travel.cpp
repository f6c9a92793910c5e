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

KEEP(3267, enter_travel_world, s_enterTravelWorld)
KEEP(3270, arrive_terminal, s_arriveTerminal)
KEEP(3281, travel_blackshop_msg, s_travelBlackShopMsg)
KEEP(3284, travel_get_animalReward, s_getAnimalReward)
IN_PLACE(3269, meet_treasure, s_meetTreasure)
IN_PLACE(3271, gamble, s_gamble)
IN_PLACE(3273, win_gamble, s_winGamble)
IN_PLACE(3274, arrive_stage, s_arriveStage)
IN_PLACE(3275, meet_buff, s_meetBuff)
IN_PLACE(3276, pay_taxes, s_payTaxes)
IN_PLACE(3277, meet_adventure, s_meetAdventrue)
IN_PLACE(3278, buy_hotel, s_buyHotel)
IN_PLACE(3279, meet_reward_order, s_meetRewardOrder)
IN_PLACE(3282, travel_buy_times, s_travelBuyTimes)
FLAG(3286, travel_get_robber_result)

LAYOUT(3268, Packet_S2C_PlayDice)
HANDLER(3268, play_dice) {
  read(buf, GlobelValue::s_travelPlayDice);
  useDie();
  lengthenDiceWait();
  raiseFlag(cmd);
}

LAYOUT(3272, Packet_S2C_ForceFoward)
HANDLER(3272, force_forward) {
  read(buf, GlobelValue::s_forceFoward);
  useDie();
  ++GlobelValue::s_enterTravelWorld.forceForwardCount;
  raiseFlag(cmd);
}

ON_QUIET(3280, travel_change_owner, Packet_S2C_TravelChangeOwner) {
  if (m.ownerName[0] == '\0') {
    GlobelValue::s_is_travel_giveup_blackinn = true;
    GlobelValue::s_travel_giveup_blackinn = m;
    return;
  }
  GlobelValue::s_travelChangeOwner = m;
  raiseFlag(cmd);
}

}  // namespace Handlers
