#include "ui/dialog/dialog_tools.h"

#include "engine/notifications.h"
#include "net/observer_param.h"
#include "platform/log.h"
#include "state/answer_interest.h"
#include "state/containers.h"

void CCDialogUiExtTools::ObjHandler::menuBtnCallback(Object* sender) { m_pOwner->menuBtnCallback(sender); }

void CCDialogUiExtTools::ObjHandler::OnObserverNotify(Object* object) {
  auto* param = dynamic_cast<ObserverParamStu*>(object);
  if (!param) return;
  if (param->m_strName == kCmdIdNotification) return m_pOwner->cmdIdArrived(param->m_nValue);
  logDebug("CCDialogUiExt OnObserver name=%s,tag=%d", param->m_strName.c_str(), param->m_nValue);
  m_pOwner->OnObserver(param->m_strName, param->m_nValue);
}

void CCDialogUiExtTools::ObjHandler::OnAnimationEnd(Node* node) {
  logDebug("CCDialogUiExt OnAnimationEnd tag=%d", node->tag());
  m_pOwner->OnAnimationEnd(node->tag());
}

CCDialogUiExtTools::CCDialogUiExtTools() : m_pHandler(std::make_unique<ObjHandler>(this)) {}
CCDialogUiExtTools::~CCDialogUiExtTools() = default;

TapCallback CCDialogUiExtTools::getHandler() const { return {getThis(), &ObjHandler::menuBtnCallback}; }
Callback<Object*> CCDialogUiExtTools::getObserverHandler() const { return {getThis(), &ObjHandler::OnObserverNotify}; }
Callback<Node*> CCDialogUiExtTools::getAnimationHandler() const { return {getThis(), &ObjHandler::OnAnimationEnd}; }

void CCDialogUiExtTools::AddObserver(Str name) {
  m_vecObserverNames.push_back(name);
  notifications::observe(name, getObserverHandler());
}

void CCDialogUiExtTools::RemoveObserver(Str name) {
  auto listed = std::find(m_vecObserverNames.begin(), m_vecObserverNames.end(), name);
  notifications::stopObserving(name, getThis());
  if (listed != m_vecObserverNames.end()) m_vecObserverNames.erase(listed);
}

void CCDialogUiExtTools::RemoveAllObserver() {
  m_vecWatchedCmdIds.clear();
  m_vecPendingCmdIds.clear();
  for (Str name : std::exchange(m_vecObserverNames, {})) notifications::stopObserving(name, getThis());
}

bool CCDialogUiExtTools::IsObserverExist(Str name) const { return holds(m_vecObserverNames, name); }

void CCDialogUiExtTools::PostObserver(Str name, int value) {
  notifications::post(name, make<ObserverParamStu>(name, value));
}

void CCDialogUiExtTools::AddCmdIdObserver(const std::vector<int>& cmdIds) {
  for (int id : cmdIds) showInterestIn(id);
  m_vecWatchedCmdIds.insert(m_vecWatchedCmdIds.end(), cmdIds.begin(), cmdIds.end());
  if (!IsCmdIdObserverExist()) AddObserver(kCmdIdNotification);
}

void CCDialogUiExtTools::watchPositive(std::initializer_list<int> cmdIds) {
  std::vector<int> ids = cmdIds;
  std::erase_if(ids, [](int id) { return id < 1; });
  AddCmdIdObserver(ids);
}

void CCDialogUiExtTools::RemoveCmdIdObserver() {
  m_vecWatchedCmdIds.clear();
  m_vecPendingCmdIds.clear();
  RemoveObserver(kCmdIdNotification);
}

bool CCDialogUiExtTools::IsCmdIdObserverExist() const { return IsObserverExist(kCmdIdNotification); }

void CCDialogUiExtTools::cmdIdArrived(int cmdId) {
  if (holds(m_vecWatchedCmdIds, cmdId) && !OnCmdIdObserverImmediately(cmdId)) queueCmdIds({cmdId});
}

void CCDialogUiExtTools::queueCmdIds(const std::vector<int>& cmdIds) {
  const std::lock_guard lock(getMutex());
  for (int id : cmdIds) {
    if (holds(m_vecWatchedCmdIds, id) && !holds(m_vecPendingCmdIds, id)) m_vecPendingCmdIds.push_back(id);
  }
}

void CCDialogUiExtTools::offerPendingCmdIds(const char* family) {
  if (!IsCmdIdObserverExist()) return;
  const std::lock_guard lock(getMutex());
  for (int cmdId : std::vector(m_vecPendingCmdIds)) {
    const bool done = OnCmdIdObserver(cmdId);
    if (m_vecPendingCmdIds.empty()) return;  // it has closed or unsubscribed
    logDebug("%s OnCmdIdObserver tag=%d %s", family, cmdId, done ? "has been processed" : "will be retried");
    if (done) std::erase(m_vecPendingCmdIds, cmdId);
  }
}
