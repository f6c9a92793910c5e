#include "campaign/map/stage_map.h"

#include "campaign/map/banners.h"
#include "campaign/map/campaign_scene.h"
#include "campaign/map/stage_icon.h"
#include "config/entity_manager.h"
#include "config/lookups/campaign_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/activity_centre.h"
#include "protocol/activity_schedule.h"
#include "protocol/campaign.h"
#include "protocol/elite_instance.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/campaign.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/flows/links.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/sounds.h"
#include "ui/resources/get_file.h"

using namespace Protocol;

namespace campaign {
namespace {

using Map = CampaignSceneKind;

constexpr u32 kStagesAnswer = Packet_S2C_InstanceInfo::kId, kStagePassedAnswer = Packet_S2C_AddPassNpcId::kId,
              kActivityStagesAnswer = Packet_S2C_ActivityInsPass::kId;
constexpr u32 kEliteStagesAnswer = Packet_S2C_EliteInstanceProcess::kId,
              kEliteAttackAnswer = Packet_S2C_EliteInstanceAttack::kId;
constexpr int kNothingChecked = 1004;
constexpr int kStageMenuTag = 11, kStagesZ = 2, kArrowsZ = 10;
constexpr int kGroupArmy = 4;
constexpr int kFirstWithTroop = 148, kLastWithTroop = 999;
constexpr size_t kLinkCampaign = 1, kLinkStage = 4;
constexpr Size kLargeMap{1290, 770}, kSmallMap{960, 640};
constexpr const char* kHall = "CCArmyGroupFightDialog"_door;

bool isSkillBookCampaign(int id) { return id == 189 || id == 147; }

GameCampaginMapInfo loadMap(int id, int kind) {
  CCGameEntityManager& store = *CCGameEntityManager::gameEntityManager;
  auto copyOf = [](const CCGameEntityManager::Maps& maps, int mapId) {
    return maps.contains(mapId) ? maps.at(mapId) : GameCampaginMapInfo();
  };
  if (kind == Map::kSuper) {
    store.initEliteCfg(id, true);
    return copyOf(store.eliteMaps, CampaignLookups::getEliteMapId(id));
  }
  kind == Map::kHard ? store.initHardCampaignCfg(id, true) : store.initCampaignCfg(id, true);
  return copyOf(kind == Map::kHard ? store.hardCampaignMaps : store.campaignMaps, CampaignLookups::getCampainMapId(id));
}

// "Map/fb12.jpg" is "FB12".
std::string backgroundName(std::string text) {
  if (const auto stem = TextTools::mySplitStr(text, "."); stem.size() >= 2) {
    if (const auto path = TextTools::mySplitStr(stem[0], "/"); path.size() == 2) text = path[1];
  }
  TextTools::replaceStr(text, "fb", "FB");
  return text;
}

// The sheet that only this kind of map needs; empty for none.
std::string sheetOfKind(int kind) {
  return kind == Map::kSea ? "Image/Campaign/haizhanFB" : kind == Map::kSuper ? "Image/TowerPicture" : "";
}

Packet_C2S_ActivityInstanceInfo activityRequest(int id) {
  return Packet_C2S_ActivityInstanceInfo::of(
      (isSkillBookCampaign(id) ? GlobelValue::skillBookCamActivity : GlobelValue::camActivity).type);
}

void setStatus(XmlRecord stage, PassStatus status) { stage.set("passStatus", std::to_string(status)); }

}  // namespace

CCGameCampainLayer::CCGameCampainLayer(int campaignId, int kind)
    : campaignId(campaignId), kind(kind), mapInfo(loadMap(campaignId, kind)) {
  const std::string name = backgroundName(mapInfo.background), small = "Image/MapBg2/" + name;
  const bool large = !isElite() && StoreLookups::getCampaginCfg(campaignId).text("bindObjectId") == "0";
  const bool packaged = !isElite() && (campaignId == 1 || campaignId == 2);
  picture_ = {.full = "Image/MapBg/" + name + ".plist",
              .small = packaged ? "" : small + ".plist",
              .frame = name + ".png",
              .size = large ? kLargeMap : kSmallMap,
              .mayAsk = true};

  // Made before the files are there, so that the HUD is asked for touches first however long they take.
  map = make<MapLayer>(MapSpec{.map = picture_.size, .top = 1.2f, .start = MapSpec::Max, .mayShowEdges = true});
  addChild(map);
  GlobelValue::g_GuideScale = map->maxScale();
  stageMenu_ = map->add(make<MyMenu>(), {}, kStagesZ, kStageMenuTag);
  arrows_ = map->add(make<Node>(), {}, kArrowsZ);

  if (packaged) {
    resourceCheck(true, kNothingChecked);
    return;
  }
  Files files;
  if (!GetFile::checkPlistExist(picture_.full)) files.list.push_back(small + "*");
  if (!sheetOfKind(kind).empty()) files.list.push_back(sheetOfKind(kind) + "*");
  withFiles(this, files, &CCGameCampainLayer::resourceCheck);
}

bool CCGameCampainLayer::isElite() const { return kind == Map::kSuper; }

void CCGameCampainLayer::onEnter() {
  GuidedMap::onEnter();
  playSceneMusic("Sound/fuben.mp3");
}

void CCGameCampainLayer::resourceCheck(bool ok, int) {
  if (!ok) return;
  map->addChild(make<MapBackground>(picture_));
  if (!among(kind, {Map::kNormal, Map::kActivity, Map::kSea, Map::kHard, Map::kSuper})) return;
  if (!sheetOfKind(kind).empty()) sheets_.load(sheetOfKind(kind) + ".plist");
  sheets_.load("Image/Campaign/QT190.plist");
  addIcons();
  askForStages();
  watchAnswers(this, {kActivityStagesAnswer, kEliteAttackAnswer, kStagePassedAnswer}, &CCGameCampainLayer::myListener,
               1);
}

void CCGameCampainLayer::addIcons() {
  for (XmlRecord stage : mapInfo.objects) {
    auto* icon = make<StageIcon>(stage, mapInfo.troop(stage.integer("troops")), campaignId, kind);
    if (!icon->hasLook()) continue;
    icon->setCallback({this, &CCGameCampainLayer::menuArmyCallback});
    stageMenu_->addChild(icon);
    icons_.push_back(icon);
  }
}

u32 CCGameCampainLayer::stagesAnswer() const {
  return isElite() ? kEliteStagesAnswer : kind == Map::kActivity ? kActivityStagesAnswer : kStagesAnswer;
}

void CCGameCampainLayer::askForStages() {
  auto send = [this](const Packet& request) {
    ask(this, request, {stagesAnswer()}, &CCGameCampainLayer::loadArmy, {.every = 0.05f});
  };
  if (isElite()) return send(Packet_C2S_EliteInstanceEnter::of(campaignId));
  if (kind == Map::kActivity) return send(activityRequest(campaignId));
  send(Packet_C2S_EnterInstance::of(kind == Map::kSea, campaignId));
}

void CCGameCampainLayer::loadArmy(float) {
  if (!take(this, {stagesAnswer()})) return;
  updateCampagin();
  stagesLoaded = true;
  showProgress();
  menuArmyCallback(stageToOpen == kNoStage ? nullptr : stageMenu_->childByTag(stageToOpen));
}

void CCGameCampainLayer::showProgress() {
  const XmlRecord record =
      isElite() ? CampaignLookups::getEliteCfg(campaignId) : StoreLookups::getCampaginCfg(campaignId);
  const int stages = mapInfo.getNpcCounts(isElite());
  showEntryBanner(parent(), record.text("name"), stages > 0 ? 100.0 * passedStages().size() / stages : 0);
}

void CCGameCampainLayer::myListener(float) {
  if (take(this, {kActivityStagesAnswer}) && stagesLoaded) updateCampagin();
  if (take(this, {kEliteAttackAnswer}) && stagesLoaded) updateCampagin();
  if (!take(this, {kStagePassedAnswer})) return;
  if (kind == Map::kActivity) activityRequest(campaignId).send();
  if (stagesLoaded) updateCampagin();

  const auto& passed = GlobelValue::passNpcId;
  const bool last = !mapInfo.objectsByIdent.empty() && int(passed.npcId) == mapInfo.objectsByIdent.rbegin()->first;
  if (int(passed.instanceId) == campaignId && last) {
    showCompletionBanner(parent(), StoreLookups::getCampaginCfg(campaignId).child("Reward"));
  }
}

std::vector<u32> CCGameCampainLayer::passedStages() const {
  if (kind == Map::kActivity) return GlobelValue::activity_cam_info.ids;
  if (!isElite()) return GlobelValue::instanceinfo.passedIds;
  std::vector<u32> first;
  for (XmlRecord stage : mapInfo.objects) {
    if (first.size() < GlobelValue::s_eliteInstacenProcess.processTotal) first.push_back(stage.ident());
  }
  return first;
}

void CCGameCampainLayer::getShowArmyItems() {
  for (XmlRecord stage : mapInfo.objects) setStatus(stage, kLocked);
  for (u32 ident : passedStages()) {
    if (const XmlRecord stage = mapInfo.object(ident)) setStatus(stage, kBeaten);
  }
  for (auto [ofPremise, own] : {std::pair(kBeaten, kTarget), std::pair(kTarget, kAfterTarget)}) {
    for (XmlRecord stage : mapInfo.objects) {
      const int premise = stage.integer("premiseObjectId");
      const bool follows = premise == 0 || passStatusOf(mapInfo.object(premise)) == ofPremise;
      if (follows && passStatusOf(stage) == kLocked) setStatus(stage, own);
    }
  }
}

void CCGameCampainLayer::updateCampagin() {
  arrows_->removeAllChildren();
  getShowArmyItems();
  const StageIcon* lastGroupArmy = nullptr;
  for (StageIcon* icon : icons_) {
    icon->showStatus();
    if (icon->stage.integer("type") == kGroupArmy) lastGroupArmy = icon;
    if (passStatusOf(icon->stage) != kTarget || icon->isEntrance()) continue;
    playForever(arrows_, {"slt_ts_%02d.png", 8, 0.5f}, icon->position() + Vec{-3, 70})->setScale(1.05f);
    if (focusAllowed) focusOn(icon);
  }
  if (arrows_->children().empty() && !icons_.empty()) focusOn(lastGroupArmy ? lastGroupArmy : icons_.back());
  if (GlobelValue::m_chatAutoJoinTeam) followInvitation();
}

void CCGameCampainLayer::focusOn(const Node* icon) {
  if (std::exchange(focusPending, false)) map->focusOn(icon->position());
}

// Another player wrote the link, so a broken one is dropped.
void CCGameCampainLayer::followInvitation() {
  const Link link{.f = GlobelValue::m_chatAutoJoinTeamStr};
  const XmlRecord stage = mapInfo.object(link.integer(kLinkStage));
  if (!link.isNumber(kLinkCampaign) || !link.isNumber(kLinkStage) || !stage) {
    GlobelValue::m_chatAutoJoinTeam = false;
  } else if (!catalogue::isOpen(kHall)) {
    GlobelValue::army = stage.get();
    openWindow(kHall, {.p = jsonOf({{"instanceId", link.integer(kLinkCampaign)}})});
  }
}

void CCGameCampainLayer::menuArmyCallback(Object* sender) {
  const auto* icon = dynamic_cast<StageIcon*>(sender);
  if (!icon || !stagesLoaded) return;
  GlobelValue::army = icon->stage.get();
  if (icon->isEntrance()) return goToCampaign(icon->stage.integer("camId"), Map::kNormal);
  if (isElite() && passStatusOf(icon->stage) != kTarget) return;

  int instance = campaignId, battle = kNormalBattle;
  Boxed<XmlRecord> troop(icon->troop);
  switch (kind) {
    case Map::kActivity:
      instance = GlobelValue::activity_cam_info.value;
      if (isSkillBookCampaign(campaignId)) battle = kHardBattle;
      break;
    case Map::kSea: battle = kSeaBattle; break;
    case Map::kHard: battle = kHardBattle; break;
    case Map::kSuper: battle = kEliteBattle; break;
    default:
      if (campaignId < kFirstWithTroop || campaignId > kLastWithTroop) troop.value = {};
  }
  openWindow("CCArmyDialog"_door, {.p = jsonOf({{"instanceId", instance}, {"battleKind", battle}}), .with = &troop});
}

}  // namespace campaign
