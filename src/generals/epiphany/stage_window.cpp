#include "generals/epiphany/stage_window.h"

#include "config/lookups/general_lookups.h"
#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/door_names.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kTipZ = 10, kExchangeZ = 50, kSwitchZ = 60, kSkillZ = 100;
constexpr Colour kHeading{102, 255, 255}, kPlain{51, 204, 0}, kBetter{255, 255, 0};
constexpr float kTipFont = 16;

XmlRecord nextStage(XmlRecord stage) {
  return stage.integer("nextId") > 0 ? StoreLookups::getGeneralInfo(stage.integer("nextId")) : XmlRecord();
}

// Forwards while there is a stage to compare with; then back to where the player began.
XmlRecord stageToSwitchTo(XmlRecord shown) {
  if (nextStage(shown).integer("nextId") > 0) return nextStage(shown);
  std::set<int> seen;
  while (shown.integer("qualityType") > GlobelValue::curEpiphqnyQualityType && seen.insert(shown.ident()).second) {
    const XmlRecord before = GeneralLookups::getGeneralInfoExt(shown.ident());
    if (!before) break;
    shown = before;
  }
  return shown;
}

Run stageCaption(int quality) {
  switch (quality) {
    case 2: return {"dialog.epiphqny.text16", {0, 255, 0}};
    case 3: return {"dialog.epiphqny.text23", {255, 0, 0}};
    case 5: return {"dialog.recruit.quality5", {255, 0, 255}};
    default: return {"dialog.epiphqny.text17", {0, 0, 255}};
  }
}

}  // namespace

EpiphanyStage::EpiphanyStage(const Open& open)
    : Feeder(jsonInt(open.p, "generalId"), StoreLookups::getGeneralInfo(jsonInt(open.p, "generalId"))),
      general(StoreLookups::getGeneralInfo(generalId)),
      successor(nextStage(general)),
      qualityType(jsonInt(open.p, "quality")),
      isOwned(jsonBool(open.p, "owned")),
      card_(open.opener) {}

void EpiphanyStage::resCheck(bool ok, int) {
  if (!loaded(this, ok)) return;
  loadAnimations();
  addPage();
  portraitFrame = picture(this, "d783.png", {170, 370});
  addPortrait(portraitFrame, general);
  addComparison();
  ask(this, Packet_C2S_GeneralEpiphanyInfo::of(generalId), &EpiphanyStage::loadGenerEpipInfo, {.layer = true});
}

// ---- The two stages side by side

void EpiphanyStage::addComparison() {
  static constexpr Piece kCaptions[] = {
      label("dialog.epiphqny.text4", {520, 390}, 18, kHeading),
      label("dialog.epiphqny.text5", {575, 390}, 18, kHeading),
      label("dialog.epiphqny.text4", {670, 390}, 18, kHeading),
      label("dialog.epiphqny.text5", {725, 390}, 18, kHeading),
      label("general.info.label2", {460, 360}, 18, kCream),
      label("general.info.label3", {460, 327}, 18, kCream),
      label("general.info.label4", {460, 294}, 18, kCream),
      label("general.info.label5", {460, 261}, 18, kCream),
      label("general.info.label7", {460, 228}, 18, kCream),
  };
  addPieces(this, kCaptions);
  for (int i = 0; i < 3; ++i) {
    addFigures(kAttributeNames[i], 360 - 33 * i, 520, 670);
    addFigures(kGrowthNames[i], 360 - 33 * i, 575, 720);
  }
  addFigures("soldierNum", 261, 545, 696);

  Menu* skills = addMenuTo<MyMenu>(this, 1);
  tips_ = {addSkill(skills, general, {550, 223}, 550), addSkill(skills, successor, {700, 223}, 600)};
  tipBack_ = picture(this, "d679.png", {178, 100}, kLeft, kTipZ);
  showSkillTip(nullptr);
}

void EpiphanyStage::addFigures(const char* key, float y, float ownX, float nextX) {
  addFigure(this, general.text(key), {ownX, y}, kPlain);
  addFigure(this, successor.text(key), {nextX, y}, successor.real(key) > general.real(key) ? kBetter : kPlain);
}

Label* EpiphanyStage::addSkill(Menu* buttons, XmlRecord stage, Vec at, float tipWidth) {
  const int skillId = stage.integer("skillId");
  const XmlRecord skill = StoreLookups::getSkillInfo(skillId);
  if (!stage || !skill) return nullptr;
  button(buttons, {"c53", skill.text("name"), at, stage.ident()}, {this, &EpiphanyStage::showGeneralSkill});
  return textBlock(this, SkillLookups::getSkillTotalDesByIdAndLvl(skillId, 0, skill.text("tooltip")), {184, 100},
                   kTipFont, kPaleYellow, {tipWidth, 0, Align::Left}, kLeft, kTipZ + 1);
}

void EpiphanyStage::showSkillTip(Label* tip) {
  if (!tipBack_) return;
  for (Label* each : tips_) {
    if (each) each->setVisible(each == tip);
  }
  tipBack_->setVisible(tip != nullptr);
  if (!tip || tipBack_->width() <= 0) return;
  tipBack_->setScaleX((std::min(measureText(tip->text(), kTipFont).width, tip->width()) + 10) / tipBack_->width());
}

