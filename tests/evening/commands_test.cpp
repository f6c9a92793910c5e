// What the commands at the project's root say before they do anything.
#include <filesystem>

#include "engine/files.h"
#include "platform/log.h"
#include "support/paths.h"

namespace {

struct Case {
  std::string command, says;
  int code;
};

void expectAll(const std::string& before, std::initializer_list<Case> cases) {
  for (const Case& c : cases) {
    std::FILE* terminal = popen((before + c.command + " 2>&1; echo ended with $?").c_str(), "r");
    std::string said;
    for (char line[500]; std::fgets(line, sizeof line, terminal);) said += line;
    pclose(terminal);
    EXPECT_NE(said.find(c.says), said.npos) << c.command << ": " << said;
    EXPECT_TRUE(said.ends_with(strf("ended with %d\n", c.code))) << c.command << ": " << said;
  }
}

}  // namespace

TEST(Commands, AnswerBeforeTheyBuild) {
  const std::string tools = paths::scratch() + "tools/";
  for (const char* tool : {"dpkg-query", "apt-get", "sudo", "cmake", "ninja"}) {
    files::write(tools + tool, "#!/bin/sh\nexit 9");
    std::filesystem::permissions(tools + tool, std::filesystem::perms::owner_all);
  }
  expectAll("cd '" + paths::source() + "' && PATH='" + tools + "':$PATH ./",
            {{"play --help", "--storage FOLDER", 0},
             {"play --veteran --help", "--storage FOLDER", 0},
             {"play --verteran", "The nearest is --veteran", 2},
             {"play veteran", "The nearest is --veteran", 2},
             {"test --help", "./test city -k", 0},
             {"test evenings", "There is no evenings in tests/. The nearest is evening", 2},
             {"test --bild", "The nearest is --build", 2}});
}

TEST(DesktopProgram, NamesWhatItCannotDo) {
  expectAll("cd '" + paths::scratch() + "' && env -u DISPLAY -u WAYLAND_DISPLAY '" + paths::build() + "bin/desktop' ",
            {{"--size 1280", "Not understood: --size 1280", 2},
             {"--server 127.0.0.1", "Not understood: --server 127.0.0.1", 2},
             {"--shot nowhere/x.png", "There is no folder", 2},
             {"--online --veteran", "Only the practice server has a veteran", 2},
             {"--veteran", "There is no display", 1},
             {"--online", "There is no display", 1}});
}
