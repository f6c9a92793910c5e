#include "medals/senior/senior_medals.h"

#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "config/xml_config.h"
#include "state/medal_data.h"
#include "ui/dialog/tips.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace medals {

namespace {

constexpr int kTipZ = 200;

// Those that he owns come first, the last of the table at the top.
std::vector<int> seniorIds() {
  std::vector<int> ids;
  for (XmlRecord record : StoreLookups::getXMLRootData(XML_NAME::SeniorMedal2).children("SeniorMedal")) {
    const bool owned = CSecondMedalDialog::getMedalLevel(record.ident()) != CSecondMedalDialog::kNotOwned;
    ids.insert(owned ? ids.begin() : ids.end(), record.ident());
  }
  return ids;
}

// What every tenth level adds, a line each.
std::vector<std::string> getMedalExtInfoById(int id) {
  const XmlRecord record = StoreLookups::getSeniorMedalById(id);
  std::vector<std::string> lines;
  for (int k = 1;; ++k) {
    const std::string suffix = k > 1 ? std::to_string(k) : "";
    const int type = record.integer("actType" + suffix);
    const XmlRecord effect = TypeLookups::getEffectType(type);
    if (type == 0 || !effect) return lines;
    const std::vector<std::string> steps = TextTools::mySplit(record.text("actAttr" + suffix), '|');
    for (size_t i = 0; i < steps.size(); ++i) {
      if (i == lines.size()) lines.push_back(gameText("secondMedal.label.medalInfo2", kLevelsPerStep * (i + 1)));
      lines[i] += effect.text("name") + "+" + steps[i] + "  ";
    }
  }
}

Vec tipPlace(Object* sender) {
  const auto* node = dynamic_cast<Node*>(sender);
  return node ? node->position() + Vec{247, 0} : kScreenCentre;
}

const Door kDoor = door<CSecondMedalDialog>("CSecondMedalDialog");

}  // namespace

// The steps of a medal, green as far as it has come. A touch beside it closes it and goes on.
class CTipsNoticeLayerExt : public Layer {
 public:
  CTipsNoticeLayerExt(const std::vector<std::string>& lines, Vec at, int level) {
    constexpr float kFont = 15, kLine = 22;
    const Size box{measureText(lines.front(), kFont).width + 40, 300};
    back_ = picture(this, "d679.png", at);
    back_->stretchTo({box.width, box.height + 40});
    list(this, {.pos = at - box.centre() - Vec{0, 10},
                .view = box,
                .grid = {1, 0, kLine, 20, kLine / 2},
                .count = int(lines.size()),
                .cell = [=](int i) {
                  Label* line = labelOf(lines[i], kFont, i < level / kLevelsPerStep ? kReachedGreen : kCream);
                  line->setAnchor(kLeft);
                  return line;
                }});
    claimTouches(0, true);
  }

  bool onTouchBegan(const Touch& touch) override {
    if (back_->containsWorldPoint(touch.location)) return true;
    removeFromParent();
    return false;
  }

 private:
  Node* back_;
};

// The list on the left. It lives no longer than the dialog, whose child it is.
class CMedalList : public Layer {
 public:
  CMedalList(CSecondMedalDialog* dialog, const std::vector<int>& ids, int selected) : dialog_(dialog) {
    picture(this, "UI/a/a217.png", {15, 11}, kBottomLeft)->stretchTo({363, 424});
    label(this, "secondMedal.label.medalList", {195, 425}, 15, kHintYellow);
    rows_ = list(this,
                 {.pos = {11, 15},
                  .view = {315, 395},
                  .grid = {1, 0, 115, 169, 60},
                  .count = int(ids.size()),
                  .cell =
                      [this, ids, selected](int i) {
                        MenuItem* item = createMenuItem(ids[i]);
                        if (ids[i] == selected) mark(item);
                        return item;
                      }},
                 3);
  }

  ListView* rows() const { return rows_; }

  void menuCallback(Object* sender) {
    auto* item = dynamic_cast<Node*>(sender);
    if (!item || !dialog_->idle()) return;
    mark(item);
    dialog_->resetMedalInfo(item->tag());
  }

 private:
  MenuItem* createMenuItem(int id) {
    const int level = CSecondMedalDialog::getMedalLevel(id);
    MenuItem* item = button(nullptr, {.looks = "UI/a/a219_1.png", .tag = id}, {this, &CMedalList::menuCallback});
    Sprite* icon = picture(item, iconOf(id), {54, item->height() / 2});
    const std::vector<std::string> lines = MedalData::getMedalInfoByIdAndLv(id, level, MedalData::kActivated);
    constexpr TextBox kName{170, 20, Align::Left}, kEffect{220, 20, Align::Left};
    if (!lines.empty()) textBlock(item, gameText("secondMedal.label.name", lines[0]), {177, 88}, 15, kWhite, kName);
    if (lines.size() > 1)
      textBlock(item, gameText("secondMedal.label.effect", lines[1]), {203, 68}, 15, kCream, kEffect);
    for (int k = 2; k < std::ssize(lines); ++k)
      textBlock(item, lines[k], {248, 51 - 17 * (k - 2)}, 15, kCream, kEffect);
    if (level == CSecondMedalDialog::kNotOwned) {
      icon->setOpacity(kFaint);
    } else {
      picture(item, "UI/a/a220.png", {250, 90})->stretchTo({35, 36});
    }
    return item;
  }

