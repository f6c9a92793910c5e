#include "config/lookups/city_lookups.h"
#include "daily/parts.h"
#include "protocol/assistant.h"
#include "protocol/requests/city.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/reclaiming.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace daily {
namespace {

constexpr int kGoldPrice = 10, kRowsInSight = 5;

std::string intToWan(i64 number) {
  return number % 10000 == 0 ? std::to_string(number / 10000) + gameText("find.sys.text4") : std::to_string(number);
}

// A row for each kind that can be reclaimed now.
class CCFindSysView : public Node {
 public:
  explicit CCFindSysView(Callback<bool> overflows) : overflows_(std::move(overflows)) {
    rows_ = list(this, {.pos = {190, 55},
                        .view = {430, 340},
                        .grid = {1, 0, 50, 0, 35},
                        .id = [this](int i) { return shown_[i].ident(); },
                        .cell = [this](int i) { return rowOf(shown_[i]); }});
    updateSysView();
    watchAnswers<Protocol::Packet_S2C_IncomeFind>(this, &CCFindSysView::waitFindInfo);
  }

  void updateSysView() {
    shown_.clear();
    const XmlRecords kinds = CityLookups::getFindTypeData();
    const auto& flags = GlobelValue::s_findInfoShowState;
    for (size_t i = 0; i < std::min(kinds.size(), flags.size()); ++i) {
      if (flags[i]) shown_.push_back(kinds[i]);
    }
    overflows_(shown_.size() > kRowsInSight);
    rows_->reload(shown_.size());
  }

  void menuSilverCallback(XmlRecord kind) {
    offer(kind, reclaiming::kForSilver, [kind] {
      return gameText("find.sys.text3", intToWan(reclaiming::priceOf(kind, player::cityLevel())), kind.text("name"));
    });
  }
  void menuCallback(XmlRecord kind) {
    offer(kind, reclaiming::kForGold, gameText("find.sys.text2", kGoldPrice, kind.text("name")));
  }

  void waitFindInfo(float) {
    if (take<Protocol::Packet_S2C_IncomeFind>(this)) updateSysView();
  }

 private:
  Node* rowOf(XmlRecord kind) {
    constexpr Colour kCaption{197, 197, 135};
    Sprite* row = spriteOf("UI/a/a1136.png");
    row->setAnchor(kLeft);
    const float y = row->height() / 2;
    label(row, kind.text("text1"), {20, y}, 14, {0, 255, 0}, kLeft);
    Menu* menu = listMenu(row);
    button(menu, {"c442", "silver.back", {240, y}, kind.ident(), 18, kCaption},
           {this, [this, kind] { menuSilverCallback(kind); }});
    button(menu, {"c350", "gold.back", {350, y}, kind.ident(), 18, kCaption},
           {this, [this, kind] { menuCallback(kind); }});
    return row;
  }

  void offer(XmlRecord kind, reclaiming::Form form, Saying text) {
    auto reclaim = [this, id = kind.ident(), form](bool) {
      if (!GlobelValue::getInComeFindState(id)) return;  // it has come under the question, perhaps in the other form
      askThen(this, Protocol::Packet_C2S_IncomeFind::of(id, form), nullptr, {.layer = true});
    };
    question(this, {.text = std::move(text), .z = 50, .yes = reclaim});
  }

  Callback<bool> overflows_;
  std::vector<XmlRecord> shown_;
  ListView* rows_;
};

// Buys back the daily uses that the player has missed.
class CCFindSysDialog : public ModalLayer {
 public:
  CCFindSysDialog() { withFiles(this, {{"UI/a/a1135.png", "UI/a/a1136.png"}}, &CCFindSysDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (loaded(this, ok)) initUI();
  }

  void initUI() {
    addFrame({.back = "UI/a/a1135.png", .closeInset = 0});
    const Vec corner = kScreenCentre + background->contentSize().centre();
    label(this, "find.sys.text1", {400, corner.y - 12}, 18, kPaleYellow);
    arrows_ = {picture(this, "d360.png", {corner.x - 23, 265}), picture(this, "d361.png", {corner.x - 23, 215})};
    add(make<CCFindSysView>(Callback<bool>{this, &CCFindSysDialog::setArrowVisible}), {});
  }

  void setArrowVisible(bool visible) {
    for (Node* arrow : arrows_) arrow->setVisible(visible);
  }

 private:
  std::array<Node*, 2> arrows_{};
};

const Door kDoor = door<CCFindSysDialog>("CCFindSysDialog");

}  // namespace
}  // namespace daily
