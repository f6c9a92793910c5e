// The answers of the military office. They have no handlers: this hub reads them from their notifications.

#include "army/office/orders.h"
#include "config/lookups/store_lookups.h"
#include "net/receive_queue.h"
#include "protocol/requests/military_office.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/military_office.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace army {
namespace {

// The whole list is replaced, while newlyGot only grows here: a new force is added once by its id,
// even if this answer comes again. The event goes out last, since its observers read the state
// just stored.
void forcesCame(const Packet_S2C_ExtraEliteForceSoldierList& m) {
  CMilitaryMgr& office = military();
  office.unlockCount = m.unlockCount;
  office.camp4UnlockCount = m.camp4UnlockCount;
  office.resetCdEnd = m.resetCdEnd;
  office.soldiers = m.soldiers;
  for (const EliteForceSoldier& soldier : m.soldiers) {
    // He may be told of it more than once before he opens the office.
    if (soldier.isNew && !findBy(office.newlyGot, &EliteForceSoldier::id, soldier.id))
      office.newlyGot.push_back(soldier);
  }
  events::post(events::kEliteForcesCame);
}

void positionsCame(const Packet_S2C_ExtraEliteForcePosList& m) {
  military().positions = m.positions;
  events::post(events::kElitePositionsCame);
}

void commandAssumed(const Packet_S2C_ExtraMilitaryMansionGeneral& m) {
  military().generalAssumeCommander(m);
  events::post(events::kEliteChanged);
}
void commandLeft(const Packet_S2C_ExtraMilitaryMasionGeneralDown& m) {
  military().generalDownCommander(m.generalId);
  events::post(events::kEliteChanged);
}
void unlockBegan(const Packet_S2C_ExtraUnlockEnemyCountry&) { events::post(events::kEliteUnlocked); }
// Nothing in the answer itself is used. The material is taken first, so that observers of the
// event find it already gone.
void trainingBegan(const Packet_S2C_ExtraTrainMilitaryMasion&) {
  takeLevelUpMaterial();
  events::post(events::kEliteTrainingPaid);
}
void trainingHurried(const Packet_S2C_ExtraTrainMilitaryMasionCd&) { events::post(events::kEliteChanged); }

// Two events, as the page of a force refreshes on the first and the window of forces to unlock
// closes on the second.
void unlockHurried(const Packet_S2C_ExtraTrainMilitaryMasionUnlockCd&) {
  events::post(events::kEliteChanged);
  events::post(events::kEliteUnlocked);
}

// Dropped without an event if the force or the skill is not found or the position is past the
// skill slots. The level is stored before both events: the first hands on the message itself, the
// second makes the page redraw.
void skillRaised(const Packet_S2C_ExtraMilitaryMasionSkillLevelUp& m) {
  EliteForceSoldier* soldier = military().getSoldier(m.soldierId);
  EliteForceSkill* skill = soldier ? findBy(soldier->skills, &EliteForceSkill::position, m.position) : nullptr;
  if (!skill || m.position >= CMilitaryMgr::kSkillSlots) return;
  skill->level = m.level;
  events::post(events::kEliteSkillRaised, m);
  events::post(events::kEliteChanged);
}

// Adds the points to those already there, whereas skillsReset sets a new total. An element outside
// elementLevels raises no level, but the points still count. No event is posted.
void elementRaised(const Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr& m) {
  EliteForceSoldier* soldier = military().getSoldier(m.soldierId);
  if (!soldier) return;
  soldier->skillPoints += m.points;
  if (m.element < soldier->elementLevels.size()) ++soldier->elementLevels[m.element];
}

// All skills of the force fall back to level 1, and resetTime feeds the waiting time on its page.
// The fields are written before the events, because the page redraws from them.
void skillsReset(const Packet_S2C_ExtraMilitaryMasionResetSkill& m) {
  EliteForceSoldier* soldier = military().getSoldier(m.soldierId);
  if (!soldier) return;
  soldier->skillPoints = m.skillPoints;
  soldier->resetTime = m.resetTime;
  for (EliteForceSkill& skill : soldier->skills) skill.level = 1;
  events::post(events::kEliteSkillsReset, m.soldierId);
  events::post(events::kEliteChanged);
}

void tasksCame(const Packet_S2C_ExtraMilitaryMasionDispatchList& m) { military().refreshTasks(m); }
void taskRecalled(const Packet_S2C_ExtraMilitaryMasionCallbackDispatch& m) { military().counterMandReturn(m.taskId); }
void taskCollected(const Packet_S2C_ExtraMilitaryMasionRewardDispatch& m) { military().getRewardFinish(m); }
void allCollected(const Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey& m) { military().showRewardGet(m.rewards); }
void wishGranted(const Packet_S2C_ExtraMilitaryMasionRewardWish& m) {
  military().wishedItem = m.wishedItem;
  events::post(events::kWishTold);
}

void materialsCame(const Packet_S2C_ExtraMilitaryMasionMaterialList& m) {
  // Overwrites the count of each listed material and leaves the others as they are: with 5 in
  // store, a listed count of 3 gives 3, not 8.
  for (const DispatchRewardItem& material : m.materials) GlobelValue::shipMaterialMap[material.itemId] = material.count;
  events::post(events::kMaterialsCame);
}

void forceReset(const Packet_S2C_ExtraMilitaryMasionMaterialReset& m) {
  openWindow("MilitaryResetReturnDialog",
             {.z = 255, .with = make<Boxed<std::vector<DispatchRewardItem>>>(m.materials)});
}

class CMilitaryMsg : public Object {
 public:
  // Made on the first call and never deleted, so the observers bound to it stay valid until the
  // program ends.
  static CMilitaryMsg* getInstance() {
    static auto* hub = new CMilitaryMsg;
    return hub;
  }

