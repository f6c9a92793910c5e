#include "protocol/requests/sea.h"
#include "sea/trade/trade_panels.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace sea {
namespace {

using namespace Protocol;

// The harbour's sea trade: the own fleet, the ships at sea and the log.
class SeaTradeDialog : public CCDialogBase1 {
 public:
  SeaTradeDialog() : CCDialogBase1(false) {
    GlobelValue::portId = 0;
    ask(this, Packet_C2S_SeaTradeEnterPort::of(0), &SeaTradeDialog::enterPort);
  }

  ~SeaTradeDialog() override { Packet_C2S_SeaTradeLeavePort::of(GlobelValue::portId).send(); }

  void enterPort(float) {
    if (!take<Packet_S2C_SeaTradeEnterPort>(this)) return;
    withFiles(this, {{"UI/a/a113.png", "UI/a/a{1011..1013}.png"}}, &SeaTradeDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Nothing)) return;
    auto* fleet = add(make<SeaTradeInfoLayer>(), {275, 220});
    auto* ships = add(make<SeaTradeShipsLayer>(), {665, 220});
    add(make<SeaTradeLogLayer>(fleet, ships), {275, 90});
    askForOwnState();
  }
};

const Door kDoor = door<SeaTradeDialog>("SeaTradeDialog");

}  // namespace
}  // namespace sea
