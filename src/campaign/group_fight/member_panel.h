#pragma once

#include "config/xml_data.h"
#include "ui/kit/pieces.h"

namespace campaign {

// The hall's right panel: the settings of a new team, or the player's team, whose leader drags the members into order.
class ArmyGroupMember : public Layer {
 public:
  static constexpr int kPlaces = 8;

  ArmyGroupMember();

  void updateInfos();
  void menuCallback(Object* option);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { endDrag(); }

  int teamType, secondOption = 0;
  bool reorderPending = false;

 private:
  struct Drag {
    int source;
    float startY;
    float by = 0;  // upwards, in design points
    bool moving = false;
  };

  void addOptions();
  void addTeam();
  void showOptions();
  void endDrag();
  int members() const;

  const XmlRecord army_;
  const float middle_;
  Node *options_ = nullptr, *team_ = nullptr;
  Label *typeLabel_ = nullptr, *optionLabel_ = nullptr, *count_ = nullptr, *ghostLabel_ = nullptr;
  std::array<MenuItem*, kPlaces> rows_{};
  Sprite* ghost_ = nullptr;
  std::optional<Drag> drag_;
};

}  // namespace campaign
