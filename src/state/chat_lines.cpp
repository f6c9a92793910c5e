#include "state/chat_lines.h"

#include "net/protocol/chat.h"
#include "state/answers.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace chat {

Protocol::Packet_S2C_ChatMsg makeLine(u8 channel, u16 contentType, std::string_view text) {
  Protocol::Packet_S2C_ChatMsg line;
  size_t length = std::min(text.size(), line.content.text.kRoom);
  while (length > 0 && length < text.size() && (text[length] & 0xc0) == 0x80) --length;
  line.channel = channel;
  line.partKind = 1;
  line.content = {contentType, text.substr(0, length)};
  return line;
}

void pushChat(const Protocol::Packet_S2C_ChatMsg& line) {
  constexpr u32 kChatAnswer = 2132;
  GlobelValue::chatMsg = line;
  keepNewest(GlobelValue::chatMsgs, line, kLinesKept);
  GlobelValue::newChatMsg = true;
  Answers::shared().raise(kChatAnswer);
}

}  // namespace chat
