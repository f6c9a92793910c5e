#include "teambattle/dialog.h"

namespace teambattle {
namespace {

constexpr u8 kMaskOpacity = 150;
constexpr float kPatienceSeconds = 30;

}  // namespace

TeamDialog::TeamDialog() : DialogCore("CCMultiBattleDialogUi", kMaskOpacity) {}

TeamDialog::~TeamDialog() {
  if (holdsOpener_ && m_pOpener) m_pOpener->ResumeRefresh();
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
  awaitAnswers(this, AnswerIds{}, &TeamDialog::giveUp,
               {.every = kPatienceSeconds, .layer = true, .giveUp = kPatienceSeconds});
}

Menu* TeamDialog::addButtons(std::span<const Piece> buttons, Menu* menu) {
  return addPieces(this, buttons, {.menu = menu ? menu : addMenuTo(this, kMenuZ), .byTag = getHandler()});
}

void TeamDialog::openChild(const char* door, const Json::Value& param) {
  openWindow(door, {.p = param, .opener = this});
}

}  // namespace teambattle
