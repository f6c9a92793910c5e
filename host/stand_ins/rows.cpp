/*
 * Reads the rows that describe pictures and works out the look of a given name. Rows sorts its
 * lines once into exact names and families with wildcards; Rows::of then goes from the closest
 * match to the widest, and completeFrom lets each row fill only what is still open. The text of a
 * look is parsed by lookIn when a name is asked for, so a malformed one throws then and not when
 * the rows are loaded. rowIn reads the richer form with several patterns and [lists] on a line,
 * whereas Rows expects one pattern a line, already spelt out.
 */
#include "host/stand_ins/rows.h"

#include <fnmatch.h>

#include <stdexcept>

#include "engine/texture.h"

namespace standIns {
namespace {

// clang-format off
constexpr std::string_view kKindNames[] = {
    "scene", "map", "town", "field", "water", "building", "flag", "figure", "troop",
    "panel", "plate", "frame", "shade", "banner", "line", "groove", "bar",
    "button", "tab", "icon", "head", "item", "title", "mark", "dot", "arrow", "effect", "blank",
};
// clang-format on
static_assert(std::size(kKindNames) == size_t(Kind::Blank) + 1);

constexpr auto npos = std::string_view::npos;

// Takes the next word off the front; quotes hold blanks together.
std::string_view takeWord(std::string_view& text) {
  // Text with nothing but blanks left yields an empty word, which callers take as the end.
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r"), text.size()));
  // The search for the next blank starts at the closing quote, so "To arms" stays one word, still
  // with its quotes on. Without a closing quote the word runs to the end of the text.
  const size_t closingQuote = text.starts_with('"') ? text.find('"', 1) : 0;
  const std::string_view word = text.substr(0, text.find_first_of(" \t\r", closingQuote));
  text.remove_prefix(word.size());
  return word;
}

bool madeOf(std::string_view word, std::string_view letters) {
  return !word.empty() && word.find_first_not_of(letters) == npos;
}

bool isNumber(std::string_view word) { return madeOf(word, "0123456789"); }

bool isPattern(std::string_view word) {
  return word.ends_with(".png") || word.ends_with(".jpg") || word.ends_with(".fnt") || word.ends_with('*');
}

[[noreturn]] void refuse(std::string_view word, const char* why) {
  throw std::invalid_argument('"' + std::string(word) + "\" " + why);
}

int sideIn(std::string_view word) {
  // The limit of four digits keeps std::stoi from overflowing; what fails the test becomes 0 and
  // is refused below.
  const int side = isNumber(word) && word.size() < 5 ? std::stoi(std::string(word)) : 0;
  if (side < 1 || side > Texture::kLargestSide) refuse(word, "is no width or height");
  return side;
}

u32 colourIn(std::string_view word) {
  const std::string digits(word.substr(1));
  if (!madeOf(digits, "0123456789abcdefABCDEF") || (digits.size() != 6 && digits.size() != 8)) {
    refuse(word, "is no #RRGGBB or #RRGGBBAA");
  }
  // Six digits mean an opaque colour: #9A4632 becomes 0x9A4632FF.
  return std::stoul(digits.size() == 6 ? digits + "FF" : digits, nullptr, 16);
}

Kind kindIn(std::string_view word) {
  const auto known = std::find(std::begin(kKindNames), std::end(kKindNames), word);
  if (known == std::end(kKindNames)) refuse(word, "is no kind of stand-in");
  // The position in kKindNames is taken as the value of the enum, so both lists must keep the same
  // order. The assertion above checks only their lengths.
  return Kind(known - std::begin(kKindNames));
}

// Replaces the first [list] by each of its letters and calls itself for the lists behind it:
// "a[1-3]_[xy].png" gives six names, from a1_x.png to a3_y.png.
void spellOut(const std::string& pattern, std::vector<std::string>& spelt) {
  const size_t open = pattern.find('['), close = pattern.find(']', open);
  if (open == npos) return spelt.push_back(pattern);
  if (close == npos) refuse(pattern, "lacks its ]");
  for (size_t at = open + 1; at < close; ++at) {
    const int first = pattern[at];
    // A "-" makes a range only with a letter on both sides, so "[a-]" stands for "a" and "-". at
    // moves on to the range's last letter, and for a single letter the loop below runs once.
    if (pattern[at + 1] == '-' && at + 2 < close) at += 2;
    for (int letter = first; letter <= pattern[at]; ++letter) {
      spellOut(pattern.substr(0, open) + char(letter) + pattern.substr(close + 1), spelt);
    }
  }
}

}  // namespace

void Look::completeFrom(const Look& wider) {
  // Width and height go together, and are taken even from a row of another kind; hence this stands
  // before the check of kinds.
  if (!width) width = wider.width, height = wider.height;
  // Another kind's colour and words would not suit.
  if (kind && wider.kind && kind != wider.kind) return;
  if (!kind) kind = wider.kind;
  if (!rgba) rgba = wider.rgba;
  if (!words) words = wider.words;
  if (!down) down = wider.down;
}

Row rowIn(std::string_view line) {
  Row row;
  // line moves on only after a word has proved to be a pattern, so it still holds the first word
  // that isn't one, where the look begins.
  for (std::string_view rest = line, word; isPattern(word = takeWord(rest)); line = rest) {
    spellOut(std::string(word), row.patterns);
  }
  if (row.patterns.empty()) refuse(takeWord(line), "names no picture: it ends in .png, .jpg, .fnt or *");
  row.look = line;
  return row;
}

Look lookIn(std::string_view written) {
  Look look;
  std::string_view word = takeWord(written);
  if (isNumber(word)) {
    look.width = sideIn(word);
    // A width without a height is refused here, because sideIn gets an empty or a wrong word.
    look.height = sideIn(takeWord(written));
    word = takeWord(written);
  }
  for (; !word.empty(); word = takeWord(written)) {
    if (word.starts_with('#')) {
      look.rgba = colourIn(word);
    } else if (word.starts_with('@') && madeOf(word.substr(1), "0123456789.")) {
      look.down = std::min(1.f, std::strtof(std::string(word.substr(1)).c_str(), nullptr));
    } else if (!look.kind && madeOf(word, "abcdefghijklmnopqrstuvwxyz")) {
      look.kind = kindIn(word);
    } else if (look.words) {
      refuse(word, "is one word too many: put words with blanks in quotes");
    } else {
      // A quoted "" gives empty words that still count as given, so a row can keep a wider
      // family's words away.
      look.words = word.size() > 1 && word.starts_with('"') ? word.substr(1, word.size() - 2) : word;
    }
  }
  return look;
}

// The maps hold views into lines_, which is why it is const and Rows can't be copied. Every line
// must end in a line break to be read. If an exact name comes twice, the later row replaces the
// earlier.
Rows::Rows(std::string lines) : lines_(std::move(lines)) {
  for (size_t at = 0, end; (end = lines_.find('\n', at)) != npos; at = end + 1) {
    const std::string_view line(lines_.data() + at, end - at), pattern = line.substr(0, line.find(' '));
    const int wild = std::count_if(pattern.begin(), pattern.end(), [](char c) { return c == '*' || c == '?'; });
    if (wild) {
      families_.push_back({std::string(pattern), line.substr(pattern.size()), int(pattern.size()) - wild});
    } else {
      named_[pattern] = line.substr(pattern.size());
    }
  }
  // More fixed letters mean a narrower family: "btn_*.png" has 8 and goes before "*.png" with 4.
  // Stable sorting keeps equals in the order of the file, so the earlier one has the first say.
  std::stable_sort(families_.begin(), families_.end(),
                   [](auto& a, auto& b) { return a.fixedLetters > b.fixedLetters; });
}

Look Rows::of(std::string_view name) const {
  const std::string whole(name), base(baseName(name));
  Look look;
  for (const std::string* key : {&whole, &base}) {
    if (auto row = named_.find(*key); row != named_.end()) look.completeFrom(lookIn(row->second));
  }
  for (const Family& family : families_) {
    // A pattern with a folder is held against the whole name, another against the file's name
    // alone. Comparing first letters is a cheap way to spare most calls of fnmatch.
    const std::string& tried = family.pattern.find('/') != npos ? whole : base;
    const char first = family.pattern.front();
    if (first != '*' && first != '?' && !tried.starts_with(first)) continue;
    if (fnmatch(family.pattern.c_str(), tried.c_str(), 0) == 0) look.completeFrom(lookIn(family.look));
  }
  // The tables come last, because the kind has to be known by now and because what the rows say
  // goes before them.
  if (look.kind == Kind::Head || look.kind == Kind::Item) {
    if (auto row = named_.find(kFromTables + base); row != named_.end()) look.completeFrom(lookIn(row->second));
  }
  return look;
}

// Without a "/", rfind gives npos, and adding 1 wraps it to 0, which keeps the whole name.
std::string_view baseName(std::string_view name) { return name.substr(name.rfind('/') + 1); }

std::string_view stemOf(std::string_view name) { return baseName(name).substr(0, baseName(name).find('.')); }

}  // namespace standIns
