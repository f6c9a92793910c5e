#include "citywar/armies/purchases.h"
#include "citywar/cities/army_slots.h"
#include "citywar/cities/message_input.h"
#include "citywar/cities/schedule_panel.h"
#include "citywar/war_map/war_prices.h"
#include "config/lookups/store_lookups.h"
#include "platform/clock.h"
#include "state/own_player.h"

namespace citywar {

namespace {

constexpr int kScheduleTag = 1004, kBattleSeconds = 5400, kFirstHour = 4, kLastHour = 21, kPaidApplyVip = 2;

const WorldCityMsgInfo* ownMessage() {
  return findIf(sideMessages(), [](const auto& message) { return isMe(message.senderName, message.senderServer); });
}

i64 endOf(const WorldCityBattleApplyInfo& application) { return i64(application.applyTime) + kBattleSeconds; }

// A city of the war, and what the player can do about it.
class WarFightCityInfo : public ModalLayer {
 public:
  WarFightCityInfo(int cityId, bool adjacent)
      : ModalLayer({.back = "UI/a/a114.png", .closeAt = {765, 445}, .menuZ = 1}), cityId(cityId), adjacent(adjacent) {
    plate(this, "UI/a/a545_1.png", {400, 380}, {724, 86});
    plate(this, "UI/a/a545.png", {400, 147}, {724, 232});
    titleBar = plate(this, "UI/a/a522.png", {400, 245}, {750, 36});
    for (int i = 0; i < 12; ++i) {
      Node* cell = plate(this, "UI/a/a545_2.png", {105 + 112 * (i % 6), 400 - 39 * (i / 6)}, {106, 30});
      Label* text = labelOn(cell, i % 2 ? "" : numberedText(18 + i / 2), 16, kPaleGreen);
      if (i % 2) valueLabels[i / 2] = text;
    }
    addSideButtons();
    watchAnswers<Packet_S2C_WorldCityInfo>(this, &WarFightCityInfo::waitCityInfo);
    watchAnswers<Packet_S2C_WorldCityArmyMove>(this, &WarFightCityInfo::waitArmyMove);
    notifications::observe(figure(Packet_S2C_WorldCityBattleApplyInfo::kId), {this, &WarFightCityInfo::noteDeclared});
    // A comrade may declare war on it, too.
    notifications::observe(figure(Packet_S2C_WorldCityBattleApplyNotify::kId),
                           {this, [cityId] { Packet_C2S_WorldCityBattleApplyInfo::of(cityId).send(); }});
    askThen(this, Packet_C2S_WorldCityInfo::of(cityId), [] {}, {.layer = true});
  }

 private:
  void addSideButtons() {
    button(menu, {.looks = "c208", .text = "worldfight.label.text29", .at = {700, 205}, .colour = kCream},
           {this, &WarFightCityInfo::toggleSchedule});
    label(this, "worldfight.label.text107", {700, 170}, 18, kYellow);
    Menu* purchases = addMenuTo(this, 1);
    purchases->showWhile({this, [this] { return armyView && !ownArmies().empty(); }});
    for (bool levels : {false, true}) {
      button(purchases,
             {.looks = "c208",
              .text = levels ? "worldfight.label.text101" : "worldfight.label.text102",
              .at = {700, levels ? 95 : 140},
              .colour = kCream},
             {this, [this, levels] {
                offerStatusesForAll(false, levels, {this, &WarFightCityInfo::armyOperationRes});
              }});
    }
    const auto chooseAll = [this] {
      if (armyView) armyView->chooseAll(chooseAllButton->ticked());
    };
    chooseAllButton = menu->add(make<TickBox>(false, TapCallback{this, chooseAll}), {680, 55});
    label(this, "worldfight.label.text373", {720, 55}, 18, kCream);
  }

  void waitCityInfo(float) {
    const auto& city = GlobelValue::s_worldCityInfo;
    // The answer may be that of a window which was closed before it came.
    if (!take<Packet_S2C_WorldCityInfo>(this) || city.cityId != u32(cityId)) return;
    unschedule(&WarFightCityInfo::waitCityInfo);
    owner = city.zoneId;
    const XmlRecord record = cityRecord(cityId);
    if (!record) return;
    label(this, record.text("name"), {400, 440}, 22, kPaleYellow);
    const Run values[] = {{sideName(owner)},
                          defenceRun(city.defence, cityId),
                          situationRun(city.battleState == 1),
                          {config::markerText(record.number("ration") * SideStrength().foodFactor())},
                          {figure(city.armyNum)},
                          {figure(city.commonBaseNum)}};
    for (size_t i = 0; i < valueLabels.size(); ++i) showValue(i, values[i]);
    labelOn(titleBar, gameText("worldfight.label.text24", record.text("name")), 16, kCream);
    addOperations(owner == ownSide());
    armyView = add(make<WarFightCityArmyInfoView>(cityId, chooseAllButton), {40, 30});
    watchAnswers<Packet_S2C_WorldCityArmyNumNotify>(this, &WarFightCityInfo::listener, 0.5f);
  }

