#pragma once

#include "engine/object.h"

namespace battle {

// Battle reports are fetched by a worker and handed over on the main thread, in GlobelValue, before a flag of MyThread
// rises. A failure leaves null.
//
//   kind       report                            flag
//   Personal   data                              Downloading
//   Group      groupBattleData, groupData        GroupBattleDownSuc with the first, GroupBattleDownLoding with both
//   GroupNew   groupBattleDataNew, groupDataNew  the same two
//   Challenge  challengeBattle                   ChallengeDownLoading
//
// Whoever plays a report takes it out: `std::unique_ptr<…>(std::exchange(GlobelValue::data, nullptr))`. What stays
// there is freed by the next download of its kind, which also silences an earlier one that still runs.
enum class ReportKind { Personal, Group, GroupNew, Challenge };

// The download of the report that GlobelValue::reportId and MyThread::REPORT_SEA_IP name when this is made.
// A member of the screen that waits for it; the transfer is given up with it.
class ReportDownload {
 public:
  explicit ReportDownload(ReportKind kind);
  ReportDownload(const ReportDownload&) = delete;
  ~ReportDownload();

  void start();  // clears the flags and frees the last report of the kind
  // For polls; they read the flags. If another replay came in between, the download starts again.
  bool ended();
  bool groupFileArrived();  // or the download has ended without it

 private:
  ReportKind kind_;
  std::string host_, id_;
  int ticket_ = 0;
};

}  // namespace battle
