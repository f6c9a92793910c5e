#include "host/server/reply.h"

#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "host/reports/report_maker.h"
#include "host/server/samples/items_equip.h"
#include "host/server/world.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "protocol/battle.h"
#include "protocol/city.h"
#include "state/data_utils.h"
#include "ui/items/rewards.h"

using namespace Protocol;

namespace practice {
namespace {

enum AnswerId : u32 {
  kAccountInfo = Packet_S2C_AccountInfo::kId,
  kQueues = Packet_S2C_CityBuildTime::kId,
  kCooldowns = Packet_S2C_CharTimeInfo::kId,
  kPurse = Packet_S2C_UpdateBenefit::kId,
  kRoster = Packet_S2C_AllGeneralInfo::kId,
  kGeneral = Packet_S2C_GeneralInfo::kId,
  kNewItem = Packet_S2C_AddNewEquipment::kId,
  kItemDetail = Packet_S2C_LoadSingleEquipmentInfo::kId,
  kItemGone = Packet_S2C_Equipment_Delete::kId,
  kFormations = Packet_S2C_AllFormationInfo::kId,
  kBattleFought = Packet_S2C_BattleRes::kId,
};

std::string purseAnswer(const Packet_S2C_CharInfo& character) {
  Packet_S2C_UpdateBenefit purse;
  purse.silver = character.silver;
  purse.gold = character.gold;
  purse.merit = character.merit;
  purse.prestige = character.prestige;
  purse.orders = character.orders;
  purse.food = character.food;
  purse.soldiers = character.soldiers;
  purse.towerPoints = character.towerPoints;
  purse.generalSoul = character.generalSoul;
  purse.feats = character.feats;
  purse.silverIngot = character.silverIngot;
  Dedude::Buffer buffer;
  write(buffer, kPurse, purse);
  return std::string(buffer.bytes());
}

// Who duels for him.
u32 championOf(const Lord& lord) {
  return lord.mainGeneral || lord.generals.empty() ? lord.mainGeneral : lord.generals.front().generalId;
}

u8 resultOf(bool won) { return won ? battle::kBattleWon : battle::kBattleLost; }

using Army = std::vector<battle::GeneralInfo>;

// Who has soldiers. A lord without a formation is lent one.
Army armyOf(Lord& lord) {
  Army army;
  if (const Formation_Info* formation = lord.formation(lord.formations.defaultFormationId)) {
    for (const auto& [position, generalId] : formation->members) {
      const SGeneralInfo* own = lord.general(generalId);
      if (!own || own->soldierCount == 0) continue;
      battle::GeneralInfo& general =
          army.emplace_back(reports::general(position, generalId, own->soldierCount, own->level));
      general.name = own->customName;
      general.skillId = own->skillId;
      general.skillLevel = own->skillLevel;
      general.skinId = own->currentSkinId;
      general.soldierType = own->activeSoldierId;
      general.maxSoldiers = std::max(own->soldierMax, own->soldierCount);
    }
  }
  return army.empty() ? reports::army(kFormationPlaces) : army;
}

Army rivalsOf(const battle::GeneralInfo& equal, int firstId) {
  constexpr int kGenerals = 4;
  return reports::army(kGenerals, firstId, equal.maxSoldiers, equal.level);
}

Army armyOf(XmlRecord troop) {
  Army army;
  for (XmlRecord row : troop.children("Army")) {
    battle::GeneralInfo& general = army.emplace_back(reports::general(row.integer("index"), row.integer("generalId"),
                                                                      row.integer("soldierNum"), row.integer("level")));
    general.name = row.text("name");
    general.skillId = row.integer("skillId");
    general.skillLevel = row.integer("skillLevel");
    general.soldierType = row.integer("soldierId");
  }
  return army;
}

template <class Report>
u64 publishGroup(World& world, Lord& lord, const GroupBattle& battle,
                 reports::Group<Report> (*fight)(const reports::Contest&)) {
  reports::Contest contest{.result = resultOf(battle.won), .firstBattleId = i64(world.nextReportKey())};
  const battle::GeneralInfo equal = armyOf(lord).front();
  contest.lordLevel = lord.level;
  contest.generalLevel = equal.level;
  contest.soldiers = equal.maxSoldiers;
  contest.attackers.front() = lord.name;
  if (!battle.own.empty()) contest.attackers = battle.own;
  if (!battle.rivals.empty()) contest.defenders = battle.rivals;
  reports::Group<Report> group = fight(contest);
  group.report.defenseTeamName = battle.enemy;
  for (auto& reward : group.report.rewards) {
    reward.items = {{cost_type::kMerit, battle.merit}};
    reward.equipId = battle.drop;
    reward.order = 0;
  }
  for (const auto& duel : group.duels) world.addReport([duel] { return reports::bytes(duel); });
  return world.addReport([report = group.report] { return reports::bytes(report); });
}

}  // namespace

Reply::Reply(Lord& lord, World& world)
    : lord(lord),
      world_(world),
      characterBefore_(lord.character),
      stocksBefore_(lord.stocks),
      toldPurse_(purseAnswer(lord.character)),
      toldStocks_(lord.stocks) {}

void Reply::forget() {
  answers_.clear();
  lord.character = characterBefore_;
  toldPurse_ = purseAnswer(lord.character);
  toldStocks_ = lord.stocks = stocksBefore_;
}

std::vector<std::string> Reply::finish() {
  const std::vector<std::string> said = std::exchange(answers_, {});
  if (purseAnswer(lord.character) != toldPurse_) purse();
  std::set<int> changed;
  for (const auto& [place, count] : lord.stocks) {
    if (const auto told = toldStocks_.find(place); count != (told == toldStocks_.end() ? 0 : told->second))
      changed.insert(place.first);
  }
  stock::tell(*this, [&](int kind) { return changed.contains(kind); });
  toldStocks_ = lord.stocks;
  answers_.insert(answers_.end(), said.begin(), said.end());
  return std::exchange(answers_, {});
}

u32 Reply::now() const { return clocks::now(); }

void Reply::purse() { answers_.push_back(toldPurse_ = purseAnswer(lord.character)); }

void Reply::stocks() {
  stock::tell(*this, [](int) { return true; });
  toldStocks_ = lord.stocks;
}

void Reply::timers() {
  Packet_S2C_CharTimeInfo times;
  for (size_t slot = 0; slot < times.slots.size(); ++slot) times.slots[slot].start(lord.secondsLeft(Slot(slot)));
  (*this)(kCooldowns, times);
}

void Reply::queues() {
  Packet_S2C_CityBuildTime times;
  times.queueCount = lord.buildQueues;
  for (size_t queue = 0; queue < times.queues.size(); ++queue) times.queues[queue].start(lord.secondsLeft(queue));
  (*this)(kQueues, times);
}

void Reply::account() {
  Packet_S2C_AccountInfo account;
  account.roleName = lord.name;
  account.rechargeTotal = lord.recharged;
  account.vipLevel = lord.character.vipLevel;
  (*this)(kAccountInfo, account);
}

void Reply::roster() {
  dress(lord);
  Packet_S2C_AllGeneralInfo all;
  all.generals.assign(lord.generals.begin(), lord.generals.end());
  all.mainGeneralId = championOf(lord);
  all.freeRebuilds = lord.freeRebuilds;
  all.paidRebuilds = lord.paidRebuilds;
  all.breakthroughGold = lord.breakthroughGold;
  (*this)(kRoster, all);
}

void Reply::general(u32 generalId) {
  dress(lord);
  if (const SGeneralInfo* general = lord.general(generalId)) (*this)(kGeneral, u8{0}, *general);
}

void Reply::formations() { (*this)(kFormations, lord.formations); }

void Reply::item(u32 dbId) {
  const Item* item = lord.item(dbId);
  if (!item) return (*this)(kItemGone, dbId, u32{0});
  Packet_S2C_AddNewEquipment news;
  news.dbId = dbId;
  news.itemId = item->itemId;
  news.level = item->level;
  news.count = item->count;
  news.expireSeconds = item->expireSeconds;
  news.mainValue = item->detail.mainValue;
  news.subValue = item->detail.subValue;
  news.rebuildValue1 = item->detail.rebuildValue1;
  news.rebuildValue2 = item->detail.rebuildValue2;
  news.rebuildValue3 = item->detail.rebuildValue3;
  news.extraAttrs = item->detail.extraAttrs;
  (*this)(kNewItem, news);
}

void Reply::detail(u32 dbId) {
  Item* item = lord.item(dbId);
  if (!item) return;
  item->detail.dbId = dbId;
  item->detail.level = item->level;
  (*this)(kItemDetail, item->detail);
}

Item& Reply::give(u32 itemId, u32 count) {
  Item& given = lord.addItem(itemId, count);
  item(given.dbId);
  return given;
}

void Reply::take(u32 dbId, u32 count) { (*this)(kItemGone, dbId, lord.removeItem(dbId, count)); }

void Reply::grant(const std::vector<Reward>& offer, Show rule) {
  constexpr int kCountedItem = 23, kSingleItem = 81, kGeneral = 7;
  for (const Reward& written : offer) {
    const auto [type, id, count, flag, num, isThing] = settled(written, rule, lord.cityLevel());
    if (count == 0) {
      logError("practice: nobody knows the reward %dx%lldx%lld", type, (long long)written.id, (long long)written.count);
    } else if (type == kItemReward || type == kCountedItem || type == kSingleItem) {
      give(id, count);
    } else if (type == kGeneral) {
      lord.addGeneral(id);
      roster();
    } else {
      lord.gain(type, count, isThing ? id : 0);
    }
  }
}

void Reply::grant(XmlRecord owner, Show rule) { grant(rewardsOf(owner), rule); }

Reward Reply::grantOne(XmlRecord reward, Show rule) {
  grant({rewardOf(reward)}, rule);
  return settled(rewardOf(reward), rule, lord.cityLevel());
}

u64 Reply::battle(const Battle& battle, u32 coolDownSeconds) {
  Packet_S2C_BattleRes fought;
  fought.reportKey = report(battle);
  coolDownSeconds = std::max(coolDownSeconds, lord.secondsLeft(Slot::Fight));  // an earlier wait goes on
  fought.coolDownSeconds = coolDownSeconds;
  lord.wait(Slot::Fight, coolDownSeconds);
  (*this)(kBattleFought, fought);
  return fought.reportKey;
}

u64 Reply::report(const Battle& battle) {
  constexpr int kFirstOfWu = 11, kFirstOfWei = 21;
  const Army own = armyOf(lord), troop = armyOf(battle.troop);
  battle::GeneralInfo rival = own.front();
  if (battle.enemyLevel) rival.level = battle.enemyLevel;
  const bool isOwn = battle.attacker.empty() || battle.attacker == lord.name;
  const reports::Fight fight{.attackers = isOwn ? own : rivalsOf(own.front(), kFirstOfWu),
                             .defenders = troop.empty() ? rivalsOf(rival, kFirstOfWei) : troop,
                             .attackerName = isOwn ? lord.name : battle.attacker,
                             .defenderName = battle.enemy,
                             .seed = unsigned(world_.nextReportKey()),
                             .result = resultOf(battle.won),
                             .attackerLevel = lord.level,
                             .defenderLevel = battle.enemyLevel ? battle.enemyLevel
                                              : troop.empty()   ? lord.level
                                                                : troop.front().level};
  return world_.addReport([fight, merit = battle.merit, drop = battle.drop, drawing = battle.drawing] {
    battle::PersonalBattleData fought = reports::fight(fight);
    fought.materials = {{.type = cost_type::kMerit, .amount = merit}};
    if (drop) fought.materials.push_back({.type = cost_type::kItem, .itemId = u16(drop), .amount = 1});
    if (drawing) fought.materials.push_back({.type = stock::kMaterial, .itemId = u16(drawing), .amount = 1});
    return reports::bytes(fought);
  });
}

u64 Reply::groupReport(const GroupBattle& battle) { return publishGroup(world_, lord, battle, reports::group); }
u64 Reply::groupReportNew(const GroupBattle& battle) { return publishGroup(world_, lord, battle, reports::groupNew); }

u64 Reply::challengeReport(const Duel& duel) {
  constexpr u32 kStrangersGeneral = 21;
  const std::string attacker = duel.attacker.empty() ? lord.name : duel.attacker;
  const u32 own = duel.general ? duel.general : championOf(lord);
  const SGeneralInfo* sent = lord.general(own);
  const auto sentBy = [&](const std::string& player, u32 stranger) { return player == lord.name ? own : stranger; };
  const auto strengthOf = [&](const std::string& player, u32 general) -> u32 {
    if (player != lord.name || !sent) return StoreLookups::getGeneralInfo(general).integer("strength");
    return duel.strength ? duel.strength : sent->strength;
  };
  battle::ChallengeBattle fought;
  for (unsigned seed = 1; fought.result != resultOf(duel.won); ++seed) fought = reports::challenge(seed);
  fought.nameA = attacker;
  fought.nameB = duel.enemy;
  fought.valueA1 = lord.cityLevel();
  fought.valueB1 = duel.enemyLevel ? duel.enemyLevel : fought.valueA1;
  fought.valueA2 = sentBy(attacker, kStrangersGeneral);
  fought.valueB2 = sentBy(duel.enemy, duel.enemyGeneral);
  fought.infoA = fought.infoB = sent ? sent->level : lord.level;
  fought.valueA3 = strengthOf(attacker, fought.valueA2);
  fought.valueB3 = strengthOf(duel.enemy, fought.valueB2);
  return publish(reports::bytes(fought));
}

u64 Reply::publish(std::string reportBytes) {
  return world_.addReport([bytes = std::move(reportBytes)] { return bytes; });
}

std::string Reply::reportHost() const { return world_.webHost; }
std::string Reply::reportLink(u64 key) const { return "http://" + reportHost() + World::reportPath(key); }

}  // namespace practice
