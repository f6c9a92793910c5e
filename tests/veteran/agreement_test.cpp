// A player taps at random among his things. After each tap the game must know what the server knows.
#include <random>

#include "engine/menu.h"
#include "host/server/sample.h"
#include "protocol/item.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"
#include "support/tour_tools.h"
#include "ui/kit/catalogue.h"

namespace {

std::string differences(Lord& lord) {
  std::string told;
  const auto compare = [&](const std::string& what, i64 game, i64 server) {
    if (game != server)
      told += strf("%s: %s in the game, %s on the server\n", what.c_str(), std::to_string(game).c_str(),
                   std::to_string(server).c_str());
  };
  compare("silver", player::silver(), lord.character.silver);
  compare("gold", player::gold(), lord.character.gold);
  compare("items", GlobelValue::itemList.size(), lord.bag.size());
  for (const practice::Item& item : lord.bag) {
    const std::string name = strf("item %u of kind %u, ", item.dbId, u32(item.itemId));
    const ItemData* held = bag::findItem(item.dbId);
    compare(name + "held", held != nullptr, true);
    if (!held) continue;
    compare(name + "count", held->count, item.count);
    compare(name + "level", held->level, item.level);
    compare(name + "wearer", held->generalId, item.generalId);
  }
  return told;
}

class Agreement : public testing::TestWithParam<const char*> {};

}  // namespace

TEST_P(Agreement, HoldsAfterEachTap) {
  constexpr int kTaps = 60;
  Robot r;
  r.logIn().open(GetParam()).answered();
  std::mt19937 random(1);
  std::string tapped = "nothing yet";
  for (int taps = 0; taps < kTaps; ++taps) {
    ASSERT_EQ(differences(r.lord()), "") << "after " << tapped;
    const std::vector<MenuItem*> buttons = r.buttons();
    if (buttons.empty() || !catalogue::isOpen(GetParam())) {
      r.open(GetParam()).answered();
      continue;
    }
    MenuItem* item = buttons[random() % buttons.size()];
    tapped = tour::signatureOf(item);
    r.tap(item);
    if (r.asked() && r.sees("comfirm")) r.tap("comfirm");
    r.answered().run(0.4);
  }
}

INSTANTIATE_TEST_SUITE_P(Windows, Agreement,
                         testing::Values("CCStorageDialog", "CCEquipmentDialog", "CCGenralFightEq", "CBattleFlagBase",
                                         "CCIntensifyDialog", "CCEtchedsUpgradeDialog", "CCMarketDialog"),
                         [](const auto& window) { return std::string(window.param); });
