// What the practice server has for a newcomer, beyond his first battles.

#include "config/entity_manager.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "host/server/sample.h"
#include "protocol/ancient_city.h"
#include "protocol/area.h"
#include "protocol/daily_rewards.h"
#include "protocol/general_soul.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/account.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/guild.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/towers.h"
#include "protocol/requests/world.h"
#include "protocol/smelting.h"
#include "protocol/tasks.h"
#include "protocol/trials_tower.h"
#include "protocol/workshop.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"

namespace {

Robot& logInAtLevel(Robot& r, u16 level) {
  return r.logIn([level](Lord& lord) {
    lord = Lord::newcomer(lord.character.charId, "刘玄德", 2);
    lord.levels[player::kMainBuilding] = level;
  });
}

template <class Request, class... Fields>
Robot& order(Robot& r, const Fields&... fields) {
  Request::of(fields...).send();
  return r.answered();
}

// An army that has a thing to leave behind.
Robot& attack(Robot& r) { return order<Packet_C2S_RequestBattle_PVE>(r, u8{1}, 3u, 731u, u8{1}, u8{0}); }

TEST(Newcomers, SmeltTheirFirstIron) {
  Robot r;
  logInAtLevel(r, 10);
  Packet_C2S_DoSmelt().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_doSmelt.amounts.at(0), 1);
}

TEST(Newcomers, SpendTheirFirstTalentPoint) {
  constexpr int kNormalAttack = 31;
  Robot r;
  logInAtLevel(r, 1);
  attack(r).open("CCMasterAttackDialog").answered().tapTag(kNormalAttack);
  EXPECT_EQ(r.timesSent<Packet_C2S_AllocMasterSkill>(), 1);
}

TEST(Newcomers, RaiseTheirFormationWithTheFirstStudyOfItsArt) {
  Robot r;
  logInAtLevel(r, 1);
  const u32 art = StoreLookups::getGameFormation(1).integer("techId");
  const auto& own = [&]() -> const Formation_Info& { return *r.lord().formation(1); };
  const int before = own().formationLevel;
  EXPECT_EQ(r.lord().technologies[art], before);
  r.lord().character.merit = 100'000;
  order<Packet_C2S_TechnologyIntersify>(r, art, 0u);
  EXPECT_EQ(own().formationLevel, before + 1);
}

TEST(Newcomers, ResearchBeforeThatGoalIsReached) {
  constexpr u16 kResearch = 203;
  Robot r;
  logInAtLevel(r, 1);
  const auto reached = [&] {
    Packet_C2S_KeepActive().send();
    r.answered();
    return findBy(GlobelValue::targetTask.tasks, &NewTaskInfo::taskId, kResearch)->taskState;
  };
  EXPECT_FALSE(reached());
  r.lord().character.merit = 100'000;
  order<Packet_C2S_TechnologyIntersify>(r, StoreLookups::getGameFormation(1).integer("techId"), 0u);
  EXPECT_TRUE(reached());
}

TEST(Newcomers, GetAFormationWhoseClosedPlacesAreEmpty) {
  constexpr u32 kSecond = 2;
  Robot r;
  logInAtLevel(r, 30);
  r.tell([](Reply& reply) {
    for (u32 general : {1, 2, 3, 4, 5}) reply.lord.addGeneral(general);
    reply.lord.character.merit = 100'000;
  });
  order<Packet_C2S_TechnologyIntersify>(r, StoreLookups::getGameFormation(kSecond).integer("techId"), 0u);
  EXPECT_EQ(r.lord().formation(kSecond)->members.size(), 3);
}

TEST(Newcomers, GetWhatTheirBagHasNoRoomForByLetterOnceTheyCanOpenIt) {
  for (const auto& [level, byLetter] : {std::pair{9, false}, {40, true}}) {
    Robot r;
    logInAtLevel(r, level);
    r.lord().character.bagCapacity = 0;
    const size_t held = r.lord().bag.size();
    attack(r);
    EXPECT_EQ(bool(GlobelValue::isHasNewMail), byLetter) << level;
    EXPECT_EQ(r.lord().bag.size() - held, byLetter ? 0u : 1u) << level;
  }
}

TEST(Newcomers, HaveOneGiftForAGroupFightUntilTheyClaimIt) {
  const auto& gifts = GlobelValue::m_mutiNpcAttackInfo;
  Robot r;
  logInAtLevel(r, 40);
  order<Packet_C2S_ShowMutiNpcBattle>(r, 2u, 206u);
  order<Packet_C2S_StartMutiNpcBattle>(r, 8u);
  EXPECT_EQ(gifts.giftsEarned, 1);
  GlobelValue::m_mutiNpcAttackInfo = {};
  order<Packet_C2S_LoadCharInfo>(r);
  EXPECT_EQ(gifts.giftsEarned, 1) << "after another login";
}

