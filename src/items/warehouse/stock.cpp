#include "items/warehouse/stock.h"

#include "platform/json_values.h"
#include "platform/log.h"
#include "protocol/warehouse.h"
#include "state/containers.h"
#include "ui/data_tools.h"

namespace items {
namespace {

enum Category {
  kSpecialGenerals = 0,
  kSoldierMaterials = 1,
  kGeneralMaterials = 5,
  kAttStones = 9,
  kSkillCards = 11,
  kDeityStones = 13,
  kTokens = 15,
  kShipMaterials = 16,
};

// The reward types that are plain amounts, by category.
const std::pair<int, std::vector<int>> kResources[] = {
    {1, {74}},
    {2, {11, 12, 13, 18, 19, 20, 21}},
    {3, {15, 16}},
    {4, {26, 27, 28, 36, 39, 40, 41, 55, 56, 57, 60, 62, 63, 67, 68, 69}},
    {5, {43, 44, 45, 46}},
    {6, {33}},
    {7, {37}},
    {10, {51}},
    {12, {58}},
    {14, {65}},
};
constexpr int kListedShipMaterials[] = {63, 73, 74, 75, 76, 77, 83};

void put(Stock& stock, int category, StockEntry entry) {
  if (!entry.name.empty() && (entry.count > 0 || category == kDeityStones)) stock[category].push_back(std::move(entry));
}

StockEntry named(int type, i64 idOrAmount, int ident, i64 count) {
  const auto texts = CCDataTools::getRewardIconPathAndNameAndCount3(type, idOrAmount);
  return {.ident = ident, .name = texts[1], .count = count, .iconPath = texts[0]};
}

StockEntry material(int id, int ident, int materialType, i64 count) {
  if (!CCDataTools::getMaterialInfo(id)) return {};
  return {ident, CCDataTools::getMaterialName(id), count, CCDataTools::getShipImagePath(id), true, materialType};
}

void putMaterial(Stock& stock, int id, i64 count) {
  const int type = CCDataTools::getMaterialInfo(id).integer("type");
  if (type == StockKind::kSoldierMaterial) put(stock, kSoldierMaterials, material(id, id, type, count));
  if (type == StockKind::kGeneralMaterial && (id == 20 || id == 32 || id >= 50))
    put(stock, kGeneralMaterials, material(id, id, type, count));
}

// An element is [id, amount], but of special generals the id alone.
void putThing(Stock& stock, int type, const Json::Value& element) {
  const bool single = type == StockKind::kSpecialGeneral;
  const int id = intIn(single ? element : listIn(element)[0]);
  const i64 count = single ? 1 : numberIn(listIn(element)[1]);
  if (type == StockKind::kMaterial) return putMaterial(stock, id, count);

  StockEntry entry = named(type, id, id, count);
  entry.isAttStone = type == StockKind::kAttStone;
  entry.kind = entry.isAttStone ? 0 : type;
  if (entry.isAttStone) put(stock, kAttStones, entry);
  if (single) put(stock, kSpecialGenerals, entry);
  if (type == StockKind::kSkillCard) put(stock, kSkillCards, entry);
  if (type == StockKind::kToken) put(stock, kTokens, entry);
}

void putResource(Stock& stock, int type, i64 amount) {
  for (const auto& [category, types] : kResources) {
    if (holds(types, type)) put(stock, category, named(type, amount, type, amount));
  }
}

}  // namespace

Stock sortStock(std::string_view json) {
  Stock stock;
  const Json::Value account = parseJson(json);
  logDebug("CCResStorageDialog::initResourceWarehouseStruct() json=%s", std::string(json).c_str());
  for (const std::string& name : account.isObject() ? account.getMemberNames() : Json::Value::Members()) {
    const Json::Value& held = account[name];
    if (held.isNumeric()) putResource(stock, config::toInt(name), numberIn(held));
    for (const Json::Value& element : listIn(held)) putThing(stock, config::toInt(name), element);
  }
  for (const auto& [id, count] : GlobelValue::s_MaterialsDeityStonesInfo.stones)
    put(stock, kDeityStones, material(id, StockKind::kDeityStone, id, count));
  for (const auto& [id, count] : GlobelValue::shipMaterialMap) {
    if (!holds(kListedShipMaterials, id)) continue;
    StockEntry entry = material(id, CCDataTools::getMaterialInfo(id).integer("type"), id, count);
    entry.kind = entry.ident;
    put(stock, kShipMaterials, entry);
  }
  return stock;
}

}  // namespace items
