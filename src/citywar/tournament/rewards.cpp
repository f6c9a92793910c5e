#include "citywar/tournament/rewards.h"

#include "config/lookups/contest_lookups.h"
#include "config/xml_config.h"
#include "protocol/tournament.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/items/rewards.h"

namespace citywar::tournament {
namespace {

using G = GlobelValue;

Claim claimOf(const std::vector<u32>& taken, u32 key, bool reached) {
  if (holds(taken, key)) return Claim::Taken;
  return reached ? Claim::Ready : Claim::NotReached;
}

}  // namespace

XmlRecords matchRewards() { return config::table(XML_NAME::QxMatchReward).children("Rewards"); }

std::optional<i64> matchesFor(XmlRecord matchReward) {
  switch (matchReward.integer("matchType")) {
    case 0: return G::s_tournamentLoad.matchCount0;
    case 1: return G::s_tournamentLoad.matchCount1;
    default: return {};
  }
}

Claim claimOfMatchReward(XmlRecord entry) {
  const auto matches = matchesFor(entry);
  return claimOf(G::s_tournamentLoad.claimedMatchIdents, entry.ident(),
                 matches && *matches >= entry.integer("matchNum"));
}

Claim claimOfScoreReward(XmlRecord entry) {
  return claimOf(G::s_tournamentIntegralInfos.integrals, entry.integer("integralLimit"),
                 G::s_tournamentLoad.integral >= entry.integer64("integralMin"));
}

void showReward(Node* slot, XmlRecord reward, Colour countColour) {
  const CellStyle style{
      .nameSize = 13, .countSize = 13, .nameColour = Colour{255, 255, 185}, .countColour = countColour};
  slot->removeAllChildren();
  slot->add(rewardCell(rewardRow(rewardOf(reward)), {48, 48}, style), slot->contentSize().centre());
}

std::string rewardList(const XmlRecords& rewards) {
  std::string text;
  for (XmlRecord reward : rewards) {
    const RewardRow row = rewardRow(rewardOf(reward));
    text += row.name + row.count + " ";
  }
  return text;
}

i64 meritLimit(int score, int cityLevel) {
  constexpr int kLevelWithoutLimit = 40;
  return i64{ContestLookups::gettoplimitByByIntegralRwardTournament(score)} * (cityLevel - kLevelWithoutLimit);
}

}  // namespace citywar::tournament
