#include "shops/materials/stocks.h"

#include "protocol/item.h"
#include "shops/parts.h"
#include "state/bag.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/rules.h"
#include "ui/widgets/stretched.h"

namespace shops {
namespace {

constexpr int kStoneReward = 24, kForStones = 3;

Stock material(int id) {
  const int amount = CCDataTools::getEpiphanyMaterialNumById(id);
  if (amount < 0) return {};
  const auto texts = CCDataTools::getRewardIconPathAndNameAndCount(id, amount);
  return {true, amount, texts[0], texts[1], texts[2]};
}

Stock thing(int rewardType, int id, int amount) {
  if (amount < 0) return {};
  const auto texts = CCDataTools::getRewardIconPathAndNameAndCount(rewardType, id);
  return {true, amount, texts[0], texts[1], std::to_string(amount)};
}

// Some lie in stacks.
int piecesOf(int itemId) {
  i64 pieces = 0;
  for (int key : GlobelValue::getStorageDBIdById(itemId)) pieces += bag::findItem(key)->count;
  return int(std::min<i64>(pieces, INT32_MAX));
}

Stock stone(int id) { return thing(kStoneReward, id, CCDataTools::getDeityStonesNumById(id)); }

}  // namespace

Stock Stock::given(XmlRecord record, bool materials) {
  const int id = record.integer("displace");
  return materials ? material(id) : stone(id);
}

Stock Stock::received(XmlRecord record, bool materials) {
  const int id = record.integer("replace");
  if (materials) return material(id);
  if (record.integer("exchangeType") == kForStones) return stone(id);
  return thing(kItemReward, id, piecesOf(id));
}

void Stock::addTo(Node* parent, Vec at, const std::string& count) const {
  if (picture.empty()) return;
  parent->add(fitWidth(iconOf(picture), 70), at);
  if (!name.empty()) {
    Sprite* plate = ::picture(parent, "d1024.png", at - Vec{0, 55});
    label(plate, name, plate->contentSize().centre(), 16, kStraw);
  }
  label(parent, "*" + count, at - Vec{0, 25}, 20);
}

}  // namespace shops
