// The seafood festival: items and resources are handed in for bundles of gifts.

#include "activity/list/reward_list.h"
#include "protocol/bag.h"
#include "protocol/item.h"
#include "protocol/pay_activities.h"
#include "protocol/requests/activities.h"
#include "protocol/warehouse.h"
#include "state/activity_data.h"
#include "state/bag.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/tips.h"
#include "ui/items/piece_detail.h"

namespace activity {
namespace {

using G = GlobelValue;
using Self = activityContentScroll;
using Bundle = Protocol::haixianExchangInfo;

constexpr int kExchangeQuestion = 59, kShipMaterial = 42, kSkillCard = 53;
constexpr Colour kMet{0, 255, 0};

struct Requirement {
  explicit Requirement(const std::vector<std::string>& texts)
      : shown(rowOfTexts(texts)),
        count(config::toInt(texts[2])),
        id(config::toInt(texts[3])),
        type(config::toInt(texts[4])) {}

  i64 owned() const {
    if (type == kShipMaterial) return G::shipMaterialMap.contains(id) ? G::shipMaterialMap[id] : 0;
    if (type == kSkillCard) {
      const auto* stack = findIf(G::s_skillCardInfo.cards, [this](const auto& each) { return each.materialId == id; });
      return stack ? stack->materialCount : 0;
    }
    const bool counted =
        among(type, {1, 2, 3, 4, 6, 10, 12, 13, 14, 15, 16, 26, 27, 28, 33, 36, 37, 39, 40, 41, 55, 56, 57});
    return counted ? player::amount(type, id) : 0;
  }

