#include "citywar/defence/battle_rules.h"
#include "state/globel_value.h"
#include "ui/kit/replay.h"

namespace citywar::defence {
namespace {

// The player's last fights; a tap replays one.
class CityBattleReportDialog : public ModalLayer {
 public:
  CityBattleReportDialog()
      : ModalLayer({.back = "UI/a/a151.png",
                    .title = "cities.battle.text125",
                    .titleAt = Vec{400, 416},
                    .titleSize = 18,
                    .closeAt = {719, 412}}) {
    int line = 0;
    for (const auto& fight : GlobelValue::s_cityBattleMyBattles) {
      const auto replay = [key = fight.reportId] {
        playReport({.id = reportId(key), .host = GlobelValue::s_cityDefenseBattleState.reportHost});
      };
      MenuItem* item =
          button(menu, {line % 2 == 0 ? "d700.png" : "d701.png", {}, {400, 365 - 55 * line}}, {this, replay});
      label(item, newsOf(fight).text, {50, item->height() / 2}, 18, kGreen, kLeft);
      label(item, "cities.battle.text126", {450, item->height() / 2}, 18, kBrightYellow, kLeft);
      ++line;
    }
  }
};

const Door kDoor = door<CityBattleReportDialog>("CityBattleReportDialog");

}  // namespace
}  // namespace citywar::defence
