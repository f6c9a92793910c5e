#include "daily/activeness/check_in.h"

#include "config/xml_config.h"
#include "daily/activeness/activeness.h"

namespace daily {
namespace {

std::string nextRewardGroups() {
  constexpr int kCycleDays = 7;
  const XmlRecords days = config::table(XML_NAME::Liveness).section("CheckinList", "Checkin");
  return days[activeness().checkInDays % kCycleDays].text("rewards");
}

const Door kDoor = door<CCDailyCheckinLayer>("CCDailyCheckinLayer");

}  // namespace

CCDailyCheckinLayer::CCDailyCheckinLayer() : ModalLayer({.back = "UI/a/a832.png", .closeInset = 10}) {
  const auto [width, height] = background->contentSize();
  picture(background, "d1107.png", {width / 2, height}, kTop);
  days_ = label(background, {}, {width / 2, height - 55}, 16);
  button(menu, {{"c397_1.png", "c397_2.png", "c397_2.png"}, {}, kScreenCentre + Vec{0, 70}},
         {this, &CCDailyCheckinLayer::CheckINCallBack})
      ->enableWhile({this, [] { return activeness().canCheckIn == 1; }});
  Sprite* panel = picture(background, "UI/a/a937.png", {width / 2, 0});
  panel->setY(panel->height() / 2 + 30);
  label(panel, "dailyactive.text11", {panel->width() / 2, panel->height() - 13}, 16);
  gifts_ = panel->add(make<Node>(), {});
  label(background, "dailyactive.text12", {width / 2, 20}, 16, {255, 102, 0});
  SetRewards();
}

void CCDailyCheckinLayer::SetRewards() {
  days_->setText(gameText("dailyactive.text10", activeness().checkInDays));
  gifts_->removeAllChildren();
  const std::vector<std::string> groups = TextTools::mySplit(nextRewardGroups(), ',');
  const int count = groups.size();
  for (int i = 0; i < count; ++i) {
    Sprite* gift = gifts_->add(spriteOf("d638.png"), {80 * i - 40 * count + 200, 70}, 0, config::toInt(groups[i]));
    picture(gift, "d632.png", gift->contentSize().centre());
  }
}

void CCDailyCheckinLayer::CheckINCallBack() {
  if (activeness().canCheckIn != 1) return;
  ShowReward(nextRewardGroups());
  checkIn();
  SetRewards();
}

bool CCDailyCheckinLayer::onTouchBegan(const Touch& touch) {
  for (const Node* gift : gifts_->children()) {
    if (gift->containsWorldPoint(touch.location)) DisplayReward(std::to_string(gift->tag()));
  }
  return true;
}

void CCDailyCheckinLayer::onTouchEnded(const Touch&) { hideReward(); }

}  // namespace daily
