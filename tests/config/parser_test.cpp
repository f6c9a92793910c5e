/*
 * Checks how CCMyXmlParser finds, decrypts and parses a table, and what is left when a step fails.
 * A table may lie in the update directory, in storage or in the package; the version strings in
 * DeviceStore, the update list and the Java side decide which copy is read and whether the
 * packaged one replaces the stored one. Tests write differing roots to these places and tell from
 * the loaded tag which was used. The rest covers damaged, deep and endlessly expanding input, and
 * chat markup, which becomes runs of text without touching the tables.
 */
#include <sys/resource.h>

#include <csignal>

#include "fixture.h"
#include "platform/java.h"

namespace {

using Parser = ConfigTest;
constexpr XML_NAME kTable = XML_NAME::Horses;

// Closing tags need no reversal, as they are equal.
std::string nested(const char* tag, int depth, const std::string& inner) {
  std::string open, close;
  for (int i = 0; i < depth; ++i) open += strf("<%s>", tag), close += strf("</%s>", tag);
  return open + inner + close;
}

TEST(TableFiles, HaveTheirFixedPaths) {
  // Tower floors 251 to 300 are spelt with a capital L and their neighbours aren't, which matters
  // where file names are case-sensitive. The cases stand on both edges of that range. Number 9 has
  // no file, and 827 and -1 lie outside the table.
  const std::pair<int, const char*> cases[] = {{0, "Xml/Xml_zh_CN/CastleText.xml"},
                                               {9, ""},
                                               {826, "StaticData/StaticData_zh_CN/Enchant.xml"},
                                               {334, "Map/Map_zh_CN/Tower/lv_250.xml"},
                                               {335, "Map/Map_zh_CN/Tower/Lv_251.xml"},
                                               {384, "Map/Map_zh_CN/Tower/Lv_300.xml"},
                                               {385, "Map/Map_zh_CN/Tower/lv_301.xml"},
                                               {465, "Map/Map_zh_CN/Campaign/CIBIWEI2.xml"},
                                               {723, "Map/Map_zh_CN/Elite/penglaixianshan.xml"},
                                               {827, ""},
                                               {-1, ""}};
  for (auto [id, path] : cases) EXPECT_EQ(CCMyXmlParser::getXmlFileName(XML_NAME(id)), path);
  EXPECT_EQ(std::count(XML_FILE_NAME.begin(), XML_FILE_NAME.end(), ""), 1);
}

TEST_F(Parser, JoinsAnElementsTextAndDropsItsLayout) {
  // Line breaks and tabs round a text are layout and go, but plain spaces count as text. The
  // pieces round a child are joined without the child's own text, which gives "xy&".
  const XmlRecords all = tables::put(kTable,
                                     "<R><A>\n\t\tabc\n</A><A>   </A><A>\n\t</A><A>x<B>b</B>y&amp;</A>"
                                     "<A k='1' k='2'/></R>")
                             .children();
  EXPECT_EQ(all.texts("TextValue"), (Texts{"abc", "   ", "", "xy&", ""}));
  // An element with nothing but layout gets no TextValue at all, not an empty one.
  EXPECT_FALSE(all[2].has("TextValue"));
  // The parser accepts a repeated attribute and the last value wins, where strict XML would refuse
  // it.
  EXPECT_EQ(all[4].text("k"), "2");
}

TEST_F(Parser, ReadsTheCopyThatIsMeant) {
  // An update is read if it is listed for the running version, here 2.0. Otherwise a small game
  // uses its stored copy without asking Java. If the checked version is old, the package is read
  // and copied to storage. With a current version and check set, Java decides, and only the exact
  // "true" leads to the package.
  const struct {
    const char *small, *checkedVersion, *updateVersion, *javaSays;
    bool check;
    const char *read, *storedAfter;
    int javaCalls;
  } cases[] = {
      {"", "old", "2.0", "", true, "update", "storage", 0},
      {"", "2.0", "1.0", "", false, "storage", "storage", 0},
      {"true", "old", "", "true", true, "storage", "storage", 0},
      {"", "2.0", "", "TRUE", true, "storage", "storage", 2},
      {"", "2.0", "", "true", true, "package", "package", 3},
      {"", "old", "", "", false, "package", "package", 0},
  };
  DeviceStore::gameVersionName = "2.0";
  writeTable(package, kTable, "<package/>");
  writeTable(storage + "Update/", kTable, "<update/>");
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    // Written anew for each case, because a case that reads the package overwrites it.
    writeTable(storage, kTable, "<storage/>");
    DeviceStore::s_gameIsSamll = c.small;
    DeviceStore::s_isNeedCheck = c.checkedVersion;
    config::updatedFiles()[pathOf(kTable)] = c.updateVersion;
    Texts calls;
    // The question to Java is the call without arguments, so only that one gets an answer.
    java::install([&](const java::Call& call) -> java::Value {
      calls.push_back(call.method + ":" + call.text());
      return call.arguments.empty() ? java::Value(std::string(c.javaSays)) : java::Void{};
    });

    EXPECT_TRUE(CCMyXmlParser().initAndBegin(kTable, c.check));
    EXPECT_EQ(config::loadedTable(kTable).tag(), c.read);
    EXPECT_EQ(Cipher::AES_CBC_DECRYPY(*files::read(storage + pathOf(kTable))), strf("<%s/>", c.storedAfter));
    Texts expected{"setIsFileNeedCheckName:" + pathOf(kTable),
                   "isFileNeedCheck:", "setIsFileNeedCheck:" + pathOf(kTable)};
    // Two calls name the file and ask, and the third reports that it was renewed. Cutting the full
    // list to 0, 2 or 3 gives the calls expected for the case.
    expected.resize(c.javaCalls);
    EXPECT_EQ(calls, expected);
  }
}

