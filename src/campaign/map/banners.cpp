#include "campaign/map/banners.h"

#include "config/cost_types.h"
#include "config/lookups/reward_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "state/player.h"
#include "ui/kit/kit.h"

namespace campaign {
namespace {

using namespace cost_type;

constexpr Colour kGreen{51, 204, 0};

// The plate and its words come and go together.
void showBanner(Node* scene, Vec plateScale, const std::vector<Run>& words, float size, const Action& life) {
  auto* banner = scene->add(make<Node>(), winSize().centre(), 1);
  banner->setScaleXY(screenScale().x, screenScale().y);
  picture(banner, "UI/a/a326.png", {})->setScaleXY(plateScale.x, plateScale.y);
  labelRow(banner, words, {}, size);
  for (Node* part : banner->children()) {
    part->setOpacity(0);
    part->runAction(life);
  }
  banner->runAction(act::sequence({act::delay(life.duration), act::remove()}));
}

std::optional<Run> nameOf(XmlRecord reward) {
  const int type = reward.integer("costType"), value = reward.integer("value");
  auto counted = [](const std::string& name, i64 count) { return "[" + name + "*" + std::to_string(count) + "]"; };
  if (const XmlRecord item = type == kItem ? StoreLookups::getItemInfo(value) : XmlRecord()) {
    return Run{"[" + item.text("name") + "]", qualityColour(item.integer("qualityType"))};
  }
  if (const XmlRecord kind = TypeLookups::getRewardInfo(type); kind && (type == kPurple || type == kOrange)) {
    const i64 amount = i64(value) * (kind.text("multiplyLv") != "0" ? player::cityLevel() : 1);
    return Run{counted(kind.text("name"), amount), colourOf(kind.text("color"))};
  }
  if (type != kSkillCard) return {};
  const std::string card = RewardLookups::getRewardIconPathAndNameAndCount(type, value)[1];
  return card.empty() ? std::nullopt : std::optional(Run{counted(card, reward.integer("num")), {255, 102, 0}});
}

}  // namespace

void showEntryBanner(Node* scene, const std::string& name, double percentPassed) {
  showBanner(scene, {0.6f, 0.6f}, {{strf("%s  %1.0f%%", name.c_str(), percentPassed), {255, 153, 0}}}, 20,
             act::sequence({act::fadeIn(1), act::fadeOut(1)}));
}

void showCompletionBanner(Node* scene, XmlRecord reward) {
  const std::optional<Run> name = nameOf(reward);
  if (!name) return;
  showBanner(scene, {0.8f, 0.6f}, {{"lk.campass.text1", kGreen}, *name, {"lk.campass.text2", kGreen}},
             reward.integer("costType") == kSkillCard ? 18 : 20, act::sequence({act::fadeIn(2), act::delay(2)}));
}

}  // namespace campaign