bool EpiphanyStage::onTouchBegan(const Touch& touch) {
  const Vec at = inDesignPoints(touch.location);
  if (Rect({400, 180}, {250, 65}).contains(at)) {
    showSkillTip(tips_[0]);
  } else if (Rect({595, 180}, {250, 65}).contains(at)) {
    showSkillTip(tips_[1]);
  }
  return true;
}

void EpiphanyStage::showGeneralSkill(Object* sender) {
  openWindow("CCSkillInfoDialog"_door, {.z = kSkillZ, .p = jsonOf({{"generalId", static_cast<Node*>(sender)->tag()}})});
}

// ---- The foods

void EpiphanyStage::loadGenerEpipInfo(float) {
  if (!take<Packet_S2C_GeneralEpiphanyInfo>(this)) return;
  Menu* buttons = addMenuTo<MyMenu>(this, 1);
  addFoods(buttons);
  if (isOwned) {
    addEpiphanyButton(buttons, epiphanyAt);
    button(buttons, {"c48", "dialog.epiphqny.text28", {65, 350}}, {this, &EpiphanyStage::materialExchange});
  }
  addStageSwitch(buttons);
  updateEatOrReset();
}

void EpiphanyStage::addStageSwitch(Menu* buttons) {
  const Run caption = stageCaption(qualityType);
  button(buttons, {.looks = "c204", .text = caption.text, .at = {330, 400}, .colour = caption.colour, .z = 4},
         {this, &EpiphanyStage::changeEpiphqnyType});
}

void EpiphanyStage::updateEatOrReset() {
  // Where the rest of the game reads what he has of each food.
  constexpr std::pair<FoodKind, int> kPlaces[] = {{kBun, 0},       {kMeat, 1},      {kWine, 2},
                                                  {kPearl, 4},     {kJade, 5},      {kCenser, 6},
                                                  {kSnowLotus, 7}, {kGanoderma, 8}, {kPolygonum, 9}};
  for (const auto& [kind, place] : kPlaces)
    GlobelValue::g_RewardGeneralResourceInfo.counts[place] = GlobelValue::epiphanyInfo.count[kind];
  refreshFoods();
  if (!isOwned) return;
  for (int kind = 0; kind < kFoodKinds; ++kind) showFullIcon(kind, isFull(kind));
}

void EpiphanyStage::menuEatCallback(int kind) { isFull(kind) ? sendResetMartial(kind) : confirmFeeding(kind); }

void EpiphanyStage::eatFoods(int kind, int) {
  ask(this, Packet_C2S_GeneralEatFood::of(generalId, kind), &EpiphanyStage::waitEatRes);
}

void EpiphanyStage::waitEatRes(float) {
  if (!take<Packet_S2C_GeneralEatFood>(this)) return;
  updateEatOrReset();
  if (qualityType == kThirdStageQuality) logDebug("CCThirdEpiphqnyDialog::waitEatRes----------------------------");
}

void EpiphanyStage::sendResetMartial(int kind) {
  ask(this, Packet_C2S_RsetEpiphqnyMaterial::of(generalId, kind), &EpiphanyStage::resetMartial);
}

void EpiphanyStage::resetMartial(float) {
  if (!take<Packet_S2C_RsetEpiphqnyMaterial>(this)) return;
  const auto& answer = GlobelValue::s_RsetEpiphqnyMaterial;
  const u32 kind = answer.materialType;
  if (kind < kFoodKinds && rows[kind].fill && isFull(int(kind))) {
    GlobelValue::epiphanyInfo.progress[kind] = 0;
    GlobelValue::epiphanyInfo.count[kind] = answer.count;
  }
  updateEatOrReset();
}

void EpiphanyStage::materialExchange() {
  openWindow("CCMaterialExchangeDialog"_door, {.z = overWindowOf(this, kExchangeZ)});
  removeFromParent();
}

// ---- From stage to stage

void EpiphanyStage::menuDunWuCallback() {
  ask(this, Packet_C2S_GeneralEpiphany::of(generalId), &EpiphanyStage::waitDunWuRes, {.layer = true});
}

void EpiphanyStage::waitDunWuRes(float) {
  if (!take<Packet_S2C_GeneralEpiphany>(this)) return;
  epiphanyButton->setEnabled(false);
  toast("dialog.epiphqny.text15", kToastGreen);
  const auto* card = dynamic_cast<GeneralCard*>(card_.get());
  if (CCGeneralsPanel* panel = card ? card->generalsPanel.get() : nullptr) {
    panel->follow(generalId, general.integer("nextId"));
    panel->updateGenerals(GlobelValue::generalList, false);
    panel->setMainGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
  }
  if (!successor) return;
  GlobelValue::curEpiphqnyQualityType = successor.integer("qualityType");  // where he begins now
  nextStage(successor) ? changeEpiphqnyType() : removeFromParent();
}

void EpiphanyStage::changeEpiphqnyType() {
  if (!successor) return;
  const XmlRecord target = stageToSwitchTo(general);
  const int quality = target.integer("qualityType");
  const bool owned = roster::findListed(target.ident()) != nullptr;
  removeFromParent();
  openWindow(quality == kThirdStageQuality ? "CCThirdEpiphqnyDialog" : "CCSecondEpiphqnyDialog",
             {.z = overWindowOf(this, kSwitchZ),
              .p = jsonOf({{"generalId", target.ident()}, {"owned", owned}, {"quality", quality}}),
              .opener = card_});
}

}  // namespace generals
