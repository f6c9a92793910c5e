/*
 * Has a worker parse the task tables when they are first needed, and reads titles, texts and
 * rewards from their records. When the worker is done, it posts indexTables to the main thread,
 * which sets the flag that waiting callers poll.
 */
#include "daily/tasks/task_tables.h"

#include "config/entity_manager.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "daily/parts.h"
#include "platform/threads.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace daily {
namespace {

bool parsing = false;

void indexTables() {
  CCGameEntityManager::gameEntityManager->initTaskCfg();
  GlobelValue::s_isLoadTaskXml = true;
  parsing = false;
}

// The worker only parses: the indexes belong to the main thread.
void loadTaskXml() {
  for (XML_NAME table : {XML_NAME::Task, XML_NAME::TaskText}) config::table(table, config::FileCheck::Clear);
  threads::onMain(indexTables);
}

int storeLevel() { return player::buildingLevel(kStorehouse); }

}  // namespace

void withTaskTables(Node* self, std::function<void()> then) {
  // The exchange marks the parse as begun before the thread starts, so a second caller goes
  // straight to waiting. If no thread starts, indexTables runs here and `then` follows at once.
  if (!GlobelValue::s_isLoadTaskXml && !std::exchange(parsing, true) && !threads::start(loadTaskXml)) {
    logDebug("create thread error");
    indexTables();
  }
  if (GlobelValue::s_isLoadTaskXml) return then();
  CCProgress::openProgress();
  pollUntil(
      self, [] { return GlobelValue::s_isLoadTaskXml; },
      [then] {
        CCProgress::closeProgress();
        then();
      });
}

std::string taskTitle(XmlRecord task) { return task.child("Title").content(); }

std::string taskDescription(XmlRecord task) {
  std::string text;
  for (XmlRecord piece : StoreLookups::getTaskTextInfo(task.child("Content").text("ident")).children("String")) {
    text += piece.content();
  }
  return text;
}

std::string taskRewardText(XmlRecord task) {
  const XmlRecord reward = task.child("Reward");
  const std::string name = costName(reward.integer("costType"));
  return name.empty() ? "" : name + "*" + reward.text("value");
}

// Filling the store exactly is allowed: with a limit of 1000 and 900 held, 100 more fits and 101
// doesn't.
bool tooMuchSilver(i64 more) { return cappedSum(player::silver(), more) > CCDataUitls::getMaxCoin(storeLevel()); }
bool tooMuchFood(i64 more) { return cappedSum(player::food(), more) > CCDataUitls::getMaxFood(storeLevel()); }

}  // namespace daily
