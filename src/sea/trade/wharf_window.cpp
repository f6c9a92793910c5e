#include "protocol/requests/city.h"
#include "protocol/workshop.h"
#include "sea/icons.h"
#include "sea/trade/hold.h"
#include "sea/trade/pickers.h"
#include "sea/trade/voyages.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace sea {
namespace {

using namespace Protocol;

constexpr int kContentZ = 100, kChooserZ = 56, kBoxZ = 100, kCountTag = 99999;
constexpr float kDragFrom = 15, kTapWithin = 4;
constexpr Rect kHoldArea{435, 100, 165, 225};
constexpr Vec kWorkshopPlaces[] = {{157, 335}, {328, 335}, {157, 275}, {328, 275}};

Vec holdPlace(int index) { return {517, 300 - 60 * index}; }
std::string currencyName(int costType) { return CCDataTools::getRewardInfo(costType).text("name"); }

// Null for a currency that goods can't be tapped aboard for.
const char* lackKey(int costType) {
  switch (costType) {
    case 1: return "seatrade.nomoneyleft";
    case 2: return "seatrade.nogoldenleft";
    case 10: return "seatrade.nofoodleft";
    default: return nullptr;
  }
}

// Where the fleet's hold is filled, by taps and drags, before it sets sail.
class GoodWharfDialog : public ModalLayer {
  using Self = GoodWharfDialog;

 public:
  GoodWharfDialog() : ModalLayer({.back = "UI/a/a136.png", .closeAt = {730, 440}}) {
    static constexpr Piece kLayout[] = {
        label("seatrade.matouhead", {400, 440}, 20, kYellow),
        button("c47", "seatrade.sail", {680, 250}, calls<&Self::normalSail>).font(18, kYellow),
        button("c47", "seatrade.windsail", {680, 330}, calls<&Self::windSail>).font(18, kYellow),
    };
    picture(background, "UI/a/a450.png", middleOf(background) - Vec{0, 20});
    addPieces(this, kLayout);
    addHeading("seatrade.zuofanggood", {240, 390}, 80);
    addHeading("seatrade.caigougood", {240, 220}, 80);
    addHeading("seatrade.chauncang", {530, 350}, 70);
    tip_ = picture(this, "d769.png", {500, 40}, kCentre, kContentZ);
    tip_->setVisible(false);
    addGoodsList();
    GlobelValue::isLoadWorkShop = false;
    Packet_C2S_WorkShopInfo().send();
    schedule(&Self::workShopSchedule);
  }

  void workShopSchedule(float) {
    if (!std::exchange(GlobelValue::isLoadWorkShop, false)) return;
    unschedule(&Self::workShopSchedule);
    for (const WorkShopItemInfo& item : GlobelValue::workShopInfo.items) {
      if (item.itemId >= std::size(kWorkshopGoods)) continue;
      const WorkshopGood& kind = kWorkshopGoods[item.itemId];
      hold_.goods[Hold::kWorkshop + item.itemId] = {gameText(kind.nameKey), kind.picture, 0, item.lastValue,
                                                    item.stock};
    }
    showGoods();
  }

  void increase(int key) {
    if (!Hold::fromWorkshop(key)) {
      const char* lack = lackKey(hold_.goods.at(key).costType);
      if (!lack) return;
      if (hold_.affordable(key) < 1) return toast(lack);
    }
    if (hold_.room(key) < 1) return toast("seatrade.outofship");
    load(key, 1);
  }

  void normalSail() { sail(kNormalSail); }

  void windSail() {
    question(this, {.text = "seatrade.costgold", .z = kBoxZ, .yes = [this](bool) { sail(kWindSail); }});
  }

  bool onTouchBegan(const Touch& touch) override {
    if (!ModalLayer::onTouchBegan(touch)) return false;
    if (const auto good = goodAt(touch.location); good && !good->serial) showTip(good->key);
    return true;
  }

