#include "items/bag/bag_window.h"
#include "items/bag/chests/choice_strip.h"
#include "items/bag/item_uses.h"
#include "state/player.h"
#include "ui/dialog/tips.h"
#include "ui/items/item_cells.h"
#include "ui/items/rewards.h"
#include "ui/kit/with_files.h"

namespace items {
namespace {

constexpr Size kView{580, 205};
constexpr Grid kGrid{.cols = 5, .dx = 110, .dy = 95, .x0 = 55, .y0 = 55};

// What a gift holds. A reward tells its name while the finger is on it.
class CCLvlGiftScrollView : public CCScrollViewFix {
 public:
  explicit CCLvlGiftScrollView(XmlRecord record)
      : CCScrollViewFix(kView), rewardTexts(rewardRows(rewardsOf(record), Show::Record)) {
    const int count = rewardTexts.size();
    const float height = std::max(kView.height, (count + kGrid.cols - 1) / kGrid.cols * kGrid.dy);
    setDirection(kVertical);
    setContentSize({kView.width, height});
    rewardMenu = addMenuTo<InScrollView<MyTouchEventMenu>>(container(), 1);
    for (int i = 0; i < count; ++i) {
      MenuItem* cell = button(rewardMenu, {"UI/a/a608_10.png", {}, kGrid.at(i) + Vec{0, height}, i},
                              {this, &CCLvlGiftScrollView::rewardInfoCallback});
      cell->add(rewardCell({.picture = rewardTexts[i].picture}, {70, 70}), cell->contentSize().centre(), 1);
    }
    scrollToStart();
  }

 private:
  void rewardInfoCallback(Object* sender) {
    const Node& cell = *static_cast<Node*>(sender);
    CCSuspensionLayer* tips = CCSuspensionLayer::sharedLayer();
    tips->closeSuspensionMsg();
    const Vec edge = rewardMenu->toWorld(cell.position() + Vec{cell.width() / 2, 0});
    if (rewardMenu->getIsTouchBegin() && viewRect().contains(edge))
      tips->showSuspensionMsg(rewardTexts[cell.tag()].text(), edge, true);
  }

  std::vector<RewardRow> rewardTexts;
  MyTouchEventMenu* rewardMenu;
};

// A gift that opens once the city has reached its level.
class CCLvlGift : public ModalLayer {
 public:
  explicit CCLvlGift(u32 uid) : uid(uid), kind_(kindOfItem(uid)) {
    withFiles(this, {{"UI/a/a609.png", "UI/a/a608_10.png"}}, &CCLvlGift::resCheckRes);
  }

  void resCheckRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a200.png", .close = "c272", .closeInset = 0});
    const auto [w, h] = background->contentSize();
    const int needLevel = kind_.integer("needLevel");
    label(background, kind_.text("name"), {w / 2, h - 10}, 14, kChestTitleColour);
    label(background, gameText("lvl.gift.text1", needLevel), {w / 2, h - 40}, 18, kChestTitleColour);
    picture(background, "UI/a/a609.png", {w / 2, 195});
    add(make<CCLvlGiftScrollView>(kind_), {120, 145}, 10);
    button(menu,
           {.looks = {"c235_1.png", "c235_2.png", "c235_3.png"},
            .text = "lvl.gift.text2",
            .at = {400, 280 - h / 2},
            .colour = kChestTitleColour},
           {this, &CCLvlGift::menuCallback})
        ->setEnabled(player::cityLevel() >= needLevel);
  }

 private:
  void menuCallback() {
    if (CCStorageDialog* storage = CCStorageDialog::Self()) storage->userItem(uid);
    removeFromParent();
  }

  u32 uid;
  XmlRecord kind_;
};

const Door kDoor = itemDoor<CCLvlGift, Use::LevelGift>("CCLvlGift");

}  // namespace
}  // namespace items
