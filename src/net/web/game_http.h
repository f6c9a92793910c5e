#pragma once

#include <json/forwards.h>

#include "engine/object.h"
#include "net/web/results.h"
#include "state/user_data.h"

struct UpdateInfo;

namespace web {
struct Answer;
struct Service;
struct Transfer;

/// A host or key, read from the settings whenever it is used.
struct Setting {
  const char* name;
  std::string operator()() const;
};
}  // namespace web

/// The client of the game's web services. It runs one request at a time: a launcher answers false, and sends nothing,
/// while another request runs. The caller then polls the request's end in `WebResults`.
///
/// Everything here is for the main thread. Only the transfer runs on a worker; its answer is read early in a frame.
class CCGameHttp : public Object, public WebResults {
 public:
  using Text = const std::string&;
  /// Gets the HTTP status (0 without an answer) and the servers.
  using ServersCallback = Callback<int, std::vector<GameServerInfo>&>;
  /// Gets the HTTP status, whether a newer package exists, and what is known about it.
  using UpdateCallback = Callback<int, bool, const UpdateInfo&>;

  static CCGameHttp* sharedGameHttp();

  // Logins end with `s_isLoginEnd`, registrations with `s_isRegistEnd`, password changes with `s_isModifyPwdEnd`.
  // The "_pelmar" forms talk to the second account platform. These three "_http" forms have no service and fail.
  bool loginGame(Text user, Text password);
  bool loginGame_pelmar(Text user, Text password);
  bool loginGame_http(Text user, Text password);
  bool registGame(Text name, Text password);
  bool registGame_pelmar(Text user, Text password);
  bool registGame_http(Text user, Text password, Text extra);
  bool mobileRegistGame(Text user, Text password, Text smsCode, Text trueName, Text cardNumber);
  bool mobileRegistGamePelmar(Text user, Text password, Text smsCode, Text trueName, Text cardNumber);
  bool modifyAccPwd(Text user, Text oldPassword, Text newPassword);
  bool modifyAccPwd_pelmar(Text user, Text oldPassword, Text newPassword);
  bool modifyAccPwd_http(Text user, Text oldPassword, Text newPassword, Text sessionId);

  bool getTempAccount_http();
  bool getOtherUsername(Text openId);
  bool changeName_pelmar(Text temporaryName, Text user);
  /// Binds a guest account to the platform account; ends like a name change.
  bool bindGame_http(Text name, Text token);
  /// Binds a role on a server to the account, and fetches the account's roles there.
  bool bindGameAcc(Text account, Text password, Text loginName, const GameServerInfo& server);
  bool deleteGameRole(Text user, Text loginName, Text serverId);
  /// Leaves the messenger service.
  bool deleteRole();

  /// Gives the recommended or the full list, or with `useLast` only the server to enter. When that is known already,
  /// it calls back at once.
  bool getGameServers(bool recommend, bool useLast, ServersCallback callback);
  bool loadGameServer_pelmar(Text user);
  bool loadGameServer_http(Text user);
  /// Also false without a maker account.
  bool recordLastLoginServer(const GameServerInfo& server);
  bool recordLastLoginServer_pelmar(const GameServerInfo& server);
  bool recordLastLoginServer_http(const GameServerInfo& server);
  /// Fills `GameUserData::s_bindServerInfo` for one server: with the account's roles, or else that of `s_loginname`,
  /// and with those of more login names.
  bool getServerPlayers(const GameServerInfo& server, std::vector<std::string> loginNames = {});
  /// Asks whether the messenger service is up.
  bool checkServer();
  bool getCreateRoleTime(Text loginName, Text serverId);
  static bool checkLastServerIsIn(const GameServerInfo& server);
  /// Orders roles by level, the highest first.
  static bool playerCmp(const GameBindPlayerInfo& a, const GameBindPlayerInfo& b);

  bool getGameUpdateInfo(UpdateCallback callback);
  bool getCanPayMsg(Text serverId);
  bool getPelmarUseOurPay(Text serverId);

  // Real names. The "Vorn" forms are the maker's own, which count status 0 as success.
  bool CheckAuthentication(Text userName);
  bool CheckAuthenticationVorn(Text userName);
  bool AuthenticationName(Text uid, Text trueName, Text cardNumber);
  bool AuthenticationNameVorn(Text uid, Text trueName, Text cardNumber);
  /// Waits for a busy client.
  void certificationNameCardId(Text trueName, Text cardNumber);
  static void getAuthInfo(UserAuthInfo& info, const Json::Value& data);

  // Phone numbers: binding ends with `s_BindResponse`, the codes for a registration with `s_MobileResponse`.
  bool bindPhoneNum(Text phone, Text code, Text smsId);
  bool getBindPhoneCaptcha(Text phone);
  bool checkBindPhone();
  bool getPhoneCaptcha(Text phone);
  bool getPhoneCaptchaPelmar(Text phone);

  // Statistics; nothing comes back. The "Sns" forms go to the second platform.
  bool sendCreatRoleInfo(Text nickname, Text account, Text serverid, Text ip, Text eq_num, Text ad_id);
  bool sendEquipInfo(Text eq_num, Text ip, Text ad_id);
  bool sendRegistInfoExt(Text account, Text eq_num, Text ip, Text ad_id);
  bool sendCreatRoleInfoSns(Text username, Text role, Text uid, Text serverid, Text ip, Text eq_num, Text ad_id);
  bool sendEquipInfoSns(Text eq_num, Text ip, Text ad_id);
  bool sendRegistInfoSns(Text account, Text eq_num, Text ip, Text ad_id);
  bool sendTaskMsg(Text taskId);
  static std::string testAppAuth(Text key, Text text);

