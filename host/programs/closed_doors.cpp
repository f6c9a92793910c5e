// Prints the windows and scenes that a button or a tab leads to and that nobody has registered, a name a line.

#include "ui/dialog/tabs.h"
#include "ui/kit/catalogue.h"
#include "ui/kit/door_names.h"

int main() {
  constexpr int kMenuIds = 100;
  std::set<std::string_view> names = catalogue::wanted();
  for (int menuId = 1; menuId < kMenuIds; ++menuId) {
    if (const char* name = windowOfMenuId(menuId)) names.insert(name);
  }
  const size_t all = names.size();
  std::erase_if(names, catalogue::find);
  for (std::string_view name : names) std::puts(std::string(name).c_str());
  std::fprintf(stderr, "%zu of %zu doors are closed\n", names.size(), all);
}
