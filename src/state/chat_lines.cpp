#include "state/chat_lines.h"

#include "platform/utf8.h"
#include "protocol/chat.h"
#include "state/answers.h"
#include "state/containers.h"
#include "state/globel_value.h"

namespace chat {
namespace {

size_t pushed = 0;

}  // namespace

Protocol::Packet_S2C_ChatMsg makeLine(u8 channel, u16 contentType, std::string_view text) {
  Protocol::Packet_S2C_ChatMsg line;
  line.channel = channel;
  line.partKind = 1;
  line.content = {contentType, utf8::cutToBytes(text, line.content.text.kRoom)};
  return line;
}

void pushChat(const Protocol::Packet_S2C_ChatMsg& line) {
  GlobelValue::chatMsg = line;
  keepNewest(GlobelValue::chatMsgs, line, kLinesKept);
  ++pushed;
  GlobelValue::newChatMsg = true;
  Answers::shared().raise(Protocol::Packet_S2C_ChatMsg::kId);
}

size_t linesPushed() { return pushed; }

}  // namespace chat
