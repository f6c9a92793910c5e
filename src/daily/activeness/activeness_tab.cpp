#include "config/cost_types.h"
#include "config/fixed_rules.h"
#include "config/lookups/city_lookups.h"
#include "config/lookups/store_lookups.h"
#include "daily/activeness/activeness.h"
#include "daily/parts.h"
#include "protocol/requests/tasks.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/figures.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/stretched.h"

namespace daily {
namespace {

constexpr int kRewardDays = 7, kPrivilege = 23;
constexpr const char *kReachable = "c359_1.png", *kTaken = "c359_2.png", *kOutOfReach = "c359_3.png";

// Shows what a box or a day out of reach would bring; no record takes that away.
using Preview = std::function<void(XmlRecord)>;

std::string activeText(int number) { return gameText(strf("dialog.active.text%d", number)); }

void toastRewards(XmlRecord owner, bool meritByActivity) {
  CCNoticeLayer* toasts = CCNoticeLayer::sharedNoticeLayer();
  for (XmlRecord reward : owner.children("Reward")) {
    const int type = reward.integer("costType"), value = reward.integer("value");
    if (type == kPrivilege) {
      if (value == 7) toast("dialog.active.text16", kToastLeafGreen);
      if (value == 8) toast("dialog.active.text17", kToastLeafGreen);
    } else if (type == cost_type::kMerit && meritByActivity) {
      toasts->showReward(cost_type::kMerit, FixedRules::getBuildRewardValue(cost_type::kMerit, value), 400, 240, true,
                         0);
    } else {
      toasts->showReward(reward, 400, 240, true);
    }
  }
}

// The day's activities and how far each has come.
class CCActiveScrollPanel : public Node {
 public:
  CCActiveScrollPanel() {
    constexpr Colour kHeading{17, 121, 89};
    static constexpr Piece kLayout[] = {
        picture("UI/a/a861.png", {}, kBottomLeft),
        label("dialog.active.title1", {81, 403}, 18, kHeading),
        label("dialog.active.title2", {305, 403}, 18, kHeading),
        label("dialog.active.title3", {394, 403}, 18, kHeading),
    };
    addPieces(this, kLayout);
  }

  void updateInfos() {
    const XmlRecords items = CityLookups::getVitalityItems().upTo("needLevel", player::cityLevel());
    list(this, {.pos = {15, 135},
                .view = {415, 250},
                .grid = {1, 0, 35, 205, 20},
                .count = items.count(),
                .cell = [items](int i) { return rowOf(items[i]); }});
  }

 private:
  static Node* rowOf(XmlRecord item) {
    Sprite* row = spriteOf("UI/a/a861_2.png");
    const float y = row->height() / 2;
    const int done = doneCount(item), total = item.integer("total");
    const bool begun = GlobelValue::vitalityOnDo.contains(item.ident());
    const Colour colour = !begun ? kWhite : done < total ? Colour{253, 229, 155} : Colour{93, 255, 95};
    label(row, item.text("name"), {15, y}, 14, colour, kLeft);
    if (begun && done >= total) {
      picture(row, "d470.png", {375, y});
    } else {
      label(row, strf("%d/%d", done, total), {375, y}, 14);
    }
    const std::string kind = costName(item.integer("rewardType"));
    const std::string reward = item.integer("credit") ? item.text("credit")
                               : kind.empty()         ? ""
                                                      : item.text("rewardNum") + kind;
    label(row, "+" + reward, {285, y}, 14, {255, 255, 102});
    return row;
  }
};

// The points, and the six boxes that they open.
class CCActiveScorePanel : public Node {
 public:
  explicit CCActiveScorePanel(Preview preview) : preview_(std::move(preview)) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a860.png", {}, kBottomLeft),
        label("dialog.active.text1", {30, 130}, 18, {218, 227, 0}, kLeft),
        picture("b53_1.png", {38, 30}, kLeft),
    };
    addPieces(this, kLayout);
    points_ = figureLabel(this, "0", {180, 130});
    points_->setAnchor(kLeft);
    points_->setScale(1.2f);
    points_->setColour({247, 199, 70});
    bar_ = add(make<ProgressTimer>(spriteOf("b53_2.png")), {40, 33});
    bar_->setAnchor(kLeft);
    Menu* menu = addMenuTo(this);
    for (int i = 0; i < kPointBoxes; ++i) {
      boxes_[i].item =
          button(menu, {kOutOfReach, {}, {48 + 70 * i, 40}, i + 1}, {this, &CCActiveScorePanel::menuRewardCallback});
      boxes_[i].item->setScale(0.9f);
      boxes_[i].caption = label(this, activeText(i < 5 ? i + 3 : 20), {48 + 70 * i, 88}, 14, {179, 179, 179});
    }
  }

  void updateInfo() {
    points_->setText(std::to_string(activeness().vitality));
    bar_->setPercent(float(activeness().vitality) - 20);
    for (const auto& [item, caption] : boxes_) {
      const bool taken = boxTaken(item->tag());
      const char* look = taken ? kTaken : boxReached(item->tag()) ? kReachable : kOutOfReach;
      item->setNormalImage(spriteOf(look));
      item->setSelectedImage(spriteOf(look));
      item->setDisabledImage(spriteOf(look));
      item->setEnabled(!taken);
      if (!taken) continue;
      caption->setText(activeText(2));
      caption->setColour({89, 255, 89});
    }
  }

  void menuRewardCallback(Object* sender) {
    const int box = static_cast<Node*>(sender)->tag();
    if (boxTaken(box)) return;
    const XmlRecord record = StoreLookups::getVitalityScoreReward(box);
    if (!boxReached(box)) return preview_(record);
    preview_({});
    takeBox(box);
    updateInfo();
    toastRewards(record, false);
  }

