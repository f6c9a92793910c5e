#pragma once

#include "ui/kit/kit.h"

// What the player confirms in the military office, each with what its request needs.

namespace army {

class Order : public OnOk {
 public:
  explicit Order(Node* screen) : screen_(screen) {}

 protected:
  static constexpr int kBoxZ = 10000;

  CCOKDialog* confirm(Saying text, int z = kBoxZ, std::function<void(CCOKDialog&)> fill = {});

  int soldierId_ = 0;

 private:
  Node* screen_;  // of which the order is a member
};

// Each `offer` tells why it can't be done, or asks.

class SoliderLevelUpDioalog : public Order {
 public:
  using Order::Order;
  void offer(int soldierId);
  void onOk(bool) override;

 private:
  void tellCost(CCOKDialog& box);

  int material_ = 0;
  i64 count_ = 0;
};

class SoldierUnlockDioalog : public Order {
 public:
  using Order::Order;
  void offer(int soldierId);
  void onOk(bool) override;

 private:
  i64 books_ = 0, gold_ = 0;
};

class ResetSoldierDioalog : public Order {
 public:
  using Order::Order;
  void offer(int soldierId);
  void onOk(bool) override;
};

class ResetSkillDioalog : public Order {
 public:
  using Order::Order;
  void offer(int soldierId);
  void onOk(bool) override;
  void countReset(int soldierId);

 private:
  bool free_ = false;
};

// Ends a count-down for gold.
class ClearCDDioalog : public Order {
 public:
  using Order::Order;
  void offer(int soldierId);
  void onOk(bool) override;

 private:
  i64 cost_ = 0;
  int kind_ = 0;
};

class SkillLevelUpDioalog : public Order {
 public:
  using Order::Order;
  void offer(int soldierId, int position);
  void onOk(bool) override;

 private:
  int position_ = 0;
};

class ElementLevelUpDioalog : public Order {
 public:
  using Order::Order;
  void setData(int soldierId, int element, int material, int count);
  void onOk(bool) override;

 private:
  int element_ = 0, material_ = 0, count_ = 0;
};

// The server has taken the material of the level-up that was ordered, and does not say so.
void takeLevelUpMaterial();
// The material that a level of a force of that camp takes.
i64 levelUpCount(i64 ofTable, int camp, int ownCountry);
i64 resetWaitLeft();  // seconds until a force may be reset again

}  // namespace army
