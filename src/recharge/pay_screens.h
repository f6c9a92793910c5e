#pragma once

#include "state/for_player.h"
#include "ui/old_kit/form.h"

namespace recharge {

// What the two payment screens share: the background, the title and the close button.
class PayForm : public KitForm {
 protected:
  PayForm();
  static void openOrderLink(const std::string& query);
  static std::string orderSign(const std::string& signedFields);
};

// The panel of the ways to pay that the channel offers.
class PayChannel : public PayForm {
 public:
  static constexpr int kNoMonthCard = -1;

  explicit PayChannel(int monthCardType = kNoMonthCard);
  void payMobile(int channel);

 private:
  struct Channel {
    std::string title, cardType, mode, parameter;
  };

  void order(const Channel& channel, const UserHttp& client, const std::string& account);

  std::vector<Channel> channels_;
  int monthCardType_;
};

// The drop-down list of amounts.
class PayList1 : public KitList {
 public:
  static constexpr int kNone = -1;

  static std::string itemText(const std::string& amount, const std::string& value);
  void addItem(const std::string& amount, const std::string& value);
  int onTouchUp(float x, float y);  // the item that was tapped

 private:
  float layOut(float top) override;

  std::vector<MyButton*> items_;
};

// The form of one way to pay: an amount, and for a phone card its number and password.
class PayMobile : public PayForm {
 public:
  // The last card that was entered; in memory only.
  static inline ForPlayer<std::string> szcardid, szcardpw;

  PayMobile(int cardType, const std::string& amountList);
  static std::string getVornid();  // blocks

 private:
  struct Amount {
    std::string price, value;
  };

  static std::vector<Amount> amountsIn(const std::string& list);
  void addHeadline();
  void addRows(Vec numberAt, float left);
  void addAmountChoice(Vec boxAt);
  void choose(size_t amount);
  void setListOpen(bool open);

  void fingerDown(Vec point) override;
  void fingerMoved(Vec point) override;
  void fingerUp(Vec point) override;

  void pay();
  void payByLink(const char* payType);
  void payByCard();
  void showResult(bool accepted);

  int cardType_;
  std::vector<Amount> amounts_;
  std::string chosenPrice_;
  MyText *number_ = nullptr, *password_ = nullptr;
  MyImage *amountBox_, *listBack_;
  MyLabel* amountLabel_;
  PayList1* list_;
  std::optional<double> linkOpenedAt_;
};

}  // namespace recharge
