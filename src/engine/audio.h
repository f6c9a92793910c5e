#pragma once

// Music and sound effects by file name. A missing file is one line in the log; without a sound card all is silent.
namespace audio {

void preloadMusic(std::string_view file);
void playMusic(std::string_view file, bool loop);
void stopMusic(bool dropData = false);
std::string currentMusic();  // what was last asked for and not stopped since
float musicVolume();
void setMusicVolume(float volume);  // 0 to 1

void preloadEffect(std::string_view file);
unsigned playEffect(std::string_view file);  // an id, 0 if nothing plays
void stopEffect(unsigned id);
void unloadEffect(std::string_view file);  // a playing one plays on
float effectsVolume();
void setEffectsVolume(float volume);

// All sound stands still, and what is played meanwhile waits for `resume`.
void pause();
void resume();
bool paused();

void end();

// Tests: told of each effect that is asked for.
inline std::function<void(std::string_view file)> onEffect;

}  // namespace audio
