/*
 * Keeps configuration records as trees and answers the questions asked of them. A record's
 * children form a ring until somebody asks for them; then lists in document order are made, one of
 * all and one for each tag. Questions for an equal value scan a small group and use a sorted index
 * for a larger one. One mutex guards the making of both lists and indexes, and a shared edit count
 * shows when an index is out of date.
 */
#include "config/xml_data.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <limits>
#include <list>
#include <map>
#include <mutex>
#include <numeric>

#include "config/record_storage.h"

// Skips leading blanks, takes one sign and stops at the first character that is no digit: "
// -12abc" gives -12 and "abc" gives 0. A number too large for 64 bits ends at the largest value
// with its sign.
std::int64_t config::toInt64(std::string_view text) {
  const char* at = text.data();
  const char* end = at + text.size();
  while (at != end && std::isspace(static_cast<unsigned char>(*at))) ++at;
  const bool negative = at != end && *at == '-';
  if (at != end && (negative || *at == '+')) ++at;

  constexpr auto kMost = std::numeric_limits<std::int64_t>::max();
  std::int64_t value = 0;
  for (; at != end && *at >= '0' && *at <= '9'; ++at) {
    if (__builtin_mul_overflow(value, 10, &value) || __builtin_add_overflow(value, *at - '0', &value)) {
      return negative ? -kMost : kMost;
    }
  }
  return negative ? -value : value;
}

int config::toInt(std::string_view text) { return int(toInt64(text)); }

// ---- Groups and their indexes

namespace {

// Smaller groups are scanned directly, without the lock or the memory of an index.
constexpr std::size_t kWorthAnIndex = 8;

std::mutex g_indexLock;
// Read and written under g_indexLock.
unsigned g_indexedEdits = 0;  // rises when an indexed record changes, which outdates every index

// A text key is a view of the record's own text, not a copy. A record without the attribute gets 0
// or "", so a question for 0 also finds records that lack it.
template <class Key>
Key keyOf(XmlRecord record, std::string_view name) {
  if constexpr (std::is_same_v<Key, int>) {
    return record.integer(name);
  } else {
    return record.chars(name);
  }
}

// The records of a group sorted by one attribute; equal keys stay in document order.
template <class Key>
struct Index {
  std::vector<std::pair<Key, XmlRecord>> entries;
  unsigned edits = 0;
};

template <class Key>
using Indexes = std::map<std::string, Index<Key>, std::less<>>;

}  // namespace

struct XmlRecords::Group {
  std::vector<XmlRecord> records;
  // Numbers and texts have separate indexes because "07" and "7" are equal as numbers but not as
  // texts.
  mutable std::unique_ptr<std::pair<Indexes<int>, Indexes<std::string_view>>> indexes;

  // Calls `visit` for each record with the key until it answers false.
  template <class Key>
  void visitMatches(std::string_view name, Key key, auto visit) const {
    if (records.size() < kWorthAnIndex) {
      for (XmlRecord record : records) {
        if (keyOf<Key>(record, name) == key && !visit(record)) return;
      }
      return;
    }
    // Held while `visit` runs, and the mutex is not recursive. A visitor may read attributes, but
    // must not start an indexed look-up, ask for children or change a record.
    std::lock_guard guard(g_indexLock);
    const auto& entries = index<Key>(name).entries;
    // Finds the first entry that is not below the key. With the keys 1, 3, 3, 5 and a question for
    // 3 it stops at the second entry, and the loop then visits both threes.
    auto at = std::partition_point(entries.begin(), entries.end(), [&](auto& entry) { return entry.first < key; });
    while (at != entries.end() && at->first == key && visit(at->second)) ++at;
  }

