// Two evenings of one player, each in a process of its own, against the same server.

#include "evening.h"

#include <sys/wait.h>
#include <unistd.h>

#include "city/building_dialog.h"
#include "engine/files.h"
#include "login/form_rows.h"
#include "net/sdk_calls.h"
#include "protocol/character.h"
#include "state/globel_value.h"
#include "state/user_data.h"
#include "support/tour_tools.h"
#include "ui/dialog/box.h"
#include "ui/dialog/tabs.h"

using namespace city;
using namespace login;

namespace {

constexpr char kPhone[] = "13800138000", kPassword[] = "peach1garden", kName[] = "刘玄德";

class TwoEvenings : public testing::TestWithParam<Size> {
 protected:
  void look(Robot& r, const char* stage) { r.snapshot(strf("%d_%02d_%s", int(GetParam().width), ++pictures_, stage)); }

  // Into the nth field from the top.
  static void enter(Robot& r, size_t field, const std::string& text) {
    const std::vector<InputField*> fields = r.all<InputField>();
    ASSERT_LT(field, fields.size());
    const Vec at = fields[field]->toWorld(fields[field]->rect.centre());
    r.tapAt({at.x / screenScale().x, at.y / screenScale().y}).type(std::string(20, '\b') + text + "\n").run(0.5);
  }

  // The account forms lie behind an update that the player skips.
  void openLoginForm(Robot& r) {
    ASSERT_TRUE(r.untilSees("pretext.updategame.skip"));
    r.tap("pretext.updategame.skip");
    ASSERT_TRUE(r.untilSees("练兵场"));
    look(r, "login_scene");
    r.tap("newlogin.exchangeaccount").run(0.5);
  }

  void signUp(Robot& r) {
    r.tap("newlogin.register").run(0.5);
    enter(r, 0, kPhone);
    r.tap("newlogin.text6");
    ASSERT_TRUE(r.until([&] { return !server.order(strf("code %s", kPhone)).empty(); }));
    enter(r, 1, server.order(strf("code %s", kPhone)));
    enter(r, 2, kPassword);
    enter(r, 3, kPassword);
    look(r, "register");
    r.tap("newlogin.register");
    ASSERT_TRUE(r.until([&] { return r.all<InputField>().empty(); })) << r.describe();
  }

  void chooseServer(Evening& e) {
    ASSERT_TRUE(e.reaches(Stage::Login));
    look(e.r, "servers");
    e.r.tap("c250_1.png");
    ASSERT_TRUE(e.reaches(Stage::Login));
    EXPECT_TRUE(e.r.sees(gameText("newlogin.servicer.preservicer") + "练兵场"));
  }

  void createCharacter(Robot& r) {
    r.tap("c54_1.png");
    ASSERT_TRUE(r.untilSees("b21.png"));
    look(r.run(1), "loading");
    ASSERT_TRUE(r.untilSees("g6_7"));
    look(r, "countries");
    r.tap("g6_7");
    ASSERT_TRUE(r.until([&] { return !r.find<InputField>()->text().empty(); })) << "no name was suggested";
    enter(r, 0, kName);
    look(r, "name");
    r.tap("g6_4_1.png");
  }

  void visitEveryBuilding(Evening& e) {
    for (int id = 0; id < kAppointStage; ++id) {
      if (!player::hasBuilding(id)) continue;
      SCOPED_TRACE(strf("building %d", id));
      e.r.tapBuilding(id);
      ASSERT_TRUE(e.r.find<CCMainCtiyDialog>());
      e.r.tap("c52");
      EXPECT_FALSE(e.r.find<CCMainCtiyDialog>());
    }
  }

  // The tours of the folders try each window's own way out; here it counts that the city and the link outlive them.
  void openEveryWindow(Robot& r) {
    const std::vector<Node*> own = r.scene()->children();
    for (const Door* door : catalogue::doors()) {
      const std::string_view file = door->file;
      const bool beforeTheGame = file.find("src/login/") != file.npos || file.find("src/app/") != file.npos;
      if (door->scene || beforeTheGame) continue;
      SCOPED_TRACE(door->name);
      const std::vector<Node*> before = r.scene()->children();
      tour::openAt({door->name}, r);  // may refuse: a new lord lacks the general whom an example names
      r.run(0.3);
      CCProgress::closeProgress();
      for (Node* child : std::vector(r.scene()->children())) {
        if (std::find(before.begin(), before.end(), child) == before.end()) child->removeFromParent();
      }
      r.frame();
      ASSERT_TRUE(Player::isAt(Stage::City));
    }
    r.run(2);
    for (Node* late : tour::swallowingLayers()) {  // opened by an answer that took its time
      if (late->parent() == r.scene() && std::find(own.begin(), own.end(), late) == own.end()) late->removeFromParent();
    }
    EXPECT_TRUE(MyThread::isSocketOk);
  }

  void watchBattle(Evening& e) {
    ASSERT_TRUE(e.reaches(Stage::Battle));
    EXPECT_TRUE(e.r.sees(kName));
    look(e.r.run(4), "battle");
    ASSERT_TRUE(e.r.untilSees("battle.menuitem.exit", 600));
    look(e.r.run(2), "result");
    e.r.tap("battle.menuitem.exit");
    ASSERT_TRUE(e.reaches(Stage::City));
  }

