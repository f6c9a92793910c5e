#pragma once

#include <json/forwards.h>

#include <memory>
#include <string>
#include <vector>

namespace web {

/// Reads JSON that came from outside and may have any shape: what is missing or of another type gives a default.
class JsonView {
 public:
  JsonView() = default;
  /// Absent when `text` is not JSON.
  static JsonView parse(const std::string& text);

  /// Whether there is a value at all.
  explicit operator bool() const { return m_value != nullptr; }
  bool isObject() const;
  bool isArray() const;
  bool isText() const;
  bool isInteger() const;
  /// Of an array or object; else 0.
  size_t size() const;

  JsonView operator[](const std::string& key) const;
  /// The elements of an array; else none.
  std::vector<JsonView> items() const;
  /// Numbers and truth values are written out.
  std::string text() const;
  /// A number, or 0 and 1 for a truth value. Texts are not converted.
  int integer(int otherwise = 0) const;

 private:
  explicit JsonView(std::shared_ptr<const Json::Value> value) : m_value(std::move(value)) {}
  JsonView child(const Json::Value& value) const { return JsonView({m_value, &value}); }

  std::shared_ptr<const Json::Value> m_value;  ///< shares the ownership of the whole document
};

}  // namespace web
