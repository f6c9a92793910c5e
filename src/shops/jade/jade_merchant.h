#pragma once

#include "shops/jade/purple_to_orange.h"
#include "shops/parts.h"

namespace shops {

// What the two merchants share: a row of goods for purple or orange jade, and the conversion of one into the other.
class JadeMerchant : public ModalLayer, public OnOk, public OnExchangeOrangeOK {
 public:
  using OnOk::onOk;
  void onOk(bool) override;
  void onExchangeOrangeOK(int count) override;
  void waitRes(float);
  void waitMenuRes(float);
  void waitExchangeOrangeRes(float);

 protected:
  struct Stall {
    const char *back, *figure, *speech;
    float speechY, panelX;
    int buyTag, convertTag, conversionZ, questionZ;
    Question::Form questionForm;
    const char* questionEnd;
  };
  struct Good {
    int itemId;
    std::string picture;
  };

  explicit JadeMerchant(const Stall& stall);
  void showGoods(const std::vector<Good>& goods);  // and chooses the first

 private:
  void addJadeRows();
  void menuItemSelectedCallback(Node* button, int itemId);
  void menuBuyCallback();
  void showCounts();

  Stall stall_;
  Menu* goods_;
  ItemInfoPanel* panel_;
  Weak<Node> highlight_;
  TextNode *purplePrice_, *orangePrice_, *purpleCount_, *orangeCount_;
  XmlRecord chosen_, wanted_;
};

}  // namespace shops
