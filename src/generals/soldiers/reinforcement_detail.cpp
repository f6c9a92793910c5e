/*
 * Shows a kind of soldier on the left, what reinforcing makes of it on the right, and the
 * materials below. updateGeneralSoldiers settles base_ and reinforced_ from nextKinds_, redraws
 * both sides and has updateSoldierMaterials list the needs, which also fills missing_. The
 * strengthen button goes by these: with something missing it opens the panel for materials,
 * otherwise it asks and passes base_ to the GeneralStrengthCallback. Here selected is read only in
 * updateGeneralSoldiers, so it must be set before that call.
 */
#include "generals/soldiers/reinforcement_detail.h"

#include "engine/notifications.h"
#include "protocol/warehouse.h"
#include "state/military_office.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/data_tools.h"
#include "ui/dialog/tips.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace generals {
namespace {

enum ButtonTag { kBackTag, kStrengthenTag, kPreviousTag, kNextTag };
constexpr int kReinforceQuestion = 53, kSourcesZ = 100, kQuestionZ = 2048;
constexpr int kFirstLevel = 4, kSecondLevel = 5, kThirdLevel = 6;
constexpr int kMaterialSlots = 5;
constexpr float kMaterialWidth = 60;

Colour nameColour(int level) {
  switch (level) {
    case kFirstLevel: return {255, 255, 0};
    case kSecondLevel: return {255, 51, 51};
    case kThirdLevel: return {153, 0, 255};
    default: return kWhite;
  }
}

void addMaterial(Node* parent, int slot, int materialId, int owned, int needed) {
  const Vec at{80.f + 100 * slot, 130};
  picture(parent, "UI/a/a531.png", at);
  Sprite* icon = parent->add(resources().spriteWithFile(CCDataTools::getShipImagePath(materialId)), at);
  if (icon->width() > 0) {
    icon->setScale(kMaterialWidth / icon->width());
  } else {
    icon->setContentSize({kMaterialWidth, kMaterialWidth});  // which the download is then fitted to
  }
  label(parent, strf("%d/%d", owned, needed), at - Vec{0, 22}, 16, {255, 255, 0});
  label(parent, CCDataTools::getMaterialName(materialId), at - Vec{0, 45}, 16, kCream);
}

// Looks at the running scene and its direct children, no deeper.
bool onEliteMap() {
  const auto isElite = [](const Node* node) {
    auto* map = dynamic_cast<const CampaignSceneKind*>(node);
    return map && map->campaignKind == CampaignSceneKind::kSuper;
  };
  const Scene* scene = runningScene();
  return isElite(scene) || std::any_of(scene->children().begin(), scene->children().end(), isElite);
}

}  // namespace

GeneralReinforcedInfo::GeneralReinforcedInfo(OnCancel* owner, std::map<int, int> nextKinds,
                                             GeneralStrengthCallback* sender)
    : owner_(owner), sender_(sender), nextKinds_(std::move(nextKinds)) {
  picture(this, "UI/a/a530_1.png", {}, kBottomLeft)->setTextureRect({{0, 261}, {471, 90}});
  picture(this, "UI/a/a530_1.png", {0, 70}, kBottomLeft);
  left_ = addSide("c205_1.png", 125);
  right_ = addSide("c205_2.png", 343);
  pictures_ = addMenuTo<MyTouchEventMenu>(this, 1);
  materials_ = add(make<Node>(), {});

  Menu* menu = addMenuTo(this, 1);
  const TapCallback tap{this, &GeneralReinforcedInfo::menuCallBack};
  constexpr Looks kWide{"c47_1.png", "c47_2.png", "c47_3.png"};
  button(menu, {kWide, "general.Reinforced.back", {131, 37}, kBackTag, 15, kCream}, tap);
  strengthen_ = button(menu, {kWide, "general.Reinforced.strength", {340, 37}, kStrengthenTag, 15, kCream}, tap);
  previous_ = button(menu, {.looks = "d1126.png", .at = {15, 262}, .tag = kPreviousTag}, tap);
  previous_->setRotation(90);
  next_ = button(menu, {.looks = "d1126.png", .at = {455, 262}, .tag = kNextTag}, tap);
  next_->setRotation(-90);
  // Repeats the list for needy_ and not base_, since the kind asked for may be the one on the
  // right.
  notifications::observe(std::to_string(Protocol::Packet_S2C_MaterialsCount::kId),
                         {this, [this] { updateSoldierMaterials(needy_); }});
}

