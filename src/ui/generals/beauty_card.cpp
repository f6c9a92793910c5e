#include "ui/generals/beauty_card.h"

#include "config/lookups/beauty_lookups.h"
#include "protocol/beauties.h"
#include "state/globel_value.h"
#include "ui/generals/general_card.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace {

Colour colourOfRank(int rank) {
  constexpr Colour kByRank[] = {{255, 68, 221}, {255, 204, 0}, {255, 0, 0}};
  return rank >= 1 && rank <= 3 ? kByRank[rank - 1] : kWhite;
}

}  // namespace

CCBosomFriendInfoPanel::CCBosomFriendInfoPanel() {
  const Sprite* back = addCardBack(this, "UI/a/a829.png");
  const Vec top{back->width() / 2, back->height()};
  picture(this, "UI/a/a113.png", top - Vec{0, 90});
  headPicture = picture(this, CCReourceManager::kStandByPicture, top - Vec{0, 90});
  headPicture->setScale(0.75f);
  headPicture->setVisible(false);

  auto line = [&](const char* caption, float down, float valueX, Colour ink) {
    Sprite* bar = picture(this, "UI/a/a111.png", top - Vec{0, down});
    label(bar, caption, {30, bar->height() / 2}, 16);
    return label(this, {}, bar->position() + Vec{valueX, 0}, 14, ink);
  };
  nameLabel = line("general.info.friend.text1", 170, 15, kWhite);
  levelLabel = line("general.info.friend.text2", 210, 15, kWhite);
  bonusLabel = line("general.info.friend.text3", 250, 20, {77, 215, 39});
}

void CCBosomFriendInfoPanel::updateInfo(int beautyId) {
  if (!visible()) return;
  const XmlRecord beauty = BeautyLookups::getGirlProperty(std::to_string(beautyId));
  const int rank = beauty.integer("iconType");
  if (beauty)
    resources().spriteChangeFile(headPicture, "Image/" + beauty.text("icon"), CCReourceManager::kStandByPicture);
  headPicture->setVisible(bool(beauty));
  nameLabel->setText(beauty.text("name"));
  nameLabel->setColour(colourOfRank(rank));

  const auto& friends = GlobelValue::bosomFriendInfo.friends;
  const auto own =
      std::find_if(friends.begin(), friends.end(), [&](auto& each) { return each.npcId == u32(beautyId); });
  const bool known = beauty && own != friends.end();
  levelLabel->setText(known ? std::to_string(own->favour) : "");
  bonusLabel->setText(known ? BeautyLookups::getEffectById(beauty.text("attrType"), false) + "+" +
                                  TextTools::floatTostr(float(0.1 + 0.05 * rank) * own->favour) + "%"
                            : "");
}
