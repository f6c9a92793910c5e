// Whatever raises or lowers the lord's power counts when the answer comes, also if he has closed the window by then.

#include "config/fight_power.h"
#include "family/beauties/beauty_tab.h"
#include "family/talk/talk_screen.h"
#include "horses/stable/stable_page.h"
#include "host/server/sample.h"
#include "host/server/samples/family_home.h"
#include "protocol/beauties.h"
#include "protocol/formation.h"
#include "protocol/requests/account.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/horses.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/late_answers.h"
#include "ui/kit/kit.h"

namespace {

constexpr u32 kFriend = 1, kCourted = 5, kFirstHorse = 1, kCombatResearch = 1;

struct PowerCase {
  const char* name;
  std::function<void(Robot&)> change;
  std::function<void(Lord&)> before = {};
};

std::ostream& operator<<(std::ostream& out, const PowerCase& c) { return out << c.name; }

// He gives the order in a window and leaves it; then comes the answer.
template <class Order>
std::function<void(Robot&)> leftAfter(std::function<void(Robot&)> order) {
  return [order](Robot& r) {
    order(r.withhold<Order>());
    ASSERT_EQ(r.timesSent<Order>(), 1);
    r.run(0.6).scene()->removeAllChildren();
    answersCome<Order>(r.run(0.3));
  };
}

template <class Request>
std::function<void(Robot&)> ordered(Request request) {
  return [request](Robot&) { request.send(); };
}

void tapAll(Robot& r, std::initializer_list<const char*> words) {
  for (const char* word : words) r.tap(word).run(0.6);
}

family::BeatyTalkLayer* meet(Robot& r, u32 woman) {
  const family::Beauty her(woman);
  auto* talk = make<family::BeatyTalkLayer>(r.scene(), woman, her.intimacy(), family::kFromSearch);
  r.show(talk, 60).answered();
  return talk;
}

void unmarried(Lord& lord) { lord.kept<Home>().wifeId = 0; }

const PowerCase kCases[] = {
    {"SoulBeasts", leftAfter<Packet_C2S_GeneralSoulLevelUp>([](Robot& r) {
       r.open("CCNewGeneralSoulDialog").answered().run(0.2);
       tapAll(r, {"generalsoul.text2", "generalsoul.inject1", "generalsoul.inject3"});
     })},
    {"AnIntimateWon",
     leftAfter<Packet_C2S_BosomFriendDearWith>([](Robot& r) { meet(r, kCourted)->beBosomCallback(); })},
    {"AnIntimateLeft", leftAfter<Packet_C2S_BosomFriendDearWith>([](Robot& r) {
       auto* tab = r.open("AttributeDialog").answered().find<family::WonBeautiesTab>();
       tab->chooseWoman(kFriend);
       tab->part(family::WonBeautiesTab::kPaid);
     })},
    {"AWedding", leftAfter<Packet_C2S_BosomFriendMarry>([](Robot& r) {
       meet(r, kFriend)->talkCallback();
       r.answered().run(1).tap("comfirm");
     }),
     unmarried},
    {"AHorse",
     [](Robot& r) {
       leftAfter<Packet_C2S_HorseFeedForage>([](Robot& r) {
         GlobelValue::s_horseId = kFirstHorse;
         r.open("HorseDialog").answered().run(0.2).find<horses::HorseDialog>()->feedForage(2);
         r.withhold<Packet_C2S_HorseInfo>();  // what he asks later is answered later
       })(r);
       answersCome<Packet_C2S_HorseInfo>(r);
     }},
    {"AnEpiphany", ordered(Packet_C2S_GeneralEpiphany::of(4))},
    {"ADecomposedGeneral", ordered(Packet_C2S_RebuildGeneral::of(3))},
    {"AGeneralWhomTheServerTellsAnew",
     [](Robot& r) {
       r.tell([](Reply& reply) {
         reply.lord.general(2)->soldierMax += 10000;
         reply.general(2);
       });
     }},
    {"AGeneralWhoseTroopGrows",
     [](Robot& r) {
       r.tell([](Reply& reply) {
         constexpr u8 kSoldierMax = 6;
         Packet_S2C_UpdateGeneralInfo news;
         news.updates = {{2, kSoldierMax, reply.lord.general(2)->soldierMax += 10000}};
         reply(news);
       });
     }},
    {"AnEtch", leftAfter<Packet_C2S_EtchedHouseBrand>([](Robot& r) {
       r.open("CEtchItemDialog").answered().tapAt({465, 50});
     }),
     [](Lord& lord) { lord.bag.resize(2); }},
    {"ARaisedEtch",
     [](Robot& r) {
       Packet_C2S_LoadSingleEquipmentInfo::of(1).send();
       r.answered();
       Packet_C2S_EtchedHouseStampUpgrade::of(1, 30, 10).send();
     },
     [](Lord& lord) { lord.item(1)->detail.etchStamp2 = 10; }},
    {"ABetterSword", [](Robot& r) { Packet_C2S_EtchedHouseCasting::of(r.lord().itemOfKind(102)->dbId, 0, 0).send(); }},
    {"TheMainBuilding", ordered(Packet_C2S_CityLvlUp::of(player::kMainBuilding))},
    {"Research", ordered(Packet_C2S_TechnologyIntersify::of(kCombatResearch, 1))},
    {"AHigherPost", [](Robot& r) { r.tell([](Reply& reply) { reply.lord.character.prestige += 200'000; }); }},
    {"AHigherStage", ordered(Packet_C2S_GeneralAppointStageUpgrade()),
     [](Lord& lord) { lord.character.appointStage = 1; }},
};

class PowerChange : public testing::TestWithParam<PowerCase> {};

void hearOfAll(Robot& r) {
  Packet_C2S_TechnologyLoad().send();
  Packet_C2S_HorseInfo().send();
  Packet_C2S_GeneralSoulInfo().send();
  Packet_C2S_BosomFriendSysInfo().send();
  Packet_C2S_BosomFriendNpcInfo().send();
  Packet_C2S_BosomFriendInfo().send();
  for (const FormationMember& member : roster::defaultFormation()->members)
    Packet_C2S_SwornConditionInfo::of(member.generalId).send();
  r.answered();
  if (const u32 wife = GlobelValue::bosomFriendSysInfo.wifeId) Packet_C2S_BosomFriendPersonalInfo::of(wife).send();
  r.answered();
}

TEST_P(PowerChange, CountsThoughHeDoesntWaitForIt) {
  Robot r;
  r.logIn(GetParam().before);
  const i64 before = player::power();
  hearOfAll(r);
  EXPECT_EQ(player::power(), before) << "a look at what he has raises it";
  GetParam().change(r);
  const i64 counted = (r.answered(), player::power());
  EXPECT_NE(counted, before);
  hearOfAll(r);
  EXPECT_EQ(player::power(), counted);
  EXPECT_EQ(FightPower::resetFormationPower(), counted);
  Packet_C2S_LoadCharInfo().send();
  EXPECT_EQ((r.answered(), player::power()), counted) << "the next login tells another one";
}

INSTANTIATE_TEST_SUITE_P(Veteran, PowerChange, testing::ValuesIn(kCases), [](const auto& c) { return c.param.name; });

}  // namespace
