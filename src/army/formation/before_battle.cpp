#include "army/formation/before_battle.h"

#include "army/formation/head_column.h"
#include "config/entity_manager.h"
#include "protocol/beauties.h"
#include "protocol/general.h"
#include "protocol/ranking.h"
#include "state/events.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"

using namespace Protocol;

namespace army {
namespace {

enum BattleKind { kNormalBattle = 0, kHardBattle = 4, kEliteBattle = 100 };
enum Tag { kAttack = 1, kOpenGenerals, kCloseGenerals, kOpenFormations, kCloseFormations, kSeatBeauties = 8 };
constexpr int kSidesZ = 1, kDrawerZ = 2, kCarriedZ = 10001;
constexpr float kDragFrom = 20;  // sideways only, so that the list can scroll
constexpr Vec kCarriedOffset{-70, 30};

const GameCampaginMapInfo* mapOf(int kind, int stageId) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  const XmlRecord stage =
      kind == kEliteBattle ? CCDataTools::getEliteCfg(stageId) : CCDataTools::getCampaginCfg(stageId);
  auto in = [&](const CCGameEntityManager::Maps& maps) {
    const auto found = maps.find(stage.integer("mapId"));
    return stage && found != maps.end() ? &found->second : nullptr;
  };
  switch (kind) {
    case kNormalBattle: store.initCampaignCfg(stageId, true); return in(store.campaignMaps);
    case kHardBattle: store.initHardCampaignCfg(stageId, true); return in(store.hardCampaignMaps);
    case kEliteBattle: return in(store.eliteMaps);
    default: return nullptr;
  }
}

int defaultId() { return GlobelValue::allFormationInfo.defaultFormationId; }

// The enemy is GlobelValue::army, unless "armyId" names one of the stage's.
const Door kDoor = door(
    "ChangeFormationDialog",
    [](const Open& open) -> Node* {
      const int kind = jsonInt(open.p, "battleKind"), named = jsonInt(open.p, "instanceId");
      const int stageId = named != 0 ? named : player::lastStage(), armyId = jsonInt(open.p, "armyId");
      if (const auto* map = armyId != 0 ? mapOf(kind, stageId) : nullptr) GlobelValue::army = map->object(armyId).get();
      return make<ChangeFormationDialog>(stageId, kind);
    },
    R"({"instanceId": 2, "battleKind": 0, "armyId": 205})");

}  // namespace

ChangeFormationDialog::ChangeFormationDialog(int stageId, int battleKind)
    : troop_(getTroopInfo(battleKind, stageId, XmlRecord(GlobelValue::army).integer("troops"))),
      backName_(getTroopBackImage(troop_)) {
  withFiles(this,
            {{"Image/WarBg/" + backName_ + "*", "UI/a/a113.png", "UI/a/a1087.png", "UI/a/a{1089..1093}.png",
              "UI/a/a1091_1.png", "UI/a/a{1139..1141}.png", "UI/a/a1140_1.png"}},
            &ChangeFormationDialog::resCheck);
}

XmlRecord ChangeFormationDialog::getTroopInfo(int kind, int stageId, int troopId) {
  const GameCampaginMapInfo* map = mapOf(kind, stageId);
  return map ? map->troop(troopId) : XmlRecord();
}

// "zc012" of "WarBg/zc012.jpg".
std::string ChangeFormationDialog::getTroopBackImage(XmlRecord troop) {
  constexpr size_t kFolderLetters = 6, kNameLetters = 5;
  const std::string path = troop.text("battleBg");
  return path.size() >= kFolderLetters + kNameLetters ? path.substr(kFolderLetters, kNameLetters) : "zc001";
}

void ChangeFormationDialog::resCheck(bool ok, int) {
  if (!loaded(this, ok, Fail::Remove)) return;
  sheets_.load("UI/allsoldier.plist");
  sheets_.load("Image/WarBg/" + backName_ + ".plist");
  initUI();
}

void ChangeFormationDialog::initUI() {
  const std::string back = backName_ + ".png";
  addFrame({.back = back.c_str(), .close = "c445"});
  addHeading();
  ownSide_ = add(FormationPanel::node(false), {200, 150}, kSidesZ);
  ownSideName_.emplace(kOwnSideName, ownSide_);
  add(FormationPanel::node(true), {580, 150}, kSidesZ)->SetEnemy(troop_);
  addDrawers();
  ShowFormations();
  notifications::observe(events::kOutfitsExchanged, {this, &ChangeFormationDialog::RefreshInfo});
  // Watched, as the player may ask for the next change before the last one is answered.
  watchAnswers(this, {kGeneralMovedAnswer, kBeautiesSeatedAnswer}, &ChangeFormationDialog::watchChanges);
}