TEST_F(Parser, ADamagedUpdateGivesWayToThePackage) {
  // The update is listed for the running version, so it is tried first. It decrypts but is cut
  // short, and the package has to take over.
  config::updatedFiles()[pathOf(kTable)] = DeviceStore::gameVersionName = "2.0";
  writeTable(package, kTable, "<package/>");
  writeTable(storage + "Update/", kTable, "<update><cut");
  EXPECT_EQ(config::table(kTable).tag(), "package");

  // This time decryption itself fails, and loading must still report success.
  files::write(storage + "Update/" + pathOf(kTable), "no ciphertext");
  EXPECT_TRUE(CCMyXmlParser().initAndBegin(kTable, false));
}

TEST_F(Parser, ADamagedStoredCopyIsRenewedFromThePackage) {
  // With equal versions the stored copy counts as current, so only its damage can lead to the
  // package.
  DeviceStore::s_isNeedCheck = DeviceStore::gameVersionName = "2.0";
  writeTable(package, kTable, "<package/>");
  for (const char* small : {"", "true"}) {
    // The copy fails at three different stages: it is empty, it can't be decrypted, or it decrypts
    // to broken XML.
    for (const std::string& damaged :
         {std::string(), std::string("no ciphertext"), Cipher::AES_CBC_ENCRYPY("<cut><")}) {
      DeviceStore::s_gameIsSamll = small;
      files::write(storage + pathOf(kTable), damaged);
      EXPECT_TRUE(CCMyXmlParser().initAndBegin(kTable, false));
      EXPECT_EQ(config::loadedTable(kTable).tag(), "package");
      // The package's encrypted bytes are copied as they are, so the two files match exactly.
      EXPECT_EQ(files::read(storage + pathOf(kTable)), files::read(package + pathOf(kTable)));
    }
  }
}

