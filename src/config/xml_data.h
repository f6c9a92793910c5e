#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Configuration tables are trees of records. The game reads them through two light values that are safe when nothing
// is there, so a chain of questions needs no checks on the way:
//
//   XmlRecord horse = config::table(XML_NAME::Horses).children("Horse").find("ident", id);
//   int stars = horse.integer("star");                 // 0 without such a horse
//   std::string name = horse.textOr("name", "?");      // "?" without such a horse
//   for (XmlRecord effect : horse.section("ExtendAttr", "Effect")) ...

class CCXMLData;
class XmlRecords;

// A record, or none. Records live as long as the process, so it may be kept anywhere.
class XmlRecord {
 public:
  XmlRecord(CCXMLData* data = nullptr) : m_data(data) {}

  explicit operator bool() const { return m_data != nullptr; }
  bool operator==(const XmlRecord&) const = default;
  CCXMLData* get() const { return m_data; }

  // Attributes. One that is not there reads as "" or 0; numbers are read from the start of the text.
  std::string text(std::string_view name) const { return chars(name); }
  const char* chars(std::string_view name) const;  // the text without a copy
  int integer(std::string_view name) const;
  std::int64_t integer64(std::string_view name) const;
  double number(std::string_view name) const;
  float real(std::string_view name) const { return float(number(name)); }
  bool has(std::string_view name) const;
  int ident() const { return integer("ident"); }
  std::string content() const { return text("TextValue"); }  // the text between the element's tags

  // The same with another result for "no such record". An attribute that a record lacks still reads as "" or 0.
  std::string textOr(std::string_view name, std::string_view none) const;
  int integerOr(std::string_view name, int none) const { return m_data ? integer(name) : none; }
  double numberOr(std::string_view name, double none) const { return m_data ? number(name) : none; }

  // Changes the record for everybody who reads it.
  void set(std::string_view name, std::string_view value) const;

  std::string tag() const;
  XmlRecord parent() const;  // none for a root and for records made by the loader script
  XmlRecords children() const;
  XmlRecords children(std::string_view tag) const;
  XmlRecord child(std::string_view tag) const;  // the first with the tag
  // The `tag` children of the first `outer` child.
  XmlRecords section(std::string_view outer, std::string_view tag) const;

 private:
  CCXMLData* m_data;
};

// Records in document order. Questions for an equal value use an index that is built on first use; the first match
// wins. Cheap to copy; to sort or change it, assign it to a std::vector<XmlRecord>.
class XmlRecords {
 public:
  using value_type = XmlRecord;
  using const_iterator = std::vector<XmlRecord>::const_iterator;
  using Test = std::function<bool(XmlRecord)>;
  struct Group;

  XmlRecords() = default;
  XmlRecords(std::vector<XmlRecord> records);
  operator std::vector<XmlRecord>() const { return list(); }

  const std::vector<XmlRecord>& list() const;
  const_iterator begin() const { return list().begin(); }
  const_iterator end() const { return list().end(); }
  std::size_t size() const { return list().size(); }
  int count() const { return int(size()); }
  bool empty() const { return list().empty(); }
  XmlRecord operator[](std::int64_t position) const;  // none outside the list
  XmlRecord first() const { return (*this)[0]; }
  XmlRecord last() const { return (*this)[count() - 1]; }

  XmlRecord byIdent(int ident) const { return find("ident", ident); }
  XmlRecord find(std::string_view name, int value) const;
  XmlRecord find(std::string_view name, std::string_view text) const;
  XmlRecord find(std::string_view name, int value, std::string_view name2, int value2) const;
  XmlRecord findIf(const Test& test) const;
  XmlRecord atLeast(std::string_view limit, int n) const;                           // the first with limit >= n
  XmlRecord above(std::string_view limit, int n) const;                             // ... limit > n
  XmlRecord band(std::string_view min, std::string_view max, int n) const;          // ... min <= n <= max
  XmlRecord halfOpenBand(std::string_view min, std::string_view max, int n) const;  // ... min <= n < max

  // All matches; where(...).last() is "the last one counts".
  XmlRecords where(std::string_view name, int value) const;
  XmlRecords where(std::string_view name, std::string_view text) const;
  XmlRecords whereIf(const Test& test) const;
  XmlRecords upTo(std::string_view limit, int n) const;  // all with limit <= n

  // The children of all these records, one after the other.
  XmlRecords children() const;
  XmlRecords children(std::string_view tag) const;

  // One attribute of every record.
  std::vector<std::string> texts(std::string_view name) const;
  std::vector<int> integers(std::string_view name) const;
  int sum(std::string_view name) const;

 private:
  friend class CCXMLData;
  explicit XmlRecords(const Group* ofTree) : m_group(std::shared_ptr<void>(), ofTree) {}

  std::shared_ptr<const Group> m_group;  // owned only when it is the result of a question
};

// One element of a table, as the parser and the loader script build it. There are millions, so names are shared and
// texts lie in storage that is never given back.
class CCXMLData {
 public:
  struct Attribute {
    const std::string* name;
    const char* value;
  };

  CCXMLData();
  ~CCXMLData();
  CCXMLData(const CCXMLData&) = delete;
  CCXMLData& operator=(const CCXMLData&) = delete;

  // A record that lives as long as the process, with room for that many attributes.
  static CCXMLData* create(std::string_view tag, std::size_t attributes = 0);

  const std::string& tag() const { return *m_tag; }
  std::span<const Attribute> attributes() const { return {m_attributes, m_count}; }  // in the order written
  const char* attribute(std::string_view name) const;                                // null when it is not there
  void setAttribute(std::string_view name, std::string_view value);
  void addAttribute(std::string_view name, std::string_view value);  // faster, for a name that it doesn't have yet

  XmlRecords children() const;
  XmlRecords children(std::string_view tag) const;
  bool isLeaf() const { return !m_lastChild; }
  void append(CCXMLData* child);

  // Without effect: records are linked by CCGameXmlConfig::addXmlData and read through children().
  CCXMLData* getTags(const std::string&) { return nullptr; }
  void addChildTag(CCXMLData*) {}

  CCXMLData* parent = nullptr;

 private:
  friend struct XmlRecords::Group;
  struct Children;

  void reserve(std::size_t attributes);
  void noteEdit() const;
  const Children& lists() const;

  const std::string* m_tag;
  Attribute* m_attributes = nullptr;
  // Children are a ring, which costs no allocation. Most are never asked for; lists are made for those that are.
  CCXMLData* m_lastChild = nullptr;
  CCXMLData* m_nextSibling = nullptr;
  mutable std::atomic<Children*> m_lists = nullptr;
  std::uint32_t m_count = 0;
  std::uint32_t m_room : 31 = 0;
  std::uint32_t m_indexed : 1 = 0;
};

namespace config {

// The number at the start of a text, as atoi reads it; 0 without one.
int toInt(std::string_view text);
std::int64_t toInt64(std::string_view text);

}  // namespace config
