// What the practice server gives, beside what the game has told the player.

#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/vip_lookups.h"
#include "host/server/samples/family_home.h"
#include "platform/json_values.h"
#include "protocol/ancient_city.h"
#include "protocol/arena.h"
#include "protocol/character.h"
#include "protocol/cross_server_corps.h"
#include "protocol/daily_rewards.h"
#include "protocol/elite_instance.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/guild.h"
#include "protocol/hunting.h"
#include "protocol/levy.h"
#include "protocol/official.h"
#include "protocol/play_jar.h"
#include "protocol/ranking.h"
#include "protocol/requests/account.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/arena.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/city_defense.h"
#include "protocol/requests/competition.h"
#include "protocol/requests/country.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/guild.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/player.h"
#include "protocol/requests/sea.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/tournament.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "protocol/sea_trade.h"
#include "protocol/tournament.h"
#include "protocol/warehouse.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/reclaiming.h"
#include "support/robot.h"

namespace {

using G = GlobelValue;

template <class Request, class... Fields>
std::function<void(Robot&)> send(const Fields&... fields) {
  return [=](Robot& r) {
    if constexpr (sizeof...(fields) > 0) {
      Request::of(fields...).send();
    } else {
      Request().send();
    }
    r.answered();
  };
}

void setSailWithSpice(Robot& r) {
  auto start = Packet_C2S_SeaTradeStart::of(u16{1}, u8{0});
  start.goods = {{26, 10}};
  start.send();
  r.answered();
}

constexpr int kSilver = 1, kGold = 2, kMerit = 3, kFood = 10;

struct Case {
  const char* name;
  std::vector<std::function<void(Robot&)>> deeds;
  std::map<int, i64> gains;
  std::map<u32, u32> items{};
  void (*before)(Lord&) = nullptr;
};
void PrintTo(const Case& each, std::ostream* out) { *out << each.name; }

void ordinaryLevel(Lord& lord) { lord.levels[player::kMainBuilding] = 1; }

const Case kCases[] = {
    {"PassLevels",
     {send<Packet_C2S_PassportBuyLevel>(5u), send<Packet_C2S_PassportGetLevelReward>()},
     {{kSilver, 40'000}, {kGold, 100 - 5 * 300}, {kMerit, 5'000}, {kFood, 8'000}},
     {{1021, 3}}},
    {"PassTask", {send<Packet_C2S_PassportGetTaskReward>(u8{1}, 1u)}, {{kSilver, 5'000}}},
    {"GuildGift", {send<Packet_C2S_Crops_reward_gain_by_member>()}, {{kSilver, 30'000}, {kGold, 100}}},
    {"FestivalGoalOnce",
     {send<Packet_C2S_FestivalActivityDrawReward>(300u), send<Packet_C2S_FestivalActivityDrawReward>(300u)},
     {{kSilver, 100}, {kGold, 50}, {kMerit, 20}},
     {{1021, 1}},
     ordinaryLevel},
    {"AchievementsByTheirTier",
     {send<Packet_C2S_DrawAchievementReward>(2u, 100u), send<Packet_C2S_DrawAchievementReward>(2u, 150u),
      send<Packet_C2S_DrawAchievementReward>(2u, 150u), send<Packet_C2S_DrawAchievementReward>(2u, 200u)},
     {{kGold, 20}},
     {{102, 1}}},
    {"DefenceOnceADay",
     {send<Packet_C2S_CityDefenseBattleDrawRewardOnce>(), send<Packet_C2S_CityDefenseBattleChangeReward>(7u, u8{0}),
      send<Packet_C2S_CityDefenseBattleMoveToEnemyCamp>(), send<Packet_C2S_CityDefenseBattleMoveToEnemyCamp>(),
      send<Packet_C2S_CityDefenseBattleMoveToEnemyCamp>()},
     {{kGold, -40}, {cost_type::kCityBattleCredit, 180}}},
    {"AVoyageAndNoSecondMeanwhile", {setSailWithSpice, setSailWithSpice}, {{kSilver, -2'000}}},
};

class Told : public testing::TestWithParam<Case> {};

TEST_P(Told, IsWhatHeGets) {
  Robot r;
  r.logIn(GetParam().before);
  Lord& lord = r.lord();
  const auto countOf = [&](u32 item) {
    u32 count = 0;
    for (const practice::Item& each : lord.bag) count += each.itemId == item ? each.count : 0;
    return count;
  };
  std::map<int, i64> before;
  for (int kind : {kSilver, kGold, kMerit, kFood, int{cost_type::kCityBattleCredit}}) before[kind] = lord.owns(kind);
  std::map<u32, u32> itemsBefore;
  for (const auto& [item, gained] : GetParam().items) itemsBefore[item] = countOf(item);
  for (const auto& deed : GetParam().deeds) deed(r);
  for (const auto& [kind, held] : before) {
    const auto gain = GetParam().gains.find(kind);
    EXPECT_EQ(lord.owns(kind) - held, gain == GetParam().gains.end() ? 0 : gain->second) << "kind " << kind;
  }
  for (const auto& [item, gained] : GetParam().items) EXPECT_EQ(countOf(item) - itemsBefore[item], gained) << item;
}
INSTANTIATE_TEST_SUITE_P(, Told, testing::ValuesIn(kCases),
                         [](const auto& each) { return std::string(each.param.name); });

TEST(PracticeServer, GivesBackTheUsesThatHeHasReclaimed) {
  constexpr u32 kForGold = 2;
  const struct {
    int kind;
    std::function<void(Robot&)> ask;
    i64 (*left)();
  } kCases[] = {
      {1, send<Packet_C2S_LoadCollectionInfo>(),
       [] { return i64{G::collectionInfo.perDayCollectionTotalNum} - G::collectionInfo.perDayCollectionNum; }},
      {5, send<Packet_C2S_PlayJarInfo>(), [] { return i64{G::jarInfo.freeHits}; }},
      {6, send<Packet_C2S_SeaTradeLoadSelfInfo>(), [] { return i64{G::tradeLoadSelfInfo.voyagesLeft}; }},
      {7, send<Packet_C2S_BosomFriendInfo>(), [] { return -i64{G::bosomFriendInfo.talksUsed}; }},
      {8, send<Packet_C2S_AncientCityEnter>(), [] { return -i64{G::s_enterAncientCity.usedToday}; }},
      {12, send<Packet_C2S_EliteInstanceInfo>(1u), [] { return i64{G::s_eliteInstanceInfos[1].attemptsLeft}; }}};
  Robot r;
  r.logIn();
  for (int run = 0; run < 4; ++run) send<Packet_C2S_EnterAncientCityScene>(u16{1}, u8{1}, u8{0})(r);
  r.tell([](Reply& reply) { reply.kept<Home>().search.talksUsed = 10; });
  for (const auto& each : kCases) {
    each.ask(r);
    const i64 before = each.left();
    send<Packet_C2S_IncomeFind>(u32(each.kind), kForGold)(r);
    each.ask(r);
    EXPECT_EQ(each.left() - before, reclaiming::usesOf(each.kind).second) << each.kind;
  }
}

TEST(PracticeServer, RemembersAtTheNextLoginWhatHeHasTaken) {
  constexpr u32 kHarvest = 2, kForSilver = 1, kTimeAway = 2;
  Robot r;
  r.logIn();
  send<Packet_C2S_IncomeFind>(kHarvest, kForSilver)(r);
  send<Packet_C2S_FramHarvest>()(r);
  send<Packet_C2S_OnlineReward>(kTimeAway)(r);
  send<Packet_C2S_ActivityDailyRewardDraw>(1u)(r);
  send<Packet_C2S_LoadCharInfo>()(r);
  EXPECT_EQ(player::harvestLeft(), 2);
  EXPECT_FALSE(G::getInComeFindState(kHarvest));
  EXPECT_EQ(G::offlineReward.ident, 0u);
  EXPECT_FALSE(G::g_NewLoginActivityState);
}

TEST(PracticeServer, ShowsTheLordAsHeIsInEveryList) {
  Robot r;
  r.logIn();
  const auto ranked = [&](int kind) {
    send<Packet_C2S_LoadRankInfo>(u8(kind), u8{1})(r);
    const auto& entries = G::loadRankInfo.entries;
    const auto own =
        std::find_if(entries.begin(), entries.end(), [](auto& entry) { return entry.name == player::name(); });
    EXPECT_TRUE(own != entries.end() && int(own->country) == player::country() && own->value == G::selfRankInfo.value);
    EXPECT_EQ(own - entries.begin() + 1, i64{G::selfRankInfo.rank});
    return i64{G::selfRankInfo.value};
  };
  EXPECT_EQ(std::tuple(ranked(1), ranked(2), ranked(4)),
            std::tuple(player::cityLevel(), player::power(), G::charInfo.prestige));

  send<Packet_C2S_LoadAthleticsRank>(u16{6})(r);
  const auto& arena = G::s_loadAthleticsRank.players;
  EXPECT_EQ(1, std::count_if(arena.begin(), arena.end(), [](auto& each) {
              return each.playerName == player::name() && each.power == player::power() &&
                     each.level == player::cityLevel();
            }));
  send<Packet_C2S_TournamentLoadRank>()(r);
  EXPECT_EQ(i64{G::s_tournamentLoadRankEnd.power}, player::power());
  send<Packet_C2S_CrossServerCorpsPlayerInfo>(1u)(r);
  ASSERT_FALSE(G::s_crossServerAllCorpsPlayerInfo.empty());
  EXPECT_EQ(G::s_crossServerAllCorpsPlayerInfo[0].players.at(0).efficiency, player::power());
}

TEST(PracticeServer, LeavesHimHisGuildAndHisFieldsUnderANewName) {
  Robot r;
  r.logIn();
  send<Packet_C2S_OccupyRes>(8u, 1u, u8{2})(r);
  send<Packet_C2S_ModifyAccountName>("子龙")(r);
  send<Packet_C2S_ResOwnerInfo>(8u, 1u, u8{2})(r);
  EXPECT_EQ(std::string(G::resOwnerInfo.ownerName), "子龙");
  Packet_C2S_LoadCropsInfoPerPage guild;
  guild.guildIds = {u32(player::guildId())};
  guild.send();
  r.answered();
  EXPECT_EQ(std::string(G::cropsInfos.at(player::guildId())->cropOwnerName), "子龙");
}

TEST(PracticeServer, KnowsAnEnlightenedGeneralByHisNewNumber) {
  Robot r;
  r.logIn();
  const u32 risen = StoreLookups::getGeneralInfo(1).integer("nextId");
  send<Packet_C2S_AthleticsSave>(1u)(r);
  send<Packet_C2S_HuntingSelectHunter>(1u)(r);
  send<Packet_C2S_GeneralEpiphany>(1u)(r);
  send<Packet_C2S_EnterAthletics>()(r);
  EXPECT_EQ(G::s_loadAthleticsInfo.fightGeneralId, risen);
  send<Packet_C2S_HuntingCountInfo>()(r);
  EXPECT_EQ(G::huntingCountInfo.hunterId, risen);
}

TEST(PracticeServer, LeavesHimHisTeamUnderANewName) {
  Robot r;
  r.logIn();
  send<Packet_C2S_CrossServerAllCorpsInfo>()(r);
  send<Packet_C2S_CrossServerCorpsCreate>(1u, 1u)(r);
  send<Packet_C2S_ModifyAccountName>("子龙")(r);
  G::s_crossServerAllCorpsPlayerInfo.clear();
  send<Packet_C2S_CrossServerCorpsPlayerInfo>(99u)(r);
  ASSERT_FALSE(G::s_crossServerAllCorpsPlayerInfo.empty());
  EXPECT_EQ(std::string(G::s_crossServerAllCorpsPlayerInfo[0].players.at(0).username), "子龙");
}

TEST(PracticeServer, LeavesHimASpecialGeneralWhomHeHasBought) {
  constexpr u32 kPage = 80, kPlace = 4;
  Robot r;
  r.logIn();
  const auto held = [&r] {
    send<Packet_C2S_Load_Resourece_Warehouse>()(r);
    return parseJson(G::s_loadResourceWarehouseMsg.warehouseText)["64"];
  };
  EXPECT_EQ(held(), parseJson("[1]"));
  send<Packet_C2S_CompetitionPointExchange>(kPage, kPlace)(r);
  EXPECT_EQ(held(), parseJson("[1, 2]"));
  send<Packet_C2S_CrossBattle_UseItem>(2u)(r);
  EXPECT_EQ(held(), parseJson("[1]"));
}

TEST(PracticeServer, TakesAChildIntoServiceAsTheSchoolHasMadeIt) {
  constexpr u32 kDaughter = 9101;
  Robot r;
  r.logIn();
  // A server that is a process of its own has the bare table.
  for (const char* figure : {"leader", "strength", "intellect", "occupationType"})
    StoreLookups::getGeneralInfo(kDaughter).set(figure, "0");
  send<Packet_C2S_GetRecruitGeneral_Ids>()(r);
  send<Packet_C2S_RecruitGeneral>(kDaughter)(r);
  const SGeneralInfo* general = r.lord().general(kDaughter);
  ASSERT_TRUE(general);
  EXPECT_GT(std::min({general->leader, general->strength, general->intellect}), 50);
  EXPECT_EQ(general->soldierId1, 2u) << "those that she has learnt to lead";
}

TEST(PracticeServer, NamesHisOwnGuildOnHisCard) {
  Robot r;
  r.logIn();
  send<Packet_C2S_CreateCrops>("常山盟")(r);
  send<Packet_C2S_AthleticsLoadRankPlayerInfo>(u64{0}, "", std::string(player::name()))(r);
  EXPECT_EQ(std::string(G::s_loadAthleticsRankPlayerInfo.guildName), "常山盟");
}

TEST(PracticeServer, KnowsAtTheNextLoginWhatTheGameKnows) {
  constexpr u8 kMerchant = 1;
  constexpr u32 kFlag = 1151, kUtensil = 801;
  Robot r;
  r.logIn();
  Lord& lord = r.lord();
  send<Packet_C2S_TavernTalkWithNpc>(kMerchant, 11u)(r);
  send<Packet_C2S_SellFlag>(lord.itemOfKind(kFlag)->dbId)(r);
  send<Packet_C2S_Compose_BattleFlag_Req>(1u)(r);
  send<Packet_C2S_Compose_BattleFlag_Req>(1u)(r);
  send<Packet_C2S_SeaTradeRob>(0x1'0000'0101ull)(r);
  send<Packet_C2S_LoadAllCropsMemberId>()(r);
  send<Packet_C2S_TransferCropsPosition>(u64{102})(r);
  const auto known = [] {
    return std::tuple(G::charInfo.talkCount, G::charInfo.battleFlagCount, player::left(Slot::SeaRob) > 500,
                      G::loadCropsPersonInfo.position);
  };
  const auto before = known();
  send<Packet_C2S_EquipGFItem>(u8{0}, u8{255}, lord.itemOfKind(kUtensil)->dbId)(r);
  send<Packet_C2S_LoadCharInfo>()(r);
  EXPECT_EQ(known(), before);
  EXPECT_EQ(G::charInfo.bagUsed, G::getStorageItems().size());
}

TEST(PracticeServer, AnswersAsTheScreensReckon) {
  Robot r;
  r.logIn();
  constexpr u32 kHarvest = 2, kForSilver = 1, kForGold = 2;
  send<Packet_C2S_IncomeFind>(kHarvest, kForSilver)(r);
  EXPECT_EQ(r.lord().character.harvestLeft, 3);
  send<Packet_C2S_IncomeFind>(kHarvest, kForGold)(r);
  EXPECT_EQ(r.lord().character.harvestLeft, 5);

  send<Packet_C2S_AddTrainGeneral>(3u, u8{0}, u8{1}, u8{5})(r);
  EXPECT_EQ(r.lord().general(3)->trainLeftSeconds, 7u * 24 * 3600);

  send<Packet_C2S_AppointItem>(1u, 1u)(r);
  EXPECT_EQ(G::appointItemsInfo.items.size(), 50u);
}

TEST(PracticeServer, GivesTheGiftsOfNewVipLevelsOnce) {
  Robot r;
  r.enterCity();
  r.tell([](Reply& reply) {
     reply.lord.recharge(5'000);
     reply.account();
   }).run(2.5);
  const i64 silver = player::silver();
  r.tap("f212_1.png").answered().run(0.2);
  EXPECT_EQ(player::silver() - silver, 11'000 + 12'000);
  EXPECT_TRUE(r.toasted("银币*12000") && r.toasted("军令包*1"));
  send<Packet_C2S_LoadCharInfo>()(r);
  EXPECT_EQ(G::charInfo.levelGiftValue, 12u);
}

TEST(PracticeServer, TellsWhatTheTreasuryHasBroughtHim) {
  Robot r;
  r.enterCity();
  const i64 gold = player::gold(), food = player::food();
  send<Packet_C2S_LargessPlayers>()(r);
  EXPECT_TRUE(r.run(2.5).toasted(strf("黄金*%d", int(player::gold() - gold))));
  EXPECT_TRUE(r.toasted(strf("粮食*%d", int(player::food() - food))));
}

TEST(PracticeServer, SellsAsManyOrdersADayAsTheVipPageSays) {
  Robot r;
  r.logIn();
  auto& bought = G::charInfo.ordersBought;
  for (int vip : {0, 1, 12, 13, 15}) {
    G::charInfo.vipLevel = vip;
    for (bought = 0; bought < 100 && G::isCanBuyOrder();) ++bought;
    EXPECT_EQ(VipLookups::getVipConfig(vip).child("Item").content(), strf("每日购买军令:%d次", int(bought))) << vip;
  }
}

TEST(PracticeServer, LetsANewcomerStandAlone) {
  Robot r;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(1, "玄德", 1); });
  send<Packet_C2S_LoadFollowerInfoById>()(r);
  EXPECT_TRUE(G::s_followerInfo.followers.empty() && G::s_majestyInfo.id == 0 && G::s_followerInfo.subCityReward == 0);
}

// From the first campaign to the last, as a player whose orders come back by themselves and whose army has grown.
TEST(PracticeServer, HasAWayThroughAllItsCampaigns) {
  constexpr u32 kFirst = 1, kLast = 35, kFirstHard = 10001, kSoldiers = 2100;
  constexpr int kScenery = 0;
  Robot r;
  r.logIn([](Lord& lord) { lord = Lord::newcomer(1, "玄德", 1); });
  Lord& lord = r.lord();
  lord.generals.front().soldierCount = kSoldiers;
  const auto isOpen = [&](u32 id) {
    const auto& open = G::charInfo.openInstanceIds;
    return std::count(open.begin(), open.end(), id) == 1;
  };
  EXPECT_TRUE(isOpen(kFirst) && !isOpen(kFirst + 1));
  for (size_t i = 0; i < lord.character.openInstanceIds.size(); ++i) {
    const u32 campaign = lord.character.openInstanceIds[i];
    if (campaign >= kFirstHard) continue;
    lord.bag.clear();
    CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
    store.initCampaignCfg(campaign, true);
    for (XmlRecord stage : store.campaignMaps.at(CampaignLookups::getCampainMapId(campaign)).objects) {
      if (stage.integer("type") == kScenery) continue;
      lord.character.orders = 1;
      Packet_C2S_RequestBattle_PVE::of(u8{0}, campaign, stage.ident(), u8{1}, u8{1}).send();
      r.answered();
      EXPECT_TRUE(!stage.child("DropItem") || lord.itemOfKind(stage.child("DropItem").integer("itemId"))) << campaign;
    }
    EXPECT_TRUE(isOpen(campaign));
  }
  EXPECT_TRUE(isOpen(kLast));
  EXPECT_EQ(lord.passed[kLast].size(), 3u);
}

TEST(PracticeServer, GivesOrdersBackOneAMinute) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 3; });
  send<Packet_C2S_KeepActive>()(r);
  r.run(130, 1);
  send<Packet_C2S_KeepActive>()(r);
  EXPECT_EQ(player::orders(), 5);
}

}  // namespace
