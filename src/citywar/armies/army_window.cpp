#include "citywar/armies/purchases.h"
#include "citywar/war_map/war_prices.h"
#include "config/lookups/store_lookups.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/follow.h"

namespace citywar {

namespace {

struct Offer {
  int kind;
  const char *caption, *inBattle;
  float armyY, reserveY;
};
constexpr Offer kOffers[] = {
    {ArmyStatuses::kLevel, "worldfight.label.text209", "worldfight.label.text393", 300, 220},
    {ArmyStatuses::kStock1, "worldfight.label.text189", "worldfight.label.text392", 220, 380},
    {ArmyStatuses::kStock2, "worldfight.label.text190", "worldfight.label.text391", 140, 300},
};

// One army or reserve in detail, with its cure and its purchases.
class WarFightOperationDialog : public CCDialogBase2 {
 public:
  WarFightOperationDialog(WorldCityArmyInfo army, bool reserve) : m_army(std::move(army)), m_isReserve(reserve) {
    addGeneral();
    addDetails();
    Menu* buttons = addMenuTo(this, 1);
    const auto add = [&](const char* caption, float y, TapCallback tap) {
      return button(
          buttons,
          {.looks = {"c47_1.png", "c47_2.png", "c47_3.png"}, .text = caption, .at = {650, y}, .colour = kCream},
          std::move(tap));
    };
    if (!reserve) {
      MenuItem* item = add("worldfight.label.text198", 380, {this, &WarFightOperationDialog::cure});
      item->enableWhile({this, [this] { return latest().injured != 0; }});
    }
    for (const Offer& offer : kOffers)
      add(offer.caption, reserve ? offer.reserveY : offer.armyY, {this, [this, &offer] { itemCallback(offer); }});
  }

 private:
  void addGeneral() {
    Node* panel = picture(this, "UI/a/a160.png", {320, 350});
    if (const XmlRecord general = StoreLookups::getGeneralInfo(m_army.armyId)) {
      label(this, general.text("name"), {400, 440}, 20, kCream);
      Node* frame = picture(panel, "UI/a/a168.png", {85, panel->height() / 2});
      portrait(frame, general.text("icon"), middleOf(frame), 0.8f);
    }
    addCaptions(panel, 70, 73, {180, 70}, 75, 18);
    follow(label(panel, {}, {180, 40}, 18, kPaleYellow), [this] { return cityName(latest().currentCity); });
    for (int i = 1; const u32 value : {m_army.leader, m_army.strength, m_army.intellect})
      label(panel, figure(value), {180 + 75 * i++, 40}, 18, kPaleYellow);
  }

  std::array<Run, 6> details() const {
    const Colour health = latest().injured == 0 ? kGreen : latest().injured == 3 ? kRed : kYellow;
    return {{{levelText(latest()), kGreen},
             {figure(latest().stock1), kGreen},
             {figure(latest().stock2), kGreen},
             {healthName(latest().injured), health},
             {m_isReserve ? "" : armyStateText(latest()), kYellow},
             {cityName(latest().targetCity), kYellow}}};
  }

  void addDetails() {
    Node* panel = picture(this, "UI/a/a159.png", {320, 160});
    for (int i = 0; i < std::ssize(details()); ++i) {
      Node* row = picture(panel, "UI/a/a169.png", {panel->width() / 2, 230 - 40 * i});
      label(row, numberedText(188 + i), {60, row->height() / 2}, 18, kPaleYellow);
      Label* value = label(row, {}, {260, row->height() / 2}, 18);
      follow(value, [this, value, i] {
        const Run shown = details()[i];
        value->setColour(shown.colour);
        return shown.text.str();
      });
    }
  }

  // He may have fought on since the window opened. Null for a reserve.
  const WorldCityArmyInfo* present() const { return m_isReserve ? nullptr : armyOf(m_army.armyId); }
  const WorldCityArmyInfo& latest() const { return present() ? *present() : m_army; }
  bool fights() const { return present() && present()->state == kArmyInBattle; }

  void itemCallback(const Offer& offer) {
    if (fights()) return toast(offer.inBattle);
    offerStatus(m_army.armyId, m_isReserve, offer.kind, {this, &WarFightOperationDialog::operationCallback});
  }

  void cure() {
    if (fights()) return toast("worldfight.label.text394");
    const auto offer = [this] { return gameText("worldfight.label.text332", curePrice(latest().injured)); };
    confirm(this, offer, [this] {
      if (player::gold() < curePrice(latest().injured)) return tell("dialog.workshop.error1");
      ask(this, Packet_C2S_WorldCityCureGeneral::of(m_army.armyId), &WarFightOperationDialog::waitCureRes,
          {.layer = true});
    });
  }

  void waitCureRes(float) {
    if (!take<Packet_S2C_WorldCityCureGeneral>(this)) return;
    toast("worldfight.label.text333", kToastYellow);
    operationCallback();
  }

  void operationCallback() {
    openArmyWindow(m_army.armyId, m_isReserve);
    removeFromParent();
  }

  WorldCityArmyInfo m_army;
  bool m_isReserve;
};

const Door kDoor = door(
    "WarFightOperationDialog",
    [](const Open& open) -> Node* {
      const u32 generalId = jsonInt(open.p, "generalId");
      if (jsonBool(open.p, "reserve"))
        return reserveOf(generalId) ? make<WarFightOperationDialog>(reserveOf(generalId)->asArmy(), true) : nullptr;
      return armyOf(generalId) ? make<WarFightOperationDialog>(*armyOf(generalId), false) : nullptr;
    },
    R"({"generalId": 1})");

}  // namespace

}  // namespace citywar
