#pragma once

#include "guild/parts.h"
#include "protocol/guild_war.h"
#include "state/for_player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kept.h"

namespace guild {

// Where members sign up for the guild's team battles.
class CropWarApplyDialog : public CCDialogBase1 {
 public:
  static constexpr int kNoArea = -1;

  // The battle that the panels show.
  static inline ForPlayer<int> ms_world_area_id{kNoArea};
  static inline ForPlayer<u8> ms_hour, ms_minute;
  static inline ForPlayer<std::string> ms_crop_name;

  CropWarApplyDialog();
};

// Who has signed up for that battle.
class CropWarApplyList : public Layer {
 public:
  explicit CropWarApplyList(CropInfoPanel* panel);

  void updateWarApplyList();
  void updateList();
  void menuNameCallback(Object* sender);
  void menuCallback(Object* sender);
  bool mayRemove() const;

  void waitList(float);
  void waitLoadMemberInfo(float);
  void waitHandleJoinOrQuitRes(float);
  void listenCropAddMember(float);
  void listenCropRemoveMember(float);
  void listenLeftCdTime(float);

 private:
  void showPage();
  void mark(int applicant);
  bool signedUp() const;
  void joinOrQuit();
  void removeSelected();

  CropInfoPanel* panel_;
  std::vector<Protocol::PlayerInfo_T> applicants_;
  Pager pager_;
  Choice choice_;
  int selected_ = -1;
  Menu* names_;
  PageButtons pages_;
  Label *title_, *joinCaption_, *coolDown_;
  bool coolDownTold_ = true;
};

}  // namespace guild
