#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/store_lookups.h"
#include "daily/achievements/achievement_rewards.h"
#include "protocol/character.h"
#include "protocol/ranking.h"
#include "protocol/requests/campaign.h"
#include "state/globel_value.h"
#include "state/window_statics.h"
#include "ui/dialog/window_bases.h"
#include "ui/items/item_cells.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

using Protocol::AchievementState;

namespace daily {
namespace {

// The server's entry for a stage, among the first `count`.
const AchievementState* entryOf(std::span<const AchievementState> entries, size_t count, int objectId) {
  for (const AchievementState& entry : entries.first(std::min(count, entries.size()))) {
    if (i64{entry.id} == objectId) return &entry;
  }
  return nullptr;
}

struct Campaign {
  int id;
  bool hard;

  XmlRecord achievement() const { return StoreLookups::getCampaginCfg(id).child("Achievement"); }

  XmlRecord object(int objectId) const {
    CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
    hard ? store.initHardCampaignCfg(id, true) : store.initCampaignCfg(id, true);
    const auto& maps = hard ? store.hardCampaignMaps : store.campaignMaps;
    const auto map = maps.find(CampaignLookups::getCampainMapId(id));
    return map == maps.end() ? nullptr : map->second.object(objectId);
  }

  void goTo(int objectId) const {
    logDebug("menucall");
    logDebug("%d", id);
    const bool atSea = StoreLookups::getCampaginCfg(id).text("type") == "2";
    const int kind = hard ? CampaignSceneKind::kHard : atSea ? CampaignSceneKind::kSea : CampaignSceneKind::kNormal;
    go("CCGameCampainSence"_door, {.open = {.p = jsonOf({{"campaignId", id}, {"type", kind}, {"value", objectId}})}});
  }
};

// A framed panel of stages, each of which leads to its place on the map.
class StagePanel : public Node {
 protected:
  StagePanel(const char* frame, const char* title, std::optional<Size> size = {}) {
    Sprite* back = picture(this, frame, {}, kBottomLeft);
    if (size) back->stretchTo(*size);
    const Size shown = size.value_or(back->contentSize());
    label(this, title, {shown.width / 2, shown.height - 11}, 14, kPaleYellow);
    menu_ = addMenuTo(this);
    slots_ = add(make<Node>(), {});
  }

  void clear() {
    menu_->removeAllChildren();
    slots_->removeAllChildren();
  }

  TapCallback wayTo(Campaign campaign, int objectId) {
    return {this, [=] { campaign.goTo(objectId); }};
  }

  Menu* menu_;
  Node* slots_;
};

// The stages that ask for a grade.
class AchievementEvaluate : public StagePanel {
 public:
  AchievementEvaluate() : StagePanel("UI/a/a315.png", "dialog.achievement.evaluate") {}

  void updataEvaluate(Campaign campaign) {
    constexpr const char* kGrades[] = {"", "SSS", "SS", "S", "A", "B", "C", "D"};
    const auto& standing = GlobelValue::achievementInfo;
    const XmlRecords stages = campaign.achievement().children("Record");
    clear();
    for (int i = 0; i < std::min(stages.count(), 10); ++i) {
      const int objectId = stages[i].integer("objectId");
      const size_t required = stages[i].integer("rankType");
      const Vec at{180 * (i / 5), 123 - 27 * (i % 5)};
      Sprite* box = picture(slots_, "UI/a/a194.png", at + Vec{40, 1});
      const AchievementState* reached = entryOf(standing.graded, standing.gradedCount, objectId);
      if (reached && reached->state <= required) picture(box, "d471.png", box->contentSize().centre() + Vec{0, 1});
      Label* name = labelOf(campaign.object(objectId).text("name"), 16);
      menu_->add(make<LabelItem>(name, wayTo(campaign, objectId)), at + Vec{65, 0})->setAnchor(kLeft);
      label(slots_, std::string(required < std::size(kGrades) ? kGrades[required] : ""), at + Vec{185, 0}, 16,
            {204, 255, 0});
    }
  }
};

// The enemies who are to be beaten so many times.
class AchievementChallenge : public StagePanel {
 public:
  explicit AchievementChallenge(bool hard)
      : StagePanel(hard ? "UI/a/a717.png" : "UI/a/a315.png", "dialog.achievement.challenge",
                   hard ? std::optional(Size{416, 364}) : std::nullopt) {}

  void updataChallenge(Campaign campaign) {
    const XmlRecords challenges = campaign.achievement().children("Challenge");
    clear();
    for (int i = 0; i < std::min(challenges.count(), campaign.hard ? 12 : 4); ++i) {
      addChallenge(campaign, challenges[i], 72 + 92 * (i % 4), campaign.hard ? 278 - 110 * (i / 4) : 90);
    }
  }

