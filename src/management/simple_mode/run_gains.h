#pragma once

#include "platform/types.h"
#include "state/item_tools.h"

// What the lines of the run log say that a step has brought.
namespace management::gains {

using Texts = std::vector<std::string>;

Texts silver(i64 amount);
Texts ofSale(ItemTools::Price price);
Texts ofLevy();
Texts ofLevyEvent();
Texts ofHarvest();
Texts ofSalary();
Texts ofOfficeSalary();
Texts ofHunt();
Texts ofJar();
Texts ofDevelopment();
Texts ofPatrol();
Texts ofWorkshop();
Texts ofDraw();
Texts ofTower();
Texts ofBattles();   // the skill cards, each told once
Texts ofSmelting();  // before the furnace takes the answer over

}  // namespace management::gains
