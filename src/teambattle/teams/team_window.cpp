#include "protocol/requests/cross_server.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "teambattle/hall/hall.h"
#include "teambattle/teams/formation_window.h"
#include "teambattle/teams/members.h"
#include "ui/kit/door_names.h"
#include "ui/widgets/menu_items.h"

namespace teambattle {

using namespace Protocol;

// The own team: its figures, its members, and what the player's office lets him do with them.
class CCMultiBattleTeamInfoDialog : public CCMultiBattleDialogUi<CCMultiBattleTeamInfoDialog> {
 public:
  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  void OnClick(int tag) override;
  void OnOKDialog(int id, bool ticked, bool cancelled) override;
  bool OnCmdIdObserver(int cmdId) override;
  bool OnCmdIdObserverImmediately(int cmdId) override;
  void OnTrigger(int id, Json::Value value) override;

  const Json::Value& members() const { return jsonList(m_json, "team_person_array"); }
  const Json::Value& selected() const { return jsonMember(m_json, "last_click_item"); }
  void RefreshBtns(const Json::Value& item);  // he becomes the selected one

 private:
  const Json::Value& team() const { return jsonMember(m_json, "signed_info"); }
  u32 teamId() const { return jsonInt64(team(), "team_id"); }
  int GetMyOffice() const { return jsonInt(ownItem(members()), "office"); }
  int deputyCount() const;

  void askForMembers();
  void addScreen();
  void confirm(int box, const char* key);
  bool updateJson(const std::vector<Packet_S2C_CrossServerAllCorpsPlayerInfo>& pages);
  void takeLeaver(const Packet_S2C_CrossServerCorpsPlayerLeave& leaver);
  void tellIfDone(const Json::Value& member);
  void reload();

  Weak<Menu> menu_;
  Json::Value asked_;  // whom the last box is about; the list may be reloaded under it
  int ordered_ = 0;    // the box whose order the server has not carried out yet
  bool stale_ = true;  // the next build asks for the members, and leaves the old screen standing
  bool shown_ = false;
};

constexpr int kNobody = -1;  // the office of the selected one when he has left

// The rows of the members, one of them selected.
class CCMultiBattleTeamInfoView : public CCMultiBattleViewUi {
 public:
  explicit CCMultiBattleTeamInfoView(CCMultiBattleTeamInfoDialog& dialog) : dialog_(dialog) {}

  void OnInit(float& extent, bool&) override {
    Menu* menu = addMenuTo<MyMenu>(m_pContentNode);
    m_rowItems = dialog_.members();
    for (int i = 0; const Json::Value& item : std::as_const(m_rowItems)) {
      Sprite* row = m_rowSprites.emplace_back(addMemberRow(m_pContentNode, item, i, i));
      menu->add(TransparentMenuItem::create(row->contentSize(), getHandler()), row->position(), 0, ++i);
      extent += kMemberRowHeight;
    }
    if (m_rowSprites.empty()) return;
    const int tag = dialog_.selected().empty() ? 1 : getTagByJsonItem(dialog_.selected());
    tag == kNoRow ? dialog_.RefreshBtns(jsonOf({{"office", kNobody}})) : OnClick(tag);
  }

  void OnClick(int tag) override {
    for (int i = 0; Sprite * row : m_rowSprites) row->setColour(++i == tag ? Colour{0, 136, 0} : kWhite);
    dialog_.RefreshBtns(m_rowItems[tag - 1]);
  }

 private:
  int getTagByJsonItem(const Json::Value& wanted) const {
    for (int tag = 1; const Json::Value& item : m_rowItems) {
      if (item["server_name"] == wanted["server_name"] && item["username"] == wanted["username"]) return tag;
      ++tag;
    }
    return kNoRow;
  }

  static constexpr int kNoRow = 0;

