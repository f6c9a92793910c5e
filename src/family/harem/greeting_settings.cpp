#include "config/xml_config.h"
#include "family/talk/beauty.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace family {

// Which famous beauty greets the player.
class BeautyWelcomeSetLayer : public ModalLayer {
 public:
  BeautyWelcomeSetLayer() { withFiles(this, {{"UI/a/a331.png", "UI/a/a1244.png"}}, &BeautyWelcomeSetLayer::resCheck); }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a331.png",
              .title = "wifeandson.redfamous.welcome.set",
              .titleSize = 18,
              .close = "c272",
              .closeInset = 10});
    Sprite* tip = picture(background, "UI/a/a1244.png", {background->width() / 2, background->height() - 55});
    label(tip, "wifeandson.redfamous.welcome.tip", {40, tip->height() / 2}, 18, {254, 255, 3}, kLeft);
    addChoices();
  }

  void menuCloseCallback(Object* sender) override {
    if (chosen_ != GlobelValue::s_bosomFriendSendWelcome.greeterId) {
      Protocol::Packet_C2S_BosomFriendSetWelcome::of(chosen_).send();
      GlobelValue::s_bosomFriendSendWelcome.greeterId = chosen_;  // which the server tells again only at the next login
    }
    ModalLayer::menuCloseCallback(sender);
  }

 private:
  static constexpr Size kView{400, 150};

  void addChoices() {
    const std::vector<int> famous = config::table(XML_NAME::Women)
                                        .children("Woman")
                                        .where("type", 1)
                                        .where("iconType", kFamousQuality)
                                        .integers("ident");
    const float height = std::max(40.f * (famous.size() / 2 + 1), kView.height);
    Menu* choices = listMenu(
        ScrollViewControl::scrollLayerCreate(this, kView, {kView.width, height}, {200, 165}, ScrollView::kVertical));
    for (int id : famous) {
      const Beauty beauty(id);
      const int place = boxes_.size();
      auto* box = choices->add(make<TickBox>(u32(id) == chosen_, TapCallback{this, [this, id] { choose(id); }}),
                               {place % 2 ? 250 : 50, height - 40 * (place / 2) - 20}, 0, id);
      box->setEnabled(beauty.isWife() || beauty.isIntimate());
      label(box, beauty.name(), box->contentSize().centre() + Vec{80, 0}, 18,
            box->enabled() ? kPaleYellow : Colour{122, 122, 122});
      boxes_.push_back(box);
    }
  }

  void choose(int id) {
    chosen_ = id;
    for (TickBox* box : boxes_) box->setTicked(box->tag() == id);
  }

  u32 chosen_ = GlobelValue::s_bosomFriendSendWelcome.greeterId;
  std::vector<TickBox*> boxes_;
};

static const Door kDoor = door<BeautyWelcomeSetLayer>("BeautyWelcomeSetLayer");

}  // namespace family
