/*
 * Checks when a player is locked out: at night, after the daily allowance, or until a real name is
 * given. The tests feed in server packets and web answers, then look for the dialog that results.
 * The verdict rests on static fields of CCGameHttp and GameUserData, so a test sets the ones it
 * depends on before it sends the packet.
 */
#include "login/play_time.h"

#include "login/form_rows.h"
#include "platform/clock.h"
#include "protocol/requests/account.h"
#include "services.h"

using namespace login;

namespace {

struct PlayTime : LoginWorld {
  PlayTime() { r.online(); }

  // Takes the dialog away as it reports it, so each call tells of the time since the last one. The
  // pointer is only compared with null after the removal.
  bool blocked() {
    auto* dialog = r.frame().find<GameTimeLimitDialog>();
    if (dialog) dialog->removeFromParent();
    return dialog;
  }
  // The login name goes first because the time is stored under it. The seconds are the role's
  // running total, not an addition.
  void played(const char* loginName, u32 seconds) {
    GameUserData::s_loginname = loginName;
    r.answer<Protocol::Packet_S2C_AvoidSystemTip>(u8{0}, seconds);
  }
};

TEST_F(PlayTime, MinorsMayNotPlayAtNight) {
  struct Case {
    int xzflag, age;
    bool checked;
    int hour;
    bool blocked;
  };
  // For a checked minor the night runs from 22 to before 8: 21 and 8 are free, 22 and 7 are not.
  // Age 18 or xzflag 0 lifts the rule, and an account that was not checked is blocked as well.
  for (const Case& c : {Case{1, 17, true, 21, false}, Case{1, 17, true, 22, true}, Case{1, 17, true, 7, true},
                        Case{1, 17, true, 8, false}, Case{1, 18, true, 23, false}, Case{0, 9, true, 23, false},
                        Case{0, 0, false, 23, true}}) {
    CCGameHttp::m_authInfo = {.xzflag = c.xzflag, .age = c.age};
    CCGameHttp::s_checkAuthenticationSuc = c.checked;
    // The start time counts as noon, so hour 21 lies nine hours after it and hour 7 five hours
    // before.
    const u32 serverTime = Robot::kStartTime + (c.hour - 12) * 3600;
    r.answer(4, serverTime, serverTime);
    EXPECT_EQ(blocked(), c.blocked) << c.age << " at " << c.hour;
  }
}

// One phone, two accounts, and the service doesn't answer for the second.
TEST_F(PlayTime, AnAccountIsNotTakenForTheLastOne) {
  const auto check = [&](const char* account, const WebServer::Response& answer) {
    web.answer("checkusername", answer);
    loginManager().checkAuthenticationStatus(account);
    EXPECT_TRUE(r.until([] { return CCGameHttp::s_checkAuthenticationResponse; }));
    r.run(0.2);
  };
  check("child", {R"({"status": 1, "data": {"xzflag": 1, "age": 12, "isendtime": 1, "tips1": "明日再来"}})"});
  EXPECT_TRUE(r.sees("明日再来") && blocked());
  check("father", {.status = 503});
  EXPECT_FALSE(r.sees("明日再来")) << "OK would end the game";
  // The father's age of 40 must not carry over to the child: the failed answer leaves the age at
  // 0.
  check("father", {R"({"status": 1, "data": {"xzflag": 0, "age": 40}})"});
  check("child", {.status = 503});
  EXPECT_EQ(CCGameHttp::m_authInfo.age, 0);
}

TEST_F(PlayTime, TheAllowanceHoldsForAllRolesOfADay) {
  GameUserData::s_serverInfo = ServerRow{"12", "twelve"}.at(1);
  JavaTools::jniSetStrValue("LastLoginTime", std::to_string(Robot::kStartTime / 86400));
  JavaTools::jniSetStrValue("", "[broken");
  played("a", 5000);
  // From noon this reaches 23:59:59, still the first day. The next second drops the times of "a"
  // and "c", and the new day keeps only the latest total for each role, under server id plus login
  // name.
  clocks::advance(12 * 3600 - 1);
  played("c", 300);
  clocks::advance(1);  // midnight, and a new day
  played("b", 3000);
  played("a", 2000);
  // With 3000 from "b" this makes 5399 seconds, one short of the 90 minutes that all roles share.
  played("a", 2399);
  EXPECT_FALSE(blocked());
  EXPECT_EQ(JavaTools::jniGetStrValue(""), R"({"12a":"2399","12b":"3000"})");

  // On a holiday the limit is three hours, 10800 seconds. With 3000 from "b", 7799 still passes
  // and 7800 blocks.
  CCGameHttp::m_authInfo.isholiday = 1;
  played("a", 2400);
  played("a", 3 * 3600 - 3001);
  EXPECT_FALSE(blocked() || GameTimeLimit::isTimeLimit);
  played("a", 3 * 3600 - 3000);
  // The exchange clears the flag, so that the check after the holiday can only be met by a new
  // block.
  EXPECT_TRUE(blocked() && std::exchange(GameTimeLimit::isTimeLimit, false));

  r.forgetSent();
  CCGameHttp::m_authInfo.isholiday = 0;
  // Without the holiday 2400 and 3000 reach 5400, which is enough to block and to log out once.
  played("a", 2400);
  EXPECT_TRUE(GameTimeLimit::isTimeLimit);
  EXPECT_EQ(r.timesSent<Protocol::Packet_C2S_LOGOUT>(), 1);
  GameTimeLimitDialog::addToScene(GameTimeLimit::kPayUnder8);
  EXPECT_EQ(r.frame().all<GameTimeLimitDialog>().size(), 1u);
  EXPECT_TRUE(r.sees("90分钟"));
  r.tap("comfirm");
  EXPECT_TRUE(director().ended());
}

TEST_F(PlayTime, AnAccountWithoutARealNameMustGiveOne) {
  web.answer("checkusername", {R"({"status": 0})"});
  loginManager().checkAuthenticationStatus("liubei");
  ASSERT_TRUE(r.untilSees("auth.text1"));
  EXPECT_TRUE(r.tap("cancel").sees("auth.text1"));
  const auto fields = r.all<MyTxField>();
  for (size_t i = 0; i < 2; ++i) r.tapAt(r.placeOf(fields.at(i)->field()) + Vec{20, 0}).type(i ? "110\n" : "刘备\n");

  web.answer("idcard", {R"({"status": 3})"}).hold();
  // The reply is held, so the second tap meets an open request and gets the busy message instead
  // of sending again.
  EXPECT_TRUE(r.tap("auth.sure").tap("auth.sure").toasted("net.busy"));
  web.release();
  ASSERT_TRUE(r.untilSees("认证失败：身份证号有误"));
  EXPECT_NE(web.last().target.find("idcard=110&uid=liubei"), std::string::npos);

  web.answer("idcard", {R"({"status": 1, "data": {"xzflag": 1, "age": 12, "isendtime": 1, "tips1": "明日再来"}})"});
  r.tap("auth.sure");
  ASSERT_TRUE(r.untilSees("明日再来"));
  EXPECT_FALSE(r.sees("auth.text1"));
}

}  // namespace
