// What the stable allows.

#include "config/lookups/horse_lookups.h"
#include "config/lookups/state_lookups.h"
#include "horses/stable/stable_page.h"
#include "horses/yield.h"
#include "state/globel_value.h"
#include "state/player.h"

using namespace Protocol;

namespace horses {
namespace {

enum ConditionType { kCityLevel = 0, kStarsOfHorse = 1 };

int trainingPlaces() {
  const u32 bought = GlobelValue::s_horseInfo.trainPlacesBought;
  return 1 + (player::cityLevel() >= 170 && bought >= 1) + (player::cityLevel() >= 190 && bought >= 2);
}

}  // namespace

const HorseInfo* HorseDialog::getHorseInfoByIdent(int ident) { return StateLookups::getHorseInfoByIdent(ident); }

const HorseInfo* HorseDialog::getHorseInfoByBlood(int blood) {
  for (const HorseInfo& horse : GlobelValue::s_horseInfo.horses) {
    if (HorseLookups::getHorseBloodByIdent(horse.ident) == blood) return &horse;
  }
  return nullptr;
}

XmlRecord HorseDialog::stage() const { return HorseLookups::getHorseCfgByIdent(m_horseId); }

i64 HorseDialog::experience() const {
  const HorseInfo* horse = getHorseInfoByIdent(m_horseId);
  return horse ? std::max<i64>(horse->exp, 0) : 0;
}

bool HorseDialog::isTrainHorse() const {
  const HorseInfo* horse = getHorseInfoByIdent(m_horseId);
  return horse && horse->isTraining;
}

int HorseDialog::getHorseTrainNum() {
  const auto& owned = GlobelValue::s_horseInfo.horses;
  return std::count_if(owned.begin(), owned.end(), [](const HorseInfo& horse) { return horse.isTraining; });
}

bool HorseDialog::IsHaveHorseTrain() const { return isTrainHorse() || getHorseTrainNum() < trainingPlaces(); }

int HorseDialog::gethorseInspire(int blood) {
  return HorseLookups::getHorseBloodCfgByIdent(blood).integer("buffParam");
}

bool HorseDialog::isUnlockHorse() const {
  for (XmlRecord condition : stage().section("UnlockCondition", "Condition")) {
    const int type = condition.integer("type"), value = condition.integer("value");
    if (type == kCityLevel && player::cityLevel() >= value) continue;
    if (type != kStarsOfHorse) return false;

    const int wanted = condition.integer("contentId");
    const HorseInfo* horse = getHorseInfoByIdent(wanted);
    if (!horse) {
      // A horse that has outgrown the wanted stage settles the matter, whatever else is asked.
      const HorseInfo* grown = getHorseInfoByBlood(HorseLookups::getHorseBloodByIdent(wanted));
      return grown && i64(grown->ident) > wanted;
    }
    const XmlRecord record = HorseLookups::getHorseCfgByIdent(wanted);
    if (!record || StarProgress(record, horse->exp).earned < value) return false;
  }
  return true;
}

i64 HorseDialog::getAchieveNum() { return yieldOf(GlobelValue::s_horseInfo, player::cityLevel()).byAchievements; }

}  // namespace horses
