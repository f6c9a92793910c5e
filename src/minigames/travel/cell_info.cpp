#include "minigames/travel/cell_info.h"

#include "minigames/travel/board_rules.h"
#include "state/player.h"
#include "ui/dialog/tips.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

namespace minigames {

namespace {

constexpr int kInfoZ = 500;
constexpr Size kPanelSize{230, 266};

struct InnKind {
  int type, size;
  const char* title;
};
constexpr InnKind kInnKinds[] = {{kInn, 3, "rich.label.binn"},
                                 {kInn, 2, "rich.label.minn"},
                                 {kInn, 1, "rich.label.sinn"},
                                 {kBlackInn, 3, "rich.label.bblackinn"},
                                 {kBlackInn, 1, "rich.label.sblackinn"}};

std::string treasureTip(XmlRecord cell) {
  const int perLevel = cell.integer("multy");
  const i64 value = cell.integer64("value") * (perLevel ? player::cityLevel() * perLevel : 1);
  switch (cell.integer("costType")) {
    case 1: return gameText("rich.tip.t1", value);
    case 10: return gameText("rich.tip.t3", value);
    case 12: return gameText("rich.tip.t2", value);
    case 33: return gameText("rich.tip.t4", value);
    default: return {};
  }
}

std::string tipOf(XmlRecord cell) {
  constexpr const char* kAnimals[] = {"rich.label.get15", "rich.label.get16", "rich.label.get17"};
  const std::string element = cell.tag();
  const size_t animal = cell.integer("size") - 1;
  if (element == "Robber") return gameText("rich.tip.t18", player::cityLevel() * 50);
  if (element == "Treasure") return treasureTip(cell);
  if (element == "Adventure") return gameText("rich.tip.t9");
  if (element == "Animal" && animal < std::size(kAnimals)) return gameText(kAnimals[animal]);
  if (element == "Casino") return gameText("rich.tip.t11");
  if (element == "Relay") return gameText("rich.tip.t14", cell.text("times"));
  if (element == "Buff") return gameText("rich.tip.t10");
  if (element == "KaoShang") return gameText("rich.tip.t15", cell.text("value"));
  return {};
}

// Who owns an inn, what it earns and for how long.
class CTravelNoticeLayer : public Node {
 public:
  CTravelNoticeLayer(const InnKind& kind, int buildingId) {
    setContentSize(kPanelSize);
    setAnchor(kCentre);
    claimTouches(0, true);
    picture(this, "UI/a/a144.png", kPanelSize.centre())->stretchTo(kPanelSize);
    label(this, kind.title, {115, 253}, 15, kTravelYellow);

    const auto* owned = hotelOfBuilding(buildingId);
    const auto hotel = owned ? *owned : Protocol::TravelHotelInfo{};
    addNoticeText(220, "rich.house.own", hotel.ownerName);
    addNoticeText(180, "rich.house.benefit", std::to_string(hotel.income));
    const std::string limit = kind.type == kInn ? addInnRows(kind, hotel.level) : addBlackInnRows(buildingId);
    textBlock(this, limit, {120, 20}, 15, kTravelYellow, {200, 40});
    Label* remaining = addNoticeText(60, "rich.label.remain", {});
    if (hotel.ownedUntil > now()) countdown(remaining, [end = hotel.ownedUntil] { return end - now(); });
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!containsWorldPoint(touch.location)) removeFromParent();
    return true;
  }

 private:
  // These two return the panel's last line.
  std::string addInnRows(const InnKind& kind, int level) {
    addNoticeText(140, "rich.house.cross", std::to_string(innToll(kind.size)));
    addNoticeText(100, "rich.house.buycost", std::to_string(innPrice(level)));
    return gameText("rich.label.maxMoney");
  }

  std::string addBlackInnRows(int buildingId) {
    const XmlRecord cell = boardTable().children("BlackInn").find("bid", buildingId);
    const std::string ratio = cell.text("coefficient");
    if (!ratio.empty()) addNoticeText(140, "rich.house.benefitratio", ratio);
    addNoticeText(100, "rich.house.cross", gameText("rich.house.random"));
    return gameText("rich.label.maxMoney3", std::llround((ratio.empty() ? 1 : cell.number("coefficient")) * 1500));
  }

  Label* addNoticeText(float y, const char* caption, std::string value) {
    Sprite* bar = picture(this, "UI/a/a129.png", {120, y}, kCentre, 1);
    label(bar, caption, {43, 11}, 15, kTravelYellow);
    return label(bar, std::move(value), {115, 11}, 15, kTravelYellow);
  }
};

}  // namespace

void sieveCallback(Node* map, XmlRecord record) {
  const Vec pixel = pixelOf(record).value_or(Vec{});
  if (record.tag() != "Building") {
    const std::string tip = tipOf(record);
    if (!tip.empty()) map->addChild(make<CTipsNoticeLayer>(tip, pixel + Vec{20, -367}), kInfoZ);
    return;
  }
  for (const InnKind& kind : kInnKinds) {
    if (kind.type != record.integer("btype") || kind.size != record.integer("size")) continue;
    map->add(make<CTravelNoticeLayer>(kind, record.integer("id")), pixel + Vec{-98, -424}, kInfoZ);
  }
}

}  // namespace minigames
