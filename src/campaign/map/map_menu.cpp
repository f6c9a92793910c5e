#include "campaign/map/map_menu.h"

#include "campaign/map/campaign_scene.h"
#include "campaign/map/stage_map.h"
#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/character.h"
#include "state/globel_value.h"
#include "state/player.h"

namespace campaign {
namespace {

using Map = CampaignSceneKind;

constexpr int kEnemyInfoTag = 20, kSoldiersTab = 74, kSkillsTab = 75;
constexpr Colour kCaption{255, 218, 0};

MenuItem* addArrow(Menu* menu, const char* sign, Vec at, TapCallback tap) {
  MenuItem* item = button(menu, {.looks = "c73", .at = at}, std::move(tap));
  picture(item, sign, item->contentSize().centre(), kCentre, 1);
  item->setAnchor(kTopLeft);
  item->setVisible(false);
  return item;
}

bool isOpen(int campaignId) {
  const auto& open = GlobelValue::charInfo.openInstanceIds;
  return std::find(open.begin(), open.end(), campaignId) != open.end();
}

}  // namespace

CCGameCampaginMenuLayer::CCGameCampaginMenuLayer(CCGameCampainLayer* map)
    : map_(map), enemyInfoKind(CampaignLookups::getCampainIsHaveSoldierOrSkillInfo(player::lastStage())) {
  using Self = CCGameCampaginMenuLayer;
  fitToScreen(this);
  Menu* menu = addMenuTo(this);
  preItem = addArrow(menu, "d360.png", {10, 260}, {this, &Self::menuPreCallback});
  nextItem = addArrow(menu, "d361.png", {10, 195}, {this, &Self::menuNextCallback});
  const char* caption = map->kind == Map::kHard ? "dialog.campass.text9" : "dialog.campass.text10";
  otherForm_ =
      button(menu, {"c235", caption, {128, 225}, kNoTag, 18, kCaption}, {this, &Self::gotoHardCampaginCallback});
  otherForm_->setScale(0.9f);
  otherForm_->setVisible(otherForm() != 0);
  if (enemyInfoKind != 0) {
    MenuItem* item = button(menu, {"c394", "dialog.campass.text12", {153, 315}, kEnemyInfoTag, 14, kCaption},
                            {this, &Self::gotoEnemyInfoCallBack});
    if (Label* caption = captionOf(item)) caption->setY(0);
  }
  schedule(&Self::checkCampagin, 1);
}

int CCGameCampaginMenuLayer::otherForm() const {
  if (map_->kind == Map::kHard) return StoreLookups::getCampaginCfg(map_->campaignId).integer("parentId");
  if (map_->kind != Map::kNormal || !GlobelValue::isPassInstance(map_->campaignId)) return 0;
  const XmlRecords& campaigns = CCGameEntityManager::gameEntityManager->campaigns.records();
  return campaigns.find("parentId", map_->campaignId, "type", Map::kHard).ident();
}

void CCGameCampaginMenuLayer::checkCampagin(float) {
  if (!map_->stagesLoaded) return;
  const int base = map_->kind == Map::kSea ? player::lastSeaStage() : map_->campaignId;
  const XmlRecord previous = CampaignLookups::getPreCampagins(base);
  preItem->setVisible(bool(previous));
  preItem->setTag(previous.ident());

  nextCampaigns.clear();
  for (XmlRecord next : map_->kind == Map::kHard ? CampaignLookups::getNextHardCampagins(base)
                                                 : CampaignLookups::getNextCampagins(base)) {
    if (next.integer("bindObjectId") != 0 || !isOpen(next.ident())) continue;
    nextCampaigns.push_back(next.ident());
    nextItem->setTag(next.ident());
  }
  // The campaign may have been passed just now.
  if (!nextCampaigns.empty() && !nextItem->visible()) otherForm_->setVisible(otherForm() != 0);
  nextItem->setVisible(!nextCampaigns.empty());
}

void CCGameCampaginMenuLayer::leaveBy(MenuItem* item) {
  if (!StoreLookups::getCampaginCfg(item->tag())) return;
  item->setEnabled(false);
  goToCampaign(item->tag(), map_->kind);
}

void CCGameCampaginMenuLayer::menuPreCallback(Object*) { leaveBy(preItem); }

void CCGameCampaginMenuLayer::menuNextCallback(Object*) {
  if (nextCampaigns.size() < 2) return leaveBy(nextItem);
  Open choice{.p = jsonOf({{"type", map_->kind}})};
  for (int id : nextCampaigns) choice.p["campaignIds"].append(id);
  openWindow("CCNextCampaginDialog", choice);
}

void CCGameCampaginMenuLayer::gotoHardCampaginCallback(Object*) {
  if (StoreLookups::getCampaginCfg(otherForm())) {
    goToCampaign(otherForm(), map_->kind == Map::kHard ? Map::kNormal : Map::kHard);
  }
}

void CCGameCampaginMenuLayer::gotoEnemyInfoCallBack(Object*) {
  std::vector<int> tabs;
  if (enemyInfoKind & CampaignLookups::kShowsSoldiers) tabs.push_back(kSoldiersTab);
  if (enemyInfoKind & CampaignLookups::kShowsSkills) tabs.push_back(kSkillsTab);
  if (!tabs.empty()) openTab(tabs.front(), {.row = tabs});
}

}  // namespace campaign
