#include "management/background/chore_steps.h"
#include "protocol/requests/city.h"
#include "protocol/workshop.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/rules.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace management {
namespace {

constexpr int kGoods = 3, kStorehouse = 1, kPaidQuestion = 1101;
constexpr Colour kLevel{255, 186, 0}, kFigure{237, 237, 237}, kCaption{245, 245, 147};

constexpr u8 kPaidOptionCode[] = {1, 0, 2};  // by option: none, the first, the second

Vec offCentre(const Node* node, float x, float y) { return {node->width() / 2 + x, node->height() / 2 + y}; }
i64 valueOf(const WorkShopItemInfo& goods) { return cappedProduct(goods.stock, goods.lastValue); }

// The workshop: produces goods, and sells its stock for silver.
class CCWorkShopDialogNew : public CCDialogBase1 {
 public:
  CCWorkShopDialogNew() {
    withFiles(this, {{"UI/a/a{838..840}.png", "UI/a/a583.png", "UI/a/a142_2.png", "Image/Anim/Produce{1..3}.pvr.ccz"}},
              &CCWorkShopDialogNew::loadRes);
  }

 private:
  void loadRes(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    for (const char* sheet : {"Image/Anim/Produce1.plist", "Image/Anim/Produce2.plist", "Image/Anim/Produce3.plist",
                              "Image/Anim/Collection.plist"}) {
      sheets_.load(sheet);
    }
    hammer_.preload();
    coins_.preload();
    addPanels();
    addControls();
    const auto show = [this] {
      updateInfos();
      setHookStatus();
    };
    if (GlobelValue::isLoadWorkShop) return show();
    Packet_C2S_WorkShopInfo().send();
    pollUntil(
        this, [] { return GlobelValue::isLoadWorkShop != 0; }, show);
  }

  void addPanels() {
    Sprite* left = picture(this, "UI/a/a838.png", {200, 217});
    label(left, "lk.zf1", offCentre(left, -35, -120), 18, kLevel);
    level_ = label(left, "0", offCentre(left, 15, -120), 18, kLevel);
    picture(left, "b47.png", offCentre(left, -150, -155), kLeft);
    bar_ = picture(left, "b46.png", offCentre(left, -150, -155), kLeft);
    bar_->setScaleX(0);
    experience_ = label(left, "0/0", offCentre(left, 0, -155), 14, kFigure);

    Sprite* right = picture(this, "UI/a/a839.png", {600, 217});
    Sprite* inner = picture(right, "UI/a/a840.png", offCentre(right, 0, -30));
    Sprite* frame = picture(inner, "UI/a/a583.png", {70, inner->height() / 2});
    picture(frame, "d1034.png", offCentre(frame, 0, 0));
    label(frame, "lk.goods3", {frame->width() / 2, 22}, 16, kCaption);
    const auto row = [inner](const char* caption, float y) {
      Sprite* strip = picture(inner, "UI/a/a142_2.png", offCentre(inner, 50, y));
      label(strip, caption, {40, strip->height() / 2}, 16, kFigure);
      return label(strip, "0", {120, strip->height() / 2}, 16, kFigure);
    };
    stock_ = row("lk.zf2", 30);
    value_ = row("lk.zf3", -30);
  }

  void addControls() {
    Menu* buttons = addMenuTo<MyMenu>(this, 1);
    for (int i : {0, 1}) {
      ticks_[i] =
          buttons->add(make<TickBox>(false, TapCallback{this, [this, i] { onOption(i); }}), {460, 380.f - 60 * i});
      label(ticks_[i], i == 0 ? "lk.bjl" : "lk.bjl2", offCentre(ticks_[i], 120, 0), 16, {240, 240, 0});
    }
    button(buttons, {"c68", "lk.sc", {490, 50}, kGoods, 18, kCaption}, {this, [this] { produce(); }})
        ->showWhile({this, [] { return !costsGold(); }});
    button(buttons, {"c68", "lk.qzsc", {490, 50}, kGoods, 18, kCaption}, {this, [this] { offerPaid(); }})
        ->showWhile({this, [] { return costsGold(); }});
    constexpr Looks kSell{"c69_1.png", "c69_2.png", "c47_3.png"};
    sell_ = button(buttons, {kSell, "lk.mc", {670, 50}, kGoods, 18, kCaption}, {this, [this] { menuItemSell(); }});
    label(this, "lk.sccs", {490, 80}, 18);
    left_ = label(this, {}, {540, 80}, 18);
  }

