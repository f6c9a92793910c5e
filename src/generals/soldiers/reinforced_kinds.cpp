/*
 * Lists the first number of each "kind,result" piece, adding its next kind where the result is a
 * different one; pieces without both numbers are skipped.
 */
#include "generals/soldiers/reinforced_kinds.h"

#include "config/lookups/army_lookups.h"
#include "config/texts.h"

namespace generals {

std::vector<int> reinforcedKinds(std::string_view text) {
  const std::map<int, int> nextKinds = ArmyLookups::getReinforcedSoldierIds();
  std::vector<int> kinds;
  for (const std::string& piece : TextTools::mySplit(text, '|')) {
    const auto ids = TextTools::mySplit(piece, ',');
    if (ids.size() < 2) continue;
    kinds.push_back(config::toInt(ids[0]));
    const auto next = nextKinds.find(kinds.back());
    // If 4 leads to 5, "4,6" yields 4 and 5, but "4,5" just 4.
    if (next != nextKinds.end() && next->second != config::toInt(ids[1])) kinds.push_back(next->second);
  }
  return kinds;
}

}  // namespace generals
