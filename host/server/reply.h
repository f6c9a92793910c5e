#pragma once

#include "config/xml_data.h"
#include "host/server/lord.h"

namespace practice {

class World;

// A battle of the lord's default formation. Whoever is only named fights with generals as strong as the lord's.
struct Battle {
  std::string enemy = "敌军";
  bool won = true;
  XmlRecord troop{};       // the enemy's army, if the tables have it
  std::string attacker{};  // another player in the lord's place
};

// Two generals alone.
struct Duel {
  std::string enemy = "曹操";
  bool won = true;
  u32 general = 1;
  u32 enemyGeneral = 22;
  std::string attacker{};
};

// What the server says to one request. If the lord's purse has changed meanwhile, it goes out before all else.
class Reply {
 public:
  Reply(Lord& lord, World& world);

  // An answer: its id, then a record or single fields, each of the type that it has on the wire.
  template <class... Fields>
  void operator()(u32 id, const Fields&... fields) {
    Dedude::Buffer buffer;
    Protocol::write(buffer, id, fields...);
    answers_.emplace_back(buffer.bytes());
  }

  Lord& lord;
  template <class T>
  T& kept() {
    return lord.kept<T>();
  }
  u32 now() const;  // the server's clock

  // ---- These tell the game how the lord stands now.
  void purse();                 // 2165
  void timers();                // 2163
  void queues();                // 2154
  void account();               // 2122: name, VIP level, gold recharged
  void roster();                // 2207: all generals
  void general(u32 generalId);  // 2215
  void formations();            // 2247
  void item(u32 dbId);          // 2222 for a new item or a stack's count, 2226 for one that is gone
  void detail(u32 dbId);        // 2224

  // ---- These change the bag and tell the game.
  Item& give(u32 itemId, u32 count = 1);
  void take(u32 dbId, u32 count = 1);

  // ---- Battles. Each gives the key of a report that can be downloaded from then on.
  u64 battle(const Battle& battle = {}, u32 coolDownSeconds = 0);  // also announces it, with 2263
  u64 report(const Battle& battle = {});
  u64 groupReport(bool won = true);
  u64 groupReportNew(bool won = true);
  u64 challengeReport(const Duel& duel = {});
  u64 publish(std::string reportBytes);  // one that was made with host/reports/report_maker.h
  std::string reportHost() const;        // with its port, for records that name one
  std::string reportLink(u64 key) const;

  std::vector<std::string> finish();  // the answers, for the session

 private:
  World& world_;
  std::string toldPurse_;
  std::vector<std::string> answers_;
};

}  // namespace practice
