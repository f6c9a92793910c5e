#include "ui/dialog/dialog_template.h"

#include "engine/director.h"
#include "engine/quick_taps.h"
#include "platform/log.h"
#include "ui/dialog/confirm_box.h"
#include "ui/dialog/message_box.h"
#include "ui/dialog/notice_layer.h"
#include "ui/kit/modal_layer.h"
#include "ui/kit/navigation.h"

constexpr int kAboveContentZ = 1000, kBoxZ = 100;
constexpr float kTickSeconds = 1.0f, kPollSeconds = 0.1f;

DialogCore::DialogCore(const char* family, u8 maskOpacity) : family_(family), maskOpacity_(maskOpacity) {
  fitToScreen(this);
  claimTouches(0, true);
}

DialogCore::~DialogCore() { RemoveAllObserver(); }

CCDialogUiExtTools* DialogCore::toolsOf(Object* opener) { return dynamic_cast<CCDialogUiExtTools*>(opener); }

void DialogCore::openOnScene(CCDialogUiExtTools* opener, const Json::Value& param, int z) {
  m_json = m_jsonCopy = param;
  m_pOpener = opener;
  InitUi();
  showOnScene(this, z);
}

// ---- Building.

void DialogCore::InitUi() {
  m_pMaskLayer = addDim(this, maskOpacity_, 0);
  if (logs::debugging()) logDebug("%s OnInit() m_json = %s", family_, m_json.toStyledString().c_str());
  OnInit();
  if (closing_) return;
  schedule(&DialogCore::tickTime, kTickSeconds);
  schedule(&DialogCore::waitOnCmdIdObserverNotifyProcess, kPollSeconds);
  tickTime(0);
  if (closing_) return;
  InitView(kAllViews);
  addNoticeLayer();
}

void DialogCore::InitView(int tag) {
  std::vector<InitViewStu> views;
  OnInitScrollView(views);
  if (views.empty()) return;
  if (tag == kAllViews || views.size() > m_vecViews.size()) m_vecViews.resize(views.size());
  for (size_t i = 0; i < views.size(); ++i) {
    if (tag != kAllViews && views[i].nTag != tag) continue;
    placeView(views[i]);
    m_vecViews[i] = views[i];
  }
}

void DialogCore::placeView(const InitViewStu& entry) {
  if (!entry.pView) return;
  const Vec offset = entry.offset == Vec{} ? viewOffset(entry.nTag) : entry.offset;
  entry.pView->setInitInfo(entry.bRestoreOffset, offset, entry.pos, entry.size, entry.direction);
  entry.pView->InitUi();
  Node* holder = add(make<Node>(), {}, kAboveContentZ);
  holder->setAnchor(kTopLeft);
  holder->addChild(entry.pView);
}

void DialogCore::dropView(InitViewStu& entry) {
  CCDialogViewUiExt* view = std::exchange(entry.pView, nullptr);
  if (!view) return;
  lastOffsets_[entry.nTag] = view->scrolledBy();
  removeChild(view->parent());
}

void DialogCore::addNoticeLayer() { m_pNoticeLayer = add(make<CCNoticeLayer>(false), {}, kAboveContentZ); }

CCDialogViewUiExt* DialogCore::GetView(int tag) const {
  for (const InitViewStu& entry : m_vecViews) {
    if (entry.nTag == tag) return entry.pView;
  }
  return nullptr;
}

Vec DialogCore::viewOffset(int tag) const {
  if (CCDialogViewUiExt* view = GetView(tag)) return view->scrolledBy();
  auto last = lastOffsets_.find(tag);
  return last == lastOffsets_.end() ? Vec{} : last->second;
}

// ---- Rebuilding and closing.

void DialogCore::Refresh(bool clearChildren) {
  logDebug("%s Refresh bClearChildren = %s", family_, clearChildren ? "true" : "false");
  if (closing_) return;
  m_bClearChildren = clearChildren;
  if (m_bPauseRefresh) {
    m_bPauseFullRefresh = true;
    return logDebug("%s Refresh paused", family_);
  }
  logDebug("%s Refresh...", family_);
  schedule(&DialogCore::delayRefresh);
}

void DialogCore::delayRefresh(float) {
  if (quickTaps::isTouching()) return;
  unschedule(&DialogCore::delayRefresh);
  const std::vector<int> unread = m_vecPendingCmdIds;
  Uninit();
  OnUninit();
  InitUi();
  queueCmdIds(unread);
  doRefreshTriggers();
}

void DialogCore::RefreshView(int tag) {
  if (closing_) return;
  if (m_bPauseRefresh) {
    m_vecPauseViewTags.push_back(tag);
    return logDebug("%s RefreshView paused", family_);
  }
  logDebug("%s RefreshView...", family_);
  std::erase(staleViewTags_, tag);
  staleViewTags_.push_back(tag);
  schedule(&DialogCore::delayRefreshView);
}

