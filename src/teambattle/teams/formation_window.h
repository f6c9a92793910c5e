#pragma once

#include "teambattle/dialog.h"

namespace teambattle {

// The team's thirty places. Everybody may place himself; the leader drags them all. `m_json` is the list of members.
// A marker moves only when the server says so.
class CCMultiBattleFormationDialog : public CCMultiBattleDialogUi<CCMultiBattleFormationDialog> {
 public:
  // A drag id is the tag of a cell (its place + 1), or for a row of the picker minus (the member's index + 1).
  int OnDragBegin(Vec point) override;
  void OnDraging(int id, Vec point) override;
  void OnDragEnd(int id, Vec point) override;
  void OnInit() override;
  void OnClick(int tag) override;
  void OnOKDialog(int id, bool ticked, bool cancelled) override;
  bool OnCmdIdObserverImmediately(int cmdId) override;
  void OnTrigger(int id, Json::Value value) override;

  void closeWithPicker();
  bool isDragging() const { return m_dragStu.isMoved; }

 private:
  struct DragStu {
    int fromTag = 0, toTag = 0;
    Json::Value fromJson;
    bool isMoved = false;
  };

  bool IsMeLeader() const;
  const Json::Value& memberOn(int cellTag) const;  // null on a free one
  int cellUnder(Vec screenPoint) const;            // 0 for none

  void drawRect(Menu* menu, int col, int row);
  void drawFrontTitle();
  Node* createTeamNode(const std::string& name, u8 opacity);
  void showTeamByCellTag(int cellTag, const std::string& name);
  void showMarker(int cellTag, bool shown);
  void tapCell(int cellTag);
  void drop();
  void order(int box, const Json::Value& member, int place);

  Weak<Node> m_gridNode, m_dragNode, m_dropNode;
  std::map<int, Weak<Node>> m_cellNodes;
  DragStu m_dragStu;
  Vec down_;  // where the finger has come down, also on the picker
  int m_pendingCellTag = 0;
  int ordered_ = 0;    // the box whose order the server has not carried out yet
  Json::Value asked_;  // that member, on his new place
};

// All members, eight to a page, for the leader to drag onto the grid behind it. `m_json` is the formation's list.
class CCMultiBattleFormationSelectDialog : public CCMultiBattleDialogUi<CCMultiBattleFormationSelectDialog> {
 public:
  // It lets every touch go on: the formation leaves alone those that fell on the panel.
  CCMultiBattleFormationSelectDialog() { claimTouches(0, false); }

  int OnDragBegin(Vec point) override;
  void OnDraging(int id, Vec point) override;
  void OnDragEnd(int id, Vec point) override;
  bool OnSwallowsTouches(Vec point) override;
  void OnInit() override;
  void OnClick(int tag) override;
  bool OnCmdIdObserverImmediately(int cmdId) override;

  bool tookLastTouch() const { return tookLastTouch_; }

 private:
  void showPage(int page);

  Weak<Node> m_listPanel, m_listNode;
  int m_page = 1;
  std::vector<Weak<Node>> m_rowSprites;
  bool tookLastTouch_ = false;
};

// Members for someone who opens these windows without a team.
void exampleMembers(Open& open);

}  // namespace teambattle