  // Messenger friends.
  bool getKakaoRank();
  bool invitedFriendCheck(Text unused = {});
  bool invitedFriend(Text userId);
  bool sendGift(Text userId);
  bool reciveGift(Text giftId);
  bool messageBlock(bool blocked);
  /// From now on reports the player's rank data every two minutes, beside the other requests.
  bool hanguoRankInfo();

  // The Japanese payment reward.
  bool getReward();
  bool getRewardStatus();
  // The Taiwan edition's Facebook logins; both wait for a busy client. The second only reads the last answer.
  void taiwanFb_http(Text loginId);
  void facebook_http(Text, Text);

  // The forum of battle reports.
  bool getReportData(Text npcid, Text country);
  bool lookupReport(Text reportId);
  bool replyReport(Text tid, Text fid);
  bool getbattleShare(const GameUserData::Record& fields);

  // Share rewards, notices and news.
  bool bindWeiboReward(Text agent);
  /// Node 0 asks for all of them.
  bool shareNode(int nodeId);
  /// Waits for a busy client, so it is always accepted.
  bool getGameActivityNoticeContent(int type);
  bool getTopInfo();
  bool getPelmar_Questionnare(Text uid);

  // Signed transfers, ready to be carried out. Empty `signParams` sign with the fixed key; any others, "null" standing
  // for none, sign with the application key and the time.
  web::Transfer httpGet(Text path, Text user = {}, Text password = {}, Text signParams = {}, bool isFullUrl = false);
  web::Transfer httpPost(Text path, Text body, Text signParams = {}, Text user = {}, Text password = {});
  web::Transfer httpPut(Text path, Text body, Text user, Text password);
  web::Transfer httpGetServers(Text path, Text user, Text password, Text signParams);
  web::Transfer httpGetPlayerData(const GameServerInfo& server, Text loginName);
  web::Transfer httpGetJp(Text query);
  web::Transfer httpGetFB(Text path, Text user, Text password, Text params);
  web::Transfer httpGetFBNeedEmail(Text path, Text user, Text password, Text params);
  web::Transfer httpGet_forTaiWanYHListServer(Text path, Text user, Text password, Text params);
  web::Transfer httpPost_forTaiWanYHChangePwd(Text path, Text body, Text params, Text = {}, Text = {});
  web::Transfer httpPostTaiwanTemp(Text path, Text user, Text password);
  web::Transfer httpGetTaiwanTemp(Text path, Text method, Text gamecode, Text machineid, Text regfrom, Text username,
                                  Text password);
  static std::string getAuthBasic(Text user, Text password);
  static std::string replaceSpace(std::string text);

  static constexpr web::Setting s_IP_Addr{"web.accountHost"};
  static constexpr web::Setting s_update_IP_Addr{"web.updateHost"};
  static constexpr web::Setting s_http_appkey{"web.appKey"};
  static constexpr web::Setting s_other_appKey{"web.otherAppKey"};
  static constexpr web::Setting s_pelmar_appkey{"web.platformKey"};
  static constexpr web::Setting s_Vorn_Other_Login_KeyAuth{"web.loginKey"};
  // These three have no service yet.
  static constexpr char s_http_loginInterface[] = "/login";
  static constexpr char s_http_regInterface[] = "/register";
  static constexpr char s_http_pwdInterface[] = "/password";

  static constexpr char s_http_serverInterface[] = "/listserver";
  static constexpr char s_http_recordServer[] = "/history";
  static constexpr char s_http_versionInterface[] = "/Updol";
  static constexpr char s_http_updateInterface[] = "/Updol/download";
  static constexpr char s_http_tempaccountInterface[] = "/tempaccount";
  static constexpr char s_http_bindInterface[] = "/bind";

  static inline std::string s_http_gameCode;  ///< header lines for every GET and POST, separated by commas
  static inline std::string s_http_tempinfo;  ///< one header line for the next GET or POST only
  static inline bool s_isHttpBusyNow;
  static inline int s_retcode;  ///< the HTTP status of the running request's last transfer

 private:
  using Reader = std::function<void(const web::Answer&)>;
  struct Slot;

  CCGameHttp();

  bool start(web::Service service);
  void startWhenFree(web::Service service);
  /// From a reader: the request goes on with another transfer.
  void followWith(web::Transfer transfer, Reader read);
  bool checkStatus();
  bool startThread(web::Transfer transfer, Reader read);
  void waitHttpBack(const web::Answer& answer);
  void finish();
  void resetDatas();

  bool report(Text path);
  bool askWithoutService(int& code, int failure, bool& endFlag);
  bool askForReward(Text type, int& status, std::string& endText);
  bool askFriendService(std::string& endText, Text path, Text body, Text signParams, Reader read);
  web::Transfer forumGet(Text query);
  web::Transfer loadGameServer(bool recommend);
  void readAllServers(const web::Answer& answer);
  void addRolesOf(std::vector<std::string> loginNames, const GameServerInfo& server);
  web::Transfer getBindPlayers(Text name, Text password, Text serverId);
  static Reader rolesReader(Text serverId);
  web::Transfer loadUpdateInfo(Text path, Text version, Text agent);
  void rankInfo(float);

  std::shared_ptr<Slot> m_slot;
};
