/*
 * Shows one page of an area's resource fields, with their yields, owners and running effects, and
 * plays the result of a plunder. The buttons are built once after the file check and refilled for
 * each page. One callback, loadInfo, serves both the page answer and the plunder answer. Field
 * types and yields are also written to GlobelValue under the same index that the button carries as
 * its tag. Effects hang on the map rather than on the buttons, so showPage has to remove them
 * itself.
 */
#include "protocol/character.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/entries/area_maps.h"
#include "ui/kit/sounds.h"
#include "ui/widgets/stretched.h"
#include "world/areas.h"
#include "world/maps/paged_map.h"

namespace world {
namespace {

using namespace Protocol;

constexpr u32 kPageAnswer = Packet_S2C_AreaResInfo::kId, kPlunderAnswer = Packet_S2C_PlunderRes::kId;
constexpr int kMenuTag = 2, kPlateTag = 50, kGuildFlagTag = 30, kEffectLayerZ = 51;
constexpr int kFoodLoot = 2, kSilverLoot = 3;
constexpr Size kMapSize{1556, 1036};

// One page of the farms and mines of a world area.
class CResourceLayer : public PagedMap {
 public:
  explicit CResourceLayer(Scene* scene);

  void onEnter() override;
  void onEntranceFinished() override;
  void resCheck(bool ok, int code);
  void loadInfo(float);
  void menuFieldCallback(Object* sender);

 private:
  void addField(XmlRecord place);
  void showYield(size_t place, int page);
  void showPage();
  void showOwner(SpriteItem* item, const AreaResInfo& field);
  void showLoot();

  // Passed in by the scene because the layer has no parent yet while it is being constructed.
  Weak<Scene> scene_;
  Sheets sheets_;
  // Effects of the shown page, owned by the map. The list is emptied whenever they are removed, so
  // no pointer outlives its sprite here.
  std::vector<Sprite*> effects_;
  // A child of the scene, not of the map, so the loot animation stays put while the map scrolls.
  Weak<Layer> lootLayer_;
};

// The page buttons of the resource map.
class CResourceMenuLayer : public PageButtons {
 public:
  // The assignment sets the shared page number back to 1 and hands the base a reference to it, so
  // this map opens on its first page each time.
  CResourceMenuLayer() : PageButtons(GlobelValue::resourcePage = 1, "resource.area") {}

  void resMenuCallBack() override { openAreaMap(GlobelValue::currWorldId, GlobelValue::areaPage); }

 private:
  i64 lastPage() const override { return GlobelValue::getMaxResPage(GlobelValue::currWorldId); }
  void fetchPage() override {
    CCProgress::openProgress();
    fetchResourcePage();
  }
};

// The resource map, where fields are occupied and plundered.
class CResourceScene : public Scene {
 public:
  CResourceScene() { fillPagedScene(this, make<CResourceLayer>(this), make<CResourceMenuLayer>()); }
};

const Door kDoor = door<CResourceScene>(kResourceScene);

CResourceLayer::CResourceLayer(Scene* scene) : scene_(scene) {
  Packet_C2S_RequestDailyinfo().send();
  Packet_C2S_Occupancy_Info().send();
  // Drops a plunder answer left from before, which loadInfo would otherwise show as fresh loot.
  Answers::clear(kPlunderAnswer);
  withFiles(this, {{"Image/ResourcePicture2*", "Image/ResourceItem*", "Image/ResourceEffect*"}},
            &CResourceLayer::resCheck);
}

void CResourceLayer::onEnter() {
  Layer::onEnter();
  playSceneMusic("Sound/zhucheng.mp3");
}

void CResourceLayer::onEntranceFinished() {
  Layer::onEntranceFinished();
  scheduleOnce("loot layer", 0.1f, [this] {
    // The entrance can finish more than once in the layer's life; an existing loot layer is kept.
    if (lootLayer_) return;
    lootLayer_ = scene_->add(make<Layer>(), {}, kEffectLayerZ);
    fitToScreen(lootLayer_);
  });
}

void CResourceLayer::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Leave)) return;
  // Stays open until loadInfo has taken a page answer.
  CCProgress::openProgress(scene_);
  addMap({"Image/ResourcePicture.plist", "Image/ResourcePicture2.plist",
          CCDataTools::getResourceBack().text("background"), kMapSize},
         {.top = 1, .start = MapSpec::Mean, .at = {-0.7, -0.6}}, kMenuTag);
  sheets_.load("Image/ResourceItem.plist");
  sheets_.load("Image/ResourceEffect.plist");
  for (XmlRecord place : CCDataTools::getResourceItems()) {
    // The number of a field indexes the yield tables, so no more fields are built than the first
    // table has entries.
    if (items.size() < GlobelValue::resPageYields1.size()) addField(place);
  }
  watchAnswers(this, {kPageAnswer, kPlunderAnswer}, &CResourceLayer::loadInfo, 0.25f);
}

