#include "battle/report/curl_tools.h"
#include "state/globel_value.h"
#include "watching.h"

using namespace battle;

namespace {

constexpr int kParts = 10, kBattlesOfAPart = 10, kSkillsOfABattle = 7;  // the skills 1 to 700

}  // namespace

class ManyBattles : public Watching, public testing::WithParamInterface<std::tuple<int, float>> {};

TEST_P(ManyBattles, EveryOneEndsWithTheSoldiersThatItsReportSays) {
  const auto [part, speed] = GetParam();
  GlobelValue::timeCoff = speed;
  for (int number = part * kBattlesOfAPart; number < (part + 1) * kBattlesOfAPart; ++number) {
    SCOPED_TRACE(number);
    Fight plan{army(4 + number % 6), army(4 + number % 5, 11), "甲", "乙", unsigned(number)};
    plan.mostRounds = 1;
    plan.version = 102 + number % 6;
    std::string rows;
    for (int id = number * kSkillsOfABattle + 1; id <= (number + 1) * kSkillsOfABattle; ++id) {
      plan.skills.push_back(id);
      plan.buffs.push_back(id == 368 ? 0 : id % 185);  // that skill adds soldiers of its own with any buff
      const char* icon = "SkillEffect/TX025.png";
      rows += strf(R"(<Skill ident="%d" type="%d" launchIcon="%s" shotIcon="%s" effectIcon="%s" moraleIcon="%s"/>)", id,
                   1 + id % 4, icon, icon, icon, icon);
    }
    putSkills(rows);
    const auto report = decodeReport<PersonalBattleData>(bytes(fight(plan)));
    watch(*report);
    ASSERT_TRUE(ends(0.1));
    for (auto [position, left] : report->attackerLeft) EXPECT_EQ(field->leftSoldiers[position - 1], left);
    for (auto [position, left] : report->defenderLeft) EXPECT_EQ(field->rightSoldiers[position - 1], left);
    r.run(3, 0.5);
    for (Node* node : field->children()) {
      EXPECT_TRUE(node->tag() == Node::kNoTag || node->tag() >= CCPersonerBattleLayer::soldierTagBase) << node->tag();
    }
  }
}

INSTANTIATE_TEST_SUITE_P(EverySkillAndBuff, ManyBattles,
                         testing::Combine(testing::Range(0, kParts), testing::Values(0.8f, 1.6f)));

TEST_F(Watching, NineAgainstNine) {
  watch(fight({army(9), army(9, 21), "刘备", "曹操", 3, kBattleWon, {}, {1, 2, 3}}));
  for (int record : {3, 4, 9, 48, 74, 96, 103}) {
    toRecord(record);
    r.run(0.1).snapshot(strf("battle_%03d", record));
  }
  ASSERT_TRUE(ends(0.1));
  r.run(1).snapshot("battle_end");
}
