#include "config/blessing_rates.h"
#include "config/lookups/master_lookups.h"
#include "config/xml_config.h"
#include "protocol/requests/activities.h"
#include "protocol/wishes.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/widgets/scroll_views.h"

namespace lord {
namespace {

constexpr const char *kBack = "UI/a/a661.png", *kTitleBar = "UI/a/a663.png";
constexpr Colour kHeadingColour{216, 255, 241};
constexpr float kLastRowY = 310, kLineHeight = 20;
constexpr Rect kRulesArea{{100, 60}, {600, 280}};

void eraseFirstTag(std::string& text) {
  const size_t open = text.find('<'), close = text.find('>');
  if (open == std::string::npos || close == 0 || (open > 0 && close == open - 1)) return;
  text.erase(open, close != std::string::npos && close > open ? close - open + 1 : std::string::npos);
}

// The table begins with its headings; two of them are not shown here.
int recordOfLine(int line) {
  constexpr int kFirstRecords[] = {0, 4, 5, 6, 1};
  return line < std::ssize(kFirstRecords) ? kFirstRecords[line] : line + 2;
}

// Tells how much the blessing protects in contests between players.
class CCHuYouDialog : public ModalLayer {
 public:
  CCHuYouDialog() {
    stopTouches();  // until it can be seen
    withFiles(this, {{kBack, kTitleBar}}, &CCHuYouDialog::ResCheck);
  }

  void ResCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    ask(this, Protocol::Packet_C2S_Bless_Infos(), &CCHuYouDialog::loadBorrowArrowInfo);
  }

  void loadBorrowArrowInfo(float) {
    if (take<Protocol::Packet_S2C_Bless_Infos>(this)) initUI();
  }

  void initUI() {
    claimTouches(0, true);
    addFrame({.back = kBack, .close = "c272", .closeInset = 20});
    const Vec top{background->width() / 2, background->height()};
    picture(background, kTitleBar, top, {0.5f, 1});
    label(background, "huyou.title", top - Vec{0, 15}, 20);

    const int level = player::cityLevel();
    const i64 steps = GlobelValue::s_BlessInfos.level;
    std::string rate = gameText("huyou.text3_1");
    TextTools::replaceStr(rate, "{1}", strf("%.1f", 100 * blessing::calcReduceRate(level, steps)));
    addRow("huyou.text2", std::to_string(level) + gameText("huyou.text2_1"), 360);
    addRow("huyou.text18",
           std::to_string(steps % 10 + 1) + gameText("huyou.text18_1") +
               MasterLookups::getNobilityText(strf("nobility.level.level%d", int(steps / 10 + 1))),
           335);
    addRow("huyou.text3", std::to_string(getBlessLvl()) + "(" + rate + ")", kLastRowY);
    addRules();
  }

  static int getBlessLvl() {
    const int level = player::cityLevel();
    return level < 150 ? 500 : std::min(500 * ((level - 141) / 10 + 1), 6500);
  }

 private:
  void addRow(const char* caption, const std::string& value, float y) {
    label(background, caption, {90, y}, 14, kHeadingColour);
    label(background, value, {140, y}, 14, {102, 244, 119}, kLeft);
  }

  void addRules() {
    const XmlRecords records = config::table(XML_NAME::BlessRuleText).children("HyperText");
    std::vector<int> shown;
    for (int line = 0; line < records.count() - 2; ++line) {
      if (recordOfLine(line) < records.count()) shown.push_back(recordOfLine(line));
    }
    const float underRows = background->boundingBox().origin().y + kLastRowY - kLineHeight - kRulesArea.origin().y;
    const Size view{kRulesArea.size().width, std::min(kRulesArea.size().height, underRows)};
    const float height = std::max(view.height, kLineHeight * shown.size());
    Node* rules = ScrollViewControl::scrollLayerCreate(this, view, {view.width, height}, kRulesArea.origin(),
                                                       ScrollView::kVertical);
    float y = height - 8;
    for (int index : shown) {
      std::string text = records[index].child("String").content();
      const bool heading = index <= 1;
      if (heading) {
        picture(rules, "d1057_3.png", {30, y});
      } else {
        eraseFirstTag(text);
        eraseFirstTag(text);
      }
      label(rules, text, {50, y}, 14, heading ? kHeadingColour : Colour{255, 255, 185}, kLeft);
      y -= kLineHeight;
    }
  }
};

const Door kDoor = door<CCHuYouDialog>("CCHuYouDialog");

}  // namespace
}  // namespace lord
