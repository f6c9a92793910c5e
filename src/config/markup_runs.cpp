/*
 * Wraps the text in a root element, since XML needs exactly one, and splits it into runs only if
 * that parses.
 */
#include "config/markup_runs.h"

#include "config/lookups/chat_lookups.h"

namespace {

struct FormCheck : SaxHandler {
  void startElement(const char*, const char**) override {}
  void endElement(const char*) override {}
};

}  // namespace

std::vector<ChatCont> config::runsOrRawText(std::string_view text) {
  if (FormCheck().parse("<Chat>" + std::string(text) + "</Chat>")) return markupRuns(text);
  return {{.text = std::string(text)}};
}
