#include "citywar/disasters/disaster_notice.h"

#include "citywar/war_map/war_prices.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/world_lookups.h"
#include "protocol/battle.h"
#include "ui/kit/replay.h"

namespace citywar {

namespace {

constexpr u32 kFought = Packet_S2C_BattleRes::kId, kError = Packet_S2C_WorldCityErrInfo::kId;

std::string rewardList(XmlRecord holder, const char* ifEmpty) {
  std::string list;
  for (XmlRecord reward : holder.children("Reward")) {
    const auto parts = RewardLookups::getRewardIconPathAndNameAndCount(
        reward.integer("costType"), int(reward.number("value") * player::cityLevel()));
    if (parts.size() >= 3) list += (list.empty() ? "" : gameText("worldfight.label.text389")) + parts[2] + parts[1];
  }
  return list.empty() ? ifEmpty : list;
}

// One disaster, and the two ways to fight it.
class WarFightDisasterNotice : public ModalLayer {
 public:
  WarFightDisasterNotice(XmlRecord event, int cityId, Callback<> fightQuickly)
      : ModalLayer({.back = "UI/a/a205.png", .closeInset = 25}),
        m_armyName(event.text("armyName")),
        m_cityId(cityId),
        m_fightQuickly(std::move(fightQuickly)) {
    const Vec top{background->width() / 2, background->height()}, corner = background->boundingBox().origin();
    label(background, m_armyName, top - Vec{0, 30}, 18, kYellow);
    label(background, cityName(cityId), top - Vec{0, 10}, 16, {255, 255, 176});
    Node* frame = plate(background, "UI/a/a602.png", {80, 140}, {116, 116});
    if (const XmlRecord type = WorldLookups::getScourgeTypeInfoById(event.integer("scourgeType")))
      portrait(frame, "Soldier/" + type.text("icon"), middleOf(frame));
    textBlock(
        background,
        gameText("worldfight.label.text398", rewardList(event, "{0}"), rewardList(event.child("GoldReward"), "{1}")),
        {245, 140}, 16, {233, 231, 207}, {200, 140, Align::Left});
    button(menu,
           {.looks = "c47", .text = "worldfight.label.text293", .at = corner + Vec{120, 40}, .colour = {255, 204, 176}},
           {this, &WarFightDisasterNotice::fightAndWatch});
    button(menu, {.looks = "c235", .text = "worldfight.label.text292", .at = corner + Vec{260, 40}, .colour = kYellow},
           {this, &WarFightDisasterNotice::fightForGold});
  }

 private:
  bool isBeaten() const {
    return !findBy(GlobelValue::s_worldCityScourgeInfo.scourges, &WorldCityScourgeInfo::cityId, u32(m_cityId));
  }

  void fightAndWatch() {
    confirm(
        this, gameText("worldfight.label.text294", m_armyName, kDisasterOrders),
        [this] {
          if (isBeaten()) return removeFromParent();  // an earlier fight has ended under the question
          if (warOrders() < kDisasterOrders) return toast("worldfight.label.text380");
          ask(this, Packet_C2S_WorldCityBattleScourge::of(m_cityId, 0), {kFought, kError},
              &WarFightDisasterNotice::msgReceiveCallBack);
        },
        kDisasterBoxZ);
  }

  void msgReceiveCallBack(float) {
    const u32 answer = take(this, {kError, kFought}, {.any = true});
    if (answer == kError) toastWarError();
    if (answer != kFought) return;
    playReport(Replay::announced());
    removeFromParent();
  }

  void fightForGold() {
    confirm(
        this, gameText("worldfight.label.text404", kQuickFightGold, kDisasterOrders, m_armyName),
        [this] {
          if (isBeaten()) return removeFromParent();
          if (warOrders() < kDisasterOrders) return toast("worldfight.label.text380");
          if (player::gold() < kQuickFightGold) return toast("dialog.ancientCity.text67");
          m_fightQuickly();
          removeFromParent();
        },
        kDisasterBoxZ);
  }

  std::string m_armyName;
  int m_cityId;
  Callback<> m_fightQuickly;
};

const Door kDoor = door(
    "WarFightDisasterNotice",
    [](const Open& open) -> Node* {
      const XmlRecord event = WorldLookups::getScourgeEventInfoById(jsonInt(open.p, "eventId"));
      return event ? make<WarFightDisasterNotice>(event, jsonInt(open.p, "cityId"), whenDone(open)) : nullptr;
    },
    R"({"eventId": 4, "cityId": 3})");

}  // namespace

void openDisasterNotice(const WorldCityScourgeInfo& disaster, Callback<> fightQuickly) {
  Boxed<Callback<>> carried(std::move(fightQuickly));
  openWindow("WarFightDisasterNotice",
             {.z = kDisasterBoxZ,
              .p = jsonOf({{"eventId", int(disaster.eventId)}, {"cityId", int(disaster.cityId)}}),
              .with = &carried});
}

}  // namespace citywar