void ChangeFormationDialog::addHeading() {
  static constexpr Piece kTitle[] = {picture("d691.png", {400, 455}), picture("d1252.png", {400, 455})};
  const TapCallback tap{this, &ChangeFormationDialog::ItemMenuCallBack};
  addPieces(this, kTitle);
  Sprite* power = picture(this, "UI/a/a1139.png", {400, 380});
  picture(power, "d1251.png", {45, power->height() / 2});
  powerLabel_ = textBlock(power, {}, {180, power->height() / 2}, 18, {255, 255, 0}, {200, 0, Align::Left});
  SetPowerInfo(GlobelValue::rankPowerAtriInfo.power);
  button(menu, {.looks = "c444", .at = {400, 330}, .tag = kAttack}, tap)->setScale(0.8f);
  if (player::cityLevel() >= kBeautiesFromLevel)
    button(menu, {"c232", "changeformation.beauty.auto", {230, 320}, kSeatBeauties, 16}, tap);
}

void ChangeFormationDialog::addDrawers() {
  auto panel = [this](Vec corner, Vec anchor, const char* title) {
    Sprite* back = picture(this, "UI/a/a1089.png", corner, anchor, kDrawerZ);
    label(back, title, {back->width() / 2, back->height() - 14}, 16, kPaleYellow);
    return back;
  };
  Node* left = panel({}, kBottomLeft, "general.generallist");
  const float width = left->width(), y = left->height() - 30;
  label(left, "changeformation.tip1", {width / 2, 14}, 14, kCream);
  heads_ = left->add(make<GeneralListPanel>(), {5, 28});
  generalsName_.emplace(kGeneralsPanelName, left);
  generals_ = {left, addArrow(kOpenGenerals, {20, y}, false), addArrow(kCloseGenerals, {width + 20, y}, true)};

  Node* right = panel({kDesignSize.width, 0}, kBottomRight, "changeformation.title1");
  formationMenu_ = addMenuTo(right);
  formations_ = {right, addArrow(kOpenFormations, {kDesignSize.width - 20, y}, true),
                 addArrow(kCloseFormations, {kDesignSize.width - width - 20, y}, false)};
  SetGeneralsVisible(false);
  SetFormationsVisible(false);
}

Node* ChangeFormationDialog::addArrow(int tag, Vec at, bool pointsLeft) {
  MenuItem* item =
      button(menu, {.looks = "d933.png", .at = at, .tag = tag}, {this, &ChangeFormationDialog::ItemMenuCallBack});
  picture(item, "c09_1.png", item->contentSize().centre(), kCentre, 1)->setRotation(pointsLeft ? 180 : 0);
  return item;
}

// ---- Buttons and drawers.

void ChangeFormationDialog::ItemMenuCallBack(Object* sender) {
  switch (const int tag = static_cast<Node*>(sender)->tag()) {
    case kAttack: return events::post(events::kAttackHandedBack);
    case kOpenGenerals:
    case kCloseGenerals: return SetGeneralsVisible(tag == kOpenGenerals);
    case kOpenFormations:
    case kCloseFormations: return SetFormationsVisible(tag == kOpenFormations);
    case kSeatBeauties: return seatAutomatically();
  }
}

void ChangeFormationDialog::Drawer::show(bool shown) const {
  panel->setVisible(shown);
  close->setVisible(shown);
  open->setVisible(!shown);
}

void ChangeFormationDialog::SetGeneralsVisible(bool shown) { generals_.show(shown); }
void ChangeFormationDialog::SetFormationsVisible(bool shown) { formations_.show(shown); }

void ChangeFormationDialog::ChangeShowStatus(bool shown) {
  for (Drawer* drawer : {&generals_, &formations_}) {
    if (!shown) drawer->wasShown = drawer->panel->visible();
    drawer->show(shown && drawer->wasShown);
  }
}

void ChangeFormationDialog::seatAutomatically() {
  if (GlobelValue::bosomFriendInfo.friends.empty())
    return toast("dialog.formation.formation.bosom.error1", kToastGreen, {400, 320});
  askThen(this, Packet_C2S_AutoBosomFriendBattle::of(shownId_),
          [] { toast("changeformation.beauty.auto.suc", kToastGreen); });
}

// ---- The formation shown.

void ChangeFormationDialog::ShowFormations() {
  formationMenu_->removeAllChildren();
  int index = 0;
  for (const Formation_Info& formation : GlobelValue::allFormationInfo.formationList) {
    if (!CCDataTools::getGameFormation(formation.formationId)) continue;
    formationButton(formationMenu_, formation.formationId, index++, 320,
                    {this, &ChangeFormationDialog::ItemFormationCallBack})
        ->setTag(formation.formationId);
  }
  select(defaultId());
  setFormation(formationId_);
}

void ChangeFormationDialog::select(int formationId) {
  moveFormationMark(formationMenu_->childByTag(formationId_), formationMenu_->childByTag(formationId));
  formationId_ = formationId;
}

