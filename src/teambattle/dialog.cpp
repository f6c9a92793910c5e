#include "teambattle/dialog.h"

#include "state/containers.h"

namespace teambattle {
namespace {

constexpr u8 kMaskOpacity = 150;
constexpr float kPollSeconds = 0.1f, kPatienceSeconds = 30;

}  // namespace

TeamDialog::TeamDialog() : DialogCore("CCMultiBattleDialogUi", kMaskOpacity) {
  schedule(&TeamDialog::offerUnread, kPollSeconds);
}

TeamDialog::~TeamDialog() {
  if (holdsOpener_ && m_pOpener) m_pOpener->ResumeRefresh();
}

bool TeamDialog::OnCmdIdObserverImmediately(int cmdId) {
  if (!holds(unread_, cmdId)) unread_.push_back(cmdId);
  return true;
}

void TeamDialog::offerUnread(float) {
  for (int cmdId : std::vector(unread_)) {
    if (!IsCmdIdObserverExist()) return;
    const bool done = OnCmdIdObserver(cmdId);
    logDebug("CCMultiBattleDialogUi OnCmdIdObserver tag=%d %s", cmdId, done ? "has been processed" : "will be retried");
    if (done) std::erase(unread_, cmdId);
  }
}

void TeamDialog::holdOpener() {
  holdsOpener_ = true;
  if (m_pOpener) m_pOpener->PauseRefresh();
}

void TeamDialog::holdWhile(std::function<bool()> covered) {
  PauseRefresh();
  pollUntil(this, std::not_fn(std::move(covered)), [this] { ResumeRefresh(); });
}

void TeamDialog::awaitScreen() {
  awaitAnswers(this, AnswerIds{}, &TeamDialog::giveUp, {.every = kPatienceSeconds, .layer = true});
}

Menu* TeamDialog::addButtons(std::span<const Piece> buttons, Menu* menu) {
  return addPieces(this, buttons, {.menu = menu ? menu : addMenuTo(this, kMenuZ), .byTag = getHandler()});
}

void TeamDialog::openChild(const char* door, const Json::Value& param) {
  openWindow(door, {.p = param, .opener = this});
}

}  // namespace teambattle
