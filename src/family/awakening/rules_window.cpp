/*
 * Explains which chains of study events combine into rewards, beside the events studied so far.
 * The constructor fills five icon slots from awakeningEvents, then writes one line for each
 * combination, in green where the studied events are the beginning of its chain. It draws once,
 * from the lists as they stand when the window opens.
 */
#include "family/awakening/awakening_panel.h"
#include "state/containers.h"

namespace family {
namespace {

constexpr size_t kLongestChain = 5;
// Index of the one combination that gets more height, the third in the table, so it depends on the
// table's order.
constexpr int kTallLine = 2;
constexpr int kPercentRewards[] = {2, 3}, kPointsReward = 6;

// Reads event1 to event5 and stops at the first 0, so a gap ends the chain: 4, 7, 0, 9 gives 4, 7.
std::vector<int> chainOf(XmlRecord combination) {
  std::vector<int> chain;
  while (chain.size() < kLongestChain) {
    const int event = combination.integer("event" + std::to_string(chain.size() + 1));
    if (event == 0) break;
    chain.push_back(event);
  }
  return chain;
}

// Type 0 is a gift. Types 2 and 3 hold a fraction, so 0.5 is written as 50%; type 6 adds a plain
// number such as +20, and other types show the name alone.
std::string rewardOf(XmlRecord combination) {
  const int type = combination.integer("eventRewardType");
  if (type == 0) return combinationGift(combination);
  const std::string name = CCDataTools::getEventRewardInfo(type).text("name");
  const float value = combination.real("eventRewardValue");
  if (holds(kPercentRewards, type)) return name + wholeText(value * 100) + "%";
  return type == kPointsReward ? name + "+" + wholeText(value) : name;
}

// The events studied so far, and the combinations that they can become.
class CCAwakenNoticeDialog : public ModalLayer {
 public:
  CCAwakenNoticeDialog() : ModalLayer({.back = "UI/a/a514.png", .closeInset = 20}) {
    label(background, "wifeandson.awaken.text69", {background->width() / 2, background->height() - 13}, 12, kSchoolInk);
    textBlock(background, "wifeandson.awaken.text15", {260, 255}, 19, {250, 157, 47}, {500, 20, Align::Left});
    const std::vector<int> studied = awakeningEvents();
    for (size_t i = 0; i < kLongestChain; ++i) {
      Sprite* slot = picture(background, "UI/a/a634.png", {63 + 87 * i, 310});
      // Slots past the last studied event get an empty record, which tests as false and leaves
      // them without an icon.
      if (const XmlRecord study = i < studied.size() ? CCDataTools::getAwakenInfoById(studied[i]) : XmlRecord())
        schoolIcon(slot, "Image/" + study.text("icon"), slot->contentSize().centre(), 0.62f);
    }
    // The first four lines stand at 230, 212, 184 and 156: the tall one starts 10 lower than its
    // turn and pushes what follows down by 38 instead of 18.
    int index = 0, drop = 0;
    for (XmlRecord combination : CCDataTools::getEventHitInfo()) {
      const bool tall = index++ == kTallLine;
      addCombination(combination, studied, (tall ? 220 : 230) - drop);
      drop += tall ? 38 : 18;
    }
  }

 private:
  void addCombination(XmlRecord combination, const std::vector<int>& studied, float y) {
    const std::vector<int> chain = chainOf(combination);
    std::string text;
    for (int event : chain) text += (text.empty() ? "" : "+") + CCDataTools::getEventInfo(event).text("name");
    // With 4, 7 studied, the chain 4, 7, 9 is open and 7, 4 is not. The size test must come before
    // std::equal, which would otherwise read past a shorter chain. An empty list would match
    // everything, so it is ruled out first.
    const bool open =
        !studied.empty() && studied.size() <= chain.size() && std::equal(studied.begin(), studied.end(), chain.begin());
    textBlock(background, text + "=" + rewardOf(combination), {250, y}, 16, open ? Colour{33, 234, 0} : kWhite,
              {460, 0, Align::Left});
  }
};

const Door kDoor = door<CCAwakenNoticeDialog>("CCAwakenNoticeDialog");

}  // namespace
}  // namespace family
