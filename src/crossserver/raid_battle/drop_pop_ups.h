#pragma once

#include "crossserver/raid/raid_parts.h"
#include "protocol/bag.h"

namespace crossserver {

// A pop-up of battle flags, each of which tells of itself while the finger is on it.
class RaidFlagsPopUp : public ModalLayer {
 public:
  ~RaidFlagsPopUp() override { closeItemPanel(); }  // the next drops may replace it under the finger

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch&) override { closeItemPanel(); }
  void onTouchCancelled(const Touch&) override { closeItemPanel(); }

 protected:
  RaidFlagsPopUp(const char* back, float okY, bool previews = false);

  // Returns the middle of its lower edge.
  Vec addFlag(Node* parent, u32 itemId, const std::vector<Protocol::BattleFlagEffect>& effects, Vec at);
  void addDrop(Node* parent, const Protocol::CrossBattleFlagDroped& drop, Vec at);

 private:
  void closeItemPanel();

  std::vector<std::pair<Node*, Protocol::Packet_S2C_LoadSingleEquipmentInfo>> m_itemPictures;
  Weak<Node> m_itemPanel;
  bool previews_;
};

// What one enemy dropped: after the fight for the player, from the map for everybody.
class DropDlg : public RaidFlagsPopUp {
 public:
  DropDlg(const CBMgr::Drop& answer, bool fromResult);
};

// All that a cleared map has dropped.
class DropAllDlg : public RaidFlagsPopUp {
 public:
  explicit DropAllDlg(const std::vector<CBMgr::Drop>& answers);
};

}  // namespace crossserver
