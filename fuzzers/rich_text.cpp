// Marked-up texts, as other players and the server send them, through every reader and layout that takes them.
#include "fuzzer.h"
#include "ui/widgets/html_label.h"
#include "ui/widgets/markup_text.h"
#include "ui/widgets/xml_tree.h"

std::vector<std::string> fuzzer::prepare(Robot&) {
  return {"<Chat><font color='#ff0000'>刘备</font>得到<a href='3:1,2,3,4,5,6,7'>[青龙偃月刀]</a>&amp;12</Chat>",
          "<font color='0xff0000' size='20'>a<a href='x'>b<br/><img src='d1.png' width='20'/></a></font>\nd",
          "begin@font @end你好 hello world&12&29begin@/font@end<font color='#00ff00'>x</font>",
          "刘备,曹操,262b607700057,127.0.0.1:80,1,2"};
}

void fuzzer::play(Robot& r, std::string_view input) {
  const std::string text(input);
  // The length picks one of seven widths from 0 to 240, so an input that is played again gets the
  // same width: 10 bytes give 3 * 40 = 120.
  const float width = text.size() % 7 * 40;
  Scene* scene = r.scene();
  scene->addChild(MarkupTexts::getChatSprite(MarkupTexts::getChatXmlData(text), 18, {}, width, 4, kWhite));
  for (int event : {6, 7, 8, 27, 28}) MarkupTexts::getReportData(text, 0, event);
  scene->addChild(make<HtmlLabel>(text, kBoldFont, 18, Size(width, 0)));
  scene->add(make<Label>(text, 18, Size(width, 0)), {})->setChatMarkup(true);
  DL::XMLParser(text).parserFile();
  // Drawn while the nodes still hang in the scene, so that rendering is tried and not just
  // parsing. They are removed afterwards, or each input would leave its nodes to the next.
  director().draw();
  scene->removeAllChildren();
  r.frame();
}
