// The forum of battle reports, rewards for sharing, and notices.

#include "net/web/service.h"
#include "platform/settings.h"
#include "state/globel_value.h"

using namespace web;
using User = GameUserData;
using Text = CCGameHttp::Text;

namespace {

constexpr Setting kShareKey{"web.shareKey"};
constexpr int kShareNodes = 20;
constexpr size_t kNewsShown = 3;

std::string forumSignature(const char* action) { return md5({settings::text("web.forumKey"), action}); }

/// A post holds JSON in a text, which holds its formation as JSON in a text again.
void readReport(const Json::Value& post) {
  User::Record report = recordOf(post, {"id", "tid", "fid"});
  const Json::Value data = parseJson(jsonText(post, "data"));
  if (data) {
    report.merge(recordOf(data, {"name", "serverid", "formation", "level", "sword", "warid"}));
    report["score"] = jsonText(data, "swordscore");
  }
  const Json::Value formation = parseJson(jsonText(data, "playformation"));
  if (formation) {
    report.merge(recordOf(formation, {"serverName", "username", "reporturl"}));
    for (const char* key : {"headImgId", "headImgType"}) report[key] = std::to_string(jsonInt(formation, key));
  }
  std::vector<std::map<std::string, int>> generals;
  for (const Json::Value& item : jsonList(formation, "generalInfo")) {
    auto& general = generals.emplace_back();
    for (const char* key : {"generalId", "pos", "skill", "maxSoldierNum"}) general[key] = jsonInt(item, key);
  }
  User::s_report_gen[jsonInt(post, "id")] = generals;
  User::s_report_data.push_back(report);
}

std::string shareQuery(User::Record fields) {
  std::string query = "action=post";
  for (const std::string key : {"subject", "name", "serverid", "formation", "level", "country", "sword", "attack",
                                "swordscore", "attackhh", "warid", "warurl", "npcid", "countryid", "message"})
    query += form("&%s=%s", {key, key == "warurl" ? Part::unescaped(fields[key]) : fields[key]});
  return query + "&sign=" + forumSignature("post") + "&playformation=" + fields["playformation"];
}

void storeBulletin(const Json::Value& bulletin, Text content) {
  constexpr int kActivity = 1, kNotice = 2;
  const int kind = jsonInt(bulletin, "classid");
  if (kind == kActivity) {
    GlobelValue::s_getGameActivityContent = content;
    GlobelValue::s_isGetGameActivityOver = 0;
  } else if (kind == kNotice) {
    GlobelValue::s_getGameNoticeContent = content;
    GlobelValue::s_isGetGameNoticeOver = 0;
  }
}

void readBulletins(const Answer& answer) {
  if (const int refusal = answer.verdict("code"); refusal >= 1) {
    GlobelValue::s_isGetGameActivityOver = GlobelValue::s_isGetGameNoticeOver = refusal;
    return;
  }
  const Json::Value& data = jsonMember(answer.json, "data");
  for (const Json::Value& bulletin : listIn(data)) storeBulletin(bulletin, jsonText(bulletin, "content"));
  if (!data.isObject()) return;
  std::string content = jsonText(data, "content");
  std::erase_if(content, [](char letter) { return letter == ' ' || letter == '\n' || letter == '\r'; });
  storeBulletin(data, content);
}

}  // namespace

Transfer CCGameHttp::forumGet(Text query) {
  return httpGet(settings::text("web.forumHost") + "/plugin.php?id=enjoy:send&" + query, {}, {}, {}, true);
}

bool CCGameHttp::getReportData(Text npcid, Text country) {
  getReportDataEnd = false;
  const auto ask = [&] {
    return forumGet(form("action=getform&npcid=%s&country=%s&sign=%s", {npcid, country, forumSignature("getform")}));
  };
  const auto read = [](const Answer& answer) {
    User::s_report_data.clear();
    User::s_report_gen.clear();
    for (const Json::Value& post : listIn(answer.json)) readReport(post);
    getReportDataEnd = true;
  };
  return start({ask, read});
}

