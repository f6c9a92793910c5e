#include "protocol/requests/competition.h"
#include "pvp/competition/messages.h"
#include "pvp/parts.h"
#include "state/answers.h"

using namespace Protocol;

// Sends the request of this name in the form for the competition that runs.
#define SEND(Name, ...)                                                              \
  EitherForm<Packet_C2S_Competition##Name, Packet_C2S_CrossServerCompetition##Name>( \
      competition().isLocal __VA_OPT__(, ) __VA_ARGS__)                              \
      .send()

namespace pvp {
namespace {

// The server gets the length back that it gave, which may count zeros behind the text.
std::string keyOf(const EntrantServer& server) {
  constexpr int kRoom = 48;
  std::string key = server.substr(0, kRoom - 1);
  key.resize(std::clamp<int>(server.wireLength, key.size(), kRoom));
  return key;
}

}  // namespace

void CompetitionMsg::sendMsg_1219() { Packet_C2S_CompetitionSignup().send(); }
void CompetitionMsg::sendMsg_1221() { SEND(Save); }
void CompetitionMsg::sendMsg_1222() { SEND(RobAttackSide); }
void CompetitionMsg::sendMsg_1223(u64 playerId, const Server& server) { SEND(Cheer, keyOf(server), playerId); }
void CompetitionMsg::sendMsg_1227() { SEND(GetCheerHistory); }
void CompetitionMsg::sendMsg_1228(u8 value) { SEND(GetSignupNum, value); }
void CompetitionMsg::sendMsg_1229() { Packet_C2S_CompetitionGetServerTime().send(); }
void CompetitionMsg::sendMsg_1232(u8 zone) { SEND(GetBattleRecord, zone); }
void CompetitionMsg::sendMsg_1233() { SEND(GetSelfFightHistory); }
void CompetitionMsg::sendMsg_1234(int groupKey, int index) {
  Packet_C2S_CompetitionPointExchange::of(groupKey, index).send();
}
void CompetitionMsg::sendMsg_1236() { Packet_C2S_CompetitionPointsInfo().send(); }
void CompetitionMsg::sendMsg_1237() { Packet_C2S_CompetitionAutoSignUpInfo().send(); }
void CompetitionMsg::sendMsg_1238() { Packet_C2S_CompetitionAutoSignUpReq().send(); }
void CompetitionMsg::sendMsg_1240(u64 playerId, const Server& server) {
  SEND(Challenge16FightInfo, playerId, keyOf(server));
}
void CompetitionMsg::sendMsg_1241() { SEND(Challenge16FightID); }
void CompetitionMsg::sendMsg_1275(int groupKey, int index) {
  Packet_C2S_CompetitionIntergralExchange::of(groupKey, index).send();
}
void CompetitionMsg::sendMsg_fight16Hero(u64 playerId, const Server& server) {
  SEND(Challenge16Fight, keyOf(server), playerId);
}
void CompetitionMsg::sendMsg_like16Hero(u64 playerId, const Server& server, bool withGold) {
  SEND(Like16Fight, playerId, u32{withGold}, keyOf(server));
}

void CompetitionMsg::sendMsg_1220() {
  pkMode = PKType::Own;
  SEND(GetFightPair);
}

void CompetitionMsg::sendMsg_1225(u64 playerId, const Server& server) {
  pkMode = PKType::Chosen;
  SEND(ChangeFightPair, keyOf(server), playerId);
}

void CompetitionMsg::sendMsg_1230() {
  pkMode = PKType::Cheer;
  SEND(GetCheerPair);
}

void CompetitionMsg::askAgainFor(PKType duel) {
  if (duel == PKType::Own) sendMsg_1220();
  if (duel == PKType::Cheer) sendMsg_1230();
}

void CompetitionMsg::sendMsg_1224(CompetitionType zone) {
  competition().init32Player();
  SEND(Get32FightPair, u8(zone));
}

void CompetitionMsg::sendMsg_1235() {
  competition().configText.clear();
  competition().configIsWhole = false;
  Packet_C2S_CompetitionGetConfig::of(competition().isLocal).send();
}

void CompetitionMsg::sendMsg_1239() {
  Packet_C2S_CompetitionExchangeInfo().send();
  Answers::clear(kShopAnswer);
}

void CompetitionMsg::sendMsg_1274() {
  Packet_C2S_CompetitionExchangeIntergralInfo().send();
  Answers::clear(kShopAnswer);
}

}  // namespace pvp
