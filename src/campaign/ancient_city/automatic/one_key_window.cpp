#include "campaign/ancient_city/automatic/one_key_settings.h"
#include "campaign/ancient_city/automatic/sweep.h"
#include "campaign/ancient_city/shops/shop.h"
#include "protocol/character.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace campaign::ancient {
namespace {

using Settings = YiJianExploreLayer;

constexpr u32 kPurchaseResult = Packet_S2C_BuyMilityOrderRes::kId;
constexpr int kRefusalZ = 150;

bool canPay(i64 price, const char* lack = "rider.label.goldNotEnough") {
  if (player::gold() < price) toast(lack);
  return player::gold() >= price;
}

// Every good is held against the same purse: the server's answers are not awaited. False if nothing was ordered.
bool buyOutMerchant() {
  bool ordered = false;
  std::map<int, XmlRecord> byIdent;
  for (XmlRecord good : merchantGoods(false)) byIdent[good.ident()] = good;
  for (const auto& [ident, good] : byIdent) {
    const int stock = good.integer("qtyLimit");
    if (GlobelValue::clientOrangeNum <= priceOfGoods(good, stock)) {
      toast("etched.zhuzao.text12");
      break;
    }
    Packet_C2S_AncientCityExchange::of(ident, stock).send();
    ordered = true;
  }
  return ordered;
}

bool buyOutGoldMerchant() {
  i64 price = 0;
  for (XmlRecord good : merchantGoods(true)) price += priceOfGoods(good, good.integer("qtyLimit"));
  if (!canPay(price, "etched.zhuzao.text12")) return false;
  Packet_C2S_AncientCityGoldMerchantBuyAll().send();
  return true;
}

// What has happened so far, the newest line in view.
class CCAncientCityYiJianList : public GrowingList {
 public:
  CCAncientCityYiJianList() : GrowingList({63, 200}, {672, 175}, {.dy = 35, .x0 = 380, .y0 = 15}) {}

  void createRewardItem(const Bag& rewards, int floor, int cityId) {
    if (const XmlRecord troop = troopRecord(cityId))
      addLine(gameText("dialog.ancientCity.text129", floor, troop.text("name")) + rewardsLine(rewards));
  }

  void createRewardItem(Settings::sets kind, bool done) {
    const auto& met = GlobelValue::s_ancientCityMeetPlayer;
    switch (kind) {
      case Settings::kBuyLong: return addLine(done ? "dialog.ancientCity.text131" : "dialog.ancientCity.text130");
      case Settings::kBuyGold: return addLine(done ? "dialog.ancientCity.text134" : "dialog.ancientCity.text135");
      case Settings::kInSecret: return addLine(done ? "dialog.ancientCity.text132" : "dialog.ancientCity.text133");
      case Settings::kAcceptChange:
        return addLine(gameText(done ? "dialog.ancientCity.text136" : "dialog.ancientCity.text137", met.playerName,
                                met.level, met.power));
      default: return;
    }
  }

 private:
  void addLine(const Text& text) {
    append(labelOf(text, 18, kWhite, {660, 20, Align::Left}));
    setContentOffset(restingOffset(maxContainerOffset()));
  }
};

// Plays the runs that the player has asked for, one after the other, and adds up what they bring.
class CCAncientCityYiJianDialog : public Sweep {
  using Self = CCAncientCityYiJianDialog;

 public:
  CCAncientCityYiJianDialog(int cityId, CCAncientCityDialog* layer) : Sweep(cityId, layer) {
    withFiles(this, {{"UI/a/a927.png", kOneKeyBackground, "UI/a/a928.png", "UI/a/a531.png"}}, &Self::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok)) init();
  }

  void menuCloseCallback(Object* = nullptr) override {
    if (!running_) return backToCities();
    question(this, {.text = "dialog.ancientCity.text65", .z = kBoxZ, .yes = [this](bool) {
                      running_ ? quit() : backToCities();
                    }});
  }

  void waitPurchase(float) {
    const u32 answer = take(this, {kRunBought, kPurchaseResult}, {.any = true});
    if (!answer || closing) return;
    if (answer == kPurchaseResult && GlobelValue::buyOrderRes.result != 0) {
      notice("playerinfo.buyorder.error3", kRefusalZ);
      return;
    }
    // Whichever answer tells of it, the run has been paid for, and must not be bought again.
    u32& bought = GlobelValue::s_enterAncientCity.boughtToday;
    bought = std::max(bought + 1, answer == kRunBought ? GlobelValue::s_ancientCityBuyTimes.boughtToday : 0);
    ensureTimeEnough();
  }

  void waitBattle(float) {
    if (!take(this, {kBattleReport, kFought}) || closing) return;
    toastGains(challengeLoot());
    sendMoveMsg();
  }

 private:
  void init() {
    addFrame({.back = kOneKeyBackground});
    addOneKeyHeader(this, cityId, -200, -110);
    runLabel_ = label(this, {}, {400, 404}, 18);
    button(menu, {"c396.png", "dialog.ancientCity.text122", {588, 404}}, {this, [this] { stopRequested_ = true; }});
    log_ = make<CCAncientCityYiJianList>();
    addChild(log_);
    sumPanel_ = picture(this, "UI/a/a927.png", {400, 127});
    ensureTimeEnough();
  }