  template <class Key>
  const Index<Key>& index(std::string_view name) const {
    if (!indexes) indexes = std::make_unique<decltype(indexes)::element_type>();
    auto& ofKind = std::get<Indexes<Key>>(*indexes);
    auto known = ofKind.find(name);
    Index<Key>& index = known != ofKind.end() ? known->second : ofKind[std::string(name)];
    // The size differs when children were appended since the index was built. A new index has no
    // entries and fails the same test, as groups that get here are never empty.
    if (index.entries.size() == records.size() && index.edits == g_indexedEdits) return index;

    index = {{}, g_indexedEdits};
    index.entries.reserve(records.size());
    for (XmlRecord record : records) {
      // From now on noteEdit counts changes to this record. Without the mark, an edit would leave
      // the old key in the index. A list built by a caller may hold none, hence the test.
      if (record) record.get()->m_indexed = true;
      index.entries.emplace_back(keyOf<Key>(record, name), record);
    }
    // Must be stable: find() promises the first match in document order, also among equal keys.
    std::stable_sort(index.entries.begin(), index.entries.end(), [](auto& a, auto& b) { return a.first < b.first; });
    return index;
  }
};

// ---- CCXMLData

struct CCXMLData::Children {
  // XmlRecords point straight at these groups. That holds while tags are added, because a map
  // doesn't move its elements. The keys are views of the records' shared tag names.
  XmlRecords::Group all;
  std::map<std::string_view, XmlRecords::Group> byTag;

  void add(CCXMLData* child) {
    all.records.emplace_back(child);
    byTag[child->tag()].records.emplace_back(child);
  }
};

CCXMLData::CCXMLData() {
  static const std::string* const untagged = config::storage::name("");
  m_tag = untagged;
}

// Frees the lists alone. Attributes lie in the storage, and children are not deleted with their
// parent.
CCXMLData::~CCXMLData() { delete m_lists.load(); }

// Built in place in the storage, so it must not be given to delete. Knowing the number of
// attributes beforehand spares the copies that reserve() makes when the array grows.
CCXMLData* CCXMLData::create(std::string_view tag, std::size_t attributes) {
  auto* record = new (config::storage::allocate(sizeof(CCXMLData))) CCXMLData;
  record->m_tag = config::storage::name(tag);
  if (attributes) record->reserve(attributes);
  return record;
}

// Needs room for at least m_count attributes. The old array is left behind in the storage, so
// growing step by step costs memory that doesn't come back.
void CCXMLData::reserve(std::size_t attributes) {
  auto* larger = static_cast<Attribute*>(config::storage::allocate(attributes * sizeof(Attribute)));
  std::copy_n(m_attributes, m_count, larger);
  m_attributes = larger;
  m_room = attributes;
}

const char* CCXMLData::attribute(std::string_view name) const {
  for (const Attribute *at = m_attributes, *end = at + m_count; at != end; ++at) {
    if (*at->name == name) return at->value;
  }
  return nullptr;
}

void CCXMLData::setAttribute(std::string_view name, std::string_view value) {
  for (Attribute& attribute : std::span(m_attributes, m_count)) {
    if (*attribute.name != name) continue;
    // An unchanged value returns early, so that it doesn't make every index out of date.
    if (value == attribute.value) return;
    // The old text stays where it is, so a pointer that chars() gave out earlier can still be
    // read.
    attribute.value = config::storage::keep(value);
    return noteEdit();
  }
  addAttribute(name, value);
}

// Doesn't look for the name. If it were there already, attribute() would go on finding the older
// value.
void CCXMLData::addAttribute(std::string_view name, std::string_view value) {
  // Grows by about half: the room goes 0, 1, 2, 4, 7.
  if (m_count == m_room) reserve(m_count + m_count / 2 + 1);
  m_attributes[m_count++] = {config::storage::name(name), config::storage::keep(value)};
  noteEdit();
}

void CCXMLData::noteEdit() const {
  // Records that are in no index skip the lock, which keeps the building of a table cheap.
  if (!m_indexed) return;
  std::lock_guard guard(g_indexLock);
  ++g_indexedEdits;
}

