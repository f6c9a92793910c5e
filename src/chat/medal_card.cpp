#include "chat/medal_card.h"

#include "config/lookups/store_lookups.h"
#include "platform/utf8.h"
#include "state/medal_data.h"
#include "ui/items/item_cells.h"
#include "ui/kit/kit.h"

namespace chat {
namespace {

constexpr int kFirstSeniorMedal = 1000;
constexpr Vec kCorner{315, 70};

}  // namespace

XmlRecord medalRecord(int medalId) {
  return medalId < kFirstSeniorMedal ? StoreLookups::getMedalInfo(medalId) : StoreLookups::getSeniorMedalById(medalId);
}

CCShowMadalInfo::CCShowMadalInfo(int medalId, int level) {
  const XmlRecord medal = medalRecord(medalId);
  if (!medal) return;
  Sprite* back = picture(this, "UI/a/a219.png", {}, kTopLeft);
  back->setPosition(kCorner + Vec{0, back->height()});
  add(iconOf("Image/medal/" + std::string(utf8::substr(medal.text("icon"), 6, 9))),
      kCorner + Vec{45, back->height() / 2});

  const Label* caption = label(this, "dialog.medal.text1", {425, 135}, 14);
  const std::string name = medal.text("name") + (medalId >= kFirstSeniorMedal ? strf(" Lv%d", level) : "");
  label(this, name, {caption->boundingBox().right(), 135}, 14, kWhite, kLeft);

  const std::vector<std::string> lines = MedalData::getMedalInfoByIdAndLv(medalId, level, MedalData::kPlain);
  for (int i = 1; i < std::ssize(lines); ++i)
    textBlock(this, lines[i], {508, kCorner.y + 55 - 20 * i}, 18, {255, 102, 0}, {200, 20, Align::Left});
  if (lines.size() > 3) back->setScaleY(2);
  claimTouches(0, true);
}

float CCShowMadalInfo::getEffectValByLvlAndId(XmlRecord record, int level) {
  const auto values = TextTools::mySplit(record.text("effectValue2"), '|');
  const auto bonuses = TextTools::mySplit(record.text("actAttr"), '|');
  float sum = level >= 1 && level <= std::ssize(values) ? std::atof(values[level - 1].c_str()) : 0;
  for (int i = 0; i < std::min<int>(level / 10, bonuses.size()); ++i) sum += std::atof(bonuses[i].c_str());
  return sum;
}

}  // namespace chat
