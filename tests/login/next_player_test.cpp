// The veteran has used the whole game, and another player enters within the same run of the program.
#include <sys/wait.h>
#include <unistd.h>

#include "campaign/attack/army.h"
#include "city/hud/first_requests.h"
#include "host/server/sample.h"
#include "net/cmd_manager.h"
#include "net/my_thread.h"
#include "platform/clock.h"
#include "protocol/competition.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/towers.h"
#include "recharge/pay_screens.h"
#include "state/globel_value.h"
#include "support/odd_delivery.h"
#include "support/store_state.h"
#include "support/tour_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

using practice::Lord;

namespace {

Lord newcomer() { return Lord::newcomer(777777, "新人乙", 2); }

Lord anotherVeteran() {
  Lord lord = Lord::veteran(888888);
  lord.name = "老将丙";
  return lord;
}

void makePoor(Lord& lord) { lord.character.orders = 0, lord.character.gold = 500; }

// The last player's link has ended, and the next one logs in.
Robot& enterAs(Robot& r, Lord next) {
  tour::clearStage(r);
  MyThread::reSetData();
  MyThread::username = next.name;
  r.lord() = std::move(next);
  CCCmdManager::login("veteran");
  r.answered();
  city::askWhatWindowsNeed();
  return r.answered().enterCity().forgetSent();
}

void useTheWholeGame(Robot& r) {
  constexpr size_t kMostTaps = 6;
  for (const Door* door : catalogue::doors()) {
    const std::string_view file = door->file;
    if (file.find("src/login/") != file.npos || file.find("src/app/") != file.npos) continue;
    tour::clearStage(r);
    const Weak<Node> window = tour::openAt({door->name}, r);
    r.answered();
    std::vector<Weak<MenuItem>> items;
    for (MenuItem* item : r.buttons()) items.emplace_back(item);
    items.resize(std::min(items.size(), kMostTaps));
    for (const auto& item : items) {
      const auto inReach = director().ended() ? std::vector<MenuItem*>{} : r.buttons();
      if (!item || std::find(inReach.begin(), inReach.end(), item.get()) == inReach.end()) continue;
      tour::tapButton(r, item);
      tour::confirmBox(r, window);
      r.answered();
    }
  }
}

// Each member of the store with a mark of its value.
std::set<std::string> marks() {
  std::set<std::string> lines;
  for (const auto& [name, value] : storeState()) {
    if (!lastingMembers().contains(name)) lines.insert(name + " " + std::to_string(std::hash<std::string>()(value)));
  }
  return lines;
}

std::set<std::string> marksInAFreshStart(const std::function<void(Robot&)>& enter) {
  std::FILE* file = std::tmpfile();
  std::fflush(nullptr);
  if (const pid_t child = fork(); child != 0) {
    waitpid(child, nullptr, 0);
  } else {
    Robot r;
    enter(r.logIn());
    for (const std::string& line : marks()) std::fprintf(file, "%s\n", line.c_str());
    std::fflush(file);
    _exit(0);
  }
  std::rewind(file);
  std::set<std::string> lines;
  char line[200];
  while (std::fgets(line, sizeof line, file)) lines.emplace(line, std::strlen(line) - 1);
  std::fclose(file);
  return lines;
}

void expectAFreshStart(Lord (*next)()) {
  constexpr i64 kNextWeek = Robot::kStartTime + 7 * 24 * 3600;  // schedules count from the day
  const auto enter = [next](Robot& r) {
    clocks::freeze(kNextWeek);
    enterAs(r, next());
  };
  const auto fresh = marksInAFreshStart(enter);
  Robot r;
  r.hush();
  r.enterCity();
  misfitsAllowed = true;  // whatever it has left behind must go
  useTheWholeGame(r);
  enter(r);
  for (const std::string& line : marks()) EXPECT_TRUE(fresh.contains(line)) << line;
  r.takeErrors();
}

Robot& attack(Robot& r) {
  const Open open{.p = jsonOf({{"instanceId", 2}, {"battleKind", campaign::kNormalBattle}, {"armyId", 202}})};
  campaign::chooseArmy(open);
  XmlRecord(GlobelValue::army).set("passStatus", std::to_string(campaign::kTarget));
  return r.open("CCArmyDialog", open).answered().tap("lk.gj");
}

Robot& enterTower(Robot& r) {
  r.open("CCTowerFightDialog").answered().tap("第1层").tap("tower.enterTower").tap("comfirm").answered().settle();
  return r.frame();
}

Robot& openCardForm(Robot& r) {
  return r.show(make<recharge::PayMobile>(1, R"({"status":1,"data":[{"rmb":10,"gold":100}]})")).run(0.2);
}

}  // namespace

