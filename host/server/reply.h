#pragma once

#include "config/xml_data.h"
#include "host/server/lord.h"
#include "host/server/stocks.h"
#include "ui/kit/rules.h"

namespace practice {

class World;

// A battle of the lord's default formation. Whoever is only named fights with generals as strong as the lord's.
struct Battle {
  std::string enemy = "敌军";
  bool won = true;
  XmlRecord troop{};       // the enemy's army, if the tables have it
  std::string attacker{};  // another player in the lord's place
  u32 merit = 0;           // which the winner reads; the sample pays it
  u32 drop = 0;            // the same of an item
  u32 drawing = 0;         // the same of a ship's drawing
  u16 enemyLevel = 0;      // by default the troop's, or the lord's own
};

// Teams, one after the other.
struct GroupBattle {
  std::vector<std::string> own{}, rivals{};  // by default the lord with two others, against three
  std::string enemy = "魏军";
  u32 merit = 0;  // as above
  u32 drop = 0;
  bool won = true;
};

// Two generals alone.
struct Duel {
  std::string enemy = "曹操";
  bool won = true;
  u32 general = 0;  // by default the one that he has chosen to duel
  u32 enemyGeneral = 22;
  u32 strength = 0;    // of the lord's general, with what the place adds; by default his own
  u32 enemyLevel = 0;  // by default the lord's
  std::string attacker{};
};

// What the server says to one request. If the lord's purse or stocks have changed meanwhile, they go out first.
class Reply {
 public:
  Reply(Lord& lord, World& world);

  // An answer: a record, or single fields, each of the type that it has on the wire. `reply(request, …)` gives the
  // answer that always follows the request.
  template <class... Fields>
  void operator()(u32 id, const Fields&... fields) {
    Dedude::Buffer buffer;
    Protocol::write(buffer, id, fields...);
    answers_.emplace_back(buffer.bytes());
  }
  template <std::derived_from<Protocol::FromServer> Answer>
  void operator()(const Answer& record) {
    (*this)(Answer::kId, record);
  }
  template <class Self, u32 Id, class Answer, class... Fields>
  void operator()(const Protocol::Request<Self, Id, Answer>&, const Fields&... fields) {
    (*this)(Answer::kId, fields...);
  }
  template <class Answer, class... Fields>
  void answer(const Fields&... fields) {
    (*this)(Answer::kId, fields...);
  }

  Lord& lord;
  template <class T>
  T& kept() {
    return lord.kept<T>();
  }
  u32 now() const;  // the server's clock

  // ---- These tell the game how the lord stands now.
  void purse();                 // 2165
  void stocks();                // jades, foods, pellets, materials, skill cards, city-battle credit
  void timers();                // 2163
  void queues();                // 2154
  void account();               // 2122: name, VIP level, gold recharged
  void roster();                // 2207: all generals
  void general(u32 generalId);  // 2215
  void formations();            // 2247
  void item(u32 dbId);          // 2222 for a new item or a stack's count, 2226 for one that is gone
  void detail(u32 dbId);        // 2224

  // What he can't pay ends the sample. He keeps what he had, and the server says no more than `refusal`, which is an
  // answer like those above. So pay before you change what is kept.
  template <class... Refusal>
  void pay(int kind, i64 price, const Refusal&... refusal) {
    if (lord.pay(kind, price)) return;
    forget();
    if constexpr (sizeof...(refusal) > 0) (*this)(refusal...);
    throw TooPoor();
  }
  void payThing(int kind, int id, i64 count) {
    if (!lord.pay(kind, count, id)) forget(), throw TooPoor();
  }
  struct TooPoor {};

  // ---- These change the bag and tell the game.
  Item& give(u32 itemId, u32 count = 1);
  void take(u32 dbId, u32 count = 1);

  // Whatever it is made of, and as many as a screen with that rule shows.
  void grant(const std::vector<Reward>& offer, Show rule = Show::Plain);
  void grant(XmlRecord owner, Show rule = Show::Record);        // its records "Reward"
  Reward grantOne(XmlRecord reward, Show rule = Show::Record);  // with the id and the count that he got

  // ---- Battles. Each gives the key of a report that can be downloaded from then on.
  u64 battle(const Battle& battle = {}, u32 coolDownSeconds = 0);  // also announces it, with 2263
  u64 report(const Battle& battle = {});
  u64 groupReport(const GroupBattle& battle = {});
  u64 groupReportNew(const GroupBattle& battle = {});
  u64 challengeReport(const Duel& duel = {});
  u64 publish(std::string reportBytes);  // one that was made with host/reports/report_maker.h
  std::string reportHost() const;        // with its port, for records that name one
  std::string reportLink(u64 key) const;

  std::vector<std::string> finish();  // the answers, for the session

 private:
  void forget();  // what was said and changed so far

  World& world_;
  const Protocol::Packet_S2C_CharInfo characterBefore_;
  const Lord::Stocks stocksBefore_;
  std::string toldPurse_;
  Lord::Stocks toldStocks_;
  std::vector<std::string> answers_;
};

}  // namespace practice