  // The message type comes from the handler and not from the id, so a wrong pair here would still
  // compile and read the bytes as another message.
  void registMsgHandle() {
    on(Packet_S2C_ExtraEliteForceSoldierList::kId, forcesCame);
    on(Packet_S2C_ExtraEliteForcePosList::kId, positionsCame);
    on(Packet_S2C_ExtraMilitaryMansionGeneral::kId, commandAssumed);
    on(Packet_S2C_ExtraUnlockEnemyCountry::kId, unlockBegan);
    on(Packet_S2C_ExtraTrainMilitaryMasion::kId, trainingBegan);
    on(Packet_S2C_ExtraTrainMilitaryMasionCd::kId, trainingHurried);
    on(Packet_S2C_ExtraMilitaryMasionSkillLevelUp::kId, skillRaised);
    on(Packet_S2C_ExtraMilitaryMasionLevelUpSoldierAttr::kId, elementRaised);
    on(Packet_S2C_ExtraMilitaryMasionResetSkill::kId, skillsReset);
    on(Packet_S2C_ExtraMilitaryMasionDispatchList::kId, tasksCame);
    on(Packet_S2C_ExtraMilitaryMasionCallbackDispatch::kId, taskRecalled);
    on(Packet_S2C_ExtraMilitaryMasionRewardDispatch::kId, taskCollected);
    on(Packet_S2C_ExtraMilitaryMasionGeneralDown::kId, commandLeft);
    on(Packet_S2C_ExtraMilitaryMasionRewardDiapatchOneKey::kId, allCollected);
    on(Packet_S2C_ExtraTrainMilitaryMasionUnlockCd::kId, unlockHurried);
    on(Packet_S2C_ExtraMilitaryMasionRewardWish::kId, wishGranted);
    on(Packet_S2C_ExtraMilitaryMasionMaterialList::kId, materialsCame);
    on(Packet_S2C_ExtraMilitaryMasionMaterialReset::kId, forceReset);
    notifications::observe(events::kMaterialLacks, {this, &CMilitaryMsg::tellOfLack});
  }

 private:
  // Observes the notification named by the packet id in decimal digits, so id 1234 is heard under
  // the name 1234.
  template <class Message>
  void on(u32 id, void (*act)(const Message&)) {
    auto observer = [id, act](Object* buffer) {
      // The cast to a reference throws std::bad_cast if the object is not a Buffer.
      act(read<Message>(dynamic_cast<Dedude::Buffer&>(*buffer)));
      // Raised after the handler, so whoever looks for this answer finds the state already up to
      // date.
      Answers::shared().raise(id);
    };
    notifications::observe(std::to_string(id), {this, observer});
  }

  void tellOfLack(Object* material) {
    const std::string name = StoreLookups::getMaterialInfo(events::payload<int>(material)).text("name");
    CCNoticeLayer::sharedNoticeLayer()->showRoundMsg("MilitaryOffice.text21", "MilitaryOffice.text22", name,
                                                     kToastGreen, "0xfa9d2f", 400, 350);
  }
};

// Nothing reads this constant: its initialisation is what hands the registration to
// ReadBufferBank.
[[maybe_unused]] const bool kHub = ReadBufferBank::addHub([] { CMilitaryMsg::getInstance()->registMsgHandle(); });

}  // namespace
}  // namespace army
