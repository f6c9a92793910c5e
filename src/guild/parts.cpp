#include "guild/parts.h"

#include "config/texts.h"
#include "guild/standing.h"

namespace guild {

namespace {

constexpr float kFactsWidth = 228;

const char* emblemFrame(u32 level) {
  constexpr const char* kByTwentyLevels[] = {"TH004.png", "TH005.png", "TH003.png", "TH002.png", "TH001.png"};
  return kByTwentyLevels[std::min<size_t>(level / 20, std::size(kByTwentyLevels) - 1)];
}

}  // namespace

void offer(MenuItem* item, bool shown, bool enabled) {
  item->setVisible(shown);
  item->setEnabled(enabled);
}

void narrow(MenuItem* item, float scaleX) {
  item->setScaleX(scaleX);
  if (Label* caption = captionOf(item)) caption->setScaleX(1 / scaleX);
}

Size addTitledBack(Node* panel, const char* back, const Text& title, Size size) {
  Sprite* sprite = picture(panel, back, {}, kBottomLeft);
  if (size.width > 0) sprite->stretchTo(size);
  size = sprite->boundingBox().size();
  label(panel, title, {size.width / 2, size.height - 12}, 14, kPaleYellow);
  return size;
}

Sprite* emblemOf(const CropsInfo& guild) {
  Sprite* frame = spriteOf(emblemFrame(guild.level));
  const std::vector<std::string> letters = TextTools::parseUTF8String(nameOf(guild.cropsId));
  if (!letters.empty()) label(frame, letters.front(), frame->contentSize().centre(), 36, kPaleYellow);
  return frame;
}

PageButtons::PageButtons(Menu* menu, Vec previousAt, Vec nextAt, TapCallback turned)
    : previous(button(menu, {"c56", {}, previousAt, kPrevious}, turned)),
      next(button(menu, {"c56", {}, nextAt, kNext}, turned)),
      text(label(menu->parent(), {}, {(previousAt.x + nextAt.x) / 2, nextAt.y}, 13, {172, 177, 142})) {
  picture(previous, "d358_1.png", previous->contentSize().centre(), kCentre, 1);
  picture(next, "d359_1.png", next->contentSize().centre(), kCentre, 1);
}

int PageButtons::stepOf(Object* sender) { return (tagOf(sender) == kNext) - (tagOf(sender) == kPrevious); }

void PageButtons::setEnabled(bool enabled) const {
  previous->setEnabled(enabled);
  next->setEnabled(enabled);
}

Pager pagesOf(size_t count, int perPage, int& page) {
  Pager pager{int(count), perPage};
  page = std::clamp(page, 1, pager.pages());
  pager.page = page - 1;
  return pager;
}

FactPanel::FactPanel(const char* title, const std::string& captionPrefix, int rows, float height) {
  addTitledBack(this, "UI/a/a109.png", title, {kFactsWidth, height});
  for (int row = 0; row < rows; ++row) {
    const float y = height - 46 - 32 * row;
    picture(this, "UI/a/a223.png", {kFactsWidth / 2, y});
    label(this, gameText(captionPrefix + std::to_string(row)), {22, y}, 14, kCream, kLeft);
    values_.push_back(label(this, {}, {90, y}, 14, kWhite, kLeft));
  }
}

void FactPanel::showValues(const std::vector<std::string>& values) {
  for (size_t row = 0; row < values_.size(); ++row) values_[row]->setText(row < values.size() ? values[row] : "");
}

CropInfoPanel::CropInfoPanel() : FactPanel("dialog.ci.meminfo", "dialog.ci.mem", 7, 266) {
  for (int row = 1; row <= 4; ++row) values_[row]->setColour(kFigureGreen);
}

void CropInfoPanel::updateMemberInfo(const CropsMemberInfo* member) {
  if (!member) return showValues({});
  showValues({member->name, std::to_string(member->level), std::to_string(member->contribution),
              std::to_string(member->rank), positionName(member->position),
              whereabouts(member->worldId, member->areaIndex, "dialog.cg.text3")});
}

}  // namespace guild
