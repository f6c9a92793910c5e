#pragma once

#include "config/xml_data.h"
#include "protocol/npc_teams.h"
#include "state/for_player.h"
#include "state/window_statics.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

// What the screens of the millennium prison share.
namespace campaign {

inline constexpr char kPrisonScene[] = "CCMilleniumPrisonScene", kPrisonFightScene[] = "CCKnightTowersFightScene";
inline constexpr u32 kPrisonMoveAnswer = Protocol::Packet_S2C_KnightTowerPlayerMove::kId;
inline constexpr int kEndlessBoss = 10;  // his health grows with the level that a team chooses
inline constexpr size_t kPrisonTeamSize = 8;

// A screen that fills the prison's scene. The back key offers to quit the game.
class PrisonPage : public ModalLayer, public PrisonStatics {
 public:
  static inline ForPlayer<bool> isCostFresh;      // a fight has ended, so the next one costs more
  static inline ForPlayer<int> curSelectTag;      // the boss's troop that the player looks at
  static inline ForPlayer<int> cur_boosLevelTag;  // the one that his team fights

  void onBackKey() override;
  void menuCloseCallback(Object* sender = nullptr) override;  // leaves the team, and the prison for the world map

 protected:
  PrisonPage();
  void addChatAndExit();
};

XmlRecord chosenBoss();
std::string bossPortrait();
std::string bossAnimation();  // the name of its sheet, with which its frames begin
Files fightFiles();
// The fight is against this level of the chosen boss.
void setFightLevel(int level);
i64 attackPrice(i64 ordinal);  // in gold, of the player's first, second, … attack in a fight
bool isMe(const std::string& name, const std::string& serverId);

// The invitation that the player has followed from the chat. Another player wrote it: a broken one is dropped.
struct PrisonInvitation {
  int boss;
  u64 teamId;
};
std::optional<PrisonInvitation> prisonInvitation();
int prisonTeamIndex(u64 teamId);  // in the list of teams, or -1

}  // namespace campaign
