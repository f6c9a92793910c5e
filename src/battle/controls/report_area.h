#pragma once

#include "engine/layer.h"

class Label;

namespace battle {

struct ChallengeBattle;
struct GroupBattleData;
struct GroupBattleDataNew;
struct PersonalBattleData;

// The small panel that posts a report's link to a chat channel. The report must outlive it.
// Other features make the arena's form by name, with {"title": ready text, "lines": [texts]}.
class CCItemReportArea : public Layer {
 public:
  CCItemReportArea();
  explicit CCItemReportArea(PersonalBattleData* report) : CCItemReportArea() { personalReport = report; }
  explicit CCItemReportArea(GroupBattleData* report) : CCItemReportArea() { groupReport = report; }
  explicit CCItemReportArea(GroupBattleDataNew* report) : CCItemReportArea() { groupReportNew = report; }
  explicit CCItemReportArea(ChallengeBattle* report) : CCItemReportArea() { challengeReport = report; }

  void setTitle(std::string title);
  // Line 1 is the report's id, 2 and 3 are the two players.
  void setAthleticsReportInfo(std::vector<std::string> lines) { athleticsLines = std::move(lines); }
  void showReport() { setVisible(!visible()); }
  void menuCallback(Object* sender);

  PersonalBattleData* personalReport = nullptr;
  GroupBattleData* groupReport = nullptr;
  GroupBattleDataNew* groupReportNew = nullptr;
  ChallengeBattle* challengeReport = nullptr;
  bool isArenaPair = false;  // the personal report goes with the challenge that decided it
  Label* titleLabel;
  std::vector<std::string> athleticsLines;

 private:
  void post(int channel) const;
};

// Adds the panel of a report, hidden.
template <class Report>
CCItemReportArea* addReportArea(Node* parent, Report* report, Vec at) {
  CCItemReportArea* area = parent->add(make<CCItemReportArea>(report), at, 20);
  area->setVisible(false);
  return area;
}

}  // namespace battle
