#include "minigames/red_envelopes/envelopes.h"
#include "protocol/red_envelopes.h"
#include "protocol/requests/mini_games.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace minigames {

namespace {

constexpr Colour kSnow{249, 249, 251};
constexpr Size kKeepsOpen{300, 250};
constexpr char kGiveUp[] = "give up";

// Grabs an envelope of one wave and shows what is in it. A tap beside it puts it away.
class RedEnvelopeLayer : public ModalLayer {
 public:
  explicit RedEnvelopeLayer(int wave) {
    askThen(this, Protocol::Packet_C2S_RedPacketsGrab::of(wave), [this] { fetchPictures(); },
            {.every = 0.1f, .layer = true});
    scheduleOnce(kGiveUp, OpenRequest::kLongestSilence, [this] {
      askWhatIsTaken();  // he may have got one all the same
      removeFromParent();
    });
  }

  void onTouchEnded(const Touch& touch) override {
    if (!envelope_ || !Rect(envelope_->boundingBox().origin(), kKeepsOpen).contains(fromWorld(touch.location)))
      removeFromParent();
  }

 private:
  static void askWhatIsTaken() { Protocol::Packet_C2S_RedPacketsInfo().send(); }

  void fetchPictures() {
    unschedule(kGiveUp);
    askWhatIsTaken();
    withFiles(this, {{"UI/a/a765.png", "UI/a/a766.png", "UI/a/a764.png", "Image/Anim/QT155*"}},
              &RedEnvelopeLayer::enterHaveRedEnvelope);
  }

  void enterHaveRedEnvelope(bool ok, int) {
    if (loaded(this, ok)) setUI();
  }

  void setUI() {
    envelope_ = picture(this, "UI/a/a765.png", {400, 290});
    const Vec middle = envelope_->contentSize().centre();
    sheets_.load("Image/Anim/QT155.plist");
    playOnce(envelope_, {"QT155_%02d.png", 11, 0.9f}, middle - Vec{10, 90});

    const auto& grab = GlobelValue::s_redPacketsGrab;
    const auto reward = CCDataTools::getRewardIconPathAndNameAndCount(grab.rewardType, grab.rewardValue);
    label(envelope_, reward[1] + gameText("redEnvelopeList:text11"), middle + Vec{0, 40}, 16, kSnow);
    label(envelope_, i32(grab.rewardValue) < 1 ? gameText("redEnvelopeList:text13") : reward[2] + reward[1],
          {middle.x, 83}, 16, kEnvelopeInk);

    Menu* unseen = addMenuTo<MyMenu>(envelope_);
    unseen->add(make<LabelItem>(labelOf("redEnvelopelayer.lookmore", 18, kSnow),
                                TapCallback{this, &RedEnvelopeLayer::lookMore}),
                {middle.x, 30});
    unseen->setVisible(false);
    closeRedEnvelope(this);
  }

  void lookMore() {
    openWindow("CCRedEnvelopeListDialog"_door);
    removeFromParent();
  }

  Sheets sheets_;
  Sprite* envelope_ = nullptr;
};

const Door kDoor = door(
    "RedEnvelopeLayer", [](const Open& o) -> Node* { return make<RedEnvelopeLayer>(jsonInt(o.p, "id")); },
    R"({"id": 0})");

}  // namespace

}  // namespace minigames
