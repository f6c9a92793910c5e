#pragma once

#include "ui/kit/replay.h"

// The links in chat lines, mails and notices. Other players can write them, so no field is trusted. A feature adds the
// rows for its kinds in its own .cpp:
//
//   static const LinkRule kWarCity = linkRule({.kind = 325, .fields = 2, .numbers = {1}, .tap = showCity});

inline constexpr char kInvitationMarker[] = "multibattle.label.attackLink";

// "event:3,a,b" or, bare, "18,a,b".
struct Link {
  bool event = false;
  int kind = 0;
  std::vector<std::string> f;  // field 0 names the kind; empty fields have vanished

  // A field that is not there reads as "" or 0.
  std::string text(size_t field) const { return field < f.size() ? f[field] : ""; }
  int integer(size_t field) const;
  i64 integer64(size_t field) const;
  double decimal(size_t field) const;
  bool isNumber(size_t field) const;  // digits, with at most a minus before them
};

std::optional<Link> parseLink(std::string_view text);

// A chat text cut at the invitation marker; none without it. Anybody can type the marker, so `link` is empty unless it
// is of a kind that invites to a team.
struct Invitation {
  std::string sentence, link;
};
std::optional<Invitation> splitInvitation(std::string_view text);

// The report that "http://host:port/BattleReport/id" names. `orBareId`: an id alone is one of the player's own server.
std::optional<Replay> linkedReport(std::string_view reference, Replay::Kind kind = Replay::Personal,
                                   bool orBareId = false);

// The screen on which a link was tapped.
class LinkHost {
 public:
  virtual Node* linkNode() = 0;  // owns the waits and boxes of a row
  virtual void closeChat() {}    // for links that lead elsewhere

 protected:
  ~LinkHost() = default;
};

struct LinkRule {
  int kind = 0;
  bool event = true;
  size_t fields = 1;  // at least so many, with field 0
  bool exact = false;
  std::vector<size_t> numbers{};  // the fields that must be whole numbers
  void (*tap)(const Link&, LinkHost&) = nullptr;
};
LinkRule linkRule(LinkRule rule);

// Runs the row of a tapped link. False if there is none that the link fits. A bare link first leaves its fields in
// GlobelValue::m_chatAutoJoinTeamStr.
bool followLink(std::string_view text, LinkHost& host);
