#pragma once

#include "protocol/medals.h"
#include "ui/kit/modal_layer.h"

class ListView;

namespace medals {

class CCMedalDialog;
class CCMedalShowArea;

// The medals that could go into the chosen slot, and those that are for sale.
class MedalListPanel : public ModalLayer {
 public:
  enum Model { kEquip = 1, kBuy, kTakeOff };

  explicit MedalListPanel(CCMedalDialog* dialog);

  void updateInfos();
  void setModel(Model model);
  void menuEquipCallback(Object* sender);
  void menuCloseCallback(Object* sender = nullptr) override;
  void showCallback(Object* sender);
  void waitRes(float);

 private:
  MenuItem* CreateMedalItem(const Protocol::MedalInfo& medal);
  void MenuCallBack(int id);
  void offerToBuy();
  void refill();  // he has bought or changed one

  Weak<CCMedalDialog> dialog_;
  ListView* list_;
  CCMedalShowArea* showArea_;
  MenuItem* action_;
  std::vector<int> ids_;
  int selected_ = 0, changedSlot_ = 0;
  Model model_ = kEquip;
};

}  // namespace medals
