#include "horses/rushes.h"
#include "horses/stable/show_area.h"
#include "horses/stable/stable_page.h"
#include "host/server/sample.h"
#include "protocol/account.h"
#include "protocol/city.h"
#include "protocol/requests/account.h"
#include "protocol/requests/horses.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/going_home.h"
#include "support/own_city.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/notices.h"
#include "ui/widgets/text_input.h"

using namespace horses;
using Page = HorseDialog;

namespace {

constexpr int kRedHare = 521, kShadow = 522, kLightning = 524;  // rows of the lists

void knowHorses(Robot& r, const std::string&) {
  Packet_C2S_HorseInfo().send();
  r.answered();
  GlobelValue::s_horseId = 1;
}

Robot& enter(Robot& r, const std::function<void(Lord&)>& change = {}) {
  return r.logIn(change).open("HorseDialog").answered();
}

// Each answer is followed by the list.
Robot& done(Robot& r) { return r.answered().run(0.3).answered(); }

Robot& pick(Robot& r, int row) { return r.tapTag(Page::kList).tapTag(row).run(0.1); }

Robot& tell(Robot& r, std::vector<HorseInfo> owned, u32 rushes = 0, u32 places = 0) {
  Packet_S2C_HorseInfo stable;
  stable.horses = std::move(owned);
  stable.rushCountToday = rushes;
  stable.trainPlacesBought = places;
  return r.answer(stable).run(0.2);
}

Robot& enterWith(Robot& r, std::vector<HorseInfo> owned) {
  return tell(r.logIn().withhold<Packet_C2S_HorseInfo>().open("HorseDialog"), std::move(owned));
}

Robot& typeCount(Robot& r, const char* digits) {
  return r.tap(r.find<TextFieldTTFDefaultTest>()->field()).type(digits);
}

int shown(Robot& r, const std::string& pictureName) {
  const auto sprites = r.all<Sprite>();
  return std::count_if(sprites.begin(), sprites.end(), [&](Sprite* sprite) {
    return sprite->visibleWithAncestors() && sprite->pictureName().starts_with(pictureName);
  });
}
int litStars(Robot& r) { return shown(r, "d997_2.png"); }

}  // namespace

TOUR_WINDOWS("src/horses", .prepare = knowHorses);

TEST(Stable, UnlocksTrainsAndRushesIntoTheNextStage) {
  Robot r;
  goHome(r.logIn()).tap("d857_4.png").answered();
  pick(r, kLightning).tapTag(Page::kUnlock);
  EXPECT_TRUE(r.toasted("horse.error.text04"));
  pick(r, kShadow).run(4).snapshot("locked").tapTag(Page::kHelp);
  EXPECT_FALSE(r.sees("horse.info.text27"));
  EXPECT_TRUE(r.tapTag(Page::kUnlock).run(0.5).toasted("horse.info.text42"));
  EXPECT_FALSE(done(r.run(1)).waiting());
  EXPECT_FALSE(r.sees("horse.info.text29"));

  EXPECT_TRUE(r.tapTag(Page::kRush).toasted("horse.info.text36"));
  EXPECT_TRUE(done(r.tapTag(Page::kTrain)).toasted("horse.info.text31"));
  EXPECT_TRUE(r.sees("训练位 1/1") && r.sees("每分钟经验 900（+0）") && r.sees("成就加成 1800"));

  const i64 gold = player::gold();
  r.run(4).tapTag(Page::kRush).snapshot("rush").tap("c206_1.png").tap("comfirm");
  EXPECT_TRUE(done(r).sees("60/100"));
  EXPECT_TRUE(done(r.tapTag(Page::kRush)).sees("20/100") && r.toasted("-20黄金"));
  EXPECT_EQ(litStars(r), 1);
  for (int rush = 3; rush <= 16; ++rush) done(r.tapTag(Page::kRush));
  EXPECT_EQ(litStars(r), 9);

  done(r.run(5).tapTag(Page::kRush));  // from 960 of 1000
  EXPECT_TRUE(r.toasted("获得经验 60") && r.toasted("horse.info.text43"));
  EXPECT_TRUE(r.sees("20/200") && r.sees("d1001_1.png"));
  EXPECT_EQ(litStars(r), 0);
  EXPECT_EQ(player::gold(), gold - 10 - 20 - 15 * 30);
  EXPECT_TRUE(r.sees(std::to_string(player::gold())));
}

