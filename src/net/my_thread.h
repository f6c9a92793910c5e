#pragma once

#include <condition_variable>

#include "platform/types.h"
#include "state/report_hosts.h"

class CCCmdS_2_CProcessFix;
class ReadBufferBank;

// The connection to the game server, and the start of the jobs that block. There is no automatic reconnect: when the
// link fails `isSocketOk` turns false, and the scene offers a new login.
//
// To connect: fill in the server and the account, `startConnect`, poll `isConnectedEnd`, read `isConnected`.
// The login request follows by itself once the tables are loaded.
class MyThread : public ReportHosts {
 public:
  MyThread() = delete;
  using Body = void* (*)(void*);

  // The chosen server and account: written on the main thread before a connect, which takes a copy.
  static std::string SERVER_IP;  // a host name becomes its dotted address once it is looked up
  static int SERVER_PORT;
  static std::string SERVER_ID;
  static std::string SERVER_NAME;
  static std::string username;
  static bool isWalled;  // the connection goes through a gateway

  static inline std::atomic<int> sockfd = -1;
  static inline std::atomic<bool> isSocketOk = false;  // the link is up: requests are accepted
  static inline std::atomic<bool> threadRun = true;
  static inline std::atomic<bool> isReadThreadEnd = true;
  static inline std::atomic<bool> isSendThreadEnd = true;
  static inline std::atomic<bool> isConnected = false;                 // the last connect reached the server
  static inline std::atomic<bool> isConnectedEnd = false;              // the last connect is over, either way
  static inline std::atomic<bool> isGetServerInfoAndUserInfo = false;  // the older login screens have chosen
  static inline std::atomic<int> connectTimes = 0;                     // failed attempts since the last success

  static std::mutex& mutex;  // guards the send list
  static std::condition_variable& cond;
  static ReadBufferBank& s_readBuffBank;
  static CCCmdS_2_CProcessFix& s_ProcessFix;

  // Takes address and port from the settings; once, when the application starts.
  static void useDefaultServer();
  // Runs a job on a detached thread. When there is none to be had, the job never runs and sets none of its flags.
  static void startThread(Body fn, void* arg = nullptr);
  // The same for a closure, which can carry copies of what it needs and hand its result over with threads::onMain.
  static bool startJob(std::function<void()> job);

  // Connects on a worker, to the server and as the account that are chosen now. Main thread.
  static void startConnect();
  // The connect's job: waits for the threads of the last connection to end, then tries five times. Without an order
  // from `startConnect` it reads the choice itself, which nobody may change meanwhile.
  static void* initSocket(void* order);
  // `startConnect` for the older login screens, begun once `isGetServerInfoAndUserInfo` is set. Returns at once.
  static void initSocket();
  static void disConnectSocket();
  // Disconnects; a second later clears the client state and connects again. Returns at once.
  static void reInit();
  // Clears what the client knows about the last login.
  static void reSetData();
  // Lets answers be dispatched from now on; every connect sees to it. Main thread.
  static void prepareReceiving();
  // The sequence number of the next frame.
  static u32 getCount();

  // Loads the start-up tables, unless that is under way, and then lets the login request go.
  static void startRequestThread();
  static void* LoadXmlThread(void*);
  static inline std::atomic<bool> isLoadingTables = false;  // that job runs

  // Battle reports. The jobs are defined beside the replay scenes.
  static std::string REPORT_IP;
  static std::mutex& s_mutexBattle;                     // personal and group reports are fetched one at a time
  static inline std::atomic<bool> Downloading = false;  // like the next two, true once the job has ended
  static inline std::atomic<bool> GroupBattleDownLoding = false;
  static inline std::atomic<bool> ChallengeDownLoading = false;
  static inline std::atomic<bool> GroupBattleDownSuc = false;
  static inline bool isInGroupBattle = false;
  // Completes REPORT_SEA_IP, from REPORT_IP if it is empty, and gives it.
  static std::string reportAddress();
  static void* DownLoadThread(void*);
  static void* DownLoadGroupBattle(void*);
  static void* DownLoadGroupBattleNew(void*);
  static void* DownLoadChallengeBattle(void*);

  // The jobs of the older login screens, defined beside them. The argument is their UserHttp.
  static void* loginThread(void* client);
  static void* registThread(void* client);
  static void* getServerListThread(void* client);
  static void* getServerAccInfoThread(void* client);
  static void* getMobileServerThread(void* client);
  static void* getMobileServerSingleThread(void* client);
};
