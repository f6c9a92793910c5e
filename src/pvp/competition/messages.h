#pragma once

#include "engine/object.h"
#include "pvp/competition/manager.h"

namespace pvp {

// Which duel was asked for.
enum class PKType { Own, Chosen, Cheer };

// Writes the competition's requests, and takes its answers to the manager and then to the windows that are open.
class CompetitionMsg : public Object {
 public:
  using Server = Protocol::EntrantServer;
  static constexpr u32 kLikeAnswer = Protocol::Packet_S2C_CompetitionLike::kId,
                       kShopAnswer = Protocol::Packet_S2C_CompetitionExchangeInfo::kId;
  static constexpr int kIntegralShop = 69, kPointShop = 70;

  static CompetitionMsg* getInstance();
  void registMsgHandle();
  void unRegistMsgHandle();

  void sendMsg_1219();                                    // sign up
  void sendMsg_1220();                                    // his own duel
  void sendMsg_1221();                                    // save the line-up
  void sendMsg_1222();                                    // take the attacking side
  void sendMsg_1223(u64 playerId, const Server& server);  // cheer
  void sendMsg_1224(CompetitionType zone);                // the bracket
  void sendMsg_1225(u64 playerId, const Server& server);  // that player's duel
  void sendMsg_1227();                                    // his cheers
  void sendMsg_1228(u8 value);                            // how many have signed up
  void sendMsg_1229();                                    // the competition's clock
  void sendMsg_1230();                                    // the duel to cheer at
  void sendMsg_1232(u8 zone);                             // all battles
  void sendMsg_1233();                                    // his own matches
  void sendMsg_1234(int groupKey, int index);             // buy with points
  void sendMsg_1235();                                    // the configuration
  void sendMsg_1236();                                    // points and integral
  void sendMsg_1237();                                    // whether he signs up by himself
  void sendMsg_1238();                                    // switch that
  void sendMsg_1239();                                    // what he has bought with points
  void sendMsg_1240(u64 playerId, const Server& server);  // a hero's details
  void sendMsg_1241();                                    // the heroes
  void sendMsg_1274();                                    // what he has bought with integral
  void sendMsg_1275(int groupKey, int index);             // buy with integral
  void sendMsg_fight16Hero(u64 playerId, const Server& server);
  void sendMsg_like16Hero(u64 playerId, const Server& server, bool withGold);

  void askAgainFor(PKType duel);  // nothing for a chosen one
  // The answer doesn't say whose counts it brings, so the shop that shows is always asked for last.
  void askForShop(int kind) { (shownShop = kind) == kIntegralShop ? sendMsg_1274() : sendMsg_1239(); }

  PKType pkMode = PKType::Own;
  int shownShop = kPointShop;

 private:
  template <class Message>
  void on(u32 id, void (*act)(const Message&));
};

inline CompetitionMsg& hub() { return *CompetitionMsg::getInstance(); }

}  // namespace pvp
