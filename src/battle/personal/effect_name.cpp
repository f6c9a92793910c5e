#include "battle/personal/effect_name.h"

#include "config/texts.h"

namespace battle {

EffectName::EffectName(std::string attribute) {
  TextTools::replaceStr(attribute, "tx", "TX");
  inOneFolder = std::count(attribute.begin(), attribute.end(), '/') == 1;
  const std::string path = attribute.substr(0, attribute.find('.'));
  folder = path.substr(0, path.find('/'));
  name = path.substr(path.rfind('/') + 1);
  fullScreen = name.ends_with("_full");
  for (const char* placement : {"_full", "_col", "_row"}) TextTools::replaceStr(name, placement, "");
  TextTools::replaceStr(name, "3071", "307");
}

}  // namespace battle
