/*
 * Looks up emoji rows and splits chat markup into runs, wrapping the text in one Chat element
 * because an XML document needs a single root.
 */
#include "config/lookups/chat_lookups.h"

#include "config/texts.h"
#include "config/xml_config.h"
#include "config/xml_parser.h"

XmlRecord ChatLookups::getEmojiCfg(int ident) { return config::types("Face").byIdent(ident); }

std::vector<ChatCont> config::markupRuns(std::string_view markup) {
  std::string text(markup);
  TextTools::replaceStr(text, "u\xcc\x83", "&#361;");  // u and a combining tilde, as one letter
  return CCMyXmlParser::getSingleXmlData(R"(<?xml version="1.0" encoding="UTF-8"?><Chat>)" + text + "</Chat>");
}
