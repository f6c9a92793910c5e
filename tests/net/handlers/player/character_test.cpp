#include "fixture.h"
#include "net/my_thread.h"
#include "protocol/account.h"
#include "protocol/area.h"
#include "protocol/assistant.h"
#include "protocol/campaign.h"
#include "protocol/chat.h"
#include "protocol/evaluation.h"
#include "protocol/general.h"
#include "protocol/item.h"
#include "protocol/requests/campaign.h"
#include "protocol/sea_aggression.h"
#include "state/client_records.h"

using Character = Handled;
using Texts = std::vector<std::string>;

TEST(Records, HaveTheSizesThatTheServerSends) {
  EXPECT_EQ(wireSize<SGeneralInfo>(), 181u);
  EXPECT_EQ(wireSize<ItemData>(), 20u);
  EXPECT_EQ(wireSize<Packet_S2C_CharTimeInfo>(), 108u);
  EXPECT_EQ(wireSize<ChatContent>(), 910u);
  EXPECT_EQ(wireSize<AreaInfo_S2C>(), 70u);
  EXPECT_EQ(wireSize<InstanceNpcGuide>(), 48u);
  EXPECT_EQ(wireSize<FormationComment>(), 256u);
  EXPECT_EQ(wireSize<GeneralImage>(), 200u);
  EXPECT_EQ(wireSize<Packet_S2C_TechnologyLoad>(), 1802u);
}

TEST_F(Character, LoginGoesOnByTheNumberOfRoles) {
  const struct {
    u8 failed, state;
    Ids sent;
    bool createsRole;
  } cases[] = {{1, 0, {}, false}, {0, 0, {0}, true}, {0, 2, {0, 76}, false}, {0, 1, {0, 71}, false}};
  for (const auto& c : cases) {
    link.forgetSent();
    deliver(2113, c.failed, c.state, Str<36>());
    EXPECT_EQ(link.sentIds(), c.sent);
    EXPECT_EQ(came(2113), c.createsRole);
  }
}

TEST_F(Character, OnlyARisingVipLevelIsCelebrated) {
  G::charInfo.vipLevel = 3;
  deliver(2122, Str<36>("Liu"), 0u, u8{2}, 0u);
  EXPECT_FALSE(G::s_isShowVipUPLvl);
  deliver(2122, Str<36>("Liu"), 0u, u8{5}, 0u);
  EXPECT_TRUE(G::s_isShowVipUPLvl);
  EXPECT_EQ(G::s_lastVipLvl, 2);
  EXPECT_EQ(G::charInfo.vipLevel, 5);
}

TEST_F(Character, EndOfLoadAsksForEveryFeatureAndWelcomes) {
  tables::put(XML_NAME::EliteCfg, "<Elite><Layer/><Layer/></Elite>");
  tables::putText("sys.welcome.server", "Welcome to ");
  MyThread::SERVER_NAME = "Luoyang";
  G::isLoadItems = true;
  G::s2c_msg[2367] = true;
  deliver(2164);
  EXPECT_EQ(link.sentIds(), (Ids{211, 315, 349,  154,  689, 1789, 959, 939, 789, 1200,
                                 930, 469, 1001, 1001, 224, 399,  215, 220, 934, 1569}));
  EXPECT_EQ(link.sent<Packet_C2S_EliteInstanceInfo>().layerId, 2u);
  EXPECT_EQ(G::chatMsgs.back().content.text, "Welcome to Luoyang");
  EXPECT_TRUE(came(2164) && came(2132));
  EXPECT_FALSE(came(2367));

  using Open = std::vector<u16>;
  for (const auto& [given, listed] : {std::pair<Open, Open>{{1, 32, 30}, {1, 30, 32}},
                                      {{32, 1, 30}, {32, 1, 30}},
                                      {{1, 29, 30, 31, 32}, {1, 29, 30, 31, 32}},
                                      {{1, 32, 29, 30, 31, 40}, {1, 29, 30, 31, 32, 40}}}) {
    G::charInfo.openInstanceIds = given;
    deliver(2164);
    EXPECT_EQ(G::charInfo.openInstanceIds, listed);
  }
  G::charInfo.openInstanceIds = {1, 29, 32};
  deliver(2318 + 2, u8{1}, 30u);
  EXPECT_EQ(G::charInfo.openInstanceIds, (Open{1, 29, 30, 32}));
}

