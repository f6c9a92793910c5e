// Reports of a start, a registration and a new role, for those who count players.

#include "net/web/service.h"
#include "platform/settings.h"
#include "state/globel_value.h"

using namespace web;

namespace {

constexpr Setting kChannelKey{"web.channelReportKey"}, kPlatformKey{"web.platformReportKey"};

}  // namespace

bool CCGameHttp::report(Text path) {
  return start({[&] { return httpGet(path); }, logBody});
}

bool CCGameHttp::sendCreatRoleInfo(Text nickname, Text account, Text serverid, Text ip, Text eq_num, Text ad_id) {
  const std::string agent = agentOf(ad_id);
  const std::string sign = md5({account, nickname, serverid, eq_num, ip, agent, kChannelKey()});
  return report(address("/mobile/createaccount?account=%s&nickname=%s&serverid=%s&eq_num=%s&ip=%s&ad_id=%s&sign=%s",
                        {account, nickname, serverid, eq_num, ip, agent, sign}));
}

bool CCGameHttp::sendEquipInfo(Text eq_num, Text ip, Text ad_id) {
  const std::string agent = agentOf(ad_id);
  return report(address("/mobile/equipment?eq_num=%s&ip=%s&ad_id=%s&sign=%s",
                        {eq_num, ip, agent, md5({eq_num, ip, agent, kChannelKey()})}));
}

bool CCGameHttp::sendRegistInfoExt(Text account, Text eq_num, Text ip, Text ad_id) {
  const std::string agent = ad_id == "xiaomi" ? ad_id : agentOf(ad_id);
  return report(address("/mobile/register?account=%s&eq_num=%s&ip=%s&ad_id=%s&sign=%s",
                        {account, eq_num, ip, agent, md5({account, eq_num, ip, agent, kChannelKey()})}));
}

bool CCGameHttp::sendCreatRoleInfoSns(Text username, Text role, Text uid, Text serverid, Text ip, Text eq_num, Text) {
  Text ad_id = GlobelValue::s_pelmar_aid;
  const std::string sign = md5({username, role, serverid, eq_num, ip, ad_id, kPlatformKey()});
  return report(
      address("/mobileapi/createrole?username=%s&uid=%s&role=%s&serverid=%s&eq_num=%s&gameid=9&ip=%s&ad_id=%s&sign=%s",
              {username, uid, role, serverid, eq_num, ip, ad_id, sign}));
}

bool CCGameHttp::sendEquipInfoSns(Text eq_num, Text ip, Text) {
  Text ad_id = GlobelValue::s_pelmar_aid;
  return report(address("/mobileapi/equipment?eq_num=%s&ip=%s&gameid=9&apptype=android&ad_id=%s&sign=%s",
                        {eq_num, ip, ad_id, md5({eq_num, ip, ad_id, kPlatformKey()})}));
}

bool CCGameHttp::sendRegistInfoSns(Text account, Text eq_num, Text ip, Text ad_id) {
  return report(address("/mobileapi/equipmentreg?account=%s&eq_num=%s&ip=%s&ad_id=%s&sign=%s&gameid=9",
                        {account, eq_num, ip, ad_id, md5({account, eq_num, ip, ad_id, kPlatformKey()})}));
}

bool CCGameHttp::sendTaskMsg(Text taskId) {
  s_taskMsgEnd.clear();
  const auto ask = [&] {
    constexpr char kAdvertiser[] = "17";
    const bool hasImei = !GlobelValue::s_imei.empty();
    Text device = hasImei ? GlobelValue::s_imei : GlobelValue::s_androidId;
    const std::string code = md5({kAdvertiser, ",", device, ",", taskId, ",", settings::text("web.taskKey")});
    const std::string body =
        form("adID=%s&%s=%s&taskID=%s&code=%s", {kAdvertiser, hasImei ? "IMEI" : "Android_ID", device, taskId, code});
    return signedTransfer(Verb::post, settings::text("web.advertiserHost"), settings::text("web.advertiserPath"), body,
                          kNoParams);
  };
  return start({ask, [](const Answer&) { s_taskMsgEnd = "true"; }, falseIfEmpty(s_taskMsgEnd)});
}
