/*
 * Keeps the player's elite forces and dispatch tasks and answers what can be asked about them:
 * prices, waiting times, skills, materials and rewards. Server answers are written into the lists
 * of soldiers, positions and tasks, while the fixed data of a force is looked up in the config
 * tables by its id. Recalling or collecting a task ends in tasksChanged, which sorts before it
 * posts the event. Lookups hand out pointers into the lists, so a task pointer must not be used
 * after a sort or a refresh.
 */
#include "state/military_office.h"

#include "config/lookups/army_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "config/xml_config.h"
#include "platform/clock.h"
#include "protocol/general.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/for_player.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"

using namespace Protocol;

namespace {

constexpr i64 kUnlockSeconds = 86400;
constexpr u32 kBestQuality = 4;

XmlRecord forceRow(int id) { return ArmyLookups::getEliteforceInfo(id); }
int campOf(int id) { return forceRow(id).integer("campId"); }
int kindOf(int soldierId) { return StoreLookups::getSoldierInfo(soldierId).integer("type"); }

// Gives an empty record when the table has no such step, which getEliteSkillIsMaxLv relies on to
// find the last level.
XmlRecord skillStep(int pos, int level) {
  return config::table(XML_NAME::EliteForceSkill).children("Skill").find("pos", pos, "level", level);
}

bool isFinished(const SingleDispatchTask& task) { return task.state == CMilitaryMgr::kFinished; }
bool isWaiting(const SingleDispatchTask& task) { return task.state == CMilitaryMgr::kWaiting; }

bool compare_dispatchTask(const SingleDispatchTask& a, const SingleDispatchTask& b) {
  // Finished tasks come first, then the rest by ascending state. Quality is swapped between the
  // two sides, so that within one state the higher quality leads.
  return std::tuple(!isFinished(a), a.state, b.quality) < std::tuple(!isFinished(b), b.state, a.quality);
}

}  // namespace

bool MilitarySoldierCompare::operator()(XmlRecord a, XmlRecord b) const {
  return std::pair(a.integer("campId"), a.ident()) < std::pair(b.integer("campId"), b.ident());
}

CMilitaryMgr* CMilitaryMgr::getInstance() {
  static ForPlayer<CMilitaryMgr> manager;
  return &manager;
}

// ---- Forces and positions.

EliteForceSoldier* CMilitaryMgr::getSoldier(int id) { return findBy(soldiers, &Soldier::id, id); }
EliteForcePos* CMilitaryMgr::getElitePos(int id) { return findBy(positions, &EliteForcePos::soldierId, id); }
EliteForcePos* CMilitaryMgr::getElitePosInfoByPos(int pos) { return findBy(positions, &EliteForcePos::pos, pos); }
int CMilitaryMgr::getUnlockCampNum(int camp) const { return camp == kNeutralCamp ? camp4UnlockCount : unlockCount; }

std::vector<int> CMilitaryMgr::getSoldierNeedPush() const {
  std::vector<int> ids;
  for (const Soldier& soldier : soldiers) ids.push_back(soldier.id);
  return ids;
}

// The own country's places come from the table, whether or not the server has told of them. Told
// places of that country are therefore skipped below, or they would appear twice.
CMilitaryMgr::Positions CMilitaryMgr::getPosElites() {
  const int own = player::country();
  Positions found;
  for (XmlRecord place : ArmyLookups::getElitePosUnlockInfos(own)) {
    found.push_back({place.integer("pos"), own, place.integer("soldierId")});
  }
  for (const EliteForcePos& place : positions) {
    const int id = place.soldierId;
    if (forceRow(id) && campOf(id) != own) found.push_back({int(place.pos), campOf(id), id});
  }
  return found;
}

// Forces of other camps that hold no position yet. The place given here is a running number from 0
// in sorted order, not a position in the office.
CMilitaryMgr::Positions CMilitaryMgr::getLockElite() {
  std::vector<XmlRecord> rows = ArmyLookups::getEliteforceInfos().whereIf(
      [this](XmlRecord row) { return row.integer("campId") != player::country() && !getElitePos(row.ident()); });
  std::sort(rows.begin(), rows.end(), MilitarySoldierCompare());
  Positions found;
  for (XmlRecord row : rows) found.push_back({int(found.size()), row.integer("campId"), row.ident()});
  return found;
}

