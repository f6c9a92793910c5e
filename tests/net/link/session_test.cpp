/*
 * Runs the real link threads against a server that the test plays itself on a loopback socket:
 * connecting, greeting, login, keep-alives, loss and reconnect. The fixture splits this dialogue
 * into the steps connect, greet and logIn, so a test can stop or break the link between them.
 * Waiting comes in two kinds: soon lets the threads work alone, until also runs frames, and
 * received answers are dispatched in frames. The queues and settings are static, which lets the
 * tests watch what a reconnect keeps and what another account empties.
 */
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>

#include <thread>

#include "config/loading.h"
#include "config/xml_config.h"
#include "engine/scheduler.h"
#include "net/cmd_manager.h"
#include "net/deferred_queues.h"
#include "net/frames.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "net/role_entry.h"
#include "net/socket.h"
#include "net/web/game_http.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/store/device.h"
#include "state/store/session.h"
#include "support/robot_link.h"

namespace {

using namespace Protocol;
using namespace std::literals;

constexpr u32 kLogin = 64, kUpgrade = 127, kUnhandled = 90100;

void nap() { std::this_thread::sleep_for(1ms); }

// Waits without running a frame.
bool soon(const std::function<bool()>& done) {
  // Gives up after 20000 naps, at least 20 seconds. done is asked once more at the end, so it must
  // hold its answer when repeated.
  for (int i = 0; i < 20000 && !done(); ++i) nap();
  return done();
}

// Runs frames, by the real clock.
bool until(const std::function<bool()>& done) {
  return soon([&] {
    threads::runHandedOver();
    scheduler().tick(0.001);
    return done();
  });
}

bool readable(const Socket& socket, int milliseconds = 0) {
  pollfd watched{socket.fd(), POLLIN, 0};
  return poll(&watched, 1, milliseconds) > 0;
}

u32 idOf(const std::string& payload) {
  Dedude::Buffer buffer;
  buffer.copyIn(payload.data(), payload.size());
  return buffer.commandId();
}

// The test plays the server, on loopback, step by step.
class Session : public testing::Test {
 protected:
  void SetUp() override {
    link.offline();
    logs::setDebug(true);
    logs::setSink([this](logs::Level, const std::string& line) {
      const std::lock_guard lock(logLock);
      log += line + "\n";
    });
    settings::set("link.retry_wait", "0.001");
    settings::set("link.keep_alive_wait", "100");
    xml_load_status = kXmlLoaded;

    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    // Port 0 lets the system choose a free one, which getsockname then reads back. Until listen is
    // called, connects to it are refused.
    ASSERT_EQ(bind(listener.fd(), reinterpret_cast<sockaddr*>(&address), size), 0);
    getsockname(listener.fd(), reinterpret_cast<sockaddr*>(&address), &size);
    MyThread::SERVER_IP = "127.0.0.1";
    MyThread::SERVER_PORT = ntohs(address.sin_port);
    MyThread::username = "liu";
  }

  void TearDown() override {
    link.hangUp();
    // The threads have to be gone before the members are destroyed, as the sink uses log and its
    // lock.
    EXPECT_TRUE(soon([] { return threads::alive() == 0; }));
    logs::setSink({});
  }

  void connect() {
    listen(listener.fd(), 4);
    MyThread::startConnect();
    accept();
  }

