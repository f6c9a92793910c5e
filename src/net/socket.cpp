#include "net/socket.h"

#include <arpa/inet.h>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>

#include "platform/threads.h"

namespace {

constexpr size_t kReadStep = 64 * 1024;

// Waits in a system call, again after a signal.
template <class Call>
ssize_t blocking(Call call) {
  const threads::Idle idle;
  ssize_t result;
  do {
    errno = 0;
    result = call();
  } while (result < 0 && errno == EINTR);
  return result;
}

}  // namespace

Socket::Socket() : fd_(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {}

Socket::~Socket() {
  if (fd_ >= 0) ::close(fd_);
}

std::optional<std::string> Socket::resolve(const std::string& host) {
  addrinfo wanted{};
  wanted.ai_family = AF_INET;
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  if (::getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return {};
  char dotted[INET_ADDRSTRLEN] = {};
  ::inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr, dotted, sizeof dotted);
  ::freeaddrinfo(found);
  return dotted;
}

bool Socket::connect(const std::string& dottedAddress, int port) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<u16>(port));
  if (::inet_pton(AF_INET, dottedAddress.c_str(), &address.sin_addr) != 1) {
    errno = EADDRNOTAVAIL;
    return false;
  }
  return ::connect(fd_, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
}

int Socket::shutdown() { return ::shutdown(fd_, SHUT_RDWR); }

std::string Socket::readSome(size_t most) {
  std::string bytes(most, '\0');
  bytes.resize(std::max<ssize_t>(0, blocking([&] { return ::recv(fd_, bytes.data(), most, 0); })));
  return bytes;
}

std::optional<std::string> Socket::readExactly(size_t n) {
  std::string bytes;
  while (bytes.size() < n) {
    const std::string piece = readSome(std::min(n - bytes.size(), kReadStep));
    if (piece.empty()) return {};
    bytes += piece;
  }
  return bytes;
}

bool Socket::writeAll(std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = blocking([&] { return ::send(fd_, bytes.data(), bytes.size(), MSG_NOSIGNAL); });
    if (written <= 0) return false;
    bytes.remove_prefix(written);
  }
  return true;
}
