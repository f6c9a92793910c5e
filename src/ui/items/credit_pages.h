#pragma once

#include "ui/items/credit_offers.h"
#include "ui/kit/modal_layer.h"

class CCEtchInfoPanel;
class CountField;
class ItemInfoPanel;

// The parts of the pages on which the credit of the city battles is spent.

// The offer's picture as a button 72 wide, placed by its top left corner and tagged with its id. Null without a
// picture.
MenuItem* creditButton(const CreditOffer& offer, TapCallback tap);
void moveCreditHighlight(Node* from, Node* to);  // `from` may be null

// Tells of a resource or a famous family. Placed by its lower left corner.
class CCEXInfoPanel : public Layer {
 public:
  explicit CCEXInfoPanel(bool isFamous);
  explicit CCEXInfoPanel(const char* detailCaption);

  void show(const std::string& picture, std::string name, std::string detail);
  void showRes(int rewardId, std::string detail);
  void showMingPin(int familyId);

 private:
  void showPicture(const std::string& file);

  Sprite *frame_, *picture_ = nullptr;
  Label *m_nameValueLabel, *m_detailValueLabel;
};

// The panels beside a grid of offers; a page leaves out those that its kinds don't need.
struct CreditPanels {
  ItemInfoPanel* item = nullptr;
  CCEtchInfoPanel* etch = nullptr;
  CCEXInfoPanel* other = nullptr;

  void show(const CreditOffer& offer) const;  // in the one that suits it; the others hide
};

class OnExchangeOK : public virtual Alive {
 public:
  virtual ~OnExchangeOK() = default;
  virtual void onExchangeOk(i64 points, i64 amount) {}
};

// Asks how much of an offer the player wants. The listener hears nothing of a count that the credit doesn't cover.
class CCExchangeDialog : public ModalLayer {
 public:
  static constexpr int kZ = 61;

  CCExchangeDialog(CreditOffer offer, OnExchangeOK* listener);

 protected:
  virtual bool plusMayReach(i64 cost) const { return true; }

 private:
  void plus();
  void confirm();

  CreditOffer offer_;
  Weak<OnExchangeOK> m_listener;
  CountField* count_;
};