void ChangeFormationDialog::ItemFormationCallBack(Object* sender) {
  select(static_cast<Node*>(sender)->tag());
  if (formationId_ == defaultId()) return setFormation(formationId_);
  Answers::clear(Packet_S2C_SetDefaultFormationRes::kId);
  watchAnswers<Packet_S2C_SetDefaultFormationRes>(this, &ChangeFormationDialog::watchDefault);
  Packet_C2S_SetDafaultFormation::of(formationId_).send();
}

// After a refusal the battle is fought with the former formation, so that is the one to show.
void ChangeFormationDialog::watchDefault(float) {
  if (!take<Packet_S2C_SetDefaultFormationRes>(this)) return;
  select(defaultId());
  RefreshInfo();
}

void ChangeFormationDialog::setFormation(int formationId) {
  shownId_ = formationId;
  ownSide_->SetFormation(formationId, type_);
  ResetFormationPower();
}

void ChangeFormationDialog::setFormationType(int type) {
  type_ = type;
  if (!heads_) return;
  heads_->updateGeneralInfo(type, false);
  setFormation(formationId_);
}

void ChangeFormationDialog::RefreshInfo() {
  if (!heads_) return;
  heads_->updateGeneralInfo(type_, true);
  setFormation(formationId_);
}

void ChangeFormationDialog::ResetFormationPower() {
  const Formation_Info* formation = roster::findFormation(formationId_);
  if (!formation) return;
  i64 sum = 0;
  for (const FormationMember& member : formation->members) sum += CCDataTools::getGeneralForceById(member.generalId);
  const int power = std::clamp<i64>(sum, 0, std::numeric_limits<int>::max());
  if (formationId_ == defaultId()) GlobelValue::rankPowerAtriInfo.power = power;
  SetPowerInfo(power);
}

void ChangeFormationDialog::SetPowerInfo(int power) { powerLabel_->setText(std::to_string(power)); }

// ---- Dragging.

bool ChangeFormationDialog::onTouchBegan(const Touch& touch) {
  if (!ownSide_) return visible();
  onTouchCancelled(touch);
  draggedFromField_ = !generals_.panel->visible() || !generals_.panel->containsWorldPoint(touch.location);
  draggedId_ = draggedFromField_ ? ownSide_->getTouchGeneral(touch) : heads_->getTouchGeneral(touch);
  return true;
}

void ChangeFormationDialog::onTouchMoved(const Touch& touch) {
  const Vec at = fromWorld(touch.location);
  if (!carried_ && draggedId_ > 0 && std::abs(at.x - fromWorld(touch.start).x) > kDragFrom) startCarrying();
  if (!carried_) return;
  carried_->setPosition(at + kCarriedOffset);
  carried_->setScale(ownSide_->getTouchGeneral(touch) == FormationPanel::kClosed ? 1 : 0.8f);
}

void ChangeFormationDialog::startCarrying() {
  if (type_ == kBeautyFormation) {
    carried_ = createBeautyHeadpg(draggedId_);
  } else if (roster::findGeneral(draggedId_)) {
    carried_ = createGeneralSoldier(draggedId_, soldierLedBy(draggedId_), true);
  }
  if (!carried_) return;
  addChild(carried_, kCarriedZ);
  ChangeShowStatus(false);
}

void ChangeFormationDialog::onTouchEnded(const Touch& touch) {
  if (carried_) {
    const bool onField = ownSide_->getTouchGeneral(touch) != FormationPanel::kClosed;
    if (onField || draggedFromField_) drop(draggedId_, onField ? ownSide_->getTouchPos(touch) + 1 : 0);
  }
  onTouchCancelled(touch);
}

void ChangeFormationDialog::onTouchCancelled(const Touch&) {
  draggedId_ = -1;
  if (!carried_) return;
  carried_->removeFromParent();
  carried_ = nullptr;
  ChangeShowStatus(true);
}

// Position 0 lies beside the field.
void ChangeFormationDialog::drop(int id, int position) {
  if (type_ == kGeneralFormation) {
    if (position == 0) return void(Packet_C2S_FormationRemoveGenaral::of(shownId_, id, 0xFFFFFFFF).send());
    sameNameTip(shownId_, id, position);
    Packet_C2S_FormationGenaralBattle::of(shownId_, id, position).send();
  } else if (position != 0) {
    addBosomFriendToFormation(shownId_, id, position);
  } else if (const auto* beauties = beautiesOf(shownId_)) {
    seatingRequest(shownId_, withoutBeauty(beauties->members, id)).send();
  }
}

void ChangeFormationDialog::watchChanges(float) {
  if (take(this, {kGeneralMovedAnswer, kBeautiesSeatedAnswer}, {.any = true})) RefreshInfo();
}

void ChangeFormationDialog::addBosomFriendToFormation(int formationId, int friendId, int position) {
  if (const auto* beauties = beautiesOf(formationId))
    seatingRequest(formationId, withBeauty(beauties->members, friendId, position)).send();
}

}  // namespace army
