#include "management/old_settings/settings_list.h"

#include "management/assistant/option_chooser.h"
#include "management/background/chore_steps.h"
#include "protocol/area.h"
#include "protocol/levy.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/sea.h"
#include "protocol/requests/world.h"
#include "protocol/sea_trade.h"
#include "protocol/smelting.h"
#include "protocol/workshop.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/sea_cargo.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace management {

struct CCAssistantScroll::Row {
  int chore;
  const char *title, *picture, *ground;
  float height;
  int switchTag;
  bool marksChanged;
  int leastLevel = 0;
};

namespace {

using G = GlobelValue;
using Self = CCAssistantScroll;

constexpr Size kListSize{440, 320};
constexpr int kGuildMember = 2, kSilverCost = 1, kFoodCost = 10, kWeaponDrawLevel = 230;
enum OlderEntry { kProductEntry = 0, kCritEntry = 1, kPortEntry = 3 };

constexpr Self::Row kRows[] = {
    {kLevy, "assistant.levy1", "jz001_1.png", "d829.png", 110, 1, true},
    {kHarvest, "assistant.farm.harvest", "jz017_1.png", "d828.png", 100, 2, true},
    {kDraft, "assistant.free.draft", "jz004_1.png", "d828.png", 100, 3, true},
    {kPatrol, "assistant.resident.patrol", "jz006_1.png", "d828.png", 100, 8, true},
    {kWorkshop, "assistant.workshop.produce", "jz016_1.png", "d830.png", 150, 10, true},
    {kSalary, "assistant.get.salary", "jz001_1.png", "d828.png", 100, 24, true},
    {kSeaTrade, "assistant.sail.trade", "UI/a/jzxiaomishu.png", "d831.png", 260, 23, true, 130},
    {kDonation, "assistant.corps.give", "jz001_1.png", "d828.png", 100, Node::kNoTag, true},
    {kRepair, "assistant.auto.repairship", "UI/a/jz020_1.png", "d828.png", 100, Node::kNoTag, false, 130},
    {kSmelting, "assistant.auto.autoSmelt", "UI/a/jz015_1.png", "d830.png", 150, 1, false, 90},
    {kDevelopment, "world.dev.dialog", nullptr, "d830.png", 150, 1, false},
    {kOldCaravans, "assistant.auto.autoBusiness", "UI/a/jz012_1.png", "d828.png", 100, Node::kNoTag, false},
    {kDraws, "assistant.auto.autoDelegate", "UI/a/jz003_1.png", "d830.png", 150, 1, false},
};
constexpr const char* kPorts[] = {"dialog.seacity.text7", "dialog.seacity.text8", "dialog.seacity.text9",
                                  "dialog.seacity.text10", "dialog.seacity.text6"};

const char* countryPicture() {
  constexpr const char* kPictures[] = {"sjcc02_1.png", "sjcc01_1.png", "sjcc03_1.png"};
  const int country = player::country();
  return country >= 1 && country <= 3 ? kPictures[country - 1] : nullptr;
}

// An entry of the older options that runs round `count` values.
int cycled(OlderEntry entry, int count, int by = 0) {
  const int stored = config::toInt(olderOption(entry));
  const int value = ((stored >= 0 && stored < count ? stored : 0) + by) % count;
  if (by) olderOption(entry) = std::to_string(value);
  return value;
}

std::string switchText(int chore) { return gameText(isOn(chore) ? "assistant.close" : "assistant.open"); }
std::string levyChoiceText() { return gameText(option(kLevy, 0) ? "assistant.levy4" : "assistant.levy3"); }

const char* seaTradeWarning() {
  const auto& fleet = G::tradeLoadSelfInfo;
  if (fleet.voyagesLeft > 8) return nullptr;
  if (fleet.receivedAt + i64{fleet.secondsAtSea} > now(Clock::Device)) return "assistant.sail.ing";
  auto price = SeaTradeData::priceOf(SeaTradeData::editedCargo());
  if (player::silver() < price[kSilverCost]) return "seatrade.nomoneyleft";
  return player::food() < price[kFoodCost] ? "seatrade.nofoodleft" : nullptr;
}

// What the player is told when he presses the chore's switch, if anything.
const char* warningOf(int chore) {
  switch (chore) {
    case kLevy:
      if (steps::today(chore).left <= 0) return "build.panel.textfree11";
      return steps::levyFits() ? nullptr : "dialog.collection.error1";
    case kHarvest:
      if (steps::today(chore).left <= 0) return "build.panel.textfree15";
      return steps::harvestFits() ? nullptr : "build.panel.text9";
    case kDraft: return G::freeDraftTimes > 0 && !draft::freeBatchFits() ? "Draft.freesoldiry" : nullptr;
    case kSalary:
      return !isOn(chore) && option(chore, 0) && steps::salaryDue() && !steps::salaryFits() ? "dialog.official.error2"
                                                                                            : nullptr;
    case kSeaTrade: return seaTradeWarning();
    case kDonation:
      if (isOn(chore)) return nullptr;
      if (player::silver() <= 0) return "assistant.corps.give.text2";
      return steps::guildTechnologyFull() ? "assistant.corps.give.text3" : nullptr;
    default: return nullptr;
  }
}

}  // namespace

