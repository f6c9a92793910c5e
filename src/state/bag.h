#pragma once

// Looking into the bag and changing it, so that its list, its map and the details of equipment always agree.

#include "platform/types.h"

struct ItemData;
namespace Protocol {
struct Packet_S2C_LoadSingleEquipmentInfo;
}

namespace bag {

using Detail = Protocol::Packet_S2C_LoadSingleEquipmentInfo;

ItemData* findItem(u32 dbId);  // null when it is not in the bag
Detail* findDetail(u32 dbId);  // null until the server has sent it

// One item of that kind that nobody wears, at level 1, received now.
ItemData newItem(u32 dbId, u32 itemId);
// Appends an item; one with the same key is overwritten where it stands.
ItemData* appendItem(const ItemData& item);
// Appends, then sorts.
ItemData* addItem(const ItemData& item);
void sortItems();

// Removes an item with its detail. False when it was not there.
bool removeItem(u32 dbId);
// The same, and its place in the bag becomes free: only an item without time left takes one.
void consumeItem(u32 dbId);
// Frees all items. Details stay: they are asked for one by one.
void clearItems();

Detail* storeDetail(Detail detail);  // under its `dbId`
// Sets level, main value and sub-value to what the item table gives for that kind of item at that level.
void detailValues(Detail& detail, int itemId, u32 level);

// Whatever one general wears passes to another, or with 0 goes back to the bag.
void changeWearer(u32 fromGeneralId, u32 toGeneralId);

}  // namespace bag
