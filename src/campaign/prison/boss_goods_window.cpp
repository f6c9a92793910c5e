#include "campaign/prison/prison_page.h"
#include "config/cost_types.h"
#include "config/fixed_rules.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/tower_lookups.h"
#include "state/containers.h"
#include "ui/items/item_cells.h"
#include "ui/widgets/scroll_views.h"

namespace campaign {
namespace {

constexpr i64 kWan = 10000;
constexpr char kBackground[] = "UI/a/a158.png";

// What the endless bosses give, row by row: (level - from) * times / per.
constexpr struct {
  i64 from, times, per;
} kByLevel[] = {{220, 200000, 1}, {60, 500, 1}, {200, 5000, 1}, {180, 1, 5}, {120, 1, 10},
                {200, 1, 5},      {0, 0, 1},    {220, 1, 5},    {220, 1, 5}, {220, 1, 5}};

std::string amountByLevel(size_t row) {
  if (row >= std::size(kByLevel)) return "0";
  const i64 amount = (PrisonStatics::m_bossLvl - kByLevel[row].from) * kByLevel[row].times / kByLevel[row].per;
  return amount > kWan ? std::to_string(amount / kWan) + "W" : std::to_string(amount);
}

// The chosen boss's rewards in two columns.
class CCMilleniumPrisonGoodsScrollLayer : public Node {
 public:
  CCMilleniumPrisonGoodsScrollLayer() {
    const XmlRecords goods =
        TowerLookups::getKnightTowerBossGoods(PrisonStatics::preBossIdent, PrisonPage::curSelectTag);
    const float height = std::max(80 * ((goods.count() + 1) / 2), 315);
    Node* content =
        ScrollViewControl::scrollLayerCreate(this, {530, 315}, {530, height}, {120, 65}, ScrollView::kVertical);
    for (int i = 0; i < goods.count(); ++i) {
      fill(picture(content, "UI/a/a341.png", {i % 2 == 0 ? 40 : 293, height - 79 * (i / 2) - 78}, kBottomLeft),
           goods[i], i);
    }
  }

 private:
  static void fill(Node* cell, XmlRecord reward, int row) {
    const int type = reward.integer("costType"), value = reward.integer("value");
    const auto texts = RewardLookups::getRewardIconPathAndNameAndCount(
        type, type == cost_type::kMerit ? FixedRules::getBuildRewardValue(cost_type::kMerit, value) : value);
    const std::string &name = texts[1], &count = texts[2];
    const float side = 96 * (among(type, {12, 15, 16, 26, 27, 28}) ? 0.84f : 0.7f);
    cell->add(iconOf(texts[0]), {40, cell->height() / 2})->stretchTo({side, side});
    const std::string amount = PrisonStatics::preBossIdent >= kEndlessBoss ? amountByLevel(row) : count;
    label(cell, count == "1" ? name : name + "*" + amount, {90, 25}, 19, kPaleYellow, kBottomLeft);
  }
};

// Shows what the chosen boss gives at the chosen level.
class CCMilleniumPrisonBossGoodsLayer : public ModalLayer {
 public:
  CCMilleniumPrisonBossGoodsLayer() { withFiles(this, {{kBackground}}, &CCMilleniumPrisonBossGoodsLayer::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    addFrame({.back = kBackground,
              .title = chosenBoss().text("name") + gameText("milleniumprison.bossreward"),
              .closeInset = 8});
    addChild(make<CCMilleniumPrisonGoodsScrollLayer>());
  }
};

const Door kDoor = door<CCMilleniumPrisonBossGoodsLayer>("CCMilleniumPrisonBossGoodsLayer");

}  // namespace
}  // namespace campaign
