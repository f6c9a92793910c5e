#include "protocol/play_jar.h"

#include "config/lookups/activity_lookups.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "state/containers.h"
#include "state/find_marks.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace Handlers {

namespace {

constexpr size_t kRecordsKept = 5;

XmlRecords rewardsOfJar(u32 jugType) {
  if (jugType == 0) return ActivityLookups::getPlayJarJugs();
  return jugType <= 2 ? ActivityLookups::getPlayJarJugsByType(jugType) : XmlRecords();
}

}  // namespace

KEEP_THEN(play_Jar_Info, jarInfo) { markFound(Found::Jar); }

KEEP(play_Jar_Bomb1, s_playJarBomb)
KEEP(play_Jar_Reset1, s_playJarReset)

KEEP_THEN(play_Jar_Hit, jarHit) {
  if (GlobelValue::jarInfo.freeHits > 0) {
    --GlobelValue::jarInfo.freeHits;
  } else {
    ++GlobelValue::jarInfo.paidHits;
  }
  const XmlRecord reward = rewardsOfJar(m.jugType)[m.index];
  if (!reward) return;
  const u32 factor = reward.integer("multiplyLv") == 1 ? player::cityLevel() : 1;
  keepNewest(GlobelValue::myJarRecords,
             {player::name(), u32(reward.integer("costType")), reward.integer("value") * factor}, kRecordsKept);
}

ON(play_Jar_Record, Packet_S2C_PlayJarRecord) {
  GlobelValue::jarRecords.clear();
  for (const PlayJarRecord& win : m.records) {
    logDebug("Jar Player Name %s ,costType=%d value=%d", win.playerName.c_str(), win.costType, win.value);
    keepNewest(GlobelValue::jarRecords, win, kRecordsKept);
  }
}

}  // namespace Handlers
