#pragma once

#include "support/robot.h"

struct Door;

// Finds what the sample world lacks for one window: a text that shows as its key, a picture that nothing sizes, a
// request without a sample. What another window of the catalogue shows or sends is left to that window's own tour.
class DressCheck {
 public:
  DressCheck(Robot& r, const Door& door) : r_(r), door_(door) {}

  void beforeOpening();
  void opened(Node* window);
  void look();          // after a tap
  void report() const;  // fails the test, and says what to add where

 private:
  std::set<std::string> openDoors() const;
  void collect(const Node* node);
  void takeRequests(bool areOwn);
  std::string featureName() const;

  Robot& r_;
  const Door& door_;
  Weak<Scene> scene_;
  std::set<std::string> doorsAtFirst_, texts_, pictures_;
  std::set<u32> requests_;
};