TEST(Stable, LookingAtItDoesNotRaiseHisPower) {
  Robot r;
  r.logIn();
  const int power = player::power();
  r.open("HorseDialog").answered().run(0.3);
  EXPECT_EQ(player::power(), power);
}

TEST(Stable, AOneKeyRunEndsWithTheGold) {
  Robot r;
  enter(r, [](Lord& lord) { lord.character.gold = 65; });
  done(r.tapTag(Page::kTrain)).tapTag(Page::kOneKey);
  typeCount(r, "5").tapTag(520).tap("comfirm").run(0.5);
  for (int rushes : {1, 2, 3}) {
    EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrainRush>(), rushes);
    EXPECT_FALSE(r.sees("horse.info.text09"));
    r.run(1);
  }
  EXPECT_TRUE(r.toasted("horse.error.text01"));
  EXPECT_TRUE(r.run(3).sees("horse.info.text09"));
  EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrainRush>(), 3);
  EXPECT_EQ(player::gold(), 5);
}

TEST(Stable, AOneKeyRunIsForVip6) {
  Robot r;
  r.logIn();
  for (auto [vip, offered] : {std::pair{5, false}, {6, true}}) {
    GlobelValue::accinfo.vipLevel = vip;
    EXPECT_EQ(r.open("HorseDialog").answered().sees("horse.info.text48"), offered) << vip;
    r.tapTag(Page::kClose);
  }
}

TEST(Stable, NoRushGoesOutWhileOneIsUnanswered) {
  Robot r;
  done(enter(r).tapTag(Page::kTrain)).withhold<Packet_C2S_HorseTrainRush>();
  r.find<Page>()->beginOneKeyTrain(5);
  r.run(3).tapTag(Page::kOneKey);
  EXPECT_FALSE(r.tapTag(Page::kRush).asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrainRush>(), 1);

  r.tapTag(Page::kClose).answer(Packet_S2C_HorseTrainRush()).run(2);
  EXPECT_FALSE(r.find<Page>() || r.waiting());
}

TEST(Stable, FeedsAHorseAndTellsOfIt) {
  Robot r;
  pick(enter(r), kRedHare).tapTag(Page::kFeed).tap("market.max").tap("seatrade.sure");
  EXPECT_TRUE(r.toasted("horse.info.text98"));  // it needs nothing
  r.tap("seatrade.nosure").run(4).tapTag(Page::kList).snapshot("list").tap("的卢").run(0.1).tapTag(Page::kFeed);
  EXPECT_TRUE(typeCount(r, "99999999999999999999").sees("可获得经验 1400000"));  // 1100000 are missing
  done(r.snapshot("feed").tap("seatrade.sure"));
  EXPECT_EQ(r.sent<Packet_C2S_HorseFeedForage>().bloodLine, 3);
  EXPECT_TRUE(r.sees("300000/1000000") && r.sees("28"));

  r.run(5).tapTag(Page::kDetails);
  EXPECT_TRUE(r.sees("1阶/2阶") && r.sees("0星") && r.sees("檀溪"));
  EXPECT_TRUE(r.tapTag(kRedHare).sees("10星") && r.sees("日行千里") && !r.sees("檀溪"));
  r.tapTag(200).run(0.1).tapTag(Page::kAttributes).answered();
  EXPECT_TRUE(r.sees("+100") && r.sees("+3%"));  // 40 of the one, 20 + 10 x 4 of the other
}

