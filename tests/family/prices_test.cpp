#include "family/prices.h"

#include "family/talk/beauty.h"
#include "family/talk/talk_fees.h"
#include "platform/log.h"
#include "protocol/beauties.h"
#include "protocol/children.h"
#include "state/globel_value.h"
#include "support/tables.h"

using namespace family;
using G = GlobelValue;

TEST(FamilyPrices, RiseWithTheDay) {
  for (const auto& [used, talk, withAStranger, search] :
       {std::array{10, 6, 6, 12}, {12, 10, 10, 14}, {19, 24, 20, 21}, {40, 50, 20, 42}}) {
    G::bosomFriendInfo.talksUsed = G::bosomFriendInfo.highSearchesUsed = used;
    EXPECT_EQ(talkFee(), talk) << used;
    EXPECT_EQ(talkFee(20), withAStranger) << used;
    EXPECT_EQ(highSearchPrice(), search) << used;
  }
  for (const auto& [made, tested, quoted] :
       {std::array{30, 20, 20}, {33, 35, 20}, {36, 50, 20}, {42, 50, 30}, {66, 50, 50}, {90, 50, 50}}) {
    G::generalSchoolProjectInfo.trainedToday = made;
    EXPECT_EQ(testedTrainingPrice(), tested) << made;
    EXPECT_EQ(quotedTrainingPrice(made), quoted) << made;
  }
  G::generalSchoolAwakeInfo.studiesUsed = 29;
  EXPECT_EQ(studyPrice(), 0);
  G::generalSchoolAwakeInfo.studiesUsed = 30;
  for (const auto& [paid, study] : {std::pair{0, 20}, {11, 20}, {12, 30}, {24, 40}, {36, 50}, {60, 50}}) {
    G::generalSchoolAwakeInfo.paidStudies = paid;
    EXPECT_EQ(studyPrice(), study) << paid;
  }
  for (const auto& [made, dig] : {std::pair{0, 250}, {1, 300}, {5, 500}, {6, 500}})
    EXPECT_EQ(digPrice(kPaidDig, made), dig) << made;
  EXPECT_EQ(std::pair(digPrice(kFreeDig, 6), digPrice(kGoldDig, 6)), std::pair(0, 100));
}

TEST(FamilyPrices, WhatIsGivenUpReturnsInPart) {
  EXPECT_EQ(awakeningRefunds(599), (std::array<i64, 6>{499, 199, 49, 668, 269, 109}));
  for (const auto& [season, first, last] : {std::array{1, 68, 7}, {7, 315, 34}, {8, 330, 35}, {9, 330, 35}}) {
    EXPECT_EQ(broughtHome(375, season), first) << season;
    EXPECT_EQ(broughtHome(40, season), last) << season;
  }

  tables::loadSampleWorld();
  const Beauty woman(5);
  tables::put(XML_NAME::WomanLevel, strf(R"(<T><Effect level="16" levelType="%d" exp="400"/>
      <Effect level="17" levelType="%d" exp="500"/></T>)",
                                         woman.quality(), woman.quality()));
  woman.store({17, 100});
  EXPECT_EQ(silkReturned(woman, woman.intimacy()), 26);
}
