#include "engine/scheduler.h"
#include "net/command_table.h"
#include "net/handlers/rows.h"
#include "platform/log.h"
#include "support/robot_link.h"
#include "support/tables.h"

namespace {

using Protocol::Wire;

// An answer made up from its record, and where its counts and lengths stand.
struct Sample {
  std::string bytes;
  std::vector<std::pair<u32, u32>> counts;
};

Sample sampleOf(u32 id) {
  Sample sample;
  Dedude::Buffer buffer;
  Wire out(buffer, Wire::Mode::Write);
  out.countsWritten = &sample.counts;
  out(id);
  if (const auto layout = Handlers::layouts().find(id); layout != Handlers::layouts().end()) {
    layout->second(out, 2);
  } else {
    for (int i = 0; i < 32; ++i) out(u32{1});
  }
  sample.bytes = buffer.bytes();
  return sample;
}

// The sanitizers are the judges here: no crash, no leak, no hang. The ids are dealt out to several processes.
class EveryAnswer : public testing::TestWithParam<u32> {
 public:
  static constexpr u32 kShares = 8;

 protected:
  void SetUp() override {
    tables::loadSampleWorld();
    logs::setSink([this](logs::Level level, const std::string& line) {
      overran = overran || line.starts_with("error,this->idx");
      if (level == logs::Level::Error) errors.insert(line);
    });
    CCCmdS_2_CProcess::init();
    for (const auto& [id, handler] : CCCmdS_2_CProcess::cmdP) {
      if (id / 20 % kShares == GetParam()) ids.push_back(id);  // neighbours work on the same state
    }
  }
  void TearDown() override {
    logs::setSink({});
    EXPECT_EQ(errors, std::set<std::string>{});
  }

  // Also lets a deferred answer be applied.
  void play(std::string_view message) {
    deliverBytes(message);
    ArrivalFlags::s2c_msg.clear();
    scheduler().tick(0.11);
    scheduler().tick(0.11);
    link.forgetSent();
  }

  RobotLink link;
  std::vector<u32> ids;
  bool overran = false;
  std::set<std::string> errors;
};

TEST_P(EveryAnswer, WholeAndCutAtEveryByte) {
  for (const u32 id : ids) {
    const std::string whole = sampleOf(id).bytes;
    overran = false;
    play(whole);
    EXPECT_FALSE(overran && Handlers::layouts().contains(id)) << id << ": the handler reads more than its record holds";
    for (size_t size = sizeof id; size < whole.size(); ++size) play(whole.substr(0, size));
    play(whole);
  }
}

TEST_P(EveryAnswer, WithTheHighestCountsAndValues) {
  for (const u32 id : ids) {
    const Sample sample = sampleOf(id);
    for (const auto& [at, width] : sample.counts) play(std::string(sample.bytes).replace(at, width, width, '\xff'));
    for (const char filling : {'\xff', '\x80', '\x7f', '\x01', '\0'}) {
      play(answerBytes(id) + std::string(sample.bytes.size() + 1000, filling));
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Share, EveryAnswer, testing::Range(0u, EveryAnswer::kShares));

TEST(CommandTable, EveryAnswerHasAHandlerButThoseThatScreensRead) {
  CCCmdS_2_CProcess::init();
  std::vector<u32> without;
  for (const auto& [id, name] : CCCmdS_2_CProcess::cmdName) {
    if (id >= 2112 && !CCCmdS_2_CProcess::handlerOf(id)) without.push_back(id);
  }
  EXPECT_EQ(without,
            (std::vector<u32>{2134, 2135, 2467, 2907, 2918, 3017, 3107, 3283, 3285, 3292, 3343, 3367, 3467, 3497}));
  EXPECT_EQ(CCCmdS_2_CProcess::cmdP.size(), 1151u);
}

}  // namespace
