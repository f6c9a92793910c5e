#include "pvp/mass_field/schedule.h"
#include "ui/kit/list.h"

namespace pvp {
namespace {

constexpr int kPanelZ = 51;

// The cities that a mass battle is announced for.
class CCPVPBattleDialog : public ModalLayer {
 public:
  CCPVPBattleDialog()
      : ModalLayer(
            {.back = "UI/a/a136.png", .title = "dialog.pvp.title", .titleAt = Vec{400, 439}, .closeAt = {749, 449}}) {
    cities_ = list(this, {.pos = {100, 75},
                          .view = {600, 300},
                          .grid = {3, 200, 150, 100, 75},
                          .count = int(schedule().size()),
                          .id = [](int i) { return schedule()[i].groupId; },
                          .cell = [this](int i) { return cityButton(i); }});
    watchAnswers<Protocol::Packet_S2C_MutiBattleMsg>(this, &CCPVPBattleDialog::myListener, 0.1f);
  }

  void myListener(float) {
    if (take<Protocol::Packet_S2C_MutiBattleMsg>(this)) cities_->reload(schedule().size());
  }

  void menuCallback(Object* sender) {
    openWindow("CCPVPBattleInfo", {.z = kPanelZ, .p = jsonOf({{"index", static_cast<Node*>(sender)->tag()}})});
  }

 private:
  static std::vector<Protocol::Packet_S2C_MutiBattleMsg>& schedule() { return GlobelValue::mutiBattleMsgs; }

  Node* cityButton(int i) {
    MenuItem* city = button(nullptr, {.looks = "c55", .tag = i}, {this, &CCPVPBattleDialog::menuCallback});
    picture(city, "d640_1.png", middleOf(city), kCentre, 1)->setScale(0.8f);
    label(city, CCDataTools::getWorldName(schedule()[i].groupId), middleOf(city) - Vec{0, 25}, 20);
    return city;
  }

  ListView* cities_;
};

const Door kDoor = door<CCPVPBattleDialog>("CCPVPBattleDialog");

}  // namespace
}  // namespace pvp
