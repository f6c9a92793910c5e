#include "generals/skill/skill_upgrade.h"

#include "config/numbers.h"
#include "protocol/battle.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/warehouse.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"
#include "ui/widgets/menu_items.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr u32 kRaisedAnswer = Packet_S2C_GeneralSkillLevelUp::kId, kCardsAnswer = Packet_S2C_SkillCardInfo::kId;
constexpr int kFullLevel = 100, kUniversalCard = 17, kOwnCardTag = 1000, kUniversalCardTag = 2000, kSourcesZ = 100;

int levelFrom(u32 told) { return std::min<u32>(told, kFullLevel); }

// The markers 1 and 2 stand for the values of effect 1, 3 and 4 for those of effect 2. An effect has one step for
// ordinary levels and one for every tenth.
std::string describeGrowth(XmlRecord upgrade, int ordinaryLevels, int tenthLevels) {
  std::string text = upgrade.text("toolTip");
  const auto markers = TextTools::getStrByTwoChar(text, "{", "}");
  if (markers.empty()) return "";
  for (const std::string& marker : markers) {
    std::string digits = marker;
    const bool percent = TextTools::replaceStr(digits, "%", "") > 0;
    const int number = config::toInt(digits), odd = number % 2;
    const XmlRecord effect = upgrade.children("Effect").find("effectId", number / 2 + odd);
    if (!effect) continue;
    const XmlRecords steps = effect.children("Level");
    const auto step = [&](int which) {
      return i64(config::wholePart(steps[which].number(odd ? "value1" : "value2") * 1000));
    };
    const float thousandths = steps.size() == 2 ? step(0) * ordinaryLevels + step(1) * tenthLevels : 0;
    TextTools::replaceStr(text, "{" + marker + "}",
                          TextTools::floatTostr(std::abs(thousandths / (percent ? 10 : 1000))));
  }
  return text;
}

const Door kDoor = door(
    "GeneralSkillUpgradePanel",
    [](const Open& o) -> Node* {
      const int id = jsonInt(o.p, "generalId");
      if (!GeneralSkillUpgradePanel::canShow(id)) return nullptr;
      return make<GeneralSkillUpgradePanel>(id, dynamic_cast<CCDialogBase1*>(o.opener));
    },
    R"({"generalId": 1})");

}  // namespace

bool GeneralSkillUpgradePanel::canShow(int generalId) {
  const SGeneralInfo* general = roster::findGeneral(generalId);
  return general && CCDataTools::getSkillInfo(general->skillId) &&
         CCDataTools::getSkillUpgradeInfoBySkillId(general->skillId);
}

GeneralSkillUpgradePanel::GeneralSkillUpgradePanel(int generalId, CCDialogBase1* owner)
    : ModalLayer({.back = "UI/a/a1082.png", .dim = 150, .closeInset = 10}),
      generalId_(generalId),
      skillId_(roster::findGeneral(generalId)->skillId),
      level_(levelFrom(roster::findGeneral(generalId)->skillLevel)),
      upgrade_(CCDataTools::getSkillUpgradeInfoBySkillId(skillId_)),
      owner_(owner),
      buttons_(addMenuTo(background, 2)) {
  using Self = GeneralSkillUpgradePanel;
  static constexpr Piece kLayout[] = {
      label("skill.upgrade.text4", {470, 243}, 18),
      button("c47", "dialog.general.showSkill", {510, 325}, calls<&Self::showCallBack>).font(16).tagged(1),
      button("c47", "dialog.general.showSkill100", {510, 275}, calls<&Self::showCallBack>).font(16).tagged(kFullLevel),
      button("c47", "skill.upgrade.text5", {510, 45}, calls<&Self::menuUpGradeCallBack>),
  };
  addPieces(background, kLayout, {.owner = this, .menu = buttons_});
  closeButton->setCallback({this, &Self::closeDialog});
  label(background, CCDataTools::getSkillInfo(skillId_).text("name"),
        {background->width() / 2 + 10, background->height() - 18}, 20, kPaleYellow);
  addDescriptions();
  if (const XmlRecord card = CCDataTools::getSkillCardInfoById(upgrade_.integer("type"))) {
    own_ = addCardRow(card.text("name"), kOwnCardTag, 200);
    universal_ = addCardRow("skill.upgrade.text15", kUniversalCardTag, 130);
    universal_.tick->setVisible(false);
  }
  updateSkillDesInfoExt();
}

void GeneralSkillUpgradePanel::addDescriptions() {
  const auto line = [this](const Text& text, float y, Colour ink = kWhite, float size = 16) {
    return textBlock(background, text, {215, y}, size, ink, {360, 0, Align::Left});
  };
  description_ = line({}, 300, kWhite, 14);
  levelLine_ = line({}, 215);
  total_ = line({}, 180);
  line("skill.upgrade.text16", 140);
  line(getTotalDesExt(upgrade_, 1), 110, {248, 253, 0});
  line("skill.upgrade.text17", 70);
  line(getTotalDesExt(upgrade_, 10), 40, {254, 100, 30});
}

