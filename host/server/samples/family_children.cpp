// Five children: one at school, one graduate, one awakened, a newborn and one who waits for a name. Schooling and
// awakening go faster than in earnest.

#include "host/server/samples/family_children.h"

#include "config/lookups/child_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/texts.h"
#include "family/prices.h"
#include "host/server/sample.h"
#include "host/server/samples/family_home.h"
#include "host/server/samples/generals_recruit.h"
#include "protocol/children_city.h"
#include "protocol/requests/family.h"
#include "state/containers.h"
#include "state/red_child_data.h"

namespace {

using Child = GeneralSchoolChild;

enum Stage : u32 {
  kNewborn,
  kUnnamed,
  kFirstPeriod,
  kFace,
  kSecondPeriod,
  kTrained,
  kGraduated,
  kAwakening,
  kAwakened,
  kGeneral,
  kOffered,
  kInCity,
  kBack
};
constexpr int kSeasonGold = 200;
constexpr u32 kFirstTrainings = 120, kLastTraining = 47, kFullAwakening = 600, kLocked = u32(-1);
constexpr int kLeaderEffect = 27;
constexpr u32 kActionPoints = 28, kFreeChanges = 40, kHiddenIncident = 11;

struct School {
  u32 trainedToday = 0, offers = 0, blessOn = 0, refreshes = 0;
  i32 toldTrainings = 0;  // from which the game works out the price
  std::vector<u32> projects;
  std::map<u8, Child> formerStudies;
};

struct Awakening : Packet_S2C_GeneralSchoolAwakeInfo {
  Child before;  // as the child was when it began

  Awakening() {
    studyCount = 3;
    studies = {1, 2, 3};
    specialSlot = kLocked;
    skills = {5, 6, 7};
  }
};

struct Awakenings {
  std::map<u8, Awakening> bySlot;  // of the child
};

struct ChildCity {
  u32 id = 2, season = 0, digs = 0;
  std::vector<u32> skills;       // that the child has learnt there
  std::map<u32, u32> incidents;  // 0 for one that waits, 1 for one that is finished
  std::map<u32, u32> values{
      {1, 130}, {2, 220}, {3, 95}, {4, 160}, {5, 80}, {6, 240}, {7, 150}, {kActionPoints, 32}, {kFreeChanges, 2}};
};

// The figures that the six values of a city raise, in their order.
constexpr double Child::*kGovernorFigures[] = {&Child::leaderIncrease,    &Child::leader,
                                               &Child::strength,          &Child::intellect,
                                               &Child::intellectIncrease, &Child::strengthIncrease};

// What a child learns, it knows also as the general that it is by now.
struct Lesson {
  ~Lesson() {
    if (child) enrol(*child);
    SGeneralInfo* general = child ? reply.lord.general(child->generalId) : nullptr;
    if (!general) return;
    general->leader += int(child->leader) - int(before.leader);
    general->strength += int(child->strength) - int(before.strength);
    general->intellect += int(child->intellect) - int(before.intellect);
    if (child->skillId != before.skillId) general->skillId = child->skillId;
    reply.general(general->generalId);
  }

