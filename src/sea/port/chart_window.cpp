#include "protocol/requests/sea.h"
#include "protocol/sea_trade.h"
#include "sea/trade/voyages.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace sea {
namespace {

using namespace Protocol;

struct Port {
  const char* looks;
  Vec at;
};
constexpr Port kPorts[] = {
    {"c253", {210, 340}}, {"c254", {200, 200}}, {"c255", {320, 260}}, {"c256", {470, 235}}, {"c252", {580, 330}},
};

// The chart of the five trade ports; a tap on one leads out to its sea lanes.
class CCSeaBusiEnterDialog : public ModalLayer {
  using Self = CCSeaBusiEnterDialog;

 public:
  CCSeaBusiEnterDialog()
      : ModalLayer({.back = "UI/a/a151.png",
                    .title = "dialog.seacity.text4",
                    .titleAt = Vec{400, 418},
                    .closeAt = {720, 415}}) {
    sheets_.load(kFleetMarkSheet);
    scheduleOnce("checkResource", 0.05f, [this] {
      withFiles(this, {{"UI/a/a{448..451}.png", "Image/Anim/haiganghy*"}, "dialog.seacity.text5"},
                &Self::checkResource);
    });
  }

  void checkResource(bool ok, int) {
    if (!ok) {
      noticeThen("dialog.dynamic.text5", {this, [this] { removeFromParent(); }}, 100);
      return;
    }
    ask(this, Packet_C2S_SeaTradeEnter(), &Self::waitLoading, {.layer = true});
  }

  void waitLoading(float) {
    if (!take<Packet_S2C_SeaTradeEnter>(this)) return;
    picture(this, "UI/a/a449.png", {400, 230}, kCentre, 1);
    const int fleetPort = GlobelValue::s_tradeEnter.fleetPort;
    logDebug("trade port=%d", fleetPort);
    for (int i = 0; i < std::ssize(kPorts); ++i) {
      MenuItem* port = button(menu, {.looks = kPorts[i].looks, .at = kPorts[i].at, .tag = i, .z = i + 5},
                              {this, &Self::menuChooseCallback});
      label(port, gameText(strf("dialog.seacity.text%d", i + 6)), {100, 20}, 18, kCream);
      if (i == fleetPort) addFleetMark(port, {port->width() / 2 - 10, port->height() + 5});
    }
  }

  void menuChooseCallback(Object* sender) {
    GlobelValue::portId = static_cast<Node*>(sender)->tag();
    ask(this, Packet_C2S_SeaTradeEnterPort::of(GlobelValue::portId), &Self::enterPort, {.layer = true});
  }

  void enterPort(float) {
    if (!take<Packet_S2C_SeaTradeEnterPort>(this)) return;
    logDebug("CCSeaBusiEnterDialog::enterPort : %d", GlobelValue::getTradeRet);
    go("CCSeaTradeSence"_door);
  }

 private:
  Sheets sheets_;
};

const Door kDoor = door<CCSeaBusiEnterDialog>("CCSeaBusiEnterDialog");

}  // namespace
}  // namespace sea
