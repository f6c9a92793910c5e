// The purses that appear on the city's map as the player stays online.

#include <random>

#include "city/city_map.h"
#include "config/lookups/reward_lookups.h"
#include "protocol/character.h"
#include "protocol/requests/tasks.h"
#include "protocol/warehouse.h"
#include "state/globel_value.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"
#include "ui/widgets/animation_maker.h"

namespace city {
namespace {

using Map = CCGameMapBackLayer;
using Protocol::WalletEntry;

constexpr u32 kCharacterAnswer = Protocol::Packet_S2C_CharInfo::kId;  // every login brings the last
constexpr Vec kPlaces[] = {{810, 300}, {570, 405}, {760, 525}, {375, 575},
                           {565, 731}, {628, 897}, {844, 948}, {1251, 740}};

struct PurseLook {
  Map::PurseFrames waiting, opening;
};
constexpr PurseLook kLooks[] = {
    {{"maincity/QT117.plist", "QT117_00", "QT117.plist", 12, "QT117_0001.png"},
     {"maincity/QT118.plist", "QT118_00", "QT118.plist", 12, "QT118_0001.png"}},
    {{"maincity/QT191.plist", "QT191_00", "QT191.plist", 12, "QT191_0001.png"},
     {"maincity/QT192.plist", "QT192_00", "QT192.plist", 12, "QT192_0001.png"}},
};

// Null for one that has been opened.
const PurseLook* lookOf(const WalletEntry& purse) {
  // State 1 takes the first pair of looks and state 2 the second. Every other value gives null,
  // including the 0 that openPurse writes.
  return purse.walletState == 1 || purse.walletState == 2 ? &kLooks[purse.walletState - 1] : nullptr;
}

// As many as there are places.
std::span<WalletEntry> purses() {
  auto& all = GlobelValue::s_loadWalletInfo.wallets;
  // The span looks into the shared wallet list itself, so a change made through it lasts beyond
  // this map. The limit keeps the walk over the places in bounds: of ten purses, the first eight
  // are used.
  return {all.data(), std::min(all.size(), std::size(kPlaces))};
}

// The tag carries the purse's seconds, moved up by one so that 0 seconds gives tag 1.
// walletCallBack takes the one off again.
int tagOf(u32 seconds) { return int(seconds + 1); }

void offer(MenuItem* purse, bool due) {
  purse->setVisible(due);
  purse->setEnabled(due);
}

}  // namespace

MenuItem* Map::purse(u32 seconds) const { return static_cast<MenuItem*>(purseMenu_->childByTag(tagOf(seconds))); }

void Map::walletListener(float) {
  if (!Answers::isRaised(Protocol::Packet_S2C_LoadWalletInfo::kId)) return;  // it stays raised, for every later map
  unschedule(&Map::walletListener);
  // The places are shuffled once and kept in static members, so a map built later puts each purse
  // where it was before.
  if (!std::exchange(s_bHasWalletPosShuffle, true)) {
    s_WalletPosArrVec.assign(std::begin(kPlaces), std::end(kPlaces));
    srand48(now());
    std::shuffle(s_WalletPosArrVec.begin(), s_WalletPosArrVec.end(), std::minstd_rand(lrand48()));
  }
  auto place = s_WalletPosArrVec.begin();
  for (const WalletEntry& entry : purses()) {
    if (const PurseLook* look = lookOf(entry)) runForeverAnimation(look->waiting, *place, tagOf(entry.walletId));
    // The place moves on for an opened purse too. Otherwise the purses after it would shift on the
    // next map.
    ++place;
  }
  schedule(&Map::walletShowTimeUpRepeat, 1);
  // What was lost with the link can be claimed after the next login.
  notifications::observe(std::to_string(kCharacterAnswer), {this, [this](Object*) { pursesAsked_.clear(); }});
}

void Map::runForeverAnimation(const PurseFrames& look, Vec at, int tag) {
  frames::loadSheet(look.sheet);
  Animation* animation = AnimationMaker::getAnimationByFrame(look.prefix, look.sheetName, look.count, 0.2f);
  Sprite* sprite = spriteOf(look.first);
  sprite->runAction(act::forever(act::animateOver(0.9f, animation)));
  auto* item = make<SpriteItem>(sprite, nullptr, nullptr, TapCallback{this, &Map::walletCallBack});
  // A purse starts hidden and disabled, and walletShowTimeUpRepeat reveals it when it is due.
  offer(purseMenu_->add(item, at, 10, tag), false);
}

// The sprite comes back without a parent, so the caller has to add it. The action given as then
// runs after the last frame.
Sprite* Map::runOnceAnimation(const PurseFrames& look, Vec at, Action then) {
  frames::loadSheet(look.sheet);
  Animation* animation = AnimationMaker::getAnimationByFrame(look.prefix, look.sheetName, look.count, 0.05f);
  Sprite* sprite = spriteOf(look.first);
  sprite->setPosition(at);
  sprite->runAction(act::sequence({act::animate(animation), std::move(then)}));
  return sprite;
}

void Map::walletShowTimeUpRepeat(float) {
  // The wallet id is also the number of seconds to wait. With a start time of 1000, purse 300 is
  // offered once now() reaches 1300.
  const i64 online = now() - GlobelValue::s_loadWalletInfo.walletStartTime;
  for (const WalletEntry& entry : purses()) {
    if (MenuItem* item = purse(entry.walletId)) offer(item, lookOf(entry) && online >= entry.walletId);
  }
}

void Map::walletCallBack(Object* sender) {
  auto* tapped = static_cast<MenuItem*>(sender);
  const u32 seconds = u32(tapped->tag()) - 1;
  logInfo("walletCallBack msg.index=%d", int(seconds));
  // Each purse is asked for once until the next login. The id is noted only after a successful
  // send, so a failed one can be tapped again.
  if (!pursesAsked_.contains(seconds)) {
    if (pursesTapped_.empty()) awaitAnswers<Protocol::Packet_S2C_GetWalletReward>(this, &Map::waitWalletReward);
    if (!Protocol::Packet_C2S_GetWalletReward::of(seconds).send()) return;
    pursesAsked_.insert(seconds);
  }
  // A purse tapped again moves to the back of the list instead of standing in it twice, since
  // openPurse takes the one at the back.
  std::erase_if(pursesTapped_, [&](const auto& earlier) { return earlier.get() == tapped; });
  pursesTapped_.emplace_back(tapped);
}

void Map::waitWalletReward(float) {
  if (!take<Protocol::Packet_S2C_GetWalletReward>(this)) return;
  const auto [seconds, type, count, spare] = GlobelValue::s_getWalletReward.rewardValues;
  openPurse(seconds);
  // The other tapped purses still expect answers of their own, so the wait starts again until the
  // list is empty.
  if (!pursesTapped_.empty()) awaitAnswers<Protocol::Packet_S2C_GetWalletReward>(this, &Map::waitWalletReward);

  const std::string name = RewardLookups::getRewardIconPathAndNameAndCount(type, count, false)[1];
  toast(gameText("maincity.wallet.tip", name, count), "0x33cc00");
}

void Map::openPurse(u32 seconds) {
  // The purse tapped last bursts, whichever the answer names: the others follow with their answers.
  std::optional<Vec> place;
  if (!pursesTapped_.empty()) {
    if (MenuItem* item = pursesTapped_.back().get()) {
      // The position is copied before the item is removed, because the opening animation needs it
      // afterwards.
      place = item->position();
      item->removeFromParent();
    }
    pursesTapped_.pop_back();
  }
  const auto entries = purses();
  const auto entry = std::find_if(entries.begin(), entries.end(), [&](auto& each) { return each.walletId == seconds; });
  // An id that is not in the list ends here: the tapped item is already gone, but no state changes
  // and no animation plays.
  if (entry == entries.end()) return;
  if (const PurseLook* look = lookOf(*entry); look && place) {
    map_->addChild(runOnceAnimation(look->opening, *place, act::call({this, &Map::walletFadeOut})), 50);
  }
  // This comes after lookOf, which would return null for state 0 and leave out the animation.
  entry->walletState = 0;
}

}  // namespace city