 private:
  void addChallenge(Campaign campaign, XmlRecord challenge, float x, float headY) {
    const int objectId = challenge.integer("objectId"), times = challenge.integer("times");
    const XmlRecord enemy = campaign.object(objectId);
    const float nameY = headY - (campaign.hard ? 25 : 45);
    label(slots_, challenge.text("score") + gameText("dialog.achievement.fen"), {x, headY + 44}, 18, {204, 255, 153});
    Sprite* face = iconOf("Image/" + enemy.text("headIcon"));
    menu_->add(make<SpriteItem>(face, nullptr, nullptr, wayTo(campaign, objectId)), {x, headY})->setScale(0.7f);
    label(slots_, enemy.text("name"), {x, nameY}, 16, {51, 204, 0});
    const Label* beat = label(slots_, "dialog.achievement.beat", {x - 17, nameY - 21}, 16);

    const auto& standing = GlobelValue::achievementInfo;
    const AchievementState* entry = entryOf(standing.challenges, standing.challengeCount, objectId);
    const int done = entry ? std::min<int>(entry->state, times) : 0;
    figureLabel(slots_, strf(entry && done < 10 ? " %d/%d" : "%d/%d", done, times),
                {x - 17 + beat->width() / 2, nameY - 22})
        ->setAnchor(kLeft);
  }
};

// How well the player has done in each campaign, and the rewards for it.
class AchievementWindow : public CCDialogBase1 {
 public:
  void waitRes(float) {
    if (!take<Protocol::Packet_S2C_LoadAchievement>(this)) return;
    percent_->setText(std::to_string(GlobelValue::achievementInfo.percent) + "%");
    if (grades_) grades_->updataEvaluate(campaign_);
    challenges_->updataChallenge(campaign_);
    rewards_->updataReward(campaign_.id, campaign_.achievement().children("Reward"));
  }

 protected:
  AchievementWindow(bool hard, const std::string& campaignType) : campaign_{0, hard} {
    picture(this, "UI/a/a314.png", {380, 410});
    label(this, "dialog.achievement.process", {320, 410}, 20);
    percent_ = label(this, {}, {387, 410}, 20);
    passScore_ = label(this, passScoreText(""), {450, 410}, 20);
    if (!hard) grades_ = add(make<AchievementEvaluate>(), {172, 203});
    challenges_ = add(make<AchievementChallenge>(hard), {172, 20});
    rewards_ = add(make<AchievementReward>(hard), AchievementReward::kAt);
    addCampaigns(campaignType);
  }

 private:
  static std::string passScoreText(const std::string& score) {
    return "(" + score + gameText("dialog.achievement.fen") + ")";
  }

  void addCampaigns(const std::string& type) {
    const auto& open = GlobelValue::charInfo.openInstanceIds;
    for (auto id = open.rbegin(); id != open.rend(); ++id) {
      const XmlRecord record = StoreLookups::getCampaginCfg(*id);
      if (record.text("bindObjectId") == "0" && record.text("type") == type) campaigns_.push_back(record);
    }
    Sprite* frame = picture(this, "UI/a/a185.png", {12, 20}, kBottomLeft);
    label(frame, "dialog.achievement.list", {frame->width() / 2, frame->height() - 11}, 14, kPaleYellow);
    auto row = [this](int i) {
      return button(nullptr,
                    {.looks = {"c64_1.png", "c64_1.png", "c64_2.png"}, .text = campaigns_[i].text("name"), .size = 14},
                    {});
    };
    ListView* rows = list(this, {.pos = {17, 35},
                                 .view = {150, 370},
                                 .grid = {1, 0, 41, 72, 21},
                                 .count = int(campaigns_.size()),
                                 .mark = nullptr,
                                 .disableChosen = true,
                                 .pickFirst = false,
                                 .cell = row,
                                 .picked = [this](int i) { choose(i); }});
    if (GlobelValue::achievementIndex >= rows->count()) GlobelValue::achievementIndex = 0;
    rows->scrollTo(GlobelValue::achievementIndex);
    rows->pick(GlobelValue::achievementIndex);
  }

  void choose(int row) {
    GlobelValue::achievementIndex = row;
    campaign_.id = campaigns_[row].ident();
    passScore_->setText(passScoreText(campaign_.achievement().text("passScore")));
    ask(this, Protocol::Packet_C2S_LoadAchievement::of(campaign_.id), &AchievementWindow::waitRes,
        {.every = 0.1f, .layer = true});
  }

  Campaign campaign_;
  std::vector<XmlRecord> campaigns_;
  Label *percent_, *passScore_;
  AchievementEvaluate* grades_ = nullptr;  // hard campaigns have none
  AchievementChallenge* challenges_;
  AchievementReward* rewards_;
};

class CCAchievementDialog : public AchievementWindow {
 public:
  CCAchievementDialog() : AchievementWindow(false, standsAtSea() ? "2" : "0") {}

 private:
  static bool standsAtSea() {
    auto* map = dynamic_cast<CampaignSceneKind*>(runningScene());
    return runningSceneIs("CCSeaCityScene"_door) || (map && map->campaignKind == CampaignSceneKind::kSea);
  }
};

class CCHardAchievementDialog : public AchievementWindow {
 public:
  CCHardAchievementDialog() : AchievementWindow(true, "4") {}
};

const Door kDoors[] = {door<CCAchievementDialog>("CCAchievementDialog"),
                       door<CCHardAchievementDialog>("CCHardAchievementDialog")};

}  // namespace
}  // namespace daily
