#pragma once

#include "engine/layer.h"

class Label;
class Menu;
class MenuItem;
class Sprite;

namespace battle {

class CCPersonerBattleLayer;
class CGameBufferShowLayer;
struct PersonalBattleData;

// The name plate and the buttons over a personal battle. `setTouchEnabled` switches the blessing icons, and on its
// child with `kMenuTag` the buttons.
class BattleUILayer : public Layer {
 public:
  static constexpr int kMenuTag = 21;

  // In a campaign of the fourth type the defender's name gets its prefix, in the report itself.
  explicit BattleUILayer(PersonalBattleData* report);

  void menuResultCallback(Object* sender);
  void menuCloseTXCallback(Object* sender);
  void menuTimeCoffCallback(Object* sender);
  void menuShowBuffCallback(Object* sender);
  void menuOpenMasterActionCallback(Object* sender);
  void closeShowBuffLayer();

  void registerTouches() override { claimTouches(0, false); }
  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

  Label* effectsLabel = nullptr;
  Label* speedLabel = nullptr;
  Weak<CGameBufferShowLayer> buffPopup;
  Label* masterLabel = nullptr;
  Sprite *leftBlessIcon = nullptr, *rightBlessIcon = nullptr;  // tagged with the blessing
  MenuItem* resultItem = nullptr;

 private:
  void addButtons(Menu* menu);
  void addName(const std::string& name, float x, std::optional<int> level);
  Sprite* addBlessing(int blessing, float x);
  static CCPersonerBattleLayer* playingBattle();
};

}  // namespace battle
