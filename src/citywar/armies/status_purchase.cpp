#include "citywar/armies/purchases.h"
#include "ui/kit/count_field.h"

namespace citywar {

namespace {

struct Wording {
  const char *title, *forFood, *forGold, *full, *tooPoor, *cannotSwitch;
};
constexpr Wording kWordings[] = {
    {"worldfight.label.text204", "worldfight.label.text207", "worldfight.label.text208", "worldfight.label.text212",
     "worldfight.label.text315", "worldfight.label.text316"},
    {"worldfight.label.text199", "worldfight.label.text202", "worldfight.label.text203", "worldfight.label.text210",
     "worldfight.label.text314", "worldfight.label.text318"},
    {"worldfight.label.text200", "worldfight.label.text205", "worldfight.label.text206", "worldfight.label.text211",
     "worldfight.label.text314", "worldfight.label.text318"},
};

// How much of one status an army is to get, for food or for gold.
class WarFightSingleArmyOperation : public ModalLayer {
 public:
  WarFightSingleArmyOperation(ArmyStatuses army, bool reserve, int kind, Callback<> done)
      : ModalLayer({.back = "UI/a/a145.png", .close = nullptr}),
        m_army(army),
        m_isReserve(reserve),
        m_kind(kind),
        m_callback(std::move(done)) {
    label(this, kWordings[kind].title, {400, 228 + background->height() / 2}, 14, kPaleYellow);
    picture(this, "UI/a/a318.png", {290, 290});
    m_goldToggle = addGoldSwitch(this, menu, {350, 210}, {this, &WarFightSingleArmyOperation::useGoldCallback});
    if (!reserve && army.maxAffordable(kind, false) == 0) {
      m_goldToggle->setTicked(true);
      checkPurse();
    }
    m_count = countField(this, {.most = [this] { return m_army.maxAffordable(m_kind, gold()); },
                                .line = [this](i64 count) { return priceLine(count); }});
    m_count->addInput({165, 290}, {155, 262, 255, 55}, 30);
    m_count->showLineIn(label(this, {}, {400, 245}, 16, kPaleYellow));
    m_count->addPlus(menu, {.looks = "c63", .at = {460, 290}});
    m_count->addMinus(menu, {.looks = "c63", .at = {535, 290}});
    m_count->addMost(menu, {"c62", "dialog.cg.text16", {620, 290}});
    button(menu, {"c47", "dialog.cg.text4", {320, 160}}, {this, &WarFightSingleArmyOperation::buy});
    button(menu, {"c47", "dialog.cg.text5", {480, 160}}, {this, &ModalLayer::menuCloseCallback});
  }

 private:
  bool gold() const { return m_goldToggle->ticked(); }

  std::string priceLine(i64 count) const {
    return gameText(gold() ? kWordings[m_kind].forGold : kWordings[m_kind].forFood,
                    ArmyStatuses::price(m_kind, gold()).sum(m_army.held[m_kind], count), count);
  }

  void checkPurse() {
    if (m_army.canPayOne(m_kind, gold())) return;
    m_goldToggle->setTicked(!gold());
    toast(kWordings[m_kind].cannotSwitch, kToastYellow);
  }

  void useGoldCallback() {
    checkPurse();
    m_count->set(m_count->value());
  }

  void buy() {
    // The army may have fought since the window opened.
    if (const auto now = ArmyStatuses::of(m_army.generalId, m_isReserve)) m_army = *now;
    if (!m_count->lineHolds()) return;
    const auto finish = [this] {
      m_callback();
      removeFromParent();
    };
    askForStatus(this, m_isReserve, m_army.generalId, m_kind, gold(), m_count->value(), finish);
  }

  ArmyStatuses m_army;
  bool m_isReserve;
  int m_kind;
  Callback<> m_callback;
  TickBox* m_goldToggle;
  CountField* m_count;
};

const Door kDoor = door(
    "WarFightSingleArmyOperation",
    [](const Open& open) -> Node* {
      const bool reserve = jsonBool(open.p, "reserve");
      const auto army = ArmyStatuses::of(jsonInt(open.p, "generalId"), reserve);
      return army ? make<WarFightSingleArmyOperation>(*army, reserve, std::clamp<int>(jsonInt(open.p, "kind"), 0, 2),
                                                      whenDone(open))
                  : nullptr;
    },
    R"({"generalId": 1, "kind": 1})");

}  // namespace

void offerStatus(u32 generalId, bool reserve, int kind, Callback<> done) {
  const auto army = ArmyStatuses::of(generalId, reserve);
  if (!army) return;
  if (army->room(kind) == 0) return toast(kWordings[kind].full);
  if (!army->canPayOne(kind, false) && !army->canPayOne(kind, true))
    return toast(kWordings[kind].tooPoor, kToastYellow);
  openWarWindow("WarFightSingleArmyOperation",
                jsonOf({{"generalId", int(generalId)}, {"reserve", reserve}, {"kind", kind}}), std::move(done));
}

void askForStatus(Node* self, bool reserve, u32 generalId, int kind, bool gold, i64 count, std::function<void()> then) {
  if (reserve) {
    askThen(self, Packet_C2S_WorldCityBuyReserveArmyStatus::of(kind, !gold, generalId, count), then, {.layer = true});
  } else {
    askThen(self, Packet_C2S_WorldCityBuyArmyStatus::of(kind, !gold, generalId, count), then, {.layer = true});
  }
}

}  // namespace citywar
