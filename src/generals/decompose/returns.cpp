#include "generals/decompose/returns.h"

#include "platform/log.h"
#include "protocol/exclusive_weapon.h"
#include "protocol/general.h"
#include "ui/data_tools.h"
#include "ui/generals/general_card.h"

using namespace Protocol;

namespace generals {
namespace {

// Kinds of cost and reward, beside those that the purse holds.
enum Kind {
  kMaterial = 24,
  kAwardToken = 36,
  kPoints = 43,  // which the tavern grants; one kind for each attribute
  kArenaPoints = 51,
  kSkillCard = 53,
  kPellet = 60,
  kDrawing = 61,
  kQuenchStone = 71,
};
constexpr int kUniversalDrawing = 2, kFirstUniversalPart = 9;

constexpr int kExpLimit = 13, kFullStars = 9;
constexpr u32 kFullSkill = 100, kLastPlainAward = 200, kLastAward = 300;
constexpr int kMostRanks = 100;  // of a weapon, and its stars: far beyond any table

constexpr int kNotEaten = -1;
struct EpiphanyMaterial {
  const char* attribute;
  int eaten;  // its place among what he has had towards the next stage
  int kind;
  const char *key, *icon;
  bool amountFollows = false;  // the text has no marker
};
constexpr EpiphanyMaterial kEpiphanyMaterials[] = {
    {"bun", 0, 26, "dialog.decompose.text7", "Image/meiri03.png"},
    {"meat", 1, 27, "dialog.decompose.text6", "Image/meiri04.png"},
    {"wine", 2, 28, "dialog.decompose.text8", "Image/meiri07.png"},
    {"pearl", 3, 39, "dialog.decompose.text9", "Image/Item/SP0018.png"},
    {"jade", 4, 40, "dialog.decompose.text10", "Image/Item/SP0019.png"},
    {"censer", 5, 41, "dialog.decompose.text11", "Image/Item/SP0020.png"},
    {"arenaPoint", kNotEaten, kArenaPoints, "dialog.decompose.text35", "Image/ResType/d314.png"},
    {"amber", 6, 67, "dialog.gift.text23", "Image/ResType/meiri09.jpg", true},
    {"sapphire", 7, 68, "dialog.gift.text24", "Image/ResType/meiri10.jpg", true},
    {"langyaJade", 8, 69, "dialog.gift.text25", "Image/ResType/meiri11.jpg", true},
    {"snowLotus", 9, 55, "dialog.gift.text26", "Image/ResType/96meiri13.jpg", true},
    {"ganoderma", 10, 56, "dialog.gift.text27", "Image/ResType/96meiri14.jpg", true},
    {"polygonumMultiflorum", 11, 57, "dialog.gift.text28", "Image/ResType/96meiri15.jpg", true},
};

// What a weapon's price comes back as. A tenth of it was paid in whole pieces, the rest in parts. Other rates give
// nothing.
struct WeaponRate {
  int rate;
  int piecesOfAPiece, shardsOfAPiece, shardsOfAPart;
  float stones;
  const char* afterStones;
};
constexpr WeaponRate kWeaponRates[] = {{100, 1, 0, 3, 0.84f, ""}, {80, 0, 9, 2, 0.7f, ","}, {60, 0, 2, 2, 0.47f, ","}};

i64 whole(float number) { return i64(std::clamp(number, -9e18f, 9e18f)); }

}  // namespace

i64 DecomposeReturns::share(i64 amount) const { return rate_ > 0 ? cappedProduct(amount, rate_) / 100 : amount; }

std::string DecomposeReturns::getDesStr(const char* key, i64 amount) const { return gameText(key, share(amount)); }

i64 DecomposeReturns::getExpBeginAToB(i64 a, i64 b) {
  const auto squaresBelow = [](i64 level) {
    const i64 n = std::clamp<i64>(level, 0, UINT16_MAX);
    return (n - 1) * n * (2 * n - 1) / 6;
  };
  return a >= b ? 0 : cappedProduct(CCDataTools::GetMaxLimitBase(kExpLimit), squaresBelow(b) - squaresBelow(a));
}

void DecomposeReturns::getReturnExploitsById(const SGeneralInfo& general) {
  if (const int level = CCDataTools::getSoldierInfo(general.activeSoldierId).integer("level"); level > 1) {
    pushShare("Image/jl002.jpg", "dialog.decompose.text26", cost_type::kSilver, level == 2 ? 500000 : 3500000);
    pushShare("Image/meiri02.png", "dialog.decompose.text32", cost_type::kGeneralSoul, level == 2 ? 5000 : 55000);
  }
  float land = float(general.exp) + getExpBeginAToB(1, general.level);
  for (int life = 0; life < general.reincarnationTimes; ++life) land += getExpBeginAToB(1, 60 + 5 * life);
  const float sea = general.navyExp + 5.f * getExpBeginAToB(1, general.navyLevel);
  const i64 exploits = whole(whole(land / 10) + sea) / 12;
  if (exploits <= 0) return;
  const i64 merit = rate_ > 0 ? whole(exploits * (rate_ / 100.f)) : exploits;
  pushReturnInfo("Image/jl003.jpg", gameText("dialog.decompose.text5", merit), {cost_type::kMerit, 0, merit});
}

void DecomposeReturns::getReturnAttInfoById(const SGeneralInfo& general) {
  const u32 points[] = {tavernPoints(general, 0), tavernPoints(general, 1), tavernPoints(general, 2),
                        general.tavernAttrPoints[0]};
  constexpr const char* kKeys[] = {"dialog.decompose.text13", "dialog.decompose.text14", "dialog.decompose.text15",
                                   "dialog.decompose.text16"};
  for (int i = 0; i < int(std::size(points)); ++i) {
    if (points[i] != 0) pushShare(strf("Image/WJQH00%d.png", i + 1), kKeys[i], kPoints + i, points[i]);
  }
  if (general.skillLevel != 0) getSkillCardInfo(general.skillId, general.skillLevel);
}

void DecomposeReturns::getSkillCardInfo(int skillId, u32 level) {
  const XmlRecord upgrade = CCDataTools::getSkillUpgradeInfoBySkillId(skillId);
  const XmlRecord card = CCDataTools::getSkillCardInfoById(upgrade.integer("type"));
  if (!upgrade || !card) return;
  i64 cards = 0;
  for (u32 i = 1; i <= std::min(level, kFullSkill); ++i) cards += CCDataTools::getSkillUpgradeCostByLvl(i);
  pushReturnInfo("Image/" + card.text("icon"), card.text("name") + "*" + std::to_string(share(cards)),
                 {kSkillCard, card.ident(), share(cards)});
}

void DecomposeReturns::addAward(u32 level, u32 exp) {
  i64 total = exp, pellets = 0;
  for (u32 i = 0; i < std::min(level, kLastPlainAward); ++i) total += CCDataTools::getArmiesLevelXml(i).integer("exp");
  if (total / 10 > 0) pushShare("Image/ResType/199.jpg", "dialog.decompose.text12", kAwardToken, total / 10);
  if (level <= kLastPlainAward) return;
  for (u32 i = kLastPlainAward + 1; i <= std::min(level, kLastAward); ++i)
    pellets += CCDataTools::getSeniorArmiesLevelXml(i).children("Cost").where("costType", kPellet).sum("value");
  pushShare("Image/ResType/KS001.jpg", "dialog.decompose.text37", kPellet, pellets);
}

void DecomposeReturns::addSoldierMaterials(const std::vector<int>& reinforcedKinds) {
  std::map<int, i64> totals;
  for (int kind : reinforcedKinds) {
    for (XmlRecord need : CCDataTools::getReinforcedMaterials(kind)) totals[need.ident()] += need.integer("num");
  }
  for (auto [id, total] : totals) {
    const auto look = CCDataTools::getMaterialNameAndImg(id);
    if (look.size() == 2)
      pushReturnInfo("Image/" + look[1], gameText("dialog.decompose.text25", look[0], share(total)),
                     {kMaterial, id, share(total)});
  }
}

void DecomposeReturns::addEpiphany(int generalId, const std::array<u32, 12>& eaten) {
  std::vector<XmlRecord> stages;  // the latest first
  for (XmlRecord stage = CCDataTools::getGeneralInfoExt(generalId);
       stage && std::count(stages.begin(), stages.end(), stage) == 0;
       stage = CCDataTools::getGeneralInfoExt(stage.ident()))
    stages.push_back(stage);
  if (stages.empty()) return;
  for (const EpiphanyMaterial& material : kEpiphanyMaterials) {
    const bool food = material.eaten != kNotEaten;
    i64 amount = food ? XmlRecords(stages).sum(material.attribute) : stages.front().integer(material.attribute);
    if (amount <= 0) continue;
    if (food) amount += eaten[material.eaten];
    pushReturnInfo(material.icon,
                   material.amountFollows ? gameText(material.key) + std::to_string(share(amount))
                                          : getDesStr(material.key, amount),
                   {material.kind, 0, share(amount)});
  }
}

std::string DecomposeReturns::addWeapon(const exclusiveWeaponInfo& weapon) {
  i64 price = 0, stones = 0;
  for (int rank = 1; rank <= std::min<int>(weapon.rank, kMostRanks); ++rank) {
    price += std::max(0, CCDataTools::getExclusiveWeaponUnlockCost(rank));
    const int stars = rank == weapon.rank ? std::min<int>(weapon.stage, kMostRanks) : kFullStars;
    for (int star = 0; star <= stars; ++star)
      stones += std::max(0, CCDataTools::getExclusiveWeaponUpgradeStone(rank, star));
  }
  std::string summary = price > 0 ? gameText("exWeapon.return") + ":" : "";
  const auto rule =
      std::find_if(std::begin(kWeaponRates), std::end(kWeaponRates), [&](auto& r) { return r.rate == rate_; });
  if (rule == std::end(kWeaponRates)) return summary;

  const auto add = [&](const char* icon, const char* key, Reward thing, const char* after) {
    pushReturnInfo(icon, gameText(key) + "*" + std::to_string(thing.count), thing);
    summary += lines_.back().text + after;
  };
  const i64 pieces = whole(price * 0.1f + 0.5f), parts = whole(price * 0.9f + 0.5f);
  if (const i64 count = pieces * rule->piecesOfAPiece)
    add("Image/ExWeapon/ExclusiveWeaponIcon/ZW000.png", "exWeapon.text49", {kDrawing, kUniversalDrawing, count}, ",");
  if (const i64 count = pieces * rule->shardsOfAPiece + parts * rule->shardsOfAPart)
    add("Image/ExWeapon/ExclusiveWeaponIcon/ZW000_01.png", "exWeapon.text48", {kDrawing, kFirstUniversalPart, count},
        ",");
  if (stones != 0)
    add("Image/ResType/ZWCLS.png", "exWeapon.text24", {kQuenchStone, 0, whole(stones * rule->stones + 0.5f)},
        rule->afterStones);
  return summary;
}

}  // namespace generals
