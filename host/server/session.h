#pragma once

#include "host/server/world.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "protocol/requests/player.h"

namespace practice {

// What the game server says on one link.
class Session {
 public:
  Session(World& world, std::string webAddress) : world_(world), webAddress_(std::move(webAddress)) {}

  // False when the link is to end, once the answers are out.
  bool serve(Dedude::Buffer& request);
  std::vector<std::string> takeAnswers() { return std::exchange(answers_, {}); }

 private:
  enum Needs { kNothing, kLogin, kRole };
  struct Row {
    Needs needs;
    void (*serve)(Session&, Dedude::Buffer&);
  };
  template <class Request>
  static std::pair<const u32, Row> row(Needs needs);

  void on(const Protocol::Packet_C2S_KeepActive&);
  void on(const Protocol::Packet_C2S_Login&);
  void on(const Protocol::Packet_C2S_LOGOUT&) { ended_ = true; }
  void on(const Protocol::Packet_C2S_RandName&);
  void on(const Protocol::Packet_C2S_AccountCreateName&);
  void on(const Protocol::Packet_C2S_AccountCreate&);
  void on(const Protocol::Packet_C2S_LoadCharInfo&);
  void on(const Protocol::Packet_C2S_MasterLoadExp&);
  void on(const Protocol::Packet_C2S_CityLvlUp&);
  void on(const Protocol::Packet_C2S_DeleteCDTime&);

  template <class... Fields>
  void send(u32 id, const Fields&... fields);
  void sendQueues();
  void sendPurse();
  void inviteToDrill();
  Role* role() const { return world_.role(loginName_); }

  World& world_;
  const std::string webAddress_;
  std::string loginName_;  // empty until a login was good
  std::vector<std::string> answers_;
  bool ended_ = false;
};

}  // namespace practice
