#include "citywar/cities/army_slots.h"

#include "citywar/armies/purchases.h"
#include "citywar/war_map/war_map.h"
#include "citywar/war_map/war_prices.h"
#include "config/lookups/store_lookups.h"
#include "state/data_utils.h"
#include "ui/kit/figures.h"

namespace citywar {

namespace {

constexpr int kCutMarchQuestion = 1072;
constexpr Size kView{600, 190};

}  // namespace

// One army's card.
class WarFightCityArmyNode : public Node {
 public:
  WarFightCityArmyNode(u32 generalId, Node* slot, Menu* menu, TapCallback ticked) : generalId(generalId) {
    const float x = slot->width() / 2;
    const Vec origin = slot->boundingBox().origin();
    portrait(this, StoreLookups::getGeneralInfo(generalId).text("icon"), {x, 100}, 0.75f);
    picture(this, "d391.png", {25, 50});
    picture(this, "d392.png", {63, 50});
    stock1 = label(this, {}, {43, 50}, 16, kGreen);
    stock2 = label(this, {}, {80, 50}, 16, kGreen);
    place = label(this, {}, {x, 27}, 18);
    countdownLabel = figureLabel(this, "", {x - 20, -13});
    countdownLabel->setColour({0, 255, 255});
    level = labelOn(button(menu, {.looks = "UI/a/a194.png", .at = origin + Vec{80, 75}},
                           {this, &WarFightCityArmyNode::menuItemAddWinCallback}),
                    {}, 16, {0, 207, 207});
    clearButton = button(menu, {.looks = "c09", .at = origin + Vec{x + 25, -13}},
                         {this, &WarFightCityArmyNode::menuItemClearCdCallback});
    chooseButton = menu->add(make<TickBox>(false, std::move(ticked)), origin + Vec{x, -13});
    updateArmy();
  }

  void updateArmy() {
    const WorldCityArmyInfo* army = armyOf(generalId);
    if (!army) return;
    stock1->setText(figure(army->stock1));
    stock2->setText(figure(army->stock2));
    level->setText(levelText(*army));
    const bool underWay = army->targetCity != army->currentCity && cityRecord(army->targetCity);
    place->setText(cityName(army->currentCity) + (underWay ? "->" + cityName(army->targetCity) : ""));
    const i64 left = army->state == kArmyMarching || army->state == kArmyReturning ? army->getDelTimeStamp() : 0;
    countdownLabel->setText(left > 0 ? CCDataUitls::getTimeMiniteStr(left) : "");
    clearButton->setVisible(left > 0);
    chooseButton->setVisible(left == 0 && army->state != kArmyInBattle);
    if (!chooseButton->visible()) chooseButton->setTicked(false);
  }

  TickBox* chooseButton;

 private:
  i64 getCostCoin() const { return armyOf(generalId) ? marchCutPrice(armyOf(generalId)->getDelTimeStamp()) : 0; }

  void menuItemAddWinCallback() {
    offerStatus(generalId, false, ArmyStatuses::kLevel, {this, &WarFightCityArmyNode::updateArmy});
  }

  void menuItemClearCdCallback() {
    const auto pay = [this] {
      if (getCostCoin() == 0) return;  // it has arrived under the question
      if (player::gold() < getCostCoin()) return toast("worldfight.label.error2", kToastYellow);
      ask(this, Packet_C2S_WorldCityDispatchKillCD::of(generalId), &WarFightCityArmyNode::waitDispatchKillCd,
          {.layer = true});
    };
    spend(this, {.kind = kCutMarchQuestion,
                 .price = [this] { return getCostCoin(); },
                 .purse = Spend::kOwnTest,
                 .pay = pay,
                 .box = {.text = [this] { return gameText("worldfight.label.text140", "{0}", getCostCoin()); }}});
  }

  void waitDispatchKillCd(float) {
    if (!take<Packet_S2C_WorldCityDispatchKillCD>(this)) return;
    if (const WorldCityArmyInfo* army = armyOf(GlobelValue::s_worldCityDispatchKillCD.armyId))
      toastArrival(*army, army->currentCity);
    updateArmy();
    if (auto* map = WarFightMapLayer::sharedFightMapLayer()) map->updateArmyInfo();
  }

  u32 generalId;
  TextNode *stock1, *stock2, *level, *place, *countdownLabel;
  Node* clearButton;
};

WarFightCityArmyInfoView::WarFightCityArmyInfoView(int cityId, TickBox* allBox)
    : CCScrollViewFix(kView), cityId(cityId), allBox(allBox) {
  setDirection(kHorizontal);
  setContentSize(kView);  // five slots always fit
  slots = add(make<Node>(), {});
  buttons = add(make<InScrollView<MyMenu>>(), {}, 1);
  updateArmyInfoView();
  schedule(&WarFightCityArmyInfoView::infoUpdate, 1);
}

void WarFightCityArmyInfoView::updateArmyInfoView() {
  std::vector<u32> ids(std::max(ownArmies().size(), ownBases().size()));
  std::ranges::transform(ownArmies(), ids.begin(), &WorldCityArmyInfo::armyId);
  const bool allStand = std::ranges::all_of(nodes, [](const auto& card) { return armyOf(card.first); });
  if (std::exchange(shown, ids) == ids && allStand) return infoUpdate(0);  // a card may be waiting for an answer
  const std::vector<u32> ticked = getAttackArmysMap();
  slots->removeAllChildren();
  buttons->removeAllChildren();
  nodes.clear();
  for (size_t i = 0; i < ids.size(); ++i) {
    const float x = 55 + 100 * i;
    if (i < ownArmies().size()) {
      const u32 id = ownArmies()[i].armyId;
      Node* slot = picture(slots, "d856_1.png", {x, 115});
      nodes[id] = slot->add(make<WarFightCityArmyNode>(
                                id, slot, buttons, TapCallback{this, &WarFightCityArmyInfoView::showWhetherAllChosen}),
                            {});
      TickBox* box = nodes[id]->chooseButton;
      box->setTicked(box->visible() && holds(ticked, id));
    } else {
      Node* create =
          button(buttons, {.looks = "c53", .text = "worldfight.label.text89", .at = {x, 22}, .colour = kGreen},
                 {this, [this] {
                    openCreateArmy(cityId, false, {this, &WarFightCityArmyInfoView::updateArmyInfoView});
                  }});
      picture(create, "d856_1.png", {create->width() / 2, 35}, kBottom);
    }
  }
  showWhetherAllChosen();
}

void WarFightCityArmyInfoView::infoUpdate(float) {
  for (const auto& [id, card] : nodes) {
    if (!armyOf(id)) return updateArmyInfoView();
    card->updateArmy();
  }
  showWhetherAllChosen();
}

void WarFightCityArmyInfoView::chooseAll(bool chosen) {
  for (const auto& [id, card] : nodes) card->chooseButton->setTicked(chosen && card->chooseButton->visible());
}

std::vector<u32> WarFightCityArmyInfoView::getAttackArmysMap() const {
  std::vector<u32> ids;
  for (const auto& [id, card] : nodes) {
    if (card->chooseButton->ticked() && armyOf(id)) ids.push_back(id);
  }
  return ids;
}

void WarFightCityArmyInfoView::showWhetherAllChosen() {
  const size_t free =
      std::count_if(nodes.begin(), nodes.end(), [](const auto& card) { return card.second->chooseButton->visible(); });
  allBox->setTicked(free > 0 && getAttackArmysMap().size() == free);
}

}  // namespace citywar
