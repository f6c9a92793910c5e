/*
 * Turns JSON of unknown shape into plain values. A lookup gives a shared null value when the key
 * is absent or the parent is no object, and a converter then replaces whatever does not fit with
 * the caller's default. The readers that take a key are such a lookup followed by a converter, so
 * a change to numberIn reaches integers, 64-bit ids and booleans alike.
 */
#include "platform/json_values.h"

#include <json/reader.h>

Json::Value parseJson(std::string_view text) {
  Json::Value value;
  const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
  try {
    if (reader->parse(text.data(), text.data() + text.size(), &value, nullptr)) return value;
  } catch (const Json::Exception&) {  // nested too deeply
  }
  // A failed parse can leave value half filled, so a fresh null goes back instead.
  return {};
}

const Json::Value& jsonMember(const Json::Value& object, std::string_view key) {
  // find throws on a value that is neither object nor null, hence the check. The result points
  // into object and lives no longer than it.
  const Json::Value* member = object.isObject() ? object.find(key.data(), key.data() + key.size()) : nullptr;
  return member ? *member : Json::Value::nullSingleton();
}

i64 numberIn(const Json::Value& value, i64 otherwise) {
  if (value.isInt64()) return value.asInt64();
  if (value.isBool()) return value.asBool();
  if (value.isUInt64()) return i64(value.asUInt64());  // a 64-bit id keeps its bits
  // Converting a double beyond the range of i64 is undefined, so it is clamped just inside; 3.7
  // becomes 3.
  if (value.isDouble()) return i64(std::clamp(value.asDouble(), -9e18, 9e18));
  if (!value.isString()) return otherwise;
  const char* text = value.asCString();
  char* end = nullptr;
  const i64 number = std::strtoll(text, &end, 10);
  // end stays at text when no digits were read: "12abc" gives 12, "abc" gives otherwise.
  return end == text ? otherwise : number;
}

std::string textIn(const Json::Value& value, std::string_view otherwise) {
  return value.isString() || value.isNumeric() || value.isBool() ? value.asString() : std::string(otherwise);
}

int intIn(const Json::Value& value, int otherwise) {
  // Ids of 32 unsigned bits pass through an int unharmed; anything larger stops at the limits.
  const i64 number = numberIn(value, otherwise);
  // 4294967295 becomes -1 with its bits kept, while 4294967296 becomes INT32_MAX.
  return number > UINT32_MAX ? INT32_MAX : int(std::max<i64>(number, INT32_MIN));
}

const Json::Value& listIn(const Json::Value& value) {
  // Static, because callers keep a reference to it after the return.
  static const Json::Value none(Json::arrayValue);
  return value.isArray() ? value : none;
}

bool isJsonInteger(const Json::Value& value) {
  // The stored type is compared because isInt64 also accepts a double such as 3.0.
  return value.type() == Json::intValue || value.type() == Json::uintValue;
}

int jsonInt(const Json::Value& object, std::string_view key, int otherwise) {
  return intIn(jsonMember(object, key), otherwise);
}

i64 jsonInt64(const Json::Value& object, std::string_view key, i64 otherwise) {
  return numberIn(jsonMember(object, key), otherwise);
}

bool jsonBool(const Json::Value& object, std::string_view key, bool otherwise) {
  const Json::Value& member = jsonMember(object, key);
  // The text "true" holds no number, so numberIn alone would give the default for it.
  return member == "true" || numberIn(member, otherwise) != 0;
}

std::string jsonText(const Json::Value& object, std::string_view key, std::string_view otherwise) {
  return textIn(jsonMember(object, key), otherwise);
}

const Json::Value& jsonList(const Json::Value& object, std::string_view key) { return listIn(jsonMember(object, key)); }

Json::Value jsonOf(std::initializer_list<std::pair<const char*, Json::Value>> members) {
  Json::Value object(Json::objectValue);
  for (const auto& [key, value] : members) object[key] = value;
  return object;
}
