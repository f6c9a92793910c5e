#pragma once

#include "protocol/new_world.h"
#include "state/for_player.h"

// What the client knows of the new world. It lasts as long as the player.
struct NewWorldData {
  static constexpr u32 kOpen = 3;  // as status, and as the result of entering
  static constexpr size_t kMostLegions = 10'000;

  // Posted when an answer has been stored, for the scene and its windows.
  static constexpr const char* kEnteredEvent = "NewWorld.entered";  // the scene is to open
  static constexpr const char* kCitiesEvent = "NewWorld.cities";
  static constexpr const char* kLegionsEvent = "NewWorld.legions";

  static ForPlayer<Protocol::Packet_S2C_NewWorld_Status> newWorld_status;
  static ForPlayer<Protocol::Packet_S2C_NewWorld_Enter> newWorld_enter;
  static ForPlayer<std::map<int, Protocol::NationalWarCity>> newWorld_cityMap;
  static ForPlayer<Protocol::Packet_S2C_NewWorld_LegionRank> newWorld_legionRank;
  static ForPlayer<std::vector<std::optional<Protocol::NationalWarLegion>>>
      newWorld_legions;  // by place, as far as told

  static bool isOpen() { return newWorld_status.status == kOpen; }
  static void refreshCityInfo(const Protocol::Packet_S2C_NewWorld_CityList& answer);
  static void getLegionsRank(const Protocol::Packet_S2C_NewWorld_LegionRank& answer);
};
