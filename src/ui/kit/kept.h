#pragma once

#include "engine/scroll_view.h"

// Whenever news come, a list is built anew under the player's finger. What he has chosen stays chosen, by what it is
// and not by its row, and he goes on seeing what he saw. `list` in kit/list.h does so by itself; these are for screens
// that make their own rows.

// What is chosen in a list, by an id that only equal things share.
class Choice {
 public:
  static constexpr int kNone = -1;

  explicit Choice(bool first = true) : first_(first) {}  // whether the first row is chosen at the start

  void set(u64 id) { id_ = id, first_ = false; }  // as he taps it
  void drop() { set(kNothing); }                  // nothing is chosen until he taps
  void restart() { first_ = true; }               // other rows follow: a page is turned, a search begins
  bool is(u64 id) const { return !first_ && id_ == id; }

  // In which row it stands now: among(members, &Member::playerId). The first one at the start, kNone if it has gone,
  // and of equal things the nearest to a row.
  template <class Rows, class IdOf = std::identity>
  int among(const Rows& rows, IdOf idOf = {}, int near = 0) const {
    int found = kNone, row = 0;
    for (const auto& each : rows) {
      if (first_) return 0;
      if (u64(std::invoke(idOf, each)) == id_ && (found == kNone || std::abs(row - near) < std::abs(found - near)))
        found = row;
      ++row;
    }
    return found;
  }

  // On which page it stands now, or the page that is shown.
  template <class Rows, class IdOf = std::identity>
  int pageAmong(const Rows& rows, int perPage, int shown, IdOf idOf = {}) const {
    const int row = first_ ? kNone : among(rows, idOf);
    return row == kNone ? shown : row / perPage;
  }

 private:
  static constexpr u64 kNothing = std::numeric_limits<u64>::max();

  u64 id_ = kNothing;
  bool first_;
};

// How far the player has scrolled away from the first row.
float scrolled(const ScrollView& view);
void scrollTo(ScrollView& view, float distance);

// To where a list has to be scrolled so that what was in sight stays where it was, though others have come or gone
// before it. `at` tells how far from the start the middle of a row stands. Who was at the start stays there.
float followed(const ScrollView& view, float distance, const std::vector<u64>& former, const std::vector<u64>& now,
               const std::function<float(int row)>& at);

// Made before the rows are: at the end of the block the view stands as far from the first row as it did.
class KeptPlace {
 public:
  explicit KeptPlace(ScrollView* view);
  ~KeptPlace();
  KeptPlace(const KeptPlace&) = delete;

 private:
  Weak<ScrollView> view_;
  float place_;
};

// Places through which a list moves, each with a button of its own. A tap right after a change was meant for what stood
// there before, so whatever has just moved into another's place rests for half a second.
class MovingRows {
 public:
  void put(size_t row, u64 id);  // 0 for an empty one
  bool rests(u64 id) const;
  // For taps that may go wrong without harm, so that a busy list isn't dead half of the time: whoever stood in the
  // place of `id` when he took aim; 0 if that one has gone.
  u64 meant(u64 id) const;
  void clear() { rows_.clear(); }  // the player himself has turned the page

 private:
  struct Row {
    u64 id = 0;
    std::vector<std::pair<double, u64>> former;  // who stood there, and until when
  };
  std::vector<Row> rows_;
};
