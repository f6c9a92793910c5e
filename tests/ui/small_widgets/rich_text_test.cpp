#include "engine/painter.h"
#include "support/robot.h"
#include "support/tables.h"
#include "ui/data_tools.h"
#include "ui/widgets/html_label.h"
#include "ui/widgets/string_utils.h"
#include "ui/widgets/xml_tree.h"

namespace {

using Texts = std::vector<std::string>;

std::string plain(const std::vector<ChatCont>& runs) {
  std::string text;
  for (auto& run : runs) text += run.link.empty() ? run.text : "{" + run.link + "|" + run.text + "}";
  return text;
}

Texts linesOf(const std::string& markup, float width) {
  make<HtmlLabel>("", kBoldFont, 20);
  Texts lines;
  for (auto& line : HtmlChattingManager::sharedChattingManager()->getHtmlRichTexts(markup, width).lines) {
    lines.emplace_back();
    for (auto& run : line) lines.back() += run.text;
  }
  return lines;
}

TEST(Markup, ReportLinesByEventAndFields) {
  Robot r;
  for (auto [key, text] : std::map<std::string, std::string>{{"chat.battle", "-"},
                                                             {"chat.battleerror", "bad"},
                                                             {"tower.enter.notice34", "see"},
                                                             {"tower.enter.notice38", "pair"},
                                                             {"athletics.topthree.text1", "beat"},
                                                             {"athletics.topthree.text3", "2nd"},
                                                             {"athletics.topthree.text5", "top"}}) {
    tables::putText(key, text);
  }
  const std::tuple<const char*, int, const char*> cases[] = {
      {"a<b&amp;", 6, "a<b&amp;"},
      {"Hi,77,Li,Wu", 6, "Hi[Li-Wu]{event:6,77|see}"},
      {"Hi,77", 6, "Hi[-]{event:6,77|see}(bad)"},
      {"Hi,7'>,</font>,Wu", 6, "Hi[</font>-Wu]{event:6,7'>|see}"},
      {"Hi,1,2,Li,Wu", 27, "Hi[Li-Wu]{event:27,1,2|pair}"},
      {"Hi,1,2,Li,Wu,2", 27, "[LibeatWu,2nd]{event:27,1,2|top}"},
      {"Hi,1,2,Li", 27, "Hi[Li-]{event:27,1,2|pair}(bad)"},
  };
  for (auto [descriptor, event, line] : cases) EXPECT_EQ(plain(CCDataTools::getReportData(descriptor, 0, event)), line);
  EXPECT_EQ(plain(CCDataTools::getChatXmlData("Vu\xCC\x83")), "Vũ");
}

TEST(Markup, WrapsRunsAndRoutesLinksToALivingTarget) {
  Robot r;
  auto runs = CCDataTools::getChatXmlData("一二<a href='go'><font color='#20EF4C'>三四五六七八九</font></a>");
  auto target = std::make_unique<Object>();
  Texts tapped;
  LinkCallback onLink{target.get(), [&](const std::string& link) { tapped.push_back(link); }};
  Sprite* text = CCDataTools::getChatSprite(runs, 20, onLink, 85, 4, kYellow);
  text->setPosition({400, 300});
  r.show(text);

  EXPECT_EQ(r.texts(), (Texts{"九", "五六七八", "一二", "三四"}));
  EXPECT_EQ(text->contentSize(), Size(80, 3 * (measureText("一", 20).height + 4)));
  for (auto* item : r.all<LabelItem>()) {
    EXPECT_EQ(item->label()->colour(), item->label()->text() == "一二" ? kYellow : Colour(32, 239, 76));
    EXPECT_EQ(item->position().y == 0, item->label()->text() == "九");
  }
  r.tapAt(r.placeOf(r.all<LabelItem>()[2])).tap("九");
  target.reset();
  r.tap("三四");
  EXPECT_EQ(tapped, Texts{"go"});
}

TEST(Markup, TextThatIsNoLinkIsDrawnInItsColour) {
  Robot r;
  r.show(CCDataTools::getChatSprite(CCDataTools::getChatXmlData("<font color='#FF9933'>一二</font>"), 20, {}, 85, 4,
                                    kWhite));
  std::set<u32> drawn;
  painter().onBatch = [&](Texture*, std::span<const Painter::Vertex> corners) {
    for (const auto& corner : corners) drawn.insert(corner.r << 16 | corner.g << 8 | corner.b);
  };
  director().draw();
  painter().onBatch = nullptr;
  EXPECT_TRUE(drawn.contains(0xFF9933));
}

TEST(Markup, LinesNarrowerThanACharacterTakeOneEach) {
  Robot r;
  EXPECT_EQ(CCDataTools::getChatSprite({{"", "一二三"}}, 20, {}, 5, 0, kWhite)->children()[0]->children().size(), 3u);
  EXPECT_EQ(CCDataTools::createLabels({"一二三"}, {}, 0, 5)->height(), 3 * 18);
  EXPECT_EQ(linesOf("一二三", 25), (Texts{"一", "二", "三"}));
  EXPECT_EQ(linesOf("一二", 5), (Texts{"一", "二", ""}));
}

TEST(FlowingLabels, ShowEveryByteOnceInItsColour) {
  Robot r;
  Node* text = CCDataTools::createLabels({"一二三", "四五六七八九十"}, {kRed, kGreen}, 0, 60);
  Texts pieces;
  for (Node* label : text->children()[0]->children()) {
    pieces.push_back(static_cast<Label*>(label)->text());
    EXPECT_EQ(label->colour(), pieces.size() == 1 ? kRed : kGreen);
  }
  EXPECT_EQ(pieces, (Texts{"一二三", "四", "五六七八", "九十"}));
  EXPECT_EQ(text->contentSize(), Size(60, 54));
  EXPECT_EQ(CCDataTools::createLabels({"一二"}, {kRed}, 0, 60)->contentSize(), Size(28, 18));
}

TEST(HtmlLabel, BreaksLines) {
  Robot r;
  EXPECT_EQ(linesOf("一二\n三", 100), (Texts{"一二", "三"}));
  EXPECT_EQ(linesOf("一二三四五六", 100), (Texts{"一二三四", "五六"}));
  EXPECT_EQ(linesOf("一<img width='120'>图</img>", 120), (Texts{"一", "图"}));
  EXPECT_EQ(make<HtmlLabel>("", kBoldFont, 20)->contentSize(), Size(800, 0));
}

TEST(HtmlLabel, InnerAttributesWinAndOnlySomeAreInherited) {
  Robot r;
  auto* label = make<HtmlLabel>("<font color='0xff0000'>a<a href='x'>b<font color='0x00ff00'>c</font></a></font>\nd",
                                kBoldFont, 20, Size{200, 0});
  std::map<std::string, Node*> runs;
  for (Node* run : label->children()) runs[static_cast<Label*>(run)->text()] = run;
  EXPECT_EQ(runs["b"]->colour(), kRed);
  EXPECT_EQ(runs["c"]->colour(), kGreen);
  EXPECT_EQ(runs["d"]->colour(), kWhite);
  EXPECT_EQ(runs["b"]->position(), runs["a"]->position() + Vec(runs["a"]->width(), 0));
  EXPECT_NEAR(runs["d"]->position().y, label->height() / 4, 1);

  auto text =
      HtmlChattingManager::sharedChattingManager()->getHtmlRichTexts("<img href='p'><a href='x'>b</a></img>", 99);
  EXPECT_EQ(text.lines[0][0].names, Texts{"a_href"});
}

TEST(HtmlLabel, SurvivesDeepAndBrokenMarkup) {
  Robot r;
  for (int depth : {40, 5000}) {
    std::string markup = "x";
    for (int i = 0; i < depth; ++i) markup = "<font>" + markup + "</font>";
    EXPECT_EQ(linesOf(markup, 100).size(), depth == 40 ? 1u : 0u);
  }
  EXPECT_LE(linesOf("<font color='>&&</a>", 100).size(), 1u);
}

TEST(XmlTree, KeepsOrderTagsAndText) {
  DL::XMLParser parser("<r><a n='1'/><b>x\n&lt;y</b><a n='2'/></r>");
  ASSERT_TRUE(parser.parserFile());
  DL::XMLNode* root = parser.getParserRootData();
  EXPECT_EQ(root->getChildrenNode(1)->getText(), "x<y");
  EXPECT_EQ(root->getChildrenNodeByTag("a", 1)->getPropertyByName("n"), "2");
  EXPECT_EQ(root->getChildrenNodeByTag("a", 2), nullptr);
  EXPECT_EQ(root->getChildrenNode(0)->getFatherNode(), root);
  EXPECT_FALSE(DL::XMLParser("").parserFile());
}

TEST(StringUtils, SplitKeepsEmptyPieces) {
  EXPECT_EQ(DL::StringUtils::split("a::::b::", "::"), (Texts{"a", "", "b", ""}));
  EXPECT_EQ(DL::StringUtils::split("", ","), Texts{""});
}

}  // namespace
