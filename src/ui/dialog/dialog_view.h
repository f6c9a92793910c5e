#pragma once

#include "engine/scroll_view.h"
#include "ui/dialog/dialog_tools.h"

// A scrolling view of a template dialog. A rebuilt view is a new object.
//
// Its content hangs from the dialog's point (20, 40 + view height) wherever the view stands, so rows have negative y.
// Its buttons go into a MyMenu, and fire only if the touch began inside the view.
class CCDialogViewUiExt : public ScrollView, public CCDialogUiExtTools {
 public:
  // In design points, but for the offset: how far from its first row and column the view stands. Without
  // `restoreOffset` it starts with them.
  void setInitInfo(bool restoreOffset, Vec offset, Vec pos, Size size, int direction);
  virtual void InitUi();
  Vec scrolledBy() const;  // from the first row and column

  // Builds on `m_pContentNode` and says how far the content reaches. The second form is for both directions.
  virtual void OnInit(float& extent, bool& showArea) = 0;
  virtual void OnInit(float& width, float& height, bool& showArea) {}
  virtual void OnUninit() {}  // only before `RefreshView`
  virtual void OnClick(int tag) {}
  virtual void OnMessage(int tag) {}

  // Opens the waiting layer and calls `OnMessage(tag)` when all these answers have come anew. 0 is no id.
  void BindMessage(int tag, u32 id1, u32 id2 = 0, u32 id3 = 0, u32 id4 = 0, u32 id5 = 0, u32 id6 = 0, u32 id7 = 0);
  void waitResponse(float);

  void menuBtnCallback(Object* sender) override;
  void OnObserver(std::string name, int value) override {}
  bool OnCmdIdObserverImmediately(int cmdId) override { return false; }
  bool OnCmdIdObserver(int cmdId) override { return true; }  // never called: a view has no poll
  void OnAnimationEnd(int tag) override {}
  void PauseRefresh() override {}
  void ResumeRefresh() override {}

 protected:
  bool m_bRestoreOffset = false;
  Vec m_offset, m_pos;
  Size m_size;
  int m_direction = kVertical;
  int m_nMsgTag = 0;
  std::vector<u32> m_vecBindMsgIds;
  Node* m_pContentNode = nullptr;

 private:
  Size buildContent();
};
