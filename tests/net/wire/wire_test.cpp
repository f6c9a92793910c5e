/*
 * Pins down the byte layout of messages by comparing it with hex written out by hand. Single
 * fields and lists go both ways, written to bytes and read back from them, while requests are
 * compared as whole messages including their id. The rest feeds in lengths and counts that do not
 * match the bytes, messages that end early and reads past the end, and checks what is kept and
 * where reading goes on. Numbers are little-endian, and blanks in the hex merely separate fields.
 */
#include "platform/cipher.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/requests/account.h"
#include "protocol/requests/chat.h"
#include "protocol/requests/city.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/generals.h"
#include "protocol/requests/mail.h"
#include "protocol/requests/sea.h"
#include "protocol/requests/tasks.h"

namespace {

using namespace Protocol;
using Dedude::Buffer;

// Two hex digits stand for each byte.
std::string zeros(size_t bytes) { return std::string(2 * bytes, '0'); }

std::string packed(std::string hex) {
  std::erase(hex, ' ');
  return hex;
}

// A message made from hex, ready to be read from its first byte.
struct Bytes : Buffer {
  explicit Bytes(const std::string& spaced) {
    const std::string hex = packed(spaced);
    for (size_t i = 0; i < hex.size(); i += 2) write(*this, static_cast<u8>(std::stoi(hex.substr(i, 2), nullptr, 16)));
  }
};

// Writes fields alone; hexOfRequest below also gets the 4-byte id that a request puts in front.
std::string hexOf(const auto&... fields) {
  Buffer buffer;
  write(buffer, fields...);
  return Cipher::hex(buffer.bytes());
}

std::string hexOfRequest(const Packet& request) {
  Buffer buffer;
  request >> buffer;
  return Cipher::hex(buffer.bytes());
}

struct Pair {
  u8 a{};
  u16 b{};
  bool operator==(const Pair&) const = default;
  // One description serves both reading and writing, so the two cannot drift apart. On the wire a
  // pair takes 1 + 2 = 3 bytes, without the padding it has in memory.
  void wire(auto& io) { io(a, b); }
};
using Pairs = std::vector<Pair>;

// The value is written as these bytes, and these bytes are read, to their end, as the value.
template <class T>
void expectOnWire(T value, auto form, const std::string& hex) {
  SCOPED_TRACE(hex);
  Buffer out;
  Wire writer(out, Wire::Mode::Write);
  form(writer, value);
  EXPECT_EQ(Cipher::hex(out.bytes()), packed(hex));

  Bytes in(hex);
  Wire reader(in, Wire::Mode::Read);
  T back{};
  form(reader, back);
  EXPECT_EQ(back, value);
  // Equal values are not enough: bytes left over would mean that reading and writing disagree on
  // the length.
  EXPECT_EQ(in.left(), 0u);
}
// The arguments are pasted into the lambda's body, which is why they can use io and v.
#define AS(...) [](Wire& io, auto& v) { io(__VA_ARGS__); }

TEST(Wire, EachKindOfFieldHasItsBytes) {
  expectOnWire(u16{0x1234}, AS(v), "3412");
  expectOnWire(i32{-2}, AS(v), "feffffff");
  expectOnWire(u64{0x0102030405060708}, AS(v), "0807060504030201");
  expectOnWire(1.5, AS(v), "000000000000f83f");
  expectOnWire(true, AS(v), "01");
  // The int 300 travels as a u16, 0x012c, behind two skipped u16 that are written as zeros.
  expectOnWire(300, AS(skip<u16>(2), as<u16>(v)), "00000000 2c01");
  expectOnWire(Raw<3>{1, 0, 3}, AS(v), "010003");
  // The length takes 2 bytes and the text its full room of 30, here one character and 29 zeros.
  expectOnWire(Str<30>("1"), AS(v), "0100 31" + zeros(29));
  expectOnWire(std::string("ab"), AS(v), "0200 6162");
  expectOnWire(std::string("ab"), AS(text32(v)), "02000000 6162");
  expectOnWire(std::string("ab"), AS(chars<4>(v)), "61620000");
  expectOnWire(u16{7}, AS(padded<5>(v)), "0700 000000");
}

TEST(Wire, EachKindOfListHasItsBytes) {
  const Pairs two{{1, 2}, {3, 4}};
  const std::string entries = " 010200 030400 ";
  expectOnWire(two, AS(list8(v)), "02" + entries);
  expectOnWire(two, AS(list16(v)), "0200" + entries);
  expectOnWire(two, AS(list32(v)), "02000000" + entries);
  expectOnWire(two, AS(fixed(v, 2)), entries);
  expectOnWire(two, AS(rest(v)), entries);
  // A block is preceded by the bytes in use, not by a count: 6 for two pairs, then two zeros to
  // fill the room of 8.
  expectOnWire(two, AS(block<8>(v)), "0600" + entries + "0000");
  expectOnWire(two, AS(block<6, u32>(v)), "06000000" + entries);
  expectOnWire(Pairs{}, AS(block<1920>(v)), zeros(1922));
  // The length of 6 confines rest, which would otherwise run on into the skipped byte.
  expectOnWire(two, AS(sized<u16>(rest(v)), skip<u8>()), "0600" + entries + "00");
  expectOnWire(std::pair{u8{2}, two}, AS(v.first, padded<7>(items(v.second, v.first))), "02" + entries + "00");
}

TEST(Wire, RequestsBeginWithTheirId) {
  EXPECT_EQ(hexOfRequest(Packet_C2S_AllFormationInfo()), "e0000000");
  EXPECT_EQ(hexOfRequest(Packet_C2S_FormationRemoveGenaral::of(1, 2)), packed("e2000000 01000000 02000000 ffffffff"));
  EXPECT_EQ(hexOfRequest(Packet_C2S_ChangePlayerFlag::of("a")), packed("81000000 0100 61") + zeros(8));
  // Five u64 take 40 bytes: the 9 and 39 zeros.
  EXPECT_EQ(hexOfRequest(Packet_C2S_RecvMail::of(1, std::array<u64, 5>{9})), packed("91000000 01 09") + zeros(39));

  Packet_C2S_ExternalAccountGiftPay gift;
  gift.code = "ab";
  // The code has a fixed room of 50 bytes and no length in front.
  EXPECT_EQ(hexOfRequest(gift), packed("b9010000 6162") + zeros(48));

  auto trade = Packet_C2S_SeaTradeStart::of(3, 1);
  trade.goods = {{5, 6}};
  EXPECT_EQ(hexOfRequest(trade), packed("02030000 0300 01 0100 05000000 06000000"));

  auto chore = Packet_C2S_SecretaryNew::of(4);
  chore.choreFields = {7, 8};
  EXPECT_EQ(hexOfRequest(chore), packed("57070000 04000000 07000000 08000000"));

  Packet_C2S_BosomFriendBattle crowd;
  // Seven members are given but five are sent, and the count says 5 as well; the 25 zeros are five
  // members of 5 bytes.
  crowd.members.resize(7);
  EXPECT_EQ(hexOfRequest(crowd), packed("e7000000 00000000 05") + zeros(25));
}

// Each has neighbours of one width, which a wrong order would swap unseen.
TEST(Wire, RequestsOfRolesAndGeneralsHaveTheirOrder) {
  EXPECT_EQ(hexOfRequest(Packet_C2S_AccountCreate::of("ab", 2)).substr(2 * 4),
            packed("0200 6162") + zeros(34) + packed("02000000 01"));
  EXPECT_EQ(hexOfRequest(Packet_C2S_AccountChangeName::of(1, "ab")),
            packed("4a000000 0100000000000000 0200 6162") + zeros(34));
  EXPECT_EQ(hexOfRequest(Packet_C2S_AddTrainGeneral::of(1, 1, 2, 3)), packed("c3000000 01000000 01 02 03"));
  EXPECT_EQ(hexOfRequest(Packet_C2S_SuddenFlight::of(5, 1, 0, 2)), packed("c5000000 05000000 01 00 02000000"));
  EXPECT_EQ(hexOfRequest(Packet_C2S_ShowGeneral::of(3, 12)), packed("57000000 03 0c000000"));
  // The id needs more than 32 bits and has bit 31 set, so both cutting it to 32 bits and extending
  // its sign would show.
  EXPECT_EQ(hexOfRequest(Packet_C2S_PraiseFormationEvaluate::of(4, 0x0000000380000001)),
            packed("4d060000 04000000 0100008003000000"));
}

TEST(Wire, TooLongTextsAreCutBetweenCharacters) {
  // Each character takes 3 bytes in UTF-8. Only the first fits whole into 4, so the length says 3
  // and the last byte is zero.
  EXPECT_EQ(hexOf(Str<4>("三国")), packed("0300 e4b889 00"));

  auto chat = Packet_C2S_ChatMsg::of(1);
  chat.content.push_back({2, "a"});
  // The text grows to 1 + 400 * 3 = 1201 bytes. Of these 904 are kept, which is 1 + 301 * 3, as
  // the next character would need 907.
  for (int i = 0; i < 400; ++i) chat.content[0].text += "国";
  Bytes sent(hexOfRequest(chat));
  EXPECT_EQ(sent.bufLen, 4u + 1 + 32 + 38 + 2 + 910);
  sent.rewindToFields();
  EXPECT_EQ(read<Packet_C2S_ChatMsg>(sent).content.at(0).text, chat.content[0].text.substr(0, 904));
}

TEST(Wire, LengthsAndCountsThatLieStopAtTheBytes) {
  Bytes longText("ffff 616263 07");
  // The length claims 65535, but the text takes no more than its room of 3, so the 7 behind it is
  // still read correctly.
  EXPECT_EQ(read<Str<3>>(longText), "abc");
  EXPECT_EQ(read<u8>(longText), 7);

  Pairs pairs;
  u32 count = 0;
  Bytes endless("ffffffff 010200 03");
  // The count claims over four billion entries. It is corrected to the one that was complete, and
  // memory must not be reserved by the claim.
  read(endless, listOf(count, pairs));
  EXPECT_EQ(pairs, (Pairs{{1, 2}})) << "half an entry is none";
  EXPECT_EQ(count, 1u);
  EXPECT_LT(pairs.capacity(), 10u);

  Bytes overfull("ffff 010200 07");
  // The length is capped at the room of 3 bytes, and the pair left from before is replaced, not
  // added to.
  read(overfull, block<3>(pairs));
  EXPECT_EQ(pairs, (Pairs{{1, 2}}));
  EXPECT_EQ(read<u8>(overfull), 7);

  // Four bytes hold one pair and a stray one, which is dropped. The whole room of 6 is consumed
  // all the same, so the 8 follows.
  Bytes oddBlock("0400 010200 03 0000 08");
  read(oddBlock, block<6>(pairs));
  EXPECT_EQ(pairs, (Pairs{{1, 2}}));
  EXPECT_EQ(read<u8>(oddBlock), 8);

  std::vector<std::string> texts;
  Bytes cutText("02 0100 61 0900 6263");
  read(cutText, list8(texts));
  // Unlike half a pair, a text that ends early is kept with the bytes that came.
  EXPECT_EQ(texts, (std::vector<std::string>{"a", "bc"}));
}

TEST(Wire, EntriesBeyondTheRoomAreReadAndDropped) {
  u8 count = 0, after = 0;
  u8 room[2] = {};
  Bytes first("03 0a0b0c 07");
  read(first, listOf(count, room), after);
  // The array has room for two, so the count is lowered to 2, but the third entry is still
  // consumed; otherwise after would be 12 instead of 7.
  EXPECT_EQ(std::tuple(count, room[1], after), std::tuple(2, 11, 7));

  std::vector<u8> kept;
  Bytes second("03 0a0b0c 08");
  read(second, count, items(kept, count, 1), after);
  // Here the count is a field of its own and keeps the 3 that was sent, though the limit lets one
  // entry in.
  EXPECT_EQ(std::tuple(count, kept.size(), after), std::tuple(3, 1u, 8));
}

TEST(Wire, AShortMessageLeavesTheMissingFields) {
  // A countdown notes the time at which it is read, so the clock has to stand still before that.
  clocks::freeze(1000);
  Countdown came, missing{5, 1};
  Str<4> name = "old";
  Pairs list{{1, 2}}, three;
  // Four bytes, enough for the first countdown of 60 seconds. The fields after it keep what they
  // held, except that fixed still brings its list to three entries.
  Bytes message("3c000000");
  read(message, came, missing, name, list16(list), fixed(three, 3));
  clocks::advance(45);
  EXPECT_EQ(came.left(), 15);
  // At second 2000 the 60 seconds are long over, and the result stops at 0 instead of going
  // negative.
  EXPECT_EQ(came.left(2000), 0);
  EXPECT_EQ(missing.stamp, 1);
  EXPECT_EQ(name, "old");
  EXPECT_EQ(list.size(), 1u);
  EXPECT_EQ(three.size(), 3u);
}

TEST(Buffer, CutsAndLogsAReadPastTheEnd) {
  std::vector<std::string> lines;
  logs::setSink([&](logs::Level, const std::string& line) { lines.push_back(line); });
  const std::vector<std::string> overrun{"error,this->idx+size=8,size=4,this->bufLen=6", "error,this->cmdId=9"};
  for (const bool byHand : {true, false}) {
    Bytes message("09000000 3412");
    u32 id = 0, cut = 0xAABBCCDD;
    if (byHand) {
      message.copyOut(&id, 4);
      message.copyOut(&cut, 4);
    } else {
      read(message, id, cut);
    }
    // Two of the four bytes came and replace the low half, 0xCCDD, while the high half keeps
    // 0xAABB.
    EXPECT_EQ(cut, 0xAABB1234);
    EXPECT_EQ(message.idx, 6u);
    // Emptying the lines here lets the second round, which reads through read, be compared with
    // the same two messages.
    EXPECT_EQ(std::exchange(lines, {}), overrun);
  }
  // The sink refers to the local lines and must be gone before they are.
  logs::setSink({});
}

TEST(Buffer, PeeksAndSkipsStayInside) {
  Bytes message("010203040506");
  u64 peeked = 0;
  message.get(&peeked, 6, 8);
  message.get(&peeked, 0xFFFFFFFF, 8);
  EXPECT_EQ(peeked, 0u);
  message.get(&peeked, 2, 8);
  // Asking for 8 bytes from offset 2 gives the 4 that exist and leaves the rest of the number at
  // 0. A peek does not move the position, so the message is still readable afterwards.
  EXPECT_EQ(peeked, 0x06050403u);
  EXPECT_TRUE(message.isReadAble());
  message.consume(0xFFFFFFFF);
  EXPECT_EQ(message.idx, 6u);

  Buffer empty;
  empty.copyOut(&peeked, 8);
  EXPECT_EQ(peeked, 0x06050403u);
  EXPECT_FALSE(empty.isReadAble());
}

}  // namespace
