#include "host/server/session.h"

#include "config/lookups/state_lookups.h"
#include "config/office_power.h"
#include "host/server/sample_book.h"
#include "host/server/samples/items_equip.h"
#include "net/command_table.h"
#include "net/login_request.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "protocol/chat.h"
#include "protocol/city.h"
#include "protocol/keep_alive.h"
#include "protocol/ranking.h"

using namespace Protocol;

namespace practice {
namespace {

enum AnswerId : u32 {
  kLoginResult = Packet_S2C_LoginResult::kId,
  kNameResult = Packet_S2C_CreateNameResult::kId,
  kCreateResult = Packet_S2C_CreateResult::kId,
  kRandomName = Packet_S2C_RandName::kId,
  kBroadcast = Packet_S2C_BroadMsg::kId,
  kBuildings = Packet_S2C_CitysInfo::kId,
  kCharacter = Packet_S2C_CharInfo::kId,
  kLoadEnd = Packet_S2C_CharLoadEnd::kId,
  kCalendar = Packet_S2C_GameTimeUpdate::kId,
  kPower = Packet_S2C_RankPowerAttriInfo::kId,
};

constexpr u8 kYes = 1, kNo = 2;  // to a name and to a new role

void tellPower(Reply& reply) {
  const auto powers = reply.lord.powers();
  if (powers.empty()) return;
  Packet_S2C_RankPowerAttriInfo power = reply.lord.bonuses;
  for (const auto& [general, own] : powers) power.generals.push_back({general, own});
  power.power = reply.lord.profile().power;
  power.prestigeRate = office_power::rateOf(reply.lord.character.prestige);
  reply(kPower, power);
}

void introduce(Reply& reply) {
  Lord& lord = reply.lord;
  dress(lord);
  lord.character.bagUsed = lord.bagUsed();
  lord.character.battleFlagCount = flagsInHouse(lord);
  lord.character.cityBattleCredit = lord.owns(cost_type::kCityBattleCredit);
  // The VIP level comes first with the character, else the game would take it for a new one.
  reply(kCharacter, lord.character);
  reply.account();
  reply.stocks();
  reply.timers();

  Packet_S2C_GameTimeUpdate calendar;
  calendar.year = 184;
  reply(kCalendar, calendar);

  Packet_S2C_CitysInfo city;
  for (const auto& [building, level] : lord.levels) city.buildings.push_back({.buildingId = building, .level = level});
  reply(kBuildings, city);
  reply.queues();
  tellPower(reply);
}

void inviteToDrill(Reply& reply) {
  Packet_S2C_BroadMsg notice;
  notice.lifetime = 24 * 60 * 60;
  notice.interval = 1;
  notice.text = strf("<a href='%s'>校场正在演武，点此观战：主公对阵校场教头，胜负即将揭晓！</a>",
                     reply.reportLink(reply.report({.enemy = "校场教头"})).c_str());
  reply(kBroadcast, notice);
}

}  // namespace

template <class Request>
std::pair<const u32, Session::Row> Session::row(Needs needs) {
  return {Request::kId, {needs, [](Session& self, Dedude::Buffer& fields) { self.on(read<Request>(fields)); }}};
}

template <class... Fields>
void Session::send(u32 id, const Fields&... fields) {
  Dedude::Buffer buffer;
  write(buffer, id, fields...);
  answers_.emplace_back(buffer.bytes());
}

void Session::send(std::vector<std::string> answers) {
  std::move(answers.begin(), answers.end(), std::back_inserter(answers_));
}

bool Session::serve(Dedude::Buffer& request) {
  static const std::map<u32, Row> kRows = {
      row<Packet_C2S_KeepActive>(kNothing),
      row<Packet_C2S_Login>(kNothing),
      row<Packet_C2S_LOGOUT>(kLogin),
      row<Packet_C2S_RandName>(kLogin),
      row<Packet_C2S_AccountCreateName>(kLogin),
      row<Packet_C2S_AccountCreate>(kLogin),
      row<Packet_C2S_LoadCharInfo>(kLord),
  };
  const std::lock_guard guard(world_.lock);
  const u32 id = request.commandId();
  const auto found = kRows.find(id);
  const Needs needs = found == kRows.end() ? kLogin : found->second.needs;
  if (needs != kNothing && loginName_.empty()) {
    logInfo("practice: request %u came before a login", id);
    return false;
  }
  if (found != kRows.end() && (needs != kLord || lord())) {
    request.rewindToFields();
    found->second.serve(*this, request);
    serveFromSamples(request);  // which may have something to add
  } else if (!serveFromSamples(request)) {
    logInfo("practice: no answer to %s (%u)", CCCmdS_2_CProcess::nameOf(id), id);
    unanswered.insert(id);
  }
  return !ended_;
}

bool Session::serveFromSamples(Dedude::Buffer& request) {
  const auto page = sampleBook().byRequest.find(request.commandId());
  if (page == sampleBook().byRequest.end() || !lord()) return false;
  Reply reply(*lord(), world_);
  try {
    for (const auto answer : page->second.answerers) {
      request.rewindToFields();
      answer(request, reply);
    }
  } catch (const Reply::TooPoor&) {
    logInfo("practice: the purse is too small for %s", CCCmdS_2_CProcess::nameOf(request.commandId()));
  }
  send(reply.finish());
  return true;
}

void Session::on(const Packet_C2S_KeepActive&) {
  Packet_S2C_KeepActive sign;
  sign.serverTime = clocks::now();
  send(sign.kId, sign);
  if (!lord()) return;
  Reply news(*lord(), world_);
  news.lord.replenishOrders();
  send(news.finish());
}

void Session::on(const Packet_C2S_Login& login) {
  Packet_S2C_LoginResult result;
  if (login.account.empty() || login.sign != loginSignature(login.account, login.authFlag)) {
    logInfo("practice: a login was refused");
    result.failed = ended_ = true;
  } else {
    loginName_ = login.account;
    if (world_.makesVeterans) world_.addVeteran(loginName_);
    result.accountState = lord() != nullptr;
  }
  send(kLoginResult, result);
}

void Session::on(const Packet_C2S_RandName&) {
  Packet_S2C_RandName suggestion;
  suggestion.name = world_.suggestName();
  send(kRandomName, suggestion);
}

void Session::on(const Packet_C2S_AccountCreateName& wish) {
  Packet_S2C_CreateNameResult answer;
  answer.result = world_.nameIsFree(wish.name) ? kYes : kNo;
  send(kNameResult, answer);
}

void Session::on(const Packet_C2S_AccountCreate& wish) {
  Packet_S2C_CreateResult answer;
  answer.result = world_.addRole(loginName_, wish.name, wish.choice) ? kYes : kNo;
  send(kCreateResult, answer);
}

void Session::on(const Packet_C2S_LoadCharInfo&) {
  world_.lastEntered = lord();
  // The features speak after the lord is introduced, but he is introduced as they have left him.
  Reply news(*lord(), world_);
  if (lord()->isVeteran) {
    for (const auto tell : sampleBook().atLogin) tell(news);
  }
  for (const auto tell : sampleBook().atEveryLogin) tell(news);
  if (world_.invitesToDrill) inviteToDrill(news);
  Reply introduction(*lord(), world_);
  introduce(introduction);
  send(introduction.finish());
  send(news.finish());
  send(kLoadEnd);
}

}  // namespace practice