  void firstEvening() {
    Evening e(server, GetParam());
    ASSERT_TRUE(e.reaches(Stage::Logo));
    look(e.r, "logo");
    ASSERT_NO_FATAL_FAILURE(openLoginForm(e.r));
    ASSERT_NO_FATAL_FAILURE(signUp(e.r));
    e.r.tap("练兵场");
    ASSERT_NO_FATAL_FAILURE(chooseServer(e));
    ASSERT_NO_FATAL_FAILURE(createCharacter(e.r));
    ASSERT_TRUE(e.reaches(Stage::City));
    look(e.r.run(6), "city");

    e.orderSecondLevel();
    e.expectCityLevel(2);
    look(e.r, "raised");
    e.r.tap("c52");
    ASSERT_NO_FATAL_FAILURE(visitEveryBuilding(e));
    ASSERT_NO_FATAL_FAILURE(openEveryWindow(e.r));
    ASSERT_NO_FATAL_FAILURE(watchBattle(e));

    server.order("cut");
    ASSERT_TRUE(e.r.untilSees("notice.socket.error"));
    look(e.r, "lost_link");
    ASSERT_TRUE(e.reaches(Stage::City));
    e.expectCityLevel(2);

    e.r.back().tap("comfirm");
    EXPECT_TRUE(director().ended());
  }

  void secondEvening() {
    Evening e(server, GetParam());
    pictures_ = 20;
    ASSERT_NO_FATAL_FAILURE(openLoginForm(e.r));
    enter(e.r, 0, kPhone);
    enter(e.r, 1, "not1the1password");
    e.r.tap("login");
    ASSERT_TRUE(e.r.until([&] { return !e.r.waiting(); }));
    look(e.r, "refused");
    ASSERT_EQ(e.r.all<InputField>().size(), 2u) << "a wrong password was taken";
    enter(e.r, 1, kPassword);
    e.r.tap("login");

    ASSERT_TRUE(e.reaches(Stage::Login));
    EXPECT_TRUE(e.r.sees(kName));
    look(e.r, "role");
    ASSERT_TRUE(e.reaches(Stage::City));
    EXPECT_EQ(player::name(), kName);
    EXPECT_EQ(player::country(), 2);
    e.expectCityLevel(2);
    EXPECT_EQ(server.order("seen 67"), "1") << "roles were created";
  }

  PracticeServer server{paths::build()};
  int pictures_ = 0;
};

TEST_P(TwoEvenings, LeaveEverythingAsItWas) {
  server.order("offer-update");
  paths::scratch();  // from here on both processes know the same storage
  const pid_t first = fork();
  if (first == 0) {
    firstEvening();
    _exit(HasFailure());
  }
  int status = 0;
  waitpid(first, &status, 0);
  ASSERT_EQ(status, 0) << "the first evening went wrong";
  secondEvening();
}

INSTANTIATE_TEST_SUITE_P(, TwoEvenings, testing::Values(Size{800, 480}, Size{1280, 720}),
                         [](const auto& size) { return std::to_string(int(size.param.width)); });

TEST(PracticePayment, ShowsALineAndBringsItsGold) {
  PracticeServer server{paths::build()};
  server.order("veterans");
  Evening e(server);
  ASSERT_TRUE(e.reaches(Stage::City));
  const i64 gold = player::gold();
  EXPECT_TRUE(e.r.run(1).tap("public.layer.charge").untilSees("这里免费", 1));
  e.r.snapshot("payment");
  EXPECT_TRUE(e.r.until([&] { return player::gold() == gold + 300; }));
  const auto& cards = GlobelValue::s_monthCardInfo.endTime;
  EXPECT_LT(cards[1], player::serverNow());
  SdkCalls::payFromSdk("2", "98");
  EXPECT_TRUE(e.r.until([&] { return cards[1] > player::serverNow(); })) << "a month card was paid, and is not there";
  EXPECT_EQ(player::gold(), gold + 1280);
}

TEST(DesktopProgram, OpensAWindowByItsNameOnly) {
  const auto run = [](const char* window) {
    return std::system(strf("cd '%s' && '%sbin/desktop' --open %s --size 800x480 --shot --storage phone",
                            paths::scratch().c_str(), paths::build().c_str(), window)
                           .c_str());
  };
  EXPECT_NE(run("MainCityDialog"), 0);
  EXPECT_EQ(run("CCMainCtiyDialog"), 0);
  EXPECT_TRUE(files::read(paths::scratch() + "shot.png"));
}

TEST(DesktopProgram, PlaysToABattleAndLeavesAPicture) {
  const std::string picture = paths::scratch() + "battle.png";
  const std::string command = strf("'%sbin/desktop' --until battle --size 800x480 --shot '%s' --storage '%sphone'",
                                   paths::build().c_str(), picture.c_str(), paths::scratch().c_str());
  EXPECT_EQ(std::system(command.c_str()), 0);
  EXPECT_GT(files::read(picture).value_or("").size(), 10'000u);
}

}  // namespace
