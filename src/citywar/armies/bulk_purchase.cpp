#include "citywar/armies/purchases.h"
#include "engine/quick_taps.h"

namespace citywar {

namespace {

constexpr u32 kBoughtForArmy = Packet_S2C_WorldCityBuyArmyStatus::kId;

struct BulkWording {
  const char *total, *nothing, *partial;
};
// For stocks and for levels; each for food and for gold.
constexpr BulkWording kWordings[2][2] = {
    {{"worldfight.label.text215", "worldfight.label.text254", "worldfight.label.text259"},
     {"worldfight.label.text216", "worldfight.label.text255", "worldfight.label.text260"}},
    {{"worldfight.label.text213", "worldfight.label.text256", "worldfight.label.text217"},
     {"worldfight.label.text214", "worldfight.label.text257", "worldfight.label.text218"}},
};
constexpr const char* kBought[2][2] = {
    {"worldfight.label.text219", "worldfight.label.text221"},
    {"worldfight.label.text220", "worldfight.label.text222"}};  // likewise; each for armies and for reserves

std::vector<int> kindsOf(bool levels) {
  return levels ? std::vector<int>{ArmyStatuses::kLevel}
                : std::vector<int>{ArmyStatuses::kStock1, ArmyStatuses::kStock2};
}

// Fills up the statuses of all armies, as far as the purse goes.
class WarFightMaxComfirm : public ModalLayer {
 public:
  WarFightMaxComfirm(bool reserves, bool levels, Callback<> done)
      : ModalLayer({.back = "UI/a/a141.png",
                    .title = levels ? "worldfight.label.text101" : "worldfight.label.text102",
                    .close = nullptr}),
        m_isReserve(reserves),
        m_levels(levels),
        m_callback(std::move(done)) {
    m_totalLabel = label(this, {}, {400, 300}, 18, kPaleYellow);
    m_shortLabel = label(this, {}, {400, 270}, 18, kRed);
    m_goldToggle = addGoldSwitch(this, menu, {350, 230}, {this, [this] {
                                                            m_confirmed = false;
                                                            updateNotice();
                                                          }});
    button(menu, {"c57", "comfirm", {300, 170}}, {this, &WarFightMaxComfirm::menuItemCallback});
    button(menu, {"c57", "cancel", {500, 170}}, {this, &ModalLayer::menuCloseCallback});
    notifications::observe(figure(kBoughtForArmy), {this, &WarFightMaxComfirm::noteResult});
    updateNotice();
  }

 private:
  struct Purchase {
    u32 generalId;
    int kind;
    i64 count;
  };

  void updateNotice() {
    const bool gold = m_goldToggle->ticked();
    const i64 purse = ArmyStatuses::purse(gold);
    i64 total = 0, affordable = 0;
    m_requests.clear();
    for (const ArmyStatuses& army : ArmyStatuses::ofAllAtHand(m_isReserve)) {
      for (int kind : kindsOf(m_levels)) {
        i64 count = 0;
        for (i64 unit = 0; unit < army.room(kind); ++unit) {
          total += ArmyStatuses::price(kind, gold).at(army.held[kind] + unit);
          if (total > purse) continue;
          affordable = total;
          ++count;
        }
        if (count > 0) m_requests.push_back({army.generalId, kind, count});
      }
    }
    const BulkWording& wording = kWordings[m_levels][gold];
    const bool lacking = total > purse;
    m_totalLabel->setText(lacking && affordable < 1 ? gameText(wording.nothing) : gameText(wording.total, total));
    m_shortLabel->setText(lacking && affordable >= 1 ? gameText(wording.partial, affordable) : "");
  }

  void menuItemCallback() {
    const std::string told = m_totalLabel->text() + m_shortLabel->text();
    updateNotice();  // an army may have fought meanwhile, or a chain met with silence
    if (told != m_totalLabel->text() + m_shortLabel->text()) return quickTaps::cameUp();
    m_confirmed = true;
    m_requests.empty() ? removeFromParent() : sendMsg();
  }

  // A late answer must not go on with what he has not agreed to.
  void sendMsg() {
    if (!m_confirmed) return updateNotice();
    if (m_requests.empty()) {
      if (!m_refused) toast(kBought[m_levels][m_isReserve], kToastGreen);
      m_callback();
      return removeFromParent();
    }
    const Purchase next = m_requests.front();
    m_requests.pop_front();
    askForStatus(this, m_isReserve, next.generalId, next.kind, m_goldToggle->ticked(), next.count,
                 [this] { sendMsg(); });
  }

  // The handler does not keep the result.
  void noteResult(Object* answer) {
    m_refused |= read<Packet_S2C_WorldCityBuyArmyStatus>(dynamic_cast<Dedude::Buffer&>(*answer)).result != 0;
  }

  bool m_isReserve, m_levels, m_confirmed = false, m_refused = false;
  Callback<> m_callback;
  std::deque<Purchase> m_requests;
  Label *m_totalLabel, *m_shortLabel;
  TickBox* m_goldToggle;
};

const Door kDoor = door("WarFightMaxComfirm", [](const Open& open) -> Node* {
  return make<WarFightMaxComfirm>(jsonBool(open.p, "reserves"), jsonBool(open.p, "levels"), whenDone(open));
});

}  // namespace

void offerStatusesForAll(bool reserves, bool levels, Callback<> done) {
  if (reserves ? ownReserves().empty() : ownArmies().empty())
    return toast(reserves ? "worldfight.label.text313" : "worldfight.label.text312", kToastYellow);
  const auto armies = ArmyStatuses::ofAllAtHand(reserves);
  if (armies.empty()) return toast(levels ? "worldfight.label.text263" : "worldfight.label.text262");
  i64 room = 0;
  for (const ArmyStatuses& army : armies) {
    for (int kind : kindsOf(levels)) room += army.room(kind);
  }
  if (room == 0) return toast(levels ? "worldfight.label.text253" : "worldfight.label.text252");
  openWarWindow("WarFightMaxComfirm", jsonOf({{"reserves", reserves}, {"levels", levels}}), std::move(done));
}

}  // namespace citywar
