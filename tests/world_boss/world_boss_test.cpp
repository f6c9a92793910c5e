#include "protocol/world_boss.h"

#include "engine/label.h"
#include "host/server/sample.h"
#include "net/my_thread.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace {

using G = GlobelValue;
using Attack = Packet_C2S_CrossServerWorldBossAttack;
using Purchase = Packet_C2S_CrossServerWorldBossBuyTimes;

constexpr int kAttack = 203, kShowRanks = 207, kSave = 210, kAchievements = 212, kAuto = 213, kBuy = 214;
constexpr int kFirstClaim = 521;

Robot& heard(Robot& r) { return r.answered().run(0.3).answered().run(0.3); }

void haveFought(Robot& r, const std::string&) {
  if (G::s_crossServerWorldBossPlayerInfo.attacksUsed == 0) Attack().send();
  Packet_C2S_CrossServerWorldBossLoad().send();
  r.answered();
  G::s_crossServerWorldBossPlayerInfo.achievementIds.clear();
}

Robot& leaveReplay(Robot& r) {
  EXPECT_TRUE(r.untilSees("结果"));
  EXPECT_TRUE(r.run(1, 0.1).tap("结果").untilSees("重播"));
  return heard(r.tap("退出").settle());
}

bool replaying() { return director().sceneCount() == 2; }

}  // namespace

TOUR_WINDOWS("src/world_boss", .prepare = haveFought);

TEST(WorldBoss, AnEveningFromTheFirstAttackToMidnight) {
  Robot r;
  r.logIn([](Lord& lord) { lord.levels[0] = 125; }).enterCity().tap("f230.png").answered().run(0.3);
  heard(r.tap("d1048.png")).tapTag(kShowRanks);
  EXPECT_TRUE(r.sees("董卓 LV:125") && r.sees("world.boss.battle.text09"));

  const std::string ownHost = MyThread::reportAddress();
  MyThread::REPORT_SEA_IP = "127.0.0.9:1";  // left by an earlier replay
  r.tapTag(kAttack);
  ASSERT_TRUE(r.until(replaying));
  EXPECT_EQ(MyThread::REPORT_SEA_IP, ownHost);
  leaveReplay(r).tap("[酒池肉林]").snapshot("ranks");
  EXPECT_TRUE(r.sees("3000000") && r.sees("[一区]") && !r.sees("world.boss.battle.text09"));

  const WorldBossRankInfo rival = G::s_crossServerWorldBossRankInfo.entries[0];
  r.tap("[二区]曹孟德").settle();
  EXPECT_TRUE(replaying() && G::reportId == reportId(rival.reportId) && MyThread::REPORT_SEA_IP == rival.reportHost);
  heard(leaveReplay(r).tapTag(kAuto)).tapTag(kAttack);
  EXPECT_TRUE(r.toasted("world.boss.battle.text64"));

  const i64 gold = player::gold();
  heard(r.run(4, 0.1).tapTag(kSave).tap("comfirm"));
  EXPECT_TRUE(r.toasted("world.boss.battle.text28") && !r.toasted("world.boss.battle.text58"));
  heard(r.tapTag(kBuy).tap("comfirm"));
  EXPECT_TRUE(player::gold() == gold - 20 && r.toasted("world.boss.battle.text58"));
  const i64 damage = G::s_crossServerWorldBossPlayerInfo.damageTotal;
  heard(r.tapTag(kAuto));
  EXPECT_GT(G::s_crossServerWorldBossPlayerInfo.damageTotal, damage);
  EXPECT_TRUE(r.tapTag(kAuto).toasted("world.boss.battle.text61"));

  heard(r.tapTag(kAchievements).tap("c206_3.png").tapTag(kFirstClaim));
  EXPECT_TRUE(r.toasted("银币*21000"));
  EXPECT_FALSE(r.sees("伤害 2500000"));  // claimed, it has gone to the end of the list
  EXPECT_TRUE(r.tap("c272_1.png").frame().tap("d668_1.png").sees("8:00"));

  EXPECT_TRUE(r.tap("c272_1.png").frame().tapTag(kBuy).sees("花费 50 黄金"));
  G::s_serverTimeDeltaT += 12 * 3600;
  r.run(1.2);
  EXPECT_TRUE(r.toasted("world.boss.battle.text39"));
  EXPECT_FALSE(catalogue::isOpen("WorldBossBattle") || r.asked());
  EXPECT_EQ(r.timesSent<Purchase>(), 1);
  EXPECT_TRUE(r.tap("f230.png").answered().run(0.3).sees("d1048.png"));
}

