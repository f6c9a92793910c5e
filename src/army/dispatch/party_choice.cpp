/*
 * Lets the player pick a party of up to four generals for one task, by hand or with one button,
 * and sends it out. What he picks lives in party_ alone. The needs of the task are worked out from
 * it again whenever they are wanted, so there is no second record to keep in step. A tap goes
 * through chooseGeneral(), which changes party_, shows or hides the mark and rebuilds the task's
 * half of the window. The filter changes only listed_, the generals on show, and leaves the party
 * as it is.
 */
#include "army/dispatch/task_pieces.h"
#include "protocol/general.h"
#include "protocol/requests/military_office.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/military_office.h"
#include "ui/data_tools.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/generals/heads.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"

using namespace Protocol;

namespace army {
namespace {

// Filter 0 lets everybody through; 1 to 5 are compared directly with the soldier types.
constexpr int kMarkTag = 111, kFilters = 6, kAnyType = 0;
constexpr int kCellSide = 77, kHeadSide = 96, kSlotSide = 70;

std::array<int, 2> soldierTypesOf(u32 generalId) {
  const SGeneralInfo* general = roster::findGeneral(generalId);
  // An unknown general gets the types 0 and 0, which match no need, since needs() takes only types
  // above 0.
  if (!general) return {};
  return {CCDataTools::getSoldierInfo(general->soldierId1).integer("type"),
          CCDataTools::getSoldierInfo(general->soldierId2).integer("type")};
}

// The soldier types that a task asks for, and which of them are brought.
struct Needs {
  struct Need {
    int type;
    bool met;
  };
  std::vector<Need> all;

  // Each of the general's two types meets one need at most. Returns how many were met.
  int meetBy(u32 generalId) {
    int count = 0;
    for (int type : soldierTypesOf(generalId)) {
      // Met needs are passed over, so equal needs are filled one by one. With needs 2, 2 and 3, a
      // general of types 2 and 2 meets both of the first two, and one of types 2 and 3 meets the
      // first and the last.
      const auto open = std::find_if(all.begin(), all.end(), [&](Need need) { return !need.met && need.type == type; });
      if (open == all.end()) continue;
      open->met = true;
      ++count;
    }
    return count;
  }
  int met() const {
    return std::count_if(all.begin(), all.end(), [](Need need) { return need.met; });
  }
  // Also true when there are no needs at all, as 0 equals 0.
  bool complete() const { return met() == int(all.size()); }
};

// His head on a node of that side, with his name and his two soldier types along the bottom.
void addGeneral(Node* cell, u32 id, int side, float nameX, float typesX) {
  cell->add(generalHead(id, {.fit = side, .name = false}), cell->contentSize().centre());
  const int quality = CCDataTools::getGeneralInfo(id).integer("qualityType");
  label(cell, GeneralTools::getGeneralName(id), {nameX, 15}, 10, qualityColour(quality));
  for (int type : soldierTypesOf(id)) {
    cell->add(getSoldierTypeSprite(type), {typesX, 15}, 1)->setScale(0.7f);
    typesX += 15;
  }
}

// Chooses up to four generals for a task and sends them out.
class DiapatchChooseGeneralDialog : public PBDialogBase {
 public:
  explicit DiapatchChooseGeneralDialog(const SingleDispatchTask& task) : task_(task) {
    for (const SGeneralInfo* general : GlobelValue::generalList) {
      // The split is made once, when the window is created; a general who leaves or returns later
      // stays in his group. Empty entries of the list are left out.
      if (general) (military().getHasDispatched(general->generalId) ? away_ : free_).push_back(general->generalId);
    }
    withFiles(this, {{"UI/a/a{1375..1377}.png", "UI/a/a1379.png", "UI/a/a1288.png"}}, &PBDialogBase::resCheck);
  }

  void initUI() override {
    addBlackBg();
    addBackGround("UI/a/a1375.png", false, true);
    const float middle = m_bgSize.width / 2;
    m_pBackground->setX(20 + middle);
    button(m_pMenu, {"c272", {}, m_bgSize.corner()}, {this, &PBDialogBase::ItemCloseCallBack});
    button(m_pMenu, {"c47", "MilitaryDispatch.chooseGeneral.qucik", {middle - 80, 35}, kNoTag, 16},
           {this, &DiapatchChooseGeneralDialog::ItemOneKeyCallback});
    button(m_pMenu, {"c48", "MilitaryDispatch.chooseGeneral.start", {middle + 80, 35}, kNoTag, 16},
           {this, &DiapatchChooseGeneralDialog::ItemSureCallback});

    Sprite* side = picture(m_pBackground, "UI/a/a1379.png", {m_bgSize.width, m_bgSize.height / 2}, kLeft);
    label(side, "MilitaryDispatch.chooseGeneral", {side->width() / 2, side->height() - 25}, 18);
    generals_ = list(side, {.pos = {5, 65}, .view = {430, 300}, .grid = {4, 107, 87, 53, 43}, .cell = [this](int i) {
                              return cell(listed_[i]);
                            }});
    // The marks of all filters have to exist before ItemTypeCallback() below, which sets each of
    // them, and so does the list, which it restarts.
    for (int type = 0; type < kFilters; ++type) addFilter(type);
    taskView_ = m_pBackground->add(make<Node>(), {});
    ItemTypeCallback(kAnyType);
    refreshTaskInfo();
  }

