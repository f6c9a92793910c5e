/*
 * Builds a menu of choices and keeps at most one of them pressed, passing a tap on a known id to
 * the subclass.
 */
#include "generals/old_handbook/choice_view.h"

namespace generals {

MenuItem* HandbookChoiceView::addChoice(Looks looks, Vec at, int id) {
  if (!menu_) {
    menu_ = addMenuTo<MyMenu>(m_pContentNode, 50);
    firstId_ = id;
  }
  MenuItem* item = button(menu_, {.looks = looks, .at = at, .tag = id}, getHandler());
  items_.emplace(id, item);
  return item;
}

void HandbookChoiceView::OnClick(int id) {
  // Released before the lookup, so an unknown id leaves nothing pressed.
  if (selected_) std::exchange(selected_, nullptr)->unselected();
  const auto found = items_.find(id);
  if (found == items_.end()) return;
  selected_ = found->second;
  selected_->selected();
  onChosen(id);
}

}  // namespace generals