TEST_F(Character, CooldownsRunDownAndAreBoughtOffByKind) {
  std::array<u32, 27> seconds;
  for (u32 i = 0; i < seconds.size(); ++i) seconds[i] = 100 + i;
  seconds[26] |= 1u << 31;
  deliver(2163, seconds);
  clocks::advance(10);
  EXPECT_EQ(cooldownLeft(Slot::Voyage), 111);
  EXPECT_EQ(cooldownLeft(Slot::Visit), 114);
  EXPECT_EQ(cooldownLeft(Slot::Dice), 116);

  deliver(2357, u8{1}, u8{6}, u8{0});  // refused
  deliver(2357, u8{0}, u8{8}, u8{0});  // no such kind
  EXPECT_EQ(cooldownLeft(Slot::Fight), 90);
  deliver(2357, u8{0}, u8{6}, u8{0});
  EXPECT_EQ(cooldownLeft(Slot::Fight), 0);
  EXPECT_EQ(cooldownLeft(Slot::Workshop), 96);

  G::seaMainInfo.battleCooldown.start(100);
  deliver(2357, u8{0}, u8{25}, u8{0});
  EXPECT_EQ(G::seaMainInfo.battleCooldown.left(), 0) << "the wait for the next pirate is paid for again";

  deliver(2154, u8{2}, std::array<u32, 8>{5, 6, 7});
  deliver(2357, u8{0}, u8{0}, u8{1});
  deliver(2357, u8{0}, u8{0}, u8{200});
  EXPECT_EQ(each(G::buildTime.queues, &Countdown::seconds), (Ids{5, 0, 0, 0, 0, 0, 0, 0}));
}

TEST_F(Character, AssistantOptionsAreCompletedWhateverFormTheyWereStoredIn) {
  const auto repeat = [](const std::string& piece, int times) {
    std::string text;
    while (times--) text += piece;
    return text;
  };
  const std::string defaults = "0,1,0,0,0,10,0,10,0,10,0,10,0,4,4,4,4," + repeat("0,", 16);
  const std::string thirteen = repeat("7,", 13), completed = thirteen + repeat("4,", 4) + repeat("0,", 16);
  const struct {
    std::string text, options;
    Texts names;
    bool secondSwitch;
  } cases[] = {
      {"1,2@" + thirteen, completed, {"", ""}, true},
      {"1,2", defaults, {"", ""}, false},
      {"2@1,2,3@a,b", defaults, {"a", "b"}, true},
      {"@" + thirteen + "@a,b@x", completed, {"a", "b"}, false},
      {"2@undefined,," + repeat("1,", 26) + "undefined,,@a",
       "undefined,," + repeat("1,", 26) + repeat("0,", 5),
       {"", ""},
       true},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.text);
    Packet_S2C_AssistantSetting m;
    m.settingInfo = c.text;
    m.autoRepair = 1;
    deliver(2129, m);
    std::string options;
    for (const std::string& option : G::s_tempVec2) options += option + ",";
    EXPECT_EQ(options, c.options);
    EXPECT_EQ(G::s_tempVec3, c.names);
    EXPECT_EQ(G::s_tempSwitchFlag.at(2), c.secondSwitch);
  }
  EXPECT_EQ(G::vec4, Texts{"x"});
  EXPECT_TRUE(G::switchMap.at(17));
  EXPECT_FALSE(G::s_tempSwitchFlag.contains(17));
}

TEST_F(Character, StoredAutomationSettingsAreReadAndBadOnesGiveTheDefaults) {
  const std::string good =
      R"({"tavern":{"count":"3","isNpc":1,"casualTalk":"0","gList":[4,"x",5]},"patrol":{"area":"7"},
      "confidant":{"cList":[9]},"challenge":{"tip":"1"}})";
  for (const std::string& bad : Texts{"", "{", "[1]", R"({"tavern":3,"patrol":[1]})", std::string(2000, '[')}) {
    deliver(2139, good);
    const auto& tavern = G::s_autoTavernConfigInfo;
    EXPECT_EQ(std::tuple(tavern.count, tavern.isNpc, tavern.casualTalk), std::tuple(3, 0, 0));
    EXPECT_EQ(tavern.generalList, (std::vector{4, 5}));
    EXPECT_EQ(G::s_autoPatrolConfig.at("area"), 7);
    EXPECT_TRUE(G::s_confidantConfig.enabled && G::isAutoRemind && came(2139));

    deliver(2139, bad);
    EXPECT_EQ(std::tuple(tavern.count, tavern.casualTalk), std::tuple(0, 1));
    EXPECT_TRUE(G::s_autoPatrolConfig.empty() && !G::s_confidantConfig.enabled && came(2139));
  }
}
