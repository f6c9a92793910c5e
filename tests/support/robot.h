#pragma once

#include <gtest/gtest.h>

#include "engine/director.h"
#include "host/phone/java_side.h"
#include "platform/log.h"
#include "support/robot_link.h"

class MenuItem;
struct Open;

struct RobotSetup {
  Size window{1280, 720};
  bool standIns = true;  // missing pictures are labelled boxes, missing texts their keys
  bool world = true;     // the sample world's texts and tables are loaded
  bool scene = true;     // an empty scene runs
};

// Plays the game: the real engine without a window, on a clock that only the test moves, with an empty storage.
// One robot a test. It fails the test if it can't do what it is told, or if an unexpected error is logged.
//
//   Robot r;
//   r.show(make<CCTrainDialog>()).tap("+").tap("train.start");
//   EXPECT_TRUE(r.sees("2"));
//
// A `word` is a text as the player reads it, the key of such a text, or the name of a picture. Places are design
// points (800 x 480) unless they are called screen points.
class Robot : public RobotLink {
 public:
  static constexpr i64 kStartTime = 1781524800;  // Monday, 15 June 2026, 12:00 UTC; the time zone is UTC

  explicit Robot(RobotSetup setup = {});
  Robot(const Robot&) = delete;
  ~Robot();

  // Starts the game as the phone does, up to the first frame of its logo. Settings and Java answers that the test has
  // changed stay so. For a phone on which nothing is loaded yet: Robot r({.world = false, .scene = false});
  Robot& launch();

  // ---- Time. While workers are busy, it passes no faster than the wall clock.
  Robot& frame();
  Robot& run(double seconds, double step = 1.0 / 60);
  [[nodiscard]] bool until(const std::function<bool()>& done, double atMostSeconds = 30);
  [[nodiscard]] bool untilSees(std::string_view word, double atMostSeconds = 30);
  Robot& settle();  // until no scene switch is under way

  // ---- Hands. Each gesture ends with a frame. Who taps has looked: a button that has just come up under his finger
  // gets its half second. `press(at).lift()` is a tap in a hurry.
  Robot& show(Node* node, int z = 50);  // on the running scene
  Robot& tap(std::string_view word);    // the button that shows it, else the place where it stands
  Robot& tapTag(int tag);
  Robot& tap(Node* node);
  Robot& tapAt(Vec at);
  Robot& press(Vec at, int finger = 0);
  Robot& moveTo(Vec at, int finger = 0);
  Robot& lift(int finger = 0);
  Robot& drag(Vec from, Vec to, double seconds = 0.25);
  Robot& pinch(Vec centre, float fromDistance, float toDistance);
  Robot& type(std::string_view text);  // into the field that has the keyboard; "\n" is Return, "\b" deletes
  Robot& back();

  // ---- Eyes. They see what is on stage, visible, and not wholly clipped away.
  Scene* scene() const { return director().runningScene(); }
  std::vector<Node*> nodes() const;  // in the order of drawing
  std::vector<std::string> texts() const;
  testing::AssertionResult sees(std::string_view word) const;  // also as a part of a longer text
  std::vector<MenuItem*> buttons() const;  // enabled ones, in the order in which they are offered a touch
  Vec placeOf(const Node* node) const;
  std::string describe() const;  // the tree on stage, a line a node
  // The topmost node of a class on stage, visible or not.
  template <class T>
  T* find() const {
    auto found = all<T>();
    return found.empty() ? nullptr : found.back();
  }
  template <class T>
  std::vector<T*> all() const {
    std::vector<T*> found;
    for (Node* node : everyNode()) {
      if (T* match = dynamic_cast<T*>(node)) found.push_back(match);
    }
    return found;
  }
  Robot& shoot(const std::string& pngPath);
  // Shoots into the folder that the environment variable SHOTS names; without it, only draws.
  Robot& snapshot(const std::string& name);

  // ---- The game's screens.
  Robot& open(std::string_view name);  // from the catalogue, with its example parameters and its tabs
  Robot& open(std::string_view name, const Open& how);
  Robot& enterCity();                       // the real scene, with the veteran logged in
  Robot& tapBuilding(int buildingId);       // drags the city until it is clear of the bars, and taps it
  bool waiting() const;                     // the waiting layer is up
  bool asked() const;                       // a box with OK and cancel is up
  std::vector<std::string> toasts() const;  // the lines that show now, oldest first
  testing::AssertionResult toasted(std::string_view word) const;

  // ---- Ears.
  std::vector<std::string> log() const;
  bool logged(std::string_view part) const;
  Robot& forgetLog();
  Robot& expectError(std::string part);   // errors that hold this text no longer fail the test
  std::vector<std::string> takeErrors();  // the unexpected ones so far, which are then the caller's to judge
  void hush();                            // the log stays out of a failed test's output
  std::vector<std::string> alerts;        // "title: text" of the platform's message boxes
  std::vector<std::string> sounds;

  std::string storage() const;
  JavaSide& java() { return java_; }  // the phone: replace its answers, look at its calls

 private:
  struct Log;

  void step(double seconds);
  void finger(TouchDispatcher::Phase phase, int id, Vec screenPoint);
  Robot& tapScreen(Vec screenPoint);
  Vec toScreen(Vec designPoint) const;
  std::vector<Node*> everyNode() const;

  JavaSide java_;
  std::shared_ptr<Log> log_;
  std::map<int, Vec> fingers_;
};