TEST_F(Parser, AfterAnUpdateOnAFullStorageTheLastVersionsTablesAreGone) {
  // Two megabytes, twice the limit set below, so the packaged table can't be copied to storage.
  const std::string large(2 << 20, ' ');
  writeTable(package, kTable, "<new>" + large + "</new>");
  writeTable(storage, kTable, "<old/>");
  // This table exists in storage only. A clean-up that removed more than the outdated table would
  // lose it.
  writeTable(storage, XML_NAME::Jug, "<downloaded>" + large + "</downloaded>");
  DeviceStore::gameVersionName = "2.0";
  DeviceStore::s_isNeedCheck = "1.0";
  // Writing past the limit raises this signal, which by default ends the process. Ignored, the
  // write just fails, as on a full disk.
  std::signal(SIGXFSZ, SIG_IGN);
  const rlimit full{1 << 20, 1 << 20};
  // The large files have to be written before this point, since the limit applies to the test's
  // own writes too.
  setrlimit(RLIMIT_FSIZE, &full);
  // The first round replaces the outdated table and fails to store the new one. The second trusts
  // storage, so an old file left behind would be read there.
  for (const char* checked : {"1.0", "2.0"}) {
    DeviceStore::s_isNeedCheck = checked;
    EXPECT_TRUE(CCMyXmlParser().initAndBegin(kTable, false) && CCMyXmlParser().initAndBegin(XML_NAME::Jug, false));
    EXPECT_EQ(config::loadedTable(kTable).tag(), "new") << "checked for " << checked;
  }
}

TEST_F(Parser, FallsBackWhenAListedUpdateIsMissing) {
  // The list promises an update that was not written, so opening it fails and the package is used.
  config::updatedFiles()[pathOf(kTable)] = DeviceStore::gameVersionName;
  writeTable(package, kTable, "<package/>");
  EXPECT_EQ(config::table(kTable).tag(), "package");
}

TEST_F(Parser, NeverStoresAnEmptyFile) {
  writeTable(storage, kTable, "<storage/>");
  const auto before = files::read(storage + pathOf(kTable));
  // An empty packaged file must not replace a good stored copy, even when a check is asked for.
  files::write(package + pathOf(kTable), "");
  CCMyXmlParser().initAndBegin(kTable, true);
  EXPECT_EQ(files::read(storage + pathOf(kTable)), before);

  EXPECT_FALSE(config::table(XML_NAME::Jug));
  EXPECT_FALSE(files::exists(pathOf(XML_NAME::Jug)));
}

TEST_F(Parser, TriesAMissingTableAgainButComplainsOnce) {
  EXPECT_FALSE(config::table(kTable));
  // A failure is not remembered as a result, only as already reported, so the table is found once
  // its file appears.
  EXPECT_FALSE(config::table(kTable));
  EXPECT_EQ(timesLogged("Horses.xml"), 1);
  writeTable(package, kTable, "<R/>");
  EXPECT_TRUE(config::table(kTable));

  for (int map = 0; map < 9; ++map) EXPECT_FALSE(config::table(XML_NAME::FirstCampaignMap + map));
  // Nine missing maps share one message, and the other is from Horses above.
  EXPECT_EQ(timesLogged("can not be read"), 2) << "a world may lack most maps";
}

TEST_F(Parser, KeepsWhatStandsBeforeAnError) {
  writeTable(package, kTable, "<R>\n<A ident='1'/>\n<A ident='2'>cut<</R>");
  EXPECT_FALSE(CCMyXmlParser().initAndBegin(kTable, true));
  EXPECT_EQ(config::loadedTable(kTable).children().integers("ident"), (Ints{1, 2}));
  EXPECT_EQ(timesLogged("Horses.xml: line 3"), 1);
}

TEST_F(Parser, SurvivesFilesThatAreCutOrAltered) {
  const std::string whole = Cipher::AES_CBC_ENCRYPY("<R><A ident='1' name='赤兔'>text</A><A ident='2'><B/></A></R>");
  const std::string file = storage + "table.xml";
  // Tries each length short of the whole and a change of each single byte. None may load, not even
  // in part of a valid table.
  for (size_t at = 0; at < whole.size(); ++at) {
    files::write(file, whole.substr(0, at));
    EXPECT_FALSE(CCMyXmlParser().initAndBeginWithFilePath(kTable, file)) << "cut at " << at;
    std::string altered = whole;
    // The mask isn't zero, so the byte really changes, and the fresh copy keeps it the only one.
    altered[at] ^= 0x55;
    files::write(file, altered);
    EXPECT_FALSE(CCMyXmlParser().initAndBeginWithFilePath(kTable, file)) << "altered at " << at;
  }
}

