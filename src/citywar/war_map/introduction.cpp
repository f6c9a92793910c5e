#include "citywar/war_map/war_map.h"
#include "citywar/war_map/war_prices.h"

namespace citywar {

namespace {

// The rules of the war, the time that is left, and the way to leave one's side.
class WarFightIntro : public ModalLayer {
 public:
  explicit WarFightIntro(Callback<> closeOpener)
      : ModalLayer({.back = "UI/a/a200.png",
                    .title = "worldfight.label.text16",
                    .titleAt = Vec{400, 418},
                    .titleSize = 15,
                    .closeAt = {700, 420}}),
        m_closeOpener(std::move(closeOpener)) {
    addRules();
    addClock();
    askThen(this, Packet_C2S_WorldCityCountDown(), [this] {
      updateTime(0);
      schedule(&WarFightIntro::updateTime, 1);
    });
  }

 private:
  void addRules() {
    std::vector<Label*> texts;
    float height = 65;
    for (const char* key : {"worldfight.explain.intro1", "worldfight.explain.intro2"}) {
      texts.push_back(labelOf(key, 18, colourOf(TextTools::getGameStringColor(key)), {580, 0, Align::Left}));
      height += texts.back()->height();
    }
    height = std::max(height, 290.f);
    Node* content =
        ScrollViewControl::scrollLayerCreate(this, {580, 290}, {580, height}, {113, 60}, ScrollView::kVertical);
    for (Label* text : texts) {
      content->add(text, {5, height})->setAnchor(kTopLeft);
      height -= text->height();
    }
    button(content->add(make<InScrollView<MyMenuNotPass>>(), {}),
           {.looks = "c48", .text = "worldfight.label.text301", .at = {285, 30}, .colour = kCream},
           {this, &WarFightIntro::menuItemCallback});
  }

  // Words and numbers in turn.
  void addClock() {
    std::string rest = gameText("worldfight.label.text17");
    for (const char* marker : {"{0}", "{1}", "{2}"}) {
      const size_t at = rest.find(marker);
      m_pieces.push_back(label(this, rest.substr(0, at), {}, 24, kGold, kBottomLeft));
      m_pieces.push_back(digits(this, "", kYellowDigits, 1, {}, {0, 0.2}));
      rest = at == rest.npos ? "" : rest.substr(at + 3);
    }
    m_pieces.push_back(label(this, rest, {}, 24, kGold, kBottomLeft));
    layOutClock();
  }

  void updateTime(float) {
    const i64 left = GlobelValue::s_worldCityCountDown.left();
    for (size_t place = 1; i64 number : {left / 3600, left % 3600 / 60, left % 60}) {
      m_pieces[place]->setText(strf("%02d", int(number)));
      place += 2;
    }
    layOutClock();
  }

  void layOutClock() {
    for (float x = 108; Node * piece : m_pieces) {
      piece->setPosition({x, 360});
      x += piece->width();
    }
  }

  void menuItemCallback() {
    if (!ownArmies().empty() || !ownReserves().empty()) return tell("worldfight.label.text334");
    if (!findIf(GlobelValue::s_worldCityList.cities,
                [](const auto& city) { return city.master != 0 && city.master != ownSide(); }))
      return toast("worldfight.label.text336", kToastYellow);
    const auto offer = [] {
      return gameText("worldfight.label.text302", sideName(ownSide()), betrayalPrice(standing().betrayals));
    };
    if (sideRecord(ownSide())) confirm(this, offer, [this] { leaveSide(); });
  }

  void leaveSide() {
    if (player::gold() < betrayalPrice(standing().betrayals)) return tell("dialog.workshop.error1");
    if (runningSceneIs("WarFightResScene")) goBack();
    m_closeOpener();
    removeFromParent();
    if (auto* map = WarFightMapLayer::sharedFightMapLayer()) map->leaveSide();
  }

  Callback<> m_closeOpener;
  std::vector<TextNode*> m_pieces;
};

const Door kDoor = door("WarFightIntro", [](const Open& open) -> Node* { return make<WarFightIntro>(whenDone(open)); });

}  // namespace

}  // namespace citywar
