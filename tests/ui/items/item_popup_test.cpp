#include "ui/items/item_popup.h"

#include "config/texts.h"
#include "host/server/lord.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/equipment.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "ui/items/etch_popup.h"
#include "ui/items/piece_detail.h"
#include "ui/items/rewards.h"
#include "ui/kit/pieces.h"

using namespace Protocol;

namespace {

constexpr u32 kFineSword = 1, kFineArmour = 2, kPlainSword = 7;

ItemInfoPanel* popUp(Robot& r, u32 uid) {
  auto* panel = make<ItemInfoPanel>();
  fitToScreen(panel);
  r.show(panel);
  panel->showItem(uid, {320, 50});
  r.answered().run(0.1);
  return panel;
}

}  // namespace

TEST(ItemPopup, FetchesTheDetailAndOffersTheLockOnlyForFinePieces) {
  Robot r;
  ItemInfoPanel* panel = popUp(r.logIn(), kFineSword);
  EXPECT_TRUE(r.snapshot("equipment").sees("青釭剑") && r.sees("60级") && r.sees("eq.unlock"));
  panel->showItem(kPlainSword, {320, 50});
  EXPECT_FALSE(r.sees("60级"));
  EXPECT_TRUE(r.answered().run(0.1).sees("30级"));
  EXPECT_FALSE(r.sees("eq.unlock"));
}

TEST(ItemPopup, TheLockFollowsTheServerAndUnlocksInTheModeItWasLockedIn) {
  Robot r;
  ItemInfoPanel* panel = popUp(r.logIn(), kFineSword);
  r.withhold<Packet_C2S_EquipBind>();
  r.tap("eq.unlock").tapTag(4).snapshot("lock").tap("comfirm").tap("comfirm").run(0.2);
  EXPECT_EQ(panel->lock(), ItemInfoPanel::Lock::Open);
  EXPECT_TRUE(r.answer<Packet_S2C_EquipBind>(kFineSword, i32{-1}, u8{2}).run(0.1).sees("eq.lock"));

  r.tap("eq.lock").tap("comfirm").run(0.2);
  EXPECT_EQ(r.sent<Packet_C2S_EquipBind>().lockMode, 2);
  EXPECT_EQ(panel->lock(), ItemInfoPanel::Lock::Locked);
  EXPECT_TRUE(r.answer<Packet_S2C_EquipBind>(kFineSword, i32{3}, u8{2}).run(0.1).sees("00:00:0"));
  EXPECT_TRUE(r.run(4).sees("eq.unlock"));
  EXPECT_TRUE(r.tap("eq.unlock").sees("eq.locking.title"));  // there is nothing left to cancel
}

TEST(ItemPopup, ShowsAnItemInChatAndLocksTwoAttributesAtMost) {
  Robot r;
  ItemInfoPanel* panel = popUp(r.logIn(), kFineSword);
  r.tap("eq9").snapshot("show").tap("chat.crops");
  EXPECT_EQ(r.sent<Packet_C2S_ShowEquipment>().channel, 3);

  r.tap("eq9");
  panel->updateInfos(kFineArmour);
  EXPECT_FALSE(r.frame().sees("chat.crops"));  // the channels were offered for the sword

  panel->updateInfos(kFineSword, false, true);
  for (int i = 0; i < 3; ++i) r.tapTag(ItemInfoPanel::kFirstAttributeLockTag + i);
  EXPECT_TRUE(GlobelValue::s_isLockAttri1 && GlobelValue::s_isLockAttri2 && !GlobelValue::s_isLockAttri3);
}

TEST(ItemPopup, EachAttributeLockStandsBesideItsAttribute) {
  constexpr int kSwordKind = 101, kSealKind = 750;  // the seal has a second enchant in place of its second value
  for (int kind : {kSwordKind, kSealKind}) {
    Robot r;
    u32 uid = 0;
    r.logIn([&](practice::Lord& lord) { uid = lord.addItem(kind).dbId; });
    popUp(r, uid)->updateInfos(uid, false, true);
    std::map<std::string, float> captionY;
    std::map<int, float> lockY;
    for (const Node* node : r.nodes()) {
      if (auto* text = dynamic_cast<const TextNode*>(node)) captionY[text->text()] = r.placeOf(node).y;
      lockY[node->tag() - ItemInfoPanel::kFirstAttributeLockTag] = r.placeOf(node).y;
    }
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(lockY[i], captionY[gameText(strf("eq%d", 6 + i))], 5) << kind;
  }
}

TEST(ItemPopup, DescribesWhatIsOnlyInTheTables) {
  Robot r;
  auto* screen = make<Node>();
  fitToScreen(screen);
  r.show(screen);
  auto panel = [&](int place) { return screen->add(make<ItemInfoPanel>(), {160 * place, 50}); };
  panel(0)->showItem(702, 10, 5, 0, -2, 1, 0, 0, 0);
  panel(1)->showKind(1011);
  panel(2)->showKind(1021);
  panel(3)->showKind(802);
  bag::Detail flag;
  flag.dbId = 1102;
  flag.extraAttrs = {{1, 0.05}, {2, 0.125}};
  panel(4)->showFlagItem(flag, false);
  r.snapshot("kinds");
  for (const char* word : {"+192", "打开后获得银币", "精铁", "夔牛鼓", "12.5%"}) EXPECT_TRUE(r.sees(word)) << word;

  EXPECT_TRUE(r.tapTag(1).sees("攻击+10"));
  screen->removeFromParent();
  EXPECT_FALSE(r.find<CCEtchInfoPanel>()->visible());
}

TEST(ItemPopup, NamesWhateverIsShown) {
  Robot r;
  auto* panel = make<ItemInfoPanel>();
  r.show(panel);
  for (const auto& [kind, name] : {std::pair{361, "玄铁"}, {1111, "信物宝匣"}, {608, "家传兵书"}, {1154, "玄武旗"}}) {
    panel->showKind(kind);
    EXPECT_TRUE(r.sees(name));
  }
}

TEST(ItemPopup, LeavingBuildsNoEtchPopup) {
  Robot r;
  EXPECT_EQ(ItemInfoPanel::sharedItemInfoPanel(), ItemInfoPanel::sharedItemInfoPanel());
  ItemInfoPanel::sharedItemInfoPanel()->removeFromParent();
  EXPECT_FALSE(r.find<CCEtchInfoPanel>());
}

TEST(PieceDetail, OnlyTheLatestWishIsServedAndNothingIsAskedForAnEmptyCell) {
  Robot r;
  r.logIn().forgetSent();
  std::vector<u32> shown;
  auto show = [&](const bag::Detail& detail) { shown.push_back(detail.dbId); };
  for (u32 uid : {~u32{0}, kFineSword, kFineArmour}) withDetail(r.scene(), uid, show);
  r.answered().run(0.1);
  withDetail(r.scene(), kFineSword, show);
  EXPECT_EQ(shown, (std::vector{kFineArmour, kFineSword}));
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadSingleEquipmentInfo>(), 2);
}

TEST(Rewards, AreNamedAndCountedAndTheUnknownAreLeftOut) {
  Robot r;
  r.logIn();
  EXPECT_EQ(rewardsText(rewardRows(rewards("6x102x2,6x101,6x99999x1,2x1x100"), Show::Dial)),
            "青釭剑*2,铁剑*1," + rewardRow({2}).name + "*2W");
  rewardToasts({{6, 102, 3}}, Show::Plain, std::string("得{0}共{1}"));
  EXPECT_TRUE(r.frame().toasted("得青釭剑共3"));
}
