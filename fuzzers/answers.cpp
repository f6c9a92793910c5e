// Whatever the server may send, while the player stands in the city. State builds up from one input to the next.
#include "fuzzer.h"
#include "net/command_table.h"
#include "net/handlers/rows.h"
#include "ui/kit/navigation.h"

std::vector<std::string> fuzzer::prepare(Robot& r) {
  std::vector<std::string> seeds;
  CCCmdS_2_CProcess::init();
  for (const auto& [id, handler] : CCCmdS_2_CProcess::cmdP) {
    Dedude::Buffer buffer;
    Protocol::Wire out(buffer, Protocol::Wire::Mode::Write);
    out(u32{id});
    if (auto layout = Handlers::layouts().find(id); layout != Handlers::layouts().end()) layout->second(out, 2);
    seeds.emplace_back(buffer.bytes());
  }
  return seeds;
}

void fuzzer::play(Robot& r, std::string_view input) {
  constexpr int kInputsPerVisit = 200;  // then the boxes that have piled up go with their scene
  static int inputs = 0;
  if (director().ended()) director().start(nullptr), inputs = 0;
  if (inputs++ % kInputsPerVisit == 0) go("CCMainCtiyScene", {.fade = 0});
  deliverBytes(input);
  r.run(0.25, 0.25).forgetSent().java().forgetCalls();
}
