#include "protocol/account.h"
#include "pvp/arena/arena.h"
#include "state/player.h"

using namespace Protocol;

namespace pvp {
namespace {

constexpr int kRowsShown = 5, kRowsSent = 10;
constexpr float kFirstRowY = 370, kRowPitch = 52, kOwnRowY = 90;

constexpr struct {
  Colour colour;
  const char *medal, *number;
} kTopThree[] = {{kOrange, "d937_1.png", "d873_01.png"},
                 {{185, 0, 255}, "d937_2.png", "d873_02.png"},
                 {{222, 64, 64}, "d937_1.png", "d873_03.png"}};

bool isOnTop(u32 rank) { return rank >= 1 && rank <= std::size(kTopThree); }
const Packet_S2C_LoadAthleticsRank& sentPage() { return GlobelValue::s_loadAthleticsRank; }

// The arena's ladder, five players a page, above the player's own standing.
class CCAthleticsRankDialog : public ModalLayer {
 public:
  CCAthleticsRankDialog() : ModalLayer({.back = "UI/a/a644.png", .dim = kDim, .close = "c272", .closeInset = 20}) {
    closeButton->setX(closeButton->position().x - 10);
    picture(this, "UI/a/a626.png", {400, 427});
    label(this, "athletics.rank.text1", {400, 427}, 18, kGold);
    content_ = add(make<Node>(), {});
    arena::askForCard(this, {player::myId(), std::string(GlobelValue::localServerId.serverName), player::name()},
                      [this](const arena::Card& own) {
                        own_ = own;
                        countPlayers();
                      });
  }

  void showLocalPage(int page) {
    const int first = (page - 1) * kRowsShown;
    askForPage(first / kRowsSent + 1, [this, page, first] {
      page_ = page;
      const std::span sent(sentPage().players);
      const auto rest = sent.subspan(std::min<size_t>(first % kRowsSent, sent.size()));
      refreshPage(rest.first(std::min<size_t>(kRowsShown, rest.size())));
    });
  }

  void refreshPage(std::span<const AthleticsPlayerInfo> rows) {
    content_->removeAllChildren();
    rowMenu_ = addMenuTo(content_, 50);
    for (float y = kFirstRowY; const AthleticsPlayerInfo& row : rows) {
      picture(content_, "UI/a/a662.png", {400, y});
      refreshItem(row, y, isOnTop(row.rank) ? kTopThree[row.rank - 1].colour : kWhite,
                  {this, [this, row] { arena::askAndShowCard(this, row); }});
      y -= kRowPitch;
    }
    picture(content_, "UI/a/a571.png", {400, kOwnRowY});
    refreshItem({own_.player, own_.power, own_.rank, 0, 0, u8(player::country()), own_.level}, kOwnRowY, kYellow,
                {this, [this] { arena::showCard(own_, arena::CardKind::Own); }});
    picture(content_, "d938.png", {400, 132});
    label(content_, strf("%d/%d", page_, pages()), {400, 132}, 18);
    addArrow("d724.png", 40, -1);
    addArrow("d725.png", 760, 1);
  }

  void refreshItem(const AthleticsPlayerInfo& row, float y, Colour colour, TapCallback showCard) {
    if (isOnTop(row.rank)) {
      picture(picture(content_, kTopThree[row.rank - 1].medal, {100, y}), kTopThree[row.rank - 1].number, {13, 25});
    } else {
      label(content_, std::to_string(row.rank), {95, y}, 18, colour);
    }
    arena::addCountryFlag(content_, row.country, {145, y}, kCentre);
    const std::string from =
        arena::isFromElsewhere(row) ? gameText("athletics.rank.text2", gameText("athletics.rank.text6")) : "";
    label(content_, from + row.playerName, {170, y}, 18, colour, kLeft);
    label(content_, gameText("athletics.rank.text3", row.level), {442, y}, 18, colour, kLeft);
    label(content_, gameText("athletics.rank.text4", row.power), {542, y}, 18, colour, kLeft);
    textButton(rowMenu_, "athletics.rank.text5", {688, y}, 18, kGreen, std::move(showCard));
  }

  void arrowCallBack(int by) { showLocalPage(std::max(std::min(page_ + by, pages()), 1)); }

 private:
  int pages() const { return (ranked_ + kRowsShown - 1) / kRowsShown; }

  void askForPage(int number, std::function<void()> then) {
    askThen<Packet_S2C_LoadAthleticsRank>(
        this, arena::request<Packet_C2S_LoadAthleticsRank, Packet_C2S_LoadCrossServerAthleticsRank>(number),
        std::move(then), {.layer = true});
  }

  // Only the last page tells how many there are.
  void countPlayers() {
    const auto counted = [this](int fullPages) {
      ranked_ = fullPages * kRowsSent + sentPage().players.size();
      showLocalPage(1);
    };
    askForPage(1, [this, counted] {
      const int last = sentPage().pageCount;
      if (sentPage().players.size() != kRowsSent || sentPage().page >= last) return counted(0);
      askForPage(last, [counted, last] { counted(last - 1); });
    });
  }

  void addArrow(const char* arrow, float x, int by) {
    MenuItem* item = button(rowMenu_, {.looks = "c209", .at = {x, 250}}, {this, [this, by] { arrowCallBack(by); }});
    picture(item, arrow, middleOf(item), kCentre, 1);
  }

  arena::Card own_;
  int ranked_ = 0, page_ = 1;
  Node* content_;
  Menu* rowMenu_ = nullptr;
};

const Door kDoor = door<CCAthleticsRankDialog>("CCAthleticsRankDialog");

}  // namespace
}  // namespace pvp
