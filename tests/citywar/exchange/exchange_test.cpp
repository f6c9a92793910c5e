#include "protocol/bag.h"
#include "protocol/character.h"
#include "protocol/city_defense.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/items/credit_pages.h"

TOUR_WINDOWS("src/citywar/exchange");

TEST(CreditExchange, TheMostOfAnOfferIsWhatTheCreditBuysAndPrestigeHasACap) {
  tables::loadSampleWorld();
  tables::put(XML_NAME::CityFightExchange, R"(<T><Etched><Item refId="12" quality="3" price="150"/></Etched>
      <Resource><Item refId="3" value="1" price="30"/><Item refId="4" value="200" price="1"/></Resource></T>)");
  GlobelValue::charInfo.prestige = 999500;
  struct Row {
    CreditOffer::Kind kind;
    int id;
    u32 credit;
    i64 cost, amount;
  };
  for (const Row& each : {Row{CreditOffer::kEtch, 3 << 16 | 12, 700, 600, 4},
                          {CreditOffer::kResource, 3, 100, 90, 3},
                          {CreditOffer::kResource, 4, 1, 1, 200},
                          {CreditOffer::kResource, 4, 1000, 2, 400}}) {
    GlobelValue::s_cityBattleShowCredit.credit = each.credit;
    const CreditOffer offer = CreditOffer::find(each.kind, each.id);
    EXPECT_EQ(offer.costOf(offer.mostSteps()), each.cost) << each.credit;
    EXPECT_EQ(offer.amountOf(offer.mostSteps()), each.amount) << each.credit;
  }
}

TEST(CreditExchange, HeSpendsOnEachOfTheFourPagesButNotBeyondHisCredit) {
  Robot r;
  r.enterCity().answered().run(1.1).tap("f222.png").answered().tap("crossplunder.text6");
  const struct {
    const char* tab;
    CreditOffer::Kind kind;
    bool counted, confirmed;
  } pages[] = {{"资源", CreditOffer::kResource, true, true},
               {"刻印", CreditOffer::kEtch, true, false},
               {"名品", CreditOffer::kFamily, true, false},
               {"装备", CreditOffer::kItem, false, true}};
  for (const auto& page : pages) {
    SCOPED_TRACE(page.tab);
    const i64 left = cityBattleCredit() - CreditOffer::all(page.kind).at(0).price;
    r.tap(page.tab).tap("cities.battle.text85");
    if (page.counted) r.tapTag(4);
    if (page.confirmed) r.tap("comfirm");
    r.answered();
    EXPECT_EQ(cityBattleCredit(), left);
    EXPECT_TRUE(r.sees(std::to_string(left)) && r.toasted("获得"));
    r.run(8, 0.5);
  }
  Protocol::Packet_S2C_BuyEquipment notBought;
  notBought.buyByte = 1;
  r.withhold<Protocol::Packet_C2S_BuyEquipment>().tap("cities.battle.text85").tap("comfirm");
  r.answer(notBought).run(0.2);
  EXPECT_FALSE(r.toasted("获得"));
  EXPECT_FALSE(r.waiting());

  r.answer<Protocol::Packet_S2C_CityDefenseBattleShowCredit>(u32{0}).tap("cities.battle.text85");
  EXPECT_TRUE(r.toasted("cities.battle.text87") && !r.asked());
}