void DialogCore::delayRefreshView(float) {
  if (quickTaps::isTouching()) return;
  unschedule(&DialogCore::delayRefreshView);
  for (int tag : std::exchange(staleViewTags_, {})) {
    bool known = false;
    for (InitViewStu& entry : m_vecViews) {
      if (entry.nTag != tag) continue;
      known = true;
      if (entry.pView) entry.pView->OnUninit();
      dropView(entry);
    }
    if (known && !closing_) InitView(tag);
  }
  // A new one, so that it lies above the new views.
  removeChild(m_pNoticeLayer);
  addNoticeLayer();
}

void DialogCore::ResumeRefresh() {
  m_bPauseRefresh = false;
  const std::vector<int> heldViews = std::exchange(m_vecPauseViewTags, {});
  if (std::exchange(m_bPauseFullRefresh, false)) return Refresh(m_bClearChildren);
  for (int tag : heldViews) RefreshView(tag);
}

void DialogCore::Uninit() {
  RemoveAllObserver();
  stopAllActions();
  unschedule(&DialogCore::tickTime);
  unschedule(&DialogCore::waitOnCmdIdObserverNotifyProcess);
  if (!m_bClearChildren) return;
  for (InitViewStu& entry : m_vecViews) dropView(entry);
  for (auto& [tag, animation] : m_mapAnimations) animation = nullptr;
  removeAllChildren();
}

void DialogCore::Close() {
  logDebug("%s Closing...", family_);
  closing_ = true;
  unschedule(&DialogCore::delayRefresh);
  unschedule(&DialogCore::delayRefreshView);
  Uninit();
  schedule(&DialogCore::delayClose);
}

void DialogCore::delayClose(float) {
  unschedule(&DialogCore::delayClose);
  removeFromParent();
}

// ---- Ticks, answers, buttons, boxes.

void DialogCore::tickTime(float) {
  doTriggers();
  if (!closing_) OnTick();
}

// Buttons work again with the answer to an order, so it is read before he can tap.
void DialogCore::cmdIdArrived(int cmdId) {
  CCDialogUiExtTools::cmdIdArrived(cmdId);
  if (!m_vecPendingCmdIds.empty()) schedule(&DialogCore::waitOnCmdIdObserverNotifyProcess);
}

void DialogCore::waitOnCmdIdObserverNotifyProcess(float) {
  if (quickTaps::isTouching()) return;
  schedule(&DialogCore::waitOnCmdIdObserverNotifyProcess, kPollSeconds);
  offerPendingCmdIds(family_);
}

void DialogCore::AddTrigger(int id, bool afterRefresh, Json::Value value) {
  (afterRefresh ? m_vecRefreshTriggers : m_vecTriggers).push_back({id, std::move(value)});
}

void DialogCore::doTriggers() { fire(m_vecTriggers); }
void DialogCore::doRefreshTriggers() { fire(m_vecRefreshTriggers); }

void DialogCore::fire(std::vector<TriggerStu>& triggers) {
  // By index: a trigger may add another, which runs in the same pass.
  for (size_t i = 0; i < triggers.size() && !closing_; ++i) OnTrigger(triggers[i].nId, triggers[i].value);
  triggers.clear();
}

void DialogCore::menuBtnCallback(Object* sender) {
  auto* item = dynamic_cast<Node*>(sender);
  if (!item || closing_) return;
  logDebug("%s menuBtnCallback tag=%d", family_, item->tag());
  OnClick(item->tag());
}

CCOKDialog* DialogCore::openOkBox(DialogCore* dialog, int id, Str text, bool withCheck) {
  auto* box = make<CCOKDialog>(dialog, withCheck);
  box->setStr2(text);
  box->setOnCancel(dialog);
  if (dialog) dialog->m_nDialogId = id;
  showOnScene(box, kBoxZ);
  return box;
}

CCComfirmDialog* DialogCore::openConfirmBox(DialogCore* dialog, int id, Str text, bool withFontSize, float fontSize) {
  auto* box = make<CCComfirmDialog>(dialog);
  withFontSize ? box->setStr3(text, fontSize) : box->setStr(text);
  if (dialog) dialog->m_nDialogId = id;
  showOnScene(box, kBoxZ);
  return box;
}

bool DialogCore::onTouchBegan(const Touch& touch) {
  if (closing_) return true;
  m_nDragId = OnDragBegin(touch.location);
  return OnSwallowsTouches(touch.location);
}

void DialogCore::onTouchMoved(const Touch& touch) {
  if (!closing_) OnDraging(m_nDragId, touch.location);
}

void DialogCore::onTouchEnded(const Touch& touch) {
  if (!closing_) OnDragEnd(m_nDragId, touch.location);
}

void DialogCore::onTouchCancelled(const Touch& touch) { onTouchEnded(touch); }
