#include "family/talk/effect_panels.h"
#include "ui/kit/kit.h"

namespace family {

namespace {

// Another player's woman, as a link in the chat shows her.
class LinkedBeautyCard : public Layer {
 public:
  void menuCloseCallback() { removeFromParent(); }

 protected:
  explicit LinkedBeautyCard(const Beauty& beauty) : panel(picture(this, "UI/a/a475.png", {520, 250}, kCentre, 3)) {
    const Vec middle = panel->contentSize().centre();
    panel->add(sizedPicture("UI/a/SJ007.png", {618 * 0.85, 410 * 0.8}), middle - Vec{0, 10}, 1);
    button(addMenuTo(panel, 10), {.looks = "c52", .at = panel->contentSize().corner()},
           {this, &LinkedBeautyCard::menuCloseCallback});
    addNamePlate(panel, beauty, {55, 250});
    if (!beauty) return;
    panel->add(sizedPicture("Image/BigBeatyBody/" + beauty.iconName() + ".png", {232, 300}), middle + Vec{-50, 20}, 2);
  }

  Sprite* panel;
};

// His wife.
class WifeInfoLayer : public LinkedBeautyCard {
 public:
  WifeInfoLayer(const Beauty& wife, int level) : LinkedBeautyCard(wife) {
    if (wife) panel->add(wifeEffectPanel(wife, level), {430, 200}, 3);
  }
};

// One of his intimates.
class FriendInfoLayer : public LinkedBeautyCard {
 public:
  FriendInfoLayer(const Beauty& beauty, int level, int happiness) : LinkedBeautyCard(beauty) {
    if (!beauty) return;
    constexpr Colour kByQuality[] = {{255, 68, 221}, kGold};
    const bool coloured = beauty.record.integer("type") == 1 && size_t(beauty.quality()) < std::size(kByQuality);
    const Colour values = coloured ? kByQuality[beauty.quality()] : kWhite;
    panel->add(beautyEffectPanel(beauty, level, happiness, values, false), {430, 230}, 3);
    panel->add(happinessIcon(beauty, happiness, happiness < 1 ? 128 : 255), {430, 105}, 100);
  }
};

int levelIn(const Open& open, const char* key) { return std::clamp(jsonInt(open.p, key), 0, kTopIntimacy); }

const Door kWife = door(
    "WifeInfoLayer",
    [](const Open& open) -> Node* {
      const Beauty wife(jsonInt(open.p, "id"));
      return wife || wife.id == 0 ? make<WifeInfoLayer>(wife, levelIn(open, "level")) : nullptr;
    },
    R"({"id": 6, "level": 43})");

const Door kFriend = door(
    "FriendInfoLayer",
    [](const Open& open) -> Node* {
      const Beauty beauty(jsonInt(open.p, "id"));
      if (!beauty && beauty.id != 0) return nullptr;
      return make<FriendInfoLayer>(beauty, levelIn(open, "level"), levelIn(open, "happy"));
    },
    R"({"id": 1, "level": 40, "happy": 2})");

}  // namespace

}  // namespace family
