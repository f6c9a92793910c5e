#include "state/new_world_data.h"

ForPlayer<Protocol::Packet_S2C_NewWorld_Status> NewWorldData::newWorld_status;
ForPlayer<Protocol::Packet_S2C_NewWorld_Enter> NewWorldData::newWorld_enter;
ForPlayer<std::map<int, Protocol::NationalWarCity>> NewWorldData::newWorld_cityMap;
ForPlayer<Protocol::Packet_S2C_NewWorld_LegionRank> NewWorldData::newWorld_legionRank;
ForPlayer<std::vector<std::optional<Protocol::NationalWarLegion>>> NewWorldData::newWorld_legions;

void NewWorldData::refreshCityInfo(const Protocol::Packet_S2C_NewWorld_CityList& answer) {
  for (const auto& city : answer.cities) newWorld_cityMap[city.ident] = city;
}

void NewWorldData::getLegionsRank(const Protocol::Packet_S2C_NewWorld_LegionRank& answer) {
  newWorld_legionRank = answer;
  const u64 end = u64{answer.firstIndex} + answer.legions.size();
  if (end > kMostLegions) return;  // a place that lies must not make the list take all memory
  if (newWorld_legions.size() < end) newWorld_legions.resize(end);
  std::copy(answer.legions.begin(), answer.legions.end(), newWorld_legions.begin() + answer.firstIndex);
}
