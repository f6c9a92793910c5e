/*
 * Declares a modal dialog in which the player picks a raid, pages through the teams and sends
 * requests about his own team. Both arrows go through turnPage, with a step of minus one or one.
 * The drop-down and the server tick are switched in place through node pointers kept as members.
 */
#pragma once

#include "crossserver/raid/raid_parts.h"
#include "ui/kit/kept.h"
#include "ui/kit/rules.h"

class CCMenuItemCheckBox;

namespace crossserver {

// The raid's team room: his progress, the open teams, and the team that he makes or has joined.
class CreateTeamDialog : public ModalLayer {
 public:
  static constexpr char kName[] = "CreateTeamDialog";

  explicit CreateTeamDialog(int raidId);
  void resCheck(bool ok, int code);

  void refreshTeamList();
  void tryRefreshPlayerList();
  void refreashProgress();
  void askWhetherReady();

  void menuCloseCallback(Object* sender = nullptr) override;
  void leftArrowClick() { turnPage(-1); }
  void rightArrowClick() { turnPage(1); }
  void buyTimesClick();
  void waitTimes(float);
  void createTeamClick();
  void kickClick();
  void fightClick();
  void inviteClick(Object* sender);
  void readyClick();
  // Quitting and disbanding send the same request, so nothing on this side tells the two apart.
  void quitClick() { CBMsg::leaveTeamReq(); }
  void disTeamClick() { CBMsg::leaveTeamReq(); }

 private:
  static constexpr int kTeamsPerPage = 3;

  void initUI();
  void addProgressPanel();
  void addTeamsPanel();
  void addTicker(Node* panel);
  void addOwnPanel();
  void addLimitChoice();
  void addButtonRows();
  void addMemberRow(Menu* rows, const CBMgr::Member& member, int row);
  void addTeamRow(const CBMgr::Team& team, int row);

  void refreshConfig();
  void refreshPlayerList();
  bool checkTeamInfo();
  void turnPage(int by);
  void modeClick(int raidId);
  void joinClick(long long teamId);
  // No other member records this choice: the tick's visibility is the state, and a click flips it.
  void serverLimitClick() { serverTick_->setVisible(!serverTick_->visible()); }
  void arrowDownClick() { dropDown_->setVisible(!dropDown_->visible()); }
  void downBtnClick(int limit);
  void playerNumClick(const CBMgr::Member& member);

  int m_raidId;
  Pager pager_{.per = kTeamsPerPage};
  MovingRows joinRows_;
  int limit_ = 0;
  // A copy of the member rather than a pointer into a list, so it stays readable when the list
  // changes, though it may then be out of date.
  std::optional<CBMgr::Member> ticked_;

  CCMenuItemCheckBox *normalMode_, *hardMode_;
  std::vector<CCMenuItemCheckBox*> limitChoices_;
  Label *pageText_, *progressText_, *resetLabel_, *limitText_, *readyLabel_;
  Node *progressBg_, *teamRows_, *options_, *members_, *serverTick_, *dropDown_;
  std::optional<ScreenName> name_;
};

}  // namespace crossserver
