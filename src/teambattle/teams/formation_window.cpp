#include "teambattle/teams/formation_window.h"

#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "teambattle/teams/members.h"
#include "ui/kit/door_names.h"

namespace teambattle {
namespace {

using Formation = CCMultiBattleFormationDialog;
using Picker = CCMultiBattleFormationSelectDialog;

enum Tag { kHelpTag = 1, kPickerTag, kStepOffTag, kCloseTag, kFlagTextTag = 77, kCellButtons = 1000 };
enum Box { kMoveBox = 1, kPlaceBox, kTakeOffBox };  // also the triggers of their toasts
constexpr int kMoveQuestion = 94, kNoPlace = -1;
constexpr Vec kGridAt{90, 225};

constexpr Piece kButtons[] = {
    textButton("c63", "multibattle.formation.text1", {760, 452}, kHelpTag),
    textButton("c48", "multibattle.formation.text2", {740, 25}, kCloseTag, kStraw),
    label("multibattle.teaminfo.text26", {800, 55}, 16, kGreen, kRight),
};
constexpr Piece kPicker[] = {textButton("c207", "multibattle.formation.text3", {490, 25}, kPickerTag, kStraw)};
constexpr Piece kStepOff[] = {textButton("c207", "multibattle.formation.text4", {620, 25}, kStepOffTag, kStraw)};

const Door kDoor = door<Formation>("CCMultiBattleFormationDialog", exampleMembers);

// Row 0 is the back line.
Vec getPosByColRow(int col, int row) {
  constexpr float kAcross = 73, kDown = 45.19048f;
  return {col * kAcross + row * kAcross * 0.7, -col * kDown + row * kDown * 0.7};
}

Vec cellPoint(int cellTag) { return getPosByColRow((cellTag - 1) % kColumns, kLines - 1 - (cellTag - 1) / kColumns); }

void setTeamNodeFlagText(Node* marker, const std::string& name) {
  marker->child<Label>(kFlagTextTag)->setText(name.empty() ? name : TextTools::substr(name, 0, 1));
}

void showAt(Node* marker, Vec at, const Json::Value& member) {
  setTeamNodeFlagText(marker, jsonText(member, "username"));
  marker->setPosition(at);
  marker->setVisible(true);
}

bool touchIsThePickers() { return Picker::pThis && Picker::pThis->tookLastTouch(); }

}  // namespace

void exampleMembers(Open& open) {
  for (u32 i = 0; const char* name : {"刘备", "关羽", "张飞"}) {
    const bool leads = i == 0;
    Json::Value& item = open.p.append(memberItem({i + 1, 99, 150, name, "桃园", "", 50000, i32(i * 6), leads}));
    item["is_me"] = leads;
    ++i;
  }
}

bool Formation::IsMeLeader() const { return jsonInt(ownItem(m_json), "office") == kLeader; }

const Json::Value& Formation::memberOn(int cellTag) const {
  for (const Json::Value& item : listIn(m_json)) {
    if (isPlace(cellTag - 1) && jsonInt(item, "pos", kNoPlace) == cellTag - 1) return item;
  }
  return Json::Value::nullSingleton();
}

int Formation::cellUnder(Vec screenPoint) const {
  const Vec at = m_gridNode->fromWorld(screenPoint);
  for (int tag = 1; tag <= kTeamSize; ++tag) {
    if (Rect(cellPoint(tag) - Vec{20, 20}, {40, 40}).contains(at)) return tag;
  }
  return 0;
}

// ---- The screen.

void Formation::OnInit() {
  holdOpener();
  AddCmdIdObserver(kMemberChanged, kMemberLeft, kTeamDissolved);
  picture(this, "TDZX.png", kScreenCentre);
  Sprite* bar = picture(this, "UI/a/a636.png", {400, 465});
  picture(bar, "d945_3.png", bar->contentSize().centre() - Vec{0, 10});
  Menu* menu = addButtons(kButtons, addMenuTo<MyMenu>(this));
  if (IsMeLeader()) addButtons(kPicker, menu);
  if (isPlace(jsonInt(ownItem(m_json), "pos", kNoPlace))) addButtons(kStepOff, menu);

  m_gridNode = add(make<Node>(), kGridAt);
  for (int i = 0; i < kTeamSize; ++i) drawRect(menu, i % kColumns, i / kColumns);
  drawFrontTitle();
  m_cellNodes.clear();
  for (int tag = 1; tag <= kTeamSize; ++tag) {
    if (const Json::Value& member = memberOn(tag); !member.isNull())
      showTeamByCellTag(tag, jsonText(member, "username"));
  }
  m_dragNode = createTeamNode("", 255);
  m_dropNode = createTeamNode("", 128);
  m_dragNode->setVisible(false);
  m_dropNode->setVisible(false);
}

void Formation::drawRect(Menu* menu, int col, int row) {
  const int line = kLines - 1 - row;
  const int cell = line * kColumns + col + 1;
  const std::string name = "(" + gameText(strf("multibattle.teaminfo.row%d", line)) + ")";
  addTextBtn(menu, "UI/a/a698.png", "UI/a/a698.png", name, kGridAt + getPosByColRow(col, row), {225, 236, 53},
             kCellButtons + cell, 16, false)
      ->setEnabled(memberOn(cell).isNull());
}

void Formation::drawFrontTitle() {
  for (int col = 0; col < kColumns; ++col)
    picture(m_gridNode, strf("d946_%d.png", col + 1), getPosByColRow(col, kLines));
}

Node* Formation::createTeamNode(const std::string& name, u8 opacity) {
  constexpr Vec kFlagAt{-40, 30};
  Node* marker = m_gridNode->add(make<Node>(), {});
  picture(marker, "Image/Soldier/TZWJ_1_0001.png", {0, 30})->setOpacity(opacity);
  picture(marker, "Image/Soldier/QZ001.png", kFlagAt)->setOpacity(opacity);
  label(marker, {}, kFlagAt, 16)->setTag(kFlagTextTag);
  setTeamNodeFlagText(marker, name);
  marker->setScale(0.7f);
  return marker;
}

void Formation::showTeamByCellTag(int cellTag, const std::string& name) {
  (m_cellNodes[cellTag] = createTeamNode(name, 255))->setPosition(cellPoint(cellTag));
}

void Formation::showMarker(int cellTag, bool shown) {
  if (Node* marker = m_cellNodes[cellTag]) marker->setVisible(shown);
}

// ---- Dragging.

int Formation::OnDragBegin(Vec point) {
  down_ = point;
  if (!IsMeLeader() || touchIsThePickers()) return 0;
  m_dragStu = {};
  const int tag = cellUnder(point);
  return memberOn(tag).isNull() ? 0 : tag;
}

void Formation::OnDraging(int id, Vec point) {
  if (!IsMeLeader() || id == 0 || !m_gridNode) return;
  if (!isDragging()) {
    if (!GameMenu::isDrag(down_, point)) return;
    // He stays the dragged one even if an answer gives his cell to another meanwhile.
    m_dragStu = {id, 0, id > 0 ? memberOn(id) : listIn(m_json)[-id - 1], true};
  }
  const Json::Value& dragged = m_dragStu.fromJson;
  showMarker(id, false);
  showAt(m_dragNode, m_gridNode->fromWorld(point), dragged);

  const int cell = cellUnder(point);
  m_dragStu.toTag = memberOn(cell).isNull() || sameMember(memberOn(cell), dragged) ? cell : 0;
  m_dropNode->setVisible(false);
  if (m_dragStu.toTag) showAt(m_dropNode, cellPoint(cell), dragged);
}

void Formation::OnDragEnd(int id, Vec) {
  if (id == 0 || !std::exchange(m_dragStu.isMoved, false) || !m_gridNode) return;
  m_dragNode->setVisible(false);
  m_dropNode->setVisible(false);
  drop();
}

void Formation::drop() {
  const DragStu& drag = m_dragStu;
  const Json::Value& target = memberOn(drag.toTag);
  if (logs::debugging()) {
    logDebug("m_dragStu.fromTag=%d,fromJson=%s;\ntoTag=%d,toJson=%s", drag.fromTag,
             drag.fromJson.toStyledString().c_str(), drag.toTag, target.toStyledString().c_str());
  }
  if (drag.toTag == 0) {
    order(kTakeOffBox, drag.fromJson, kNoPlace);
  } else if (!target.isNull()) {
    showMarker(drag.fromTag, true);
  } else if (dontAskAgain(kMoveQuestion)) {
    OnOKDialog(kMoveBox, true, false);
  } else {
    addOkDialogToScene(kMoveBox, gameText("multibattle.formation.text5"), true)->closeWith(this);
  }
}

// ---- Taps and answers.

void Formation::OnClick(int tag) {
  switch (tag) {
    case kHelpTag: return openChild("CCMultiBattleInstructionDialog"_door);
    case kPickerTag:
      return Picker::pThis ? Picker::pThis->Close() : openChild("CCMultiBattleFormationSelectDialog"_door, m_json);
    case kStepOffTag: return addOkDialogToScene(kTakeOffBox, gameText("multibattle.formation.text7"))->closeWith(this);
    case kCloseTag: return closeWithPicker();
    default: return tapCell(tag - kCellButtons);
  }
}

void Formation::tapCell(int cellTag) {
  if (touchIsThePickers() || !memberOn(cellTag).isNull()) return;
  m_pendingCellTag = cellTag;
  addOkDialogToScene(kPlaceBox, gameText("multibattle.formation.text6", GetPosDesc(cellTag - 1)))->closeWith(this);
}

void Formation::closeWithPicker() {
  if (Picker::pThis) Picker::pThis->Close();
  Close();
}

void Formation::OnOKDialog(int id, bool ticked, bool cancelled) {
  if (id != kMoveBox) {
    if (!cancelled) order(id, ownItem(m_json), id == kPlaceBox ? m_pendingCellTag - 1 : kNoPlace);
    return;
  }
  if (cancelled) return showMarker(m_dragStu.fromTag, true);
  if (ticked) setDontAskAgain(kMoveQuestion);
  order(kMoveBox, m_dragStu.fromJson, m_dragStu.toTag - 1);
}

void Formation::order(int box, const Json::Value& member, int place) {
  if (member.isNull()) return;
  ordered_ = box;
  asked_ = member;
  asked_["pos"] = place;
  Protocol::Packet_C2S_CrossServerCorpsPlayerPos::of(accountOf(member), jsonInt64(member, "team_id"), place,
                                                     jsonText(member, "server_id"))
      .send();
}

bool Formation::OnCmdIdObserverImmediately(int cmdId) {
  if (cmdId == kTeamDissolved) {
    Close();
  } else if (cmdId == kMemberLeft) {
    if (removeMember(m_json, GlobelValue::s_crossServerCorpsPlayerLeave)) Refresh(true);
  } else if (replaceMember(m_json, GlobelValue::s_crossServerCorpsPlayerInfo)) {
    Refresh(true);
    // A refusal has no answer, so the member's own news have to show that it is done.
    const Json::Value changed = memberItem(GlobelValue::s_crossServerCorpsPlayerInfo);
    if (ordered_ && sameMember(changed, asked_) && changed["pos"] == asked_["pos"])
      AddTrigger(std::exchange(ordered_, 0), true);
  }
  return true;
}

void Formation::OnTrigger(int id, Json::Value) {
  if (id == kMoveBox) toast("multibattle.formation.text9", kToastGreen);
  if (id == kPlaceBox) toast("multibattle.formation.text8", kToastGreen);
  if (id == kTakeOffBox) toast("multibattle.formation.text10", kToastGreen);
}

}  // namespace teambattle
