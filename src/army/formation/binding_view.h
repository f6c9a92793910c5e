#pragma once

#include "ui/dialog/dialog_view.h"
#include "ui/dialog/receivers.h"

namespace Protocol {
struct BosomFriendBind;
}

namespace army {

// The rows that each pair a beauty with a general, and the offer of one more.
class BosmFriendFormationList : public CCDialogViewUiExt, public OnOk {
 public:
  static constexpr int kFirstRowTag = 520;

  static BosmFriendFormationList* create(Vec scrolledBy);
  using CCDialogViewUiExt::OnInit;
  void OnInit(float& extent, bool& showArea) override;
  int getFormationListSelectTag(Vec screenPoint) const;  // 0 beside the rows

  void OnClick(int tag) override;
  using OnOk::onOk;
  void onOk(bool) override;
  void updateCMD(float);
  void menuTagCallback(Object* sender);
  void update2S(float);

 private:
  static constexpr int kNone = -1;

  void addRow(Menu* menu, const Protocol::BosomFriendBind& bind);
  void addOffer();

  std::vector<MenuItem*> rows_;
  int armedRow_ = kNone;  // tapped once; a second tap undoes its binding
};

// The page on which beauties are bound to generals.
class BosmFriendFormation : public Layer {
 public:
  static BosmFriendFormation* create() { return make<BosmFriendFormation>(); }
  BosmFriendFormation();

  void updateBosmInfo();
  int rowAt(Vec screenPoint) const;  // negative beside the rows

 private:
  void watchBindings(float);

  Node* background_;
  Weak<BosmFriendFormationList> list_;
};

}  // namespace army
