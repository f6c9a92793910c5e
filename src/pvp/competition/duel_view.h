#pragma once

#include "pvp/competition/screens.h"

namespace pvp {

// The manager's pair of fighters side by side, with their rounds and the cheers for them. A new pair gets a new view.
class CCompetitionPK : public Node {
 public:
  CCompetitionPK(PKType type, Callback<Node*> close);
  PKType getPKType() const { return type_; }
  static int robPercent(int robCount);  // the more often the attack was robbed, the higher

 private:
  using Fighter = Protocol::PlayerDetail;

  void addCentre();
  void addScore(Node* centre);
  void addSide(const Fighter& fighter, bool right);
  void addFigures(Node* panel, const Fighter& fighter);
  void addRounds(Node* panel, const Fighter& fighter);
  void addCheering(Node* panel, const Fighter& fighter, bool right);
  void tick(float = 0);
  void cheerCallback(const Fighter& fighter);
  void robCallback();

  bool bothPresent() const { return !pair_.first.name.empty() && !pair_.second.name.empty(); }
  int decidedIn() const { return std::max<int>({0, pair_.first.resultStage, pair_.second.resultStage}); }
  bool isLive() const { return bothPresent() && decidedIn() < stage_; }
  const Fighter* self() const;
  int robPercent() const { return robPercent(std::max(pair_.first.robCount, pair_.second.robCount)); }

  PKType type_;
  const Protocol::Packet_S2C_CompetitionFightPair pair_ = competition().fightPair;
  const int stage_ = competition().stage;
  Label *caption_ = nullptr, *timeLeft_ = nullptr;
};

}  // namespace pvp
