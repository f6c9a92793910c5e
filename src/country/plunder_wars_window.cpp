/*
 * Shows up to three wars with a countdown or a running mark, and takes the player into a running
 * one. The listener rereads GlobelValue::plunderWars every second and rewrites the slots, so a
 * slot is not tied to one war. What a tap does depends on the tag that show last put on the
 * button. Entering takes a request and an answer, and waitJoinRes then looks the war up again
 * before it changes the scene.
 */
#include "config/lookups/type_lookups.h"
#include "protocol/plunder_war.h"
#include "protocol/requests/country.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"

namespace country {
namespace {

using namespace Protocol;

constexpr int kSlots = 3, kNotStartedTag = 0, kLastCountry = 3;

// The wars between countries that are announced or running, and the way into them.
class CCPlunderWarDialog : public ModalLayer {
  using Self = CCPlunderWarDialog;

 public:
  CCPlunderWarDialog()
      : ModalLayer({.back = "UI/a/a340.png",
                    .title = "dialog.plunder.text1",
                    .titleAt = Vec{400, 365},
                    .closeAt = {659, 389}}) {
    for (int i = 0; i < kSlots; ++i) {
      MenuItem* item = button(menu, {.looks = "c55", .at = {250 + 150 * i, 250}}, {this, &Self::plunderCallback});
      picture(item, "d785.png", item->contentSize().centre());
      const float x = item->width() / 2;
      slots_[i] = {item, label(item, "", {x, -5}, 18, kPaleYellow),
                   label(item, "dialog.plunder.text2", {x, -25}, 18, kYellow), figureLabel(item, "", {x, -25})};
      slots_[i].countdown->setColour({66, 204, 0});
    }
    // Run once by hand so that the slots are right at once instead of after the first second.
    listener(0);
    schedule(&Self::listener, 1);
  }

  void listener(float) {
    const auto& wars = GlobelValue::plunderWars;
    int used = 0;
    for (const auto& war : std::span(wars).first(std::min<size_t>(wars.size(), kSlots))) {
      // Ended wars are skipped and the rest move up. If the second of three has ended, slot 0
      // shows the first, slot 1 the third, and slot 2 is hidden.
      if (war.temp.left() > 0 || war.dareTime.left() > 0) slots_[used++].show(war);
    }
    for (int i = 0; i < kSlots; ++i) slots_[i].item->setVisible(i < used);
  }

  void plunderCallback(Object* sender) {
    const int attacker = static_cast<Node*>(sender)->tag();
    if (busy_ || attacker > kLastCountry) return;
    if (attacker == kNotStartedTag) return void(notice("dialog.plunder.text7"));
    ask(this, Packet_C2S_OpenWarWindow::of(attacker), &Self::waitJoinRes, {.busy = &busy_});
  }

  void waitJoinRes(float) {
    if (!take<Packet_S2C_OpenWarWindow>(this)) return;
    const auto& entry = GlobelValue::plunderOpenWarWindow;
    if (entry.ret != 0) return void(notice("dialog.plunder.text8"));
    // entry refers to GlobelValue and not to this window, so it can still be read afterwards.
    removeFromParent();
    if (const auto* war =
            findBy(GlobelValue::plunderWars, &Packet_S2C_PlunderWarStart::sponsorCountryId, entry.sponsorCountryId)) {
      GlobelValue::plunderCurrent = *war;
      go("CCPlunderSence"_door);
    } else {
      notice("dialog.plunder.text9");
      // The war has left the list since the request, so the server is told that he is not going in
      // after all.
      Packet_C2S_CloseWarWindow::of(entry.sponsorCountryId).send();
    }
  }

 private:
  struct WarSlot {
    MenuItem* item;
    Label *name, *running;
    BitmapLabel* countdown;

    void show(const Packet_S2C_PlunderWarStart& war) {
      const i64 untilStart = war.temp.left();
      name->setText(TypeLookups::getCountryType(war.sponsorCountryId) + " " + gameText("dialog.plunder.text3") + " " +
                    TypeLookups::getCountryType(war.enemyCountryId));
      countdown->setText(untilStart > 0 ? CCDataUitls::getTimeHourStr(untilStart) : "");
      running->setVisible(untilStart == 0);
      // The tag is 0 until the war starts and the attacker's country number from then on;
      // plunderCallback reads it to choose between a notice and the request.
      item->setTag(untilStart > 0 ? kNotStartedTag : war.sponsorCountryId);
    }
  };

  std::array<WarSlot, kSlots> slots_;
  bool busy_ = false;  // he enters one war at a time
};

const Door kDoor = door<CCPlunderWarDialog>("CCPlunderWarDialog");

}  // namespace
}  // namespace country
