#include "crossserver/raid_battle/raid_hud.h"

#include "crossserver/raid_battle/team_formation.h"
#include "protocol/general.h"
#include "state/generals.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/heads.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/widgets/stretched.h"

namespace crossserver {
namespace {

constexpr int kTipsTag = 123, kChatZ = 55, kGeneralsTab = 13, kOverlayZ = 20;
constexpr float kHeadScale = 0.77f;
constexpr char kDragTimer[] = "dragTiming";
constexpr Colour kBadgeText{249, 254, 170}, kChosen{123, 0, 206};

constexpr Piece kLayout[] = {
    picture("UI/a/a1024.png", {400, 428}), picture("UI/a/a214.png", {650, 460}),  picture("UI/a/d1142.png", {600, 460}),
    picture("UI/a/a214.png", {750, 460}),  picture("UI/a/d1143.png", {700, 460}),
};

MenuItem* iconButton(Menu* menu, const char* icon, TapCallback tap) {
  MenuItem* item = button(menu, {.looks = "c210_1.png", .at = {0, 50}}, std::move(tap));
  picture(item, icon, item->contentSize().centre(), kCentre, 1);
  return item;
}

void addBadge(Node* seat, const CBMgr::Member& member, Size head) {
  const bool away = member.status != 0, placed = member.general.position != 0;
  const Vec corner = head.centre() * Vec{-1, 1};
  if (away) seat->add(make<ColourLayer>(kBlack, 100, head), -head.centre(), 1);
  Node* badge = picture(seat, away ? "d1287_3.png" : placed ? "d1287_2.png" : "d1287_1.png", corner, kTopLeft, 2);
  badge->setScale(kHeadScale);
  textBlock(badge,
            away     ? "crossBattle.text83"
            : placed ? "crossBattle.text85"
                     : "crossBattle.text84",
            {badge->width() / 2, 27}, 14, away ? raid::kAway : kBadgeText, {15});
}

void showGeneralSelect() {
  std::vector<int> tabs{13, 14, 78, 0, 15, 16};
  if (player::cityLevel() >= 40) tabs.push_back(17);
  if (player::cityLevel() >= 100) tabs.push_back(53);
  openTab(kGeneralsTab, {.row = tabs});
}

}  // namespace

BattleLayerUI::BattleLayerUI() {
  CCGeneralsPanel::m_target = this;
  CCGeneralsPanel::m_handle = {this, &BattleLayerUI::selectGeneralCallBack};
  claimTouches(0, true);
  initUI();
  refresh(raidState().m_raidId);
}

BattleLayerUI::~BattleLayerUI() {
  if (CCGeneralsPanel::m_target.get() == this) CCGeneralsPanel::m_target = nullptr;
}

void BattleLayerUI::initUI() {
  screen_ = add(make<Node>(), {});
  fitToScreen(screen_);
  addPieces(screen_, kLayout);
  topTitleSp_ = picture(screen_, "UI/a/a972.png", {400, 460});
  titleLabel_ = label(screen_, std::string("tiger fight"), {400, 460}, 18, Colour::hex(0xffff5d));
  assistLabel_ = label(screen_, std::string("assist"), {400, 428}, 14, raid::kCaption);
  foodLabel_ = label(screen_, {}, {650, 460}, 16, kPaleYellow);
  armyLabel_ = label(screen_, {}, {750, 460}, 16, kPaleYellow);

  Menu* menu = addMenuTo(screen_);
  chat_ = iconButton(menu, "d668.png", {this, &BattleLayerUI::chatClick});
  quit_ = iconButton(menu, "d667.png", {this, &BattleLayerUI::quitClick});
  menu->showWhile({this, [this] {
                     const auto* formation = findNamed<TeamFormation>(TeamFormation::kName);
                     return !m_leftPanel->visible() || !formation || !formation->onStage();
                   }});
  m_leftPanel = picture(screen_, "UI/a/a1215.png", {0, 0}, kBottomLeft);
  m_rightPanel = picture(screen_, "UI/a/a1215.png", {800, 0}, kBottomRight);
  m_rightPanel->showWhile({this, [this] { return m_leftPanel->visible(); }});
  initSideGeneral(1);
  initSideGeneral(2);
  addSideArrows();
  placeBottomItems();
}

void BattleLayerUI::initSideGeneral(int first) {
  Node* panel = first == 1 ? m_leftPanel : m_rightPanel;
  // The touch goes on, so that a general can be dragged off his button.
  Menu* menu = addMenuTo<MyMenu>(panel);
  for (size_t index = first - 1; index < m_slots.size(); index += 2) {
    const Vec at{panel->width() / 2, panel->height() - 50 - 105 * (index / 2)};
    const Size size = button(menu, {.looks = "d1286.png", .at = at, .tag = int(index) + 1},
                             {this, [=, this] { selectGeneralClick(index); }})
                          ->contentSize();
    picture(panel, "UI/a/a1216.png", at - Vec{0, 50});
    m_slots[index].content = panel->add(make<Node>(), at, 1);
    if (index >= CBMgr::kTeamSize) panel->add(make<ColourLayer>(kBlack, 200, size), at - size.centre(), 2);
  }
}

void BattleLayerUI::addSideArrows() {
  Menu* arrows = addMenuTo(screen_, 3);
  for (const bool right : {false, true}) {
    for (const bool opens : {false, true}) {
      SpriteItem* arrow = button(arrows, {.looks = opens ? "c378" : "c379", .at = {right ? 805 : -5, 240}},
                                 {this, &BattleLayerUI::sideArrowClick});
      arrow->setAnchor(right ? kRight : kLeft);
      arrow->showWhile({this, [this, opens] { return m_leftPanel->visible() != opens; }});
      for (Node* look : {arrow->normalImage(), arrow->selectedImage()}) {
        if (auto* sprite = dynamic_cast<Sprite*>(look)) sprite->setFlipX(right);
      }
    }
  }
}

void BattleLayerUI::onEntranceFinished() {
  Layer::onEntranceFinished();
  const int raidId = raidState().m_raidId;
  if (!std::exchange(m_firstEnter, false) || (raidId != CBMgr::kNormalRaid && raidId != CBMgr::kHardRaid)) return;
  const std::string name = raidId == CBMgr::kNormalRaid ? "QT204_2" : "QT204_1";
  sheets_.load("Image/CrossBattle/" + name + ".plist");
  playOnce(screen_, {name + "_%04d.png", 26, 2}, kScreenCentre, 0,
           {this, [](Node* sprite) {
              sprite->runAction(act::sequence({act::fadeOut(0.5f), act::remove()}));
            }});
}

void BattleLayerUI::refresh(int raidId) {
  foodLabel_->setText(std::to_string(player::food()));
  armyLabel_->setText(std::to_string(player::soldiers()));
  if (!raidState().hasTeam()) return;
  refreshGeneral();
  const CBMgr::Member* self = raidState().getSelfPlayer();
  titleLabel_->setText(raidLayer(raidId).name + " " + raid::clearedText(self ? self->firstClearMask : 0, raidId));
  assistLabel_->setText(raid::repeatsText());
}

void BattleLayerUI::refreshGeneral() {
  const auto& members = raidState().m_members;
  for (size_t i = 0; i < m_slots.size(); ++i) {
    Seat& seat = m_slots[i];
    seat.content->removeAllChildren();
    seat.head = nullptr;
    if (i < members.size()) {
      showMember(seat, members[i]);
      continue;
    }
    label(seat.content, "crossBattle.text75", {0, -50}, 12, kPaleYellow);
    if (raidState().isTeamLeader()) button(addMenuTo(seat.content), {"c494"}, {this, [] { CBMsg::sendInvite(); }});
  }
}

void BattleLayerUI::showMember(Seat& seat, const CBMgr::Member& member) {
  Node* content = seat.content;
  label(content, member.name + "Lv." + std::to_string(member.level), {0, -50}, 12, kPaleYellow);
  if (raidState().isSelf(member.playerId, member.server)) {
    Node* marker = picture(content, "c467_1.png", {}, kCentre, -1);
    marker->runAction(act::forever(act::sequence({act::fadeTo(1.2f, 150), act::fadeTo(1.2f, 255)})));
  }
  const XmlRecord general = CCDataTools::getGeneralInfo(member.general.generalIdent);
  if (!general) return;
  seat.head = content->add(generalHead(general, {.scale = kHeadScale, .name = false, .asOwned = false}), {});
  const Size size = seat.head->boundingBox().size();
  picture(content, "UI/a/a1224.png", {0, -28}, kCentre, 2);
  label(content, general.text("name"), {0, -28}, 14, qualityColour(general.integer("qualityType")));
  addBadge(content, member, size);
  if (raidState().isLeader(member)) picture(content, "d1309.png", size.centre(), kTopRight, 2)->setScale(kHeadScale);
}

void BattleLayerUI::selectGeneralClick(size_t index) {
  const CBMgr& state = raidState();
  if (index >= state.m_members.size()) return;
  const CBMgr::Member& member = state.m_members[index];
  if (state.isSelf(member.playerId, member.server)) return showGeneralSelect();
  if (member.general.generalIdent != 0) {
    if (Node* detail = makeWindow("GeneralDetail"_door, {.p = jsonOf({{"member", int(index)}})}))
      addChild(detail, kOverlayZ);
  } else if (state.isTeamLeader()) {
    raid::askToKick(this, member);
  }
}

void BattleLayerUI::selectGeneralCallBack(Node*, u32 generalId) {
  const XmlRecord general = CCDataTools::getGeneralInfo(generalId);
  const Protocol::SGeneralInfo* own = roster::findGeneral(generalId);
  if (!general || !own) return;
  CCOKDialog* box = question(this, {.yes = [=](bool) { CBMsg::selectGeneralReq(generalId); }});
  const std::vector<Run> line{{"crossBattle.text94", kPaleYellow},
                              {general.text("name"), kChosen},
                              {"crossBattle.text95", kPaleYellow},
                              {CCDataTools::getSoldierInfo(own->soldierId1).text("name"), kChosen},
                              {"crossBattle.text96", {101, 240, 120}}};
  box->add(make<MultiColourLabel>(line, 18), {250, 260}, kLabelZ)->setAnchor(kLeft);
}

void BattleLayerUI::chatClick() {
  openWindow("CCChatDialog"_door, {.z = kChatZ, .p = jsonOf({{"crossBattle", true}})});
}

void BattleLayerUI::quitClick() {
  // If the team has been dismissed, there is none that the server could let him leave.
  question(this, {.text = "crossBattle.text41",
                  .yes = [](bool) { raidState().hasTeam() ? CBMsg::leaveTeamReq() : CBMsg::returnToWorld(); }});
}

void BattleLayerUI::sideArrowClick() {
  m_leftPanel->setVisible(!m_leftPanel->visible());
  placeBottomItems();
}

void BattleLayerUI::placeBottomItems() {
  const bool panels = m_leftPanel->visible();
  chat_->setX(panels ? 150 : 50);
  quit_->setX(panels ? 650 : 750);
}

void BattleLayerUI::showTitleTips(Vec at) {
  const int raidId = raidState().m_raidId;
  const auto& objects = raidMap().objects;
  const Size size{182, 30 * objects.size()};
  Node* tips = screen_->add(stretched("UI/a/a1029.png", {}, size), at, kOverlayZ, kTipsTag);
  tips->setAnchor(kTopLeft);
  for (size_t i = 0; i < objects.size(); ++i) {
    const Vec row{size.width / 2, size.height - 20 - 25 * i};
    picture(tips, "UI/a/a1030_2.png", row);
    label(tips, objects[i].name, row, 14, raid::objectColour(raidId, i));
  }
}

bool BattleLayerUI::onTouchBegan(const Touch& touch) {
  onTouchCancelled(touch);
  if (topTitleSp_->containsWorldPoint(touch.location)) {
    showTitleTips(inDesignPoints(touch.location));
    return true;
  }
  if (!m_leftPanel->containsWorldPoint(touch.location) && !m_rightPanel->containsWorldPoint(touch.location))
    return false;
  if (raidState().isTeamLeader() && m_leftPanel->visible()) armDrag(touch);
  return true;
}

void BattleLayerUI::armDrag(const Touch& touch) {
  const auto& members = raidState().m_members;
  for (size_t i = 0; i < std::min(members.size(), m_slots.size()); ++i) {
    if (!m_slots[i].head || !m_slots[i].head->containsWorldPoint(touch.location)) continue;
    m_dragMemberKey = members[i].slot;
    m_dragPos = inDesignPoints(touch.location);
    scheduleOnce(kDragTimer, TeamFormation::kHoldSeconds, [this, id = members[i].general.generalIdent] {
      m_dragSprite = screen_->add(TeamFormation::headOf(id), m_dragPos, kOverlayZ);
    });
  }
}

void BattleLayerUI::onTouchMoved(const Touch& touch) {
  m_dragPos = inDesignPoints(touch.location);
  if (Node* tips = screen_->childByTag(kTipsTag); tips && topTitleSp_->containsWorldPoint(touch.location)) {
    tips->setPosition(m_dragPos);
  }
  if (!m_dragSprite) return;
  m_dragSprite->setPosition(m_dragPos);
  if (auto* formation = findNamed<TeamFormation>(TeamFormation::kName)) formation->lightCellAt(touch.location);
}

void BattleLayerUI::onTouchEnded(const Touch& touch) {
  auto* formation = findNamed<TeamFormation>(TeamFormation::kName);
  if (m_dragSprite && formation) formation->drop(m_dragMemberKey, touch.location);
  onTouchCancelled(touch);
}

void BattleLayerUI::onTouchCancelled(const Touch&) {
  unschedule(std::string(kDragTimer));
  if (m_dragSprite) m_dragSprite->removeFromParent();
  m_dragSprite = nullptr;
  screen_->removeChildByTag(kTipsTag);
}

}  // namespace crossserver
