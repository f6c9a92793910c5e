#pragma once

#include "engine/layer.h"
#include "state/window_statics.h"
#include "ui/kit/with_files.h"

namespace city {

// The player's home screen: the map of his city under the HUD and the chat line. Other features go there by name,
// `go(kCityScene)`; the parameter "dialog" is given to `setToOpenDialog`.
class CCMainCtiyScene : public Scene, public CitySceneStatics {
 public:
  static constexpr int kChatTag = 30, kMedalTab = 17;

  CCMainCtiyScene();

  void setToOpenDialog(int id) { to_open_dialog = id; }  // on entering; only kMedalTab opens anything
  void onEnter() override;
  void onEntranceFinished() override;

  int to_open_dialog = -1;

 private:
  Sheets sheets_;
};

}  // namespace city
