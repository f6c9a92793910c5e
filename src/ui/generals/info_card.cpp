#include "ui/generals/info_card.h"

#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "protocol/general.h"
#include "state/general_data.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/show_area.h"
#include "ui/kit/kit.h"
#include "ui/widgets/general_tools.h"

namespace {

constexpr const char* kBar = "UI/a/a111.png";
constexpr float kRowHeight = 27, kTipFont = 15, kTipWidth = 600;
constexpr int kExtraRowTag = 111, kTipZ = 10, kHighestMark = 5;

// Another player's client wrote these numbers.
i64 wholePart(double value) { return std::isfinite(value) ? i64(std::clamp(value, -2e9, 2e9)) : 0; }

double grown(XmlRecord general, int attribute, int growthFactor) {
  return general.number(kGrowthNames[attribute]) * growthFactor + general.integer(kAttributeNames[attribute]);
}

i64 ownAttribute(XmlRecord general, const Protocol::SGeneralInfo& own, int attribute) {
  const i64 tenths = wholePart(general.number(kGrowthNames[attribute]) * 10.0);
  return wholePart(general.real(kAttributeNames[attribute]) + own.reincarnationTimes * tenths / 10) +
         tavernPoints(own, attribute);
}

std::string soldierKind(XmlRecord occupation, const char* which) {
  const XmlRecord soldier = StoreLookups::getSoldierInfo(occupation.integer(which));
  return soldier ? TypeLookups::getSoldierType(soldier.integer("type")).text("name") : "";
}

}  // namespace

struct CCGeneralInfoPanel::Stranger {
  int id, level;
  std::string nameSuffix;
  std::array<double, 3> attributes;
  int skillId, occupationId;
  std::optional<int> extraValue;
  std::optional<int> soldiers{};  // none: those of his level
  int skinId = 0;
};

CCGeneralInfoPanel::CCGeneralInfoPanel(bool isInSea, CCDialogBase1* dialog) : GeneralCard(dialog), isInSea(isInSea) {
  claimTouches(0, false);
  const Size back = addCardBack(this, isInSea ? "UI/a/a189.png" : "UI/a/a109.png")->contentSize();
  iconItem = addHead(addMenuTo<MyMenu>(this), {back.width / 2, back.height - 90});
  addButtons(back);
  showArea = add(make<CCGeneralShowArea>(), {17, 5}, 4);
  addRows(back);
  addTips();
}

void CCGeneralInfoPanel::addButtons(Size back) {
  Menu* menu = addMenuTo(this, 5);
  const float middle = back.width / 2, y = back.height - 137;
  button(menu, {.looks = "c242", .at = {back.width - 20, back.height - 130}, .z = 3},
         {this, &CCGeneralInfoPanel::epiphqnyCallback})
      ->showWhile({this, &CCGeneralInfoPanel::offersEpiphany});
  button(menu, {"c223", "eq9", {middle + 30, y}, kNoTag, 16, {255, 255, 0}, 2}, {this, &GeneralCard::showCallback})
      ->showWhile({this, &CCGeneralInfoPanel::isListed});
  button(menu, {"c299", "dialog.decompose.text27", {middle - 30, y}, kNoTag, 16, kWhite, 2},
         {this, &GeneralCard::decompositionCallback})
      ->showWhile({this, &CCGeneralInfoPanel::offersDecomposing});
}

void CCGeneralInfoPanel::addRows(Size back) {
  constexpr Colour kInks[] = {kWhite, kLeadershipInk, kAttributeInk, kAttributeInk,
                              kWhite, kWhite,         kSkillInk,     kSkillInk};
  attrNode = add(make<Node>(), {back.width / 2, back.height - 140});
  Menu* menu = addMenuTo<MyMenu>(attrNode);
  m_SoldierItem = button(menu, {.looks = kBar, .at = {0, -kRowHeight * int(kOccupation)}}, {});
  m_skillItem = button(menu, {.looks = kBar, .at = {0, -kRowHeight * int(kSkill)}}, {});
  for (int row = kName; row <= (isInSea ? kNavy : kSkill); ++row) {
    logDebug("general info row %d", row);
    const float y = -kRowHeight * row;
    if (row != kOccupation && row != kSkill) picture(attrNode, kBar, {0, y});
    const std::string key = strf("general.info.label%d", row == kNavy ? 10 : row);
    label(attrNode, key.c_str(), {-55, y}, 14, colourOf(TextTools::getGameStringColor(key), kWhite));
    rowLabels[row] = label(attrNode, {}, {15, y}, 14, kInks[row - 1]);
  }
}

