#include "citywar/tournament/rewards.h"
#include "protocol/tournament.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace citywar::tournament {
namespace {

constexpr int kCloseTag = 520, kParagraphs = 6, kOfScore = 2, kOfRank = 4;

std::string paragraph(int number) {
  const std::string key = strf("new.city.battle.help.text%02d", number);
  const auto& own = GlobelValue::s_tournamentLoad;
  if (number == kOfScore)
    return gameText(key, own.integral, rewardList(CCDataTools::getRwardByIntegralRwardTournament(own.integral)));
  if (number == kOfRank)
    return gameText(key, own.rank, rewardList(CCDataTools::getRwardByRankRwardTornament(own.rank)));
  return gameText(key);
}

class NewCityBattleHelpView : public CCDialogViewUiExt {
 public:
  void OnInit(float& extent, bool&) override {
    for (int number = 1; number <= kParagraphs; ++number) {
      const Colour colour = number % 2 == 1 ? Colour{204, 255, 237} : Colour{255, 255, 211};
      const Label* text =
          textBlock(m_pContentNode, paragraph(number), {110, 10 - extent}, 14, colour, {530, 0, Align::Left}, kTopLeft);
      extent += int(text->height()) + 10;
    }
  }
};

// The rules of the tournament, with what the player's score and rank would pay.
class NewCityBattleHelp : public CCDialogUiExt<NewCityBattleHelp> {
 public:
  void OnInit() override {
    Sprite* background = picture(this, "UI/a/a661.png", kScreenCentre);
    const auto [width, height] = background->contentSize();
    Sprite* bar = picture(background, "UI/a/a663.png", {width / 2, height - 15});
    label(bar, "new.city.battle.text15", bar->contentSize().centre(), 16, {250, 251, 163});
    picture(background, "d1006.png", {width / 2, 10});
    button(addMenuTo<MyMenu>(background), {"c272", {}, {width - 20, height - 20}, kCloseTag}, getHandler());
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {110, 60}, .size = {580, 340}, .pView = make<NewCityBattleHelpView>()});
  }

  void OnClick(int) override { Close(); }
};

const Door kDoor = door<NewCityBattleHelp>("NewCityBattleHelp");

}  // namespace
}  // namespace citywar::tournament
