#include "minigames/digit_pictures.h"
#include "minigames/shake/shake_count.h"
#include "net/my_thread.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/follow.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

namespace minigames {

namespace {

using namespace Protocol;
using G = GlobelValue;

constexpr u32 kShaken = Packet_S2C_ActivityShake::kId, kRefused = Packet_S2C_ShakeFailed::kId;
constexpr int kCostQuestion = 44, kQuestionZ = 99999, kCountZ = 68, kEffectZ = 10;
constexpr Colour kInk{255, 247, 28};
constexpr Vec kMenuAt{400, 360};

constexpr Piece kCaptions[] = {
    label("rider.label.riderTitle", {375, 400}, 18, kInk),
    label("rider.label.countdownTimes", {230, 340}, 18, kInk),
    label("rider.label.hour", {400, 340}, 18, kInk),
    label("rider.label.minute", {515, 340}, 18, kInk),
    label("rider.label.second", {625, 340}, 18, kInk),
    label("rider.label.notice", {100, 68}, 18, kInk),
    label("rider.label.notice1", {395, 43}, 15, kInk).boxed(580, 20, Align::Left),
};

struct ShownPrize {
  std::string name, icon;
  i64 count = 1;
};

// Without a name for a thing that the tables lack.
ShownPrize lookUp(ShakeResult::Prize prize) {
  auto thing = [](const std::vector<std::string>& found, const char* folder) {
    return found.size() == 2 ? ShownPrize{found[0], folder + found[1]} : ShownPrize{};
  };
  const std::string resource = CCDataTools::getRewardInfoName(prize.type);
  switch (prize.type) {
    case 6: return thing(CCDataTools::getItemsNameAndImg(prize.value), "Image/");
    case 24:
    case 25: return thing(CCDataTools::getMaterialNameAndImg(prize.value), "Image/");
    case 29:
    case 30:
    case 31: return thing(CCDataTools::getSealNameAndImg(prize.type, prize.value), "");
    case 32: return thing(CCDataTools::getFamousNameAndImg(prize.value), "Image/");
    case 50: {
      const auto stone = CCDataTools::getRewardIconPathAndNameAndCount(prize.type, prize.value);
      return {stone[1], stone[0]};
    }
    case 33: return {resource, "Image/Item/JX.jpg", prize.value};
    case 36: return {resource, "Image/ResType/199.jpg", prize.value};
    default: return {resource, CCDataTools::getRewardInfo(prize.type).text("icon1"), prize.value};
  }
}

void addBoxCaption(Node* box, const Text& text) { textBlock(box, text, {55, 20}, 18, kInk, {110, 20}); }

// Returns the line that tells of the prize, if any.
std::string AppendRewardIcon(ShakeResult::Prize prize, Node* box, int multiple) {
  box->removeAllChildren();
  const auto [name, icon, count] = lookUp(prize);
  if (name.empty()) return {};
  if (!icon.empty()) {
    Sprite* sprite = box->add(resources().spriteWithFile(icon), {57, 83});
    sprite->width() > 0 ? sprite->stretchTo({96, 96}) : sprite->setContentSize({96, 96});
  }
  if (count == 0) return {};
  addBoxCaption(box, name + "*" + std::to_string(count));
  return gameText("rider.label.rewardInfo", name + "*" + std::to_string(count * multiple));
}

void AppendRewardIcon(int multiple, Node* box) {
  constexpr Size kSignSize{32, 40};
  box->removeAllChildren();
  picture(box, "d781_11.png", {34, 81})->stretchTo(kSignSize);
  float x = 60;
  for (char digit : std::to_string(multiple)) {
    picture(box, strf("d781_%d.png", digit == '0' ? 10 : digit - '0'), {std::exchange(x, x + 23), 81})
        ->stretchTo(kSignSize);
  }
  addBoxCaption(box, "rider.label.multiple");
}

// The machine whose lever shakes out two prizes and how often they count.
class CRiderLayer : public ModalLayer {
 public:
  CRiderLayer() : ModalLayer({.back = "UI/a/a538.png", .close = nullptr}) {
    sheets_.load("Image/Anim/PlayJar1.plist");
    sheets_.load("Image/Anim/riderAnimalNew.plist");
    addButtons();
    boxes_ = {picture(background, "UI/a/a539.png", {280, 240}), picture(background, "UI/a/a539.png", {400, 240}),
              picture(background, "UI/a/a539_1.png", {520, 240})};
    boxes_[2]->setScaleY(138 / std::max(boxes_[2]->height(), 1.f));
    fillBoxes(G::activityShakeInfo.shown);
    addPieces(background, kCaptions);
    textBlock(background, gameText("rider.label.notice2", G::activityShakeInfo.freeShakes), {395, 20}, 15, kInk,
              {580, 20, Align::Left});
    follow(label(background, {}, {400, 95}, 18, kInk), getLeftTimes);  // the city may shake, too
    schedule(&CRiderLayer::updateTime, 1);
    schedule(&CRiderLayer::updateActivityState, 1);
    if (G::s_isAutoRider) autoJoystickButtonCallBack_1(G::s_autoRiderTimes);
  }

  void onEnter() override {
    ModalLayer::onEnter();
    G::s_isInRiderDialog = true;
  }

  // The HUD carries an automatic run on, unless the player has lost the window with the link.
  void onLeave() override {
    G::s_isInRiderDialog = false;
    if (!MyThread::isSocketOk) G::s_autoRiderTimes = 0;
    G::s_isAutoRider = G::s_autoRiderTimes > 0;
    if (!parent() || parent()->onStage()) tellPrizes();  // he closes it while the lever moves
    ModalLayer::onLeave();
  }

