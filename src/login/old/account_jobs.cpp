// The blocking jobs of the older login screens. Each works on a client of its own, and hands over what others read.

#include "login/old/account_forms.h"
#include "login/old/account_screens.h"
#include "platform/clock.h"
#include "platform/threads.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"

namespace login {
namespace {

UserHttp& clientIn(void* argument) { return *static_cast<UserHttp*>(argument); }

// The first server whose field has this value, else the first of all. The list is not empty.
const ServerData& serverWith(const std::vector<ServerData>& servers, std::string ServerData::*field,
                             const std::string& value) {
  const auto found = std::find_if(servers.begin(), servers.end(), [&](auto& server) { return server.*field == value; });
  return found == servers.end() ? servers[0] : *found;
}

// Stops at the first that fails.
bool fetchRoles(UserHttp& client) {
  for (int i = 0; i < int(client.bindServers.size()); ++i) {
    const ServerData& server = client.bindServers[i];
    if (server.login_name.empty()) continue;
    logDebug("http->getPlayerData %d", i);
    client.getPlayerData(server.address, server.login_name, nullptr);
    logDebug("http->getPlayerData %d end", i);
    if (!client.isOK()) {
      logDebug("!http->isOK()  111111");
      return false;
    }
    logDebug("http->getPlayerData %d end 222222222", i);
  }
  return true;
}

}  // namespace

void olderLogin::runJob(MyThread::Body job, const UserHttp& client, Callback<const UserHttp&> then) {
  client.inBackground(
      [job](UserHttp& own) {
        job(&own);
        return "";
      },
      UserHttp::Done::unowned([then](const UserHttp& done, const std::string&) { then(done); }));
}

}  // namespace login

using namespace login;

void* MyThread::loginThread(void* client) {
  logDebug("loginThread Run End");
  clientIn(client).httpGet();
  logDebug("loginThread Run End");
  return nullptr;
}

void* MyThread::getServerListThread(void* client) {
  clientIn(client).getServerList(clocks::phoneTime());
  logDebug("getServerListThread Run End");
  return nullptr;
}

void* MyThread::getServerAccInfoThread(void* argument) {
  UserHttp& client = clientIn(argument);
  client.getServerList(clocks::phoneTime());
  logDebug("MyThread::getServerAccInfoThread DLogin::vServerData.size()=%d", int(client.bindServers.size()));
  logDebug(fetchRoles(client) ? "http->getPlayerData Success" : "!http->isOK()  222222");
  client.waitGetServerAcc = true;
  return nullptr;
}

void* MyThread::registThread(void* argument) {
  UserHttp& client = clientIn(argument);
  client.httpPost(client.postPath, client.postBody);
  DeviceStore::isRegistSuccess = client.isOK();
  const size_t comma = client.credentials.find(',');
  if (client.isOK() && comma != std::string::npos) {
    client.setBasic(client.credentials.substr(0, comma), client.credentials.substr(comma + 1));
    client.bindToServer(client.serverId, client.userName);
    DeviceStore::isRegistBindSuccess = client.isOK();
    client.getServerList(clocks::phoneTime());
    if (!client.bindServers.empty()) {
      client.bindServers[0].cur_server_id = client.serverId;
      threads::onMain([servers = client.bindServers] { DLogin::vServerData = servers; });
      client.getPlayerData(client.bindServers[0].address, client.bindServers[0].login_name, nullptr);
      DeviceStore::isRegistBindGetServerSuccess = true;
    }
  }
  threads::onMain([] { DeviceStore::isRegistEnd = true; });
  return nullptr;
}

// The client brings the login name and the servers that are known already.
void* MyThread::getMobileServerSingleThread(void* argument) {
  constexpr i64 kNoTimestamp = 1000;
  UserHttp& client = clientIn(argument);
  std::vector<ServerData> servers = client.bindServers;
  bool answered = true;
  if (servers.empty()) {
    servers = client.getMobileServer(client.userName, kNoTimestamp);
    answered = client.isOK();
    for (ServerData& server : servers) server.login_name = client.userName;
  }
  threads::onMain([servers, answered] {
    DLogin::vServerData = servers;
    if (!servers.empty()) {
      DLogin::vServerData[0].cur_server_id = serverWith(servers, &ServerData::server_id, DLogin::curServerId).server_id;
    } else if (answered) {
      openWindow("DUserMsg2");
    }
    DeviceStore::isGetSingleAccInfoEnd = true;
  });
  return nullptr;
}

void* MyThread::getMobileServerThread(void* argument) {
  UserHttp& client = clientIn(argument);
  threads::onMain([servers = client.getMobileServer(client.userName, clocks::phoneTime())] {
    if (!servers.empty()) olderLogin::takeServer(serverWith(servers, &ServerData::address, SERVER_IP));
    DeviceStore::isHasServer = !servers.empty();
    DeviceStore::getServerRes = true;
  });
  return nullptr;
}
