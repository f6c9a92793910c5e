#include "ui/flows/links.h"

#include "config/texts.h"
#include "config/xml_data.h"
#include "state/containers.h"
#include "state/store/chat.h"

namespace {

constexpr std::string_view kScheme = "http://", kReportFolder = "/BattleReport/";
constexpr size_t kLongestReportId = 29;

std::vector<LinkRule>& rules() {
  static auto& rows = *new std::vector<LinkRule>;
  return rows;
}

bool isDigit(char c) { return c >= '0' && c <= '9'; }
bool isLetterOrDigit(char c) { return isDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool isOfHostName(char c) { return isLetterOrDigit(c) || c == '.' || c == '-'; }
bool madeOf(std::string_view text, bool (*test)(char)) {
  return !text.empty() && std::all_of(text.begin(), text.end(), test);
}

// Without a port the reports' usual one is meant.
bool isHost(std::string_view text) {
  const size_t colon = text.find(':');
  return madeOf(text.substr(0, colon), isOfHostName) && (colon == text.npos || madeOf(text.substr(colon + 1), isDigit));
}

bool fits(const LinkRule& rule, const Link& link) {
  return rule.kind == link.kind && rule.event == link.event &&
         (rule.exact ? link.f.size() == rule.fields : link.f.size() >= rule.fields) &&
         std::all_of(rule.numbers.begin(), rule.numbers.end(), [&](size_t field) { return link.isNumber(field); });
}

}  // namespace

int Link::integer(size_t field) const { return config::toInt(text(field)); }
i64 Link::integer64(size_t field) const { return config::toInt64(text(field)); }

double Link::decimal(size_t field) const {
  // Callers cut these to integers, which is undefined for what does not fit one.
  constexpr double kLargest = 1e7;
  const double number = std::atof(text(field).c_str());
  return std::isnan(number) ? 0 : std::clamp(number, -kLargest, kLargest);
}

bool Link::isNumber(size_t field) const {
  const std::string number = text(field);
  return madeOf(std::string_view(number).substr(number.starts_with('-')), isDigit);
}

std::optional<Link> parseLink(std::string_view text) {
  constexpr size_t kLongestKind = 9;
  Link link{.f = TextTools::mySplit(text, ',')};
  const std::vector<std::string> head = TextTools::mySplit(link.text(0), ':');
  if (head.empty()) return {};
  link.event = head.size() > 1;
  std::string_view kind = head[link.event];
  if (link.event && kind.starts_with(' ')) kind.remove_prefix(1);
  if (!madeOf(kind, isDigit) || kind.size() > kLongestKind) return {};
  link.kind = config::toInt(kind);
  return link;
}

std::optional<Invitation> splitInvitation(std::string_view text) {
  const size_t at = text.find(kInvitationMarker);
  if (at == text.npos) return {};
  const std::string_view rest = text.substr(at + std::string_view(kInvitationMarker).size());
  const std::optional<Link> link = parseLink(rest);
  const bool invites = link && !link->event && among(link->kind, {18, 19, 20, 24});
  return Invitation{std::string(text.substr(0, at)), invites ? std::string(rest) : ""};
}

std::optional<Replay> linkedReport(std::string_view reference, Replay::Kind kind, bool orBareId) {
  std::string_view host, id = reference;
  if (const size_t at = reference.find(kReportFolder); at != reference.npos) {
    if (!reference.starts_with(kScheme) || at < kScheme.size()) return {};
    host = reference.substr(kScheme.size(), at - kScheme.size());
    id = reference.substr(at + kReportFolder.size());
    if (!isHost(host)) return {};
  } else if (!orBareId) {
    return {};
  }
  if (!madeOf(id, isLetterOrDigit)) return {};
  return Replay{std::string(id.substr(0, kLongestReportId)), std::string(host), kind};
}

LinkRule linkRule(LinkRule rule) { return rules().emplace_back(std::move(rule)); }

bool followLink(std::string_view text, LinkHost& host) {
  const std::optional<Link> link = parseLink(text);
  if (!link) return false;
  if (!link->event) ChatStore::m_chatAutoJoinTeamStr = link->f;
  for (const LinkRule& rule : rules()) {
    if (!rule.tap || !fits(rule, *link)) continue;
    rule.tap(*link, host);
    return true;
  }
  return false;
}