 private:
  void addButtons() {
    Menu* buttons = background->add(make<MyMenuNotPass>(), kMenuAt, 1);
    const TapCallback shake{this, &CRiderLayer::joystickButtonCallBack};
    button(buttons, {.looks = "c52", .at = {290, 50}}, {this, &ModalLayer::menuCloseCallback});
    button(buttons, {.looks = "c47", .text = "rider.label.riderOnce", .at = {-70, -225}, .colour = kInk}, shake);
    autoCaption_ =
        captionOf(button(buttons, {.looks = "c47", .text = "rider.label.riderAll", .at = {90, -225}, .colour = kInk},
                         {this, &CRiderLayer::autoJoystickButtonCallBack}));
    joystick_ = button(buttons, {.looks = "zbtx_2_01.png", .at = {350, -130}}, shake);
  }

  static std::string getLeftTimes() {
    return gameText("rider.label.leftTimes", strf("%d/%d", int(freeShakesLeft()), G::activityShakeInfo.freeShakes));
  }

  std::vector<std::string> fillBoxes(const ShakeResult& result) {
    AppendRewardIcon(result.multiple, boxes_[2]);
    return {AppendRewardIcon(result.prizes[0], boxes_[0], result.multiple),
            AppendRewardIcon(result.prizes[1], boxes_[1], result.multiple)};
  }

  void updateTime(float) {
    constexpr struct {
      int digits;
      float lastX;
    } kPlaces[] = {{3, 360}, {2, 475}, {2, 585}};
    const auto units = clockUnits(G::activityShakeInfo.timeLeft.left(), 999);
    for (size_t unit = 0; unit < units.size(); ++unit) {
      if (units[unit] == 0 && !digits_[unit]) continue;
      if (!digits_[unit]) digits_[unit] = background->add(make<Node>(), {kPlaces[unit].lastX, 340}, 1);
      digits_[unit]->removeAllChildren();
      for (int place = 0, rest = units[unit]; place < kPlaces[unit].digits; ++place, rest /= 10) {
        picture(digits_[unit], getImageByNum(rest % 10), {-35 * place, 0});
      }
    }
  }

  void updateActivityState(float) {
    if (!G::s_RiderState) removeFromParent();
  }

  bool ready() const { return !shaking_ && joystick_->visible(); }

  void joystickButtonCallBack() {
    if (!ready()) return;
    if (freeShakesLeft() > 0) return joystickSendCmd();
    spend(this, {.kind = kCostQuestion,
                 .price = [] { return getNeedGoldByTimes(1); },
                 .pay = [this] { joystickSendCmd(); },
                 .box = {.z = kQuestionZ, .caption = "wifeandson.nonoitce222"},
                 .fill = [](CCOKDialog& box) { box.costNotice1("rider.label.costGold", getNeedGoldByTimes(1), 1); },
                 .lackText = "rider.label.goldNotEnough"});
  }

  void joystickSendCmd() {
    ask(this, Packet_C2S_ACTIVITY_SHAKE(), {kShaken, kRefused}, &CRiderLayer::waitAutoJoystickCmd, {.busy = &shaking_});
  }

  void waitAutoJoystickCmd(float) {
    const u32 answer = take(this, {kShaken, kRefused}, {.any = true});
    if (answer == kRefused) {
      toast("rider.label.goldNotEnough", kToastGreen);
      autoJoystickButtonCallBack_1(0);
    }
    if (answer != kShaken) return;
    runJoystickAnimation();
  }

  void runJoystickAnimation() {
    joystick_->setVisible(false);
    rewardMessages_ = fillBoxes(G::activeShakeReward.won);
    Node* effects = background->add(make<Node>(), {}, kEffectZ);
    const Callback<Node*> stays{this, [] {}};
    playOnce(effects, {"zbtx_2_%02d.png", 8, 1.6f}, {750, 230}, 0, stays);
    playOnce(effects, {"QT044_%02d.png", 16, 3.2f}, {276, 255}, 0, stays);
    playOnce(effects, {"QT063_%02d.png", 16, 3.2f}, {395, 255}, 0, stays);
    playOnce(effects, {"QT045_%02d.png", 16, 3.2f}, {517, 255}, 0, {this, &CRiderLayer::runJoystickAnimationCallback});
  }

  void runJoystickAnimationCallback(Node* effect) {
    effect->parent()->removeFromParent();
    joystick_->setVisible(true);
    tellPrizes();
    if (G::s_isAutoRider) autoJoystickButtonCallBack_1(G::s_autoRiderTimes);
  }

  void tellPrizes() {
    for (const std::string& line : std::exchange(rewardMessages_, {})) {
      if (!line.empty()) toast(line, kToastGreen);
    }
  }

  void autoJoystickButtonCallBack() {
    if (G::s_isAutoRider) return autoJoystickButtonCallBack_1(0);
    if (ready())
      showOnScene(make<CRiderBuyTimes>(this, Callback<int>{this, &CRiderLayer::autoJoystickButtonCallBack_1}), kCountZ);
  }

  // Each shake counts as it is ordered, since an answer may be lost after the server has taken the gold.
  void autoJoystickButtonCallBack_1(int shakesLeft) {
    G::s_autoRiderTimes = std::max(shakesLeft - 1, 0);
    G::s_isAutoRider = shakesLeft > 0;
    autoCaption_->setText(gameText(G::s_isAutoRider ? "rider.label.stopRiderAll" : "rider.label.riderAll"));
    if (G::s_isAutoRider) joystickSendCmd();
  }

  Sheets sheets_;
  std::array<Node*, 3> boxes_{}, digits_{};
  Label* autoCaption_{};
  MenuItem* joystick_{};
  std::vector<std::string> rewardMessages_;
  bool shaking_ = false;  // a run shakes by itself
};

const Door kDoor = door<CRiderLayer>("CRiderLayer");

}  // namespace

}  // namespace minigames