std::vector<std::string> developmentTexts(int kind) {
  if (kind == kDevelopmentStrength)
    return {gameText("world.dev.developtype1"), gameText("world.dev.developtype2"), "2000"};
  return {gameText("world.dev.business"), gameText("world.dev.produce"), gameText("world.dev.military"),
          gameText("world.dev.agriculture")};
}

Self::CCAssistantScroll() : CCScrollViewFix(kListSize) {
  beginEditing();
  sheets_.load("Image/WordCity.plist");
  G::harvest.result = 0;
  setDirection(kVertical);
  rows_ = container()->add(make<Node>(), {});
  menu_ = listMenu(rows_, 10);
  for (const Row& row : kRows) {
    const bool barred = row.chore == kDonation && player::guildState() != kGuildMember;
    if (!barred && player::cityLevel() >= row.leastLevel) addRow(row);
  }
  rows_->setY(height_);
  setContentSize({kListSize.width, height_});
  scrollToStart();
  schedule(&Self::scheduleCollection, 0.5f);
  watchAnswers<Packet_S2C_LoadSmeltInfo>(this, &Self::updateSmeltInfo);
  ask(this, Packet_C2S_WorldAreaInfo::of(player::ownArea()), &Self::waitCityDevelopInfo);
}

void Self::addRow(const Row& row) {
  picture(rows_, row.ground, inRow(0, 0), kTopLeft)->stretchTo({kListSize.width, row.height - 4});
  if (const char* art = row.picture ? row.picture : countryPicture())
    picture(rows_, art, inRow(45, 48))->stretchTo({70, 70});
  label(rows_, row.title, inRow(90, 20), 18, kPaleYellow, kLeft);
  if (const std::string left = steps::today(row.chore).text; !left.empty()) {
    label(rows_, "assistant.left", inRow(90, 46), 14, kWhite, kLeft);
    countLabels_[row.chore] = label(rows_, left, inRow(135, 46), 14, kGold, kLeft);
  }
  const TapCallback pressed(this, [this, &row] {
    if (row.marksChanged) saved = false;
    openCloseSwitch(row.chore);
  });
  auto* item = button(menu_, {.looks = "c47", .at = inRow(380, 30), .tag = row.switchTag}, pressed);
  switchLabels_[row.chore] =
      label(item, switchText(row.chore), {item->width() / 2, item->height() / 2}, 18, kPaleYellow);
  addOptions(row.chore);
  height_ += row.height;
}

void Self::openCloseSwitch(int id) {
  if (const char* warning = warningOf(id)) {
    toast(warning);
    if (id == kDonation) return;
  }
  switchOn(id, !isOn(id));
  switchLabels_[id]->setText(switchText(id));
  if (id == kRepair) Packet_C2S_ShipAutoRepair().send();
}

Label* Self::addChoice(const std::string& text, Vec at, int tag, std::function<void()> tapped) {
  auto* item = button(menu_, {.looks = "c204", .at = at, .tag = tag}, {this, [this, tapped] {
                                                                         saved = false;
                                                                         tapped();
                                                                       }});
  return label(item, text, {item->width() / 2, item->height() / 2}, 16, kPaleYellow);
}

