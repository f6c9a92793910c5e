// The mailbox.

#include "protocol/mail.h"
#include "config/lookups/reward_lookups.h"
#include "config/markup_runs.h"
#include "config/texts.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/requests/mail.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace Handlers {

namespace {

enum DeleteResult : u8 { kOneDeleted = 0, kTypeDeleted = 1, kDeleteFailed = 2 };
constexpr int kAllTypes = -1;

void addToIndex(const MailIdTypes& entry) {
  MailIdTypes*& stored = GlobelValue::mailIdTypesMap[entry.mailId];
  if (!stored) GlobelValue::mailIdTypes.push_back(stored = new MailIdTypes);
  *stored = entry;
}

void sortIndex() {
  std::sort(GlobelValue::mailIdTypes.begin(), GlobelValue::mailIdTypes.end(),
            [](auto* a, auto* b) { return a->mailId > b->mailId; });
}

void removeMail(u64 mailId) {
  if (!eraseFirst(GlobelValue::mailIdTypes, findOwned(GlobelValue::mailIdTypesMap, mailId))) return;
  eraseOwned(GlobelValue::mailIdTypesMap, mailId);
  eraseOwned(GlobelValue::mailInfoMap, mailId);
}

// A mail whose attachment may still wait is spared.
void removeAllOfType(int type) {
  for (MailIdTypes* entry : std::vector(GlobelValue::mailIdTypes)) {
    const MailInfo* body = findOwned(GlobelValue::mailInfoMap, entry->mailId);
    if (body && body->reward.empty()) entry->deletable = 1;
    if (entry->deletable == 1 && (type == kAllTypes || entry->mailType == type)) removeMail(entry->mailId);
  }
  if (GlobelValue::mailIdTypes.empty()) clearOwned(GlobelValue::mailInfoMap);
}

// Puts name and count in the place of the first attachment code, "&$" type "x" id "x" count "&$", and of each "{0}".
// False without a code.
bool spellOutAttachment(std::string& content) {
  constexpr std::string_view kMarker = "&$";
  const size_t open = content.find(kMarker);
  if (open == std::string::npos) return false;
  const size_t code = open + kMarker.size();
  const size_t close = content.find(kMarker, code);
  if (close == std::string::npos) return true;
  const auto numbers = TextTools::mySplit(content.substr(code, close - code), 'x');
  if (numbers.size() != 3) return true;

  const auto reward =
      RewardLookups::getRewardIconPathAndNameAndCount(config::toInt(numbers[0]), config::toInt(numbers[1]), false);
  content.replace(open, close + kMarker.size() - open, "{0}");
  TextTools::replaceStr(content, "{0}", reward[1] + "*" + numbers[2]);
  return true;
}

void stripMarkup(MailInfo& mail) {
  const std::vector<ChatCont> pieces = config::runsOrRawText(mail.content);
  mail.content.clear();
  for (const ChatCont& piece : pieces) {
    mail.content += piece.text;
    if (!piece.link.empty() && !holds(mail.linkNames, piece.link)) mail.linkNames.push_back(piece.link);
  }
  logDebug("Get MailName=%s", mail.title.c_str());
}

}  // namespace

EMPTY(Packet_S2C_MailBegin::kId, mail_begin)
ON(mail_end, Packet_S2C_MailEnd) {}

// Marked here, since the player may have left the mail before this comes.
ON(mail_reward_reply, Packet_S2C_GetRewardReply) {
  GlobelValue::s_mailRewardReply = m;
  if (m.result != 1) return;
  if (MailInfo* body = findOwned(GlobelValue::mailInfoMap, m.mailId)) body->get_state = 1;
  if (MailIdTypes* entry = findOwned(GlobelValue::mailIdTypesMap, m.mailId)) entry->deletable = 1;
}

ON(new_mail, Packet_S2C_NewMail) {
  addToIndex({.mailId = m.mailId, .mailType = m.mailType});
  sortIndex();
  GlobelValue::isHasNewMail = true;
}

ON_QUIET(mail_info, Packet_S2C_MailInfo) {
  GlobelValue::mailInfo = m;
  for (MailInfo& mail : m.mails) {
    logDebug("data->reward =%s", mail.reward.c_str());
    logDebug("data->reward length=%d", static_cast<int>(mail.reward.size()));
    logDebug("data->content.c_str()=%s", mail.content.c_str());
    if (!spellOutAttachment(mail.content)) stripMarkup(mail);
    replaceOwned(GlobelValue::mailInfoMap, mail.mailId, mail);
  }
}

ON(delmail_res, Packet_S2C_DelMailRes) {
  if (m.result == kTypeDeleted) {
    logDebug("DEL Mails Type is %d", GlobelValue::delMailType);
    removeAllOfType(GlobelValue::delMailType);
    Packet_C2S_MailInfo().send();  // which letters are left: of those that are not loaded, only the server knows
  } else if (m.result == kOneDeleted) {
    logDebug("Del Single Mail Id=%d", static_cast<int>(m.mailId));
    removeMail(m.mailId);
  } else if (m.result == kDeleteFailed) {
    logDebug("Del Mail Failed");
  }
}

ON(maillist_id, Packet_S2C_MailListIds) {
  if (!GlobelValue::mailIdTypes.empty()) logDebug("Delete Pre Mails");
  clearOwned(GlobelValue::mailIdTypes);
  GlobelValue::mailIdTypesMap.clear();
  logDebug("Load MailIdTypes");
  for (const MailIdTypes& entry : m.entries) addToIndex(entry);
  sortIndex();
  logDebug("Load MailIdTypes End");
}

}  // namespace Handlers
