/*
 * Keeps, for each answer id, the times at which orders were sent. An arriving answer strikes the
 * oldest time, a login strikes them all, and outFor drops those that are too old whenever it is
 * called, so no timer is needed.
 */
#include "city/open_orders.h"

#include "engine/notifications.h"
#include "platform/clock.h"
#include "protocol/character.h"

namespace city {
namespace {

constexpr double kGiveUpSeconds = 30;
constexpr u32 kCharacterAnswer = Protocol::Packet_S2C_CharInfo::kId;  // every login brings it

// Listens to the messages themselves, since a refusal raises no flag.
class Ledger : public Object {
 public:
  static Ledger& shared() {
    static auto& ledger = *new Ledger;
    return ledger;
  }

  void add(u32 answer) {
    outFor(answer).push_back(clocks::steady());
    notifications::observe(std::to_string(answer), {this, [this, answer](Object*) { settleOldest(answer); }});
  }

  // When each was sent, oldest first.
  std::vector<double>& outFor(u32 answer) {
    std::erase_if(sent_[answer], [](double at) { return clocks::steady() - at >= kGiveUpSeconds; });
    return sent_[answer];
  }

 private:
  Ledger() {
    notifications::observe(std::to_string(kCharacterAnswer), {this, [this](Object*) { sent_.clear(); }});
  }

  void settleOldest(u32 answer) {
    // One answer settles one order. With orders sent at 10 and 12, an answer leaves the one from
    // 12, which lapses at 42. An answer with nothing out is ignored.
    if (auto& out = outFor(answer); !out.empty()) out.erase(out.begin());
  }

  std::map<u32, std::vector<double>> sent_;
};

}  // namespace

void openOrders::add(u32 answer) { Ledger::shared().add(answer); }

bool openOrders::any(std::initializer_list<u32> answers) {
  return std::any_of(answers.begin(), answers.end(), [](u32 id) { return !Ledger::shared().outFor(id).empty(); });
}

}  // namespace city
