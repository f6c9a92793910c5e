#include "generals/soldiers/soldiers_panel.h"

#include "config/xml_config.h"
#include "generals/soldiers/reinforcement_panel.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/military_office.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/entries/place.h"
#include "ui/entries/shortcuts.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/widgets/tooltip.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr u32 kLeadAnswer = Packet_S2C_UpdateGeneralInfo::kId, kUpgradeAnswer = Packet_S2C_TransferRes::kId,
              kTookCommand = Packet_S2C_ExtraMilitaryMansionGeneral::kId,
              kLeftCommand = Packet_S2C_ExtraMilitaryMasionGeneralDown::kId;
enum ActionTag { kStrengthenTag = 3, kUpgradeTag, kRebuildTag, kOfficeTag };
constexpr int kReinforcementZ = 13, kSkinsZ = 50, kBoxZ = 60, kTooYoungZ = 150, kCommandZ = 255;
constexpr int kLastPlainLevel = 3, kSkinLevel = 6;  // of soldiers
constexpr int kCommandCityLevel = 180, kAwardCityLevel = 100, kOfficeFunction = 93;
constexpr Vec kErrorAt{500, 240};

// The two first upgrades only need a general who is old enough; by the level of the soldier.
struct EarlyUpgrade {
  int generalLevel;
  const char* tooYoung;
};
constexpr EarlyUpgrade kEarlyUpgrades[] = {{20, "dialog.general.error1"}, {40, "dialog.general.error2"}};

// By the server's result, from 1.
constexpr const char* kRefusals[] = {"dialog.general.error11", "dialog.general.error6", "dialog.general.error9",
                                     "dialog.general.error8",  "dialog.general.error7", "dialog.general.error10"};

int levelOf(u32 soldierId) { return CCDataTools::getSoldierInfo(soldierId).integer("level"); }

Label* addCardName(Node* card) { return label(card, {}, {card->width() / 2, 23}, 15); }

}  // namespace

GeneralSoldiersPanel::GeneralSoldiersPanel(CCGeneralsPanel* panel) : generals_(panel) {
  GlobelValue::generalReinforcedSoliderInfo.clear();
  const Sprite* back = picture(this, "UI/a/a1084.png", {}, kBottomLeft);
  label(this, "dialog.general.soldierpanel.title", {back->width() / 2, back->height() - 13}, 14, kPaleYellow);
  addCards();
  addRates();
  addActions();
  watchAnswers(this, {kLeftCommand, kTookCommand}, &GeneralSoldiersPanel::waitInfo);
}

// The reinforcement lies over this panel and lets touches through to it.
TapCallback GeneralSoldiersPanel::unlessCovered(void (GeneralSoldiersPanel::*tap)(Node*)) {
  return {this, [this, tap](Object* sender) {
            if (GlobelValue::g_reinforcedMenu) (this->*tap)(static_cast<Node*>(sender));
          }};
}

void GeneralSoldiersPanel::addCards() {
  Menu* cards = addMenuTo(this, 1);
  Menu* badges = addMenuTo(this, 1);  // the newer menu is asked first, and they lie on the cards
  for (int i : {0, 1}) {
    const Vec at{80.f + 165 * i, 85};
    Kind& kind = kinds_[i];
    kind.button = button(cards, {.looks = {"c205_1.png", "c205_2.png", "c205_2.png"}, .at = at, .tag = 0},
                         unlessCovered(&GeneralSoldiersPanel::menuSoldierCallback));
    kind.name = addCardName(kind.button);
    kind.skins = button(badges, {.looks = "c423", .at = at + Vec{-30, 45}, .tag = i + 1},
                        unlessCovered(&GeneralSoldiersPanel::menuTagCallback));
    kind.skins->setScale(190.f / 255);
    kind.skins->setVisible(false);
  }

  commander_ = button(cards, {.looks = "c437", .at = {400, 85}},
                      unlessCovered(&GeneralSoldiersPanel::ItemAssumeCommanderCallback));
  picture(commander_, "d1341.png", commander_->contentSize().centre());
  commander_->showWhile({this, [this] { return commandedForce() == 0; }});
  if (player::cityLevel() < kCommandCityLevel) {
    commander_->setEnabled(false);
    label(commander_, "MilitarySoldier.lvLimit", {commander_->width() / 2, 0}, 16, {255, 255, 176});
  }
  elite_ = button(cards, {.looks = "d1323.png", .at = {400, 85}},
                  unlessCovered(&GeneralSoldiersPanel::ItemMilitaryCallback));
  elite_->showWhile({this, &GeneralSoldiersPanel::commandedForce});
  eliteName_ = addCardName(elite_);
}

