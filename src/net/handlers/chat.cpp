// Chat lines, broadcasts and prompts.

#include "protocol/chat.h"
#include "config/lookups/chat_lookups.h"
#include "config/texts.h"
#include "config/xml_parser.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/character.h"
#include "state/chat_lines.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

constexpr int kCrossServerLines = 100;  // among the switched-off channels
constexpr u8 kTargetOffline = 2;

}  // namespace

EMPTY(2136, chat_msg_bosom_friend)

ON_QUIET(chat_msg, Packet_S2C_ChatMsg) {
  if (holds(GlobelValue::disabledChatTypes, kCrossServerLines)) {
    logDebug("DISABLE CROSSSERVER");
    logDebug("SERVER_ID_LEN=%d", static_cast<int>(m.serverId.size()));
    if (!m.serverId.empty()) return;
  }
  if (!holds(GlobelValue::disabledChatTypes, m.channel)) {
    if (m.offline == kTargetOffline) {
      CCDataUitls::addSystemChatMsg(TextTools::getGameString("chat.notonline"));
    } else {
      chat::pushChat(m);
    }
  }
  if (m.content.contentType == chat::kCrossServerTip) {
    logDebug("Msg cont=%s", m.content.text.c_str());
    GlobelValue::s_csChatTip = true;
    GlobelValue::s_csMsgContent.clear();
    for (const ChatCont& piece : config::markupRuns(m.content.text)) GlobelValue::s_csMsgContent += piece.text;
  }
}

ON_QUIET(broad_msg, Packet_S2C_BroadMsg) { GlobelValue::broadMsgs.push_back(std::move(m)); }

ON_QUIET(s_2_c_instructor, Packet_S2C_Instructor) {
  GlobelValue::s_isInstructor = GlobelValue::s_isShowFreeSoldierTip = m.flag;
  logDebug("%d", m.flag);
}

ON(prompt_info, Packet_S2C_PromptInfo) {
  const auto pieces = TextTools::mySplit(m.prompt, ';');
  GlobelValue::s_lastVipLvl = pieces.empty() ? 0 : config::toInt(pieces.front());
  GlobelValue::s_isShowVipUPLvl = GlobelValue::s_lastVipLvl < GlobelValue::charInfo.vipLevel;
}

}  // namespace Handlers
