#pragma once

#include "engine/label.h"
#include "engine/sprite.h"
#include "items/etching/etches.h"

class ListView;

namespace items {

// The player's etches, one cell each.
class EtchItemStorage : public Node {
 public:
  EtchItemStorage();

  void reload();  // empty until the server has answered
  void loadInfo(float);
  std::optional<Etch> selection() const;
  std::optional<Etch> getSelectMenulInfo();  // the etch under the finger, which becomes the selection

 private:
  std::vector<Etch> etches_;
  ListView* cells_;
};

// One piece with its three notches and what each adds.
class EtchItemInfoPanle : public Node {
 public:
  explicit EtchItemInfoPanle(EtchItemStorage* store);

  void updateInfos(u32 uid);
  std::optional<Etch> getSelectMenulId() const;  // the etch under the finger

  void brand(Etch etch);
  void separate(int notchKind);
  void waitEtchRes(float);
  void waitSepaRes(float);

 private:
  void showChange(const char* key);
  void showNotches();
  void menuItemCallBack(Object* sender);
  void dropSelection();
  void menuEtchCallBack();
  void menuSeparateCallBack();

  EtchItemStorage* store_;
  Sprite* picture_;
  Menu* notches_;
  std::array<Label*, kNotches> values_;
  Weak<Node> frame_;
  u32 uid_ = 0;
  int selectedKind_ = -1;
  bool busy_ = false;  // until the answer: etches are dropped, and only buttons are held back
};

}  // namespace items