CMilitaryMgr::Positions CMilitaryMgr::getCanAssumeElites(int generalId) {
  Positions found;
  const SGeneralInfo* general = roster::findGeneral(generalId);
  if (!general) return found;
  for (const Soldier& soldier : soldiers) {
    const int kind = kindOf(ArmyLookups::getEliteForceConnectSoldierId(soldier.id));
    // Kind 0 means that no soldier type was found. Without this test it would match a general
    // whose own soldier has no type either.
    if (soldier.state == kUnlocking || kind == 0) continue;
    if (kind == kindOf(general->soldierId1) || kind == kindOf(general->soldierId2)) {
      found.push_back({0, campOf(soldier.id), int(soldier.id)});
    }
  }
  return found;
}

// The office level binds just the forces of the player's own country; for other camps the answer
// is true at once.
bool CMilitaryMgr::getSoldierLevelEnough(int id) const {
  return campOf(id) != player::country() ||
         player::buildingLevel(player::kMilitaryOffice) >= forceRow(id).integer("openLv");
}

// The price grows with the forces already unlocked and doubles outside the neutral camp. With 3
// unlocked, gold is 4 * 100 + 900 = 1300 for a neutral force and 2600 for another. The neutral
// camp has its own count. Widening to 64 bits comes before the arithmetic, so that a large count
// can't overflow.
i64 CMilitaryMgr::unlockPrice(int id, int step, int base) const {
  const int camp = campOf(id);
  return ((i64(u32(getUnlockCampNum(camp))) + 1) * step + base) * (camp == kNeutralCamp ? 1 : 2);
}

i64 CMilitaryMgr::getUnlockMilitarySoldierCostBook(int id) const { return unlockPrice(id, 500, 0); }
i64 CMilitaryMgr::getUnlockMilitarySoldierCostGold(int id) const { return unlockPrice(id, 100, 900); }

void CMilitaryMgr::showMilitaryNewGet() {
  if (!newlyGot.empty()) events::post(events::kEliteForcesGained);
}

// There is one commander at a time, so the links of all generals and forces are cleared before the
// new pair is set. An unknown force returns before that and leaves the old pair in place.
void CMilitaryMgr::generalAssumeCommander(const Packet_S2C_ExtraMilitaryMansionGeneral& answer) {
  Soldier* commanded = getSoldier(answer.soldierId);
  if (!commanded) return;
  for (SGeneralInfo* general : GlobelValue::generalList) {
    if (general) general->eliteForceId = 0;
  }
  for (Soldier& soldier : soldiers) soldier.commander = 0;
  if (SGeneralInfo* general = roster::findGeneral(answer.generalId)) general->eliteForceId = answer.soldierId;
  commanded->commander = answer.generalId;
}

// The link is stored on both sides, and each is cleared by itself, so one missing side doesn't
// keep the other from being released.
void CMilitaryMgr::generalDownCommander(int generalId) {
  if (SGeneralInfo* general = roster::findGeneral(generalId)) general->eliteForceId = 0;
  if (Soldier* soldier = findBy(soldiers, &Soldier::commander, generalId)) soldier->commander = 0;
}

// ---- Count-downs.

i64 CMilitaryMgr::getCDMaxTime(int id) {
  const Soldier* soldier = getSoldier(id);
  if (!soldier) return 0;
  if (soldier->state == kUnlocking) return kUnlockSeconds;
  if (soldier->state != kTraining) return 0;
  // The table counts in minutes, the count-down in seconds.
  return i64(ArmyLookups::getEliteSoldierLevelUpInfo(id, soldier->level).integer("needTime")) * 60;
}

i64 CMilitaryMgr::getCDLeftTime(int id) {
  const Soldier* soldier = getSoldier(id);
  // elapsed is the part that had already run at receivedAt. An unlock with 3600 seconds elapsed
  // then, asked for 600 seconds later, has 86400 - 3600 - 600 = 82200 left.
  return soldier ? std::max<i64>(getCDMaxTime(id) + soldier->receivedAt - clocks::now() - soldier->elapsed, 0) : 0;
}

i64 CMilitaryMgr::getClearCDCost(int id) { return clearCDCost(getCDLeftTime(id)); }
// Costs 5 for each begun ten minutes: 600 seconds cost 5, 601 cost 10, and 0 cost nothing.
i64 CMilitaryMgr::clearCDCost(i64 secondsLeft) { return (secondsLeft + 599) / 600 * 5; }

// ---- Skills.

int CMilitaryMgr::skillLevel(int soldierId, int slot) {
  Soldier* soldier = getSoldier(soldierId);
  // Without a record slot 0 counts as level 1 and the other slots as level 0.
  const EliteForceSkill* skill = soldier ? findBy(soldier->skills, &EliteForceSkill::position, slot) : nullptr;
  // Screens count upwards from it.
  return skill ? std::min<u32>(skill->level, INT16_MAX) : slot == 0;
}

