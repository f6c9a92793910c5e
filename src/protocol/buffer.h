#pragma once

#include "engine/notifications.h"
#include "platform/types.h"

namespace Dedude {

// The bytes of one message. Either written (a request) or read from front to back (an answer), never both.
// Reading past the end is harmless: the read is cut and logged, and the rest of the destination keeps its bytes.
class Buffer : public Object, public Deliverable {
 public:
  Buffer() = default;
  Buffer(const Buffer&) = delete;
  Buffer& operator=(const Buffer&) = delete;
  ~Buffer() override;

  void copyIn(const void* src, unsigned n);
  void copyOut(void* dst, unsigned n);
  // Peeks at the bytes `offset` after the read position.
  void get(void* dst, unsigned offset, unsigned n) const;
  void consume(unsigned n);
  // Adopts a block that came from malloc.
  void setPacketBuf(unsigned char* block, unsigned n);
  bool isReadAble() const;

  u32 left() const { return bufLen - idx; }
  std::string_view bytes() const { return {reinterpret_cast<const char*>(buf), bufLen}; }
  // The command id at the start, wherever the read position is; missing bytes count as zero.
  u32 commandId() const;
  // Puts the read position just after the command id.
  void rewindToFields();
  void aboutToBeDelivered() override { rewindToFields(); }
  // Logs that `wanted` bytes were asked for and fewer are left.
  void logOverrun(size_t wanted) const;

  unsigned char* buf = nullptr;
  u32 bufLen = 0;
  u32 idx = 0;  // read position; never beyond bufLen

 private:
  size_t room_ = 0;  // in `buf`
};

}  // namespace Dedude
