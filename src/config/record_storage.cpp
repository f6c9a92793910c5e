#include "config/record_storage.h"

#include <sys/mman.h>
#include <unistd.h>

#include <cstring>
#include <mutex>
#include <set>
#include <vector>

namespace config::storage {
namespace {

constexpr std::size_t kBlockSize = 64 * 1024;
constexpr std::size_t kRecentNames = 1021;

struct Shared {
  std::mutex lock;
  std::vector<char*> blocks;
  std::set<std::string, std::less<>> names;
};

Shared& shared() {
  static auto* instance = new Shared;  // records outlive every static
  return *instance;
}

// Each thread fills a block of its own, structures from the front and texts from the back, so neither needs a lock
// or padding.
struct PerThread {
  char* front;
  char* back;
  const std::string* recentNames[kRecentNames];
};
thread_local PerThread t_own;

char* newBlock(std::size_t bytes) {
  std::lock_guard guard(shared().lock);
  return shared().blocks.emplace_back(new char[bytes]);
}

// Asking for all pages at once is much cheaper than a fault for each. Older systems refuse, which does no harm.
void mapAhead([[maybe_unused]] char* block) {
#ifdef MADV_POPULATE_WRITE
  const std::size_t intoPage = reinterpret_cast<std::uintptr_t>(block) % getpagesize();
  madvise(block - intoPage, kBlockSize + intoPage, MADV_POPULATE_WRITE);
#endif
}

char* take(std::size_t bytes, bool fromFront) {
  PerThread& own = t_own;
  if (bytes > std::size_t(own.back - own.front)) {
    if (bytes > kBlockSize / 8) return newBlock(bytes);
    own.front = newBlock(kBlockSize);
    own.back = own.front + kBlockSize;
    mapAhead(own.front);
  }
  return fromFront ? (own.front += bytes) - bytes : own.back -= bytes;
}

}  // namespace

void* allocate(std::size_t bytes) { return take((bytes + alignof(void*) - 1) & ~(alignof(void*) - 1), true); }

const char* keep(std::string_view text) {
  if (text.empty()) return "";
  char* copy = take(text.size() + 1, false);
  std::memcpy(copy, text.data(), text.size());
  copy[text.size()] = '\0';
  return copy;
}

const std::string* name(std::string_view text) {
  std::size_t hash = 0;
  for (unsigned char c : text) hash = hash * 31 + c;
  const std::string*& recent = t_own.recentNames[hash % kRecentNames];
  if (recent && *recent == text) return recent;

  std::lock_guard guard(shared().lock);
  auto& names = shared().names;
  auto known = names.find(text);
  return recent = &*(known != names.end() ? known : names.emplace(text).first);
}

}  // namespace config::storage
