#include "citywar/armies/report_panel.h"

#include "platform/clock.h"
#include "ui/flows/links.h"
#include "ui/widgets/markup_text.h"

namespace citywar {

namespace {

constexpr u32 kNewReport = Packet_S2C_WorldCityBattleReport::kId,
              kReportList = Packet_S2C_WorldCityBattleReportList::kId;
constexpr int kReportLink = 21;
constexpr WarRowList::Look kRows{{150, 92, 640, 330}, {640, 59}, {320, 32}, "UI/a/a547_2.png", "UI/a/a547_1.png"};

std::string dateOf(const WorldCityBattleReport& report) {
  const std::tm at = clocks::local(report.time);
  return figure(report.year) + gameText("playerinfo.year.season" + figure(report.season)) +
         strf(" %02d:%02d:%02d", at.tm_hour, at.tm_min, at.tm_sec);
}

std::string withoutBlank(const std::string& field) { return field.starts_with(' ') ? field.substr(1) : field; }

}  // namespace

WarFightReportInfoPanel::WarFightReportInfoPanel() {
  claimTouches(0, true);
  m_background = plate(this, "UI/a/a547_5.png", {150, 83}, {640, 349}, kBottomLeft);
  m_reportView = make<WarRowList>(kRows);
  addChild(m_reportView);
  watchAnswers(this, {kNewReport, kReportList}, &WarFightReportInfoPanel::reportListener);
  showReports();
}

void WarFightReportInfoPanel::reportListener(float) {
  if (take(this, {kNewReport, kReportList}, {.any = true})) showReports();
}

void WarFightReportInfoPanel::showReports() {
  GlobelValue::s_isHasBattle = false;
  const size_t all = GlobelValue::s_worldCityBattleReports.size();
  if (all <= m_told) return;
  // Only the first filling waits. While his armies fight there is a new one every few seconds.
  if (m_told == 0) {
    m_waits = true;
    CCProgress::openProgress();
  }
  while (m_told < all) m_unbuilt.push_back(m_told++);
  m_reportView->growTo(all);
  schedule(&WarFightReportInfoPanel::loadMsg);
}

// One line a frame, since rich text is slow to lay out.
void WarFightReportInfoPanel::loadMsg(float) {
  if (m_unbuilt.empty()) {
    unschedule(&WarFightReportInfoPanel::loadMsg);
    if (std::exchange(m_waits, false)) CCProgress::closeProgress();
    return;
  }
  const size_t number = m_unbuilt.back();
  m_unbuilt.pop_back();
  if (number >= GlobelValue::s_worldCityBattleReports.size()) return;
  const WorldCityBattleReport& report = GlobelValue::s_worldCityBattleReports[number];
  const std::string markup = "<font color='#FF9933'>{0}</font>" + report.reportText;
  logDebug("msg = %s", markup.c_str());
  auto runs = MarkupTexts::getChatXmlData(markup);
  if (!runs.empty()) runs.front().text = dateOf(report);
  Node* row = m_reportView->addRowAbove(number);
  row->add(MarkupTexts::getChatSprite(runs, 18, {this, &WarFightReportInfoPanel::onHrefClick}, 630, 3, kWhite),
           {8, row->height() / 2})
      ->setAnchor(kLeft);
}

void WarFightReportInfoPanel::onHrefClick(const std::string& href) {
  logDebug("href = %s", href.c_str());
  const auto parts = TextTools::mySplit(href, ':');
  const auto fields = TextTools::mySplit(parts.size() > 1 ? parts[1] : "", ',');
  if (fields.size() < 3 || config::toInt(withoutBlank(fields[0])) != kReportLink) return;
  playReport({.id = withoutBlank(fields[1]), .host = serverAddress(withoutBlank(fields[2]))});
}

}  // namespace citywar
