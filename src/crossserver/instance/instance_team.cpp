#include "crossserver/instance/instance_team.h"

#include "protocol/account.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {

Protocol::Packet_S2C_CrossInstancePlayerInfo& team() { return GlobelValue::s_crossInstancePlayerInfo; }

int teamProgress() { return std::min<u32>(team().teamProgress, kStages); }

bool isOwn(u64 playerId, std::string_view serverId) {
  return playerId == player::myId() && serverId == GlobelValue::localServerId.serverId;
}

int vipFactor(int vip) { return vip >= 12 ? 3 : vip >= 7 ? 2 : 1; }

Sprite* createTagSprite(Node* parent, bool own, int number, Vec at) {
  Sprite* disc = picture(parent, own ? "d963.png" : "d962.png", at);
  picture(disc, strf("d977_%d.png", number), disc->contentSize().centre())->setScale(0.45f);
  return disc;
}

}  // namespace crossserver::instance