GeneralSkillUpgradePanel::CardRow GeneralSkillUpgradePanel::addCardRow(const Text& name, int tag, float y) {
  Node* radio = button(buttons_, {.looks = "d658_1.png", .at = {440, y}, .tag = tag},
                       {this, &GeneralSkillUpgradePanel::menuRadioCallBack});
  textBlock(background, name, {610, y}, 16, {255, 255, 176}, {300, 20, Align::Left});
  Node* count =
      buttons_->add(TransparentMenuItem::create({67, 40}, {this, &GeneralSkillUpgradePanel::menuShowCampaignCallBack}),
                    {510, y - 30});
  return {picture(radio, "d658_2.png", radio->contentSize().centre()),
          label(count, {}, count->contentSize().centre(), 20, {0, 255, 0})};
}

std::string GeneralSkillUpgradePanel::getTotalDes(XmlRecord upgrade, int level) {
  return describeGrowth(upgrade, level - level / 10, level / 10);
}

std::string GeneralSkillUpgradePanel::getTotalDesExt(XmlRecord upgrade, int step) {
  return describeGrowth(upgrade, step == 1, step != 1);
}

i64 GeneralSkillUpgradePanel::getCardNum() const { return getCardNumExt(upgrade_.integer("type")); }

i64 GeneralSkillUpgradePanel::getCardNumExt(int cardId) {
  for (const MaterialCount& stack : GlobelValue::s_skillCardInfo.cards) {
    if (stack.materialId == cardId) return stack.materialCount;
  }
  return 0;
}

void GeneralSkillUpgradePanel::updateSkillDesInfoExt() {
  levelLine_->setText(gameText("skill.upgrade.text2", level_));
  total_->setText(getTotalDes(upgrade_, level_));
  description_->setText(CCDataTools::getSkillTotalDesByIdAndLvl(skillId_, roster::findGeneral(generalId_) ? level_ : 0,
                                                                CCDataTools::getSkillInfo(skillId_).text("tooltip")));
  if (!own_.count) return;
  const auto againstCost = [this](i64 cards) {
    if (level_ == kFullLevel) return std::string("-/-");
    return std::to_string(cards) + "/" + std::to_string(CCDataTools::getSkillUpgradeCostByLvl(level_ + 1));
  };
  own_.count->setText(againstCost(getCardNum()));
  universal_.count->setText(againstCost(getCardNumExt(kUniversalCard)));
}

void GeneralSkillUpgradePanel::menuRadioCallBack(Object* sender) {
  universalChosen_ = static_cast<Node*>(sender)->tag() == kUniversalCardTag;
  own_.tick->setVisible(!universalChosen_);
  universal_.tick->setVisible(universalChosen_);
}

void GeneralSkillUpgradePanel::menuShowCampaignCallBack() {
  auto* owner = make<Boxed<Weak<CCDialogBase1>>>(owner_);
  openWindow("GeneralSkillCardPanel",
             {.z = kSourcesZ, .p = jsonOf({{"skillId", skillId_}}), .opener = this, .with = owner});
}

void GeneralSkillUpgradePanel::menuUpGradeCallBack() {
  // An order from before he closed the window may have raised it. Then he sees the new price first.
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (const int now = general ? levelFrom(general->skillLevel) : level_; now != level_) {
    level_ = now;
    return updateSkillDesInfoExt();
  }
  if (level_ == kFullLevel) return toast("skill.upgrade.text9");
  const i64 cards = !own_.count ? 0 : universalChosen_ ? getCardNumExt(kUniversalCard) : getCardNum();
  if (cards < CCDataTools::getSkillUpgradeCostByLvl(level_ + 1))
    return universalChosen_ ? toast("skill.upgrade.text26") : menuShowCampaignCallBack();
  ask(this, Packet_C2S_GeneralSkillLevelUp::of(generalId_, universalChosen_), {kRaisedAnswer, kCardsAnswer},
      &GeneralSkillUpgradePanel::waitUpGradeCallBack);
}

void GeneralSkillUpgradePanel::waitUpGradeCallBack(float) {
  if (!take(this, {kRaisedAnswer, kCardsAnswer})) return;
  level_ = levelFrom(GlobelValue::s_generalSkillLevelUp.skillLevel);
  updateSkillDesInfoExt();
  toast("skill.upgrade.text11", kToastGreen);
}

void GeneralSkillUpgradePanel::showCallBack(Object* sender) {
  ask(this, Packet_C2S_GeneralBattleDemo::of(generalId_, static_cast<Node*>(sender)->tag()),
      &GeneralSkillUpgradePanel::runBattleSence);
}

void GeneralSkillUpgradePanel::runBattleSence(float) {
  if (take<Packet_S2C_BattleRes>(this)) playReport(Replay::announced());
}

void GeneralSkillUpgradePanel::closeDialog() {
  removeFromParent();
  if (auto* generals = owner_ ? owner_->child<CCGeneralsPanel>() : nullptr) generals->updateGeneralInfo();
}

}  // namespace generals
