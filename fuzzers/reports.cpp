// Battle reports of every format, packed or not. Replays of damaged reports are tried in tests/battle/fuzz.
#include "battle/report/curl_tools.h"
#include "fuzzer.h"
#include "host/reports/report_maker.h"

using namespace battle;
using namespace reports;

// Whatever is accepted can be written and read again.
template <class Report>
static void readAs(const std::string& file) {
  auto report = decodeReport<Report>(file);
  if (report && !decodeReport<Report>(bytes(*report))) logError("a report was accepted that can't be read back");
}

std::vector<std::string> fuzzer::prepare(Robot&) {
  std::vector<std::string> seeds{bytes(groupNew().report), bytes(challenge()), gzip(bytes(challenge()))};
  for (u8 kind : {1, 3, 6}) seeds.push_back(bytes(group({.kind = kind}).report));
  for (u32 version : {0, 100, 102, 105, 107}) {
    seeds.push_back(bytes(fight({.buffs = {1, 40}, .mostRounds = 1, .version = version})));
  }
  return seeds;
}

void fuzzer::play(Robot&, std::string_view input) {
  const std::string file = CCMyCurlTools::unpacked(std::string(input));
  readAs<PersonalBattleData>(file);
  readAs<GroupBattleData>(file);
  readAs<GroupBattleDataNew>(file);
  readAs<ChallengeBattle>(file);
}
