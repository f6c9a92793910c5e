#include "battle/report/curl_tools.h"
#include "host/reports/report_maker.h"

using namespace battle;
using namespace reports;

namespace {

// "01 ff 'ab'": bytes in hexadecimal, and texts with their length in front.
std::string file(std::string_view notation) {
  std::string made;
  for (size_t at = 0; at < notation.size();) {
    if (notation[at] == ' ') {
      ++at;
    } else if (notation[at] == '\'') {
      const std::string_view text = notation.substr(at + 1, notation.find('\'', at + 1) - at - 1);
      made += {char(text.size()), '\0'};
      made += text;
      at += text.size() + 2;
    } else {
      made += char(std::stoi(std::string(notation.substr(at, 2)), nullptr, 16));
      at += 2;
    }
  }
  return made;
}

auto personal(const std::string& notation) { return decodeReport<PersonalBattleData>(file(notation)); }

// A report of version 100 without generals, up to its rounds.
std::string head(bool marks) {
  return std::string("64 02 00000000 00000000 0000 ") + (marks ? "0100" : "0000") + " 'A' 0100 00 00 'B' 0100 00 00 ";
}

}  // namespace

TEST(PersonalReport, ReadsAndWritesTheLatestVersion) {
  const std::string bytes = file(
      "6b 07 01020000 09000000 0300 0100"
      "'Liu' 1e00 0200 0700 04 01   05 2100 6500 0900 1f00 0300 'Yu' 0600 0200 84030000 20030000"
      "'Cao' 2000 0000 0000 01 00"
      "05 00   01 01 05 65000000 03   02 02 02 01 0a000000 04 f6ffffff   00   01 08 2800 02 03 01 05"
      "01 04 01 05 e7ff   02 05 01 88ffffff   01 06 05 09 01 02"
      "03   01 05 bc020000 00   02   18 3412 05000000 07 64000000 ff   01 02");
  auto report = decodeReport<PersonalBattleData>(bytes);
  ASSERT_TRUE(report);
  EXPECT_EQ(std::tie(report->version, report->type, report->stageId, report->areaId), std::tuple(107, 7, 513, 3));
  EXPECT_EQ(std::tie(report->attackerBless, report->attackerMasterSkill, report->attackerFormation),
            std::tuple(2, 7, 4));
  const GeneralInfo& yu = report->attackerGenerals.at(0);
  EXPECT_EQ(std::tie(yu.position, yu.generalId, yu.skillId, yu.itemId, yu.level, yu.skinId, yu.name),
            std::tuple(5, 33, 101, 9, 31, 3, "Yu"));
  EXPECT_EQ(std::tie(yu.soldierType, yu.skillLevel, yu.maxSoldiers, yu.soldiers), std::tuple(6, 2, 900, 800));
  ASSERT_EQ(report->roundCount, 8);
  const auto& rounds = report->rounds;
  EXPECT_EQ(std::tie(rounds[1].position, rounds[1].skillId, rounds[1].launchFlag), std::tuple(5, 101, 3));
  EXPECT_EQ(std::tie(rounds[2].targetPos[1], rounds[2].loss[0], rounds[2].loss[1]), std::tuple(4, 10, -10));
  EXPECT_TRUE(rounds[3].isEndRound);
  EXPECT_EQ(std::tie(rounds[4].buffId, rounds[4].isAdd, rounds[4].buffLevel), std::tuple(40, 2, 3));
  EXPECT_EQ(rounds[5].morale[0], -25);
  EXPECT_EQ(rounds[6].soldierChange, -120);
  EXPECT_EQ(report->result, kBattleWon);
  EXPECT_EQ(report->attackerLeft.at(0).soldiers, 700);
  EXPECT_EQ(std::tie(report->materials.at(0).itemId, report->materials.at(1).itemId), std::tuple(0x1234, 0));
  EXPECT_EQ(std::tie(report->grade, report->rewardType, report->rewardAmount, report->shareFlag, report->subKind),
            std::tuple(2, 24, 5, 1, 2));
  EXPECT_EQ(reports::bytes(*report), bytes);
}

