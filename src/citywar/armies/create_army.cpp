#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_pieces.h"
#include "config/lookups/store_lookups.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/general_card.h"

namespace citywar {

namespace {

constexpr u16 kUnfit = 3;  // a wound
constexpr WarRowList::Look kRows{{0, 84, 800, 255}, {767, 59},         {400, 29},
                                 "UI/a/a544_3.png", "UI/a/a544_2.png", "UI/a/a544_4.png"};

std::vector<SGeneralInfo*> getSortGenerlList() {
  std::vector<SGeneralInfo*> idle;
  for (SGeneralInfo* general : GlobelValue::generalList) {
    if (general && !armyOf(general->generalId) && !reserveOf(general->generalId)) idle.push_back(general);
  }
  std::stable_sort(idle.begin(), idle.end(), GlobelValue::generalHealthCmp);
  return idle;
}

std::array<u32, 3> attributesOf(const SGeneralInfo& general, bool withBonus) {
  std::array<u32, 3> values{general.leader, general.strength, general.intellect};
  for (int i = 0; withBonus && i < 3; ++i) values[i] += tavernPoints(general, i);
  return values;
}

std::string configuredName(u32 generalId) { return StoreLookups::getGeneralInfo(generalId).text("name"); }

// Which generals are to lead new armies or reserves, and in which city.
class WarFightCreateArmy : public CCDialogBase1 {
 public:
  WarFightCreateArmy(Callback<> done, int cityId, bool reserve) : m_callback(std::move(done)), m_isReserve(reserve) {
    setDialogTopTag({figure(kCreateArmyTab)}, figure(kCreateArmyTab));
    addCaptions(plate(this, "UI/a/a544_1.png", {400, 365}, {767, 52}), 90, 95, {150, 26}, 110, 18);
    m_cityLabel = labelOn(picture(this, "d890_3.png", {400, 410}), {}, 18, kPaleYellow);
    if (!ownBases().empty()) updateCityName(baseIn(cityId) ? cityId : ownBases().front().cityId);
    m_countLabel = label(this, {}, {40, 40}, 18);
    label(this, reserve ? "worldfight.label.text181" : "worldfight.label.text96", {60, 40}, 18, kPaleYellow, kLeft);
    updatArmyNum();
    if (!GlobelValue::isloadGenerals) Packet_C2S_AllGeneralInfo().send();
    schedule(&WarFightCreateArmy::loadGenerals, 0.05f);
  }

 private:
  void loadGenerals(float) {
    if (!GlobelValue::isloadGenerals) return;
    unschedule(&WarFightCreateArmy::loadGenerals);
    addGenerals();
    Menu* buttons = addMenuTo(this, 1);
    button(buttons, {"c47", "worldfight.label.text97", {700, 40}}, {this, &WarFightCreateArmy::begin});
    button(buttons, {"c47", "worldfight.label.text135", {580, 40}}, {this, &WarFightCreateArmy::chooseCity});
    m_chooseAllBox =
        buttons->add(make<TickBox>(false, TapCallback{this, &WarFightCreateArmy::menuItemChooseAll}), {90, 365});
    showWarGuide(WarGuide::CreateArmy, this);
  }

  void addGenerals() {
    auto* rows = make<WarRowList>(kRows);
    addChild(rows);
    rows->onTap = {this, &WarFightCreateArmy::menuItemCallback};
    const auto generals = getSortGenerlList();
    rows->reset(generals.size());
    for (const SGeneralInfo* general : generals) {
      Node* row = rows->addRow(general->generalId);
      const auto [leader, strength, intellect] = attributesOf(*general, true);
      rows->addColumns(row, 150, 110, 16,
                       {{configuredName(general->generalId)},
                        {figure(leader)},
                        {figure(strength)},
                        {figure(intellect)},
                        {figure(general->level)},
                        {healthName(general->woundValue)}});
      Node* box = picture(row, "c206_1.png", {75, row->height() / 2}, kCentre, 1);
      m_ticks[general->generalId] = picture(box, "d603.png", middleOf(box));
    }
    showTicks();
  }

  void showTicks() {
    for (const auto& [generalId, tick] : m_ticks) tick->setVisible(holds(m_chosen, generalId));
  }

  i64 room() const {
    return (m_isReserve ? i64(kMostReserves) - std::ssize(ownReserves())
                        : std::ssize(ownBases()) - std::ssize(ownArmies())) -
           std::ssize(m_chosen);
  }
  bool foodForOneMore() const { return warFood() >= kArmyFood * (std::ssize(m_chosen) + 1); }

