#pragma once

#include "engine/sprite.h"
#include "state/for_player.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/map_layer.h"

namespace city {

// The map of the player's city: his buildings, the people who walk between them, and the purses that time online earns.
class CCGameMapBackLayer : public CityMap, public OnOk {
 public:
  static constexpr int kBuildingMenuTag = 11, kLevelLabelTag = 12;
  // Walkers that belong to a feature. Those of a patrol are tagged with their index.
  enum WalkerTag { kMaterialMerchant = 50, kAuctionHerald = 222, kArenaMerchant = 333 };
  enum Direction { kUp, kDown, kLeft, kRight };
  struct Turn {
    std::string pictureClass;
    Direction direction;
  };

  CCGameMapBackLayer();
  ~CCGameMapBackLayer() override;

  void onEnter() override;
  void onEntranceFinished() override;
  void onLeave() override;

  // ---- The map and its buildings.
  void moveMainCity(Vec point) override;
  Vec getLayerSize() const { return background_->contentSize().corner(); }
  MenuItem* building(int slot) const { return buildingMenu_->child<MenuItem>(slot); }
  virtual void menuBuildingCallback(Object* sender);
  void resCheck(bool ok, int code);  // of the port's pictures
  void listener(float);
  void levelUpNotice();
  void lvlupCallback(Node* effect) { effect->removeFromParent(); }
  Sprite* createAnimal(Node* parent, Vec at, int frames, const std::string& prefix, const char* format, float seconds);

  // ---- Walkers.
  MenuItem* walker(int tag) const { return walkerMenu_->child<MenuItem>(tag); }
  void addNpcRun(const std::string& pictureClass, const std::vector<Vec>& path, float speed, int tag);
  void addMovingNPC(int index);
  void addMovingNPCS();  // all that the patrols have met
  void removeNpc(int tag) override;
  void npcListener(float);
  void npcCallBack(Object* sender);
  void waitShopAuctionMsg(float);
  static Action getNpcDirectionAnimate(const std::string& pictureClass, int direction);
  void npc_begin_callBack(Node* walker, Vec start) { walker->setPosition(start); }
  void npc_direction_callBack(Node* walker, const Turn& turn);

  // ---- Purses. Each is known by the seconds online after which it may be opened.
  struct PurseFrames {
    const char* sheet;
    const char* prefix;
    const char* sheetName;
    int count;
    const char* first;
  };
  static inline ForPlayer<std::vector<Vec>> s_WalletPosArrVec;
  static inline ForPlayer<bool> s_bHasWalletPosShuffle;

  MenuItem* purse(u32 seconds) const;
  void walletListener(float);
  void walletShowTimeUpRepeat(float);
  void walletCallBack(Object* sender);
  void waitWalletReward(float);
  void walletFadeOut(Node* opening) { opening->removeFromParent(); }
  void runForeverAnimation(const PurseFrames& frames, Vec at, int tag);
  Sprite* runOnceAnimation(const PurseFrames& frames, Vec at, Action then);

 private:
  void addScenery();
  void addBuildings();
  void addHarbour();
  void showBuildings(int unlabelledSlot);
  void showLevel(int slot);
  void celebrate(int slot);
  void followWalkerNews();
  void makeRoom();
  void openPurse(u32 seconds);

  MapLayer* map_;
  Sprite* background_;
  Menu *buildingMenu_, *purseMenu_, *walkerMenu_;
  Sprite* harbour_ = nullptr;
  std::array<Weak<MenuItem>, 10> walkers_;
  std::set<std::string> walkerSheets_;
  bool builtBeforeBuildings_ = false;
  int patrolsMet_ = 0;                        // as many have been told of
  std::set<u32> pursesAsked_;                 // by their seconds; none is claimed twice
  std::vector<Weak<MenuItem>> pursesTapped_;  // one for each answer that is out, the latest tap last
};

}  // namespace city