TEST(PersonalReport, ReadsTheOldestFormat) {
  auto report = personal(
      "01 00000000 00000000 0000 0000 'A' 1e 01 05 2100 6500 1f00 '' 0600 0200 84030000 20030000 'B' 20 00"
      "04 0a000000 14000000 01 03 c8000000 01000000 03");
  ASSERT_TRUE(report);
  EXPECT_EQ(std::tie(report->version, report->type, report->attackerLevel), std::tuple(0, 1, 30));
  EXPECT_EQ(report->attackerGenerals.at(0).configId(), 33);
  EXPECT_EQ(report->attackerGenerals.at(0).reportedSkill(), 101);
  EXPECT_EQ(std::tie(report->result, report->attackerLoss, report->defenderLoss), std::tuple(4, 10, 20));
  EXPECT_EQ(std::tie(report->rewardType, report->rewardAmount, report->subKind), std::tuple(3, 200, 3));
}

TEST(PersonalReport, EachVersionHasItsOwnFields) {
  const std::pair<u32, size_t> sizes[] = {{0, 85},   {100, 79}, {101, 83}, {102, 87}, {103, 91},
                                          {104, 91}, {105, 99}, {106, 99}, {107, 103}};
  for (auto [version, size] : sizes) {
    Script script(version);
    script.report.attackerName = script.report.defenderName = "A";
    EXPECT_EQ(bytes(script.attacker(1).defender(1).end()).size(), size) << version;
    const std::string written = bytes(fight({.version = version}));
    EXPECT_EQ(bytes(*decodeReport<PersonalBattleData>(written)), written) << version;
  }
}

TEST(PersonalReport, RefusesOtherKindsAndVersions) {
  for (const char* refused : {"", "05", "00", "67 05", "67", "6c 02", "ff 01"})
    EXPECT_FALSE(personal(refused)) << refused;
  for (const char* taken : {"01", "16", "66 02"}) EXPECT_TRUE(personal(taken)) << taken;
}

TEST(PersonalReport, FindsTheEndOfTheRounds) {
  const struct {
    bool marks;
    const char* rounds;
    int count, result;
  } cases[] = {
      {false, "00 03", 0, 3}, {false, "00 00 04", 1, 4}, {false, "05", 0, 5},
      {false, "00 05", 0, 5}, {true, "05 00 03", 1, 3},  {true, "00 63 05", 1, 5},
      {false, "09 03", 0, 3}, {false, "00 09 03", 1, 3}, {false, "01 ff 04", 1, 4},
      {false, "00", 1, 0},    {false, "01 01", 1, 0},    {false, "01 03 0100 01 07 01 02 03 04 05 04", 1, 4},
  };
  for (const auto& each : cases) {
    auto report = personal(head(each.marks) + each.rounds);
    EXPECT_EQ(std::tie(report->roundCount, report->result), std::tie(each.count, each.result)) << each.rounds;
  }
}

TEST(PersonalReport, CutsALongNameAndGoesOnAfterIt) {
  auto report = personal("64 02 00000000 00000000 0000 0000 'A' 0100 00 01 05 2100 0100 '" + std::string(120, 'x') +
                         "' 0600 0200 84030000 20030000");
  EXPECT_EQ(report->attackerGenerals.at(0).name.size(), 100);
  EXPECT_EQ(report->attackerGenerals.at(0).soldiers, 800);
}

TEST(ReportFile, IsInflatedUpToTheLimit) {
  const std::string endless = file(head(false)) + std::string(200000, '\0');
  EXPECT_EQ(CCMyCurlTools::unpacked(gzip(endless)), endless.substr(0, 102400));
  EXPECT_EQ(CCMyCurlTools::unpacked("\x1f"), "\x1f");
  EXPECT_EQ(CCMyCurlTools::unpacked("\x1f\x8b\x08 broken"), "");
}

