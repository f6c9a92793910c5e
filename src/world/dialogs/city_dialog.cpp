#include "protocol/area.h"
#include "protocol/official.h"
#include "protocol/requests/world.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/flows/battle_gate.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/replay.h"
#include "ui/resources/resource_manager.h"
#include "world/areas.h"
#include "world/dialogs/area_rules.h"
#include "world/dialogs/dialog_parts.h"

namespace world {
namespace {

using namespace Protocol;

constexpr u32 kConquerAnswer = Packet_S2C_ConquerRes::kId, kCityAnswer = Packet_S2C_AreaZoneInfo::kId,
              kReleaseAnswer = Packet_S2C_GiveUpFollower::kId;
constexpr int kTag = 50, kVassalPanelTag = 33, kVassalsTab = 70, kDraftZ = 150;
constexpr int kMailLevel = 80, kConquerLevel = 120, kFirstFightingCap = 40, kShownVassals = 3, kCannotConquer = 1;
constexpr Colour kNameColour{240, 242, 194};
constexpr Looks kOwnCityButton{"c48_1.png", "c48_2.png", "c47_3.png"},
    kKickButton{"c72_1.png", "c72_2.png", "c47_3.png"};

// A city of the area map: whose it is, and what the player may do to it or, if it is his own, with it.
class CAreaDialog : public ModalLayer {
 public:
  explicit CAreaDialog(int slot);

  void loadInfo(float);
  void myTimer(float);

  void menuMailCallBack();
  void menuEnterCallBack() { go(kCityScene); }
  void menuAttackCallBack();
  void menuConquerCallBack();
  void menuKickPlayerCallBack();
  void menuEnterFeudatoryCallBack() { openTab(kVassalsTab, {.z = 60}); }
  void menuChangeFlagCallBack() { openWindow("CAreaFlagInputDialog", {.z = 210, .opener = this}); }
  void menuChangeShape() { openWindow("CCCityShapeChange"_door, {.z = 200}); }
  void menuTitleCallBack() { openPlayerCard(city_.name); }
  void menuMasterCallBack() { openPlayerCard(details_.suzerainName); }
  void menuFeudatoryCallBack(Object* sender) { openPlayerCard(static_cast<LabelItem*>(sender)->label()->text(), 101); }

  void waitBattle(float);
  void waitConquest(float);
  void waitKickRes(float);

 private:
  enum Row { kOwner, kLevel, kStatus, kProtection, kSuzerain };

  void addButtons();
  void showCity();
  void showCountry();
  void showNames();
  bool showProtection();
  bool mayKick() const;
  bool mayConquerNow() const;

  // Copies, since the page changes under the dialog whenever a city comes or goes.
  const int area_ = GlobelValue::currWorldId, page_ = GlobelValue::areaPage;
  AreaInfo_S2C city_;
  Packet_S2C_AreaZoneInfo details_;

