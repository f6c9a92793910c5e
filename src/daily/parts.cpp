#include "daily/parts.h"

#include "config/lookups/type_lookups.h"
#include "protocol/tasks.h"
#include "state/player.h"
#include "state/store/task.h"

namespace daily {

std::vector<XmlRecord> sortedByStanding(std::vector<XmlRecord> tasks, Standing (*standingOf)(XmlRecord)) {
  std::stable_sort(tasks.begin(), tasks.end(), [=](XmlRecord a, XmlRecord b) { return standingOf(a) < standingOf(b); });
  return tasks;
}

RewardRow oneOrAmount(int type, i64 idOrAmount, Shorten shorten) {
  const RewardRow row = rewardRow({type, idOrAmount, idOrAmount}, Show::Plain, shorten);
  return row.thing ? rewardRow({type, idOrAmount, 1}) : row;
}

std::string costName(int costType) { return TypeLookups::getRewardInfo(costType).text("name"); }

void setCaption(Node* item, std::string text) {
  if (Label* caption = item ? captionOf(item) : nullptr) caption->setText(std::move(text));
}

bool doubleRewardChosen() { return TaskStore::s_LoadNewDayTask.doubleReward == 1; }
bool lacksGoldForDoubleReward() { return doubleRewardChosen() && player::gold() < kDoubleRewardGold; }

}  // namespace daily
