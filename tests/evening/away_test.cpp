// The phone is put away and taken out again. The game stands still meanwhile, but its link goes on taking what the
// server says.

#include <thread>

#include "engine/audio.h"
#include "engine/texture.h"
#include "evening.h"
#include "host/server/sample.h"
#include "net/receive_queue.h"
#include "net/web/results.h"
#include "platform/clock.h"
#include "protocol/chat.h"
#include "protocol/keep_alive.h"
#include "protocol/levy.h"
#include "protocol/requests/city.h"
#include "state/chat_lines.h"
#include "state/cooldowns.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"

namespace {

constexpr double kMinute = 60, kHour = 3600;

// As the read thread does it.
void arrives(const std::string& answer) {
  auto buffer = std::make_unique<Dedude::Buffer>();
  buffer->copyIn(answer.data(), answer.size());
  MyThread::s_readBuffBank.addBuffer(std::move(buffer));
}

void saidIn(u8 channel, const std::string& text) {
  arrives(answerBytes(Protocol::Packet_S2C_ChatMsg::kId, chat::makeLine(channel, chat::kPlainText, text)));
}

// Every ten seconds the server gives its time, and every second somebody says something in each `busy` channel and a
// notice comes.
void putAway(Robot& r, double seconds, const std::vector<u8>& busy = {}) {
  r.sentBytes();  // the server takes what was ordered last
  textures::dropUnused();
  director().pause();
  audio::pause();
  for (int second = 1; second <= seconds; ++second) {
    clocks::advance(1);
    for (const u8 channel : busy) saidIn(channel, "line " + std::to_string(second));
    if (!busy.empty()) arrives(answerBytes(Protocol::Packet_S2C_BroadMsg::kId, Protocol::Packet_S2C_BroadMsg()));
    if (second % 10 == 0) arrives(answerBytes(Protocol::Packet_S2C_KeepActive::kId, u32(clocks::now()), u32{0}));
  }
  director().resume();
  audio::resume();
}

TEST(Away, ClocksAndMusicGoOn) {
  Robot r;
  r.enterCity();
  setCooldown(Slot::Levy, 4 * kHour);
  putAway(r, 3 * kHour);
  r.frame().frame();
  EXPECT_NEAR(cooldownLeft(Slot::Levy), kHour, 1);
  EXPECT_NEAR(now(Clock::Server), clocks::now(), 1);
  EXPECT_NEAR(now(Clock::KeepAlive), clocks::now(), 1);
  EXPECT_FALSE(audio::paused());
}

TEST(Away, AWaitThatBeganAsHeLeftIsOverAndNotBoughtOff) {
  constexpr int kLevyQuestion = 1;
  Robot r;
  r.enterCity().open("CCCollectionDialog").answered();
  setDontAskAgain(kLevyQuestion);
  r.tap("zs");  // the server's wait is ten minutes
  putAway(r, 11 * kMinute);
  r.run(2).forgetSent();
  EXPECT_EQ(cooldownLeft(Slot::Levy), 0);
  r.tap("zs").answered();
  EXPECT_EQ(r.timesSent<Protocol::Packet_C2S_DeleteCDTime>(), 0);
}

// The link may have died at night, so that the last time that the server gave is hours old.
TEST(Away, AMinorMayPlayInTheMorning) {
  Robot r;
  WebResults::m_authInfo.xzflag = 1;
  WebResults::m_authInfo.age = 15;
  r.enterCity();
  clocks::freeze(Robot::kStartTime + 9 * kHour + 50 * kMinute);  // 21:50
  putAway(r, kHour);
  clocks::advance(10 * kHour);
  r.run(5);
  EXPECT_FALSE(r.sees("comfirm")) << r.describe();
}

TEST(Away, HisFirstTapIsAnsweredAtOnce) {
  Robot r;
  r.enterCity();
  putAway(r, kHour, {chat::kAll, chat::kCountry, chat::kGuild, chat::kArea, chat::kPrivate});
  GlobelValue::collectionInfo.perDayCollectionTotalNum = 0;
  r.open("CCCollectionDialog");
  EXPECT_TRUE(r.until([] { return GlobelValue::collectionInfo.perDayCollectionTotalNum != 0; }, 1));
}

TEST(Away, AChannelThatIsSwitchedOffPushesNoLineOut) {
  Robot r;
  r.enterCity();
  GlobelValue::disabledChatTypes = {chat::kAll};
  saidIn(chat::kPrivate, "are you there?");
  putAway(r, kMinute, {chat::kAll});
  r.run(2);
  EXPECT_EQ(GlobelValue::chatMsgs.back().content.text, "are you there?");
}

TEST(Away, HeIsSoonBackWhenTheLinkHasDiedMeanwhile) {
  PracticeServer server{paths::build()};
  server.order("veterans");
  Evening e(server);
  ASSERT_TRUE(e.reaches(Stage::City));
  putAway(e.r.run(1), 3 * kHour, {chat::kAll});
  server.order("cut");
  std::this_thread::sleep_for(std::chrono::milliseconds(300));  // the link's threads notice
  ASSERT_TRUE(e.r.untilSees("notice.socket.error", 5));
  const i64 from = clocks::now();
  const size_t before = e.player.told.size();
  ASSERT_TRUE(e.reaches(Stage::City));
  EXPECT_LT(clocks::now() - from, 15);
  EXPECT_EQ(e.player.told.size() - before, 1u) << "he was told again that the link is lost";
}

}  // namespace
