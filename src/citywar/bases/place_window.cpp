#include "citywar/bases/base_offer.h"
#include "citywar/cities/message_input.h"
#include "citywar/war_map/war_prices.h"
#include "config/lookups/store_lookups.h"
#include "protocol/battle.h"
#include "state/own_player.h"
#include "ui/kit/replay.h"

namespace citywar {

namespace {

constexpr int kResource = 1, kGoldOccupationVip = 2;
constexpr u32 kFought = Packet_S2C_BattleRes::kId, kDropped = Packet_S2C_WorldCityDropBaseNotify::kId,
              kError = Packet_S2C_WorldCityErrInfo::kId;

const WorldCityResInfo* holderOf(int resId) {
  return findIf(GlobelValue::s_worldCityEnter.resources, [&](const auto& point) { return point.resId == resId; });
}

std::string yieldOf(int cityId, XmlRecord place) {
  const XmlRecord record = cityRecord(cityId);
  if (!record || !place) return {};
  const WorldCityInfo* city = listedCity(cityId);
  const double walls = city && record.number("defend") > 0 ? city->defence / record.number("defend") : 0;
  const i64 plain = wholePart(record.real("ration") * place.real("ration") * 0.0001 * walls);
  return figure(wholePart(plain * SideStrength().foodFactor()));
}

// A place of the resource map: to take it, to give it up, or to write on it.
class WarFightResItemInfo : public ModalLayer {
 public:
  WarFightResItemInfo(int cityId, int resId)
      : ModalLayer({.back = "UI/a/a158.png",
                    .title = "worldfight.label.text33",
                    .titleAt = Vec{400, 420},
                    .titleSize = 18,
                    .closeAt = {700, 425}}),
        m_cityId(cityId),
        m_resId(resId) {
    plate(this, "UI/a/a548_1.png", {330, 230}, {430, 320});
    for (int row = 0; row < 6; ++row) {
      picture(this, "UI/a/a334.png", {330, 370 - 30 * row});
      label(this, numberedText(39 + row), {190, 370 - 30 * row}, 16, kPaleGreen);
    }
    Node* box = plate(this, "UI/a/a548.png", {330, 140}, {399, 165});
    box->setScale(0.75f);
    m_msgLabel = textBlock(box, {}, {10, 155}, 16, kWhite, {380 * 0.75f, 0, Align::Left}, kTopLeft);
    m_msgLabel->setScale(1.33f);
    addButtons();
    notifications::observe(kBaseFoundedEvent, {this, &ModalLayer::menuCloseCallback});
    watchAnswers<Packet_S2C_WorldCityMsg>(this, &WarFightResItemInfo::waitCityInfo);
    Packet_C2S_WorldCityMsgGet::of(cityId, resId).send();
  }

 private:
  XmlRecord place() const { return StoreLookups::getWorldMapCityResItem(m_resId); }
  bool isOfType(int type) const { return place() && place().integer("type") == type; }

  void addButtons() {
    constexpr Looks kPlain{"c47_1.png", "c47_2.png", "c47_3.png"}, kStrong{"c48_1.png", "c48_2.png", "c47_3.png"};
    const auto offer = [&](Looks looks, const char* caption, float y, TapCallback tap) {
      return button(menu, {.looks = looks, .text = caption, .at = {625, y}, .colour = kCream}, std::move(tap));
    };
    if (standing().occupyCount < kFoodOccupations || player::vip() >= kGoldOccupationVip)
      offer(kPlain, "worldfight.label.text34", 370, {this, &WarFightResItemInfo::askToOccupy})
          ->enableWhile({this, &WarFightResItemInfo::mayOccupy});
    offer(kPlain, "worldfight.label.text35", 320, {this, [] { WarFightCreateBaseNotice::createBase(); }})
        ->enableWhile(
            {this, [this] { return ownPlace() == 0 && isOfType(kBaseSite) && ownBases().size() < kMostBases; }});
    offer(kStrong, "worldfight.label.text36", 270, {this, &WarFightResItemInfo::giveUp})
        ->enableWhile({this, &WarFightResItemInfo::isOwn});
    offer(kStrong, "worldfight.label.text37", 220,
          {this,
           [this] {
             openMessageInput("area.changeMsg", m_msgLabel->text(), {this, &WarFightResItemInfo::leaveMsg});
           }})
        ->showWhile({this, [this] { return isOwn() && !isOfType(kBaseSite); }});
    offer(kStrong, "worldfight.label.text38", 90, {this, &ModalLayer::menuCloseCallback});
  }

