/*
 * Turns XML into table records or, when m_markup is set, into runs of coloured text. The SAX
 * callbacks work on m_open, a fixed stack with m_level as its top: a start tag opens a slot, text
 * gathers in it and the end tag stores that text. Records are linked to their parents as they
 * open, but the root reaches the registry only when parsing is over. A parse that fails still
 * leaves what it had read.
 */
#include "config/xml_parser.h"

#include "config/table_files.h"
#include "config/table_source.h"
#include "config/xml_config.h"
#include "engine/files.h"
#include "platform/log.h"

namespace {

constexpr auto isLayout = [](char c) { return c == '\n' || c == '\r' || c == '\t'; };

// A table that can't be read is tried again by every look-up; once in the log is enough.
void complainOnce(const std::string& path, const std::string& what) {
  static std::mutex lock;
  // Never destroyed, so a thread that still parses while the process ends can use it.
  static auto& named = *new std::set<std::string>;
  std::lock_guard guard(lock);
  if (named.insert(path).second) logInfo("table %s: %s", path.c_str(), what.c_str());
}

}  // namespace

std::string CCMyXmlParser::getXmlFileName(XML_NAME table) {
  // The cast turns a negative id into a huge number, so one comparison covers both ends.
  return std::size_t(table) < XML_FILE_NAME.size() ? XML_FILE_NAME[std::size_t(table)] : "";
}

std::string& CCMyXmlParser::trim(std::string& text, bool withSpaces) {
  std::erase_if(text, [&](char c) { return isLayout(c) || (withSpaces && c == ' '); });
  return text;
}

bool CCMyXmlParser::initAndBegin(XML_NAME table, bool check) {
  const std::string path = getXmlFileName(table);
  logDebug("xml_name=%d, parser filename=%s", int(table), path.c_str());
  if (path.empty()) return false;
  return config::parseTableFile(path, check, [&](std::string_view xml) { return parseFileData(table, path, xml); });
}

bool CCMyXmlParser::initAndBeginWithFilePath(XML_NAME table, const std::string& path) {
  logDebug("xml_name=%d, parser filename=%s", int(table), path.c_str());
  // A file that can't be read becomes an empty text, which parseFileData reports.
  if (table == XML_NAME::UpdateList) return parseFileData(table, path, files::read(path).value_or(""));

  return config::parseGivenFile(path, [&](std::string_view xml) { return parseFileData(table, path, xml); });
}

bool CCMyXmlParser::parseFileData(XML_NAME table, const std::string& path, std::string_view xml) {
  if (xml.empty()) {
    // There are hundreds of maps, and a small world lacks most of them.
    const bool isMap = path.starts_with(mapPath);
    // For a map the folder is the key, so all missing maps of one folder share a single log line.
    complainOnce(isMap ? path.substr(0, path.rfind('/')) : path, isMap ? "some can not be read" : "can not be read");
    return false;
  }
  if (parseTable(table, xml)) return true;
  complainOnce(path, m_lostElements ? "is nested too deeply" : strf("line %d: %s", error().line, error().what.c_str()));
  // These are the byte order marks of UTF-16.
  if (xml.starts_with("\xff\xfe") || xml.starts_with("\xfe\xff")) logInfo("please use the utf-8 character code");
  return false;
}

bool CCMyXmlParser::parseTable(XML_NAME table, std::string_view xml) {
  m_table = table;
  return parseSingleXmlData(xml);
}

bool CCMyXmlParser::parseSingleXmlData(std::string_view xml) {
  m_level = -1;
  m_tooDeep = 0;
  m_lostElements = false;
  m_open = {};
  const bool wellFormed = parse(xml);
  // After an error some elements are still open; their text is stored here, from the innermost
  // outwards.
  for (; m_level >= 0; --m_level) storeText(m_open[m_level]);
  // Registered last, so that no other thread meets a tree that still grows.
  if (m_open[0].record) CCGameXmlConfig::xmlConfig->addXmlData(m_table, m_open[0].record, nullptr);
  // False doesn't mean that nothing was registered: the tree is in place, only incomplete.
  return wellFormed && !m_lostElements;
}

