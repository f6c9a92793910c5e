#pragma once

#include "config/xml_data.h"
#include "generals/old_handbook/choice_view.h"

namespace generals {

// A list whose chosen general the older handbook shows beside it.
class HandbookGeneralsView : public HandbookChoiceView {
 protected:
  void onChosen(int generalId) override;
  void chooseAgain();  // whom he had chosen before news came, or the first
};

// The generals of one camp, each with the share of players who use him.
class CCHandBookView : public HandbookGeneralsView {
 public:
  CCHandBookView(int camp, std::string searchKey) : camp_(camp), searchKey_(std::move(searchKey)) {}

  static float getGeneralUserRate(int generalId);
  static float rateOfAll(const XmlRecords& stages);  // at most 1
  static std::string getGeneralUserNum(int generalId) { return addBili(getGeneralUserRate(generalId)); }
  static std::string addBili(float rate);  // "12.5%"
  static Node* portrait(XmlRecord general, int side);

  void OnInit(float& extent, bool& mask) override;
  // Where the search finds nobody, the next camp in which it does.
  std::vector<XmlRecord> getGeneralInfoByGeneralType(int camp) const;

 private:
  void addGeneral(XmlRecord general, Vec at);

  int camp_;
  std::string searchKey_;
};

// The generals that most players use.
class CCHotLineView : public HandbookGeneralsView {
 public:
  void OnInit(float& extent, bool& mask) override;
  static std::vector<XmlRecord> getGeneralInfoByGeneralType();
  static std::string getCountryNameByType(int camp);
};

}  // namespace generals
