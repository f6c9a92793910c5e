#include "crossserver/raid_battle/team_formation.h"

#include "engine/quick_taps.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/kit/door_names.h"
#include "ui/widgets/stretched.h"

namespace crossserver {
namespace {

constexpr int kCells = 9, kBubbleTag = 33, kEnemyPopUpZ = 255;
constexpr i64 kNobody = -1;
constexpr Colour kBonusText{234, 233, 204};

Vec placeOfCell(int cell, bool mirrored) {
  const int column = (cell - 1) % 3 - 1, row = (cell - 1) / 3 - 1;
  return {85 * (mirrored ? column : -column), -85 * row};
}

void toggleBubble(Object* sender, const std::string& text, float width, Colour colour) {
  auto* owner = static_cast<Node*>(sender);
  if (owner->childByTag(kBubbleTag)) return owner->removeChildByTag(kBubbleTag);
  Label* words = labelOf(text, 18, colour, {.width = width, .align = Align::Left});
  const Size size{words->width() + 10, words->height() + 6};
  Node* bubble = owner->add(stretched("UI/a/a1120.png", {}, size), {50, 50}, 1, kBubbleTag);
  bubble->setAnchor(kRight);
  bubble->add(words, {5, size.height - 3})->setAnchor(kTopLeft);
  bubble->runAction(act::sequence({act::delay(5), act::remove()}));
}

const Door kDoor = door(
    TeamFormation::kName, [](const Open& open) -> Node* { return make<TeamFormation>(jsonInt(open.p, "objectIndex")); },
    R"({"objectIndex": 0})");

}  // namespace

TeamFormation::TeamFormation(size_t objectIndex)
    : ModalLayer({.back = "UI/a/a1220_1.png", .claim = Frame::Inside, .closeInset = 20}), m_objectIndex(objectIndex) {
  closeButton->setScale(0.7f);
  initUI();
  CBMsg::openFormationReq();
  refreshNpc();
  refresh();
}

Node* TeamFormation::headOf(int generalId) {
  return generalHead(generalId, {.scale = 0.7f, .mark = 0, .name = false, .asOwned = false});
}

void TeamFormation::initUI() {
  const Vec middle = background->contentSize().centre();
  auto caption = [&](const char* plate, float dx) {
    const Vec at{middle.x + dx, background->height() - 23};
    picture(background, plate, at);
    return label(background, {}, at, 14, raid::kCaption);
  };
  m_teamLabel = caption("UI/a/a1219_1.png", -150);
  m_enemyLabel = caption("UI/a/a1219_2.png", 150);
  m_enemyGrid = initFormationNode(false);
  m_teamGrid = initFormationNode(true);
  formationLine_ = background->add(make<Node>(), {});

  picture(background, "UI/a/a1255.png", {middle.x, 63});
  labelRow(background,
           {{"crossBattle.text105", kBonusText},
            {"10%", raid::kBrightGreen},
            {"crossBattle.text106", kBonusText},
            {"2%", raid::kBrightGreen},
            {"crossBattle.text107", kBonusText}},
           {middle.x, 63}, 14);

  Menu* buttons = addMenuTo(background, 10);
  button(buttons, {.looks = "c469", .at = {middle.x, 0}}, {this, &TeamFormation::fightClick})
      ->showWhile({this, [] { return raidState().isTeamLeader(); }});
  button(buttons, {.looks = "c470", .at = {middle.x, 0}}, {this, &TeamFormation::inspireClick})
      ->showWhile({this, [] { return !raidState().isTeamLeader(); }});
  auto link = [&](const char* key, float x, TapCallback tap) {
    buttons->add(make<LabelItem>(labelOf(key, 14, raid::kBrightGreen), std::move(tap)), {x, 20});
  };
  link("crossBattle.text79", 410, {this, &TeamFormation::dropClick});
  link("crossBattle.text80", 510, {this, &TeamFormation::enemyFeatureClick});
}

// Returns the node for what stands on the cells.
Node* TeamFormation::initFormationNode(bool mirrored) {
  const Vec at = background->contentSize().centre() + Vec{mirrored ? -150 : 150, 5};
  for (int cell = 1; cell <= kCells; ++cell) picture(background, "UI/a/a209.png", at + placeOfCell(cell, mirrored));
  return background->add(make<Node>(), at, mirrored ? 7 : 6);
}

void TeamFormation::refreshNpc() {
  m_enemyGrid->removeAllChildren();
  const CfgType::RaidObject& object = raidMap().object(m_objectIndex);
  const auto troop = raidMap().troops.find(object.troops);
  if (troop == raidMap().troops.end()) return;
  m_enemyLabel->setText(object.name);
  Menu* buttons = addMenuTo(m_enemyGrid);
  for (const CfgType::RaidTroopArmy& army : troop->second.army) {
    if (army.index < 1 || army.index > kCells) continue;
    const Vec at = placeOfCell(army.index, false);
    auto npcGeneralClick = [army] {
      const auto who =
          jsonOf({{"generalId", army.generalId}, {"skillLevel", army.skillLevel}, {"soldierId", army.soldierId}});
      openWindow("ChangeFormationGeneralInfo"_door, {.z = kEnemyPopUpZ, .p = who});
    };
    button(buttons, {.looks = "c202", .at = at}, {this, npcGeneralClick});
    if (const XmlRecord general = CCDataTools::getGeneralInfo(army.generalId)) {
      m_enemyGrid->add(headOf(army.generalId), at);
      label(m_enemyGrid, general.text("name"), at - Vec{0, 25}, 12, raid::kCaption);
    }
  }
}

void TeamFormation::refresh() {
  const CBMgr& state = raidState();
  if (const size_t marked = state.m_team.markIndex; marked != m_objectIndex && marked < raidMap().objects.size()) {
    m_objectIndex = marked;  // the team fights only him, so the fight button now means another
    refreshNpc();
    quickTaps::cameUp();
  }
  m_teamLabel->setText(state.m_team.leaderName + gameText("crossBattle.text86"));
  showFormation();

  const i64 dragged = m_dragSprite ? m_dragSprite->userData() : kNobody;
  m_teamGrid->removeAllChildren();
  cells_.clear();
  m_generals.clear();
  m_dragSprite = nullptr;
  for (u32 cell = 1; cell <= kCells; ++cell) {
    const Vec at = placeOfCell(cell, true);
    cells_.push_back(m_teamGrid->add(button(nullptr, {"c202"}, {}), at));
    const auto member = std::find_if(state.m_members.begin(), state.m_members.end(),
                                     [&](const auto& each) { return each.general.position == cell; });
    if (member == state.m_members.end() || !CCDataTools::getGeneralInfo(member->general.generalIdent)) continue;
    m_generals.push_back(m_teamGrid->add(headOf(member->general.generalIdent), at, 1));
    m_generals.back()->setUserData(member->slot);
    if (dragged == i64{member->slot}) hold(m_generals.back());  // news don't take him out of the leader's hand
  }
}

void TeamFormation::hold(Node* head) {
  m_dragSprite = head;
  head->setZ(2);
  if (held_) head->setPosition(m_dragPos);
}

void TeamFormation::showFormation() {
  const CBMgr& state = raidState();
  formationLine_->removeAllChildren();
  if (state.m_formationIdent > 0) {
    const XmlRecord formation = CCDataTools::getGameFormation2(state.m_formationIdent);
    const Label* lead = label(formationLine_, "crossBattle.text87", {20, 35}, 14, raid::kCaption, kLeft);
    label(formationLine_, formation.text("name") + " ," + formation.text("desc"), {20 + lead->width(), 35}, 14,
          raid::kBrightGreen, kLeft);
  } else if (state.isTeamLeader() && std::any_of(state.m_members.begin(), state.m_members.end(),
                                                 [](const auto& each) { return each.general.position == 0; })) {
    button(addMenuTo(formationLine_),
           {.looks = "c232", .text = "crossBattle.text108", .at = {150, 25}, .colour = raid::kCaption},
           {this, [] { CBMsg::quickOnFormationReq(); }});
  }
}

bool TeamFormation::onTouchBegan(const Touch& touch) {
  for (Node* head : m_generals) {
    if (!head->containsWorldPoint(touch.location)) continue;
    held_ = false;
    hold(head);
    const float step = head->scale() / 14;
    head->runAction(
        act::sequence({act::scaleTo(0.1f, 15 * step), act::scaleTo(0.1f, 13 * step), act::scaleTo(0.1f, 14 * step)}));
    m_dragPos = m_teamGrid->fromWorld(touch.location);
    scheduleOnce("hold", kHoldSeconds, [this] {
      held_ = true;
      if (m_dragSprite) m_dragSprite->setPosition(m_dragPos);
    });
    break;
  }
  return ModalLayer::onTouchBegan(touch);
}

void TeamFormation::onTouchMoved(const Touch& touch) {
  if (!m_dragSprite) return;
  m_dragPos = m_teamGrid->fromWorld(touch.location);
  if (held_) m_dragSprite->setPosition(m_dragPos);
  lightCellAt(touch.location);
}

void TeamFormation::onTouchEnded(const Touch& touch) {
  if (Node* head = std::exchange(m_dragSprite, nullptr)) drop(head->userData(), touch.location);
}

void TeamFormation::onTouchCancelled(const Touch&) {
  m_dragSprite = nullptr;
  refresh();
}

void TeamFormation::lightCellAt(Vec screenPoint) {
  for (MenuItem* cell : cells_) cell->containsWorldPoint(screenPoint) ? cell->selected() : cell->unselected();
}

void TeamFormation::drop(u32 memberKey, Vec screenPoint) {
  for (int cell = 1; cell <= kCells && raidState().isTeamLeader(); ++cell) {
    if (!cells_[cell - 1]->containsWorldPoint(screenPoint)) continue;
    CBMsg::moveGeneralReq(memberKey, cell);
    for (auto& member : raidState().m_members) {
      if (member.slot == memberKey) member.general.position = cell;
    }
    break;
  }
  refresh();
}

void TeamFormation::fightClick() {
  if (raidState().isTeamPass()) return toast("crossBattle.text103");
  const auto& members = raidState().m_members;
  if (members.size() < CBMgr::kTeamSize) return toast("crossBattle.text99");
  for (const auto& member : members) {
    if (member.status != 0) return toast("crossBattle.text97");
    if (member.general.generalIdent == 0) return toast("crossBattle.text99");
    if (member.general.position == 0) return toast("crossBattle.text104");
  }
  CBMsg::startFightReq();
}

void TeamFormation::inspireClick() {
  raidState().isTeamPass() ? toast("crossBattle.text103") : CBMsg::inspireGeneralReq();
}

void TeamFormation::dropClick(Object* sender) {
  std::string names;
  for (const auto& reward : raidMap().object(m_objectIndex).rewards)
    names += CCDataTools::getItemInfo(reward.value).text("name");
  toggleBubble(sender, names, 75, {153, 0, 255});
}

void TeamFormation::enemyFeatureClick(Object* sender) {
  toggleBubble(sender, raidMap().object(m_objectIndex).talk, 270, raid::kAway);
}

}  // namespace crossserver
