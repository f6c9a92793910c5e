#include "citywar/war_map/war_pieces.h"
#include "ui/kit/with_files.h"

namespace citywar {

namespace {

// In which of his bases the player raises new armies.
class WarFightCreateArmyChooseCity : public ModalLayer {
 public:
  WarFightCreateArmyChooseCity(int cityId, Callback<int> chosen) : m_cityId(cityId), m_chosen(std::move(chosen)) {
    withFiles(this, {{"UI/a/a549.png"}}, &WarFightCreateArmyChooseCity::resCheck);
  }

  void menuCloseCallback(Object*) override {
    if (m_cityId != 0) m_chosen(m_cityId);
    removeFromParent();
  }

 private:
  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return tell("worldfight.label.text31");
    addFrame({.back = "UI/a/a158.png", .title = "worldfight.label.text135", .titleAt = Vec{400, 420}, .closeInset = 0});
    picture(this, "UI/a/a549.png", {400, 230});
    auto* radio = addMenuTo<MyRadioMenu>(this, 10);
    for (int i = 0; const WorldCityBaseInfo& base : ownBases()) {
      const int cityId = base.cityId;
      MenuItem* item = button(
          radio, {.looks = {"d852.png", "d852_1.png"}, .at = {185 + 145 * (i % 4), 315 - 160 * (i / 4)}, .tag = cityId},
          {this, [this, cityId] { m_cityId = cityId; }});
      ++i;
      label(item, cityName(cityId), middleOf(item) - Vec{0, 40}, 18, kCream);
      Node* city = picture(item, cityFrame(cityId), middleOf(item) + Vec{0, 10}, kCentre, 1);
      if (city->width() > 0) city->setScale(75 / city->width());
      if (cityId != m_cityId) continue;
      item->selected();
      radio->setOnSelectItem(item);
    }
  }

  int m_cityId;
  Callback<int> m_chosen;
};

const Door kDoor = door("WarFightCreateArmyChooseCity", [](const Open& open) -> Node* {
  const auto* chosen = open.carried<Callback<int>>();
  return make<WarFightCreateArmyChooseCity>(jsonInt(open.p, "cityId"), chosen ? *chosen : nullptr);
});

}  // namespace

}  // namespace citywar
