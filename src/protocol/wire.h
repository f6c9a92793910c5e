#pragma once

// How messages are declared. A layout is written once, in `wire`, and serves reading, writing and sample filling:
//
//   struct Horse {
//     u32 id{};
//     Str<36> name;
//     Countdown training;
//     void wire(auto& io) { io(id, name, training); }
//   };
//   struct Packet_S2C_Horses : Answer<Packet_S2C_Horses, 3841> {
//     u8 result{};
//     std::vector<Horse> horses;
//     void wire(auto& io) { io(result, list16(horses)); }
//   };
//
// Fields: integers, enums, f64; Str<N>; std::string (u16 length, then the text); T[N] and std::array<T, N> (N values,
// no count); Raw<N>; std::pair; Countdown; Stamp; any record with a `wire`; and the forms further down. A layout that
// depends on a value is a plain `if` or `switch` between two calls of `io`. A message that ends early leaves the
// missing fields as they were, and its lists stop where the bytes do.

#include "protocol/buffer.h"

namespace Protocol {

// A text that always takes N bytes on the wire, after its u16 length. A longer one is cut between characters.
template <size_t N>
struct Str : std::string {
  using std::string::string;
  using std::string::operator=;
  Str() = default;
  Str(std::string text) : std::string(std::move(text)) {}
  Str(std::string_view text) : std::string(text) {}
  static constexpr size_t kRoom = N;
};

template <size_t N>
using Raw = std::array<u8, N>;

// When the message arrived, in seconds by the game's clock. Takes no bytes on the wire.
struct Stamp {
  i64 at = 0;
  operator i64() const { return at; }
  void setNow();
};

// Seconds (u32 on the wire) that run down from the moment when they arrived or were started.
struct Countdown {
  u32 seconds = 0;
  i64 stamp = 0;
  void start(u32 from);
  // Never below 0.
  i64 left() const;
  i64 left(i64 now) const { return std::max<i64>(0, seconds - (now - stamp)); }
};

inline constexpr size_t kNoCap = ~size_t{0};

// The bytes that a number or a fixed text takes on the wire; 0 for all other fields.
template <class T>
inline constexpr u32 kPlainSize =
    std::is_arithmetic_v<T> && !std::is_const_v<T> && !std::is_same_v<T, bool> ? sizeof(T) : 0;
template <size_t N>
inline constexpr u32 kPlainSize<Str<N>> = sizeof(u16) + N;

// Carries the fields of a record from or to a buffer, or makes values up for them.
class Wire {
 public:
  enum class Mode { Read, Write, Sample };

  Wire(Dedude::Buffer& buffer, Mode mode)
      : buffer_(buffer), mode_(mode), end_(mode == Mode::Read ? buffer.bufLen : 0) {}

  template <class... Fields>
  void operator()(Fields&&... fields) {
    // Most records are numbers and fixed texts alone: one check then serves all their fields.
    if constexpr (((kPlainSize < std::remove_reference_t < Fields >>> 0) && ...)) {
      constexpr u32 size = (kPlainSize<std::remove_reference_t<Fields>> + ... + 0);
      if (size > 0 && left() >= size) [[likely]] {
        const unsigned char* at = buffer_.buf + buffer_.idx;
        buffer_.idx += size;
        return (readPlain(at, fields), ...);
      }
    }
    (field(fields), ...);
  }

  bool reading() const { return mode_ == Mode::Read; }
  bool writing() const { return mode_ == Mode::Write; }
  bool sampling() const { return mode_ == Mode::Sample; }
  // Bytes still to be read.
  size_t left() const { return end_ > buffer_.idx ? end_ - buffer_.idx : 0; }

  size_t sampleEntries = 2;                                   // what a sample puts into a list
  std::vector<std::pair<u32, u32>>* countsWritten = nullptr;  // if set, receives offset and width of each count

  // The rest serves the forms below.

  template <class T>
  void field(T& value) {
    if constexpr (std::is_same_v<T, bool>) {
      u8 byte = value;
      field(byte);
      value = byte != 0;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      if (size_t{buffer_.idx} + sizeof(T) <= end_) [[likely]] {
        const u32 at = buffer_.idx;
        std::memcpy(&value, buffer_.buf + at, sizeof(T));
        buffer_.idx = at + sizeof(T);
      } else if (sampling()) {
        value = static_cast<T>(nextSample());
      } else {
        bytes(&value, sizeof(T));
      }
    } else if constexpr (std::is_array_v<T>) {
      for (auto& entry : value) field(entry);
    } else {
      value.wire(*this);
    }
  }
  template <class T, size_t N>
  void field(std::array<T, N>& values) {
    for (auto& entry : values) field(entry);
  }
  template <class A, class B>
  void field(std::pair<A, B>& pair) {
    (*this)(pair.first, pair.second);
  }
  template <size_t N>
  void field(Str<N>& text) {
    fixedText(text, N);
  }
  void field(std::string& text) { countedText(text, sizeof(u16), kNoCap); }
  void field(Stamp& stamp);
  void field(Countdown& countdown);

