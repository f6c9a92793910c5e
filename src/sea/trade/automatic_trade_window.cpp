#include "engine/notifications.h"
#include "sea/trade/cargo_slots.h"
#include "sea/trade/voyages.h"
#include "state/answers.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace sea {
namespace {

using assistant::kSeaTrade;

constexpr const char* kBackground = "UI/a/a946.png";
constexpr int kWindOption = 0;

// Whether the assistant sails for the player, with which sail and which cargo. Closing saves it.
class AutoSeaTradeLayer : public PBDialogBase {
  using Self = AutoSeaTradeLayer;

 public:
  AutoSeaTradeLayer() {
    assistant::beginEditing();
    withFiles(this, {{kBackground}}, &Self::resCheck);
  }

  void initUI() override {
    addBackGround(kBackground, false, false);
    addTitle(gameText("seatrade.new.autotrade.title"), 18);
    picture(m_pBackground, "d1162.png", {165, 212});
    Menu* menu = addMenuTo(m_pBackground, 1);
    button(menu, {.looks = "c207", .text = "seatrade.new.autotrade.close", .at = {m_bgSize.width / 2, 30}, .size = 20},
           {this, &Self::ItemCloseCallBack});
    addSwitch(menu, "seatrade.new.autotrade.open", 160, assistant::isOn(kSeaTrade),
              {this, &Self::menuCallbackSailSwitch});
    addSwitch(menu, "seatrade.new.go1", 110, takesWindSail(), {this, &Self::menuCallbackWindSwitch});
    m_pBackground->addChild(make<CargoSlots>(CargoSlots::Places{90, 240, 280, kZ, SeaTradeData::kUnitsPerCount}), 1);
  }

  void menuCallbackSailSwitch() { assistant::switchOn(kSeaTrade, !assistant::isOn(kSeaTrade)); }
  void menuCallbackWindSwitch() { assistant::setOption(kSeaTrade, kWindOption, !takesWindSail()); }

  void ItemCloseCallBack(Object* sender) override {
    assistant::saveEdits();
    if (assistant::isOn(kSeaTrade, assistant::kSaved)) {
      for (u32 answer : {kOwnStateTold, kShipsListed}) Answers::clear(answer);
      askForOwnState();
      notifications::post(events::kSeaTradeSwitchedOn);
    }
    PBDialogBase::ItemCloseCallBack(sender);
  }

 private:
  static bool takesWindSail() { return assistant::option(kSeaTrade, kWindOption) == kWindSail; }

  void addSwitch(Menu* menu, const char* key, float y, bool on, TapCallback flip) {
    menu->add(make<TickBox>(on, std::move(flip)), {380, y});
    label(m_pBackground, key, {405, y}, 18, kPaleYellow, kLeft);
  }
};

const Door kDoor = door<AutoSeaTradeLayer>("AutoSeaTradeLayer");

}  // namespace
}  // namespace sea