void GeneralSoldiersPanel::addRates() {
  Sprite* area = picture(this, "UI/a/a1085.png", {0, -245}, kBottomLeft);
  text_ = textBlock(area, {}, {248, 200}, 15, kPaleYellow, {420, 80, Align::Left});
  Menu* skillMenu = addMenuTo(this);
  for (size_t i = 0; i < skills_.size(); ++i) {
    auto* skill =
        make<LabelItem>(labelOf({}, 16, {51, 255, 255}), unlessCovered(&GeneralSoldiersPanel::ItemSkillCallback));
    skills_[i] = skillMenu->add(skill, {150.f + 120 * i, -45});
  }
  for (int i = 0; i < kSoldierRates; ++i) {
    Sprite* row = picture(this, "UI/a/a1087.png", {i % 2 ? 344.f : 136.f, -85.f - 40 * (i / 2)});
    const float y = row->height() / 2;
    const auto figure = [&](float x) { return figureLabel(row, "", {x, y}); };
    label(row, rateName(i), {84, y}, 16, kCream);
    rates_[i] = {figure(15), figure(140)};
    rates_[i].value->setColour(kCream);
  }
}

void GeneralSoldiersPanel::addActions() {
  constexpr float kY = -210;
  const TapCallback byTag = unlessCovered(&GeneralSoldiersPanel::menuButtonCallback);
  Menu* plain = addMenuTo(this, 1);
  plain->showWhile({this, [this] { return commandedForce() == 0; }});
  strengthen_ = button(plain,
                       {{"c47_1.png", "c47_2.png", "c47_3.png"},
                        "dialog.general.soldierpanel.streng",
                        {180, kY},
                        kStrengthenTag,
                        18,
                        kCream},
                       byTag);
  strengthen_->setVisible(false);
  button(plain, {"c47", "skin.text1", {300, kY}}, unlessCovered(&GeneralSoldiersPanel::skinCallback));
  button(plain, {"c47", "dialog.general.upsoldier", {420, kY}, kUpgradeTag, 16}, byTag);
  button(plain, {"c47", "dialog.general.soldierpanel.rebuild", {60, kY}, kRebuildTag, 16}, byTag);

  Menu* ofForce = addMenuTo(this, 1);
  ofForce->showWhile({this, &GeneralSoldiersPanel::commandedForce});
  button(ofForce, {"c47", "MilitarySoldier.goto", {60, kY}, kOfficeTag, 16}, byTag);
  button(ofForce, {.looks = "c47", .text = "MilitarySoldier.assumeCommander", .at = {420, kY}, .size = 16},
         unlessCovered(&GeneralSoldiersPanel::ItemAssumeCommanderCallback));
}

// ---- Showing.

void GeneralSoldiersPanel::updateGeneralSoldiers(unsigned generalId) {
  const int forceShown = std::exchange(generalId_, generalId) == generalId ? shownForce_ : 0;
  const SGeneralInfo* general = roster::findGeneral(generalId);
  if (!general) return;
  const u32 ids[] = {general->soldierId1, general->soldierId2};
  for (int i : {0, 1}) {
    const XmlRecord soldier = CCDataTools::getSoldierInfo(ids[i]);
    const Kind& kind = kinds_[i];
    showSoldierOn(kind.button, soldier);
    kind.button->setTag(soldier.ident());
    kind.name->setText(soldier.text("name"));
    kind.skins->setVisible(soldier.integer("level") == kSkinLevel && isSoldierhasSkin(plainKind(ids[i])));
    if (ids[i] == general->activeSoldierId) marked_ = kind.button;
  }
  showLeadingMark();
  updateItemStrength(levelOf(ids[0]), levelOf(ids[1]));
  strengthen_->setVisible(strengthenAllowed_);
  showEliteForce(general->eliteForceId);
  forceShown != 0 && u32(forceShown) == general->eliteForceId ? ItemMilitaryCallback(elite_)
                                                              : updateSoldierProperty(general->activeSoldierId, 0);
}

int GeneralSoldiersPanel::commandedForce() const {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  return general ? general->eliteForceId : 0;
}

void GeneralSoldiersPanel::updateItemStrength(int level1, int level2) {
  strengthenAllowed_ = std::max(level1, level2) > kLastPlainLevel;
}

bool GeneralSoldiersPanel::isSoldierhasSkin(int soldierId) {
  const XmlRecords variants = config::table(XML_NAME::Soldier).children("Soldier").where("connectSoldier", soldierId);
  return bool(variants.findIf([](XmlRecord soldier) { return soldier.integer("isSkin") != 0; }));
}

