#include "activity/draws/dial_board.h"

#include "activity/draws/box_count_windows.h"
#include "activity/draws/dial_rules_window.h"
#include "activity/draws/points_shop_window.h"
#include "activity/draws/prize_choice_window.h"
#include "net/my_thread.h"
#include "protocol/activity_schedule.h"
#include "protocol/shop.h"
#include "state/draw_run.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

namespace activity {

using G = GlobelValue;

constexpr u32 kShopOffer = Protocol::Packet_S2C_ShopItemIntergateInfo::kId,
              kShopSale = Protocol::Packet_S2C_ShopItemIntergateBuy::kId;

DialBoard::DialBoard(DrawActivity activity, const Ways& ways) : DrawDesk(activity), ways_(ways) {
  ++living_;
  G::s_isInLucyDialog = true;
  schedule(&DialBoard::autoOpenBoxListenner);
  watchAnswers(this, {kShopOffer, kShopSale}, &DialBoard::hearShop);
}

DialBoard::~DialBoard() {
  if (--living_ == 0) G::s_isInLucyDialog = false;
  if (!MyThread::isSocketOk && autoRuns()) draw_run::end();  // the player has not closed it, and can't stop it
}

// A scene that comes over this one only halts the pointer.
void DialBoard::onLeave() {
  if (unseenPrize_ && ancestor<Scene>() == runningScene()) tell(*unseenPrize_);
  DrawDesk::onLeave();
}

// ---- The parts.

void DialBoard::addChestTrack(Node* parent, const DialChestTrack::Look& look) {
  track_ = parent->add(make<DialChestTrack>(look, Callback<int>{this, &DialBoard::getSpinTimes}), {}, 3);
}

void DialBoard::addSlotIcons(Slots slots) {
  slots_ = std::move(slots);
  slotMenu_ = addMenuTo(slots_.parent, slots_.z);
}

SpriteItem* DialBoard::addAutoButton(Menu* menu, Button look) {
  look.text = autoRuns() ? "lucydial.autoopenbox.close" : "lucydial.autoopenbox.open";
  SpriteItem* item = button(menu, look, {this, &DialBoard::autoOpenBox});
  autoCaption_ = captionOf(item);
  return item;
}

MenuItem* DialBoard::makeBoxButton() {
  auto* item = make<MenuItem>(TapCallback{this, &DialBoard::dialBegin});
  item->setAnchor(kCentre);
  item->setContentSize({80, 80});
  return item;
}

void DialBoard::showTimeIn(Label* label) {
  // The chest shares its schedule record with the rebels.
  const auto& schedule = activity() == kSevenWheel ? G::g_activitySevenSpinWin : G::g_activityNewSevenSpinWin;
  auto left = [this, &schedule] {
    return std::max<i64>((schedule.type == activity() ? schedule.endTime : content().end) - now(), 0);
  };
  countdown(label, left, [](i64 seconds) { return spanText("lucydial.seven.text2", seconds); });
}

void DialBoard::showState(int gained) {
  if (!track_) return;
  if (gained > 0 && (std::exchange(chestAsked_, false) || ways_.toastsPurchases))
    toast(gameText("lucydial.getreward") + std::to_string(gained) + gameText("lucydial.getreward2"), kToastGreen);
  countLabel->setText("X " + std::to_string(drawsLeft()));
  setIntegralNum(state().shopPoints);
  track_->show(content(), state());
  if (slotMenu_) showSlots();
}

void DialBoard::setIntegralNum(i64 points) {
  if (pointsLabel && G::g_sevenSpinWinExchangeState) pointsLabel->setText("X " + std::to_string(points));
}

void DialBoard::showSlots() {
  slotMenu_->removeAllChildren();
  for (int slot = 0; slot < kDrawSlots; ++slot) {
    const RewardRow* prize = chosenPrize(slot);
    if (!prize) continue;
    MenuItem* icon = rewardButton(*prize, {slots_.size, slots_.size}, {.name = false, .count = CellStyle::Nowhere},
                                  {this, [=, this] { rewardItemCallback(slot); }});
    slotMenu_->add(icon, slots_.place(slot), 1, slot);
  }
}

// ---- Drawing.

void DialBoard::dialBegin() {
  if (!ready()) return;
  if (drawsLeft() < 1) return toast("lucydial.notenoughtimes");
  if (unseenPrize_ || anyDrawOut()) return;
  if (autoRuns()) draw_run::countDraw();
  sendDraw();
}

void DialBoard::showResult(int slot, const RewardRow& prize) {
  unseenPrize_ = prize;
  const Callback<> arrived{this, [this, prize] { callBackArrived(prize); }};
  pointer ? pointer->spinTo(slot, arrived) : treasureBox->playBoxOpenAni(arrived);
}

void DialBoard::callBackArrived(const RewardRow& prize) {
  onPrize(prize);
  tell(prize);
  if (treasureBox && !autoRuns()) treasureBox->playBoxAfterOpenAni();
  unseenPrize_.reset();
}

void DialBoard::tell(const RewardRow& prize) {
  const std::string caption = gameText("lucydial.getreward"), won = prize.name + " * " + prize.count;
  toast(won, kToastGreen);
  for (const std::string& award : content().fixedAwards) {
    toast(award, kToastGreen);
    addToLog(caption, award);
  }
  addToLog(activity() == kSevenStarChest ? gameText("lucydial.newseven.text4") : caption, won);
}

void DialBoard::drawFailed() { draw_run::end(); }

bool DialBoard::autoRuns() const {
  return (isLuckyDial(activity()) ? G::s_isAutoOpenBox : G::s_isAutoOpenSevenBox) && G::s_autoOpenBoxTimes > 0;
}

void DialBoard::autoOpenBox() {
  if (!ready()) return;
  if (drawsLeft() < 1) return toast("lucydial.notenoughtimes");
  if (autoRuns()) return draw_run::end();
  showOnScene(isLuckyDial(activity()) ? make<CCAutoOpenBox>() : make<CCAutoOpenSevenBox>(), ways_.popUpZ);
}

void DialBoard::autoOpenBoxListenner(float) {
  if (!inFront() || !ready() || !autoCaption_) return;
  if (autoRuns() && drawsLeft() < 1) draw_run::end();
  autoCaption_->setText(gameText(autoRuns() ? "lucydial.autoopenbox.close" : "lucydial.autoopenbox.open"));
  if (autoRuns()) dialBegin();
}

// ---- Chests, purchases, choices.

void DialBoard::getSpinTimes(int chest) {
  chestAsked_ = true;
  openChest(chest);
}

void DialBoard::buyBox() {
  if (!ready()) return;
  chestAsked_ = false;
  showOnScene(make<CCBuyBox>(activity()), ways_.buyZ);
}

void DialBoard::buyOneBox() {
  if (!ready()) return;
  if (player::gold() < content().price.at(state().boughtTimes)) return toast("lucydial.notenoughgold");
  chestAsked_ = false;
  buyOneDraw();
}

void DialBoard::trasShow() {
  auto* rules = make<TransDialog>(content().table, ways_.rulesTitle);
  if (!content().fixedAwards.empty())
    rules->addExtLable(gameText("lucydial.newseven.text5") + joinedAwards(content().fixedAwards));
  showOnScene(rules, ways_.rulesZ);
}

void DialBoard::integralCallback() { showOnScene(make<CCIntegralShopDialog>(), ways_.popUpZ); }

// He may have left the shop before it answers.
void DialBoard::hearShop(float) {
  const u32 answer = take(this, {kShopOffer, kShopSale}, {.any = true});
  if (!answer || !inFront()) return;
  setShopPoints(answer == kShopSale ? G::s_shopItemIntegateBuy.points : G::s_shopItemIntegateInfo.points);
  setIntegralNum(state().shopPoints);
}

void DialBoard::rewardItemCallback(int slot) {
  const Callback<int> chosen{this, [=, this](int option) { rewardItemDelegate(slot, option); }};
  showOnScene(make<CCChooseSpinReward>(chosen, content().slots[slot]), ways_.popUpZ);
}

void DialBoard::rewardItemDelegate(int slot, int option) {
  if (!choose(slot, option)) return;
  playChange(slot);
  sendChoices();
}

void DialBoard::randRewardItem() {
  srand48(now());
  bool changed = false;
  for (int slot = 0; slot < std::ssize(content().slots); ++slot) {
    const size_t options = content().slots[slot].size();
    if (options == 0 || !choose(slot, lrand48() % options)) continue;
    playChange(slot);
    changed = true;
  }
  if (changed) sendChoices();
}

void DialBoard::playChange(int slot) {
  playOnce(slots_.parent, {"QT108_%04d.png", 12, 0.8f}, slots_.place(slot), std::max(slots_.z + 1, 10));
}

}  // namespace activity
