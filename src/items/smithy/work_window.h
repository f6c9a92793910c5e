#pragma once

#include "items/icon_drag.h"
#include "items/smithy/bench.h"
#include "items/smithy/intensify_panel.h"
#include "state/for_player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

class ItemInfoPanel;

namespace items {

class CCEquipAppend;
class CCRebuildEqPanel;
class IntensifyItemScroll;

// The smithy: the player intensifies his equipment, rebuilds its attributes, and appends stones to it.
class CCIntensifyDialog : public CCDialogBase1 {
 public:
  enum EquipmentAction : u8 { kIntensify = 1, kDegrade, kFastDegrade };
  static inline ForPlayer<Vec> lastPoint{{-1, 0}};  // where the grid stood at the last choice; x -1 before any

  CCIntensifyDialog();

  void loadItems(float);
  void loadRebuildInfo(float);
  void preLoadVoice(float);

  // ---- Tabs.
  MenuItem* getEqRebuild() const { return tabs_[kRebuildTab]; }  // both null while the smithy is too low
  MenuItem* getEqAppend() const { return tabs_[kAppendTab]; }
  void menuIntensifyCallback();
  void menuRebuildEqCallback();
  void menuAppendEqCallback();
  void menuAppendEqCallbackExt(float);
  void menuToEqCallback();
  void appendEquipChange();

  // ---- The bench.
  void menuPutInCallback();
  void menuGetOutCallback();
  void waitPutGetRes(float);

  // ---- Levels up and down (intensifying.cpp).
  void longPressQH();
  void waitLongPressCheck(float);
  void waitRes(float);
  bool mayAct() const;
  void sendAction(EquipmentAction action, u32 uid);
  bool refuse(const char* key);  // says so, and gives false

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;
  void onLeave() override;

 private:
  enum Tab { kIntensifyTab, kRebuildTab, kAppendTab, kTabs };
  enum class Zone { None, List, Main, Material };

  void addButtons();
  void showTab(Tab tab);
  void fillGrid();
  void refreshBench();

  Zone zoneAt(Vec at) const;
  void dropOn(Zone target);
  bench::Slot chosenSlot() const;
  bool benchIsOpen() const;  // a piece can be put there or taken away
  bool benchButtonsWork();
  const char* objectionTo(u32 uid, bench::Slot slot) const;
  void putIn(u32 uid, bench::Slot slot);
  void takeOut(bench::Slot slot);
  void say(const char* key, const char* colour = kToastRed);

  void stopHolding();
  void reportAction(XmlRecord kind);

  IntensifyItemScroll* scroll_;
  IntensifyPanel* intensify_;
  CCRebuildEqPanel* rebuild_;
  CCEquipAppend* append_;
  ItemInfoPanel* popup_;
  CCNoticeLayer* toasts_;
  std::array<MenuItem*, kTabs> tabs_{};
  Tab tab_ = kIntensifyTab;
  bool benchKnown_ = false;  // the server has told what lies there

  IconDrag drag_{this};
  Zone touchZone_ = Zone::None;
  u32 draggedUid_ = 0;

  bench::Slot pendingSlot_ = bench::kMain;
  u32 pendingPutUid_ = 0;  // 0 for a take-out
  // Pieces are dropped, and a held button goes on: only taps on buttons are held back until the answer.
  bool slotBusy_ = false, waitingAction_ = false;
  bool longPressMode_ = false;
  Weak<CCOKDialog> jadeQuestion_;

  Sheets sheets_;
  ScreenSound successSound_{"Sound/16-Strengthen1.mp3"}, failureSound_{"Sound/17-Strengthen2.mp3"},
      rebuildSound_{"Sound/20-Reincarnation.mp3"}, adornSound_{"Sound/26-Adorn.mp3"};
};

}  // namespace items
