#include "generals/soldiers/reinforcement_panel.h"

#include "generals/soldiers/reinforced_kinds.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kLastPlainLevel = 3, kOverMarkZ = 11;

}  // namespace

GeneralReinforcedList::GeneralReinforcedList(Vec at)
    : ListView({.pos = at,
                .view = {175, 380},
                .grid = {.dy = 40, .x0 = 83, .y0 = 40},
                .mark = "c75_2.png",
                .markScale = 1,
                .pickFirst = false,
                .cell = [this](int row) { return makeRow(row); },
                .picked = [this](int row) { menuButtonCallback(row); }}) {}

Node* GeneralReinforcedList::makeRow(int row) const {
  Node* item = button(nullptr, {.looks = "c75", .tag = rows_[row].first}, {});
  label(item, rows_[row].second, item->contentSize().centre(), 18, kPaleYellow, kCentre, kOverMarkZ);
  return item;
}

void GeneralReinforcedList::updateReinforcedList(const std::map<int, std::string>& candidates, int select) {
  rows_.assign(candidates.begin(), candidates.end());
  reload(rows_.size());
  if (rows_.empty() && info_) return info_->updateGeneralSoldiers(GeneralReinforcedInfo::kNoSoldier);
  const auto wanted = candidates.find(select);
  pick(wanted == candidates.end() ? 0 : std::distance(candidates.begin(), wanted));
}

void GeneralReinforcedList::menuButtonCallback(int row) {
  if (!info_) return;
  info_->selected = rows_[row].first;
  info_->updateGeneralSoldiers(info_->selected);
}

GeneralReinforcedPanel::GeneralReinforcedPanel(OnCancel* owner, int generalId)
    : owner_(owner), nextKinds_(CCDataTools::getReinforcedSoldierIds()) {
  const Sprite* back = picture(this, "UI/a/a527.png", {}, kBottomLeft);
  label(this, "general.Reinforced.label1", {back->width() / 2, 414}, 14, kPaleYellow);
  list_ = make<GeneralReinforcedList>(Vec{0, 32});
  addChild(list_);
  list_->setReinforcedInfo(add(make<GeneralReinforcedInfo>(this, nextKinds_, this), {175, 0}));
  UpdateReinforcedPanel(generalId);
}

// The window may be closed over it, and the next one must not find its buttons locked.
GeneralReinforcedPanel::~GeneralReinforcedPanel() { GlobelValue::g_reinforcedMenu = true; }

void GeneralReinforcedPanel::onCancel() {
  if (owner_) owner_->onCancel();
  removeFromParent();
}

bool GeneralReinforcedPanel::findReinforcedInfo(int generalId) {
  return GlobelValue::generalReinforcedSoliderInfo.contains(generalId);
}

void GeneralReinforcedPanel::UpdateReinforcedPanel(int generalId) {
  generalId_ = generalId;
  getReinforcedPanelMsg(generalId);
  if (findReinforcedInfo(generalId)) {
    unschedule(&GeneralReinforcedPanel::waitStrengRes);
    return showCandidates();
  }
  list_->updateReinforcedList({}, 0);  // the former general's soldiers are not this one's to reinforce
  GlobelValue::reinforcedSoliderInfo.clear();
  GlobelValue::reinforcedSolider.oldSoldierId = 0;
  ask(this, Packet_C2S_ReinforcedSoldierInfo::of(generalId), &GeneralReinforcedPanel::waitStrengRes);
}

void GeneralReinforcedPanel::getReinforcedPanelMsg(int generalId) {
  std::vector<int> types;
  if (const SGeneralInfo* general = roster::findGeneral(generalId)) {
    for (u32 id : {general->soldierId1, general->soldierId2}) {
      const XmlRecord soldier = CCDataTools::getSoldierInfo(id);
      if (soldier.integer("level") > kLastPlainLevel) types.push_back(soldier.integer("type"));
    }
  }
  setReinforced(types);
}

void GeneralReinforcedPanel::setReinforced(const std::vector<int>& types) {
  candidates_.clear();
  for (auto [base, reinforced] : nextKinds_) {
    for (int id : {base, reinforced}) {
      const XmlRecord soldier = CCDataTools::getSoldierInfo(id);
      if (soldier && holds(types, soldier.integer("type"))) candidates_[id] = soldier.text("name");
    }
  }
}

void GeneralReinforcedPanel::waitStrengRes(float) {
  const auto& answer = GlobelValue::allReinforcedSoliderInfo;
  if (int(answer.generalId) != generalId_ || !take<Packet_S2C_ReinforcedSoldierInfo>(this, {.keep = true})) return;
  GlobelValue::generalReinforcedSoliderInfo.emplace(generalId_, reinforcedKinds(answer.soldiers));
  showCandidates();
}

int GeneralReinforcedPanel::nextKindOf(int soldierId) const {
  const auto next = nextKinds_.find(soldierId);
  return next == nextKinds_.end() ? 0 : next->second;
}

// Of each line of kinds, the first one that he has not reinforced.
void GeneralReinforcedPanel::showCandidates() {
  GlobelValue::reinforcedSoliderInfo = GlobelValue::generalReinforcedSoliderInfo[generalId_];
  for (int done : GlobelValue::reinforcedSoliderInfo) candidates_.erase(done);
  for (const auto& candidate : std::map(candidates_)) candidates_.erase(nextKindOf(candidate.first));
  list_->updateReinforcedList(candidates_, nextKindOf(GlobelValue::reinforcedSolider.oldSoldierId));
}

void GeneralReinforcedPanel::Strength(int soldierId) {
  ask(this, Packet_C2S_ReinforcedSoldier::of(generalId_, soldierId), &GeneralReinforcedPanel::waitReinforcedRes);
}

void GeneralReinforcedPanel::waitReinforcedRes(float) {
  if (!take<Packet_S2C_ReinforcedSoldier>(this)) return;
  const auto& answer = GlobelValue::reinforcedSolider;
  // Also for a general who is no longer shown, or he would be offered the same again.
  if (findReinforcedInfo(answer.generalId))
    GlobelValue::generalReinforcedSoliderInfo[answer.generalId].push_back(answer.oldSoldierId);
  if (int(answer.generalId) != generalId_) return;
  toast("general.Reinforced.sucess", kToastYellow);
  UpdateReinforcedPanel(generalId_);
}

}  // namespace generals
