#include "host/server/session.h"

#include "net/command_table.h"
#include "net/login_request.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/account.h"
#include "protocol/chat.h"
#include "protocol/city.h"
#include "protocol/keep_alive.h"
#include "protocol/master.h"
#include "state/cooldowns.h"

using namespace Protocol;

namespace practice {
namespace {

enum AnswerId : u32 {
  kLoginResult = 2113,
  kAccountInfo = 2122,
  kNameResult = 2123,
  kCreateResult = 2124,
  kRandomName = 2125,
  kBroadcast = 2133,
  kBuildings = 2152,
  kQueues = 2154,
  kRaised = 2155,
  kCharacter = 2162,
  kCooldowns = 2163,
  kLoadEnd = 2164,
  kPurse = 2165,
  kCalendar = 2202,
  kWaitBoughtOff = 2357,
  kLordLevel = 3700,
};

constexpr u8 kYes = 1, kNo = 2;  // to a name and to a new role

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

bool Session::serve(Dedude::Buffer& request) {
  static const std::map<u32, Row> kRows = {
      row<Packet_C2S_KeepActive>(kNothing),
      row<Packet_C2S_Login>(kNothing),
      row<Packet_C2S_LOGOUT>(kLogin),
      row<Packet_C2S_RandName>(kLogin),
      row<Packet_C2S_AccountCreateName>(kLogin),
      row<Packet_C2S_AccountCreate>(kLogin),
      row<Packet_C2S_LoadCharInfo>(kRole),
      row<Packet_C2S_CityLvlUp>(kRole),
      row<Packet_C2S_DeleteCDTime>(kRole),
      row<Packet_C2S_MasterLoadExp>(kRole),
  };
  const std::lock_guard guard(world_.lock);
  const u32 id = request.commandId();
  const auto found = kRows.find(id);
  const Needs needs = found == kRows.end() ? kLogin : found->second.needs;
  if (needs != kNothing && loginName_.empty()) {
    logInfo("practice: request %u came before a login", id);
    return false;
  }
  if (found == kRows.end() || (needs == kRole && !role())) {
    logInfo("practice: no answer to %s (%u)", CCCmdS_2_CProcess::nameOf(id), id);
    return true;
  }
  request.rewindToFields();
  found->second.serve(*this, request);
  return !ended_;
}

void Session::on(const Packet_C2S_KeepActive&) {
  Packet_S2C_KeepActive sign;
  sign.serverTime = clocks::now();
  send(sign.kId, sign);
}

void Session::on(const Packet_C2S_Login& login) {
  Packet_S2C_LoginResult result;
  if (login.account.empty() || login.sign != loginSignature(login.account, login.authFlag)) {
    logInfo("practice: a login was refused");
    result.failed = ended_ = true;
  } else {
    loginName_ = login.account;
    result.accountState = role() != nullptr;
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
  Packet_S2C_AccountInfo account;
  account.roleName = role()->name;
  send(kAccountInfo, account);
  send(kCharacter, role()->character);
  send(kCooldowns, Packet_S2C_CharTimeInfo());

  Packet_S2C_GameTimeUpdate calendar;
  calendar.year = 184;
  send(kCalendar, calendar);

  Packet_S2C_CitysInfo city;
  for (const auto& [building, level] : role()->levels)
    city.buildings.push_back({.buildingId = building, .level = level});
  send(kBuildings, city);
  sendQueues();
  inviteToDrill();
  send(kLoadEnd);
}

void Session::on(const Packet_C2S_MasterLoadExp&) {
  Packet_S2C_LoadMasterExp lord;
  lord.level = 1;
  send(kLordLevel, lord);
}

void Session::on(const Packet_C2S_CityLvlUp& order) {
  Packet_S2C_CityLvlUp answer;
  answer.buildingId = order.buildingId;
  answer.result = !role()->raise(order.buildingId);
  if (answer.result == 0) answer.level = role()->levels[order.buildingId];
  sendPurse();
  sendQueues();
  send(kRaised, answer);
}

void Session::on(const Packet_C2S_DeleteCDTime& order) {
  Packet_S2C_DeleteCDTime answer;
  answer.kind = order.kind;
  answer.index = order.index;
  answer.result = !(order.kind == kBuildQueueKind && role()->finishQueue(order.index));
  sendPurse();
  send(kWaitBoughtOff, answer);
}

void Session::sendQueues() {
  Packet_S2C_CityBuildTime times;
  times.queueCount = Role::kBuildQueues;
  for (size_t queue = 0; queue < Role::kBuildQueues; ++queue) times.queues[queue].start(role()->secondsLeft(queue));
  send(kQueues, times);
}

void Session::sendPurse() {
  const Packet_S2C_CharInfo& lord = role()->character;
  Packet_S2C_UpdateBenefit purse;
  purse.silver = lord.silver;
  purse.gold = lord.gold;
  purse.orders = lord.orders;
  purse.food = lord.food;
  purse.soldiers = lord.soldiers;
  send(kPurse, purse);
}

void Session::inviteToDrill() {
  Packet_S2C_BroadMsg notice;
  notice.lifetime = 24 * 60 * 60;
  notice.interval = 1;
  notice.text = strf("<a href='%s%s'>校场正在演武，点此观战：主公的五员大将对阵校场教头，胜负即将揭晓！</a>",
                     webAddress_.c_str(), World::drillPath(*role()).c_str());
  send(kBroadcast, notice);
}

}  // namespace practice
