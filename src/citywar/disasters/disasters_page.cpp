#include "citywar/disasters/disaster_notice.h"
#include "citywar/war_map/war_prices.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/world_lookups.h"
#include "ui/dialog/window_bases.h"
#include "ui/widgets/builders.h"

namespace citywar {

namespace {

constexpr u32 kFound = Packet_S2C_WorldCityScourgeInfo::kId, kFought = Packet_S2C_WorldCityBattleScourge::kId,
              kError = Packet_S2C_WorldCityErrInfo::kId;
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
    m_shown = disasters();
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
        openDisasterNotice(disaster, {this, [this, disaster] {
                                        m_fightsLeft = 0;  // an earlier run that met with silence doesn't go on
                                        sendBattleDisasterMsg(disaster.cityId);
                                      }});
    };
    Node* item = button(m_items, {.looks = "c303", .at = at}, {this, menuDisasterCallBack});
    picture(item, cityFrame(disaster.cityId), middleOf(item), kCentre, 1)->setScale(0.7f);
    label(item, event.text("armyName"), {item->width() / 2, -15}, 18);
  }

  void search(i64 times) {
    m_searchesLeft = times;
    if (times > 0)
      ask(this, Packet_C2S_WorldCitySearchScourge(), {kFound, kError}, &WarFightDisaster::waitSearch,
          {.busy = &m_busy});
  }

  void waitSearch(float) {
    const u32 answer = take(this, {kError, kFound}, {.any = true});
    if (answer == kError) toastWarError();
    if (answer == kFound) search(m_searchesLeft - 1);
  }

  void offerSearches(std::function<i64()> times, std::function<std::string()> text) {
    confirm(
        this, text, [this, times] { player::gold() < searchPrice(times()) ? toast(kTooLittleGold) : search(times()); },
        kDisasterBoxZ);
  }

  void searchAll() {
    if (m_busy || !mayDoAllAtOnce() || !maySearch()) return;
    const auto times = [] {
      return std::clamp<i64>(std::ssize(ownBases()) - std::ssize(disasters()), 0, getLeftTimes());
    };
    offerSearches(times, [times] {
      const i64 cost = searchPrice(times());
      return cost < 1 ? gameText("worldfight.label.text381", times())
                      : gameText("worldfight.label.text377", times(), cost);
    });
  }

  void searchOne() {
    if (m_busy || !maySearch()) return;
    if (freeSearchesLeft() > 0) return search(1);
    offerSearches([] { return 1; }, [] { return gameText("worldfight.label.text299", searchPrice(1)); });
  }

  void fightAll() {
    if (m_busy || !mayDoAllAtOnce()) return;
    if (disasters().empty()) return toast("worldfight.label.text379");
    const auto gold = [] { return kQuickFightGold * std::ssize(disasters()); };
    const auto orders = [] { return kDisasterOrders * std::ssize(disasters()); };
    confirm(
        this, [=] { return gameText("worldfight.label.text405", gold(), orders()); },
        [this, gold, orders] {
          if (player::gold() < gold()) return toast(kTooLittleGold);
          if (warOrders() < orders()) return toast("worldfight.label.text380");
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
    ask(this, Packet_C2S_WorldCityBattleScourge::of(cityId, 1), {kFought, kError}, &WarFightDisaster::waitFight,
        {.busy = &m_busy});
  }

  void waitFight(float) {
    const u32 answer = take(this, {kError, kFought}, {.any = true});
    if (answer == kError) toastWarError();
    if (answer == kFought) scheduleOnce("next", 0, [this] { fightNext(); });
  }

  void msgReceiveCallBack(float) {
    if (take<Packet_S2C_WorldCityBattleScourge>(this)) noteFight(GlobelValue::s_worldCityBattleScourge);
    if (take<Packet_S2C_WorldCityScourgeInfo>(this)) refreshItems();
  }

  void noteFight(const Packet_S2C_WorldCityBattleScourge& fight) {
    const WorldCityScourgeInfo* beaten = findBy(m_shown, &WorldCityScourgeInfo::cityId, fight.cityId);
    if (!beaten) {
      m_fightsLeft = 0;
      return;
    }
    const auto rewards = RewardLookups::getScourgeRewardInfoById(beaten->eventId);
    if (rewards.size() >= 2) {
      const auto tell = [text = gameText("worldfight.label.text298", rewards[fight.quick != 0])] {
        toast(text, kToastGreen);
      };
      // The replay of the other one begins in a moment. Timers rest under it, so he reads it afterwards.
      fight.quick ? tell() : scheduleOnce("reward", 0.5f, tell);
    }
    refreshItems();
  }

  Menu* m_items;
  Label *m_freeLabel, *m_paidLabel;
  std::vector<WorldCityScourgeInfo> m_shown;
  size_t m_fightsLeft = 0;
  i64 m_searchesLeft = 0;
  bool m_busy = false;  // each answer of a run orders the next search or fight without a tap
};

const Door kDoor = door<WarFightDisaster>("WarFightDisaster");

}  // namespace

}  // namespace citywar
