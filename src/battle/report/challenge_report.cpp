#include "battle/report/challenge_report.h"

namespace battle {
namespace {

// The general's level, and what follows it only if the half word after it says so.
void wireGeneral(Protocol::Wire& io, u16& level, std::string& name, u32& skin) {
  enum Extras : u16 { kNone, kName, kNameAndSkin };
  u16 extras = skin ? kNameAndSkin : name.empty() ? kNone : kName;
  io(level, extras);
  if (extras != kNone) io(Protocol::text(name, kLongestReportName));
  if (extras == kNameAndSkin) io(skin);
}

}  // namespace

void ChallengeBattle::wire(Protocol::Wire& io) {
  io(nameA, valueA1, valueA2);
  wireGeneral(io, infoA, nameA2, extraA);
  io(valueA3, valueA4, nameB, valueB1, valueB2);
  wireGeneral(io, infoB, nameB2, extraB);
  io(valueB3, valueB4);
  if (io.writing()) io(Protocol::rest(actions));
  while (io.left() > sizeof result) io(actions.emplace_back());
  io(result);
}

}  // namespace battle
