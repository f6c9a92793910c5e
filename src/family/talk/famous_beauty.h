#pragma once

#include "family/talk/beauty.h"
#include "ui/kit/modal_layer.h"

class ListView;

namespace family {

// Her temperament, and the treasure that she likes best.
class BeautyCharacterLayer : public ModalLayer {
 public:
  explicit BeautyCharacterLayer(int womanId);
  void resCheck(bool ok, int code);

 private:
  Beauty beauty_;
};

// A famous beauty at full length, who says a word now and then.
class BeautyBigBody : public ModalLayer {
 public:
  explicit BeautyBigBody(int womanId);
  void resCheck(bool ok, int code);
  bool onTouchBegan(const Touch& touch) override;

 private:
  void sayWord();

  Beauty beauty_;
  std::string backdrop_;
  bool maySpeak_ = false;
};

// The strip of treasures with which a famous beauty is won.
class RedFamousChooseLayer : public Layer {
 public:
  static constexpr int kNone = -1;

  RedFamousChooseLayer();
  static u32 getFamousNum(int ident);
  int getChooseFamousIdent() const { return chosen_; }
  void refreshItemNum();

 private:
  void addStrip();

  XmlRecords treasures_;
  ListView* strip_ = nullptr;
  int chosen_ = kNone;
};

}  // namespace family
