#pragma once

#include <array>
#include <string>
#include <vector>

#include "config/table_files.h"
#include "config/xml_data.h"
#include "engine/sax.h"

// One run of a marked-up text.
struct ChatCont {
  std::string colour;  // "#rrggbb", or empty
  std::string text;
  std::string link;  // empty unless it can be tapped

  bool operator==(const ChatCont&) const = default;
};

// Turns a table's file into records in the registry, or a marked-up text into runs. One parser serves one parse.
class CCMyXmlParser : public SaxHandler {
 public:
  static constexpr int kLevels = 10;  // elements below that depth are left out

  // Reads the copy of the table that is to be used, and decrypts and parses it. `check` lets the Java side decide
  // whether the stored copy is renewed from the package. What stands before an error in the file is still registered.
  bool initAndBegin(XML_NAME table, bool check);
  // The same for a given file. The update list is the one file that is not encrypted.
  bool initAndBeginWithFilePath(XML_NAME table, const std::string& path);
  // Parses plain XML as the given table.
  bool parseTable(XML_NAME table, std::string_view xml);
  // Parses plain XML in the mode and for the table that this parser is set up for.
  bool parseSingleXmlData(std::string_view xml);

  // The runs of a text inside a root "Chat", as far as it is well formed.
  static std::vector<ChatCont> getSingleXmlData(std::string_view markup);

  // Removes line breaks and tabs everywhere, and spaces too if asked.
  static std::string& trim(std::string& text, bool withSpaces);
  static std::string getXmlFileName(XML_NAME table);  // empty for an id without a file

  void startElement(const char* tag, const char** attributes) override;
  void endElement(const char* tag) override;
  void text(std::string_view piece) override { textHandler(piece); }
  void textHandler(std::string_view piece);

 private:
  struct OpenElement {
    CCXMLData* record = nullptr;
    std::string text;  // read so far and not yet stored
    bool isWrapper = false;
    std::string colour, link;  // its own, or else those around it
  };

  void openRecord(const char* tag, const char** attributes);
  void openMarkup(const char* tag, const char** attributes);
  void storeText(OpenElement& element);
  bool parseFileData(XML_NAME table, const std::string& path, std::string_view xml);

  int m_level = -1;
  int m_tooDeep = 0;  // open elements below the last level
  bool m_lostElements = false;
  std::array<OpenElement, kLevels> m_open;
  XML_NAME m_table{};
  bool m_markup = false;
  std::vector<ChatCont> m_runs;
};
