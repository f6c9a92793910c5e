#include "config/lookups/activity_lookups.h"
#include "config/lookups/store_lookups.h"
#include "daily/parts.h"
#include "protocol/festival.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/tips.h"
#include "ui/items/item_popup.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace daily {
namespace {

constexpr int kDays = 7, kPerLine = 7, kLineHeight = 85, kChestItem = 101;

std::string loginText(int number) { return gameText(strf("seven.login.text%d", number)); }

constexpr struct FeaturedGeneral {
  const char *button, *portrait;
  Vec at;
  int firstText;
} kFeatured[] = {
    {"UI/a/a604_2_1.png", "UI/a/a604_2_2.png", {65, 315}, 16},
    {"UI/a/a604_1_1.png", "UI/a/a604_1_2.png", {290, 315}, 24},
    {"UI/a/a604_3_1.png", "UI/a/a604_3_2.png", {170, 313}, 32},
};

// A featured general, while the finger rests on him.
class CCSevenLoginGeneralInfo : public Node {
 public:
  explicit CCSevenLoginGeneralInfo(int type) {
    const int first = kFeatured[type].firstText;
    Sprite* portrait = picture(this, kFeatured[type].portrait, {}, kBottom);
    Sprite* panel = picture(portrait, "UI/a/a219.png", {portrait->width() / 2 + 10, 20}, kTopLeft);
    label(panel, loginText(first), {5, 82}, 15, {255, 102, 0}, kLeft);
    label(panel, loginText(first + 2), {5, 65}, 15, kWhite, kLeft);
    textBlock(panel, loginText(first + 1), {5, 59}, 15, kWhite, {265, 0, Align::Left}, kTopLeft);
    label(panel, loginText(first + 3), {5, 10}, 15, {160, 32, 240}, kLeft);
  }
};

struct Gift {
  RewardRow row;
  int itemId = 0;  // of an item that has a pop-up of its own
};

// Equal entries of the day become one gift that counts them.
std::vector<Gift> getRewardList(int day) {
  const XmlRecords entries = ActivityLookups::getSevenLoginInfo(day).children("Reward");
  std::vector<Gift> gifts;
  for (XmlRecord entry : entries) {
    const int type = entry.integer("costType"), value = entry.integer("value");
    const XmlRecords equal = entries.where("costType", type).where("value", value);
    if (equal.first() != entry) continue;
    Gift gift{oneOrAmount(type, i64{value} * (entry.integer("multiplyLv") ? player::cityLevel() : 1))};
    if (equal.size() > 1) gift.row.count = std::to_string(equal.size());
    if (type == kItemReward && StoreLookups::getItemInfo(value).integer("type") != kChestItem) gift.itemId = value;
    if (gift.row) gifts.push_back(gift);
  }
  return gifts;
}

// The seven days, each with its gifts and its button.
class CCSevenLoginScrollView : public CCScrollViewFix {
  using Self = CCSevenLoginScrollView;

 public:
  CCSevenLoginScrollView() : CCScrollViewFix({800, 235}) {
    setDirection(kVertical);
    int lines = 0;
    for (int day = 1; day <= kDays; ++day) lines += linesOf(gifts_.emplace_back(getRewardList(day)));
    setContentSize({800, std::max(kLineHeight * lines, 235)});
    claims_ = listMenu(this);
    tips_ = add(make<InScrollView<MyTouchEventMenu>>(), {});
    loadInfo();
    scrollToStart();
  }

  void menuCallback(Object* sender) {
    ask(this, Protocol::Packet_C2S_GetSevenDaysLoginReward::of(static_cast<Node*>(sender)->tag()),
        &Self::waitGetReward);
  }

  void waitGetReward(float) {
    if (!take<Protocol::Packet_S2C_GetSevenDaysLoginReward>(this)) return;
    const auto claimed = dayOfRecord_.find(GlobelValue::g_getSevenDaysLoginReward.day);
    if (claimed == dayOfRecord_.end()) return;
    MenuItem* item = buttons_[claimed->second];
    item->setEnabled(false);
    setCaption(item, loginText(15));
    std::vector<RewardRow> rows;
    for (const Gift& gift : gifts_[claimed->second]) rows.push_back(gift.row);
    toast(loginText(40) + rewardsText(rows, "，") + "。", kToastGreen);
  }

