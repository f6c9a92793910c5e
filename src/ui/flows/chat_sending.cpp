#include "ui/flows/chat_sending.h"

#include "config/texts.h"
#include "platform/java_tools.h"
#include "platform/log.h"
#include "platform/utf8.h"
#include "protocol/requests/chat.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/links.h"
#include "ui/kit/notices.h"

namespace chat {
namespace {

constexpr size_t kLineBytes = 906, kTextBytes = 900, kSentenceBytes = 149;
constexpr int kEmojiCount = 20, kFirstEmojiCode = 10;
constexpr int kLevelForAll = 40, kLevelForCountry = 20;

bool isBlank(std::string text) { return TextTools::trim(text).empty(); }

bool maySpeakIn(u8 channel) {
  auto refuse = [](const char* why) {
    toast(why);
    return false;
  };
  if (channel == kAll && player::cityLevel() < kLevelForAll && GlobelValue::s_isInstructor != 1)
    return refuse("chat.allTypeDisable");
  if (channel == kCountry && player::country() == 0) return refuse("notice.fighting.text8");
  if (channel == kCountry && player::cityLevel() < kLevelForCountry) return refuse("chat.allTypeDisable1");
  return channel != kGuild || player::hasGuild();
}

}  // namespace

void sendLine(u8 channel, std::string_view text, std::string_view target, std::string_view serverId) {
  Protocol::Packet_C2S_ChatMsg line;
  line.channel = channel;
  line.serverId = serverId;
  line.targetName = target;
  line.content = {{kPlainText, std::string(utf8::cutToBytes(text, kLineBytes))}};
  line.send();
}

void sendInvitation(u8 channel, std::string sentence, int kind, const std::vector<std::string>& fields,
                    std::string_view serverId) {
  std::string link = kInvitationMarker + std::to_string(kind);
  for (const std::string& field : fields) link += "," + field;
  std::replace(sentence.begin(), sentence.end(), ',', ' ');
  const size_t room = std::min(kSentenceBytes, kTextBytes - std::min(link.size(), kTextBytes));
  const std::string text = std::string(utf8::cutToBytes(sentence, room)) + link;
  logDebug("yaoqing strs:%s", text.c_str());
  sendLine(channel, text, {}, serverId);
}

std::string cleaned(std::string typed) {
  for (char unwanted : {' ', '&', '*'}) TextTools::trimChar(typed, unwanted);
  for (int i = 0; i < kEmojiCount; ++i) {
    const std::string name = gameText("chat.emoji.text" + std::to_string(i + 1));
    TextTools::replaceStr(typed, "[" + name + "]", "&" + std::to_string(kFirstEmojiCode + i));
  }
  return typed;
}

bool sendTyped(u8 channel, const std::string& typed, const std::string& target) {
  if (isBlank(typed) || (channel == kPrivate && isBlank(target)) || !maySpeakIn(channel)) return false;
  const std::string text = JavaTools::userJavaMethodEx("getWordsPassed", cleaned(typed));
  sendLine(channel, utf8::cutToBytes(text, kTextBytes), channel == kPrivate ? target : "");
  return true;
}

}  // namespace chat
