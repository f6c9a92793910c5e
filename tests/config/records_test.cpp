#include <thread>

#include "fixture.h"

namespace {

TEST(Records, KeepDocumentOrderByTagAndOverall) {
  const XmlRecord root = tables::put(XML_NAME::Jug, R"(<R><A n="1"/><A n="2"/><B n="3"><C/></B><A n="4"/></R>)");
  EXPECT_EQ(root.children().integers("n"), (Ints{1, 2, 3, 4}));
  EXPECT_EQ(root.children("A").integers("n"), (Ints{1, 2, 4}));
  EXPECT_EQ(root.section("B", "C").first().parent(), root.child("B"));
  EXPECT_TRUE(root.children("C").empty());
  EXPECT_TRUE(root.child("B").children("A").empty());
  EXPECT_FALSE(root.get()->isLeaf());
  EXPECT_TRUE(root.child("A").get()->isLeaf());
}

TEST(Records, ReadNumbersFromTheStartOfTheText) {
  const std::pair<const char*, i64> cases[] = {{"12abc", 12},
                                               {" -3", -3},
                                               {"+7", 7},
                                               {"x1", 0},
                                               {"", 0},
                                               {"1.9", 1},
                                               {"5000000000", 5000000000},
                                               {"99999999999999999999", INT64_MAX}};
  for (auto [text, number] : cases) EXPECT_EQ(config::toInt64(text), number) << text;
}

TEST(Records, AnswerQuestionsAboutWhatIsNotThere) {
  const XmlRecord none = config::loadedTable(XML_NAME::Jug).section("A", "B").byIdent(1).children()[-1].parent();
  EXPECT_FALSE(none);
  EXPECT_EQ(none.text("name"), "");
  EXPECT_EQ(none.integerOr("n", -1), -1);
  none.set("n", "1");

  const XmlRecord bare = tables::put(XML_NAME::Jug, "<R/>");
  EXPECT_EQ(bare.integerOr("n", -1), 0);
  EXPECT_EQ(bare.textOr("name", "E"), "");
  EXPECT_FALSE(bare.has("n"));
}

// Short lists are walked and long ones indexed; nobody may see a difference.
TEST(Records, AreFoundAlikeInShortAndLongLists) {
  for (int filler : {0, 50}) {
    std::string xml = R"(<R><A ident="7" n="1" k="x"/><A n="2"/><A ident="07" n="3" k="x"/>)";
    for (int i = 0; i < filler; ++i) xml += strf(R"(<A ident="%d" k="y"/>)", 200 - i);
    const XmlRecord root = tables::put(XML_NAME::Jug, xml + "</R>");
    const XmlRecords all = root.children("A");

    EXPECT_EQ(all.byIdent(7).integer("n"), 1);
    EXPECT_EQ(all.byIdent(0).integer("n"), 2);
    EXPECT_FALSE(all.byIdent(8));
    EXPECT_EQ(all.find("ident", "07").integer("n"), 3);
    EXPECT_EQ(all.find("ident", 7, "n", 3), all[2]);
    EXPECT_EQ(all.where("k", "x").integers("n"), (Ints{1, 3}));

    all.first().set("ident", "8");
    EXPECT_EQ(all.byIdent(7).integer("n"), 3);
    EXPECT_EQ(all.byIdent(8).integer("n"), 1);

    CCXMLData* late = CCXMLData::create("A");
    late->setAttribute("ident", "9");
    CCGameXmlConfig::xmlConfig->addXmlData(XML_NAME::Jug, late, root.get());
    EXPECT_EQ(all.byIdent(9).get(), late);
  }
}

TEST(Records, AreFoundByLimitsAndBands) {
  const XmlRecords bands = tables::put(XML_NAME::Jug, R"(<R><B min="0" max="10"><X n="1"/></B>
      <B min="10" max="20"><X n="2"/><Y n="4"/></B></R>)")
                               .children();
  EXPECT_EQ(bands.atLeast("max", 10), bands[0]);
  EXPECT_EQ(bands.above("max", 10), bands[1]);
  EXPECT_EQ(bands.band("min", "max", 10), bands[0]);
  EXPECT_EQ(bands.halfOpenBand("min", "max", 10), bands[1]);
  EXPECT_FALSE(bands.halfOpenBand("min", "max", 20));
  EXPECT_EQ(bands.upTo("min", 10).children("X").sum("n"), 3);
  EXPECT_EQ(bands.children().sum("n"), 7);
}

TEST(Records, OutliveTheirThreadAndTheirTable) {
  XmlRecord old;
  std::thread([&] { old = tables::put(XML_NAME::Jug, R"(<R><A name="first"/></R>)").child("A"); }).join();
  tables::put(XML_NAME::Jug, R"(<R><A name="second"/></R>)");
  EXPECT_EQ(old.text("name"), "first");
  EXPECT_EQ(config::loadedTable(XML_NAME::Jug).child("A").text("name"), "second");
}

}  // namespace
