/*
 * Runs the school: a list of children, one panel for the chosen child, and a button that leads on
 * to the next step. A tap goes to SchoolSonsList::chooseChild, which picks the panel by the
 * child's stage and has SchoolDialog put it in place of the last. A new answer about the children
 * rebuilds the rows, and makes a choice only if the list has none. The window is laid out only
 * once the player's items are loaded.
 */
#include "family/school/school_window.h"

#include "family/school/child_panel.h"
#include "family/school/school_looks.h"
#include "protocol/children_city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "state/red_child_data.h"
#include "ui/kit/door_names.h"

namespace family {
namespace {

constexpr u32 kCityOfferAnswer = Protocol::Packet_S2C_RedChildCityInfo::kId,
              kCityStateAnswer = Protocol::Packet_S2C_RedChildInfoReturn::kId;
constexpr int kGoTag = 90909, kVeteranPanelZ = 101, kRulesZ = 60, kRenameZ = 100;
constexpr float kReselectDelay = 0.2f;

const Door kDoor = door("SchoolDialog", [](const Open& open) -> Node* {
  return make<SchoolDialog>(open.p.isMember("child") ? childIndexOf(open) : kNoChild);
});

}  // namespace

SchoolDialog::SchoolDialog(int selectedIndex)
    : ModalLayer({.back = "UI/a/a107_1.png", .closeInset = 20, .menuZ = 10}), selectedIndex_(selectedIndex) {
  setTag(kTag);
  sheets_.load("Image/ChildTrain/xlcg.plist");
  sheets_.load("Image/ChildTrain/xlsb.plist");
  // Until init has run there is no list and no button, so the methods that use them must not be
  // called before the items are there.
  if (GlobelValue::isLoadItems) {
    init();
    return;
  }
  CCProgress::openProgress();
  Protocol::Packet_C2S_EquipmentLoadAll().send();
  pollUntil(
      this, [] { return GlobelValue::isLoadItems != 0; },
      [this] {
        CCProgress::closeProgress();
        init();
      });
}

void SchoolDialog::init() {
  static constexpr Piece kLayout[] = {
      picture("UI/a/a477.png", {400, 440}, kCentre, 2),
      label("wifeandson.school", {400, 455}, 20),
      schoolButton("c47", "wifeandson.goroom", {100, 35}, calls<&SchoolDialog::goToRoom>),
      schoolButton("c47", "dialog.dynamic.text2", {365, 35}, calls<&SchoolDialog::makesure>).tagged(kGoTag),
      schoolButton("c47", "wifeandson.childNotice", {100, 450}, calls<&SchoolDialog::childNoticeCallBack>),
      schoolButton("c48", "wifeandson.goback", {700, 35}, calls<&ModalLayer::menuCloseCallback>),
  };
  addPieces(this, kLayout, {.menu = menu});
  goButton_ = menu->child<MenuItem>(kGoTag);
  list_ = make<SchoolSonsList>(this);
  list_->addTo(this);
  watchAnswers(this, {kChildrenAnswer}, &SchoolDialog::childrenChanged);
  // A choice may open a box, which must come after the school on the scene.
  scheduleOnce("start", 0, [this] { start(); });
}

void SchoolDialog::start() {
  // Returns before selectedIndex_ is used up, so the child asked for is still remembered when
  // start runs again.
  if (GlobelValue::isHasNewChild == 1) return showPanel(makeWindow("NewChildBornLayer"));
  // The wish counts once. From here on showCard sets the index, and until it does, makesure finds
  // no child at kNoChild and asks for a choice.
  const int wanted = std::exchange(selectedIndex_, kNoChild);
  list_->chooseChild(wanted == kNoChild ? 0 : wanted);
}

void SchoolDialog::childrenChanged(float) {
  if (!take(this, {kChildrenAnswer})) return;
  list_->CreateChildren();
  // If the first start is still due, it will make the choice itself; a second one here would open
  // the same boxes twice.
  if (!list_->hasChoice() && !isScheduled("start")) start();
}

void SchoolDialog::showPanel(Node* panel, int tag, int z) {
  // Without a new panel the old one and the button stay as they are.
  if (!panel) return;
  // A panel may stand under either tag, so both are cleared to leave just one on the window.
  removeChildByTag(kPanelTag);
  removeChildByTag(kTrainingTag);
  addChild(panel, z, tag);
  goButton_->setVisible(false);
}

void SchoolDialog::showCard(int position, ChildCardMode mode) {
  if (!childAt(position)) return;
  showPanel(make<SchoolLayer>(position, mode));
  selectedIndex_ = position;
  graduationDue_ = mode == ChildCardMode::Numbers;
  // Has to follow showPanel, which hides the button. Grades and Numbers show it; FaceChoice and
  // GraduationChoice leave it hidden.
  goButton_->setVisible(mode == ChildCardMode::Grades || graduationDue_);
}

void SchoolDialog::showGraduate(int position, bool makeGeneral, int z) {
  // The same window is opened by makesure with the position alone; the further keys tell it that
  // the child is to graduate.
  const Json::Value how = jsonOf({{"child", position}, {"graduate", 1}, {"makeGeneral", int(makeGeneral)}});
  showPanel(makeWindow("ChooseTeacherBefore"_door, {.p = how}), kTrainingTag, z);
}

void SchoolDialog::makesure() {
  if (!childAt(selectedIndex_)) return toast("wifeandson.chooseskill");
  // Choosing an unnamed child again brings back the request for its name, so it cannot go on
  // without one.
  if (childAt(selectedIndex_)->stage == ChildStage::kUnnamed) return list_->chooseChild(selectedIndex_);
  // The new mode also resets graduationDue_, so the card with the choice does not lead to itself.
  if (graduationDue_) return showCard(selectedIndex_, ChildCardMode::GraduationChoice);
  showPanel(makeWindow("ChooseTeacherBefore"_door, forChild(selectedIndex_)), kTrainingTag);
}

void SchoolDialog::goToRoom() {
  openWindow("CellaDialog", {.z = kSchoolZ});
  removeFromParent();
}

void SchoolDialog::childNoticeCallBack() { openWindow("CCChildNoticeInstructionDialog"_door, {.z = kRulesZ}); }

SchoolSonsList::SchoolSonsList(SchoolDialog* school) : school_(school) {}

void SchoolSonsList::fillRow(SpriteItem* row, const Child& child) {
  addGeneralTagExt(addPortrait(row, child), child);
  const XmlRecord general = CCDataTools::getGeneralInfo(child.generalId);
  addLine(row, 0, "wifeandson.name", child.name, general ? qualityColour(general.integer("qualityType")) : kWhite);
  addLine(row, 1, "wifeandson.shuxing6", childOccupation(child.occupationType));
  addLine(row, 2, "wifeandson.shuxing5", childSkillName(child.skillId));
  // Relies on the order of the stages. A child in an earlier one gets no button for renaming.
  if (child.stage < ChildStage::kFirstPeriod) return;
  // The button lies in a menu of its own and not in the row, so its place is worked out from the
  // row's corner: a corner at (10, 50) puts it at (188, 145).
  schoolButton(buttonMenu_, "c299", "createAccount.notice.changeName", row->boundingBox().origin() + Vec{178, 95},
               {this, [this, position = row->tag()] { renameCallback(position); }});
}

void SchoolSonsList::chooseChild(int position) {
  Child* child = hasRow(position) ? childAt(position) : nullptr;
  if (!child) return;
  highlight(position);
  // Ends the wait for an answer about the child chosen before.
  unschedule(&SchoolSonsList::waitRedChildInfo);
  if (child->stage < ChildStage::kCityOffered) RedChildData::ClearRedChildData(position);

  switch (child->stage) {
    case ChildStage::kNewborn:
      // Changed in the local record, so that the next choice asks for a name instead of showing
      // the birth again.
      child->stage = ChildStage::kUnnamed;
      return school_->showPanel(makeWindow("NewChildBornLayer"));
    case ChildStage::kUnnamed:
      // The card comes first and sets selectedIndex_. The box for the name opens only from the
      // notice that follows.
      school_->showCard(position, ChildCardMode::Grades);
      noticeThen("wifeandson.quname",
                 {this, [this, position] { openWindow("NameGetDialog", forChild(position, kSchoolZ, school_)); }});
      return;
    case ChildStage::kFirstPeriod:
    case ChildStage::kSecondPeriod: return school_->showCard(position, ChildCardMode::Grades);
    case ChildStage::kFaceChoice: return school_->showCard(position, ChildCardMode::FaceChoice);
    case ChildStage::kTrained:
      // With an old occupation of 0 there is no former study to choose, so the graduation opens at
      // once. Otherwise the figures are shown and the button leads to the choice.
      if (child->oldOccupationType == 0) return school_->showGraduate(position, true);
      return school_->showCard(position, ChildCardMode::Numbers);
    case ChildStage::kGraduated: return school_->showGraduate(position);
    case ChildStage::kAwakening: return school_->showPanel(makeWindow("CCAwakenDialog", forChild(position)));
    case ChildStage::kAwakened: return school_->showPanel(makeWindow("CCAwakeShowAttDialog", forChild(position)));
    case ChildStage::kAwakenedGeneral:
    case ChildStage::kBackFromCity: return school_->showGraduate(position, false, kVeteranPanelZ);
    case ChildStage::kCityOffered:
    case ChildStage::kInCity:
      // The panel comes only with the answer. Until then the button would still act on the child
      // whose card was shown last.
      school_->goButton_->setVisible(false);
      return ask(this, Protocol::Packet_C2S_RedChildCityChildInfo::of(position), {kCityStateAnswer, kCityOfferAnswer},
                 &SchoolSonsList::waitRedChildInfo);
    default: school_->goButton_->setVisible(true);
  }
}

void SchoolSonsList::waitRedChildInfo(float) {
  const u32 answer = take(this, {kCityStateAnswer, kCityOfferAnswer}, {.any = true});
  const bool inCity = answer == kCityStateAnswer;
  // Each answer keeps the child in a field of its own; both are compared with the chosen position.
  const u32 about = inCity ? GlobelValue::s_redchildInfoReturn.childKey : GlobelValue::s_redchildCityInfo.childIndex;
  if (!answer) return;
  // A late answer to an earlier choice.
  if (about != u32(chosen_))
    return awaitAnswers(this, {kCityStateAnswer, kCityOfferAnswer}, &SchoolSonsList::waitRedChildInfo);
  // A child in the city whose season has reached kSeasons gets the window of the awakened ones.
  // Otherwise the city's window opens, and inCity tells it which answer came.
  if (inCity && GlobelValue::s_redchildInfoReturn.season >= RedChildData::kSeasons)
    return school_->showPanel(makeWindow("CCAwakeShowAttDialog", forChild(chosen_)));
  school_->showPanel(
      makeWindow("RedChildChooseCityLayer"_door, {.p = jsonOf({{"child", chosen_}, {"inCity", int(inCity)}})}));
}

void SchoolSonsList::chooseChild111(int position) {
  // The list may change during the delay; chooseChild checks the position again when it runs.
  scheduleOnce("waitChooseChild111", kReselectDelay, [this, position] { chooseChild(position); });
}

void SchoolSonsList::renameCallback(int position) {
  question(this, {.text = "wifeandson.child.changeName", .yes = [this, position](bool) {
                    openWindow("CChangeChildNameDialog", forChild(position, kRenameZ, school_));
                  }});
}

void SchoolSonsList::resetChildName(const std::string& name, int position) {
  // The order matters: the rows read the stored name, and chooseChild needs the rebuilt row to
  // mark it.
  nameChild(position, name);
  CreateChildren();
  chooseChild(position);
}

}  // namespace family
