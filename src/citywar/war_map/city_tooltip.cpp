#include "citywar/war_map/city_tooltip.h"

#include "citywar/war_map/war_map.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"

namespace citywar {

namespace {

constexpr Size kPanel{237, 366};
constexpr int kFirstCaption = 305, kUsesOfPlots = 10, kFingerGap = 50;
constexpr float kSpacings[] = {44, 37, 33, 30};  // by the number of timers

Run usesLeft(int used) {
  const int left = std::clamp(kUsesOfPlots - used, 0, kUsesOfPlots);
  return {figure(left), left ? kGreen : kRed};
}

Sprite* panelOf(const WorldCityInfo& city) {
  const XmlRecord record = cityRecord(city.cityId);
  const Run values[] = {{sideName(city.master), kCream},
                        defenceRun(city.defence, city.cityId),
                        {record.text("repair")},
                        situationRun(inBattle(city)),
                        {config::markerText(record.number("ration") * SideStrength().foodFactor()), kCream},
                        usesLeft(city.defenceDownMarks),
                        usesLeft(city.defenceUpMarks)};
  std::vector<std::pair<const char*, i64>> timers{{"worldfight.label.text353", city.plot8EndTime},
                                                  {"worldfight.label.text354", city.plot10EndTime},
                                                  {"worldfight.label.text355", city.plot9EndTime}};
  std::erase_if(timers, [](const auto& timer) { return timer.second <= now(); });

  Sprite* panel = plateOf("UI/a/a546.png", kPanel);
  label(panel, record.text("name"), {kPanel.width / 2, 320}, 18);
  int rows = 0;
  const auto addRow = [&](const Text& caption) {
    Node* row =
        plate(panel, "UI/a/a542_01.png", {kPanel.width / 2, 290 - kSpacings[timers.size()] * rows++}, {217, 27});
    label(row, caption, {50, row->height() / 2}, 16, kPaleYellow);
    return row;
  };
  constexpr Vec kValueAt{158, 13.5};
  for (const Run& value : values)
    label(addRow(numberedText(kFirstCaption + rows)), value.text, kValueAt, 16, value.colour);
  for (const auto& [caption, end] : timers) {
    TextNode* clock = figureLabel(addRow(caption), "", kValueAt);
    clock->setColour(kGreen);
    countdown(
        clock, [end = end] { return end - now(); }, clockOrNothing);
  }
  return panel;
}

}  // namespace

bool WarFightMapTouchLayer::onTouchBegan(const Touch& touch) {
  removeAllChildren();
  const MenuItem* item = m_cityMenu->itemAt(touch.location);
  m_cityId = item ? item->tag() : 0;
  return true;
}

void WarFightMapTouchLayer::onTouchMoved(const Touch& touch) {
  const WorldCityInfo* city = m_cityId && children().empty() ? listedCity(m_cityId) : nullptr;
  if (!city) return;
  Vec at = fromWorld(touch.location);
  const bool onTheRight = at.x - kPanel.width - kFingerGap < 0;
  at.x += onTheRight ? kFingerGap : -kFingerGap;
  if (at.y + kPanel.height / 2 > kWarMapSize.height) at.y = kWarMapSize.height - kPanel.height;
  at.y = std::max(at.y, kPanel.height / 2);
  add(panelOf(*city), at)->setAnchor(onTheRight ? kLeft : kRight);
}

}  // namespace citywar