  // Runs no frame, so what is queued stays queued.
  void accept() {
    ASSERT_TRUE(readable(listener, 20000));
    client = std::make_unique<Socket>(::accept(listener.fd(), nullptr, nullptr));
    // A read that gets nothing for 20 seconds then fails instead of hanging the test.
    const timeval patience{20, 0};
    setsockopt(client->fd(), SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    ASSERT_TRUE(soon([] { return MyThread::isConnectedEnd.load(); }));
  }

  void greet() {
    EXPECT_EQ(client->readExactly(4), "\x02\0\0\0"s);
    client->writeAll("hello");
  }

  void logIn() {
    connect();
    greet();
    EXPECT_EQ(idOf(nextRequest().payload), kLogin);
  }

  frames::ClientMessage nextRequest() {
    EXPECT_TRUE(until([&] { return readable(*client); }));
    lastLength = frames::readLength(*client).value_or(0);
    // On a failed read this yields an empty message, so loops that wait for a certain id also ask
    // HasFailure.
    const auto message = frames::openFromClient(frames::readBody(*client, lastLength).value_or(""));
    EXPECT_TRUE(message);
    return message.value_or(frames::ClientMessage{});
  }

  bool staysSilent() {
    int frames = 0;
    until([&] { return ++frames > 50; });
    return !readable(*client);
  }

  static bool linkEnds() {
    return soon([] { return !MyThread::isSocketOk && MyThread::isReadThreadEnd && MyThread::isSendThreadEnd; });
  }

  bool logged(const std::string& part) {
    const std::lock_guard lock(logLock);
    return log.find(part) != log.npos;
  }

  // Loses the link with one request unsent, one answer undispatched, one event deferred and draws going on.
  void loseLinkWithFullQueues() {
    GlobelValue::s_isAutoRider = true;
    connect();
    greet();
    // Waits until the greeting's answer has been read, so the bytes written next can't be taken
    // for a part of it.
    ASSERT_TRUE(soon([&] { return logged("recv4="); }));
    Packet_C2S_CityLvlUp::of(9).send();
    client->writeAll(frames::fromServer(answerBytes(kUnhandled)));
    // Returns 0 whenever it is offered, so it is not taken and stays in the queue.
    MyThread::s_ProcessFix.push(3115, [] { return 0; });
    client.reset();
    ASSERT_TRUE(linkEnds());
    ASSERT_EQ(MyThread::s_readBuffBank.size(), 1u);
  }

  RobotLink link;
  Socket listener;
  std::unique_ptr<Socket> client;
  u32 lastLength = 0;
  std::mutex logLock;
  std::string log;
};

TEST_F(Session, GreetingLoginAnswersKeepAliveLossAndReconnect) {
  MyThread::SERVER_IP = "localhost";
  connect();
  EXPECT_TRUE(MyThread::isConnected && MyThread::isSocketOk);
  Packet_C2S_CityLvlUp::of(5).send();
  EXPECT_EQ(client->readExactly(4), "\x02\0\0\0"s);
  EXPECT_TRUE(staysSilent());
  EXPECT_EQ(MyThread::SERVER_IP, "127.0.0.1");

  client->writeAll("hello");
  const auto login = nextRequest();
  EXPECT_EQ(std::tuple(login.sequence, idOf(login.payload), login.payload.size(), lastLength),
            std::tuple(2u, kLogin, 179u, 212u));
  // Bytes 143 to 174 hold the MD5 signature: 4 + 8 + 62 + 3 + 61 + 5 bytes stand before it, as the
  // LoginRequest test spells out. It stays out of even the debug log.
  EXPECT_FALSE(logged(login.payload.substr(143, 32)));
  EXPECT_EQ(nextRequest().payload, "\x7f\0\0\0\x05\0\0\0"s);

  // Byte by byte, so the link has to put the frame together from many short reads.
  for (const char byte : frames::fromServer(answerBytes(4, u32{777}, u32{0}))) {
    client->writeAll({&byte, 1});
    nap();
  }
  EXPECT_TRUE(until([] { return SessionStore::s_loginTime == 777; }));

  client.reset();
  ASSERT_TRUE(linkEnds());
  EXPECT_FALSE(Packet_C2S_CityLvlUp::of(6).send());

  connect();
  greet();
  // The count runs on across the reconnect and does not start at 2 again.
  EXPECT_EQ(nextRequest().sequence, 4u);
  settings::set("link.keep_alive_wait", "0.02");
  Packet_C2S_CityLvlUp::of(7).send();
  while (!HasFailure() && idOf(nextRequest().payload) != kUpgrade) {
  }
  EXPECT_EQ(nextRequest().payload, "\0\0\0\0"s);
  EXPECT_EQ(lastLength, 36u);
}

TEST_F(Session, TheAccountStaysOutOfTheReleaseLog) {
  logs::setDebug(false);
  MyThread::username = "liubei161";
  logIn();
  EXPECT_TRUE(logged("Server Ip Addr:"));
  EXPECT_FALSE(logged("liubei161"));
}

TEST_F(Session, QueuesSurviveAReconnectAndTheLoginGoesFirst) {
  loseLinkWithFullQueues();
  logIn();
  EXPECT_TRUE(staysSilent()) << "the server knows no role yet that could give the order";
  // Asking for the role's data opens the way; the request left from the lost link follows behind
  // it.
  Packet_C2S_LoadCharInfo().send();
  EXPECT_EQ(idOf(nextRequest().payload), Packet_C2S_LoadCharInfo::kId);
  EXPECT_EQ(idOf(nextRequest().payload), kUpgrade);
  EXPECT_TRUE(staysSilent());
  EXPECT_TRUE(logged("GET  id=90100"));
  EXPECT_EQ(MyThread::s_ProcessFix.waiting(3115), 1u);
  EXPECT_TRUE(GlobelValue::s_isAutoRider);
}

TEST_F(Session, AnotherRoleOfTheAccountGivesNoneOfTheLastOnesOrders) {
  roleEnters(1);
  loseLinkWithFullQueues();
  logIn();
  // Role 2 enters instead of role 1, so the upgrade that role 1 left behind is dropped.
  roleEnters(2);
  Packet_C2S_LoadCharInfo().send();
  EXPECT_EQ(idOf(nextRequest().payload), Packet_C2S_LoadCharInfo::kId);
  EXPECT_TRUE(staysSilent());
}

// The link breaks again while the answers of the login still wait for their turn.
TEST_F(Session, HowALoginEndsOnlyItsOwnLinkCanTell) {
  connect();
  greet();
  ASSERT_TRUE(soon([&] { return logged("recv4="); }));
  for (u32 id : {Packet_S2C_LoginResult::kId, kUnhandled, Packet_S2C_CharLoadEnd::kId})
    client->writeAll(frames::fromServer(answerBytes(id)));
  client.reset();
  ASSERT_TRUE(linkEnds());
  // Three answers of the old link wait, and connect runs no frame. The drop to 1 therefore comes
  // from the new connect, which throws out the two that tell how a login ended.
  ASSERT_EQ(MyThread::s_readBuffBank.size(), 3u);
  connect();
  EXPECT_EQ(MyThread::s_readBuffBank.size(), 1u);
}

TEST_F(Session, QueuesAreEmptiedForAnotherAccountOrServer) {
  roleEnters();
  for (std::string* changed : {&MyThread::username, &MyThread::SERVER_ID}) {
    loseLinkWithFullQueues();
    *changed = "other";
    logIn();
    EXPECT_TRUE(staysSilent());
    EXPECT_FALSE(logged("id=90100"));
    roleEnters();
    EXPECT_EQ(MyThread::s_ProcessFix.waiting(3115), 0u);
    EXPECT_FALSE(GlobelValue::s_isAutoRider);
    link.hangUp();
    const std::lock_guard lock(logLock);
    // Otherwise the old recv4= line would end the next round's wait at once.
    log.clear();
  }
}

TEST_F(Session, OneLoginWhicheverComesLastOfGreetingAndTables) {
  xml_load_status = kXmlNotLoaded;
  connect();
  ASSERT_TRUE(until([] { return CCGameXmlConfig::loadSteps == 100 && threads::alive() == 2; }));
  greet();
  EXPECT_EQ(idOf(nextRequest().payload), kLogin);
  MyThread::startRequestThread();
  EXPECT_TRUE(staysSilent());
  link.hangUp();

  xml_load_status = kXmlLoaded;
  connect();
  xml_load_status = kXmlNotLoaded;
  greet();
  EXPECT_TRUE(staysSilent());
  xml_load_status = kXmlLoaded;
  MyThread::startRequestThread();
  EXPECT_EQ(idOf(nextRequest().payload), kLogin);
}

TEST_F(Session, AGatewayPutsTheClientThroughOrRefuses) {
  MyThread::isWalled = true;
  MyThread::SERVER_IP_STR = "abc";
  settings::set("link.keep_alive_wait", "0.001");  // none may get into the gateway's dialogue
  // The 9 is the length of abc: and a port of five digits, which the chosen port must have.
  const std::string request = "\x02\0\x13\0\0\0\x11\0\0\0\x09\0abc:"s + std::to_string(MyThread::SERVER_PORT);
  // The length counts its own four bytes: 5 leaves one byte of answer, 4 leaves none, and the last
  // is far too large. The 7 further down covers 06 and zz.
  for (const std::string& refusal : {"\x05\0\0\0\x07"s, "\x04\0\0\0"s, "\xff\xff\xff\xff"s}) {
    connect();
    EXPECT_EQ(client->readExactly(request.size()), request);
    client->writeAll(refusal);
    EXPECT_TRUE(linkEnds());
  }
  EXPECT_TRUE(logged("walled failed"));

  connect();
  EXPECT_EQ(client->readExactly(request.size()), request);
  EXPECT_TRUE(staysSilent());
  client->writeAll("\x07\0\0\0\x06zz"s);
  greet();
  while (!HasFailure() && idOf(nextRequest().payload) != kLogin) {
  }
}

TEST_F(Session, AFrameThatLiesOrBreaksOffEndsTheLink) {
  for (const std::string& length : {"\0\0\0\0"s, "\x04\0\0\0"s, "\xff\xff\xff\xff"s}) {
    logIn();
    client->writeAll(length);
    EXPECT_TRUE(linkEnds());
  }
  // Two bytes of a length, then a length of 0x700000 with three bytes behind it before the peer
  // closes.
  for (const std::string& start : {"\x14\0"s, "\0\0\x70\0abc"s}) {
    logIn();
    client->writeAll(start);
    client.reset();
    EXPECT_TRUE(linkEnds());
  }
  connect();
  client.reset();
  EXPECT_TRUE(linkEnds());
  EXPECT_EQ(MyThread::s_readBuffBank.size(), 0u);
}

TEST_F(Session, BytesThatDoNotDecryptLeaveTheLinkUp) {
  logIn();
  // The lengths are right and just the contents are junk, so the reader stays in step and finds
  // the good frame behind them.
  for (const size_t size : {1, 16, 33, 4096}) client->writeAll(frames::withLength(std::string(size, 'x')));
  client->writeAll(frames::fromServer(answerBytes(4, u32{777}, u32{0})));
  EXPECT_TRUE(until([] { return SessionStore::s_loginTime == 777; }));
  EXPECT_TRUE(logged("does not decrypt"));
  EXPECT_TRUE(MyThread::isSocketOk);
}

TEST_F(Session, APeerThatStallsHoldsUpNeitherSendingNorDisconnecting) {
  logs::setDebug(false);
  logIn();
  // 40 MiB that nobody reads fill the socket buffers, so the sending thread gets stuck while
  // addSendCmd still has to accept more.
  for (int i = 0; i < 40; ++i) {
    auto big = std::make_unique<Dedude::Buffer>();
    write(*big, kUpgrade, skip<u8>(1 << 20));
    EXPECT_TRUE(CCCmdManager::addSendCmd(std::move(big)));
    nap();
  }
  MyThread::disConnectSocket();
  EXPECT_TRUE(linkEnds());
  EXPECT_FALSE(CCCmdManager::sendCmdArray.empty());
}

TEST_F(Session, AClosedPortIsTriedFiveTimes) {
  // The system hands out the lowest free descriptor, so getting the same number at the end shows
  // that the five attempts closed theirs.
  const int firstFreeDescriptor = Socket().fd();
  MyThread::startConnect();
  ASSERT_TRUE(soon([] { return MyThread::isConnectedEnd.load(); }));
  EXPECT_FALSE(MyThread::isConnected || MyThread::isSocketOk);
  EXPECT_EQ(MyThread::connectTimes, 5);
  EXPECT_EQ(Socket().fd(), firstFreeDescriptor);

  logIn();
  EXPECT_EQ(MyThread::connectTimes, 0);
}

TEST_F(Session, AConnectWaitsForTheOldThreads) {
  logIn();
  MyThread::startConnect();
  EXPECT_TRUE(staysSilent());
  EXPECT_FALSE(MyThread::isConnectedEnd || readable(listener));
  client.reset();
  accept();
  EXPECT_TRUE(MyThread::isConnected);
}

TEST_F(Session, AConnectKeepsTheChoiceThatItWasStartedWith) {
  listen(listener.fd(), 4);
  MyThread::startConnect();
  // Cleared while the connect is under way, which therefore has to work on its own copy.
  MyThread::SERVER_IP.clear();
  accept();
}

TEST_F(Session, ADisconnectRightBehindAConnectLeavesNoLink) {
  listen(listener.fd(), 64);
  for (int round = 0; round < 40; ++round) {
    MyThread::startConnect();
    // Grows from 0 to 39 * 39 = 1521 microseconds, so the disconnect meets the connect at
    // different stages.
    std::this_thread::sleep_for(round * round * 1us);
    MyThread::disConnectSocket();
    ASSERT_TRUE(soon([] { return threads::alive() == 0; }));
    ASSERT_FALSE(MyThread::isSocketOk);
  }
}

TEST_F(Session, AnswersWaitWhileTheTablesAreBeingFilled) {
  xml_load_status = kXmlNotLoaded;
  MyThread::isLoadingTables = true;
  connect();
  greet();
  auto early = std::make_unique<Dedude::Buffer>();
  write(*early, kUnhandled);
  MyThread::s_readBuffBank.addBuffer(std::move(early));
  EXPECT_TRUE(staysSilent());
  EXPECT_EQ(MyThread::s_readBuffBank.size(), 1u);
  xml_load_status = kXmlLoaded;
  EXPECT_TRUE(until([&] { return logged("GET  id=90100"); }));
}

TEST_F(Session, TheOlderReloginReconnectsWithoutHoldingTheMainThread) {
  logIn();
  settings::set("link.reconnect_wait", "0.01");
  // Still true from the first link; accept would otherwise not wait for the new one.
  MyThread::isConnectedEnd = false;
  MyThread::reInit();
  EXPECT_EQ(client->readSome(1), "");
  staysSilent();
  EXPECT_FALSE(readable(listener));

  // The reconnect holds off until this flag says that the server and user data are there.
  MyThread::isGetServerInfoAndUserInfo = true;
  ASSERT_TRUE(until([&] { return readable(listener); }));
  accept();
  greet();
  EXPECT_EQ(idOf(nextRequest().payload), kLogin);
}

TEST(LoginRequest, IsSignedAndHasItsBytes) {
  RobotLink link;
  settings::set("link.signing_constant", "salt");
  CCGameHttp::s_checkAuthenticationSuc = true;
  CCCmdManager::login(std::string(70, 'n'));
  const std::string name(60, 'n');
  // Of the 70 letters 60 are sent, hence the length 3c. The signed text repeats the fields as
  // decimals: 1234 is d2 04, 98 is the character code of b, and the constant stands last.
  EXPECT_EQ(link.sentBytes().at(0), "\x40\0\0\0"s + std::string(8, 0) + "\x3c\0"s + name + "\x01\0"s + "1" +
                                        std::string(29 + 32, 0) + "\xd2\x04\0\0b"s +
                                        Cipher::getMD5String("0" + name + "1123498salt") + "\x57\x04\0\0"s);
}

TEST(LoginRequest, SaysWhetherTheRulesForMinorsApply) {
  struct Case {
    int restricted, age;
    bool checked;
    const char* channel;
    char flag;
  };
  // An unchecked player gets a even at 30, a checked one when restricted and under 18; on channel
  // 360tg an unchecked ten-year-old gets b.
  const Case cases[] = {{0, 10, true, "", 'b'},
                        {1, 17, true, "", 'a'},
                        {1, 18, true, "", 'b'},
                        {0, 30, false, "", 'a'},
                        {1, 10, false, "360tg", 'b'}};
  RobotLink link;
  for (const Case& c : cases) {
    CCGameHttp::m_authInfo.xzflag = c.restricted;
    CCGameHttp::m_authInfo.age = c.age;
    CCGameHttp::s_checkAuthenticationSuc = c.checked;
    DeviceStore::current_chanel_flag = c.channel;
    CCCmdManager::login("liu");
    EXPECT_EQ(link.sent<Packet_C2S_Login>().authFlag, c.flag) << c.age;
  }
  // The last case set false and 1, so login itself has written these two values.
  EXPECT_TRUE(CCGameHttp::s_checkAuthenticationSuc);
  EXPECT_EQ(CCGameHttp::m_authInfo.xzflag, 0);
}

}  // namespace
