#pragma once

#include "config/xml_parser.h"
#include "engine/label.h"
#include "protocol/chat.h"

namespace chat {

// Of hidden labels on a line's labels: who has spoken, and where a tap leads.
inline constexpr int kSpeakerTag = 1004, kLinkTag = 3256;
void hideTextOn(Node* node, const std::string& text, int tag);

// Turns a chat line into labels that stand side by side.
class LineComposer {
 public:
  using Labels = std::vector<Label*>;
  struct Style {
    float size;
    float wrapAt;  // of a line that is one label; 0 = never
    bool brief;    // the strip knows neither the team channel nor the world boss's title
  };

  explicit LineComposer(Style style) : style_(style) {}

  Labels labelsOf(const Protocol::Packet_S2C_ChatMsg& line) const;

  // Both add to `labels`.
  void getLabels(Labels& labels, Colour colour, const std::vector<ChatCont>& runs) const;
  void getLabels(Labels& labels, Colour colour, const std::string& sentence, const std::string& link) const;

 private:
  Label* markedUp(const std::string& text, Colour colour, float wrapAt) const;

  Style style_;
};

}  // namespace chat
