#include "generals/draws/draw_window.h"
#include "ui/items/weapon_generals.h"
#include "ui/items/weapon_panel.h"

namespace generals {
namespace {

constexpr Vec kListAt{650, 6};

// Picks the general at whose weapon the exclusive draws aim.
class SupGeneralLayer : public ModalLayer {
 public:
  SupGeneralLayer() : ModalLayer({.dim = 150, .close = nullptr}) {
    generals_ = add(CGeneralList::node(), kListAt);
    generals_->setIsFromSup(true);
    generals_->setGeneralCallBack({this, &SupGeneralLayer::generalCallback});
    weapon_ = add(CExWeaponDetail::node(kWeaponOfDraw), {8, 6});
    // In a menu of its own, to be asked before the list whose corner it covers.
    button(addMenuTo(this, 1), {.looks = "c272", .at = kListAt + Vec{129, 425}},
           {this, &SupGeneralLayer::closeCallback});
    refresh();
  }

  void generalCallback(XmlRecord general) {
    s_supGeneralId = general.ident();
    Protocol::Packet_C2S_ExWeaponAppoint_General::of(s_supGeneralId).send();
    s_supGeneralId == 0 ? closeCallback() : refresh();
  }

  void closeCallback() {
    if (CCNewAppointDialog* window = openDrawWindow()) window->setSupId(s_supGeneralId);
    removeFromParent();
  }

 private:
  void refresh() {
    generals_->setGeneralsSelected(false);
    if (s_supGeneralId != 0) generals_->setGeneralSelected(s_supGeneralId, true);
    weapon_->refresh(s_supGeneralId != 0 ? s_supGeneralId : generals_->getGeneralData(0).ident());
  }

  CGeneralList* generals_;
  CExWeaponDetail* weapon_;
};

const Door kDoor = door<SupGeneralLayer>("SupGeneralLayer");

}  // namespace
}  // namespace generals
