// A veteran's day on a bad line. The link breaks twice over whatever he orders: the first time the order never arrives
// and he gives it again, the second time the server has taken it and its answer is lost.

#include "campaign/map/stage_icon.h"
#include "evening.h"
#include "guide/lessons/lesson_overlay.h"
#include "platform/java_tools.h"
#include "protocol/arena.h"
#include "protocol/bag.h"
#include "protocol/formation.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mail.h"
#include "protocol/requests/shops.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/world_city.h"
#include "protocol/world_city.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "support/tool_bar.h"

using namespace Protocol;

namespace {

constexpr u32 kCaoCao = 21, kZhugeLiang = 5;

struct OnABadLine : testing::Test {
  void enterAsVeteran() {
    server.order("veterans");
    ASSERT_TRUE(e.reaches(Stage::City));
  }

  // Waits, as a player does, until it is there and nothing is being loaded.
  OnABadLine& tap(std::string_view word) {
    EXPECT_TRUE(r.until([&] { return !director().switching() && !r.waiting() && r.sees(word); }, 10)) << word;
    r.run(0.2).tap(word);
    return *this;
  }

  // `errand` begins in the city and ends with the tap that gives the order.
  template <class Order>
  void despiteTheLine(const std::function<void()>& errand) {
    const std::string id = std::to_string(Order::kId);
    const int before = timesSeen(id);
    for (const char* fault : {"cut", "lose"}) {
      SCOPED_TRACE(strf("%s, %s", typeid(Order).name(), fault));
      server.order("at " + id + " " + fault);
      errand();
      ASSERT_TRUE(r.untilSees("notice.socket.error", 10)) << r.describe();
      ASSERT_TRUE(e.reaches(Stage::City));
      EXPECT_FALSE(r.run(0.5).waiting());
    }
    EXPECT_EQ(timesSeen(id), before + 2);
  }

  // Where answers come late, the map may change once more after it has opened.
  void lookFor(int stage) {
    const auto isThere = [&] { return !director().switching() && !r.waiting() && stageIcon(stage); };
    EXPECT_TRUE(r.until(isThere));
    EXPECT_TRUE(r.run(2).until(isThere));
  }
  campaign::StageIcon* stageIcon(int stage) const {
    for (auto* icon : r.all<campaign::StageIcon>()) {
      if (icon->tag() == stage) return icon;
    }
    return nullptr;
  }

  int timesSeen(const std::string& id) { return std::stoi(server.order("seen " + id)); }