void CCXMLData::append(CCXMLData* child) {
  // The last child points to the first, so one pointer reaches both ends. After A, A points to
  // itself; after B, A points to B and B to A, and B is the last.
  child->m_nextSibling = m_lastChild ? std::exchange(m_lastChild->m_nextSibling, child) : child;
  m_lastChild = child;
  // Lists are made once and not rebuilt, so a later child has to be added to them here.
  if (Children* lists = m_lists) lists->add(child);
}

// Needs at least one child, as the walk follows m_lastChild unchecked; both children() methods
// test isLeaf() first.
const CCXMLData::Children& CCXMLData::lists() const {
  if (const Children* lists = m_lists) return *lists;
  std::lock_guard guard(g_indexLock);
  // Another thread may have made the lists while this one waited for the lock.
  if (!m_lists) {
    auto* lists = new Children;
    CCXMLData* child = m_lastChild;
    // Starts at the last child, whose next sibling is the first, and ends once the last has been
    // added.
    do {
      lists->add(child = child->m_nextSibling);
    } while (child != m_lastChild);
    // Stored only when complete, because readers take the pointer without the lock.
    m_lists = lists;
  }
  return *m_lists;
}

XmlRecords CCXMLData::children() const { return isLeaf() ? XmlRecords() : XmlRecords(&lists().all); }

XmlRecords CCXMLData::children(std::string_view tag) const {
  if (isLeaf()) return {};
  const auto& byTag = lists().byTag;
  auto group = byTag.find(tag);
  return group != byTag.end() ? XmlRecords(&group->second) : XmlRecords();
}

// ---- XmlRecord

const char* XmlRecord::chars(std::string_view name) const {
  const char* value = m_data ? m_data->attribute(name) : nullptr;
  // Never null, so strtod and the number readers can use it unchecked.
  return value ? value : "";
}

int XmlRecord::integer(std::string_view name) const { return config::toInt(chars(name)); }
std::int64_t XmlRecord::integer64(std::string_view name) const { return config::toInt64(chars(name)); }
double XmlRecord::number(std::string_view name) const { return std::strtod(chars(name), nullptr); }
bool XmlRecord::has(std::string_view name) const { return m_data && m_data->attribute(name); }

std::string XmlRecord::textOr(std::string_view name, std::string_view none) const {
  return m_data ? text(name) : std::string(none);
}

void XmlRecord::set(std::string_view name, std::string_view value) const {
  if (m_data) m_data->setAttribute(name, value);
}

std::string XmlRecord::tag() const { return m_data ? m_data->tag() : ""; }
XmlRecord XmlRecord::parent() const { return m_data ? m_data->parent : nullptr; }
XmlRecords XmlRecord::children() const { return m_data ? m_data->children() : XmlRecords(); }
XmlRecords XmlRecord::children(std::string_view tag) const { return m_data ? m_data->children(tag) : XmlRecords(); }
XmlRecord XmlRecord::child(std::string_view tag) const { return children(tag).first(); }
XmlRecords XmlRecord::section(std::string_view outer, std::string_view tag) const { return child(outer).children(tag); }

// ---- XmlRecords

XmlRecords::XmlRecords(std::vector<XmlRecord> records)
    : m_group(std::make_shared<Group>(Group{std::move(records), nullptr})) {}

const std::vector<XmlRecord>& XmlRecords::list() const {
  // Gives an empty XmlRecords a real list, so that begin() and end() belong to the same vector.
  static const std::vector<XmlRecord> none;
  return m_group ? m_group->records : none;
}

XmlRecord XmlRecords::operator[](std::int64_t position) const {
  // An empty list makes last() ask for -1, which ends here as none.
  return position >= 0 && position < count() ? list()[position] : nullptr;
}

