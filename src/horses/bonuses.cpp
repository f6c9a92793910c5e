#include "horses/bonuses.h"

#include "config/lookups/horse_lookups.h"
#include "config/texts.h"
#include "platform/log.h"
#include "ui/kit/text.h"

namespace horses {

std::string attributeName(int index) { return gameText(strf("horse.attribute2.text%02d", index + 1)); }

std::string effectName(int index) {
  const int type = kShownEffects[index];
  if (!isHorseRate(type)) return gameText(strf("horse.attribute1.text%02d", index + 1));
  return gameText(strf("horse.attribute3.text%02d", type - 10)) + gameText("horse.attribute3.text07");
}

std::string effectText(int effectType, int value) { return bonusText(value) + (isHorseRate(effectType) ? "%" : ""); }

Colour lineColour(XmlRecord bloodLine) {
  return colourOf(HorseLookups::getHorseQuality(bloodLine.integer("qualityType"), "color"), kWhite);
}

}  // namespace horses
