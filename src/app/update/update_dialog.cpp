/*
 * Shows the notes of an offered package in a modal window and lets the player fetch it or skip it.
 * The notes and the buttons read the offer from DeviceStore::gameUpdateInfo, and the notes are
 * built in the constructor, so the offer must be filled in before the window opens. A button
 * either acts at once or puts a question through ask(), which records in asked_ what was asked, so
 * that onOk() can tell the answers apart.
 */
#include "login/skip_update.h"
#include "platform/java_tools.h"
#include "state/client_records.h"
#include "state/store/device.h"
#include "ui/kit/kit.h"
#include "ui/widgets/scroll_views.h"

namespace {

const UpdateInfo& offer() { return DeviceStore::gameUpdateInfo; }

// The release notes: what is new, then what was mended.
class CCGameUpdateInfoScroll : public CCScrollViewFix {
 public:
  CCGameUpdateInfoScroll() : CCScrollViewFix(kView) {
    addGroup("pretext.updategame.updatecont", offer().update_c, kPaleYellow);
    addGroup("pretext.updategame.fixedbug", offer().correct_c, kCream);
    float height = 0;
    // A line's height is known only once it is built, so one pass adds the heights up and a second
    // one places the lines.
    for (const Node* line : container()->children()) height += line->height();
    // Never less than the view, so that short notes begin at its top edge: three lines of 20 make
    // 60, and they go to 290, 270 and 250. With 400 of text the content is 400 high and scrolls.
    float y = std::max(height, kView.height);
    setContentSize({kView.width, y});
    for (Node* line : container()->children()) {
      line->setPosition({kLeftEdge, y});
      y -= line->height();
    }
    setDirection(kVertical);
    scrollToStart();
  }

 private:
  static constexpr Size kView{800, 290};
  static constexpr float kLeftEdge = 110, kLineWidth = 600;

  void addGroup(const Text& heading, const std::vector<std::string>& lines, Colour colour) {
    if (!lines.empty()) addLine(heading, colour);
    for (const std::string& line : lines) addLine(line, colour);
  }

  void addLine(const Text& text, Colour colour) {
    textBlock(container(), text, {}, 18, colour, {kLineWidth, 0, Align::Left}, kTopLeft);
  }
};

class CCGameUpdateInfoLayer : public Layer {
 public:
  CCGameUpdateInfoLayer() { add(make<CCGameUpdateInfoScroll>(), {0, 100}); }
};

// Offers a newer package, to be fetched now or skipped.
class CCGameUpdateInfoDialog : public ModalLayer, public OnOk, public OnCancel {
 public:
  explicit CCGameUpdateInfoDialog(login::onSkipUpdate* listener) : ModalLayer({.back = "UI/a/a136.png"}), listener_(listener) {
    static constexpr Piece kLayout[] = {
        label("pretext.updategame.title", {400, 440}, 18, kCream),
        picture("UI/a/a161.png", {400, 245}),
        button("c48", "pretext.updategame.updatenow", {250, 50}, calls<&CCGameUpdateInfoDialog::onUpdate>),
        button("c47", "pretext.updategame.skip", {550, 50}, calls<&CCGameUpdateInfoDialog::menuCloseCallback>),
    };
    addPieces(this, kLayout, {.menu = menu});
    addChild(make<CCGameUpdateInfoLayer>(), 1);
  }

  void menuCloseCallback(Object*) override {
    // A forced package keeps the window open, and the listener isn't told of a skip.
    if (offer().is_force) return ask(kSkipRefused, "pretext.updategame.skiperror");
    if (listener_) listener_->onSkip();
    removeFromParent();
  }

  void onOk(bool) override {
    // After a refused skip there is nothing to do, and the player is back at the two buttons.
    if (asked_ == kWifi) JavaTools::gotoWIFISetting();
  }
  void onCancel() override { director().end(); }

 private:
  enum Asked { kSkipRefused = 1, kWifi };

  void onUpdate() {
    // Nothing is fetched after this question: OK opens the settings, and the player has to press
    // the button again.
    if (!JavaTools::isConnectWIFI()) return ask(kWifi, "pretext.updategame.wifistate");
    JavaTools::checkAddTime(offer().addtime);
    removeFromParent();
    go("CCGameUpdate", {.fade = 0});
  }

  void ask(Asked what, const char* key) {
    asked_ = what;
    CCOKDialog* box = question(this, {.text = key, .form = Question::CentredBlock, .z = 52});
    box->onOkReceiver = this;
    box->setOnCancel(this);
  }

  // Null when the opener isn't an onSkipUpdate, and weak because the opener may go first, hence
  // the test before onSkip().
  Weak<login::onSkipUpdate> listener_;
  Asked asked_ = kSkipRefused;
};

const Door kDoor = door("CCGameUpdateInfoDialog", [](const Open& open) -> Node* {
  return make<CCGameUpdateInfoDialog>(dynamic_cast<login::onSkipUpdate*>(open.opener));
});

}  // namespace