TEST_F(Parser, DecryptsEveryFileButTheUpdateList) {
  const std::string file = storage + "UI/updateFiles.xml";
  files::write(file, "<Files><GameVersion name='2.0'/></Files>");
  // The table's number decides about decryption, not the path: the same plain file is read as the
  // update list but refused as another table.
  EXPECT_TRUE(CCMyXmlParser().initAndBeginWithFilePath(XML_NAME::UpdateList, file));
  EXPECT_EQ(config::loadedTable(XML_NAME::UpdateList).child("GameVersion").text("name"), "2.0");
  EXPECT_FALSE(CCMyXmlParser().initAndBeginWithFilePath(kTable, file));
  EXPECT_FALSE(config::loadedTable(kTable));
}

TEST_F(Parser, LeavesOutWhatIsNestedTooDeeply) {
  // A table keeps ten levels, here R and nine of A. What lies deeper is dropped, its text doesn't
  // move up to a parent, and the sibling B after it is still read.
  writeTable(package, kTable, "<R>" + nested("A", 5000, "deep") + "<B/></R>");
  EXPECT_FALSE(CCMyXmlParser().initAndBegin(kTable, true));
  int levels = 0;
  for (XmlRecord at = config::loadedTable(kTable); at; at = at.child("A"), ++levels) EXPECT_EQ(at.content(), "");
  EXPECT_EQ(levels, 10);
  EXPECT_TRUE(config::loadedTable(kTable).child("B"));
  EXPECT_EQ(timesLogged("too deeply"), 1);
}

TEST_F(Parser, RefusesATableThatExpandsWithoutEnd) {
  // Each entity holds the one before it twice, so e39 would grow to 8 times 2 to the 39th
  // characters, about 4.4 trillion. The parser has to give up long before that.
  std::string xml = "<!DOCTYPE R [<!ENTITY e0 'xxxxxxxx'>";
  for (int i = 1; i < 40; ++i) xml += strf("<!ENTITY e%d '&e%d;&e%d;'>", i, i - 1, i - 1);
  EXPECT_FALSE(CCMyXmlParser().parseTable(kTable, xml + "]><R>&e39;</R>"));
}

TEST_F(Parser, CutsMarkupIntoRuns) {
  // A run holds colour, text and link. After the link closes, D has the font's colour again. An
  // empty colour inherits the outer one, the colour on Chat itself is ignored, and unknown tags
  // keep their text. An unclosed tag still yields the runs read so far, and the limit of ten
  // levels for tables doesn't apply.
  const std::pair<std::string, std::vector<ChatCont>> cases[] = {
      {"<Chat>a &amp; b<font color='C'>A<a href='H'>B</a>D</font><b>E</b></Chat>",
       {{"", "a & b", ""}, {"C", "A", ""}, {"C", "B", "H"}, {"C", "D", ""}, {"", "E", ""}}},
      {"<Chat color='R'><font color='C'><font color=''>A</font></font><b>\n</b><b>B</b></Chat>",
       {{"C", "A", ""}, {"", "B", ""}}},
      {"<Chat>A<font color='C'>B</Chat>", {{"", "A", ""}, {"C", "B", ""}}},
      {"<Chat><font color='C'>" + nested("b", 50, "A") + "</font></Chat>", {{"C", "A", ""}}},
      {"", {}},
  };
  for (const auto& [markup, runs] : cases) EXPECT_EQ(CCMyXmlParser::getSingleXmlData(markup), runs) << markup;
  // CastleText is table number 0, where a parse without a table of its own would end up by
  // default.
  EXPECT_FALSE(config::loadedTable(XML_NAME::CastleText));
}

}  // namespace