  void rewardInfoCallback(const Gift& gift, const Node* cell) {
    CCSuspensionLayer::sharedLayer()->closeSuspensionMsg();
    ItemInfoPanel::sharedItemInfoPanel()->close();
    if (!tips_->getIsTouchBegin()) return;
    const Vec at = inDesignPoints(cell->toWorld(cell->contentSize().centre()));
    if (gift.itemId) {
      ItemInfoPanel::sharedItemInfoPanel()->showItem(gift.itemId, 1, 0, 0, 0, 0, 0, 0, at);
    } else {
      CCSuspensionLayer::sharedLayer()->showSuspensionMsg(gift.row.text(), at, false);
    }
  }

 private:
  static int linesOf(const std::vector<Gift>& gifts) {
    return std::max<int>((gifts.size() + kPerLine - 1) / kPerLine, 1);
  }

  void loadInfo() {
    float y = contentSize().height - 50;
    for (int day = 0; day < kDays; ++day) {
      label(this, loginText(day + 6), {40, y}, 18, kGold);
      addClaimButton(day, {720, y});
      for (int k = 0; const Gift& gift : gifts_[day]) {
        MenuItem* cell =
            button(tips_, {"UI/a/a608_10.png", {}, {k % kPerLine * 80 + 120, y - k / kPerLine * kLineHeight}},
                   {this, [this, gift](Object* sender) { rewardInfoCallback(gift, static_cast<Node*>(sender)); }});
        fittedIcon(cell, gift.row.picture, 70);
        ++k;
      }
      y -= kLineHeight * linesOf(gifts_[day]);
    }
  }

  void addClaimButton(size_t day, Vec at) {
    const auto& records = GlobelValue::g_sevenDaysLoginRewardInfo.rewards;
    const bool reached = day < records.size(), open = reached && records[day].drawn != 1;
    if (reached) dayOfRecord_[records[day].day] = day;
    buttons_.push_back(button(claims_,
                              {kClaimLooks,
                               loginText(open      ? 13
                                         : reached ? 15
                                                   : 14),
                               at,
                               reached ? int(records[day].day) : 0,
                               18,
                               {255, 255, 176}},
                              {this, &Self::menuCallback}));
    buttons_.back()->setEnabled(open);
  }

  std::vector<std::vector<Gift>> gifts_;
  std::vector<MenuItem*> buttons_;
  std::map<u32, size_t> dayOfRecord_;
  Menu* claims_;
  MyTouchEventMenu* tips_;
};

// The gifts of the first seven login days, with three generals on show.
class CCSevenLoginDialog : public ModalLayer {
 public:
  CCSevenLoginDialog() {
    withFiles(this,
              {{"UI/a/a592.png", "UI/a/a603.png", "UI/a/a604_{1..3}_1.png", "UI/a/a604_{1..3}_2.png",
                "UI/a/a608_10.png", "UI/a/a219.png"}},
              &CCSevenLoginDialog::resCheckRes);
  }

  void resCheckRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    init();
    add(make<CCSevenLoginScrollView>(), {5, 10}, 10);
  }

  void menuCallback(Object* sender) {
    if (card_) card_->removeFromParent();
    if (!generals_->getIsTouchBegin()) return;
    auto* item = static_cast<Node*>(sender);
    card_ = add(make<CCSevenLoginGeneralInfo>(item->tag()), item->position() - Vec{0, item->height() / 2 + 12}, 10);
  }

 private:
  void init() {
    static constexpr Piece kLayout[] = {
        picture("UI/a/a603.png", {400, 5}, kBottom),
        label("seven.login.text1", {400, 460}, 24, kGold),
        picture("d917.png", {570, 400}),
        label("seven.login.text2", {570, 360}, 18, kGold),
        label("seven.login.text3", {570, 330}, 18, kGold),
        label("seven.login.text4", {570, 310}, 18, kGold),
        label("seven.login.text5", {570, 275}, 18, {255, 0, 0}),
    };
    addFrame({.back = "UI/a/a592.png", .closeAt = {750, 440}});
    addPieces(this, kLayout);
    generals_ = addMenuTo<MyTouchEventMenu>(this);
    for (int type = 0; const FeaturedGeneral& general : kFeatured) {
      button(generals_, {general.button, {}, general.at, type++}, {this, &CCSevenLoginDialog::menuCallback});
    }
  }

  MyTouchEventMenu* generals_ = nullptr;
  Weak<Node> card_;
};

const Door kDoor = door<CCSevenLoginDialog>("CCSevenLoginDialog");

}  // namespace
}  // namespace daily