namespace {

template <class Key>
XmlRecord firstMatch(const XmlRecords::Group* group, std::string_view name, Key key, auto also) {
  XmlRecord found;
  if (group) {
    group->visitMatches(name, key, [&](XmlRecord record) {
      if (also(record)) found = record;
      // Going on while nothing is found lets the second condition pass over records that match
      // only the first.
      return !found;
    });
  }
  return found;
}

template <class Key>
std::vector<XmlRecord> allMatches(const XmlRecords::Group* group, std::string_view name, Key key) {
  std::vector<XmlRecord> found;
  if (group) {
    group->visitMatches(name, key, [&](XmlRecord record) {
      found.push_back(record);
      return true;
    });
  }
  return found;
}

constexpr auto kAny = [](XmlRecord) { return true; };

}  // namespace

XmlRecord XmlRecords::find(std::string_view name, int value) const {
  return firstMatch(m_group.get(), name, value, kAny);
}

XmlRecord XmlRecords::find(std::string_view name, std::string_view text) const {
  return firstMatch(m_group.get(), name, text, kAny);
}

XmlRecord XmlRecords::find(std::string_view name, int value, std::string_view name2, int value2) const {
  return firstMatch(m_group.get(), name, value, [&](XmlRecord record) { return record.integer(name2) == value2; });
}

XmlRecord XmlRecords::findIf(const Test& test) const {
  auto found = std::find_if(begin(), end(), std::cref(test));
  return found != end() ? *found : nullptr;
}

// Takes the first in document order, not the smallest, so the limits should rise. With 10, 20, 30
// and n = 20 it finds 20, while above() finds 30.
XmlRecord XmlRecords::atLeast(std::string_view limit, int n) const {
  return findIf([&](XmlRecord record) { return record.integer(limit) >= n; });
}

XmlRecord XmlRecords::above(std::string_view limit, int n) const {
  return findIf([&](XmlRecord record) { return record.integer(limit) > n; });
}

XmlRecord XmlRecords::band(std::string_view min, std::string_view max, int n) const {
  return findIf([&](XmlRecord record) { return record.integer(min) <= n && n <= record.integer(max); });
}

// For bands that share their borders: with 0 to 10 and 10 to 20, n = 10 falls in the second, where
// band() would take the first.
XmlRecord XmlRecords::halfOpenBand(std::string_view min, std::string_view max, int n) const {
  return findIf([&](XmlRecord record) { return record.integer(min) <= n && n < record.integer(max); });
}

XmlRecords XmlRecords::where(std::string_view name, int value) const { return allMatches(m_group.get(), name, value); }

XmlRecords XmlRecords::where(std::string_view name, std::string_view text) const {
  return allMatches(m_group.get(), name, text);
}

XmlRecords XmlRecords::whereIf(const Test& test) const {
  std::vector<XmlRecord> found;
  std::copy_if(begin(), end(), std::back_inserter(found), std::cref(test));
  return found;
}

XmlRecords XmlRecords::upTo(std::string_view limit, int n) const {
  return whereIf([&](XmlRecord record) { return record.integer(limit) <= n; });
}

XmlRecords XmlRecords::children() const {
  std::vector<XmlRecord> all;
  for (XmlRecord record : *this) {
    for (XmlRecord child : record.children()) all.push_back(child);
  }
  return all;
}

XmlRecords XmlRecords::children(std::string_view tag) const {
  if (size() == 1) return first().children(tag);  // keeps that list's indexes
  // The joined list is a new group, and its indexes last only as long as the result and its
  // copies.
  std::vector<XmlRecord> all;
  for (XmlRecord record : *this) {
    for (XmlRecord child : record.children(tag)) all.push_back(child);
  }
  return all;
}

std::vector<std::string> XmlRecords::texts(std::string_view name) const {
  std::vector<std::string> values;
  for (XmlRecord record : *this) values.push_back(record.text(name));
  return values;
}

std::vector<int> XmlRecords::integers(std::string_view name) const {
  std::vector<int> values;
  for (XmlRecord record : *this) values.push_back(record.integer(name));
  return values;
}

int XmlRecords::sum(std::string_view name) const {
  const auto values = integers(name);
  // Added in 64 bits, since a running total in int could overflow on the way.
  return int(std::accumulate(values.begin(), values.end(), std::int64_t{0}));
}