void CCGeneralInfoPanel::addTips() {
  growthTip = add(make<GrowthTip>(kWhite, kWhite), {}, kTipZ);
  soldierTip = picture(this, "d769.png", {}, kLeft, kTipZ);
  label(soldierTip, gameText("general.info.label8") + ":", {45, 48}, 16, kCream);
  label(soldierTip, gameText("general.info.label9") + ":", {28, 21}, 16, kCream);
  soldierGrowLabel = label(soldierTip, {}, {93, 48}, 16, kAttributeInk);
  soldierTypeLabel = label(soldierTip, {}, {90, 21}, 16, kAttributeInk);
  skillTip = picture(attrNode, "d679.png", {}, kLeft, kTipZ);
  skillTipLabel = label(attrNode, {}, {}, kTipFont, kPaleYellow, kLeft, kTipZ + 1);
  onTouchEnded({});
}

void CCGeneralInfoPanel::updateGeneralInfo(unsigned id, bool isUpdate, CCGeneralsPanel* panel) {
  editable = isUpdate;
  const XmlRecord general = StoreLookups::getGeneralInfo(id);
  turnTo(general ? id : 0);
  if (!general) return;
  generalsPanel = panel;
  const auto* own = roster::findGeneral(id);
  showHead(GeneralTools::getGeneralHeadIconPath(id), general.integer("qualityType"), kHighestMark);

  showName(general, GeneralTools::getGeneralName(id), own ? own->level : 1);
  if (own) logDebug("reincarnations %d", own->reincarnationTimes);
  for (int i = 0; i < 3; ++i) {
    const i64 value = own ? ownAttribute(general, *own, i) : general.integer(kAttributeNames[i]);
    rowLabels[kLeadership + i]->setText(std::to_string(value));
  }
  rowLabels[kSoldiers]->setText(own ? strf("%d/%d", own->soldierCount, own->soldierMax)
                                    : "0/" + general.text("soldierNum"));
  showOccupation(TypeLookups::getOccupationInfo(general.integer("occupationType")));
  const int skillId = own && own->skillId ? own->skillId : general.integer("skillId");
  const XmlRecord skill = StoreLookups::getSkillInfo(skillId);
  showSkill(skill, SkillLookups::getSkillTotalDesByIdAndLvl(skillId, own ? own->skillLevel : 0, skill.text("tooltip")));
  if (isInSea) rowLabels[kNavy]->setText(own ? std::to_string(own->navyLevel) + gameText("dialog.reward.text3") : "");
}

void CCGeneralInfoPanel::showGeneral(int id, int level, std::string nameSuffix, float intellect, float strength,
                                     float leader, int skillId, int occupationId, int extraValue, int maxSoldiers) {
  Stranger stranger{id, level, std::move(nameSuffix), {leader, strength, intellect}, skillId, occupationId, {}};
  if (extraValue != kAsConfigured) stranger.extraValue = extraValue;
  if (maxSoldiers != 0) stranger.soldiers = maxSoldiers;
  showStranger(stranger);
}

void CCGeneralInfoPanel::showGeneral(int id, int growthFactor, int level, std::string nameSuffix, int skillId,
                                     int occupationId, int extraValue) {
  const XmlRecord general = StoreLookups::getGeneralInfo(id);
  showGeneral(id, level, std::move(nameSuffix), grown(general, 2, growthFactor), grown(general, 1, growthFactor),
              grown(general, 0, growthFactor), skillId, occupationId, extraValue, 0);
}

void CCGeneralInfoPanel::showGeneral150(int id, int growthFactor, int level, std::vector<int> bonuses,
                                        std::string nameSuffix, int skillId, int occupationId, int extraValue,
                                        int skinId) {
  bonuses.resize(4);
  const XmlRecord general = StoreLookups::getGeneralInfo(id);
  auto given = [](int value) { return value == 0 ? kAsConfigured : value; };
  Stranger stranger{id,         level, std::move(nameSuffix), {}, given(skillId), given(occupationId), extraValue,
                    bonuses[3], skinId};
  for (int i = 0; i < 3; ++i) stranger.attributes[i] = grown(general, i, growthFactor) + bonuses[i];
  showStranger(stranger);
}

