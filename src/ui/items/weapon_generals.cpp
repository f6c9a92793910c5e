/*
 * Shows the generals of one weapon quality that suit the player's country as a scrolling column,
 * with ticks and stars on their heads. The list of records exists from construction, but the rows
 * are built only once the generals' data is loaded. Marks are kept as sets of ids apart from the
 * rows, so they can be set early and are laid over the rows after each build. Taps and the reset
 * button both go through `call`.
 */
#include "ui/items/weapon_generals.h"

#include "config/entity_manager.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/heads.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace {

constexpr int kWeaponQuality = 6;
constexpr int kListTag = 765, kTickTag = 603, kStarTag = 1134, kMarksZ = 60;
constexpr float kHeadScale = 0.75f, kResetRoom = 40;

bool servesThePlayer(int camp) {
  // Camps and countries are numbered differently: camp 1 is compared with country 3, camp 2 with 1
  // and camp 3 with 2. Camp 4 suits everyone, and other camps match country 0 only.
  constexpr int kAnyCountry = 4, kCountryOfCamp[] = {0, 3, 1, 2};
  return camp == kAnyCountry || player::country() == (camp >= 1 && camp <= 3 ? kCountryOfCamp[camp] : 0);
}

// Each head gets both marks from the start, under fixed tags. `showMarks` finds them by these tags
// and shows or hides them.
Node* rowOf(XmlRecord general) {
  MenuItem* head = generalHeadButton(general.ident(), {.scale = kHeadScale}, {});
  head->add(spriteOf("d603.png"), {head->width() - 15, 15}, kMarksZ, kTickTag);
  head->add(spriteOf("d1134_2.png"), {0, head->height()}, kMarksZ, kStarTag);
  return head;
}

}  // namespace

std::vector<XmlRecord> CGeneralList::getGenerals() {
  std::vector<XmlRecord> generals =
      CCGameEntityManager::gameEntityManager->generals.records().whereIf([](XmlRecord each) {
        return each.integer("qualityType") == kWeaponQuality && servesThePlayer(each.integer("camp"));
      });
  // The sort is stable, so generals of one camp keep their order from the table.
  std::stable_sort(generals.begin(), generals.end(),
                   [](XmlRecord a, XmlRecord b) { return a.integer("camp") < b.integer("camp"); });
  return generals;
}

CGeneralList::CGeneralList() {
  setAnchor(kBottomLeft);
  if (GlobelValue::isloadGenerals) {
    initUI();
  } else {
    Protocol::Packet_C2S_AllGeneralInfo().send();
    // Polls the loaded flag until it is set; `loadGenerals` then unschedules itself and builds the
    // column.
    schedule(&CGeneralList::loadGenerals);
  }
}

void CGeneralList::loadGenerals(float) {
  if (!GlobelValue::isloadGenerals) return;
  unschedule(&CGeneralList::loadGenerals);
  initUI();
}

void CGeneralList::initUI() {
  removeAllChildren();
  // The old rows went with the background, so the pointer must be cleared before `buildRows` would
  // try to remove them again.
  rows_ = nullptr;
  background_ = picture(this, "UI/a/a108.png", {}, kBottomLeft);
  const float middle = background_->width() / 2;
  label(background_, "general.generallist", {middle, 414}, 14, kPaleYellow);
  if (chooser_) {
    auto* reset =
        make<LabelItem>(labelOf("exWeapon.text50", 16, kPaleYellow), TapCallback(this, &CGeneralList::supResetOnClick));
    addMenuTo(background_, 1)->add(reset, {middle, 22});
  }
  buildRows();
}

void CGeneralList::setIsFromSup(bool chooser) {
  // The switch goes one way: false is ignored, and so is a second true. Before the first build it
  // is enough to set the flag, as `initUI` reads it.
  if (!chooser || std::exchange(chooser_, true)) return;
  if (background_) initUI();
}

void CGeneralList::updateList() {
  ticked_.clear();
  starred_.clear();
  if (background_) buildRows();
}

void CGeneralList::buildRows() {
  if (rows_) std::exchange(rows_, nullptr)->removeFromParent();
  // The room is taken from the bottom and the top edge stays at 404: 4 + 400 without the button,
  // 44 + 360 with it.
  const float lift = chooser_ ? kResetRoom : 0;
  // The frame that starts on the first row is no choice of the player's, so it is not reported.
  rows_ = list(background_, {.pos = {5, 4 + lift},
                             .view = {120, 400 - lift},
                             .grid = {.dy = 100, .x0 = 60, .y0 = 46},
                             .count = int(generals_.size()),
                             .mark = "d385.png",
                             .markScale = 1.15f / kHeadScale,
                             .cell = [this](int i) { return rowOf(getGeneralData(i)); },
                             .picked =
                                 [this](int i) {
                                   // While `list` runs, `rows_` is still null from the removal
                                   // above, which is how the first selection is told from a tap.
                                   if (rows_) call(i);
                                 }});
  rows_->setTag(kListTag);
  // New heads show both marks until this hides those that are not set. It needs `rows_` to be
  // assigned.
  showMarks();
}

XmlRecord CGeneralList::getGeneralData(int index) const {
  return index >= 0 && index < std::ssize(generals_) ? generals_[index] : nullptr;
}

void CGeneralList::call(int index) {
  // An index of -1 passes this check, and `getGeneralData` turns it into no record, which is what
  // the reset button reports.
  if (index < std::ssize(generals_)) chosen_(getGeneralData(index));
}

void CGeneralList::setGeneralsSelected(bool ticked) {
  for (XmlRecord general : generals_) setGeneralSelected(general.ident(), ticked);
}

void CGeneralList::mark(std::set<int>& marked, int generalId, bool on) {
  on ? void(marked.insert(generalId)) : void(marked.erase(generalId));
  showMarks();
}

void CGeneralList::showMarks() {
  // Without rows nothing happens here, and the sets wait for the next build. Row i is matched with
  // entry i of the list, so after a reordering the rows must be rebuilt before marks are set.
  for (int i = 0; rows_ && i < rows_->count(); ++i) {
    const int id = getGeneralData(i).ident();
    rows_->cell(i)->childByTag(kTickTag)->setVisible(ticked_.contains(id));
    rows_->cell(i)->childByTag(kStarTag)->setVisible(starred_.contains(id));
  }
}
