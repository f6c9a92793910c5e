#include "ui/generals/soldier_card.h"

#include "config/lookups/army_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "protocol/military_office.h"
#include "ui/resources/resource_manager.h"

SoldierRates ratesOf(XmlRecord row) {
  return {row.number("leaderAtkRate"),   row.number("leaderDefRate"),    row.number("strengthAtkRate"),
          row.number("strengthDefRate"), row.number("intellectAtkRate"), row.number("intellectDefRate")};
}

SoldierRates ratesOf(const Protocol::EliteForceSoldier& force) {
  return {force.leaderAtkRate,   force.leaderDefRate,    force.strengthAtkRate,
          force.strengthDefRate, force.intellectAtkRate, force.intellectDefRate};
}

std::string rateName(int index) { return gameText("dialog.general.soldierpanel.property" + std::to_string(index)); }

ColourTriple showGrade(TextNode* label, int index, double rate, ColourTriple ink) {
  const XmlRecord grade =
      index % 2 == 0 ? TypeLookups::getAttackQuotiety(rate) : TypeLookups::getRecoveryQuotiety(rate);
  label->setText(grade.text("name"));
  ColourTools::getColorCCC3(grade.text("color"), ink);
  label->setColour(ink);
  return ink;
}

u32 plainKind(u32 soldierId) {
  const XmlRecord soldier = StoreLookups::getSoldierInfo(soldierId);
  return soldier.integer("isSkin") ? soldier.integer("connectSoldier") : soldierId;
}

std::string soldierDescription(XmlRecord row) { return row.child("Content").content(); }

Sprite* showSoldierOn(Node* card, XmlRecord soldier) {
  card->removeChildByTag(kSoldierPictureTag);
  if (!soldier) return nullptr;
  Sprite* picture = resources().spriteWithFile(ArmyLookups::getSoldierIconPath(soldier));
  return card->add(picture, card->contentSize().centre() + Vec{0, 10}, 0, kSoldierPictureTag);
}
