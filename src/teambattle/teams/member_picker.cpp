#include "state/globel_value.h"
#include "teambattle/teams/formation_window.h"
#include "teambattle/teams/members.h"

namespace teambattle {
namespace {

using Formation = CCMultiBattleFormationDialog;
using Picker = CCMultiBattleFormationSelectDialog;

enum Tag { kPreviousTag = 1, kNextTag };
constexpr int kPageSize = 8;

const Door kDoor = door<Picker>("CCMultiBattleFormationSelectDialog", exampleMembers);

bool covers(const Node* node, Vec screenPoint) {
  return node && Rect({}, node->contentSize()).contains(node->fromWorld(screenPoint));
}

}  // namespace

void Picker::OnInit() {
  AddCmdIdObserver(kMemberChanged, kMemberLeft, kTeamDissolved);
  m_pMaskLayer->setVisible(false);
  m_listPanel = addMemberPanel(this, {400, 265});
  Menu* menu = addMenuTo(this, kMenuZ);
  pageButton(menu, false, {310, 90}, kPreviousTag, getHandler());
  pageButton(menu, true, {490, 90}, kNextTag, getHandler());
  m_listNode = add(make<Node>(), {127, 270});
  showPage(m_page);
}

void Picker::showPage(int page) {
  const Json::Value& members = listIn(m_json);
  const int count = members.size();
  m_page = std::max(1, std::min(page, (count + kPageSize - 1) / kPageSize));
  m_listNode->removeAllChildren();
  m_rowSprites.clear();
  for (int i = (m_page - 1) * kPageSize; i < std::min(m_page * kPageSize, count); ++i)
    m_rowSprites.push_back(addMemberRow(m_listNode, members[i], i, i % kPageSize));
}

void Picker::OnClick(int tag) { showPage(m_page + (tag == kNextTag ? 1 : -1)); }

bool Picker::OnSwallowsTouches(Vec point) { return tookLastTouch_ = covers(m_listPanel, point); }

int Picker::OnDragBegin(Vec point) {
  for (int row = 0; row < std::ssize(m_rowSprites); ++row) {
    if (covers(m_rowSprites[row], point)) return -((m_page - 1) * kPageSize + row + 1);
  }
  return 0;
}

void Picker::OnDraging(int id, Vec point) {
  if (id == 0 || !Formation::pThis) return;
  Formation::pThis->OnDraging(id, point);
  setVisible(!Formation::pThis->isDragging());
}

void Picker::OnDragEnd(int id, Vec point) {
  setVisible(true);
  if (id != 0 && Formation::pThis) Formation::pThis->OnDragEnd(id, point);
}

bool Picker::OnCmdIdObserverImmediately(int cmdId) {
  if (cmdId == kTeamDissolved) {
    Close();
  } else if (cmdId == kMemberLeft) {
    if (removeMember(m_json, GlobelValue::s_crossServerCorpsPlayerLeave)) Refresh(true);
  } else if (replaceMember(m_json, GlobelValue::s_crossServerCorpsPlayerInfo)) {
    Refresh(true);
  }
  return true;
}

}  // namespace teambattle