  PracticeServer server{paths::build()};
  Evening e{server};
  Robot& r = e.r;
};

// The guide goes by his taps, so it goes on to its next words though the battle was lost with the link.
TEST_F(OnABadLine, ANewPlayerFollowsTheGuideIntoHisFirstBattle) {
  ASSERT_TRUE(e.reaches(Stage::City));
  const int orders = player::orders();
  const auto follow = [&](std::initializer_list<const char*> lessons) {
    for (const char* words : lessons) {
      ASSERT_TRUE(r.until([&] { return !director().switching() && !r.waiting() && r.sees(words); })) << words;
      const auto& targets = r.run(0.2).find<guide::NewBieGuideLayer>()->targets();
      r.tapAt(targets.empty() ? kScreenCentre : r.placeOf(targets.back()));
    }
  };
  const auto attack = [&](int stage) {
    tap("f96.png").lookFor(stage);
    r.tap(stageIcon(stage));
    tap("lk.gj");
  };
  bool guided = true;
  despiteTheLine<Packet_C2S_RequestBattle_PVE>([&] {
    EXPECT_EQ(player::orders(), orders);
    if (std::exchange(guided, false)) return follow({"建功立业之时。", "出城讨贼。", "点击他。", "下令攻击吧！"});
    follow({"就能挑战下一支。", "训练武将。"});
    attack(71);
  });
  EXPECT_TRUE(r.until([&] { return player::orders() == orders - 1; }));
  attack(75);
  EXPECT_TRUE(e.reaches(Stage::Battle));
}

TEST_F(OnABadLine, HeRecruitsAGeneralEquipsHimAndSetsAFormation) {
  enterAsVeteran();
  const i64 silver = player::silver();
  despiteTheLine<Packet_C2S_RecruitGeneral>([&] {
    EXPECT_FALSE(roster::findListed(kCaoCao));
    r.tapBuilding(player::kTrainingGround).tapTag(3);
    tap("曹操").tap("招募");
  });
  EXPECT_TRUE(r.until([] { return roster::findListed(kCaoCao); }));
  EXPECT_EQ(player::silver(), silver - 25'000);

  // The best weapon comes first. The newest general is too young for it.
  const auto worn = [] {
    std::set<u32> pieces;
    for (const ItemData* piece : GlobelValue::getGeneralItems(kZhugeLiang)) pieces.insert(piece->dbId);
    return pieces;
  };
  const std::set<u32> before = worn();
  despiteTheLine<Packet_C2S_EquipItem>([&] {
    EXPECT_EQ(worn(), before);
    r.tapBuilding(player::kTrainingGround).tapTag(3).run(0.5).tapTag(82);
    tap("诸葛亮").tap("eq.eqitem");
  });
  EXPECT_TRUE(r.until([&] { return worn() != before; }));

  despiteTheLine<Packet_C2S_SetDafaultFormation>([&] {
    r.tapBuilding(player::kTrainingGround).tapTag(4);
    tap("UI/a/a211_2.png").tap("dialog.formation.formation.default");
  });
  EXPECT_TRUE(r.until([] { return GlobelValue::allFormationInfo.defaultFormationId == 2; }));
}

TEST_F(OnABadLine, HeWinsAStageAndFightsInTheArena) {
  enterAsVeteran();
  constexpr u32 kStage = 2002;
  const int orders = player::orders();
  const auto goThere = [&] {
    tap("f96.png");
    if (!r.until([&] { return stageIcon(kStage); }, 3)) tap("d361.png").tap("陈仓道");  // he was elsewhere before
    lookFor(kStage);
  };
  despiteTheLine<Packet_C2S_RequestBattle_PVE>([&] {
    EXPECT_EQ(player::orders(), orders);
    goThere();
    EXPECT_EQ(stageIcon(kStage)->stage.integer("passStatus"), campaign::kTarget);
    r.tap(stageIcon(kStage));
    tap("lk.gj").tap("c444_1.png");
  });
  EXPECT_TRUE(r.until([&] { return player::orders() == orders - 1; }));
  goThere();
  EXPECT_EQ(stageIcon(kStage)->stage.integer("passStatus"), campaign::kBeaten);
  tapTool(r, ToolBar::kCity);
  ASSERT_TRUE(e.reaches(Stage::City));

  const auto& ladder = GlobelValue::s_loadAthleticsInfo;
  despiteTheLine<Packet_C2S_AthleticsChallengePlayer>([&] {
    tap("f213.png").tap("athletics.res.text17");
    EXPECT_EQ(ladder.usedTimes, 0);
  });
  tap("f213.png");
  EXPECT_TRUE(r.until([&] { return ladder.usedTimes == 1; }));
}

TEST_F(OnABadLine, HeBuysInAShopAndClaimsWhatIsDue) {
  enterAsVeteran();
  const i64 gold = player::gold(), silver = player::silver();
  despiteTheLine<Packet_C2S_ShopItemBuy>([&] {
    EXPECT_EQ(player::gold(), gold);
    r.tapBuilding(player::kSmithy).tapTag(2);
    tap("dialog.shop.buy").tap("comfirm");
  });
  EXPECT_TRUE(r.until([&] { return player::gold() == gold - 20; }));
  r.tapBuilding(player::kSmithy).tapTag(2);
  EXPECT_TRUE(r.untilSees("d915.png")) << "it is not marked as sold";
  EXPECT_FALSE(r.tap("dialog.shop.buy").asked());
  r.tap("c52_1.png");

  tap("f60.png").tap("初掌城池").tap("dialog.maintask.label6").tap("c52_1.png");
  despiteTheLine<Packet_C2S_DrawMainTaskReward>([&] {
    EXPECT_EQ(player::silver(), silver);
    tap("f60.png").tap("dialog.maintask.label5");
  });
  EXPECT_TRUE(r.until([&] { return player::silver() == silver + 2000; }));

  despiteTheLine<Packet_C2S_MailReward>([&] {
    EXPECT_EQ(player::gold(), gold - 20);
    tap("f101_1.png").tap("maincity.checkin.text3").tap("维护补偿").tap("dialog.mail.text10");
  });
  EXPECT_TRUE(r.until([&] { return player::gold() == gold + 80; }));

  despiteTheLine<Packet_C2S_GetConsumeReward>([&] {
    EXPECT_EQ(player::silver(), silver + 2000);
    tap("f176_1.png").tap("累计消费");
    ASSERT_TRUE(r.untilSees("已消费520黄金"));
    r.tapAt({662, 192});
  });
  EXPECT_TRUE(r.until([&] { return player::silver() == silver + 2000 + 10'000; }));
}

TEST_F(OnABadLine, HeChatsAndJoinsTheWorldWar) {
  enterAsVeteran();
  const auto say = [&] { tapTool(r, ToolBar::kChat).run(0.5).tapAt({400, 38}).type("有人在吗\n").tap("chat.send"); };
  despiteTheLine<Packet_C2S_ChatMsg>(say);
  say();
  EXPECT_TRUE(r.untilSees(player::name() + ":有人在吗"));
  r.tap("c52_1.png");

  // Only the server's call leads to the war, and it comes once.
  JavaTools::jniSetValue("WorldCityFirstPlay", 1);
  despiteTheLine<Packet_C2S_WorldCityMasterChoose>([&] {
    go("WarFightScene");
    tap("worldfight.label.text3").tap("comfirm");
  });
  go("WarFightScene");
  EXPECT_TRUE(r.until([] { return GlobelValue::s_worldCityPlayerInfo.masterId == 1; }));
  EXPECT_FALSE(r.run(1).sees("worldfight.label.text3"));
}

}  // namespace
