// The lord who is past every gate. What only one feature knows of him is in that feature's sample file.

#include "config/entity_manager.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/xml_config.h"
#include "host/server/sample_book.h"
#include "state/bag.h"
#include "state/player.h"

using namespace Protocol;

namespace practice {
namespace {

constexpr u32 kShu = 1, kGuild = 1, kGuildMember = 2, kLastBuilding = 32;
constexpr u16 kCityLevel = 250, kBuildingLevel = 240, kBestGeneralLevel = 180, kTechnologyLevel = 10;
constexpr u32 kGenerals = 12, kMostFormations = 20;

void fillPurse(Packet_S2C_CharInfo& character) {
  character.silver = 88'000'000;
  character.gold = 50'000;
  character.food = 900'000;
  character.soldiers = 60'000;
  character.merit = 2'000'000;
  character.prestige = 360'000;
  character.generalSoul = 80'000;
  character.orders = 60;
  character.towerPoints = 5'000;
  character.feats = 8'000;
  character.silverIngot = 300'000;
}

void fillStocks(Lord& lord) {
  using namespace stock;
  constexpr std::pair<int, u32> kResources[] = {
      {cost_type::kPurple, 120},
      {cost_type::kOrange, 360},
      {cost_type::kCityBattleCredit, 5000},
      {cost_type::kAmber, 150},
      {cost_type::kSapphire, 150},
      {cost_type::kLangyaJade, 150},
      {kBun, 3000},
      {kMeat, 1200},
      {kWine, 500},
      {36, 300},
      {39, 200},
      {40, 160},
      {41, 120},
      {kSnowLotus, 30'000},  // a child's two years in a city cost up to 9000
      {kSnowLotus + 1, 30'000},
      {kSnowLotus + 2, 30'000},
      {kArenaPoints, 36'000},
      {kCashGift, 100},
      {kAwardPellet, 80},
      {kTrainingPellet, 120},
      {kDrawPellet, 5},
      {kCloth, 300},
      {kQuenchStone, 3000},
  };
  const std::pair<int, std::map<int, u32>> things[] = {
      {kMaterial, {{1, 18}, {2, 40}, {3, 90}, {20, 4}, {41, 30}, {42, 25}, {63, 3000}, {73, 120}}},
      {kMaterial, {{74, 90}, {75, 60}, {76, 60}, {77, 45}, {83, 9}, {403, 1}, {404, 1}}},
      {kAttributeStone, {{1, 45}, {2, 12}, {8, 30}, {9, 8}, {15, 6}, {16, 5}}},
      {kSkillCard, {{1, 120}, {2, 15}, {3, 80}, {4, 60}, {5, 40}, {17, 200}}},
      {kToken, {{1, 60}, {2, 18}}},
      {kGift, {{1, 30}, {2, 12}, {3, 5}, {11, 9}, {12, 4}}},
      {kDrawing, {{9, 2}, {12, 1}, {21, 3}, {22, 1}, {23, 1}, {24, 2}, {25, 7}, {26, 1}, {27, 1}, {102, 2}}},
      {kFirstEtch, {{3, 3}, {8, 1}, {17, 2}}},
      {kFirstEtch + 1, {{1, 4}, {9, 1}}},
      {kFirstEtch + 2, {{2, 2}, {8, 1}}},
  };
  for (const auto& [kind, count] : kResources) lord.stocks[{kind, 0}] = count;
  for (const auto& [kind, counts] : things) {
    for (const auto& [id, count] : counts) lord.stocks[{kind, id}] = count;
  }
}

void build(Lord& lord) {
  for (u32 building = 0; building <= kLastBuilding; ++building) lord.levels[building] = kBuildingLevel;
  for (u32 sharesItsLevel : {1, 2, 4}) lord.levels.erase(sharesItsLevel);
  lord.levels[player::kMainBuilding] = kCityLevel;
  lord.buildQueues = 3;
  for (auto& [id, level] : lord.technologies) level = kTechnologyLevel;
}

// The first five stand in every formation.
void muster(Lord& lord) {
  lord.generals.clear();
  lord.formations.formationList.clear();
  for (u32 id = 1; id <= kGenerals; ++id) lord.addGeneral(id, kBestGeneralLevel - 10 * (id - 1)).exp = 400 * id;
  for (u32 id = 1; id <= kMostFormations; ++id) {
    if (StoreLookups::getGameFormation(id)) lord.addFormation(id, kTechnologyLevel);
  }
}

// General 1 wears a fine piece of each type and general 2 a plain one; one of each lies spare.
void equip(Lord& lord) {
  constexpr u32 kWornTypes = 6, kEquipmentTypes = 10, kPlain = 1, kFine = 2;
  const auto add = [&](u32 type, u32 grade, u16 level, u16 wearer) {
    Item& piece = lord.addItem(type * 100 + grade);
    piece.level = level;
    piece.generalId = wearer;
    bag::detailValues(piece.detail, piece.itemId, level);
  };
  for (u32 type = 1; type <= kWornTypes; ++type) add(type, kFine, 60, 1);
  for (u32 type = 1; type <= kWornTypes; ++type) add(type, kPlain, 30, 2);
  for (u32 type = 1; type <= kEquipmentTypes; ++type) {
    add(type, kFine, type <= kWornTypes ? 20 : 1, 0);
    add(type, kPlain, 1, 0);
  }
  for (u32 stack : {1011, 1021, 1031, 1041, 1051, 1061, 1071, 1091, 1121}) lord.addItem(stack, 10);
}

// Nobody who stands in a formation lacks a piece, else each attack would begin with a warning.
void completeOutfits(Lord& lord) {
  constexpr u32 kPieces = 7;
  for (u32 generalId = 1; generalId <= kFormationPlaces; ++generalId) {
    for (u32 type = generalId <= 2 ? kPieces : 1; type <= kPieces; ++type) {
      lord.addItem(type * 100 + 1).generalId = generalId;
    }
  }
}

void conquer(Lord& lord) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  lord.character.openInstanceIds.clear();
  for (XmlRecord campaign : config::table(XML_NAME::CampaignCfg).children("Campaign")) {
    lord.character.openInstanceIds.push_back(campaign.ident());
    store.initCampaignCfg(campaign.ident(), true);
    const auto map = store.campaignMaps.find(campaign.integer("mapId"));
    if (map == store.campaignMaps.end()) continue;
    for (XmlRecord stage : map->second.objects) lord.passed[campaign.ident()].push_back(stage.ident());
  }
  lord.character.currentInstanceId = 2;
}

}  // namespace

Lord Lord::veteran(u64 id) {
  Lord lord = newcomer(id, "常山老将", kShu);
  lord.isVeteran = true;
  lord.level = 60;
  lord.recharged = 10'000;
  Packet_S2C_CharInfo& character = lord.character;
  character.vipLevel = character.levelGiftValue = 10;
  character.guildId = kGuild;
  character.guildState = kGuildMember;
  character.bagCapacity = 120;
  character.trainSlots = 4;
  fillPurse(character);
  fillStocks(lord);
  build(lord);
  muster(lord);
  equip(lord);
  conquer(lord);
  for (const auto addTo : sampleBook().ofVeteran) addTo(lord);
  completeOutfits(lord);
  return lord;
}

}  // namespace practice
