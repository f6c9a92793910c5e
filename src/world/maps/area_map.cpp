/*
 * Shows one page of an area's cities as buttons on a scrolling map, with a layer of page buttons
 * above it. Once the picture files are checked, a hidden button is built for each place of the
 * map, up to 16. An answer with a page of cities then dresses and shows the buttons whose slots it
 * names. The two layers meet in the page number and area held by GlobelValue: a page turn hides
 * the buttons and sends a request, and loadInfo accepts only data for the page that is current
 * when it arrives.
 */
#include "platform/utf8.h"
#include "protocol/area.h"
#include "protocol/requests/world.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/entries/area_maps.h"
#include "ui/kit/sounds.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/stretched.h"
#include "world/areas.h"
#include "world/maps/paged_map.h"

namespace world {
namespace {

using Protocol::AreaInfo_S2C;

constexpr size_t kSlots = 16, kShownNameBytes = 30;
constexpr int kMapKinds = 5, kPackagedKind = 1, kLargestCity = 5, kLowSkin = 5;
constexpr int kMenuTag = 11, kPlateTag = 30, kShieldTag = 100, kSkinEffectTag = 2048;
constexpr Size kMapSize{1000, 600};

// One page of the cities of a world area.
class CAreaLayer : public PagedMap {
 public:
  CAreaLayer();

  void onEnter() override;
  void resCheck(bool ok, int code);
  void loadInfo(float);
  void menuAreaItemCallback(Object* sender);
  void runForeverAnimation(Node* item, const std::string& sheet, std::string framePrefix, int count, Vec at);

 private:
  std::string sheetIn(const char* folder) const { return strf("Image/%s/areaPicture%d", folder, kind_); }
  void addSlot(XmlRecord place);
  void showCity(SpriteItem* slot, const AreaInfo_S2C& city);
  void dress(SpriteItem* slot, const AreaInfo_S2C& city);

  // Within 1 to kMapKinds once the constructor is done; it picks the sheets, the background and
  // the place records.
  int kind_;
  Sheets sheets_;
  // A child of the map, held weakly, so it must be tested before each use.
  Weak<Sprite> ownMarker_;
};

// The page buttons of the area map.
class CAreaMenuLayer : public PageButtons {
 public:
  CAreaMenuLayer() : PageButtons(GlobelValue::areaPage, "area.resource") {}

  void resMenuCallBack() override { openResourceMap(GlobelValue::currWorldId); }

