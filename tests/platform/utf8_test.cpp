#include "platform/utf8.h"

TEST(Utf8, CutsBetweenCharactersOnly) {
  EXPECT_EQ(utf8::cutToBytes("a刘备", 6), "a刘");
  EXPECT_EQ(utf8::cutToBytes("刘", 2), "");
  EXPECT_EQ(utf8::substr("a刘😀b", 1, 2), "刘😀");
}

TEST(Utf8, BrokenBytesCountAsOneCharacterEach) {
  EXPECT_EQ(utf8::length("\xE5\x88"), 2u);
  EXPECT_EQ(utf8::length("\xC0\x80\xFF"), 3u);
}