  void ItemTypeCallback(int type) {
    filter_ = type;
    for (int each = 0; each < kFilters; ++each) filterMarks_[each]->setVisible(each == type);
    refreshGenerals();
  }

  void ItemOneKeyCallback() {
    // Each round adds a general who meets at least one more need, so the loop ends: with all needs
    // met, with nobody left who helps, or with a full party, of which chooseGeneral() has already
    // told the player. Those picked up to then stay in the party.
    while (!needs().complete()) {
      const u32 id = mostUseful();
      if (id == 0) return toast("MilitaryDispatch.chooseGeneral.nofit", kToastGreen);
      if (!chooseGeneral(id)) return;
    }
  }

  void ItemSureCallback() {
    // One met need is enough to start; the share of the reward shown in the window goes by the
    // number met.
    if (needs().met() == 0) return toast("MilitaryDispatch.chooseGeneral.soldier.notenough", kToastGreen);
    Packet_C2S_ExtraMilitaryMasionDispatch::of(task_.taskId, party_).send();
    Packet_C2S_ExtraMilitaryMasionDispatchList().send();  // says who is away now
    removeFromParent();
  }

 private:
  bool isAway(u32 id) const { return std::count(away_.begin(), away_.end(), id); }
  bool isChosen(u32 id) const { return std::count(party_.begin(), party_.end(), id); }

  Needs needs() const {
    Needs needs;
    for (const DispatchSlot& slot : task_.slots) {
      if (int(slot.soldierType) > 0) needs.all.push_back({int(slot.soldierType), false});
    }
    // The party is applied in slot order, and an empty slot's id of 0 is looked up like the
    // others.
    for (u32 id : party_) needs.meetBy(id);
    return needs;
  }

  // The first listed general who meets the most of what is still needed; 0 if nobody meets any.
  u32 mostUseful() const {
    u32 best = 0;
    int most = 0;
    for (u32 id : listed_) {
      // meetBy() changes the needs it is called on, so each candidate is tried on a fresh copy
      // that holds just the present party. Only listed generals are tried, so the filter also
      // narrows the one-button choice.
      const int count = isAway(id) || isChosen(id) ? 0 : needs().meetBy(id);
      // Strictly more, so among equals the earlier one stays. Counts of 1, 2 and 2 choose the
      // second general.
      if (count > most) std::tie(best, most) = std::pair(id, count);
    }
    return best;
  }

  // Takes him in or out. False when there is no room.
  bool chooseGeneral(u32 id) {
    const bool leaves = isChosen(id);
    // To take him out, look for his own slot; to take him in, look for the first empty one. A gap
    // is filled again: with 5, 0, 7, 0 a new 9 makes 5, 9, 7, 0. Only the search for an empty slot
    // can fail.
    const auto slot = std::find(party_.begin(), party_.end(), leaves ? id : 0);
    if (slot == party_.end()) {
      toast("MilitaryDispatch.chooseGeneral.max", kToastGreen);
      return false;
    }
    *slot = leaves ? 0 : id;
    marks_[id]->setVisible(!leaves);
    refreshTaskInfo();
    return true;
  }

  void addFilter(int type) {
    MenuItem* item =
        button(m_pMenu, {"c206", {}, {350 + 70 * type, 30}, type}, {this, [this, type] { ItemTypeCallback(type); }});
    const Vec middle = item->contentSize().centre(), beside{item->width() + 2, middle.y};
    Node* caption =
        type == kAnyType ? static_cast<Node*>(labelOf("notice.all", 14, {255, 255, 176})) : getSoldierTypeSprite(type);
    item->add(caption, beside)->setAnchor(kLeft);
    filterMarks_[type] = item->add(spriteOf("d603.png"), middle, 1, kMarkTag);
  }

  void refreshGenerals() {
    // Free generals come first and those away last, so mostUseful() and the player both meet the
    // available ones first.
    listed_ = free_;
    listed_.insert(listed_.end(), away_.begin(), away_.end());
    // Either of the two types is enough: filter 3 keeps a general of types 1 and 3.
    std::erase_if(listed_, [this](u32 id) {
      const auto [first, second] = soldierTypesOf(id);
      return filter_ != kAnyType && filter_ != first && filter_ != second;
    });
    // The pictures belong to the cells of the former list; cell() enters the new ones.
    marks_.clear();
    generals_->restart(listed_.size());
  }

