// What the login and the city ask of features. Each row holds only until its feature has a sample of its own.

#include "host/server/sample.h"
#include "protocol/activity_centre.h"
#include "protocol/beauties.h"
#include "protocol/children.h"
#include "protocol/daily_rewards.h"
#include "protocol/elite_instance.h"
#include "protocol/levy.h"
#include "protocol/mail.h"
#include "protocol/master.h"
#include "protocol/play_jar.h"
#include "protocol/red_envelopes.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/city.h"
#include "protocol/requests/country.h"
#include "protocol/requests/cross_server.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mail.h"
#include "protocol/requests/mini_games.h"
#include "protocol/requests/player.h"
#include "protocol/requests/tasks.h"
#include "protocol/requests/towers.h"
#include "protocol/requests/world.h"
#include "protocol/training.h"
#include "state/containers.h"
#include "state/player.h"

FALLBACK(Packet_C2S_FramHarvest) {
  constexpr u32 kSeconds = 600;
  const u32 food = 4000 + 1000 * reply.lord.levels[player::kFarm];
  reply.lord.character.food += food;
  countDown(reply.lord.character.harvestLeft);
  reply.lord.wait(Slot::Harvest, kSeconds);
  reply(request, u8{0}, food, kSeconds);
}

// The forum takes a shared report without a word.
WEB_SAMPLE("action=post") { return "{}"; }