  void onTouchMoved(const Touch& touch) override {
    if (!ghost_) startDrag(touch);
    if (ghost_) ghost_->setPosition(fromWorld(touch.location));
  }

  void onTouchEnded(const Touch& touch) override {
    const Vec moved = inDesignPoints(touch.location - touch.start);
    if (ghost_) {
      drop(dragged_, kHoldArea.contains(fromWorld(touch.location)));
    } else if (const auto good = goodAt(touch.location);
               good && std::abs(moved.x) <= kTapWithin && std::abs(moved.y) <= kTapWithin) {
      good->serial ? unload(*good->serial, 1) : increase(good->key);
    }
    onTouchCancelled(touch);
  }

  void onTouchCancelled(const Touch&) override {
    if (Node* ghost = std::exchange(ghost_, nullptr)) ghost->removeFromParent();
  }

 private:
  struct Held {
    int key = 0;
    std::optional<int> serial{};  // of its slot, if it lies in the hold
  };

  void addHeading(const char* key, Vec at, float captionX) {
    label(picture(this, "d817.png", at, kCentre, 3), key, {captionX, 15}, 18, kYellow);
  }

  void addGoodsList() {
    const int count = std::min(offered_.count(), Hold::kWorkshop);
    for (int key = 0; key < count; ++key) {
      const XmlRecord record = offered_[key];
      hold_.goods[key] = {record.text("name"), "Image/" + record.text("icon"), record.integer("costType"),
                          record.integer("costValue")};
    }
    list_ = list(this,
                 {.pos = {75, 60},
                  .view = {340, 135},
                  .dir = ScrollView::kHorizontal,
                  .grid = {2, 170, 65, 85, 35},
                  .count = count,
                  .cell = [this](int key) { return makePlate(key, 1); }},
                 kContentZ);
  }

  Node* makePlate(int key, i64 units) const {
    const Hold::Good& good = hold_.goods.at(key);
    Sprite* plate = spriteOf("UI/a/a451.png");
    tableIcon(plate, good.picture, {32, 30}, 0.5f);
    Label* name = label(plate, good.name + "*", {60, 50}, 16, kCream, kTopLeft);
    label(plate, std::to_string(units), {60 + name->width(), 50}, 16, kCream, kTopLeft)->setTag(kCountTag);
    const std::string currency = Hold::fromWorkshop(key) ? gameText("seatrade.money") : currencyName(good.costType);
    label(plate, currency + "*" + std::to_string(good.price), {60, 30}, 16, kPaleYellow, kTopLeft);
    return plate;
  }

  // Makes, recounts or removes the plate of a stock or a slot; one whose place has changed slides there.
  void showPlate(Weak<Node>& plate, int key, i64 units, Vec at) {
    if (units <= 0) {
      if (Node* gone = std::exchange(plate, nullptr)) gone->removeFromParent();
      return;
    }
    if (!plate) plate = add(makePlate(key, units), at, kContentZ);
    plate->child<Label>(kCountTag)->setText(std::to_string(units));
    plate->stopAllActions();
    if (plate->position() != at) plate->runAction(act::moveTo(0.2f, at));
  }

  void showGoods() {
    for (const auto& [key, good] : hold_.goods) {
      if (Hold::fromWorkshop(key)) showPlate(stocks_[key], key, good.stock, kWorkshopPlaces[key - Hold::kWorkshop]);
    }
    for (auto& [serial, plate] : slots_) {
      if (!hold_.slot(serial)) showPlate(plate, 0, 0, {});
    }
    int index = 0;
    for (const Hold::Load& load : hold_.slots())
      showPlate(slots_[load.serial], load.key, load.units, holdPlace(index++));
  }

  std::optional<Held> goodAt(Vec screenPoint) const {
    for (int key = 0; key < list_->count(); ++key) {
      const Node* plate = list_->cell(key);
      if (plate->containsWorldPoint(screenPoint) && shownByScrollViews(*plate, screenPoint)) return Held{key};
    }
    for (const auto& [serial, plate] : slots_) {
      if (plate && plate->containsWorldPoint(screenPoint)) return Held{hold_.slot(serial)->key, serial};
    }
    for (const auto& [key, plate] : stocks_) {
      if (plate && plate->containsWorldPoint(screenPoint)) return Held{key};
    }
    return std::nullopt;
  }

