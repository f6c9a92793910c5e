#include "host/server/reply.h"
#include "host_window.h"
#include "protocol/beauties.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "ui/generals/beauty_card.h"

using namespace Protocol;
using practice::Lord, practice::Reply;

namespace {

struct Listener : Node, GeneralSidePanel {
  Listener(std::string& heard, const char* name) : heard(heard), name(name) {}
  void onGeneralChosen(u32 id, CCGeneralsPanel&) override { heard += strf("%s%u ", name, id); }
  std::string& heard;
  const char* name;
};

TEST(GeneralsPanel, TellsItsSidePanelsInOrderAndForgetsThoseThatHaveGone) {
  Robot r;
  r.logIn();
  std::string heard;
  auto* window = make<HostWindow>();
  auto* soldiers = window->add(make<Listener>(heard, "soldiers"), {});
  window->generals->setSoldierPanel(soldiers);
  window->generals->setTrainInfoPanel(window->add(make<Listener>(heard, "training"), {}));
  r.show(window->listing({1, 2})).tap("关羽");
  EXPECT_EQ(std::exchange(heard, ""), "training1 soldiers1 training2 soldiers2 ");

  soldiers->removeFromParent();
  r.frame().tap("刘备");
  EXPECT_EQ(heard, "training1 ");
}

TEST(GeneralsPanel, OpensAtTheRememberedRowOrTheLastAndCopesWithNobody) {
  Robot r;
  r.logIn();
  for (auto [remembered, chosen] : {std::pair{3, 3}, {40, int(GlobelValue::generalList.size()) - 1}}) {
    CCGeneralsPanel::index_shared = remembered;
    auto* window = make<HostWindow>()->listing();
    r.show(window);
    const u32 id = GlobelValue::generalList[chosen]->generalId;
    EXPECT_EQ(window->generals->selectGeneralId, id);
    r.press(r.placeOf(window->generals->generalList->child<Node>()->child<Menu>()->childByTag(id)));
    EXPECT_EQ(window->generals->getFingerOnGeneral(), id) << "his row is in sight";
    r.lift();
    window->generals->updateGenerals({}, false);
    EXPECT_EQ(window->generals->selectGeneralId, 0u);
    window->removeFromParent();
  }
}

TEST(GeneralsPanel, TheRememberedRowStandsOnTopAlsoOverAnOfferOfPlaces) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.extraGeneralSlots = 20; });
  const auto& all = GlobelValue::generalList;
  ASSERT_GE(all.size(), 12u);
  for (int row : {0, 3, 6}) {
    CCGeneralsPanel::index_shared = row;
    auto* window = make<HostWindow>()->listing();
    r.show(window);
    const GeneralList* list = window->generals->generalList;
    const Node* head = list->child<Node>()->child<Menu>()->childByTag(all[row]->generalId);
    EXPECT_NEAR(head->position().y + list->contentOffset().y, list->viewSize().height - 6, 0.5) << row;
    window->removeFromParent();
  }
}

TEST(GeneralsPanel, KeepsTheStarsOfExclusiveWeaponsWhenAGeneralIsRenewed) {
  Robot r;
  r.logIn().withhold<Packet_C2S_ExWeaponList>();
  auto* window = make<HostWindow>()->listing();
  r.show(window);
  window->generals->updateExWeaponStar();
  Packet_S2C_ExclusvieWeaponInfo all;
  all.weapons.emplace_back().generalId = window->generals->selectGeneralId;
  ASSERT_TRUE(r.answer(all).run(0.1).sees("d1134_2.png"));
  EXPECT_TRUE(r.tell([](Reply& reply) { reply.general(1); }).frame().sees("d1134_2.png"));
}

