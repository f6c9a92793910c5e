#pragma once

#include "config/xml_data.h"
#include "engine/layer.h"

class ListView;

// The column of the generals who can own an exclusive weapon. Placed by its lower left corner.
class CGeneralList : public Layer {
 public:
  CGeneralList();
  static CGeneralList* node() { return make<CGeneralList>(); }

  // Gets the tapped general's record, or none from the chooser's reset button.
  void setGeneralCallBack(Callback<XmlRecord> chosen) { chosen_ = std::move(chosen); }
  void setIsFromSup(bool chooser);  // makes room for the reset button
  void call(int index);
  void supResetOnClick() { call(-1); }

  // The marks may be set before the rows are there.
  void setGeneralsSelected(bool ticked);
  void setGeneralSelected(int generalId, bool ticked) { mark(ticked_, generalId, ticked); }
  void setGeneralStar(int generalId, bool starred) { mark(starred_, generalId, starred); }

  XmlRecord getGeneralData(int index) const;                       // none outside the list
  std::vector<XmlRecord>& getGeneralDatas() { return generals_; }  // may be reordered before `updateList`
  void updateList();                                               // without marks, the frame on the first row

  void loadGenerals(float);

 private:
  static std::vector<XmlRecord> getGenerals();
  void initUI();
  void buildRows();
  void mark(std::set<int>& marked, int generalId, bool on);
  void showMarks();

  std::vector<XmlRecord> generals_ = getGenerals();
  std::set<int> ticked_, starred_;
  Callback<XmlRecord> chosen_;
  Node* background_ = nullptr;
  ListView* rows_ = nullptr;
  bool chooser_ = false;
};
