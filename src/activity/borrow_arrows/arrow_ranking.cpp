#include "protocol/borrow_arrows.h"
#include "protocol/requests/mini_games.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"

namespace activity {

namespace {

using Protocol::CrossRankInfo;

constexpr size_t kPlaces = 10, kPlacesWithLimit = 3;
constexpr i32 kNoPoints = -1;

// One of the first three places stays free while nobody has the points that it requires. Whom that moves out of the ten
// follows behind them.
std::vector<CrossRankInfo> rankHandle(const std::vector<CrossRankInfo>& entries) {
  std::vector<CrossRankInfo> rows;
  for (u32 rank = 1; rank <= kPlaces; ++rank) rows.push_back({rank, kNoPoints, gameText("borrow.arrow.name"), "-"});
  const auto& tiers = GlobelValue::g_borrowArrowAwards;
  size_t shift = 0;
  for (size_t i = 0; i < entries.size(); ++i) {
    CrossRankInfo entry = entries[i];
    if (i + shift < kPlacesWithLimit && entry.rank <= i + 1) {
      for (size_t tier = i; tier < std::min(kPlacesWithLimit, tiers.size()); ++tier) {
        if (entry.points < tiers[tier].limitPoints && shift < kPlacesWithLimit) ++shift;
      }
    }
    entry.rank += shift;
    i + shift < kPlaces ? void(rows[i + shift] = entry) : rows.push_back(entry);
  }
  return rows;
}

void addColumn(Node* row, std::string text, float x, Colour colour) {
  label(row, std::move(text), {x, row->height() / 2}, 18, colour, kLeft);
}

Node* createItem(const CrossRankInfo& entry) {
  constexpr Colour kTopColours[] = {{255, 153, 0}, {185, 0, 255}, {222, 64, 64}};
  const Colour colour = entry.rank - 1 < std::size(kTopColours) ? kTopColours[entry.rank - 1] : kWhite;
  Sprite* row = spriteOf("UI/a/a662_1.png");
  row->setAnchor(kLeft);
  addColumn(row, std::to_string(entry.rank), 45, colour);
  addColumn(row, "[" + entry.label + "]", 150, colour);
  addColumn(row, entry.roleName, 270, colour);
  addColumn(row, entry.points == kNoPoints ? "-" : gameText("borrow.arrow.rank.military", entry.points), 460, colour);
  return row;
}

// He may stand lower than the server counts, where a place above him stays free.
u32 myRankAmong(const std::vector<CrossRankInfo>& rows) {
  const auto& ranking = GlobelValue::s_borrowsArrowsRank;
  const auto me = std::ranges::find_if(rows, [&](const CrossRankInfo& row) {
    return row.roleName == player::name() && row.points == i32(ranking.myPoints);
  });
  return me == rows.end() ? ranking.myRank : me->rank;
}

Node* createMyItem(u32 rank) {
  Sprite* row = spriteOf("UI/a/a571_1.png");
  addColumn(row, rank ? std::to_string(rank) : "-", 115, kYellow);
  addColumn(row, "-", 220, kWhite);
  addColumn(row, player::name(), 340, kYellow);
  addColumn(row, std::to_string(GlobelValue::s_borrowsArrowsRank.myPoints), 550, kYellow);
  return row;
}

// The ten lords of all servers who have earned the most with borrowed arrows.
class CCBorrowArrowRank : public ModalLayer {
 public:
  CCBorrowArrowRank() {
    withFiles(this, {{"UI/a/a571_1.png", "UI/a/a644_1.png", "UI/a/a640.png", "UI/a/a626.png", "UI/a/a662_1.png"}},
              &CCBorrowArrowRank::loadRes);
  }

 private:
  void loadRes(bool ok, int) {
    if (!loaded(this, ok)) return;
    addFrame({.back = "UI/a/a644_1.png", .closeInset = 10});
    closeButton->setX(background->boundingBox().right() - 30);
    Sprite* plate = picture(background, "UI/a/a626.png", {background->width() / 2, background->height() - 10});
    label(plate, "borrow.arrow.boat.rank.title", plate->contentSize().centre() + Vec{0, 5}, 20, kGold);
    ask(this, Protocol::Packet_C2S_BorrowArrows_Rank(), &CCBorrowArrowRank::loadBorrowArrowRank);
  }

  void loadBorrowArrowRank(float) {
    if (!take<Protocol::Packet_S2C_Borrow_Arrows_Rank>(this)) return;
    const std::vector<CrossRankInfo> rows = rankHandle(GlobelValue::s_borrowsArrowsRank.ranks);
    background->add(createMyItem(myRankAmong(rows)), {background->width() / 2, 43});
    list(background,
         {.pos = {90, 80}, .view = {600, 260}, .grid = {1, 0, 52, 10, 17}, .count = kPlaces, .cell = [rows](int i) {
            return createItem(rows[i]);
          }});
  }
};

const Door kDoor = door<CCBorrowArrowRank>("CCBorrowArrowRank");

}  // namespace

}  // namespace activity