  void showTip(int key) {
    tip_->setVisible(true);
    tip_->removeAllChildren();
    const Vec at = middleOf(tip_) - Vec{0, 5};
    if (Hold::fromWorkshop(key)) {
      textBlock(tip_, "seatrade.arricgeget", at, 16, kWhite, {130, 0, Align::Left});
      return;
    }
    const XmlRecord good = offered_[key];
    const std::string text = gameText("seatrade.cost") + currencyName(good.integer("costType")) + "*" +
                             good.text("costValue") + gameText("seatrade.buy") + "," + gameText("seatrade.text") +
                             currencyName(good.integer("toType")) + "*" + good.text("toValue");
    textBlock(tip_, text, at, 14, kWhite, {130, 0, Align::Left});
  }

  void startDrag(const Touch& touch) {
    const std::optional<Held> good = goodAt(touch.start);
    if (!good) return;
    const Vec moved = inDesignPoints(touch.location - touch.start);
    const bool sideways = std::abs(moved.x) >= kDragFrom, upright = std::abs(moved.y) > kDragFrom;
    const bool inList = !good->serial && !Hold::fromWorkshop(good->key);
    // A move along the list scrolls it.
    if (inList ? sideways || !upright : !sideways && !upright) return;
    if (inList) list_->onTouchCancelled(touch);
    const i64 units = good->serial ? hold_.slot(*good->serial)->units : inList ? 1 : hold_.goods.at(good->key).stock;
    dragged_ = *good;
    ghost_ = add(makePlate(good->key, units), {}, kContentZ + 1);
    ghost_->setOpacity(100);
  }

  void drop(Held good, bool onHold) {
    if (good.serial) {
      const Hold::Load* slot = hold_.slot(*good.serial);
      if (slot && !onHold) createDialog(slot->units, {this, [this, good](int units) { unload(*good.serial, units); }});
    } else if (onHold) {
      if (hold_.full()) return toast("seatrade.outofship");
      createDialog(hold_.maxNum(good.key), {this, [this, good](int units) { load(good.key, units); }});
    }
  }

  static void createDialog(int most, Callback<int> chosen) {
    showOnScene(make<ShipDialog>(most, std::move(chosen)), kChooserZ);
  }

  void load(int key, int units) {
    hold_.refreshGoodInShip(key, units);
    showGoods();
  }

  void unload(int serial, int units) {
    hold_.refreshDelGoodInShip(serial, units);
    showGoods();
  }

  void sail(SailMode mode) {
    if (hold_.slots().empty()) return toast("seatrade.nogoods");
    if (!canPayToSail(mode, hold_.priceIn(Spend::kGoldPurse))) return;
    auto request = Packet_C2S_SeaTradeStart::of(GlobelValue::portId, mode);
    request.goods = hold_.getShipItemGoods(player::buildingLevel(player::kHarbour));
    if (mode == kWindSail) {
      for (const auto& entry : request.goods) logDebug("gi.goodId=%d,gi.goodNums=%d", entry.goodId, entry.goodNums);
      logDebug("info.goodCount=%d", int(request.goods.size()));
    }
    // He may leave before he is refused.
    askThen(runningScene(), request, [wharf = Weak<Node>(this)] {
      tellStartRefusal();
      if (wharf) wharf->removeFromParent();
    });
  }

  const XmlRecords offered_ = harbourGoods();
  Hold hold_;
  std::map<int, Weak<Node>> stocks_, slots_;  // plates, by key and by serial
  ListView* list_ = nullptr;
  Sprite* tip_;
  Node* ghost_ = nullptr;
  Held dragged_;
};

const Door kDoor = door<GoodWharfDialog>("GoodWharfDialog");

}  // namespace
}  // namespace sea
