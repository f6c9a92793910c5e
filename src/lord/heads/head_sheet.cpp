#include "lord/heads/head_sheet.h"

#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"

namespace lord {
namespace {

constexpr Size kView{736, 340}, kPortrait{80, 80};
constexpr float kTopMargin = 20;  // the first title bar is centred on the sheet's top

Sprite* portraitOf(const std::string& path) {
  Sprite* portrait = resources().spriteWithFileExt(path, "d756.png");
  portrait->stretchTo(kPortrait);
  return portrait;
}

}  // namespace

HeadSheet::HeadSheet() : CCScrollViewFix(kView), sheet(add(make<Node>(), {})), menu_(listMenu(sheet, 50)) {
  setDirection(kVertical);
  setPosition({32, 98});
}

Sprite* HeadSheet::addTitleBar() {
  Sprite* bar = picture(sheet, kHeadTitleBar, {350, -filled});
  filled += int(bar->height());
  return bar;
}

MenuItem* HeadSheet::createHeadButton(std::string icon, int id, int index, float rowHeight, float below) {
  TextTools::replaceStr(icon, "Image/", "");
  if (icon.empty()) return nullptr;
  auto* item = make<SpriteItem>(portraitOf("Image/" + icon), portraitOf("Image/" + icon), nullptr,
                                TapCallback(this, &HeadSheet::menuBtnCallback));
  item->setContentSize(kPortrait);
  return menu_->add(item, {90 + 105 * (index % kColumns), -filled - rowHeight * (index / kColumns) - below}, 1, id);
}

void HeadSheet::finish() {
  const float height = std::max(filled + kTopMargin, kView.height);
  setContentSize({kView.width, height});
  sheet->setY(height - kTopMargin);
  scrollToStart();
}

void HeadSheet::mark(Node* portrait, Vec offCentre) {
  if (marker_) marker_->removeFromParent();
  marker_ = picture(portrait, "d473.png", portrait->contentSize().centre() + offCentre);
}

}  // namespace lord
