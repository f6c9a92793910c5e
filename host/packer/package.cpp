// Writing the package.
#include "config/table_files.h"
#include "config/texts.h"
#include "engine/files.h"
#include "host/packer/packer.h"
#include "host/stand_ins/rows.h"
#include "platform/cipher.h"

namespace packer {
namespace {

namespace fs = std::filesystem;

using Escapes = std::initializer_list<std::pair<const char*, const char*>>;

// The pairs are replaced one after the other, each over the whole result so far. The character
// that begins the escapes must therefore come first: with "&" after "<", a "<" would end as
// "&amp;lt;".
std::string escaped(std::string text, Escapes escapes) {
  for (auto [plain, escape] : escapes) TextTools::replaceStr(text, plain, escape);
  return text;
}

// Line breaks and tabs are written as character references because an XML parser turns plain ones
// within an attribute into spaces.
std::string xmlText(const std::string& text) {
  return escaped(text, {{"&", "&amp;"},
                        {"<", "&lt;"},
                        {">", "&gt;"},
                        {"\"", "&quot;"},
                        {"\n", "&#10;"},
                        {"\r", "&#13;"},
                        {"\t", "&#9;"}});
}

std::string luaText(const std::string& text) {
  return '"' + escaped(text, {{"\\", "\\\\"}, {"\"", "\\\""}, {"\n", "\\n"}, {"\r", "\\r"}}) + '"';
}

void writeXml(const Element& element, std::string& out) {
  out += "<" + element.tag;
  for (const auto& [name, value] : element.attributes) out += " " + name + "=\"" + xmlText(value) + "\"";
  out += ">" + xmlText(element.text);
  for (const Element& child : element.children) writeXml(child, out);
  out += "</" + element.tag + ">\n";
}

// {tag, {name, value, ...}, child, child, ...}
void writeLua(const Element& element, std::string& out) {
  out += "{" + luaText(element.tag) + ",{";
  for (const auto& [name, value] : element.attributes) out += luaText(name) + "," + luaText(value) + ",";
  // Lua has no separate place for an element's text here, so it joins the flat list of names and
  // values as "TextValue". An attribute of that name is put in front of the text.
  if (!element.text.empty()) {
    const std::string* written = element.attribute("TextValue");
    out += "\"TextValue\"," + luaText((written ? *written : "") + element.text);
  }
  out += "}";
  for (const Element& child : element.children) writeLua(child, out += ",\n");
  out += "}";
}

// A table in "a/b.xml" gets its module in "a/xmlTable/", named after the table and not after the
// file.
std::string modulePath(XML_NAME table) {
  const std::string& path = XML_FILE_NAME[int(table)];
  return path.substr(0, path.rfind('/')) + "/xmlTable/" + TextTools::getXmlName(table) + ".lua";
}

std::string readSource(const fs::path& path) {
  auto text = files::read(fs::absolute(path).string());
  if (!text) throw Error(path, 0, "can not be read");
  return *text;
}

// Files in base/ come first, so that all others can add to their rows.
std::vector<fs::path> sourcesIn(const fs::path& folder) {
  std::vector<fs::path> paths;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) paths.push_back(entry.path());
  }
  // The order of a directory's entries is unspecified, and merging depends on order. Sorting fixes
  // it, and the stable partition keeps it within base/ and within the rest.
  std::sort(paths.begin(), paths.end());
  std::stable_partition(paths.begin(), paths.end(), [](auto& path) { return path.parent_path().filename() == "base"; });
  return paths;
}

}  // namespace

// Each text takes three values in one flat list: key, text, and colour or false. The false keeps
// the count at three.
std::string World::textModule(const GameTexts& texts) {
  std::string module = "return {\n";
  for (const auto& [key, entry] : texts) {
    module += luaText(key) + "," + luaText(entry.text) + "," + (entry.colour.empty() ? "false" : luaText(entry.colour));
    module += ",\n";
  }
  return module + "}\n";
}

std::map<std::string, std::string> World::pack() const {
  std::map<std::string, std::string> package;
  // A copy, since extracting takes the tables up to General out of it. What is left is written as
  // encrypted XML below, so no table is packed in both forms.
  auto tables = m_tables;
  for (int id = 0; id <= int(XML_NAME::General); ++id) {
    auto table = tables.extract(XML_FILE_NAME[id]);
    const Element empty{.tag = TextTools::getXmlName(XML_NAME(id))};
    // The entry is set to "return " before writeLua appends to it. A table without sources still
    // gets a module, with just its tag.
    writeLua(table ? table.mapped() : empty, package[modulePath(XML_NAME(id))] = "return ");
  }
  package[modulePath(XML_NAME::Text)] = textModule(m_texts);
  package[modulePath(XML_NAME::PreText)] = textModule(m_preTexts);
  package[standIns::Rows::kFile] = emblemsIn(m_tables);
  // These rows are appended, so the emblems must have been assigned before.
  for (const auto& [pattern, row] : m_standIns) package[standIns::Rows::kFile] += pattern + " " + row.look + "\n";

  for (const auto& [path, root] : tables) {
    std::string xml = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n";
    writeXml(root, xml);
    package[path] = Cipher::AES_CBC_ENCRYPY(xml);
  }
  return package;
}

void packFolder(const fs::path& sources, const fs::path& package) {
  World world;
  std::map<std::string, std::string> contents;
  for (const fs::path& path : sourcesIn(sources)) {
    const std::string name = path.lexically_relative(sources);
    if (name.starts_with("tables/")) {
      world.addTables(path, readSource(path));
    } else if (name.starts_with("texts/")) {
      world.addTexts(path, readSource(path), name.starts_with("texts/before_login/"));
    } else if (name.starts_with("stand_ins/")) {
      world.addStandIns(path, readSource(path));
    } else if (name != "README.md") {
      // Kept in memory like all the rest: a broken source throws before the first file of the
      // package is written.
      contents[name] = readSource(path);
    }
  }
  // std::map::merge leaves keys alone that are already there, so a copied file wins over a
  // generated one with the same path.
  contents.merge(world.pack());
  for (const auto& [name, bytes] : contents) {
    const fs::path target = fs::absolute(package / name);
    if (!files::write(target.string(), bytes)) throw Error(target, 0, "can not be written");
  }
}

}  // namespace packer