OptionSwitch* Self::addBox(const char* key, Vec at, int tag, bool on, std::function<void(OptionSwitch&)> tapped) {
  const TapCallback pressed(this, [tapped](Object* box) { tapped(*static_cast<OptionSwitch*>(box)); });
  label(rows_, key, at + Vec{20, 0}, 14, kWhite, kLeft);
  return menu_->add(make<OptionSwitch>("c206_1.png", "c206_2.png", kNoTag, on, pressed), at, 0, tag);
}

void Self::addSlotBox(const char* key, Vec at, int tag, int chore, int slot, bool marksChanged) {
  addBox(key, at, tag, option(chore, slot), [=, this](OptionSwitch& box) {
    if (marksChanged) saved = false;
    setOption(chore, slot, box.flip());
  });
}

void Self::addOptions(int chore) {
  switch (chore) {
    case kLevy:
      label(rows_, "assistant.levy2", inRow(90, 80), 14, kWhite, kLeft);
      levyChoice_ = addChoice(levyChoiceText(), inRow(250, 80), 0, [this] {
        setOption(kLevy, 0, !option(kLevy, 0));
        levyChoice_->setText(levyChoiceText());
      });
      break;
    case kDraft: addSlotBox("assistant.fooddraft", inRow(104, 75), 4, chore, 0, true); break;
    case kWorkshop: addWorkshop(); break;
    case kSalary:
      addSlotBox("assistant.prestige", inRow(104, 75), 6, chore, 0, true);
      addSlotBox("assistant.politics", inRow(254, 75), 5, chore, 1, true);
      break;
    case kSeaTrade: addSeaTrade(); break;
    case kDonation: label(rows_, "assistant.corps.give.text1", inRow(90, 75), 14, kWhite, kLeft); break;
    case kSmelting:
      smeltBoxes_ = {addBox("assistant.auto.autoSmelt1", inRow(104, 80), 2, G::s_loadSmeltInfo.critSelected,
                            [](OptionSwitch&) { Packet_C2S_SmeltSelectCrit().send(); }),
                     addBox("assistant.auto.autoSmelt2", inRow(104, 118), 3, G::s_loadSmeltInfo.goldSelected,
                            [](OptionSwitch&) { Packet_C2S_SmeltSelectGold().send(); })};
      break;
    case kDevelopment: addDevelopment(); break;
    case kDraws:
      addSlotBox("assistant.auto.autoMoneyDelegate", inRow(104, 55), 2, chore, 0, false);
      addSlotBox("assistant.auto.autoGoldDelegate", inRow(104, 88), 3, chore, 1, false);
      addBox("assistant.auto.autoFinalDelegate", inRow(104, 121), 4, option(chore, 3), [](OptionSwitch& box) {
        if (player::cityLevel() < kWeaponDrawLevel) return toast("exWeapon.text9_1", kToastGreen);
        setOption(kDraws, 3, box.flip());
      });
      break;
  }
}

void Self::addWorkshop() {
  product_ = addChoice(numberedText("lk.goods", cycled(kProductEntry, 4)), inRow(155, 80), 9,
                       [this] { product_->setText(numberedText("lk.goods", cycled(kProductEntry, 4, 1))); });
  for (int i : {0, 1}) {
    crits_[i] = addBox(i ? "assistant.knocking2" : "assistant.knocking1", inRow(104 + 150 * i, 120), 11 + i,
                       G::workShopInfo.critSelect == i + 1, [this, i](OptionSwitch& box) {
                         const int crit = box.flip() ? i + 1 : 0;
                         crits_[1 - i]->set(false);
                         olderOption(kCritEntry) = std::to_string(crit);
                         Packet_C2S_WorkshopSelectCrit::of(crit).send();
                       });
  }
}

void Self::addSeaTrade() {
  label(rows_, "assistant.sail.port", inRow(90, 80), 14, kWhite, kLeft);
  port_ = addChoice(gameText(kPorts[cycled(kPortEntry, 5)]), inRow(200, 80), 13,
                    [this] { port_->setText(gameText(kPorts[cycled(kPortEntry, 5, 1)])); });
  addSlotBox("assistant.sail.wind", inRow(300, 80), 14, kSeaTrade, 0, true);
  for (int slot = 0; slot < SeaTradeData::kSlots; ++slot) {
    const float down = 120 + 37 * slot;
    goodsLabels_.push_back(addChoice({}, inRow(200, down), 15 + slot, [this, slot] { openGoodsPicker(this, slot); }));
    amountLabels_.push_back(addChoice({}, inRow(345, down), 19 + slot, [this, slot] { openAmountPicker(this, slot); }));
  }
  showCargo();
}

