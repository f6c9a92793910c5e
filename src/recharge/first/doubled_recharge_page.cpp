/*
 * Shows recharge amounts in a grid, each with a price button and, until it has been used, a bonus.
 * A data singleton takes the amounts from the activity's JSON and collects the used ones from two
 * packet hooks. The dialog draws from its own copies and compares them with the singleton once a
 * second, so packets never touch the screen directly. Every price button opens the same general
 * charge, whatever its amount.
 */
#include "protocol/festival.h"
#include "recharge/parts.h"
#include "state/activity_data.h"
#include "state/activity_hooks.h"
#include "ui/dialog/activity_page.h"
#include "ui/kit/countdown.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace recharge {
namespace {

constexpr int kMostTiers = 8, kInRow = 4;
// A float, so that the division keeps fractions: 25 gold gives a price of 2.5, not 2.
constexpr float kGoldPerYuan = 10;
constexpr Colour kAmountInk{249, 250, 219};

// The amounts whose first recharge is doubled, and those that the player has used.
class ActivityFirstChargeDoubleData : public ActivityDataBaseEx<ActivityFirstChargeDoubleData> {
 public:
  // The old amounts go first, so a repeated call replaces them, and content that is no JSON object
  // leaves the list empty. The values follow the order of their keys as texts, with "10" before
  // "2".
  void initData() override {
    tiers.clear();
    const Json::Value amounts = parseJson(info.content);
    if (!amounts.isObject()) return;
    for (const Json::Value& amount : amounts) tiers.push_back(intIn(amount));
  }

  void clearData() override {
    ActivityDataBase::clearData();
    used.clear();
  }

  // Either number may be the tier. The other is no tier's amount.
  void setPayInfo(const Packet_S2C_ActivityDailyNewFirstPay& one) {
    for (u32 number : {one.tier, one.valueB}) used.insert(i32(number));
  }
  // Adds to the set and removes nothing. Only clearData makes a used amount unused again.
  void setPayInfo(const Packet_S2C_ActivityDailyNewFirstPayInfo& all) {
    used.insert(all.tiers.begin(), all.tiers.end());
  }

  std::vector<i32> tiers;
  std::set<i32> used;
};

ActivityFirstChargeDoubleData& doubled() { return *ActivityFirstChargeDoubleData::getInstance(); }

// The amounts to recharge, each with its bonus for as long as that is unused.
class NewActivityFirstChargeDoubleDialog : public NewActivityDialogBaseEx<NewActivityFirstChargeDoubleDialog> {
 public:
  void addDownloadFiles() override { withFiles(this, {{"UI/a/a1307.png"}}, &NewActivityDialogBase::resCheck); }

  void initUI() override {
    Sprite* back = picture(this, "UI/a/a1307.png", {});
    countdown(
        label(back, {}, {back->width() / 2, back->height() - 15}, 14), [] { return doubled().info.getLeftTime(); },
        getLeftTimeStr);
    // Two lasting containers, which refresh empties and refills. The background and the countdown
    // lie outside them and survive each redraw. Both must exist before the first refresh.
    cells_ = back->add(make<Node>(), {});
    buttons_ = addMenuTo<MyMenu>(back);
    refresh();
    schedule(&NewActivityFirstChargeDoubleDialog::tick, 1);
  }

  // Only on a change: new buttons would lose the finger that is on an old one.
  void tick(float) {
    if (shownTiers_ != doubled().tiers || shownUsed_ != doubled().used) refresh();
  }

  // The copies are taken before drawing, so that tick compares against exactly what is on screen.
  // They hold the whole list, even where only the first eight amounts are drawn.
  void refresh() {
    shownTiers_ = doubled().tiers;
    shownUsed_ = doubled().used;
    cells_->removeAllChildren();
    buttons_->removeAllChildren();
    for (int i = 0; i < std::min<int>(shownTiers_.size(), kMostTiers); ++i) {
      // Four to a row: number 5 stands in column 1 of row 1, at {240, 95}, and its price button 75
      // lower at y 20.
      const Vec at{100 + 140 * (i % kInRow), 275 - 180 * (i / kInRow)};
      cells_->add(createChargeItem(i, shownTiers_[i]), at);
      const std::string price = gameText("rmb") + TextTools::floatTostr(shownTiers_[i] / kGoldPerYuan);
      button(buttons_, {"c514", price, at - Vec{0, 75}, i, 16, {67, 47, 49}},
             {this, &NewActivityFirstChargeDoubleDialog::ItemChargeCallback});
    }
  }

  static std::string getLeftTimeStr(i64 seconds) { return spanText("lucydial.seven.text2", seconds); }

  // The picture goes by the place in the list, not by the amount: index 0 takes d1367_1.png. A
  // used amount ends with its heading, without the bonus.
  Node* createChargeItem(int index, i32 amount) const {
    Node* tier = make<Node>();
    picture(tier, strf("d1367_%d.png", index + 1), {});
    Sprite* heading = picture(tier, "d1363.png", {0, 65});
    label(heading, std::to_string(amount) + gameText("gold"), heading->contentSize().centre(), 14, kAmountInk);
    if (shownUsed_.contains(amount)) return tier;

    picture(tier, "d1364.png", {-55, 20});
    Sprite* ground = picture(tier, "d1366_1.png", {0, -40});
    Sprite* bonus = picture(ground, "d1366.png", {0, ground->height() / 2}, kLeft);
    const Label* gold = label(bonus, std::to_string(amount), {75, bonus->height() / 2}, 14, kAmountInk, kLeft);
    // Placed after the measured number, so a longer amount pushes it to the right: a number 40
    // wide puts it at x 115.
    picture(bonus, "d1365.png", {75 + gold->width(), bonus->height() / 2}, kLeft);
    return tier;
  }

  void ItemChargeCallback() { PayGoods::getInstance()->Charge(); }

 private:
  Node* cells_ = nullptr;
  Menu* buttons_ = nullptr;
  std::vector<i32> shownTiers_;
  std::set<i32> shownUsed_;
};

// Initialising this constant does the registration at program start. The && chain runs from left
// to right and stops at the first call that returns false, leaving the later hooks unset.
[[maybe_unused]] const bool connected =
    ActivityData::offer<ActivityFirstChargeDoubleData>(ActivityData::kFirstChargeDouble) &&
    ActivityHooks::firstPayUsed.fill(
        [](const Packet_S2C_ActivityDailyNewFirstPay& one) { doubled().setPayInfo(one); }) &&
    ActivityHooks::firstPaysUsed.fill(
        [](const Packet_S2C_ActivityDailyNewFirstPayInfo& all) { doubled().setPayInfo(all); });

const Door kDoor = activityPage<NewActivityFirstChargeDoubleDialog>("NewActivityFirstChargeDoubleDialog");

}  // namespace
}  // namespace recharge
