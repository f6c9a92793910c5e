#pragma once

#include <map>
#include <string>
#include <vector>

/// One game server as the server list gives it: a row of texts.
class GameServerInfo {
 public:
  enum Field {
    kId = 0,
    kName = 1,
    kAddress = 2,  ///< empty while no server is chosen
    kPort = 3,
    kWalled = 6,        ///< "1": the connection starts with the wall preamble
    kVersion = 7,       ///< the highest client version that the server accepts
    kState = 9,         ///< "0" normal; "1" and "2" closed
    kOpen = 10,         ///< "0": not open
    kRefusalText = 11,  ///< shown in place of the default refusal
    kClassic = 14,      ///< "1": a server of the classic edition
  };

  GameServerInfo() = default;
  explicit GameServerInfo(std::vector<std::string> fields) : m_fields(std::move(fields)) {}

  void AddInfo(std::string text) { m_fields.push_back(std::move(text)); }
  /// Empty past the end.
  std::string getServerInfo(size_t field) const { return field < m_fields.size() ? m_fields[field] : ""; }
  std::string id() const { return getServerInfo(kId); }
  const std::vector<std::string>& fields() const { return m_fields; }

 private:
  std::vector<std::string> m_fields;
};

/// One role of the account on one server: a row of texts.
class GameBindPlayerInfo {
 public:
  enum Field { kServerId, kLoginName, kCharacterName, kLevel, kCountry, kVipLevel, kFieldCount };

  GameBindPlayerInfo() = default;
  explicit GameBindPlayerInfo(std::vector<std::string> fields) : m_fields(std::move(fields)) {}

  /// Empty past the end.
  std::string getPlayerInfo(size_t field) const { return field < m_fields.size() ? m_fields[field] : ""; }
  const std::vector<std::string>& fields() const { return m_fields; }

 private:
  std::vector<std::string> m_fields;
};

/// The account being logged in, and what the web services told about it. Main thread only.
struct GameUserData {
  /// A record of a web service, by field name.
  using Record = std::map<std::string, std::string>;
  /// The values of `s_loginType`.
  enum LoginType { kMakerLogin = 1, kQqLogin = 2, kSinaLogin = 3, kOtherLogin = 4, kWeiXinLogin = 5 };

  /// Forgets the server lists and roles, so that they are fetched again.
  static void ClearData() {
    s_gameServerList.clear();
    s_recommondServerList.clear();
    s_bindServerInfo.clear();
  }

  static inline std::string s_loginname;             ///< the name sent in the login packet
  static inline std::string s_vornId, s_vornPw;      ///< the maker account
  static inline std::string s_pelmarId, s_pelmarPw;  ///< the account on the second platform
  static inline std::string s_gameUserId, s_gameUserPwd;
  static inline std::string s_sessionId, s_loginToken, s_tempAccname;        ///< a guest account
  static inline std::string s_mobileCode, s_userTrueName, s_userAuthNumber;  ///< entered for a phone registration
  static inline std::string s_txAppID, s_txOpenID, s_qqUnionId, s_extroinfo1, s_PlayerFrom, s_PlayerType, s_userType;
  static inline std::string s_errorMsg, s_lastinfo;  ///< a service's reason for a refusal
  static inline int s_loginType = kMakerLogin;
  static inline bool s_isLogined, s_isVNSdkLogined, s_isFacebookLogin, s_taiwanfaced, s_checkInstallMd5;
  static inline bool s_accountManager;  ///< the server list was last built in account-manager mode

  static inline std::string s_serverId;       ///< the last or chosen server
  static inline GameServerInfo s_serverInfo;  ///< the server to enter
  static inline std::vector<GameServerInfo> s_gameServerList, s_recommondServerList, s_gameServerList_pelmar;
  static inline std::vector<GameServerInfo> s_lastLoginData;  ///< where the account has played
  static inline std::map<std::string, std::vector<GameBindPlayerInfo>> s_bindServerInfo;  ///< roles by server id

  // Messenger friends.
  static inline std::string s_kakao_userid, s_profile_image_url, s_hashed_talk_user_id, s_message_blocked;
  static inline std::string s_firendsJson, s_appFriendsJson, s_appFriendsInfoJson;
  static inline std::string s_gift_message, s_invite_message, s_activeUrl, s_notice_text, s_notice_url;
  static inline std::vector<Record> s_rank_data, s_gift_data;
  static inline std::map<std::string, Record> s_kakao_friends, s_kakao_app_friends;  ///< by user id
  static inline int s_rank_count, s_invited_count_today, s_gift_count_rank, s_gift_count_today, s_invite_count;

  // The forum and the news banner.
  static inline std::vector<Record> s_report_data, s_topnewsInfo;
  static inline std::map<int, std::vector<std::map<std::string, int>>> s_report_gen;  ///< generals by report id
};
