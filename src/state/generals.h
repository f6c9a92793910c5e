#pragma once

// Looking at the player's generals and formations and changing them, so that lists and maps always agree.

#include "platform/types.h"

namespace Protocol {
struct Formation_Info;
struct SGeneralInfo;
}  // namespace Protocol

namespace roster {

// Null for an unknown id. A dismissed general is still found.
Protocol::SGeneralInfo* findGeneral(u32 id);
// Only those of the roster.
Protocol::SGeneralInfo* findListed(u32 id);

// Puts a record into the map. A known general's record is overwritten where it stands, and so stays in the roster.
Protocol::SGeneralInfo* storeGeneral(const Protocol::SGeneralInfo& record);
// A general has become another: the record takes his place in map and roster, and his equipment. The roster is sorted.
void replaceGeneral(u32 oldId, const Protocol::SGeneralInfo& record);
void renumber(u32 oldId, u32 newId);  // for all who know him by his number, but for the roster itself
void sortRoster();

// Frees all generals and marks the roster as not loaded.
void dropRoster();
// The same, and asks the server for it again.
void reloadRoster();

// If the general is one of the player's children, writes the child's name and skill into the general table.
void applyChildOverride(u32 id);

Protocol::Formation_Info* findFormation(u32 id);  // null for an unknown id
Protocol::Formation_Info* defaultFormation();
// Points GlobelValue::formations at the records of `allFormationInfo` again.
void indexFormations();

}  // namespace roster
