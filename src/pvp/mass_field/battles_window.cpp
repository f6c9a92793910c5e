#include "protocol/requests/guild.h"
#include "pvp/mass_field/schedule.h"
#include "ui/kit/follow.h"

namespace pvp {
namespace {

constexpr float kPatience = 30;
constexpr Vec kToastAt{400, 320};

// The second attacker meets whoever wins the first battle.
std::string description(const Protocol::CropsBattle& battle, bool first) {
  const std::string enemy =
      first ? mass::defenderName()
            : mass::attackerName() + ".VS." + mass::defenderName() + " " + gameText("dialog.pvp.text2");
  return "[" + battle.attackName + "]" + gameText("dialog.pvp.text1") + "[" + enemy + "]";
}

std::string startTime(const Protocol::CropsBattle& battle) {
  return strf("%s %d%s %02d:%02d", gameText("dialog.pvp.text3").c_str(), battle.year,
              gameText(strf("playerinfo.year.season%d", battle.season)).c_str(), battle.hour, battle.minute);
}

// The next two battles for one city, and the way into the first.
class CCPVPBattleInfo : public ModalLayer {
 public:
  explicit CCPVPBattleInfo(int index) : ModalLayer({.back = "UI/a/a317.png", .closeAt = {629, 339}}) {
    GlobelValue::multiBattleIndex = index;
    label(this, "dialog.pvp.title1", {400, background->boundingBox().origin().y + background->height() - 12}, 14);
    for (int row = 0; row < 2; ++row) {
      follow(label(this, {}, {400, 300 - 50 * row}, 18), [row] {
        const auto* battle = mass::battle(row);
        return battle ? description(*battle, row == 0) : "";
      });
      follow(label(this, {}, {400, 280 - 50 * row}, 18), [row] {
        const auto* battle = mass::battle(row);
        return battle ? startTime(*battle) : "";
      });
    }
    button(menu, {"c47", "dialog.pvp.text4", {400, 190}}, {this, &CCPVPBattleInfo::enterCallback});
  }

  void enterCallback() {
    if (!mass::chosenCity()) return toast("dialog.pvp.text18", kToastRed, kToastAt);
    const auto* battle = mass::firstBattle();
    if (!battle) return;
    if (battle->battleId == 0) return toast("dialog.pvp.text5", kToastYellow, kToastAt);
    GlobelValue::attackTeams.clear();
    GlobelValue::defenseTeams.clear();
    GlobelValue::multiBattleId = battle->battleId;
    waited_ = 0;
    ask(this, Protocol::Packet_C2S_RequestMutiBattleAdd::of(battle->battleId), &CCPVPBattleInfo::waitRes,
        {.every = 0.1f, .layer = true});
  }

  void waitRes(float seconds) {
    if (take<Protocol::Packet_S2C_MutiBattlerPVPAddRep>(this)) {
      removeFromParent();
      push("CCPVPBattleSence");
    } else if ((waited_ += seconds) > kPatience) {
      removeFromParent();
      toast("notice.socket.error3", kToastRed, kToastAt);
    }
  }

 private:
  float waited_ = 0;
};

const Door kDoor =
    door("CCPVPBattleInfo", [](const Open& open) -> Node* { return make<CCPVPBattleInfo>(jsonInt(open.p, "index")); });

}  // namespace
}  // namespace pvp
