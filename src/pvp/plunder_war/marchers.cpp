#include "pvp/plunder_war/marchers.h"

#include "ui/data_tools.h"
#include "ui/kit/animations.h"

namespace pvp {
namespace {

constexpr int kLastSlot = 9, kMarchTag = 1;
enum Motion { kMove = 2, kFly = 4 };

Action marchToTheEnd(int channel, PlunderMarchers::Side side, float seconds) {
  return act::moveTo(seconds,
                     CCDataTools::getChannelPosition(channel, side == PlunderMarchers::kSponsor ? kLastSlot : 0, side));
}

}  // namespace

std::string PlunderMarchers::framesOf(Side side, int motion) const {
  constexpr const char* kColours[] = {"GREEN", "RED", "BLUE"};
  return strf("LD_%s_%d_%d_%%02d.png", kColours[std::clamp(countries_[side - 1], 1, 3) - 1], side, motion);
}

// A front beyond the last slot means that the side has nobody here.
void PlunderMarchers::show(int channel, const Protocol::ChannelInfo& state) {
  if (state.attackerFront <= kLastSlot) {
    for (int slot = 0; slot <= state.attackerFront; ++slot) place(slot, channel, kSponsor, state.names[slot]);
  }
  for (int slot = kLastSlot; slot >= state.defenderFront; --slot) place(slot, channel, kEnemy, state.names[slot]);
}

void PlunderMarchers::place(int slot, int channel, Side side, const std::string& name) {
  if (name.empty()) return;
  Sprite*& hero = heroes_[name];
  if (!hero) {
    hero = addNewHero(slot, channel, side, name);
    return;
  }
  const int gate = side == kSponsor ? 0 : kLastSlot;
  if (slot == gate && hero->userData() == channel) return;  // he has only just set out
  hero->setUserData(channel);
  hero->stopAction(kMarchTag);
  hero->runAction(act::sequence({act::moveTo(1, CCDataTools::getChannelPosition(channel, slot, side)),
                                 marchToTheEnd(channel, side, 10 * (side == kSponsor ? 10 - slot : slot))}),
                  kMarchTag);
}

Sprite* PlunderMarchers::addNewHero(int slot, int channel, Side side, const std::string& name) {
  Sprite* hero =
      playForever(this, {framesOf(side, kMove), 4, 0.8f}, CCDataTools::getChannelPosition(channel, slot, side));
  hero->setUserData(channel);
  hero->setTag(side);
  hero->runAction(marchToTheEnd(channel, side, 100), kMarchTag);
  label(hero, name, side == kSponsor ? Vec{hero->width() - 55, 150} : Vec{50, 65}, 14, kGold, kCentre, 3);
  return hero;
}

void PlunderMarchers::knockOut(const std::string& name) {
  const auto hero = heroes_.extract(name);
  if (!hero) return;
  hero.mapped()->stopAllActions();
  const Side side = Side(hero.mapped()->tag());
  hero.mapped()->runAction(act::sequence({Frames{framesOf(side, kFly), 10, 0.3f}.action(), act::remove()}));
}

void PlunderMarchers::dismiss(const std::string& name) {
  if (const auto hero = heroes_.extract(name)) hero.mapped()->removeFromParent();
}

}  // namespace pvp
