#include "config/lookups/contest_lookups.h"
#include "pvp/arena/arena.h"
#include "ui/widgets/scroll_views.h"

namespace pvp {
namespace {

constexpr Size kView{580, 360};
constexpr float kLinePitch = 25, kTextSize = 18, kMargin = 10;
constexpr int kRanksListed = 7;
constexpr Colour kHeading{102, 204, 255};

std::vector<arena::rewardItem> getOrderReward(int tier) {
  std::vector<arena::rewardItem> items;
  const Json::Value byTier = arena::settings("reward");
  for (const Json::Value& entry : jsonList(byTier, std::to_string(tier))) {
    const Json::Value& numbers = listIn(entry);
    items.push_back({intIn(numbers[0]), intIn(numbers[1]), intIn(numbers[2]) != 0});
  }
  return items;
}

std::vector<Run> withRewardOf(int rank, std::vector<Run> line) {
  const auto items = getOrderReward(ContestLookups::getArenaRewardRank(rank));
  if (!items.empty()) line.push_back({items[0].text()});
  if (items.size() > 1) line.push_back({"," + items[1].text(), kYellow});
  return line;
}

std::vector<std::vector<Run>> ruleLines() {
  const u32 rank = arena::info().rank;
  std::vector<std::vector<Run>> lines{
      withRewardOf(rank,
                   {{"athletics.instruction.text2"}, {std::to_string(rank), kYellow}, {"athletics.instruction.text3"}}),
      {{"athletics.instruction.text12"}},
      {{"athletics.instruction.text14"}},
      {{"athletics.instruction.text9", kHeading}},
  };
  for (int place = 1; place <= kRanksListed; ++place)
    lines.push_back(withRewardOf(place, {{gameText("athletics.instruction.text6", place)}}));
  lines.push_back({{"athletics.instruction.text7"}});
  lines.push_back({{"athletics.instruction.text10", kHeading}});
  return lines;
}

// The arena's rules, and what the ranks earn each day.
class CCAthleticsInstructionDialog : public ModalLayer {
 public:
  CCAthleticsInstructionDialog()
      : ModalLayer({.back = "UI/a/a661.png", .dim = kDim, .close = "c272", .closeInset = 10}) {
    picture(this, "UI/a/a663.png", {400, 427});
    label(this, "athletics.instruction.text1", {400, 427}, 18, kSand);

    Node* text = make<Node>();
    float y = -kLinePitch / 2;
    for (const auto& line : ruleLines()) {
      colouredLine(text, line, {kMargin, y}, kTextSize);
      y -= kLinePitch;
    }
    const Label* paragraph = textBlock(text, "athletics.instruction.text13", {kMargin, y}, kTextSize, kWhite,
                                       {560, 0, Align::Left}, kTopLeft);
    const float height = std::max(kView.height, paragraph->height() - y + 15);
    ScrollViewControl::scrollLayerCreate(this, kView, {kView.width, height}, {112, 50}, ScrollView::kVertical)
        ->add(text, {0, height});
  }
};

const Door kDoor = door<CCAthleticsInstructionDialog>("CCAthleticsInstructionDialog");

}  // namespace
}  // namespace pvp
