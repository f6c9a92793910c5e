#include "app/application.h"
#include "city/city_map.h"
#include "city/hud/first_requests.h"
#include "config/fight_power.h"
#include "host/server/reply.h"
#include "host/server/samples/seasons.h"
#include "host/server/session.h"
#include "host/server/web_service.h"
#include "net/cmd_manager.h"
#include "net/my_thread.h"
#include "net/receive_queue.h"
#include "platform/threads.h"
#include "protocol/formation.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/head_start.h"
#include "support/odd_delivery.h"
#include "support/robot.h"
#include "ui/kit/kit.h"

namespace {

constexpr char kAccount[] = "veteran";
constexpr int kMostAnswersInARow = 2000;
constexpr double kPollSeconds = 0.12;

// By how much the lord's power differs from what his formation is worth. The practice server's first figure is an
// estimate; after that each handler keeps the power right. None once odd answers have brought more than it can hold.
std::optional<i64> powerOff() {
  const Protocol::Formation_Info* formation = roster::defaultFormation();
  if (!formation) return 0;
  i64 worth = 0;
  for (const Protocol::FormationMember& member : formation->members)
    worth += FightPower::getGeneralForceById(member.generalId);
  constexpr i64 kMost = std::numeric_limits<int>::max();
  return std::abs(worth) > kMost ? std::nullopt : std::optional(player::power() - worth);
}

}  // namespace

struct RobotLink::Server {
  void openWeb() {
    if (!web) web = std::make_unique<practice::WebService>(world, faults);
    practice::directWebTo(web->listen(0));
    webStarted = false;
  }

  practice::World world;
  practice::Faults faults;
  std::unique_ptr<practice::WebService> web;
  bool webStarted = false;
  practice::Session session{world};
  std::optional<i64> powerOff = 0;
};

Robot& RobotLink::logIn(const std::function<void(practice::Lord&)>& change) {
  static std::shared_ptr<Server> ahead;  // where the head start has logged him in
  EXPECT_FALSE(loggedIn()) << "he is logged in already";
  forgetSent();
  const bool isAhead = ahead && !change;
  server_ = isAhead ? std::exchange(ahead, nullptr) : std::make_shared<Server>();
  server_->world.invitesToDrill = false;
  server_->openWeb();
  MyThread::REPORT_IP = MyThread::SERVER_IP_STR = "127.0.0.1";
  MyThread::REPORT_SEA_IP.clear();
  if (isAhead) return robot();

  practice::Lord& veteran = server_->world.addVeteran(kAccount);
  veteran.kept<Seasons>().begun.fill(true);
  if (change) change(veteran);
  GameApplication::presetAnswers();
  CCCmdManager::login(kAccount);
  deliverAll();
  city::askWhatWindowsNeed();
  deliverAll();
  forgetSent();
  server_->powerOff = powerOff();
  if (headStart::stage() == headStart::Stage::UnderWay) server_->web.reset(), ahead = std::move(server_);
  return robot();
}

// Without frames, so that the clock stays where the test has it.
void RobotLink::deliverAll() {
  for (int answers = 0; serveSent(), MyThread::s_readBuffBank.size() > 0; ++answers) {
    ASSERT_LT(answers, kMostAnswersInARow) << "requests and samples keep each other going";
    MyThread::s_readBuffBank.update(0);
  }
}

Robot& RobotLink::answered() {
  const auto onItsWay = [this] { return serveSent(), MyThread::s_readBuffBank.size() > 0 && !director().ended(); };
  constexpr int kMostRounds = 8;  // a screen may ask again and again by right
  for (int round = 0; round < kMostRounds && (onItsWay() || round == 0); ++round) {
    for (int frames = 0; frames < kMostAnswersInARow && onItsWay(); ++frames) robot().frame();
    robot().run(kPollSeconds);
  }
  // A scene that logs him in anew has nothing yet to compare it with.
  if (loggedIn() && !(GlobelValue::isloadGenerals && GlobelValue::isLoadItems)) server_->powerOff.reset();
  if (loggedIn() && !misfitsAllowed && !answersAreOdd && server_->powerOff) {
    const std::optional<i64> off = powerOff();
    EXPECT_TRUE(!off || off == 0 || off == server_->powerOff) << "the lord's power is off by " << *off;
    server_->powerOff = off;
  }
  return robot();
}

// Only when a worker may ask: few tests do, and the service's threads cost each of them a tenth of its time.
void RobotLink::serveWeb() {
  if (!loggedIn() || threads::alive() == 0 || std::exchange(server_->webStarted, true)) return;
  server_->web->start(0);
}

void RobotLink::serveSent() {
  if (loggedIn()) sentBytes();
}

void RobotLink::serve(const std::string& request) {
  if (byHand_) return;
  for (const std::string& answer : sampleAnswersTo(request)) queue(answer);
}

std::vector<std::string> RobotLink::sampleAnswersTo(const std::string& request) {
  Dedude::Buffer buffer;
  buffer.copyIn(request.data(), request.size());
  if (withheld_.contains(buffer.commandId())) return {};
  const bool outer = std::exchange(misfitsAllowed, true);
  server_->session.serve(buffer);
  misfitsAllowed = outer;
  return server_->session.takeAnswers();
}

void RobotLink::serveWebInCopy() {
  if (server_->webStarted) server_->web.release();  // such a copy ends without tidying up
  server_->openWeb();
}

void RobotLink::stopServer() {
  if (!loggedIn()) return;
  serveWeb();
  const std::lock_guard downloadsAreOver(MyThread::s_mutexBattle);
  server_.reset();
}

Robot& RobotLink::withhold(u32 requestId, bool withheld) {
  serveSent();
  withheld ? void(withheld_.insert(requestId)) : void(withheld_.erase(requestId));
  return robot();
}

Robot& RobotLink::tell(const std::function<void(practice::Reply&)>& news) {
  practice::Lord& veteran = lord();
  std::unique_lock guard(server_->world.lock);
  practice::Reply reply(veteran, server_->world);
  news(reply);
  guard.unlock();
  for (const std::string& answer : reply.finish()) deliverBytes(answer);
  return robot();
}

practice::Lord& RobotLink::lord() {
  if (!loggedIn()) throw std::logic_error("nobody is logged in");
  return *server_->world.role(kAccount);
}

std::set<u32>& RobotLink::unanswered() {
  if (!loggedIn()) throw std::logic_error("nobody is logged in");
  serveSent();
  return server_->session.unanswered;
}

Robot& Robot::enterCity() {
  if (!loggedIn()) logIn();
  go(kCityScene, {.fade = 0});
  return frame().settle().answered().forgetSent();
}

Robot& Robot::tapBuilding(int buildingId) {
  constexpr Vec kBelowTheIcons{400, 190};
  auto* map = find<city::CCGameMapBackLayer>();
  MenuItem* building = map ? map->building(buildingId) : nullptr;
  for (int drags = 0; drags < 4 && building; ++drags) {
    const Vec way = kBelowTheIcons - placeOf(building);
    const Vec step{std::clamp(way.x, -200.f, 200.f), std::clamp(way.y, -100.f, 100.f)};
    if (std::abs(step.x) + std::abs(step.y) > 60) drag(kBelowTheIcons, kBelowTheIcons + step).run(0.5);
  }
  return tap(building);
}
