#include "config/fixed_rules.h"
#include "minigames/digit_pictures.h"
#include "minigames/red_envelopes/envelopes.h"
#include "protocol/red_envelopes.h"
#include "protocol/requests/mini_games.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace minigames {

namespace {

enum Tag { kClose = 110, kRefresh, kRules, kRecords, kGrab };
constexpr int kRulesZ = 51, kGrabZ = 55;
constexpr char kNoTime[] = "--:--:--";

// Hours, minutes and seconds in large digits.
class CountDownLayer : public Node {
 public:
  CountDownLayer() {
    const float step = spriteOf(getImageByNum(0))->width();
    for (int place = 0; place < 8; ++place) {
      Sprite* sign = picture(this, "d871_12.png", {step * place, 0});
      if (place % 3 != 2) digits_.push_back(sign);
    }
    updateCountDown(0);
  }

  void updateCountDown(i64 seconds) {
    auto digit = digits_.begin();
    for (int unit : clockUnits(seconds, 99)) {
      (*digit++)->setFrameNamed(getImageByNum(unit / 10));
      (*digit++)->setFrameNamed(getImageByNum(unit % 10));
    }
  }

 private:
  std::vector<Sprite*> digits_;
};

// Where the rain of red envelopes stands: the time to the next wave, the button to grab, or what the player has got.
class RedEnvelope : public CCDialogUiExt<RedEnvelope> {
 public:
  void OnInit() override {
    const Vec corner = addEnvelopeGround(this, "UI/a/a761.png")->contentSize().corner();
    label(this, "redEnvelope.nextTime", {400, 404}, 18, kEnvelopeTitle);
    time_ = label(this, std::string(kNoTime), {530, 404}, 18, kEnvelopeTime);
    addPages();

    Menu* menu = addMenuTo<MyMenu>(this, 1);
    auto addButton = [&](Looks looks, Text caption, Vec at, Tag tag) {
      return button(menu, {looks, caption, at, tag, 16, kEnvelopeInk}, getHandler());
    };
    addButton("c52", {}, corner, kClose);
    refresh_ = addButton("c281", "redEnvelope.fresh", {400, 120}, kRefresh);
    addButton("c69", "redEnvelope.lookmore", {400, 50}, kRecords);
    addButton("c47", "redEnvelope.help", {666.67, 50}, kRules);
    grab_ = addButton("c328", {}, kScreenCentre, kGrab);
    picture(grab_, "c328_4.png", grab_->contentSize().centre(), kCentre, 1);

    setStateByState(kEnvelopeNoSchedule);
    askThen(this, Protocol::Packet_C2S_RedPacketsInfo(), [this] { begin(); }, {.every = 0.2f, .layer = true});
  }

  void OnClick(int tag) override {
    switch (tag) {
      case kClose: return removeFromParent();
      case kRefresh:
        return ask(this, Protocol::Packet_C2S_RedPacketsInfo(), &RedEnvelope::updateRefreshState, {.layer = true});
      case kRules: openWindow("RedEnvelopeIntroduce"_door, {.z = kRulesZ}); break;
      case kRecords: openWindow("CCRedEnvelopeListDialog"_door); break;
      case kGrab: openWindow("RedEnvelopeLayer"_door, {.z = kGrabZ, .p = jsonOf({{"id", wave_}})}); break;
    }
  }

 private:
  void addPages() {
    for (Node*& page : pages_) page = add(make<Node>(), {});
    picture(pages_[kEnvelopeWaiting], "UI/a/a762.png", {400, 200});
    announcement_ = label(pages_[kEnvelopeWaiting], {}, {400, 200}, 18, {251, 147, 0});
    countDown_ = pages_[kEnvelopeWaiting]->add(make<CountDownLayer>(), {228.57, 290});
    picture(pages_[kEnvelopeOpen], "UI/a/a763.png", kScreenCentre);
    picture(pages_[kEnvelopeGrabbed], "UI/a/a762.png", kScreenCentre);
    label(pages_[kEnvelopeGrabbed], "redEnvelope.message2", {380, 240}, 18, kEnvelopeInk);
    share_ = label(pages_[kEnvelopeGrabbed], {}, {410, 240}, 18, kEnvelopeAmount, kLeft);
    picture(pages_[kEnvelopeAllOver], "UI/a/a762.png", kScreenCentre);
    label(pages_[kEnvelopeAllOver], "redEnvelope.overtext1", kScreenCentre, 18, kEnvelopeInk);
    label(pages_[kEnvelopeAllOver], "redEnvelope.overtext2", {400, 190}, 18, kEnvelopeInk);
  }

  void begin() {
    updateState(0);
    schedule(&RedEnvelope::updateState, 1);
    closeRedEnvelope(this);
  }

  void updateState(float) {
    wave_ = 0;
    setStateByState(CCDataTools::getRedEnvelopeState(wave_));
  }

  void updateRefreshState(float) {
    int wave = 0;
    const bool hadBegun = grab_->visible();
    if (take(this, {kEnvelopesTaken}) && hadBegun && CCDataTools::getRedEnvelopeState(wave) != kEnvelopeOpen)
      toast("redEnvelopeList:text12");
  }

  void setStateByState(RedEnvelopeState state) {
    for (Node* page : pages_) page->setVisible(page == pages_[state]);
    grab_->setVisible(state == kEnvelopeOpen);
    const Wave wave = waveAt(wave_).value_or(Wave{});
    const std::optional<Wave> next = waveAt(wave_ + 1);
    switch (state) {
      case kEnvelopeNoSchedule: break;
      case kEnvelopeWaiting:
        countDown_->updateCountDown(wave.startsIn);
        time_->setText(clockText(wave.startsIn));
        announcement_->setText(gameText("redEnvelope.message1", wave.amountOf(wave.amount), wave.envelopes));
        break;
      case kEnvelopeOpen: time_->setText(next ? clockText(std::max(next->startsIn, 0)) : kNoTime); break;
      case kEnvelopeGrabbed:
        time_->setText(next && next->startsIn >= 0 ? clockText(next->startsIn) : kNoTime);
        share_->setText(wave.amountOf(CCDataTools::getRedEnvelopeRewardInfoByIndex(wave_)));
        break;
      case kEnvelopeAllOver:
        time_->setText(kNoTime);
        refresh_->setEnabled(false);
        break;
    }
  }

  std::array<Node*, kEnvelopeAllOver + 1> pages_{};  // by state
  Label *time_{}, *announcement_{}, *share_{};
  CountDownLayer* countDown_{};
  MenuItem *grab_{}, *refresh_{};
  int wave_ = -1;
};

const Door kDoor = door<RedEnvelope>("RedEnvelope");

}  // namespace

}  // namespace minigames