  RewardRow shown;
  int count, id, type;
};

// An empty one outside the list.
const Bundle& bundleAt(int index) {
  static const Bundle none;
  return size_t(index) < G::s_haixianExchangeInfo.size() ? G::s_haixianExchangeInfo[index] : none;
}

std::vector<Requirement> requirementsOf(int index) {
  const auto& texts = bundleAt(index).requirements;
  return {texts.begin(), texts.end()};
}

// The keys of the items that he hands in; none if he has too few. He keeps what he has locked, and one that he has
// strengthened goes last.
std::vector<u32> itemsFor(const Requirement& need) {
  auto stored = G::getStorageDBIdById(need.id);
  std::erase_if(stored, [](int key) {
    const bag::Detail* detail = bag::findDetail(key);
    return detail && detail->getLeavetime() != 0;
  });
  if (need.type != kItemReward || need.count <= 0 || std::ssize(stored) < need.count) return {};
  std::stable_sort(stored.begin(), stored.end(),
                   [](int a, int b) { return bag::findItem(a)->level < bag::findItem(b)->level; });
  return {stored.begin(), stored.begin() + need.count};
}

// False if the server has refused.
bool takeExchange(const std::vector<u32>& givenItemIds) {
  const int number = G::s_seaFestExchangeGift.result;
  logDebug("exchangeGift index:%d", number);
  if (number == 0) return false;
  for (u32 id : givenItemIds) {
    ItemData* item = bag::findItem(id);
    item && item->count > 1 ? void(--item->count) : bag::consumeItem(id);
  }

  toast("allactivity.haixian.exchange.text4", kToastGreen);
  const auto& gifts = bundleAt(number - 1).rewards;
  const float lower = std::max(0.f, (gifts.size() - 9.5f) * 24);
  for (const auto& gift : gifts)
    toast(gameText("allactivity.haixian.exchange.text5", rowOfTexts(gift).text()), kToastGreen, {400, 240 - lower});
  return true;
}

}  // namespace

void activityContentScroll::haixianExchangeView() {
  touchMenu = contentLayer->add(make<InScrollView<MyTouchEventMenu>>(), {}, 1);
  std::vector<u32> stored;  // their locks stand in the details
  for (int index = 0; index < std::ssize(G::s_haixianExchangeInfo); ++index) {
    addBundle(index);
    for (const Requirement& need : requirementsOf(index)) {
      if (need.type == kItemReward) std::ranges::copy(G::getStorageDBIdById(need.id), std::back_inserter(stored));
    }
  }
  withDetails(this, stored, [] {});
}

void activityContentScroll::addBundle(int index) {
  Node* row = addRow();
  const Vec middle = row->position() - Vec{0, kRow.height / 2};
  MenuItem* gift = button(touchMenu, {.looks = "d632.png", .at = middle - Vec{190, 0}, .tag = index},
                          {this, &Self::haixianGiftInfoCallback});
  gift->setScale(0.8f);
  picture(gift, "d385.png", gift->contentSize().centre());

  bool allAtHand = true;
  size_t place = 0;
  for (const Requirement& need : requirementsOf(index)) {
    const bool met = need.owned() >= need.count;
    allAtHand &= met;
    if (place >= kMostIcons) continue;
    MenuItem* icon = rewardButton(need.shown, {50, 50}, {.name = false, .count = CellStyle::Nowhere},
                                  {this, &Self::haixianRequiresInfoCallback});
    touchMenu->add(icon, {middle.x - kRow.width / 2 + iconPlace(place).x, middle.y - 2}, place, index);
    Label* stock =
        label(icon, std::to_string(need.owned()) + "/" + need.shown.count, {25, 0}, 14, met ? kMet : kWhite, kBottom);
    stock->setScale(std::min(1.f, 54 / stock->width()));
    ++place;
  }

  const auto& made = ActivityData::getInstance()->idMap;
  const int limit = bundleAt(index).count;
  const i64 left = std::max<i64>(i64{limit} - (made.contains(index + 1) ? made.at(index + 1) : 0), 0);
  MenuItem* item = addClaim(row, left > 0 && allAtHand ? Claim::Ready : Claim::Locked, index + 1);
  item->setY(kButtonAt.y + 5);
  if (Label* caption = captionOf(item)) caption->setText(gameText("allactivity.haixian.exchange.text2"));
  label(item, std::to_string(left) + "/" + std::to_string(limit), {item->width() / 2, -5}, 16);
}

bool activityContentScroll::touchedInView(Vec screenPoint) const {
  return touchMenu->getIsTouchBegin() && viewRect().contains(screenPoint);
}

void activityContentScroll::haixianRequiresInfoCallback(Object* sender) {
  const auto* icon = static_cast<Node*>(sender);
  CCSuspensionLayer* tips = CCSuspensionLayer::sharedLayer();
  tips->closeSuspensionMsg();
  const Vec at = icon->toWorld({icon->width(), icon->height() / 2});
  const auto needs = requirementsOf(icon->tag());
  if (touchedInView(at) && size_t(icon->z()) < needs.size())
    tips->showSuspensionMsg(needs[icon->z()].shown.name, at, true);
}

void activityContentScroll::haixianGiftInfoCallback(Object* sender) {
  const auto* gift = static_cast<Node*>(sender);
  showHaixianRewardInfo(0);
  Vec at = touchMenu->toWorld(gift->position() + Vec{130, 0});
  if (!touchedInView(at)) return;

  const auto& gifts = bundleAt(gift->tag()).rewards;
  const float stretch = (40.f * gifts.size() + 70) / 378;
  Node* panel = make<Node>();
  fitToScreen(panel);
  panel->setPosition({at.x, std::max(at.y, 190 * stretch * screenScale().y)});
  Sprite* ground = picture(panel, "UI/a/a127.png", {});
  ground->setScaleY(stretch);
  const float top = ground->height() * stretch / 2;
  label(panel, "allactivity.haixian.exchange.text3", {0, top - 12}, 20, kMet);
  float y = top - 70;
  for (const auto& texts : gifts) {
    panel->add(bareIcon(rowOfTexts(texts), 30), {-60, y});
    label(panel, rowOfTexts(texts).text(), {-30, y}, 18, kWhite, kLeft);
    y -= 40;
  }
  showOnScene(panel, 100);
  giftPanel = panel;
  schedule(&Self::showHaixianRewardInfo, 1);
}

void activityContentScroll::showHaixianRewardInfo(float) {
  unschedule(&Self::showHaixianRewardInfo);
  if (giftPanel) giftPanel->removeFromParent();
  giftPanel = nullptr;
}

// The pop-up lies on the scene, and nobody else would take it away.
void activityContentScroll::onLeave() {
  CCScrollViewFix::onLeave();
  if (!giftPanel) return;
  giftPanel->setVisible(false);
  giftPanel->runAction(act::remove());
}

void activityContentScroll::askToExchange(int number) {
  if (dontAskAgain(kExchangeQuestion)) return exchange(number);
  std::vector<RewardRow> needs;
  for (const Requirement& need : requirementsOf(number - 1)) needs.push_back(need.shown);
  question(this, {.text = gameText("allactivity.haixian.exchange.text6", rewardsText(needs, "、")),
                  .tick = true,
                  .yes = [this, number](bool ticked) {
                    if (ticked) setDontAskAgain(kExchangeQuestion);
                    exchange(number);
                  }});
}

void activityContentScroll::exchange(int number) {
  Protocol::Packet_C2S_SeaFestExchangeGift request;
  request.rowNumber = number;
  for (const Requirement& need : requirementsOf(number - 1)) {
    const auto items = itemsFor(need);
    if (need.type == kItemReward && std::ssize(items) < need.count) return toast("eq.locking.error1");
    request.storageIds.insert(request.storageIds.end(), items.begin(), items.end());
  }
  // The scene waits, for what he hands in leaves the bag also if he leaves the page before the answer.
  const auto waitHaixianExchangeReward = [self = Weak<Self>(this), givenItemIds = request.storageIds] {
    if (takeExchange(givenItemIds) && self) self->schedule(&Self::removeLastLayer);
  };
  askThen(runningScene(), request, waitHaixianExchangeReward);
}

}  // namespace activity
