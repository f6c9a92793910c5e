#pragma once

#include "engine/node.h"
#include "ui/kit/rules.h"
#include "ui/kit/screen_name.h"

class Sprite;

// The straw boat that borrows arrows, as the full screen and the activity centre's page both sail it.

namespace activity {

namespace arrows {

inline constexpr int kAutoSailPrice = 5;
inline constexpr Price kVoyagePrice{10, 5, 30};                  // beyond the day's free ones
inline constexpr std::array kCloudBonuses{10000, 20000, 50000};  // what a forecast shows

int getBoatLevel(i64 totalArrows);  // 1 to 10; 0 for a negative count
struct LevelPrize {
  int silver, merit, prestige;
};
LevelPrize prizeOf(int level);  // for a boat that has reached it
std::string getUpLevelStr(int level);
int boatLevel();
std::string progressText();  // "(120/400)"
i64 voyagesLeft();
i64 sailingSecondsLeft();  // below 0 on the event's last day, which is for the shop alone
inline bool isActOver() { return sailingSecondsLeft() < 0; }

// ---- Pictures.
std::vector<std::string> files();  // for `withFiles`
std::vector<std::string> sheets();
Action framesOnce(const std::string& prefix);
enum BoatLook { kMoored = 1, kLaden = 4 };
// Puts a rocking boat in the place of the one in `slot`, which stays empty if that boat has no picture.
void playBoatAct(Node* parent, int level, Weak<Sprite>& slot, Vec at, BoatLook look, int z = 0);

}  // namespace arrows

// What shows the voyages.
class VoyageView {
 public:
  virtual void loadBorrowArrowInfo() {}  // the boat's figures have come; `updateInfos` follows
  virtual void updateInfos() = 0;        // any figure, the forecast or the log has changed
  // False if the voyage is not shown. Else the view calls `Voyages::callback_boat` when the boat is home.
  virtual bool playSailAction(int cloud) = 0;
  virtual void setAutoSailStaus(bool on) = 0;

 protected:
  ~VoyageView() = default;
};

// Sends the event's requests, takes their answers and tells the player. It is an unseen child of its view, and asks
// for the boat's figures when it is made. The pop-ups report to `Voyages::pThis`.
class Voyages : public Node, public LiveInstance<Voyages> {
 public:
  explicit Voyages(VoyageView* view);

  bool forecastInForce() const;
  bool animating() const { return animating_; }
  bool automatic() const { return automatic_; }
  std::string loadText() const;  // "40/300"

  // ---- The player's taps.
  void forecast();
  void sail(int cloud) { sail(cloud, cloud); }
  void sail(int cloud, int told);   // the server may be told another cloud than the boat is seen to enter
  void toggleAutoSail(int popUpZ);  // stops the run, or asks how long a new one shall be

  void buyTimes(int count);
  void autoSail(int count);
  void updateInfos();
  void callback_boat();

 private:
  void loadBorrowArrowInfo(float);
  void loadBorrowArrowBuyTimes(float);
  void loadCalCallback(float);
  void loadSailCallback(float);
  void loadBackCallback(float);
  void updateAutoSail(float);
  void endAutoSail();

  VoyageView* view_;
  i64 onBoard_ = 0;  // as shown: the state runs ahead while the boat is out
  int levelShown_ = 0, cloud_ = 0, autoLeft_ = 0;
  bool animating_ = false, automatic_ = false;
  bool autoOut_ = false;  // a voyage of a run; the next run waits for it
};

}  // namespace activity