  static u32 ownPlace() { return GlobelValue::s_worldCityEnter.ownResId; }
  bool isOwn() const { return ownPlace() == u32(m_resId); }

  bool mayOccupy() const {
    const WorldCityResInfo* holder = holderOf(m_resId);
    const bool free = !holder || (!isMe(holder->occupantName, holder->occupantServer) &&
                                  Countdown{holder->guardSeconds, holder->guardReceivedAt}.left() == 0);
    return place() && !isOfType(kBaseSite) && ownPlace() != 0 && free;
  }

  std::string holderText() const {
    const auto& city = GlobelValue::s_worldCityEnter;
    if (const auto* holder = city.cityId == u32(m_cityId) ? holderOf(m_resId) : nullptr)
      return serverLabel(holder->occupantServer) + holder->occupantName;
    return isOfType(kBaseSite) && city.resources.size() < city.commonBaseNum ? baseSiteName() : "";
  }

  void waitCityInfo(float) {
    // The answer may be that for a place whose window was closed before it came.
    const auto& message = GlobelValue::s_worldCityMsg;
    if (!take<Packet_S2C_WorldCityMsg>(this) || message.cityId != u32(m_cityId) || message.resId != u32(m_resId))
      return;
    unschedule(&WarFightResItemInfo::waitCityInfo);
    const std::string values[] = {cityName(m_cityId), yieldOf(m_cityId, place()), holderText(),
                                  isOfType(kBaseSite)   ? gameText("worldfight.label.text32")
                                  : isOfType(kResource) ? gameText("worldfight.label.text45")
                                                        : "",
                                  message.msgValue == -1 ? "" : figure(message.msgValue)};
    for (int row = 0; const std::string& value : values) label(this, value, {380, 370 - 30 * row++}, 16, kCream);
    m_msgLabel->setText(message.text);
  }

  void askToOccupy() {
    const auto offer = [] {
      const i64 made = standing().occupyCount, price = occupationPrice(made);
      return made < kFoodOccupations ? gameText("worldfight.label.text46", price, kFoodOccupations - made)
                                     : gameText("worldfight.label.text47", price);
    };
    confirm(this, offer, [this] {
      m_made = standing().occupyCount;
      const i64 price = occupationPrice(m_made);
      if (standing().occupyCount >= kFoodOccupations)
        return price > player::gold() ? tell("worldfight.label.text49") : occupy();
      if (price > warFood()) return tell("worldfight.label.text48");
      ++standing().occupyCount;
      occupy();
    });
  }

  void occupy() {
    ask(this, Packet_C2S_WorldCityBaseOccupy::of(m_cityId, m_resId), {kFought, kError},
        &WarFightResItemInfo::waitBattleRes, {.layer = true});
  }

  void waitBattleRes(float) {
    const u32 answer = take(this, {kFought, kError}, {.any = true});
    if (answer == kError) standing().occupyCount = m_made;
    if (answer != kFought) return;
    removeFromParent();
    playReport(Replay::announced());
  }

  void giveUp() {
    confirm(this, "worldfight.label.text249", [this] {
      if (!isOwn()) return;
      if (ownBases().size() <= 1) return toast("worldfight.label.text59");
      ask(this, Packet_C2S_WorldCityBaseDrop::of(m_cityId), {kDropped, kError}, &WarFightResItemInfo::waitDropBase,
          {.layer = true});
    });
  }

  void waitDropBase(float) {
    if (take(this, {kDropped, kError}, {.any = true}) == kDropped) removeFromParent();
  }

  void leaveMsg(std::string text) {
    Packet_C2S_WorldCityMsg::of(m_cityId, m_resId, text).send();
    openWarWindow("WarFightResItemInfo", jsonOf({{"cityId", m_cityId}, {"resId", m_resId}}));
    removeFromParent();
  }

  const int m_cityId, m_resId;
  u32 m_made = 0;  // occupations before the one that he has ordered
  Label* m_msgLabel;
};

const Door kDoor = door(
    "WarFightResItemInfo",
    [](const Open& open) -> Node* {
      return make<WarFightResItemInfo>(jsonInt(open.p, "cityId"), jsonInt(open.p, "resId"));
    },
    R"({"cityId": 2, "resId": 3})");

}  // namespace

}  // namespace citywar
