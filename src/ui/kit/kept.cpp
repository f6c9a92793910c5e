#include "ui/kit/kept.h"

#include "engine/quick_taps.h"
#include "platform/clock.h"

constexpr float kSamePlace = 0.01f;

float scrolled(const ScrollView& view) {
  return view.direction() == ScrollView::kHorizontal ? -view.contentOffset().x
                                                     : view.contentOffset().y - view.minContainerOffset().y;
}

void scrollTo(ScrollView& view, float distance) {
  Vec offset = view.contentOffset();
  if (view.direction() == ScrollView::kHorizontal) {
    offset.x = -distance;
  } else {
    offset.y = view.minContainerOffset().y + distance;
  }
  offset = view.restingOffset(offset);
  // To set it where it stands already would stop what he has flung.
  if ((offset - view.contentOffset()).length() > kSamePlace) view.setContentOffset(offset);
}

float followed(const ScrollView& view, float distance, const std::vector<u64>& former, const std::vector<u64>& now,
               const std::function<float(int row)>& at) {
  if (distance <= 0) return 0;
  const float length = view.direction() == ScrollView::kHorizontal ? view.viewSize().width : view.viewSize().height;
  std::vector<float> shifts;
  for (int was = 0; was < std::ssize(former); ++was) {
    if (at(was) < distance || at(was) > distance + length) continue;
    Choice row;
    row.set(former[was]);
    if (const int is = row.among(now, {}, was); is != Choice::kNone) shifts.push_back(at(is) - at(was));
  }
  if (shifts.empty()) return distance;
  // A single one may have moved far, as a general who has become stronger.
  const auto middle = shifts.begin() + shifts.size() / 2;
  std::nth_element(shifts.begin(), middle, shifts.end());
  return distance + *middle;
}

KeptPlace::KeptPlace(ScrollView* view) : view_(view), place_(view ? scrolled(*view) : 0) {}

KeptPlace::~KeptPlace() {
  if (view_) scrollTo(*view_, place_);
}

void MovingRows::put(size_t row, u64 id) {
  if (rows_.size() <= row) rows_.resize(row + 1);
  auto& [shown, former] = rows_[row];
  if (shown == id) return;
  std::erase_if(former, [](const auto& each) { return each.first < quickTaps::aimedAt() - quickTaps::kRest; });
  former.emplace_back(clocks::steady(), shown);
  if (id == 0 || shown == 0) former.clear();
  shown = id;
}

bool MovingRows::rests(u64 id) const {
  return std::any_of(rows_.begin(), rows_.end(), [id, now = clocks::steady()](const Row& row) {
    return row.id == id && !row.former.empty() && now < row.former.back().first + quickTaps::kRest;
  });
}

u64 MovingRows::meant(u64 id) const {
  const auto place = std::ranges::find(rows_, id, &Row::id);
  if (place == rows_.end()) return id;
  const auto aimedAt = std::ranges::find_if(
      place->former, [](double until) { return until > quickTaps::aimedAt(); }, &std::pair<double, u64>::first);
  if (aimedAt == place->former.end()) return id;
  return std::ranges::count(rows_, aimedAt->second, &Row::id) ? aimedAt->second : 0;
}
