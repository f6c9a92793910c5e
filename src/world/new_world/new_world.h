#pragma once

#include "config/xml_data.h"
#include "engine/sprite.h"
#include "ui/dialog/receivers.h"

namespace world {

// Decides whether the player is let into the new world.
class NewWorldMgr : public OnOk {
 public:
  static NewWorldMgr* getInstance();

  void checkEnterNewWorld();
  void onOk(bool) override;
};

class NewWorldMsgSend {
 public:
  static NewWorldMsgSend* getInstance();

  void enterNewWorld();
  void getCityList();
  void getNewWorldLegionsRank(int value);
};

struct NewWorldTools {
  static constexpr Size kMapSize{3000, 1800};

  static XmlRecords cities();
  static XmlRecord getCityInfo(int ident);
  static bool isContested(XmlRecord city);
  static std::optional<int> ownerOf(int ident);  // the country, once the server has told of the city
  static std::string frameOf(XmlRecord city);

  static Vec FixCityPos(std::string_view frame, float x, float y);
  static Vec getFlagPos(std::string_view frame);
  static Vec getFlagPos(XmlRecord city) { return getFlagPos(frameOf(city)); }
  // Null for a country without one.
  static Sprite* getCountryFlag(int country);
  static Sprite* getCountryFlag1(int country);
};

}  // namespace world
