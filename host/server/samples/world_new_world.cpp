// The new world. It is not announced as open, since it would take the place of the world map.

#include "protocol/requests/world.h"
#include "host/server/sample.h"
#include "protocol/new_world.h"

SAMPLE(Packet_C2S_NewWorld_Enter) {
  Packet_S2C_NewWorld_Enter entered;
  entered.result = 3;
  entered.cityIdent = 4;
  reply(entered);
}

SAMPLE(Packet_C2S_NewWorld_Get_Cities_List) {
  Packet_S2C_NewWorld_CityList all;
  for (int country : {1, 2, 3, 1, 3, 0, 2, 2, 1}) {
    NationalWarCity& city = all.cities.emplace_back();
    city.ident = all.cities.size();
    city.country = country;
  }
  reply(all);
}

SAMPLE(Packet_C2S_NewWorld_LegionRank) { reply(Packet_S2C_NewWorld_LegionRank()); }
SAMPLE(Packet_C2S_NewWorld_GetPersonalScoreRank) { reply(Packet_S2C_NewWorld_PersonalScoreRank()); }
