#pragma once

#include "ui/dialog/receivers.h"
#include "ui/generals/soldier_card.h"
#include "ui/kit/screen_name.h"
#include "ui/widgets/menus.h"

namespace generals {

class GeneralStrengthCallback : public virtual Alive {
 public:
  virtual ~GeneralStrengthCallback() = default;
  virtual void Strength(int soldierId) {}
};

// A kind of soldier beside what reinforcing makes of it, and the materials that this takes.
class GeneralReinforcedInfo : public Layer, public OnOk, public OnCancel {
 public:
  static constexpr int kNoSoldier = -1;

  GeneralReinforcedInfo(OnCancel* owner, std::map<int, int> nextKinds, GeneralStrengthCallback* sender);

  void updateGeneralSoldiers(int soldierId);
  void updateSoldierMaterials(unsigned soldierId);
  void menuCallBack(Object* sender);
  void menuShowGeneral(Object* sender);
  void onOk(bool ticked) override;
  void onCancel() override;  // leads to where the materials are won

  int selected = 0;  // in the list

 private:
  struct Side {
    float x;
    Label* name;
    std::array<Label*, kSoldierRates> grades;
  };

  Side addSide(const char* frame, float x);
  void showSide(const Side& side, XmlRecord soldier);
  int baseOf(int reinforcedId) const;
  void offerReinforcement();

  ScreenName name_{"GeneralReinforcedInfo", this};
  Weak<OnCancel> owner_;
  Weak<GeneralStrengthCallback> sender_;
  std::map<int, int> nextKinds_;
  int base_ = 0, reinforced_ = 0;
  unsigned needy_ = 0;  // whose materials are shown; those at their best need none
  std::vector<int> missing_;

  Side left_, right_;
  MyTouchEventMenu* pictures_;
  Node* materials_;
  MenuItem *strengthen_, *previous_, *next_;
};

}  // namespace generals
