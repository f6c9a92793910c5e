/*
 * Moves fields and framed blocks between records and a buffer, or makes values up for them,
 * depending on the mode of the Wire. Texts and lists start from count, and numbers go through
 * bytes. Reading relies on take, which stops at the end of the current block or message, so short
 * input gives shorter data rather than an error. While a Bender lives, it may alter what its
 * thread writes. Blocks nest: openBlock narrows the limits, and closeBlock has to follow to
 * restore them.
 */
#include "protocol/wire.h"

#include <bit>

#include "platform/clock.h"
#include "platform/utf8.h"
#include "protocol/bending.h"

static_assert(std::endian::native == std::endian::little, "numbers are copied to and from the wire as they are");

namespace Protocol {
namespace {

constexpr u32 kSampleNumbers = 9;  // small enough for every width, and for values that serve as counts

// The largest number that width bytes can hold: 255 for 1, 65535 for 2. Full width is handled
// apart, as a shift by all bits of the type is undefined.
size_t highest(size_t width) { return width >= sizeof(size_t) ? kNoCap : (size_t{1} << 8 * width) - 1; }

thread_local Bender* bender = nullptr;

// The length of a text or a block follows from its content, also where that is bent.
std::optional<size_t> carryLength(Wire& io, size_t width, size_t length) {
  if (!io.writing()) return io.count(width, length);
  // A bent length would not match the bytes behind it, and a reader would lose its place in all
  // that follows.
  Bender* const paused = std::exchange(bender, nullptr);
  io.count(width, length);
  bender = paused;
  return length;
}

std::string toWrite(const std::string& text) { return bender ? bender->text(text) : text; }

}  // namespace

Bender::Bender() { bender = this; }
Bender::~Bender() { bender = nullptr; }

void Stamp::setNow() { at = clocks::arrival(); }

void Countdown::start(u32 from) {
  seconds = from;
  stamp = clocks::arrival();
}

i64 Countdown::left() const { return left(clocks::now()); }

void Wire::field(Stamp& stamp) {
  if (!writing()) stamp.setNow();
}

void Wire::field(Countdown& countdown) {
  // Asked before the seconds are read, since that uses up the bytes. A countdown missing from a
  // short message keeps its old stamp.
  const bool arrives = sampling() || left();
  field(countdown.seconds);
  if (arrives) countdown.stamp = clocks::arrival();
}

u32 Wire::nextSample() { return samples_++ % kSampleNumbers + 1; }

std::string_view Wire::take(size_t n) {
  if (n > left()) {
    // A record that ends early is reported once, not for each of its missing fields.
    if (!std::exchange(overrunLogged_, true)) buffer_.logOverrun(n);
    n = left();
  }
  const std::string_view taken = buffer_.bytes().substr(buffer_.idx, n);
  buffer_.idx += n;
  return taken;
}

void Wire::bytes(void* data, size_t n) {
  if (reading()) {
    // Judged before take moves the position. With 2 of 4 bytes left, only the low 2 are replaced,
    // and isWhole then rejects the list entry.
    numberCut_ |= n > left();
    take(n).copy(static_cast<char*>(data), n);
  } else if (writing() && bender && std::has_single_bit(n) && n <= sizeof(u64)) {
    const u64 bent = bender->number(data, n);
    buffer_.copyIn(&bent, n);
  } else if (writing()) {
    buffer_.copyIn(data, n);
  }
}

void Wire::pad(size_t n) {
  if (writing()) buffer_.copyIn(std::string(n, '\0').data(), n);
  if (reading()) take(n);
}

std::optional<size_t> Wire::count(size_t width, size_t size) {
  if (!reading()) {
    // The clamped number is also returned, so that the entries carried agree with the count: 300
    // entries under a one-byte count become 255.
    size = std::min(writing() && bender ? bender->count(size) : size, highest(width));
    if (countsWritten && writing()) countsWritten->emplace_back(buffer_.bufLen, width);
    if (writing()) buffer_.copyIn(&size, width);
    return size;
  }
  const bool present = left();
  size_t value = 0;
  bytes(&value, width);
  return present ? std::optional(value) : std::nullopt;
}

void Wire::sampleText(std::string& text, size_t room) { text = ("t" + std::to_string(nextSample())).substr(0, room); }

void Wire::putText(std::string_view text, size_t width, size_t room) {
  carryLength(*this, width, text.size());
  buffer_.copyIn(text.data(), text.size());
  pad(room - text.size());
}

void Wire::fixedText(std::string& text, size_t room) {
  if (sampling()) {
    sampleText(text, room);
  } else if (writing()) {
    putText(utf8::cutToBytes(toWrite(text), room), sizeof(u16), room);
  } else if (const auto length = count(sizeof(u16), 0)) {
    // The whole room is passed over whatever the length says: a length of 5 in a room of 36 keeps
    // 5 bytes and uses up 36.
    text = take(room).substr(0, *length);
  }
}

void Wire::countedText(std::string& text, size_t width, size_t cap) {
  if (sampling()) {
    sampleText(text, cap);
  } else if (writing()) {
    // What the enclosing block can still hold behind the length: with its end at 100, 90 bytes
    // written and a width of 2, that is 8. The inner min keeps the difference from wrapping below
    // 0.
    const size_t inBlock = writeEnd_ - std::min(writeEnd_, buffer_.bufLen + width);
    const std::string whole = toWrite(text);
    const std::string_view cut = utf8::cutToBytes(whole, std::min({cap, highest(width), inBlock}));
    putText(cut, width, cut.size());
  } else if (const auto length = count(width, 0)) {
    text = utf8::cutToBytes(take(*length), cap);
  }
}

void Wire::zeroEndedText(std::string& text, size_t room) {
  if (sampling()) {
    sampleText(text, room);
  } else if (writing()) {
    const std::string whole = toWrite(text);
    const std::string_view cut = utf8::cutToBytes(whole, room);
    buffer_.copyIn(cut.data(), cut.size());
    pad(room - cut.size());
  } else if (const std::string_view taken = take(room); !taken.empty()) {
    text = taken.substr(0, taken.find('\0'));
  }
}

Wire::Block Wire::openBlock(size_t width, size_t room) {
  const std::optional<size_t> length = width ? carryLength(*this, width, 0) : room;
  Block block{width, room, writing() ? buffer_.bufLen : buffer_.idx, writing() ? writeEnd_ : end_, length.has_value()};
  block.numberCut = numberCut_;
  if (writing()) {
    const size_t most = width ? std::min(room, highest(width)) : room;
    writeEnd_ = block.start + std::min(most, writeEnd_ - block.start);
  } else if (reading()) {
    if (room == kNoCap) block.room = length.value_or(0);
    end_ = block.start + std::min({length.value_or(0), room, left()});
  }
  return block;
}

void Wire::closeBlock(const Block& block) {
  if (writing()) {
    buffer_.bufLen = std::min<size_t>(buffer_.bufLen, std::exchange(writeEnd_, block.outerEnd));
    const size_t length = buffer_.bufLen - block.start;
    // Replaces the 0 that openBlock wrote. The length is taken before the filling, so 12 bytes of
    // fields in a room of 960 give 12.
    if (block.width) std::memcpy(buffer_.buf + block.start - block.width, &length, block.width);
    if (block.room != kNoCap) pad(block.room - length);
  } else if (reading()) {
    end_ = block.outerEnd;
    // A number cut inside the block does not make the list entry around it incomplete.
    numberCut_ = block.numberCut;
    // Skips what the body left unread. The outer end must be back by now, because the filling lies
    // behind the block's own end.
    take(block.room - (buffer_.idx - block.start));
  }
}

}  // namespace Protocol
