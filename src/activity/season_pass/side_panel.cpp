#include "activity/season_pass/side_panel.h"

#include "activity/season_pass/pass_data.h"
#include "protocol/requests/activities.h"
#include "protocol/season_pass.h"
#include "state/globel_value.h"
#include "ui/widgets/builders.h"

namespace activity {
namespace {

using namespace Protocol;
using Data = PassportTZData;

constexpr int kPacks[] = {1, 5, 10}, kTopZ = 255;
constexpr Colour kOrange{255, 102, 0};

std::string packName(int pack) { return gameText(strf("passport.text4_%d", pack + 1)); }

}  // namespace

PassportPanel::PassportPanel(const char* back) : panel(picture(this, back, {})), menu(addMenuTo(panel, 1)) {
  claimTouches(0, true);
}

bool PassportPanel::onTouchBegan(const Touch& touch) {
  return visibleWithAncestors() && panel->containsWorldPoint(touch.location);
}

PassportBuyLvLayer::PassportBuyLvLayer() : PassportPanel("UI/a/a1054_2.png") {
  button(menu, {.looks = "c272", .at = panel->contentSize().corner()}, {this, [this] { setVisible(false); }});
  for (int pack = 0; pack < std::ssize(kPacks); ++pack) {
    button(menu, {"c47", packName(pack), {panel->width() / 2, 200 - 80 * pack}, pack, 16, kWhite},
           {this, &PassportBuyLvLayer::ItemBuyCallBack});
  }
}

void PassportBuyLvLayer::ItemBuyCallBack(Object* sender) {
  const int pack = static_cast<Node*>(sender)->tag();
  const auto price = [pack] { return i64{Data::getLvUpGoldNeed(kPacks[pack])}; };
  const auto buy = [this, sender, pack, price, level = Data::level()](bool) {
    // An earlier order has come under the question. The next one is no part of that, so it waits for this to close.
    if (Data::level() != level) return scheduleOnce("more levels", 0, [this, sender] { ItemBuyCallBack(sender); });
    if (!UiBuilders::CheckGoldIsEnough(price())) return;
    setVisible(false);
    askThen(this, Packet_C2S_PassportBuyLevel::of(kPacks[pack]), nullptr, {.layer = true});
  };
  question(this, {.text = [=] { return gameText("passport.text30", price()) + packName(pack) + "?"; },
                  .form = Question::CentredBlock,
                  .z = kTopZ,
                  .yes = buy});
}

PassportBoxLayer::PassportBoxLayer() : PassportPanel("UI/a/a832.png") {
  const float middle = panel->width() / 2;
  panel->setPosition({middle, 220});
  label(panel, "passport.next.speacialReward", {middle, panel->height() - 30}, 20, kOrange);
  holder_ = picture(panel, "UI/a/a1294.png", {middle, 280});
  picture(panel, "UI/a/a1295.png", panel->contentSize().centre());
  label(panel, "passport.text8", {middle - 60, 150}, 20, kOrange);
  nextLevel_ = label(panel, "", {middle, 150}, 20, kPaleYellow);
  label(panel, "passport.next.canGet", {middle + 60, 150}, 20, kOrange);
  button(menu, {"c47", "passport.text4", {middle, 100}, kNoTag, 16, kWhite},
         {this, &PassportBoxLayer::ItemBuyLvCallback});
  button(menu, {"c235", "passport.text29", {middle, 35}, kNoTag, 16, kWhite},
         {this, &PassportBoxLayer::ItemGetRewardCallBack});
  refreshInfo();
}

void PassportBoxLayer::refreshInfo() {
  const i64 level = Data::getNextSpecialLv();
  nextLevel_->setText(level == Data::kNoSpecialLevel ? "-" : std::to_string(level) + gameText("general.info.lvl"));
  holder_->removeAllChildren();
  if (const SingleReward* reward = Data::getNextSpecialReward())
    holder_->add(countedIcon(lookedUp(*reward), 74, 16), holder_->contentSize().centre() + Vec{0, 10});
}

void PassportBoxLayer::ItemBuyLvCallback(Object* sender) {
  if (!packs_) packs_ = add(make<PassportBuyLvLayer>(), {static_cast<Node*>(sender)->position().x, 280}, kTopZ);
  packs_->setVisible(true);
}

void PassportBoxLayer::ItemGetRewardCallBack() {
  const i32 before = GlobelValue::s_passportInfo.rewardMark;
  if (before == Data::level() * 2 + Data::advanced()) toast("passport.text35", kToastGreen);
  // The scene waits: he may have left the pass by then.
  askThen(runningScene(), Packet_C2S_PassportGetLevelReward(), [before] {
    if (i32(GlobelValue::s_passportInfo.rewardMark) != before) toast("passport.text34", kToastGreen);
    for (const auto& [name, amount] : Data::gainsBetween(before, GlobelValue::s_passportInfo.rewardMark))
      toast(gameText("passport.onekey.get") + name + "*" + std::to_string(amount), kToastGreen, {400, 160});
  });
}

}  // namespace activity
