#pragma once

#include "engine/object.h"
#include "net/web/transfer.h"

// A game server as the older account service lists it: once for each login name that the account has there.
struct ServerData {
  std::string server_id, server_name, login_name, address, port, game, server_type, is_walled, version, md5;
  std::string cur_server_id;  // in the first record of a list only: the server that counts as the current one
};

// The list that the older login screens show. Main thread only. Part of `DLogin`.
struct OlderServerList {
  static inline std::vector<ServerData> vServerData;
};

// The older client of the account, pay and feedback services. Every request blocks until it has ended.
// Make it on the main thread, where it notes the channel and the player; then one thread at a time may use it.
class UserHttp {
 public:
  using Text = const std::string&;
  enum Status { kRunning = -1, kFailed = 0, kNameTaken = 1, kWrongCredentials = 2, kOk = 1000, kNoErrorCode = 1001 };

  struct PlayerData {
    std::string address, login_name, acc_name, country_id, level;
  };

  UserHttp();
  explicit UserHttp(long);  // the first client made so also empties the caches

  // Runs `job` with a copy of this client on a worker. `then` gets the copy and the job's result on the main thread.
  using Job = std::function<std::string(UserHttp&)>;
  using Done = Callback<const UserHttp&, Text>;
  void inBackground(Job job, Done then) const;

  // These give the answer's body and set `status`.
  std::string httpGet(Text path = {});  // by default `requestPath`
  std::string httpPost(Text path, Text body);
  std::string httpPut(Text path, Text body);
  void setBasic(Text user, Text password);
  bool isOK() const { return status == kOk; }

  // Fills `bindServers`, and hands the list over to `vServerData`.
  void getServerList(i64 timestamp);
  std::vector<ServerData> getMobileServer(Text loginName, i64 timestamp);
  void getPlayerData(Text address, Text loginName, PlayerData* out);
  void bindToServer(Text server, Text loginName);    // for the account of `setBasic`
  static void binding(Text server, Text loginName);  // for the account that the phone has stored
  std::string sendBug(int group, Text server, Text roleName, Text title, Text content);

  // Whether the order was accepted.
  bool payMobile(Text server, Text user, Text loginName, Text amount, int cardType, Text cardNumber, Text cardPassword);
  std::string payMoneyList(Text payType, Text cardType);
  std::string getVornId(Text sid, Text server);  // empty on failure

  // What follows `key` (with its quotes and colon) up to the next "," or "}", without blanks and quotes.
  static std::string getJson(Text text, Text key);
  static void forgetPlayers();

  std::string baseUrl, authHeader;
  std::string requestPath, postPath, postBody;  // prepared for a job
  std::string credentials;                      // "name,password" of the account being registered
  std::vector<ServerData> bindServers;
  int status = kFailed;
  bool waitGetServerAcc = false;  // the job that fetches the roles has ended

  // As they were when the client was made.
  std::string agent, serverFlag, serverId, userName;

 private:
  using Pair = std::pair<std::string, std::string>;

  std::string perform(web::Verb verb, Text path, Text body);
  void receiveData(const web::Reply& reply);
  std::string postToPayService(const char* endpoint, Text body);

  // Answers are kept for the life of the process.
  static std::map<Pair, PlayerData>& vPlayerData;  // by address and login name
  static std::map<Pair, std::string>& vVornData;   // by server and sid
  static std::map<Pair, std::string>& vMoneyList;  // by pay type and card type
};

namespace web {

using Fields = std::initializer_list<std::pair<const char*, std::string>>;
// "name=value&name=value", the values escaped.
std::string formOf(Fields fields);

}  // namespace web
