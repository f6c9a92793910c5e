#include "activity/draws/draw_rules.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace activity {

// The rules of the special battle: when it runs, what every battle gives, and its chests.
class CCSpecialBattleExplainDialog : public CCDialogUiExt<CCSpecialBattleExplainDialog> {
 public:
  void OnInit() override {
    using G = GlobelValue;
    constexpr Colour kCaption{255, 249, 162};
    Sprite* back = picture(this, "UI/a/a413.png", kScreenCentre);
    auto block = [back](const Text& text, Vec at, float size, Colour colour) {
      textBlock(back, text, at, size, colour, {600, 0, Align::Left}, kTopLeft);
    };
    const std::string start = CCDataUitls::getTimeYearStr(u32(G::spinStartTime));
    const std::string end = CCDataUitls::getTimeYearStr(u32(G::spinEndTime));

    label(back, "dialog.specialBattle.text21", {back->width() / 2, 420}, 20, kCaption);
    addLabel(back, game_str("dialog.specialBattle.text16", start, end), {400, 380}, {0, 255, 0}, Align::Left, 16);
    block("dialog.specialBattle.text17", {50, 370}, 16, kWhite);
    addLabel(back, game_str("dialog.specialBattle.text18", joinedAwards(G::s_getRewardExt)), {400, 235}, kCaption,
             Align::Left, 20);
    Vec at{160, 225};
    for (const DrawChest& chest : publishedDrawChests()) {
      block(gameText("dialog.specialBattle.text19", chest.threshold, chest.draws), at, 18, {255, 255, 0});
      at.y -= 22;
    }
    block("dialog.specialBattle.text20", {50, 100}, 16, {255, 0, 0});
    button(addMenuTo(this, 1000), {"c292", "dialog.newEveryStep.text7", {400, 60}, 1, 16, kCaption},
           {this, &DialogCore::Close});
  }
};

static const Door kDoor = door<CCSpecialBattleExplainDialog>("CCSpecialBattleExplainDialog");

}  // namespace activity
