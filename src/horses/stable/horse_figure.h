#pragma once

#include "ui/kit/animations.h"
#include "ui/kit/with_files.h"

namespace horses {

// The horse that stands in the stable, with the glow of its training or its inspire.
class HorseSprite : public Sprite {
 public:
  static HorseSprite* create(int ident);

  void updateHorse(int ident);
  void resourceCheck(bool ok, int code);
  void play();
  void playTrain(bool stop);
  void playInspire(bool stop);

 private:
  void replaceEffect(Weak<Sprite>& effect, const Frames& frames, bool stop);

  std::string m_plistFile, m_framePrefix;
  Weak<Sprite> m_trainEffect, m_inspireEffect;
  Sheets sheets_;
};

}  // namespace horses
