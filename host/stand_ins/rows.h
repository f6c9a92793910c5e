#pragma once

#include "platform/types.h"

// The rows that describe stand-ins; sample/README.md tells their form.
namespace standIns {

// clang-format off
enum class Kind {
  Scene, Map, Town, Field, Water, Building, Flag, Figure, Troop,
  Panel, Plate, Frame, Shade, Banner, Line, Groove, Bar,
  Button, Tab, Icon, Head, Item, Title, Mark, Dot, Arrow, Effect, Blank,
};
// clang-format on

// What a row leaves open is taken from the wider families that its picture belongs to.
struct Look {
  int width = 0, height = 0;
  std::optional<Kind> kind;
  std::optional<u32> rgba;
  std::optional<std::string> words;
  std::optional<float> down;  // where the words stand, as a share of the height

  bool operator==(const Look&) const = default;
  void completeFrom(const Look& wider);
};

struct Row {
  std::vector<std::string> patterns;  // with their [lists] spelt out
  std::string look;                   // as written
};

// Both throw std::invalid_argument.
Row rowIn(std::string_view line);
Look lookIn(std::string_view written);

// The rows of a package: one pattern a line, and its look behind a blank.
class Rows {
 public:
  static constexpr const char* kFile = "stand_ins.txt";
  static constexpr char kFromTables = '=';  // before the file's own name: what the tables say of a head or an item

  explicit Rows(std::string lines);
  Rows(const Rows&) = delete;

  Look of(std::string_view name) const;

 private:
  struct Family {
    std::string pattern;
    std::string_view look;
    int fixedLetters;
  };

  const std::string lines_;
  std::unordered_map<std::string_view, std::string_view> named_;
  std::vector<Family> families_;  // the narrowest first
};

std::string_view baseName(std::string_view name);
std::string_view stemOf(std::string_view name);  // without folder and ending

}  // namespace standIns