  void bytes(void* data, size_t n);
  // Passes over n bytes, or writes n zeros.
  void pad(size_t n);
  void fixedText(std::string& text, size_t room);
  void countedText(std::string& text, size_t width, size_t cap);
  void zeroEndedText(std::string& text, size_t room);
  // Carries the count of a list that now has `size` entries. Nothing when the message ended before it.
  std::optional<size_t> count(size_t width, size_t size);

  // Carries `wanted` entries, or as many as there are bytes for, and keeps the first `cap`. Gives the number kept.
  template <class T>
  size_t entries(std::vector<T>& list, size_t wanted, size_t cap) {
    if (!reading()) {
      if (sampling()) list.resize(std::min(wanted, cap));
      return put(list.data(), list.size(), wanted);
    }
    list.clear();
    list.reserve(std::min({wanted, cap, kReservePerByte * left() / sizeof(T)}));
    size_t done = 0;
    while (done < std::min(wanted, cap) && left() && isWhole(list.emplace_back())) ++done;
    list.resize(done);
    dropEntries<T>(wanted - done);
    return done;
  }
  template <class T, size_t N>
  size_t entries(T (&list)[N], size_t wanted, size_t cap) {
    return entriesInPlace(list, wanted, std::min(cap, N));
  }
  template <class T, size_t N>
  size_t entries(std::array<T, N>& list, size_t wanted, size_t cap) {
    return entriesInPlace(list.data(), wanted, std::min(cap, N));
  }

  // Carries what `body` does as a block: its byte count (`width` bytes, 0 for none), the bytes, and filling up to
  // `room` (kNoCap for none). While reading, `body` sees the end of the block as the end of the message.
  template <class Body>
  void inBlock(size_t width, size_t room, Body body) {
    const Block block = openBlock(width, room);
    if (block.present) body();
    closeBlock(block);
  }

 private:
  struct Block {
    size_t width, room, start, outerEnd;
    bool present;
    bool numberCut = false;  // before it
  };
  static constexpr size_t kReservePerByte = 4;  // a count that lies must not make us allocate

  template <class T>
  static void readPlain(const unsigned char*& at, T& number) {
    std::memcpy(&number, at, sizeof number);
    at += sizeof number;
  }
  template <size_t N>
  static void readPlain(const unsigned char*& at, Str<N>& text) {
    u16 length;
    readPlain(at, length);
    text.assign(reinterpret_cast<const char*>(at), std::min<size_t>(length, N));
    at += N;
  }

  Block openBlock(size_t width, size_t room);
  void closeBlock(const Block& block);
  u32 nextSample();
  void sampleText(std::string& text, size_t room);
  void putText(std::string_view text, size_t width, size_t room);
  // The next n bytes, or those that are left.
  std::string_view take(size_t n);

  template <class T>
  size_t put(T* list, size_t size, size_t wanted) {
    if (wanted == kNoCap) wanted = size;
    const size_t outerEntries = std::exchange(sampleEntries, std::min<size_t>(sampleEntries, 2));
    for (size_t i = 0; i < std::min(size, wanted); ++i) field(list[i]);
    sampleEntries = outerEntries;
    for (size_t i = size; i < wanted && writing(); ++i) {
      T blank{};
      field(blank);
    }
    return std::min(size, wanted);
  }
  template <class T>
  size_t entriesInPlace(T* list, size_t wanted, size_t cap) {
    if (!reading()) return put(list, cap, wanted);
    size_t done = 0;
    while (done < std::min(wanted, cap) && left() && isWhole(list[done])) ++done;
    dropEntries<T>(wanted - done);
    return done;
  }
  // Reads an entry. Bytes behind the last whole one are none; a text at the end may be cut.
  template <class T>
  bool isWhole(T& entry) {
    numberCut_ = false;
    field(entry);
    return !numberCut_;
  }
  template <class T>
  void dropEntries(size_t n) {
    for (; n > 0 && left(); --n) {
      T dropped{};
      field(dropped);
    }
  }

