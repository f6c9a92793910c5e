/*
 * Shows elite forces as a grid of cards and tells its owner which one was picked. setData may come
 * before the background has loaded: it then only stores the entries, and resCheck draws them later
 * through refresh. Each refresh works out the shown entries anew and fills the list from them. In
 * Office mode the grid also holds locked foreign forces, lock marks and a count of filled places.
 */
#include "army/office/force_list.h"

#include "army/office/force_card.h"
#include "state/containers.h"
#include "ui/data_tools.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/tooltip.h"

namespace army {
namespace {

constexpr int kWithoutPosition = 100;  // added to the index of a foreign force that is still locked
constexpr u32 kFirstForeignPosition = 2;
constexpr int kUnlockZ = 10000;
constexpr const char* kBackground = "UI/a/a1275_1.png";

// A locked foreign force gets a fixed text. For other entries the level comes from the unlock
// table, and the text is empty if the table lacks the place.
std::string lockText(const MilitaryPosInfo& entry) {
  const std::string unlocks = gameText("MilitaryOffice.text1");
  if (entry.pos >= kWithoutPosition) return gameText("MilitarySoldier.pos.empty") + unlocks;
  const XmlRecord place = CCDataTools::getElitePosUnlockInfo(entry.camp, entry.pos);
  return place ? gameText("MilitaryOffice.office") + "\n" + place.text("level") + gameText("eq.lvl") + unlocks : "";
}

// Entries from kWithoutPosition up are locked in every case. Below it, a place that exists and
// whose force has the level gets no lock; with too low a force the card stays visible under the
// lock, and a place that does not exist hides the card.
void addLock(Node* item, Node* card, const MilitaryPosInfo& entry) {
  if (entry.pos < kWithoutPosition) {
    const bool exists = military().getElitePosInfoByPos(entry.pos);
    if (exists && military().getSoldierLevelEnough(entry.soldierId)) return;
    card->setVisible(exists);
  }
  Sprite* lock = picture(item, "d1329.png", {50, 70}, kCentre, 2);
  const Vec middle = lock->contentSize().centre();
  picture(lock, "d1330.png", middle)->setScale(0.8f);
  textBlock(lock, lockText(entry), middle - Vec{0, 20}, 14, kYellow, {lock->width()});
}

}  // namespace

CMilitarySoldier::CMilitarySoldier() { withFiles(this, {{kBackground}}, &CMilitarySoldier::resCheck); }

void CMilitarySoldier::resCheck(bool ok, int) {
  if (!ok) return;
  background_ = picture(this, kBackground, {}, kBottomLeft);
  refresh();
}

void CMilitarySoldier::setData(CMilitaryMgr::Positions entries, CMSType mode) {
  entries_ = std::move(entries);
  mode_ = mode;
  refresh();
}

// Outside Office mode the entries pass unchanged. In Office mode empty places are dropped and the
// locked forces follow with shifted positions, so a locked force at 3 becomes 103 and is not
// mistaken for place 3.
CMilitaryMgr::Positions CMilitarySoldier::shownEntries() const {
  CMilitaryMgr::Positions shown = entries_;
  if (mode_ != CMSType::Office) return shown;
  std::erase_if(shown, [](const MilitaryPosInfo& entry) { return entry.soldierId == 0; });
  for (MilitaryPosInfo entry : military().getLockElite()) {
    entry.pos += kWithoutPosition;
    shown.push_back(entry);
  }
  return shown;
}

void CMilitarySoldier::refresh() {
  if (!background_) return;
  // The callbacks of the list index shown_, so it has to be replaced before the list is built or
  // reloaded.
  shown_ = shownEntries();
  list_ ? list_->reload(shown_.size()) : addList();
  const auto* first = findBy(shown_, &MilitaryPosInfo::pos, 0);
  // Picks the entry at position 0 only while nothing is chosen, so a later refresh keeps the
  // player's choice.
  if (first && list_->chosen() == ListView::kNone) list_->pick(first - shown_.data());
  if (mode_ == CMSType::Office) showFreeCount();
}

void CMilitarySoldier::addList() {
  list_ = list(background_, {.pos = {3, 28},
                             .view = {210, 380},
                             .grid = {2, 105, 135, 56.5, 67.5},
                             .count = int(shown_.size()),
                             .mark = "d1370.png",
                             .markScale = 1,
                             .pickFirst = false,
                             .id = [this](int i) { return shown_[i].soldierId; },
                             .cell = [this](int i) { return cell(shown_[i]); },
                             .picked = [this](int i) { soldierCallback(shown_[i].soldierId); }});
}

// Without a full card the button carries the plain one, or nothing, and gets no level, commander
// mark or lock. A force not owned shows as level 1.
MenuItem* CMilitarySoldier::cell(const MilitaryPosInfo& entry) const {
  MenuItem* item = button(nullptr, {"d1328.png"}, {});
  const Vec middle = item->contentSize().centre();
  Sprite* card = createSoldier(entry.soldierId);
  if (!card) {
    if (Sprite* plain = plainForceCard(entry.soldierId)) item->add(plain, middle);
    return item;
  }
  item->add(card, middle);
  const auto* own = military().getSoldier(entry.soldierId);
  label(card, "Lv" + std::to_string(own ? own->level : 1), {27, card->height() - 22}, 18, kParchment);
  if (own && own->commander) picture(item, "d1325.png", middle, kCentre, 1);
  if (mode_ == CMSType::Office) addLock(item, card, entry);
  return item;
}

void CMilitarySoldier::showFreeCount() {
  if (!freeCount_) {
    const Vec at{background_->width() / 2, 15};
    picture(background_, "d1371.png", at);
    freeCount_ = label(background_, {}, at, 18, {255, 255, 11});
    button(addMenuTo(background_, 1), {"c423", {}, {170, at.y}}, {this, &CMilitarySoldier::ItemInstructCallback})
        ->stretchTo({28, 28});
  }
  int filled = 0, all = 0;
  for (const Protocol::EliteForcePos& place : military().positions) {
    // Only places from 2 to below the number of entries count: with 5 entries these are 2, 3 and
    // 4, and if two of them hold a force the label ends in :2/3.
    if (place.pos < kFirstForeignPosition || place.pos >= entries_.size()) continue;
    ++all;
    filled += place.soldierId > 0;
  }
  freeCount_->setText(gameText("MilitarySoldier.pos.empty") + strf(":%d/%d", filled, all));
}

void CMilitarySoldier::soldierCallback(int soldierId) {
  // Stored before the callback runs, since the owner reads it back through getCurElite.
  current_ = soldierId;
  chosen_();
}

void CMilitarySoldier::ItemInstructCallback() {
  std::vector<std::string> lines;
  for (XmlRecord place : CCDataTools::getElitePosUnlockInfos(CMilitaryMgr::kNeutralCamp)) {
    lines.push_back(gameText("MilitarySoldier.instruct", place.text("level")));
  }
  CCDescriptionLayer::sharedDescriptionLayer()->ShowDescription(lines, kScreenCentre);
}

void CMilitarySoldier::addCallback() { openWindow("CMilitaryUnLock", {.z = kUnlockZ}); }

}  // namespace army
