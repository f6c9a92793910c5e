#include "config/lookups/world_lookups.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/entries/entries.h"
#include "ui/kit/kit.h"

namespace guide {

namespace {

constexpr int kMapZ = 20, kNameZ = 22, kCountries = 3;

struct Spot {
  Vec map;
  float scale;
  Vec name;
};
constexpr Spot kFirstCity[] = {{{218, 155}, 0.4f, {215, 125}}}, kOneCity[] = {{{218, 160}, 0.4f, {218, 130}}};
constexpr Spot kTwoCities[] = {{{218, 190}, 0.3f, {218, 167}}, {{218, 140}, 0.3f, {218, 117}}};

struct Cap {
  int level;
  const char *panel, *campaignText;
  std::span<const Spot> spots;
  float nameSize;
  int cities[kCountries][2];
  const char* sharedMap = nullptr;  // of a city that belongs to no country
};
// clang-format off
constexpr Cap kCaps[] = {
    {10, "UI/a/a421.png", "battelfailed.dialog.text39", kFirstCity, 16, {{7}, {7}, {7}}, "Image/sjcc04.png"},
    {20, "UI/a/a419.png", "battelfailed.dialog.text40", kOneCity,   16, {{26}, {15}, {1}}},
    {40, "UI/a/a420.png", "battelfailed.dialog.text41", kTwoCities, 14, {{10, 24}, {16, 14}, {3, 2}}},
    {60, "UI/a/a452.png", "battelfailed.dialog.text43", kTwoCities, 16, {{9, 23}, {18, 19}, {5, 4}}},
    {80, "UI/a/a453.png", "battelfailed.dialog.text44", kOneCity,   16, {{25}, {17}, {8}}},
};
// clang-format on
constexpr const char* kCountryMaps[kCountries] = {"Image/sjcc02.png", "Image/sjcc01.png", "Image/sjcc03.png"};

// At a region's highest level: which campaign to pass, and where the city can move then.
class CCCityMoveGuideDialog : public ModalLayer {
 public:
  explicit CCCityMoveGuideDialog(int level) : ModalLayer({.back = "UI/a/a136.png", .closeAt = {740, 449}}) {
    for (const Cap& cap : kCaps) {
      if (cap.level == level) show(cap);
    }
  }

  // Like the close button of every full-screen window, it forgets which general was chosen.
  void menuCloseCallback(Object*) override {
    GeneralsPanelStatics::index_shared = 0;
    GeneralListStatics::offset_clean = true;
    removeFromParent();
  }

 private:
  void show(const Cap& cap) {
    const int country = cap.sharedMap ? 0 : player::country() - 1;
    if (country < 0 || country >= kCountries) return;
    picture(this, cap.panel, kScreenCentre, kCentre, 1);
    for (int i = 0; const Spot& spot : cap.spots) {
      picture(this, cap.sharedMap ? cap.sharedMap : kCountryMaps[country], spot.map, kCentre, kMapZ + i)
          ->setScale(spot.scale);
      label(this, WorldLookups::getWorldName(cap.cities[country][i]), spot.name, cap.nameSize, kPaleYellow, kCentre,
            kNameZ + i);
      ++i;
    }
    addButton(cap.campaignText, {227, 338}, {this, &CCCityMoveGuideDialog::menuEnterFuBenCallBack});
    addButton("battelfailed.dialog.text42", {144, 112}, {this, &CCCityMoveGuideDialog::menuMoveCityCallBack});
  }

  void addButton(const char* text, Vec at, TapCallback tap) {
    button(menu, {{"c68_1.png", "c68_2.png", "c68_1.png"}, text, at}, std::move(tap))->setAnchor(kTopLeft);
  }

  void menuEnterFuBenCallBack() { enter(Feature::Campaign, this); }
  void menuMoveCityCallBack() { enter(Feature::WorldMap, this); }
};

const Door kDoor = door(
    "CCCityMoveGuideDialog",
    [](const Open& open) -> Node* { return make<CCCityMoveGuideDialog>(jsonInt(open.p, "level")); },
    R"({"level": 40})");

}  // namespace

}  // namespace guide