TEST(Stable, InspiresAHorseAtItsPeak) {
  Robot r;
  pick(enter(r), kRedHare).tapTag(Page::kTrain).tapTag(Page::kOneKey);
  EXPECT_TRUE(r.toasted("horse.error.text02") && r.toasted("horse.info.text99"));
  done(r.run(4).tap("horse.info.text91").snapshot("inspire").tap("comfirm")).run(1).snapshot("inspired");
  EXPECT_TRUE(r.sees("属性提升15%") && r.sees("00:59:5") && !r.waiting());
  EXPECT_EQ(shown(r, "QT176"), 1);

  r.answer<Packet_S2C_HorseInspire>(u32{4}, u32(player::serverNow() + 3)).run(0.3).tapTag(Page::kRush);
  EXPECT_TRUE(r.toasted("horse.error.text09"));
  EXPECT_FALSE(r.run(4).sees("horse.info.text92"));
  EXPECT_TRUE(r.tapTag(Page::kRush).asked());
}

TEST(Stable, AnInspireOutlivesTheGame) {
  Robot r;
  r.logIn();
  Packet_C2S_HorseInspire::of(1).send();
  r.answered();
  GlobelValue::s_horseInspire = {};
  Packet_C2S_LoadCharInfo().send();
  r.answered();
  EXPECT_EQ(GlobelValue::s_horseInspire.blood, 1u);
}

TEST(Stable, SellsTwoTrainingPlaces) {
  Robot r;
  enter(r, [](Lord& lord) { lord.character.gold = 3499; });
  u16& city = GlobelValue::buildings[0]->level;
  const int level = std::exchange(city, 174);
  EXPECT_TRUE(r.tapTag(Page::kBuyPlace).toasted("horse.error.text05"));
  city = 175;
  EXPECT_TRUE(done(r.tapTag(Page::kBuyPlace).tap("comfirm")).sees("训练位 0/2"));
  city = 189;
  EXPECT_TRUE(r.tapTag(Page::kBuyPlace).toasted("horse.error.text06"));
  city = level;
  EXPECT_TRUE(r.tapTag(Page::kBuyPlace).tap("comfirm").toasted("horse.error.text07"));

  tell(r, {{1}, {10, 0, 1}, {20, 0, 1}}, 0, 1);
  EXPECT_TRUE(r.tapTag(Page::kTrain).toasted("horse.info.text30"));
  EXPECT_FALSE(tell(r, {{1}, {10, 0, 1}, {20, 0, 1}}, 0, 2).sees("c295_1.png"));
  EXPECT_TRUE(r.tapTag(Page::kTrain).waiting());
}

TEST(Stable, TrainsMoreHorsesAtOnceInALargeCity) {
  Robot r;
  const Page& page = *enterWith(r, {{1}}).find<Page>();
  for (auto [level, bought, places] : {std::tuple{169, 1, 1}, {170, 1, 2}, {189, 2, 2}, {190, 2, 3}}) {
    setBuildingLevel(0, level);
    GlobelValue::s_horseInfo.trainPlacesBought = bought;
    auto& owned = GlobelValue::s_horseInfo.horses = {{1}};
    for (u32 ident = 10; int(owned.size()) < places; ident += 10) owned.push_back({ident, 0, 1});
    EXPECT_TRUE(page.IsHaveHorseTrain()) << level;
    owned.push_back({30, 0, 1});
    EXPECT_FALSE(page.IsHaveHorseTrain()) << level;
  }
}

TEST(Stable, AGrownHorseUnlocksWhatItsEarlierStageWould) {
  Robot r;
  tables::put(XML_NAME::Horses, R"(<H><Horse ident="12" blood="1" star="4" starExp="300"/>
      <Horse ident="14" blood="1" star="4" starExp="300"/>
      <Horse ident="50" blood="2" star="4" starExp="300"><UnlockCondition>
      <Condition type="1" contentId="12" value="3"/><Condition type="2" value="9"/></UnlockCondition></Horse></H>)");
  Page& page = *enterWith(r, {{14}}).find<Page>();
  page.m_horseId = 50;
  EXPECT_TRUE(page.isUnlockHorse());
}