GeneralReinforcedInfo::Side GeneralReinforcedInfo::addSide(const char* frame, float x) {
  // The rates fill two columns by three rows: rate 3 goes right, in the second row, under the text
  // general.Reinforced.label5. There is room for six.
  constexpr float kRowY[] = {252, 221, 192};
  Sprite* card = picture(this, frame, {x, 335});
  Side side{x, label(card, {}, {card->width() / 2, 23}, 15), {}};
  for (int i = 0; i < kSoldierRates; ++i) {
    const Vec at{x + (i % 2 ? 36 : -57), kRowY[i / 2]};
    label(this, gameText(strf("general.Reinforced.label%d", i + 2)), at, 15, kCream);
    side.grades[i] = label(this, {}, at + Vec{40, 0}, 18);
  }
  return side;
}

// Searches nextKinds_ backwards, from result to base; 0 means that nothing is reinforced into this
// kind.
int GeneralReinforcedInfo::baseOf(int reinforcedId) const {
  for (auto [base, reinforced] : nextKinds_) {
    if (reinforced == reinforcedId) return base;
  }
  return 0;
}

// Takes a kind from either end of a step. If 10 leads to 11 and 11 to 12, then both 11 and 12 show
// the pair 11 and 12, because 12 has no next kind and can only be a result. An id found in neither
// role leaves the pair unchanged.
void GeneralReinforcedInfo::updateGeneralSoldiers(int soldierId) {
  if (soldierId == kNoSoldier) {
    base_ = reinforced_ = 0;
  } else if (const int base = nextKinds_.contains(soldierId) ? soldierId : baseOf(soldierId)) {
    base_ = base;
    reinforced_ = nextKinds_[base];
  }
  const XmlRecord base = CCDataTools::getSoldierInfo(base_);
  // The arrows can lead away from the kind selected in the list, and only that one can be
  // strengthened.
  strengthen_->setEnabled(base && selected == base_);
  previous_->setVisible(base.integer("level") == kSecondLevel);
  next_->setVisible(base.integer("level") == kFirstLevel);
  // Emptied once here, as both calls of showSide add to the same menu.
  pictures_->removeAllChildren();
  showSide(left_, base);
  showSide(right_, CCDataTools::getSoldierInfo(reinforced_));
  updateSoldierMaterials(soldierId);
}

void GeneralReinforcedInfo::showSide(const Side& side, XmlRecord soldier) {
  side.name->setText(soldier.text("name"));
  side.name->setColour(nameColour(soldier.integer("level")));
  for (Label* grade : side.grades) grade->setText("");
  if (!soldier) return;
  const SoldierRates rates = ratesOf(soldier);
  ColourTriple ink;
  // The ink returned for one rate is handed to the next, so the rates must be shown in order.
  for (int i = 0; i < kSoldierRates; ++i) ink = showGrade(side.grades[i], i, rates[i], ink);
  Sprite* look = resources().spriteWithFile(CCDataTools::getSoldierIconPath(soldier));
  const TapCallback tap{this, &GeneralReinforcedInfo::menuShowGeneral};
  pictures_->add(make<SpriteItem>(look, nullptr, nullptr, tap), {side.x, 345}, 0, soldier.ident());
}

