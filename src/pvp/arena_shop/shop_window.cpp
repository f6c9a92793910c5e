#include "protocol/arena.h"
#include "protocol/requests/arena.h"
#include "pvp/parts.h"
#include "state/globel_value.h"
#include "ui/generals/info_column.h"
#include "ui/items/arena_shop.h"

using namespace Protocol;
using namespace arenaShop;

namespace pvp {
namespace {

constexpr GridLook kGrid{
    .at = {45, 117}, .view = {510, 278}, .columns = 5, .firstX = 51, .pitch = 102, .bar = "UI/a/a655.png", .barX = 25};
constexpr PanelLook kPanel{"UI/a/a657.png", "UI/a/a658.png", 137, 13};

// The arena's own shop, as the warehouse opens it.
class CCAthleticsExchangeDialog : public ModalLayer {
 public:
  CCAthleticsExchangeDialog() : ModalLayer({.back = "UI/a/a656.png", .dim = kDim, .close = "c272", .closeInset = 10}) {
    label(background, "athletics.exchange.text1", {background->width() / 2, background->height() - 18}, 18, kSand);
    ask(this, Packet_C2S_AthleticsGetIntegral(), {kPointsAnswer, kTakenGeneralsAnswer},
        &CCAthleticsExchangeDialog::waitResponse);
    Packet_C2S_AthleticsGetExchangedGeneral().send();
  }

  void waitResponse(float) {
    if (!take(this, {kPointsAnswer, kTakenGeneralsAnswer})) return;
    CCProgress::closeProgress();
    InitUi();
    refresh();
  }

  void InitUi() {
    points_ = addStrip("athletics.exchange.text2", 84);
    price_ = addStrip("athletics.exchange.text3", 57);
    times_ = label(this, {}, {627, 82}, 14, kSand);
    button(addMenuTo(background, 50),
           {{"c235_1.png", "c235_2.png", "c235_3.png"}, "athletics.exchange.text4", {465, 37}, 1, 20},
           {this, &CCAthleticsExchangeDialog::menuBtnCallback})
        ->enableWhile({this, [this] { return !grid_->chosenIsLocked(); }});
    goodPanel_ = background->add(make<AthleticsItemInfoPanel>(kPanel), {590, 65});
    generalPanel_ = add(make<CCGeneralInfoPanelNew>(CCGeneralInfoPanelNew::Exchange::Arena), {128, 79}, 5);
    generalPanel_->setVisible(false);
    grid_ = add(make<CCAthleticsExchangeInfoView>(kGrid, Callback<>(this, &CCAthleticsExchangeDialog::refresh)), {});
    toasts_ = add(make<CCNoticeLayer>(), {}, 100);
  }

  void menuBtnCallback() {
    if (!grid_->chosen()) return;
    const exchangeItem good = *grid_->chosen();
    if (const char* why = refusal(good)) return toast(why, kToastGreen, kNoticeAt, toasts_);
    if (!good.isGeneral()) return exchange(good);
    question(this, {.text = gameText("athletics.res.text44", good.cost, good.name),
                    .yes = [this, good](bool) { exchange(good); }});
  }

 private:
  Label* addStrip(const char* caption, float y) {
    Sprite* strip = picture(this, "UI/a/a542_01.png", {180, y});
    label(strip, caption, {50, 14}, 14, kSand);
    return label(strip, {}, {157, 14}, 14, kSand);
  }

  void exchange(const exchangeItem& good) {
    const auto exchanged = [this, good] {
      toast(noteExchange(good), kToastGreen, kNoticeAt, toasts_);
      grid_->lockTaken();
      refresh();
    };
    askThen(this, Packet_C2S_AthleticsExchangeItem::of(good.id, 1), exchanged, {.layer = true});
  }

  void refresh() {
    points_->setText(std::to_string(GlobelValue::s_athleticsGetIntegral.points));
    times_->setText(timesText());
    const exchangeItem* good = grid_->chosen();
    if (!good) return;
    price_->setText(std::to_string(good->cost));
    describe(*good, goodPanel_, generalPanel_);
  }

  Label *points_ = nullptr, *price_ = nullptr, *times_ = nullptr;
  CCAthleticsExchangeInfoView* grid_ = nullptr;
  AthleticsItemInfoPanel* goodPanel_ = nullptr;
  Weak<CCGeneralInfoPanelNew> generalPanel_;
  CCNoticeLayer* toasts_ = nullptr;
};

const Door kDoor = door<CCAthleticsExchangeDialog>("CCAthleticsExchangeDialog");

}  // namespace
}  // namespace pvp