  Reply& reply;
  const Child* child;
  const Child before = child ? *child : Child();
};

struct SetOut {
  std::map<u32, Child> children;  // as they were before their last city, by position
  std::map<u32, u32> offers;      // of cities that each has had for its next journey
};

Child grown(const char* name, u8 slot, u8 sex, u32 stage, u32 generalId, u32 skillId) {
  constexpr u32 kTemperaments = 3;
  const u32 temperament = (slot - 1) % kTemperaments + 1;
  return {name, slot,  sex,       temperament,           slot,   2, 88.4, 76.2, 93.7, 1.85, 1.42, 2.13,
          0,    stage, generalId, generalId ? slot : 0u, skillId};
}

Child* childAt(Reply& reply, u32 position) { return reply.kept<Children>().at(position); }
Child* childIn(Reply& reply, u32 slot) { return findBy(reply.kept<Children>().all, &Child::slot, u8(slot)); }
void tellAll(Reply& reply) {
  bearChild(reply);
  reply.answer<Packet_S2C_GeneralSchoolChildren>(list32(reply.kept<Children>().all));
}

void moveOn(Reply& reply, Child* child, u32 stage) {
  if (!child) return;
  child->stage = stage;
  reply.answer<Packet_S2C_GeneralSchoolChildInfo>(*child);
}

void offerProjects(Reply& reply, u32 position) {
  const Child* child = childAt(reply, position);
  if (!child) return;
  School& school = reply.kept<School>();
  school.toldTrainings = school.trainedToday;
  school.projects = {1, 2, 4, ++school.offers % 3 ? 3u : 5u};
  reply.answer<Packet_S2C_GeneralSchoolProjectInfo>(child->teacherId, school.refreshes, 0u, school.trainedToday,
                                                    position, school.blessOn, list32(school.projects));
}

void payTraining(Reply& reply, int blessing) {
  const School& school = reply.kept<School>();
  const bool free = school.trainedToday < family::kFreeTrainings;
  reply.pay(kGold, (free ? 0 : family::quotedTrainingPrice(school.toldTrainings)) + blessing);
}

// As it was when it last went back to school.
const Child& formerStudyOf(Reply& reply, const Child& child) {
  return reply.kept<School>().formerStudies.try_emplace(child.slot, child).first->second;
}

void learn(Child& child, XmlRecord project) {
  constexpr double kPerRank = 0.1;
  double* const raised[] = {&child.leader, &child.strength, &child.intellect};
  const size_t which = project.integer("effectType") - kLeaderEffect;
  if (which < std::size(raised)) *raised[which] += kPerRank * project.integer("effectValue");
}

void improve(Child& child, XmlRecord study) {
  double* const raised[] = {&child.intellect, &child.strength, &child.leader};
  const size_t which = study.integer("effectType") - 1;
  if (which < std::size(raised)) *raised[which] += study.integer("effectValue");
}

void meetWith(u32 specialEvent, Child& child) {
  const XmlRecord event = ChildLookups::getSpecialEvtInfoById(specialEvent);
  const int gain = event.children("Type").find("type", child.temperamentId).integer("maxValue");
  for (double* figure : {&child.leader, &child.strength, &child.intellect}) *figure += gain;
}

// Studies in a row form the combinations of the panel's list. Gives the one that this study completes.
XmlRecord combine(Awakening& awakening, int event) {
  std::vector<int> chain(awakening.events.begin(), awakening.events.begin() + awakening.eventCount);
  if (!holds(ChildLookups::getEventIds(chain), event)) chain.clear();
  chain.push_back(event);
  awakening.events = {};
  std::ranges::copy(chain, awakening.events.begin());
  awakening.eventCount = chain.size();
  for (XmlRecord combination : ChildLookups::getEventHitInfo()) {
    std::vector<int> whole;
    while (const int next = combination.integer("event" + std::to_string(whole.size() + 1))) whole.push_back(next);
    if (whole != chain) continue;
    awakening.eventCount = 0;
    return combination;
  }
  return {};
}

void payCombination(Reply& reply, Child& child, XmlRecord combination) {
  constexpr int kStrengthShare = 2;
  if (combination.integer("eventRewardType") == kStrengthShare)
    child.strength *= 1 + combination.real("eventRewardValue");
  for (XmlRecord goods : combination.children("Reward"))
    reply.lord.gain(goods.integer("costType"), goods.integer("minValue"));
}

Awakening& awakeningOf(Reply& reply, u8 slot) { return reply.kept<Awakenings>().bySlot[slot]; }

void chooseSkill(Reply& reply, u32 position, u32 skillId, u32 stage) {
  Child* child = childAt(reply, position);
  const Lesson lesson{reply, child};
  if (child) child->skillId = skillId;
  moveOn(reply, child, stage);
}

void offerCities(Reply& reply, u32 position) {
  const u32 offers = reply.kept<SetOut>().offers[position];
  std::vector<u32> cities{1, 2, offers % 2 ? 5u : 4u};
  reply.answer<Packet_S2C_RedChildCityInfo>(position, u32{offers > 1}, list32(cities));
}

void tellValues(Reply& reply, u32 position) {
  std::vector<RedChildAffairInfo> values;
  for (const auto& [key, value] : reply.kept<ChildCity>().values) values.push_back({key, value});
  reply.answer<Packet_S2C_RedChildPolicyInfo>(position, list32(values));
}

void tellIncidents(Reply& reply, u32 position) {
  std::vector<RedChildEvent> incidents;
  for (const auto& [id, state] : reply.kept<ChildCity>().incidents) incidents.push_back({id, state});
  reply.answer<Packet_S2C_RedChildEventInfo>(position, list32(incidents));
}

void tellSkills(Reply& reply, u32 position) {
  std::vector<u32> skills = reply.kept<ChildCity>().skills;
  reply.answer<Packet_S2C_RedChildSkillInfo>(position, list32(skills));
}

// By its values alone.
void finishTargets(ChildCity& city, const ChildCityGrade& grade) {
  const std::string season =
      RedChildData::getRedchildCityInfo(city.id).text("quarter" + std::to_string(city.season + 1));
  for (const std::string& id : TextTools::mySplit(season, ',')) {
    const XmlRecord target = RedChildData::getIncidentDataById(config::toInt(id));
    const XmlRecords conditions = target.children("Incident").where("compare", 1);
    if (std::all_of(conditions.begin(), conditions.end(), [&](XmlRecord condition) {
          return int(city.values[condition.integer("valueType")]) >= condition.integer("value");
        }))
      city.incidents[target.ident()] = 1;
  }
  for (const auto& [target, value] : {std::pair(54, 1), {55, 2}}) {
    if (int(city.values[value]) >= grade.fullMark()) city.incidents[target] = 1;
  }
}

// Each value raises one figure, by what the city's own list promises.
void rewardGovernor(Child& child, ChildCity& city, const ChildCityGrade& grade) {
  for (int key = 1; double Child::*figure : kGovernorFigures) {
    const auto passed = std::count_if(grade.thresholds.begin(), grade.thresholds.end(),
                                      [&](int threshold) { return int(city.values[key]) >= threshold; });
    if (passed > 0) child.*figure += grade.bonusesOf(key)[passed - 1];
    ++key;
  }
}

void bringHome(Reply& reply) {
  const ChildCity& city = reply.kept<ChildCity>();
  const ChildCityGrade* grade = RedChildData::gradeOfCity(city.id);
  if (!grade) return;
  for (int kind = practice::stock::kSnowLotus; int cost : grade->seasonCosts)
    reply.lord.gain(kind++, family::broughtHome(cost, city.season));
}

// What it has cost comes back in part, and what it has brought goes.
void giveUpAwakening(Reply& reply, const Awakening& awakening, Child* child) {
  constexpr int kMaterials[] = {26, 27, 28, 39, 40, 41};
  for (const int* kind = kMaterials; i64 refund : family::awakeningRefunds(awakening.progress))
    reply.lord.gain(*kind++, refund);
  if (!child || awakening.before.slot != child->slot) return;
  const Lesson lesson{reply, child};
  for (double Child::*figure : kGovernorFigures) child->*figure = awakening.before.*figure;
}

}  // namespace

