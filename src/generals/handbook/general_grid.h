#pragma once

#include "config/xml_data.h"
#include "engine/menu.h"

class CCScrollViewFix;
class TextFieldTTFDefaultTest;

namespace generals {

// The handbook's first page: the generals of one camp, and a search among them.
class CCNewHandBookLayer : public Layer {
 public:
  CCNewHandBookLayer() { m_init(); }

  void setShown(bool shown);
  void MenuItemCountryCallback(Object* sender);
  void MenuItemSearchCallback(Object*) { RefreshGeneralView(); }
  void GeneralItemCallback(Object* sender);
  void RefreshGeneralView();
  std::vector<XmlRecord> getGeneralInfoByGeneralType(int camp) const;
  void waitCreateItems(float);

 private:
  void m_init();
  void addSearchBox();
  MenuItem* CreateGeneralItem(XmlRecord general);

  std::vector<MenuItem*> campButtons_;
  int campIndex_ = 0;
  TextFieldTTFDefaultTest* search_ = nullptr;
  CCScrollViewFix* view_ = nullptr;
  Menu* items_ = nullptr;
  std::vector<XmlRecord> shown_;
  size_t made_ = 0;
};

}  // namespace generals
