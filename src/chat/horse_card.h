#pragma once

#include "config/xml_data.h"
#include "ui/kit/kit.h"

namespace chat {

// A horse that another player has shown. It hangs down from its position.
class CCShowHorseLayer : public Layer {
 public:
  CCShowHorseLayer();

  bool ShowHorse(int horseId, int starExp);  // false, and no change, for one that the tables lack
  void SetLength(float length);

 private:
  void showExtensions(XmlRecords effects, float top);

  Sprite *middle_, *bottom_, *title_;
  Label* name_;
  Node* rows_;
};

}  // namespace chat