  void ensureTimeEnough() {
    rate_ = 1;
    if (runsLeft() > 0) return startRun();
    if (purchasesLeft() == 0) return toast("worldfight.label.text378");
    if (!Settings::s_isBuyCount) {
      toast("dialog.ancientCity.text124");
    } else if (canPay(nextRunPrice() + kSweepPrice, "dialog.ancientCity.text67")) {
      ask(this, Packet_C2S_AncientCityBuyTimes(), {kRunBought, kPurchaseResult}, &Self::waitPurchase);
    }
  }

  void startRun() {
    if (!canPay(kSweepPrice)) return;
    running_ = true;
    runLabel_->setText(gameText("dialog.ancientCity.text123", run_, int(Settings::s_counts)));
    beginSweep(true);
  }

  u8 secretRoomByte() const override { return Settings::s_isMustSecret; }

  bool meetSomebody() override {
    if (takeNews(kMetMerchant)) {
      const bool bought = Settings::s_isBuyLong && buyOutMerchant();
      sendMoveMsg();
      log_->createRewardItem(Settings::kBuyLong, bought);
    } else if (takeNews(kMetGoldMerchant)) {
      const bool bought = Settings::s_isBuyGold && buyOutGoldMerchant();
      sendMoveMsg();
      log_->createRewardItem(Settings::kBuyGold, bought);
    } else if (takeNews(kMetPlayer)) {
      sendChallenge(Settings::s_isAcceptChange);
      Settings::s_isAcceptChange ? awaitAnswers(this, {kBattleReport, kFought}, &Self::waitBattle) : sendMoveMsg();
      log_->createRewardItem(Settings::kAcceptChange, Settings::s_isAcceptChange);
    } else {
      return false;
    }
    return true;
  }

  void floorDone() override {
    log_->createRewardItem(lastRewards(), currentFloor(), cityId);
    showSum();
    if (currentFloor() < kLastFloor) return sendEnterAncientCitySenceMsg(currentFloor() + 1);
    if (!takeNews(kMetSecretRoom) || !secretRoomIsOpen()) return openTreasure();
    if (Settings::s_isInSecret) {
      if (!canPay(kRepairPrice)) return openTreasure();
      askThen(this, Packet_C2S_AncientCityRepairSecretRoom(), [this] {
        if (!closing) sendEnterAncientCitySenceMsg(currentFloor() + 1);
      });
    } else {
      openTreasure();
    }
    log_->createRewardItem(Settings::kInSecret, Settings::s_isInSecret);
  }

  void openTreasure() {
    stopWalking();
    if (Settings::bagTag == Settings::kAsItIs) return takeTreasure();
    const GradeChange change = Settings::bagTag == Settings::kOneCheapChange ? kCheapChange : kDearChange;
    if (closing) return;
    if (!canPay(change.price)) return takeTreasure();
    askThen(this, Packet_C2S_AncientCityChangeReward::of(change.cheap), [this] {
      rate_ = answeredGrade();
      const bool wantsBetter = Settings::bagTag == Settings::kUntilBestGrade && rate_ != kBestGrade;
      wantsBetter ? openTreasure() : takeTreasure();
    });
  }

  void takeTreasure() {
    askThen(this, Packet_C2S_AncientCityGetReward::of(0), [this] { endRun(); });
  }

  void endRun() {
    running_ = false;
    toastGains(lastRewards());
    ++run_;
    ++GlobelValue::s_enterAncientCity.usedToday;
    addToBag(sum_, std::exchange(GlobelValue::s_ancientCityMeetTreasure.rewards, {}), rate_);
    showSum();
    if (closing || stopRequested_) return;
    if (run_ > Settings::s_counts) {
      label(this, "dialog.ancientCity.text124_1", {400, 32}, 18, {255, 51, 51});
    } else {
      GlobelValue::s_enterAncientCityScene.floor = 1;
      ensureTimeEnough();
    }
  }

  void showSum() {
    Bag shown = sum_;
    addToBag(shown, treasure());
    sumPanel_->removeAllChildren();
    for (size_t i = 0; i < std::min(shown.size(), kMostCells); ++i) {
      Sprite* cell = picture(sumPanel_, "UI/a/a531.png", {151 + 73 * int(i), 85});
      cell->add(rewardIcon(shown[i].rewardType, 64), {32, 32});
      label(cell, rewardName(shown[i].rewardType), {32, -16}, 18, kBrightYellow);
      label(cell, std::to_string(shown[i].count), {32, -37}, 18);
    }
  }

  int run_ = 1, rate_ = 1;
  bool stopRequested_ = false;
  bool running_ = false;  // what it has found would be lost if he left now
  Bag sum_;               // of the runs that have ended
  Label* runLabel_ = nullptr;
  CCAncientCityYiJianList* log_ = nullptr;
  Sprite* sumPanel_ = nullptr;
};

const Door kDoor = door("CCAncientCityYiJianDialog", cityPage<CCAncientCityYiJianDialog>, kExampleCity);

}  // namespace
}  // namespace campaign::ancient
