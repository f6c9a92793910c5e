#include "citywar/disasters/disaster_notice.h"
#include "citywar/war_map/war_prices.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/world_lookups.h"
#include "ui/dialog/window_bases.h"
#include "ui/widgets/builders.h"

namespace citywar {

namespace {

constexpr int kAllAtOnceVip = 6;
constexpr const char* kTooLittleGold = "dialog.ancientCity.text67";

std::vector<WorldCityScourgeInfo>& disasters() { return GlobelValue::s_worldCityScourgeInfo.scourges; }
i64 getLeftTimes() { return freeSearchesLeft() + paidSearchesLeft(); }

bool maySearch() {
  const char* refusal = getLeftTimes() <= 0                       ? "worldfight.label.text378"
                        : disasters().size() >= ownBases().size() ? "worldfight.label.text297"
                                                                  : nullptr;
  if (refusal) toast(refusal);
  return !refusal;
}

bool mayDoAllAtOnce() {
  if (player::vip() < kAllAtOnceVip) UiBuilders::showVipLvlRequire(kAllAtOnceVip);
  return player::vip() >= kAllAtOnceVip;
}

// The disasters on the player's bases: to search for them and to fight them.
class WarFightDisaster : public CCDialogBase1 {
 public:
  WarFightDisaster() : CCDialogBase1(false) {
    Node* panel = plate(this, "UI/a/a547_5.png", {467, 235}, {640, 349});
    plate(this, "UI/a/a547_4.png", {82, 266}, {148, 315});
    plate(panel, "UI/a/a601.png", {318, 293}, {634, 103});
    m_freeLabel = label(panel, {}, {300, 100}, 18, kGreen);
    m_paidLabel = label(panel, {}, {300, 80}, 18, kYellow);
    button(menu, {.looks = "c48", .text = "worldfight.label.text285", .at = {320, 100}, .size = 24, .colour = kGold},
           {this, &WarFightDisaster::searchAll});
    button(menu, {.looks = "c47", .text = "worldfight.label.text286", .at = {460, 100}, .size = 24},
           {this, &WarFightDisaster::searchOne});
    button(menu, {.looks = "c48", .text = "worldfight.label.text287", .at = {600, 100}, .size = 24, .colour = kGold},
           {this, &WarFightDisaster::fightAll});
    m_items = addMenuTo(this, 1);
    refreshItems();
    watchAnswers<Packet_S2C_WorldCityBattleScourge>(this, &WarFightDisaster::msgReceiveCallBack);
    watchAnswers<Packet_S2C_WorldCityScourgeInfo>(this, &WarFightDisaster::msgReceiveCallBack);
  }

 private:
  void refreshItems() {
    m_items->removeAllChildren();
    for (int i = 0; const WorldCityScourgeInfo& disaster : disasters())
      createDisasterItem({235 + 120 * i++, 250}, disaster);
    m_freeLabel->setText(
        gameText("worldfight.label.text289", figure(freeSearchesLeft()) + "/" + figure(kFreeSearches)));
    m_paidLabel->setText(
        paidSearches() ? gameText("worldfight.label.text290", figure(paidSearchesLeft()) + "/" + figure(paidSearches()))
                       : "");
  }

  void createDisasterItem(Vec at, const WorldCityScourgeInfo& disaster) {
    const XmlRecord event = WorldLookups::getScourgeEventInfoById(disaster.eventId);
    if (!event) return;
    const auto menuDisasterCallBack = [this, disaster] {
      if (disaster.cityId != 0 && !m_busy)
        openDisasterNotice(disaster, {this, [this, disaster] { sendBattleDisasterMsg(disaster.cityId); }});
    };
    Node* item = button(m_items, {.looks = "c303", .at = at}, {this, menuDisasterCallBack});
    picture(item, cityFrame(disaster.cityId), middleOf(item), kCentre, 1)->setScale(0.7f);
    label(item, event.text("armyName"), {item->width() / 2, -15}, 18);
  }

  void search(i64 times) {
    if (times > 0)
      askThen(this, Packet_C2S_WorldCitySearchScourge(), [this, times] { search(times - 1); }, {.busy = &m_busy});
  }

  void offerSearches(const std::string& text, i64 times, i64 cost) {
    confirm(
        this, text, [this, times, cost] { player::gold() < cost ? toast(kTooLittleGold) : search(times); },
        kDisasterBoxZ);
  }

  void searchAll() {
    if (m_busy || !mayDoAllAtOnce() || !maySearch()) return;
    const i64 times = std::min<i64>(std::ssize(ownBases()) - std::ssize(disasters()), getLeftTimes());
    const i64 cost = searchPrice(times);
    offerSearches(
        cost < 1 ? gameText("worldfight.label.text381", times) : gameText("worldfight.label.text377", times, cost),
        times, cost);
  }

  void searchOne() {
    if (m_busy || !maySearch()) return;
    const i64 cost = searchPrice(1);
    freeSearchesLeft() > 0 ? search(1) : offerSearches(gameText("worldfight.label.text299", cost), 1, cost);
  }

  void fightAll() {
    if (m_busy || !mayDoAllAtOnce()) return;
    if (disasters().empty()) return toast("worldfight.label.text379");
    const i64 gold = kQuickFightGold * std::ssize(disasters()), orders = kDisasterOrders * std::ssize(disasters());
    confirm(
        this, gameText("worldfight.label.text405", gold, orders),
        [this, gold, orders] {
          if (player::gold() < gold) return toast(kTooLittleGold);
          if (warOrders() < orders) return toast("worldfight.label.text380");
          m_fightsLeft = disasters().size();
          fightNext();
        },
        kDisasterBoxZ);
  }

  // Never more fights than the player has agreed to pay for.
  void fightNext() {
    if (disasters().empty()) m_fightsLeft = 0;
    if (m_fightsLeft == 0) return;
    --m_fightsLeft;
    sendBattleDisasterMsg(disasters().front().cityId);
  }

  void sendBattleDisasterMsg(u32 cityId) {
    const auto next = [this] { scheduleOnce("next", 0, [this] { fightNext(); }); };
    askThen<Packet_S2C_WorldCityBattleScourge>(this, Packet_C2S_WorldCityBattleScourge::of(cityId, 1), next,
                                               {.busy = &m_busy});
  }

  void msgReceiveCallBack(float) {
    if (take<Packet_S2C_WorldCityBattleScourge>(this)) noteFight(GlobelValue::s_worldCityBattleScourge);
    if (take<Packet_S2C_WorldCityScourgeInfo>(this)) refreshItems();
  }

  void noteFight(const Packet_S2C_WorldCityBattleScourge& fight) {
    const WorldCityScourgeInfo* beaten = findBy(disasters(), &WorldCityScourgeInfo::cityId, fight.cityId);
    if (!beaten) {
      m_fightsLeft = 0;
      return;
    }
    const auto rewards = RewardLookups::getScourgeRewardInfoById(beaten->eventId);
    if (rewards.size() >= 2) toast(gameText("worldfight.label.text298", rewards[fight.quick != 0]), kToastGreen);
    if (fight.quick) spendDisasterOrders();
    eraseEntry(disasters(), beaten);
    refreshItems();
  }

  Menu* m_items;
  Label *m_freeLabel, *m_paidLabel;
  size_t m_fightsLeft = 0;
  bool m_busy = false;
};

const Door kDoor = door<WarFightDisaster>("WarFightDisaster");

}  // namespace

}  // namespace citywar