void GeneralSoldiersPanel::showLeadingMark() {
  if (mark_) mark_->removeFromParent();
  if (!marked_) return;
  mark_ = picture(marked_, "c206_1.png", {90, 120}, kCentre, 1);
  mark_->setScale(0.8f);
  picture(mark_, "d603.png", mark_->contentSize().centre());
}

void GeneralSoldiersPanel::showEliteForce(int eliteId) {
  if (eliteId <= 0) return;
  const XmlRecord soldier = CCDataTools::getSoldierInfo(CCDataTools::getEliteForceConnectSoldierId(eliteId));
  elite_->setTag(eliteId);
  showSoldierOn(elite_, soldier);
  eliteName_->setText(soldier.text("name"));
}

void GeneralSoldiersPanel::updateSoldierProperty(unsigned soldierId, int eliteId) {
  shownForce_ = eliteId;
  const XmlRecord soldier = CCDataTools::getSoldierInfo(soldierId);
  const EliteForceSoldier* force = eliteId > 0 ? military().getSoldier(eliteId) : nullptr;
  const SoldierRates rates = force ? ratesOf(*force) : ratesOf(soldier);
  ColourTriple ink;
  for (int i = 0; i < kSoldierRates; ++i) {
    ink = showGrade(rates_[i].grade, i, rates[i], ink);
    rates_[i].value->setText(strf("%.2f", rates[i]));
  }
  for (LabelItem* skill : skills_) skill->setText("");
  text_->setText(eliteId > 0 ? gameText("MilitarySoldier.skill") : soldierDescription(soldier));
  if (force) showEliteSkills(eliteId);
}

void GeneralSoldiersPanel::showEliteSkills(int eliteId) {
  const XmlRecord record = CCDataTools::getEliteforceInfo(eliteId);
  if (!record) return;
  const auto& learnt = military().getSoldier(eliteId)->skills;
  for (u32 slot = 0; slot < skills_.size(); ++slot) {
    const EliteForceSkill* entry = findBy(learnt, &EliteForceSkill::position, slot);
    const int level = entry ? std::min<u32>(entry->level, INT16_MAX) : 0;
    const XmlRecord skill = CCDataTools::getSkillInfo(CMilitaryMgr::getEliteSkillId(record, slot, level));
    skills_[slot]->setTag(skill.ident());
    if (skill) skills_[slot]->setText(skill.text("name") + "Lv." + std::to_string(level));
  }
}

// ---- Taps.

void GeneralSoldiersPanel::menuSoldierCallback(Node* sender) {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  const u32 chosen = sender->tag();
  if (!general || chosen == 0) return;
  marked_ = sender;
  const bool leads = chosen == general->activeSoldierId;
  strengthen_->setVisible(leads && strengthenAllowed_);
  if (leads) return updateSoldierProperty(chosen, 0);
  awaited_ = kLeadAnswer;
  wanted_ = chosen;
  ask(this, Packet_C2S_SetGenaralBattleSoldier::of(generalId_, chosen), &GeneralSoldiersPanel::waitRes,
      {.layer = true});
}

void GeneralSoldiersPanel::menuButtonCallback(Node* sender) {
  switch (sender->tag()) {
    case kStrengthenTag: return openReinforcement();
    case kUpgradeTag: return offerUpgrade();
    case kRebuildTag: return openRebuild();
    case kOfficeTag: return goToOffice();
  }
}

void GeneralSoldiersPanel::menuTagCallback(Node* sender) {
  if (const int soldierId = kinds_[sender->tag() - 1].button->tag()) openSkins(plainKind(soldierId));
}

void GeneralSoldiersPanel::skinCallback(Node*) {
  openSkins(0);
  logDebug("skinCallback");
}

void GeneralSoldiersPanel::openSkins(int soldierId) {
  if (!roster::findGeneral(generalId_)) return;
  openWindow("CCSkinList",
             {.z = overWindowOf(this, kSkinsZ), .p = jsonOf({{"generalId", generalId_}, {"soldierId", soldierId}})});
}

void GeneralSoldiersPanel::ItemAssumeCommanderCallback(Node*) {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (!general) return;
  if (levelOf(general->soldierId1) <= kLastPlainLevel) return toast("MilitarySoldier.soliderLv.notEnough", kToastGreen);
  if (military().getCanAssumeElites(generalId_).empty()) {
    question(this, {.text = "MilitarySoldier.solider.no", .z = kCommandZ, .yes = [this](bool) { goToOffice(); }});
  } else {
    openWindow("CMilitaryAssume"_door, {.z = kCommandZ, .p = jsonOf({{"generalId", generalId_}})});
  }
}

void GeneralSoldiersPanel::ItemMilitaryCallback(Node* sender) {
  updateSoldierProperty(CCDataTools::getEliteForceConnectSoldierId(sender->tag()), sender->tag());
}

