#include "campaign/map/campaign_scene.h"

#include "campaign/map/map_menu.h"
#include "campaign/map/stage_map.h"
#include "config/lookups/campaign_lookups.h"
#include "protocol/character.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/map_scene.h"

namespace campaign {
namespace {

const Door kDoor = sceneDoor(
    kCampaignScene,
    [](const Open& open) -> Node* {
      return make<CCGameCampainSence>(jsonInt(open.p, "campaignId"), jsonInt(open.p, "type"),
                                      jsonInt(open.p, "value", kNoStage));
    },
    R"({"campaignId": 2, "type": 1})");

}  // namespace

CCGameCampainSence::CCGameCampainSence(int campaignId, int kind, int stageToOpen) : campaignId(campaignId) {
  campaignKind = kind;
  sheets_.load("Image/Campaign/slt.plist");
  auto* map = add(make<CCGameCampainLayer>(campaignId, kind), {}, 0, GuidedMap::kTag);
  map->stageToOpen = stageToOpen;
  // The HUD asks for the stages of that campaign. Its button leads back to the last one on land.
  const u32 onLand = GlobelValue::charInfo.currentInstanceId;
  if (among(kind, {kNormal, kSea, kHard})) GlobelValue::charInfo.currentInstanceId = campaignId;
  addMapSceneParts(this);
  if (among(kind, {kNormal, kSea, kHard})) addChild(make<CCGameCampaginMenuLayer>(map), 1);
  if (kind == kSea) GlobelValue::charInfo.currentInstanceId = onLand;
  if (kind != kSuper) isInActivity = kind == kActivity;
}

// During a fade the next map is already there, and the mark is its own.
CCGameCampainSence::~CCGameCampainSence() { isInActivity = pThis != this && pThis->campaignKind == kActivity; }

void goToCampaign(int campaignId, int kind) {
  go(kCampaignScene, {.open = {.p = jsonOf({{"campaignId", campaignId}, {"type", kind}})}});
}

SpriteItem* campaignButton(Menu* menu, int campaignId, Vec at, TapCallback tap) {
  SpriteItem* item = button(menu, {.looks = "c55", .at = at, .tag = campaignId}, std::move(tap));
  const Vec middle = item->contentSize().centre();
  picture(item, "f96.png", middle + Vec{0, 15}, kCentre, 1);
  const auto title = TextTools::mySplit(CampaignLookups::getCampaginTitle(campaignId), '-');
  if (!title.empty()) label(item, title[0], middle - Vec{0, 10}, 15, {255, 255, 111});
  if (title.size() > 1) label(item, title[1], middle - Vec{0, 28}, 13);
  return item;
}

}  // namespace campaign