  PropertyRows rows_;
  Sprite *portrait_, *vassalPanel_;
  Node* country_;
  Menu* names_;
  TextNode* clock_;
  Label* unprotected_;
  MenuItem *attack_ = nullptr, *conquer_ = nullptr;
};

const Door kDoor = door(
    "CAreaDialog", [](const Open& open) -> Node* { return make<CAreaDialog>(jsonInt(open.p, "slot")); },
    R"({"slot": 1})");

CAreaDialog::CAreaDialog(int slot) : ModalLayer({.back = "UI/a/a158.png", .closeInset = 15}) {
  setTag(kTag);
  label(this, "area.title", {400, 420}, 18, kCream, kCentre, 100);
  auto& cities = GlobelValue::areaPartInfo.cities;
  if (const AreaInfo_S2C* tapped = findBy(cities, &AreaInfo_S2C::slot, slot)) {
    city_ = *tapped;
    GlobelValue::areaIndex = tapped - cities.data();
  }

  add(resources().spriteWithFile("UI/a/a831.png"), {101, 398}, 1, 1)->setAnchor(kTopLeft);
  portrait_ = addPortraitFrame(this, {174, 321});
  country_ = add(make<Node>(), {}, 30);
  rows_ = addPropertyRows(
      this, {.strip = "UI/a/a830_1.png", .first = {236, 386}, .step = 45, .nameColour = kNameColour, .fontSize = 18},
      {"area.mastername", "area.citylvl", "area.personStatus", "area.protectTime", "area.owner"});
  rows_[kLevel].getPropertyValue()->setColour({244, 244, 233});
  clock_ = addRowClock(rows_[kProtection]);
  unprotected_ = label(clock_->parent(), "area.canAttack", clock_->position(), 20, kClockColour);
  unprotected_->setVisible(false);
  vassalPanel_ = add(resources().spriteWithFile("UI/a/a831_1.png"), {394, 111}, 33, kVassalPanelTag);
  label(vassalPanel_, "area.feudatory2", {158, 85}, 18, kNameColour);
  names_ = addMenuTo(this, 100);

  // Only the holder's leader may kick, and he may have looked at another area since he came here, as for a levy.
  if (isInGuild() && guildPosition() == 0 && int(GlobelValue::worldAreaInfo.areaId) != area_)
    Packet_C2S_WorldAreaInfo::of(area_).send();
  // The answer names no city, so the first one to show is that to this very question.
  askThen<Packet_S2C_AreaZoneInfo>(this, Packet_C2S_AreaCityInfo::of(area_, page_, slot, city_.name), [this] {
    if (city_.name.empty()) return;  // it left between the drawing and the tap, and there is nobody to act on
    watchAnswers(this, {kCityAnswer, kReleaseAnswer}, &CAreaDialog::loadInfo, 0.1f);
    addButtons();
    showCity();
  });
}

void CAreaDialog::addButtons() {
  using Self = CAreaDialog;
  Menu* buttons = addMenuTo(this, 100);
  const auto addButton = [&](Looks looks, const char* key, float y, void (Self::*tap)()) {
    return cornerButton(buttons, looks, key, {583, y}, {this, tap});
  };
  if (city_.name == player::name()) {
    addButton(kPlainButton, "area.enter", 258, &Self::menuEnterCallBack);
    addButton(kPlainButton, "area.feudatory", 118, &Self::menuEnterFeudatoryCallBack);
    addButton(kOwnCityButton, "area.changeShape", 398, &Self::menuChangeShape);
    if (!GlobelValue::s_isSpecialVersion)
      addButton(kOwnCityButton, "area.changeFlag", 328, &Self::menuChangeFlagCallBack);
    return;
  }
  addButton(kKickButton, "area.kickPlayer", 398, &Self::menuKickPlayerCallBack)->showWhile({this, &Self::mayKick});
  if (city_.country != player::country()) {
    if (levelCapOf(area_) < kFirstFightingCap) return;
    attack_ = addButton(kPlainButton, "area.attack", 258, &Self::menuAttackCallBack);
    attack_->enableWhile({this, [this] { return isOfHomeRank(area_) && city_.protectLeft.left() == 0; }});
    return;
  }
  if (player::cityLevel() >= kMailLevel) addButton(kPlainButton, "area.mail", 258, &Self::menuMailCallBack);
  if (player::cityLevel() < kConquerLevel || area_ != player::ownArea()) return;
  conquer_ = addButton(kPlainButton, "area.conquer", 188, &Self::menuConquerCallBack);
  conquer_->enableWhile({this, [this] { return details_.suzerainName != player::name(); }});
}

void CAreaDialog::loadInfo(float) {
  if (take(this, {kCityAnswer})) showCity();
  if (take(this, {kReleaseAnswer})) Packet_C2S_AreaCityInfo::of(area_, page_, city_.slot, city_.name).send();
}

void CAreaDialog::showCity() {
  details_ = GlobelValue::areaZoneInfo;
  showPortrait(portrait_, details_.headKind, details_.headId);
  showCountry();
  if (showProtection()) schedule(&CAreaDialog::myTimer, 1);
  showNames();
  rows_[kLevel].setPropertyValue(std::to_string(details_.cityLevel));
  const XmlRecord status = CCDataTools::getAttackCount(city_.attackCount);
  rows_[kStatus].setPropertyValue(status.text("name"));
  rows_[kStatus].getPropertyValue()->setColour(colourOf(status.text("color")));
}

void CAreaDialog::showCountry() {
  country_->removeAllChildren();
  if (city_.country != 0) picture(country_, strf("d1039_%d.png", city_.country), {174, 221});
  if (city_.country != player::country()) label(country_, "area.enemy", {174, 150}, 18, {221, 27, 50});
}

void CAreaDialog::showNames() {
  names_->removeAllChildren();
  auto inRow = [this](Row row) { return rows_[row].getSprite()->position() + Vec{205, -20}; };
  addNameLink(names_, city_.name, inRow(kOwner), {this, &CAreaDialog::menuTitleCallBack});
  if (!details_.suzerainName.empty()) {
    addNameLink(names_, details_.suzerainName, inRow(kSuzerain), {this, &CAreaDialog::menuMasterCallBack});
  }
  const float half = vassalPanel_->width() / 2;
  for (int i = 0; i < kShownVassals; ++i) {
    if (details_.vassalNames[i].empty()) continue;
    const Vec at = vassalPanel_->position() + Vec{i % 2 * half - half / 2, i / 2 * -30};
    addNameLink(names_, details_.vassalNames[i], at, {this, &CAreaDialog::menuFeudatoryCallBack});
  }
}

bool CAreaDialog::mayKick() const {
  const auto& held = GlobelValue::worldAreaInfo;
  return guildPosition() == 0 && held.areaId == area_ && isOwnGuild(held.guildId);
}

// Whether the city is still protected.
bool CAreaDialog::showProtection() {
  const i64 left = city_.protectLeft.left();
  clock_->setText(shortClockText(left));
  clock_->setVisible(left > 0);
  unprotected_->setVisible(left == 0);
  return left > 0;
}

void CAreaDialog::myTimer(float) {
  if (!showProtection()) unschedule(&CAreaDialog::myTimer);
}

void CAreaDialog::menuMailCallBack() {
  openWindow("CCMailAllDialog"_door, {.z = 55, .p = jsonOf({{"to", std::string(city_.name)}})});
  removeFromParent();
}

void CAreaDialog::menuAttackCallBack() {
  // Once he has bought an order the attack goes out without a tap, which would hold the buttons.
  gate::pass(this, {gate::wait(), gate::season(), gate::orders(), gate::soldiers({.draftZ = kDraftZ})}, [this] {
    gate::askBattle(this, Packet_C2S_RequestBattle_PVP::of(city_.name), &CAreaDialog::waitBattle, {.off = attack_});
  });
}

void CAreaDialog::waitBattle(float) {
  if (gate::takeBattle(this) != gate::kFought) return;
  gate::raiseBattleFailedGuide();
  playReport(Replay::announced());
  removeFromParent();
}

// Tells the player if not.
bool CAreaDialog::mayConquerNow() const {
  const char* refusal = details_.cityLevel < kConquerLevel ? "area.error.txt01"
                        : player::left(Slot::Fight) > 0    ? "battle.inCoolTime"
                                                           : nullptr;
  if (refusal) toast(refusal);
  return !refusal;
}

void CAreaDialog::menuConquerCallBack() {
  if (!mayConquerNow()) return;
  gate::pass(this, {gate::season(), gate::orders({.tick = false}), gate::soldiers({.draftZ = kDraftZ})}, [this] {
    ask(this, Packet_C2S_Conquer::of(area_, page_, city_.slot, city_.name),
        {gate::kFought, gate::kRefused, kConquerAnswer}, &CAreaDialog::waitConquest, {.off = conquer_});
  });
}

void CAreaDialog::waitConquest(float) {
  if (!arrived(this, kConquerAnswer) || GlobelValue::conquerRes.result != kCannotConquer) return waitBattle(0);
  take(this, {kConquerAnswer});
  toast("area.talk.canNotConquer", kToastGreen);
}

void CAreaDialog::menuKickPlayerCallBack() {
  ask(this, Packet_C2S_KickPlayer::of(area_, city_.name), &CAreaDialog::waitKickRes);
}

void CAreaDialog::waitKickRes(float) {
  if (take<Packet_S2C_KickPlayer>(this) && GlobelValue::kickPlayer.result == 0) removeFromParent();
}

}  // namespace
}  // namespace world
