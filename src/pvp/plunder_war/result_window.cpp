#include "protocol/plunder_war.h"
#include "pvp/parts.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/with_files.h"

namespace pvp {
namespace {

constexpr int kBeforeMenus = Menu::kPriority - 1;

// What the war has brought the country and the player. Its one button leads home.
class PlunderResultLayer : public ModalLayer {
 public:
  explicit PlunderResultLayer(const Protocol::Packet_S2C_PlunderWarResult& result)
      : ModalLayer({.back = "UI/a/a399.png", .touch = kBeforeMenus, .close = nullptr}) {
    const bool attacked = result.sponsorCountryId == player::country();
    const int side = attacked ? 1 : 2;
    sheets_.load("Image/PlunderWar/LD_LAYER.plist");
    sheets_.load(strf("Image/PlunderWar/LD_TJ_0%d.plist", side));
    playForever(this, {strf("LD_TJ_0%d_%%02d.png", side), 18, 1.8f}, {350, 335}, 1);
    picture(this, strf("d777_%d.png", side), {350, 335}, kCentre, 2);
    picture(this, result.isWin == 0 ? "d778_1.png" : "d778_3.png", {450, 335}, kCentre, 1);
    addRow("plunder.country_resource", {360, 290}, result.plunderResVal, attacked ? "+" : "-");
    addRow("plunder.oneget", {343, 270}, result.gainRes);
    addRow("plunder.killedtotal", {360, 250}, result.atkEnemyCount);
    addRow("plunder.getsoul", {360, 230}, result.gainSoul);
    addRow("plunder.getpolice", {360, 210}, result.gainFear);
    button(menu, {.looks = "c47", .text = "plunder.sure", .at = {400, 170}, .colour = kGold},
           {this, &PlunderResultLayer::okMenuItemCallback});
  }

  void okMenuItemCallback() {
    removeFromParent();
    go(kCityScene);
  }

 private:
  void addRow(const char* caption, Vec at, u32 value, const char* sign = "") {
    label(this, caption, at, 18);
    label(this, sign + std::to_string(value), {440, at.y}, 18);
  }

  Sheets sheets_;
};

const Door kDoor = door("PlunderResultLayer",
                        [](const Open&) -> Node* { return make<PlunderResultLayer>(GlobelValue::plunderWarResult); });

}  // namespace
}  // namespace pvp
