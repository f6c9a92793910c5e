#include "protocol/requests/equipment.h"
#include "state/events.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/weapon_generals.h"
#include "ui/items/weapon_panel.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace items {
namespace {

// The strongest weapon first; generals without one last.
struct WeaponGeneralCompare {
  bool operator()(XmlRecord a, XmlRecord b) const {
    if (a.ident() == 0 || b.ident() == 0) return a.ident() != 0;
    const auto first = weapon::stepOf(a.ident()), second = weapon::stepOf(b.ident());
    return first && (!second || *second < *first);
  }
};

// The generals who can own an exclusive weapon, and the chosen one's weapon to raise.
class CExWeaponDlg : public Layer {
 public:
  CExWeaponDlg() {
    setAnchor(kBottomLeft);
    ask(this, Packet_C2S_ExWeaponList(), &CExWeaponDlg::loadWeapons);
  }

  void loadWeapons(float) {
    if (!take<Packet_S2C_ExclusvieWeaponInfo>(this)) return;
    ask(this, Packet_C2S_ExWeaponMeterial(), &CExWeaponDlg::loadMaterial);
  }

  void loadMaterial(float) {
    if (take<Packet_S2C_ExclusvieWeaponResourseNew>(this)) initUI();
  }

  void generalCallback(XmlRecord general) {
    logDebug("ident=%d", general.ident());
    detail_->refresh(general.ident());
  }

 private:
  void initUI() {
    Sprite* background = picture(this, "UI/a/a107.png", kScreenCentre);
    column_ = background->add(CGeneralList::node(), {8, 6});
    detail_ = background->add(CExWeaponDetail::node(kWeaponManaged), {143, 6});
    column_->setGeneralCallBack({this, &CExWeaponDlg::generalCallback});

    std::vector<XmlRecord>& generals = column_->getGeneralDatas();
    std::stable_sort(generals.begin(), generals.end(), WeaponGeneralCompare());
    column_->updateList();
    for (XmlRecord general : generals) showStar(general.ident());
    if (!generals.empty()) detail_->refresh(generals.front().ident());
    notifications::observe(events::kWeaponUpgraded,
                           {this, [this](Object* posted) {
                              showStar(events::payload<Packet_S2C_ExclusvieWeaponUpgrade>(posted).generalId);
                            }});
  }

  void showStar(int general) { column_->setGeneralStar(general, weapon::owned(general)); }

  ScreenName name_{"CExWeaponDlg", this};
  CGeneralList* column_ = nullptr;
  CExWeaponDetail* detail_ = nullptr;
};

// The weapon page under the generals' tabs. The window keeps the touches for it.
class CExWeaponDlgBase : public CCDialogBase1 {
 public:
  CExWeaponDlgBase() { addChild(make<CExWeaponDlg>()); }
};

const Door kDoor = door<CExWeaponDlgBase>("CExWeaponDlgBase");

}  // namespace
}  // namespace items
