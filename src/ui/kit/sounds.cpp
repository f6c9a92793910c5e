#include "ui/kit/sounds.h"

#include "state/store/device.h"

std::string soundFile(const char* name) { return DeviceStore::game_resource_root_path + name; }

void playSceneMusic(const char* name) {
  const std::string music = soundFile(name);
  audio::stopMusic();
  audio::preloadMusic(music);
  audio::playMusic(music, true);
}