void expectChild(Reply& reply) {
  constexpr size_t kMostChildren = 5;
  constexpr u32 kSecondsUntilBirth = 600;
  auto& [all, dueAt] = reply.kept<Children>();
  if (dueAt != 0 || all.size() >= kMostChildren) return;
  const u8 slot = all.size() + 1;
  all.push_back(grown("", slot, slot % 2, kNewborn, 0, 0));
  all.back().birthSecondsLeft = kSecondsUntilBirth;
  dueAt = reply.now() + kSecondsUntilBirth;
  reply.answer<Packet_S2C_BosomFriendPregnancy>();
}

void bearChild(Reply& reply) {
  auto& [all, dueAt] = reply.kept<Children>();
  if (dueAt == 0) return;
  all.back().birthSecondsLeft = std::max(dueAt, reply.now()) - reply.now();
  if (all.back().birthSecondsLeft > 0) return;
  dueAt = 0;
  ++reply.kept<Home>().children;
}

VETERAN {
  auto& all = lord.kept<Children>().all;
  all = {grown("阿斗", 1, 1, kFirstPeriod, 0, 0), grown("银屏", 2, 0, kGraduated, 9101, 2),
         grown("安国", 3, 1, kGeneral, 9102, 8), grown("", 4, 1, kNewborn, 0, 0), grown("", 5, 0, kUnnamed, 0, 0)};
  all[0].trainCount = kFirstTrainings - 1;
  all[1].oldOccupationType = all[1].oldSkillId = 1;
}

