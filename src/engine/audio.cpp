#include "engine/audio.h"

#include <SDL_mixer.h>

#include "engine/files.h"
#include "platform/log.h"

namespace audio {
namespace {

constexpr int kChannels = 16;
constexpr SDL_AudioDeviceID kFirstDevice = 2;  // the mixer's, the only one that is opened

struct Mixer {
  struct Channel {
    unsigned id = 0;
    std::shared_ptr<Mix_Chunk> sound;  // so that an effect that is unloaded plays on
  };

  std::optional<bool> opened;
  std::string loadedMusic, playingMusic;
  Mix_Music* music = nullptr;
  bool paused = false;
  float musicVolume = 1, effectsVolume = 1;
  std::map<std::string, std::shared_ptr<Mix_Chunk>, std::less<>> effects;
  std::set<std::string> complainedAbout;
  Channel channels[kChannels];
  unsigned lastId = 0;

  bool isOpen() const { return opened.value_or(false); }

  // The device is opened for the first sound that there is.
  bool open() {
    if (opened) return *opened;
#ifdef __ANDROID__
    // The usual driver falls silent when headphones come or go, unless SDL runs the whole application.
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "openslES");
#endif
    opened = Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) == 0;
    if (!*opened) logInfo("no sound: %s", Mix_GetError());
    if (*opened) Mix_AllocateChannels(kChannels);
    applyVolumes();
    applyPause();
    return *opened;
  }

  void applyPause() const {
    if (isOpen()) SDL_PauseAudioDevice(kFirstDevice, paused);
  }

  void applyVolumes() const {
    if (!isOpen()) return;
    Mix_VolumeMusic(musicVolume * MIX_MAX_VOLUME);
    Mix_Volume(-1, effectsVolume * MIX_MAX_VOLUME);
  }

  template <class Sound>
  Sound* load(std::string_view file, Sound* (*decode)(SDL_RWops*, int)) {
    std::string path = files::fullPath(file);
    if (path.empty() ? files::standIns() : !open()) return nullptr;
    SDL_RWops* stream = path.empty() ? nullptr : SDL_RWFromFile(path.c_str(), "rb");
    if (stream && Uint64(SDL_RWsize(stream)) > files::kLargestFile) SDL_RWclose(std::exchange(stream, nullptr));
    Sound* sound = stream ? decode(stream, true) : nullptr;
    if (!sound && complainedAbout.emplace(file).second) logInfo("%s can't be played", std::string(file).c_str());
    return sound;
  }
};

Mixer& mixer() {
  static auto& mixer = *new Mixer;
  return mixer;
}

float volumeOf(float wanted) { return wanted > 0 ? std::min(wanted, 1.f) : 0; }

}  // namespace

void preloadMusic(std::string_view file) {
  if (mixer().music && (mixer().loadedMusic == file || !mixer().playingMusic.empty())) return;
  stopMusic(true);
  mixer().music = mixer().load(file, Mix_LoadMUS_RW);
  mixer().loadedMusic = file;
}

void playMusic(std::string_view file, bool loop) {
  stopMusic();
  preloadMusic(file);
  mixer().playingMusic = file;
  if (mixer().music) Mix_PlayMusic(mixer().music, loop ? -1 : 1);
}

void stopMusic(bool dropData) {
  mixer().playingMusic.clear();
  if (!mixer().music) return;
  Mix_HaltMusic();
  if (dropData) Mix_FreeMusic(std::exchange(mixer().music, nullptr));
}

std::string currentMusic() { return mixer().playingMusic; }
float musicVolume() { return mixer().musicVolume; }
float effectsVolume() { return mixer().effectsVolume; }
void setMusicVolume(float volume) { mixer().musicVolume = volumeOf(volume), mixer().applyVolumes(); }
void setEffectsVolume(float volume) { mixer().effectsVolume = volumeOf(volume), mixer().applyVolumes(); }

void preloadEffect(std::string_view file) {
  if (mixer().effects.contains(file)) return;
  if (Mix_Chunk* sound = mixer().load(file, Mix_LoadWAV_RW)) {
    mixer().effects.emplace(file, std::shared_ptr<Mix_Chunk>(sound, Mix_FreeChunk));
  }
}

unsigned playEffect(std::string_view file) {
  if (onEffect) onEffect(file);
  preloadEffect(file);
  auto sound = mixer().effects.find(file);
  int channel = sound == mixer().effects.end() ? -1 : Mix_PlayChannel(-1, sound->second.get(), 0);
  if (channel < 0) return 0;
  mixer().channels[channel] = {++mixer().lastId, sound->second};
  return mixer().lastId;
}

void stopEffect(unsigned id) {
  for (int channel = 0; channel < kChannels; ++channel) {
    if (id != 0 && mixer().channels[channel].id == id) Mix_HaltChannel(channel);
  }
}

void unloadEffect(std::string_view file) { mixer().effects.erase(std::string(file)); }

void pause() { mixer().paused = true, mixer().applyPause(); }
void resume() { mixer().paused = false, mixer().applyPause(); }
bool paused() { return mixer().paused; }

void end() {
  stopMusic(true);
  bool wasOpen = mixer().isOpen();
  mixer() = {};
  if (wasOpen) Mix_CloseAudio();
}

}  // namespace audio