bool CCGameHttp::lookupReport(Text reportId) {
  const auto ask = [&] { return forumGet(form("action=lookup&id=%s&sign=%s", {reportId, forumSignature("lookup")})); };
  return start({ask, logBody});
}

bool CCGameHttp::replyReport(Text tid, Text fid) {
  const auto ask = [&] {
    return forumGet(form("action=reply&tid=%s&fid=%s&sign=%s", {tid, fid, forumSignature("reply")}));
  };
  return start({ask, logBody});
}

bool CCGameHttp::getbattleShare(const User::Record& fields) {
  getbattleShareEnd = false;
  return start({[&] { return forumGet(shareQuery(fields)); }, [](const Answer&) { getbattleShareEnd = true; }});
}

bool CCGameHttp::bindWeiboReward(Text agent) {
  bindRewardRes.clear();
  const auto ask = [&] {
    const std::string serverId = User::s_serverInfo.id();
    const std::string sign = md5({User::s_loginname, kGameCode, serverId, agent, kShareKey()});
    return httpGet(address("/restnew/shareawards/login_name/%s/gameid/zad/server_id/%s/share_agent/%s/sign/%s",
                           {User::s_loginname, serverId, agent, sign}));
  };
  const auto read = [](const Answer& answer) {
    bindRewardRes = answer.serviceStatus() == 0 ? "true" : jsonText(answer.json, "info");
  };
  return start({ask, read, falseIfEmpty(bindRewardRes)});
}

bool CCGameHttp::shareNode(int nodeId) {
  const auto ask = [&] {
    s_isShardEnd.clear();
    for (int node = 1; nodeId == 0 && node <= kShareNodes; ++node) GlobelValue::shareNodeMap[node] = 0;
    const std::string serverId = User::s_serverInfo.id();
    const std::string sign = md5({User::s_loginname, kGameCode, serverId, nodeId, kShareKey()});
    return httpGet(address("/restnew/shareawardssystem/login_name/%s/gameid/zad/server_id/%s/share_ident/%d/sign/%s",
                           {User::s_loginname, serverId, nodeId, sign}));
  };
  const auto read = [](const Answer& answer) {
    if (answer.serviceStatus() != 0) return;
    for (const Json::Value& node : jsonList(answer.json, "data"))
      GlobelValue::shareNodeMap[jsonInt(node, "share_ident")] = jsonInt(node, "status");
    s_isShardEnd = "true";
  };
  const auto end = [] {
    falseIfEmpty(s_isShardEnd)();
    GlobelValue::isEndLoadShareNodeInfo = 1;
  };
  return start({ask, read, end});
}

bool CCGameHttp::getGameActivityNoticeContent(int type) {
  s_getGameNoticeReponse = false;
  const auto ask = [this, type] {
    return httpGet(address("/mobileapi/getBulletinInfo/type=%d&gamekey=zad&num=%d&encode=utf-8&striptag=1", {type, 1}));
  };
  startWhenFree({ask, readBulletins, raises(s_getGameNoticeReponse)});
  return true;
}

bool CCGameHttp::getTopInfo() {
  s_getTopInfoEnd.clear();
  const auto ask = [&] {
    User::s_topnewsInfo.clear();
    return httpPost("/api/newstop.php", {}, kNoParams);
  };
  const auto read = [](const Answer& answer) {
    if (!answer.json.isArray()) return;
    for (const Json::Value& news : listIn(answer.json))
      if (User::s_topnewsInfo.size() < kNewsShown)
        User::s_topnewsInfo.push_back(recordOf(news, {"subject", "link", "date"}));
    s_getTopInfoEnd = "true";
  };
  return start({ask, read, falseIfEmpty(s_getTopInfoEnd)});
}

bool CCGameHttp::getPelmar_Questionnare(Text uid) {
  const auto read = [](const Answer& answer) {
    GlobelValue::s_isGetQuestionnareOpen = 1;
    GlobelValue::s_isQuestionnareOpen = answer.body == "0";
  };
  return start({[&] { return httpGet(address("/Ruzovev/submit/uid/%s", {uid})); }, read});
}