// ---- The wife's room, and names.

SAMPLE(Packet_C2S_GeneralSchoolChildrenInfo) { tellAll(reply); }

SAMPLE(Packet_C2S_GeneralSchoolChildInfo) {
  if (const Child* child = childAt(reply, request.childIndex)) reply(request, *child);
}

SAMPLE(Packet_C2S_GeneralSchoolChildName) { reply(request, request.childIndex, Str<36>("子安")); }

SAMPLE(Packet_C2S_GeneralSchoolChildCreate) {
  Child* child = childAt(reply, request.childIndex);
  if (child) child->name = request.name, child->stage = kFirstPeriod;
  reply(request, u32{!child}, request.childIndex, request.name);
}

SAMPLE(Packet_C2S_GeneralSchoolChildRename) {
  reply.pay(kGold, 200);
  if (Child* child = childAt(reply, request.childIndex)) {
    child->name = request.name;
    enrol(*child);
  }
  reply(request, 0u, request.childIndex);
}

// ---- Training.

SAMPLE(Packet_C2S_GeneralSchoolChildTeacher) {
  if (Child* child = childAt(reply, request.childIndex)) {
    if (child->teacherId && child->teacherId != request.teacherId) reply.pay(kGold, 20);
    child->teacherId = request.teacherId;
  }
  offerProjects(reply, request.childIndex);
}

SAMPLE(Packet_C2S_GeneralSchoolUseGodBless) { reply.kept<School>().blessOn = request.blessOn; }

SAMPLE(Packet_C2S_GeneralSchoolProjectRefresh) {
  if (reply.kept<School>().refreshes > 0) reply.pay(kGold, 20);
  ++reply.kept<School>().refreshes;
  offerProjects(reply, request.childIndex);
}

SAMPLE(Packet_C2S_GeneralSchoolProjectTrain) {
  Child* child = childAt(reply, request.childIndex);
  if (!child) return;
  School& school = reply.kept<School>();
  payTraining(reply, school.blessOn ? 10 : 0);
  const bool success = school.blessOn || (school.trainedToday + 1) % 4;
  if (success && request.projectIndex < school.projects.size())
    learn(*child, ChildLookups::getHobbyById(school.projects[request.projectIndex]));
  const bool done = ++child->trainCount >= kFirstTrainings;
  if (done) child->stage = kFace;
  reply.answer<Packet_S2C_GeneralSchoolProjectTrain>(u32{success}, 0u, done ? 3u : 2u, request.projectIndex);
  if (!done) offerProjects(reply, request.childIndex);
  ++school.trainedToday;  // only now: the game counts this training by itself
}

SAMPLE(Packet_C2S_GeneralSchoolChildHead) {
  Child* child = childAt(reply, request.childIndex);
  if (child) child->generalId = request.headId, child->stage = kSecondPeriod, child->trainCount = 0;
  reply(request, request.childIndex, 0u, request.headId);
}

SAMPLE(Packet_C2S_GeneralSchoolProjectTrainStage4) {
  Child* child = childAt(reply, request.childIndex);
  if (!child) return;
  payTraining(reply, 0);
  ++reply.kept<School>().trainedToday;
  if (std::exchange(child->trainCount, kLastTraining) < kLastTraining) return offerProjects(reply, request.childIndex);
  child->stage = kTrained;
  child->occupationType = child->skillId = request.detailSeriesId / 4 + 1;
}

SAMPLE(Packet_C2S_RedChildPreview) {
  std::vector<u32> skills{1, 2, 3, 4, 5, 6};
  reply(request, request.childIndex, 1, 2, -1, 5, list32(skills));
}

