// The Korean edition's friends: ranking, invitations and gifts.

#include "engine/scheduler.h"
#include "net/web/service.h"
#include "platform/settings.h"
#include "platform/threads.h"
#include "protocol/account.h"
#include "protocol/ranking.h"
#include "protocol/requests/player.h"
#include "state/globel_value.h"
#include "state/player.h"

using namespace web;
using User = GameUserData;
using Text = CCGameHttp::Text;

namespace {

// The values of "message_blocked" in a row of the ranking.
constexpr char kBlocked[] = "1", kNotBlocked[] = "2", kGiftSent[] = "4";

/// A form as the friend service wants it: sent with "&" between its pairs, signed without.
struct Pairs {
  Pairs(std::initializer_list<std::pair<const char*, Part>> pairs) {
    for (const auto& [name, value] : pairs) {
      body += (body.empty() ? "" : "&") + form("%s=%s", {name, value});
      signParams += name + ("=" + value.text);
    }
  }

  std::string body, signParams;
};

Pairs rankData() {
  return {{"serverid", User::s_serverInfo.id()},
          {"nickname", std::string(GlobelValue::accinfo.roleName)},
          {"level", player::cityLevel()},
          {"exp", 0},
          {"fighting_power", static_cast<int>(GlobelValue::selfRankPowerInfo.fighting_power)},
          {"fame", 1}};
}

void refreshFightingPower() { Protocol::Packet_C2S_LoadRankPowerSelfInfo().send(); }

void forgetFriends() {
  User::s_rank_count = User::s_invited_count_today = User::s_gift_count_rank = User::s_gift_count_today = 0;
  User::s_notice_text.clear();
  User::s_notice_url.clear();
  User::s_rank_data.clear();
  User::s_gift_data.clear();
  User::s_kakao_friends.clear();
  User::s_kakao_app_friends.clear();
}

void readFriends(const Json::Value& list, std::map<std::string, User::Record>& friends) {
  for (const Json::Value& item : listIn(list)) {
    User::Record record = recordOf(item, {"user_id", "nickname"});
    record["profile_image_url"] = withoutBackslashes(jsonText(item, "profile_image_url"));
    friends[record["user_id"]] = record;
  }
}

void readRanking(const Answer& answer) {
  const Json::Value& ranking = answer.json;
  if (!ranking) return;
  User::s_rank_count = jsonInt(ranking, "rank_count");
  User::s_invited_count_today = jsonInt(ranking, "invite_count_today");
  User::s_gift_count_rank = jsonInt(ranking, "gift_count");
  User::s_gift_count_today = jsonInt(ranking, "gift_count_today");
  User::s_notice_text = jsonText(ranking, "notice_text");
  User::s_notice_url = withoutBackslashes(jsonText(ranking, "notice_url"));
  for (const Json::Value& item : jsonList(ranking, "rank_data")) {
    User::Record row =
        recordOf(item, {"loginname", "serverid", "serverno", "name", "kakao_nick", "nickname", "fighting_power"});
    for (const char* key : {"rank", "message_blocked", "estimated_time"}) row[key] = std::to_string(jsonInt(item, key));
    User::s_rank_data.push_back(row);
  }
  for (const Json::Value& item : jsonList(ranking, "giftdata"))
    User::s_gift_data.push_back(recordOf(item, {"user_id", "kakao_nick", "gift_sid", "gift_title"}));

  const Json::Value friends = parseJson(User::s_firendsJson);
  readFriends(jsonMember(friends, "friends_info"), User::s_kakao_friends);
  readFriends(jsonMember(friends, "app_friends_info"), User::s_kakao_app_friends);
  if (friends) WebResults::getKakaoRankEnd = "true";
}

void markInvited(Text userId) {
  const auto found = User::s_kakao_friends.find(userId);
  if (found != User::s_kakao_friends.end()) found->second["hasinvited"] = "true";
}

void setMessageState(Text userId, const char* state) {
  const auto row = std::find_if(User::s_rank_data.begin(), User::s_rank_data.end(),
                                [&](User::Record& row) { return row["loginname"] == userId; });
  if (row != User::s_rank_data.end()) (*row)["message_blocked"] = state;
}

}  // namespace

