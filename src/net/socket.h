#pragma once

#include "platform/types.h"

// One end of a blocking TCP connection; for workers only. One thread may read while another writes and a third shuts
// it down: the descriptor stays ours until the object dies. After a failure `errno` says why, 0 for "peer closed".
class Socket {
 public:
  // A new IPv4 socket; `fd()` is negative when there is none to be had.
  Socket();
  explicit Socket(int fd) : fd_(fd) {}
  Socket(const Socket&) = delete;
  Socket& operator=(const Socket&) = delete;
  ~Socket();

  // The first IPv4 address of a host, dotted.
  static std::optional<std::string> resolve(const std::string& host);

  int fd() const { return fd_; }
  bool connect(const std::string& dottedAddress, int port);
  // Ends the reads and writes that wait, and all later ones. Gives the system's result.
  int shutdown();

  // What one read brings, `most` bytes at most; empty on failure.
  std::string readSome(size_t most);
  // Memory grows with the bytes that really come, not with `n`.
  std::optional<std::string> readExactly(size_t n);
  bool writeAll(std::string_view bytes);

 private:
  int fd_;
};
