#pragma once

#include "engine/menu.h"
#include "state/discount_packs.h"

// A pack of the discount shop: its prices, its picture and what is left of it. Disabled when it is sold out.
MenuItem* packButton(const DiscountPacks::Pack& pack, TapCallback tap);
// Tells what he has got, also if he has left the shop before the answer.
void buyPack(const DiscountPacks& packs, int index);

// Lists a pack's contents while a finger is on its picture. It keeps no touch from the buttons and the scrolling.
class PackPeek : public Node {
 public:
  static constexpr int kZ = 2000;

  // The buttons are tagged with their packs' indices. Both must live as long as this.
  PackPeek(const DiscountPacks& packs, Menu* buttons);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { removeAllChildren(); }
  void onTouchCancelled(const Touch&) override { removeAllChildren(); }

 private:
  void ShowBagContent(int index, Vec touched, float width);

  const DiscountPacks& packs_;
  Menu* buttons_;
};
