#include "ui/kit/json_values.h"

#include <json/reader.h>

#include "config/xml_data.h"

Json::Value parseJson(std::string_view text) {
  Json::Value value;
  const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
  try {
    if (reader->parse(text.data(), text.data() + text.size(), &value, nullptr)) return value;
  } catch (const Json::Exception&) {  // nested too deeply
  }
  return {};
}

const Json::Value& jsonMember(const Json::Value& object, std::string_view key) {
  const Json::Value* member = object.isObject() ? object.find(key.data(), key.data() + key.size()) : nullptr;
  return member ? *member : Json::Value::nullSingleton();
}

i64 numberIn(const Json::Value& value, i64 otherwise) {
  if (value.isInt64()) return value.asInt64();
  if (value.isBool()) return value.asBool();
  if (value.isUInt64()) return i64(value.asUInt64());  // a 64-bit id keeps its bits
  if (value.isDouble()) return i64(std::clamp(value.asDouble(), -9e18, 9e18));
  if (value.isString()) return config::toInt64(value.asString());
  return otherwise;
}

std::string textIn(const Json::Value& value, std::string_view otherwise) {
  return value.isString() || value.isNumeric() || value.isBool() ? value.asString() : std::string(otherwise);
}

int jsonInt(const Json::Value& object, std::string_view key, int otherwise) {
  // Ids of 32 unsigned bits pass through an int unharmed; anything larger stops at the limits.
  const i64 number = numberIn(jsonMember(object, key), otherwise);
  return number > UINT32_MAX ? INT32_MAX : int(std::max<i64>(number, INT32_MIN));
}

i64 jsonInt64(const Json::Value& object, std::string_view key, i64 otherwise) {
  return numberIn(jsonMember(object, key), otherwise);
}

bool jsonBool(const Json::Value& object, std::string_view key, bool otherwise) {
  const Json::Value& member = jsonMember(object, key);
  return member == "true" || numberIn(member, otherwise) != 0;
}

std::string jsonText(const Json::Value& object, std::string_view key, std::string_view otherwise) {
  return textIn(jsonMember(object, key), otherwise);
}

const Json::Value& jsonList(const Json::Value& object, std::string_view key) {
  static const Json::Value none(Json::arrayValue);
  const Json::Value& member = jsonMember(object, key);
  return member.isArray() ? member : none;
}

Json::Value jsonOf(std::initializer_list<std::pair<const char*, Json::Value>> members) {
  Json::Value object(Json::objectValue);
  for (const auto& [key, value] : members) object[key] = value;
  return object;
}