void GeneralReinforcedInfo::updateSoldierMaterials(unsigned soldierId) {
  needy_ = soldierId;
  materials_->removeAllChildren();
  missing_.clear();
  const XmlRecords needs = CCDataTools::getReinforcedMaterials(soldierId);
  // Each need counts towards missing_, though only the first five are drawn: a sixth material that
  // is short still holds up the reinforcement.
  for (int slot = needs.count() - 1; slot >= 0; --slot) {
    const int id = needs[slot].ident(), needed = needs[slot].integer("num");
    const int owned = CMilitaryMgr::materialsOwned(id);
    if (owned < needed) missing_.push_back(id);
    if (slot < kMaterialSlots) addMaterial(materials_, slot, id, owned, needed);
  }
}

void GeneralReinforcedInfo::menuCallBack(Object* sender) {
  switch (static_cast<Node*>(sender)->tag()) {
    case kBackTag:
      if (owner_) owner_->onCancel();
      break;
    case kStrengthenTag: offerReinforcement(); break;
    case kPreviousTag:
      if (const int earlier = baseOf(base_)) updateGeneralSoldiers(earlier);
      break;
    case kNextTag:
      // The kind on the right becomes the base, provided that it has a next kind itself.
      if (nextKinds_.contains(reinforced_)) updateGeneralSoldiers(reinforced_);
      break;
  }
}

void GeneralReinforcedInfo::offerReinforcement() {
  if (!missing_.empty()) {
    Json::Value materials(Json::arrayValue);
    for (int id : missing_) materials.append(id);
    openWindow("SoldierMaterialGetPanel"_door, {.z = kSourcesZ, .p = jsonOf({{"materials", materials}})});
    return;
  }
  // onOk stores its argument as the setting, so true keeps the question switched off.
  if (dontAskAgain(kReinforceQuestion)) return onOk(true);
  // An earlier reinforcement may bring the next kind while the box is open.
  const auto offer = [this] {
    // Two needs make a text such as "5*Iron,2*Wood", with a comma before each item but the first.
    std::string cost;
    for (XmlRecord need : CCDataTools::getReinforcedMaterials(base_))
      cost +=
          (cost.empty() ? "" : ",") + need.text("num") + "*" + CCDataTools::getMaterialInfo(need.ident()).text("name");
    return gameText("general.Reinforced.Notice", cost);
  };
  question(
      this,
      {.text = offer, .z = kQuestionZ, .tick = true, .caption = "wifeandson.nonoitce222", .yes = [this](bool ticked) {
         onOk(ticked);
       }});
}

void GeneralReinforcedInfo::onOk(bool ticked) {
  setDontAskAgain(kReinforceQuestion, ticked);
  // base_ is 0 when no soldier is shown, and the receiver may be gone by the time the box is
  // answered.
  if (sender_ && base_ != 0) sender_->Strength(base_);
}

void GeneralReinforcedInfo::menuShowGeneral(Object* sender) {
  CCSuspensionLayer* tips = CCSuspensionLayer::sharedLayer();
  // Closing comes before the check, so a call with no touch begun on the menu still hides the last
  // tip.
  tips->closeSuspensionMsg();
  if (!pictures_->getIsTouchBegin()) return;
  const auto* item = static_cast<Node*>(sender);
  const std::string text = soldierDescription(CCDataTools::getSoldierInfo(item->tag()));
  logDebug("%s", text.c_str());
  tips->showSuspensionMsg(text, pictures_->toWorld(item->position() - Vec{0, 50}), true);
}

// City level 169 gets a notice naming the level needed, while 170 goes on to the next test. A
// player already on the elite map is told so instead of having the campaign window opened again.
void GeneralReinforcedInfo::onCancel() {
  constexpr int kEliteCityLevel = 170;
  if (player::cityLevel() < kEliteCityLevel) {
    notice(gameText("dailyMission.text", kEliteCityLevel), 60);
  } else if (onEliteMap()) {
    notice("dialog.supercampaign.text36", 55);
  } else {
    openWindow("CCSuperCampaignDialog"_door, {.z = 56, .p = jsonOf({{"value", 0}})});
  }
}

}  // namespace generals
