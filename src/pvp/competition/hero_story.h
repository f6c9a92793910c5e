#pragma once

#include "pvp/competition/screens.h"

namespace pvp {

using Hero = Protocol::HeroStoryPlayerData;
using Heroes = std::map<int, std::vector<Hero>>;  // by how far they came; 0 is the champion
using BeatenHeroes = std::vector<Protocol::CompetitionFighterInfo>;

Node* headOf(const Hero& hero);
bool isBeaten(const BeatenHeroes& beaten, u64 playerId, const std::string& server);

// The picker of the sixteen. Closing it hands over the hero who is marked, if any.
ModalLayer* makeHeroShow(const Heroes& heroes, const BeatenHeroes& beaten, Callback<const Hero&> chosen);

// One of the last sixteen of the competition across servers, to be liked and challenged.
class CHeroStory : public ModalLayer {
 public:
  CHeroStory();

  void refresh();
  void noteLike(const Protocol::Packet_S2C_CompetitionLike& like);
  void addFighted(u64 playerId, const Protocol::EntrantServer& server);
  const Hero* getHeroInfo(u64 playerId, const std::string& server) const;

  Heroes heroes;
  BeatenHeroes beaten;
  std::array<u32, 2> likesUsed{};  // plain, and with gold
  Protocol::Packet_S2C_CompetitionChallengeInfo opponent;

 private:
  bool shows(u64 playerId, const std::string& server) const {
    return opponent.playerId == playerId && opponent.server == server;
  }
  void showFigures(const Hero& hero);
  void showFormation();
  void like(bool withGold);
  void waitLike(float);
  void fightCallback();
  void changeOpponentCallback();
  void tipsCallback();
  void showTips();

  ScreenName name_{"CHeroStory", this};
  Sprite* heroPanel_;
  Node *figures_, *formation_;
  Weak<Node> tips_;
};

}  // namespace pvp
