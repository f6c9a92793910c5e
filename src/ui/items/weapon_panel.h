#pragma once

#include "ui/items/weapon_rules.h"
#include "ui/kit/pieces.h"
#include "ui/kit/screen_name.h"
#include "ui/kit/with_files.h"

enum tWeaponDetail {
  kWeaponOfDraw = 0,      // says whether the player has the general
  kWeaponManaged = 1,     // the player's own, with its switches and its next action
  kWeaponOfEpiphany = 2,  // only shown
  kWeaponOfChat = 3,      // somebody else's, at the step that `refresh` is given
};

// One general's exclusive weapon: its picture, what it gives now and next, and its two skills. Placed by its lower left
// corner.
class CExWeaponDetail : public Layer {
 public:
  explicit CExWeaponDetail(tWeaponDetail mode);
  ~CExWeaponDetail() override;
  static CExWeaponDetail* node(tWeaponDetail mode) { return make<CExWeaponDetail>(mode); }

  // A general without a weapon changes nothing. With -1, -1 it is the player's own.
  void refresh(int general, int rank = -1, int stage = -1);
  static bool hasGeneral(int general);
  const Protocol::exclusiveWeaponInfo* getWeaponInfo(int general) const;
  std::vector<WeaponSkill> getSkillInfo() const;

  void waitRes(bool ok, int);
  void refreshAfterDownload(bool ok, int);
  void waitWeaponPlist(bool ok, int);

  void quenchCallback();
  void materialCallback();
  void skillOnOffClick(Object* sender);
  void weaponUpgrade(const Protocol::Packet_S2C_ExclusvieWeaponUpgrade& answer);
  void loadMaterial(float);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  // What the next action takes. All 0 where the tables name no price: the server decides then.
  struct Cost {
    bool known = false;
    i64 needed = 0, own = 0, universal = 0;
  };

  XmlRecord record() const;
  std::optional<WeaponStep> reached() const;  // none for a weapon that is still to be activated
  bool isAnimated() const { return mode_ == kWeaponManaged || mode_ == kWeaponOfChat; }
  std::string stillPicture() const;
  std::string movieName() const;

  void initUI();
  void turnTo(int general);
  void downLoadRes(int general);
  void showPicture();
  void showEffects();
  void showOwnership();
  void showAction();
  void showQuenchRow(Node* quench, int stage);
  void showDrawingRow();
  Node* addLink(const Text& text, Vec at, Vec anchor);

  void showSkills();
  void addSwitch(Node* frame, const WeaponSkill& skill, bool locked);
  void addTips(int slot, Node* panel);

  Cost nextCost() const;
  void confirmActivation(const Cost& cost);
  void confirmBreak(WeaponStep step, const Cost& cost);
  void announceGains(WeaponStep step) const;

  ScreenName name_{"CExWeaponDetail", this};
  Sheets sheets_;
  tWeaponDetail mode_;
  int general_ = 0;
  WeaponStep step_{-1, -1};
  Sprite *background_ = nullptr, *plate_ = nullptr, *badge_ = nullptr, *picture_ = nullptr;
  Node *effects_ = nullptr, *nextEffects_ = nullptr, *skills_ = nullptr, *actions_ = nullptr;
  // Refilled, never made anew: a newer menu would take touches through a window that lies over the panel.
  Menu *menu_ = nullptr, *switches_ = nullptr;
  std::vector<Node*> skillIcons_;
};