  Dedude::Buffer& buffer_;
  Mode mode_;
  size_t end_;                // where reading stops; 0 in the other modes, which keeps them off the fast path
  size_t writeEnd_ = kNoCap;  // where the block that is being written is full
  u32 samples_ = 0;
  bool overrunLogged_ = false;
  bool numberCut_ = false;  // in the entry that is being read
};

// A field that is described by a piece of code; what the forms below give back.
template <class Code>
struct Form {
  Code code;
  void wire(Wire& io) const { code(io); }
};
template <class Code>
Form(Code) -> Form<Code>;

// A count of type Count, then the entries. All are read; the first `cap` are kept, or written.
template <class Count, class List>
auto list(List& entries, size_t cap = kNoCap) {
  return Form{[&entries, cap](Wire& io) {
    const size_t size = io.sampling() ? io.sampleEntries : std::size(entries);
    if (auto n = io.count(sizeof(Count), std::min(size, cap))) io.entries(entries, *n, cap);
  }};
}
auto list8(auto& entries, size_t cap = kNoCap) { return list<u8>(entries, cap); }
auto list16(auto& entries, size_t cap = kNoCap) { return list<u16>(entries, cap); }
auto list32(auto& entries, size_t cap = kNoCap) { return list<u32>(entries, cap); }

// The same with the count in a member, whose type gives the width. It ends as the number of entries kept.
// A vector is written whole, whatever `count` says; of an array the first `count` entries are written.
template <class Count, class List>
auto listOf(Count& count, List& entries, size_t cap = kNoCap) {
  return Form{[&count, &entries, cap](Wire& io) {
    size_t size = std::size(entries);
    if constexpr (!requires { entries.clear(); }) size = std::min<size_t>(size, count);
    if (io.sampling()) size = std::min(io.sampleEntries, cap);
    if (auto n = io.count(sizeof(Count), size)) {
      const size_t kept = io.entries(entries, *n, cap);
      if (!io.writing()) count = static_cast<Count>(kept);
    }
  }};
}

// Entries whose count came earlier, as a field of its own, and keeps the wire's value: io(count, x, items(v, count)).
template <class List, class Count>
auto items(List& entries, Count& count, size_t cap = kNoCap) {
  return Form{[&entries, &count, cap](Wire& io) {
    if (io.sampling()) count = static_cast<Count>(std::min(io.sampleEntries, cap));
    io.entries(entries, count > 0 ? static_cast<size_t>(count) : 0, cap);
  }};
}

// A vector of exactly n entries, without a count. It has n entries also after a short message.
auto fixed(auto& entries, size_t n) {
  return Form{[&entries, n](Wire& io) {
    io.entries(entries, n, kNoCap);
    if (io.reading()) entries.resize(n);
  }};
}

// Entries without a count, up to the end of the message.
auto rest(auto& entries, size_t cap = kNoCap) {
  return Form{[&entries, cap](Wire& io) { io.entries(entries, io.sampling() ? io.sampleEntries : kNoCap, cap); }};
}

// A byte count n, then exactly N bytes whose first n hold the entries back to back.
template <size_t N, class Count = u16>
auto block(auto& entries) {
  return Form{[&entries](Wire& io) { io.inBlock(sizeof(Count), N, [&] { io(rest(entries)); }); }};
}

// A byte count n, then n bytes that hold the fields: sized<u16>(rest(records)), sized<u32>(record).
template <class Count>
auto sized(auto&&... fields) {
  return Form{[&fields...](Wire& io) { io.inBlock(sizeof(Count), kNoCap, [&] { io(fields...); }); }};
}

// Exactly N bytes that begin with the fields: padded<200>(id), io(count, padded<960>(items(records, count))).
template <size_t N>
auto padded(auto&&... fields) {
  return Form{[&fields...](Wire& io) { io.inBlock(0, N, [&] { io(fields...); }); }};
}

// A u16 length, then the text, of which the first `cap` bytes are kept.
inline auto text(std::string& value, size_t cap = kNoCap) {
  return Form{[&value, cap](Wire& io) { io.countedText(value, sizeof(u16), cap); }};
}
inline auto text32(std::string& value, size_t cap = kNoCap) {
  return Form{[&value, cap](Wire& io) { io.countedText(value, sizeof(u32), cap); }};
}
// Exactly N bytes without a length; the text ends at the first zero byte.
template <size_t N>
auto chars(std::string& value) {
  return Form{[&value](Wire& io) { io.zeroEndedText(value, N); }};
}

// Values that nobody uses; zeros when written.
template <class T>
auto skip(size_t values = 1) {
  return Form{[values](Wire& io) { io.pad(values * sizeof(T)); }};
}

// A member that has another type on the wire: as<u16>(level).
template <class OnWire, class T>
auto as(T& value) {
  return Form{[&value](Wire& io) {
    auto carried = static_cast<OnWire>(value);
    io.field(carried);
    if (!io.writing()) value = static_cast<T>(carried);
  }};
}

// Reads fields, records or forms at the buffer's position: read(buf, result, list16(ids)).
template <class... Fields>
void read(Dedude::Buffer& buffer, Fields&&... fields) {
  Wire(buffer, Wire::Mode::Read)(fields...);
}
// Reads one value or record that starts out zeroed: auto m = read<Packet_S2C_Horses>(buf).
template <class T>
T read(Dedude::Buffer& buffer) {
  T value{};
  Wire(buffer, Wire::Mode::Read)(value);
  return value;
}
// Appends fields, records or forms. An answer or request given here is written without its command id.
template <class... Fields>
void write(Dedude::Buffer& buffer, const Fields&... fields) {
  Wire(buffer, Wire::Mode::Write)(const_cast<Fields&>(fields)...);
}
// A record with small running numbers, short texts and `entries` entries in each outer list.
template <class T>
T sample(size_t entries = 2) {
  Dedude::Buffer none;
  Wire io(none, Wire::Mode::Sample);
  io.sampleEntries = entries;
  T value{};
  io(value);
  return value;
}

// The base of every message.
struct Packet {
  Packet() = default;
  Packet(const Packet&) = default;
  Packet& operator=(const Packet&) = default;
  virtual ~Packet() = default;

