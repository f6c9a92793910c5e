/*
 * Keeps one message in a single heap block, appended at bufLen and read at idx. Reads are cut to
 * left(), so they cannot push idx past bufLen and make that unsigned difference wrap. Growing or
 * adopting can replace the block, which ends earlier views from bytes().
 */
#include "protocol/buffer.h"

#include "platform/log.h"

namespace Dedude {
namespace {

bool isFilled(const Buffer& buffer) {
  if (!buffer.buf) logDebug("未初始化该缓冲区");
  return buffer.buf;
}

}  // namespace

Buffer::~Buffer() { std::free(buf); }

// A message is written field by field, so its block grows ahead of them.
void Buffer::copyIn(const void* src, unsigned n) {
  if (n == 0) return;
  const size_t length = size_t{bufLen} + n;
  if (length > room_) {
    // With room for 8, a length of 9 gives 16, but a length of 40 gives 40.
    room_ = std::max(length, 2 * room_);
    buf = static_cast<unsigned char*>(std::realloc(buf, room_));
  }
  std::memcpy(buf + bufLen, src, n);
  bufLen = length;
}

void Buffer::copyOut(void* dst, unsigned n) {
  if (!isFilled(*this)) return;
  if (n > left()) {
    // Logged before n is cut, because the log adds the full request to idx.
    logOverrun(n);
    n = left();
  }
  if (n) std::memcpy(dst, buf + idx, n);
  idx += n;
}

void Buffer::get(void* dst, unsigned offset, unsigned n) const {
  // The offset is tested first so that left() - offset cannot wrap.
  if (isFilled(*this) && offset < left() && n) std::memcpy(dst, buf + idx + offset, std::min(n, left() - offset));
}

void Buffer::consume(unsigned n) { idx += std::min(n, left()); }

void Buffer::setPacketBuf(unsigned char* block, unsigned n) {
  std::free(buf);
  buf = block;
  bufLen = room_ = n;
  idx = 0;
}

bool Buffer::isReadAble() const {
  if (left()) logDebug("readAble data len is=%d", left());
  return left();
}

u32 Buffer::commandId() const {
  u32 id = 0;
  if (bufLen) std::memcpy(&id, buf, std::min<size_t>(bufLen, sizeof id));
  return id;
}

// A message of 2 bytes puts idx at 2, not 4, leaving nothing to read.
void Buffer::rewindToFields() { idx = std::min<u32>(bufLen, sizeof(u32)); }

void Buffer::logOverrun(size_t wanted) const {
  logInfo("error,this->idx+size=%d,size=%d,this->bufLen=%d", static_cast<u32>(idx + wanted), static_cast<u32>(wanted),
          bufLen);
  logInfo("error,this->cmdId=%d", commandId());
}

}  // namespace Dedude