void Self::showCargo() {
  const Cargo cargo = SeaTradeData::editedCargo();
  for (size_t slot = 0; slot < goodsLabels_.size(); ++slot) {
    goodsLabels_[slot]->setText(CCDataTools::getSeaTradeGoodName(cargo[slot].first));
    amountLabels_[slot]->setText(std::to_string(cargo[slot].second * SeaTradeData::kUnitsPerCount));
  }
}

void Self::setGoods(int slot, int goods) {
  Cargo cargo = SeaTradeData::editedCargo();
  cargo[slot].first = goods;
  SeaTradeData::setEditedCargo(cargo);
  showCargo();
}

void Self::setAmount(int slot, int amount) {
  Cargo cargo = SeaTradeData::editedCargo();
  cargo[slot].second = amount / SeaTradeData::kUnitsPerCount;
  SeaTradeData::setEditedCargo(cargo);
  showCargo();
}

void Self::addDevelopment() {
  label(rows_, CCDataTools::getWorldItems().byIdent(player::ownArea()).text("name"), inRow(45, 100), 14);
  label(rows_, "world.dev.item", inRow(90, 80), 14, kWhite, kLeft);
  label(rows_, "world.dev.strength", inRow(90, 118), 14, kWhite, kLeft);
  developmentType_ = addChoice({}, inRow(220, 80), 2, [this] { openDevelopmentPicker(this, kDevelopmentType); });
  strength_ = addChoice({}, inRow(220, 118), 3, [this] { openDevelopmentPicker(this, kDevelopmentStrength); });
  cost_ = label(rows_, {}, inRow(295, 118), 14, kGold, kLeft);
}

void Self::waitCityDevelopInfo(float) {
  if (!take<Packet_S2C_WorldAreaInfo>(this)) return;
  updateCityDevelopInfoInfo(kDevelopmentType, option(kDevelopment, 0));
  updateCityDevelopInfoInfo(kDevelopmentStrength, option(kDevelopment, 1));
  updateCityDevelopMoneyLable();
}

void Self::updateCityDevelopInfoInfo(int kind, int value) {
  const bool type = kind == kDevelopmentType;
  const auto texts = developmentTexts(kind);
  const bool barred = !type && (player::cityLevel() < 180 || player::vip() < 8);
  if (barred || value < 0 || value >= int(texts.size())) value = 0;
  (type ? G::currWorldDevType : G::currWorldDevStrength) = value;
  setOption(kDevelopment, type ? 0 : 1, value);
  (type ? developmentType_ : strength_)->setText(texts[value]);
}

void Self::updateCityDevelopMoneyLable() {
  const int strength = option(kDevelopment, 1);
  cost_->setText(gameText(strength == 1 ? "world.dev.needMoney1" : "world.dev.needMoney") + " " +
                 std::to_string(noteDevelopmentCost(strength)));
}

void Self::scheduleCollection(float) {
  for (auto [chore, count] : countLabels_) count->setText(steps::today(chore).text);
  Packet_C2S_LoadSmeltInfo().send();
  if (isOn(kOldCaravans) && steps::today(kOldCaravans).left > 0) Packet_C2S_EtchedHouseCaravanDispatchInfo().send();
}

void Self::updateSmeltInfo(float) {
  if (!take<Packet_S2C_LoadSmeltInfo>(this) || !smeltBoxes_[0]) return;
  smeltBoxes_[0]->set(G::s_loadSmeltInfo.critSelected);
  smeltBoxes_[1]->set(G::s_loadSmeltInfo.goldSelected);
}

void Self::levyProcess(float) {
  if (!isOn(kLevy) || !steps::levyEventWaits() || isScheduled(&Self::levyProcessEnd)) return;
  awaitAnswers<Packet_S2C_EventSelect>(this, &Self::levyProcessEnd);
  steps::chooseInLevyEvent(kWorking);
}

void Self::levyProcessEnd(float) {
  if (take<Packet_S2C_EventSelect>(this)) steps::settleLevyEvent();
}

}  // namespace management