  void addOperations(bool own) {
    const auto offer = [&](const char* caption, const char* icon, float x, TapCallback tap) {
      SpriteItem* item = button(menu,
                                {.looks = {"c279_2.png", "c279_1.png", "c279_3.png"},
                                 .text = caption,
                                 .at = {x, 300},
                                 .colour = kCream,
                                 .off = {-25, 0}},
                                std::move(tap));
      return overlaid(item, icon, middleOf(item) + Vec{45, 0});
    };
    if (own) {
      offer("worldfight.label.text25", "d888_5.png", 133, {this, [this] { askToMarch(false); }});
      offer("worldfight.label.text26", "d888_2.png", 463, {this, [this] { goInto("WarFightResScene"); }});
    } else {
      offer("worldfight.label.text86", "d888.png", 133, {this, [this] { askToMarch(true); }})->setEnabled(adjacent);
      offer("worldfight.label.text87", "d888_4.png", 463, {this, &WarFightCityInfo::applyForBattle})
          ->setEnabled(adjacent);
    }
    offer("worldfight.label.text28", "d888_1.png", 298, {this, [this] { goInto("WarFightBattleFieldScene"); }});
    if (standing().messageFlag && (own || adjacent))
      messageCaption = captionOf(offer(ownMessage() ? "worldfight.label.text374" : "worldfight.label.text88",
                                       "d888_3.png", 628, {this, &WarFightCityInfo::writeMessage}));
  }

  void listener(float) {
    if (take<Packet_S2C_WorldCityArmyNumNotify>(this))
      valueLabels[4]->setText(figure(GlobelValue::s_worldCityInfo.armyNum));
    if (const WorldCityInfo* listed = listedCity(cityId)) showValue(2, situationRun(inBattle(*listed)));
  }

  void showValue(size_t i, const Run& value) {
    valueLabels[i]->setText(value.text.str());
    valueLabels[i]->setColour(value.colour);
  }

  // Whenever battles begin or end, the game asks for the declarations on those cities too.
  void noteDeclared() {
    if (GlobelValue::s_worldCityBattleApplyInfo.cityId == u32(cityId))
      declared = GlobelValue::s_worldCityBattleApplyInfo;
  }

  void waitArmyMove(float) {
    if (!take<Packet_S2C_WorldCityArmyMove>(this)) return;
    CCProgress::closeProgress();
    armyOperationRes();
  }

  void armyOperationRes() {
    if (armyView) armyView->updateArmyInfoView();
  }

  void goInto(const char* scene) {
    push(scene, 0, {.p = jsonOf({{"cityId", cityId}})});
    director().dropUnusedTextures();
    removeFromParent();
  }

  void toggleSchedule(Object* sender) {
    if (childByTag(kScheduleTag)) return removeChildByTag(kScheduleTag);
    add(make<WarFightCityBattleTimeInfoPanel>(Vec{410, 80}, declared, static_cast<Node*>(sender)), {}, kLabelZ + 1,
        kScheduleTag);
  }

  // ---- Marches.

  void askToMarch(bool attack) {
    std::string names;
    for (u32 id : armyView->getAttackArmysMap()) names += (names.empty() ? "" : ",") + armyOf(id)->generalName;
    if (armyView->getAttackArmysMap().empty()) return toast("worldfight.label.text136", kToastYellow);
    confirm(this,
            gameText("worldfight.label.text137") + "[" + names + "]" + gameText("worldfight.label.text138") + "[" +
                cityName(cityId) + "]?",
            [this, attack] { march(attack); });
  }