TEST(Stable, ShowsWhatHalfAMinuteOfTrainingBrought) {
  Robot r;
  tables::put(XML_NAME::Horses, R"(<Horses><Horse ident="1" blood="1" star="12" starExp="100" nextID="0"/></Horses>)");
  enterWith(r, {{1, 850, 1}}).forgetSent().run(30.1, 0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_HorseInfo>(), 1);
  EXPECT_TRUE(tell(r, {{1, 1200, 1}}).toasted("获得经验 350"));
  EXPECT_EQ(shown(r, "QT161"), 2);
  EXPECT_EQ(litStars(r), 10);
  EXPECT_EQ(r.run(1.6).timesSent<Packet_C2S_HorseInfo>(), 2);
  EXPECT_TRUE(tell(r, {{1, 1200, 1}}).sees("horse.info.text91"));
}

TEST(Stable, StaysAliveAfterALongLookAtALockedHorse) {
  Robot r;
  pick(enter(r), kShadow).run(31, 0.1).tapTag(Page::kUnlock).run(1.5);
  EXPECT_TRUE(done(done(r).tapTag(Page::kTrain)).sees("horse.info.text38"));
}

TEST(Stable, AnEmptyOneOffersTheFirstHorseAndAnUnknownHorseDoesNothing) {
  Robot r;
  EXPECT_TRUE(enterWith(r, {}).sees("的卢") && r.sees("horse.info.text29"));
  GlobelValue::s_horseId = 777;
  tell(r, {{777, 5}}).tapTag(Page::kTrain).tapTag(Page::kDetails);
  EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrain>(), 0);
  EXPECT_TRUE(r.sees("horse.info.text28"));
}

TEST(Stable, ShowsABloodLineInTheChat) {
  Robot r;
  enter(r).find<CCHorseShowArea>()->showItem(3);
  r.tap("chat.all");
  EXPECT_EQ(bytesOf(r.sent<Packet_C2S_ShowHorse>()), bytesOf(Packet_C2S_ShowHorse::of(1, 3)));
  EXPECT_FALSE(r.sees("horse.info.text95"));
}

TEST(Rushes, GetDearerWithinADayAndCheaperInADiscount) {
  tables::put(XML_NAME::HorseTraining, R"(<H><TrainingPayment><Type num="1" cost="10"/><Type num="2" cost="20"/>
      </TrainingPayment></H>)");
  const auto prices = [] {
    std::vector<i64> all;
    for (u32 today : {0, 1, 2}) {
      GlobelValue::s_horseInfo.rushCountToday = today;
      all.push_back(rushPrice());
    }
    return all;
  };
  EXPECT_EQ(prices(), (std::vector<i64>{10, 20, 20}));
  GlobelValue::activityIsOpen = GlobelValue::s_isDiscountActivity = true;
  GlobelValue::s_activityIdAndDiscount[34] = {true, 80};
  EXPECT_EQ(prices(), (std::vector<i64>{8, 16, 16}));

  GlobelValue::accinfo.vipLevel = 3;
  EXPECT_EQ(rushesLeft(), 9 - 2);
}

TEST(Training, BringsMoreExperienceForAchievements) {
  for (auto [points, perMinute] : {std::pair{3000, 1800}, {4000, 3000}, {5000, 4200}, {6000, 7200}}) {
    GlobelValue::s_horseInfo.achieve = points;
    EXPECT_EQ(Page::getAchieveNum(), perMinute) << points;
  }
}

