#pragma once

#include "army/formation/field_side.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace army {

class GeneralListPanel;

// The player's formation facing the enemy's: a last look, and a last change, before he attacks.
class ChangeFormationDialog : public ModalLayer {
 public:
  ChangeFormationDialog(int stageId, int battleKind);
  static XmlRecord getTroopInfo(int kind, int stageId, int troopId);
  static std::string getTroopBackImage(XmlRecord troop);
  void resCheck(bool ok, int);
  void initUI();

  void RefreshInfo();
  void setFormation(int formationId);
  void setFormationType(int type);
  void ShowFormations();
  void SetPowerInfo(int power);
  void ResetFormationPower();
  void SetGeneralsVisible(bool shown);
  void SetFormationsVisible(bool shown);
  void ChangeShowStatus(bool shown);
  void addBosomFriendToFormation(int formationId, int friendId, int position);

  void ItemMenuCallBack(Object* sender);
  void ItemFormationCallBack(Object* sender);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

 private:
  // A panel at the edge of the screen, with the arrows that open and close it.
  struct Drawer {
    Node *panel = nullptr, *open = nullptr, *close = nullptr;
    bool wasShown = false;  // before a drag put it away

    void show(bool shown) const;
  };

  void addHeading();
  void addDrawers();
  Node* addArrow(int tag, Vec at, bool pointsLeft);
  void select(int formationId);
  void seatAutomatically();
  void startCarrying();
  void drop(int id, int position);
  void watchChanges(float);
  void watchDefault(float);

  const XmlRecord troop_;
  const std::string backName_;
  int type_ = kGeneralFormation, formationId_ = 0;
  int shownId_ = 0;  // the chosen one shows once the server has agreed
  Sheets sheets_;
  FormationPanel* ownSide_ = nullptr;
  GeneralListPanel* heads_ = nullptr;
  Menu* formationMenu_ = nullptr;
  Label* powerLabel_ = nullptr;
  Drawer generals_, formations_;
  ScreenName name_{"ChangeFormationDialog", this};
  std::optional<ScreenName> ownSideName_, generalsName_;

  int draggedId_ = -1;
  bool draggedFromField_ = false;
  Weak<Node> carried_;
};

}  // namespace army