SAMPLE(Packet_C2S_GeneralSchoolChildOldInfo) {
  const Child* child = childAt(reply, request.childIndex);
  if (!child) return;
  const Child& former = formerStudyOf(reply, *child);
  reply(request, child->slot, former.leader, former.strength, former.intellect, former.leaderIncrease,
        former.strengthIncrease, former.intellectIncrease);
}

SAMPLE(Packet_C2S_GeneralSchoolMakeGeneral) {
  constexpr u32 kFormerStudy = 1;
  Child* child = childAt(reply, request.childIndex);
  if (child && request.choice == kFormerStudy) {
    const Child& former = formerStudyOf(reply, *child);
    for (double Child::*figure : {&Child::leader, &Child::strength, &Child::intellect, &Child::leaderIncrease,
                                  &Child::strengthIncrease, &Child::intellectIncrease})
      child->*figure = former.*figure;
    child->occupationType = child->oldOccupationType;
    child->skillId = child->oldSkillId;
  }
  moveOn(reply, child, kGraduated);
}

SAMPLE(Packet_C2S_GeneralSchoolChildRebuild) {
  constexpr u32 kStageAfter[] = {0, kFirstPeriod, kFirstPeriod, kSecondPeriod, kAwakening, kGeneral};
  constexpr int kPrices[] = {0, 200, 2000, 500, 100, 0}, kOfAGraduate = 50;
  constexpr u32 kTravelAgain = 5;
  Child* child = childAt(reply, request.childIndex);
  if (!child || request.rebuildKind >= std::size(kStageAfter)) return;
  const Lesson lesson{reply, child};
  const bool graduate = child->stage >= kGraduated;
  reply.pay(kGold, request.rebuildKind == 1 && graduate ? kOfAGraduate : kPrices[request.rebuildKind]);
  if (child->stage == kBack && request.rebuildKind == kTravelAgain) {
    for (double Child::*figure : kGovernorFigures)
      child->*figure = reply.kept<SetOut>().children[request.childIndex].*figure;
  }
  child->stage = kStageAfter[request.rebuildKind];
  if (child->stage < kGraduated) {
    sendToSchool(reply.lord, *child);
    if (graduate) reply.kept<School>().formerStudies[child->slot] = *child;
    child->teacherId = 0;
    child->trainCount = child->stage == kFirstPeriod ? 112 : 0;
    child->oldOccupationType = child->occupationType;
    child->oldSkillId = child->skillId;
  }
  if (request.rebuildKind == 1)
    return reply.answer<Packet_S2C_GeneralSchoolRebuild>(request.childIndex, child->generalId);
  awakeningOf(reply, child->slot) = {};
  awakeningOf(reply, child->slot).before = *child;
  reply.answer<Packet_S2C_GeneralSchoolChildInfo>(*child);
  tellAll(reply);
}

// ---- Awakening.

SAMPLE(Packet_C2S_GeneralSchoolAwakeInfo) {
  Awakening& awakening = awakeningOf(reply, request.childSlot);
  if (Child* child = childIn(reply, request.childSlot); child && child->stage == kGraduated) {
    moveOn(reply, child, kAwakening);
    awakening = {};
    awakening.before = *child;
  }
  if (request.refresh) {
    if (awakening.freeRefreshUsed) reply.pay(kGold, 20);
    awakening.freeRefreshUsed = 1;
    std::rotate(awakening.studies.begin(), awakening.studies.begin() + 1, awakening.studies.end());
  }
  reply(Packet_S2C_GeneralSchoolAwakeInfo(awakening));
}