void CResourceLayer::addField(XmlRecord place) {
  const int number = items.size();
  // Shifts the record to map coordinates and turns y over: a place at 100, 200 lands at 450, 566.
  auto* field = itemMenu->add(make<SpriteItem>(), {place.real("x") + 350, 766 - place.real("y")}, number, number);
  field->setCallback({this, &CResourceLayer::menuFieldCallback});
  items.push_back(field);
  GlobelValue::resTypes[number] = place.integer("type");
  // Has to follow push_back, as showYield reaches the button through items, and to precede the
  // reading of contentSize, as the button has no picture until then.
  showYield(number, 1);

  const Vec middle = field->contentSize().centre();
  field->add(spriteOf("f92.png"), middle, 5, kPlateTag)->setVisible(false);
  label(field, {}, middle, 20, kPaleYellow, kCentre, 10)->setTag(kNameTag);
  field->add(spriteOf("zyt_q.png"), middle + Vec{50, 45}, 1, kGuildFlagTag)->setVisible(false);
  label(field, {}, middle + Vec{38, 50}, 15, kBlack, kCentre, 3)->setTag(kFlagTextTag);
}

// Page 1 has a table of its own and all later pages share the second, so pages 2 and 5 show the
// same yields. The value stored in GlobelValue is therefore that of the page shown last.
void CResourceLayer::showYield(size_t place, int page) {
  const auto& yields = page == 1 ? GlobelValue::resPageYields1 : GlobelValue::resPageYields2;
  const XmlRecord yield = CCDataTools::getResourceInfo(yields[place]);
  GlobelValue::resYields[place] = yield.integer("value");
  items[place]->setNormalImage(spriteOf(yield.text("icon")));
  items[place]->setSelectedImage(spriteOf(yield.text("onClickIcon")));
}

// The two answers are tested independently, since both may be waiting in the same call. A plunder
// result other than 0 is taken but shows nothing here.
void CResourceLayer::loadInfo(float) {
  if (take(this, {kPageAnswer})) {
    if (makeCurrent(GlobelValue::areaResInfo, GlobelValue::currWorldId, GlobelValue::resourcePage,
                    GlobelValue::resourceFlag, GlobelValue::resourceInfos)) {
      showPage();
    }
    CCProgress::closeProgress(scene_);
  }
  if (take(this, {kPlunderAnswer}) && GlobelValue::plunderRes.result == 0) showLoot();
}

void CResourceLayer::showPage() {
  const auto& fields = GlobelValue::areaResInfo.fields;
  logDebug("res counts:%d", int(fields.size()));
  for (Sprite* effect : std::exchange(effects_, {})) effect->removeFromParent();
  // Unlike the cities, each field is shown even if the answer has no entry for it: with 5 entries,
  // field 5 and those after it get a default record and appear without an owner.
  for (size_t place = 0; place < items.size(); ++place) {
    showYield(place, GlobelValue::resourcePage);
    showOwner(items[place], place < fields.size() ? fields[place] : AreaResInfo());
    items[place]->setVisible(true);
  }
}

void CResourceLayer::showOwner(SpriteItem* item, const AreaResInfo& field) {
  auto* name = item->child<Label>(kNameTag);
  auto* plate = item->child<Sprite>(kPlateTag);
  name->setText(field.ownerName);
  // The plate is fitted to the label, so the text must be set first.
  fitPlate(plate, name);
  plate->setVisible(!field.ownerName.empty());
  item->child<Label>(kFlagTextTag)->setText(field.guildName);
  item->childByTag(kGuildFlagTag)->setVisible(!field.guildName.empty());

  const Vec at = item->position();
  if (field.plunderMark != 0) effects_.push_back(playForever(map, {"QT021_%02d.png", 18, 1}, at + Vec{0, 30}, 3));
  if (field.occupyLeft.left() > 0) {
    effects_.push_back(playForever(map, {"QT022_%02d.png", 15, 1.5f}, at + Vec{0, 40}, 4));
    // back() is the effect pushed just above. It is tied to the button and to a copy of the time
    // left, and shows only while that is above 0.
    effects_.back()->showWhile({item, [left = field.occupyLeft] { return left.left() > 0; }});
  }
  // The test for an empty name keeps free fields from counting as the player's own while the
  // player's name is empty.
  if (field.ownerName.empty() || field.ownerName != player::name()) return;
  effects_.push_back(markOwnPlace(at + Vec{0, 70}, 6));
  effects_.back()->setScale(1.5f);
  // Aims left of and below the field: one at 900, 700 focuses the map on 550, 430.
  focusOnce(at - Vec{350, 270});
}

// Kind 2 puts the food text before the amount and kind 3 the silver text; for other kinds the
// amount stands alone. If the loot layer doesn't exist yet, only the toast appears.
void CResourceLayer::showLoot() {
  const auto& loot = GlobelValue::plunderRes;
  const std::string what = loot.kind == kFoodLoot     ? gameText("resource.plunder.benefitFood")
                           : loot.kind == kSilverLoot ? gameText("resource.plunder.benefitCoin")
                                                      : "";
  toast(what + std::to_string(loot.amount), kToastGreen, {400, 380});
  if (lootLayer_) playOnce(lootLayer_, {"QT023_%02d.png", 22, 1.8f}, kScreenCentre);
}

void CResourceLayer::menuFieldCallback(Object* sender) {
  openWindow("CResDialog", {.p = jsonOf({{"index", static_cast<Node*>(sender)->tag()}})});
}

}  // namespace
}  // namespace world
