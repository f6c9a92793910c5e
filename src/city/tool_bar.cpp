/*
 * Runs the bar of buttons that folds into a corner behind an arrow. The item table gives each
 * button its pictures and the city level it needs, and getPos turns the id and that level into a
 * slot. openMenu and closeMenu both begin with beginMove, which locks the menu and schedules
 * checkItemPos. That check shows or hides the buttons as they slide and unlocks the menu at the
 * end. Taps arrive in ItemMenuCallback, which chooses by the button's tag.
 */
#include "city/tool_bar.h"

#include "city/hud/hud.h"
#include "engine/notifications.h"
#include "protocol/character.h"
#include "state/globel_value.h"
#include "state/new_world_data.h"
#include "state/player.h"
#include "ui/entries/entries.h"
#include "ui/entries/place.h"
#include "ui/kit/kit.h"
#include "ui/widgets/builders.h"

namespace city {
namespace {

using Bar = MainToolsBarBottom;

struct ItemLook {
  int level;  // of the city, from which it shows
  const char *normal, *pressed, *caption;
};

// By id, from 1.
constexpr ItemLook kItems[] = {
    {1, "f55.png", "f55_2.png", "f75.png"},      {1, "f61.png", "f61_2.png", "f83.png"},
    {1, "f60.png", "f60_2.png", "f76.png"},      {1, "f59.png", "f59_2.png", "f77.png"},
    {1, "f58.png", "f58_2.png", "f78.png"},      {9, "f57.png", "f57_2.png", "f79.png"},
    {1, "f103_1.png", "f103_2.png", "f104.png"}, {11, "f56.png", "f56_2.png", "f80.png"},
    {75, "f97.png", "f97_2.png", "f81.png"},     {1, "f65.png", "f65_2.png", "f86.png"},
    {3, "f62.png", "f62_2.png", "f82.png"},      {4, "f63.png", "f63_2.png", "f84.png"},
    {11, "f64.png", "f64_2.png", "f85.png"},     {120, "f174_1.png", "f174_2.png", "f175.png"},
};
constexpr int kLastItem = std::size(kItems);

// Nine slots in the row and five in the column serve the fourteen items. getPos doesn't check its
// slot against these tables, so a new item needs a new slot as well.
constexpr Vec kRow[] = {{619, 88}, {542, 88}, {466, 88}, {391, 88}, {319, 88}, {243, 88}, {162, 88}, {86, 88}, {8, 88}};
constexpr Vec kColumn[] = {{705, 172}, {705, 247}, {705, 319}, {705, 391}, {619, 172}};
constexpr Vec kFolded{713, 86};
constexpr int kArrowPictureTag = 111, kHomeRedPoint = 0;
const std::string kRedPointAnswer = std::to_string(Protocol::Packet_S2C_RedPointTip::kId);

Action slideTo(Vec place) { return act::elasticOut(act::moveTo(0.5f, place), 1); }

// The city opens with its icons and its tool bar unfolded.
void goToCity() {
  // If go reports no move, the bar and the icons on screen keep their folding.
  if (!go(kCityScene, {.unlessThere = true})) return;
  auto* hud = director().nextScene()->child<CCGamePublicWidget>(CCGamePublicWidget::kTag);
  if (!hud) return;
  GlobelValue::s_isTopWidgetShow = false;
  hud->menuHideTopMenuCallback();
  hud->openMenu();
}

Place placeOf(int item, int mode) {
  switch (item) {
    case Bar::kCampaign: return {"CampaginDialog"_door, 255};
    case Bar::kTasks: return tabPlace(26, 50, {26});
    case Bar::kGenerals: return tabPlace(13);
    case Bar::kEquipment: return tabPlace(5);
    case Bar::kResearch: return tabPlace(7);
    case Bar::kChat: return {"CCChatDialog"_door, 55};
    case Bar::kGuild: return mode == Bar::kInLegionWorld ? Place{"NewWorldLegionLayer"_door, 255} : tabPlace(22);
    case Bar::kSettings: return {"CCSysDialog"_door};
    // An item without a case gets an empty place, which ItemMenuCallback still opens.
    default: return {};
  }
}

const Door kDoor = door("MainToolsBarBottom", [](const Open& open) -> Node* {
  // A caller that leaves out "open" gets an unfolded bar.
  return Bar::create(jsonInt(open.p, "mode"), jsonBool(open.p, "open", true));
});

}  // namespace

MainToolsBarBottom::MainToolsBarBottom(int mode, bool open) : mode_(mode), open_(open) { initUI(); }

void MainToolsBarBottom::initUI() {
  menu_ = addMenuTo(this);
  for (int id = 1; id <= kLastItem; ++id) {
    const ItemLook& look = kItems[id - 1];
    CreateMenuItem(look.normal, look.pressed, look.caption, id);
  }
  const auto showHint = [this](Object*) { UiBuilders::CheckRedpointTip(item(kHomeQuarters), kHomeRedPoint, {60, 75}); };
  // Called once by hand for red points that came before this bar existed. The observer covers the
  // later ones.
  showHint(nullptr);
  notifications::observe(kRedPointAnswer, {this, showHint});

  MenuItem* arrow = CreateMenuItem("f49_1.png", "f49_2.png", nullptr, kArrow);
  arrow->setScale(0.9f);
  // CreateMenuItem hides whatever it makes for a folded bar, but the arrow must stay visible to
  // unfold it.
  arrow->setVisible(true);
  changeMenuArrow();
  updateMenuBar1();
  // This has to follow updateMenuBar1, which spreads the buttons out and shows them whatever open_
  // says.
  if (!open_) closeMenu();
}

MenuItem* MainToolsBarBottom::CreateMenuItem(const char* normal, const char* pressed, const char* caption, int id) {
  MenuItem* made = button(menu_, {.looks = {normal, pressed}, .at = open_ ? getPos(id) : kFolded, .tag = id, .z = 1},
                          {this, &Bar::ItemMenuCallback});
  made->setAnchor(kTopLeft);
  made->setVisible(open_);
  const bool inColumn = id >= kSettings && id < kHomeQuarters;
  if (caption) picture(made, caption, {48, inColumn ? 0 : 20});
  return made;
}

bool MainToolsBarBottom::getCanShow(int id) const {
  // Id 0 passes without a level. For the others both bounds are tested before the table is read at
  // id - 1.
  return id == 0 || (id > 0 && id <= kLastItem && kItems[id - 1].level <= player::cityLevel());
}

Vec MainToolsBarBottom::getPos(int id) const {
  if (id == kArrow) return kFolded;
  if (id < 1 || id > kLastItem) return {};
  if (!getCanShow(id)) return kFolded;
  const bool inColumn = id >= kSettings;
  int slot = 0;
  // The slot is the number of shown items before this one in the same group, so hidden items leave
  // no gap. At city level 5, item 6 is hidden because it needs 9, and item 7 takes kRow[5], which
  // is {243, 88}.
  for (int before = inColumn ? kSettings : 1; before < id; ++before) slot += getCanShow(before);
  return inColumn ? kColumn[slot] : kRow[slot];
}

void MainToolsBarBottom::updateMenuBar1() {
  for (int id = 1; id <= kLastItem; ++id) {
    item(id)->setPosition(getPos(id));
    item(id)->setVisible(getCanShow(id));
  }
}

void MainToolsBarBottom::openMenu() {
  // beginMove stops every running action, so it has to come before the slides are started.
  beginMove(true);
  for (int id = 1; id <= kLastItem; ++id) {
    if (!getCanShow(id)) continue;
    // The end of a slide puts all buttons on their exact places and shows them, whatever
    // checkItemPos has hidden on the way.
    item(id)->runAction(act::sequence({slideTo(getPos(id)), act::call({this, &Bar::updateMenuBar1})}));
  }
}

void MainToolsBarBottom::closeMenu() {
  beginMove(false);
  for (int id = 1; id <= kLastItem; ++id) item(id)->runAction(slideTo(kFolded));
}

void MainToolsBarBottom::beginMove(bool open) {
  // An unfolding that ran on would put the buttons back, and the menu would wait for them for ever.
  for (Node* each : menu_->children()) each->stopAllActions();
  // No button takes a tap while the bar moves. checkItemPos lifts the lock.
  menu_->setEnabled(false);
  open_ = open;
  changeMenuArrow();
  schedule(&Bar::checkItemPos);
}

void MainToolsBarBottom::checkItemPos(float) {
  bool settled = true;
  for (int id = 1; id <= kLastItem; ++id) {
    if (!getCanShow(id)) continue;
    MenuItem* moving = item(id);
    const Vec at = moving->position();
    // A button is hidden while it lies within its own size of the folded corner. One 70 wide and
    // 80 high vanishes where x is above 643 and y below 166, so it shows in the first row slot at
    // {619, 88}. One 100 wide would be hidden there, as its limit is 613.
    moving->setVisible(!(at.x > int(kFolded.x - moving->width()) && at.y < int(kFolded.y + moving->height())));
    // Opening is settled when all permitted buttons are visible, closing when all of them are
    // hidden.
    settled &= moving->visible() == open_;
  }
  // Buttons larger than their slots never clear the arrow's corner.
  const bool standsStill = std::none_of(menu_->children().begin(), menu_->children().end(),
                                        [](const Node* each) { return each->runningActions() > 0; });
  if (!settled && !standsStill) return;
  // Brings back the large buttons that the loop above has just hidden although they stand in their
  // slots.
  if (!settled && open_) updateMenuBar1();
  unschedule(&Bar::checkItemPos);
  menu_->setEnabled(true);
}

void MainToolsBarBottom::changeMenuArrow() {
  if (!frames::findReal("f71.png")) frames::loadSheet("UI/MainUI.plist");
  MenuItem* arrow = item(kArrow);
  auto* mark = arrow->child<Sprite>(kArrowPictureTag);
  // The arrow's picture is created on the first call and found by its tag later, so only its frame
  // changes.
  if (!mark) mark = arrow->add(make<Sprite>(), arrow->contentSize().centre(), 0, kArrowPictureTag);
  mark->setFrameNamed(open_ ? "f72.png" : "f71.png");
}

void MainToolsBarBottom::ItemMenuCallback(Object* sender) {
  const int id = static_cast<Node*>(sender)->tag();
  switch (id) {
    case kCity: return goToCity();
    case kPolitics: return afterFiles(Feature::Politics, this, true, &Bar::politicsRes);
    case kAreaMap: enter(Feature::AreaMap, this); return;
    // The choice between the two maps is made at each tap, so it follows the state of the new
    // world without rebuilding the bar.
    case kWorldMap: enter(NewWorldData::isOpen() ? Feature::NewWorld : Feature::WorldMap, this); return;
    case kResourceMap: enter(Feature::ResourceMap, this); return;
    case kHomeQuarters: enter(Feature::Home, this, {this, &Bar::homeresCheck}); return;
    case kArrow: return open_ ? closeMenu() : openMenu();
    default: placeOf(id, mode_).open();
  }
}

void MainToolsBarBottom::politicsRes(float) { afterAnswer(Feature::Politics, this); }
void MainToolsBarBottom::homeresCheck(bool ok, int) { afterFiles(Feature::Home, this, ok); }

}  // namespace city
