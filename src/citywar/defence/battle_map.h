#pragma once

#include "citywar/defence/field_parts.h"
#include "ui/kit/with_files.h"

class MapLayer;

namespace citywar::defence {

class CityBattleMenuLayer;

// The field of the city defence battle: the player taps a cell beside his troop, and sees what the server makes of it.
// It is only made for a player who is in the line-up.
class CityBattleFightLayer : public Layer, public LiveInstance<CityBattleFightLayer> {
 public:
  explicit CityBattleFightLayer(const Protocol::Player& own);
  void onEnter() override;
  void onLeave() override;

  static constexpr int tagOf(Cell cell) { return cell.x << 16 | cell.y; }

  void testClick(Object* sender);
  void moveBackHome();
  void upLvlSoilder();
  void attackCamp(Cell cell);

  void checkZB(float);
  void playerMoveListener(float);
  void playerShapeChangeListener(float);
  void myBattleListener(float);
  void robberStatusListener(float);
  void gameGateListener(float);

  void waitSelfMoveRes(float);
  void waitMoveToGate(float);
  void waitMoveCamp(float);
  void waitFightRobber(float);
  void waitMoveBackRes(float);
  void waitSoldierLvlUp(float);

  bool isMovePending = false;
  Weak<CityBattleMenuLayer> menuLayer;

 private:
  enum Flag : u8 {
    kMovable = 1,
    kWater = 2,
    kEnemy = 4,
    kOwnGate = 8,
    kEnemyGate = 16,
    kOwnCamp = 32,
    kEnemyCamp = 64
  };
  enum class Target { None, Ground, Enemy, Gate, Camp, Robber };

  struct Gate {
    int id;
    Cell cell;
    Node* picture;
    TextNode* health;
  };
  struct Robber {
    int id;
    Cell cell;
    std::string place;  // as the table writes it
    Sprite* picture;
  };

  void addGround();
  void addCells();
  void addRobbers();
  void addGates();
  void addCamps();
  void addFigures(const Protocol::Player& own);
  void listen();

  bool has(Cell cell, int flags) const { return cellFlags_[cell] & flags; }
  void mark(Cell cell, int flags, bool set = true);
  const Robber* robberOn(Cell cell) const;
  Target targetOn(Cell cell) const;

  void addMyPosDirect();
  void removeMyPosDirect();
  void renewMarkers();
  void selfMoveAction();
  void playerMoveAction(FieldFigure& figure);
  void walk(FieldFigure& figure, Cell to, Callback<> arrived);
  void updateShoulderLayer(const FieldFigure& figure);
  void closeShoulderLayer(const FieldFigure& figure);
  void showWhatIsSeen();
  void showGates();
  void showCamps();
  void returnToCamp();
  void endMove();

  Sheets sheets_;
  int side_;
  MapLayer* panZoomLayer = nullptr;
  FieldFog* fog_ = nullptr;
  Node* markers_ = nullptr;
  PerCell<u8> cellFlags_;
  PerCell<Target> targets_;  // what the markers offer
  std::vector<Gate> gates_;
  std::vector<Robber> robbers_;
  std::vector<FieldFigure*> playerFigures;
  FieldFigure* own_ = nullptr;
  TextNode* campHealthLabels[2] = {};
};

}  // namespace citywar::defence
