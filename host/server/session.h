#pragma once

#include "host/server/world.h"
#include "protocol/requests/account.h"

namespace practice {

// What the game server says on one link: it sees to the login itself, and leaves all else to the samples.
class Session {
 public:
  explicit Session(World& world) : world_(world) {}

  // False when the link is to end, once the answers are out.
  bool serve(Dedude::Buffer& request);
  std::vector<std::string> takeAnswers() { return std::exchange(answers_, {}); }

  std::set<u32> unanswered;  // the requests that had no sample

 private:
  enum Needs { kNothing, kLogin, kLord };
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
  bool serveFromSamples(Dedude::Buffer& request);

  template <class... Fields>
  void send(u32 id, const Fields&... fields);
  void send(std::vector<std::string> answers);
  Lord* lord() const { return world_.role(loginName_); }

  World& world_;
  std::string loginName_;  // empty until a login was good
  std::vector<std::string> answers_;
  bool ended_ = false;
};

}  // namespace practice