 private:
  struct Box {
    SpriteItem* item;
    Label* caption;
  };

  Preview preview_;
  TextNode* points_;
  ProgressTimer* bar_;
  std::array<Box, kPointBoxes> boxes_;
};

// The rewards for so many check-ins.
class CCActiveDayPanel : public Node {
  static constexpr int kStateTag = 101, kCaptionTag = 102, kHighlightTag = 987;

 public:
  explicit CCActiveDayPanel(Preview preview) : preview_(std::move(preview)) {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a861_1.png", {}, kBottomLeft),
        picture("UI/a/a859.png", {}, kBottomLeft),
        label("dialog.active.text21", {144, 43}, 16, {174, 235, 214}),
        label("dialog.active.text8", {105, 405}, 18, {255, 255, 0}),
    };
    addPieces(this, kLayout);
    days_ = addMenuTo(this);
    for (int i = 0; i < kRewardDays; ++i) {
      MenuItem* day = button(days_, {"UI/a/a858.png", {}, {57 + 106 * (i % 3), 335 - 100 * (i / 3)}, i + 1},
                             {this, &CCActiveDayPanel::menuRewardCallback});
      day->add(spriteOf(kOutOfReach), {53.5f, 32}, 1, kStateTag);
      day->add(labelOf(activeText(i < 5 ? i + 10 : i + 13), 16), {53, 85}, kLabelZ, kCaptionTag);
    }
  }

  // This page has no button for the check-in: looking at it is enough.
  void updateInfo() {
    if (activeness().canCheckIn == 1) checkIn();
    bool highlighted = false;
    for (int number = 1; number <= kRewardDays; ++number) {
      auto* day = days_->child<MenuItem>(number);
      auto* caption = day->child<Label>(kCaptionTag);
      const bool taken = isTaken(number), due = !taken && isReached(number);
      day->removeChildByTag(kHighlightTag);
      day->setEnabled(!taken);
      day->child<Sprite>(kStateTag)->setFrameNamed(taken ? kTaken : due ? kReachable : kOutOfReach);
      caption->setColour(taken ? Colour{127, 248, 239} : due ? Colour{244, 241, 162} : Colour{205, 205, 205});
      if (taken) caption->setText(activeText(2));
      if (due && !std::exchange(highlighted, true)) {
        day->add(spriteOf("UI/a/a858_1.png"), day->contentSize().centre(), 2, kHighlightTag);
      }
    }
  }

  void menuRewardCallback(Object* sender) {
    const int day = static_cast<Node*>(sender)->tag();
    if (isTaken(day)) return;
    const XmlRecord record = StoreLookups::getVitalityDayReward(day);
    if (!isReached(day)) return preview_(record);
    preview_({});
    Protocol::Packet_C2S_TakeCheckinReward::of(record.integer("days")).send();
    activeness().checkInRewardBits |= 1u << (day - 1);
    updateInfo();
    toastRewards(record, true);
  }

 private:
  static bool isTaken(int day) { return hasBit(activeness().checkInRewardBits, day - 1); }
  static bool isReached(int day) {
    const XmlRecord record = StoreLookups::getVitalityDayReward(day);
    return record && activeness().checkInDays >= record.integer64("days");
  }

  Preview preview_;
  Menu* days_;
};

// The older form of daily activeness, as a tab.
class CCVitalityDialog : public CCDialogBase1 {
 public:
  CCVitalityDialog() {
    withFiles(this, {{"UI/a/a{858..861}.png", "UI/a/a858_1.png", "UI/a/a861_{1..2}.png"}}, &CCVitalityDialog::loadRes);
  }

  void loadRes(bool ok, int) {
    if (!loaded(this, ok)) return;
    const Preview preview = [this](XmlRecord owner) { upDateRewardInfo(rewardsOf(owner)); };
    activities_ = add(make<CCActiveScrollPanel>(), {12, 10});
    score_ = add(make<CCActiveScorePanel>(preview), {12, 10});
    days_ = add(make<CCActiveDayPanel>(preview), {457, 10});
    ask(this, Protocol::Packet_C2S_LoadVitality(), &CCVitalityDialog::waitRes, {.layer = true});
    logDebug("CCVitalityDialog::CCVitalityDialog 5555");
  }

  void waitRes(float) {
    if (!take(this, {kActivenessTold})) return;
    activities_->updateInfos();
    score_->updateInfo();
    days_->updateInfo();
  }

  void upDateRewardInfo(const std::vector<Reward>& rewards) {
    cleanRewardPanel();
    const std::vector<RewardRow> rows = rewardRows(rewards, Show::RecordN, Shorten::Never);
    if (rows.empty()) return;
    const Size whole = spriteOf("UI/a/a23.png")->contentSize(), size{whole.width - 80, 25.f * rows.size()};
    preview_ = add(stretched("UI/a/a23.png", {3, 3, whole.width - 6, whole.height - 6}, size), {290, 240}, 20);
    for (int i = 0; const RewardRow& row : rows) {
      label(preview_, row.text(), {68, size.height - 15 - 23 * i++}, 20, {251, 255, 160});
    }
  }

  void cleanRewardPanel() {
    if (preview_) preview_->removeFromParent();
  }

  bool onTouchBegan(const Touch&) override {
    cleanRewardPanel();
    return true;
  }

 private:
  CCActiveScrollPanel* activities_ = nullptr;
  CCActiveScorePanel* score_ = nullptr;
  CCActiveDayPanel* days_ = nullptr;
  Weak<Node> preview_;
};

const Door kDoor = door<CCVitalityDialog>("CCVitalityDialog");

}  // namespace
}  // namespace daily
