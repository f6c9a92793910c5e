#include "config/entity_manager.h"
#include "fixture.h"
#include "protocol/area.h"
#include "protocol/campaign.h"
#include "protocol/city_defense.h"
#include "protocol/levy.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "protocol/workshop.h"
#include "state/client_records.h"
#include "state/window_statics.h"

namespace {

using City = Handled;
using World = Handled;

TEST_F(World, APageIsAskedForOnceAndThenKeptCurrent) {
  const auto slots = [] { return each(G::areaPartInfo.cities, &AreaInfo_S2C::slot); };
  G::currWorldId = 3;
  G::areaPage = 2;
  deliver(2144, u8{3}, 9u);
  EXPECT_EQ(link.sent<Packet_C2S_AreaPartLoad>().page, 2u);
  deliver(2148, u8{3}, 2u, AreaInfo_S2C{.slot = 9});  // before the page
  EXPECT_FALSE(came(2143));

  deliver(2143, u8{3}, 2u, u8{2}, AreaInfo_S2C{.slot = 1}, AreaInfo_S2C{.slot = 2});
  deliver(2160, u64{12}, 77u, 0u, 0u, u8{2});
  deliver(2148, u8{3}, 2u, AreaInfo_S2C{.slot = 1, .name = "Sun"});
  deliver(2148, u8{3}, 2u, AreaInfo_S2C{.slot = 5});
  EXPECT_EQ(slots(), (Ids{1, 2, 5}));
  EXPECT_EQ(G::areaPartInfo.cities[0].name, "Sun");
  EXPECT_EQ(G::areaPartInfo.cities[1].skinId, 77u);

  G::areaPage = 1;
  deliver(2147, u8{3}, 2u, u8{2});
  EXPECT_EQ(slots(), (Ids{1, 2, 5}));
  G::areaPage = 2;
  deliver(2144, u8{3}, 9u);
  EXPECT_EQ(slots(), (Ids{1, 5}));
  EXPECT_EQ(link.timesSent<Packet_C2S_AreaPartLoad>(), 1);
}

// Also when the window that asked has closed.
TEST_F(World, TheCharactersRecordKeepsUpWithWhatHeDoes) {
  deliver(2196, u8{1}, 9u, 9u, u8{}, 60u);  // refused
  EXPECT_EQ(G::charInfo.worldAreaId, 0u);
  deliver(2196, u8{0}, 7u, 3u, u8{}, 60u);
  deliver(2271, u8{0}, u8{2}, 60u, 4u, 100u);
  deliver(3639, 2u);
  deliver(2156, u8{0}, u8{2});
  deliver(2156, u8{1}, u8{3});  // refused
  const auto& me = G::charInfo;
  EXPECT_EQ((Ids{me.worldAreaId, me.areaPage, me.plunderCount, me.bagCapacity, me.country}), (Ids{7, 3, 4, 1, 2}));
}

TEST_F(World, FewerThanTwentyFieldsOnlyChangeAKnownPage) {
  std::vector<AreaResInfo> page, changes = {{.resId = 4, .ownerName = "Liu"}, {.resId = 99}};
  for (u32 id = 0; id < 20; ++id) page.push_back({.resId = id});
  G::currWorldId = 3;
  deliver(2197, 3u, 1u, list8(changes));
  EXPECT_TRUE(came(2197) && G::resourceInfos.empty());
  deliver(2197, 3u, 1u, list8(page));
  deliver(2197, 3u, 1u, list8(changes));
  ASSERT_EQ(G::areaResInfo.fields.size(), 20u);
  EXPECT_EQ(G::areaResInfo.fields[4].ownerName, "Liu");
}

TEST_F(World, TheLastStagePassesTheCampaign) {
  deliver(2317, 1u, u8{0});
  const GameCampaginMapInfo& map = CCGameEntityManager::gameEntityManager->campaignMaps.at(1);
  ASSERT_GT(map.getPassCounts(), 1);
  deliver(2319, 2u, 67u);
  EXPECT_TRUE(G::guideId5lesson1);
  for (int stage = 0; stage < map.getPassCounts(); ++stage) {
    EXPECT_FALSE(G::isPassCampagin.at(1));
    deliver(2319, 1u, map.objects[stage].ident());
  }
  EXPECT_TRUE(G::isPassCampagin.at(1));

  tables::put(XML_NAME::CampaignCfg, R"(<Campaigns><Campaign ident="7777" type="2" mapId="7777"/></Campaigns>)");
  deliver(2317, 7777u, u8{0});
  EXPECT_FALSE(G::isPassCampagin.at(7777));  // it has no map
  EXPECT_EQ(G::charInfo.currentInstanceId, 1u);
  EXPECT_EQ(G::charInfo.currentHardInstanceId, 7777u);
}

TEST_F(City, BuildingsAccumulateAndSomeShareALevel) {
  build(0, 30);
  build(18, 7);
  build(4000, 1);
  build(0, 31);
  EXPECT_EQ(G::citysInfo.buildings.size(), 4u);
  EXPECT_EQ(each(std::vector{G::buildings[0], G::buildings[2], G::buildings[4]}, &CityBuilding::level),
            (Ids{31, 31, 7}));

  deliver(2155, u8{0}, u16{8}, u16{0}, 18u, u8{1});
  EXPECT_FALSE(came(2155));
  deliver(2155, u8{0}, u16{9}, u16{0}, 18u, u8{0});
  EXPECT_EQ(G::buildings[18]->level, 9);
  EXPECT_EQ(G::buildings[4]->level, 9);
  EXPECT_TRUE(came(2155));
}

TEST_F(City, TheSpecialTechnologyComesWithLevel130) {
  G::charInfo.specialTechLevel = 6;
  build(0, 129);
  deliver(2267, u16{2}, std::array<u16, 900>{1, 10, 2, 20});
  EXPECT_EQ(G::techIdList, (Ids{1, 2}));
  build(0, 130);
  deliver(2267, u16{1}, std::array<u16, 900>{2, 21});
  deliver(2269, u16{2}, std::array<u16, 10>{2, 3});
  EXPECT_EQ(G::techIdList, (Ids{2, 40, 3}));
  EXPECT_EQ(G::techMap.at(2)->level, 21);
  EXPECT_EQ(G::techMap.at(40)->level, 6);

  deliver(2937, 7u);
  deliver(2267, u16{1}, std::array<u16, 900>{2, 21});  // the next scene asks anew
  EXPECT_EQ(G::techMap.at(40)->level, 7);
}

TEST_F(City, ProductsGrowButForcingStopsAtTheWorkshopsLevel) {
  const auto goods = [] {
    const WorkShopItemInfo& first = G::workShopInfo.items.at(0);
    return Ids{first.level, first.exp, first.stock};
  };
  build(18, 4);
  deliver(2377, u8{0}, 80u, u8{0}, u8{1}, WorkShopItemInfo{.level = 3, .exp = 5});
  EXPECT_EQ(G::workShopInfo.forceCost, 50u);
  deliver(2378, u8{0}, u8{2}, 0u, 60u);
  EXPECT_EQ(goods(), (Ids{4, 1, 2}));
  EXPECT_EQ(G::workShopInfo.produceCount, 0);
  deliver(2379, u8{0}, u8{9}, 0u, 12u);
  EXPECT_EQ(goods(), (Ids{4, 1, 11}));
  EXPECT_EQ(G::workShopInfo.forceCost, 12u);

  G::activityIsOpen = G::s_isDiscountActivity = true;
  G::s_activityIdAndDiscount[7] = {true, 60};
  deliver(2377, u8{0}, 80u, u8{0}, u8{0});
  EXPECT_EQ(G::workShopInfo.forceCost, 30u);
}

TEST_F(City, ALevyBringsAnEventWhoseOutcomesAreApplied) {
  deliver(2368, u8{50}, u8{0}, u8{1}, u8{0}, 30u, 12u, 0u);
  EXPECT_EQ(G::collectionInfo.itemIds, Ids{12});
  EXPECT_EQ(G::collectionInfo.perDayCollectionNum, 1);
  EXPECT_TRUE(G::isHaveContribute && !G::isHaveGoldenCoins);
  EXPECT_EQ(cooldownLeft(Slot::Levy), 30);
  G::collectionRewards = {{{5, 60}, {9, 1}}};
  deliver(2370, u8{0});
  EXPECT_EQ(G::collectionInfo.percent, 100);
  EXPECT_EQ(G::collectionInfo.perDayCollectionNum, 0);
}

TEST_F(City, TheDraftIsLimitedByFoodAndBarracks) {
  for (auto [soldiers, food, most] :
       {std::tuple{215'000u, u64{1000}, 4000}, {215'000u, u64{1} << 40, 10'000}, {300'000u, u64{1000}, 0}}) {
    deliver(2332, soldiers, food, u8{0});
    EXPECT_EQ(G::maxDraftNum, most);
  }
  EXPECT_EQ(link.sentIds(), Ids{});
  CityBattleMenuStatics::isCanZB = G::s_isInCSBattle = G::s_isCSDraft = true;
  deliver(2332, 0u, u64{0}, u8{0});
  EXPECT_EQ(link.sentIds(), (Ids{922, 575}));
}

}  // namespace
