#pragma once

#include "config/xml_data.h"
#include "ui/kit/pieces.h"

struct CinvestmentInfo {
  i32 planId = 0;
  i32 cost = 0;  // -1: it can't be bought
  i32 cardValue = 0, detailValue = 0;
  bool bought = false;

  XmlRecord record() const;  // "name" and "effectValue"; a plan without one is not shown
};

// The plans of the gold or the silver investment, and buying one. A screen adds it as a child, so that its waits end
// with the screen.
class Investments : public Node {
 public:
  static constexpr int kGold = 27, kSilver = 34;

  explicit Investments(int kind);

  const std::vector<CinvestmentInfo>& plans() const { return plans_; }
  std::vector<CinvestmentInfo> shownPlans() const;
  bool getInvestmentStatus(int planId) const;
  const char* currencyIcon() const { return kind_ == kGold ? "d906.png" : "d906_1.png"; }
  static std::string getInvestImgById(int planId);  // empty for a plan without a picture

  void addBuyButton(Menu* menu, Button look, const CinvestmentInfo& plan);
  void showSilverOn(Label* silver);  // now, and after each purchase
  void explain(int z) const;

 private:
  bool refusedAsClosed() const;
  void sendInvestMsg(const CinvestmentInfo& plan);
  void buy(int planId);
  void revInvestMsg(float);
  void markBought(float);

  int kind_;
  std::vector<CinvestmentInfo> plans_;
  std::vector<Weak<MenuItem>> buttons_;
  Weak<Label> silver_;
};
