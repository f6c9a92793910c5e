/*
 * Covers the dialog in which an account with several roles picks one to enter with. The list
 * packet goes out before the dialog opens, because the dialog is built from the stored list. From
 * there a tap selects a role, and the buttons enter with it, make it the default or, for a name
 * changed by a merge, ask for a new one first. The tests compare the packets sent with the role
 * that was selected.
 */
#include "../forms.h"
#include "login/roles/name_change_dialog.h"
#include "login/roles/role_choice_dialog.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "protocol/requests/account.h"
#include "state/answers.h"
#include "state/store/device.h"
#include "state/user_data.h"
#include "support/window_tour.h"
#include "ui/kit/kit.h"

using namespace login;
using namespace Protocol;

namespace {

// The role at index i gets id 900 + i and server number i + 1, so the second is 901 on 双线2区. The
// default of -1 matches no index and marks no role.
void giveRoles(Robot& r, const std::vector<std::string>& names, int defaultRole = -1) {
  Packet_S2C_AccountMultiInfo list;
  for (int i = 0; i < int(names.size()); ++i)
    list.roles.push_back(
        {strf("双线%d区", i + 1), u64(900 + i), names[i], u8(i), 45, 1200, 86000, 3, 520, i == defaultRole});
  r.answer(list);
}

// The second name has the ending of a merged role, so the tour also shows one that needs renaming.
void giveFiveRoles(Robot& r, const std::string&) { giveRoles(r, {"玄德", "云长--2", "翼德", "子龙", "孔明"}, 0); }

}  // namespace

TOUR_WINDOWS("src/login/roles", .prepare = giveFiveRoles, .veteran = false);

// What counts is the end: two dashes, then digits or nothing. In "a--b--3" the last pair decides,
// while in "a--3--b" a letter follows it. A trailing blank spoils the match too.
TEST(RoleChoice, KnowsTheNamesThatAMergeGave) {
  for (const char* name : {"liu--12", "liu--", "a--b--3", "liu---7"}) EXPECT_TRUE(isMergeName(name)) << name;
  for (const char* name : {"liu", "liu--x", "a--3--b", "liu-3", "liu--3 ", ""}) EXPECT_FALSE(isMergeName(name)) << name;
}

TEST(RoleChoice, EntersWithTheDefaultRoleAndStoresTheAccount) {
  Robot r;
  GameUserData::s_loginname = "guest7";
  giveRoles(r, {"玄德", "云长"}, 1);
  r.open("CCMultiLoginDialog");
  // The default role is selected from the start, so there is no button for making it the default.
  EXPECT_FALSE(r.waiting() || r.sees("hefudenglu.moren") || r.sees("hefudenglu.change"));
  r.tap("hefudenglu.enter");
  EXPECT_EQ(r.sent<Packet_C2S_EnterGame>().roleName, "云长");

  // Here 1 refuses and 0 accepts, the reverse of the results when a role is created. Only the
  // accepted entry may ask for the role's data.
  r.answer<Packet_S2C_EnterGame>(u8{1}).run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadCharInfo>(), 0);
  CCProgress::closeProgress();
  r.tap("hefudenglu.enter").answer<Packet_S2C_EnterGame>(u8{0}).run(0.1);
  EXPECT_EQ(r.timesSent<Packet_C2S_LoadCharInfo>(), 1);
  Answers::shared().raise(Packet_S2C_CharLoadEnd::kId);
  r.run(0.1);
  EXPECT_EQ(r.java().lastTexts("setAccountInfo"), std::vector<std::string>{"guest7"});
  EXPECT_TRUE(runningSceneIs(kCityScene));
  EXPECT_FALSE(CCProgress::isOpen);
}

TEST(RoleChoice, AnotherRoleOfTheAccountIsAnotherPlayer) {
  Robot r;
  const auto enterAs = [&](const char* name) {
    giveRoles(r, {"玄德", "云长"});
    r.open("CCMultiLoginDialog").tap(name).tap("hefudenglu.enter").answer<Packet_S2C_EnterGame>(u8{0}).run(0.1);
    // No role data follows in this test, so the wheel is closed by hand before the next round
    // opens the dialog again.
    CCProgress::closeProgress();
  };
  enterAs("玄德");
  // The flag stands for data of the role that has just entered. It must outlast a second entry as
  // the same role and go when another one enters.
  DeviceStore::isHasCostNotice[3] = true;
  enterAs("玄德");
  EXPECT_TRUE(DeviceStore::isHasCostNotice[3]);
  enterAs("云长");
  EXPECT_FALSE(DeviceStore::isHasCostNotice[3]);
}

