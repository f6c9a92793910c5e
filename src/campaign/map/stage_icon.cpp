#include "campaign/map/stage_icon.h"

#include "state/containers.h"
#include "state/window_statics.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_manager.h"

namespace campaign {
namespace {

using Map = CampaignSceneKind;

constexpr int kMarkerTag = 886, kSkillAuraTag = 998, kSpeedAuraTag = 999;
constexpr int kEntrance = 0, kGroupArmy = 4;
constexpr int kActivityWithCamps = 65;
constexpr char kUnbeatenMarker[] = "FBicon_06.png";

// The numbers in the pictures' names, by the type of a stage. 0: the look stays as it is.
struct StageLooks {
  int type, camp, ship, beatenShip, waitingShip;
};
constexpr std::array<StageLooks, 5> kLooks{
    {{1, 3, 15, 10, 9}, {2, 2, 13, 14, 9}, {3, 1, 11, 12, 9}, {4, 4, 17, 18, 16}, {6, 4, 17, 0, 0}}};

StageLooks looksOf(XmlRecord stage) {
  const StageLooks* looks = findBy(kLooks, &StageLooks::type, stage.integer("type"));
  return looks ? *looks : StageLooks{};
}

// Activities and elite maps show some stages as figures. Null for the others.
const char* foeOf(XmlRecord stage, int mapKind) {
  const bool elite = mapKind == Map::kSuper;
  const int soldier = elite ? 9001 : 7031, icon = stage.integer(elite ? "dieIconId" : "iconId");
  return icon == soldier ? "Image/MapBg/slt_bb" : icon == soldier + 1 ? "Image/MapBg/slt_boss" : nullptr;
}

int campOf(XmlRecord stage, int mapKind) {
  if (mapKind == Map::kNormal || mapKind == Map::kHard) return looksOf(stage).camp;
  const int icon = mapKind == Map::kActivity ? stage.integer("iconId") : 0;
  return icon == 7035 ? 1 : icon == 7034 ? 2 : 3;
}

Sprite* lookOf(const std::string& name) {
  return name.find('/') != name.npos ? resources().spriteWithFile(name) : spriteOf(name);
}

}  // namespace

StageIcon::StageIcon(XmlRecord stage, XmlRecord troop, int campaignId, int mapKind)
    : stage(stage), troop(troop), campaignId_(campaignId), mapKind_(mapKind) {
  showFirstLook();
  setTag(stage.ident());
  setPosition(place());
  setScale(0.95f);
  setVisible(mapKind == Map::kSuper);
}

bool StageIcon::isEntrance() const { return stage.integer("type") == kEntrance && mapKind_ != Map::kSuper; }

bool StageIcon::hasCamps() const {
  return mapKind_ == Map::kNormal || mapKind_ == Map::kHard || campaignId_ == kActivityWithCamps;
}

Vec StageIcon::place() const {
  constexpr float kTop = 770;
  const float x = stage.real("x") * 1.49f, y = stage.real("y") * 1.4833333f;
  if (mapKind_ != Map::kSuper) return {x - 100, kTop - y};
  if (campaignId_ == 1) return {2 * x, 2 * y};
  return among(campaignId_, {4, 5, 6}) ? Vec{x + 10, kTop - y - 200} : Vec{x, y};
}

void StageIcon::setLooks(const std::string& normal, const std::string& pressed) {
  setNormalImage(lookOf(normal));
  setSelectedImage(lookOf(pressed));
}

void StageIcon::showFirstLook() {
  const bool figures = mapKind_ == Map::kActivity || mapKind_ == Map::kSuper;
  if (figures && foeOf(stage, mapKind_)) return showFoe("_2");
  if (!figures && isEntrance()) {
    const std::string folder = "Image/MapBg/CamEnter/";
    return setLooks(folder + stage.text("icon"), folder + stage.text("iconclick"));
  }
  if (mapKind_ == Map::kSea) return showShip(looksOf(stage).ship);
  if (const int camp = campOf(stage, mapKind_))
    setLooks(strf("FBicon_%02d.png", camp), strf("FBicon_%02d_2.png", camp));
}

void StageIcon::showShip(int hull) {
  if (hull != 0) setLooks(strf("FBbd%02d_1.png", hull), strf("FBbd%02d_2.png", hull));
}

void StageIcon::showFoe(const char* suffix) {
  const char* foe = foeOf(stage, mapKind_);
  if (!foe) return;
  const std::string file = strf("%s%s.png", foe, suffix);
  setLooks(file, file);
}

void StageIcon::showStatus() {
  const int status = passStatusOf(stage);
  setEnabled(mapKind_ != Map::kSuper || status == kTarget);
  setVisible(mapKind_ == Map::kSuper || (status != kLocked && !(status == kAfterTarget && isEntrance())));
  if (status == kLocked) return;

  if (status == kAfterTarget) {
    if (mapKind_ == Map::kNormal || mapKind_ == Map::kHard) setMarker(kUnbeatenMarker);
    if (mapKind_ == Map::kSea) showShip(looksOf(stage).waitingShip);
  } else if (hasCamps()) {
    status == kBeaten ? showBeatenCamp() : setMarker(kUnbeatenMarker);
  } else if (mapKind_ == Map::kSea) {
    showShip(status == kBeaten ? looksOf(stage).beatenShip : looksOf(stage).ship);
  } else {
    showFoe(status == kBeaten && mapKind_ == Map::kSuper ? "_sw" : "");
  }
}

void StageIcon::showBeatenCamp() {
  if (isEntrance()) return;
  const XmlRecord single = stage.integer("type") == kGroupArmy ? XmlRecord() : troop;
  setAura(kSpeedAuraTag, "QT190_2_", single.integer("fastAttack") >= 1);
  setAura(kSkillAuraTag, "QT190_1_", single.integer("masterSkill") >= 1);
  setMarker(single.integer("inTavern") != 0 ? "FBicon_08.png" : "FBicon_07.png");
}

void StageIcon::setMarker(const char* frame) {
  if (stage.integer("type") == kEntrance) return;
  removeChildByTag(kMarkerTag);
  picture(this, frame, contentSize().centre() - Vec{10, 0}, kBottomLeft, 1)->setTag(kMarkerTag);
}

void StageIcon::setAura(int tag, const char* prefix, bool shown) {
  if (!shown || childByTag(tag)) return;
  Sprite* aura = playForever(this, {std::string(prefix) + "%04d.png", 11, 2}, contentSize().centre() + Vec{0, 20});
  aura->setFrameNamed(std::string(prefix) + "0000.png");
  aura->setScale(1.5f);
  aura->setTag(tag);
}

}  // namespace campaign
