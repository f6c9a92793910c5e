#include "crossserver/city_battle/info_panel.h"

#include "config/lookups/cross_server_lookups.h"
#include "crossserver/city_battle/auto_player.h"
#include "crossserver/city_battle/fight_map.h"
#include "protocol/requests/cross_server.h"
#include "state/client_records.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/quit_box.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"

namespace crossserver {
namespace {

using namespace Protocol;
using G = GlobelValue;
using Panel = CSBattleInfoAndMenuLayer;

constexpr int kSkillQuestion = 24, kFullInspiration = 5, kInspireSilver = 800000;
constexpr int kQuitBoxTag = 1000287, kSkillTagBase = 1313;
constexpr int kSmallMapZ = 99, kMenuZ = 100, kOverMenuZ = 101, kWindowZ = 50, kChatZ = 55, kTasksZ = 56,
              kQuitBoxZ = 1011;
constexpr const char* kNoOwnerIcon = "d880_4.png";

enum Tag {
  kOpenRanking = 100,
  kCloseRanking,
  kDraft,
  kSilverInspire,
  kGoldInspire,
  kGenerals,
  kOpenTasks,
  kExpand,
  kCollapse,
  kReports,
  kHelp,
  kLeave,
  kAutoBattle,
};

constexpr Piece kLayout[] = {
    picture("d868.png", {100, 462}),
    label("cs.battle.text1", {8, 462}, 18, kPaleYellow, kLeft),
    picture("d391.png", {10, 435}),
    picture("d392.png", {90, 435}),
    picture("d877.png", {170, 435}),
    picture("UI/a/a509.png", {236, 23}),
    button({"c65_1.png", "c65_2.png", "c65_3.png"}, "dialog.pvp.text10", {45, 395}).tagged(kDraft),
    button("c65", "dialog.pvp.text13", {45, 335})
        .font(14)
        .tagged(kSilverInspire)
        .enabledWhile(asks<&Panel::mayInspire>),
    button("c62", "dialog.pvp.text14", {130, 335}).font(14).tagged(kGoldInspire).enabledWhile(asks<&Panel::mayInspire>),
    picture("d389.png", {45, 345}, kCentre, kOverMenuZ),
    picture("d390.png", {130, 345}, kCentre, kOverMenuZ),
    button("c210", "", {60, 40}, calls<&Panel::menuChatCallback>),
    picture("d668.png", {60, 40}, kCentre, kOverMenuZ),
    button("d865_1.png", "", {629, 457}).tagged(kOpenRanking).shownWhile(asks<&Panel::offersRanking>),
    button("c65", "", {620, 456}).tagged(kCloseRanking).shownWhile(asks<&Panel::showsRanking>),
    button("d865_1.png", "", {777, 464}).scaled(1.5f).tagged(kExpand).shownWhile(asks<&Panel::hidesSmallMap>),
    button("d865_2.png", "", {777, 464}).scaled(1.5f).tagged(kCollapse).shownWhile(asks<&Panel::showsSmallMap>),
    button("c208", "cs.battle.text4", {745, 23}).tagged(kLeave),
    button("c208", "cs.battle.text7", {630, 23}).tagged(kOpenTasks),
    button("c208", "cs.battle.text10", {515, 23}).tagged(kGenerals),
    button("c208", "cs.battle.text58", {400, 23}).tagged(kReports),
    button("c208", "citybattle.hangup.text19", {400, 76}).tagged(kAutoBattle),
    button("c206", "", {290, 24}).tagged(kHelp),
};
constexpr Vec kCityPlaces[] = {{681, 349}, {727, 434}, {774, 352}, {684, 402}, {776, 404}, {726, 350}, {727, 386}};
// By skill: the button's picture, and that of its name.
constexpr std::pair<const char*, const char*> kSkillLooks[] = {
    {"c267", "d876_5"}, {"c266", "d876_4"}, {"c268", "d876_3"}, {"c269", "d876_2"}, {"c270", "d876_1"}};

TextNode* figureAfter(Node* parent, const char* caption, Vec at) {
  const Label* lead = label(parent, caption, at, 18, kWhite, kLeft);
  TextNode* figure = figureLabel(parent, {}, at + Vec{lead->width() + 4, 0}, kLabelZ);
  figure->setAnchor(kLeft);
  return figure;
}

// Laying a text out anew in every frame would cost more than drawing it.
void keep(TextNode* label, std::string text) {
  if (label->text() != text) label->setText(std::move(text));
}

void openGenerals() {
  std::vector<int> tabs{13, 14, 78, 0, 15, 16, 17};
  if (player::cityLevel() >= 100) tabs.push_back(53);
  openTab(13, {.row = tabs});
}

}  // namespace

CSBattleInfoAndMenuLayer::CSBattleInfoAndMenuLayer(CSBattleFightLayer* mapLayer) : map_(mapLayer) {
  fitToScreen(this);
  setBackKeyEnabled(true);
  menu_ = addMenuTo(this, kMenuZ);
  addPieces(this, kLayout, {.menu = menu_, .byTag = {this, &Panel::menuItemCallback}});
  helpNote_ = picture(this, "d603.png", {290, 24}, kCentre, kOverMenuZ);
  label(helpNote_, "tower.enter.notice5", {helpNote_->width() / 2, 42}, 16, kPaleYellow);
  helpNote_->setVisible(false);
  addStateLines();
  addSmallMap();
  addRankingBackdrops();
  addSkillButtons();

  updateCredit();
  updateInspire();
  updateSkillStatus();
  updateWarLifeNum(map_->city.id);
  updateCityIcon();
  for (auto poll : {&Panel::flashCSLeftTime, &Panel::flashMoveLeftTime, &Panel::updateDraft}) schedule(poll);
}

void CSBattleInfoAndMenuLayer::addStateLines() {
  credit_ = figureLabel(this, {}, {145, 462}, kLabelZ);
  soldiers_ = figureAfter(this, "cities.battle.text68", {90, 395});
  attack_ = label(this, {}, {22, 435}, 18, kWhite, kLeft);
  defence_ = label(this, {}, {102, 435}, 18, kWhite, kLeft);
  buff_ = label(this, {}, {182, 435}, 18, kWhite, kLeft);
  timeLeft_ = figureAfter(this, "cities.battle.text67", {104, 23});
  moveWait_ = figureAfter(this, "cities.battle.text65", {10, 290});
  moveReady_ = label(this, "cs.battle.text29", moveWait_->position(), 18, kGreen, kLeft);
}

void CSBattleInfoAndMenuLayer::addSmallMap() {
  smallMap_ = add(make<Node>(), {}, kSmallMapZ);
  picture(smallMap_, "UI/a/a508.png", {727, 379});
  label(smallMap_, "[" + map_->city.name + "]", {716, 466}, 16, kPaleYellow);
  picture(smallMap_, "UI/b37.png", {727, 303});
  lifeBar_ = smallMap_->add(make<ProgressTimer>(spriteOf("UI/b38.png")), {727, 303});
  cityLife_ = figureLabel(smallMap_, {}, {727, 303}, kLabelZ);
  Menu* cities = addMenuTo(smallMap_, 1);
  for (int id = 1; Vec at : kCityPlaces) {
    MenuItem* item =
        button(cities, {.looks = kNoOwnerIcon, .at = at, .tag = id}, {this, [=, this] { updateWarLifeNum(id); }});
    cityIcons_.push_back(picture(item, kNoOwnerIcon, item->contentSize().centre(), kCentre, 1));
    label(item, CrossServerLookups::getSmallMapInfo(id++).text("name"), item->contentSize().centre(), 14);
  }
}

// A drawer: pushed in under the small map while the ranking is shut, pulled out above it while it is open.
void CSBattleInfoAndMenuLayer::addRankingBackdrops() {
  Node* shut = picture(this, "d832.png", {506, 438}, kBottomLeft);
  shut->showWhile({this, &Panel::offersRanking});
  label(shut, "cs.battle.text3", {60, shut->height() / 2}, 18, kPaleYellow);
  picture(this, "d832.png", {342, 437}, kBottomLeft)->showWhile({this, &Panel::showsRanking});
  Node* close = menu_->childByTag(kCloseRanking);
  picture(close, "d865_2.png", close->contentSize().centre(), kCentre, 1);
}

void CSBattleInfoAndMenuLayer::addSkillButtons() {
  for (field::Skill skill : field::kSkills) {
    const int j = skill - field::kRushCar;
    MenuItem* item =
        button(menu_, {.looks = kSkillLooks[j].first, .at = {486 + 70 * j, 93}, .tag = kSkillTagBase + skill},
               {this, [=, this] { menuItemSkillCallback(skill); }});
    skills_.push_back({item->add(make<Sprite>(), item->contentSize().centre(), 1),
                       item->add(make<Sprite>(), {item->width() / 2, -8}, 2)});
  }
}

// ---- Redrawing

void CSBattleInfoAndMenuLayer::updateSkillStatus() {
  for (size_t j = 0; j < skills_.size(); ++j) {
    const bool owned = field::owns(field::kSkills[j]);
    skills_[j].overlay->setFrameNamed(std::string(kSkillLooks[j].first) + (owned ? "_1.png" : "_3.png"));
    skills_[j].name->setFrameNamed(std::string(kSkillLooks[j].second) + (owned ? ".png" : "_b.png"));
  }
}

void CSBattleInfoAndMenuLayer::updateCredit() { credit_->setText(std::to_string(u32(G::s_csSelfCountryCredit))); }

void CSBattleInfoAndMenuLayer::updateInspire() {
  attack_->setText(gameText("cities.battle.text69", int(G::s_csAttendResponse.attackLevel)));
  defence_->setText(gameText("cities.battle.text70", int(G::s_csAttendResponse.defenseLevel)));
}

void CSBattleInfoAndMenuLayer::updateWarLifeNum(int mapId) {
  const int left = field::defenceOf(mapId), full = field::fullDefenceOf(mapId);
  lifeBar_->setPercent(full > 0 ? 100.f * left / full : 100);
  cityLife_->setText(std::to_string(left) + "/" + std::to_string(full));
}

void CSBattleInfoAndMenuLayer::updateCityIcon() {
  for (int id = 1; id <= field::kMaps; ++id) {
    const auto* owner = field::looksOf(field::ownerOf(id));
    cityIcons_[id - 1]->setFrameNamed(owner ? owner->cityIcon : kNoOwnerIcon);
  }
  updateBuffLevel();
}

void CSBattleInfoAndMenuLayer::updateBuffLevel() {
  int held = 0;
  for (int id = 1; id <= field::kMaps; ++id) held += field::isOwnMap(id);
  buff_->setText(gameText("cs.battle.text60", (held - 1) * 2));
}

void CSBattleInfoAndMenuLayer::updateDraft(float) {
  const i64 room = CCDataUitls::getMaxArmyCount(player::buildingLevel(player::kBarracks));
  keep(soldiers_, std::to_string(player::soldiers()) + "/" + std::to_string(room));
}

void CSBattleInfoAndMenuLayer::flashCSLeftTime(float) {
  keep(timeLeft_, CCDataUitls::getTimeHourStr(G::s_csFieldBegin.left()));
}

void CSBattleInfoAndMenuLayer::flashMoveLeftTime(float) {
  const int left = G::cs_battleMoveCDTimes.getMoveLeftTime();
  keep(moveWait_, CCDataUitls::getTimeMiniteStr(left));
  moveWait_->setVisible(left >= 1);
  moveReady_->setVisible(left < 1);
}

// ---- Taps

void CSBattleInfoAndMenuLayer::menuItemCallback(Object* sender) {
  const int tag = static_cast<Node*>(sender)->tag();
  switch (tag) {
    case kOpenRanking:
    case kCloseRanking: return showKillRanking(tag == kOpenRanking);
    case kExpand:
    case kCollapse: return showSmallMap(tag == kExpand);
    case kSilverInspire:
    case kGoldInspire: return inspire(tag == kGoldInspire);
    case kDraft: return draft();
    case kGenerals: return openGenerals();
    case kHelp: return helpNote_->setVisible(!helpNote_->visible());
    case kOpenTasks:
      return askThen(this, Packet_C2S_CrossServerBattleLoadTask(),
                     [] { openWindow("CSBattleTaskPanel"_door, {.z = kTasksZ}); });
    case kReports: openWindow("CSBattleFightReportList"_door, {.z = kWindowZ}); break;
    case kAutoBattle:
      openWindow("CCBattleHangUpLayer"_door, {.z = kWindowZ, .p = jsonOf({{"mode", 1}}), .opener = this});
      break;
    case kLeave:
      question(this, {.text = "cs.battle.text38", .z = kWindowZ, .yes = [](bool) { field::leaveBattle(); }});
      break;
  }
}

void CSBattleInfoAndMenuLayer::menuChatCallback() { openWindow("CCChatDialog"_door, {.z = kChatZ}); }

void CSBattleInfoAndMenuLayer::onBackKey() { askToQuit(this, {.z = kQuitBoxZ, .tag = kQuitBoxTag}); }

void CSBattleInfoAndMenuLayer::showKillRanking(bool open) {
  if (ranking_) std::exchange(ranking_, nullptr)->removeFromParent();
  if (open) ranking_ = openWindow("CSBattleKillPanel"_door, {.z = kWindowZ});
}

void CSBattleInfoAndMenuLayer::showSmallMap(bool shown) {
  smallMap_->setVisible(shown);
  showKillRanking(false);
}

void CSBattleInfoAndMenuLayer::draft() {
  if (!map_->isOnOwnCamp()) return toast("cs.battle.text23");
  G::s_isCSDraft = true;
  openTab(8, {.row = {8, 7}});
}

bool CSBattleInfoAndMenuLayer::mayInspire() const {
  return std::min(G::s_csAttendResponse.attackLevel, G::s_csAttendResponse.defenseLevel) < kFullInspiration;
}

void CSBattleInfoAndMenuLayer::inspire(bool withGold) {
  if (!withGold && player::silver() < kInspireSilver) return toast("cs.battle.text25");
  if (withGold && player::gold() == 0) return toast("cs.battle.text26");
  auto waitInspireRes = [this] {
    updateInspire();
    G::s_csInspireRet ? toast("cs.battle.text28") : toast("cs.battle.text27", kToastGreen);
  };
  askThen(this, Packet_C2S_CrossServerBattleInspire::of(withGold), waitInspireRes, {.layer = true});
}

void CSBattleInfoAndMenuLayer::menuItemSkillCallback(field::Skill skill) {
  if (!map_->gridBuilt()) return;
  updateSkillStatus();
  if (field::owns(skill)) return map_->pressSkill(skill);
  map_->cleanAllSkill();
  spend(this, {.kind = kSkillQuestion,
               .price = [] { return field::kSkillGold; },
               .pay =
                   [=, this] {
                     // He may have been given it meanwhile, or automatic play is buying it.
                     const auto* automatic = map_->child<CCCSBattleHangUpListennerLayer>();
                     if (!field::owns(skill) && !(automatic && automatic->isBuying(skill))) purchase(skill);
                   },
               .box = {.text = "cs.battle.text32", .z = kWindowZ},
               .lackText = "cs.battle.text33"});
}

void CSBattleInfoAndMenuLayer::purchase(field::Skill skill) {
  auto waitPurchaseSKill = [this] {
    G::s_csPurchaseSkillResponse.ret != 0 ? toast("cs.battle.text48") : updateSkillStatus();
  };
  askThen(this, Packet_C2S_CrossServerBattlePurchaseSkill::of(int(skill)), waitPurchaseSKill);
}

}  // namespace crossserver
