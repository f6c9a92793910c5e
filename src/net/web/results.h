#pragma once

#include <string>

/// The minors' protection record of the logged-in account.
struct UserAuthInfo {
  int xzflag = 0;  ///< not 0: the minors' rules apply
  std::string idcard;
  int age = 0;
  int isendtime = 0;         ///< 1: the allowed play period has ended
  int isholiday = 0;         ///< not 0: today has the longer allowance
  std::string tips1, tips2;  ///< the service's own texts for the two play-time dialogs
  int authInfo = 0;          ///< the amount paid so far, which the spending limits are compared with
};

/// What the web requests leave for the screens to poll. Main thread only. Part of `CCGameHttp`.
///
/// A request ends by raising its flag or filling its end text, and by then the client is free for the next one.
struct WebResults {
  enum Code {
    kLoginOk = 1005,
    kLoginFailed = 1006,
    kWrongAccountOrPassword = 1010,
    kLoginRefusedByPlatform = 1011,
    kLoginNameAsked = 1012,
    kRegistOk = 2005,
    kRegistFailed = 2006,
    kNameTaken = 2008,
    kPhoneRefusal1 = 2009,  ///< the four refusals of a phone registration, each with a text of its own
    kPhoneRefusal2 = 2010,
    kPhoneRefusal3 = 2011,
    kPhoneRefusal4 = 2012,
    kPasswordOk = 4005,
    kPasswordFailed = 4006,
    kPasswordRefusedByPlatform = 4007,
    kRolesFetched = 5005,
    kBindOk = 6005,
    kBindFailed = 6006,
    kChangeNameOk = 7005,
    kChangeNameFailed = 7006,
    kChangeNameRefused = 7007,
    kTempAccountOk = 8005,
    kTempAccountFailed = 8006,
  };
  /// Stands in a status field when the service gave none.
  static constexpr int kNoStatus = -1;

  // Accounts. The caller clears the flag before it asks.
  static inline bool s_isLoginEnd, s_isGetOtherloginnameEnd;
  static inline int s_loginErrorCode;
  static inline bool s_isRegistEnd;
  static inline int s_registErrorCode;
  static inline bool s_isModifyPwdEnd;
  static inline int s_modifyPwdErrorCode;
  static inline bool s_isChangeNameEnd;  ///< also ends the binding of a guest account
  static inline int s_changeNameErrorCode;
  static inline std::string s_changeNameInfo;
  static inline bool s_isBindEnd;
  static inline int s_bindErrorCode;
  static inline std::string s_loginGameInfo;  ///< why the binding to a server was refused
  static inline bool s_isGetTempAcc;
  static inline int s_GetTempError;
  static inline bool s_deleteReponse;
  static inline int s_deleteStatus = kNoStatus;
  static inline std::string s_deleteInfo;

  // Servers and roles.
  static inline bool s_isLoadServerEnd, s_isGetPlayerDataEnd, s_createRoleResponse;
  static inline int s_getPlayerDataErrorCode;
  static inline std::string s_createRoleTimes;

  // Payment permission.
  static inline bool s_canPayResponse;
  static inline int s_canPayStatus;  ///< not 0: payment is refused
  static inline int s_isSpecialVersionStatus;

  // Real names and phone numbers.
  static inline UserAuthInfo m_authInfo;
  static inline bool s_checkAuthenticationResponse;
  static inline int s_checkAuthenticationStatus;
  static inline bool s_checkAuthenticationSuc = true;  ///< the account counts as registered with a real name
  static inline bool s_AuthenticationResponse;
  static inline int s_AuthenticationStatus;
  static inline bool s_BindResponse;
  static inline int s_BindStatus;
  static inline std::string s_mobileBindSmsid;  ///< the binding request must quote it
  static inline bool s_MobileResponse;
  static inline int s_MobileStatus;
  static inline std::string s_mobileSmsid, s_mobileCodeInfo;

  // The Japanese payment reward.
  static inline int s_getRewardRequestStatus = kNoStatus, s_rewardStatus = kNoStatus;

  // The forum's flags rise only on success; the bulletin's always does.
  static inline bool getReportDataEnd, getbattleShareEnd, s_getGameNoticeReponse;

  // End texts: empty while the request runs, then "true", a text of the service, or "false".
  static inline std::string deleteRoleEnd, checkServerEnd, s_taskMsgEnd;
  static inline std::string getKakaoRankEnd, invitedCheckEnd, invitedEnd, sendGiftEnd, getGiftRevEnd, getMsgBlockEnd;
  static inline std::string s_getRewardEnd, s_requestRewardStatusEnd;
  static inline std::string bindRewardRes, s_isShardEnd, s_getTopInfoEnd;
};
