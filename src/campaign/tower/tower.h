#pragma once

#include "config/xml_data.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/sounds.h"

namespace Protocol {
struct Packet_S2C_EnterTrialsTower;
}

// What the windows and the floors of the trials tower share.
namespace campaign {

inline constexpr int kTopFloor = 350, kNoFloor = -1;
inline constexpr int kFloorPrice = 3;  // in tower points, or else in military orders
inline constexpr Colour kTowerTitleInk{255, 255, 102};

i64 rushPrice(i64 floors);  // in gold
int floorAfter(u32 highestPassed);
std::string floorName(int floor);
// Whether an entry is paid with orders. None, and the player is told, when he can't pay either way.
std::optional<bool> entryKind();

// The short names of a floor's troop, on a grid of three by three.
void addTroopNames(Node* parent, XmlRecord troop, Vec first, float pitch);

// The columns of the ranking: floor, name and country.
struct TowerRanking {
  std::array<float, 3> x;
  float headerY;

  void addHeaders(Node* parent) const;
  void addRow(Node* parent, int row, u32 floor, const std::string& name, int country, Colour ink) const;
};
Colour getRankColor(int rank);  // from 0

// What both entrances do: lead into a floor, and open anew when the player is back.
class TowerEntrance : public CCDialogBase1 {
 public:
  void onOk(bool);
  static void enter(const Protocol::Packet_S2C_EnterTrialsTower& answer);
  void menuGlCallBack();
  void closeAndOpen(float);
  void onEnter() override;

 protected:
  explicit TowerEntrance(const char* door);

 private:
  static constexpr char kEnterSound[] = "Sound/27-Rush_tower.mp3";

  const char* door_;
  ScreenSound enterSound_{kEnterSound};
};

}  // namespace campaign
