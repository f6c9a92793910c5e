#include "campaign/ancient_city/city_window.h"

#include "campaign/ancient_city/automatic/one_key_settings.h"
#include "campaign/ancient_city/city_list.h"
#include "protocol/assistant.h"
#include "state/answers.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/widgets/builders.h"

namespace campaign::ancient {
namespace {

constexpr int kVipToPayAtStart = 5, kVipForAutomatic = 3, kVipForOneKey = 6, kCityLevelForOneKey = 180;
constexpr int kListRows = 7;
constexpr char kHoldTimer[] = "hold";

int asCount(i64 runs) { return std::clamp<i64>(runs, 0, std::numeric_limits<int>::max()); }

}  // namespace

CCAncientCityDialog::CCAncientCityDialog(int cityId)
    : ModalLayer({.back = "UI/a/a552_1.png", .closeAt = {724, 424}}),
      cityId_(cityId),
      overlay_(picture(this, "UI/a/a555.png", kScreenCentre)),
      stage_(add(make<Node>(), {}, 1)) {
  createEnterLayer();
  if (cityId_ == 0) cityId_ = 1;
}

CCAncientCityDialog::~CCAncientCityDialog() {
  Answers::clear(Packet_S2C_DailyinfoReturn::kId);
  Packet_C2S_RequestDailyinfo().send();
}

void CCAncientCityDialog::createEnterLayer() {
  static constexpr Piece kListHeader[] = {
      label("dialog.ancientCity.text2", {60, 23}, 23),
      label("dialog.ancientCity.text3", {155, 23}, 23),
  };
  Menu* buttons = addMenuTo(stage_);
  auto addButton = [&](const char* caption, float x, Action action) {
    return button(buttons, {"c282", caption, {x, 249}, kNoTag, 21, kBrightYellow}, whenIdle(action));
  };
  startCaption_ = captionOf(addButton("dialog.ancientCity.text1", 400, &CCAncientCityDialog::beginExploreCallback));
  addButton("dialog.ancientCity.text93", 520, &CCAncientCityDialog::autoExploreCallback);
  addButton("dialog.ancientCity.text97", 640, &CCAncientCityDialog::yijianExploreCallback);
  button(buttons, {.looks = "c295", .at = {574, 175}}, whenIdle(&CCAncientCityDialog::addTimesCallBack));

  runsLabel_ = label(stage_, {}, {450, 170}, 18);
  purchasesLabel_ = label(stage_, {}, {450, 150}, 18);
  updateLeftTimes();
  YiJianExploreLayer::s_counts = asCount(runsLeft());
  YiJianExploreLayer::s_allCounts = asCount(runsLeft() + purchasesLeft());

  addPieces(picture(stage_, "UI/a/a552_2.png", {135, 439}), kListHeader);
  for (int row = 0; row < kListRows; ++row) picture(stage_, cityRowPicture(row), {135, 386 - 57 * row});
  stage_->addChild(make<CCAncientCityList>(Vec{25, 15}, this));
}

void CCAncientCityDialog::updateLeftTimes() {
  if (!runsLabel_) return;
  if (startCaption_)
    startCaption_->setText(gameText(runsLeft() < 1 ? "dialog.ancientCity.text68" : "dialog.ancientCity.text1"));
  runsLabel_->setText(gameText("dialog.ancientCity.text45", runsLeft()));
  purchasesLabel_->setText(gameText("dialog.ancientCity.text109") + std::to_string(purchasesLeft()));
}

void CCAncientCityDialog::beginExploreCallback() {
  if (runsLeft() < 1 && player::vip() < kVipToPayAtStart) return toast("dialog.ancientCity.text82");
  if (cityId_ == kNoCity) return;
  auto start = [this] {
    if (onEntryPage_) sendEnterAncientCitySceneMsg(1);  // the run may have begun under the question
  };
  if (runsLeft() >= 1) {
    question(this, {.text = "dialog.ancientCity.text46", .z = kBoxZ, .yes = [start](bool) { start(); }});
  } else if (purchasesLeft() == 0) {
    toast("worldfight.label.text378");
  } else {
    charge(
        kPaidStartQuestion, [] { return kPaidStartPrice; },
        {.text = gameText("dialog.ancientCity.text59", kPaidStartPrice, kLastFloor), .z = kBoxZ}, start);
  }
}

void CCAncientCityDialog::addTimesCallBack() {
  if (purchasesLeft() == 0) return toast("worldfight.label.text378");
  spend(this,
        {.kind = kBuyRunQuestion,
         .price = nextRunPrice,
         .pay =
             [this] {
               request(Packet_C2S_AncientCityBuyTimes(), kRunBought, &CCAncientCityDialog::waitBuyAncientCityTimesMsg);
             },
         .box = {[] { return gameText("dialog.ancientCity.text94", nextRunPrice()); }, Question::CentredBlock, kBoxZ},
         .lackText = "dialog.ancientCity.text67",
         .assignsTick = true,
         .tickLast = true});
}

void CCAncientCityDialog::waitBuyAncientCityTimesMsg(float) {
  if (!take(this, {kRunBought})) return;
  GlobelValue::s_enterAncientCity.boughtToday = GlobelValue::s_ancientCityBuyTimes.boughtToday;
  updateLeftTimes();
  YiJianExploreLayer::s_counts = asCount(i64(YiJianExploreLayer::s_counts) + 1);
}

bool CCAncientCityDialog::isPassed() const {
  const PassCityInfo* progress = progressIn(cityId_);
  return progress && progress->floorReached >= kLastFloor;
}

void CCAncientCityDialog::autoExploreCallback() {
  if (player::vip() < kVipForAutomatic) return UiBuilders::showVipLvlRequire(kVipForAutomatic);
  if (cityId_ == kNoCity) return;
  if (!isPassed()) return toast("dialog.ancientCity.text95");
  runsLeft() >= 1 ? openPage("CCAncientCityAutoBattleDialog") : addTimesCallBack();
}

void CCAncientCityDialog::yijianExploreCallback() {
  if (player::vip() < kVipForOneKey && player::cityLevel() < kCityLevelForOneKey)
    return toast("dialog.ancientCity.text139");
  isPassed() ? openPage("YiJianExploreLayer") : toast("dialog.ancientCity.text95");
}

void CCAncientCityDialog::openPage(const char* door) {
  openWindow(door, {.z = kPageZ, .p = jsonOf({{"value", cityId_}}), .opener = this});
}

// The list of cities is fetched anew after it, so no run begins meanwhile.
void CCAncientCityDialog::claimFirstPassReward(int cityId) {
  if (!busy_)
    request(Packet_C2S_GetFirstPassReward::of(cityId), kFirstPassClaimed, &CCAncientCityDialog::waitFirstPassReward);
}

void CCAncientCityDialog::waitFirstPassReward(float) {
  if (!take(this, {kFirstPassClaimed})) return;
  for (XmlRecord reward : cityRecord(GlobelValue::s_getFirstPassReward.cityId).children("Reward")) {
    toastGain(reward.integer("costType"), reward.integer("value"));
  }
  sendAncientCityEnterMsg();
}

void CCAncientCityDialog::closeButtonCallback() {
  if (onEntryPage_ && !OpenRequests::shared().isOut({kFloorEntered})) return removeFromParent();
  if (busy_) return;
  question(this, {.text = "dialog.ancientCity.text65", .z = kBoxZ, .yes = [this](bool) {
                    request(Packet_C2S_AncientCityQuitScene(), kQuit,
                            &CCAncientCityDialog::waitAncientCityQuitSceneMsg);
                    scheduleOnce("quit", kQuitPatience, [this] { removeFromParent(); });
                  }});
}

void CCAncientCityDialog::waitAncientCityQuitSceneMsg(float) {
  if (take(this, {kQuit})) removeFromParent();
}

void CCAncientCityDialog::sendAncientCityEnterMsg() {
  request(Packet_C2S_AncientCityEnter(), kCities, &CCAncientCityDialog::waitAncientCityEnter);
}

void CCAncientCityDialog::waitAncientCityEnter(float) {
  if (!take(this, {kCities})) return;
  removeFromParent();
  openWindow("CCAncientCityDialog", {.p = jsonOf({{"value", cityId_}})});
}

TapCallback CCAncientCityDialog::whenIdle(Action action) {
  return {this, [this, action] {
            if (!busy_) (this->*action)();
          }};
}

// For what takes more than one answer. Like any other wait it gives up, so that the run can at least be quit.
void CCAncientCityDialog::hold() {
  busy_ = true;
  scheduleOnce(kHoldTimer, OpenRequest::kLongestSilence, [this] { busy_ = false; });
}

void CCAncientCityDialog::release() {
  busy_ = false;
  unschedule(kHoldTimer);
}

void CCAncientCityDialog::request(const Packet& packet, u32 answer, TimerId poll) {
  release();
  ask(this, packet, {answer}, std::move(poll), {.busy = &busy_});
}

bool CCAncientCityDialog::checkGold(i64 price) const { return player::gold() >= price; }

void CCAncientCityDialog::charge(CostQuestion kind, std::function<i64()> price, Question box,
                                 std::function<void()> pay) {
  if (!checkGold(price())) return toast("dialog.ancientCity.text67");
  spend(this, {.kind = kind,
               .price = std::move(price),
               .pay = std::move(pay),
               .box = std::move(box),
               .lackText = "dialog.ancientCity.text67",
               .assignsTick = true});
}

void CCAncientCityDialog::leaveSence() {
  stage_->removeAllChildren();
  runsLabel_ = nullptr;
}

static const Door kDoor = door(
    "CCAncientCityDialog",
    [](const Open& open) -> Node* { return make<CCAncientCityDialog>(jsonInt(open.p, "value")); }, R"({"value": 0})");

}  // namespace campaign::ancient
