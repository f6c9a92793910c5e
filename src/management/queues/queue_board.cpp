#include "management/background/chore_steps.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/levy.h"
#include "protocol/requests/city.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/clear_wait.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace management {
namespace {

constexpr int kLevyTag = 0, kResearchTag = 1, kHarvestTag = 4, kFirstQueueTag = 5, kQueues = 8;
constexpr int kLevyWait = 1, kResearchWait = 5, kQueueDiscount = 1;
constexpr int kLevyTab = 9, kResearchTab = 7, kOverBoard = 51;
constexpr Colour kGreen{51, 204, 0}, kBlue{51, 204, 255};

struct Work {
  int tag, level;
  const char *icon, *name, *ready, *blocked;
  Colour blockedColour = kGold;
};
constexpr Work kWorks[] = {
    {kLevyTag, 1, "d363.png", "build.panel.text1", "build.panel.textfree1", "build.panel.textfree11"},
    {kResearchTag, 9, "d364.png", "build.panel.text2", "build.panel.textfree2", ""},
    {kHarvestTag, 11, "d366.png", "build.panel.text5", "build.panel.textfree5", "build.panel.textfree15"},
};
constexpr Work kQueue{
    kFirstQueueTag, 0, "d367.png", "build.panel.text6", "build.panel.textfree6", "build.panel.textfree16",
    {255, 128, 0}};

// One button of the board. Below it stands one of three texts.
struct TimedButton {
  enum State { Running, Ready, Blocked };

  void show(State state, bool enabled) const {
    if (badge) badge->setVisible(state == Running && enabled);
    time->setVisible(state == Running);
    ready->setVisible(state == Ready);
    blocked->setVisible(state == Blocked);
    item->setEnabled(enabled);
  }
  void run(std::string text, Colour colour = kBlue, bool enabled = true) const {
    time->setText(std::move(text));
    time->setColour(colour);
    show(Running, enabled);
  }

  MenuItem* item = nullptr;
  Sprite* badge = nullptr;
  TextNode *time = nullptr, *ready = nullptr, *blocked = nullptr;
};

// The board of all timed work in the city: tax, research, harvest and the building queues.
class CCBuildingTeamDialog : public ModalLayer {
 public:
  CCBuildingTeamDialog() : ModalLayer({.back = "UI/a/a114.png"}) {
    const Rect area = background->boundingBox();
    label(this, "buildingteam.dialog.title", {400, area.top() - 25}, 20, kCream);
    closeButton->setPosition({area.right() - 20, area.top() - 15});
    sheets_.load("Image/harvest.plist");
    reap_.preload();
    for (const Work& work : kWorks) {
      if (player::cityLevel() >= work.level) addButton(work, work.tag);
    }
    const int queues = std::min(kQueues, CCDataUitls::getVipBuildTeamNum(player::vip()));
    for (int queue = 0; queue < queues; ++queue) addButton(kQueue, kFirstQueueTag + queue);
    schedule(&CCBuildingTeamDialog::updateTimer, 1);
    updateTimer(0);
    // Nobody tells that a new day has brought new levies.
    askThen(this, Packet_C2S_LoadCollectionInfo(), [this] { updateTimer(0); });
  }

 private:
  void addButton(const Work& work, int tag) {
    const int cell = buttons_.size();
    const Vec at{120.f + 140 * (cell % 5), 360.f - 128 * (cell / 5)};
    TimedButton& b = buttons_[tag];
    b.item = button(menu, {.looks = {"c54_2_2.png", "c54_1_1.png", "c54_1_1.png"}, .at = at, .tag = tag, .z = tag + 2},
                    {this, [this, tag] { menuMenuItemCallback(tag); }});
    const float middle = b.item->width() / 2;
    Sprite* icon = picture(b.item, work.icon, {middle, b.item->height() / 2}, kCentre, 1);
    if (tag != kHarvestTag) b.badge = picture(icon, "c09_1.png", {icon->width() - 10, icon->height() - 10});
    label(b.item, work.name, {middle, -6}, 18, kCream);
    b.ready = label(b.item, work.ready, {middle, -24}, 18, kGreen);
    b.blocked = label(b.item, *work.blocked ? Text(work.blocked) : Text(), {middle, -24}, 18, work.blockedColour);
    b.time = b.item->add(make<BitmapLabel>("00:00:00", "fonts/arial16.fnt"), {middle, -24});
    b.time->setScale(1.1f);
  }

