#include "engine/plist.h"

#include "engine/sax.h"

namespace {

class PlistReader : public SaxHandler {
 public:
  Plist document;

 private:
  static constexpr size_t kDeepest = 64;

  void startElement(const char* name, const char**) override {
    std::string_view tag = name;
    text_.clear();
    if (tag == "plist" || tag == "key") return;
    if (open_.size() > kDeepest) stopParsing();
    open_.push_back(&open_.back()->entries.emplace_back(Plist{std::exchange(key_, {})}));
  }

  void endElement(const char* name) override {
    std::string_view tag = name;
    if (tag == "key") key_ = text_;
    if (tag == "plist" || tag == "key") return;
    if (tag != "dict" && tag != "array") open_.back()->text = tag == "true" || tag == "false" ? tag : text_;
    open_.pop_back();
  }

  void text(std::string_view piece) override { text_ += piece; }

  std::vector<Plist*> open_{&document};
  std::string key_, text_;
};

}  // namespace

const Plist& Plist::operator[](std::string_view wanted) const {
  static const Plist kNone;
  auto found = std::find_if(entries.begin(), entries.end(), [&](auto& entry) { return entry.key == wanted; });
  return found == entries.end() ? kNone : *found;
}

std::optional<Plist> Plist::read(std::string_view file) {
  PlistReader reader;
  if (!reader.parseFile(file) || reader.document.entries.empty()) return std::nullopt;
  return std::move(reader.document.entries.front());
}