  Node* cell(u32 id) {
    constexpr Vec kMiddle{kCellSide / 2.f, kCellSide / 2.f};
    // A general who is away gets a plain node instead of a menu item, so he can't be tapped, and
    // he gets no entry in marks_ either.
    Node* cell = isAway(id) ? make<Node>() : make<MenuItem>(TapCallback{this, [this, id] { chooseGeneral(id); }});
    cell->setContentSize({kCellSide, kCellSide});
    cell->setAnchor(kCentre);
    picture(cell, "UI/a/a1288.png", kMiddle)->stretchTo(cell->contentSize());
    addGeneral(cell, id, kCellSide, 25, 50);
    if (isAway(id)) {
      picture(cell, "UI/a/a1288.png", kMiddle, kCentre, kLabelZ)->setScale(1.3f);
      Sprite* banner = picture(cell, "d1342.png", {kMiddle.x, kCellSide}, kTop, kLabelZ);
      label(banner, "MilitaryDispatch.in.dispatch", banner->contentSize().centre(), 16, kYellow);
      return cell;
    }
    Sprite* mark = marks_[id] = cell->add(spriteOf("d473.png"), kMiddle, kLabelZ, kMarkTag);
    picture(mark, "d1339.png", mark->contentSize().corner(), kTopRight);
    // A chosen general may have been filtered out and come back, so his mark is set from the party
    // and not simply hidden.
    mark->setVisible(isChosen(id));
    return cell;
  }

  void refreshTaskInfo() {
    const float middle = m_bgSize.width / 2, top = m_bgSize.height;
    // Everything on this node is built anew at each change of the party; nothing else may keep a
    // pointer to its children.
    taskView_->removeAllChildren();
    label(taskView_, CMilitaryMgr::getDispatchTaskName(task_.kind), {middle, top - 10}, 16, kPaleYellow, kTop);
    Sprite* heading = picture(taskView_, "UI/a/a1376.png", {middle, top - 50});
    label(heading, "MilitaryDispatch.chooseGeneral.reward1", heading->contentSize().centre(), 16, kPaleYellow);
    addTaskRewards(taskView_, task_.quality, {100, 280}, {220, 280});

    Sprite* plate = picture(taskView_, "UI/a/a1377.png", {middle, 140});
    label(plate, "MilitaryDispatch.chooseGeneral.generals", {plate->width() / 2, plate->height() - 15}, 16,
          kPaleYellow);
    for (int i = 0; i < int(party_.size()); ++i) addSlot(party_[i], {50 + 75 * i, 150});

    const Needs shown = needs();
    // Centres the row of types, 25 apart: three of them stand at middle - 25, middle and middle +
    // 25. The size is cast to int first, so that an empty list gives -1 and not a huge unsigned
    // number.
    Vec at{middle - 12.5f * (int(shown.all.size()) - 1), 80};
    for (auto [type, met] : shown.all) {
      taskView_->add(getSoldierTypeSprite(type), at, 0, type)->setColour(met ? kWhite : kUnfulfilled);
      at.x += 25;
    }
    label(taskView_, rewardShareText(task_.quality, shown.met()), {260, 80}, 12);
  }

  void addSlot(u32 id, Vec at) {
    if (id == 0) {
      for (const char* part : {"d1286.png", "c500_1.png"})
        picture(taskView_, part, at)->stretchTo({kSlotSide, kSlotSide});
      return;
    }
    Node* slot = taskView_->add(make<Node>(), at);
    // The head and its texts are laid out on a side of 96 and then shrunk together to 70, so the
    // positions given to addGeneral() are in the larger measure.
    slot->setContentSize({kHeadSide, kHeadSide});
    slot->setAnchor(kCentre);
    slot->stretchTo({kSlotSide, kSlotSide});
    addGeneral(slot, id, kHeadSide, 35, 65);
  }

  // A copy, so the window keeps its task even if the list of tasks changes while it is open.
  SingleDispatchTask task_;
  std::vector<u32> free_, away_, listed_;
  std::array<u32, 4> party_{};  // 0 = an empty slot
  int filter_ = kAnyType;

  ListView* generals_ = nullptr;
  Node* taskView_ = nullptr;
  std::map<u32, Sprite*> marks_;  // of the listed generals that can be chosen
  std::array<Sprite*, kFilters> filterMarks_{};
  ScreenName name_{"DiapatchChooseGeneralDialog", this};
};

const Door kDoor = door(
    "DiapatchChooseGeneralDialog",
    [](const Open& o) -> Node* {
      const SingleDispatchTask* task = military().getTaskInfo(jsonInt(o.p, "taskId"));
      // An unknown task asks for nothing, and so can't be started.
      return make<DiapatchChooseGeneralDialog>(task ? *task : SingleDispatchTask());
    },
    R"({"taskId": 1})");

}  // namespace
}  // namespace army
