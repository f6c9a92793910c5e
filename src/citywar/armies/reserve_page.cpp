#include "citywar/armies/purchases.h"
#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_map.h"
#include "config/lookups/store_lookups.h"
#include "ui/dialog/window_bases.h"

namespace citywar {

namespace {

constexpr WarRowList::Look kRows{{0, 84, 800, 300}, {640, 59},         {470, 32}, "UI/a/a547_2.png",
                                 "UI/a/a547_1.png", "UI/a/a544_4.png", {761, 56}, 0.84f};

// The armies that wait to step in.
class WarFightReserveArmyInfo : public CCDialogBase1 {
 public:
  WarFightReserveArmyInfo() {
    Node* bar = plate(this, "UI/a/a547.png", {470, 406}, {640, 53});
    label(bar, "worldfight.label.text68", {320, 43}, 15);
    addCaptions(bar, 69, 75, {70, 13}, 73, 15);
    picture(this, "UI/a/a547_4.png", {72, 240});
    addChild(m_view);
    button(menu, {"c48", "worldfight.label.text105", {200, 40}},
           {this, [this] {
              openCreateArmy(0, true, {this, &WarFightReserveArmyInfo::createArmyEnd});
            }});
    button(menu, {"c47", "worldfight.label.text106", {310, 40}}, {this, &WarFightReserveArmyInfo::dismiss});
    button(menu, {"c47", "worldfight.label.text78", {420, 40}}, {this, &WarFightReserveArmyInfo::moveTicked});
    label(this, "worldfight.label.text107", {525, 40}, 18, kPaleYellow);
    button(menu, {"c47", "worldfight.label.text101", {630, 40}}, {this, [] { offerStatusesForAll(true, true); }});
    button(menu, {"c47", "worldfight.label.text102", {740, 40}}, {this, [] { offerStatusesForAll(true, false); }});
    m_allBox = menu->add(make<TickBox>(false, TapCallback{this, &WarFightReserveArmyInfo::chooseAllTick}), {170, 395});
    m_allBox->setScale(0.7f);
    createArmyEnd();
    watchAnswers<Packet_S2C_WorldCityReserveArmyEdit>(this, &WarFightReserveArmyInfo::waitArmyMove);
    notifications::observe(figure(Packet_S2C_WorldCityArmyDismiss::kId),
                           {this, &WarFightReserveArmyInfo::createArmyEnd});  // one may have stepped in
    scheduleOnce("guide", 0, [] { showWarGuide(WarGuide::Reserves); });
  }

 private:
  void createArmyEnd() {
    const std::vector<u32> ticked = getChooseGeneralId();
    m_boxes.clear();
    m_view->reset(ownReserves().size());
    for (const WorldCityReserveArmyInfo& reserve : ownReserves()) addRow(reserve);
    for (const auto& [id, box] : m_boxes) box->setTicked(holds(ticked, id));
    m_allBox->setTicked(!ticked.empty() && ticked.size() == m_boxes.size());
    m_view->chooseAgain();
  }

  void addRow(const WorldCityReserveArmyInfo& reserve) {
    const u32 id = reserve.reserveId;
    Node* row = m_view->addRow(id);
    m_view->addColumns(row, 70, 73, 16,
                       {{reserve.name},
                        {cityName(reserve.city)},
                        {figure(reserve.leader)},
                        {figure(reserve.strength)},
                        {figure(reserve.intellect)},
                        {},
                        {healthName(reserve.injured)}});
    const std::string target = "  " + cityRecord(reserve.targetCity).textOr("name", "    ") + "  ";
    m_view->addButton(row, 430,
                      make<LabelItem>(labelOf(target, 16), TapCallback{this, [this, id] { menuTargetCallback(id); }}));
    m_view->addButton(row, 582,
                      button(nullptr, {.looks = "c65", .text = "worldfight.label.text80", .size = 16, .colour = kCream},
                             {this, [id] { openArmyWindow(id, true); }}));
    m_boxes.emplace_back(id, m_view->addButton(row, 22, make<TickBox>()));
  }

  void chooseAllTick() {
    for (const auto& [id, box] : m_boxes) box->setTicked(m_allBox->ticked());
  }

  std::vector<u32> getChooseGeneralId() const {
    std::vector<u32> ids;
    for (const auto& [id, box] : m_boxes) {
      if (box->ticked() && reserveOf(id)) ids.push_back(id);
    }
    return ids;
  }

  void dismiss() {
    const u32 id = m_view->chosen();
    const auto reserve = ArmyStatuses::of(id, true);
    if (!reserve) return;
    confirm(this,
            gameText("worldfight.label.text104", StoreLookups::getGeneralInfo(id).textOr("name", "{0}"),
                     reserve->foodSpent()),
            [this, id] {
              askThen(this, Packet_C2S_WorldCityReserveArmyDismiss::of(id), [this] { createArmyEnd(); },
                      {.layer = true});
            });
  }

  void moveTicked() {
    const std::vector<u32> ids = getChooseGeneralId();
    if (ids.empty()) return toast("worldfight.label.text395");
    WarFightMapLayer::chooseMarch(reserveOf(ids.front())->city, this, [this, ids](int cityId) {
      WarFightMapLayer::resetMap();
      setVisible(true);
      confirm(this, gameText("worldfight.label.text183", cityName(cityId)),
              [this, ids, cityId] { sendOn(ids, cityId); });
    });
  }

  void menuTargetCallback(u32 id) {
    if (!reserveOf(id)) return;
    WarFightMapLayer::chooseMarch(reserveOf(id)->city, this, [this, id](int cityId) {
      WarFightMapLayer::resetMap();
      setVisible(true);
      sendOn({id}, cityId);
    });
  }

  void sendOn(const std::vector<u32>& ids, int cityId) {
    for (u32 id : ids) {
      const auto order = reserveOf(id) ? marchOrder(*reserveOf(id), cityId) : std::nullopt;
      if (!order) continue;
      order->send();
      CCProgress::openProgress();
    }
  }

  // A page that was left hidden goes without a word.
  void waitArmyMove(float) {
    if (!take<Packet_S2C_WorldCityReserveArmyEdit>(this)) return;
    if (visible()) toast("worldfight.label.text396");
    CCProgress::closeProgress();
    removeFromParent();
  }

  WarRowList* m_view = make<WarRowList>(kRows);
  TickBox* m_allBox;
  std::vector<std::pair<u32, TickBox*>> m_boxes;
};

const Door kDoor = door<WarFightReserveArmyInfo>("WarFightReserveArmyInfo");

}  // namespace

}  // namespace citywar
