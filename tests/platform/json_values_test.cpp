#include "platform/json_values.h"

TEST(JsonValues, AnyShapeReads) {
  const Json::Value json =
      parseJson(R"({"n": "12x", "big": 1e300, "id": 4294967295, "list": {"a": 1}, "t": 5, "b": "true"})");
  EXPECT_EQ(jsonInt(json, "n"), 12);
  EXPECT_EQ(jsonInt(json, "big"), INT32_MAX);
  EXPECT_EQ(u32(jsonInt(json, "id")), UINT32_MAX);
  EXPECT_EQ(jsonInt(json, "list", -1), -1);
  EXPECT_EQ(jsonText(json, "t") + jsonText(json, "list", "?"), "5?");
  EXPECT_TRUE(jsonBool(json, "b"));
  EXPECT_EQ(jsonList(json, "list").size(), 0u);
  EXPECT_EQ(jsonInt(parseJson("[1]"), "n", 3), 3);
  EXPECT_TRUE(parseJson(std::string(5000, '[')).isNull());
  // A status in words must not read as 0, which means success.
  EXPECT_EQ(jsonInt(parseJson(R"({"status": "error"})"), "status", -1), -1);
}
