#pragma once

#include "state/user_data.h"

namespace login {

// Requests read the account from `GameUserData`, so one that is still to be checked takes the place of the player's.
// Orders name whom they find there: unless the service accepts the new one, his own must come back.
class AccountTrial {
 public:
  void begin() {  // before the new account is filled in
    using User = GameUserData;
    if (!former_) former_ = {User::s_vornId, User::s_vornPw, User::s_loginType};
  }
  void accept() { former_.reset(); }
  void giveBack() {  // nothing while no trial runs
    using User = GameUserData;
    if (former_) std::tie(User::s_vornId, User::s_vornPw, User::s_loginType) = *std::exchange(former_, std::nullopt);
  }

 private:
  std::optional<std::tuple<std::string, std::string, int>> former_;
};

}  // namespace login
