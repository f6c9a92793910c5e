#include "management/background/chore_steps.h"
#include "management/simple_mode/card_sources.h"
#include "management/simple_mode/views.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/smelting.h"
#include "protocol/workshop.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/count_field.h"

using namespace Protocol;

namespace management {
namespace {

using G = GlobelValue;
using Self = GameSimpleRiChangView;

enum Tag {
  kLevyChoice = 200,
  kHuntKind,
  kJarKind,
  kDevelopmentKind,
  kStrength,
  kSellSetting,
  kFloorMinus,
  kRunsMinus = 208
};
constexpr int kFirstCrit = 101, kFirstCard = 300, kFirstPirate = 400, kFirstSalary = 501, kFirstLayer = 600;
constexpr int kHardStageLevel = 130, kEliteLevel = 170, kSalaryLevel = 10;
constexpr Colour kSubCaption{204, 255, 153};

struct ChoreRow {
  int chore;
  const char* title;
  float stripY, switchY;
  bool counted = false;
};
constexpr ChoreRow kRows[] = {
    {kLevy, "gamesimple.text9", 20, -30, true},
    {kHarvest, "gamesimple.nt1", -120, -160, true},
    {kSalary, "gamesimple.fenglu1", -200, -240},
    {kHunt, "gamesimple.dl1", -320, -360, true},
    {kJars, "gamesimple.zg1", -460, -500, true},
    {kDevelopment, "gamesimple.tz1", -585, -625, true},
    {kPatrol, "gamesimple.xuncha1", -720, -760},
    {kWorkshop, "gamesimple.zf1", -810, -850, true},
    {kDraws, "gamesimple.wp1", -930, -970},
    {kTower, "gamesimple.tower1", -1060, -1110},
    {kSmelting, "gamesimple.yanlian1", -1210, -1260, true},
};

// The button shows the text of `stem` followed by the slot's value + `shift`.
struct OptionRow {
  int tag;
  const char* caption;
  Vec at;
  int chore, slot;
  const char* stem;
  int shift;
};
constexpr OptionRow kOptions[] = {
    {kLevyChoice, "gamesimple.text10", {90, -80}, kLevy, 0, "gamesimple.choice", 1},
    {kHuntKind, "gamesimple.dl2", {90, -410}, kHunt, 0, "gamesimple.dl", 2},
    {kJarKind, "gamesimple.zg1", {90, -545}, kJars, 0, "gamesimple.zg", 2},
    {kDevelopmentKind, "gamesimple.tz2", {90, -670}, kDevelopment, 0, "gamesimple.tz", 3},
    {kStrength, "gamesimple.tz6", {490, -670}, kDevelopment, 1, "gamesimple.tz", 7},
};

}  // namespace

void Self::OnInit(float& extent, bool&) {
  for (const ChoreRow& row : kRows) {
    titles_[row.chore] = addStrip(row.title, row.stripY);
    addChoreSwitch(row.chore, row.switchY, row.chore);
  }
  addOptionButtons();
  addOptionSwitches();
  floor_ = addTowerField("gamesimple.tower2", 220, kFloorMinus, towerFloors(INT32_MAX));
  runs_ = addTowerField("gamesimple.tower3", 540, kRunsMinus, towerRuns(5));
  float y = player::cityLevel() >= kHardStageLevel ? addPirates(addHardStages()) : -1310;
  if (player::cityLevel() >= kEliteLevel) y = addElites(y);
  extent = 100 - y;
  RefreshLeftTimes();
}

void Self::addOptionButtons() {
  static constexpr Piece kCostLine[] = {picture("UI/a/a170.png", {400, -625}), picture("c401.png", {540, -625})};
  addPieces(m_pContentNode, kCostLine);
  costKind_ = label(m_pContentNode, "gamesimple.tz9", {400, -625}, 20, kSubCaption);
  cost_ = label(m_pContentNode, {}, {540, -625}, 16, kPaleYellow);
  for (const OptionRow& row : kOptions) {
    picture(m_pContentNode, "UI/a/a170.png", row.at);
    label(m_pContentNode, row.caption, row.at, 20, kSubCaption);
    captions_[row.tag] = optionButton(buttons(), {}, row.at + Vec{140, 0}, row.tag, 16, clicks(row.tag));
  }
  button(buttons(), {"c48", "gamesimple.wp4", {245, -970}, kSellSetting, 12}, clicks(kSellSetting));
  showOptions();
}

void Self::showOptions() {
  for (const OptionRow& row : kOptions) {
    const i64 stored = option(row.chore, row.slot);
    captions_[row.tag]->setText(numberedText(row.stem, (row.chore == kLevy ? stored != 0 : stored) + row.shift));
  }
  showDevelopmentCost(costKind_, cost_);
}

void Self::addSlotSwitch(Vec at, const Text& text, int tag, int chore, int slot) {
  addSwitch(at, text, tag, option(chore, slot), [=](OptionSwitch& box) { setOption(chore, slot, box.flip()); });
}

void Self::addOptionSwitches() {
  for (int i : {0, 1}) {
    addSwitch({45.f + 300 * i, -280}, numberedText("gamesimple.fenglu", i + 2), kFirstSalary + i, option(kSalary, i),
              [this](OptionSwitch& box) { SwitchCallBackFenglu(box); });
    addSwitch({45.f + 400 * i, -890}, numberedText("gamesimple.zf", i + 3), kFirstCrit + i,
              G::workShopInfo.critSelect == i + 1, [this, i](OptionSwitch& box) {
                switchOf(kFirstCrit + 1 - i).set(false);
                Packet_C2S_WorkshopSelectCrit::of(box.flip() ? i + 1 : 0).send();
              });
    addSlotSwitch({45.f + 400 * i, -1010}, numberedText("gamesimple.wp", i + 2), 103 + i, kDraws, i);
  }
  addSlotSwitch({445, -850}, "gamesimple.zf2", 100, kWorkshop, 0);
  addSlotSwitch({345, -1260}, "gamesimple.yanlian2", 105, kSmelting, 0);
  addSwitch({45, -1310}, "gamesimple.yanlian3", 106, G::s_loadSmeltInfo.goldSelected, [](OptionSwitch& box) {
    box.flip();
    Packet_C2S_SmeltSelectGold().send();
  });
  addSwitch({345, -1310}, "gamesimple.yanlian4", 107, G::s_loadSmeltInfo.critSelected, [](OptionSwitch& box) {
    box.flip();
    Packet_C2S_SmeltSelectCrit().send();
  });
}

CountField* Self::addTowerField(const char* caption, float x, int minusTag, Count rule) {
  constexpr float kY = -1160;
  label(m_pContentNode, caption, {x - 190, kY}, 20, kWhite, kLeft);
  const Rect box = picture(m_pContentNode, "c401.png", {x, kY})->boundingBox();
  CountField* field = countField(m_pContentNode, std::move(rule));
  field->addInput({x, kY}, box, 20, kCentre);
  field->addMinus(buttons(), {.looks = "c63", .at = {x - 85, kY}, .tag = minusTag})->setScale(0.7f);
  field->addPlus(buttons(), {.looks = "c63", .at = {x + 85, kY}, .tag = minusTag + 1})->setScale(0.7f);
  return field;
}

float Self::addHardStages() {
  float y = -1410;
  addStrip("gamesimple.kunnanfuben1", -1360);
  addChoreSwitch(kHardStages, y, kHardStages);
  bool left = false;
  for (XmlRecord card : CCGameSimpleData::cards()) {
    left = !left;
    if (left) y -= 50;
    if (card.ident() != CCGameSimpleData::kCardWithoutStages)
      addSlotSwitch({left ? 45.f : 345.f, y}, card.text("name"), kFirstCard + card.ident(), kHardStages, card.ident());
  }
  return y;
}

float Self::addPirates(float y) {
  addStrip("gamesimple.kjhd1", y - 50);
  y -= 100;
  addChoreSwitch(kPirates, y, kPirates);
  for (int choice : {1, 2, 3}) {
    addSwitch({choice % 2 ? 395.f : 45.f, y - 50 * (choice / 2)}, numberedText("gamesimple.kjhd", choice + 1),
              kFirstPirate + choice, option(kPirates, 0) == choice, [this, choice](OptionSwitch& box) {
                const int chosen = box.on() ? 0 : choice;
                setOption(kPirates, 0, chosen);
                for (int each : {1, 2, 3}) switchOf(kFirstPirate + each).set(each == chosen);
              });
  }
  return y;
}

float Self::addElites(float y) {
  addStrip("gamesimple.elite1", y - 100);
  y -= 150;
  addChoreSwitch(kElite, y, kElite);
  const XmlRecords layers = CCDataTools::getSuperCampaigns();
  for (int k = 0; k < layers.count(); ++k) {
    if (k % 3 == 0) y -= 50;
    addSlotSwitch({45.f + 180 * (k % 3), y}, layers[k].text("name"), kFirstLayer + k + 1, kElite, k + 1);
  }
  return y;
}

void Self::RefreshLeftTimes() {
  for (const ChoreRow& row : kRows)
    titles_[row.chore]->setText(gameText(row.title) + (row.counted ? "(" + steps::today(row.chore).text + ")" : ""));
}

void Self::setTowerFloor(i64 floor) { floor_->set(floor); }
int Self::getTowerFloor() { return int(floor_->value()); }
int Self::getTowerNum() { return int(runs_->value()); }

void Self::OnClick(int tag) {
  using Chooser = ChooseItemLayer;
  switch (tag) {
    case kLevyChoice: setOption(kLevy, 0, !option(kLevy, 0)); break;
    case kJarKind: setOption(kJars, 0, !option(kJars, 0)); break;
    case kStrength: flipDevelopmentStrength(); break;
    case kSellSetting: return void(openWindow("CCNewSellSetting", {.z = kAssistantZ}));
    case kHuntKind:
      return make<Chooser>(Chooser::numbered("gamesimple.dl", 1, 3, 2), Chooser::Chosen(this, &Self::ChooseHuntItem),
                           option(kHunt, 0))
          ->show();
    case kDevelopmentKind:
      return make<Chooser>(Chooser::numbered("gamesimple.tz", 0, 2, 3), Chooser::Chosen(this, &Self::ChooseCCKFItem),
                           option(kDevelopment, 0))
          ->show();
  }
  showOptions();
}

void Self::SwitchCallBackFenglu(OptionSwitch& box) {
  const int slot = box.tag() - kFirstSalary;
  const bool entitled = slot ? steps::officeHasSalary() : player::cityLevel() >= kSalaryLevel;
  if (!box.on() && !entitled) return toast(numberedText("gamesimple.fenglu", slot + 4), kToastGreen);
  setOption(kSalary, slot, box.flip());
}

void Self::ChooseHuntItem(ChooseItemLayer* chooser, int kind) {
  const int vip = player::vip(), level = player::cityLevel();
  if (kind == 2 && vip < 1) return toast("gamesimple.dl7", kToastGreen);
  if (kind == 3 && (vip < 3 || level < 140)) return toast("gamesimple.dl8", kToastGreen);
  if (kind == 1 && vip < 2 && level < 120) toast("gamesimple.dl6", kToastGreen);
  setOption(kHunt, 0, kind);
  showOptions();
  chooser->removeFromParent();
}

void Self::ChooseCCKFItem(ChooseItemLayer* chooser, int type) {
  setOption(kDevelopment, 0, type);
  showOptions();
  chooser->removeFromParent();
}

}  // namespace management