  void updateInfos() {
    const auto& shop = GlobelValue::workShopInfo;
    left_->setText(std::to_string(shop.produceCount));
    for (const WorkShopItemInfo& goods : shop.items) {
      if (goods.itemId != kGoods) continue;
      const i64 needed = 2 * i64{goods.level};
      bar_->setScaleX(needed > 0 ? std::min(1.f, float(goods.exp) / needed) : 0);
      experience_->setText(std::to_string(goods.exp) + "/" + std::to_string(needed));
      level_->setText(std::to_string(goods.level));
      stock_->setText(std::to_string(goods.stock));
      value_->setText(std::to_string(valueOf(goods)));
      sell_->setEnabled(goods.stock != 0);
    }
  }

  void setHookStatus() {
    for (int i : {0, 1}) ticks_[i]->setTicked(GlobelValue::workShopInfo.critSelect == i + 1);
  }
  int getHookStatusRet() const { return ticks_[1]->ticked() ? 2 : ticks_[0]->ticked(); }

  void onOption(int i) {
    ticks_[1 - i]->setTicked(false);
    askThen(this, Packet_C2S_WorkshopSelectCrit::of(getHookStatusRet()), [this] { setHookStatus(); });
  }

  static bool costsGold() {
    return GlobelValue::isLoadWorkShop &&
           (GlobelValue::workShopInfo.produceCount == 0 || player::left(Slot::Workshop) > 0);
  }

  void produce() {
    // What is free, and what the rest costs. The assistant may have produced meanwhile.
    if (!GlobelValue::isLoadWorkShop) return void(Packet_C2S_WorkShopInfo().send());
    if (player::gold() < steps::kWorkshopOptionGold[getHookStatusRet()]) {
      notice("dialog.workshop.error4");
      return;
    }
    const auto then = [this] {
      setHookStatus();
      showResAnim(GlobelValue::item_counts);
    };
    askThen(this, Packet_C2S_WorkShopProduce::of(kGoods, getHookStatusRet()), then);
  }

  void offerPaid() {
    const i64 price = GlobelValue::workShopInfo.forceCost;
    if (player::gold() < price) return toast("dialog.workshop.error1", kToastYellow);
    if (dontAskAgain(kPaidQuestion)) {
      onOk(true);
      return CCNoticeLayer::sharedNoticeLayer()->showCostMsg("sysset.notice.text29", price);
    }
    question(this, {.text = [] { return gameText("dialog.workshop.text2", i64{GlobelValue::workShopInfo.forceCost}); },
                    .tick = price > 0,
                    .yes = [this](bool ticked) { onOk(ticked); }});
  }

  void onOk(bool dontAsk) {
    // The wait that he was asked to pay for has ended while he read.
    if (!costsGold()) return produce();
    if (dontAsk) setDontAskAgain(kPaidQuestion);
    askThen(this, Packet_C2S_WorkShopForceProduce::of(kGoods, kPaidOptionCode[getHookStatusRet()]),
            [this] { showResAnim(GlobelValue::force_item_counts); });
  }

  void showResAnim(int yield) {
    static constexpr const char* kFrames[] = {"QT0116_%02d.png", "QT0116_1_%02d.png", "QT0116_2_%02d.png"};
    updateInfos();
    if (yield < 1 || yield > std::ssize(kFrames)) return;
    hammer_.play();
    playOnce(this, {kFrames[yield - 1], 11, 1}, {200, 240}, 10);
  }

  void menuItemSell() {
    const auto& items = GlobelValue::workShopInfo.items;
    if (items.empty()) return;
    if (cappedSum(player::silver(), valueOf(items[0])) > CCDataUitls::getMaxCoin(player::buildingLevel(kStorehouse))) {
      return toast("dialog.workshop.error3", kToastYellow);
    }
    askThen(this, Packet_C2S_WorkShopSale::of(kGoods), [this] {
      coins_.play();
      playOnce(this, {"QT_0115_%02d.png", 12, 1}, {360, 240}, 10);
      updateInfos();
    });
  }

  Sheets sheets_;
  ScreenSound hammer_{"Sound/7-Production.mp3"}, coins_{"Sound/5-Collect.mp3"};
  Label *level_, *experience_, *stock_, *value_, *left_;
  Sprite* bar_;
  std::array<TickBox*, 2> ticks_;
  MenuItem* sell_;
};

const Door kDoor = door<CCWorkShopDialogNew>("CCWorkShopDialogNew");

}  // namespace
}  // namespace management
