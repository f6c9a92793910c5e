#pragma once

#include "generals/epiphany/feeder.h"
#include "ui/generals/general_card.h"

namespace generals {

// One stage of a general beside the next, into which he turns when he has been fed.
class EpiphanyStage : public Feeder {
 public:
  void resCheck(bool ok, int);
  void loadGenerEpipInfo(float);
  void waitEatRes(float);
  void resetMartial(float);
  void waitDunWuRes(float);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { showSkillTip(nullptr); }
  void onTouchCancelled(const Touch&) override { showSkillTip(nullptr); }

 protected:
  static constexpr int kThirdStageQuality = 3;
  static constexpr float kFoodButtonY = 130, kStockY = 39;
  static float rowY(int row) { return 290 - 40 * row; }

  explicit EpiphanyStage(const Open& open);

  virtual void addPage() = 0;                // its background, and what only this stage shows
  virtual void addFoods(Menu* buttons) = 0;  // the buttons only if `isOwned`
  void menuDunWuCallback() override;
  void eatFoods(int kind, int need) override;

  const XmlRecord general, successor;
  const int qualityType;
  bool isOwned;
  Vec epiphanyAt{328, 350};

 private:
  void addComparison();
  void addFigures(const char* key, float y, float ownX, float nextX);
  Label* addSkill(Menu* buttons, XmlRecord stage, Vec at, float tipWidth);
  void showSkillTip(Label* tip);
  void addStageSwitch(Menu* buttons);

  void menuEatCallback(int kind) override;
  void sendResetMartial(int kind);
  void updateEatOrReset();
  void changeEpiphqnyType();
  void materialExchange();
  void showGeneralSkill(Object* sender);

  Weak<Object> card_;
  Sprite* tipBack_ = nullptr;
  std::array<Label*, 2> tips_{};  // null for a stage without a skill
};

}  // namespace generals
