#include "host/server/samples/mail.h"

#include "config/xml_data.h"
#include "host/server/samples/seasons.h"
#include "platform/json_values.h"
#include "protocol/mail.h"
#include "protocol/requests/mail.h"
#include "protocol/world_city_battle.h"
#include "state/chat_markup.h"
#include "state/data_utils.h"

namespace {

enum Kind : u8 { kPlayer = 0, kSystem = 1, kBattle = 2, kAnyKind = 255 };
constexpr u64 kCallToWarMail = 4, kBattleMail = 5;

struct Mailbox {
  u64 put(u8 kind, std::string sender, std::string title, std::string text, std::string reward = "") {
    const u64 id = ++lastId;
    MailInfo& mail = mails[id] = {id, sender, 0, 0, kind, title, text, reward};
    mail.year = 208 + id / 4;
    mail.season = id % 4 + 1;
    mail.dayTime = (30000 + id * 1234) % 86400;
    return id;
  }

  std::map<u64, MailInfo> mails;
  std::map<u64, Season> announced;  // by letter
  u64 lastId = 0;
};

constexpr struct {
  Season season;
  const char *title, *text;
} kAnnouncements[] = {
    {kContests, "比武大会", "四方豪杰齐聚：国战、国王战、团战、争霸赛、组队战与跨服掠夺，今日开场！"},
    {kGifts, "贺礼已到", "首充、投资、月卡、每日签到、登录奖励与七日目标，均已开放，请主公查收。"},
    {kFestivals, "元宵灯会", "转盘、摇一摇、红包、战令与八阵图，与民同乐！"},
};

bool isSettled(const MailInfo& mail) { return mail.reward.empty() || mail.get_state == 1; }

// Clearing the box spares gifts that wait, and letters that are the only way to something.
bool isSpared(Reply& reply, const MailInfo& mail) {
  const auto& announced = reply.kept<Mailbox>().announced;
  const auto season = announced.find(mail.mailId);
  const bool announces = season != announced.end() && !reply.kept<Seasons>().begun[season->second];
  return !isSettled(mail) || announces || (reply.lord.isVeteran && mail.mailId == kCallToWarMail);
}

void tellBody(Reply& reply, const MailInfo& mail) {
  Packet_S2C_MailInfo bodies;
  bodies.mails = {mail};
  reply(bodies);
}

std::string linkTo(const std::string& event, const std::string& text) {
  return chat::linkStart(event) + text + chat::kLinkEnd;
}

// Worded when it is fetched, since only then there is a server to publish the report on.
std::string battleNews(Reply& reply) {
  const std::string report = CCDataUitls::convertReportIdToStr(reply.report({.enemy = "曹孟德", .won = false}));
  return linkTo("5,曹孟德", "曹孟德") + "攻打了你的主城，守军不敌。轻点此处" + linkTo("6," + report, "查看战报") +
         "或" + linkTo("9,曹孟德", "发起反击") + "。";
}

}  // namespace

void sendLetter(Reply& reply, const std::string& title, const std::string& text, const std::string& reward) {
  reply.answer<Packet_S2C_NewMail>(reply.kept<Mailbox>().put(kSystem, "系统", title, text, reward), u8{kSystem});
}

VETERAN {
  Mailbox& box = lord.kept<Mailbox>();
  box.put(kSystem, "系统", "欢迎主公", "天下大乱，群雄并起，愿主公早成大业。");
  box.put(kSystem, "系统", "竞技场奖励", "主公昨日名列前茅，请收下奖励。", R"({"1": 20000})");
  box.put(kPlayer, "周公瑾", "军团招贤", "我军团尚有空位，主公可愿前来？");
  box.put(kSystem, "系统", "争夺战召集", "六路诸侯已经起兵，请主公即刻参战。");
  box.put(kBattle, "系统", "主城遭袭", "");
  box.put(kPlayer, "孙仲谋", "结盟之议", "曹军势大，你我两家何不结盟？");
  box.put(kSystem, "系统", "维护补偿", "感谢主公耐心等候，薄礼请笑纳。", R"({"2": 100, "6": [[1011, 2]]})");
}

