#include "engine/audio.h"
#include "platform/java_tools.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace lord {
namespace {

constexpr Colour kNoteColour{204, 204, 153};
constexpr char kPushPreference[] = "MsgPushSetting";  // 0 is on

constexpr Piece kLayout[] = {
    picture("d670.png", {400, 424}, kCentre, 1),
    label("sysset.voice", {130, 350}, 20, kPaleYellow, kLeft),
    label("sysset.voice.effect", {130, 290}, 20, kPaleYellow, kLeft),
    label("sysset.screenOn", {170, 240}, 20, kPaleYellow, kLeft),
    label("sysset.battle.report", {130, 190}, 20, kPaleYellow, kLeft),
    label("sysset.3G", {130, 135}, 20, kPaleYellow, kLeft),
    label("sysset.notice.text5", {130, 30}, 20, kPaleYellow, kLeft),
    label("sysset.notice.battle", {300, 190}, 16, kNoteColour, kLeft),
    label("sysset.notice.3G", {300, 135}, 16, kNoteColour, kLeft),
    label("sysset.notice.text4", {310, 80}, 16, kNoteColour, kLeft),
    label("sysset.notice.text6", {300, 30}, 16, kNoteColour, kLeft),
};

// A knob that sets a volume, which is heard while it moves.
class VolumeBar : public Node {
 public:
  struct Heights {
    float bar, fill, knob;
  };

  VolumeBar(Heights tops, float& volume, void (*apply)(float)) : volume_(volume), apply_(apply) {
    picture(this, "b03.png", {250, tops.bar}, kTopLeft);
    fill_ = picture(this, "b13.png", {288, tops.fill}, kTopLeft);
    fullFill_ = fill_->contentSize();
    knob_ = picture(this, "c221_1.png", {0, tops.knob}, kTopLeft);
    show();
    claimTouches(0, true);
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!knob_->containsWorldPoint(touch.location)) return false;
    knob_->setFrame(spriteOf("c221_2.png")->frame());
    return true;
  }

  void onTouchMoved(const Touch& touch) override {
    volume_ = std::clamp(volume_ + inDesignPoints(touch.delta()).x / kTravel, 0.f, 1.f);
    apply_(volume_);
    show();
  }

  void onTouchEnded(const Touch&) override { knob_->setFrame(spriteOf("c221_1.png")->frame()); }
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  static constexpr float kLeftEnd = 279, kTravel = 297, kHiddenWhenSilent = 343;

  void show() {
    knob_->setX(kLeftEnd + volume_ * kTravel);
    fill_->showLeftPart({std::max(fullFill_.width - kHiddenWhenSilent + volume_ * kTravel, 0.f), fullFill_.height});
  }

  float& volume_;
  void (*apply_)(float);
  Sprite *fill_, *knob_;
  Size fullFill_;
};

// The volumes and the switches of this device.
class CSysSettingDialog : public ModalLayer {
  using Self = CSysSettingDialog;

 public:
  static inline bool screenBeOn = true;

  CSysSettingDialog() : ModalLayer({.back = "UI/a/a416_2.png"}) {
    addPieces(this, kLayout);
    add(make<VolumeBar>(VolumeBar::Heights{375, 354, 380}, GlobelValue::backSoundVoice, audio::setMusicVolume), {});
    add(make<VolumeBar>(VolumeBar::Heights{313, 294, 320}, GlobelValue::effecSoundVoice, audio::setEffectsVolume), {});
    screenOn_ = addSwitch(240, screenBeOn, {this, &Self::menuScreenOnCallback});
    skipReplays_ = addSwitch(190, !GlobelValue::isSeeReport, {this, &Self::menuBattleCallBack});
    mobileData_ = addSwitch(135, GlobelValue::isAllowedDownload, {});
    push_ = addSwitch(30, JavaTools::jniGetValue(kPushPreference) == 0, {this, &Self::menuMsgPushCallback});
    auto* costs =
        make<LabelItem>(labelOf("sysset.notice.text1", 20, kPaleYellow), TapCallback(this, &Self::menuDefaultSetting));
    menu->add(costs, {130, 80})->setAnchor(kLeft);
  }

  void menuBattleCallBack() { GlobelValue::isSeeReport = !skipReplays_->ticked(); }

  void menuScreenOnCallback() {
    screenBeOn = screenOn_->ticked();
    JavaTools::setInfo("setScreenOn", screenBeOn ? "true" : "false");
  }

  void menuMsgPushCallback() {
    JavaTools::jniSetValue(kPushPreference, push_->ticked() ? 0 : 1);
    JavaTools::callFunctionReturnVoid("Zad_Vorn", "setMsgPush");
  }

  void menuDefaultSetting() {
    removeFromParent();
    openWindow("CCDefaltSettingsDialog");
  }

  void menuCloseCallback(Object*) override {
    removeFromParent();
    openWindow("CCSysDialog");
  }

  void onLeave() override {
    if (mobileData_->ticked() && !GlobelValue::isAllowedDownload) GlobelValue::isShowDownloadComfirm = true;
    GlobelValue::isAllowedDownload = mobileData_->ticked();
    JavaTools::setInfo("setEffectSound", strf("%1.2f", GlobelValue::effecSoundVoice));
    JavaTools::setInfo("setBackSound", strf("%1.2f", GlobelValue::backSoundVoice));
    ModalLayer::onLeave();
  }

 private:
  TickBox* addSwitch(float y, bool on, TapCallback changed) {
    return menu->add(make<TickBox>(on, std::move(changed)), {280, y});
  }

  TickBox *screenOn_, *skipReplays_, *mobileData_, *push_;
};

const Door kDoor = door<CSysSettingDialog>("CSysSettingDialog");

}  // namespace
}  // namespace lord
