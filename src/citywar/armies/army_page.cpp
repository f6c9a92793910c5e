#include "citywar/armies/purchases.h"
#include "citywar/armies/report_panel.h"
#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_map.h"
#include "config/lookups/store_lookups.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"

namespace citywar {

namespace {

constexpr WarRowList::Look kRows{{0, 84, 800, 300}, {640, 59},         {470, 32}, "UI/a/a547_2.png",
                                 "UI/a/a547_1.png", "UI/a/a544_4.png", {761, 56}, 0.84f};

// The player's armies: where they stand, and where they are to march.
class WarFightArmyInfo : public CCDialogBase1 {
 public:
  WarFightArmyInfo() {
    Node* bar = plate(this, "UI/a/a547.png", {470, 406}, {640, 53});
    label(bar, "worldfight.label.text68", {320, 43}, 15);
    addCaptions(bar, 69, 75, {40, 13}, 58, 15);
    addCaptions(bar, 76, 77, {451, 13}, 73, 15);
    picture(this, "UI/a/a547_4.png", {72, 240});
    addChild(m_armyView);
    addButtons();
    updateArmyStatus();
    notifications::observe(kArmyArrivedEvent, {this, &WarFightArmyInfo::updateArmyStatus});
    // They fight on while he looks.
    for (u32 id : {Packet_S2C_WorldCityBattleStart::kId, Packet_S2C_WorldCityBattleOver::kId,
                   Packet_S2C_WorldCityChangeMaster::kId, Packet_S2C_WorldCityArmyDismiss::kId})
      notifications::observe(figure(id), {this, &WarFightArmyInfo::updateArmyStatus});
    GlobelValue::s_worldCityBattleReports.clear();
    Packet_C2S_WorldCityBattleReportList().send();
    showWarGuide(WarGuide::ArmyPage, this);
  }

 private:
  void addButtons() {
    button(m_actions, {"c48", "worldfight.label.text89", {200, 40}},
           {this, [this] {
              openCreateArmy(0, false, {this, &WarFightArmyInfo::createArmyCallback});
            }});
    button(m_actions, {"c47", "worldfight.label.text99", {310, 40}}, {this, &WarFightArmyInfo::dismiss});
    m_reportCaption = captionOf(
        button(menu, {"c47", "worldfight.label.text100", {420, 40}}, {this, &WarFightArmyInfo::toggleReports}));
    m_reportHint = label(this, "worldfight.label.text107", {525, 40}, 18, kPaleYellow);
    button(m_actions, {"c47", "worldfight.label.text101", {630, 40}}, {this, [] { offerStatusesForAll(false, true); }});
    button(m_actions, {"c47", "worldfight.label.text102", {740, 40}},
           {this, [] { offerStatusesForAll(false, false); }});
  }

  void updateArmyStatus() {
    if (auto* map = WarFightMapLayer::sharedFightMapLayer()) map->updateArmyInfo();
    m_armyView->reset(ownArmies().size());
    for (const WorldCityArmyInfo& army : ownArmies()) addRow(army);
    m_armyView->chooseAgain();
  }

