#pragma once

#include "state/client_records.h"
#include "state/globel_value.h"

namespace items {

using StockEntry = GlobelValue::LoadResWareHouseItem;
using Stock = std::map<i32, std::vector<StockEntry>>;  // by category; none is empty

// The reward types under which things, and no plain amounts, are counted.
struct StockKind {
  static constexpr int kMaterial = 24, kAttStone = 50, kSkillCard = 53, kDeityStone = 59, kSpecialGeneral = 64,
                       kToken = 80;
  static constexpr int kGeneralMaterial = 34, kSoldierMaterial = 42;  // values of a material's "type"
};

// Sorts the server's account, and the stones and ship materials that other answers have told, into categories.
Stock sortStock(std::string_view json);

}  // namespace items
