#include "support/robot.h"

#include <cxxabi.h>

#include <chrono>
#include <thread>

#include "engine/audio.h"
#include "engine/files.h"
#include "engine/keyboard.h"
#include "engine/label.h"
#include "engine/menu.h"
#include "engine/painter.h"
#include "engine/quick_taps.h"
#include "host/player/sight.h"
#include "host/stand_ins/stand_ins.h"
#include "host/window/surface.h"
#include "platform/clock.h"
#include "platform/threads.h"
#include "platform/utf8.h"
#include "state/globel_value.h"
#include "support/head_start.h"
#include "support/odd_delivery.h"
#include "support/paths.h"
#include "support/tables.h"

using Phase = TouchDispatcher::Phase;
using sight::pictureOf, sight::shown, sight::shownPart;

namespace {

constexpr Size kDesign{800, 480};
constexpr double kFrame = 1.0 / 60;

void describeInto(std::string& out, const Node* node, int depth) {
  char* name = abi::__cxa_demangle(typeid(*node).name(), nullptr, nullptr, nullptr);
  Rect box = node->worldBox();
  Vec perPoint = Vec(kDesign.width / winSize().width, kDesign.height / winSize().height), at = box.centre() * perPoint;
  out += strf("%*s%s at %.0f,%.0f %.0fx%.0f", depth * 2, "", name, at.x, at.y, box.width * perPoint.x,
              box.height * perPoint.y);
  std::free(name);
  if (node->tag() != Node::kNoTag) out += strf(" tag %d", node->tag());
  if (auto* label = dynamic_cast<const TextNode*>(node)) out += " \"" + label->text() + '"';
  if (auto* item = dynamic_cast<const MenuItem*>(node); item && !item->enabled()) out += " disabled";
  out += " " + pictureOf(node) + (node->visible() ? "\n" : " hidden\n");
  if (!node->visible()) return;
  for (Node* child : node->children()) describeInto(out, child, depth + 1);
}

// The lines about an answer that is longer or shorter than its record, or has none.
bool tellsOfMisfit(std::string_view line) {
  return line.find(" of answer ") != line.npos || line.starts_with("error,this->cmdId");
}

std::string quoted(const std::vector<std::string>& texts) {
  std::string all;
  for (const std::string& each : texts) all += " \"" + each + '"';
  return all;
}

}  // namespace

struct Robot::Log {
  std::mutex lock;
  std::vector<std::string> lines, errors, expected;
  std::atomic<bool> echo = false;  // into the output of a test that fails
};

Robot::Robot(RobotSetup setup) : java_(storage(), paths::world()), log_(std::make_shared<Log>()) {
  setenv("TZ", "UTC", true);
  tzset();
  setenv("SDL_AUDIODRIVER", "dummy", true);
  clocks::freeze(kStartTime);
  logs::setSink([log = log_](logs::Level level, const std::string& line) {
    std::lock_guard lock(log->lock);
    log->lines.push_back(line);
    const bool misfit = level == logs::Level::Info && !misfitsAllowed && tellsOfMisfit(line);
    if (level == logs::Level::Error || misfit) log->errors.push_back(line);
    if (level != logs::Level::Debug && log->echo) std::fprintf(stderr, "log: %.300s\n", line.c_str());
  });
  files::setPackageRoot(paths::world());
  files::setStorageRoot(storage());
  files::makeFolders(storage());
  standIns::install();
  files::setStandIns(setup.standIns);
  audio::onEffect = [this](std::string_view file) { sounds.emplace_back(file); };
  director().showAlert = [this](auto& text, auto& title) { alerts.push_back(title + ": " + text); };
  director().setWinSize(setup.window);
  director().start(nullptr);
  GlobelValue::scaleX = setup.window.width / kDesign.width;
  GlobelValue::scaleY = setup.window.height / kDesign.height;
  if (setup.world && headStart::stage() != headStart::Stage::Taken) tables::loadSampleWorld();
  log_->echo = true;
  if (setup.scene) director().replaceScene(make<Scene>()), step(0);
}

