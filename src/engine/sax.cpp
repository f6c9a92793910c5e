#include "engine/sax.h"

#include <expat.h>

#include "engine/files.h"
#include "platform/log.h"

namespace {

constexpr const char* kBlanks = " \t\r\n";

// Blanks out every attribute of the start tag at `at` that a later one repeats; returns where the tag's attributes end.
size_t blankDoublesOfTag(std::string& xml, size_t at) {
  std::unordered_map<std::string, std::pair<size_t, size_t>> seen;
  at = xml.find_first_of(" \t\r\n>", at);
  while ((at = xml.find_first_not_of(kBlanks, at)) != xml.npos) {
    size_t quote = xml.find_first_of("\"'<>", at);
    if (quote == xml.npos || xml[quote] == '<' || xml[quote] == '>') return quote;
    size_t end = xml.find(xml[quote], quote + 1);
    if (end == xml.npos) return end;
    auto& earlier = seen[xml.substr(at, std::min(xml.find_first_of(" \t\r\n=", at), quote) - at)];
    std::replace_if(
        &xml[earlier.first], &xml[earlier.second], [](char c) { return c != '\n'; }, ' ');
    earlier = {at, end + 1};
    at = end + 1;
  }
  return at;
}

std::string withoutDoubleAttributes(std::string_view text) {
  std::string xml(text);
  for (size_t at = 0; (at = xml.find('<', at)) != xml.npos;) {
    std::string_view rest = std::string_view(xml).substr(at);
    if (rest.starts_with("<!--")) {
      at = xml.find("-->", at);
    } else if (rest.starts_with("<![CDATA[")) {
      at = xml.find("]]>", at);
    } else {
      at = blankDoublesOfTag(xml, at + 1);
    }
  }
  return xml;
}

}  // namespace

// One run of the parser. Double attributes are rare, so they are only looked for when the parser stops at one; the
// second run then passes over everything before that place, which the handler has been told already.
struct SaxHandler::Session {
  SaxHandler& handler;
  XML_Index toldUpTo;
  XML_Parser parser = XML_ParserCreate("UTF-8");
  bool catchingUp = toldUpTo >= 0;

  ~Session() { XML_ParserFree(parser); }

  XML_Error run(std::string_view xml) {
    if (!parser || xml.size() > files::kLargestFile) return XML_ERROR_NO_MEMORY;
    XML_SetUserData(parser, this);
    XML_SetElementHandler(parser, onStart, onEnd);
    XML_SetCharacterDataHandler(parser, onText);
    XML_SetEntityDeclHandler(parser, [](void* self, auto...) { static_cast<Session*>(self)->handler.stopParsing(); });
    handler.session_ = this;
    XML_Parse(parser, xml.data(), xml.size(), true);
    XML_Error result = XML_GetErrorCode(parser);
    handler.error_ = result == XML_ERROR_NONE ? Error{} : Error{handler.currentLine(), XML_ErrorString(result)};
    handler.session_ = nullptr;
    return result;
  }

  static void onStart(void* data, const char* name, const char** attributes) {
    auto& self = *static_cast<Session*>(data);
    if (self.catchingUp) {
      self.catchingUp = XML_GetCurrentByteIndex(self.parser) + XML_GetCurrentByteCount(self.parser) <= self.toldUpTo;
    }
    if (!self.catchingUp) self.handler.startElement(name, attributes);
  }
  static void onEnd(void* data, const char* name) {
    auto& self = *static_cast<Session*>(data);
    if (!self.catchingUp) self.handler.endElement(name);
  }
  static void onText(void* data, const char* text, int length) {
    auto& self = *static_cast<Session*>(data);
    if (!self.catchingUp) self.handler.text({text, size_t(length)});
  }
};

bool SaxHandler::parse(std::string_view xml) {
  Session first{*this, -1};
  XML_Error result = first.run(xml);
  if (result == XML_ERROR_DUPLICATE_ATTRIBUTE) {
    result = Session{*this, XML_GetCurrentByteIndex(first.parser)}.run(withoutDoubleAttributes(xml));
  }
  return result == XML_ERROR_NONE;
}

bool SaxHandler::parseFile(std::string_view name) {
  auto xml = files::read(name);
  if (!xml) return false;
  if (parse(*xml)) return true;
  logInfo("%s, line %d: %s", std::string(name).c_str(), error_.line, error_.what.c_str());
  return false;
}

int SaxHandler::currentLine() const { return session_ ? XML_GetCurrentLineNumber(session_->parser) : 0; }

void SaxHandler::stopParsing() {
  if (session_) XML_StopParser(session_->parser, false);
}