SAMPLE(Packet_C2S_GeneralSchoolAwakeTrain) {
  Awakening& awakening = awakeningOf(reply, request.childSlot);
  if (request.slotIndex >= awakening.studies.size()) {
    reply.pay(kGold, 50);
    if (awakening.specialSlot != kLocked) awakening.skills.push_back(awakening.specialSlot);
    awakening.specialSlot = awakening.specialSlot == kLocked ? 9 : 0;
    reply(Packet_S2C_GeneralSchoolAwakeTrain());
    return reply(Packet_S2C_GeneralSchoolAwakeInfo(awakening));
  }
  const XmlRecord study = ChildLookups::getAwakenInfoById(awakening.studies[request.slotIndex]);
  for (XmlRecord cost : study.children("Cost")) reply.pay(cost.integer("costType"), cost.integer("minValue"));
  Child* child = childIn(reply, request.childSlot);
  const Lesson lesson{reply, child};
  if (child) improve(*child, study);
  const u32 studies = ++awakening.studiesUsed, specialEvent = studies == 2;
  if (child && specialEvent) meetWith(specialEvent, *child);
  const XmlRecord combination = combine(awakening, study.integer("effectType"));
  if (child) payCombination(reply, *child, combination);
  awakening.progress = std::min(studies * 150, kFullAwakening);
  reply.answer<Packet_S2C_GeneralSchoolAwakeTrain>(0u, 0u, u32(combination.ident()), specialEvent, 0u);
  moveOn(reply, child, awakening.progress == kFullAwakening ? kAwakened : kAwakening);
  reply(Packet_S2C_GeneralSchoolAwakeInfo(awakening));
}

SAMPLE(Packet_C2S_GeneralSchoolChildReBuildSkill) {
  Child* child = childIn(reply, request.childSlot);
  const bool inCity = child && child->stage == kInCity;
  inCity ? bringHome(reply) : giveUpAwakening(reply, awakeningOf(reply, request.childSlot), child);
  moveOn(reply, child, inCity ? kBack : kGraduated);
}

SAMPLE(Packet_C2S_GeneralSchoolAwakeSkillChoose) { chooseSkill(reply, request.childIndex, request.skillId, kGeneral); }
SAMPLE(Packet_C2S_RedChildCityChooseSkill) { chooseSkill(reply, request.childIndex, request.skillId, kBack); }

// ---- The child's city.

SAMPLE(Packet_C2S_RedChildCityRefresh) {
  const Child* governor = findBy(reply.kept<Children>().all, &Child::stage, u32{kInCity});
  if (governor && governor != childAt(reply, request.childIndex)) return reply(Packet_S2C_RedChildAdvanceLimit());
  Child* child = childAt(reply, request.childIndex);
  u32& offers = reply.kept<SetOut>().offers[request.childIndex];
  if (child && child->stage != kOffered) offers = 0;
  if (offers > 1) reply.pay(kGold, 200);
  ++offers;
  if (child) child->stage = kOffered;
  // A new player could hardly earn what the two years cost.
  for (int kind = 0; kind < 3; ++kind) {
    u32& held = reply.lord.stocks[{practice::stock::kSnowLotus + kind, 0}];
    held = std::max(held, 9000u);
  }
  offerCities(reply, request.childIndex);
}

SAMPLE(Packet_C2S_RedChildCityChoose) {
  if (Child* child = childAt(reply, request.childIndex)) {
    reply.kept<SetOut>().children[request.childIndex] = *child;
    child->stage = kInCity;
  }
  reply.kept<ChildCity>() = {.id = request.cityId};
  reply(request, request.childIndex, request.cityId);
}

SAMPLE(Packet_C2S_RedChildCityChildInfo) {
  const Child* child = childAt(reply, request.childIndex);
  tellSkills(reply, request.childIndex);
  if (child && child->stage == kOffered) return offerCities(reply, request.childIndex);
  tellValues(reply, request.childIndex);
  tellIncidents(reply, request.childIndex);
  reply.answer<Packet_S2C_RedChildInfoReturn>(request.childIndex, reply.kept<ChildCity>().id,
                                              reply.kept<ChildCity>().season, 0u);
}

SAMPLE(Packet_C2S_RedChildCityPolicy) {
  const ChildCityGrade* grade = RedChildData::gradeOfCity(reply.kept<ChildCity>().id);
  if (!grade) return;
  auto& values = reply.kept<ChildCity>().values;
  values[kActionPoints] > 1 ? void(--values[kActionPoints]) : reply.pay(kGold, 50);
  const u32 gain = config::toInt(grade->policyGain) + 2;  // from "12-15"
  values[request.policyNumber] += gain;
  tellValues(reply, request.childIndex);
  reply(request, gain, request.policyNumber);
  if (values[kActionPoints] == 31 && reply.kept<ChildCity>().incidents.emplace(kHiddenIncident, 0).second)
    reply.answer<Packet_S2C_RedChildExploreReturn>(request.childIndex, kHiddenIncident);
}