  // Writes a request: its command id, then its fields.
  virtual void operator>>(Dedude::Buffer&) const {}
  // False when the request was dropped because the link is down.
  bool send() const;

  // Of a request: its kind, and the id of the answer that always follows, or 0.
  virtual bool isOrder() const { return false; }      // not Quick
  virtual bool bringsOffer() const { return false; }  // a NewOffer
  virtual u32 answeredBy() const { return 0; }

  u32 cmdId = 0;
};

// The command id of an answer, for who knows only its name. It is there once the answer's handler is.
template <class Answer>
inline u32 idOfAnswer = 0;

// Base of a record that is part of a message and also read by itself: record << buf.
template <class Self>
struct Record {
  void operator<<(Dedude::Buffer& buffer) { Protocol::read(buffer, static_cast<Self&>(*this)); }
};

struct FromServer : Packet {};

// Base of a message from the server. `answer << buf` reads the fields that follow the command id.
template <class Self, u32 Id = 0>
struct Answer : FromServer, Record<Self> {
  static constexpr u32 kId = Id;
  void wire(auto&) {}
};

template <size_t... Index>
void assignFirst([[maybe_unused]] auto fields, std::index_sequence<Index...>, const auto&... values) {
  ((std::get<Index>(fields) = values), ...);
}

// Base of a message to the server. If one answer always follows, it is named here, and whoever waits need not name it.
template <class Self, u32 Id, class ItsAnswer = void>
struct Request : Packet, Record<Self> {
  using AnsweredBy = ItsAnswer;
  static constexpr u32 kId = Id;
  Request() { cmdId = Id; }
  // The request with its first fields set, in wire order: Packet_C2S_EquipItem::of(generalId, uid).send().
  template <class... Values>
  static Self of(const Values&... values) {
    auto fill = [&](auto&&... fields) {
      assignFirst(std::tie(fields...), std::index_sequence_for<Values...>{}, values...);
    };
    Self request;
    request.wire(fill);
    return request;
  }
  void wire(auto&) {}
  void operator>>(Dedude::Buffer& buffer) const override {
    Protocol::write(buffer, Id, static_cast<const Self&>(*this));
  }
  bool isOrder() const override { return true; }
  u32 answeredBy() const override {
    if constexpr (std::is_void_v<ItsAnswer>) {
      return 0;
    } else {
      return idOfAnswer<ItsAnswer>;
    }
  }
};

// A request that is its command id alone: BARE(Name, id) or BARE(Name, id, struct ItsAnswer).
#define BARE(Name, ...) \
  struct Name : ::Protocol::Request<Name, __VA_ARGS__> {}

// A request is an order: while the answer to one that a tap has given is out, no tap gives the next (ui/kit/asking.h).
// This is the base of one that may follow the one before at once, as it only looks something up, reports or switches.
template <class Self, u32 Id, class ItsAnswer = void>
struct Quick : Request<Self, Id, ItsAnswer> {
  bool isOrder() const override { return false; }
};
#define BARE_QUICK(Name, ...) \
  struct Name : ::Protocol::Quick<Name, __VA_ARGS__> {}

// Base of an order after which the same button would lose what has just come, or buy something else: another refresh,
// roll or search, or the next level for more. So it rests until he has seen that.
template <class Self, u32 Id, class ItsAnswer = void>
struct NewOffer : Request<Self, Id, ItsAnswer> {
  bool bringsOffer() const override { return true; }
};
#define BARE_NEW_OFFER(Name, ...) \
  struct Name : ::Protocol::NewOffer<Name, __VA_ARGS__> {}

// Sends a request that has no fields, by its id.
bool sendBare(u32 id);

}  // namespace Protocol
