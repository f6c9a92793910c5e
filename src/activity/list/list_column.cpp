#include "activity/list/list_column.h"

#include "activity/list/list_window.h"
#include "ui/kit/kept.h"
#include "ui/kit/list.h"

namespace activity {
namespace {

constexpr Size kView{155, 386};
constexpr float kPitch = 64, kWidestTitle = 125;

}  // namespace

activityListScroll::activityListScroll(allActivityDialog* dialog)
    : CCScrollViewFix(kView), dialog_(dialog), menu_(listMenu(container())) {
  setDirection(kVertical);
}

void activityListScroll::updateListScroll(const std::map<i32, std::string>& titles) {
  const KeptPlace place(this);
  menu_->removeAllChildren();
  float top = std::max(kView.height, kPitch * titles.size());
  setContentSize({kView.width, top});
  for (const auto& [type, title] : titles) {
    const bool isKey = type == kFestivalPage || type == kTotalRecharge;
    MenuItem* item = button(menu_, {"c273", isKey ? gameText(title) : title, {90, top}, type, 21, kCream, 0, {-5, 0}},
                            {this, &activityListScroll::buttonCallback});
    item->setAnchor(kTop);
    if (Label* name = captionOf(item); name && name->width() > kWidestTitle)
      name->setScale(kWidestTitle / name->width());
    top -= kPitch;
  }
}

void activityListScroll::buttonCallback(Object* sender) { dialog_->choose(static_cast<Node*>(sender)->tag()); }

}  // namespace activity
