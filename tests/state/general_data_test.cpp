#include "state/general_data.h"

#include "protocol/formation.h"
#include "protocol/general.h"
#include "protocol/item.h"
#include "state/globel_value.h"
#include "support/tables.h"

using G = GlobelValue;

namespace {

TEST(Skins, BelongToTheLinkOfAGeneral) {
  tables::put(XML_NAME::General, R"(<Generals><General ident="40" camp="2"/></Generals>)");
  tables::put(XML_NAME::GeneralLinkCfg, R"(<Links><GeneralLink ident="5" general="41"/>
    <GeneralLink ident="6" general="40|41"/></Links>)");
  tables::put(XML_NAME::GeneralLinkData, R"(<Links><GeneralLink generalId="6"/></Links>)");
  tables::put(XML_NAME::GeneralSkin, R"(<Skins><General ident="700" generalId="6" skinType="2"/>
    <General ident="701" generalId="6" skinType="1"/></Skins>)");

  EXPECT_EQ(GeneralData::getAllSkins(6), (std::vector{700, 701}));
  EXPECT_EQ(GeneralData::getGeneralSkinCamp(700), 2);
  EXPECT_EQ(GeneralData::getGeneralSkinCamp(1), 0);
  EXPECT_EQ(GeneralData::getCurSkinId(41), 701);
  EXPECT_EQ(GeneralData::getCurSkinId(42), 0);
  Protocol::SGeneralInfo own{.generalId = 41, .currentSkinId = 700};
  G::generalMap[41] = &own;
  EXPECT_EQ(GeneralData::getCurSkinId(41), 700);
}

TEST(GeneralData, ItemsAndPlacesFollowANewId) {
  ItemData sword;
  sword.generalId = 40;
  G::itemList = {G::itemMap[1] = &sword};
  auto& members = G::allFormationInfo.formationList.emplace_back().members = {{1, 39}, {2, 40}};
  GeneralData::updateGeneralEquips(40, 50);
  GeneralData::updateGeneralFormations(40, 50);
  EXPECT_EQ(sword.generalId, 50);
  EXPECT_EQ(members[0].generalId, 39u);
  EXPECT_EQ(members[1].generalId, 50u);
}

}  // namespace
