// What the commands at the project's root say before they do anything, and the searches that the pages in docs name.
#include <filesystem>
#include <regex>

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

// The words that put `script` in the place of whatever installs and builds.
std::string withTools(const std::string& script) {
  const std::string tools = paths::scratch() + "tools/";
  for (const char* tool : {"dpkg-query", "apt-get", "sudo", "cmake", "ninja"}) {
    files::write(tools + tool, "#!/bin/sh\n" + script);
    std::filesystem::permissions(tools + tool, std::filesystem::perms::owner_all);
  }
  return "PATH='" + tools + "':$PATH";
}

}  // namespace

TEST(Commands, AnswerBeforeTheyBuild) {
  expectAll("cd '" + paths::source() + "' && " + withTools("exit 9") + " ./",
            {{"play --help", "--storage FOLDER", 0},
             {"play --veteran --help", "--storage FOLDER", 0},
             {"play --verteran", "The nearest is --veteran", 2},
             {"play veteran", "The nearest is --veteran", 2},
             {"play --veteran shot", "The nearest is --shot", 2},
             {"play --size --veteran", "--size needs a value", 2},
             {"play --veteran --until", "--until needs a value", 2},
             {"test --help", "./test city -k", 0},
             {"test evenings", "There is no evenings in tests/. The nearest is evening", 2},
             {"test --bild", "The nearest is --build", 2},
             {"test evening -k", "-k needs a value", 2},
             {"test evening -k ''", "-k needs a value", 2},
             {"test --target", "--target needs a value", 2},
             {"fuzz", "./fuzz screens [folder of tests/]", 0},
             {"fuzz report", "The nearest is reports", 2}});
}

TEST(Commands, RunWhatTheyAreAskedForAndCountWhatWasKilled) {
  const std::string copy = paths::scratch() + "copy/";
  files::write(copy + "tools/build.sh", "build() { :; }\n");
  for (const char* command : {"test", "fuzz"}) std::filesystem::copy(paths::source() + command, copy);
  for (int i = 0; i < 20; ++i) {
    const std::string folder = std::to_string(i), program = copy + "build/checked/bin/test_" + folder;
    files::write(copy + "tests/" + folder + "/some_test.cpp", "TOUR_WINDOWS(");
    files::write(program, "#!/bin/sh\ncase $0 in *5) kill -9 $$ ;; esac\necho \"runs $1\"\necho 1 good, 0 bad\n");
    std::filesystem::permissions(program, std::filesystem::perms::owner_all);
  }
  expectAll("cd '" + copy + "' && bash ", {{"test", "18 passed, 2 failed", 1},
                                           {"test", "runs !(Tour/*)", 1},
                                           {"test --all", "runs *", 1},
                                           {"test 3", "runs *", 0},
                                           {"test 3 -k X --all", "runs X", 0},
                                           {"fuzz screens", "./test 15 -k '*_odd'", 1}});
}

TEST(Commands, SetTheBuildUpAnewInACopiedCheckout) {
  const std::string copy = paths::scratch() + "copy/", folder = copy + "build/release/";
  const std::string build = "cd '" + copy + "' && " + withTools("echo $(basename $0) runs") + " bash -c 'source '" +
                            paths::source() + "'tools/build.sh; install_missing() { :; }; build release'";
  for (const auto& [home, says] : {std::pair{paths::scratch(), "for the first time"}, {copy, "ninja runs"}}) {
    files::write(folder + "build.ninja", "");
    files::write(folder + "CMakeCache.txt", "CMAKE_HOME_DIRECTORY:INTERNAL=" + home + "\n");
    expectAll(build, {{"", says, 0}});
    EXPECT_EQ(files::read(folder + "build.ninja").has_value(), home == copy);
  }
}

TEST(Pages, NameSearchesThatFindSomething) {
  const std::regex search("`(grep [^`]+)`"), messageId("\\bN\\b|<id>");
  for (const char* page : {"docs/a-new-screen.md", "docs/connecting.md"}) {
    const std::string text = files::read(paths::source() + page).value_or("");
    std::sregex_iterator found(text.begin(), text.end(), search);
    EXPECT_NE(found, std::sregex_iterator()) << page;
    for (; found != std::sregex_iterator(); ++found) {
      const std::string command = std::regex_replace((*found)[1].str(), messageId, "2162");
      EXPECT_EQ(std::system(("cd '" + paths::source() + "' && " + command + " >/dev/null").c_str()), 0) << command;
    }
  }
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
