#pragma once

#include "config/xml_data.h"
#include "ui/kit/pieces.h"

namespace campaign {

// Of a victory over that army, for a lord whose city has that level.
i64 meritOf(XmlRecord army, int cityLevel);
std::string chanceOf(XmlRecord drop);  // in a word

// What the army window tells of the enemy: who he is, his traits and souls, what he is worth and what he drops.
class ArmySheet : public Node {
 public:
  ArmySheet(XmlRecord army, XmlRecord troop, int battleKind);

  void showAttacksLeft(int left);
  void showTipsAt(Vec screenPoint);
  void hideTips();

 private:
  struct Trait {
    Sprite* mark;
    Node* bubble;
  };

  void addPortrait(int battleKind);
  void addTrait(const char* name, const Text& tip, float tipSize);
  bool addSouls(XmlRecord troop);
  void addFacts(int battleKind, bool twoColumns);
  Label* addRow(const char* plate, Vec at, float width, const Run& caption, const Run& value);

  XmlRecord army_;
  std::vector<Trait> traits_;
  Label* attacksLeft_ = nullptr;
};

}  // namespace campaign
