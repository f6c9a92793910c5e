// Files, XML, scripts and sounds: what the engine reads from outside.
#include "engine/files.h"

#include <SDL_audio.h>

#include "engine/audio.h"
#include "engine/sax.h"
#include "engine/script.h"
#include "support/robot.h"

namespace {

struct Transcript : SaxHandler {
  void startElement(const char* name, const char** attributes) override {
    told += strf("<%s", name);
    for (; *attributes; attributes += 2) told += strf(" %s=%s", attributes[0], attributes[1]);
  }
  void endElement(const char*) override { told += ">"; }
  void text(std::string_view piece) override { told += piece; }
  std::string told;
};

}  // namespace

TEST(Files, TheStorageComesFirstUnlessThePackageIsAskedFor) {
  Robot r;
  files::write("settings.ini", "stored");
  EXPECT_EQ(files::read("settings.ini"), "stored");
  EXPECT_NE(files::read("settings.ini", files::Order::PackageFirst), "stored");
  EXPECT_TRUE(files::inPackage("settings.ini"));
}

TEST(Files, APathThatLeavesTheStorageIsRefused) {
  Robot r;
  files::write(r.storage() + "../secret", "x");
  EXPECT_FALSE(files::read("a/../../secret"));
  EXPECT_FALSE(files::write("../planted", "x"));
  EXPECT_TRUE(files::write("a/b/../kept", "x"));
}

TEST(Sax, TellsWhatCameBeforeAnErrorAndLetsTheLastOfTwoAttributesWin) {
  const struct {
    const char *xml, *told;
    bool wellFormed;
  } kCases[] = {
      {R"(<a x="1" x="2"/>)", "<a x=2>", true},
      {R"(<r>t<b/><a x='>' y="1" x="2">u</a><c/></r>)", "<rt<b><a y=1 x=2u><c>>", true},
      {"<r><a/><b></r>", "<r<a><b", false},
      {R"(<!DOCTYPE r [<!ENTITY e SYSTEM "/etc/passwd">]><r>&e;</r>)", "", false},
  };
  for (auto [xml, told, wellFormed] : kCases) {
    Transcript transcript;
    EXPECT_EQ(transcript.parse(xml), wellFormed) << xml;
    EXPECT_EQ(transcript.told, told);
  }
}

TEST(Script, RequiresFromTheStorageSurvivesErrorsAndStartsNoPrograms) {
  Robot r;
  files::write("lib/greet.lua", "return 'hello '");
  Script script;
  ASSERT_TRUE(script.run("function greet(name) return require('lib/greet') .. name end", "test"));
  EXPECT_EQ(script.call("greet", {"Liu"}), "hello Liu");
  EXPECT_FALSE(script.call("greet"));
  for (const char* forbidden : {"os.execute('true')", "io.popen('true')", "package.loadlib('c', 'x')", "\033Lua"}) {
    EXPECT_FALSE(script.run(forbidden, "test")) << forbidden;
  }
  EXPECT_TRUE(r.logged("script greet"));
}

TEST(Script, ReadsFilesButChangesNoneAndLoadsNoCompiledChunk) {
  Robot r;
  Script script;
  files::write("kept.lua", "return 7");
  ASSERT_TRUE(script.run("kept, compiled = '" + r.storage() + "kept.lua', '" + r.storage() + R"(compiled.lua'
    function dump() return string.dump(function() end) end
    function once(text) return function() local piece = text; text = nil; return piece end end)",
                         "test"));
  files::write("compiled.lua", script.call("dump").value());

  for (const char* attempt : {"io.open(kept, 'w')", "io.open(kept, 'r+')", "io.open(kept, 'ab')", "io.output(kept)",
                              "os.remove(kept)", "os.rename(kept, kept .. '2')", "os.tmpname()", "loadstring(dump())",
                              "load(once(dump()))", "loadfile(compiled)", "dofile(compiled) or true"}) {
    EXPECT_FALSE(script.run(strf("assert(%s)", attempt), "test")) << attempt;
  }
  for (const char* allowed : {"loadstring(io.open(kept):read('*a'))()", "io.open(kept, 'rb'):close() and 7",
                              "load(once('return 7'))()", "loadfile(kept)()", "dofile(kept)"}) {
    EXPECT_TRUE(script.run(strf("assert((%s) == 7)", allowed), "test")) << allowed;
  }
}

TEST(Audio, PlaysARealEffectAndOnlyLogsABrokenOne) {
  Robot r;
  using namespace std::string_literals;
  files::write("tick.wav",
               "RIFF\x24\x10\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0data\0\x10\0\0"s +
                   std::string(4096, '\x80'));
  files::write("broken.mp3", "no sound");
  EXPECT_NE(audio::playEffect("tick.wav"), 0u);
  audio::pause();
  EXPECT_EQ(SDL_GetAudioDeviceStatus(2), SDL_AUDIO_PAUSED);
  audio::resume();
  EXPECT_EQ(SDL_GetAudioDeviceStatus(2), SDL_AUDIO_PLAYING);
  audio::unloadEffect("tick.wav");
  EXPECT_EQ(audio::playEffect("broken.mp3"), 0u);
  audio::playMusic("broken.mp3", true);
  EXPECT_TRUE(r.logged("broken.mp3"));
  audio::end();
}
