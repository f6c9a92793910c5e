#pragma once

#include "ui/kit/kit.h"

namespace management {

// A small pop-up in which the player picks one of a few options.
class ChooseItemLayer : public ModalLayer {
 public:
  using Choices = std::map<int, std::string>;
  using Chosen = Callback<ChooseItemLayer*, int>;  // it removes the chooser, unless it refuses the key

  ChooseItemLayer(const Choices& choices, Chosen chosen, int selected, float fontSize = 18);

  // The keys `first` to `last`, with the texts of `stem` followed by key + `shift`.
  static Choices numbered(const char* stem, int first, int last, int shift = 0);
  void show(int z = 255);

  virtual void menuCallbackClickOnGoods(int key);
  void MakeSure() { chosen_(this, key_); }
  void Cancle() { removeFromParent(); }

 protected:
  std::map<int, MenuItem*> buttons;
  Menu* choiceMenu;

 private:
  Chosen chosen_;
  int key_;
};

// The game text of `stem` followed by the number.
std::string numberedText(const char* stem, i64 number);

}  // namespace management
