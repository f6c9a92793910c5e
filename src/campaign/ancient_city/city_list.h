#pragma once

#include "ui/kit/list.h"

namespace campaign::ancient {

class CCAncientCityDialog;

const char* cityRowPicture(int row);

// The cities that the main building has opened, each with the floor reached and, once, a reward.
class CCAncientCityList : public ListView {
 public:
  CCAncientCityList(Vec origin, CCAncientCityDialog* owner);

 private:
  MenuItem* createListBoxItem(int row);
  void clickCityCallBack(int row);
  void clickRewardCallBack(Object* sender);

  CCAncientCityDialog* owner_;
};

}  // namespace campaign::ancient
