/*
 * Looks up a general's name and pictures by joining the player's own roster with the configured
 * records. Heads made from an id go through lookOf to find the right record, then through the same
 * code as heads made from a record.
 */
#include "ui/widgets/general_tools.h"

#include "config/colours.h"
#include "config/lookups/store_lookups.h"
#include "engine/label.h"
#include "protocol/general.h"
#include "state/general_data.h"
#include "state/generals.h"
#include "ui/resources/resource_manager.h"

namespace {

// The skin that he wears, else the general himself.
XmlRecord lookOf(int generalId) {
  const auto* own = roster::findGeneral(generalId);
  // Without an own general or a worn skin the record is empty, and so the general's own record is
  // used, as it is when the skin's record is not found.
  const XmlRecord skin = own && own->currentSkinId ? GeneralData::getGeneralSkinInfo(own->currentSkinId) : XmlRecord();
  return skin ? skin : StoreLookups::getGeneralInfo(generalId);
}

std::string iconPath(XmlRecord look) { return "Image/" + look.text("icon"); }

}  // namespace

std::string GeneralTools::getGeneralName(int generalId) {
  const auto* own = roster::findGeneral(generalId);
  if (own && !own->customName.empty()) return own->customName;
  return StoreLookups::getGeneralInfo(generalId).text("name");
}

std::string GeneralTools::getGeneralHeadIconPath(int generalId) { return iconPath(lookOf(generalId)); }

Sprite* GeneralTools::createGeneralQualityPic(int quality) {
  // Qualities 3 and 4 share picture 3, and 5 takes picture 4.
  return Sprite::fromFrame("d1008_" + std::to_string(quality <= 3 ? quality : quality - 1) + ".png");
}

Sprite* GeneralTools::createGeneralHeadpg(XmlRecord record, bool withName) {
  if (!record) return nullptr;
  const int quality = record.integer("qualityType");
  Sprite* head = resources().spriteWithFile(iconPath(record), CCReourceManager::kStandByPicture);
  // At z 55 the frame lies above the name at z 2. A head without a frame is still returned.
  if (Sprite* frame = head->add(createGeneralQualityPic(quality), {48, 48}, 55)) frame->setScale(0.9f);
  // The name is the record's: a worn skin shows the skin's name, and a custom name does not appear
  // here.
  if (withName)
    head->add(make<Label>(record.text("name"), 16), {48, 15}, 2)->setColour(ColourTools::getQualityColor1(quality));
  return head;
}

Sprite* GeneralTools::createGeneralHeadpg(int generalId, bool withName) {
  return createGeneralHeadpg(lookOf(generalId), withName);
}