// The newest letter is read as soon as the mailbox opens, so another one lies on top of them.
AT_LOGIN {
  Mailbox& box = reply.kept<Mailbox>();
  if (!box.announced.empty()) return;
  for (const auto& [season, title, text] : kAnnouncements) {
    if (!reply.kept<Seasons>().begun[season]) box.announced[box.put(kSystem, "系统", title, text)] = season;
  }
  if (box.announced.empty()) return;
  box.put(kSystem, "系统", "活动预告", "下面的信各邀主公参加一批活动：读了哪一封，哪一批便开场，图标随即出现在城中。");
}

// Only such news light the sign of the mailbox.
AT_EVERY_LOGIN {
  const auto& mails = reply.kept<Mailbox>().mails;
  const auto unread = std::find_if(mails.rbegin(), mails.rend(), [](auto& each) { return each.second.readFlag == 0; });
  if (unread != mails.rend()) reply.answer<Packet_S2C_NewMail>(unread->first, unread->second.mailType);
}

SAMPLE(Packet_C2S_MailInfo) {
  Packet_S2C_MailListIds index;
  for (const auto& [id, mail] : reply.kept<Mailbox>().mails)
    index.entries.push_back({.mailId = id, .mailType = mail.mailType, .deletable = !isSpared(reply, mail)});
  reply.answer<Packet_S2C_MailListIds>(index);
}

SAMPLE(Packet_C2S_RecvMail) {
  auto& mails = reply.kept<Mailbox>().mails;
  reply.answer<Packet_S2C_MailBegin>();
  for (u64 id : request.mailIds) {
    if (!mails.contains(id)) continue;
    if (id == kBattleMail && mails[id].mailType == kBattle) mails[id].content = battleNews(reply);
    tellBody(reply, mails[id]);
  }
  reply(request);
}

SAMPLE(Packet_C2S_ReadMail) {
  auto& mails = reply.kept<Mailbox>().mails;
  if (!mails.contains(request.mailId)) return;
  const auto& announced = reply.kept<Mailbox>().announced;
  if (announced.contains(request.mailId)) beginSeason(announced.at(request.mailId), reply);
  // No button leads to the world city war: only the server's call does. So its letter stays new, and calls each time.
  const bool calls = reply.lord.isVeteran && request.mailId == kCallToWarMail;
  mails[request.mailId].readFlag = !calls;
  if (!calls) return;
  reply.answer<Packet_S2C_WorldCityStart>();
  tellBody(reply, mails[request.mailId]);
}

SAMPLE(Packet_C2S_MailReward) {
  auto& mails = reply.kept<Mailbox>().mails;
  const bool owed = mails.contains(request.mailId) && !isSettled(mails[request.mailId]);
  if (owed) {
    mails[request.mailId].get_state = 1;
    const Json::Value reward = parseJson(mails[request.mailId].reward);
    for (const std::string& type : reward.getMemberNames()) {
      if (!reward[type].isArray()) reply.lord.gain(config::toInt(type), numberIn(reward[type]));
      for (const Json::Value& item : listIn(reward[type])) reply.give(intIn(item[0]), intIn(item[1]));
    }
  }
  reply(request, request.mailId, u8{owed});
}

SAMPLE(Packet_C2S_DelMail) {
  reply.kept<Mailbox>().mails.erase(request.mailId);
  reply.answer<Packet_S2C_DelMailRes>(u8{0}, request.mailId);
}

SAMPLE(Packet_C2S_DelAllMail) {
  std::erase_if(reply.kept<Mailbox>().mails, [&](const auto& entry) {
    return !isSpared(reply, entry.second) &&
           (request.listType == kAnyKind || request.listType == entry.second.mailType);
  });
  reply.answer<Packet_S2C_DelMailRes>(u8{1}, u64{0});
}

SAMPLE(Packet_C2S_SendMail) {
  reply.answer<Packet_S2C_NewMail>(
      reply.kept<Mailbox>().put(kPlayer, request.recipient, "来信已阅", "主公所言甚是，就这么办。"), u8{kPlayer});
}
