#pragma once

// Kinds of cost and reward, as tables and messages number them. Types.xml has their names and icons.
namespace cost_type {
enum Type : int {
  kSilver = 1,
  kGold = 2,
  kMerit = 3,
  kPrestige = 4,
  kItem = 6,
  kNewGeneral = 7,
  kFood = 10,
  kGeneralSoul = 12,
  kTowerPoints = 13,
  kOrders = 14,
  kPurple = 15,
  kOrange = 16,
  kOtherThing = 22,
  kCountedItem = 23,
  kFamousFamily = 32,
  kCityBattleCredit = 33,  // only a real server can confirm it
  kShipMaterial = 34,
  kFeats = 37,
  kSkillCard = 53,
  kSpecialGeneral = 64,
  kCountedByNum = 65,
  kAmber = 67,
  kSapphire = 68,
  kLangyaJade = 69,
  kSingleItem = 81,
  kSkin = 91,
};
}  // namespace cost_type
