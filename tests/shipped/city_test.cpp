// The library as it ships, which shows nothing but its natives: a real Java machine runs it, and the test sees and
// touches what a player does. It knows no stand-ins, so the practice game's are handed to it as art.
#include <GLES2/gl2.h>

#include <filesystem>
#include <fstream>

#include "engine/files.h"
#include "engine/image_formats.h"
#include "engine/painter.h"
#include "evening/evening.h"
#include "host/window/surface.h"
#include "platform/settings.h"
#include "support/real_java.h"

namespace {

constexpr Size kScreen{400, 240};
constexpr char kCityRequestsSeen[] = "seen 71";

using Picture = std::vector<u8>;

Picture shownNow() {
  Picture picture(size_t(kScreen.width * kScreen.height) * 4);
  glReadPixels(0, 0, kScreen.width, kScreen.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.data());
  return picture;
}

// The share of channels that are about the same.
double likeness(const Picture& a, const Picture& b) {
  constexpr int kNoticeable = 16;
  size_t alike = 0;
  for (size_t i = 0; i < a.size(); ++i) alike += std::abs(a[i] - b[i]) < kNoticeable;
  return double(alike) / a.size();
}

// Writes pictures as the game finds them: those with a folder as files, the others as frames of a sheet.
class Art {
 public:
  explicit Art(std::string folder) : folder_(std::move(folder)) {}

  void add(const std::string& name, Texture& texture) {
    Pixels pixels = make<SpriteFrame>(&texture)->pixels();
    if (name.find('/') == name.npos) return void(frames_.emplace(pixels.height, std::pair(name, std::move(pixels))));
    files::makeFolders(folder_ + name.substr(0, name.rfind('/')));
    savePng(pixels, folder_ + name);
  }

  void writeSheet(const std::string& name) {
    constexpr int kSide = 2048;
    Pixels sheet(kSide, kSide);
    int x = 0, y = 0, shelfHeight = 0;
    std::string rows;
    for (auto& [height, frame] : frames_) {
      const auto& [key, pixels] = frame;
      if (x + pixels.width > kSide) x = 0, y += std::exchange(shelfHeight, 0);
      ASSERT_LE(y + height, kSide);
      for (int row = 0; row < height; ++row) std::memcpy(sheet.at(x, y + row), pixels.at(0, row), pixels.width * 4);
      rows += strf("<key>%s</key><dict><key>frame</key><string>{{%d,%d},{%d,%d}}</string></dict>", key.c_str(), x, y,
                   pixels.width, height);
      shelfHeight = std::max(shelfHeight, height);
      x += pixels.width;
    }
    files::write(folder_ + name + ".plist", "<plist><dict><key>frames</key><dict>" + rows +
                                                "</dict><key>metadata</key><dict><key>format</key><integer>2</integer>"
                                                "</dict></dict></plist>");
    savePng(sheet, folder_ + name + ".png");
  }

 private:
  const std::string folder_;
  std::multimap<int, std::pair<std::string, Pixels>, std::greater<>> frames_;  // by height, so that shelves are full
};

struct Way {
  std::vector<Vec> taps;
  Picture city;
};

// Goes into the city in the practice game, and leaves the art of the way in `folder`.
Way exploreTheWay(PracticeServer& server, const std::string& folder) {
  Evening evening(server, kScreen);
  std::map<std::string, Ref<Texture>> seen;
  painter().onBatch = [&](Texture* texture, std::span<Painter::Vertex>) {
    if (texture && texture->isStandIn()) seen[texture->name()] = texture;
  };
  const auto arrives = [&] {
    if (!runningSceneIs("StartLogo")) director().draw();  // which has many large pictures, and nothing to tap
    return evening.player.advance(Stage::City);
  };
  EXPECT_TRUE(evening.r.until(arrives, 120));
  for (int frame = 0; frame < 60; ++frame) evening.r.frame(), director().draw();
  painter().onBatch = nullptr;
  Surface surface(kScreen, false);
  director().draw();
  const Picture city = shownNow();

  Art art(folder);
  for (auto& [name, texture] : seen) art.add(name, *texture);
  art.writeSheet("UI/b");
  return {evening.player.tapped, city};
}

// The sample world, with the settings as they are now.
std::string package() {
  const std::string folder = paths::scratch() + "package/";
  files::makeFolders(folder);
  for (const auto& entry : std::filesystem::directory_iterator(paths::world())) {
    if (entry.path().filename() != "settings.ini")
      std::filesystem::create_symlink(entry.path(), folder + entry.path().filename().string());
  }
  std::ifstream original(paths::world() + "settings.ini");
  std::ofstream changed(folder + "settings.ini");
  std::string section;
  for (std::string line; std::getline(original, line);) {
    if (line.starts_with('[')) section = line.substr(1, line.find(']') - 1) + ".";
    const std::string name = line.substr(0, line.find_last_not_of(" =", line.find('=')) + 1);
    const bool isValue = !line.starts_with('#') && line.find('=') != line.npos;
    changed << (isValue ? name + " = " + settings::text(section + name) : line) << "\n";
  }
  return folder;
}

bool frame() {
  const bool runs = realJava::call("frame") == "true";
  glFinish();
  return runs;
}

}  // namespace

TEST(Shipped, ShowsTheCityAndBringsItBackOnANewSurface) {
#ifdef __arm__
  GTEST_SKIP() << "the Java machine is the desktop's";
#endif
  PracticeServer server(paths::build());
  server.order("veterans");
  const std::string storage = paths::scratch() + "phone/";
  const Way way = exploreTheWay(server, storage);
  const std::string requestsBefore = server.order(kCityRequestsSeen);

  std::optional<Surface> surface(std::in_place, kScreen, false);
  ASSERT_NO_FATAL_FAILURE(realJava::launch(paths::build() + "../release/shipped/libkingdoms.so"));
  realJava::call("setStored", storage);
  const std::string packageFolder = package();
  realJava::call("start", packageFolder);

  // He taps the same places in turn, until they have led on.
  constexpr int kFramesBetweenTaps = 60;
  for (int frames = 0; server.order(kCityRequestsSeen) == requestsBefore; ++frames) {
    ASSERT_TRUE(frame());
    if (frames % kFramesBetweenTaps != 0) continue;
    const Vec at = way.taps[frames / kFramesBetweenTaps % way.taps.size()];
    realJava::call("tap", strf("%g %g", at.x, at.y));
  }
  constexpr double kSameScene = 0.7;  // words are missing in the art; other scenes reach 0.45
  while (likeness(shownNow(), way.city) < kSameScene) ASSERT_TRUE(frame());

  realJava::call("pause");
  frame();
  const Picture city = shownNow();
  surface.reset();
  EXPECT_TRUE(frame());
  surface.emplace(kScreen, false);
  realJava::call("start", packageFolder);
  frame();
  EXPECT_EQ(shownNow(), city);
}