TEST(GroupReport, RewardsDependOnTheKind) {
  auto withRewards = [](std::string kind, std::string rewards) {
    const std::string bytes =
        file("01" + kind + "'Shu' 01 'Liu,3' 05 00 00 'Wei' 01 'Cao' 02 00 00   00 00 07000500 4d3c2b1a 03" + rewards);
    auto report = decodeReport<GroupBattleData>(bytes);
    EXPECT_EQ(reports::bytes(*report), bytes);
    return report;
  };
  auto single = withRewards("02", "09 01 e8030000 0500 0100   09 03 10000000 0000 0200");
  EXPECT_EQ(single->reports.at(0).reportIdStr, "262b607700057");
  EXPECT_EQ(std::tie(single->attackTeams.at(0).name, single->defenseTeams.at(0).allowance), std::tuple("Liu,3", 2));
  EXPECT_EQ(std::tie(single->rewardCount, single->rewards[0].items.at(0).amount, single->rewards[0].equipId),
            std::tuple(2, 1000, 5));
  auto counted = withRewards("03", "09 02 01 e8030000 03 10000000 0500 0100");
  EXPECT_EQ(std::tie(counted->rewardCount, counted->rewards[0].items.at(1).amount), std::tuple(1, 16));
  auto lists = withRewards("06", "00 02 06 6500 01000000 01 e8030000");
  EXPECT_EQ(std::tie(lists->rewards6.at(0).items.at(0).itemId, lists->rewards6[0].items.at(1).amount),
            std::tuple(101, 1000));
}

TEST(GroupReport, TheNewerFormKeepsTheFirstTeamOfASlot) {
  auto report = decodeReport<GroupBattleDataNew>(
      file("01 05 01 'Shu' 02 'Liu' 05 0a 14 07 'Guan' 05 00 00 07   03 'Wei' 01 'Cao' 05 00 00 02"
           "07 02 01 07000500 4d3c2b1a 04 07 01 e8030000 0000 0100"));
  ASSERT_TRUE(report);
  EXPECT_EQ(std::tuple(report->attackTeamCount, report->attackTeams.size()), std::tuple(2, 1));
  EXPECT_EQ(std::tie(report->attackTeams.at(7).name, report->attackTeams.at(7).mark2), std::tuple("Liu", 20));
  EXPECT_EQ(std::tie(report->defenseCountry, report->reports.at(0).duelMark, report->result, report->rewardCount),
            std::tuple(3, 1, 4, 1));
}

TEST(GroupReport, RefusesTheOtherFormAndMissingTeams) {
  auto older = group().report;
  auto newer = groupNew().report;
  EXPECT_TRUE(decodeReport<GroupBattleData>(bytes(older)) && decodeReport<GroupBattleDataNew>(bytes(newer)));
  EXPECT_FALSE(decodeReport<GroupBattleData>(bytes(newer)) || decodeReport<GroupBattleDataNew>(bytes(older)));
  older.reports[1].defenseTeam = newer.reports[1].attackTeam = 3;
  EXPECT_FALSE(decodeReport<GroupBattleData>(bytes(older)) || decodeReport<GroupBattleDataNew>(bytes(newer)));
}

TEST(ChallengeReport, ReadsWhatTheFlagsAnnounce) {
  const std::string players =
      "'Liu' 1e000000 02000000 0500 0200 'Yu' 09000000 61000000 e8030000 'Cao' 20000000 16000000 0600 0000 5a000000 "
      "84030000";
  auto bare = decodeReport<ChallengeBattle>(file(players + "04"));
  EXPECT_EQ(std::tie(bare->infoA, bare->nameA2, bare->extraA, bare->valueA4), std::tuple(5, "Yu", 9, 1000));
  EXPECT_EQ(std::tuple(bare->nameB2, bare->valueB4, bare->actions.size(), bare->result), std::tuple("", 900, 0, 4));
  const std::string fought = file(players + "02 64000000 05 c8000000 03");
  EXPECT_EQ(decodeReport<ChallengeBattle>(fought)->actions.at(1).value, 200);
  EXPECT_EQ(bytes(*decodeReport<ChallengeBattle>(fought)), fought);
}

TEST(ReportMaker, FightsEndAsTheyWereSettled) {
  for (u8 result : {kBattleWon, kBattleLost, kBattleDrawn}) {
    for (unsigned seed = 1; seed <= 5; ++seed) {
      auto report = decodeReport<PersonalBattleData>(bytes(fight({.seed = seed, .result = result})));
      auto stands = [](auto& left) { return std::any_of(left.begin(), left.end(), [](auto g) { return g.soldiers; }); };
      EXPECT_EQ(report->result, result);
      EXPECT_EQ(stands(report->attackerLeft), result != kBattleLost);
      EXPECT_EQ(stands(report->defenderLeft), result != kBattleWon);
    }
  }
}
