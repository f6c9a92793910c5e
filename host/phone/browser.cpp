#include "host/phone/browser.h"

#include <regex>

#include "host/phone/java_side.h"
#include "platform/log.h"
#include "platform/threads.h"
#include "ui/kit/replay.h"

static void open(const std::string& link) {
  static const std::regex kReport(R"(http://([^/]+)/BattleReport/\w+/(\w+)\.dat)");
  if (std::smatch parts; std::regex_match(link, parts, kReport)) {
    playReport({.id = parts[2], .host = parts[1]});
  } else {
    logInfo("A phone would now open %s", link.substr(0, link.find('?')).c_str());
  }
}

void openLinksOf(JavaSide& phone) {
  phone.answerWith("toPay", [](const java::Call& call) {
    threads::onMain([link = call.text()] { open(link); });
    return std::string();
  });
}
