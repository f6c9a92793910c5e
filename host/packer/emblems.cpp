// One character for each head and item, so that they can be told apart without art.
#include "host/packer/packer.h"
#include "host/stand_ins/rows.h"
#include "platform/utf8.h"

namespace packer {
namespace {

constexpr const char* kQualityColours[] = {"#70706C", "#4A7C50", "#40649C", "#78509C", "#A8842C", "#A83C2C", "#C06C24"};

// The bytes of each letter are cut out between the positions before and after utf8::next, so a
// letter stays whole UTF-8. Digits and Latin letters are passed over: "城12" gives only "城".
std::vector<std::string> hanLettersOf(const std::string& name) {
  constexpr char32_t kFirstHan = 0x4E00, kLastHan = 0x9FFF;
  std::vector<std::string> letters;
  for (size_t at = 0; at < name.size();) {
    const size_t from = at;
    const char32_t letter = utf8::next(name, at);
    if (letter >= kFirstHan && letter <= kLastHan) letters.push_back(name.substr(from, at - from));
  }
  return letters;
}

class Emblems {
 public:
  // A row without a name adds nothing itself, but its children are still visited.
  void collect(const Element& row) {
    if (const std::string* name = row.attribute("name")) {
      for (const auto& [attribute, value] : row.attributes) {
        if (value.ends_with(".png") || value.ends_with(".jpg")) add(row, *name, value);
        // A file of "BZ3" stands for the picture "Soldier/bz3.png".
        if (attribute == "file" && value.starts_with("BZ")) add(row, *name, "Soldier/bz" + value.substr(2) + ".png");
      }
    }
    for (const Element& child : row.children) collect(child);
  }

  std::string lines;

 private:
  void add(const Element& row, const std::string& name, const std::string& picture) {
    const std::string file(standIns::baseName(picture)), folder = picture.substr(0, picture.size() - file.size());
    std::vector<std::string> letters = hanLettersOf(name);
    // The letters are tested first, so a row without Han letters doesn't use up the picture and a
    // later row can still name it. After that the first row wins.
    if (letters.empty() || !pictures_.insert(file).second) return;
    // Many generals share a family name, and the end of an item's name says what it is.
    if (folder == "General/" || folder == "Item/") std::reverse(letters.begin(), letters.end());
    // Takes the first letter that is free in this folder or already belongs to the same name, and
    // claims no further ones. If other names own them all, the first letter is shared.
    const auto free = std::find_if(letters.begin(), letters.end(), [&](auto& letter) {
      return owners_.try_emplace(folder + letter, name).first->second == name;
    });
    lines += standIns::Rows::kFromTables + file + " " + (free != letters.end() ? *free : letters.front());

    const std::string* quality = row.tag == "Item" ? row.attribute("qualityType") : nullptr;
    // Quality 1 is grade 0. A missing quality or 0 wraps around to the largest size_t, which the
    // bounds check below turns away.
    const size_t grade = (quality ? std::atoi(quality->c_str()) : 0) - 1ul;
    if (grade < std::size(kQualityColours)) lines += std::string(" ") + kQualityColours[grade];
    lines += "\n";
  }

  std::set<std::string> pictures_;
  std::map<std::string, std::string> owners_;  // whose name a character stands for within a folder
};

}  // namespace

std::string emblemsIn(const std::map<std::string, Element>& tables) {
  Emblems emblems;
  for (const auto& [path, table] : tables) emblems.collect(table);
  return emblems.lines;
}

}  // namespace packer
