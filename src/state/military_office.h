#pragma once

#include "config/xml_data.h"
#include "protocol/military_office.h"

// What the military office tells its screens; see state/events.h.
namespace events {

inline constexpr char kEliteForcesCame[] = "elite.forces";        // nothing
inline constexpr char kElitePositionsCame[] = "elite.positions";  // nothing
inline constexpr char kEliteForcesGained[] = "elite.gained";      // nothing: the new ones are to be presented
inline constexpr char kEliteUnlocked[] = "elite.unlocked";        // nothing: an unlock began or was hurried
inline constexpr char kEliteTrainingPaid[] = "elite.paid";        // nothing: a level-up has taken its material
inline constexpr char kEliteChanged[] = "elite.changed";          // nothing: a count-down, a skill or a commander
inline constexpr char kEliteSkillRaised[] = "elite.skill";        // Packet_S2C_ExtraMilitaryMasionSkillLevelUp
inline constexpr char kEliteSkillsReset[] = "elite.skillsReset";  // u32 force id
inline constexpr char kMaterialsCame[] = "elite.materials";       // nothing
inline constexpr char kMaterialLacks[] = "elite.lack";            // int material id: the player is to be told
inline constexpr char kTasksChanged[] = "dispatch.tasks";         // nothing
inline constexpr char kWishTold[] = "dispatch.wish";              // nothing: the server has named the wish

}  // namespace events

// A place in a list of elite forces.
struct MilitaryPosInfo {
  int pos = 0;  // a position's number, or an index
  int camp = 0;
  int soldierId = 0;

  bool operator==(const MilitaryPosInfo&) const = default;
};

// Orders rows of elite forces by camp, then by id.
struct MilitarySoldierCompare {
  bool operator()(XmlRecord a, XmlRecord b) const;
};

// The player's elite forces ("soldiers"), their positions and his dispatch tasks, with the rules about them.
// Pointers into its lists hold until the next answer.
class CMilitaryMgr {
 public:
  using Soldier = Protocol::EliteForceSoldier;
  using Task = Protocol::SingleDispatchTask;
  using Positions = std::vector<MilitaryPosInfo>;

  enum SoldierState { kUnlocking = -1, kReady = 0, kTraining = 1 };
  enum TaskState { kWaiting = 0, kRunning = 1, kFinished = 2, kCollected = 3 };
  static constexpr int kNeutralCamp = 4, kSkillSlots = 3, kFirstSkillMaterial = 73, kSkillMaterials = 5;

  static CMilitaryMgr* getInstance();

  // ---- Forces and positions.
  Soldier* getSoldier(int id);
  Protocol::EliteForcePos* getElitePos(int soldierId);
  Protocol::EliteForcePos* getElitePosInfoByPos(int pos);
  int getUnlockCampNum(int camp) const;
  std::vector<int> getSoldierNeedPush() const;
  Positions getPosElites();  // those of his own camp, then the foreign ones that have a position
  Positions getLockElite();  // the foreign ones that have none
  Positions getCanAssumeElites(int generalId);
  bool getSoldierLevelEnough(int id) const;  // the office is high enough for it
  i64 getUnlockMilitarySoldierCostBook(int id) const;
  i64 getUnlockMilitarySoldierCostGold(int id) const;
  void showMilitaryNewGet();

  // At most one general commands at a time.
  void generalAssumeCommander(const Protocol::Packet_S2C_ExtraMilitaryMansionGeneral& answer);
  void generalDownCommander(int generalId);

  // ---- The count-down of an unlock or a level-up, in seconds.
  i64 getCDMaxTime(int id);
  i64 getCDLeftTime(int id);
  i64 getClearCDCost(int id);
  static i64 clearCDCost(i64 secondsLeft);

  // ---- Skills. Without a skill in that slot, the first is at level 1 and the others at 0.
  int skillLevel(int soldierId, int slot);
  static int getEliteSkillId(XmlRecord force, int slot, int level);
  static std::string getEliteSkillIconPath(XmlRecord force, int slot);
  static int getEliteSkillUpNeedLv(int pos, int level);
  static bool getEliteSkillIsMaxLv(int pos, int level);
  static std::map<int, int> getEliteSkillLVUpMaterialNum(int soldierId, int pos, int level);  // counts by material
  static bool isExclusiveItem(int soldierId, int itemId);

  // ---- Materials.
  static int materialsOwned(int materialId);
  static bool isMaterialEnough(int materialId, i64 need);  // says so itself when it is not
  static void calMaterial(int materialId, i64 amount);     // takes it from the stock
  static std::string getMaterialPath(int materialId);
  static void showRewardGet(const std::vector<Protocol::DispatchRewardItem>& items);

  // ---- Tasks.
  Task* getTaskInfo(int taskId);
  bool getHasDispatched(int generalId) const;
  bool getHasRewardCanget() const;
  bool checkHighQualityTask() const;  // one of the best quality is still waiting
  int getRefreshTaskCost() const;
  int getTaskRewardMultiCost(int taskId, int multiple);
  int getOnekeyTaskRewardMultiCost(int multiple) const;
  static int getTaskRewardMultiCostByQuality(int quality, int multiple);
  static int getQualityNeedForTask(const Task& task);
  static double getDispatchRewardCount(int quality, int fulfilled);  // the share of the reward, in whole hundredths
  static XmlRecord getDispatchRewardInfo(int id);
  static std::string getDispatchTaskName(int kind);

  void sortTasks();
  void refreshTasks(const Protocol::Packet_S2C_ExtraMilitaryMasionDispatchList& answer);
  bool finishDueTasks();  // whether any has run out
  void counterMandReturn(int taskId);
  void FinishTask(int taskId);
  void getRewardFinish(const Protocol::Packet_S2C_ExtraMilitaryMasionRewardDispatch& answer);

  std::vector<Protocol::EliteForcePos> positions;
  std::vector<Soldier> soldiers;
  std::vector<Soldier> newlyGot;  // not yet presented
  std::vector<Task> tasks;
  int wishedItem = -1;  // 0 = any; -1 until the server has told
  u32 unlockCount = 0, camp4UnlockCount = 0;
  u32 resetCdEnd = 0;  // server time before which no force may be reset

 private:
  i64 unlockPrice(int id, int step, int base) const;
  void tasksChanged();
};

inline CMilitaryMgr& military() { return *CMilitaryMgr::getInstance(); }
