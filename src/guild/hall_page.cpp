#include "guild/hall_page.h"

#include "guild/standing.h"
#include "ui/kit/kit.h"

namespace guild {

namespace {

constexpr int kListTab = 22;
constexpr const char* kFarewells[] = {"dialog.cg.text9", "dialog.cg.text10"};

}  // namespace

void HallPage::openPopUp(Node* popUp, int z) {
  popUp_ = popUp;
  showOnScene(popUp, z);
}

void HallPage::closePopUp() {
  if (popUp_) popUp_->removeFromParent();
}

bool HallPage::takeExit() {
  // A refusal comes under the same id.
  if (!take(this, {kExitAnswer}) || player::hasGuild()) return false;
  closePopUp();
  if (const u8 reason = GuildStore::exitCrops.reason; reason < std::size(kFarewells))
    notice(kFarewells[reason], kPopUpZ, this);
  return true;
}

void HallPage::reopenHall() {
  closePopUp();
  removeFromParent();
  openTab(kListTab, {.row = player::hasGuild() ? std::vector{kListTab, 23, 24, 25} : std::vector{kListTab}});
}

}  // namespace guild