  void mark(Node* item) {
    if (mark_) mark_->removeFromParent();
    mark_ = picture(item, "d601_3.png", {136, 55});
  }

  CSecondMedalDialog* dialog_;
  ListView* rows_;
  Weak<Node> mark_;
};

int CSecondMedalDialog::getMedalLevel(int id) { return medalOf(id) ? medalOf(id)->level : kNotOwned; }

CSecondMedalDialog::CSecondMedalDialog() {
  withFiles(this,
            {{"UI/a/a541.png", "UI/a/a541_{01..20}.png", "UI/a/a542_1.png", "UI/a/a542_01.png", "UI/a/a543.png",
              "UI/a/a217.png", "UI/a/a219.png", "UI/a/a219_1.png", "UI/a/a220.png", "UI/a/a1003.png", "UI/a/a173.png",
              "UI/a/a773.png", "UI/a/a774.png", "UI/a/a113.png", "UI/a/a591.png", "Image/medalAnimal*"}},
            &CSecondMedalDialog::resCheck);
}

void CSecondMedalDialog::resCheck(bool ok, int) {
  if (!loaded(this, ok)) return;
  using Self = CSecondMedalDialog;
  sheets_.loadIcons();
  createPanel();

  Menu* tabs = addMenuTo(this, 3);
  constexpr const char* kTabs[] = {"secondMedal.label.strengthening", "secondMedal.label.synthesis",
                                   "secondMedal.label.return"};
  for (int i = 0; i < std::ssize(kTabs); ++i) {
    button(tabs,
           {{"c200_1.png", "c201_1.png", "c201_1.png"}, kTabs[i], {432 + 107 * i, 415}, kIntensify + i, 18, kCream},
           {this, &Self::menuCallback})
        ->enableWhile({this, [this, i] { return tab_ != kIntensify + i; }});
  }

  // The synthesis page has a button of its own in their place.
  longPress_ = addMenuTo<MyMenuLongPress>(this, 3);
  longPress_->showWhile({this, [this] { return tab_ == kIntensify; }});
  longPress_->setNeedLong(true);
  longPress_->setIsNeedRelseaseLong(true);
  intensify_ = button(longPress_, {"c47", "secondMedal.label.strengthening", {480, 40}, kNoTag, 18, kCream},
                      {this, &Self::strengthenMenuCallback});
  demote_ =
      button(longPress_,
             {{"c48_1.png", "c48_2.png", "c47_3.png"}, "secondMedal.label.demotion", {680, 40}, kNoTag, 18, kCream},
             {this, &Self::demotionMenuCallback});
  refreseCountDownUI();
  watchAnswers<Packet_S2C_MedalRebuild>(this, &Self::demotionMsgCallBack);
}

void CSecondMedalDialog::createPanel(bool showChosen) {
  const auto* former = static_cast<CMedalList*>(listPanel_.get());
  const float place = former ? scrolled(*former->rows()) : 0;
  if (listPanel_) listPanel_->removeFromParent();
  const std::vector<int> ids = seniorIds();
  if (selected_ == 0 && !ids.empty()) selected_ = ids.front();
  auto* medals = add(make<CMedalList>(this, ids, selected_), {}, 1);
  scrollTo(*medals->rows(), place);
  if (showChosen) medals->rows()->scrollTo(std::ranges::find(ids, selected_) - ids.begin());
  listPanel_ = medals;
  if (selected_ != 0) resetMedalInfo(selected_);
}

void CSecondMedalDialog::resetMedalInfo(int id) {
  selected_ = id;
  tab_ == kIntensify ? createStrengthenPanel(id, std::max(getMedalLevel(id), 1)) : createSynthesisPanel(id);
}

Menu* CSecondMedalDialog::newPage(const char* back) {
  if (page_) page_->removeFromParent();
  page_ = add(make<Node>(), {378, 11}, 1);
  picture(page_, back, {}, kBottomLeft)->stretchTo({410, 384});
  return addMenuTo(page_, 1);
}

void CSecondMedalDialog::menuCallback(Object* tab) {
  if (!idle()) return;
  if (tagOf(tab) == kReturn) {
    openTab(kMedalTab);
    return removeFromParent();
  }
  tab_ = tagOf(tab) == kSynthesis ? kSynthesis : kIntensify;
  resetMedalInfo(selected_);
}

void CSecondMedalDialog::showTip(const std::string& line, Object* sender) {
  addChild(make<CTipsNoticeLayer>(line, tipPlace(sender)), kTipZ);
}

void CSecondMedalDialog::showMedalInfo(Object* sender) {
  const int id = tagOf(sender);
  const std::vector<std::string> lines = MedalData::getMedalInfoByIdAndLv(id, getMedalLevel(id), MedalData::kOneLine);
  if (lines.size() >= 2) showTip(lines[1], sender);
}

void CSecondMedalDialog::showMedalInfo2(Object* sender) {
  const std::vector<std::string> lines = getMedalExtInfoById(tagOf(sender));
  if (!lines.empty()) addChild(make<CTipsNoticeLayerExt>(lines, tipPlace(sender), getMedalLevel(tagOf(sender))), kTipZ);
}

}  // namespace medals
