#include "battle/personal/effect_name.h"

namespace {

void replaceAll(std::string& text, std::string_view from, std::string_view to) {
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
    text.replace(at, from.size(), to);
}

}  // namespace

EffectName::EffectName(std::string attribute) {
  replaceAll(attribute, "tx", "TX");
  inOneFolder = std::count(attribute.begin(), attribute.end(), '/') == 1;
  const std::string path = attribute.substr(0, attribute.find('.'));
  folder = path.substr(0, path.find('/'));
  name = path.substr(path.rfind('/') + 1);
  fullScreen = name.ends_with("_full");
  for (const char* placement : {"_full", "_col", "_row"}) replaceAll(name, placement, "");
  replaceAll(name, "3071", "307");
}
