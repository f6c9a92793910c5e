#pragma once

#include "engine/sprite.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/hud_controls.h"
#include "ui/kit/with_files.h"

// What the scenes outside the city have in common.

struct MapPicture {
  std::string full, small;  // the two sheets, as "x.plist"; without a small one the full one is taken as present
  std::string frame;        // the picture's name in both
  Size size;                // either is stretched to it
  bool mayAsk = false;      // off Wi-Fi the player is asked about the download, unless he has ticked that away
};

// A map's picture, placed by its lower left corner. While the full sheet is not on the device it shows the small one,
// which the caller has checked, fetches the full one on Wi-Fi or with the player's leave, and swaps it in.
//
//   map->addChild(make<MapBackground>(MapPicture{"Image/x.plist", "Image/x2.plist", "x.png", {1920, 1280}}));
class MapBackground : public Sprite, public OnOk {
 public:
  explicit MapBackground(MapPicture picture);

  bool hiResLoaded() const { return hiResLoaded_; }

  void downloadChoose(float);
  void onOk(bool) override;  // starts the download
  void downloadListener(float);

 private:
  bool fullIsThere() const;
  void show(const std::string& sheet);

  MapPicture picture_;
  Sheets sheets_;
  bool hiResLoaded_ = false;
};

struct MapSceneParts {
  static constexpr int kChatTag = 30, kChatZ = 48;

  int hudZ = 2, hudTag = HudControls::kTag;
  bool inCity = false;
};

// Adds the HUD, the watch on the link and the chat strip. Returns the HUD.
HudControls* addMapSceneParts(Scene* scene, const MapSceneParts& parts = {});
void addLinkWatchAndChat(Scene* scene);  // for a scene with a bar of its own