SAMPLE(Packet_C2S_RedChildCityGuide) {
  const ChildCityGrade* grade = RedChildData::gradeOfCity(reply.kept<ChildCity>().id);
  if (!grade) return;
  auto& values = reply.kept<ChildCity>().values;
  int price = 100;
  for (int policy = 1; policy <= RedChildData::kPolicies; ++policy)
    price += values[RedChildData::kGuidanceBase + policy] > 0 ? 100 : 0;
  reply.pay(kGold, std::min(price, 300));
  values[request.policyNumber] += grade->guidanceGain;
  values[RedChildData::kGuidanceBase + request.policyNumber] = grade->guidanceGain;
  tellValues(reply, request.childIndex);
}

SAMPLE(Packet_C2S_RedChildCityExploreFinish) {
  reply.kept<ChildCity>().incidents[request.incidentId] = 1;
  reply.answer<Packet_S2C_RedChildEventFinish>(request.childIndex, request.incidentId);
}

SAMPLE(Packet_C2S_RedChildCityNextSeason) {
  ChildCity& city = reply.kept<ChildCity>();
  const ChildCityGrade* grade = RedChildData::gradeOfCity(city.id);
  if (!grade) return;
  for (int kind = practice::stock::kSnowLotus; int cost : grade->seasonCosts) reply.pay(kind++, cost);
  if (city.values[kFreeChanges] == 0) reply.pay(kGold, kSeasonGold);
  finishTargets(city, *grade);
  tellIncidents(reply, request.childIndex);
  Child* child = childAt(reply, request.childIndex);
  const Lesson lesson{reply, child};
  if (child && city.season + 1 == RedChildData::kSeasons) {
    rewardGovernor(*child, city, *grade);
    moveOn(reply, child, kInCity);
  }
  city.values[kActionPoints] = 32;
  countDown(city.values[kFreeChanges]);
  tellValues(reply, request.childIndex);
  reply(request, request.childIndex, ++city.season);
}

SAMPLE(Packet_C2S_RedChildCityTreature) {
  constexpr u32 kCounters[] = {39, 31, 30};
  if (request.digKind >= std::size(kCounters)) return;
  ChildCity& city = reply.kept<ChildCity>();
  u32& made = city.values[kCounters[request.digKind]];
  reply.pay(kGold, family::digPrice(family::Dig(request.digKind), made));
  ++made;
  tellValues(reply, request.childIndex);
  const u32 digs = ++city.digs, found = 1 + digs / 2 % 3;
  if (digs % 2) {
    city.skills.push_back(5 + digs % 3);
    return reply.answer<Packet_S2C_RedChildTreatureSkillReturn>(request.childIndex, city.skills.back());
  }
  reply.grant(RedChildData::getRedChildTreatureInfo(found), Show::Plain);
  reply.answer<Packet_S2C_RedChildTreatureReturn>(request.childIndex, found);
}

SAMPLE(Packet_C2S_RedChildUseItem) {
  Child* child = childAt(reply, request.childIndex);
  if (!child) return reply(request, 0u, 0u, 0u);
  if (const auto* book = reply.lord.itemOfKind(request.itemId)) reply.take(book->dbId);
  const u32 skill = StoreLookups::getItemInfo(request.itemId).integer("skillID");
  if (child->stage == kInCity) {
    reply.kept<ChildCity>().skills.push_back(skill);
    tellSkills(reply, request.childIndex);
  } else if (child->stage == kAwakening) {
    awakeningOf(reply, child->slot).skills.push_back(skill);
  } else {
    const Lesson lesson{reply, child};
    child->skillId = skill;
    reply.answer<Packet_S2C_GeneralSchoolChildInfo>(*child);
  }
  reply(request, 1u, 0u, 0u);
}
