#pragma once

#include "pvp/competition/screens.h"

namespace pvp {

enum class GoodState { Open, RankTooLow, LevelTooLow };
GoodState stateOf(const JsonType::Goods& good);

// The details of one good.
class CGoodSingleShow : public Node {
 public:
  CGoodSingleShow();
  void show(const JsonType::Goods& good);

 private:
  void dunwuCallback();

  Sprite* icon_;
  Label *name_, *count_, *rank_;
  MenuItem* developButton_;
  XmlRecord record_;
};

// A shop's goods, grouped by the level that opens them, beside the details of the chosen one.
class CExchangeList : public Node {
 public:
  explicit CExchangeList(Callback<> picked);

  void updateList(const CompetitionGoods::Pages& pages);
  const std::optional<JsonType::Goods>& getSelectGood() const { return chosen_; }

 private:
  void addCell(Node* content, Menu* menu, const JsonType::Goods& good, Vec at);
  void goodCallback(const JsonType::Goods& good, Node* item);

  Callback<> picked_;
  Node* grid_;
  CGoodSingleShow* details_;
  Weak<Node> marker_;
  std::optional<JsonType::Goods> chosen_;
};

}  // namespace pvp
