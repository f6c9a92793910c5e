#include "pvp/competition/record_pages.h"
#include "ui/widgets/scroll_views.h"

namespace pvp {
namespace {

constexpr Size kContent{780, 2201};
constexpr int kLines = 48, kMostParts = 20;

// From the final down to the heats.
constexpr int kRewards[][4] = {{1000, 300, 20000, 14000}, {160, 40, 5000, 2500}, {120, 30, 2000, 1000},
                               {80, 20, 1200, 600},       {60, 15, 600, 300},    {40, 10, 500, 250},
                               {20, 5, 500, 250},         {5, 5, 50, 50}};

constexpr struct {
  Colour caption, value;
  Vec valueOffset;
} kTitles[] = {{{240, 193, 102}, {249, 231, 195}, {-55, 2}},
               {{195, 195, 195}, {254, 254, 254}, {-55, 0}},
               {{225, 115, 133}, {253, 101, 101}, {-50, 3}},
               {{155, 183, 241}, {153, 191, 248}, {-53, 4}},
               {{69, 200, 146}, {105, 250, 125}, {-57, 5}}};

std::vector<Run> ruleLine(int line) {
  std::vector<Run> parts;
  for (int part = 1; part <= kMostParts; ++part) {
    const std::string key = strf("dialog.competition.rule_%d_%d", line, part);
    const Run run = inOwnColour(key);
    // While stand-ins are on, a missing text reads as its key.
    if (run.text.empty() || run.text.str() == "#" || run.text.str() == key) break;
    parts.push_back(run);
  }
  return parts;
}

void initTable(Node* table) {
  const auto addCell = [table](int column, int row, const std::string& text, Colour colour = kAsh) {
    label(table, text, {100 + 128 * column, 286 - 32.5f * row}, 16, colour);
  };
  for (int column = 1; int heading : {121, 122, 123, 123}) addCell(column++, 0, competitionText(heading));
  for (int stage = kFinal; stage <= kSignUp; ++stage) {
    addCell(0, stage, stageName(stage), stage == kFinal || stage == kSignUp ? Colour{242, 215, 163} : kAsh);
    for (int column = 1; int amount : kRewards[stage - kFinal]) addCell(column++, stage, std::to_string(amount));
  }
}

void initTable2(Node* table) {
  for (int row = 0; const auto& title : kTitles) {
    const Vec at{175 + 13 * row, 275 - 47 * row};
    label(table, competitionText(125 + row), at, 16, title.caption, kLeft);
    label(table, competitionText(130 + row), at + title.valueOffset, 16, title.value);
    ++row;
  }
}

constexpr struct {
  int afterLine;
  const char* picture;
  float above, room;
  void (*fill)(Node*);
} kInsets[] = {{22, "UI/a/a1159.png", 35, 335, nullptr},
               {37, "UI/a/a1161.png", -10, 335, initTable},
               {41, "UI/a/a1160.png", -10, 427, initTable2}};

// The competition's rules and rewards.
class CCompetitionRuleLayer : public CompetitionPage {
 public:
  CCompetitionRuleLayer() : CompetitionPage(6, kNightBlue) {
    picture(this, "UI/a/a568.png", kScreenCentre);
    Node* content = ScrollViewControl::scrollLayerCreate(this, {780, 362}, kContent, {10, 73}, ScrollView::kVertical);
    float y = kContent.height;
    for (int line = 1; line <= kLines; ++line) {
      y -= 22;
      colouredLine(content, ruleLine(line), {10, y}, 14);
      for (const auto& inset : kInsets) {
        if (inset.afterLine != line) continue;
        Sprite* table = picture(content, inset.picture, {kContent.width / 2, y + inset.above}, kTop);
        if (inset.fill) inset.fill(table);
        y -= inset.room;
      }
    }
  }
};

const Door kDoor = door<CCompetitionRuleLayer>("CCompetitionRuleLayer");

}  // namespace
}  // namespace pvp
