#pragma once

#include "state/assistant_settings.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"

// What the assistant's front ends share.
namespace management {

using namespace assistant;

inline constexpr int kAssistantZ = 255;
inline constexpr Colour kHeadingInk{255, 255, 176};

// A box whose tick its window sets.
class OptionSwitch : public SpriteItem {
 public:
  OptionSwitch(const char* normal, const char* pressed, int tickTag, bool on, TapCallback tapped);

  bool on() const { return tick_->visible(); }
  void set(bool on) { tick_->setVisible(on); }
  bool flip();  // gives the new state

 private:
  Sprite* tick_;
};

// A button that shows the current choice. Returns its caption.
Label* optionButton(Menu* menu, const std::string& text, Vec at, int tag, float size, TapCallback tapped);

// Of a batch of caravans beyond the day's free ones, in gold.
inline constexpr Price kCaravanBatchPrice{20, 20, 100};

// ---- The development of the player's area, paid with silver (strength 0) or gold (1).
int noteDevelopmentCost(int strength);  // reckons it, and keeps it for the older settings
bool mayDevelopWithGold();
bool flipDevelopmentStrength();  // false, with a toast, if gold is not open to him
void showDevelopmentCost(Label* kind, Label* amount);

inline constexpr int kPointsPerTowerRun = 3;
Count towerFloors(i64 start);
Count towerRuns(i64 start);

// The older list of options, grown to hold the entry.
std::string& olderOption(size_t entry);

}  // namespace management