TEST(StarProgress, HoldsForOddStagesAndExperience) {
  const XmlRecords stages = tables::put(XML_NAME::Horses, R"(<Horses><Horse star="5" starExp="500"/>
      <Horse star="5"/><Horse star="0" starExp="500"/></Horses>)")
                                .children("Horse");
  const struct {
    int stage;
    i64 exp;
    int lit;
    float ratio;
    const char* text;
  } cases[] = {{0, 1234, 2, 0.468f, "234/500"}, {0, 2500, 5, 1, "500/500"}, {0, i64{1} << 32, 5, 1, "500/500"},
               {0, -700, 0, 0, "0/500"},        {1, 900, 0, 0, "0/0"},      {2, 0, 0, 1, "500/500"}};
  for (const auto& c : cases) {
    const StarProgress progress(stages[c.stage], c.exp);
    EXPECT_EQ(std::tuple(progress.lit, progress.ratio(), progress.text()), std::tuple(c.lit, c.ratio, c.text)) << c.exp;
  }
}

TEST(Stable, AHorseThatGrowsMeanwhileTakesNeitherThePageNorTheGold) {
  Robot r;
  r.withhold<Packet_C2S_HorseTrainRush>();
  enterWith(r, {{20, 100, 1}, {1, 3400000, 1}}).find<Page>()->beginOneKeyTrain(5);
  r.answer<Packet_S2C_HorseTrainRush>(20u, 2u, i64{160}, 0u, 0u, 1u).answer<Packet_S2C_HorseLevelUp>(0u, 2u).run(0.2);
  tell(r, {{20, 160, 1}, {2, 0, 1}}, 1).run(1);
  EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrainRush>(), 2);
  EXPECT_EQ(r.sent<Packet_C2S_HorseTrainRush>().bloodLine, 2u);
}

TEST(Stable, ForageGoesToTheHorseThatHeHasTurnedTo) {
  Robot r;
  enterWith(r, {{1, 3400000, 1}, {20, 0, 0}}).withhold<Packet_C2S_HorseTrainRush>();
  setDontAskAgain(98);
  pick(r.tapTag(Page::kRush).run(6.5, 0.05), kShadow);
  r.answer<Packet_S2C_HorseTrainRush>(2u, 3u, i64{0}, 0u, 0u, 1u).run(0.3);
  EXPECT_EQ(GlobelValue::s_horseId, 20);
}

TEST(Stable, AHorseThatGrowsBeforeHisEyesIsNotLocked) {
  Robot r;
  r.logIn().open("HorseDialog").answered().run(0.5).withhold<Packet_C2S_HorseInfo>();
  r.answer<Packet_S2C_HorseLevelUp>(u32{0}, u32(GlobelValue::s_horseId + 1)).run(0.3);
  EXPECT_FALSE(r.sees("horse.info.text29"));
}

TEST(Stable, AHorseThatGrewWhileHeWasAwayIsHisStill) {
  Robot r;
  enterWith(r, {{1, 3400000, 1}}).tapTag(Page::kClose).run(0.3).answer<Packet_S2C_HorseLevelUp>(0u, 2u);
  EXPECT_FALSE(tell(r.open("HorseDialog"), {{2, 100, 1}}).sees("horse.info.text29"));
}

TEST(Stable, NoSecondMealIsOfferedToAFullHorse) {
  Robot r;
  const auto full = [&r]() -> Robot& {
    Packet_S2C_HorseInfo stable;
    stable.horses = {{3, 7000000, 0}};
    stable.forage = 30;
    return r.answer(stable).run(0.3);
  };
  r.logIn().withhold<Packet_C2S_HorseInfo>().withhold<Packet_C2S_HorseFeedForage>().open("HorseDialog");
  GlobelValue::s_horseId = 3;
  full().tapTag(Page::kFeed).tap("market.max").tap("seatrade.sure");
  r.answer<Packet_S2C_HorseFeedForage>(3u, 0u, i64{14000000}, 0u).run(0.2).tapTag(Page::kFeed);
  EXPECT_FALSE(r.sees("market.max"));
  EXPECT_TRUE(full().tapTag(Page::kFeed).sees("market.max"));
}

