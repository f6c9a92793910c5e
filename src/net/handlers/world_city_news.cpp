#include "net/handlers/world_city_news.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/lookups/world_lookups.h"
#include "config/texts.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/chat.h"
#include "state/answers.h"
#include "state/chat_lines.h"
#include "state/chat_markup.h"
#include "state/globel_value.h"

namespace Handlers::news {
namespace {

constexpr u8 kWarChannel = 10;
constexpr int kClosingHour = 22;

void post(const std::string& line) { chat::pushChat(chat::makeLine(kWarChannel, chat::kPlainText, line)); }

// The record's name; without a record the marker stays in the line.
std::string nameOr(XmlRecord record, const char* marker) {
  return record ? chat::highlighted(record.text("name")) : marker;
}

XmlRecord master(u32 id) { return TypeLookups::getWorldFightType(id); }

std::string timeOfDay(int hour, int minute) { return strf("%d:%02d", hour, minute); }

}  // namespace

void battleDeclared(u32 masterId, u32 cityId, u32 applyTime) {
  const std::tm start = clocks::local(applyTime);
  const std::tm end = clocks::local(i64(applyTime) + kBattleSeconds);
  std::string wording = TextTools::getGameString("worldfight.label.text281");
  if (start.tm_hour == kClosingHour) TextTools::replaceStr(wording, "————{3}", " ");
  const std::string until =
      end.tm_hour >= kClosingHour ? timeOfDay(kClosingHour, 0) : timeOfDay(end.tm_hour, end.tm_min);
  post(config::fillMarkers(wording,
                           {nameOr(master(masterId), "{0}"), nameOr(StoreLookups::getWorldMapCityItem(cityId), "{1}"),
                            timeOfDay(start.tm_hour, start.tm_min), until}));
}

int world_city_battle_apply_notify_continue(u32 cityId) {
  if (Answers::isRaised(Protocol::Packet_S2C_ChatMsg::kId) && GlobelValue::newChatMsg) return 0;
  std::string line = TextTools::getGameString("worldfight.label.text282");
  TextTools::replaceStr(line, "{-1}", chat::linkStart("325," + std::to_string(cityId)));
  TextTools::replaceStr(line, "{-2}", chat::kLinkEnd);
  post(line);
  return 1;
}

void battleBegun(u32 attacker, u32 defender) {
  post(gameText("worldfight.label.text280", nameOr(master(attacker), "{0}"), nameOr(master(defender), "{1}")));
}

void masterDefeated(u32 loser, u32 winner) {
  post(gameText("worldfight.label.text337", nameOr(master(loser), "{0}"), nameOr(master(winner), "{1}")));
}

void masterBetrayed(u32 masterId, const std::string& playerName, const std::string& serverId) {
  if (!master(masterId)) return;
  const auto server = GlobelValue::gameServerNames.find(serverId);
  const bool named = server != GlobelValue::gameServerNames.end() && !server->second.empty();
  const std::string traitor = chat::escaped(named ? "[" + server->second + "]" + playerName : playerName);
  const std::string betrayed = chat::highlighted(master(masterId).text("name"));
  post(gameText("worldfight.label.text283", chat::highlighted(traitor), betrayed, betrayed));
}

void warWon(u32 masterId) {
  if (masterId == 0 || !master(masterId)) return;
  post(gameText("worldfight.label.text284", chat::highlighted(master(masterId).text("name"))));
}

void scourgeStruck(u32 cityId, u32 eventId) {
  const XmlRecord city =
      config::table(XML_NAME::WorldFightMap, config::FileCheck::Clear).children("Object").byIdent(cityId);
  const XmlRecord troop = WorldLookups::getScourgeEventInfoById(eventId).child("Troop");
  if (city && troop) post(gameText("worldfight.label.text390", city.text("name"), troop.text("name")));
}

}  // namespace Handlers::news
