#pragma once

#include "protocol/cross_server_corps.h"
#include "teambattle/common.h"
#include "teambattle/dialog.h"
#include "ui/kit/kept.h"
#include "ui/kit/with_files.h"

class TextField;

namespace teambattle {

// The hall of the team battle: the own team, and beside it the teams to join or the matches to fight.
// All that it knows stands in `m_json`, where its views and the other windows read it.
class CCMultiBattleDialog : public CCMultiBattleDialogUi<CCMultiBattleDialog> {
 public:
  enum Trigger { kJoined = 1, kDissolved, kResigned, kRefused };

  CCMultiBattleDialog();

  static const Json::Value& known(std::string_view key);  // of the open hall's `m_json`; null without one
  static bool isNeedShowServerId(const std::string& serverId);

  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  void OnUninit() override { m_countdownLabel = nullptr; }
  void OnClick(int tag) override;
  void OnConfirmDialog(int id) override;
  void OnTick() override;
  bool OnCmdIdObserver(int cmdId) override;
  bool OnCmdIdObserverImmediately(int cmdId) override;
  void OnTrigger(int id, Json::Value value) override;

  MovingRows joinRows;  // the teams of the page

 private:
  using Teams = std::vector<Protocol::CorpsInfo>;
  enum Tag {
    kHelpTag = 1,
    kCloseTag,
    kOwnTeamTag,
    kOwnCountryTag,
    kOtherServersTag,
    kSearchTag,
    kCreateTag,
    kPreviousTag,
    kNextTag,
    kRulesTag,
    kRankingTag,
    kFormationTag,
    kSmithyTag,
    kSoulsTag,
    kEtchingTag,
    kRecordTag,
  };
  static constexpr int kViewTag = 0, kScheduleTag = 1;

  bool hasStage() const { return m_json.isMember("stage"); }
  int stage() const { return jsonInt(m_json, "stage"); }

  // ---- Answers and shortcuts: hall.cpp.
  void askForAll();
  void startOver();
  void updateStage();
  bool updateJson(const Protocol::Packet_S2C_CrossServerCorpsPlayerState& state);  // false: his team isn't listed yet
  void updateJson(const Protocol::Packet_S2C_CrossServerCorpsBattleDownTime& countdown);
  void updateJson(const Protocol::Packet_S2C_CrossServerCorpsBattleRank& ranking);
  void updateJson(const std::vector<Protocol::Packet_S2C_CrossServerCorpsMatchList>& pages);
  void updateJson(const Protocol::Packet_S2C_CrossServerCorpsDiss& dissolved);
  void updateJson(const Protocol::CorpsInfo& team);
  void takeMember(const Protocol::CorpsPlayerInfo& member);
  void takeRefusal();
  void showTimeLeft(i64 now);
  void openShortcut(int tag);

  // ---- The list of teams: team_pages.cpp.
  void updateJson(const std::vector<Protocol::Packet_S2C_CrossServerAllCorpsInfo>& pages);
  void updateJson(const Protocol::Packet_S2C_CrossServerCorpsOther& others);
  Teams getCorpsInfoByPage(const Teams& teams, bool ownCountryOnly) const;
  Teams getCorpsInfoByPage(i64 page, i64* pages) const;
  void setCorpsInfoByPage(i64 page);
  void refreshPageOrderInfo();
  void showPage();
  void onListClick(int tag);
  void askForOthers(i64 page);

  // ---- The screen: hall_screen.cpp.
  void addHeader(Menu* menu);
  void addOwnTeam(Menu* menu);
  void addTeamPanel(Menu* menu);
  void addTick(Menu* menu, int tag, Vec at, const char* key, const char* caption);
  void addShortcuts(Menu* menu);

  Sheets sheets_;
  Weak<Label> m_countdownLabel, m_pageLabel;
  Weak<TextField> m_searchField;
  Teams m_teams;
  bool turned_ = true;  // to another page: the next list begins with its first team
  bool stale_ = true;   // the next build forgets everything and asks the server
  i64 startedOverAt_ = 0;
};

CCMultiBattleViewUi* makeTeamView();
CCMultiBattleViewUi* makeScheduleView();

// The figures of a team as "signed_info" holds them.
Json::Value signedInfoOf(const Protocol::CorpsInfo& team);

}  // namespace teambattle
