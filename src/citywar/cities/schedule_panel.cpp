#include "citywar/cities/schedule_panel.h"

#include "platform/clock.h"
#include "ui/kit/list.h"

namespace citywar {

namespace {

Node* cardOf(u32 cityId, const WorldCityBattleApplyInfo& application) {
  auto* card = make<Sprite>();
  card->setContentSize({230, 100});
  plate(card, "UI/a/a545_3.png", {115, 1.5}, {222, 3});
  const auto write = [&](const std::string& text, Vec at) { label(card, text, at, 16, kCream, kLeft); };
  write(gameText("worldfight.label.text81", sideRecord(application.masterId).textOr("name", "{0}"),
                 cityRecord(cityId).textOr("name", "{1}")),
        {10, 85});
  const std::tm day = clocks::local(application.applyTime);
  write(gameText("worldfight.label.text82", strf("%02d", day.tm_mon + 1), strf("%02d", day.tm_mday)), {10, 55});
  const auto times = battleTimes(application.applyTime);
  for (int i = 0; i < std::ssize(times); ++i) write(times[i], {i % 2 ? 140 : 80, 55 - 25 * (i / 2)});
  return card;
}

}  // namespace

WarFightCityBattleTimeInfoPanel::WarFightCityBattleTimeInfoPanel(
    Vec at, const Packet_S2C_WorldCityBattleApplyInfo& applications, Node* toggle)
    : toggle(toggle) {
  claimTouches(0, true);
  background = plate(this, "UI/a/a467.png", at, {236, 367}, kBottomLeft);
  label(background, "worldfight.label.text29", {118, 349}, 18, kPaleYellow);
  list(this, {.pos = at,
              .view = {236, 330},
              .grid = {1, 0, 100, 118, 50},
              .count = int(applications.applies.size()),
              .cell = [applications](int i) { return cardOf(applications.cityId, applications.applies[i]); }});
}

bool WarFightCityBattleTimeInfoPanel::onTouchBegan(const Touch& touch) {
  if (background->containsWorldPoint(touch.location)) return true;
  if (!toggle->containsWorldPoint(touch.location)) removeFromParent();
  return false;
}

}  // namespace citywar
