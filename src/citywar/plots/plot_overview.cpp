#include "citywar/plots/plot_rules.h"
#include "citywar/war_map/war_pieces.h"
#include "citywar/war_map/war_prices.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"

namespace citywar {

namespace {

constexpr int kOrdersQuestion = 51, kMostOrders = 1980;

struct PlotSlot {
  int plotId;
  const char* looks;
};
constexpr PlotSlot kSlots[] = {{11, "f186_03"}, {13, "f186_10"}, {14, "f186_02"},
                               {1, "f186_01"},  {15, "f186_04"}, {17, "f186_05"}};

// `companion` goes when the time is up.
TextNode* addClock(Node* slot, i64 end, Node* companion = nullptr) {
  TextNode* clock = figureLabel(slot, "", {slot->width() / 2, -16});
  clock->setColour(kGreen);
  countdown(
      clock, [end] { return end - now(); }, clockOrNothing,
      [companion] {
        if (companion) companion->setVisible(false);
      });
  return clock;
}

// The plots in effect, and the player's war orders.
class WarFightPlotInfoUI : public ModalLayer {
 public:
  WarFightPlotInfoUI() : ModalLayer({.back = "UI/a/a120.png", .at = {400, 300}, .closeAt = {760, 380}}) {
    for (int i = 0; i < std::ssize(kSlots); ++i) addSlot(kSlots[i], {100 + 125 * (i % 4), 350 - 80 * (i / 4)});
    m_ordersLabel = label(this, gameText("worldfight.label.text407", warOrders()), {650, 350}, 18, kPaleYellow);
    if (standing().freeApplyCount < 1)
      standing().applyFlag ? addNotice("worldfight.label.text274", "worldfight.label.text275", 620)
                           : addNotice("worldfight.label.text272", "worldfight.label.text273", 620);
    if (standing().messageFlag) addNotice("worldfight.label.text276", "worldfight.label.text277", 680);
    button(menu, {.looks = "c48", .text = "worldfight.label.text278", .at = {650, 245}, .colour = kCream},
           {this, &WarFightPlotInfoUI::buyOrders});
    button(menu, {.looks = "c48", .text = "worldfight.label.text406", .at = {500, 245}, .colour = kCream},
           {this, [this] {
              askThen(this, Packet_C2S_WorldCityAliveMaster(), [] { openWarWindow("WarFightMasterChooseLayer"); });
            }});
  }

 private:
  void addSlot(const PlotSlot& slot, Vec at) {
    Node* icon = picture(this, slot.looks + std::string("_1.png"), at);
    if (GlobelValue::s_worldCityPlotlist.plots.empty()) icon->setOpacity(100);
    Label* name = label(icon, plots::record(slot.plotId).text("name"), {icon->width() / 2, 2}, 18, kCream);
    const WorldCityPlotInfo* everywhere = nullptr;
    int lines = 0;
    for (const WorldCityPlotInfo& plot : GlobelValue::s_worldCityPlotlist.plots) {
      if (plot.endTime <= now()) continue;
      if (plot.target == 0 && holds(plots::chainOf(slot.plotId), plot.kind)) everywhere = &plot;
      if (plot.kind != u32(slot.plotId) || !cityRecord(plot.target)) continue;
      Node* city = label(icon, cityName(plot.target) + ":", {}, 18, kCream);
      layOutRow(std::array<Node*, 2>{city, addClock(icon, plot.endTime, city)}, {icon->width() / 2, -20 * lines++ - 16},
                Round::Sum);
    }
    if (!everywhere) return;
    name->setText(plots::record(everywhere->kind).text("name"));
    addClock(icon, everywhere->endTime);
  }

  void addNotice(const char* caption, const char* text, float x) {
    button(menu, {.looks = "d474.png", .text = caption, .at = {x, 300}, .size = 20, .colour = kWhite},
           {this, [text] { toast(text, kToastYellow); }});
  }

  void buyOrders() {
    if (warOrders() > kMostOrders) return toast("worldfight.label.text321", kToastYellow);
    if (orderPurchasesLeft() <= 0) return tell("worldfight.label.text303");
    const auto bought = [] { return GlobelValue::s_worldCityBattleOrderBuy.orderBuyCount; };
    const auto price = [bought] { return ordersPrice(bought()); };
    const auto pay = [=, this, before = bought()] {
      if (bought() != before) return buyOrders();  // an earlier purchase has come under the question
      if (player::gold() < price()) return tell("worldfight.label.text300");
      askThen(this, Packet_C2S_WorldCityBattleOrderBuy(),
              [this] { m_ordersLabel->setText(gameText("worldfight.label.text407", warOrders())); }, {.layer = true});
    };
    spend(this, {.kind = kOrdersQuestion,
                 .price = price,
                 .purse = Spend::kOwnTest,
                 .pay = pay,
                 .box = {.text = [=] { return gameText("worldfight.label.text279", price()); },
                         .form = Question::CentredBlock,
                         .z = kWarWindowZ},
                 .assignsTick = true});
  }

  Label* m_ordersLabel;
};

const Door kDoor = door<WarFightPlotInfoUI>("WarFightPlotInfoUI");

}  // namespace

}  // namespace citywar