bool CCGameHttp::askFriendService(std::string& endText, Text path, Text body, Text signParams, Reader read) {
  endText.clear();
  return start({[&] { return httpPost(path, body, signParams, User::s_loginname); }, read, falseIfEmpty(endText)});
}

bool CCGameHttp::getKakaoRank() {
  const Pairs data = rankData();
  const auto read = [this](const Answer& answer) {
    if (answer.succeeded()) followWith(httpPost("/ranking", {}, kNoParams, User::s_loginname), readRanking);
  };
  if (!askFriendService(getKakaoRankEnd, "/player_info", data.body, data.signParams, read)) return false;
  refreshFightingPower();
  forgetFriends();
  return true;
}

bool CCGameHttp::invitedFriendCheck(Text) {
  return askFriendService(invitedCheckEnd, "/invite_list", {}, kNoParams, [](const Answer& answer) {
    if (answer.json.isNull()) return;
    for (auto& [id, record] : User::s_kakao_friends) record["hasinvited"] = "false";
    for (const Json::Value& item : listIn(answer.json)) markInvited(jsonText(item, "user_id"));
    invitedCheckEnd = "true";
  });
}

bool CCGameHttp::invitedFriend(Text userId) {
  const Pairs data{{"user_id", userId}, {"serverid", User::s_serverInfo.id()}};
  return askFriendService(invitedEnd, "/invite_friend", data.body, data.signParams, [userId](const Answer& answer) {
    if (!answer.succeeded()) {
      invitedEnd = jsonText(answer.json, "error");
      return;
    }
    User::s_invite_count = jsonInt(jsonMember(answer.json, "resultdata"), "invite_count");
    if (User::s_invited_count_today < std::numeric_limits<int>::max()) ++User::s_invited_count_today;
    markInvited(userId);
    invitedEnd = jsonText(jsonMember(answer.json, "resultdata"), "item_name");
  });
}

bool CCGameHttp::sendGift(Text userId) {
  const Pairs data{{"user_id", userId}, {"serverid", User::s_serverInfo.id()}};
  return askFriendService(sendGiftEnd, "/send_gift", data.body, data.signParams, [userId](const Answer& answer) {
    if (!answer.succeeded()) return;
    setMessageState(userId, kGiftSent);
    sendGiftEnd = "true";
  });
}

bool CCGameHttp::reciveGift(Text giftId) {
  const Pairs data{{"gift_sid", giftId}, {"serverid", User::s_serverInfo.id()}};
  return askFriendService(getGiftRevEnd, "/receive_gift", data.body, data.signParams, [giftId](const Answer& answer) {
    if (!answer.succeeded()) return;
    std::erase_if(User::s_gift_data, [&](User::Record& gift) { return gift["gift_sid"] == giftId; });
    User::s_gift_count_today = jsonInt(jsonMember(answer.json, "resultdata"), "gift_count");
    getGiftRevEnd = jsonText(jsonMember(answer.json, "resultdata"), "item_name");
  });
}

bool CCGameHttp::messageBlock(bool blocked) {
  const Pairs data{{"message_blocked", blocked ? "true" : "false"}};
  return askFriendService(getMsgBlockEnd, "/message_block", data.body, data.signParams, [](const Answer& answer) {
    if (answer.json.isNull()) return;
    setMessageState(User::s_kakao_userid, jsonText(answer.json, "message_blocked") == "false" ? kNotBlocked : kBlocked);
    getMsgBlockEnd = "true";
  });
}

bool CCGameHttp::hanguoRankInfo() {
  if (scheduler().isScheduled(this, &CCGameHttp::rankInfo)) return true;
  refreshFightingPower();
  scheduler().schedule(this, &CCGameHttp::rankInfo, static_cast<float>(settings::number("web.rankReportSeconds")));
  return true;
}

void CCGameHttp::rankInfo(float) {
  const Pairs data = rankData();
  Transfer transfer = httpPost("/player_info", data.body, data.signParams);
  transfer.headers.insert(transfer.headers.begin() + 1, getAuthBasic(User::s_loginname, {}));
  threads::start([transfer] { perform(transfer); });
  refreshFightingPower();
}
