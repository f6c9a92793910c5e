#pragma once

#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace citywar::tournament {

inline constexpr Colour kSand{255, 255, 185}, kLime{34, 245, 0};

// The tournament: the player's tier and rewards, his last matches, and the search for the next opponent.
class NewCityBattle : public CCDialogUiExt<NewCityBattle> {
 public:
  NewCityBattle();

  bool getIsMatch() const { return isMatch; }

  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  void OnClick(int tag) override;
  bool OnCmdIdObserver(int id) override;
  void onEnter() override;

  void showTips(float);

 private:
  using Slots = std::array<Sprite*, 3>;

  void addInfoPanel(Sprite* background);
  void addMiddle(Sprite* background);
  void addButtons(Size background);
  void updateInfo();
  void playTip(bool show, Vec at, Weak<Sprite>& slot);

  void enterMatch();
  void saveFormation(int state);
  void rest();
  void playEffect();
  void enterBattleWait();

  Sheets sheets_;
  bool isMatch = false;
  bool replayArmed_ = false;  // a result has come that he has not watched
  bool blessingTold_ = false;
  int saveFormationState = -1;
  Weak<Sprite> blessTipSprite, rewardTipSprite;
  Sprite* figureSprite = nullptr;
  TextNode *scoreAtlas = nullptr, *tierNameLabel = nullptr, *nextScoreLabel = nullptr, *limitLabel = nullptr;
  Slots integralRewardSlots{}, rankRewardSlots{};
};

}  // namespace citywar::tournament
