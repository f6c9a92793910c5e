#include "items/bag/chests/choice_strip.h"

#include "ui/items/rewards.h"

namespace items {
namespace {

constexpr int kMarkTag = 1001;
constexpr u8 kVeilOpacity = 120;

Node* entryOf(const Choice& choice, const Strip& strip) {
  if (choice.picture.empty()) return nullptr;
  MenuItem* entry = rewardButton({.picture = choice.picture}, strip.entry, {}, {});
  label(entry, choice.caption, {strip.entry.width / 2, strip.captionY}, strip.captionSize);
  if (choice.state == Choice::Open) return entry;
  entry->setEnabled(false);
  entry->add(make<ColourLayer>(kBlack, kVeilOpacity, strip.entry), {}, 1);
  if (choice.state == Choice::Owned) picture(entry, "d1171_1.png", {70, 15}, kCentre, 2);
  return entry;
}

}  // namespace

ListView* choiceStrip(Node* parent, const Strip& strip, std::vector<Choice> choices, std::function<void(int)> picked) {
  return list(parent,
              {.pos = strip.pos,
               .view = strip.view,
               .dir = ScrollView::kHorizontal,
               .grid = {.dx = strip.step, .x0 = strip.first.x, .y0 = strip.view.height - strip.first.y},
               .count = int(choices.size()),
               .mark = "d1266.png",
               .markScale = 1,
               .markTag = kMarkTag,
               .pickFirst = false,
               .cell = [choices, strip](int index) { return entryOf(choices[index], strip); },
               .picked = std::move(picked)},
              1);
}

}  // namespace items
