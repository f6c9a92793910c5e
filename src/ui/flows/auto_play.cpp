#include "ui/flows/auto_play.h"

#include "config/texts.h"
#include "config/xml_data.h"
#include "platform/clock.h"
#include "platform/log.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/answers.h"
#include "state/client_records.h"
#include "state/draft.h"
#include "state/player.h"
#include "ui/kit/notices.h"

namespace autoplay {
namespace {

constexpr u32 kDrafted = Protocol::Packet_S2C_DraftRes::kId;
constexpr i64 kSoldiersToStorm = 20000, kPatience = 30;

}  // namespace

std::optional<Cell> cellOf(std::string_view text) {
  const std::vector<std::string> parts = TextTools::mySplit(text, ',');
  if (parts.size() < 2) return {};
  return Cell{config::toInt(parts[0]), config::toInt(parts[1])};
}

std::vector<Cell> cellsOf(const std::vector<std::string>& texts) {
  std::vector<Cell> cells;
  for (const std::string& text : texts) {
    if (const auto cell = cellOf(text)) cells.push_back(*cell);
  }
  return cells;
}

void Ground::setWalkable(const std::vector<Cell>& cells, bool walkable) {
  for (const auto [x, y] : cells) {
    if (x >= 0 && x < width_ && y >= 0 && y < height_) walkable_[x + y * width_] = walkable;
  }
}

std::optional<Cell> Ground::firstStep(Cell from, Cell to) {
  if (from == to) return {};
  search_.loadMap(width_, height_, walkable_);
  logDebug("loadMap!");
  logDebug("self x,y=%d,%d", from.x, from.y);
  if (!search_.findPath(from.x, from.y, to.x, to.y)) {
    logDebug("--Not findPath!");
    logDebug("search path failed!");
    return {};
  }
  logDebug("findPath!");
  const std::list<int> path = search_.getPath();
  for (int index : path) logDebug("--x,y=%02d,%02d", getPointFromIndex(index).x, getPointFromIndex(index).y);
  const Cell step = getPointFromIndex(*std::next(path.begin()));
  logDebug("--move to x,y=%d,%d", step.x, step.y);
  return step;
}

bool armyIsWeak() { return player::soldiers() < kSoldiersToStorm; }

bool restsAfterMove(const CSBattleCDTimes& waits) {
  const i32 left = waits.getMoveLeftTime();
  if (left < 1) return false;
  logDebug("left time: %d", left);
  toast("cities.battle.text15", kToastYellow);
  return true;
}

bool lacksFood() {
  if (player::food() != 0) return false;
  toast("Dialog.draft.text1", kToastYellow);
  return true;
}

void Drafting::send(u32 soldiers, u32 battleId) {
  Answers::shared().expect(owner_, kDrafted);
  Protocol::Packet_C2S_Draft::of(draft::kForFood, soldiers, battleId).send();
  pending_ = true;
  sentAt_ = clocks::now();
}

bool Drafting::stillWaits() {
  if (pending_ && Answers::shared().has(owner_, kDrafted)) {
    Answers::shared().use(owner_, kDrafted);
    logDebug("reset GlobelValue::s2c_msg[S_2_C_DRAFT_RES]");
    pending_ = false;
  }
  return pending_ = pending_ && clocks::now() - sentAt_ < kPatience;
}

}  // namespace autoplay
