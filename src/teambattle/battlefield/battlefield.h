/*
 * Declares the window of one match, whose data side fills m_json and m_sidePlayers and whose
 * screen side only reads them. Sides are numbered 1 and 2 throughout, while the team list counts
 * from 0.
 */
#pragma once

#include "protocol/cross_server_corps.h"
#include "teambattle/common.h"
#include "teambattle/dialog.h"

namespace teambattle {

// One match: both formations, and the challenger whom the player may fight.
class CCMultiBattleAreaDialog : public CCMultiBattleDialogUi<CCMultiBattleAreaDialog> {
 public:
  void OnInit() override;
  void OnClick(int tag) override;
  void OnTick() override;
  bool OnCmdIdObserver(int cmdId) override;

 private:
  using Formation = std::array<std::optional<Protocol::CorpsBattlePlayerInfo>, kTeamSize>;
  enum Tag { kCloseTag = 1, kFightTag };

  // The title handler is what writes this member and enterMatch drops it, so its presence means
  // that the current match has its title.
  bool hasTitle() const { return m_json.isMember("is_me_attack"); }
  u32 matchIndex() const { return jsonInt64(m_json, "match_index"); }
  int attackingSide() const { return jsonBool(m_json, "is_me_attack") ? 1 : 2; }

  // ---- The match: battlefield.cpp.
  void enterMatch();
  void updatePhase();
  void updateJson(const Protocol::Packet_S2C_CrossServerCorpsBattleTitle& title);
  void updateJson(std::vector<Protocol::Packet_S2C_CrossServerCorpsBattlePlayerInfo>& pages);
  void updateJson(const Protocol::Packet_S2C_CrossServerCorpsBattleChallenger& challenger);
  void updateJson(const Protocol::Packet_S2C_CrossServerCorpsBattleResult& result);

  // ---- The screen: battlefield_screen.cpp.
  void addScreen();
  void addTeamLine(Node* banner, int side);
  void addChallenger(Node* field, Menu* menu);
  void addFormation(Node* field, int side);
  const Json::Value& teamItem(int side) const { return jsonList(m_json, "team_item_array")[side - 1]; }

  Weak<Label> m_countdownLabel;
  Weak<Node> m_challenge;
  // By side number. Indexing a side that has not arrived yet adds an empty formation, which draws
  // nothing.
  std::map<u32, Formation> m_sidePlayers;
  bool entered_ = false;
};

}  // namespace teambattle
