#pragma once

#include "platform/json_values.h"
#include "ui/dialog/dialog_tools.h"
#include "ui/dialog/dialog_view.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/screen_name.h"

class CCComfirmDialog;
class CCNoticeLayer;
class CCOKDialog;

// The life of a dialog that is driven by a JSON parameter. Windows derive from CCDialogUiExt<T>, below.
//
// - `OnInit` runs again at every rebuild: it subscribes, builds and reads `m_json` each time, and no pointer to a child
//   outlives a rebuild. Requests that it sends go out again too.
// - Rebuild only through `Refresh` and `RefreshView`. They act on the next frame; `Close` beats both.
// - `OnCmdIdObserver` returns true when it is done, also for ids of no interest. Two arrivals may merge into one call.
//   An answer that is still unread outlives a rebuild.
// - `OnInitScrollView` gives the same views in the same order every time, each made with `make<>`. With
//   `bRestoreOffset` a rebuilt list keeps its place; leave it out for the build that turns a page.
// - There is one box id at a time. After `Close`, touch no child; opening in that frame gives the closing dialog.
class DialogCore : public Layer, public CCDialogUiExtTools, public OnOk, public OnCancel, public OnComfirm {
 public:
  static constexpr int kAllViews = -1;

  struct InitViewStu {
    bool bRestoreOffset = false;
    Vec offset{}, pos{};  // without an offset the place is that before the rebuild
    Size size{};
    int direction = ScrollView::kVertical;
    Weak<CCDialogViewUiExt> pView{};
    int nTag = 0;
  };
  struct TriggerStu {
    int nId;
    Json::Value value;
  };

  ~DialogCore() override;

  void InitUi();
  virtual void InitView(int tag);
  void Refresh(bool clearChildren = true);
  void RefreshView(int tag);
  void PauseRefresh() override { m_bPauseRefresh = true; }  // a flag, not a count
  void ResumeRefresh() override;
  void Uninit();
  void Close();
  // `OnTrigger` gets it at the next tick, or after the next whole rebuild.
  void AddTrigger(int id, bool afterRefresh, Json::Value value = {});
  CCDialogViewUiExt* GetView(int tag) const;  // null while it is being rebuilt
  Vec viewOffset(int tag) const;              // how far that view is scrolled, or was before the rebuild

  // ---- For the dialog to fill in.
  virtual void OnInit() = 0;
  virtual void OnInitScrollView(std::vector<InitViewStu>& views) {}
  virtual void OnUninit() {}  // before a rebuild; not at `Close`
  virtual void OnClick(int tag) {}
  virtual void OnMessage(int tag) {}
  virtual void OnOKDialog(int id, bool ticked, bool cancelled) {}  // a plain OK is (false, false)
  virtual void OnConfirmDialog(int id) {}
  virtual void OnTick() {}  // after `OnInit`, then every second
  virtual void OnTrigger(int id, Json::Value value) {}
  void OnObserver(std::string name, int value) override {}
  bool OnCmdIdObserverImmediately(int cmdId) override { return false; }
  bool OnCmdIdObserver(int cmdId) override { return true; }
  void OnAnimationEnd(int tag) override {}
  // Touches beside the buttons, in screen points.
  virtual int OnDragBegin(Vec point) { return 0; }
  virtual void OnDraging(int dragId, Vec point) {}
  virtual void OnDragEnd(int dragId, Vec point) {}
  virtual bool OnSwallowsTouches(Vec point) { return true; }

  void menuBtnCallback(Object* sender) override;
  void onOk(bool ticked) override { OnOKDialog(m_nDialogId, ticked, false); }
  void onCancel() override { OnOKDialog(m_nDialogId, false, true); }
  void onComfirm() override { OnConfirmDialog(m_nDialogId); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override;

  // ---- Its timers.
  void tickTime(float);
  void waitOnCmdIdObserverNotifyProcess(float);
  void delayRefresh(float);
  void delayRefreshView(float);
  void delayClose(float);
  void doTriggers();
  void doRefreshTriggers();

  Json::Value m_json, m_jsonCopy;  // both start as the opening parameter
  Weak<CCNoticeLayer> m_pNoticeLayer;
  Weak<Node> m_pMaskLayer;
  int m_nDialogId = 0;
  std::vector<InitViewStu> m_vecViews;
  std::vector<TriggerStu> m_vecTriggers, m_vecRefreshTriggers;
  bool m_bClearChildren = true;

 protected:
  void cmdIdArrived(int cmdId) override;
  // `family` begins its log lines.
  DialogCore(const char* family, u8 maskOpacity);
  void openOnScene(CCDialogUiExtTools* opener, const Json::Value& param, int z);
  static CCDialogUiExtTools* toolsOf(Object* opener);
  // Without a dialog the box reports to nobody.
  static CCOKDialog* openOkBox(DialogCore* dialog, int id, Str text, bool withCheck);
  static CCComfirmDialog* openConfirmBox(DialogCore* dialog, int id, Str text, bool withFontSize, float fontSize);

 private:
  void placeView(const InitViewStu& entry);
  void dropView(InitViewStu& entry);
  void addNoticeLayer();
  void fire(std::vector<TriggerStu>& triggers);

  const char* family_;
  u8 maskOpacity_;
  int m_nDragId = 0;
  bool m_bPauseRefresh = false, m_bPauseFullRefresh = false, closing_ = false;
  std::vector<int> m_vecPauseViewTags, staleViewTags_;
  std::map<int, Vec> lastOffsets_;
};

// The base of the newer dialogs: `class Shop : public CCDialogUiExt<Shop>`. At most one of a class is open.
template <class T>
class CCDialogUiExt : public DialogCore, public LiveInstance<T> {
 public:
  using LiveInstance<T>::pThis;

  // While one is alive it is returned as it is.
  static T* addDialogToScene(CCDialogUiExtTools* opener = nullptr, const Json::Value& param = {}, int z = 50) {
    if (pThis) return pThis;
    T* dialog = make<T>();
    dialog->openOnScene(opener, param, z);
    return dialog;
  }
  static T* openedBy(Object* opener, const Json::Value& param, int z) {
    return addDialogToScene(toolsOf(opener), param, z);
  }

  // The answer comes to `OnOKDialog` or `OnConfirmDialog`, with the id.
  static CCOKDialog* addOkDialogToScene(int id, Str text, bool withCheck = false) {
    return openOkBox(pThis, id, text, withCheck);
  }
  static CCComfirmDialog* addConfirmDialogToScene(int id, Str text, bool withFontSize = false, float fontSize = 20) {
    return openConfirmBox(pThis, id, text, withFontSize, fontSize);
  }

 protected:
  CCDialogUiExt() : DialogCore("CCDialogUiExt", 125) {}
};
