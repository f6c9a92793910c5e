#include "activity/festival/festival_gifts.h"

#include "ui/kit/countdown.h"

namespace activity {

i64 festivalSecondsLeft() {
  const auto& festival = GlobelValue::loadFestivalInfo;
  return festival.receivedAt.at + festival.secondsLeft - now();
}

bool takeFestivalGift(CCNoticeLayer* notices) {
  constexpr const char* kKinds[] = {"festival.zhanGong", "festival.soul", "festival.coin", "festival.order"};
  const auto& gift = GlobelValue::drawFestivalGift;
  if (gift.result != 0) return false;
  const std::string kind = gift.giftType < std::size(kKinds) ? gameText(kKinds[gift.giftType]) : "";
  toast(gameText("festival.draw") + std::to_string(gift.value) + kind, kToastGreen, {400, 160}, notices);
  return true;
}

void FestivalStanding::addRow(CDialogProPertyWidget& row, Node* parent, const char* name, Vec at, int z) {
  row.setSprite("UI/a/a129.png", 16, 49, 38);
  parent->add(row.getSprite(), at, z);
  row.setPropertyName(gameText(name));
  row.getPropertyName()->setColour(kCream);
  row.getPropertyValue()->setColour({255, 255, 51});
}

void FestivalStanding::show() {
  const auto& festival = GlobelValue::loadFestivalInfo;
  points.setPropertyValue(std::to_string(festival.points));
  gifts.setPropertyValue(std::to_string(festival.giftsLeft));
}

}  // namespace activity
