#include "horses/stable/horse_figure.h"

#include "config/lookups/horse_lookups.h"
#include "config/texts.h"

namespace horses {

constexpr float kPassSeconds = 2;
constexpr Vec kMiddleWithoutSheet{197, 133.5};

HorseSprite* HorseSprite::create(int ident) {
  auto* figure = make<HorseSprite>();
  figure->updateHorse(ident);
  return figure;
}

void HorseSprite::updateHorse(int ident) {
  constexpr size_t kFolder = std::string_view("Horses/").size(), kEnding = std::string_view(".png").size();
  stopAllActions();
  std::string icon = HorseLookups::getHorseCfgByIdent(ident).text("icon");
  if (icon.size() <= kFolder + kEnding) {
    m_plistFile.clear();
    return setFrame(nullptr);
  }
  icon.resize(icon.size() - kEnding);
  m_plistFile = "Image/" + icon + ".plist";
  m_framePrefix = icon.substr(kFolder);
  withFiles(this, {{"Image/" + icon + "*"}}, &HorseSprite::resourceCheck);
}

void HorseSprite::resourceCheck(bool ok, int) {
  if (ok && !m_plistFile.empty()) play();
}

void HorseSprite::play() {
  sheets_.load(m_plistFile);
  setFrameNamed(m_framePrefix + "_1_0001.png");
  std::string prefix = m_framePrefix;
  TextTools::replaceStr(prefix, "%", "%%");  // the table's name becomes part of a format
  stopAllActions();                          // each refresh during a download ends here
  runAction(act::forever(Frames{prefix + "_1_%04d.png", 10, kPassSeconds}.action()));
}

void HorseSprite::playTrain(bool stop) { replaceEffect(m_trainEffect, {"QT168_%04d.png", 20, kPassSeconds}, stop); }

void HorseSprite::playInspire(bool stop) { replaceEffect(m_inspireEffect, {"QT176_%04d.png", 23, kPassSeconds}, stop); }

void HorseSprite::replaceEffect(Weak<Sprite>& effect, const Frames& frames, bool stop) {
  if (effect) effect->removeFromParent();
  effect = stop ? nullptr : playForever(this, frames, width() == 0 ? kMiddleWithoutSheet : contentSize().centre());
}

}  // namespace horses
