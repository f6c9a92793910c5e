#pragma once

// Is told the parts of a UTF-8 XML text as they are read. Any thread may parse.
class SaxHandler {
 public:
  virtual ~SaxHandler() = default;

  // `attributes` holds name, value, name, value… and ends with null. Of two equal names only the last is there.
  virtual void startElement(const char* name, const char** attributes) = 0;
  virtual void endElement(const char* name) = 0;
  virtual void text(std::string_view piece) {}  // may come in pieces, blanks included

  // True if the text was well formed; what was told before an error stays told. Entities of its own are refused.
  bool parse(std::string_view xml);
  bool parseFile(std::string_view name);

  struct Error {
    int line = 0;
    std::string what;
  };
  const Error& error() const { return error_; }

 protected:
  // For use inside the three calls.
  int currentLine() const;
  void stopParsing();

 private:
  struct Session;
  Session* session_ = nullptr;
  Error error_;
};
