#include "host/server/samples/chat.h"

#include "config/lookups/store_lookups.h"
#include "platform/log.h"
#include "protocol/chat.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "protocol/requests/chat.h"
#include "protocol/wishes.h"
#include "state/chat_lines.h"
#include "state/chat_markup.h"
#include "state/data_utils.h"

namespace {

constexpr u8 kToPlayer = 1, kFromPlayer = 2;
constexpr u16 kReport = 6;

struct Company {
  bool met = false;
};

Packet_S2C_ChatMsg said(u8 channel, const std::string& speaker, u8 country, const std::string& text,
                        u16 kind = chat::kPlainText) {
  Packet_S2C_ChatMsg line = chat::makeLine(channel, kind, text);
  line.senderName = speaker;
  line.country = country;
  return line;
}

Packet_S2C_ChatMsg shown(u8 channel, const std::string& who, const std::string& link, const std::string& name) {
  return said(channel, "", 0, chat::escaped(who) + "展示了" + chat::linkStart(link) + name + chat::kLinkEnd);
}

Packet_S2C_ChatMsg shownItem(u8 channel, const std::string& who, u32 itemId, int level) {
  return shown(channel, who, "3,0," + std::to_string(itemId) + "," + std::to_string(level) + ",0,0,0",
               "[" + StoreLookups::getItemInfo(itemId).text("name") + "]");
}

// One line of each kind, so that there is something to tap.
void tellSmallTalk(Reply& reply) {
  reply(said(chat::kGuild, "黄汉升", reply.lord.character.country, "军团科技就差一点了，大家多捐献！"));
  auto whisper = said(chat::kPrivate, "马孟起", reply.lord.character.country, "兄台，得空来我城中一叙。");
  whisper.privateDirection = kToPlayer;
  reply.answer<Packet_S2C_ChatMsg>(whisper);
  reply(said(chat::kCountry, "诸葛孔明", reply.lord.character.country, "今晚八点国战，诸位早作准备&24"));
  reply(shownItem(chat::kAll, "曹孟德", 101, 12));
  reply(shown(chat::kAll, "刘玄德", "10,2, ,80,20,1,1,0,90,95,70,0.5,0.6,0.3,-1,9000,10,10,10", "[爱将]"));
  reply(shown(chat::kAll, "吕奉先", "30,10,350", ""));
  reply(shown(chat::kAll, "周公瑾", "25,1001,3", ""));
  reply(shown(chat::kAll, "鲁子敬", "26,11,5", ""));
  reply(shown(chat::kAll, "关云长", "36,601,1,1", "[专属神兵]"));
  reply(shown(chat::kAll, "孙伯符", "11,6, ,43", "[夫人]"));
  reply(shown(chat::kAll, "鲁子敬", "12,1, ,40,2", "[红颜]"));
  const std::string report = "/BattleReport/" + CCDataUitls::convertReportIdToStr(reply.report());
  reply(said(chat::kArea, "赵子龙", 1, "http://" + reply.reportHost() + report + ",赵子龙,张角", kReport));
  reply(said(chat::kAll, "孙仲谋", 2, "讨伐黄巾军团，还差两位！multibattle.label.attackLink18,2,1,7001,206,0,0,0"));
  // The veteran's ways into the city defence, which has no button, and into the team raid, whose gate on the world map
  // shows only from level 220 on.
  reply(said(chat::kCountry, "陆伯言", reply.lord.character.country,
             "守城缺人，速来！multibattle.label.attackLink20,3,1,1"));
  reply(said(chat::kAll, "太史慈", 2, "山越势力，还差一位！multibattle.label.attackLink24,1,s2,9001,0,0,4,1"));
}

}  // namespace

// His chat is empty then, and they invite him again.
AT_EVERY_LOGIN { reply.kept<Company>() = {}; }

// The others speak up when he first does: a long line at the login would lie across every map, and take its taps.
SAMPLE(Packet_C2S_ChatMsg) {
  if (request.content.empty()) return;
  const auto& [kind, text] = request.content.front();
  const bool whisper = request.channel == chat::kPrivate;
  auto line = said(request.channel, whisper ? std::string(request.targetName) : reply.lord.name,
                   reply.lord.character.country, text, kind);
  line.privateDirection = whisper ? kFromPlayer : 0;
  reply.answer<Packet_S2C_ChatMsg>(line);
  if (whisper) {
    line.privateDirection = kToPlayer;
    line.content.text = "久仰大名，改日一叙！";
    reply.answer<Packet_S2C_ChatMsg>(line);
  } else if (kind == chat::kPlainText && text.find("attackLink") == text.npos &&
             !std::exchange(reply.kept<Company>().met, true)) {
    tellSmallTalk(reply);
  }
}

void showInChat(Reply& reply, u8 channel, const std::string& link, const std::string& name) {
  reply(shown(channel, reply.lord.name, link, name));
}

SAMPLE(Packet_C2S_ShowEquipment) {
  if (const practice::Item* item = reply.lord.item(request.itemId))
    reply(shownItem(request.channel, reply.lord.name, item->itemId, item->detail.level));
}

SAMPLE(Packet_C2S_ShowGeneral) {
  const SGeneralInfo* general = reply.lord.general(request.generalId);
  if (!general) return;
  // His attributes as they are, without growth or bonus; -1 leaves troops and worth to the tables.
  showInChat(reply, request.channel,
             strf("10,%u, ,%d,0,-1,%d,0,%d,%d,%d,0,0,0,-1,%u,0,0,0", general->generalId, general->level,
                  general->skillId, general->leader, general->strength, general->intellect, general->soldierMax),
             "[" + StoreLookups::getGeneralInfo(general->generalId).text("name") + "]");
}

SAMPLE(Packet_C2S_QueryMutiNpcBattle) { reply(request, u8{1}, u8{1}); }
SAMPLE(Packet_C2S_WishHelp) { reply(request, u32{0}, u32{1}); }
