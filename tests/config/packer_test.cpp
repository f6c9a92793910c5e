#include "host/packer/packer.h"

#include "battle/personal/effect_name.h"
#include "config/entity_manager.h"
#include "config/loading.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/texts.h"
#include "fixture.h"

using namespace battle;

namespace {

struct Packer : ConfigTest {
  packer::World world;

  // The packed files and the script have to be in the package before loading starts, and the early
  // texts are loaded before the tables.
  void loadPacked() {
    for (const auto& [path, bytes] : world.pack()) files::write(package + path, bytes);
    files::write(package + "XmlManager.lua", *files::read(paths::source() + "sample/XmlManager.lua"));
    config::loadPreTexts();
    config::loadStartUpTables();
  }
};

TEST_F(Packer, RoundTripsThroughBothLoaders) {
  // The name holds characters that end or escape something in XML or in Lua strings: a quote, a
  // backslash, a line break and closing brackets. The same row goes into a table of each format.
  const std::string rows = R"(<Item ident="1" name="&quot;剑\&lt;&amp;&#10;]]"><Content>a &lt; b</Content></Item>)";
  world.addTables("a.xml", "<Tables><Items>" + rows + "</Items><lv_2 background='b'>" + rows + "</lv_2></Tables>");
  // Only the first equals sign separates key and text. Quotes round a whole text keep its spaces,
  // those inside stay as written, a backslash with n becomes a line break, and the carriage return
  // is dropped.
  world.addTexts("a.txt", "# note\nhit 0xff0000 = a = \"b\"\\nc\r\ngap = \" \"\n", false);
  world.addTexts("b.txt", "early = 早", true);
  loadPacked();

  // Tower floors count from 1, so lv_2 is one after the first.
  const XmlRecord floor = config::table(XML_NAME::FirstTowerFloor + 1);
  EXPECT_EQ(floor.text("background"), "b");
  for (XmlRecord item : {StoreLookups::getItemInfo(1), floor.child("Item")}) {
    EXPECT_EQ(item.text("name"), "\"剑\\<&\n]]");
    EXPECT_EQ(item.child("Content").content(), "a < b");
    // The text of the nested Content must not appear as the item's own.
    EXPECT_FALSE(item.has("TextValue"));
  }
  EXPECT_EQ(gameText("hit") + gameText("gap") + gameText("early"), "a = \"b\"\nc 早");
  EXPECT_EQ(TextTools::getGameStringColor("hit"), "0xff0000");
}

TEST_F(Packer, MergesWhatFeaturesAdd) {
  world.addTables("a.xml", R"(<Tables><Types><Cost><Type ident="1" a="1" b="1"/></Cost>
      <Twice><A/></Twice><Twice><B/></Twice></Types></Tables>)");
  // The second file adds type 2 and changes type 1: b becomes 2, a stays 1 and X is appended. The
  // merge attribute is an instruction for the packer and doesn't reach the table, hence "12X"
  // below.
  world.addTables("b.xml",
                  R"(<Tables><Types><Cost><Type ident="2"/><Type merge="ident" ident="1" b="2"><X/></Type></Cost>
      </Types></Tables>)");
  loadPacked();
  const XmlRecords costs = config::types("Cost");
  EXPECT_EQ(costs.integers("ident"), (Ints{1, 2}));
  EXPECT_EQ(costs[0].text("a") + costs[0].text("b") + costs[0].text("merge") + costs[0].child("X").tag(), "12X");
  // Elements repeated within one file stay separate, unlike Cost, which two files share.
  EXPECT_EQ(config::table(XML_NAME::Types).children("Twice").count(), 2);
}

TEST_F(Packer, NamesFileAndLineOfWhatIsBroken) {
  // Without an error the result is empty, which fails the checks for a prefix below.
  const auto errorOf = [](auto add) -> std::string {
    try {
      add();
    } catch (const packer::Error& error) {
      return error.what();
    }
    return "";
  };
  for (const char* xml :
       {"<Tables>\n<Items></Tables>", "<Tables>\n<Itemz/></Tables>", "\n<Items/>",
        "<Tables><Items>\n<Item merge='ident' ident='4'/></Items></Tables>",
        "<Tables><Jug><a><a><a><a><a><a><a><a><a>\n<a/>\n</a></a></a></a></a></a></a></a></a></Jug></Tables>"}) {
    EXPECT_TRUE(errorOf([&] { world.addTables("x.xml", xml); }).starts_with("x.xml:2: ")) << xml;
  }
  for (const char* lines : {"\nkey", "\n= text", "\nkey red = text"}) {
    EXPECT_TRUE(errorOf([&] { world.addTexts("x.txt", lines, false); }).starts_with("x.txt:2: ")) << lines;
  }
  for (const char* lines :
       {"\na1 20 20", "\na1.png 20", "\na1.png 0 5", "\na1.png pannel", "\na1.png #123", "\na[1.png"}) {
    EXPECT_TRUE(errorOf([&] { world.addStandIns("x.txt", lines); }).starts_with("x.txt:2: ")) << lines;
  }

  world.addTexts("a.txt", "go = 走", true);
  world.addStandIns("a.txt", "c1_[1-3].png 90 40 button");
  EXPECT_EQ(errorOf([&] { world.addTexts("b.txt", "go  =  走\ngo = 去", false); }),
            "b.txt:2: error: go has another text at a.txt:1");
  // A pattern claims the names it matches: c1_1.png repeats its row, but c1_2.png asks for height
  // 41 instead of 40.
  EXPECT_EQ(errorOf([&] { world.addStandIns("b.txt", "c1_1.png  90  40  button\nc1_2.png 90 41 button"); }),
            "b.txt:2: error: c1_2.png has another row at a.txt:1");
}

TEST(SampleWorld, RefersOnlyToWhatItHas) {
  tables::loadSampleWorld();
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  EXPECT_GE(store.generals.size(), 30u);
  // The generals' idents must run from 1 to 30 without a gap. A broken link gives an empty record,
  // and the look-up at the end of the chain then fails.
  for (int id = 1; id <= 30; ++id) {
    const XmlRecord general = StoreLookups::getGeneralInfo(id);
    const XmlRecord occupation = TypeLookups::getOccupationInfo(general.integer("occupationType"));
    const XmlRecord soldier = StoreLookups::getSoldierInfo(occupation.integer("soldierId1"));
    const XmlRecord skill = StoreLookups::getSkillInfo(general.integer("skillId"));
    EXPECT_TRUE(StoreLookups::getGameBattleSoldier(soldier.text("file"))) << id;
    EXPECT_TRUE(StoreLookups::getGameBattleSkill(EffectName(skill.text("effectIcon")).name)) << id;
    EXPECT_TRUE(TypeLookups::getQualityTypeInfo(general.integer("qualityType"))) << id;
  }
  for (XmlRecord building : StoreLookups::getMainCityBack().children("Object")) {
    const XmlRecord dialog =
        config::loadedTable(XML_NAME::MainCityDialogConfig).children("Dialog").find("id", building.ident());
    EXPECT_TRUE(StoreLookups::getGameHyperText(dialog.text("desc"))) << building.ident();
  }
  for (int id : {1, 2}) {
    // The campaign has to be initialised before its record and the objects of its map are looked
    // up.
    store.initCampaignCfg(id, true);
    const XmlRecord campaign = StoreLookups::getCampaginCfg(id);
    EXPECT_TRUE(store.campaignMaps[campaign.integer("mapId")].objects.first());
  }
  EXPECT_EQ(gameText("cancel"), "取消");
}

}  // namespace