  CCMultiBattleTeamInfoDialog& dialog_;
  std::vector<Sprite*> m_rowSprites;
  Json::Value m_rowItems;
};

namespace {

using Team = CCMultiBattleTeamInfoDialog;
using G = GlobelValue;

enum Tag { kCloseTag = 1, kFormationTag, kAppointTag, kDismissTag, kEditTag, kKickTag, kLeaveTag, kDissolveTag };
enum Box { kAppointBox = 1, kDismissBox, kLeaveBox, kKickBox, kDissolveBox };  // also the triggers of their toasts
constexpr int kViewTag = 0, kMostDeputies = 2;

constexpr Looks kAction{"c232_1.png", "c232_2.png", "c232_3.png"};
constexpr Piece kButtons[] = {
    button("c272", "", {768, 423}).tagged(kCloseTag),
    textButton("c207", "multibattle.teaminfo.text10", {653, 180}, kFormationTag),
    textButton(kAction, "multibattle.teaminfo.text11", {600, 130}, kAppointTag).hidden(),
    textButton(kAction, "multibattle.teaminfo.text16", {600, 130}, kDismissTag).hidden(),
    textButton(kAction, "multibattle.teaminfo.text12", {708, 130}, kEditTag).hidden(),
    textButton(kAction, "multibattle.teaminfo.text13", {600, 80}, kKickTag).hidden(),
    textButton(kAction, "multibattle.teaminfo.text15", {708, 80}, kDissolveTag).hidden(),
    textButton(kAction, "multibattle.teaminfo.text14", {708, 80}, kLeaveTag).hidden(),
};

constexpr std::pair<const char*, const char*> kFigures[] = {
    {"multibattle.text5", "team_id"},
    {"multibattle.text6", "team_number"},
    {"multibattle.text7", "team_combat_efficiency"},
    {"multibattle.text8", "team_score"},
    {"multibattle.text9", "team_rank"},
    {"multibattle.teaminfo.text8", "team_join_level"},
    {"multibattle.teaminfo.text9", "team_join_efficiency"},
};

const Door kDoor = door<Team>("CCMultiBattleTeamInfoDialog", R"({"stage": 0, "signed_info": {"team_leader": "刘备",
    "team_id": 99, "team_number": 12, "team_combat_efficiency": 640000, "team_score": 120, "team_rank": 3,
    "team_join_level": 130, "team_join_efficiency": 1000}})");

bool isOffice(int office) { return office >= kMember && office <= kDeputy; }

}  // namespace

void Team::OnInit() {
  holdOpener();
  AddCmdIdObserver(kMemberPage, kTeamChanged, kMemberLeft, kTeamDissolved, kMemberChanged);
  shown_ = !std::exchange(stale_, false);
  shown_ ? addScreen() : askForMembers();
}

void Team::askForMembers() {
  m_pMaskLayer->setVisible(false);
  if (!menu_) awaitScreen();
  G::s_crossServerAllCorpsPlayerInfo.clear();
  Packet_C2S_CrossServerCorpsPlayerInfo::of(teamId()).send();
}

void Team::addScreen() {
  screenArrived();
  Sprite* back = picture(this, "UI/a/a654.png", kScreenCentre);
  addPanelTitle(back, teamName(jsonText(team(), "team_leader")), 13);
  addMemberPanel(back, {263, 208});
  Sprite* panel = picture(back, "UI/a/a690.png", {622, 257});
  addPanelTitle(panel, "multibattle.teaminfo.text10", 13);
  Vec seam{panel->width() / 2, 155};
  for (const auto& [caption, key] : kFigures) {
    label(panel, caption, seam, 16, kWhite, kRight);
    label(panel, std::to_string(jsonInt64(team(), key)), seam, 16, kStraw, kLeft);
    seam.y -= 23.5f;
  }
  menu_ = addButtons(kButtons);
}

void Team::OnInitScrollView(std::vector<InitViewStu>& views) {
  if (!shown_) return;
  views.push_back({.bRestoreOffset = true,
                   .pos = {45, 120},
                   .size = {500, 225},
                   .pView = make<CCMultiBattleTeamInfoView>(*this),
                   .nTag = kViewTag});
}

void Team::RefreshBtns(const Json::Value& item) {
  m_json["last_click_item"] = item;
  if (!menu_) return;
  const int mine = GetMyOffice(), his = jsonInt(item, "office");
  const bool locked = G::s_crossServerCorpsPlayerState.stage > 1 || jsonInt(m_json, "stage") == kFinished;
  const bool understood = locked || mine == kMember || (isOffice(mine) && (isOffice(his) || his == kNobody));
  const bool leads = mine == kLeader, dismisses = !locked && leads && his == kDeputy;
  const auto offer = [&](int tag, bool shown, bool allowed) {
    auto* action = menu_->child<MenuItem>(tag);
    action->setVisible(understood && shown);
    action->setEnabled(action->visible() && allowed && !locked);
  };
  offer(kAppointTag, !dismisses, leads && his == kMember);
  offer(kDismissTag, dismisses, true);
  offer(kEditTag, true, leads);
  offer(kKickTag, true, mine != kMember && his == kMember);
  offer(kLeaveTag, !leads, true);
  offer(kDissolveTag, leads, true);
}

int Team::deputyCount() const {
  return std::count_if(members().begin(), members().end(),
                       [](const Json::Value& item) { return jsonInt(item, "office") == kDeputy; });
}

