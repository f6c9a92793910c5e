#include "citywar/battlefield/field_bar.h"

#include "citywar/war_map/war_bar.h"
#include "state/data_utils.h"
#include "ui/kit/countdown.h"
#include "ui/kit/replay.h"

namespace citywar {

namespace {

constexpr const char* kOutcomes[] = {"TZTX003", "TZTX002", "TZTX003"};  // nobody, the attackers, the defenders

}  // namespace

WarFightBattleFieldUILayer::WarFightBattleFieldUILayer() {
  GlobelValue::s_isMasterLost = false;
  fitToScreen(this);
  picture(this, "a125.png", {400, 440});
  Menu* menu = addMenuTo(this);
  addWarChatButton(menu);
  button(menu, {"c47", "battle.group.text11", {730, 30}}, {this, [] { goBack(); }});
  leftTitle = label(this, {}, {250, 455}, 15, kPaleYellow);
  rightTitle = label(this, {}, {550, 455}, 15, kPaleYellow);
  timeLabel = label(this, {}, {400, 390}, 15);
  cityLabel = label(this, {}, {400, 410}, 15, kGreen);
  watchAnswers<Packet_S2C_WorldCityBattleStartCurTime>(this, &WarFightBattleFieldUILayer::waitBattleStartCurTime);
  watchAnswers<Packet_S2C_WorldCityOver>(this, &WarFightBattleFieldUILayer::listner, 0.5f);
}

void WarFightBattleFieldUILayer::waitBattleStartCurTime(float) {
  if (!take<Packet_S2C_WorldCityBattleStartCurTime>(this)) return;
  const auto clock = GlobelValue::s_worldCityBattleStartCurTime;
  cityLabel->setText(cityName(clock.cityId));
  if (clock.started) showEffect("TZTX001");
  countdown(
      timeLabel,
      [clock] {
        return Countdown{clock.secondsLeft, clock.receivedAt}.left();
      },
      [phase = gameText(clock.phase ? "worldfight.label.text134" : "worldfight.label.text133")](i64 left) {
        return left > 0 ? phase + CCDataUitls::getTimeMiniteStr(left) : phase;
      });
}

void WarFightBattleFieldUILayer::showEffect(const std::string& name) {
  playOnce(this, {name + "_%02d.png", 10, 1.2f}, kScreenCentre, 10);
}

void WarFightBattleFieldUILayer::showOutcome(u32 outcome) {
  if (outcome < std::size(kOutcomes)) showEffect(kOutcomes[outcome]);
}

void WarFightBattleFieldUILayer::updateTitleLabel(const Packet_S2C_WorldCityBattlePlayer& side, u32 playersLeft) {
  const std::string name = (side.masterId ? sideName(side.masterId) : gameText("worldfight.label.text132")) +
                           gameText("worldfight.label.text8");
  const std::string counts = strf("[%u/%u]", playersLeft, side.playersInAll);
  if (side.side == kAttackers) leftTitle->setText(name + counts);
  if (side.side != kDefenders) return;
  rightTitle->setText(counts + name);
  defendersNeutral = side.masterId == 0;
}

void WarFightBattleFieldUILayer::updatePlayerNum(const Packet_S2C_WorldCityBattleResult& result) {
  for (const auto& [side, record] : GlobelValue::s_worldCityBattlePlayer)
    updateTitleLabel(record, side == kAttackers ? result.attackersLeft : result.defendersLeft);
}

std::string WarFightBattleFieldUILayer::serverLabelOf(BattleSide side, const std::string& serverId) const {
  return side == kDefenders && defendersNeutral ? "" : serverLabel(serverId);
}

void WarFightBattleFieldUILayer::showReportLink(const Packet_S2C_WorldCityBattleResult& result) {
  if (!onStage()) return;
  const std::string text =
      serverLabelOf(kAttackers, result.attackerServer) + result.attackerName +
      gameText("worldfight.battle.label.text2") + serverLabelOf(kDefenders, result.defenderServer) +
      result.defenderName +
      gameText(result.attackerWon ? "worldfight.battle.label.text3" : "worldfight.battle.label.text4") +
      gameText("worldfight.battle.label.text5");
  const auto reportLinkCallback = [id = result.reportId, server = result.reportServer] {
    if (id != 0) playReport({.id = reportId(id), .host = serverAddress(server)});
  };
  CCNoticeLayer::sharedNoticeLayer1(kWarWindowZ, true)
      ->showMsgContByClickLeftAlignment(text, kToastGreen, 5, 352, {this, reportLinkCallback});
}

void WarFightBattleFieldUILayer::listner(float) {
  if (take<Packet_S2C_WorldCityOver>(this)) {
    unschedule(&WarFightBattleFieldUILayer::listner);
    if (ownSide() != 0) openWarWindow("WarFightReward");
  }
  if (!std::exchange(GlobelValue::s_isMasterLost, false)) return;
  if (GlobelValue::s_worldCityMasterLost.lostSide != ownSide()) return toastFallenSide();
  unschedule(&WarFightBattleFieldUILayer::listner);
  noticeThen("worldfight.label.text340", {this, [] { goBack(); }}, kWarWindowZ);
}

}  // namespace citywar
