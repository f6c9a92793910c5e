#include "ui/kit/list.h"

#include "ui/widgets/builders.h"
#include "ui/widgets/menus.h"

namespace {

constexpr int kMarkZ = 10;

// With the same margin after the last line as before the first.
float lengthOf(int count, int perLine, float first, float step) {
  int lines = (count + perLine - 1) / perLine;
  return lines <= 0 ? 0 : std::max(lines * step, 2 * first + (lines - 1) * step);
}

// How far a stretch must move to lie within 0 to `room`.
float shiftIntoView(float low, float high, float room) { return high > room ? room - high : std::max(-low, 0.f); }

}  // namespace

Vec Grid::at(int index, int direction) const {
  int line = index / std::max(cols, 1), place = index % std::max(cols, 1);
  if (direction == ScrollView::kHorizontal) std::swap(line, place);
  return {x0 + place * dx, -y0 - line * dy};
}

float Grid::height(int count) const { return std::max(least, lengthOf(count, std::max(cols, 1), y0, dy)); }
float Grid::width(int count) const { return std::max(least, lengthOf(count, std::max(cols, 1), x0, dx)); }

ListView::ListView(List spec) : CCScrollViewFix(spec.view), spec_(std::move(spec)), choice_(spec_.pickFirst) {
  setDirection(spec_.dir);
  setPosition(spec_.pos);
}

void ListView::reload(int count) {
  count = std::max(count, 0);
  if (!ids_.empty()) {
    formerPlace_ = scrolled(*this);
    formerIds_ = std::exchange(ids_, {});
  }
  // The menu stays: a new one would be asked for touches before a window that lies over the list.
  if (!menu_) menu_ = listMenu(container());
  menu_->removeAllChildren();
  for (Node* old : std::vector(container()->children())) {
    if (old != menu_.get()) old->removeFromParent();
  }
  cells_.clear();

  Size size = viewSize();
  if (direction() == kHorizontal) {
    size.width = std::max(size.width, spec_.grid.width(count));
  } else {
    size.height = std::max(size.height, spec_.grid.height(count));
  }
  setContentSize(size);
  Node* rows = add(make<Node>(), {});
  for (int index = 0; index < count; ++index) addCell(index, *menu_.get(), *rows);
  const auto at = [this](int row) { return placeOf(row); };
  ::scrollTo(*this, spec_.id ? followed(*this, formerPlace_, formerIds_, ids_, at) : formerPlace_);

  const int former = std::exchange(chosen_, kNone);
  const int still = spec_.pickFirst || spec_.id ? choice_.among(ids_, {}, former) : kNone;
  if (still != kNone) {
    pick(still);
  } else if (former != kNone && spec_.nonePicked) {
    spec_.nonePicked();
  }
}

void ListView::restart(int count) {
  ids_.clear();
  formerPlace_ = 0;
  choice_ = Choice(spec_.pickFirst);
  reload(count);
}

// The distance from the start to a cell's middle.
float ListView::placeOf(int index) const {
  const Vec at = spec_.grid.at(index, direction());
  return direction() == kHorizontal ? at.x : -at.y;
}

void ListView::addCell(int index, Menu& menu, Node& rows) {
  ids_.push_back(spec_.id ? spec_.id(index) : index);
  Node* node = spec_.cell(index);
  cells_.emplace_back(node);
  if (!node) return;
  node->setPosition(spec_.grid.at(index, direction()) + Vec{0, contentSize().height});
  auto* item = dynamic_cast<MenuItem*>(node);
  (item ? menu : rows).addChild(node);
  if (!item || !spec_.picked) return;
  auto tap = [this, index, own = item->callback()](Object* sender) {
    pick(index);
    own(sender);
  };
  item->setCallback({this, tap});
}

Node* ListView::cell(int index) const { return index >= 0 && index < count() ? cells_[index].get() : nullptr; }

void ListView::pick(int index) {
  if (!spec_.picked || !cell(index)) return;
  showChosen(false);
  chosen_ = index;
  choice_.set(ids_[index]);
  showChosen(true);
  spec_.picked(index);
}

void ListView::pickNone() {
  showChosen(false);
  choice_.drop();
  if (std::exchange(chosen_, kNone) != kNone && spec_.nonePicked) spec_.nonePicked();
}

void ListView::showChosen(bool chosen) {
  Node* node = cell(chosen_);
  if (!node) return;
  if (auto* item = spec_.disableChosen ? dynamic_cast<MenuItem*>(node) : nullptr) item->setEnabled(!chosen);
  if (!spec_.mark) return;
  node->removeChildByTag(spec_.markTag);
  if (!chosen) return;
  node->add(frameOrEmpty(spec_.mark), node->contentSize().centre(), kMarkZ, spec_.markTag)->setScale(spec_.markScale);
}

void ListView::scrollTo(int index) {
  if (!cell(index)) return;
  Rect box = cell(index)->boundingBox();
  Vec low = box.origin() + contentOffset(), high = low + box.size().corner();
  Vec shift = direction() == kHorizontal ? Vec{shiftIntoView(low.x, high.x, viewSize().width), 0}
                                         : Vec{0, shiftIntoView(low.y, high.y, viewSize().height)};
  setContentOffset(restingOffset(contentOffset() + shift));
}

ListView* list(Node* parent, List spec, int z) {
  int count = spec.count;
  auto* view = make<ListView>(std::move(spec));
  parent->addChild(view, z);
  view->reload(count);
  return view;
}

Menu* listMenu(Node* parent, int z) { return parent->add(make<InScrollView<MyMenu>>(), {}, z); }

int chooseOne(const std::vector<MenuItem*>& row, int was, int now) {
  for (auto [index, enabled] : {std::pair{was, true}, std::pair{now, false}}) {
    if (size_t(index) < row.size() && row[index]) row[index]->setEnabled(enabled);
  }
  return now;
}
