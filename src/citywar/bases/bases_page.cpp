#include "citywar/war_map/war_guide.h"
#include "citywar/war_map/war_pieces.h"
#include "config/lookups/world_lookups.h"
#include "ui/dialog/window_bases.h"

namespace citywar {

namespace {

constexpr u32 kDropped = Packet_S2C_WorldCityDropBaseNotify::kId, kError = Packet_S2C_WorldCityErrInfo::kId;
constexpr WarRowList::Look kRows{{0, 12, 800, 372}, {767, 53}, {400, 27}, "UI/a/a544_5.png", "UI/a/a544_6.png"};

std::string production(const WorldCityBaseInfo& base) {
  const WorldCityInfo* city = listedCity(base.cityId);
  if (!city || cityRecord(base.cityId).real("defend") <= 0) return {};
  const std::string shown = figure(baseYield(*city, base.resId, SideStrength()));
  return baseIsGuarded(base.cityId) ? shown + "(+" + shown + ")" : shown;
}

Run situation(u32 cityId) {
  if (const auto* scourge =
          findBy(GlobelValue::s_worldCityScourgeInfo.scourges, &WorldCityScourgeInfo::cityId, cityId)) {
    const XmlRecord event = WorldLookups::getScourgeEventInfoById(scourge->eventId);
    return {event ? WorldLookups::getScourgeTypeInfoById(event.integer("scourgeType")).text("name") : ""};
  }
  return situationRun(listedCity(cityId) && inBattle(*listedCity(cityId)));
}

// The player's bases and what they yield.
class WarFightBaseInfo : public CCDialogBase1 {
 public:
  WarFightBaseInfo() {
    addCaptions(plate(this, "UI/a/a544_1.png", {400, 410}, {767, 52}), 50, 56, {60, 26}, 107, 16);
    auto* rows = make<WarRowList>(kRows);
    addChild(rows);
    rows->reset(ownBases().size());
    for (const WorldCityBaseInfo& base : ownBases()) {
      const u32 cityId = base.cityId;
      Node* row = rows->addRow();
      rows->addColumns(row, 60, 107, 16,
                       {{cityName(cityId)},
                        {production(base)},
                        {figure(base.commonBaseNum)},
                        {figure(base.armyNum)},
                        defenceRun(listedCity(cityId) ? listedCity(cityId)->defence : base.cityDefence, cityId),
                        situation(cityId)});
      rows->addButton(
          row, 702,
          button(nullptr, {.looks = "c208", .text = "worldfight.label.text57", .size = 16, .colour = kCream},
                 {this, [this, cityId] { giveUpBase(cityId); }}));
    }
    showWarGuide(WarGuide::Bases, this);
  }

 private:
  void giveUpBase(u32 cityId) {
    confirm(this, "worldfight.label.text58", [this, cityId] {
      if (ownBases().size() <= 1) return toast("worldfight.label.text59");
      ask(this, Packet_C2S_WorldCityBaseDrop::of(cityId), {kDropped, kError}, &WarFightBaseInfo::waitDropBase,
          {.layer = true});
    });
  }

  void waitDropBase(float) {
    if (take(this, {kDropped, kError}, {.any = true}) != kDropped) return;
    removeFromParent();
    openWarTab(kBasesTab);
  }
};

const Door kDoor = door<WarFightBaseInfo>("WarFightBaseInfo");

}  // namespace

}  // namespace citywar