TEST(RoleChoice, ASilentServerIsAskedAboutButARefusalIsNot) {
  Robot r;
  giveRoles(r, {"玄德", "云长"}, 1);
  r.open("CCMultiLoginDialog").tap("hefudenglu.enter");
  EXPECT_FALSE(r.answer<Packet_S2C_EnterGame>(u8{1}).run(40, 0.1).asked());
  r.tap("hefudenglu.enter");
  EXPECT_TRUE(r.answer<Packet_S2C_EnterGame>(u8{0}).run(31, 0.1).sees("notice.socket.error"));
}

TEST(RoleChoice, AssumesNoRoleAndLetsTheFirstBecomeTheDefault) {
  Robot r;
  giveRoles(r, {"玄德", "云长"});
  // With no default and no tap there is no role to act on: both buttons send nothing and start no
  // wheel.
  r.open("CCMultiLoginDialog").tap("hefudenglu.enter").tap("hefudenglu.moren");
  EXPECT_TRUE(r.sentIds().empty());
  EXPECT_FALSE(r.waiting() || r.sees("d849.png"));

  r.tap("玄德").tap("hefudenglu.moren");
  EXPECT_EQ(r.sent<Packet_C2S_UpdateDefaultAccount>().roleName, "玄德");
  r.answer<Packet_S2C_UpdateDefaultAccount>(u8{0}).run(0.1);
  EXPECT_TRUE(r.toasted("hefudenglu.success"));
  // The button is offered for any role but the default, so it shows for 云长 and is gone once 玄德 is
  // selected again.
  EXPECT_TRUE(r.tap("云长").sees("hefudenglu.moren"));
  EXPECT_FALSE(r.tap("玄德").sees("hefudenglu.moren"));
}

TEST(RoleChoice, AMergedRoleGetsANewNameFirst) {
  Robot r;
  giveRoles(r, {"玄德", "云长--2"});
  r.open("CCMultiLoginDialog").tap("云长--2").tap("hefudenglu.enter").snapshot("rename");
  EXPECT_TRUE(r.toasted("hefudenglu.needchangename"));
  // The tap falls on a button of the dialog beneath. If it got through, a second rename window
  // would open.
  r.tapAt({150, 42});
  EXPECT_EQ(r.all<NameChangeDialog>().size(), 1u) << "the buttons below are out of reach";

  // The blank inside the name is refused on the phone: the field is emptied and nothing is sent.
  fillIn(r, {"a b"});
  EXPECT_TRUE(told(r.tap("seatrade.sure"), "player.role.named.error"));
  EXPECT_EQ(r.find<InputField>()->text(), "");
  EXPECT_TRUE(r.sentIds().empty());

  r.tap("c211_1.png")
      .answer<Packet_S2C_RandName>(Str<36>("美髯公"))
      .run(0.1)
      .tap("seatrade.sure")
      .answer<Packet_S2C_ChangeNameResult>(u8{2})
      .run(0.1);
  // Result 2 means that the name is taken and keeps the window open for another try; 1 accepts it.
  EXPECT_TRUE(r.toasted("createAccount.notice.name"));
  fillIn(r, {"汉寿亭侯"});
  r.tap("seatrade.sure").answer<Packet_S2C_ChangeNameResult>(u8{1}).run(0.1);
  // Renaming goes by id, 901 for the second role. The entry that follows without another tap must
  // already use the new name.
  EXPECT_EQ(r.sent<Packet_C2S_AccountChangeName>().roleId, 901u);
  EXPECT_EQ(r.sent<Packet_C2S_EnterGame>().roleName, "汉寿亭侯");
  EXPECT_TRUE(r.sees("汉寿亭侯") && !r.find<NameChangeDialog>());
}

TEST(RoleChoice, WhoScrollsChoosesNone) {
  Robot r;
  giveRoles(r, {"玄德", "云长", "翼德", "子龙", "孔明"}, 0);
  // The drag starts and ends on the list. If letting go counted as a tap, the role under the
  // finger would replace the default.
  r.open("CCMultiLoginDialog").drag({400, 150}, {400, 250}).run(1).tap("hefudenglu.enter");
  EXPECT_EQ(r.sent<Packet_C2S_EnterGame>().roleName, "玄德");
}

TEST(RoleChoice, TheLastOfTwentyRolesCanBeReachedAndALostLinkIsTold) {
  Robot r;
  std::vector<std::string> names;
  for (int i = 0; i < 20; ++i) names.push_back(strf("role%02d", i));
  giveRoles(r, names);
  r.open("CCMultiLoginDialog");
  for (int i = 0; i < 10; ++i) r.drag({400, 100}, {400, 390}).run(0.5);
  // The list needs time to come to rest, or the tap would hit a row that is still moving.
  r.run(2).tap("role19").tap("hefudenglu.enter");
  EXPECT_EQ(r.sent<Packet_C2S_EnterGame>().roleName, "role19");
  EXPECT_TRUE(r.offline().run(1).asked());
}
