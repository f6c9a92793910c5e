#include "protocol/arena.h"
#include "protocol/requests/arena.h"
#include "pvp/arena/arena.h"
#include "ui/kit/asking_for.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace example {
namespace {

constexpr int kBuyQuestion = 85;

// Shows the player's rivals in the arena, and sells one more challenge.
class RivalsWindow : public ModalLayer {
 public:
  RivalsWindow() : ModalLayer({.back = "UI/a/a136.png", .dim = 125, .title = "example.title", .closeInset = 15}) {
    static constexpr Piece kLayout[] = {
        picture("d679.png", {560, 330}),
        label("example.hint", {560, 250}, 16, kCream).boxed(220),
        button("c47", "example.buy", {560, 110}, calls<&RivalsWindow::onBuy>),
    };
    addPieces(this, kLayout, {.menu = menu});
    bought_ = label(this, {}, {560, 330}, 18, kGold);
    const auto show = [this](const Packet_S2C_LoadAthleticsInfo& arena) {
      showBought(arena.boughtTimes);
      showRivals(arena.opponents);
    };
    askFor(this, Packet_C2S_EnterAthletics(), show, {.layer = true});
  }

 private:
  void showRivals(const std::vector<AthleticsPlayerInfo>& rivals) {
    list(this, {.pos = {120, 70},
                .view = {260, 320},
                .grid = {.dy = 60, .x0 = 130, .y0 = 35},
                .count = int(rivals.size()),
                .cell = [rivals](int i) {
                  return button(nullptr, {"d679.png", rivals[i].playerName}, {});
                }});
  }

  void onBuy() {
    const auto onBought = [this](const Packet_S2C_AthleticsBuyTimes&) {
      showBought(times_ + 1);
      toast("example.done", kToastGreen);
    };
    spend(this, {.kind = kBuyQuestion,
                 .price = [this] { return pvp::arena::challengePrice(times_); },
                 .pay = [this, onBought] { askFor(this, Packet_C2S_AthleticsBuyTimes(), onBought); }});
  }

  void showBought(int times) {
    times_ = times;
    bought_->setText(gameText("example.bought", times));
  }

  Label* bought_;
  int times_ = 0;
};

const Door kDoor = door<RivalsWindow>("RivalsWindow");

}  // namespace
}  // namespace example
