#pragma once

#include "support/robot.h"

// Whether the lord pays and gets what the game says: the price in the box that a tap opens, and the gains in the toasts
// that follow. Amounts are told apart by the names of their kinds in the tables, and pieces by their own.
class PurseCheck {
 public:
  PurseCheck(Robot& robot, const std::string& window);

  void beforeTap();
  void readBox(const Node* window);  // before it is confirmed
  void judge();                      // once the answers are in

 private:
  using Amounts = std::map<int, i64>;                 // by kind
  using Pieces = std::map<std::pair<int, int>, i64>;  // by kind and id

  Amounts owned() const;
  Pieces pieces() const;
  void judgePieces(const std::vector<std::string>& news) const;

  Robot& r_;
  const bool tellsAll_, isCharged_, knowsItsMap_, getsItsPieces_;
  Amounts before_, price_, offer_;
  Pieces piecesBefore_;
  std::vector<std::string> toastsBefore_;
  size_t sentBefore_ = 0;
  std::string box_;
};