std::vector<ChatCont> CCMyXmlParser::getSingleXmlData(std::string_view markup) {
  CCMyXmlParser parser;
  parser.m_markup = true;
  if (!parser.parseSingleXmlData(markup)) logInfo("broken markup in a text of %zu bytes", markup.size());
  return std::move(parser.m_runs);
}

void CCMyXmlParser::startElement(const char* tag, const char** attributes) {
  // With ten slots, the eleventh nested element is only counted. endElement counts it down again,
  // so the tenth stays on top until its own end tag.
  if (m_level == kLevels - 1) {
    ++m_tooDeep;
    m_lostElements = true;
    return;
  }
  ++m_level;
  if (m_markup) {
    openMarkup(tag, attributes);
  } else {
    openRecord(tag, attributes);
  }
}

void CCMyXmlParser::openRecord(const char* tag, const char** attributes) {
  // Names and values alternate up to a null, so two attributes put the null at index 4.
  std::size_t count = 0;
  while (attributes[2 * count]) ++count;
  CCXMLData* record = m_open[m_level].record = CCXMLData::create(tag, count + 1);  // one more for its text
  for (; *attributes; attributes += 2) record->addAttribute(attributes[0], attributes[1]);
  // A root waits for parseSingleXmlData to register it.
  if (m_level == 0) return;
  record->parent = m_open[m_level - 1].record;
  CCGameXmlConfig::xmlConfig->addXmlData(m_table, record, record->parent);
}

void CCMyXmlParser::openMarkup(const char* tag, const char** attributes) {
  OpenElement& element = m_open[m_level];
  element.isWrapper = tag == std::string_view("Chat");
  if (m_level == 0) return;

  OpenElement& around = m_open[m_level - 1];
  // Stores the text before the child first, so that runs keep the reading order: a, then the
  // child's b, then c.
  storeText(around);
  // Slots are used again by later siblings, so both are always overwritten, and an empty attribute
  // below keeps the inherited value.
  element.colour = around.colour;
  element.link = around.link;
  for (; *attributes; attributes += 2) {
    const std::string_view name = attributes[0], value = attributes[1];
    if (name == "color" && !value.empty()) element.colour = value;
    if (name == "href" && !value.empty()) element.link = value;
  }
}

void CCMyXmlParser::textHandler(std::string_view piece) {
  // A player's words are kept however deeply they are wrapped; a table's text belongs to its own element only.
  if (m_level < 0 || (m_tooDeep && !m_markup)) return;
  std::string& text = m_open[m_level].text;
  while (!piece.empty()) {
    // Copies the stretch before a line break or tab and drops that character: "ab\ncd" adds "ab",
    // then "cd". The minimum stops at the end of the piece.
    const std::size_t plain = std::find_if(piece.begin(), piece.end(), isLayout) - piece.begin();
    if (plain) text.append(piece.data(), plain);
    piece.remove_prefix(std::min(plain + 1, piece.size()));
  }
}

void CCMyXmlParser::endElement(const char*) {
  if (m_tooDeep) {
    --m_tooDeep;
  } else if (m_level >= 0) {
    storeText(m_open[m_level--]);
  }
}

void CCMyXmlParser::storeText(OpenElement& element) {
  if (element.text.empty()) return;
  if (!m_markup) {
    // The element may have an attribute of this name itself; its value then comes first, so "ab"
    // and the text "cd" give "abcd".
    const char* written = element.record->attribute("TextValue");
    element.record->setAttribute("TextValue", written ? element.text.insert(0, written) : element.text);
  } else if (element.isWrapper) {
    m_runs.push_back({"", element.text, ""});
  } else {
    m_runs.push_back({element.colour, element.text, element.link});
  }
  // Leaves the slot empty for the next element on this level.
  element.text.clear();
}
