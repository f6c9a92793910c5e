#include "config/lookups/type_lookups.h"
#include "protocol/ranking.h"
#include "protocol/requests/player.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace lord {
namespace {

using namespace Protocol;

constexpr int kRowsAPage = 20, kRowsAColumn = 10, kHighlightedRanks = 3;
constexpr u32 kMostPages = 255;  // the request has one byte for it
constexpr Colour kHeaderColour{102, 255, 255}, kHighlight{255, 255, 99}, kWarningRed{204, 51, 51};

struct Ranking {
  int kind;
  const char *caption, *ownRank, *ownValue;
  std::array<const char*, 3> tips{"", "", ""};
};
constexpr std::array<Ranking, 4> kRankings{{
    {1, "dialog.rank.lvl", "dialog.rank.text5", "dialog.rank.text6"},
    {2, "dialog.rank.zhanli", "dialog.rank.text3", "dialog.rank.text4", {"dialog.rank.tip3", "", "dialog.rank.tip4"}},
    {4, "dialog.rank.weiwang", "dialog.rank.text7", "dialog.rank.text8"},
    {0, "dialog.rank.beat", "dialog.rank.text1", "dialog.rank.text2", {"dialog.rank.tip1", "dialog.rank.tip2", ""}},
}};

// One page of a ranking, in two columns.
class RankShowList : public Layer {
 public:
  RankShowList() {
    picture(this, "UI/a/a183.png", {}, kBottomLeft);
    rows_ = add(make<Node>(), {});
    for (int column = 0; column < 2; ++column) {
      Sprite* bar = picture(this, "UI/a/a319.png", {154 + 290 * column, 365});
      const auto heading = [&](const char* key, float x) {
        return label(bar, key, {x, bar->height() / 2}, 16, kHeaderColour);
      };
      heading("dialog.rank.rank", 30);
      heading("dialog.rank.name", 120);
      heading("dialog.rank.country", 197);
      valueHeadings_[column] = heading("", 250);
    }
    Menu* menu = addMenuTo<MyMenu>(this);
    for (const auto& [step, x, arrow] : {std::tuple{-1, 420, "d358_1.png"}, {1, 520, "d359_1.png"}}) {
      MenuItem* item = button(menu, {.looks = "c56", .at = {x, 30}}, {this, [this, by = step] { turn(by); }});
      picture(item, arrow, item->contentSize().centre());
    }
    pageLabel_ = figureLabel(this, "", {470, 30});
    tips_ = {label(this, "", {15, 54}, 15, {32, 239, 76}, kLeft), label(this, "", {15, 30}, 15, kWarningRed, kLeft),
             textBlock(this, "", {15, 50}, 15, kWarningRed, {360, 45, Align::Left}, kTopLeft)};
  }

  Packet_C2S_LoadRankInfo request() const { return Packet_C2S_LoadRankInfo::of(ranking->kind, page_); }

  void updataList() {
    const auto& answer = GlobelValue::loadRankInfo;
    for (Label* heading : valueHeadings_) heading->setText(gameText(ranking->caption));
    for (size_t i = 0; i < tips_.size(); ++i) tips_[i]->setText(Text(ranking->tips[i]).str());
    pageCount_ = std::min<u64>((u64{answer.total} + kRowsAPage - 1) / kRowsAPage, kMostPages);
    rows_->removeAllChildren();
    for (int i = 0; i < std::min<int>(answer.entries.size(), kRowsAPage); ++i) addRow(i, answer.entries[i]);
    if (!answer.entries.empty()) pageLabel_->setText(strf("%d/%d", page_, pageCount_));
  }

  void waitRes(float) {
    if (take<Packet_S2C_LoadRankInfo>(this)) updataList();
  }

  const Ranking* ranking = &kRankings.front();

 private:
  void turn(int by) {
    if (by < 0 ? page_ <= 1 : page_ >= pageCount_) return;
    page_ += by;
    ask<Packet_S2C_LoadRankInfo>(this, request(), &RankShowList::waitRes);
  }

  void addRow(int index, const RankEntry& entry) {
    Sprite* row =
        picture(rows_, "UI/a/a319.png", {154 + 290 * (index / kRowsAColumn), 330 - 28 * (index % kRowsAColumn)});
    const int rank = (page_ - 1) * kRowsAPage + index + 1;
    const Colour colour = rank <= kHighlightedRanks ? kHighlight : kWhite;
    const XmlRecord country = entry.country ? TypeLookups::getCountryTypeXml(entry.country) : XmlRecord();
    const float y = row->height() / 2;
    figureLabel(row, std::to_string(rank), {30, y})->setColour(colour);
    label(row, entry.name, {120, y}, 16, colour);
    label(row, country.textOr("name", "-"), {197, y}, 16, colour);
    label(row, std::to_string(entry.value), {250, y}, 16, colour);
  }

  Node* rows_;
  std::array<Label*, 2> valueHeadings_;
  std::array<Label*, 3> tips_;
  BitmapLabel* pageLabel_;
  int page_ = 1, pageCount_ = 0;
};

// The server's rankings, and the player's own place in the one that is shown.
class CCRankDialog : public CCDialogBase1 {
 public:
  CCRankDialog() : list_(add(make<RankShowList>(), {168, 15})) {
    Menu* kinds = addMenuTo<MyMenu>(this);
    for (int i = 0; i < std::ssize(kRankings); ++i) {
      button(kinds, {"c47", kRankings[i].caption, {86, 380 - 60 * i}, kRankings[i].kind},
             {this, &CCRankDialog::menuCallback});
    }
    rankCaption_ = label(this, "", {86, 160}, 16, kCream);
    ownRank_ = label(this, "", {86, 130}, 16, kYellow);
    valueCaption_ = label(this, "", {86, 100}, 16, kCream);
    ownValue_ = label(this, "", {86, 70}, 16, kYellow);
    watchAnswers<Packet_S2C_RankSelfInfo>(this, &CCRankDialog::waitSeftInfo);
    load();
  }

  void menuCallback(Object* sender) {
    list_->ranking = findBy(kRankings, &Ranking::kind, static_cast<Node*>(sender)->tag());
    load();
  }

  void waitRes(float) {
    if (!take<Packet_S2C_LoadRankInfo>(this)) return;
    list_->updataList();
    const Ranking* told = findBy(kRankings, &Ranking::kind, GlobelValue::loadRankInfo.type);
    rankCaption_->setText(told ? gameText(told->ownRank) : "");
    valueCaption_->setText(told ? gameText(told->ownValue) : "");
  }

  void waitSeftInfo(float) {
    if (!take<Packet_S2C_RankSelfInfo>(this)) return;
    ownRank_->setText(strf("%d", GlobelValue::selfRankInfo.rank));
    ownValue_->setText(std::to_string(GlobelValue::selfRankInfo.value));
  }

 private:
  void load() { ask<Packet_S2C_LoadRankInfo>(this, list_->request(), &CCRankDialog::waitRes); }

  RankShowList* list_;
  Label *rankCaption_, *ownRank_, *valueCaption_, *ownValue_;
};

const Door kDoor = door<CCRankDialog>("CCRankDialog");

}  // namespace
}  // namespace lord
