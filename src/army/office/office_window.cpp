#include "army/office/force_page.h"
#include "protocol/requests/military_office.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace army {
namespace {

// The player's elite forces on the left, and the page of the chosen one on the right.
class CMilitaryOffice : public Node {
 public:
  CMilitaryOffice() {
    withFiles(
        this,
        {{"UI/a/a{1274..1278}.png", "UI/a/a1274_1.png", "UI/a/a1275_1.png", "UI/a/a1275_2.png", "UI/a/a1087.png"}},
        &CMilitaryOffice::waitRes);
  }

  void waitRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    initUI();
    Packet_C2S_ExtraEliteForceSoldierList().send();
    askThen(this, Packet_C2S_ExtraEliteForcePosList(), nullptr, {.layer = true});
  }

 private:
  void initUI() {
    page_ = add(make<CMilitarySkill>(), {223, 9});
    forces_ = add(make<CMilitarySoldier>(), {9, 9});
    forces_->setCallBack({this, &CMilitaryOffice::soldierSelectCallback});
    notifications::observe(events::kElitePositionsCame,
                           {this, [this] { forces_->setData(military().getPosElites(), CMSType::Office); }});
    notifications::observe(events::kEliteForcesCame, {this, [this] {
                                                        forces_->refresh();
                                                        military().showMilitaryNewGet();
                                                      }});
    // Not yet: the window itself may be about to be put above it.
    scheduleOnce("present", 0, [] { military().showMilitaryNewGet(); });
  }

  void soldierSelectCallback() {
    const int id = forces_->getCurElite();
    page_->setData(id, military().getSoldier(id) ? CMSType::Office : CMSType::Unlock);
    page_->refresh();
  }

  CMilitarySkill* page_ = nullptr;
  CMilitarySoldier* forces_ = nullptr;
  ScreenName name_{"CMilitaryOffice", this};
};

// The military office.
class CMilitaryOfficeBase : public CCDialogBase1 {
 public:
  CMilitaryOfficeBase() { addChild(make<CMilitaryOffice>()); }
};

const Door kDoor = door<CMilitaryOfficeBase>("CMilitaryOfficeBase");

}  // namespace
}  // namespace army
