/*
 * Announces a new VIP level with the old and the new number side by side, above a scrolling list
 * of that level's gifts and privileges. The dialog first has its pictures loaded, and resCheckRes
 * builds the window only when that worked. The old level comes from GlobelValue and the new one
 * from the player. The list keeps its reward rows, because a tap on a gift finds its text through
 * the button's tag.
 */
#include "config/lookups/vip_lookups.h"
#include "recharge/parts.h"
#include "recharge/vip/vip_digits.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/tips.h"
#include "ui/items/label_line.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace recharge {
namespace {

constexpr Size kView{540, 290};
constexpr int kGiftsInRow = 5, kLineHeight = 24;

// The gifts and the privileges of the player's level.
class CCVipUpLvlInfoScrollView : public CCScrollViewFix {
 public:
  CCVipUpLvlInfoScrollView() : CCScrollViewFix(kView) {
    setDirection(kVertical);
    loadInfo();
  }

  void loadInfo() {
    const XmlRecords privileges = VipLookups::getVipConfig(player::vip()).children("Item");
    // 285 for the banner, gifts and heading, plus 24 for each privilege, but no less than the view
    // itself: ten privileges give 525, none gives 290. Everything below is placed downwards from
    // this height.
    const float top = std::max<float>(kLineHeight * privileges.count() + 285, kView.height);
    Sprite* ground = picture(this, "UI/a/a624.png", {kView.width / 2, top - 2}, kTop);
    Sprite* banner = picture(ground, "UI/a/a626.png", {ground->width() / 2, ground->height()}, kTop);
    label(banner, gameText("lvl.gift.text5", player::vip()), banner->contentSize().centre(), 18, kGold);

    gifts_ = rewardRows(rewardsOf(VipLookups::getVipGiftInfo(player::vip())), Show::Record);
    menu_ = addMenuTo<InScrollView<MyTouchEventMenu>>(this, 1);
    for (int i = 0; i < int(gifts_.size()); ++i) {
      // Five gifts to a row: gift 6 falls in column 1 of the second row, at x 150 and 190 below
      // the top.
      const Vec at{i % kGiftsInRow * 95 + 55, top - 90 - i / kGiftsInRow * 100};
      fittedIcon(button(menu_, {.looks = "UI/a/a554.png", .at = at, .tag = i},
                        {this, &CCVipUpLvlInfoScrollView::rewardInfoCallback}),
                 gifts_[i].picture, 70);
    }

    // The first privilege stands here and the heading 48 above it. With ten privileges, top is 525
    // and the last line ends up at y 15, just inside the content.
    float y = top - 294;
    label(this, "lvl.gift.text6", {10, y + 2 * kLineHeight}, 18, {102, 255, 0}, kLeft);
    for (XmlRecord line : privileges) {
      const auto pieces = TextTools::mySplit(line.content(), ':');
      std::vector<Run> runs;
      // The part before the colon gets its colon back and its own colour. A line without a colon
      // is shown in that first colour alone.
      if (!pieces.empty()) runs.push_back({pieces[0] + (pieces.size() > 1 ? ":" : ""), {255, 255, 173}});
      if (pieces.size() > 1) runs.push_back({pieces[1], {232, 230, 207}});
      // The exchange hands over the present y and moves it down a line for the next round.
      addLabelLine(this, runs, {10, std::exchange(y, y - kLineHeight)}, 18);
    }
    setContentSize({kView.width, top});
    scrollToStart();
  }

  void rewardInfoCallback(Object* sender) {
    CCSuspensionLayer* tips = CCSuspensionLayer::sharedLayer();
    // An open tip is closed before the test below, so a tap that shows nothing new leaves no old
    // tip behind.
    tips->closeSuspensionMsg();
    const auto* gift = static_cast<Node*>(sender);
    const Vec at = gift->worldBox().centre();
    // A gift whose centre is scrolled out of view gets no tip.
    if (menu_->getIsTouchBegin() && shownByScrollViews(*gift, at))
      tips->showSuspensionMsg(gifts_[gift->tag()].text(), at, true);
  }

 private:
  std::vector<RewardRow> gifts_;
  MyTouchEventMenu* menu_ = nullptr;
};

// Tells the player what his new VIP level brings.
class CCVipUpLvlInfoDlg : public ModalLayer {
 public:
  CCVipUpLvlInfoDlg() { withFiles(this, {{"UI/a/a554.png", "UI/a/a{622..627}.png"}}, &CCVipUpLvlInfoDlg::resCheckRes); }

  void resCheckRes(bool ok, int) {
    // The frame does not exist before addFrame, so a failed load must leave here, before
    // background is used.
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a622.png", .close = nullptr});
    const float middle = background->width() / 2, top = background->height();
    Menu* buttons = addMenuTo(background, 1);
    button(buttons, {.looks = "c272", .at = {background->width() - 10, top - 20}},
           {this, &ModalLayer::menuCloseCallback});
    button(buttons, {.looks = "c235", .text = "lvl.gift.text7", .at = {middle, 40}, .colour = kSand},
           {this, [] { openRecharge(); }});

    picture(background, "UI/a/a623.png", {middle, top - 45});
    Sprite* step = picture(background, "UI/a/a625.png", {middle, top - 45});
    Node* before = getVipNumSpr(GlobelValue::s_lastVipLvl);
    // Moving left by the number's own width keeps its right end 55 from the centre, whether the
    // level has one digit or two.
    step->add(before, step->contentSize().centre() - Vec{55 + before->width(), 0});
    step->add(getVipNumSpr(player::vip()), step->contentSize().centre() + Vec{50, 0});

    constexpr Vec kViewAt{150, 95};
    picture(this, "UI/a/a627.png", kViewAt + kView.centre());
    add(make<CCVipUpLvlInfoScrollView>(), kViewAt, 10);
  }

  static Node* getVipNumSpr(int level) {
    Node* number = make<Node>();
    const Sprite* word = picture(number, "d921.png", {}, kLeft);
    // The running right edge, with a gap of 5 before each digit: a word 40 wide and two digits 20
    // wide give 40, 65 and 90, which becomes the width of the node.
    float right = word->width();
    for (const std::string& digit : vipDigits(level))
      right += 5 + picture(number, digit, {right + 5, 0}, kLeft)->width();
    number->setContentSize({right, 0});
    return number;
  }
};

const Door kDoor = door<CCVipUpLvlInfoDlg>("CCVipUpLvlInfoDlg");

}  // namespace
}  // namespace recharge