TEST(NextPlayer, ANewcomerFindsTheStoreAsInAFreshStart) { expectAFreshStart(newcomer); }
TEST(NextPlayer, AVeteranFindsTheStoreAsInAFreshStart) { expectAFreshStart(anotherVeteran); }

TEST(NextPlayer, IsAskedBeforeHisGoldIsSpent) {
  Robot r;
  r.logIn(makePoor);
  ASSERT_TRUE(attack(r).asked());
  r.tap("comfirm").answered();
  constexpr int kOrderQuestion = 8;
  setDontAskAgain(kOrderQuestion);
  Lord next = anotherVeteran();
  makePoor(next);
  EXPECT_TRUE(attack(enterAs(r, next)).asked());
  EXPECT_EQ(r.answered().timesSent<Packet_C2S_BuyMilitryOrders>(), 0);
}

TEST(NextPlayer, ClimbsTheTowerByHisOwnTaps) {
  Robot r;
  enterTower(r.logIn()).tap("tower.enter.notice4").run(1, 0.05);
  enterTower(enterAs(r, anotherVeteran())).forgetSent().tapTag(0).run(20, 0.05);
  EXPECT_EQ(r.timesSent<Packet_C2S_AttackTrialsTowerNpc>(), 1);
  EXPECT_EQ(r.timesSent<Packet_C2S_EnterTrialsTower>(), 0);
}

TEST(NextPlayer, PaysForNoDraftThatTheLastOneWanted) {
  constexpr int kAutomatic = 6;
  Robot r;
  r.logIn().open("CCDraftDialog").answered().tapTag(kAutomatic);
  Lord next = anotherVeteran();
  next.character.soldiers = 1000;
  ASSERT_TRUE(attack(enterAs(r, next)).untilSees("battle.menuitem.exit", 600)) << r.describe();
  EXPECT_EQ(r.run(2).timesSent<Packet_C2S_Draft>(), 0);
}

TEST(NextPlayer, DoesNotSeeTheLastOnesPhoneCard) {
  constexpr Vec kNumberField{430, 250}, kPasswordField{430, 200}, kConfirm{400, 70};
  Robot r;
  openCardForm(r.logIn()).tapAt(kNumberField).type("5566").tapAt(kPasswordField).type("secret").tapAt(kConfirm).run(1);
  EXPECT_FALSE(openCardForm(enterAs(r, anotherVeteran())).sees("5566"));
}

TEST(NextPlayer, CanSignUpForTheCompetition) {
  constexpr u8 kSignUp = 8;
  constexpr char kSignedUpMark[] = "d1216.png";
  Robot r;
  r.logIn().open("CCompetitionDlg").answered();
  Lord next = newcomer();
  next.levels[0] = 200;
  enterAs(r, next);
  Protocol::Packet_S2C_CompetitionStatus status;
  status.isLocal = true, status.stage = kSignUp;
  status.openTime = now(Clock::KeepAlive);
  status.scheduleTime = status.openTime + 3600, status.closeTime = status.openTime + 500'000;
  r.answer(status).open("CCompetitionDlg").answered().run(0.2);
  EXPECT_FALSE(r.sees(kSignedUpMark)) << "he counts as signed up";
}
