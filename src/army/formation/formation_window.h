#pragma once

#include "state/for_player.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/sounds.h"

class CCBosomFriendInfoPanel;
class CCGeneralInfoPanelNew;

namespace Protocol {
struct Packet;
}

namespace army {

class BosmFriendFormation;
class BosomEffectSelcetNode;
class FormationArrangement;
class FormationList;

// Where the player places generals and beauties in his formations, and binds beauties to generals.
class CCFormationDialog : public CCDialogBase1 {
 public:
  enum Mode { kGenerals, kBeauties, kBinding };
  static inline ForPlayer<int> s_formation_type{kGenerals};
  static inline ForPlayer<bool> s_bosomFriendFomationOpen;

  CCFormationDialog();
  void onLeave() override;
  CCGeneralsPanel* generalsPanel() const { return left_; }

  void menuCallback();
  void menuFormationTypeCallback(Object* tab);
  void menuBosmFirendFormationSetCallback();
  void menuBosmFirendFormationSetBackCallback();

  void addBosomFriendToFormation(int formationId, int friendId, int position);
  void removeBosomFriendToFormation(int formationId, int friendId);
  bool isBosomFriendInFormation(int formationId, int friendId) const;
  void sendBosomFriendFormation(int formationId);

  void loadGenerals(float);
  void loadFormaitions(float);
  void loadBosmFriendFormation(float);
  void myListener(float);
  void waitRes(float);
  void waitLoadBosomFriendsFormations(float);
  void waitChangeBosomFriendFormation(float);

  // ---- Dragging and double taps (formation_touches.cpp).
  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;
  void checkDoubleClick(float);
  void checkFigureOnTimer();

 private:
  enum class Source { None, LeftList, Grid, RightList };
  struct Grip {
    Source source = Source::None;
    u32 id = 0;
    bool operator==(const Grip&) const = default;
  };

  void addBeautyParts();
  void addKindTabs();
  void showByMode();  // generals, beauties or bindings
  void showGenerals(CCGeneralsPanel* panel);
  void showBeauties();
  std::optional<bool> isChosenPlaced() const;  // none without a chosen entry or without the formation

  // Of a general or a beauty, as the mode says.
  void place(u32 id, int position);
  void takeOut(u32 id);

  void showTip();
  Grip gripAt(Vec screenPoint);
  bool isSecondTap();
  void moveFigure(Vec screenPoint);
  void dropOnGrid(Grip grip, int position);
  void dropOnRow(Grip grip, int row);

  CCGeneralsPanel *left_, *right_;
  Weak<CCGeneralInfoPanelNew> generalCard_;
  CCBosomFriendInfoPanel* beautyCard_;
  Weak<BosomEffectSelcetNode> effectPicker_;
  FormationList* formations_;
  FormationArrangement* grid_;
  BosmFriendFormation* bindings_;
  MenuItem *onOffButton_, *bindingButton_, *backButton_;
  Sprite* tipBack_;
  Label* tipText_;
  ScreenSound placedSound_{"Sound/22-Pitch.mp3"};

  Grip held_, firstTap_;
  Vec touchStart_;
  int startPosition_ = 0;
  Weak<Node> figure_;
};

}  // namespace army
