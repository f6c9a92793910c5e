#include "daily/parts.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/list.h"

namespace daily {
namespace {

constexpr int kMostOffers = 3, kFirstTakeTag = 3;

std::map<int, Json::Value> byNumber(const Json::Value& object) {
  std::map<int, Json::Value> members;
  if (!object.isObject()) return members;
  for (const std::string& name : object.getMemberNames()) members[config::toInt(name)] = object[name];
  return members;
}

// Name and count of a reward that is taken `factor` times; empty for an unknown one.
std::string rewardLine(const char* key, const Reward& reward, Show rule, i64 factor) {
  const RewardRow row = rewardRow(reward, rule);
  return row ? gameText(key, row.name, cappedProduct(row.amount, factor)) : "";
}

// What one offer brings.
class CCLoginRewardList : public ModalLayer {
 public:
  CCLoginRewardList(int factor, const std::vector<Reward>& rewards)
      : ModalLayer({.back = "UI/a/a158.png",
                    .title = gameText("loginreward.dialog.text20", factor),
                    .titleAt = Vec{400, 420},
                    .closeAt = {705, 435}}) {
    list(this, {.pos = {155, 55},
                .view = {490, 340},
                .grid = {2, 250, 85, 120, 42},
                .count = int(rewards.size()),
                .cell = [=](int i) { return createRewardItem(rewards[i], factor); }});
  }

 private:
  static Node* createRewardItem(const Reward& reward, int factor) {
    const RewardRow row = rewardRow(reward, Show::Offers);
    if (!row) return nullptr;
    Sprite* cell = spriteOf("UI/a/a341.png");
    const Vec middle = cell->contentSize().centre();
    fittedIcon(cell, row.picture, 60, middle - Vec{65, 0});
    label(cell, rewardLine("dialog.shop.shopItem", reward, Show::Offers, factor), middle - Vec{20, 0}, 20, kPaleYellow,
          kLeft);
    return cell;
  }
};

// The day's login gift, once or, for gold, several times over.
class CCLoginRewardDialog : public ModalLayer, public OnComfirm {
  using Self = CCLoginRewardDialog;

 public:
  CCLoginRewardDialog()
      : ModalLayer({.back = "UI/a/a340.png",
                    .title = "loginreward.dialog.text2",
                    .titleAt = Vec{400, 370},
                    .closeAt = {659, 389}}) {
    parseJSON();
    const bool two = m_offers.size() == 2;
    picture(this, "UI/a/a406.png", {400, 320});
    label(this, "loginreward.dialog.text1", {400, 320}, 18, kCream);
    picture(this, two ? "UI/a/a408.png" : "UI/a/a407.png", {400, 200});
    for (int i = 0; i < std::min<int>(m_offers.size(), kMostOffers); ++i)
      addOffer(i, two ? 290 + 220 * i : 245 + 155 * i);
  }

  void menuLookUpCallback(Object* sender) {
    if (m_loginRewards.empty()) return toast("loginreward.dialog.text18");
    showOnScene(make<CCLoginRewardList>(m_offers[static_cast<Node*>(sender)->tag()].factor, m_loginRewards), 55);
  }

  void menuGetCallback(Object* sender) {
    if (m_loginRewards.empty()) return toast("loginreward.dialog.text18");
    const int index = static_cast<Node*>(sender)->tag() - kFirstTakeTag;
    const Offer& offer = m_offers[index];
    const bool last = index == kMostOffers - 1, poor = player::gold() < u32(offer.price);
    if (player::vip() < offer.vip && (last || !poor)) {
      notice(gameText("loginreward.dialog.text22", offer.vip), 60, this);
    } else if (poor) {
      notice(last ? "loginreward.dialog.text14" : "loginreward.dialog.text13");
    } else {
      ask(this, Protocol::Packet_C2S_ActivityDailyRewardDraw::of(offer.factor), &Self::showLoadRewardInfo,
          {.layer = true});
    }
  }

  void showLoadRewardInfo(float) {
    if (!take<Protocol::Packet_S2C_ActivityPayRewardAppStoreInfo>(this)) return;
    for (const Reward& reward : m_loginRewards) {
      const std::string line =
          rewardLine("loginreward.dialog.text17", reward, Show::OfferToast, GlobelValue::s_NewLoginInfo.value);
      if (!line.empty()) toast(line, kToastGreen);
    }
    removeFromParent();
  }

  void onComfirm() override { openWindow("CVIPPay"_door); }

 private:
  struct Offer {
    int factor, price, vip;
  };

  void parseJSON() {
    const Json::Value terms = parseJson(GlobelValue::s_NewLoginActivityInfo.content);
    for (const auto& [factor, limits] : byNumber(jsonMember(terms, "limit"))) {
      m_offers.push_back({factor, intIn(listIn(limits)[0]), intIn(listIn(limits)[1])});
    }
    const auto bands = byNumber(jsonMember(terms, "reward"));
    const auto above = bands.upper_bound(player::cityLevel());
    if (above == bands.begin()) return;
    for (const Json::Value& reward : listIn(std::prev(above)->second)) {
      if (reward.isArray()) m_loginRewards.push_back({intIn(reward[0]), intIn(reward[1]), intIn(reward[2])});
    }
  }

  void addOffer(int index, float x) {
    const Offer& offer = m_offers[index];
    button(menu, {strf("c24%d", index + 5), {}, {x, 240}, index}, {this, &Self::menuLookUpCallback});
    label(this, "loginreward.dialog.text3", {x, 185}, 15, kPaleYellow);
    button(menu,
           {"c48", gameText("loginreward.dialog.text19", offer.factor), {x, 150}, index + kFirstTakeTag, 18, kCream},
           {this, &Self::menuGetCallback});
    label(this, gameText("loginreward.dialog.text21", offer.price), {x, 118}, 18, {255, 255, 0});
  }

  std::vector<Offer> m_offers;
  std::vector<Reward> m_loginRewards;
};

const Door kDoor = door<CCLoginRewardDialog>("CCLoginRewardDialog");

}  // namespace
}  // namespace daily
