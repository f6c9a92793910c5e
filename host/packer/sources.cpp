// Reading and merging the sources.
#include "config/texts.h"
#include "config/xml_parser.h"
#include "host/packer/packer.h"
#include "host/stand_ins/rows.h"
#include "platform/log.h"

namespace packer {
namespace {

// The value of this attribute names another attribute, by which the earlier row is found:
// merge="id" id="7" adds to the row whose id is 7.
constexpr const char* kMergeKey = "merge";

std::string_view stripped(std::string_view text) {
  const auto first = text.find_first_not_of(" \t\r\n");
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// Builds the tree on a stack: m_open.back() is the innermost open element, and a closed one moves
// into its parent's children. One reader serves one read, which moves the root out.
class TreeReader : SaxHandler {
 public:
  Element read(const std::string& file, std::string_view xml) {
    const bool wellFormed = parse(xml);
    // Asked first, because parsing was stopped at that point and the depth is the real reason.
    if (m_tooDeepAt) throw packer::Error(file, m_tooDeepAt, "nested deeper than the game reads");
    if (!wellFormed) throw packer::Error(file, error().line, error().what);
    return std::move(m_open[0].children[0]);
  }

 private:
  void startElement(const char* tag, const char** attributes) override {
    Element& element = m_open.emplace_back(Element{.tag = tag, .line = currentLine()});
    for (; *attributes; attributes += 2) element.attributes.emplace_back(attributes[0], attributes[1]);
    // The new element is counted already: a table directly below the root makes the size 3, which
    // is level 1.
    if (m_open.size() > kAboveTables + CCMyXmlParser::kLevels && !m_tooDeepAt) {
      m_tooDeepAt = element.line;
      stopParsing();
    }
  }

  void endElement(const char*) override {
    // Moved out before the pop, so that back() is then the parent. Text is trimmed only here, as
    // it may arrive in several pieces.
    Element element = std::move(m_open.back());
    m_open.pop_back();
    if (!element.children.empty()) element.text = std::string(stripped(element.text));  // only indentation, mostly
    CCMyXmlParser::trim(element.text, false);
    m_open.back().children.push_back(std::move(element));
  }

  void text(std::string_view piece) override { m_open.back().text += piece; }

  static constexpr std::size_t kAboveTables = 2;  // the document and its root

  // Starts with one empty element for the document, which gives the root a parent to be moved
  // into.
  std::vector<Element> m_open{1};
  int m_tooDeepAt = 0;
};

// The file of the table with this name; "" if there is none.
std::string tablePath(const std::string& name) {
  // The slash makes the whole file name count: "Item" doesn't find "BigItem.xml".
  const std::string ending = "/" + name + ".xml";
  auto path = std::find_if(XML_FILE_NAME.begin(), XML_FILE_NAME.end(), [&](auto& p) { return p.ends_with(ending); });
  return path != XML_FILE_NAME.end() ? *path : "";
}

// A section only groups rows. Having no attributes to tell it by, it is matched by its tag alone.
bool isSection(const Element& element) { return element.attributes.empty() && !element.children.empty(); }

// The earlier element that `addition` adds to; null if it is a new row.
Element* continuedBy(std::span<Element> earlier, const Element& addition, const std::string& file) {
  // With a merge key, tag and value must both match, and finding nothing is an error, also when
  // the row lacks the attribute that the key names. Without one, only sections continue an earlier
  // element and any other row is new.
  const std::string* key = addition.attribute(kMergeKey);
  if (!key && !isSection(addition)) return nullptr;
  const std::string* value = key ? addition.attribute(*key) : nullptr;
  for (Element& element : earlier) {
    if (element.tag != addition.tag) continue;
    if (!key && isSection(element)) return &element;
    if (value && element.attribute(*key) && *element.attribute(*key) == *value) return &element;
  }
  if (key) throw Error(file, addition.line, "no earlier <" + addition.tag + "> has this \"" + *key + "\"");
  return nullptr;
}

void merge(Element& target, const Element& addition, const std::string& file) {
  for (const auto& [name, value] : addition.attributes) {
    if (name == kMergeKey) continue;
    // Replaced attributes move to the end of the list. The merge key itself was skipped above and
    // never reaches the package.
    std::erase_if(target.attributes, [name = name](auto& attribute) { return attribute.first == name; });
    target.attributes.emplace_back(name, value);
  }
  // An addition without text keeps the earlier one, so text can be replaced but not emptied.
  if (!addition.text.empty()) target.text = addition.text;

  // Neighbours in one source stay apart: a table may well have several sections with one tag.
  const std::size_t earlier = target.children.size();
  for (const Element& child : addition.children) {
    // The span is made anew for each child because emplace_back may move the children in memory.
    // Its length stays at the count from before the loop, which hides the rows added by it.
    Element* continued = continuedBy({target.children.data(), earlier}, child, file);
    // A new row starts with its tag only and is filled by the same merge, so its own children
    // follow the same rules.
    merge(continued ? *continued : target.children.emplace_back(Element{.tag = child.tag}), child, file);
  }
}

std::string unescaped(std::string_view text) {
  // Quotes protect spaces at the ends, which stripping would have removed. A single quote
  // character is left as text.
  if (text.size() >= 2 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
  std::string plain(text);
  TextTools::replaceStr(plain, "\\n", "\n");
  return plain;
}

}  // namespace

Error::Error(const std::string& file, int line, const std::string& what)
    : runtime_error(strf("%s:%d: error: %s", file.c_str(), line, what.c_str())) {}

const std::string* Element::attribute(std::string_view name) const {
  auto found = std::find_if(attributes.begin(), attributes.end(), [&](auto& entry) { return entry.first == name; });
  return found != attributes.end() ? &found->second : nullptr;
}

void World::addTables(const std::string& file, std::string_view xml) {
  const Element source = TreeReader().read(file, xml);
  if (source.tag != "Tables") throw Error(file, source.line, "the root must be <Tables>");
  for (const Element& table : source.children) {
    const std::string path = tablePath(table.tag);
    if (path.empty()) throw Error(file, table.line, "the game has no table " + table.tag + ".xml");
    // The first source to mention a table creates it here; later ones find it and merge into it.
    m_tables[path].tag = table.tag;
    merge(m_tables[path], table, file);
  }
}

void World::addTexts(const std::string& file, std::string_view lines, bool beforeLogin) {
  int number = 0;
  for (const std::string& written : TextTools::mySplitStr(lines, "\n")) {
    ++number;
    const std::string_view line = stripped(written);
    if (line.empty() || line.starts_with('#')) continue;

    const auto equals = line.find('=');
    const auto head = TextTools::mySplit(line.substr(0, equals), ' ');
    const std::string colour = head.size() == 2 ? head[1] : "";
    // Eight characters: "0x" and six hex digits.
    const bool isColour = colour.size() == 8 && colour.starts_with("0x") &&
                          colour.find_first_not_of("0123456789abcdefABCDEF", 2) == colour.npos;
    // This must come before the text is cut out: without a "=", equals + 1 would wrap to 0 and
    // take the whole line as text.
    if (equals == line.npos || (head.size() != 1 && !isColour)) {
      throw Error(file, number, "expected \"key = text\" or \"key 0xrrggbb = text\"");
    }
    const GameText text{unescaped(stripped(line.substr(equals + 1))), colour, strf("%s:%d", file.c_str(), number)};
    // Both maps are searched, whichever the text is for. A key may be repeated only with the same
    // text and colour, and emplace then keeps the first entry with its place.
    for (const GameTexts* texts : {&m_preTexts, &m_texts}) {
      const auto other = texts->find(head[0]);
      if (other == texts->end() || (other->second.text == text.text && other->second.colour == colour)) continue;
      throw Error(file, number, head[0] + " has another text at " + other->second.place);
    }
    (beforeLogin ? m_preTexts : m_texts).emplace(head[0], text);
  }
}

void World::addStandIns(const std::string& file, std::string_view lines) {
  int number = 0;
  for (const std::string& written : TextTools::mySplitStr(lines, "\n")) {
    ++number;
    const std::string_view line = stripped(written);
    if (line.empty() || line.starts_with('#')) continue;
    try {
      const standIns::Row row = standIns::rowIn(line);
      const standIns::Look look = standIns::lookIn(row.look);
      for (const std::string& pattern : row.patterns) {
        // try_emplace returns the earlier row if the pattern is known. The parsed looks are
        // compared, not their spelling, so a repeated pattern is fine as long as both mean the
        // same.
        const StandIn& first =
            m_standIns.try_emplace(pattern, StandIn{row.look, strf("%s:%d", file.c_str(), number)}).first->second;
        if (standIns::lookIn(first.look) != look)
          throw Error(file, number, pattern + " has another row at " + first.place);
      }
    } catch (const std::invalid_argument& fault) {
      // Adds file and line to what the row parser threw. The Error thrown above is a
      // runtime_error, so it passes this handler untouched.
      throw Error(file, number, fault.what());
    }
  }
}

}  // namespace packer
