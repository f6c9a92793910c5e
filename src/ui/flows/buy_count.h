#pragma once

#include "ui/dialog/receivers.h"
#include "ui/kit/count_field.h"

// Who is told the count that the player has confirmed. Held weakly.
class OnBuyOk : public virtual Alive {
 public:
  virtual ~OnBuyOk() = default;
  virtual void buy(int count) = 0;
};

// Asks how many sweeps, cards or materials. Without a receiver it buys the cards of an elite map: the one that was last
// told of when it opened, unless it is given another.
//
//   showOnScene(make<CCMaxDailog>(most, "dialog.supercampaign.text34", this, "", CCMaxDailog::kPlain), 60);
class CCMaxDailog : public CountDialog, public OnOk {
 public:
  enum Mode { kPlain = 0, kBuyCards = 1, kUseCards = 2 };

  CCMaxDailog(int maximum, const std::string& titleKey, OnBuyOk* receiver, const std::string& unit, int mode,
              int eliteMap = 0);

  void onOk(bool) override;
  void waitBuyRes(float);

 private:
  void confirm() override;

  Weak<OnBuyOk> receiver_;
  bool buysCards_;
  const int eliteMap_;
  i64 cardsAsked_ = 0;
};
