#include "crossserver/city_battle/battle_field.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace crossserver {
namespace {

// The player's last fights of the city battle, each with its replay.
class CSBattleFightReportList : public ModalLayer {
 public:
  CSBattleFightReportList()
      : ModalLayer({.back = "UI/a/a151.png",
                    .title = "cities.battle.text125",
                    .titleAt = Vec{400, 416},
                    .closeAt = {719, 412}}) {
    Menu* rows = addMenuTo(this, 1);
    for (int i = 0; const auto& fight : GlobelValue::s_csMyBattlesReport) {
      MenuItem* row = button(rows, {.looks = i % 2 ? "d701.png" : "d700.png", .at = {400, 365 - 55 * i}, .tag = i},
                             {this, [fight] { replay(fight); }});
      const float y = row->height() / 2;
      label(row, "cities.battle.text126", {450, y}, 18, kYellow, kLeft);
      if (const auto texts = field::fightTexts(fight); !texts.empty())
        label(row, texts.front(), {50, y}, 18, kGreen, kLeft);
      ++i;
    }
  }

 private:
  static void replay(const Protocol::Packet_S2C_CrossServerBattleFightNotice& fight) {
    const auto& hosts = GlobelValue::gameServerAddress;
    const auto host = hosts.find(fight.attackerServerID);
    playReport({.id = reportId(fight.reportId), .host = host == hosts.end() ? "" : host->second});
  }
};

const Door kDoor = door<CSBattleFightReportList>("CSBattleFightReportList");

}  // namespace
}  // namespace crossserver
