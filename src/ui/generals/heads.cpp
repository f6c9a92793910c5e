#include "ui/generals/heads.h"

#include "config/lookups/army_lookups.h"
#include "config/lookups/store_lookups.h"
#include "ui/kit/pieces.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/general_tools.h"

namespace {

constexpr Size kUsualSize{96, 96};  // while not even the stand-by is there
constexpr int kMarkZ = 55, kNameZ = 56;
constexpr float kMarkScale = 0.9f, kNameBelow = 8;

struct Sitter {
  std::string picture;  // empty: the stand-by
  std::string name;
  int quality = 0;
};

Sitter sitterOf(XmlRecord record) {
  if (!record) return {};
  return {"Image/" + record.text("icon"), record.text("name"), record.integer("qualityType")};
}

Sitter generalSitter(int id, const Head& look) {
  Sitter sitter = sitterOf(StoreLookups::getGeneralInfo(id));
  if (look.asOwned && !sitter.picture.empty()) {
    sitter.picture = GeneralTools::getGeneralHeadIconPath(id);
    sitter.name = GeneralTools::getGeneralName(id);
  }
  return sitter;
}

template <class Cell>
Cell* portray(Cell* cell, const Sitter& sitter, const Head& look) {
  const char* standBy = CCReourceManager::kStandByPicture;
  Sprite* face = resources().spriteWithFile(sitter.picture.empty() ? standBy : sitter.picture, standBy);
  if (Sprite* grey = look.grey && face->frame() ? face->greyCopy() : nullptr) face = grey;

  const Size size = face->width() > 0 ? face->contentSize() : kUsualSize;
  const float scale = look.fit > 0 ? look.fit / std::max(size.width, size.height) : look.scale;
  cell->setContentSize(size);
  cell->setAnchor(kCentre);
  cell->setScale(scale);
  if (look.frame) picture(cell, "UI/a/a113.png", size.centre(), kCentre, -1)->setScale(1.25f);
  cell->add(face, size.centre());
  if (Sprite* mark = setQualityMark(cell, sitter.quality, look.mark, kMarkZ)) mark->setScale(kMarkScale);
  if (look.name && !sitter.name.empty() && scale > 0) {
    Label* name = labelOf(sitter.name, look.nameSize, qualityColour(sitter.quality));
    cell->add(name, {size.width / 2, -kNameBelow / scale}, kNameZ, Head::kNameTag)->setScale(1 / scale);
  }
  return cell;
}

}  // namespace

Node* generalHead(int id, Head look) { return portray(make<Node>(), generalSitter(id, look), look); }

Node* generalHead(XmlRecord generalOrSkin, Head look) { return portray(make<Node>(), sitterOf(generalOrSkin), look); }

MenuItem* generalHeadButton(int id, Head look, TapCallback tap) {
  MenuItem* item = portray(make<MenuItem>(std::move(tap)), generalSitter(id, look), look);
  item->setTag(id);
  return item;
}

Sprite* setQualityMark(Node* portrait, int quality, int highest, int z) {
  if (Node* old = portrait->childByTag(Head::kMarkTag)) old->removeFromParent();
  Sprite* mark = quality >= 1 && quality <= highest ? GeneralTools::createGeneralQualityPic(quality) : nullptr;
  return mark ? portrait->add(mark, portrait->contentSize().centre(), z, Head::kMarkTag) : nullptr;
}

std::string soldierPicture(int id) { return ArmyLookups::getSoldierIconPath(StoreLookups::getSoldierInfo(id)); }

Node* soldierHead(int id, Head look) {
  return portray(make<Node>(), {soldierPicture(id), StoreLookups::getSoldierInfo(id).text("name")}, look);
}
