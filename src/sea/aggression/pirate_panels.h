#pragma once

#include "engine/label.h"
#include "engine/layer.h"
#include "engine/menu.h"
#include "protocol/sea_aggression.h"

namespace sea {

// The last five attacks on the pirates; a tap on one plays its battle.
class CCKjhdBattleInfoLayer : public Layer {
 public:
  explicit CCKjhdBattleInfoLayer(Callback<u64> battleCallback);

  void addDefInfo();
  void addBattleInfo(const Protocol::Packet_S2C_SeaAggressionAttackBattleResult& battle);

 private:
  void addLine(const std::string& text, Colour colour, TapCallback tap);

  Callback<u64> battleCallback_;
  Menu* lines_;
  int added_ = 0;
};

// The best two players or the best ten, above the player's own rank.
class CCKjhdScroeLayer : public Layer {
 public:
  CCKjhdScroeLayer();

  bool showAllScore();  // swaps the two lists; true if the long one shows now
  void updateRank(const std::vector<Protocol::PlayerGrade>& grades);
  void updatePersionRank();

 private:
  struct Row {
    Node* node;
    TextNode *rank, *name, *score;
  };
  struct Board {
    Node* back;
    std::vector<Row> rows;
    Row own;
  };

  static Row addRow(Node* back, float y, Colour colour);
  Board addBoard(const char* frame, Vec at, int rows, float top);

  Board full_, short_;
};

}  // namespace sea
