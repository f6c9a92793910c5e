#pragma once

#include "pvp/parts.h"

namespace pvp {

// The general who fights the cup, and the button that changes him.
class CCSoloGeneral : public Layer {
 public:
  CCSoloGeneral();

  void setSoloGeneral(int id);
  void menuCallBack();
  void chooseSoloGeneral(int id);
  void waitChooseSoloGeneral(float);

 private:
  Weak<Sprite> m_headPicture;
  Label* m_powerLabel;
};

}  // namespace pvp
