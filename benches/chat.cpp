/*
 * Checks that a frame of the chat hardly grows dearer with the number of lines received. Each
 * measurement opens the window, fills it, and closes it again, so neither finds the other's lines
 * on the stage.
 */
#include "bench.h"
#include "chat/chat_window.h"
#include "frame.h"
#include "support/robot.h"

namespace {

double frameAfter(Robot& r, int lines) {
  auto* window = r.open("CCChatDialog").find<chat::CCChatDialog>();
  for (int i = 0; i < lines; ++i) {
    auto line =
        chat::makeLine(chat::kCountry, chat::kPlainText, strf("今晚八点国战，第%d队早作准备%s", i, i % 5 ? "" : "&10"));
    line.senderName = "诸葛孔明";
    window->loadSingleMsg(line);
  }
  r.run(0.1);
  const double seconds = bench::frameSeconds();
  window->menuCloseCallback();
  r.frame();
  return seconds;
}

}  // namespace

BENCH(chat_frames) {
  Robot r;
  bench::ratio("a frame of the chat after 1,000 lines against 25", frameAfter(r, 1000), frameAfter(r, 25), 1.5);
}
