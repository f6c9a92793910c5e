#include "platform/settings.h"
#include "state/globel_value.h"
#include "support/web_server.h"
#include "ui/dialog/confirm_box.h"
#include "watching.h"

// A phone that has none of the pictures yet.
class Preloading : public Watching {
 protected:
  Preloading() : Watching({.standIns = false}) {
    for (const char* name : {"resources.first_mirror", "resources.second_mirror"})
      settings::set(name, mirror.url() + "/");
    mirror.answer("/", {"<plist/>"});
  }
  bool fetched(const std::string& path) const {
    const auto requests = mirror.requests();
    return std::any_of(requests.begin(), requests.end(), [&](auto& each) { return each.target == "/Image/" + path; });
  }
  static PersonalBattleData battle() { return duel().launch(kAttacker, 5, 101).buff(kAttacker, 2, {5}, 1, 1).end(); }

  WebServer mirror;
};

TEST_F(Preloading, FetchesWhatTheReportNeedsBeforeItPlays) {
  mirror.hold();
  open(battle());
  r.run(0.3);
  EXPECT_TRUE(r.sees("0/8"));
  EXPECT_FALSE(field->leftGenerals[4]);
  mirror.release();
  ASSERT_TRUE(r.until([&] { return field->isPlaying; }));
  for (const char* file : {"PersonalBattle/BZ01.plist", "SkillEffect/TX001_3.pvr.ccz", "SkillEffect/TX012.plist"}) {
    EXPECT_TRUE(fetched(file)) << file;
  }
}

TEST_F(Preloading, TheFullBackgroundFollowsDuringTheBattle) {
  GlobelValue::isAllowedDownload = true;
  PersonalBattleData report = battle();
  report.type = 4;
  watch(report);
  EXPECT_TRUE(fetched("WarBg2/zc020.pvr.ccz"));
  ASSERT_TRUE(r.until([&] { return field->hasFullBack; }));
  EXPECT_EQ(field->children().front(), field->backSprite);
}

TEST_F(Preloading, ASheetThatCannotBeHadEndsTheReplay) {
  mirror.answer("BZ01.pvr.ccz", {"", {}, 404});
  open(battle());
  ASSERT_TRUE(r.untilSees("dialog.dynamic.text5"));
  r.find<CCComfirmDialog>()
      ->child<Menu>()
      ->child<MenuItem>()
      ->activate();  // without its picture the button has no size
  r.settle().frame();
  EXPECT_FALSE(field);
}

TEST_F(Watching, ALongReportIsReadOverSeveralFrames) {
  Script script = duel();
  for (int i = 0; i < 200; ++i) script.separator();
  open(script.end());
  for (const char* progress : {" 0%", " 40%", " 80%"}) EXPECT_TRUE(r.frame().sees(progress)) << progress;
}

TEST_F(Watching, AnEffectWithoutARecordIsReportedAndTheBattleGoesOn) {
  putSkills(R"(<Skill ident="900" launchIcon="SkillEffect/tx999_full.png"/>)");
  watch(duel().launch(kAttacker, 5, 900).launch(kDefender, 5, 900).end());
  EXPECT_EQ(r.alerts, Texts{"Error: Could not find config of Skill(TX999)!"});
  EXPECT_TRUE(ends());
}

TEST_F(Watching, LargeSoldiersAreOneFigureInAPlaceOfTheirOwn) {
  tables::put(XML_NAME::Soldier,
              R"(<S><Soldier ident="315" file="A" fillType="4"/><Soldier ident="172" file="A" fillType="3"/>
      <Soldier ident="50" file="ZC002" fillType="3"/><Soldier ident="51" file="A" fillType="5"/>
      <Soldier ident="52" file="A" fillType="4"/><Soldier ident="53" file="A" fillType="2"/></S>)");
  tables::put(XML_NAME::EliteForce, R"(<E><EliteForce connectSoldier="52"/></E>)");
  const std::tuple<int, Vec, Vec> cases[] = {{315, {180, 110}, {-160, 110}}, {172, {28, 21}, {40, 21}},
                                             {50, {-5, 85}, {5, 85}},        {51, {20, 40}, {-20, 40}},
                                             {52, {-40, 110}, {-40, 110}},   {53, {22, 21}, {46, 21}}};
  for (auto [type, left, right] : cases) {
    EXPECT_EQ(CCPersonerBattleLayer::getFZ(type, true)->childByTag(4)->position(), left) << type;
    EXPECT_EQ(CCPersonerBattleLayer::getFZ(type, false)->childByTag(4)->position(), right) << type;
    EXPECT_EQ(CCPersonerBattleLayer::getFZ(type, true)->childByTag(0)->opacity(), type == 53 ? 255 : 0) << type;
  }
  EXPECT_EQ(CCPersonerBattleLayer::createFlag(1, 52, "", false)->pictureName(), "d1333.png");
}
