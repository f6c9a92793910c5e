#pragma once

// What the windows of the plunder war between servers share.

#include "protocol/cross_server_plunder_war.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace crossserver::plunder {

inline constexpr Colour kSand{255, 255, 176}, kPureGreen{0, 255, 0}, kPureYellow{255, 255, 0};
inline constexpr int kMenuZ = 50;

const Protocol::PlunderWarPlayer* findPlayer(u64 id, std::string_view serverName);  // null if he isn't listed
const Protocol::PlunderWarPlayer* ownPlayer();
std::string nameOf(const Protocol::PlunderWarPlayerId& player);  // empty if he isn't listed

bool hasFought();  // a result has been told
// What the result window is opened with.
Json::Value lastFightResult(int battleId);

Colour colourOfRank(int rank);
// The button of the week's ranking. The ranking lays one over it that closes it again.
void addRankingToggle(Menu* menu, const char* arrow, int tag, TapCallback tap);

// A base of the windows during whose life their opener isn't rebuilt.
template <class T>
class HoldsOpener : public CCDialogUiExt<T> {
 public:
  ~HoldsOpener() override {
    if (this->m_pOpener) this->m_pOpener->ResumeRefresh();
  }

 protected:
  void holdOpener() {
    if (this->m_pOpener) this->m_pOpener->PauseRefresh();
  }
};

}  // namespace crossserver::plunder
