#include "chat/line_composer.h"

#include "chat/channels.h"
#include "chat/medal_card.h"
#include "config/colours.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/horse_lookups.h"
#include "config/lookups/master_lookups.h"
#include "config/markup_runs.h"
#include "state/chat_markup.h"
#include "state/containers.h"
#include "ui/flows/links.h"
#include "ui/flows/one_line.h"
#include "ui/kit/kit.h"
#include "ui/widgets/markup_text.h"

namespace chat {
namespace {

using Line = Protocol::Packet_S2C_ChatMsg;

enum TitleKind { kOfficer = 1, kArenaTitle = 2, kBossTitle = 3 };
enum Direction { kToPlayer = 1, kFromPlayer = 2 };
enum NamedLink { kMedalLink = 25, kStoneLink = 26, kHorseLink = 30 };
constexpr int kOffices = 4;
constexpr std::array kReportKinds{6, 7, 8, 27, 28};
constexpr Colour kCrossServerColour{255, 153, 0};
constexpr const char* kCountries[] = {"world.selectCountry.su", "world.selectCountry.wu", "world.selectCountry.wei"};

std::string bracketed(const std::string& text) { return text.empty() ? "" : "[" + text + "]"; }

std::string titleOf(const Line& line, bool brief) {
  if (line.titleKind == kArenaTitle) return gameText(strf("arean.title.text%02d", line.titleIndex));
  if (line.titleKind == kOfficer && line.titleIndex < kOffices) return MasterLookups::getOfficerName(line.titleIndex);
  return line.titleKind == kBossTitle && !brief ? gameText("wordboss.title.text01") : "";
}

std::string countryPart(const Line& line, bool brief) {
  if (line.channel == kPrivate || line.channel == kFaction) return "";
  if (line.country < 1 || line.country > std::size(kCountries)) return "";
  return bracketed(gameText(kCountries[line.country - 1])) + bracketed(titleOf(line, brief));
}

std::string speakerPart(const Line& line) {
  const std::string name = line.senderName;
  if (line.channel != kPrivate) return name.empty() ? "" : name + ":";
  const std::string says = gameText("chat.say") + ":";
  if (line.privateDirection == kToPlayer) return "[" + name + "]" + gameText("chat.sayyou") + says;
  return line.privateDirection == kFromPlayer ? gameText("chat.yousay") + "[" + name + "]" + says : name;
}

std::string nameOfLinked(const Link& link) {
  const int id = link.integer(1);
  if (link.kind == kMedalLink) return id == 0 ? "" : medalRecord(id).text("name");
  if (link.kind == kHorseLink) return HorseLookups::getHorseCfgByIdent(id).text("name");
  const XmlRecord stone = link.kind == kStoneLink ? EquipmentLookups::getAttStoneInfoById(id) : XmlRecord();
  return stone ? stone.text("name") + "*" + link.text(2) : "";
}

// The server leaves the names of medals, stones and horses to the client.
std::string withLinkNamed(std::string text) {
  const size_t attribute = text.find("href='event:");
  if (attribute == text.npos) return text;
  const size_t from = text.find('\'', attribute) + 1, end = text.find("</a>", from);
  const std::optional<Link> link = parseLink(std::string_view(text).substr(from, text.find('\'', from) - from));
  if (end != text.npos && link && link->f.size() == 3) text.insert(end, escaped(nameOfLinked(*link)));
  return text;
}

std::vector<ChatCont> runsOfBroadcast(const Line& line) {
  std::vector<ChatCont> runs = config::runsOrRawText(withLinkNamed(line.content.text));
  if (line.channel != kSystem && !line.serverLabel.empty())
    runs.insert(runs.begin(), {.colour = "#FFCC00", .text = bracketed(line.serverLabel)});
  return runs;
}

}  // namespace

void hideTextOn(Node* node, const std::string& text, int tag) {
  node->add(make<Label>(text, 14), {}, 0, tag)->setVisible(false);
}

LineComposer::Labels LineComposer::labelsOf(const Line& line) const {
  const ChannelLook look = style_.brief && line.channel == kTeam ? ChannelLook{} : lookOf(line.channel);
  const std::string origin = (look.key ? bracketed(gameText(look.key)) : "") + countryPart(line, style_.brief);
  const int kind = line.content.contentType;
  const bool system = line.channel == kSystem, report = holds(kReportKinds, kind);
  const std::string speaker = inOneLine(speakerPart(line));
  const std::string text = system && !style_.brief ? std::string(line.content.text) : inOneLine(line.content.text);

  Labels labels;
  if (report || (system ? kind == kCrossServerTip : line.senderName.empty())) {
    const Colour colour = system && !report ? kCrossServerColour : look.colour;
    labels.push_back(labelOf((style_.brief ? " " : "") + origin + (report ? "" : speaker), style_.size, colour));
    // The report's fields are found by their place, so the speaker's must not be empty.
    getLabels(labels, colour,
              report ? MarkupTexts::getReportData((speaker.empty() ? " " : speaker) + "," + text, 0, kind)
                     : runsOfBroadcast(line));
    return labels;
  }

  const bool instructor = line.isInstructor == 1;
  const Colour colour = instructor ? kWhite : look.colour;
  const std::string head = bracketed(line.serverLabel) + origin;
  auto worded = [&](const std::string& said) {
    return instructor ? gameText("chat.instructor", ColourTools::getColorStr(look.colour), head, speaker + said)
                      : "begin@font @end" + head + speaker + said + "begin@/font@end";
  };
  if (const auto invitation = splitInvitation(text); invitation && !invitation->link.empty()) {
    getLabels(labels, colour, worded(invitation->sentence), invitation->link);
    return labels;
  }
  labels.push_back(markedUp(worded(text), colour, style_.wrapAt));
  if (!system) hideTextOn(labels.back(), line.senderName, kSpeakerTag);
  return labels;
}

void LineComposer::getLabels(Labels& labels, Colour colour, const std::vector<ChatCont>& runs) const {
  for (const ChatCont& run : runs) {
    labels.push_back(
        labelOf(inOneLine(run.text), style_.size, run.colour.empty() ? colour : colourOf(run.colour, colour)));
    if (!run.link.empty()) hideTextOn(labels.back(), run.link, kLinkTag);
  }
}

void LineComposer::getLabels(Labels& labels, Colour colour, const std::string& sentence,
                             const std::string& link) const {
  labels.push_back(markedUp(sentence, colour, 0));
  labels.push_back(labelOf("link.label.joinTeam", style_.size, kGreen));
  hideTextOn(labels.back(), link, kLinkTag);
}

Label* LineComposer::markedUp(const std::string& text, Colour colour, float wrapAt) const {
  Label* made = labelOf({}, style_.size, colour, {.width = wrapAt, .align = Align::Left});
  made->setChatMarkup(true);
  made->setText(text);
  return made;
}

}  // namespace chat
