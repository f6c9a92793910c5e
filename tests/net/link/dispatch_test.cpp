/*
 * Follows a message from the receive queue to the code that wants it: handler rows that store it
 * and raise a flag, observers posted by id, deferred entries and objects waiting for an answer.
 * Time moves by hand, through scheduler ticks and a frozen clock, so the tests can say what a
 * single frame or a few seconds bring. RobotLink stands in for the connection where requests or
 * queued answers are needed. The stores, flags and clock values are static and outlive a test.
 */
#include "engine/scheduler.h"
#include "net/cmd_manager.h"
#include "net/command_table.h"
#include "net/deferred_queues.h"
#include "net/handlers/rows.h"
#include "net/my_thread.h"
#include "net/observer_param.h"
#include "net/receive_queue.h"
#include "platform/clock.h"
#include "protocol/keep_alive.h"
#include "protocol/requests/city.h"
#include "state/store/session.h"
#include "support/robot_link.h"

namespace {

using namespace Protocol;
using Lines = std::vector<std::string>;

struct Pair {
  u16 first{}, second{};
};
template <u32 Id>
struct Score : Pair, Answer<Score<Id>, Id> {
  void wire(auto& io) { io(first, second); }
};

// Stands in the place of the store, for rows under ids that the game doesn't use.
struct GlobelValue {
  static inline Score<90001> kept;
  static inline Score<90002> inPlace;
  static inline Score<90003> doubled;
  static inline Score<90004> quiet;
};

KEEP(keep, kept)
IN_PLACE(in_place, inPlace)
KEEP_THEN(keep_then, doubled) { m.second = Answers::isRaised(90003) ? 0 : m.first * 2; }
// The test message holds a single u16, so m.second is 0 here: first goes from 1 to 0 and the
// store's second keeps its 2.
ON_QUIET(quiet, Score<90004>) { GlobelValue::quiet.first = m.second; }
// Also covers 90004, which has a row of its own; that row wins, so no flag 90104 appears.
RANGE(90004, 90006, range) { Handlers::raiseFlag(cmd + 100); }

constexpr u32 kUnhandled = 90100;

TEST(Rows, StoreAndRaiseAsTheirKindSays) {
  using G = GlobelValue;
  struct Case {
    u32 id;
    Pair& store;
    u16 first, second;
    std::map<u32, bool> flags;
  };
  // Each store starts as {1, 2} and the message carries just a 7. Keeping replaces the whole
  // object, so second becomes 0, while reading in place leaves the 2. The 14 shows that the body
  // of KEEP_THEN runs before flag 90003 is raised, since it would write 0 otherwise.
  const Case cases[] = {{90001, G::kept, 7, 0, {{90001, true}}},     {90002, G::inPlace, 7, 2, {{90002, true}}},
                        {90003, G::doubled, 7, 14, {{90003, true}}}, {90004, G::quiet, 0, 2, {}},
                        {90006, G::quiet, 1, 2, {{90106, true}}},    {90007, G::quiet, 1, 2, {}}};
  for (const Case& c : cases) {
    c.store = {1, 2};
    ArrivalFlags::s2c_msg.clear();
    deliver(c.id, u16{7});
    EXPECT_EQ(std::pair(c.store.first, c.store.second), std::pair(c.first, c.second)) << c.id;
    EXPECT_EQ(ArrivalFlags::s2c_msg, c.flags) << c.id;
  }
}

TEST(Dispatch, OneAnswerAFrameAndEachObserverReadsFromTheStart) {
  RobotLink link;
  Object first, second;
  Lines seen;
  const auto readIt = [&](Object* posted) {
    seen.push_back(std::to_string(read<u16>(*static_cast<Dedude::Buffer*>(posted))));
  };
  notifications::observe("__CMD_ID__", {&first, [&](Object* posted) {
                                          auto* param = static_cast<ObserverParamStu*>(posted);
                                          seen.push_back(param->m_strName + std::to_string(param->m_nValue));
                                        }});
  // Two observers read the same buffer. Without a rewind between them the second would get 6
  // instead of 5.
  notifications::observe("90001", {&first, readIt});
  notifications::observe("90001", {&second, readIt});
  notifications::observe("90100", {&first, readIt});
  link.answerLater(90001, u16{5}, u16{6});
  link.answerLater(kUnhandled, u16{8});

  scheduler().tick(0.02);
  EXPECT_EQ(std::exchange(seen, {}), (Lines{"__CMD_ID__90001", "5", "5"}));
  scheduler().tick(0.02);
  // An id without a handler isn't announced under __CMD_ID__, but its own observers still get it.
  EXPECT_EQ(seen, Lines{"8"});
}

TEST(Dispatch, AMessageShorterThanItsIdLeavesNothingToRead) {
  Object observer;
  std::optional<u32> left;
  notifications::observe("7",
                         {&observer, [&](Object* posted) { left = static_cast<Dedude::Buffer*>(posted)->left(); }});
  deliverBytes("");
  // One byte of the four is enough to make id 7; the missing ones count as zero.
  deliverBytes("\x07");
  EXPECT_EQ(left, 0u);
}

TEST(Dispatch, KeepAlivesSetTheServerClockWhichThenRunsOn) {
  static int hour = -1;
  setenv("TZ", "UTC", 1);
  clocks::freeze(90000);
  CCCmdManager::onServerHour = [](int serverHour) { hour = serverHour; };
  ReadBufferBank& bank = MyThread::s_readBuffBank;
  const u32& serverTime = SessionStore::s_keepActive.serverTime;
  bank.update(0);
  EXPECT_EQ(serverTime, 0u);

  deliver(4, u32{80000}, u32{1});
  // 80000 seconds are 22:13:20 in UTC, hence the fixed time zone.
  EXPECT_EQ(hour, 22);
  deliver(4, u32{80010}, u32{2});
  EXPECT_EQ(SessionStore::s_loginTime, 80000);
  // The login time stays with the first keep-alive, the difference follows the latest: 80010 -
  // 90000 = -9990. At 90002.5 this gives 80012.5, cut to 80012.
  EXPECT_EQ(SessionStore::s_serverTimeDeltaT, -9990);
  EXPECT_EQ(SessionStore::s_keepActive.keepActiveExtra, 2u);

  clocks::advance(2.5);
  bank.update(0);
  EXPECT_EQ(serverTime, 80012u);
}

TEST(Dispatch, HubsRegisterOnceWhenReceivingIsPrepared) {
  static int calls = 0;
  ReadBufferBank::addHub([] { ++calls; });
  MyThread::prepareReceiving();
  MyThread::prepareReceiving();
  EXPECT_EQ(calls, 1);
}

TEST(Sending, SaysWhenARequestIsDropped) {
  RobotLink link;
  clocks::freeze(clocks::now());
  EXPECT_TRUE(Packet_C2S_CityLvlUp::of(3).send());
  link.offline();
  clocks::advance(6);  // also one that is still without an answer
  for (u32 building : {3, 4}) EXPECT_FALSE(Packet_C2S_CityLvlUp::of(building).send());
  EXPECT_EQ(link.sentIds(), std::vector<u32>{127});
  EXPECT_EQ(link.sent<Packet_C2S_CityLvlUp>().buildingId, 3u);
}

TEST(DeferredQueues, OfferOneEntryOfEachKindEverySeventhFrame) {
  RobotLink link;
  std::string applied;
  bool screenReady = false;
  const auto entry = [&](char name, bool waits) {
    // While it waits, an entry returns false and stays in its queue; the letter is added at the
    // moment it is taken.
    return [&, name, waits] { return (!waits || screenReady) && (applied += name, true); };
  };
  Handlers::defer(2698, entry('z', false));
  Handlers::defer(3134, entry('x', false));
  Handlers::defer(3115, entry('a', true));
  Handlers::defer(3115, entry('b', false));
  const auto afterFrames = [&](int frames) {
    while (frames--) scheduler().tick(1.0 / 60);
    return applied;
  };
  EXPECT_EQ(afterFrames(6), "");
  EXPECT_EQ(afterFrames(1), "xz");
  EXPECT_EQ(afterFrames(7), "xz");
  screenReady = true;
  // Frame 21 takes a, which had held up b behind it in the same queue. The 13 frames end at 27, so
  // b has to wait for 28.
  EXPECT_EQ(afterFrames(13), "xza");
  EXPECT_EQ(afterFrames(1), "xzab");
}

TEST(CommandTable, NamesIdsAfterTheirCommandNotTheirGroup) {
  const std::pair<u32, std::string> cases[] = {{64, "C_2_S_LOGIN"},
                                               {84, "C_2_S_CHAT_MSG"},
                                               {2122, "S_2_C_ACCOUNT_INFO"},
                                               {2207, "S_2_C_ALLGENERAL_INFO"},
                                               {3367, "S_2_C_WORLD_CITY_TOP"},
                                               {3774, ""}};
  for (const auto& [id, name] : cases) EXPECT_EQ(CCCmdS_2_CProcess::nameOf(id), name);
  EXPECT_EQ(CCCmdS_2_CProcess::cmdName.size(), 1480u);
}

TEST(Answers, AnAnswerEndsOneWaitAndEveryWatcherSeesIt) {
  constexpr u32 kId = 3351;
  Answers& answers = Answers::shared();
  Object first, second, watcher;
  const auto takes = [&](Object& waiter) { return answers.has(&waiter, kId) && (answers.use(&waiter, kId), true); };

  answers.raise(kId);  // stale: it came before anybody asked
  answers.expect(&first, kId);
  answers.expect(&second, kId);
  answers.watch(&watcher, kId);
  EXPECT_FALSE(takes(first));

  // One raise serves the oldest open wait, and the watcher sees it as well, once.
  answers.raise(kId);
  EXPECT_TRUE(takes(first));
  EXPECT_FALSE(takes(second));
  EXPECT_TRUE(takes(watcher));
  EXPECT_FALSE(takes(watcher));

  answers.raise(kId);
  EXPECT_TRUE(takes(watcher));
  EXPECT_FALSE(takes(first));
  EXPECT_TRUE(takes(second));
}

TEST(Answers, ASlowPollKeepsItsAnswerWhenALaterRequestIsServedFirst) {
  constexpr u32 kId = 2922;
  Answers& answers = Answers::shared();
  Object slow, quick, last;
  answers.expect(&slow, kId);
  answers.raise(kId);
  answers.expect(&quick, kId);
  answers.raise(kId);
  // The second answer goes to quick, the first is still kept for slow. Once slow has used it,
  // nothing is left over for last.
  answers.use(&quick, kId);
  answers.expect(&last, kId);

  EXPECT_TRUE(answers.has(&slow, kId));
  answers.use(&slow, kId);
  EXPECT_FALSE(answers.has(&last, kId));
}

TEST(Answers, ANewWaiterAtADeadOnesAddressInheritsNothing) {
  Answers& answers = Answers::shared();
  std::optional<Object> waiter(std::in_place);
  answers.watch(&*waiter, 7);
  answers.raise(7);
  Answers::clear(7);
  // emplace builds the new object in the same storage, so its address equals the old one's and a
  // pointer alone can't tell them apart.
  waiter.emplace();
  EXPECT_FALSE(answers.has(&*waiter, 7));
}

TEST(Reports, TheirAddressGetsItsPortOnce) {
  MyThread::REPORT_IP = "10.0.0.1";
  EXPECT_EQ(MyThread::reportAddress(), "10.0.0.1:5280");
  EXPECT_EQ(MyThread::reportAddress(), "10.0.0.1:5280");
  // Once set, this address goes before REPORT_IP.
  MyThread::REPORT_SEA_IP = "10.0.0.2";
  EXPECT_EQ(MyThread::reportAddress(), "10.0.0.2:5280");
}

}  // namespace
