#pragma once

#include <bitset>

#include "shops/jars/jar_rules.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

namespace shops {

// What tells the three pages of jars apart.
struct JarPage {
  using Mask = u32 Protocol::Packet_S2C_PlayJarInfo::*;

  u32 type;
  const char *back, *title, *ownSheet;
  const char* jar;  // the start of its frames' names
  Mask broken, won;
  float markInset, markScale;
  bool bombBlocksScreen;
  const char *previous, *next;
  int levelForNext;
  const char* tooLowForNext;
};

// Sixteen jars to break with a hammer or all at once with a bomb, each hiding one of the rewards above them.
// Its looks are in jar_screen.cpp, its game in jar_window.cpp.
class JarWindow : public ModalLayer, public OnOk {
 public:
  explicit JarWindow(const JarPage& page);
  ~JarWindow() override;

  void resCheck(bool ok, int code);
  void waitForDownload(float);
  void loadInfo(float);
  void infoListener(float);
  void waitJarHit(float);
  void waitBomb(float);
  void waitLHJReset(float);
  using OnOk::onOk;
  void onOk(bool ticked) override;

  void jarClickCallback(Object* sender);
  void zdClickCallback();
  void lhjClickCallback();
  void menuChatCallback();
  void pageUp();
  void pageDown();
  void onLeave() override;

 private:
  static constexpr int kTheBomb = -1;

  // ---- The game.
  void start();
  void chuiZiCallback(int jar);
  int priceOf(int jarOrBomb) const;
  void askPrice(int jarOrBomb);
  void hit(int jar);
  void animLzdCallback();
  void movetoendbombCallback(int slot);
  void redeal();
  void animLHJCallback();
  void turnTo(const char* page);
  void blockScreen(bool blocked);
  int standing() const { return jars::kJars - broken_.count(); }

  // ---- The screen.
  void layOut();
  void addJars();
  void showPrices();
  void showGold();
  void showMyJars();
  static void showWins(Node* rows, const std::list<Protocol::PlayJarRecord>& wins);
  static std::string winText(const Protocol::PlayJarRecord& win);
  void breakJar(int jar, float delay);
  void sendReward(int jar, int slot, Callback<> landed);
  void markWon(int slot);
  void disMissJars();
  void reShowJars();

  const JarPage& page_;
  XmlRecords rewards_;
  Sheets sheets_;
  std::vector<std::string> bombSheets_;
  ScreenSound hitSound_{"Sound/29-Choose.mp3"}, bombSound_{"Sound/41-Bomb.mp3"},
      dealSound_{"Sound/20-Reincarnation.mp3"};

  std::bitset<jars::kJars> broken_, won_;
  int askedJar_ = kTheBomb, rewardsInFlight_ = 0;
  i64 shownGold_ = 0;
  bool hammerBusy_ = false, blocking_ = false;
  bool hitPending_ = false;    // the hammer orders, after the tap
  bool resetPending_ = false;  // until new jars stand

  std::vector<SpriteItem*> jars_;  // empty until the server has told how they stand
  std::vector<Sprite*> slots_;
  Node *flights_ = nullptr, *allWins_ = nullptr, *ownWins_ = nullptr;
  SpriteItem* lever_ = nullptr;
  Sprite* freeHits_ = nullptr;
  TextNode *gold_ = nullptr, *hitPrice_ = nullptr, *bombPrice_ = nullptr;
};

}  // namespace shops