int CMilitaryMgr::getEliteSkillId(XmlRecord force, int slot, int level) {
  const auto ids = TextTools::mySplit(force.text("skillId" + std::to_string(slot + 1)), '|');
  if (ids.empty()) return 0;
  // Slot 0 starts at level 1 and the others at 0, so their lists are indexed differently. With
  // "101|102|103", level 2 gives 102 in slot 0 but 103 in slot 1. Levels outside the list take its
  // nearest end.
  return config::toInt(ids[std::clamp<i64>(i64(level) - (slot == 0), 0, ids.size() - 1)]);
}

std::string CMilitaryMgr::getEliteSkillIconPath(XmlRecord force, int slot) {
  std::string path = "Image/ExWeapon/" + force.text("skillIcon" + std::to_string(slot + 1));
  TextTools::replaceStr(path, "jpg", "png");
  return path;
}

int CMilitaryMgr::getEliteSkillUpNeedLv(int pos, int level) { return skillStep(pos, level).integer("upLevel"); }
bool CMilitaryMgr::getEliteSkillIsMaxLv(int pos, int level) { return !skillStep(pos, level + 1); }

std::map<int, int> CMilitaryMgr::getEliteSkillLVUpMaterialNum(int soldierId, int pos, int level) {
  const XmlRecord step = skillStep(pos, level);
  std::map<int, int> counts;
  for (int id = kFirstSkillMaterial; id < kFirstSkillMaterial + kSkillMaterials; ++id) {
    // Materials listed as exclusive to this force are priced from a column of their own.
    counts[id] = step.integer(isExclusiveItem(soldierId, id) ? "exclusiveItemNum" : "itemNum");
  }
  return counts;
}

bool CMilitaryMgr::isExclusiveItem(int soldierId, int itemId) {
  const auto items = TextTools::mySplit(forceRow(soldierId).text("exclusiveItems"), ',');
  return std::any_of(items.begin(), items.end(), [&](const auto& item) { return config::toInt(item) == itemId; });
}

// ---- Materials.

int CMilitaryMgr::materialsOwned(int materialId) {
  // Uses find because operator[] would add an entry for each material asked about.
  const auto found = GlobelValue::shipMaterialMap.find(materialId);
  return found == GlobelValue::shipMaterialMap.end() ? 0 : found->second;
}

// Not a silent test: a shortage also posts an event that names the material.
bool CMilitaryMgr::isMaterialEnough(int materialId, i64 need) {
  if (materialsOwned(materialId) >= need) return true;
  events::post(events::kMaterialLacks, materialId);
  return false;
}

// Lowers the local count, which stops at 0: 30 owned less 50 leaves 0.
void CMilitaryMgr::calMaterial(int materialId, i64 amount) {
  const i64 left = materialsOwned(materialId) - amount;
  GlobelValue::shipMaterialMap[materialId] = std::max<i64>(left, 0);
}

std::string CMilitaryMgr::getMaterialPath(int materialId) {
  const XmlRecord material = materialId ? StoreLookups::getMaterialInfo(materialId) : XmlRecord();
  return "Image/" + material.textOr("icon", "Material/JRBD_020.png");
}

void CMilitaryMgr::showRewardGet(const std::vector<DispatchRewardItem>& items) {
  for (const DispatchRewardItem& item : items) {
    const std::string name = StoreLookups::getMaterialInfo(item.itemId).text("name");
    events::post(events::kToast,
                 events::Toast{gameText("notice.get") + name + "*" + std::to_string(item.count), "0xff0000"});
  }
}

// ---- Tasks.

SingleDispatchTask* CMilitaryMgr::getTaskInfo(int taskId) {
  // Searches from the back, so if an id occurs twice the task later in the list is returned.
  const auto found = std::find_if(tasks.rbegin(), tasks.rend(), [&](const Task& t) { return t.taskId == u32(taskId); });
  return found == tasks.rend() ? nullptr : &*found;
}

// Recalled and collected tasks have 0 in their slots, so their generals count as free again.
bool CMilitaryMgr::getHasDispatched(int generalId) const {
  return std::any_of(tasks.begin(), tasks.end(),
                     [&](const Task& task) { return findBy(task.slots, &DispatchSlot::generalId, generalId); });
}

bool CMilitaryMgr::getHasRewardCanget() const { return std::any_of(tasks.begin(), tasks.end(), isFinished); }
// Four waiting tasks cost 20; tasks in other states add nothing.
int CMilitaryMgr::getRefreshTaskCost() const { return 5 * std::count_if(tasks.begin(), tasks.end(), isWaiting); }

