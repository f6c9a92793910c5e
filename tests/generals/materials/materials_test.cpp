#include "host/server/sample.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "state/assistant_settings.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/tables.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

TOUR_WINDOWS("src/generals/materials");

namespace {

// The first map can be swept, the second is used up, the third is not yet cleared.
void openSources(Robot& r, int orders, int cardPrice = 20) {
  tables::put(XML_NAME::EliteCard, strf(R"(<EliteCard>
      <EliteCard ident="1" value="10"><Reward costType="1" minValue="3" maxValue="4" multiplyLv="0"/>
                                      <Reward costType="3" minValue="20" maxValue="20" multiplyLv="1"/></EliteCard>
      <EliteCard ident="2" value="%d"/></EliteCard>)",
                                        cardPrice));
  r.logIn([orders](Lord& lord) { lord.character.orders = orders; }).withhold<Packet_C2S_EliteInstanceInfo>();
  r.answer<Packet_S2C_EliteInstanceInfo>(1, 5, 0, 1)
      .answer<Packet_S2C_EliteInstanceInfo>(2, 0, 0, 1)
      .answer<Packet_S2C_EliteInstanceInfo>(3, 5, 0, 0);
  r.open("SoldierMaterialGetPanel", {.p = parseJson(R"({"materials": [20, 32, 50, 1]})")});
}

TEST(MaterialSources, SweepsAsOftenAsTheOrdersAllow) {
  Robot r;
  openSources(r, 2);
  r.withhold<Packet_C2S_EliteInstanceAutoAttack>().snapshot("sources").tap("button.sweep");
  r.tap("d388.png").tap("d388.png").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_EliteInstanceAutoAttack>().sweeps, 2u);
  r.answer<Packet_S2C_EliteInstanceAutoAttack>(1, 10, 2).run(0.1);
  EXPECT_EQ(r.toasts(), (std::vector<std::string>{"银币*6", strf("军功*%d", 20 + 40 * r.lord().cityLevel())}));
  EXPECT_FALSE(r.sees("button.sweep"));
}

TEST(MaterialSources, SellsOrdersAndCardsAndLeadsToTheMap) {
  Robot r;
  openSources(r, 0);
  r.tap("button.sweep").tap("comfirm").answered();
  EXPECT_EQ(player::orders(), 1);
  r.tap("button.buy").tap("comfirm").tap("comfirm").answered();
  EXPECT_EQ(r.sent<Packet_C2S_EliteCardBuy>().count, 1u);

  EXPECT_EQ(r.tap("button.goto").sent<Packet_C2S_EliteInstanceInfo>().layerId, 3u);
}

TEST(MaterialSources, AnOrderNamesItsPriceOnce) {
  Robot r;
  openSources(r, 0);
  for (bool asked : {true, false}) {
    GlobelValue::charInfo.orders = 0;
    GlobelValue::charInfo.ordersBought = 1;  // the first is free
    r.run(5).tap("button.sweep");
    if (asked) r.tap("c206_1.png").tap("comfirm");
    EXPECT_EQ(r.toasted("sysset.notice.text19"), !asked);
    EXPECT_EQ(r.answered().timesSent<Packet_C2S_BuyMilitryOrders>(), asked ? 1 : 2);
  }
}

TEST(MaterialSources, KnowsWhatTheAssistantHasSwept) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.orders = 20; });
  auto chore = Packet_C2S_SecretaryNew::of(assistant::kElite);
  chore.choreFields = {1, 1};  // two of the three sweeps of the first map
  chore.send();
  r.answered().open("SoldierMaterialGetPanel", {.p = parseJson(R"({"materials": [20]})")}).answered();
  r.tap("button.sweep").tap("d388.png").tap("d388.png").tap("comfirm");
  EXPECT_EQ(r.sent<Packet_C2S_EliteInstanceAutoAttack>().sweeps, 1u);
}

TEST(MaterialSources, SellsNoCardWithoutAPrice) {
  Robot r;
  openSources(r, 0, 0);
  EXPECT_FALSE(r.tap("button.buy").sees("dialog.supercampaign.text18"));
}

}  // namespace