TEST(Newcomers, HearFromEachLaterEnemyHowManyMenHeHas) {
  constexpr int kThird = 3, kLast = 35;
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  for (XmlRecord campaign : config::table(XML_NAME::CampaignCfg).children("Campaign")) {
    if (campaign.ident() < kThird || campaign.ident() > kLast) continue;
    store.initCampaignCfg(campaign.ident(), true);
    const GameCampaginMapInfo& map = store.campaignMaps.at(campaign.integer("mapId"));
    for (XmlRecord army : map.objects) {
      const int men = map.troop(army.integer("troops")).children("Army").sum("soldierNum");
      EXPECT_NE(army.child("Talk").content().find(std::to_string(men)), std::string::npos) << army.text("name");
    }
  }
}

TEST(Newcomers, SeeHowFarTheyHaveComeInAnAncientCity) {
  Robot r;
  logInAtLevel(r, 60);
  for (u8 floor : {1, 2}) order<Packet_C2S_EnterAncientCityScene>(r, u16{1}, floor, u8{0});
  Packet_C2S_AncientCityEscape().send();
  Packet_C2S_AncientCityEnter().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_enterAncientCity.cities.at(0).floorReached, 2);
}

TEST(Newcomers, GetAnotherBuildingWithEveryTenthLevel) {
  constexpr int kEastWard = 13;
  Robot r;
  logInAtLevel(r, 9).enterCity();
  EXPECT_FALSE(player::hasBuilding(kEastWard));
  order<Packet_C2S_CityLvlUp>(r, u32(player::kMainBuilding));
  EXPECT_EQ(player::cityLevel(), 10);
  EXPECT_TRUE(player::hasBuilding(kEastWard));
}

TEST(Newcomers, HaveDoneATaskOnceItsTextIsTrue) {
  Robot r;
  logInAtLevel(r, 9);
  const auto finished = [&] {
    Packet_C2S_LoadMainTask().send();
    r.answered();
    return GlobelValue::taskInfoMap.at(101).finished == 1;
  };
  order<Packet_C2S_AcceptMainTask>(r, u16{101});
  EXPECT_FALSE(finished());
  order<Packet_C2S_CityLvlUp>(r, u32(player::kMainBuilding));
  EXPECT_TRUE(finished());
}

TEST(Newcomers, ImproveTheirWorkshopByWork) {
  Robot r;
  logInAtLevel(r, 10);
  for (int day = 0; day < 2; ++day) order<Packet_C2S_WorkShopProduce>(r, u8{0});
  Packet_C2S_WorkShopInfo().send();
  r.answered();
  EXPECT_EQ(GlobelValue::workShopInfo.items.at(0).level, 2u);
}

TEST(Newcomers, TrainTheirGeneralsByTheHour) {
  Robot r;
  logInAtLevel(r, 10);
  const SGeneralInfo before = r.lord().generals.front();
  order<Packet_C2S_AddTrainGeneral>(r, before.generalId, u8{0}, u8{1}, u8{1}).run(3600, 10);
  Packet_C2S_KeepActive().send();
  r.answered();
  // 66 of experience: 10 for the second level, 40 for the third.
  const SGeneralInfo& now = *GlobelValue::generalList.front();
  EXPECT_EQ(now.level, 3);
  EXPECT_EQ(now.exp, 16u);
  EXPECT_GT(now.soldierMax, before.soldierMax);
}

TEST(Newcomers, FindNothingThatIsTheVeterans) {
  constexpr u32 kMine = 27;
  Robot r;
  logInAtLevel(r, 20);
  Packet_C2S_LoadTowerRecruitInfo().send();
  Packet_C2S_GeneralSoulInfo().send();
  order<Packet_C2S_CreateCrops>(r, "新军", "同心");
  order<Packet_C2S_WorldAreaInfo>(r, kMine);
  EXPECT_EQ(GlobelValue::loadTowerRecruitInfo.lastCardId, 0u);
  EXPECT_EQ(GlobelValue::generalSoulInfo.dragonExp, 0);
  EXPECT_NE(GlobelValue::worldAreaInfo.guildId, r.lord().character.guildId);
}

TEST(Newcomers, MeltWhatTheTowersGuardsLeave) {
  Robot r;
  logInAtLevel(r, 20);
  const auto remnants = [&] {
    Packet_C2S_LoadTowerMeltInfo().send();
    return (r.answered(), GlobelValue::loadTowerMeltInfo.meltable);
  };
  EXPECT_EQ(remnants(), 0u);
  r.lord().generals.front().soldierCount = 1'000'000;  // he wins
  order<Packet_C2S_AttackTrialsTowerNpc>(r, 1u, 101u);
  EXPECT_EQ(remnants(), 1u);
}

TEST(Newcomers, AreRewardedForWhatTheyHaveDoneToday) {
  Robot r;
  logInAtLevel(r, 10);
  const auto levies = [&] {
    Packet_C2S_LoadVitality().send();
    r.answered();
    const auto& tasks = GlobelValue::vitalityInfo.items;
    return tasks.empty() ? 0 : int(tasks.front().doneCount);
  };
  EXPECT_EQ(levies(), 0);
  Packet_C2S_Collection().send();
  Packet_C2S_ForceCollection().send();
  EXPECT_EQ(levies(), 2);
}

}  // namespace
