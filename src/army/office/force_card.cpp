/*
 * Builds the card of an elite force from the tables: a frame with the name and, for the full card,
 * the connected soldier and the badge of the camp.
 */
#include "army/office/force_card.h"

#include "ui/data_tools.h"
#include "ui/generals/soldier_card.h"
#include "ui/kit/kit.h"

namespace army {
namespace {

// Camps 0 to 4 go by the table, others by their number plus 695: camp 3 gives d697.png, camp 5
// d700.png. A negative camp becomes a huge size_t and so misses the table too.
std::string badgeOf(int camp) {
  constexpr int kBadges[] = {695, 696, 698, 697, 696};
  return "d" + std::to_string(size_t(camp) < std::size(kBadges) ? kBadges[camp] : i64(camp) + 695) + ".png";
}

}  // namespace

Sprite* plainForceCard(int id) {
  const XmlRecord force = CCDataTools::getEliteforceInfo(id);
  if (!force) return nullptr;
  Sprite* card = spriteOf("d1323.png");
  label(card, force.text("name"), {card->width() / 2, 20}, 14, kParchment);
  return card;
}

Sprite* createSoldier(int id) {
  const XmlRecord force = CCDataTools::getEliteforceInfo(id);
  const XmlRecord soldier = CCDataTools::getSoldierInfo(force.integer("connectSoldier"));
  if (!force || !soldier) return nullptr;
  Sprite* card = plainForceCard(id);
  showSoldierOn(card, soldier);
  const int camp = force.integer("campId");
  Sprite* badge = picture(card, badgeOf(camp), card->contentSize().corner(), kTopRight, 1);
  label(badge, gameText("MilitaryOffice.country" + std::to_string(camp)), badge->contentSize().centre(), 14,
        kParchment);
  return card;
}

}  // namespace army
