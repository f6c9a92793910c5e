#include "net/command_table.h"

#include "net/command_names.h"
#include "net/handlers/rows.h"
#include "platform/log.h"

namespace {

constexpr u32 kFirstAnswerId = 2112;

// Rows register while the library loads, in no fixed order, so they cannot go straight into the static maps.
struct Rows {
  std::vector<std::pair<u32, Handlers::Handler>> singles;
  std::map<u32, Handlers::Handler> inRanges;
  std::map<u32, Handlers::SampleWriter> layouts;
  std::map<u32, Handlers::Rewriter> rewriters;
};

Rows& rows() {
  static Rows all;
  return all;
}

}  // namespace

bool Handlers::addRow(u32 id, Handler handler) {
  rows().singles.emplace_back(id, handler);
  return true;
}

bool Handlers::addRange(u32 first, u32 last, Handler handler) {
  for (u32 id = first; id <= last; ++id) rows().inRanges[id] = handler;
  return true;
}

bool Handlers::addLayout(u32 id, SampleWriter layout, Rewriter rewriter) {
  rows().rewriters[id] = rewriter;
  rows().layouts[id] = layout;
  return true;
}

const std::map<u32, Handlers::SampleWriter>& Handlers::layouts() { return rows().layouts; }

Handlers::Rewriter Handlers::rewriterOf(u32 id) {
  const auto found = rows().rewriters.find(id);
  return found == rows().rewriters.end() ? nullptr : found->second;
}

std::map<u32, CCCmdS_2_CProcess::Handler> CCCmdS_2_CProcess::cmdP;
std::map<u32, std::string> CCCmdS_2_CProcess::cmdName;

void CCCmdS_2_CProcess::fillOnce() {
  static std::once_flag filled;
  std::call_once(filled, [] {
    for (const auto& [id, handler] : rows().singles) {
      if (!cmdP.emplace(id, handler).second) logError("answer %u has two handlers", id);
    }
    cmdP.insert(rows().inRanges.begin(), rows().inRanges.end());
    for (const auto& [id, name] : commandNames()) cmdName.emplace(id, name);
  });
}

void CCCmdS_2_CProcess::init() {
  fillOnce();
  for (auto named = cmdName.upper_bound(kFirstAnswerId); named != cmdName.end(); ++named) {
    if (!cmdP.contains(named->first)) logDebug("Command %s has none process", named->second.c_str());
  }
}

CCCmdS_2_CProcess::Handler CCCmdS_2_CProcess::handlerOf(u32 id) {
  fillOnce();
  const auto found = cmdP.find(id);
  return found == cmdP.end() ? nullptr : found->second;
}

const char* CCCmdS_2_CProcess::nameOf(u32 id) {
  fillOnce();
  const auto found = cmdName.find(id);
  return found == cmdName.end() ? "" : found->second.c_str();
}
