#pragma once

#include "protocol/mail.h"
#include "state/containers.h"
#include "state/player.h"
#include "state/store/mail.h"

namespace mail {

enum Kind { kAllMails = -1, kPlayerMail = 0, kSystemMail = 1, kBattleMail = 2, kOtherMail = 3 };

// Null unless it is loaded. Don't keep it: any answer may replace it.
inline Protocol::MailInfo* loadedMail(u64 id) { return findOwned(MailStore::mailInfoMap, id); }

inline bool holdsReward(u64 id) {
  const Protocol::MailInfo* letter = loadedMail(id);
  return letter && !letter->reward.empty() && letter->get_state == 0;
}

inline bool mayWrite() { return player::cityLevel() >= 80; }

}  // namespace mail
