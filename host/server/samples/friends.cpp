#include "host/server/sample.h"
#include "protocol/requests/player.h"

namespace {

constexpr char kDone[] = R"({"result": 1000})";

}  // namespace

WEB_SAMPLE("/player_info") { return kDone; }
WEB_SAMPLE("/send_gift") { return kDone; }
WEB_SAMPLE("/invite_list") { return R"([{"user_id": "22"}])"; }
WEB_SAMPLE("/invite_friend") {
  return R"({"result": 1000, "resultdata": {"invite_count": 13, "item_name": "军令*1"}})";
}
WEB_SAMPLE("/receive_gift") {
  return R"({"result": 1000, "resultdata": {"gift_count": 16, "item_name": "银币*5000"}})";
}
WEB_SAMPLE("/restnew/shareawards") { return R"({"status": 0})"; }

WEB_SAMPLE("/message_block") {
  const bool on = request.body.find("true") != std::string::npos;
  return on ? R"({"message_blocked": "true"})" : R"({"message_blocked": "false"})";
}

WEB_SAMPLE("/ranking") {
  return R"({"rank_count": 3, "invite_count_today": 12, "gift_count_today": 15,
    "notice_text": "每日互赠，好礼不断", "notice_url": "http://127.0.0.1/notice",
    "rank_data": [
      {"rank": 1, "loginname": "11", "kakao_nick": "阿瞒", "nickname": "曹孟德", "fighting_power": "980000", "message_blocked": 3},
      {"rank": 2, "loginname": "10", "kakao_nick": "我", "nickname": "主公", "fighting_power": "860000", "message_blocked": 1},
      {"rank": 3, "loginname": "12", "kakao_nick": "碧眼儿", "nickname": "孙仲谋", "fighting_power": "720000", "message_blocked": 4}],
    "giftdata": [{"user_id": "12", "kakao_nick": "碧眼儿", "gift_sid": "501", "gift_title": "碧眼儿送来一份礼物"}]})";
}

FALLBACK(Packet_C2S_LoadRankPowerSelfInfo) {}
