#pragma once

#include "config/xml_config.h"
#include "crossserver/instance/instance_team.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/with_files.h"

namespace crossserver::instance {

// The running instance: six stages on a road, the team that walks it, and what it has won.
class CCAncientBattleDialog : public CCDialogUiExt<CCAncientBattleDialog> {
 public:
  CCAncientBattleDialog();

  void OnInit() override;
  void OnClick(int tag) override;
  void OnTick() override;
  bool OnCmdIdObserverImmediately(int cmdId) override;
  bool OnCmdIdObserver(int cmdId) override;
  void OnAnimationEnd(int tag) override { removeAnimation(tag); }
  int OnDragBegin(Vec point) override;

 private:
  using Notice = Protocol::Packet_S2C_CrossInstanceBattleResultNotice;
  enum RewardKind { kPersonal, kTeam, kSpecial };
  static constexpr const char *kSheet = "Image/Anim/ancientBattleAnimal.plist",
                              *kRewardSheet = "Image/Anim/ancientBattleAnimal1.plist";

  static int curProcessNum();
  void addButtons();
  void createBattleItems();
  void battleItemTag();
  void showTeam();
  Node* createDesInfo(int number);
  void addAttackNumTag();
  void updateNumLable();

  // ---- In map_notices.cpp.
  void addRewardPanel();
  void takeNotice(const Notice& notice);
  void grantRewards(const Notice& notice);
  void showReward(XmlRecord record, RewardKind kind);
  void createRewardSprite(int costType, const std::string& icon);
  void SetReward();
  void play(Node* parent, const char* sheet, Vec at, const char* prefix, int frames, int tag, int z);

  Sheets sheets_;
  Sprite *m_background = nullptr, *m_currentMarker = nullptr, *m_rewardHeader = nullptr;
  Node* m_rewardPanel = nullptr;
  Menu* m_menu = nullptr;
  Label *m_progressLabel = nullptr, *m_timeLabel = nullptr;
  std::vector<Node*> m_stageButtons, m_roadSprites, m_memberRows, m_vacantRows;
  std::vector<Notice> notices_;  // the state keeps only the last, and several may come during a replay
  Weak<Node> stage_;             // the window of the one that he has tapped
  bool lookingUp_ = false;
};

}  // namespace crossserver::instance
