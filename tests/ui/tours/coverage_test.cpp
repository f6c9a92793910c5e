// Each folder's test program tours its own windows, so none of them can tell that a folder has been forgotten.
#include <filesystem>
#include <regex>

#include "engine/files.h"
#include "support/paths.h"
#include "support/window_tour.h"
#include "ui/kit/catalogue.h"

namespace {

void addTouredWindows(const std::string& source, std::set<std::string>& toured) {
  static const std::regex folderOfTour(R"re((?:TOUR_WINDOWS|inFolder)\(\s*"([^"]+)")re");
  static const std::regex exception(R"re(\.except = "([^"]+)")re");
  std::smatch folder, except;
  if (source.find("window_tour.h") == source.npos || !std::regex_search(source, folder, folderOfTour)) return;
  const std::string leftOut = std::regex_search(source, except, exception) ? except.str(1) : "";
  for (const TourStop& stop :
       TourStop::inFolder(folder.str(1), {.except = leftOut.empty() ? nullptr : leftOut.c_str()})) {
    toured.insert(stop.window);
  }
}

TEST(Tours, LeaveNoRegisteredWindowOut) {
  std::set<std::string> toured;
  for (const auto& file : std::filesystem::recursive_directory_iterator(paths::source() + "tests")) {
    if (file.path().string().ends_with("_test.cpp")) addTouredWindows(*files::read(file.path().string()), toured);
  }
  ASSERT_FALSE(catalogue::doors().empty());
  for (const Door* door : catalogue::doors()) {
    EXPECT_TRUE(toured.contains(door->name)) << "no TOUR_WINDOWS reaches " << door->name << " of " << door->file;
  }
}

}  // namespace
