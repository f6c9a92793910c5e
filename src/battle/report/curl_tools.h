#pragma once

#include "battle/report/challenge_report.h"
#include "battle/report/group_report.h"

namespace battle {

// Fetches and decodes report files. The getters block, so they belong on a worker; they give null on any failure and
// the caller owns the result. `host` has its port. A transfer is given up as soon as `wanted` says no.
struct CCMyCurlTools {
  using Text = const std::string&;
  using Wanted = const std::function<bool()>&;

  static constexpr int kLongestInflated = 102400;  // a report is cut there

  static PersonalBattleData* getPersonalBattleData(Text host, Text reportId, Wanted wanted = {});
  static GroupBattleData* getGroupBattle(Text host, Text reportId, Wanted wanted = {});
  static GroupBattleDataNew* getGroupBattleNew(Text host, Text reportId, Wanted wanted = {});
  static ChallengeBattle* getChallengeBattle(Text host, Text reportId, Wanted wanted = {});

  // Gives the number of bytes produced: of a broken stream, those before the damage.
  static int gzip_uncompress(const char* in, int inLen, char* out, int outCap);
  // A body as it came from the service, inflated if it is gzip.
  static std::string unpacked(std::string body);
};

// Null for a file of another kind, or one that names a team it doesn't have. A short file reads as zeros.
template <class Report>
std::unique_ptr<Report> decodeReport(std::string_view file, const std::string& reportId = {}) {
  if (!Report::accepts(file)) return nullptr;
  Dedude::Buffer buffer;
  buffer.copyIn(file.data(), file.size());
  auto report = std::make_unique<Report>();
  *report << buffer;
  report->reportId = reportId;
  if constexpr (requires { report->hasEveryTeam(); }) {
    if (!report->hasEveryTeam()) return nullptr;
  }
  return report;
}

}  // namespace battle
