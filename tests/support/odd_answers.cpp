#include "support/odd_answers.h"

#include <json/writer.h>

#include "net/command_table.h"
#include "net/handlers/rows.h"
#include "platform/json_values.h"
#include "protocol/bending.h"

using Protocol::Wire;

namespace odd {
namespace {

constexpr size_t kListLengths[] = {0, 1, 3, 40};
constexpr size_t kLongList = 40, kEntriesOfAnAnswer = 60;
constexpr size_t kBytesPerSpot = 8, kMostSpotsOfAText = 40;

u64 valueOf(const void* field, size_t width) {
  u64 value = 0;
  std::memcpy(&value, field, width);
  return value;
}

// A layout that counts or branches by the field follows it, unless that would make the message huge.
u64 put(u64 value, void* field, size_t width) {
  if (value <= kLongList) std::memcpy(field, &value, width);
  return value;
}

u64 edgeNumber(size_t width, Dice& dice) {
  const u64 lowest = u64{1} << (8 * width - 1);
  return dice.among(std::array<u64, 10>{0, 0, 0, 1, 2 + dice.below(11), 100, ~u64{0}, ~u64{6}, lowest, lowest - 1});
}

std::string edgeText(Dice& dice) {
  static const std::string kTexts[] = {
      "",  std::string(600, 'W'), "%s%n%d", "<a href='1'><font color=\"#f\">&$6x{0}</a", "\xe5\x88\xff\x80\xf0", "[]",
      "{}"};
  return dice.among(kTexts);
}

void bendJson(Json::Value& root, Dice& dice);

std::string bentText(std::string text, Dice& dice) {
  if (dice.oneIn(6)) return edgeText(dice);
  if (text.starts_with('{') || text.starts_with('[')) {
    if (Json::Value root = parseJson(text); !root.empty()) return bendJson(root, dice), Json::FastWriter().write(root);
  }
  constexpr const char* kDigits = "0123456789";
  std::vector<size_t> numbers;
  for (size_t at = 0; (at = text.find_first_of(kDigits, at)) != text.npos; at = text.find_first_not_of(kDigits, at)) {
    numbers.push_back(at);
  }
  if (numbers.empty()) return edgeText(dice);
  const size_t at = dice.among(numbers);
  if (dice.oneIn(5)) return text.substr(0, at);
  return text.replace(at, text.find_first_not_of(kDigits, at) - at, std::to_string(i32(edgeNumber(4, dice))));
}

void bendJson(Json::Value& root, Dice& dice) {
  std::vector<Json::Value*> members{&root};
  for (size_t i = 0; i < members.size(); ++i) {
    for (Json::Value& child : *members[i]) members.push_back(&child);
  }
  Json::Value& member = *dice.among(members);
  if (dice.oneIn(4) || member.isObject()) {
    member = dice.among(std::array<Json::Value, 5>{Json::nullValue, Json::arrayValue, Json::objectValue, "x", 1e30});
  } else if (member.isArray()) {
    const Json::Value first = member.get(0u, {});
    const size_t length = dice.among(kListLengths);
    while (member.size() < length) member.append(first);
    member.resize(length);
  } else if (member.isString()) {
    member = bentText(member.asString(), dice);
  } else {
    member = i32(edgeNumber(4, dice));
  }
}

class EveryField : public Protocol::Bender {
 public:
  explicit EveryField(Dice& dice) : dice_(dice), edgeOneIn_(dice.among(std::array{1, 3, 8})) {}

  // Small numbers between the edge ones name rows of the tables, and so get past a screen's first check.
  u64 number(void* field, size_t width) override {
    const bool isResult = std::exchange(first_, false) && !dice_.oneIn(4);
    if (isResult) return put(dice_.below(2), field, width);
    return put(dice_.oneIn(edgeOneIn_) ? edgeNumber(width, dice_) : 1 + dice_.below(3), field, width);
  }
  size_t count(size_t) override {
    const size_t length = std::min(dice_.among(kListLengths), entriesLeft_);
    entriesLeft_ -= length;
    return length;
  }
  std::string text(const std::string&) override { return edgeText(dice_); }

 private:
  Dice& dice_;
  size_t edgeOneIn_, entriesLeft_ = kEntriesOfAnAnswer;
  bool first_ = true;
};

class OneField : public Protocol::Bender {
 public:
  explicit OneField(Bend bend) : spot_(bend.spot), dice_(bend.seed) {}

  u64 number(void* field, size_t width) override {
    const u64 value = valueOf(field, width);
    if (!reaches(1)) return value;
    const u64 edge = edgeNumber(width, dice_);
    return put(edge == value ? value + 1 : edge, field, width);
  }
  size_t count(size_t entries) override { return reaches(1) ? dice_.among(kListLengths) : entries; }
  std::string text(const std::string& text) override {
    return reaches(std::min(1 + text.size() / kBytesPerSpot, kMostSpotsOfAText)) ? bentText(text, dice_) : text;
  }

  size_t passed = 0;

 private:
  bool reaches(size_t spots) {
    const size_t first = std::exchange(passed, passed + spots);
    return first <= spot_ && spot_ < passed;
  }

  size_t spot_;
  Dice dice_;
};

std::string idBytes(u32 id) { return {reinterpret_cast<const char*>(&id), sizeof id}; }

// Without a known record, each byte is taken for a number.
std::string rewritten(std::string_view answer) {
  Dedude::Buffer from, to;
  from.copyIn(answer.data(), answer.size());
  from.rewindToFields();
  Wire out(to, Wire::Mode::Write);
  if (const Handlers::Rewriter rewrite = Handlers::rewriterOf(idOf(answer))) {
    rewrite(from, out);
  } else {
    for (u8 byte : answer.substr(sizeof(u32))) out(byte);
  }
  return idBytes(idOf(answer)).append(to.bytes());
}

}  // namespace

u64 Dice::next() {
  constexpr u64 kMultiplier = 0xd1342543de82ef95;
  u64 mixed = state_ = state_ * kMultiplier + 1;
  for (int i = 0; i < 2; ++i) mixed = (mixed ^ mixed >> 32) * kMultiplier;
  return mixed >> 16;
}

u32 idOf(std::string_view message) { return valueOf(message.data(), std::min(message.size(), sizeof(u32))); }

std::vector<u32> everyAnswerId() {
  CCCmdS_2_CProcess::init();
  std::vector<u32> ids;
  for (const auto& [id, handler] : CCCmdS_2_CProcess::cmdP) ids.push_back(id);
  return ids;
}

std::string answer(u32 id, Dice& dice) {
  Dedude::Buffer fields;
  Wire out(fields, Wire::Mode::Write);
  EveryField bender(dice);
  if (const auto layout = Handlers::layouts().find(id); layout != Handlers::layouts().end()) {
    layout->second(out, dice.among(kListLengths));
  } else {
    out(u8{}, std::array<u32, 8>{});
  }
  return idBytes(id).append(fields.bytes());
}

size_t spotsIn(std::string_view answer) {
  OneField counter({.spot = Protocol::kNoCap});
  rewritten(answer);
  return counter.passed;
}

std::string bent(std::string_view answer, Bend bend) {
  OneField bender(bend);
  return rewritten(answer);
}

std::string refused(std::string_view answer, u8 reason) {
  std::string bytes(answer.substr(0, sizeof(u32) + 1));
  if (bytes.size() > sizeof(u32)) bytes[sizeof(u32)] = reason ? reason : !bytes[sizeof(u32)];
  return bytes;
}

}  // namespace odd