TEST(WorldBoss, ARankEarnsWhatItsBandHas) {
  Robot r;
  r.logIn();
  tables::put(XML_NAME::WorldBossReward,
              R"(<T><BossReward rewardRankLimit="1"><Reward costType="1" value="1"/></BossReward>
      <BossReward rewardRankLimit="3"><Reward costType="1" value="1"/><Reward costType="1" value="1"/></BossReward></T>)");
  for (const auto& [rank, reward] : {std::pair{1, "*1"}, {2, "*2"}, {3, "*2"}, {4, "d778_3.png"}}) {
    G::s_crossServerWorldBossRankInfo.ownRank = rank;
    EXPECT_TRUE(r.open("WorldBossRwardLayer").run(0.1).sees(reward)) << rank;
    r.tap("world.boss.battle.text22").run(0.1);
  }
}

TEST(WorldBoss, OnlyALongNameShrinksToLeaveTheDamageLegible) {
  Robot r;
  heard(r.logIn().open("WorldBossBattle")).tapTag(kShowRanks).run(1);
  Packet_S2C_CrossServerWorldBossRankInfo ranks;
  ranks.entries = {{.damage = 4123456789u, .playerName = "诸葛孔明先生在", .serverName = "双线123区"},
                   {.damage = 9, .playerName = "甲", .serverName = "1"}};
  r.answer(ranks).run(0.5);
  const auto boxOf = [&](std::string_view text) {
    for (const TextNode* each : r.all<TextNode>()) {
      if (each->text() == text) return each->worldBox();
    }
    return Rect{};
  };
  EXPECT_LE(boxOf("[双线123区]诸葛孔明先生在").right(), boxOf("4123456789").x);
  EXPECT_LT(boxOf("[1]甲").width, boxOf("4123456789").width) << "a short one keeps its size";
}

TEST(WorldBoss, ALostAttackLocksNothingAndAMightyBossIsNoEasyPrey) {
  Robot r;
  heard(r.logIn([](Lord& lord) { lord.character.gold = 19; }).withhold<Attack>().open("WorldBossBattle"));
  r.tapTag(kAttack).tapAt({435, 120}).run(10.2, 0.1);
  EXPECT_EQ(r.timesSent<Attack>(), 1);
  r.answer(Packet_S2C_CrossServerWorldBossSava()).tapTag(kAttack).run(10.2, 0.1);
  EXPECT_EQ(r.timesSent<Attack>(), 2);

  r.tapTag(kBuy).tap("comfirm");
  EXPECT_TRUE(r.toasted("world.boss.battle.text65") && r.timesSent<Purchase>() == 0);

  r.answer<Packet_S2C_CrossServerWorldBossAutoAttack>(2'500'001u, 0u).run(0.3);
  EXPECT_TRUE(r.describe().find("QT221_") != std::string::npos);
  r.answer<Packet_S2C_CrossServerWorldBossInfo>(2u, 1074u).run(0.3);
  EXPECT_EQ(r.describe().find("QT221_"), std::string::npos);
  EXPECT_TRUE(r.tapTag(kAchievements).sees("伤害 21480000"));
}

TEST(WorldBoss, AfterAClaimTheAchievementsStandWhereHeLeftThem) {
  Robot r;
  r.logIn();
  haveFought(r, {});
  heard(r.open("WorldBossAcheieveReward")).drag({300, 110}, {300, 130}).run(1);
  const auto offset = [&] { return r.all<DialogCore>().back()->viewOffset(0).y; };
  const float left = offset();
  heard(r.tapTag(kFirstClaim));
  EXPECT_EQ(r.timesSent<Packet_C2S_WorldBossAchieveReward>(), 1);
  EXPECT_EQ(offset(), left);
}
