/*
 * Shows a map with a small local picture and checks when the large one is downloaded and swapped
 * in. The fixture supplies the small sheet on disk, the full one on the first mirror and a phone
 * that reports no Wi-Fi. Each test then changes the connection or lets the map ask the player.
 */
#include "mirrors.h"
#include "state/store/device.h"
#include "ui/kit/map_scene.h"
#include "ui/resources/optional_download_dialog.h"

namespace {

struct MapPictures : WithMirrors {
  MapPictures() {
    files::write("small.plist", sheet(20));
    // PNG data sits under the texture's name, so loading depends on the content and not on the
    // ending.
    files::write("small.pvr.ccz", png(20, 20));
    web.answer("/one/full.plist", {sheet(80)}).answer("/one/full.pvr.ccz", {png(80, 80)});
    r.java().answer("isInWifiStaus", false);
  }
  static std::string sheet(int side) {
    return strf(R"(<plist><dict><key>frames</key><dict><key>map.png</key><dict>
        <key>frame</key><string>{{0,0},{%d,%d}}</string><key>offset</key><string>{0,0}</string>
        <key>sourceSize</key><string>{%d,%d}</string></dict></dict>
        <key>metadata</key><dict><key>format</key><integer>2</integer></dict></dict></plist>)",
                side, side, side, side);
  }
  MapBackground* show(bool mayAsk = false) {
    auto* map = make<MapBackground>(MapPicture{"full.plist", "small.plist", "map.png", {1000, 600}, mayAsk});
    r.show(map);
    return map;
  }
};

TEST_F(MapPictures, OnWifiTheFullOneIsSwappedInAtTheSameSize) {
  r.java().answer("isInWifiStaus", true);
  MapBackground* map = show();
  EXPECT_EQ(map->width(), 20);
  // The map stretches whatever it has to 1000 x 600: 20 points across by 50, later 80 by 12.5.
  EXPECT_EQ(map->boundingBox(), Rect(0, 0, 1000, 600));
  ASSERT_TRUE(r.until([&] { return map->hiResLoaded(); }));
  EXPECT_EQ(map->width(), 80);
  EXPECT_EQ(map->boundingBox(), Rect(0, 0, 1000, 600));
  EXPECT_EQ(show()->width(), 80);
  // One sheet and one texture; the second map reused them.
  EXPECT_EQ(asked().size(), 2u);
}

TEST_F(MapPictures, OffWifiNothingIsFetchedWithoutThePlayersLeave) {
  // This map may not ask, so it stays on the small picture without a dialog.
  show();
  r.run(3);
  EXPECT_FALSE(r.find<CCDynamicDownloadDialog>());
  MapBackground* map = show(true);
  r.run(2.1);
  EXPECT_TRUE(asked().empty());
  ASSERT_TRUE(r.find<CCDynamicDownloadDialog>());
  r.find<CCDynamicDownloadDialog>()->menuOkCallback(nullptr);
  EXPECT_TRUE(r.until([&] { return map->hiResLoaded(); }));
}

}  // namespace