void CCGeneralInfoPanel::showStranger(const Stranger& stranger) {
  editable = false;
  turnTo(0);
  generalsPanel = nullptr;
  const XmlRecord general = StoreLookups::getGeneralInfo(stranger.id);
  if (!general) return;
  const XmlRecord skin = stranger.skinId > 0 ? GeneralData::getGeneralSkinInfo(stranger.skinId) : XmlRecord();
  showHead("Image/" + (skin ? skin : general).text("icon"), general.integer("qualityType"), kHighestMark);

  showName(general, general.text("name") + stranger.nameSuffix, stranger.level);
  for (int i = 0; i < 3; ++i) {
    const i64 value = wholePart(stranger.attributes[i]);
    rowLabels[kLeadership + i]->setText(std::to_string(i == 0 ? value : u16(value)));
  }
  auto orConfigured = [&](int value, const char* name) {
    return value == kAsConfigured ? general.integer(name) : value;
  };
  const XmlRecord occupation = TypeLookups::getOccupationInfo(orConfigured(stranger.occupationId, "occupationType"));
  showOccupation(occupation);
  const i64 ofHisLevel =
      general.integer("soldierNum") + occupation.integer("soldierNumIncrease") * (i64{stranger.level} - 1);
  rowLabels[kSoldiers]->setText("0/" + std::to_string(stranger.soldiers ? *stranger.soldiers : ofHisLevel));
  const XmlRecord skill = StoreLookups::getSkillInfo(orConfigured(stranger.skillId, "skillId"));
  showSkill(skill, skill.text("tooltip"));
  attrNode->removeChildByTag(kExtraRowTag);
  if (stranger.extraValue) showExtraRow(*stranger.extraValue);
}

void CCGeneralInfoPanel::showName(XmlRecord general, const std::string& name, int level) {
  rowLabels[kName]->setText(nameWithLevel(name, level));
  rowLabels[kName]->setColour(qualityColour(general.integer("qualityType")));
  for (int i = 0; i < 3; ++i) growthTip->setValue(i, general.text(kGrowthNames[i]));
}

void CCGeneralInfoPanel::showOccupation(XmlRecord occupation) {
  rowLabels[kOccupation]->setText(occupation.text("name"));
  soldierGrowLabel->setText(occupation.text("soldierNumIncrease"));
  soldierTypeLabel->setText(
      occupation ? soldierKind(occupation, "soldierId1") + "," + soldierKind(occupation, "soldierId2") : "");
}

void CCGeneralInfoPanel::showSkill(XmlRecord skill, std::string description) {
  rowLabels[kSkill]->setText(skill.text("name"));
  skillTipLabel->setBox({std::min(measureText(description, kTipFont).width + 1, kTipWidth), 0}, Align::Left);
  skillTipLabel->setText(std::move(description));
  if (skillTip->width() > 0) skillTip->setScaleX((skillTipLabel->width() + 10) / skillTip->width());
}

void CCGeneralInfoPanel::showExtraRow(int value) {
  Sprite* row = attrNode->add(spriteOf(kBar), {0, -kRowHeight * int(kNavy)}, 0, kExtraRowTag);
  const Vec middle = row->contentSize().centre();
  label(row, "general.info.label10", middle - Vec{55, 0}, 14, kCream);
  label(row, std::to_string(value) + gameText("user.lv2"), middle + Vec{15, 0}, 14, kSkillInk);
}

void CCGeneralInfoPanel::epiphqnyCallback() {
  if (mayAskForEpiphany()) openEpiphany(this);
}

// The menus have had the touch before, so what it presses is known.
bool CCGeneralInfoPanel::onTouchBegan(const Touch& touch) {
  if (!GlobelValue::g_reinforcedMenu || showArea->covers(touch.location)) return true;
  const Vec finger = inDesignPoints(touch.location);
  if (iconItem->isSelected()) {
    showBesideFinger(growthTip, finger);
  } else if (m_skillItem->isSelected()) {
    showSkillTip(finger);
  } else if (m_SoldierItem->isSelected()) {
    showBesideFinger(soldierTip, finger);
  }
  return true;
}

void CCGeneralInfoPanel::showBesideFinger(Node* tip, Vec finger) {
  if (finger.x + 50 + tip->width() > kDesignSize.width) finger.x -= tip->width() + 100;
  tip->setPosition(fromWorld((finger + Vec{50, 0}) * screenScale()));
  tip->setVisible(true);
}

void CCGeneralInfoPanel::showSkillTip(Vec finger) {
  const float lastStart = kDesignSize.width - skillTip->width() * skillTip->scaleX();
  if (finger.x + 50 + skillTip->width() > kDesignSize.width) finger.x = kDesignSize.width - skillTip->width() - 100;
  const Vec onScreen{std::max(0.f, std::min(finger.x + 50, lastStart)), finger.y + 30};
  const Vec at = attrNode->fromWorld(onScreen * screenScale());
  skillTip->setPosition(at);
  skillTipLabel->setPosition(at + Vec{5, 0});
  skillTip->setVisible(true);
  skillTipLabel->setVisible(true);
}

void CCGeneralInfoPanel::onTouchEnded(const Touch&) {
  for (Node* tip : std::initializer_list<Node*>{growthTip, soldierTip, skillTip, skillTipLabel}) tip->setVisible(false);
}
