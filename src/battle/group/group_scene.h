#pragma once

#include "battle/battle_tools.h"
#include "battle/report/downloads.h"
#include "battle/report/group_report.h"
#include "ui/kit/with_files.h"

namespace battle {

class BattleReportLayer;
class BattleWinNumLayer;
class CCGroupBattleFight;
class CCGroupBattleLayer;
class battleMenuLayer;

// A team as the playback sees it.
struct GroupTeam {
  GroupTeam(int key, const TeamInfo& info);
  int wins() const { return allowance - remaining; }

  int key;           // its index; in the newer form its slot
  std::string name;  // its player's
  int allowance, mark1, mark2;
  int remaining;         // wins until it leaves the field
  bool engaged = false;  // it has entered a duel
};

struct GroupSide {
  int waiting() const;  // teams that have not entered a duel

  std::string name;
  int country = 0;
  std::map<int, GroupTeam> teams;  // by key
};

// On the screen the attacking team is always the left army.
struct GroupDuel {
  GroupTeam& team(bool left) const { return left ? *attacker : *defender; }
  const std::string& armyName(bool left) const;
  std::optional<bool> leftWins() const;  // nothing for a draw, or without a report

  GroupTeam *attacker, *defender;
  std::unique_ptr<PersonalBattleData> report{};  // null if its file could not be had
  bool swapped = false;                          // the attacking team is that report's second side
  CCGroupBattleFight* fight = nullptr;           // null without a report
};

// The replay of a battle between two lists of teams: they wait in two corners and meet in duels on three lanes.
// Other features open it with `playReport` (ui/kit/replay.h); by name it takes {"downloaded": true} for the second
// case.
class CCGroupBattleSence : public Scene {
 public:
  static constexpr int kLanes = 5;

  // Downloads the report that GlobelValue::reportId names, or else plays the one whose download has ended.
  explicit CCGroupBattleSence(bool startDownload) : CCGroupBattleSence(startDownload, ReportKind::Group) {}
  ~CCGroupBattleSence() override;

  // ---- Loading, in this order.
  void loadGroupData(float);
  void backImageCheck(bool ok, int code);
  void loadDatas(float);
  void resCheck(bool ok, int code);
  void battleArrage();

  void startLanes();          // and the watch for the end
  void loadBattle(int lane);  // starts its next duel
  void checkEnd(float);       // -1 only stops the watch
  void replay();
  void menuCallback(Object* sender);  // the way out of the failure screen

  GroupSide& side(bool attacking) { return attacking ? attackers_ : defenders_; }
  bool hasSecondPictures() const { return kind_ == GroupBattleData::kSecondPictureSet; }
  void engage(const GroupDuel& duel);  // its teams leave their formations
  std::vector<int> duelsOfLane(int lane) const { return lanes_[lane].duels; }

  std::vector<GroupDuel> duels;  // in the report's order
  int result = 0;
  CCGroupBattleLayer *attackLayer = nullptr, *defenseLayer = nullptr;
  battleMenuLayer* menuLayer = nullptr;
  BattleReportLayer* reportLayer = nullptr;

 protected:
  CCGroupBattleSence(bool startDownload, ReportKind reportKind);

  // ---- What the newer form does differently.
  virtual std::optional<int> downloadedKind() const;
  virtual bool takeReport();  // out of the globals; fills both sides, the duels and the result
  virtual std::vector<std::string> battlefieldSheets() const;
  virtual Node* makeBattlefield();
  virtual int laneOfChain(int chain, const GroupDuel& first) const;
  virtual CCGroupBattleLayer* makeFormation(bool defending);
  virtual CCGroupBattleFight* makeFight(int duel);
  virtual battleMenuLayer* makeMenu();
  virtual BattleReportLayer* makeReportList();

  // One duel for each record, with the reports that were downloaded for them.
  template <class Record>
  void takeDuels(const std::vector<Record>& records, std::vector<PersonalBattleData*>& downloaded) {
    std::vector<std::unique_ptr<PersonalBattleData>> reports(downloaded.begin(), downloaded.end());
    downloaded.clear();
    reports.resize(records.size());
    for (size_t i = 0; i < records.size(); ++i) {
      duels.push_back({&attackers_.teams.at(records[i].attackTeam), &defenders_.teams.at(records[i].defenseTeam),
                       std::move(reports[i])});
    }
  }

 private:
  struct Lane {
    std::vector<int> duels;
    size_t next = 0;
    const GroupDuel* shown = nullptr;
  };

  std::vector<std::string> armySheets() const;
  void showFailure();
  void redrawFormations();

  std::optional<ReportDownload> download_;
  std::unique_ptr<GroupBattleData> report_;
  int kind_ = 0;
  GroupSide attackers_, defenders_;
  std::array<Lane, kLanes> lanes_;
  Sheets sheets_;
  std::optional<BattleMusic> music_;
  bool isOutermost_ = false;  // else it was opened from the chat line of another group battle
};

// The newer form: two countries on five lanes, with encouragements and a list of winning streaks.
class CCGroupBattleSenceNew : public CCGroupBattleSence {
 public:
  explicit CCGroupBattleSenceNew(bool startDownload) : CCGroupBattleSence(startDownload, ReportKind::GroupNew) {}

  void resetWinNumLayer(int slot, const std::string& name, int wins, bool attacking, int country);

  BattleWinNumLayer* winNumLayer = nullptr;

 private:
  std::optional<int> downloadedKind() const override;
  bool takeReport() override;
  std::vector<std::string> battlefieldSheets() const override;
  Node* makeBattlefield() override;
  int laneOfChain(int chain, const GroupDuel& first) const override;
  CCGroupBattleLayer* makeFormation(bool defending) override;
  CCGroupBattleFight* makeFight(int duel) override;
  battleMenuLayer* makeMenu() override;
  BattleReportLayer* makeReportList() override;

  std::unique_ptr<GroupBattleDataNew> report_;
};

}  // namespace battle
