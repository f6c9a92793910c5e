#include "config/entity_manager.h"
#include "daily/parts.h"
#include "protocol/activity_centre.h"
#include "protocol/daily_rewards.h"
#include "protocol/requests/tasks.h"
#include "state/globel_value.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/builders.h"

namespace daily {
namespace {

constexpr u32 kOnceKind = 0;
constexpr int kDays = 7, kMarkTag = 5, kTipTag = 22;

XmlRecord rewardsOfDay(int index) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  store.initRewardCfg();
  return store.onceRewards.records()[index];
}

i64 loginDays() { return GlobelValue::s_ActivityNewLoginDaysInfo.value; }
int claimedDays() { return GlobelValue::s_ActivityNewLoginDaysInfo.days.size(); }

// A gift for each of the first seven days on which the player logs in.
class CRewardDialogNew : public ModalLayer {
  using Self = CRewardDialogNew;

 public:
  CRewardDialogNew() { withFiles(this, {{"UI/a/a1325.png", "UI/a/a1326.png"}}, &Self::ResCheck); }

  void ResCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void initUI() {
    addFrame({.back = "UI/a/a1325.png", .at = {380, 240}, .close = nullptr});
    Menu* buttons = addMenuTo(background, 111);
    button(buttons, {"c519", {}, {background->width(), background->height() - 80}}, {this, &Self::menuCloseCallback});
    button(buttons,
           {.looks = "c510", .text = "dialog.reward.text4", .at = {415, 35}, .size = 20, .colour = {255, 255, 0}},
           {this, &Self::menuSelectCallBack});
    picture(background, "d1380.png", {520, 243});
    Sprite* plate = picture(background, "UI/a/a1326.png", {415, 157});
    for (int i = 0; i < kDays; ++i) {
      label(plate, gameText(strf("seven.login.text%d", i + 6)), {44 + 80 * i, 12}, 14, {232, 183, 113});
      m_dayCells.push_back(picture(plate, "d1381.png", {40 + 80 * i, -38}, kCentre, kLabelZ));
      showReward(m_dayCells.back(), rewardsOfDay(i).child("Reward"));
    }
    refreseUI();
  }

  void refreseUI() {
    m_claimedCount = claimedDays();
    for (int i = 0; Node * cell : m_dayCells) {
      cell->removeChildByTag(kMarkTag);
      if (i++ >= std::min<i64>(loginDays(), m_claimedCount)) continue;
      Sprite* shade = cell->add(spriteOf("d1382.png"), cell->contentSize().centre(), 2, kMarkTag);
      picture(shade, "d1383.png", shade->contentSize().centre());
    }
  }

  void menuSelectCallBack() {
    if (claimedDays() >= loginDays()) return;
    GlobelValue::onceReward.ident = 0;
    // The days are told after the reward.
    ask<Protocol::Packet_S2C_ActivityNewLoginDayInfo>(this, Protocol::Packet_C2S_OnlineReward::of(kOnceKind),
                                                      &Self::loadGetReward);
  }

  void loadGetReward(float) {
    if (!take<Protocol::Packet_S2C_ActivityNewLoginDayInfo>(this, {.keep = true})) return;
    for (int day = m_claimedCount; day < claimedDays(); ++day) {
      for (XmlRecord reward : rewardsOfDay(day).children("Reward")) {
        CCNoticeLayer::sharedNoticeLayer()->showReward(reward, 400, 240, true);
      }
    }
    refreseUI();
  }

  bool onTouchBegan(const Touch& touch) override {
    for (int i = 0; Node * cell : m_dayCells) {
      const std::string tip = rewardsOfDay(i++).child("Reward").child("Content").content();
      if (tip.empty() || !cell->containsWorldPoint(touch.location)) continue;
      cell->add(UiBuilders::textAddStroke(tip, kBoldFont, 16, kWhite, kBlack, 1), {cell->width() / 2, 110}, kLabelZ,
                kTipTag);
      break;
    }
    return true;
  }

  void onTouchEnded(const Touch&) override {
    for (Node* cell : m_dayCells) cell->removeChildByTag(kTipTag);
  }
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  static void showReward(Node* cell, XmlRecord reward) {
    const std::string icon = oneOrAmount(reward.integer("costType"), reward.integer("value")).picture;
    if (!icon.empty()) fittedIcon(cell, icon, 58);
  }

  std::vector<Node*> m_dayCells;
  int m_claimedCount = 0;
};

const Door kDoor = door<CRewardDialogNew>("CRewardDialogNew");

}  // namespace
}  // namespace daily
