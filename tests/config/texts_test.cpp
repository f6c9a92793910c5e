#include "config/texts.h"

#include "config/colours.h"
#include "engine/label.h"
#include "fixture.h"
#include "support/robot.h"

namespace {

struct GameTexts : ConfigTest, TextTools, ColourTools {};

TEST_F(GameTexts, ShowAMissingKeyOnlyWhileStandInsAreOn) {
  files::setStandIns(false);
  EXPECT_EQ(getGameString("a.b"), "");
  EXPECT_EQ(getGameStringColor("a.b"), "0xffffff");
  files::setStandIns(true);
  EXPECT_EQ(getGameString("a.b"), "a.b");
  tables::putText("a.b", "", "0x20ef4c");
  EXPECT_EQ(getGameString("a.b"), "");
  EXPECT_EQ(getGameStringColor("a.b"), "0x20ef4c");
}

TEST_F(GameTexts, FillMarkers) {
  const struct {
    std::string text, marker, replacement, result;
    int count;
  } cases[] = {{"{0}/{0}", "{0}", "5", "5/5", 2},
               {"aa", "a", "aa", "aaaa", 2},
               {"x", "{0}", "5", "x", 0},
               {"x", "", "5", "x", 0}};
  for (auto c : cases) {
    EXPECT_EQ(replaceStr(c.text, c.marker, c.replacement), c.count);
    EXPECT_EQ(c.text, c.result);
  }
  tables::putText("win", "{0} wins {1}, {2}% {3} {x} {-1} {");
  EXPECT_EQ(gameText("win", "a{1}", 5000000000, 2.5), "a{1} wins 5000000000, 2.5% {3} {x} {-1} {");
}

TEST_F(GameTexts, AreSplit) {
  EXPECT_EQ(mySplit(",,a,,b,", ','), (Texts{"a", "b"}));
  EXPECT_EQ(mySplit("", ','), Texts{});
  EXPECT_EQ(mySplitStr("a||||b||", "||"), (Texts{"a", "", "b", ""}));
  EXPECT_EQ(mySplitStr("", "|"), Texts{""});
  EXPECT_EQ(getStrByTwoChar("{a}{}{b}{c", "{", "}"), (Texts{"a", "b"}));
  EXPECT_EQ(getSpecialDesByIdAndTag("A (10+25) (3+7) (1+2+3) (4)"), "A (10+5) (3+1.4) (1+2+3) (4)");
  std::string spaced = " a b\r\n\tc ";
  EXPECT_EQ(trim(spaced), "ab\tc");
}

TEST_F(GameTexts, AreCutIntoCharactersHoweverMalformed) {
  logs::setDebug(true);
  const struct {
    std::string text;
    Texts characters;
    int wrong, missing;
  } cases[] = {
      {"aé中😀", {"a", "é", "中", "😀"}, 0, 0}, {"\xC0z\xFF", {"\xC0", "z", "\xFF"}, 2, 0},
      {"\xE4xyz", {"\xE4xy", "z"}, 1, 0},     {"\xE0\x80\x80", {"\xE0\x80\x80"}, 1, 0},
      {"z\xF0\x9F", {"z", "\xF0\x9F"}, 0, 1},
  };
  for (const auto& c : cases) {
    log.clear();
    EXPECT_EQ(parseUTF8String(c.text), c.characters);
    EXPECT_EQ(timesLogged("WRONG FROM OF THE SEQUENCE"), c.wrong);
    EXPECT_EQ(timesLogged("MISSING FROM THE SEQUENCE"), c.missing);
  }
  for (auto [byte, start] : {std::pair{-1, 0}, {1, 1}, {2, 2}, {4, 2}, {5, 5}, {INT_MAX, INT_MAX}}) {
    EXPECT_EQ(cutStrSize("ab中", byte), start);
  }
  EXPECT_EQ(UnicodeToUTF8({"\0a\0\xE9\x4E\x2D\x01", 7}), "aé中");
}

TEST_F(GameTexts, FormatNumbersTimesAndNames) {
  EXPECT_EQ(floatTostr(0.1f) + " " + floatTostr(1e8f), "0.1 1e+08");
  EXPECT_EQ(getTimeStr(3725) + " " + getTimeStr(90000), "1:02:05 25:00:00");
  EXPECT_EQ(getXmlName(XML_NAME::FirstTowerFloor), "lv_1");
  EXPECT_EQ(getXmlName(XML_NAME(9)), "");
}

TEST_F(GameTexts, NameColours) {
  EXPECT_EQ(getColorStr(getColorCCC3("0x20EF4C")), "#20ef4c");
  EXPECT_EQ(getColorCCC3(""), kWhite);
  ColourTriple triple{1, 2, 3};
  getColorCCC3("0xfff", triple);
  EXPECT_EQ(triple, (ColourTriple{1, 2, 3}));
  EXPECT_EQ(*getRGBByStrng("0x20"), (ColourTriple{32, 0, 0}));
}

TEST(TextsInPlay, ComeFromTheSampleWorldAndAreMeasuredWithoutJava) {
  Robot robot;
  EXPECT_EQ(gameText("gold"), "黄金");
  EXPECT_NEAR(TextTools::measureText("黄金", kBoldFont, 20), 40, 4);
}

}  // namespace