bool CMilitaryMgr::checkHighQualityTask() const {
  return std::any_of(tasks.begin(), tasks.end(),
                     [](const Task& t) { return isWaiting(t) && t.quality >= kBestQuality; });
}

int CMilitaryMgr::getTaskRewardMultiCost(int taskId, int multiple) {
  const Task* task = getTaskInfo(taskId);
  return task ? getTaskRewardMultiCostByQuality(task->quality, multiple) : 0;
}

int CMilitaryMgr::getOnekeyTaskRewardMultiCost(int multiple) const {
  int cost = 0;
  for (const Task& task : tasks) {
    if (isFinished(task)) cost += getTaskRewardMultiCostByQuality(task.quality, multiple);
  }
  return cost;
}

int CMilitaryMgr::getTaskRewardMultiCostByQuality(int quality, int multiple) {
  constexpr int kFivefold[] = {150, 450, 800, 1600}, kOther[] = {25, 80, 150, 300};
  // A single reward is free, and so is a quality outside 1 to 4, which would otherwise index past
  // the tables.
  if (multiple == 1 || quality < 1 || quality > int(kBestQuality)) return 0;
  // A multiple other than 5 is charged from kOther: quality 3 costs 800 fivefold and 150 doubled.
  return (multiple == 5 ? kFivefold : kOther)[quality - 1];
}

int CMilitaryMgr::getQualityNeedForTask(const Task& task) {
  constexpr int kNeeds[] = {1, 2, 3, 5, 6};
  // A quality above 4 falls back to the first entry, 1; quality 4 needs 6.
  return kNeeds[task.quality <= kBestQuality ? task.quality : 0];
}

double CMilitaryMgr::getDispatchRewardCount(int quality, int fulfilled) {
  // Cut to two decimals, not rounded: 2 fulfilled out of 3 gives 0.66. Zero is caught first to
  // avoid the division.
  return quality == 0 ? 0 : std::trunc(1.0 / quality * fulfilled * 100) / 100;
}

XmlRecord CMilitaryMgr::getDispatchRewardInfo(int id) {
  return config::table(XML_NAME::EliteForceDispatch).children("Dispatch").byIdent(id);
}

std::string CMilitaryMgr::getDispatchTaskName(int kind) {
  return config::table(XML_NAME::DispatchTask).children("Task").byIdent(kind).text("name");
}

// A stable sort keeps tasks that compare equal in their previous order.
void CMilitaryMgr::sortTasks() { std::stable_sort(tasks.begin(), tasks.end(), compare_dispatchTask); }

void CMilitaryMgr::tasksChanged() {
  sortTasks();
  events::post(events::kTasksChanged);
}

void CMilitaryMgr::refreshTasks(const Packet_S2C_ExtraMilitaryMasionDispatchList& answer) {
  tasks = answer.tasks;
  // Stored before the events go out, so that their listeners already find the new wish.
  wishedItem = answer.wishedItem;
  tasksChanged();
  events::post(events::kWishTold);
}

// Posts no event; the result tells the caller whether a task has just become finished.
bool CMilitaryMgr::finishDueTasks() {
  bool any = false;
  for (Task& task : tasks) {
    // A collected task may still carry its end time.
    if (task.endTime == 0 || task.endTime > player::serverNow() || task.state == kCollected) continue;
    task.state = kFinished;
    // Clearing the end time makes the task pass the test above next time, so it is reported once.
    task.endTime = 0;
    any = true;
  }
  // Sorting waits until the loop is over, as it would move tasks under the iteration.
  if (any) sortTasks();
  return any;
}

void CMilitaryMgr::counterMandReturn(int taskId) {
  Task* task = getTaskInfo(taskId);
  if (!task) return;
  task->state = kWaiting;
  // With the end time left in place, finishDueTasks would later finish a task that was recalled.
  task->fulfilled = task->endTime = 0;
  for (DispatchSlot& slot : task->slots) slot.generalId = slot.fulfilled = 0;
  // Has to come last: the sort moves tasks, and the pointer may then refer to another one.
  tasksChanged();
}

void CMilitaryMgr::FinishTask(int taskId) {
  Task* task = getTaskInfo(taskId);
  if (!task) return;
  task->state = kCollected;
  // Frees the generals for other tasks; the fulfilled marks stay, unlike after a recall.
  for (DispatchSlot& slot : task->slots) slot.generalId = 0;
  tasksChanged();
}

// The rewards are shown even if the task is no longer in the list.
void CMilitaryMgr::getRewardFinish(const Packet_S2C_ExtraMilitaryMasionRewardDispatch& answer) {
  FinishTask(answer.taskId);
  showRewardGet(answer.rewards);
}
