#include "items/etching/etches.h"

#include "config/lookups/equipment_lookups.h"
#include "config/texts.h"
#include "protocol/bag.h"
#include "protocol/etching.h"
#include "state/globel_value.h"
#include "ui/items/item_cells.h"

namespace items {
namespace {

// More cells of one and the same etch would show the player nothing new.
constexpr int kMostCellsOfOneEtch = 99;

constexpr u32 bag::Detail::*kNotchFields[kNotches] = {&bag::Detail::etchStamp1, &bag::Detail::etchStamp2,
                                                      &bag::Detail::etchStamp3};

}  // namespace

int Etch::notch() const {
  for (int first : {kFirstEtchKind, kFirstHighEtchKind}) {
    if (etchType >= first && etchType < first + kNotches) return etchType - first;
  }
  return -1;
}

XmlRecord Etch::level() const {
  if (etchId < 1) return {};
  const XmlRecord own = EquipmentLookups::getEtchXmlInfo(etchType, etchId);
  return own || notch() < 0 ? own : EquipmentLookups::getEtchXmlInfo(kFirstEtchKind + notch(), etchId);
}

std::string Etch::picture() const { return level() ? "Image/Item/" + level().text("icon") : ""; }

std::string Etch::word(const char* keyStem, int firstNumber) const {
  return notch() < 0 ? "" : gameText(keyStem + std::to_string(firstNumber + notch()));
}

Etch etchIn(const bag::Detail& piece, int notch) {
  return {kFirstEtchKind + notch, std::max(int(piece.*kNotchFields[notch]), 0)};
}

void setNotch(bag::Detail& piece, int notch, int etchId) { piece.*kNotchFields[notch] = u32(etchId); }

u64 idOf(Etch etch, u32 uid) { return u64(uid) << 32 | u64(u16(etch.etchType)) << 16 | u16(etch.etchId); }

std::vector<Etch> singleEtches() {
  std::vector<Etch> all;
  for (const auto& held : GlobelValue::etchedsStorageAll)
    all.insert(all.end(), std::clamp(held.count, 0, kMostCellsOfOneEtch), {held.etchType, held.etchId});
  return all;
}

std::vector<u32> notchedPieces() {
  std::vector<u32> uids;
  for (const ItemData* piece : GlobelValue::getEtchedHouseItems()) uids.push_back(piece->dbId);
  return uids;
}

MenuItem* etchCell(Etch etch) {
  auto* cell = make<SpriteItem>(iconOf(etch.picture()));
  cell->setScale(0.75f);
  return cell;
}

}  // namespace items
