#include "citywar/plots/plot_use.h"
#include "citywar/war_map/war_guide.h"
#include "config/lookups/type_lookups.h"
#include "config/lookups/world_lookups.h"
#include "state/for_player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"
#include "ui/kit/with_files.h"

namespace citywar {

namespace {

constexpr WarRowList::Look kRows{{0, 84, 480, 300}, {458, 59},         {250, 27}, "UI/a/a551_2.png",
                                 "UI/a/a551_1.png", "UI/a/a551_4.png", {452, 56}};

ForPlayer<bool> s_payWithFood{true};  // the last choice outlasts the page

i64 secondsLeft(int plotId) {
  i64 left = 0;
  for (const WorldCityPlotInfo& plot : GlobelValue::s_worldCityPlotlist.plots) {
    if (plot.kind == u32(plotId)) left = plot.endTime - now();
  }
  return left;
}

// The plots that the player can buy.
class WarFightPlotInfo : public CCDialogBase1 {
 public:
  WarFightPlotInfo() : CCDialogBase1(false) {
    Node* bar = plate(this, "UI/a/a551.png", {250, 408}, {458, 53});
    label(bar, "worldfight.label.text112", {229, 41}, 15, kPaleYellow);
    for (int number = 108; float x : {50, 115, 180, 265}) label(bar, numberedText(number++), {x, 18}, 18, kPaleYellow);
    picture(this, "UI/a/a551_7.png", {730, 270});
    m_panel = plate(this, "UI/a/a551_5.png", {480, 87}, {190, 349}, kBottomLeft);
    m_freeUsesLabel = label(this, {}, {15, 60}, 18, kGreen, kLeft);
    m_paidUsesLabel = label(this, {}, {15, 40}, 18, kYellow, kLeft);
    updateUses();
    addPayChoice();
    auto* use = add(make<WarFightPlotUse>(Callback<>{this, &WarFightPlotInfo::updateUses}), {});
    button(menu, {"c48", "worldfight.label.text122", {610, 50}},
           {this, [this, use] { use->useOnce(m_list->chosen(), s_payWithFood); }});
    button(menu, {"c48", "worldfight.label.text123", {730, 50}},
           {this, [this, use] { use->useSeveralTimes(m_list->chosen(), s_payWithFood); }});
    button(menu, {"c47", "worldfight.label.text124", {730, 110}}, {this, [] { openWarWindow("WarFightPlotIntro"); }});
    addChild(m_list);
    m_list->onChosen = {this, &WarFightPlotInfo::updateInfo};
    withFiles(this, {{"Image/WorldFight/QT068*"}}, &WarFightPlotInfo::resCheck);
  }

 private:
  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    m_sheets.load("Image/WorldFight/QT068.plist");
    fillList();
    scheduleOnce("guide", 0, [] { showWarGuide(WarGuide::Plots); });
  }

  void updateUses() {
    const i64 limit = plots::getPlotExtraUseLimit();
    m_freeUsesLabel->setText(
        gameText("worldfight.label.text118",
                 figure(std::max<i64>(0, plots::kFreeUses - plots::usedToday())) + "/" + figure(plots::kFreeUses)));
    m_paidUsesLabel->setText(
        gameText("worldfight.label.text372", figure(std::min(limit, plots::usesLeft())) + "/" + figure(limit)));
  }

  void addPayChoice() {
    float x = label(this, "worldfight.label.text119", {180, 50}, 18, kPaleYellow, kLeft)->boundingBox().right();
    for (bool food : {true, false}) {
      MenuItem* choice =
          button(menu, {.looks = {"d658_1.png", "d658_2.png", "d658_2.png"}, .at = {x, 50}}, {this, [this, food] {
                                                                                                s_payWithFood = food;
                                                                                                fillList();
                                                                                              }});
      choice->setAnchor(kLeft);
      choice->enableWhile({this, [food] { return food != s_payWithFood; }});
      x = label(this, food ? "worldfight.label.text120" : "worldfight.label.text121", {x + choice->width(), 50}, 18,
                food ? kPaleYellow : kYellow, kLeft)
              ->boundingBox()
              .right() +
          20;
    }
  }

  void fillList() {
    const XmlRecords offered = WorldLookups::getWorldMapPlots().whereIf([](XmlRecord plot) {
      return plot.ident() != plots::kUnlisted && plot.integer(s_payWithFood ? "costFoodEnable" : "costGoldEnable") != 0;
    });
    m_list->reset(offered.count());
    for (XmlRecord plot : offered) {
      const int id = plot.ident();
      Node* row = m_list->addRow(id);
      m_list->addColumns(row, 50, 65, 18,
                         {{plot.text("name")},
                          {TypeLookups::getWorldFightPlotType(plot.integer("type")).text("name")},
                          {figure(plots::price(id, s_payWithFood)), s_payWithFood ? kWhite : kYellow}});
      if (plot.integer("isHot") == 1) playForever(row, {"QT068_00%02d.png", 12, 0.8f}, {395, row->height() / 2}, 1);
      if (among(id, {1, 8, 9, 10})) continue;  // these run city by city
      TextNode* clock = figureLabel(row, "", {265, row->height() / 2}, 1);
      clock->setColour(kGreen);
      countdown(
          clock, [id] { return secondsLeft(id); }, clockOrNothing, {}, 0.2f);
    }
    m_list->chooseAgain();
  }

  void updateInfo(int plotId) {
    const XmlRecord plot = plots::record(plotId);
    m_panel->removeAllChildren();
    label(m_panel, "worldfight.label.text113", {95, 337}, 15, kPaleYellow);
    if (!plot) return;
    Node* frame = picture(m_panel, "d783.png", {95, 269});
    portrait(frame, plot.text("icon"), middleOf(frame), 0.85f);
    const std::string values[] = {
        plot.text("name"),
        plot.text("plotDuration") == "0" ? "-" : gameText("worldfight.label.text117", plot.text("plotDuration")),
        plot.text("gainContribution") == "0" ? "-" : plot.text("gainContribution")};
    for (int i = 0; i < 3; ++i) {
      Node* row = picture(m_panel, "UI/a/a129.png", {95, 200 - 26 * i});
      label(row, numberedText(114 + i), {40, row->height() / 2}, 16);
      label(row, values[i], {127, row->height() / 2}, 16);
    }
    textBlock(plate(m_panel, "UI/a/a551_6.png", {95, 69}, {178, 128}), plot.text("plotExplain"), {9, 120}, 16, kWhite,
              {160, 0, Align::Left}, kTopLeft);
  }

  WarRowList* m_list = make<WarRowList>(kRows);
  Node* m_panel;
  Label *m_freeUsesLabel, *m_paidUsesLabel;
  Sheets m_sheets;
};

const Door kDoor = door<WarFightPlotInfo>("WarFightPlotInfo");

}  // namespace

}  // namespace citywar
