#include "net/frames.h"

#include <cerrno>

#include "net/socket.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "platform/settings.h"
#include "protocol/wire.h"

namespace frames {
namespace {

constexpr u32 kLengthSize = sizeof(u32);
constexpr u16 kGatewayFlag = 2;
constexpr u32 kGatewayRequestType = 17;

u32 numberAt(std::string_view bytes) {
  u32 number;
  std::memcpy(&number, bytes.data(), sizeof number);
  return number;
}

}  // namespace

std::string gatewayRequest(const std::string& address) {
  Dedude::Buffer body, request;
  Protocol::write(body, kGatewayRequestType, address);
  Protocol::write(request, kGatewayFlag);
  return std::string(request.bytes()) + withLength(body.bytes());
}

std::string withLength(std::string_view body) {
  const u32 length = kLengthSize + body.size();
  return std::string(reinterpret_cast<const char*>(&length), kLengthSize).append(body);
}

std::string fromClient(std::string_view payload) { return withLength(Cipher::getEncodeMsg(payload)); }

std::string fromServer(std::string_view payload) { return withLength(Cipher::AES_CBC_ENCRYPY(payload)); }

std::optional<u32> readLength(Socket& socket) {
  const auto bytes = socket.readExactly(kLengthSize);
  return bytes ? std::optional(numberAt(*bytes)) : std::nullopt;
}

std::optional<std::string> readBody(Socket& socket, u32 frameLen) {
  if (frameLen <= kLengthSize || frameLen > settings::number("link.max_frame_bytes")) {
    errno = EMSGSIZE;
    return {};
  }
  return socket.readExactly(frameLen - kLengthSize);
}

std::unique_ptr<Dedude::Buffer> openFromServer(std::string_view body) {
  constexpr size_t kCipherBlock = 16;
  const std::string plain = Cipher::AES_CBC_DECRYPY(body);
  if (plain.empty() || body.size() % kCipherBlock != 0) logInfo("a frame of %zu bytes does not decrypt", body.size());
  auto buffer = std::make_unique<Dedude::Buffer>();
  buffer->copyIn(plain.data(), plain.size());
  return buffer;
}

std::optional<ClientMessage> openFromClient(std::string_view body) {
  const std::string plain = Cipher::AES_CBC_DECRYPY(body);
  if (plain.size() < Cipher::kMessageHeadSize) return {};
  ClientMessage message{numberAt(plain), plain.substr(Cipher::kMessageHeadSize)};
  std::string digest;
  Cipher::getMD5String(message.payload, &digest);
  if (plain.compare(sizeof message.sequence, digest.size(), digest) != 0) return {};
  return message;
}

}  // namespace frames
