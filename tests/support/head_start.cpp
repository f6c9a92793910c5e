#include "support/head_start.h"

#include <filesystem>

#include "platform/threads.h"
#include "support/paths.h"
#include "support/robot.h"

namespace headStart {
namespace {

Stage reached = Stage::None;

std::set<std::string>& wanted() {
  static std::set<std::string> names;
  return names;
}

}  // namespace

void want(const std::string& test) { wanted().insert(test); }

bool isWanted(const std::string& test) { return wanted().contains(test.substr(test.rfind('/') + 1)); }

void take() {
  reached = Stage::UnderWay;
  if (const char* shots = std::getenv("SHOTS")) setenv("SHOTS", std::filesystem::absolute(shots).c_str(), true);
  paths::copyScratch();  // from here on its name leads each copy to its own folder

  static Robot& robot = *new Robot;  // never destroyed, since the copies go on with what it has loaded
  robot.hush();
  robot.logIn();
  for (const std::string& error : robot.takeErrors()) ADD_FAILURE() << "logged: " << error;
  EXPECT_EQ(threads::alive(), 0) << "workers, which no copy has";
  reached = Stage::Taken;
}

void begin() {
  if (reached == Stage::Taken) paths::copyScratch();
}

Stage stage() { return reached; }

}  // namespace headStart
