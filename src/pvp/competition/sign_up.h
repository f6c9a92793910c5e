#pragma once

#include "pvp/competition/screens.h"

namespace pvp {

// One card a zone, with how many have signed up. The player signs up on his own.
class SignUpCards : public Node {
 public:
  explicit SignUpCards(Callback<> signUp);
  void refresh();

 private:
  void addOwnParts(Sprite* card);

  Callback<> signUp_;
  std::vector<Label*> counts_;
};

// The dates of the eight stages.
Node* initGameSchedule(const Json::Value& schedule);

}  // namespace pvp
