#include "engine/label.h"
#include "engine/sprite.h"
#include "protocol/general.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/widgets/general_tools.h"

namespace {

TEST(GeneralTools, ShowsTheSkinAndNameThatThePlayerChose) {
  Robot r;
  tables::put(XML_NAME::General,
              R"(<Generals><General ident="9040" name="Guan" icon="g.png" qualityType="4"/></Generals>)");
  tables::put(XML_NAME::GeneralSkin, R"(<Skins><General ident="700" icon="skin.png"/></Skins>)");
  r.show(GeneralTools::createGeneralHeadpg(9040, true));
  EXPECT_TRUE(r.sees("Guan"));
  EXPECT_TRUE(r.sees("d1008_3.png"));
  EXPECT_EQ(GeneralTools::createGeneralHeadpg(9041, true), nullptr);

  Protocol::SGeneralInfo own{.generalId = 9040, .customName = "Yu", .currentSkinId = 700};
  GlobelValue::generalMap[9040] = &own;
  EXPECT_EQ(GeneralTools::getGeneralName(9040), "Yu");
  EXPECT_EQ(GeneralTools::getGeneralHeadIconPath(9040), "Image/skin.png");
  own.currentSkinId = 701;
  EXPECT_EQ(GeneralTools::getGeneralHeadIconPath(9040), "Image/g.png");
  GlobelValue::generalMap.clear();
}

TEST(ChatEmoji, AKnownFacePlaysItsStripWhereItsCodeStood) {
  Robot r;
  tables::put(XML_NAME::Types, R"(<Types><Face><Type ident="10" width="8"/></Face></Types>)");
  auto* line = make<Label>("hello &10 and &11", 18);
  line->setChatMarkup(true);
  r.show(line);
  GlobelValue::createChatEmoji(line);

  ASSERT_EQ(r.all<Sprite>().size(), 1u);
  auto* face = line->child<Sprite>(19900107);
  EXPECT_EQ(face->position().x, line->emojis()[0].at.x);
  EXPECT_EQ(face->textureRect().width, 8);
  r.run(2.9);
  EXPECT_GT(face->textureRect().x, 0);
  r.run(0.15);
  EXPECT_EQ(face->textureRect().x, 0);
}

}  // namespace