  void menuItemCallback(int generalId) {
    const SGeneralInfo* general = roster::findGeneral(generalId);
    if (!eraseFirst(m_chosen, generalId)) {
      if (!foodForOneMore()) return toast("worldfight.label.text320", kToastYellow);
      if (general && general->woundValue == kUnfit) return toast("worldfight.label.text350", kToastYellow);
      if (room() <= 0)
        return toast(
            m_isReserve ? gameText("worldfight.label.text180", kMostReserves) : gameText("worldfight.label.text98"),
            kToastGreen);
      m_chosen.push_back(generalId);
    }
    m_chooseAllBox->setTicked(room() <= 0);
    showTicks();
  }

  void menuItemChooseAll() {
    if (!m_chooseAllBox->ticked()) {
      m_chosen.clear();
    } else if (warFood() < kArmyFood || room() <= 0) {
      m_chooseAllBox->setTicked(false);
      toast("worldfight.label.text320", kToastYellow);
    } else {
      chooseAllGeneralArmy();
      m_chooseAllBox->setTicked(!m_chosen.empty());
    }
    showTicks();
  }

  void chooseAllGeneralArmy() {
    for (const SGeneralInfo* general : getSortGenerlList()) {
      if (room() > 0 && foodForOneMore() && general->woundValue != kUnfit && !holds(m_chosen, general->generalId))
        m_chosen.push_back(general->generalId);
    }
  }

  void chooseCity() {
    Boxed<Callback<int>> chosen({this, &WarFightCreateArmy::updateCityName});
    openWindow("WarFightCreateArmyChooseCity", {.p = jsonOf({{"cityId", m_cityId}}), .with = &chosen});
  }

  void updateCityName(int cityId) {
    m_cityId = cityId;
    m_cityLabel->setText(cityName(cityId));
  }

  void updatArmyNum() {
    m_countLabel->setText(m_isReserve ? strf("%zu/10", ownReserves().size()) : strf("%zu/5", ownArmies().size()));
  }

  void begin() {
    m_pendingGenerals.assign(m_chosen.begin(), m_chosen.end());
    createArmy();
  }

  void createArmy() {
    updatArmyNum();
    if (m_pendingGenerals.empty()) {
      if (m_foodCost > 0) toast(gameText("worldfight.label.text177", m_foodCost), kToastGreen);
      m_callback();
      return removeFromParent();
    }
    const u32 generalId = m_pendingGenerals.front();
    m_pendingGenerals.pop_front();
    eraseFirst(m_chosen, generalId);  // so that he is not paid for twice after a silence
    showTicks();
    if (m_isReserve) {
      askThen(this, Packet_C2S_WorldCityReserveArmyCreate::of(m_cityId, generalId),
              [this] { waitCreateArmy(GlobelValue::s_worldCityReserveArmyCreate); }, {.layer = true});
    } else {
      askThen(this, Packet_C2S_WorldCityArmyCreate::of(m_cityId, generalId),
              [this] { waitCreateArmy(GlobelValue::s_worldCityArmyCreate); }, {.layer = true});
    }
  }

  template <class Created>
  void waitCreateArmy(const Created& answer) {
    if (const SGeneralInfo* general = roster::findGeneral(answer.generalId)) {
      const auto fill = [&](auto& army) {
        const auto [leader, strength, intellect] = attributesOf(*general, !m_isReserve);
        std::tie(army.leader, army.strength, army.intellect) = std::tuple(leader, strength, intellect);
        std::tie(army.battleNum, army.stock1, army.stock2) = std::tuple(answer.battleNum, answer.stock1, answer.stock2);
        army.generalLevel = general->level;
        army.injured = general->woundValue;
      };
      const std::string name = configuredName(answer.generalId);
      // A reserve steps in at once while a base has no army.
      if (m_isReserve && ownArmies().size() >= ownBases().size()) {
        if (ownReserves().size() < kMostReserves)
          fill(ownReserves().emplace_back(WorldCityReserveArmyInfo{name, answer.generalId, u32(m_cityId)}));
      } else if (ownArmies().size() < kMostArmies) {
        fill(ownArmies().emplace_back(WorldCityArmyInfo{name, answer.generalId, u32(m_cityId)}));
        standing().armySlots.resize(ownArmies().size());
      }
      standing().battleRes = answer.battleRes;
      m_foodCost += kArmyFood;
    }
    createArmy();
  }

  Callback<> m_callback;
  bool m_isReserve;
  int m_cityId = 0;
  i64 m_foodCost = 0;
  std::vector<u32> m_chosen;  // in the order of ticking
  std::deque<u32> m_pendingGenerals;
  std::map<u32, Node*> m_ticks;
  Label *m_cityLabel, *m_countLabel;
  TickBox* m_chooseAllBox = nullptr;
};

const Door kDoor = door("WarFightCreateArmy", [](const Open& open) -> Node* {
  return make<WarFightCreateArmy>(whenDone(open), jsonInt(open.p, "cityId"), jsonBool(open.p, "reserve"));
});

}  // namespace

}  // namespace citywar
