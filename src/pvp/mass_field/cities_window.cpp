#include "pvp/mass_field/schedule.h"

namespace pvp {
namespace {

constexpr int kNameTag = 10, kPanelZ = 51;

// The cities that a mass battle is announced for.
class CCPVPBattleDialog : public ModalLayer {
 public:
  CCPVPBattleDialog()
      : ModalLayer(
            {.back = "UI/a/a136.png", .title = "dialog.pvp.title", .titleAt = Vec{400, 439}, .closeAt = {749, 449}}) {
    for (int i = 0; i < int(cities_.size()); ++i) {
      MenuItem* city = cities_[i] =
          button(menu, {.looks = "c55", .at = {200 + 200 * (i % 3), 300 - 150 * (i / 3)}, .tag = i},
                 {this, &CCPVPBattleDialog::menuCallback});
      picture(city, "d640_1.png", middleOf(city), kCentre, 1)->setScale(0.8f);
      label(city, {}, middleOf(city) - Vec{0, 25}, 20)->setTag(kNameTag);
    }
    showCities();
    watchAnswers<Protocol::Packet_S2C_MutiBattleMsg>(this, &CCPVPBattleDialog::myListener, 0.1f);
  }

  void myListener(float) {
    if (take<Protocol::Packet_S2C_MutiBattleMsg>(this)) showCities();
  }

  void menuCallback(Object* sender) {
    openWindow("CCPVPBattleInfo", {.z = kPanelZ, .p = jsonOf({{"index", static_cast<Node*>(sender)->tag()}})});
  }

 private:
  void showCities() {
    const auto& schedule = GlobelValue::mutiBattleMsgs;
    for (size_t i = 0; i < cities_.size(); ++i) {
      cities_[i]->setVisible(i < schedule.size());
      if (i < schedule.size())
        cities_[i]->child<Label>(kNameTag)->setText(CCDataTools::getWorldName(schedule[i].groupId));
    }
  }

  std::array<MenuItem*, 6> cities_{};
};

const Door kDoor = door<CCPVPBattleDialog>("CCPVPBattleDialog");

}  // namespace
}  // namespace pvp
