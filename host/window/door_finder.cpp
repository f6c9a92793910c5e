#include "host/window/door_finder.h"

#include "ui/kit/catalogue.h"

namespace {

// How many letters of `wanted` must change for it to be a part of `name`, whatever their case.
size_t distance(std::string_view wanted, std::string_view name) {
  std::vector<size_t> row(name.size() + 1), next = row;
  for (const char letter : wanted) {
    next[0] = row[0] + 1;
    for (size_t i = 1; i < row.size(); ++i) {
      next[i] =
          std::min({row[i] + 1, next[i - 1] + 1, row[i - 1] + (std::tolower(letter) != std::tolower(name[i - 1]))});
    }
    row.swap(next);
  }
  return *std::min_element(row.begin(), row.end());
}

}  // namespace

std::vector<std::string> doorsLike(std::string_view name, size_t most) {
  std::set<std::tuple<size_t, size_t, std::string>> ranked;
  for (const Door* door : catalogue::doors())
    ranked.emplace(distance(name, door->name), std::strlen(door->name), door->name);
  std::vector<std::string> names;
  for (const auto& entry : ranked) {
    if (names.size() < most) names.push_back(std::get<std::string>(entry));
  }
  return names;
}
