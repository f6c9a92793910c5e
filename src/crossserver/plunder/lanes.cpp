#include "crossserver/plunder/lanes.h"

#include "protocol/account.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"

namespace crossserver {
namespace {

using namespace Protocol;

constexpr int kLastSlot = 9, kFighterZ = 100, kEffectZ = 101, kMarkedState = 3;
constexpr float kSecondsALane = 19, kCheckEvery = 0.5f, kEnterEvery = 2, kEffectFrame = 0.1f;
constexpr int kStunSeconds = 10, kLongestToldStun = 50;
constexpr Size kReach{50, 60};

struct Figure {
  const char *firstFrame, *walk;
  Vec offset, anchor;
};
constexpr Figure kPlayers[] = {
    {"LD_BLUE_1_1_01.png", "LD_BLUE_1_2_%02d.png", {155, 0}, {0.87f, 0.46f}},
    {"LD_RED_2_1_01.png", "LD_RED_2_2_%02d.png", {-43, -148}, {0.21f, 0.11f}},
};
constexpr Figure kRobots[] = {
    {"LD_DCR_1_1_0001.png", "LD_DCR_1_2_00%02d.png", {145, 0}, kCentre},
    {"LD_DCR_2_1_0001.png", "LD_DCR_2_2_00%02d.png", {-35, -162}, kCentre},
};

struct CampLook {
  const char *fight, *fall;
  Vec fightOffset, fallOffset;
  float stunHeight;
};
constexpr CampLook kCamps[] = {
    {"LD_BLUE_1_3_%02d.png", "LD_BLUE_1_4_%02d.png", {-132, 11}, {-138, 0}, 60},
    {"LD_RED_2_3_%02d.png", "LD_RED_2_4_%02d.png", {57, 150}, {56, 130}, 40},
};

Frames effect(const char* format, int count) { return {format, count, count * kEffectFrame}; }

bool inReach(Vec a, Vec b) { return std::abs(a.x - b.x) <= kReach.width && std::abs(a.y - b.y) <= kReach.height; }

bool isPlayer(const PlunderWarPlayerId& player, u64 id, std::string_view serverName) {
  return player.playerId == id && player.serverName == serverName;
}

template <class Listed>
PlunderLanes::JoinNotice noticeOf(const Listed& player) {
  PlunderLanes::JoinNotice notice;
  notice.isRobot = player.isRobot;
  notice.camp = player.camp;
  notice.channel = player.channel;
  notice.playerId = player.playerId;
  notice.serverName = player.serverName;
  return notice;
}

}  // namespace

PlunderLanes::PlunderLanes(i64 opensAt) : opensAt_(opensAt) {
  for (const PlunderWarMovePlayer& moving : GlobelValue::s_crossServerPlunderWarSendMoveList.entries) {
    HeroInfo* hero = addNewHero(noticeOf(moving), std::min<int>(moving.slot, kLastSlot));
    if (!hero || hero->m_isRobot) continue;
    if (moving.skillState == kMarkedState) mark(*hero);
    if (moving.stunSeconds > 0 && moving.stunSeconds <= kLongestToldStun) stun(*hero, moving.stunSeconds, 50);
  }
  for (const auto& waiting : GlobelValue::s_crossServerPlunderWarSendWaitList.entries) enqueue(noticeOf(waiting));
  for (auto check : {&PlunderLanes::clickTest, &PlunderLanes::checkBattleRes, &PlunderLanes::checkStopHeroIsEnd}) {
    schedule(check, kCheckEvery);
  }
  schedule(&PlunderLanes::addNewPlayer, kEnterEvery);
}

bool PlunderLanes::checkPlayerIsOwner(u64 playerId, std::string_view serverName) {
  return playerId == player::myId() && serverName == GlobelValue::localServerId.serverName;
}

std::optional<int> PlunderLanes::ownChannel() const {
  for (const HeroInfo& hero : heroes_) {
    if (!hero.m_isRobot && checkPlayerIsOwner(hero.m_player.playerId, hero.m_player.serverName)) return hero.m_channel;
  }
  for (const JoinNotice& waiting : m_waitingPlayers) {
    if (!waiting.isRobot && checkPlayerIsOwner(waiting.playerId, waiting.serverName)) return waiting.channel;
  }
  return {};
}

void PlunderLanes::addNewPlayer(float) {
  if (m_waitingPlayers.empty() || player::serverNow() < opensAt_) return;
  const JoinNotice& player = m_waitingPlayers.front();
  HeroInfo* hero = addNewHero(player);
  const bool rallied = showsFighters && !player.isRobot && checkPlayerIsOwner(player.playerId, player.serverName);
  if (hero && rallied) mark(*hero);
  m_waitingPlayers.pop_front();
}

PlunderLanes::HeroInfo* PlunderLanes::addNewHero(const JoinNotice& player, std::optional<int> slot) {
  const PlunderWarPlayer* listed = plunder::findPlayer(player.playerId, player.serverName);
  if ((player.camp != 1 && player.camp != 2) || (!player.isRobot && !listed)) return nullptr;
  const Figure& figure = (player.isRobot ? kRobots : kPlayers)[player.camp - 1];
  const int end = player.camp == 1 ? kLastSlot : 0, start = slot.value_or(kLastSlot - end);
  const auto pointOf = [&](int at) {
    return CCDataTools::getChannelPosition(player.channel, at, player.camp) + figure.offset;
  };

  Sprite* sprite = picture(this, figure.firstFrame, pointOf(start), figure.anchor, kFighterZ);
  sprite->runAction(act::forever(Frames{figure.walk, 4, 0.8f}.action()));
  sprite->runAction(act::moveTo(std::abs(end - start) * kSecondsALane / kLastSlot, pointOf(end)));
  heroes_.push_back({sprite, player.channel, player.camp, player.isRobot != 0, {player.playerId, player.serverName}});
  HeroInfo& hero = heroes_.back();
  if (!hero.m_isRobot) {
    hero.name = listed->playerName;
    label(sprite, hero.name, player.camp == 1 ? Vec{sprite->width() - 55, 150} : Vec{50, 65}, 14, kGold, kCentre, 3);
  }
  return &hero;
}

// ---- Meeting.

void PlunderLanes::clickTest(float) {
  std::vector<HeroInfo*> walking[2];
  for (HeroInfo& hero : heroes_) {
    if (!hero.partner) walking[hero.m_camp - 1].push_back(&hero);
  }
  for (HeroInfo* hero : walking[0]) {
    const auto met = std::find_if(walking[1].begin(), walking[1].end(), [hero](const HeroInfo* enemy) {
      return enemy->m_channel == hero->m_channel && inReach(hero->m_sprite->position(), enemy->m_sprite->position());
    });
    if (met == walking[1].end()) continue;
    HeroInfo* enemy = *met;
    clash(*enemy, *hero);
    clash(*hero, *enemy);
    if (enemy->m_isRobot || enemy->partner) walking[1].erase(met);
    if (enemy->m_isRobot) remove(*enemy);
    if (hero->m_isRobot) remove(*hero);
  }
}

// A robot falls, and stuns the player whom it meets; two players fight.
void PlunderLanes::clash(HeroInfo& hero, HeroInfo& enemy) {
  const CampLook& look = kCamps[hero.m_camp - 1];
  const Vec at = hero.m_sprite->position();
  if (hero.m_isRobot) return void(playOnce(this, effect("LD_DCR_1_4_00%02d.png", 18), at, kEffectZ));
  if (enemy.m_isRobot) return stun(hero, kStunSeconds, look.stunHeight);
  hero.m_sprite->setActionsPaused(true);
  hero.m_sprite->setVisible(showsFighters);
  hero.m_fightAnim = playForever(this, effect(look.fight, 8), at + look.fightOffset, kEffectZ);
  hero.partner = &enemy;
}

void PlunderLanes::stun(HeroInfo& hero, i64 seconds, float height) {
  hero.m_sprite->setActionsPaused(true);
  hero.stunEnd = player::serverNow() + seconds;
  if (hero.m_stunAnim) return;
  hero.m_stunAnim =
      playForever(this, effect("LD_vertigo_00%02d.png", 13), hero.m_sprite->position() + Vec{0, height}, kEffectZ);
}

void PlunderLanes::checkStopHeroIsEnd(float) {
  for (HeroInfo& hero : heroes_) {
    if (!hero.m_stunAnim || player::serverNow() < hero.stunEnd) continue;
    removeChild(std::exchange(hero.m_stunAnim, nullptr));
    if (!hero.partner) hero.m_sprite->setActionsPaused(false);
  }
}

// Frees him from his fight, and so also whom he has fought.
void PlunderLanes::walkOn(HeroInfo& hero) {
  HeroInfo* partner = std::exchange(hero.partner, nullptr);
  if (!partner) return;
  removeChild(std::exchange(hero.m_fightAnim, nullptr));
  hero.m_sprite->setVisible(true);
  hero.m_sprite->setActionsPaused(hero.m_stunAnim != nullptr);
  walkOn(*partner);
}

// ---- What the server decides.

void PlunderLanes::expectResults(const std::vector<PlunderWarBattleEntry>& results) {
  m_pendingResults.insert(m_pendingResults.end(), results.begin(), results.end());
}

void PlunderLanes::checkBattleRes(float) {
  std::erase_if(m_pendingResults, [this](const PlunderWarBattleEntry& result) { return resolve(result); });
}

PlunderLanes::HeroInfo* PlunderLanes::findFighter(const PlunderWarPlayerId& player, int channel, int camp) {
  for (HeroInfo& hero : heroes_) {
    if (!hero.m_isRobot && hero.m_camp == camp && hero.m_channel == channel &&
        isPlayer(hero.m_player, player.playerId, player.serverName)) {
      return &hero;
    }
  }
  return nullptr;
}

// Under a replay nobody enters, but the news go on. Whose run is over must not begin it afterwards.
void PlunderLanes::letIn(const PlunderWarPlayerId& player, int channel, int camp) {
  if (findFighter(player, channel, camp)) return;
  const auto waiting = std::ranges::find_if(m_waitingPlayers, [&](const JoinNotice& each) {
    return !each.isRobot && each.camp == camp && each.channel == channel &&
           isPlayer(player, each.playerId, each.serverName);
  });
  if (waiting == m_waitingPlayers.end()) return;
  const JoinNotice notice = *waiting;
  m_waitingPlayers.erase(waiting);
  addNewHero(notice);
}

bool PlunderLanes::resolve(const PlunderWarBattleEntry& result) {
  const int winningCamp = result.winningCamp == 1 ? 1 : 2;
  HeroInfo* winner = findFighter(result.winner, result.channel, winningCamp);
  HeroInfo* loser = findFighter(result.loser, result.channel, 3 - winningCamp);
  if (!winner || !loser || !winner->partner || !loser->partner) return false;
  walkOn(*winner);
  fall(*loser, *winner, result.reportId);
  return true;
}

// Once he has left, the fights that he has won can't be staged any more, and nothing else would remove their losers.
void PlunderLanes::settleWinsOf(const HeroInfo& winner) {
  std::erase_if(m_pendingResults, [&](const PlunderWarBattleEntry& result) {
    if (result.channel != winner.m_channel ||
        !isPlayer(winner.m_player, result.winner.playerId, result.winner.serverName))
      return false;
    letIn(result.loser, result.channel, 3 - winner.m_camp);
    HeroInfo* loser = findFighter(result.loser, result.channel, 3 - winner.m_camp);
    if (loser) fall(*loser, winner, result.reportId);
    return loser != nullptr;
  });
}

void PlunderLanes::fall(HeroInfo& loser, const HeroInfo& winner, u64 reportId) {
  const CampLook& look = kCamps[loser.m_camp - 1];
  // The fallen stay on the field.
  playOnce(this, effect(look.fall, 10), loser.m_sprite->position() + look.fallOffset, 0, {this, [] {}});
  fought(winner.name, loser.name, reportId);
  if (checkPlayerIsOwner(loser.m_player.playerId, loser.m_player.serverName)) ownRunEnded();
  remove(loser);
}

void PlunderLanes::removeItem(const PlunderWarEndPlayer& arrived) {
  // Even without a fighter to remove: else the player could never join again.
  if (!arrived.isRobot && checkPlayerIsOwner(arrived.playerId, arrived.serverName)) ownRunEnded();
  if (!arrived.isRobot) letIn({arrived.playerId, arrived.serverName}, arrived.channel, arrived.camp);
  for (HeroInfo& hero : heroes_) {
    if (hero.m_camp == arrived.camp && hero.m_channel == arrived.channel && hero.m_isRobot == (arrived.isRobot != 0) &&
        hero.m_player.serverName == arrived.serverName &&
        (hero.m_isRobot || hero.m_player.playerId == arrived.playerId)) {
      if (!hero.m_isRobot) settleWinsOf(hero);
      return remove(hero);
    }
  }
}

void PlunderLanes::remove(HeroInfo& hero) {
  walkOn(hero);
  removeChild(hero.m_stunAnim);
  removeChild(hero.m_sprite);
  heroes_.remove_if([gone = &hero](const HeroInfo& each) { return &each == gone; });
}

void PlunderLanes::addSkillInHero(u64 playerId, std::string_view serverName, std::optional<int> channel) {
  for (HeroInfo& hero : heroes_) {
    if (!hero.m_isRobot && isPlayer(hero.m_player, playerId, serverName) &&
        hero.m_channel == channel.value_or(hero.m_channel))
      return mark(hero);
  }
}

void PlunderLanes::mark(HeroInfo& hero) {
  if (std::exchange(hero.marked, true)) return;
  hero.m_sprite->setScale(1.2f);
  playForever(hero.m_sprite, effect("LD_FTXD_00%02d.png", 12), hero.m_sprite->anchorInPoints());
}

}  // namespace crossserver
