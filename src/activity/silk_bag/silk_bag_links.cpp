#include "activity/silk_bag/silk_bag_links.h"

#include "platform/clock.h"
#include "protocol/activity_schedule.h"
#include "state/activity_hooks.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace activity {
namespace {

constexpr float kDescriptionHeight = 100;

[[maybe_unused]] const bool hooked = ActivityHooks::silkBagContent.fill(ActivityJinNangData::initData);

std::string minuteText(i64 time) {
  const std::tm local = clocks::local(time);
  return strf("%d-%d-%d %d:%02d", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min);
}

}  // namespace

void ActivityJinNangData::initData() {
  infos.clear();
  const Json::Value links = parseJson(GlobelValue::s_activityJINNANGInfo.content);
  for (const Json::Value& link : listIn(links)) {
    infos.push_back({jsonText(link, "name"), jsonText(link, "description"), jsonText(link, "img"),
                     jsonText(link, "url"), jsonInt(link, "startTime"), jsonInt(link, "endTime")});
  }
}

const ActivityJinNangInfo* ActivityJinNangData::at(int index) {
  return size_t(index) < infos.size() ? &infos[index] : nullptr;
}

void addLinkDetails(Node* panel, const ActivityJinNangInfo& link, float x, float width) {
  Label* when = label(panel, "allactivity.chargetime", {x, 190}, 16, kGold);
  textBlock(when, minuteText(link.startTime) + " " + gameText("allactivity.to") + " " + minuteText(link.endTime),
            {260, when->height() / 2}, 16, kWhite, {300, 0, Align::Left});
  label(panel, "allactivity.chargecontent", {x, 160}, 16, kGold);

  auto* view = panel->add(CCScrollViewFix::create({width, kDescriptionHeight}), {x + 60, 70});
  view->setDirection(ScrollView::kVertical);
  Label* text = textBlock(view, link.description, {}, 16, {255, 255, 176}, {width, 0, Align::Left}, kTopLeft);
  const float height = std::max(text->height(), kDescriptionHeight);
  text->setY(height);
  view->setContentSize({width, height});
  view->scrollToStart();
}

void addNotStartedBadge(Node* tab, const ActivityJinNangInfo& link, Vec at, Vec anchor) {
  if (now() >= link.startTime) return;
  Sprite* badge = picture(tab, "d1268.png", at, anchor, 10);
  label(badge, "button.unstart", badge->contentSize().centre() + Vec{0, 5}, 16);
}

}  // namespace activity
