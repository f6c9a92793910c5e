// Whoever connects another server has ./play, settings.ini and docs/connecting.md.
#include <netinet/in.h>
#include <sys/socket.h>
#include <csignal>

#include <filesystem>

#include "engine/files.h"
#include "evening.h"
#include "host/packer/packer.h"
#include "platform/settings.h"

namespace {

namespace fs = std::filesystem;

// The class in Java's notation, then "String getSubStr(String, int, int)".
std::pair<std::string, std::string> declarationOf(const java::Call& call) {
  static const std::map<char, std::string> kTypes{{'V', "void"}, {'L', "String"}, {'Z', "boolean"},
                                                  {'I', "int"},  {'J', "long"},   {'F', "float"}};
  const std::string& signature = call.signature;
  std::string parameters, className = call.classPath;
  size_t at = 1;
  for (; signature[at] != ')'; at = signature[at] == 'L' ? signature.find(';', at) + 1 : at + 1) {
    parameters += (parameters.empty() ? "" : ", ") + kTypes.at(signature[at]);
  }
  std::replace(className.begin(), className.end(), '/', '.');
  return {className, kTypes.at(signature[at + 1]) + " " + call.method + "(" + parameters + ")"};
}

TEST(ConnectingPage, DeclaresTheJavaMethodsOfAFirstEvening) {
  PracticeServer server{paths::build()};
  Evening e(server);
  ASSERT_TRUE(e.reaches(Stage::City));
  ASSERT_TRUE(e.reaches(Stage::Battle));
  const std::string page = files::read(paths::source() + "docs/connecting.md").value_or("");
  std::set<std::pair<std::string, std::string>> missing;
  for (const java::Call& call : e.r.java().calls()) {
    const auto declaration = declarationOf(call);
    const size_t begin = page.find("\n// " + declaration.first + "\n");
    const std::string methods = begin == page.npos ? "" : page.substr(begin, page.find("\n\n", begin) - begin);
    if (methods.find("\n" + declaration.second) == methods.npos) missing.insert(declaration);
  }
  EXPECT_EQ(missing, (std::set<std::pair<std::string, std::string>>{}));
}

#ifndef __arm__  // there a copied program would lack its emulator

// The game and its practice server as somebody else has them, with keys of his own.
struct Elsewhere : testing::Test {
  const std::string root = paths::scratch() + "elsewhere/";
  std::string settingsText = files::read(paths::source() + "settings.ini").value();

  void SetUp() override {
    fs::create_directories(root + "bin");
    for (const char* program : {"bin/desktop", "bin/practice_server"}) {
      fs::copy_file(paths::build() + program, root + program);
    }
    edit("cipher.key", "Another key of thirty-two bytes.");
    edit("link.signing_constant", "another-signing-const-3");
    settings::load(settingsText);
    packer::packFolder(paths::source() + "sample", root + "world");
  }

  void edit(const std::string& name, const std::string& value) {
    const size_t dot = name.find('.');
    const std::string start = "\n" + name.substr(dot + 1) + " = ";
    const size_t at = settingsText.find(start, settingsText.find("[" + name.substr(0, dot) + "]")) + start.size();
    settingsText.replace(at, settingsText.find('\n', at) - at, value);
    files::write(root + "world/settings.ini", settingsText);
  }

  // What the terminal says, until it has said `awaited` or the game has ended. A game that goes on trying gives up by
  // itself, and one that hangs is ended by the time that it has computed, which a full machine does not use up.
  std::string play(const std::string& options, const std::string& awaited) {
    const std::string command = strf(
        "ulimit -t 60; '%sbin/desktop' --until city --size 800x480 --storage '%sphone' %s 2>&1 & "
        "echo $! >'%sgame'; wait $!; "
        "echo ended with $?",
        root.c_str(), paths::scratch().c_str(), options.c_str(), root.c_str());
    std::FILE* terminal = popen(command.c_str(), "r");
    std::string said;
    for (char line[500]; said.find(awaited) == said.npos && std::fgets(line, sizeof line, terminal);) said += line;
    if (said.find("ended with") == said.npos) kill(std::stoi(files::read(root + "game").value()), SIGKILL);
    pclose(terminal);
    return said;
  }
  void expectToSay(const std::string& options, const std::string& awaited) {
    const std::string said = play(options, awaited);
    EXPECT_NE(said.find(awaited), said.npos) << said;
  }
};

std::string at(int port) { return "--server 127.0.0.1:" + std::to_string(port); }

TEST_F(Elsewhere, AGuestPlaysThroughTheListOfServersOrBySettingsAlone) {
  PracticeServer server(root);
  expectToSay(at(server.gamePort()), "ended with 0");
  server.directGame();
  edit("web.accountHost", settings::text("web.accountHost"));
  expectToSay("--online --debug", "ended with 0");
  EXPECT_NE(files::read(paths::scratch() + "phone/play.log").value_or("").find("SEND"), std::string::npos);
  EXPECT_EQ(server.order("seen 64"), "2");
  EXPECT_EQ(server.order("seen 67"), "1") << "he has not come back to his lord";
}

TEST_F(Elsewhere, TheTerminalSaysWhyNobodyGetsIn) {
  const std::string wrongKeys = "closed the link during the login: check link.signing_constant and cipher.key";
  edit("link.retry_wait", "0.1");
  PracticeServer server(root), stranger(paths::build());
  expectToSay(at(stranger.gamePort()), wrongKeys);
  edit("link.signing_constant", "wrong");
  expectToSay(at(server.gamePort()), wrongKeys);
  server.stop();
  expectToSay(at(server.gamePort()), "can't be reached: Connection refused");
  edit("web.accountHost", "http://127.0.0.1:1");
  expectToSay("--online", "web.accountHost gave no list of servers");

  Socket silent;
  ASSERT_EQ(listen(silent.fd(), 9), 0);
  sockaddr_in address{};
  socklen_t size = sizeof address;
  getsockname(silent.fd(), reinterpret_cast<sockaddr*>(&address), &size);
  edit("login.answer_wait", "1");
  expectToSay(at(ntohs(address.sin_port)), "gave no answer to the login in 1 s");
}

#endif

}  // namespace
