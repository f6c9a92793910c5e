#pragma once

#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

// Turns the readable sources in sample/ into the files that the game reads. sample/README.md describes them.
namespace packer {

// A source is broken. The message starts with its file and line.
struct Error : std::runtime_error {
  Error(const std::string& file, int line, const std::string& what);
};

struct Element {
  using Attributes = std::vector<std::pair<std::string, std::string>>;

  const std::string* attribute(std::string_view name) const;  // null when it is not there

  std::string tag;
  Attributes attributes;
  std::string text;
  std::vector<Element> children;
  int line = 0;
};

// Collects sources, later ones adding to the earlier. All of it throws Error. `file` only names the source in errors.
class World {
 public:
  void addTables(const std::string& file, std::string_view xml);
  void addTexts(const std::string& file, std::string_view lines, bool beforeLogin);
  void addStandIns(const std::string& file, std::string_view lines);

  // The contents of the package by path. Needs the cipher's key in the settings.
  std::map<std::string, std::string> pack() const;

 private:
  struct GameText {
    std::string text, colour, place;
  };
  struct StandIn {
    std::string look, place;
  };
  using GameTexts = std::map<std::string, GameText>;

  static std::string textModule(const GameTexts& texts);

  std::map<std::string, Element> m_tables;  // by the path of their file
  GameTexts m_texts, m_preTexts;
  std::map<std::string, StandIn> m_standIns;  // by pattern
};

// Rows of stand-ins that give each picture in the tables one character of its owner's name.
std::string emblemsIn(const std::map<std::string, Element>& tables);

// Packs a source folder. Whatever lies there beside tables/, texts/, stand_ins/ and the README is copied as it is.
void packFolder(const std::filesystem::path& sources, const std::filesystem::path& package);

}  // namespace packer
