/*
 * Builds a panel with a button for each chat channel open to the player, and posts a replay link
 * to the channel that is tapped. The link depends on which report the constructor received, or on
 * the text lines set for the arena's form. After a tap the panel is only hidden, so it can be
 * shown again.
 */
#include "battle/controls/report_area.h"

#include "battle/report/challenge_report.h"
#include "battle/report/group_report.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace battle {
namespace {

// The kinds of chat link that open a replay.
enum LinkKind { kPersonalLink = 6, kGroupLink = 7, kChallengeLink = 8, kArenaLink = 27, kNewGroupLink = 28 };

// isOpen is asked while the panel is being built, so a later change of country, guild or city
// level does not alter its buttons.
struct Channel {
  const char* caption;
  int number;
  bool (*isOpen)();
};

constexpr int kGuildMember = 2, kCityLevelForAll = 40;

// A button's tag is its row, counted from 1.
constexpr Channel kChannels[] = {
    {"chat.area", 4, [] { return true; }},
    {"chat.country", 2, [] { return player::country() != 0; }},
    {"chat.crops", 3, [] { return player::guildState() == kGuildMember; }},
    {"chat.all", 1, [] { return player::cityLevel() >= kCityLevelForAll; }},
};

const Door kDoor = door(
    "CCItemReportArea",
    [](const Open& open) -> Node* {
      auto* area = make<CCItemReportArea>();
      std::vector<std::string> lines;
      for (const Json::Value& line : jsonList(open.p, "lines")) lines.push_back(textIn(line));
      area->setAthleticsReportInfo(std::move(lines));
      // Without a title in the parameters the panel keeps the one its constructor gave it.
      area->setTitle(jsonText(open.p, "title", area->titleLabel->text()));
      return area;
    },
    R"({"lines": ["", "262b607700057", "刘备", "曹操"]})");

}  // namespace

CCItemReportArea::CCItemReportArea() {
  const float middle = picture(this, "UI/a/a382.png", {}, kBottomLeft)->width() / 2;
  titleLabel = label(this, "chat.showreport", {middle, 230}, 16, kCream);
  Menu* menu = addMenuTo(this);
  float y = 190;
  for (int row = 0; row < std::ssize(kChannels); ++row) {
    // A closed channel does not move y, so the open ones stand together, but tags still count rows
    // of the whole table. With only the first and last open, the buttons stand at 190 and 140 with
    // tags 1 and 4.
    if (!kChannels[row].isOpen()) continue;
    button(menu, {.looks = "c47", .text = kChannels[row].caption, .at = {middle, y}, .tag = row + 1, .z = row},
           {this, &CCItemReportArea::menuCallback});
    y -= 50;
  }
}

void CCItemReportArea::setTitle(std::string title) { titleLabel->setText(std::move(title)); }

void CCItemReportArea::menuCallback(Object* sender) {
  const auto* item = dynamic_cast<Node*>(sender);
  if (item && item->tag() >= 1 && item->tag() <= std::ssize(kChannels)) post(kChannels[item->tag() - 1].number);
  setVisible(false);
}

// The sending flag is true only while the sends run, and only for arena reports. An early return
// between setting and clearing it would mark later, unrelated links as arena ones.
void CCItemReportArea::post(int channel) const {
  const auto send = CCDataUitls::sendReportChat;
  // Index 3 is the highest one read below, hence four lines; the line at index 0 is not used.
  const bool hasLines = athleticsLines.size() >= 4;
  GlobelValue::s_isAthleticsReportSending = isArenaPair || hasLines;
  if (auto* r = personalReport) send(channel, kPersonalLink, r->reportId, r->attackerName, r->defenderName);
  if (auto* r = groupReport) send(channel, kGroupLink, r->reportId, r->attackTeamName, r->defenseTeamName);
  if (auto* r = challengeReport) send(channel, kChallengeLink, r->reportId, r->nameA, r->nameB);
  if (hasLines) send(channel, kArenaLink, athleticsLines[1], athleticsLines[2], athleticsLines[3]);
  if (auto* r = groupReportNew)
    send(channel, kNewGroupLink, r->reportId, titleOfSide(r->attackTeamName), titleOfSide(r->defenseTeamName));
  GlobelValue::s_isAthleticsReportSending = false;
}

}  // namespace battle
