// The wish lantern.

#include "activity/wish_lantern/wish_data.h"
#include "host/server/samples/mail.h"
#include "host/server/samples/running_activity.h"
#include "protocol/activity_kinds.h"
#include "protocol/requests/activities.h"
#include "protocol/window_answers.h"
#include "protocol/wishes.h"
#include "ui/items/rewards.h"

namespace {

constexpr u32 kOrdinary = 1, kCoolDown = 10, kProgressPerHelp = 20;

const RunningActivity kLanterns{ActivityKind::kWishLantern, "许愿灯", R"({"id": 1,
  "ordinary": [[1, 0, 50000], [2, 0, 100], [6, 1021, 10], [6, 1041, 2], [14, 0, 20], [3, 0, 8000]],
  "senior": [[6, 102, 1], [6, 302, 1], [2, 0, 500]], "orbase": [[1, 0, 5000]], "sebase": [[1, 0, 20000]]})"};

struct Wishes : Packet_S2C_WishInfo {
  Wishes() { seniorChances = 1; }
  u32 wished = 0;  // its place in the list of its kind
};

void tellWishes(Reply& reply) { reply(Packet_S2C_WishInfo(reply.kept<Wishes>())); }

}  // namespace

SAMPLE(Packet_C2S_WishInfo) { tellWishes(reply); }

SAMPLE(Packet_C2S_WishType) {
  Wishes& wishes = reply.kept<Wishes>();
  const bool ordinary = request.wishKind == kOrdinary;
  if (ordinary) reply.pay(2, activity::ActivityWishLanterData::ordinaryPrice(wishes.ordinaryUsed));
  reply.lord.character.silver += ordinary ? 5000 : 20000;
  ++(ordinary ? wishes.ordinaryUsed : wishes.seniorUsed);
  wishes.wishKind = request.wishKind;
  wishes.wished = request.rewardIndex;
  tellWishes(reply);
}

// Somebody helps at once.
SAMPLE(Packet_C2S_WishRequestHelp) {
  Wishes& wishes = reply.kept<Wishes>();
  wishes.helpTime = reply.now() + kCoolDown;
  Packet_S2C_WishRequestHelp call;
  call.roleId = reply.lord.character.charId;
  call.roleName = reply.lord.name;
  call.helpTime = wishes.helpTime;
  reply(call);
  reply.answer<Packet_S2C_WishHelpPlayerInfo>(Str<36>("孙仲谋"), Str<48>("江东"));
  if ((wishes.progress += kProgressPerHelp) >= 100) {
    const auto gift =
        offerIn(kLanterns.terms(reply)[wishes.wishKind == kOrdinary ? "ordinary" : "senior"][wishes.wished]);
    reply.grant(gift);
    sendLetter(reply, "许愿灯", "众人相助，主公的心愿已成真：" + rewardsText(rewardRows(gift)) + "。");
    wishes.progress = wishes.wishKind = 0;
  }
  tellWishes(reply);
}