TEST(Stable, AHorseThatHasBecomeFullOrReachedItsPeakUnderTheQuestionIsNotRushed) {
  for (const auto& [before, after, told] :
       {std::tuple{HorseInfo{1, 3400000, 1}, HorseInfo{1, 3500000, 0}, "horse.info.text36"},
        {{3, 13999000, 1}, {3, 14000000, 1}, "horse.info.text99"}}) {
    Robot r;
    enterWith(r, {before}).tapTag(Page::kRush);
    ASSERT_TRUE(r.asked());
    EXPECT_TRUE(tell(r, {after}).tap("comfirm").toasted(told));
    EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrainRush>(), 0) << told;
  }
}

TEST(Stable, HelpAndListShowAllTheyHold) {
  Robot r;
  std::string line, lines;
  for (int sign = 0; sign < 100; ++sign) line += "马";
  tables::putText("horse.info.text28", line);
  r.logIn().open("HorseHelpDialog").run(0.3);
  for (const Label* text : r.all<Label>()) {
    if (text->text() == line) EXPECT_LE(text->worldBox().right(), text->ancestor<ScrollView>()->viewRect().right());
  }
  director().replaceAllScenes(make<Scene>());
  r.settle();

  for (int i = 1; i <= 10; ++i)
    lines += strf(R"(<Blood ident="%d" name="line%d" canShow="%d"/>)", i, i, i < 3 || i > 5);
  tables::put(XML_NAME::HorseBlood, "<B>" + lines + "</B>");
  r.open("CCHorseListDialog").run(0.3).drag({400, 100}, {400, 400}).run(1);
  const Label* last = nullptr;
  for (const Label* text : r.all<Label>()) last = text->text() == "line10" ? text : last;
  ASSERT_TRUE(last);
  EXPECT_TRUE(last->ancestor<ScrollView>()->viewRect().contains(last->worldBox().centre()));
}

TEST(Stable, ASecondTapEndsNoTrainingThatHasJustBegun) {
  Robot r;
  enter(r).withhold<Packet_C2S_HorseInfo>().tapTag(Page::kTrain).answered().run(0.6).tapTag(Page::kTrain);
  EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrain>(), 1);
}

TEST(Stable, TrainingBringsWhatThePageNames) {
  Robot r;
  enter(r).tapTag(Page::kTrain).answered();
  EXPECT_TRUE(r.sees("300000/700000") && r.sees("每分钟经验 900（+0）") && r.sees("成就加成 1800"));
  EXPECT_TRUE(r.run(70, 0.1).sees("302700/700000"));
}

TEST(Stable, TheInspireStandsAloneThoughTheTrainingGoesOn) {
  Robot r;
  enterWith(r, {{3, 14000000, 1}}).answer<Packet_S2C_HorseInspire>(3u, u32(player::serverNow() + 60)).run(1.2);
  EXPECT_TRUE(r.sees("属性提升5%"));
  EXPECT_FALSE(r.sees("每分钟经验"));
  GlobelValue::s_horseId = 1;
  EXPECT_FALSE(r.run(0.1).sees("属性提升5%")) << "another horse";
}

TEST(Stable, ASecondQuickTapPaysForNoDearerRush) {
  Robot r;
  done(enter(r).tapTag(Page::kTrain)).run(0.6);
  setDontAskAgain(98);
  const auto buttons = r.buttons();
  const Vec at = r.placeOf(*std::ranges::find(buttons, Page::kRush, &Node::tag));
  for (int rushes : {1, 2}) {
    for (int tap = 0; tap < 2; ++tap) r.press(at).lift().answered().run(0.1);
    EXPECT_EQ(r.timesSent<Packet_C2S_HorseTrainRush>(), rushes);
    r.run(0.6);
  }
}

TEST(Stable, AHorseThatGrowsBehindItsDetailsCanStillBeLookedAt) {
  constexpr int kWhiteForehead = 523;
  Robot r;
  enterWith(r, {{1, 100, 1}, {11, 2000, 0}}).tapTag(Page::kDetails).run(0.2);
  r.tapTag(kRedHare).run(0.2);
  tell(r, {{2, 0, 1}, {11, 2000, 0}});
  EXPECT_TRUE(r.tapTag(kWhiteForehead).sees("檀溪"));
}