  void march(bool attack) {
    const std::vector<u32> chosen = armyView->getAttackArmysMap();
    if (chosen.empty()) return toast("worldfight.label.text136", kToastYellow);
    const bool applied =
        findIf(declared.applies, [](const auto& it) { return it.masterId == ownSide() && endOf(it) > clocks::now(); });
    for (u32 id : chosen) {
      if (armyOf(id)->currentCity == u32(cityId)) {
        toast(gameText("worldfight.label.text139", StoreLookups::getGeneralInfo(id).text("name"), cityName(cityId)),
              kToastYellow);
        continue;
      }
      const auto order = marchOrder(*armyOf(id), cityId);
      if (!order || order->pathCount == 0) return;
      if (attack && !applied) return toast("worldfight.label.text178");
      order->send();
      CCProgress::openProgress();
    }
  }

  // ---- Applying for a battle.

  void applyForBattle() {
    const auto endsAtNight = [](const auto& application) {
      const int hour = clocks::local(endOf(application)).tm_hour;
      return hour < kFirstHour || hour > kLastHour;
    };
    if (findIf(declared.applies, endsAtNight)) return tell("worldfight.label.text270");
    const bool freeOneLeft = i32(standing().freeApplyCount) <= 0;
    if (freeOneLeft && (standing().applyFlag || (owner == 0 && declared.applies.empty())))
      return sendApplication(false);
    if (player::vip() < kPaidApplyVip) return toast("worldfight.label.text232", kToastYellow);
    if (!freeOneLeft) return confirm(this, "worldfight.label.text84", [this] { askPrice(); });
    question(this, {.text = gameText("worldfight.label.text84") + gameText("worldfight.label.text266"),
                    .z = kWarWindowZ,
                    .ok = "worldfight.label.text267",
                    .cancel = "dialog.cg.text5",
                    .yes = [this](bool) { askPrice(); }})
        ->titleLabel->setText(gameText("worldfight.label.text268"));
  }

  void askPrice() {
    const auto offer = [] {
      const i64 paid = standing().paidApplyCount;
      return gameText("worldfight.label.text85", applicationPrice(paid), applicationContribution(paid));
    };
    confirm(this, offer, [this] {
      const bool lacks = player::gold() < applicationPrice(standing().paidApplyCount);
      lacks ? tell("worldfight.label.error3") : sendApplication(true);
    });
  }

  void sendApplication(bool paid) {
    ask(this, Packet_C2S_WorldCityBattleApply::of(cityId, paid), &WarFightCityInfo::battleApplyRes, {.layer = true});
  }

  void battleApplyRes(float) {
    if (!take<Packet_S2C_WorldCityBattleApply>(this)) return;
    const auto& own = GlobelValue::s_worldBattleApplyRes;
    if (own.cityId == u32(cityId)) declared.applies.push_back({own.masterId, own.applyTime});
    std::string times;
    for (const std::string& time : battleTimes(own.applyTime)) times += " " + time;
    toast(gameText("worldfight.label.text83", cityName(own.cityId), times), kToastGreen);
  }

  // ---- The message for one's side.

  void writeMessage() {
    openMessageInput("worldfight.label.text228",
                     ownMessage() ? std::string(ownMessage()->text) : gameText("worldfight.label.text231"),
                     {this, &WarFightCityInfo::leaveCityMsg});
  }

  void leaveCityMsg(std::string text) {
    const auto send = [this, text] {
      Packet_C2S_WorldCityLeaveMsgAdd::of(cityId, text).send();
      GlobelValue::s_isMyChangeLeaveMsg = true;
      messageCaption->setText(gameText("worldfight.label.text374"));
    };
    const WorldCityMsgInfo* earlier = ownMessage();
    if (!earlier) return send();
    confirm(this,
            earlier->cityId == u32(cityId)
                ? gameText("worldfight.label.text375")
                : gameText("worldfight.label.text229", cityName(earlier->cityId), cityName(cityId)),
            send);
  }

  const int cityId;
  bool adjacent;
  u32 owner = 0;
  Packet_S2C_WorldCityBattleApplyInfo declared;  // the battles for this city
  Node* titleBar;
  TickBox* chooseAllButton = nullptr;
  Label* messageCaption = nullptr;
  std::array<Label*, 6> valueLabels{};
  WarFightCityArmyInfoView* armyView = nullptr;
};

const Door kDoor = door(
    "WarFightCityInfo",
    [](const Open& open) -> Node* {
      return make<WarFightCityInfo>(jsonInt(open.p, "cityId"), jsonBool(open.p, "adjacent"));
    },
    R"({"cityId": 6, "adjacent": true})");

}  // namespace

}  // namespace citywar
