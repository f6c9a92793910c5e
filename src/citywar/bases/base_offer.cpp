#include "citywar/bases/base_offer.h"

namespace citywar {

namespace {

constexpr i64 kBaseFood = 200;

}  // namespace

std::string baseSiteName() {
  return gameText("worldfight.label.text32") + "[" +
         figure(i64(GlobelValue::s_worldCityEnter.commonBaseNum) -
                std::ssize(GlobelValue::s_worldCityEnter.resources)) +
         "]";
}

WarFightCreateBaseNotice::WarFightCreateBaseNotice(int cityId)
    : ModalLayer({.back = "UI/a/a144.png", .at = {115, 210}, .claim = Frame::Inside, .close = nullptr}),
      m_cityId(cityId) {
  const WorldCityInfo* city = listedCity(cityId);
  const std::string lines[] = {
      cityName(cityId),
      gameText("worldfight.label.text242", cityRecord(cityId).number("ration") * SideStrength().foodFactor()),
      gameText("worldfight.label.text243", GlobelValue::s_worldCityEnter.commonBaseNum),
      gameText("worldfight.label.text244", GlobelValue::s_worldCityEnter.armyNum),
      city ? gameText("worldfight.label.text245", city->defence) : ""};
  const float middle = background->width() / 2;
  for (int i = 0; const std::string& line : lines)
    label(background, line, {middle, background->height() - 10 - 40 * i++}, 16);
  Node* found = button(menu, {"c47", "worldfight.label.text241", background->boundingBox().origin() + Vec{middle, 40}},
                       {this, &WarFightCreateBaseNotice::menuCreateBase});
  playForever(found, {"QT054_00%02d.png", 12, 1}, middleOf(found), 1);
}

void WarFightCreateBaseNotice::createBase() {
  if (pThis) pThis->menuCreateBase();
}

void WarFightCreateBaseNotice::menuCreateBase() {
  confirm(this, "worldfight.label.text246", [this] {
    if (warFood() < kBaseFood) return tell("worldfight.label.text247");
    ask(this, Packet_C2S_WorldCityBaseCreate::of(m_cityId), &WarFightCreateBaseNotice::createBaseRes, {.layer = true});
  });
}

void WarFightCreateBaseNotice::createBaseRes(float) {
  if (!take<Packet_S2C_WorldCityCommonBaseCreate>(this)) return;
  toast("worldfight.label.text248", kToastYellow);
  removeFromParent();
  notifications::post(kBaseFoundedEvent);
}

}  // namespace citywar