void GeneralSoldiersPanel::ItemSkillCallback(Node* sender) {
  if (const XmlRecord skill = CCDataTools::getSkillInfo(sender->tag()))
    CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(skill.text("tooltip"), kScreenCentre, 2);
}

void GeneralSoldiersPanel::openReinforcement() {
  auto* panel = parent()->add(make<GeneralReinforcedPanel>(this, generalId_), {143, 11}, kReinforcementZ);
  if (generals_) generals_->setReinforcedSoliderPanel(panel);
  GlobelValue::g_reinforcedMenu = false;
}

void GeneralSoldiersPanel::onCancel() {
  GlobelValue::g_reinforcedMenu = true;
  if (generals_) generals_->setReinforcedSoliderPanel(nullptr);
  updateGeneralSoldiers(generalId_);
}

void GeneralSoldiersPanel::openRebuild() {
  constexpr int kGeneralsTab = 13, kAwardTab = 53, kWindowTag = 6;
  GlobelValue::rebuildGeneralId = generalId_;
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (!general || levelOf(general->activeSoldierId) <= 0) return toast("dialog.general.error5", kToastRed, kErrorAt);
  Place rebuild{"CCRebuildDialog"_door, 50, kGeneralsTab, {kGeneralsTab, 14, 78, 0, 15, 16, 17}};
  if (player::cityLevel() >= kAwardCityLevel) rebuild.row.push_back(kAwardTab);
  Node* window = rebuild.open();
  if (!window) return;
  window->setTag(kWindowTag);
  parent()->removeFromParent();
}

void GeneralSoldiersPanel::goToOffice() {
  MyFunctionOpen::sharedFunctionOpen()->OpenFunction(kOfficeFunction);
  if (parent()) parent()->removeFromParent();
}

// ---- The upgrade.

void GeneralSoldiersPanel::offerUpgrade() {
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (!general) return sendUpgrade(generalId_);
  const int level = CCDataTools::getSoldierInfo(general->soldierId1).integerOr("level", -1);
  if (level < 0 || level > kLastPlainLevel) return toast("dialog.general.error16", kToastRed, kErrorAt);
  if (level < int(std::size(kEarlyUpgrades))) {
    if (general->level >= kEarlyUpgrades[level].generalLevel) return sendUpgrade(generalId_);
    notice(kEarlyUpgrades[level].tooYoung, kTooYoungZ);
    return;
  }
  const auto warn = [id = generalId_](CCOKDialog& box) {
    const SGeneralInfo* his = roster::findGeneral(id);
    const bool last = his && levelOf(his->soldierId1) == kLastPlainLevel;
    last ? box.transferSoldier5() : box.transferSoldier();
  };
  question(this, {.z = kBoxZ, .yes = [this, id = generalId_](bool) { sendUpgrade(id); }, .fill = warn});
}

void GeneralSoldiersPanel::sendUpgrade(u32 generalId) {
  if (!roster::findGeneral(generalId))
    return logDebug("Maybe Some Error In GeneralDialog,Error 2 File CGeneralDialog.cpp");
  awaited_ = kUpgradeAnswer;
  ask(this, Packet_C2S_TransferSoldier::of(generalId), &GeneralSoldiersPanel::waitRes);
}

void GeneralSoldiersPanel::waitRes(float) {
  // Other generals' news come under the same id.
  const SGeneralInfo* general = roster::findGeneral(generalId_);
  if (awaited_ == kLeadAnswer && general && general->activeSoldierId != wanted_) return;
  if (!take(this, {awaited_})) return;
  if (std::exchange(awaited_, 0) == kLeadAnswer) {
    toast("soldier.change", kToastGreen);
    return updateGeneralSoldiers(generalId_);
  }
  const int result = GlobelValue::transferRes;
  if (result == 0) return onUpgraded();
  logDebug("GlobelValue::transferRes=%d", result);
  if (result > 0 && result <= int(std::size(kRefusals))) notice(kRefusals[result - 1], kBoxZ);
}

void GeneralSoldiersPanel::onUpgraded() {
  playOnce(this, {"QT017_%02d.png", 11, 0.8f}, {500, 300});
  audio::playEffect(soundFile("Sound/20-Reincarnation.mp3"));
  updateGeneralSoldiers(generalId_);
  if (generals_) generals_->updateGeneralInfo();  // his card shows his own power
}

void GeneralSoldiersPanel::waitInfo(float) {
  if (take(this, {kLeftCommand, kTookCommand}, {.any = true})) updateGeneralSoldiers(generalId_);
}

}  // namespace generals
