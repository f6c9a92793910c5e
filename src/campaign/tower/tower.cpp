#include "campaign/tower/tower.h"

#include "protocol/requests/towers.h"
#include "protocol/trials_tower.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/flows/countries.h"
#include "ui/kit/asking_for.h"
#include "ui/kit/kit.h"

namespace campaign {
namespace {

constexpr int kTowerTab = 18, kWindowTag = 19, kWindowZ = 50, kTroopNameZ = 13;
constexpr size_t kMostTroopNames = 5;
constexpr float kRankRowHeight = 30;

}  // namespace

i64 rushPrice(i64 floors) { return player::vip() != 0 ? 0 : floors; }

int floorAfter(u32 highestPassed) { return std::min<u32>(highestPassed, kTopFloor - 1) + 1; }

std::string floorName(int floor) { return gameText("tower.str1") + std::to_string(floor) + gameText("tower.str2"); }

std::optional<bool> entryKind() {
  if (player::towerPoints() >= kFloorPrice) return false;
  if (player::orders() >= kFloorPrice) return true;
  toast("tower.enter.notice2");
  return std::nullopt;
}

void addTroopNames(Node* parent, XmlRecord troop, Vec first, float pitch) {
  const std::vector<std::string> pairs = TextTools::mySplit(troop.chars("armys"), ',');
  for (size_t i = 0; i < std::min(pairs.size() / 2, kMostTroopNames); ++i) {
    const int position = config::toInt(pairs[2 * i]);
    if (position < 1 || position > 9) continue;
    const Vec at = first + Vec{pitch * ((position - 1) % 3), -pitch * ((position - 1) / 3)};
    label(parent, pairs[2 * i + 1], at, 18, kCream, kCentre, kTroopNameZ);
  }
}

void TowerRanking::addHeaders(Node* parent) const {
  int column = 0;
  for (const char* key : {"tower.level", "tower.name", "tower.country"})
    label(parent, key, {x[column++], headerY}, 18, kCream);
}

void TowerRanking::addRow(Node* parent, int row, u32 floor, const std::string& name, int country, Colour ink) const {
  int column = 0;
  for (const std::string& text : {std::to_string(floor), name, countryName(country)})
    label(parent, text, {x[column++], headerY - kRankRowHeight * (row + 1)}, 18, ink);
}

Colour getRankColor(int rank) {
  constexpr Colour kBest[] = {{204, 153, 0}, {255, 204, 0}, {255, 255, 102}};
  return rank >= 0 && rank < std::ssize(kBest) ? kBest[rank] : kCream;
}

TowerEntrance::TowerEntrance(const char* door) : door_(door) {
  GlobelValue::isFromTowerScene = GlobelValue::isTowerNextLayer = false;
  enterSound_.preload();
}

void TowerEntrance::onOk(bool) {
  const std::optional<bool> withOrders = entryKind();
  if (!withOrders) return;
  // The scene waits: he has paid for the floor, though he may close the window before the answer.
  askFor(runningScene(), Protocol::Packet_C2S_EnterTrialsTower::of(*withOrders, GlobelValue::curTowerLayerId),
         &TowerEntrance::enter);
}

void TowerEntrance::enter(const Protocol::Packet_S2C_EnterTrialsTower& answer) {
  if (answer.result != 0) return;
  audio::playEffect(soundFile(kEnterSound));
  push("CTowerScene", 0, {.p = jsonOf({{"floor", answer.floor}})});
  GlobelValue::isFromTowerScene = true;
}

void TowerEntrance::menuGlCallBack() {
  openWindow("CCTowerGLDialog", {.z = z(), .p = jsonOf({{"floor", GlobelValue::curTowerLayerId}, {"country", 1}})});
}

void TowerEntrance::onEnter() {
  CCDialogBase1::onEnter();
  if (std::exchange(GlobelValue::isFromTowerScene, false)) schedule(&TowerEntrance::closeAndOpen);
}

void TowerEntrance::closeAndOpen(float) {
  removeFromParent();
  auto* fresh = dynamic_cast<CCDialogBase1*>(makeWindow(door_, {.tag = kWindowTag}));
  if (!fresh) return;
  fresh->setDialogTopTag(m_vecTagIds, std::to_string(kTowerTab));
  showOnScene(fresh, kWindowZ);
}

}  // namespace campaign
