#pragma once

#include "engine/audio.h"

// Sounds by their name below the resource root, such as "Sound/fuben.mp3".

std::string soundFile(const char* name);
// Ends what plays and loops this one. Call it in `onEnter`, so that it is back after a battle.
void playSceneMusic(const char* name);

// A member for an effect that is loaded for as long as its screen lives.
class ScreenSound {
 public:
  explicit ScreenSound(const char* name) : file_(soundFile(name)) {}
  ScreenSound(const ScreenSound&) = delete;
  ~ScreenSound() { audio::unloadEffect(file_); }

  void preload() const { audio::preloadEffect(file_); }
  void play() const { audio::playEffect(file_); }

 private:
  std::string file_;
};
