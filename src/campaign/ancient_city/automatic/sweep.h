#pragma once

#include "campaign/ancient_city/city_window.h"

namespace campaign::ancient {

// A window that walks a city by itself: it goes round every troop, and answers each event with the next request.
class Sweep : public ModalLayer {
 public:
  void sendEnterAncientCitySenceMsg(int floor);
  void sendMoveMsg();
  void waitEvents(float);

 protected:
  Sweep(int cityId, CCAncientCityDialog* cities) : cityId(cityId), cities(cities) {}

  void beginSweep(bool oneKey);
  void stopWalking() { unschedule(&Sweep::waitEvents); }
  void quit();
  void backToCities();

  virtual u8 secretRoomByte() const = 0;
  virtual void floorDone() = 0;
  virtual bool meetSomebody() = 0;  // deals with one encounter that has come; false if there is none

  const int cityId;
  Weak<CCAncientCityDialog> cities;
  bool closing = false;

 private:
  void sendSkipBattleMsg();

  int floorAskedFor_ = 0;
};

// For the doors of what the list of cities opens. A city that the tables lack opens nothing.
template <class Page>
Node* cityPage(const Open& open) {
  const int cityId = jsonInt(open.p, "value");
  return cityRecord(cityId) ? make<Page>(cityId, dynamic_cast<CCAncientCityDialog*>(open.opener)) : nullptr;
}
inline constexpr char kExampleCity[] = R"({"value": 1})";

}  // namespace campaign::ancient
