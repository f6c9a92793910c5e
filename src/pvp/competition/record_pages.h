#pragma once

#include "pvp/competition/screens.h"
#include "ui/kit/list.h"

namespace pvp {

// A full page of the competition, with a title and a close button below.
class CompetitionPage : public ModalLayer {
 protected:
  explicit CompetitionPage(int titleText, Colour shade = kBlack);
};

// A page with captioned columns and one row a record.
class RecordPage : public CompetitionPage {
 protected:
  struct Column {
    int text;
    float x;
  };

  RecordPage(int titleText, std::initializer_list<Column> columns);
  void showRows(int count, std::function<void(Sprite* row, int index)> fill);

 private:
  ListView* rows_ = nullptr;
  std::function<void(Sprite* row, int index)> fill_;
};

// Whom the player has cheered for, and what came of it.
class CCompetitionInspireDlg : public RecordPage {
 public:
  CCompetitionInspireDlg();
  void updateRecord(const std::vector<Protocol::CheerRecord>& records);

 private:
  ScreenName name_{"CCompetitionInspireDlg", this};
};

// The player's own matches, with the replays of their rounds.
class CCompetitionRecordDlg : public RecordPage {
 public:
  CCompetitionRecordDlg();
  void updateRecord(const std::vector<Protocol::FightRecord>& records);

 private:
  bool fillRow(Sprite* row, const Protocol::FightRecord& match);  // true if he lost it

  ScreenName name_{"CCompetitionRecordDlg", this};
  Label* knockedOut_;
};

}  // namespace pvp
