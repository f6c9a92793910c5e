#pragma once

#include "engine/label.h"
#include "engine/layer.h"
#include "sea/trade/voyages.h"
#include "state/for_player.h"
#include "ui/kit/list.h"

// The three panels of the trade window. Each is placed by its centre.
namespace sea {

class CargoSlots;

std::string changeCountDown(i64 seconds);  // 01 : 02 : 05, or 02 : 05 within the hour

// The player's own fleet: its times, its cargo and the two sails.
class SeaTradeInfoLayer : public Layer {
 public:
  SeaTradeInfoLayer();

  void waitSelfInfo(float);
  void setSelfSeaTradeInfo(float);
  void menuCallbackNormalGo(SailMode mode);
  void SailGo(SailMode mode);
  void waitNormalGo(float);
  void Robbed(i64 protectedSeconds);

 private:
  enum Row { kLord, kArrival, kProtection, kVoyages, kRows };

  std::array<Label*, kRows> values_;
  CargoSlots* cargo_;
};

// A ship in the list, with its times by the device's clock.
struct ListedShip {
  Protocol::SeaShip ship;
  i64 arrivesAt = 0, protectedUntil = 0;
};

// The best prey first: foreign ships before those of the player's country, then by protection and level; his own last.
struct CmpShip {
  bool operator()(const ListedShip& a, const ListedShip& b) const;
};

// The ships at sea, to speed up or to rob.
class SeaTradeShipsLayer : public Layer {
 public:
  static inline ForPlayer<std::string> acc_name;  // of the owner whose ship was sped up last

  SeaTradeShipsLayer();

  void waitShipsInfo(float);
  void waitNewShip(float);
  void RefreshShips();
  void RefreshShipsTime(float);
  void RobSuc(i64 protectedSeconds);

 private:
  void addPanel();
  Node* CreateShipItem(const ListedShip& listed);
  bool keep(const Protocol::SeaShip& ship);  // true if it was not listed yet
  void showTimesAndCounts();
  void speedUp();
  void rob();

  std::map<u64, ListedShip> ships_;
  std::vector<u64> rows_;
  ListView* list_ = nullptr;
  Label *speedUpsLeft_ = nullptr, *robberiesLeft_ = nullptr;
  u64 chosen_ = 0, robbed_ = 0, listedAsOwn_ = 0;
};

// What came of speed-ups and robberies since the game was started, with links to the battles.
class SeaTradeLogLayer : public Layer {
 public:
  struct Line {
    std::string text;
    u64 battleId;
  };
  static inline ForPlayer<std::vector<Line>> all_logs;

  SeaTradeLogLayer(SeaTradeInfoLayer* fleet, SeaTradeShipsLayer* ships);

  void addLog(const std::string& text, u64 battleId);
  void waitLogInfo(float);

 private:
  Node* makeLine(const Line& line);
  void showLines();
  void tellRobbery(const Protocol::Packet_S2C_SeaTradeRob& robbery);

  SeaTradeInfoLayer* fleet_;
  SeaTradeShipsLayer* ships_;
  ListView* lines_;
  std::vector<Protocol::Packet_S2C_SeaTradeRob> robberies_;  // to be told; during a replay there may be several
};

}  // namespace sea