  void updateTimer(float) {
    for (const auto& [tag, b] : buttons_) {
      if (tag == kHarvestTag) {
        showHarvest(b);
      } else if (tag >= kFirstQueueTag) {
        showQueue(b, tag - kFirstQueueTag);
      } else {
        const bool ready = tag == kResearchTag || steps::today(assistant::kLevy).left > 0;
        const i64 left = player::left(tag == kLevyTag ? Slot::Levy : Slot::Technology);
        left > 0 ? b.run(CCDataUitls::getTimeMiniteStr(left), kBlue, ready)
                 : b.show(ready ? TimedButton::Ready : TimedButton::Blocked, ready);
      }
    }
  }

  static void showHarvest(const TimedButton& b) {
    const auto [harvests, share] = steps::today(assistant::kHarvest);
    if (const i64 left = player::left(Slot::Harvest); left > 0) {
      return b.run(CCDataUitls::getTimeMiniteStr(left) + " " + share, kBlue, false);
    }
    b.ready->setText(gameText("build.panel.textfree5") + share);
    b.show(harvests > 0 ? TimedButton::Ready : TimedButton::Blocked, harvests > 0);
  }

  static void showQueue(const TimedButton& b, int queue) {
    const auto& queues = GlobelValue::buildTime;
    if (const i64 left = queues.getBuildTeamTime(queue); left > 0) {
      return b.run(CCDataUitls::getTimeHourStr(left), queues.queues[queue].seconds >> 31 ? kGreen : kBlue);
    }
    const bool owned = queue < queues.queueCount;
    b.show(owned ? TimedButton::Ready : TimedButton::Blocked, !owned);
  }

  void menuMenuItemCallback(int tag) {
    if (tag == kLevyTag) {
      if (!offer({.kind = kLevyWait})) openTab(kLevyTab, {.z = kOverBoard, .row = {9, 10, 11, 12, 61}});
    } else if (tag == kResearchTag) {
      if (!offer({.kind = kResearchWait})) openTab(kResearchTab, {.z = kOverBoard, .tag = 8, .row = {7, 8}});
    } else if (tag == kHarvestTag) {
      askThen(this, Packet_C2S_FramHarvest(), [this] { harvested(); });
    } else if (buttons_[tag].blocked->visible()) {
      offerQueue();
    } else {
      ClearWait wait{.kind = kBuildQueueKind, .index = tag - kFirstQueueTag};
      wait.ask.price = [wait] { return GlobelValue::s_getDiscountedValue(kQueueDiscount, int(wait.price())); };
      offer(wait);
    }
  }

  bool offer(ClearWait wait) {
    wait.ask.lack = Spend::Box;
    wait.ask.lackText = "build.panel.error1";
    wait.answered = [this] { updateTimer(0); };
    return offerToClear(this, std::move(wait));
  }

  // The server alone judges the purse.
  void offerQueue() {
    const auto buy = [this](bool) { askThen(this, Packet_C2S_BuyBuildList(), [this] { queueBought(); }); };
    question(this, {.yes = buy, .fill = [](CCOKDialog& box) {
                      box.buyNotice("build.panel.text10", 50 * (GlobelValue::buildTime.queueCount - 1));
                    }});
  }

  void queueBought() {
    if (GlobelValue::buyBuildTeamRes != 0) return toast("build.panel.text12");
    toast("build.panel.text11", "0x33cc00");
    updateTimer(0);
  }

  void harvested() {
    if (GlobelValue::harvest.result != 0) return toast("build.panel.text9");
    playOnce(this, {"QT_SL_%02d.png", 10, 0.8f}, kScreenCentre, menu->z() + 1)->setScale(1.2f);
    reap_.play();
    toast(gameText("build.panel.text7") + std::to_string(GlobelValue::harvest.amount) + gameText("build.panel.text8"),
          "0x33CC00");
    updateTimer(0);
  }

  Sheets sheets_;
  ScreenSound reap_{"Sound/15-Reap.mp3"};
  std::map<int, TimedButton> buttons_;  // by tag
};

const Door kDoor = door<CCBuildingTeamDialog>("CCBuildingTeamDialog");

}  // namespace
}  // namespace management
