#include "config/horse_stars.h"
#include "config/lookups/horse_lookups.h"
#include "config/lookups/state_lookups.h"
#include "config/lookups/store_lookups.h"
#include "horses/windows/views.h"
#include "protocol/horse.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace horses {
namespace {

constexpr int kCloseTag = 200;
enum Row { kName, kLevel, kLineName, kStars, kLocation, kGrowth, kDescent, kQuality, kRowCount };

// Cuts the first word off the text.
std::string takeWord(std::string& text) {
  text.erase(0, text.find_first_not_of(' '));
  const std::string word = text.substr(0, text.find(' '));
  text.erase(0, word.size());
  return word;
}

void addHeading(Node* panel, const char* key, Vec at) {
  Sprite* strip = picture(panel, "d1010.png", at);
  label(strip, key, strip->contentSize().centre(), 14, {193, 255, 228});
}

class CCHorseMSGInfoInstructionView : public InstructionView {
 public:
  CCHorseMSGInfoInstructionView() : InstructionView({.x = 200, .width = 520, .size = 14, .colour = {173, 225, 203}}) {}
};

// The blood lines, of which the player's own can be chosen.
class CCHorseMGSNoticeInstructionView : public BloodLineView {
 public:
  explicit CCHorseMGSNoticeInstructionView(Callback<int> chosen)
      : BloodLineView({80, -25}), chosen_(std::move(chosen)) {}

  void OnInit(float& extent, bool& showArea) override {
    BloodLineView::OnInit(extent, showArea);
    if (const int line = HorseLookups::getHorseBloodByIdent(GlobelValue::s_horseId); line > 0)
      OnClick(kFirstLineTag + line);
  }

  void OnClick(int tag) override {
    if (!m_lineMenu->childByTag(tag)) return;
    chosen_(tag - kFirstLineTag);
    shown_ = tag;
  }

 private:
  Button lookOf(XmlRecord, int stage) const override {
    return {.looks = {"c279_1.png", "c279_2.png", StateLookups::isHaveHorse(stage) ? "c279_4.png" : ""},
            .colour = {228, 254, 243}};
  }

  void finish(MenuItem* item, int stage) const override {
    // The stage is that of this moment: the horse may grow while he reads.
    const bool owned = StateLookups::isHaveHorse(stage);
    item->enableWhile({this, [this, item, owned] { return owned && item->tag() != shown_; }});
    item->setScale(0.8f);
  }

  Callback<int> chosen_;
  int shown_ = kNoTag;
};

// What is known of each blood line, and how far the player has brought it.
class HorseMSGDialog : public CCDialogUiExt<HorseMSGDialog> {
 public:
  void OnInit() override {
    Sprite* panel = picture(this, "UI/a/a800_2.png", {460, 240});
    Sprite* side = picture(this, "UI/a/a800_1.png", {100, 240});
    const float middle = panel->width() / 2;
    button(addMenuTo<MyMenu>(panel), {.looks = "c272", .at = {595, 440}, .tag = kCloseTag}, getHandler());
    addHeading(side, "horse.zhuanji.text11", {side->width() / 2, 425});
    addHeading(panel, "horse.zhuanji.text12", {85, 410});
    picture(panel, "UI/a/a801.png", {middle + 10, 397});
    addGrid(panel);
    addHeading(panel, "horse.zhuanji.text13", {85, 255});
    picture(panel, "UI/a/a801.png", {middle + 10, 242});
    picture(panel, "UI/a/a803.png", {middle, 130})->setScaleY(0.9f);
  }

  // The description comes first, since the list makes its first choice as it is built.
  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    m_infoView = make<CCHorseMSGInfoInstructionView>();
    auto* lines = make<CCHorseMGSNoticeInstructionView>(Callback<int>(this, &HorseMSGDialog::updateInfo));
    views.push_back({.pos = {200, 50}, .size = {540, 200}, .pView = m_infoView});
    views.push_back({.pos = {35, 55}, .size = {130, 370}, .pView = lines});
  }

  void OnClick(int) override { Close(); }

  void updateInfo(int line) {
    const XmlRecord record = StoreLookups::getHorseBloodCfg().children("Blood")[line - 1];
    if (!record) return;
    m_infoView->updateInfo(record.text("desc"));
    show(kName, record.text("name"));
    show(kLineName, record.text("name"));
    show(kLocation, record.text("location"));
    show(kGrowth, HorseLookups::getHorseGrowth(record.integer("growth")) + " " + gameText("horse.zhuanji.text14"));
    show(kDescent, record.text("bloodDesc"));
    show(kQuality, HorseLookups::getHorseQuality(record.integer("qualityType"), "name"));
    showProgress(line);
  }

 private:
  void addGrid(Node* panel) {
    Sprite* bar = nullptr;
    for (int row = 0; row < kRowCount; ++row) {
      const bool left = row % 2 == 0;
      if (left) bar = picture(panel, "UI/a/a802.png", {300, 375 - 28 * (row / 2)});
      const Vec at{left ? 45 : 300, bar->height() / 2};
      label(bar, gameText(strf("horse.zhuanji.text%02d", row + 1)), at, 16, {255, 251, 185});
      m_valueLabels[row] = label(bar, {}, at + Vec{40, 0}, 16, {250, 244, 248}, kLeft);
    }
    m_valueLabels[kGrowth]->setColour({213, 95, 5});
  }

  void showProgress(int line) {
    const int ident = HorseLookups::getHorseIdentByBlood(line);
    if (ident == 0) return;
    const XmlRecord stage = HorseLookups::getHorseCfgByIdent(ident);
    const Protocol::HorseInfo* horse = StateLookups::getHorseInfoByIdent(ident);
    const std::string unit = gameText("horse.zhuanji.text10");
    std::string words = "/" + std::to_string(HorseLookups::getHorseAllLevelByBlood(line)) + unit;
    show(kLevel, stage.text("level") + unit + takeWord(words));
    words += std::to_string(StarProgress(stage, horse ? horse->exp : 0).lit) + gameText("horse.zhuanji.text09");
    show(kStars, takeWord(words));
  }

  void show(Row row, std::string text) { m_valueLabels[row]->setText(std::move(text)); }

  std::array<Label*, kRowCount> m_valueLabels{};
  CCHorseMSGInfoInstructionView* m_infoView = nullptr;
};

const Door kDoor = door<HorseMSGDialog>("HorseMSGDialog");

}  // namespace
}  // namespace horses
