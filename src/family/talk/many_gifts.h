#pragma once

#include "family/talk/gift_screen.h"
#include "ui/kit/count_field.h"

namespace family {

// Many gifts of one kind at once.
class OneKeySendGiftLayer : public ModalLayer {
 public:
  OneKeySendGiftLayer(SendGiftLayer* owner, const Beauty& beauty);
  static XmlRecord firstPlainGift();

  void chooseGiftCallback();
  void menuCallback();
  void closeCallback() { removeFromParent(); }
  void updateSelectGift(int famousId);
  i64 getGiftMaxCount() const;  // no more than take her to the top

 private:
  Weak<SendGiftLayer> owner_;
  Beauty beauty_;
  XmlRecord gift_;
  i64 most_ = 0;
  Label* name_;
  CountField* count_;
};

}  // namespace family
