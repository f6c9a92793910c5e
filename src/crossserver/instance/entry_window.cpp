#include <bit>

#include "crossserver/instance/instance_team.h"
#include "protocol/requests/cross_server.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/items/fitted_icon.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace crossserver::instance {
namespace {

using namespace Protocol;

enum { kMatchTag = 2, kCancelTag, kRewardsTag };
constexpr int kMostDots = 7, kCountdownSeconds = 15;

// Where the player is matched with two others for the instance.
class CCEnterAncientBattleDialog : public CCDialogUiExt<CCEnterAncientBattleDialog> {
 public:
  CCEnterAncientBattleDialog() {
    GlobelValue::s_crossInstancePersonalReward.clear();
    GlobelValue::s_crossInstanceTeamReward.clear();
    GlobelValue::s_crossInstanceSpecialReward.clear();
  }

  void OnInit() override {
    AddCmdIdObserver(kStateTold, kMatching, kEnterRefused, kTeamTold);
    Sprite* back = picture(this, "UI/a/a114.png", kScreenCentre);
    picture(back, "UI/a/a747.png", {back->width() / 2, 210});
    Sprite* ribbon = picture(back, "UI/a/a731.png", {int(back->width() / 2), int(back->height() - 20)});
    picture(ribbon, "d959.png", ribbon->contentSize().centre());
    fillPanel(picture(back, "UI/a/a888.png", {380, 205}));
    m_matchingLabel = addLabel(back, "", {500, 25}, kWhite, Align::Left, 16);
    m_countdownLabel = addLabel(back, "", {780, 25}, kWhite, Align::Left, 16);
    addButtons();
    for (Node* shown : std::initializer_list<Node*>{m_matchingLabel, m_countdownLabel})
      shown->showWhile({this, [this] { return m_isMatching; }});
  }

  void OnTick() override {
    const i64 remaining = GlobelValue::s_crossInstanceMatching.enterTime - player::serverNow();
    m_countdownLabel->setVisible(remaining >= 1 && remaining <= kCountdownSeconds);
    m_countdownLabel->setText(gameText("dialog.ancientBattle.text5", remaining));
    m_dotCount = m_isMatching ? m_dotCount % kMostDots + 1 : 0;
    m_matchingLabel->setText(matchingText() + std::string(m_dotCount, '.'));
    if (GlobelValue::s_crossInstanceInfo.enterReady > 0 && !std::exchange(m_enterSent, true))
      Packet_C2S_CrossInstanceEnter().send();
  }

  void OnClick(int tag) override {
    switch (tag) {
      case kCloseTag: Packet_C2S_CrossInstanceLeave().send(); return Close();
      case kMatchTag: Packet_C2S_CrossInstanceMatching().send(); return;
      case kCancelTag: Packet_C2S_CrossInstanceLeave().send(); return;
      case kRewardsTag: m_rewards = openWindow("CCAncientBattleRewardDialog"_door); return;
    }
  }

  bool OnCmdIdObserver(int cmdId) override {
    if (cmdId == kTeamTold) {
      if (m_rewards) m_rewards->removeFromParent();
      openWindow("CCAncientBattleDialog"_door);
      Close();
    } else if (cmdId == kMatching) {
      m_isMatching = true;
      m_matchingLabel->setText(matchingText());
    } else if (cmdId == kEnterRefused) {
      m_enterSent = false;
      GlobelValue::s_crossInstanceInfo.enterReady = 0;
      m_isMatching = false;
    } else if (cmdId == kStateTold && GlobelValue::s_crossInstanceInfo.matchResult != -1) {
      m_isMatching = false;
    }
    return true;
  }

 private:
  static std::string matchingText() {
    return gameText("dialog.ancientBattle.text4", i32(GlobelValue::s_crossInstanceMatching.matchedCount), kSeats);
  }

  static void fillPanel(Node* panel) {
    const Vec middle = panel->contentSize().centre();
    label(panel, "dialog.ancientBattle.text1", middle + Vec{-60, 110}, 18, kCream);
    label(panel, "dialog.ancientBattle.text1_1", middle + Vec{90, 110}, 18, {55, 255, 182});
    const Vec flagsAt = middle + Vec{110, 60};
    const float width = label(panel, "dialog.ancientBattle.text22", flagsAt, 18, kCream, kLeft)->width();
    const int flags = std::popcount(GlobelValue::s_crossInstanceBattleReward.rewardFlags & ((1u << kStages) - 1));
    label(panel, strf("%d/%d", flags, kStages), flagsAt + Vec{width, 0}, 18, {110, 255, 91}, kLeft);
    if (const int factor = vipFactor(player::vip()); factor > 1) {
      std::string line = gameText("dialog.ancientBattle.text31");
      CCDataTools::replaceStr(line, "(0)", 100 * (factor - 1));
      label(panel, line, middle + Vec{110, -110}, 15, {255, 248, 0}, kLeft);
    }
    addLabel(panel, gameText("dialog.ancientBattle.text3"), middle + Vec{60, 0}, {18, 245, 236}, Align::Left, 18);
    createRewardItemById(panel, cost_type::kSilver, {230, middle.y - 55});
    createRewardItemById(panel, cost_type::kOrange, {370, middle.y - 55});
  }

  static void createRewardItemById(Node* parent, int rewardType, Vec at) {
    const auto info = CCDataTools::getRewardIconPathAndNameAndCount(rewardType, 0);
    if (info.size() < 2) return;
    Sprite* cell = picture(parent, "c51.png", at);
    if (!info[0].empty()) fittedIcon(cell, info[0], 60);
    picture(cell, "UI/a/a748.png", {cell->width() / 2, 25});
    if (info[1].size() > 1) label(cell, info[1], {45, 25}, 16, {252, 251, 164});
  }

  void addButtons() {
    constexpr Vec kMatchAt{400, 80};
    Menu* menu = addMenuTo(this, 1000);
    button(menu, {"c52", {}, {750, 438}, kCloseTag}, getHandler());
    MenuItem* match = button(menu, {"c235", {}, kMatchAt, kMatchTag}, getHandler());
    picture(match, "d960.png", match->contentSize().centre());
    match->showWhile({this, [this] { return !m_isMatching; }});
    button(menu, {"c235", "dialog.ancientBattle.text19", kMatchAt, kCancelTag, 16, kYellow}, getHandler())
        ->showWhile({this, [this] { return m_isMatching; }});
    MenuItem* rewards = button(menu, {"d875.png", {}, {550, 162}, kRewardsTag}, getHandler());
    rewards->setScale(0.85f);
    label(rewards, "dialog.ancientBattle.text10", {rewards->width() / 2, 25}, 20, kGreen);
  }

  Label *m_matchingLabel = nullptr, *m_countdownLabel = nullptr;
  Weak<Node> m_rewards;
  bool m_isMatching = false, m_enterSent = false;
  int m_dotCount = 0;
};

const Door kDoor = door<CCEnterAncientBattleDialog>("CCEnterAncientBattleDialog");

}  // namespace
}  // namespace crossserver::instance
