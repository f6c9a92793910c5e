/*
 * Measures what lists of 1,000 cost in answers: decoding them, dispatching a sample of each layout
 * that the handlers list, and filling and sorting lists of distinct ids. The reading bench sets
 * the wire-driven reader against a hand-written one. The dispatch benches only print times, with a
 * limit on each. Messages are written into a Buffer once and replayed many times, so idx has to go
 * back to 0 before each pass.
 */
#include "benches/bench.h"
#include "net/cmd_manager.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "protocol/bag.h"
#include "protocol/general.h"
#include "state/bag.h"
#include "support/tables.h"

namespace {

using namespace Protocol;
using Dedude::Buffer;

constexpr size_t kRecords = 1000;

// A line of a ranking, the most common kind of long list.
struct Line {
  u64 id{};
  Str<36> name;
  u32 level{}, power{};
  u16 rank{};
  u8 country{};
  void wire(auto& io) { io(id, name, level, power, rank, country); }
};

struct Ranking {
  std::vector<Line> lines;
  void wire(auto& io) { io(list16(lines)); }
};

// The floor: one check for the whole list, then bare copies.
Ranking readByHand(const Buffer& buffer) {
  // The id takes 8 bytes, the name's length 2, its room 36, level and power 4 each, rank 2 and
  // country 1: 57 together. A new field in Line must be added here and to the takes below.
  constexpr size_t kLineSize = 57;
  const unsigned char* at = buffer.buf;
  const auto take = [&at](auto& value) {
    std::memcpy(&value, at, sizeof value);
    at += sizeof value;
  };
  u16 count, length;
  take(count);
  Ranking ranking;
  // The count is cut to the whole lines that the buffer holds, so a count of 1,000 before 570
  // bytes gives 10 lines. That is why the loop below needs no check of its own.
  ranking.lines.resize(std::min<size_t>(count, (buffer.bufLen - sizeof count) / kLineSize));
  for (Line& line : ranking.lines) {
    take(line.id), take(length);
    // A name fills its whole room on the wire however short it is, so the position moves on by
    // kRoom and not by length.
    line.name.assign(reinterpret_cast<const char*>(at), std::min<size_t>(length, line.name.kRoom));
    at += line.name.kRoom;
    take(line.level), take(line.power), take(line.rank), take(line.country);
  }
  return ranking;
}

void dispatch(Buffer& message) {
  message.idx = 0;
  CCCmdManager::processCmd(message);
}

}  // namespace

BENCH(answers_reading) {
  constexpr int kRounds = 200;
  Buffer message;
  write(message, sample<Ranking>(kRecords));
  Ranking kept;
  const auto rounds = [&](auto readOnce) {
    return bench::seconds([&] {
             // The result goes into kept, which outlives the round, so the reading is not dropped
             // as unused work. One timed run makes 200 rounds, and the division gives the time of
             // a single reading.
             for (int i = 0; i < kRounds; ++i) message.idx = 0, kept = readOnce(message);
           }) /
           kRounds;
  };
  bench::ratio("reading an answer of 1,000 records", rounds([](Buffer& from) { return read<Ranking>(from); }),
               rounds(readByHand), 2);
}

BENCH(answers_dispatch) {
  tables::loadSampleWorld();
  // The sink swallows log lines, so that writing them does not count in the times.
  logs::setSink([](logs::Level, const std::string&) {});
  std::vector<std::pair<double, u32>> times;
  for (const auto& [id, writeSample] : Handlers::layouts()) {
    Buffer message;
    Wire out(message, Wire::Mode::Write);
    // The id goes first and the sample's body after it through the same Wire, as dispatch expects
    // them.
    out(u32{id});
    writeSample(out, kRecords);
    times.emplace_back(bench::seconds([&] { dispatch(message); }, 5), id);
  }
  // Sorting through reverse iterators puts the largest first. Pairs compare by their seconds, and
  // the id only breaks ties.
  std::sort(times.rbegin(), times.rend());
  times.resize(std::min<size_t>(times.size(), 3));
  for (const auto& [seconds, id] : times) {
    bench::value(strf("slowest answers, lists of 1,000: %u", id).c_str(), seconds * 1000, "ms", 2);
  }
}

// Made-up answers repeat a few ids. These two sort lists whose entries all differ.
BENCH(answers_sorting) {
  constexpr int kKinds = 250;
  tables::loadSampleWorld();
  std::string items, generals;
  Packet_S2C_AllGeneralInfo roster;
  for (int id = 1; id <= kKinds; ++id) {
    items += strf(R"(<Item ident="%d" qualityType="%d" type="%d" needLevel="%d"/>)", id, id % 7, id % 11, id % 90);
    generals += strf(R"(<General ident="%d" qualityType="%d"/>)", id, id % 7);
    roster.generals.emplace_back().generalId = id;
  }
  tables::put(XML_NAME::Items, "<Items>" + items + "</Items>");
  tables::put(XML_NAME::General, "<Generals>" + generals + "</Generals>");

  Buffer bagEnd, wholeRoster;
  write(bagEnd, u32{2220});
  write(wholeRoster, u32{2207}, roster);
  const double bagLoad = bench::seconds([&] {
    // Emptying belongs to the timed work: without it the second run would start with 1,000 items
    // and the fifteenth with 14,000.
    bag::clearItems();
    // The idents run from 1 to 250 and each comes four times: dbId 249 gives 250, dbId 250 gives
    // 1.
    for (u32 dbId = 1; dbId <= kRecords; ++dbId) bag::appendItem(bag::newItem(dbId, dbId % kKinds + 1));
    dispatch(bagEnd);
  });
  bench::value("filling and sorting a bag of 1,000", bagLoad * 1000, "ms", 2);
  bench::value("a roster of 250", bench::seconds([&] { dispatch(wholeRoster); }) * 1000, "ms", 2);
}
