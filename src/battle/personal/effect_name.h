#pragma once

namespace battle {

// An effect as a skill's attribute names it: "SkillEffect/tx012_full.png" is TX012 in the folder SkillEffect.
struct EffectName {
  explicit EffectName(std::string attribute);

  std::string folder;
  std::string name;
  bool fullScreen = false;
  bool inOneFolder = false;  // exactly one "/": only such a name is drawn
};

}  // namespace battle
