#include "activity/wish_lantern/wish_data.h"
#include "config/lookups/activity_lookups.h"
#include "protocol/requests/activities.h"
#include "ui/kit/kit.h"

namespace activity {
namespace {

using Data = ActivityWishLanterData;

constexpr int kPaidWishQuestion = 114, kDearWishQuestion = 1106, kNone = -1;

void refuse(const char* key) { toast(ActivityLookups::getActivitiesText(key)); }

}  // namespace

// The rewards that one kind of wish can name.
class WishLanterChoose : public ModalLayer {
 public:
  explicit WishLanterChoose(int kind)
      : ModalLayer({.back = "UI/a/a1339.png", .close = "c519", .closeInset = 20}), kind_(kind) {
    const auto [width, height] = background->contentSize();
    picture(background, "d1148.png", {width / 2, height + 15});
    picture(background, "d1411.png", {width / 2, height - 15});
    Menu* items = addMenuTo(background);
    button(items, {"c281", "dialog.appoint.ok", {width / 2, 35}, kNoTag, 16},
           {this, &WishLanterChoose::enSureCallBack});
    for (int i = 0; const RewardData& reward : Data::getInstance()->listsOf(kind).choices)
      addChoice(items, lookedUp(reward), i++);
    mark_ = picture(background, "d1410.png", {}, kCentre, 1);
    mark_->setVisible(false);
  }

 private:
  void addChoice(Menu* items, const RewardRow& reward, int index) {
    MenuItem* item =
        button(items, {.looks = "d1409.png", .at = {index % 5 * 140 + 120, 285 - index / 5 * 140}, .tag = index},
               {this, &WishLanterChoose::chooseItemCallBack});
    const Vec namePlate{item->width() / 2, 20};
    item->add(bareIcon(reward, 70), item->contentSize().centre() + Vec{0, 10});
    picture(item, "d1408.png", namePlate);
    label(item, reward.name, namePlate, 20);
    label(item, reward.count, {85, 50}, 20, kWhite, kRight);
  }

  void chooseItemCallBack(Object* sender) {
    const auto* item = static_cast<Node*>(sender);
    chosen_ = item->tag();
    mark_->setPosition(item->position());
    mark_->setVisible(true);
  }

  void enSureCallBack() {
    const auto& wish = Data::wishInfo;
    if (chosen_ == kNone) return toast("wishlantern.text6");
    if (kind_ == kSeniorWish ? wish.seniorUsed != 0 : wish.ordinaryUsed >= Data::kOrdinaryPerDay)
      return refuse("activities.err.classTimesLimit");
    if (kind_ == kSeniorWish && wish.seniorChances == 0) return refuse("activities.err.classLimit");
    const auto price = [] { return i64{Data::ordinaryPrice(Data::wishInfo.ordinaryUsed)}; };
    if (kind_ == kSeniorWish || price() == 0) return makeWish();

    const auto part = [](int n) { return ActivityLookups::getActivitiesHyperTextStr("activities.box.laternBuy", n); };
    spend(this, {.kind = price() > Data::ordinaryPrice(1) ? kDearWishQuestion : kPaidWishQuestion,
                 .price = price,
                 .pay = [this] { makeWish(); },
                 .box = {.text = [=] { return part(0) + std::to_string(price()) + part(1); },
                         .z = 2048,
                         .caption = "wifeandson.nonoitce222"},
                 .assignsTick = true});
  }

  void makeWish() {
    toast(ActivityLookups::getActivitiesText("activities.latern.baseReward"), kToastGreen);
    for (const RewardData& reward : Data::getInstance()->listsOf(kind_).fixed)
      CCNoticeLayer::sharedNoticeLayer()->showReward(reward);
    Protocol::Packet_C2S_WishType::of(kind_, chosen_).send();
    removeFromParent();
  }

  int kind_, chosen_ = kNone;
  Sprite* mark_;
};

static const Door kDoor = door(
    "WishLanterChoose",
    [](const Open& open) -> Node* { return make<WishLanterChoose>(jsonInt(open.p, "kind", kOrdinaryWish)); },
    R"({"kind": 1})");

}  // namespace activity
