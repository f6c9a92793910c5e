#pragma once

#include "protocol/buffer.h"

class Socket;

// What travels on the socket, for both ends. A frame is its length (u32, itself included) and a ciphertext. The
// client's plaintext is a sequence number, the MD5 of the payload and the payload; the server's is the payload alone.
namespace frames {

// The client's first bytes for the game server, which answers with a greeting of at most kGreetingSize bytes.
inline constexpr std::string_view kPreamble{"\x02\0\0\0", 4};
inline constexpr size_t kGreetingSize = 20;
// The first byte of a gateway's answer when it has put the client through.
inline constexpr u8 kGatewayConnected = 6;

// Asks a gateway for the game server at "host:port". The answer is framed like a frame, but not encrypted.
std::string gatewayRequest(const std::string& address);

std::string withLength(std::string_view body);
// Draws the next sequence number.
std::string fromClient(std::string_view payload);
std::string fromServer(std::string_view payload);

// A frame is read in two steps. A length that leaves no body, or is above the limit of the settings, gives no body.
std::optional<u32> readLength(Socket& socket);
std::optional<std::string> readBody(Socket& socket, u32 frameLen);

// Whatever the cipher makes of the body, possibly nothing.
std::unique_ptr<Dedude::Buffer> openFromServer(std::string_view body);

struct ClientMessage {
  u32 sequence;
  std::string payload;
};
// Nothing when the digest doesn't match.
std::optional<ClientMessage> openFromClient(std::string_view body);

}  // namespace frames