TEST(GeneralsPanel, NewsLeaveTheMarksOfThoseWhoTrain) {
  Robot r;
  r.logIn();
  auto* window = make<HostWindow>(em_GeneralType::Training)->listing();
  r.show(window);
  window->generals->setGeneralStatus(GlobelValue::generalList.front()->generalId, true);
  ASSERT_TRUE(r.frame().sees("d470.png"));
  EXPECT_TRUE(r.tell([](Reply& reply) { reply.general(1); }).frame().sees("d470.png"));
}

TEST(GeneralsPanel, TwoListsHearTheSameNews) {
  Robot r;
  r.logIn();
  std::string heard;
  for (const char* name : {"below", "above"}) {
    auto* window = make<HostWindow>();
    window->generals->setTrainInfoPanel(window->add(make<Listener>(heard, name), {}));
    r.show(window->listing({1, 2}));
  }
  heard.clear();
  r.tell([](Reply& reply) { reply.general(1); }).frame();
  EXPECT_NE(heard.find("below1"), std::string::npos);
  EXPECT_NE(heard.find("above1"), std::string::npos);
}

TEST(GeneralsPanel, BuysOnePlaceEvenIfTheListIsRenewedMeanwhile) {
  Robot r;
  r.logIn([](Lord& lord) {
    lord.character.prestige = 1'000'000;
    lord.generals.resize(2);
  });
  auto* window = make<HostWindow>(em_GeneralType::Recruit);
  window->generals->showGeneralNums = true;
  r.withhold<Packet_C2S_AddGeneralNums>().show(window->listing()).tap("d446.png").tap("comfirm");
  r.tell([](Reply& reply) { reply.general(1); }).frame().tap("d446.png");
  EXPECT_FALSE(r.asked());
  EXPECT_EQ(r.timesSent<Packet_C2S_AddGeneralNums>(), 1);

  r.answer<Packet_S2C_AddGeneralNums>(u32{20}).run(0.1);
  EXPECT_TRUE(r.sees("general.generallist.text3"));
  EXPECT_TRUE(r.sees("2/20"));
  EXPECT_FALSE(r.sees("d446.png"));
}

TEST(GeneralsPanel, PlacesGetDearerAndAreRefusedToThePoor) {
  Robot r;
  r.logIn([](Lord& lord) { lord.character.prestige = 1'000'000; });
  int sold = 0;
  for (auto [bought, price] : {std::pair{0, 1000}, {20, 1000}, {30, 3000}, {40, 5000}}) {
    for (bool poor : {true, false}) {
      r.tell([bought = bought, gold = price - poor](Reply& reply) {
        reply.lord.character.extraGeneralSlots = bought, reply.lord.character.gold = gold;
      });
      auto* window = make<HostWindow>()->listing({1});
      r.show(window).tap("d446.png").tap("comfirm");
      EXPECT_EQ(r.sees("general.generallist.text2"), poor) << price;
      EXPECT_EQ(r.timesSent<Packet_C2S_AddGeneralNums>(), sold += !poor) << price;
      EXPECT_EQ(r.answered().run(0.1).lord().character.gold, poor ? price - 1 : 0) << bought;
      r.tap("comfirm");
      window->removeFromParent();
    }
  }
}

TEST(GeneralsPanel, AListOfBeautiesFillsHerCardAndNeverTakesTheRoster) {
  Robot r;
  r.logIn();
  auto* window = make<HostWindow>(em_GeneralType::Formation);
  auto* card = window->add(make<CCBosomFriendInfoPanel>(), {143, 140});
  window->generals->setBosomFriendInfoPanel(card);
  GlobelValue::bosomFriendInfo.friends = {{1, 10, 0}};
  window->generals->updateBosomFriend(GlobelValue::bosomFriendInfo);
  r.show(window).tell([](Reply& reply) { reply.general(2); }).frame().snapshot("beauties");
  EXPECT_TRUE(r.sees("+2%"));
  EXPECT_FALSE(r.sees("关羽"));

  card->updateInfo(2);
  EXPECT_TRUE(r.sees("大乔"));
  EXPECT_FALSE(r.sees("+2%"));
}

}  // namespace