 private:
  i64 lastPage() const override { return GlobelValue::areaMaxSeqNo.seqNo; }
  void fetchPage() override { Protocol::Packet_C2S_AreaGetMaxSeqNo::of(GlobelValue::currWorldId).send(); }
};

// The area map: the player's neighbours, or those who live in another area.
class CAreaScene : public Scene {
 public:
  CAreaScene() { fillPagedScene(this, make<CAreaLayer>(), make<CAreaMenuLayer>()); }
};

const Door kDoor = door<CAreaScene>(kAreaScene);

CAreaLayer::CAreaLayer() : kind_(CCDataTools::getWorldItem(player::ownArea()).integer("areaMapId")) {
  // Ids outside 1 to 5 fall back to kind 1, so 0 and 7 both show the first map.
  if (kind_ < 1 || kind_ > kMapKinds) kind_ = kPackagedKind;
  Files files;
  // Kind 1 names no files to check, while the others need their own sheet and the effect sheets.
  if (kind_ != kPackagedKind) {
    files.list = {sheetIn("AreaMap2") + "*", "Image/Anim/QT090*", "Image/Anim/QT081*",
                  "Image/Anim/QT085*",       "Image/Anim/QT254*", "Image/Anim/QT259*"};
  }
  withFiles(this, files, &CAreaLayer::resCheck);
}

void CAreaLayer::onEnter() {
  Layer::onEnter();
  playSceneMusic("Sound/fuben.mp3");
}

// Without the files there is neither map nor watch for answers. The order matters: addMap creates
// the itemMenu that addSlot puts buttons in, and the watch starts only when the slots exist.
void CAreaLayer::resCheck(bool ok, int) {
  if (!ok) return;
  addMap({sheetIn("AreaMap") + ".plist", sheetIn("AreaMap2") + ".plist",
          CCDataTools::getAreaBack(kind_).text("background"), kMapSize},
         {.top = 1.2f, .start = MapSpec::Mean, .at = {0, -0.8}}, kMenuTag);
  sheets_.load("Image/AreaMap/areaItems.plist");
  for (XmlRecord place : CCDataTools::getAreaItems(kind_)) {
    if (items.size() < kSlots) addSlot(place);
  }
  watchAnswers<Protocol::Packet_S2C_AreaPartInfo>(this, &CAreaLayer::loadInfo, 0.25f);
}

void CAreaLayer::addSlot(XmlRecord place) {
  // Taken before push_back, so the tag equals the index in items. Both loadInfo, which looks slots
  // up by city.slot, and the tap callback rely on that.
  const int number = items.size();
  // Records count y from the top and the map from the bottom: y 150 becomes 600 - 150 = 450.
  const Vec at{place.real("x"), kMapSize.height - place.real("y")};
  SpriteItem* slot = button(itemMenu, {.looks = "qycc_0_1_1.png", .at = at, .tag = number, .z = number},
                            {this, &CAreaLayer::menuAreaItemCallback});
  const Vec middle = slot->contentSize().centre();
  picture(slot, "f92.png", middle + Vec{0, -40}, kCentre, 10)->setTag(kPlateTag);
  label(slot, {}, middle + Vec{0, -40}, 15, kWhite, kCentre, 50)->setTag(kNameTag);
  picture(slot, "d384.png", middle + Vec{-30, 10}, kCentre, 1);
  label(slot, {}, middle + Vec{-32, 17}, 15, kWhite, kCentre, 3)->setTag(kFlagTextTag);
  Sprite* shield = picture(slot, "d392.png", middle + Vec{-40, -20}, kCentre, 5);
  shield->setTag(kShieldTag);
  shield->setScale(1.4f);
  slot->setVisible(false);
  items.push_back(slot);
}

void CAreaLayer::loadInfo(float) {
  if (!take<Protocol::Packet_S2C_AreaPartInfo>(this)) return;
  auto& page = GlobelValue::areaPartInfo;
  if (!makeCurrent(page, GlobelValue::currWorldId, GlobelValue::areaPage, GlobelValue::areaFlag,
                   GlobelValue::areaPartInfos)) {
    return;
  }
  // A page lists just some slots, so those of the previous page have to go first. The marker goes
  // too, as the new page may not hold the player's city.
  hideItems();
  if (ownMarker_) ownMarker_->removeFromParent();
  // The loop index counts entries, not buttons: entry 0 with slot 7 fills items[7], and a slot
  // beyond the built ones is skipped.
  for (size_t i = 0; i < std::min(page.cities.size(), items.size()); ++i) {
    if (SpriteItem* slot = item(page.cities[i].slot)) showCity(slot, page.cities[i]);
  }
}

void CAreaLayer::showCity(SpriteItem* slot, const AreaInfo_S2C& city) {
  dress(slot, city);
  auto* name = slot->child<Label>(kNameTag);
  // The limit is in bytes: of a name in three-byte characters at most ten are shown.
  name->setText(std::string(utf8::cutToBytes(city.name, kShownNameBytes)) + " Lv" + std::to_string(city.level));
  name->setColour(colourOf(CCDataTools::getAttackCount(city.attackCount).text("color")));
  fitPlate(slot->child<Sprite>(kPlateTag), name);
  slot->child<Label>(kFlagTextTag)->setText(city.flag);
  // The lambda keeps its own copy of the time left, so it doesn't depend on the page data, which a
  // later answer overwrites.
  slot->childByTag(kShieldTag)->showWhile({slot, [left = city.protectLeft] { return left.left() > 0; }});
  slot->setVisible(true);
  if (city.name != player::name()) return;
  if (ownMarker_) ownMarker_->removeFromParent();
  ownMarker_ = markOwnPlace(slot->position() + Vec{0, 50}, 3);
  focusOnce(slot->position());
}

void CAreaLayer::dress(SpriteItem* slot, const AreaInfo_S2C& city) {
  // A skin id of 0 or less gives an empty record, and look then takes the picture by country and
  // size: country 2, size 3, pressed is qycc_2_3_2.png. Sizes outside 1 to 5 count as 1.
  const XmlRecord skin = city.skinId > 0 ? CCDataTools::getCityShapes().byIdent(city.skinId) : XmlRecord();
  const int size = city.pictureSize >= 1 && city.pictureSize <= kLargestCity ? city.pictureSize : 1;
  auto look = [&](int state) {
    return skin ? resources().spriteWithFile(strf("Image/AreaMap2/%s_%d.png", skin.chars("file"), state))
                : spriteOf(strf("qycc_%d_%d_%d.png", city.country, size, state));
  };
  slot->setNormalImage(look(1));
  slot->setSelectedImage(look(2));

  // Slots are reused from page to page, so an old effect would otherwise stay on a city without
  // one.
  slot->removeChildByTag(kSkinEffectTag);
  if (const std::string effect = skin.text("effer"); effect.size() > 2) {
    runForeverAnimation(slot, "Image/Anim/" + effect + ".plist", effect + "_00", 15,
                        {75, city.skinId == kLowSkin ? 48 : 85});
  }
}

void CAreaLayer::runForeverAnimation(Node* item, const std::string& sheet, std::string framePrefix, int count, Vec at) {
  sheets_.load(sheet);
  // The prefix becomes part of a format string, so its own percent signs are doubled and only the
  // appended frame number is filled in. The tag set below is what dress uses to find and remove
  // the effect.
  TextTools::replaceStr(framePrefix, "%", "%%");
  playForever(item, {framePrefix + "%02d.png", count, 0.9f}, at, kSkinEffectTag)->setTag(kSkinEffectTag);
}

void CAreaLayer::menuAreaItemCallback(Object* sender) {
  openWindow("CAreaDialog", {.p = jsonOf({{"slot", static_cast<Node*>(sender)->tag()}})});
}

}  // namespace
}  // namespace world
