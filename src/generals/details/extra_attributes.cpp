#include "engine/notifications.h"
#include "protocol/requests/generals.h"
#include "protocol/window_answers.h"
#include "ui/kit/asking_for.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace generals {

namespace {

using Compositions = Protocol::Packet_S2C_GeneralAttrCompositions;

const std::string kAnswer = std::to_string(Protocol::Packet_S2C_GeneralAttrCompositions::kId);
constexpr const char *kBack = "UI/a/a1382.png", *kHeader = "UI/a/a1383.png", *kStripe = "UI/a/a1384.png";
constexpr Size kView{320, 340}, kContent{320, 765};
constexpr float kGroupHeight = 255, kLineHeight = 27;
constexpr Colour kInk{255, 255, 176};

}  // namespace

// Where a general's extra attributes come from: three sources of eight values each.
class CGeneralExtraAttrLayer : public ModalLayer {
 public:
  static CGeneralExtraAttrLayer* node(int generalId) {
    auto* layer = make<CGeneralExtraAttrLayer>();
    layer->init(generalId);
    return layer;
  }

  void init(int generalId) {
    generalId_ = generalId;
    withFiles(this, {{kBack, kHeader, kStripe}}, &CGeneralExtraAttrLayer::ResCheck);
  }

  void ResCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void registMsgHandle() { notifications::observe(kAnswer, {this, &CGeneralExtraAttrLayer::recMsg_4163}); }
  void unRegistMsgHandle() { notifications::stopObserving(kAnswer, this); }

  void initUI() {
    addFrame({.back = kBack, .close = nullptr});
    const Size back = background->contentSize();
    button(menu, {.looks = "c272", .at = kScreenCentre + back.centre(), .z = 111},
           {this, &CGeneralExtraAttrLayer::ItemCloseCallBack});
    label(background, "general.extra.attr.title", {back.width / 2, back.height - 10}, 18, kPaleYellow);
    content_ = ScrollViewControl::scrollLayerCreate(background, kView, kContent, {13, 10}, ScrollView::kVertical);
    // An earlier answer may still be on its way, about another general.
    askFor<Compositions>(this, Protocol::Packet_C2S_GeneralExtraAttrCompositions::of(generalId_),
                         [this](const Compositions& answer) {
                           registMsgHandle();
                           refreshUI(answer);
                         });
  }

  void recMsg_4163(Object* message) {
    if (auto* buffer = dynamic_cast<Dedude::Buffer*>(message)) refreshUI(Protocol::read<Compositions>(*buffer));
  }

  void refreshUI(const Compositions& answer) {
    content_->removeAllChildren();
    content_->setY(kView.height - kContent.height);
    for (int group = 0; group < int(answer.groups.size()); ++group) {
      Node* item = createItem(answer, group);
      content_->add(item, {item->width() / 2, kContent.height - kGroupHeight * group - 20});
    }
  }

  static Node* createItem(const Compositions& answer, int group) {
    const auto& values = answer.groups[group];
    Sprite* header = spriteOf(kHeader);
    const double sum = std::accumulate(values.begin(), values.end(), 0.0);
    const i64 total = std::isnan(sum) ? 0 : std::clamp(sum, -1e18, 1e18);
    label(header, gameText(strf("general.extra.attr.basic%d", group)), {65, 13}, 18, {255, 255, 0});
    label(header, gameText("general.extra.attr.count", total), {220, 13}, 18, kInk);
    for (int line = 0; line < int(values.size()); ++line) {
      const float y = -22 - kLineHeight * line;
      if (line % 2 == 0) picture(header, kStripe, {0, y}, kLeft);
      label(header, gameText(strf("general.extra.attr.text%d", line)), {65, y}, 18, kInk);
      label(header, TextTools::anyToString(values[line]), {220, y}, 18, kInk);
    }
    return header;
  }

  void ItemCloseCallBack() {
    unRegistMsgHandle();
    removeFromParent();
  }

 private:
  int generalId_ = 0;
  Node* content_ = nullptr;
};

static const Door kDoor = door(
    "CGeneralExtraAttrLayer",
    [](const Open& o) -> Node* { return CGeneralExtraAttrLayer::node(jsonInt(o.p, "generalId")); },
    R"({"generalId": 1})");

}  // namespace generals
