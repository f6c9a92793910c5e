#pragma once

#include "crossserver/plunder/war.h"

namespace crossserver {

// The fighters on the battlefield's five lanes. The server decides every outcome; this only stages it.
class PlunderLanes : public Node {
 public:
  using JoinNotice = Protocol::Packet_S2C_CrossServerPlunderWarNewJoinPlayer;

  // Starts from the stored lists of those who walk and wait. Nobody enters before `opensAt`, by the server's
  // clock.
  explicit PlunderLanes(i64 opensAt);

  void enqueue(const JoinNotice& player) { m_waitingPlayers.push_back(player); }
  void expectResults(const std::vector<Protocol::PlunderWarBattleEntry>& results);
  void removeItem(const Protocol::PlunderWarEndPlayer& arrived);
  void addSkillInHero(u64 playerId, std::string_view serverName, std::optional<int> channel = {});
  std::optional<int> ownChannel() const;  // where the player waits or walks
  static bool checkPlayerIsOwner(u64 playerId, std::string_view serverName);

  void addNewPlayer(float);
  void clickTest(float);
  void checkStopHeroIsEnd(float);
  void checkBattleRes(float);

  std::function<void(const std::string& winner, const std::string& loser, u64 reportId)> fought;
  std::function<void()> ownRunEnded;
  bool showsFighters = false;  // a fighter stays visible beside his fight's animation

 private:
  struct HeroInfo {
    Sprite* m_sprite;
    int m_channel, m_camp;
    bool m_isRobot;
    Protocol::PlunderWarPlayerId m_player;
    std::string name{};
    Node *m_fightAnim = nullptr, *m_stunAnim = nullptr;
    HeroInfo* partner = nullptr;  // whom he is locked in a fight with
    i64 stunEnd = 0;              // by the server's clock
    bool marked = false;
  };

  HeroInfo* addNewHero(const JoinNotice& player, std::optional<int> slot = {});
  void clash(HeroInfo& hero, HeroInfo& enemy);
  void stun(HeroInfo& hero, i64 seconds, float height);
  void mark(HeroInfo& hero);
  void walkOn(HeroInfo& hero);
  bool resolve(const Protocol::PlunderWarBattleEntry& result);
  void settleWinsOf(const HeroInfo& winner);
  void fall(HeroInfo& loser, const HeroInfo& winner, u64 reportId);
  HeroInfo* findFighter(const Protocol::PlunderWarPlayerId& player, int channel, int camp);
  void letIn(const Protocol::PlunderWarPlayerId& player, int channel, int camp);
  void remove(HeroInfo& hero);

  i64 opensAt_;
  std::list<HeroInfo> heroes_;  // in the order of entering
  std::deque<JoinNotice> m_waitingPlayers;
  std::vector<Protocol::PlunderWarBattleEntry> m_pendingResults;
};

}  // namespace crossserver
