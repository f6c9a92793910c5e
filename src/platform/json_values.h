#pragma once

#include <json/value.h>

#include "platform/types.h"

// Members of JSON that may have any shape. None of these throws. Numbers may be written as texts, and the reverse;
// a text that does not begin with a number gives `otherwise`.

Json::Value parseJson(std::string_view text);                                    // null if it is broken
const Json::Value& jsonMember(const Json::Value& object, std::string_view key);  // null if there is none
int jsonInt(const Json::Value& object, std::string_view key, int otherwise = 0);
i64 jsonInt64(const Json::Value& object, std::string_view key, i64 otherwise = 0);
bool jsonBool(const Json::Value& object, std::string_view key, bool otherwise = false);
std::string jsonText(const Json::Value& object, std::string_view key, std::string_view otherwise = {});
const Json::Value& jsonList(const Json::Value& object, std::string_view key);  // always an array

// The same for a value itself, such as an element of a list.
int intIn(const Json::Value& value, int otherwise = 0);
i64 numberIn(const Json::Value& value, i64 otherwise = 0);
std::string textIn(const Json::Value& value, std::string_view otherwise = {});
const Json::Value& listIn(const Json::Value& value);

// Written as a whole number: neither a text nor a fraction.
bool isJsonInteger(const Json::Value& value);

// jsonOf({{"id", 3}, {"name", name}})
Json::Value jsonOf(std::initializer_list<std::pair<const char*, Json::Value>> members);