  void addRow(const WorldCityArmyInfo& army) {
    const u32 id = army.armyId;
    Node* row = m_armyView->addRow(id);
    m_armyView->addColumns(row, 40, 58, 16,
                           {{army.generalName},
                            {cityName(army.currentCity)},
                            {figure(army.leader)},
                            {figure(army.strength)},
                            {figure(army.intellect)},
                            {cityName(army.targetCity)},
                            {armyStateText(army)}});
    TextNode* clock = figureLabel(row, "", {451, row->height() / 2}, 1);
    clock->setColour({0, 153, 255});
    countdown(
        clock, [id] { return armyOf(id) ? armyOf(id)->getDelTimeStamp() : 0; }, clockOrNothing);

    const auto addButton = [&](float x, const char* caption, const std::function<void()>& act) {
      const TapCallback tap{this, [this, id, act] {
                              m_armyView->choose(id);
                              act();
                            }};
      SpriteItem* item = button(
          nullptr, {.looks = {"c65_1.png", "c65_2.png", "c65_1.png"}, .text = caption, .size = 16, .colour = kCream},
          tap);
      if (item->disabledImage()) item->disabledImage()->setOpacity(100);
      m_armyView->addButton(row, x, item)->setEnabled(bool(act));
    };
    switch (army.state) {
      case kArmyMarching: addButton(524, "worldfight.label.text79", [this, id] { recall(id); }); break;
      case kArmyReturning: addButton(524, "worldfight.label.text185", {}); break;
      case kArmyInBattle: addButton(524, "worldfight.label.text186", {}); break;
      default: addButton(524, "worldfight.label.text78", [this, id] { menuItemSendCallback(id); });
    }
    addButton(602, "worldfight.label.text80", [id] { openArmyWindow(id, false); });
  }

  void createArmyCallback() {
    updateArmyStatus();
    showWarGuide(WarGuide::ArmyCreated);
  }

  void toggleReports() {
    const bool showing = !m_reports;
    if (showing) {
      m_reports = add(make<WarFightReportInfoPanel>(), {}, 1);
    } else {
      std::exchange(m_reports, nullptr)->removeFromParent();
    }
    m_actions->setVisible(!showing);
    m_reportHint->setVisible(!showing);
    m_reportCaption->setText(gameText(showing ? "worldfight.label.text68" : "worldfight.label.text100"));
  }

  void dismiss() {
    const u32 id = m_armyView->chosen();
    if (!armyOf(id)) return;
    if (armyOf(id)->state == kArmyInBattle) return tell("worldfight.label.text352");
    confirm(this,
            gameText("worldfight.label.text103", StoreLookups::getGeneralInfo(id).textOr("name", "{0}"),
                     ArmyStatuses::of(id, false)->foodSpent() / 2),
            [this, id] {
              askThen(this, Packet_C2S_WorldCityArmyDismiss::of(id), [this] { updateArmyStatus(); }, {.layer = true});
            });
  }

  void recall(u32 id) {
    const WorldCityArmyInfo* army = armyOf(id);
    if (!army || army->getDelTimeStamp() <= 0) return;
    confirm(this, gameText("worldfight.label.text187", army->generalName, army->getDelTimeStamp()), [this, id] {
      askThen(this, Packet_C2S_WorldCityDispatchCancel::of(0, id), [this] { updateArmyStatus(); }, {.layer = true});
    });
  }

  void menuItemSendCallback(u32 id) {
    if (const WorldCityArmyInfo* army = armyOf(id))
      WarFightMapLayer::chooseMarch(army->currentCity, this, [this, id](int cityId) { onChooseToMove(id, cityId); });
  }

  void onChooseToMove(u32 id, int cityId) {
    WarFightMapLayer::resetMap();
    setVisible(true);
    confirm(this, gameText("worldfight.label.text183", cityName(cityId)), [this, id, cityId] {
      const auto order = armyOf(id) ? marchOrder(*armyOf(id), cityId) : std::nullopt;
      if (order) ask<Packet_S2C_WorldCityArmyMove>(this, *order, &WarFightArmyInfo::waitArmyMove, {.layer = true});
    });
  }

  void waitArmyMove(float) {
    if (!take<Packet_S2C_WorldCityArmyMove>(this)) return;
    toast("worldfight.label.text184", kToastGreen);
    updateArmyStatus();
  }

  WarRowList* m_armyView = make<WarRowList>(kRows);
  Menu* m_actions = addMenuTo(this, 1);
  Label *m_reportCaption = nullptr, *m_reportHint = nullptr;
  Node* m_reports = nullptr;
};

const Door kDoor = door<WarFightArmyInfo>("WarFightArmyInfo");

}  // namespace

}  // namespace citywar