Robot::~Robot() {
  hangUp();
  director().end();
  step(0);
  stopServer();
  audio::onEffect = nullptr;
  director().showAlert = nullptr;
  logs::setSink(nullptr);
  for (const std::string& error : takeErrors()) ADD_FAILURE() << "logged: " << error;
}

std::string Robot::storage() const { return paths::scratch() + "storage/"; }

// ---- Time

void Robot::step(double seconds) {
  using namespace std::chrono;
  serveWeb();
  auto patience = steady_clock::now() + duration<double>(std::min(seconds, 0.1));
  while (threads::busy() > 0 && steady_clock::now() < patience) std::this_thread::sleep_for(200us);
  serveSent();
  clocks::advance(seconds);
  director().frame(seconds, false);
}

Robot& Robot::frame() { return step(kFrame), *this; }

Robot& Robot::run(double seconds, double length) {
  for (int frames = std::ceil(seconds / length - 1e-3); frames > 0; --frames) step(length);
  return *this;
}

bool Robot::until(const std::function<bool()>& done, double atMostSeconds) {
  for (double passed = 0; !done(); passed += kFrame) {
    if (passed >= atMostSeconds) return false;
    // An idle worker may be waiting for a server, whose answer takes real time.
    if (threads::alive() > 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    step(kFrame);
  }
  return true;
}

bool Robot::untilSees(std::string_view word, double atMostSeconds) {
  return until([&] { return !director().switching() && sight::find(word); }, atMostSeconds);
}

Robot& Robot::settle() {
  EXPECT_TRUE(until([] { return !director().switching(); })) << "the scenes keep switching";
  return *this;
}

// ---- Hands

Robot& Robot::show(Node* node, int z) {
  scene()->addChild(node, z);
  return frame();
}

Robot& Robot::tap(std::string_view text) {
  if (Node* target = sight::toTap(text)) return tap(target);
  ADD_FAILURE() << "nothing to tap shows \"" << text << "\" among" << quoted(texts());
  return *this;
}

Robot& Robot::tapTag(int tag) {
  for (MenuItem* item : buttons()) {
    if (item->tag() == tag) return tap(item);
  }
  ADD_FAILURE() << "no button has the tag " << tag;
  return *this;
}

Robot& Robot::tap(Node* node) {
  if (node && node->onStage() && shown(node)) return tapScreen(shownPart(node).centre());
  ADD_FAILURE() << "the node to tap is not in sight";
  return *this;
}

Robot& Robot::tapAt(Vec at) { return tapScreen(toScreen(at)); }

Robot& Robot::tapScreen(Vec point) {
  const std::vector<MenuItem*> all = buttons();
  const auto rests = [point](MenuItem* item) { return item->containsWorldPoint(point) && quickTaps::rests(*item); };
  if (std::any_of(all.begin(), all.end(), rests)) clocks::advance(quickTaps::kRest + 0.01);
  finger(Phase::Began, 0, point);
  finger(Phase::Ended, 0, point);
  return frame();
}

void Robot::finger(Phase phase, int id, Vec point) {
  fingers_[id] = point;
  director().postTouches(phase, {{id, {point.x, winSize().height - point.y}}});
}

Vec Robot::toScreen(Vec point) const {
  return point * Vec(winSize().width / kDesign.width, winSize().height / kDesign.height);
}

Robot& Robot::press(Vec at, int id) { return finger(Phase::Began, id, toScreen(at)), frame(); }
Robot& Robot::moveTo(Vec at, int id) { return finger(Phase::Moved, id, toScreen(at)), frame(); }
Robot& Robot::lift(int id) { return finger(Phase::Ended, id, fingers_[id]), frame(); }

Robot& Robot::drag(Vec from, Vec to, double seconds) {
  int steps = std::max<int>(1, std::lround(seconds / kFrame));
  press(from);
  for (int i = 1; i <= steps; ++i) moveTo(from + (to - from) * i / steps);
  return lift();
}

Robot& Robot::pinch(Vec centre, float fromDistance, float toDistance) {
  constexpr int kSteps = 10;
  press(centre - Vec(fromDistance / 2, 0), 0).press(centre + Vec(fromDistance / 2, 0), 1);
  for (int i = 1; i <= kSteps; ++i) {
    Vec half((fromDistance + (toDistance - fromDistance) * i / kSteps) / 2, 0);
    moveTo(centre - half, 0).moveTo(centre + half, 1);
  }
  return lift(0).lift(1);
}

Robot& Robot::type(std::string_view text) {
  EXPECT_TRUE(keyboard::client()) << "no field has the keyboard";
  for (size_t at = 0, begin = 0; at < text.size(); begin = at) {
    utf8::next(text, at) == '\b' ? keyboard::backspace() : keyboard::type(std::string(text.substr(begin, at - begin)));
  }
  return frame();
}

Robot& Robot::back() { return director().postBackKey(), frame(); }

// ---- Eyes

std::vector<Node*> Robot::everyNode() const { return sight::everyNode(); }

std::vector<Node*> Robot::nodes() const {
  std::vector<Node*> nodes = everyNode();
  std::erase_if(nodes, [](Node* node) { return node->width() > 0 ? !shown(node) : !node->visibleWithAncestors(); });
  return nodes;
}

std::vector<std::string> Robot::texts() const {
  std::vector<std::string> texts;
  for (TextNode* label : all<TextNode>()) {
    if (shown(label) && !label->text().empty()) texts.push_back(label->text());
  }
  return texts;
}

testing::AssertionResult Robot::sees(std::string_view text) const {
  if (sight::find(text)) return testing::AssertionSuccess();
  return testing::AssertionFailure() << "In sight:" << quoted(texts());
}

std::vector<MenuItem*> Robot::buttons() const { return sight::buttons(); }

Vec Robot::placeOf(const Node* node) const {
  return node->worldBox().centre() * Vec(kDesign.width / winSize().width, kDesign.height / winSize().height);
}

std::string Robot::describe() const {
  std::string text;
  if (Scene* root = director().shownScene()) describeInto(text, root, 0);
  return text;
}

Robot& Robot::shoot(const std::string& pngPath) {
  ensureSurface(winSize());
  director().draw();
  EXPECT_TRUE(painter().savePicture(pngPath)) << "no picture was written to " << pngPath;
  return *this;
}

Robot& Robot::snapshot(const std::string& name) {
  const char* folder = std::getenv("SHOTS");
  if (!folder) return director().draw(), *this;
  files::makeFolders(folder);
  return shoot(strf("%s/%s.png", folder, name.c_str()));
}

// ---- Ears

std::vector<std::string> Robot::log() const {
  std::lock_guard lock(log_->lock);
  return log_->lines;
}

bool Robot::logged(std::string_view part) const {
  std::vector<std::string> lines = log();
  return std::any_of(lines.begin(), lines.end(), [&](auto& line) { return line.find(part) != line.npos; });
}

Robot& Robot::forgetLog() {
  std::lock_guard lock(log_->lock);
  log_->lines = std::vector<std::string>();
  return *this;
}

Robot& Robot::expectError(std::string part) {
  std::lock_guard lock(log_->lock);
  log_->expected.push_back(std::move(part));
  return *this;
}

std::vector<std::string> Robot::takeErrors() {
  std::lock_guard lock(log_->lock);
  std::erase_if(log_->errors, [&](const std::string& error) {
    const auto expected = [&](auto& part) { return error.find(part) != error.npos; };
    return std::any_of(log_->expected.begin(), log_->expected.end(), expected);
  });
  return std::exchange(log_->errors, {});
}

void Robot::hush() { log_->echo = false; }
