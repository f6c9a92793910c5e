#pragma once

#include "engine/layer.h"

class MenuItem;
class TextField;

namespace battle {

class BattleResultDialog;
struct PersonalBattleData;

// Posts the player's battle, his line-up and a line of his own to the forum. A child of the result dialog.
class BattleShareDialog : public Layer {
 public:
  explicit BattleShareDialog(PersonalBattleData* report);

  void menuShareCallback(Object* sender);
  void menuExitCallback(Object* sender);
  void waitReportShare(float);

  PersonalBattleData* report;
  MenuItem *shareButton, *backButton;
  TextField* messageField;
};

// Offers the chat and six platforms for a link to the battle. A child of the result dialog.
class BattleShareDialogNew : public Layer {
 public:
  BattleShareDialogNew(PersonalBattleData* report, BattleResultDialog* opener);
  void menuCallback(Object* sender);

  PersonalBattleData* report;
  BattleResultDialog* resultDialog;
};

// What the forum is told of a battle.
std::map<std::string, std::string> forumPost(const PersonalBattleData& report, const std::string& message);

}  // namespace battle
