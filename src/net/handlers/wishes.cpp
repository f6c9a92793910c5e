#include "protocol/wishes.h"

#include "config/lookups/activity_lookups.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/chat.h"
#include "state/chat_lines.h"
#include "state/chat_markup.h"
#include "state/containers.h"
#include "state/events.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"

namespace Handlers {

KEEP(bless_infos, s_BlessInfos)
KEEP(bless_week_award, s_BlessWeekAward)
KEEP(bless_lvl_award, s_BlessLvlAward)
KEEP(wishHelp, s_WishHelp)

ON_QUIET(wishRequestHelp, Packet_S2C_WishRequestHelp) {
  constexpr u32 kSecondKind = 2;
  GlobelValue::s_WishRequestHelp = m;
  // His own call is the answer: his wishes are told only once somebody helps.
  if (m.roleId == player::myId()) OpenRequests::shared().freeButtons();
  if (holds(GlobelValue::disabledChatTypes, chat::kAll)) return;
  std::string wording = TextTools::getGameString("wishlantern.text4");
  if (m.helpType == kSecondKind) wording += TextTools::getGameString("wishlantern.text5");
  const std::string guild = m.guildName.empty() ? "" : "[" + chat::escaped(m.guildName) + "]";
  const std::string link = chat::linkStart("37," + std::to_string(m.roleId) + "," + std::to_string(m.serverId.size()) +
                                           "," + chat::escaped(m.serverId));
  const std::string line = config::fillMarkers(wording, {guild, chat::escaped(m.roleName), link, chat::kLinkEnd});
  chat::pushChat(chat::makeLine(chat::kAll, chat::kPlainText, line));
}

ON(wishHelpPlayInfo, Packet_S2C_WishHelpPlayerInfo) {
  const auto part = [](int n) { return ActivityLookups::getActivitiesHyperTextStr("activities.latern.beHelpInfo", n); };
  events::post(events::kToast, events::Toast{part(0) + m.guildName + part(1) + m.roleName + part(2), "0x00ff00"});
}

}  // namespace Handlers
