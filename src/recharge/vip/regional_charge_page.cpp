/*
 * Builds two windows: a charge page with the player's progress and a list of products, and a small
 * choice between pay types. The progress text is put together from numbered language texts, the
 * account's level and recharge total, and the requirement of the next level. The product rows take
 * their pictures and texts from the row's index alone, apart from one line that depends on whether
 * the player has recharged before. Each window is opened through its own door.
 */
#include "config/lookups/vip_lookups.h"
#include "protocol/account.h"
#include "recharge/parts.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/list.h"
#include "ui/sys_tools.h"

// One regional edition's charge page and its choice of pay types. Their buy buttons start nothing: purchases go through
// the channel's kit, from the other windows.
namespace recharge {
namespace {

constexpr int kTopLevel = 10, kBothPayTypesLevel = 10;
constexpr const char* kProducts[] = {"d836.png", "d838.png", "d625.png", "d626.png", "d627.png", "d837.png"};

std::string chargeText(int number) { return gameText(strf("kakao.charge.text%d", number)); }

// The player's way to the next VIP level, and six products.
class CCChargeHanguo : public ModalLayer {
 public:
  CCChargeHanguo()
      : ModalLayer({.back = "UI/a/a114.png",
                    .title = "kakao.charge.text1",
                    .titleSize = 24,
                    .closeInset = 20,
                    .menuZ = 1000}) {
    Sprite* panel = picture(this, "UI/a/a406.png", {300, 390});
    label(panel, progressText(), panel->contentSize().centre(), 16);
    button(menu, {.looks = "c47", .text = "kakao.charge.text2", .at = {660, 390}, .size = 16, .colour = kCream},
           {this, &CCChargeHanguo::showVip});
    list(this, {.pos = {40, 30},
                .view = {720, 330},
                .grid = {1, 0, 120, 360, 60},
                .count = int(std::size(kProducts)),
                .cell = productRow});
  }

  void showVip() {
    // The other window is opened first, and nothing of this one is used after its removal, which
    // may destroy it.
    openWindow("CVIPPay"_door);
    removeFromParent();
  }

  void menuRibenCallback() { CCGameSysTools::setInfo("openAgent", "__"); }

 private:
  static std::string progressText() {
    const int level = GlobelValue::accinfo.vipLevel;
    // Leaves before the lookup below, which would ask for a level beyond the top one.
    if (level >= kTopLevel) return chargeText(23);
    // The requirement is compared with everything recharged so far: if the next level needs 1000
    // and the total is 300, 700 is missing.
    const i64 missing = VipLookups::getVipConfig(level + 1).integer64("pay") - GlobelValue::accinfo.rechargeTotal;
    return chargeText(24) + std::to_string(level) + chargeText(25) + std::to_string(missing) + chargeText(26) +
           std::to_string(level + 1) + chargeText(27);
  }

  static Node* productRow(int index) {
    Sprite* row = spriteOf("UI/a/a332.png");
    const float middle = row->height() / 2;
    picture(row, kProducts[index], {90, middle})->setScale(index == 0 ? 0.7f : 1);
    picture(row, "UI/a/a157.png", {400, middle});
    // The six titles are texts 4 to 9, in the order of kProducts, so a change in that array must
    // keep to the order of the texts.
    label(row, chargeText(index + 4), {400, middle + 25}, 20, {255, 255, 99});
    button(listMenu(row), {"c48", "kakao.charge.text3", {630, middle - 10}, index}, {});
    // The first product ends here, with its picture, title and button but without the second line
    // of text.
    if (index == 0) return row;
    picture(row, "d841.png", {200, middle});
    // Rows 1 to 5 use texts 17 to 21 before the first recharge and 11 to 15 after it. Row 3, for
    // example, changes from 19 to 13.
    label(row, chargeText(index + (GlobelValue::accinfo.rechargeTotal == 0 ? 16 : 10)), {400, middle - 25}, 18);
    if (index == 5) picture(row, "d842.png", {22, 88});
    return row;
  }
};

// Two pay types, of which a beginner sees only the second.
class CCChoicePayTypeLayer : public ModalLayer {
 public:
  CCChoicePayTypeLayer() : ModalLayer({.back = "UI/a/a158.png", .closeInset = 20}) {
    label(background, "pay.text8", {253, 380}, 20);
    const bool both = player::cityLevel() >= kBothPayTypesLevel;
    Menu* types = addMenuTo(background);
    // The first button is always made and merely hidden below city level 10.
    button(types, {.looks = "c222", .at = {454, 203}, .tag = 1}, {})->setVisible(both);
    // With both on show this one stands on the left at 159; alone it moves to 324, nearer the
    // middle.
    button(types, {.looks = "c222", .at = {both ? 159 : 324, 203}, .tag = 2}, {});
  }
};

const Door kPage = door<CCChargeHanguo>("CCChargeHanguo");
const Door kChoice = door<CCChoicePayTypeLayer>("CCChoicePayTypeLayer");

}  // namespace
}  // namespace recharge