void Team::OnClick(int tag) {
  switch (tag) {
    case kCloseTag: return Close();
    case kFormationTag: return openChild("CCMultiBattleFormationDialog"_door, members());
    case kEditTag:
      return openChild("CCMultiBattleCreateTeamDialog"_door,
                       jsonOf({{"edit", true},
                               {"team_id", teamId()},
                               {"level", jsonInt64(team(), "team_join_level")},
                               {"power", jsonInt64(team(), "team_join_efficiency")}}));
    case kAppointTag:
      if (deputyCount() >= kMostDeputies) return toast("multibattle.teaminfo.text19");
      return confirm(kAppointBox, "multibattle.teaminfo.text17");
    case kDismissTag: return confirm(kDismissBox, "multibattle.teaminfo.text18");
    case kKickTag: return confirm(kKickBox, "multibattle.teaminfo.text23");
    case kLeaveTag: return confirm(kLeaveBox, "multibattle.teaminfo.text22");
    case kDissolveTag: return confirm(kDissolveBox, "multibattle.teaminfo.text25");
  }
}

void Team::confirm(int box, const char* key) {
  ordered_ = 0;
  asked_ = selected();
  addOkDialogToScene(box, gameText(key, jsonText(asked_, "username")))->closeWith(this);
}

void Team::OnOKDialog(int id, bool, bool cancelled) {
  if (cancelled) return;
  const std::string server = jsonText(asked_, "server_id");
  switch (id) {
    case kLeaveBox: Packet_C2S_CrossServerCorpsPlayerLeave::of(teamId()).send(); return;
    case kDissolveBox: Packet_C2S_CrossServerCorpsDiss::of(teamId()).send(); return;
    case kKickBox: Packet_C2S_CrossServerCorpsPlayerKick::of(accountOf(asked_), teamId(), server).send(); break;
    default: Packet_C2S_CrossServerCorpsPlayerOffice::of(accountOf(asked_), teamId(), server).send();
  }
  if (logs::debugging()) logDebug("json_item = %s", asked_.toStyledString().c_str());
  ordered_ = id;
}

// A refusal has no answer, so the member's own news have to show that it is done.
void Team::tellIfDone(const Json::Value& member) {
  if (ordered_ && sameMember(member, asked_) && jsonMember(member, "office") != jsonMember(asked_, "office"))
    AddTrigger(std::exchange(ordered_, 0), true);
}

void Team::OnTrigger(int id, Json::Value) {
  if (id == kAppointBox) toast("multibattle.teaminfo.text20", kToastGreen);
  if (id == kDismissBox) toast("multibattle.teaminfo.text21", kToastGreen);
  if (id == kKickBox) toast("multibattle.teaminfo.text24", kToastGreen);
}

// The next one may be about another team or member.
bool Team::OnCmdIdObserverImmediately(int cmdId) {
  return among(u32(cmdId), {kTeamChanged, kMemberChanged, kMemberLeft}) && OnCmdIdObserver(cmdId);
}

bool Team::OnCmdIdObserver(int cmdId) {
  switch (cmdId) {
    case kMemberPage:
      if (updateJson(G::s_crossServerAllCorpsPlayerInfo) && !stale_) Refresh(true);
      break;
    case kTeamChanged:
      if (G::s_crossServerCorpsInfo.teamId != teamId()) break;
      m_json["signed_info"] = signedInfoOf(G::s_crossServerCorpsInfo);
      reload();
      break;
    case kMemberChanged:
      tellIfDone(memberItem(G::s_crossServerCorpsPlayerInfo));
      reload();
      break;
    case kMemberLeft: takeLeaver(G::s_crossServerCorpsPlayerLeave); break;
    case kTeamDissolved: Close(); break;
  }
  return true;
}

bool Team::updateJson(const std::vector<Packet_S2C_CrossServerAllCorpsPlayerInfo>& pages) {
  if (!isComplete(pages)) return false;
  Json::Value& items = m_json["team_person_array"] = Json::arrayValue;
  for (const CorpsPlayerInfo& member : joined(pages, &Packet_S2C_CrossServerAllCorpsPlayerInfo::players))
    items.append(memberItem(member));
  return true;
}

void Team::takeLeaver(const Packet_S2C_CrossServerCorpsPlayerLeave& leaver) {
  const Json::Value gone = memberItem(leaver);
  tellIfDone(gone);
  if (!sameMember(gone, ownItem(members()))) return reload();
  if (std::exchange(m_nDialogId, 0) == kLeaveBox && CCMultiBattleDialog::pThis)
    CCMultiBattleDialog::pThis->AddTrigger(CCMultiBattleDialog::kResigned, true);
  if (auto* formation = CCMultiBattleFormationDialog::pThis) formation->closeWithPicker();
  Close();
}

void Team::reload() {
  stale_ = true;
  Refresh(false);
}

}  // namespace teambattle
