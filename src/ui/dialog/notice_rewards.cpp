/*
 * Turns a reward into one coloured toast line. A record or loose values first become a `Gain`,
 * from which `partsOf` makes the labels; a patrol reward gets its label straight from looked-up
 * texts. All three `showReward` forms end in `addRewardLine`, which sets the lead-in text before
 * the labels, lays them out as a row and hands them to `addLine`.
 */
#include "config/cost_types.h"
#include "config/lookups/beauty_lookups.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/ship_lookups.h"
#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "protocol/activity_centre.h"
#include "state/player.h"
#include "ui/dialog/notice_layer.h"
#include "ui/kit/pieces.h"

namespace {

using namespace cost_type;

constexpr Colour kGainGreen{89, 255, 89};

bool isItem(int costType) { return costType == kItem || costType == kCountedItem; }

Node* partOf(const Text& text, Colour colour) { return labelOf(text, 20, colour); }

// The colour comes from the item's record, not from the name, so `itemId` must be the item's own
// id even when the caller brings a name from elsewhere.
Node* itemPart(const std::string& name, int itemId) {
  return partOf("[" + name + "]", qualityColour(StoreLookups::getItemInfo(itemId).integer("qualityType")));
}

// For the kinds that come in pieces, and whose "value" is an id.
std::optional<std::string> nameOfPieces(int costType, int id) {
  // An empty result tells `partsOf` that the kind is none of these and its value is to be shown as
  // an amount. The etch lookup also takes the cost type, because three kinds share it.
  switch (costType) {
    case 24:
    case 25:
    case 34: return ShipLookups::getMaterialName(id);
    case 29:
    case 30:
    case 31: return EquipmentLookups::getEtchName(costType, id);
    case 42: return StoreLookups::getMaterialInfo(id).text("name");
    case 50: return EquipmentLookups::getAttStoneInfoById(id).text("name");
    case 53: return SkillLookups::getSkillCardInfoById(id).text("name");
    default: return std::nullopt;
  }
}

// What a reward record says.
struct Gain {
  int costType, value;
  // `multiplyLv` stays a text because empty and "0" differ: empty leaves the choice to the caller,
  // "0" forbids scaling.
  std::string num, multiplyLv;
};

i64 amountOf(const Gain& gain, bool levelScaled) {
  const bool growsWithLevel = gain.costType == kSilver || gain.costType == kMerit || gain.costType == kPrestige;
  // With silver and `levelScaled` true, an empty `multiplyLv` scales and "0" doesn't. A "1" scales
  // any kind, even with `levelScaled` false.
  const bool scaled = gain.multiplyLv.empty() ? levelScaled && growsWithLevel : config::toInt(gain.multiplyLv) != 0;
  const i64 amount = gain.costType == kCountedByNum ? config::toInt(gain.num) : gain.value;
  // A value of 200 at city level 30 gives 6000 when scaled.
  return scaled ? amount * player::cityLevel() : amount;
}

std::vector<Node*> partsOf(const Gain& gain, bool levelScaled) {
  const int costType = gain.costType, id = gain.value;
  // Kinds whose value is an id have to be sorted out first, or the id would be printed as an
  // amount at the end.
  if (isItem(costType)) return {itemPart(StoreLookups::getItemInfo(id).text("name"), id)};
  if (costType == kFamousFamily) return {partOf("[" + BeautyLookups::getFamousProperty(id).text("name") + "]", kGreen)};
  if (const auto name = nameOfPieces(costType, id)) return {partOf(*name + "*" + gain.num, kGreen)};

  const XmlRecord kind = TypeLookups::getRewardInfo(costType);
  return {partOf(std::to_string(amountOf(gain, levelScaled)), kGainGreen),
          partOf(kind.text("name"), kind.text("color").empty() ? kGainGreen : colourOf(kind.text("color")))};
}

}  // namespace

void CCNoticeLayer::addRewardLine(std::vector<Node*> parts, float x, float y) {
  parts.insert(parts.begin(), partOf("dialog.active.text15", kGainGreen));
  layOutRow(parts, lineAt(x, y), Round::Running);
  addLine(parts);
}

void CCNoticeLayer::showReward(XmlRecord reward, float x, float y, bool levelScaled) {
  // An empty record adds no line at all, not even the lead-in text.
  if (!reward) return;
  const Gain gain{reward.integer("costType"), reward.integer("value"), reward.text("num"), reward.text("multiplyLv")};
  addRewardLine(partsOf(gain, levelScaled), x, y);
}

void CCNoticeLayer::showReward(int costType, int value, float x, float y, bool levelScaled, int num) {
  // `multiplyLv` is left empty here, so `levelScaled` alone decides for the kinds that grow with
  // the level.
  addRewardLine(partsOf({costType, value, std::to_string(num)}, levelScaled), x, y);
}

void CCNoticeLayer::showReward(const Protocol::PatrolReward& reward) {
  auto texts = RewardLookups::getRewardIconPathAndNameAndCount1(reward.rewardType, reward.rewardId, reward.rewardCount);
  // Missing texts become empty ones, so that the indexes 1 and 2 below exist whatever the lookup
  // returned.
  texts.resize(3);  // picture, name, count
  Node* part =
      isItem(reward.rewardType) ? itemPart(texts[1], reward.rewardId) : partOf(texts[1] + "*" + texts[2], kGreen);
  addRewardLine({part}, kScreenCentre.x, kScreenCentre.y);
}
