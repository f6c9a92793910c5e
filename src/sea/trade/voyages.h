#pragma once

#include "config/xml_config.h"
#include "engine/node.h"
#include "protocol/sea_trade.h"

// What the trade window, the voyage scene and the wharf say and check alike.
namespace sea {

inline constexpr u32 kShipsListed = Protocol::Packet_S2C_SeaTradeLoadShipsEnd::kId,
                     kSpedUp = Protocol::Packet_S2C_SeaTradeAccelerate::kId,
                     kRobbed = Protocol::Packet_S2C_SeaTradeRob::kId,
                     kOwnStateTold = Protocol::Packet_S2C_SeaTradeLoadSelfInfo::kId;
inline constexpr const char* kFleetMarkSheet = "Image/Anim/gztx.plist";

enum SailMode : char { kNormalSail, kWindSail };
bool canPayToSail(SailMode mode, i64 goldForGoods);  // toasts why not

struct WorkshopGood {
  const char *nameKey, *picture;
};
inline constexpr WorkshopGood kWorkshopGoods[] = {{"seatrade.tea", "Image/Item/SP002.jpg"},
                                                  {"seatrade.pottery", "Image/Item/SP004.jpg"},
                                                  {"seatrade.salt", "Image/Item/SP001.jpg"},
                                                  {"seatrade.silk", "Image/Item/SP003.jpg"}};

XmlRecords harbourGoods();  // those that the harbour's level offers
void addFleetMark(Node* parent, Vec at);
bool noteIfOwn(const Protocol::SeaShip& ship);  // news of the player's own ship go into his state
void askForOwnState();                          // at the port that the player is in; the ships at sea come with it

// ---- Each toasts why not.
bool maySpeedUp(u64 chosenShip, u64 ownShip);
bool mayRob(u64 chosenShip, u64 ownShip, i64 robberiesLeft);

// ---- The server's answers.
void tellStartRefusal();
i64 speedUpReward();
bool tellSpeedUp();  // true if it was granted
void tellRobberyRefusal(int result);
// With `byOutcome`, a robbery without booty is told as won or lost.
std::string robberyText(const Protocol::Packet_S2C_SeaTradeRob& robbery, bool byOutcome);

}  // namespace sea
