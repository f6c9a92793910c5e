#include "mail/reward_rows.h"

#include "config/lookups/beauty_lookups.h"
#include "config/lookups/equipment_lookups.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "state/containers.h"
#include "state/general_data.h"
#include "ui/items/rewards.h"

namespace mail {
namespace {

constexpr Colour kCaptionColour{208, 208, 166};

// The kinds of reward that have a table of their own.
struct Catalogue {
  int type;
  XmlRecord (*find)(int id);
  const char* folder = "Image/";
};
constexpr Catalogue kCatalogues[] = {
    {kItemReward, StoreLookups::getItemInfo}, {24, StoreLookups::getMaterialInfo},
    {25, StoreLookups::getMaterialInfo},      {32, BeautyLookups::getFamousProperty},
    {53, SkillLookups::getSkillCardInfoById}, {61, EquipmentLookups::getExclusiveWeaponInfo, "Image/ExWeapon/"},
    {91, GeneralData::getGeneralSkinInfo},
};

Attachment counted(int type, const Json::Value& count) {
  const XmlRecord kind = TypeLookups::getRewardInfo(type);
  return {kind.text("icon1"), kind.text("name"), std::to_string(numberIn(count)), colourOf(kind.text("color"), kWhite)};
}

// [id, count]; an etch may name its own type before them.
Attachment listed(int type, const Json::Value& element) {
  std::vector<int> numbers;
  for (const Json::Value& number : listIn(element)) numbers.push_back(intIn(number));
  if (numbers.size() < 2) return {};
  const bool etch = among(type, {29, 30, 31}), typed = etch && numbers.size() > 2;
  const int id = numbers[typed], amount = numbers[typed + 1];
  const std::string count = std::to_string(amount);
  if (etch) {
    if (typed) type = numbers[0];
    const std::string icon = type == 0 ? "" : EquipmentLookups::getEtchIcon(type, id);
    return icon.empty() ? Attachment()
                        : Attachment{"Image/Item/" + icon, EquipmentLookups::getEtchName(type, id), count};
  }
  for (const Catalogue& catalogue : kCatalogues) {
    if (catalogue.type != type) continue;
    const XmlRecord record = catalogue.find(id);
    if (record.text("icon").empty()) return {};
    Attachment thing{catalogue.folder + record.text("icon"), record.text("name"), count};
    if (type == kItemReward) thing.colour = qualityColour(record.integer("qualityType"));
    return thing;
  }
  const auto texts = RewardLookups::getRewardIconPathAndNameAndCount1(type, id, amount);
  return {texts[0], texts[1], texts[2]};
}

}  // namespace

std::vector<Attachment> attachmentsOf(const std::string& reward) {
  const Json::Value byType = parseJson(reward);
  std::vector<Attachment> found;
  if (!byType.isObject()) return found;
  for (const std::string& key : byType.getMemberNames()) {
    const Json::Value& value = byType[key];
    if (!value.isArray()) found.push_back(counted(config::toInt(key), value));
    for (const Json::Value& element : listIn(value)) found.push_back(listed(config::toInt(key), element));
  }
  std::erase_if(found, [](const Attachment& each) { return each.name.empty(); });
  return found;
}

void createItems(Node* parent, const std::vector<Attachment>& attachments, float top) {
  static constexpr Piece kCaptions[] = {
      label("dialog.mail.text11", {106, -18}, 18, kCaptionColour, kLeft),
      label("dialog.mail.text12", {106, -48}, 18, kCaptionColour, kLeft),
  };
  for (const Attachment& each : attachments) {
    Node* row = parent->add(make<Node>(), {0, int(top)});
    addPieces(row, kCaptions);
    row->add(rewardCell({.picture = each.picture}, {64, 64}), {56, -32});
    label(row, each.name, {166, -18}, 18, each.colour, kLeft);
    label(row, "x" + each.count, {166, -48}, 18, kPaleYellow, kLeft);
    top -= Attachment::kRowHeight;
  }
}

RewardList::RewardList(Vec at, const std::string& reward) : CCScrollViewFix({285, 160}) {
  const std::vector<Attachment> attachments = attachmentsOf(reward);
  const float top = Attachment::kRowHeight * attachments.size();
  setPosition(at);
  setDirection(kVertical);
  setContentSize({viewSize().width, top});
  createItems(container(), attachments, top);
  scrollToStart();
}

}  // namespace mail
