#include "management/assistant/option_chooser.h"
#include "management/assistant/options.h"
#include "protocol/assistant.h"
#include "protocol/etching.h"
#include "protocol/requests/city.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/towers.h"
#include "protocol/smelting.h"
#include "protocol/trials_tower.h"
#include "protocol/workshop.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/count_field.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace management {
namespace {

constexpr u32 kTowerAnswer = Packet_S2C_LoadTrialsTowerInfo::kId,
              kCaravanAnswer = Packet_S2C_EtchedHouseCaravanInfo::kId;
constexpr int kTickTag = 111, kBatch = 12, kEliteLayers = 6;
constexpr const char *kHuntTexts = "gameAssist.new.business.hunt", *kJarTexts = "gameAssist.new.business.jar",
                     *kDevelopmentTexts = "gamesimple.tz";

// clang-format off
enum Tag {
  kClose = 0, kOk = 1, kDevelopmentKind = 2, kStrength = 3, kAlwaysSells = 4, kCrit1 = 5, kCrit2 = 6,
  kSilverDraws = 7, kGoldDraws = 8, kSmeltCrit = 14, kSmeltGold = 15,
  kGenerals = 16, kAllVisitors = 17, kFirstVisitor = 18, kLastVisitor = 23, kSpecialGeneral = 24, kEventGeneral = 25,
  kBuysTalks = 26, kAlwaysTalks = 27, kFirstLayer = 32, kFreeRefresh = 38, kGoldRefresh = 39,
  kFewerCaravans = 40, kMoreCaravans = 41, kJarKind = 42, kHuntKind = 43, kDoublesBossRewards = 47,
  kFirstLevy = 48, kSecondLevy = 49,
};
// clang-format on

struct SwitchRow {
  enum Kind {
    Own,     // its chore has a rule for it
    Flag,    // the slot is 0 or 1
    Choice,  // one of those that share the slot
    Fixed,   // always on
  };
  int chore, tag;
  const char* key;
  Vec at;
  Kind kind = Own;
  int slot = 0, value = 0;
};
using enum SwitchRow::Kind;

constexpr SwitchRow kSwitches[] = {
    {kLevy, kFirstLevy, "gameAssist.new.levy1", {200, 220}, Choice, 0, 0},
    {kLevy, kSecondLevy, "gameAssist.new.levy2", {200, 180}, Choice, 0, 1},
    {kWorkshop, kAlwaysSells, "gamesimple.zf2", {200, 300}, Fixed},
    {kWorkshop, kCrit1, "gameAssist.new.workshop.crit1", {200, 220}},
    {kWorkshop, kCrit2, "gameAssist.new.workshop.crit2", {200, 180}},
    {kSmelting, kAlwaysSells, "gamesimple.zf2", {200, 300}, Fixed},
    {kSmelting, kSmeltCrit, "gameAssist.new.workshop.crit2", {200, 220}},
    {kSmelting, kSmeltGold, "gameAssist.new.smelt.gold", {200, 180}},
    {kDraws, kSilverDraws, "gameAssist.new.appoint.auto1", {180, 300}, Flag, 0},
    {kDraws, kGoldDraws, "gameAssist.new.appoint.auto2", {180, 270}, Flag, 1},
    {kDraws, 10, "gameAssist.new.appoint.autosell.set1", {50, 120}, Choice, 2, 0},
    {kDraws, 11, "gameAssist.new.appoint.autosell.set2", {180, 120}, Choice, 2, 1},
    {kDraws, 12, "gameAssist.new.appoint.autosell.set3", {380, 120}, Choice, 2, 5},
    {kPirates, 44, "gamesimple.kjhd2", {130, 300}, Choice, 0, 1},
    {kPirates, 45, "gamesimple.kjhd3", {130, 260}, Choice, 0, 2},
    {kPirates, 46, "gamesimple.kjhd4", {130, 220}, Choice, 0, 3},
    {kTavern, kGenerals, "gamesimple.jg3", {60, 305}},
    {kTavern, kAllVisitors, "gamesimple.jg4", {60, 275}},
    {.chore = kTavern, .tag = kFirstVisitor, .key = "gamesimple.jg5", .at = {60, 245}, .value = 105},
    {.chore = kTavern, .tag = 19, .key = "gamesimple.jg6", .at = {240, 245}, .value = 106},
    {.chore = kTavern, .tag = 20, .key = "gamesimple.jg7", .at = {420, 245}, .value = 107},
    {.chore = kTavern, .tag = 21, .key = "gamesimple.jg8", .at = {60, 215}, .value = 108},
    {.chore = kTavern, .tag = 22, .key = "gamesimple.jg9", .at = {240, 215}, .value = 109},
    {.chore = kTavern, .tag = kLastVisitor, .key = "gamesimple.jg10", .at = {420, 215}, .value = 99999},
    {.chore = kTavern, .tag = kSpecialGeneral, .key = "gamesimple.jg.godgeneral", .at = {60, 185}, .value = 9998},
    {.chore = kTavern,
     .tag = kEventGeneral,
     .key = "gamesimple.jg.godgeneral.activity",
     .at = {340, 185},
     .value = 9999},
    {kTavern, kBuysTalks, "gamesimple.jg13", {60, 130}},
    {kTavern, kAlwaysTalks, "gamesimple.jg14", {60, 100}, Fixed},
    {kElite, kFirstLayer, "gameAssist.new.elite1", {60, 300}, Own, 1},
    {kElite, 33, "gameAssist.new.elite2", {240, 300}, Own, 2},
    {kElite, 34, "gameAssist.new.elite3", {420, 300}, Own, 3},
    {kElite, 35, "gameAssist.new.elite4", {60, 260}, Own, 4},
    {kElite, 36, "gameAssist.new.elite5", {240, 260}, Own, 5},
    {kElite, 37, "gameAssist.new.elite6", {420, 260}, Own, 6},
    {kCityBattle, 50, "gameAssist.new.citybattle0", {150, 300}, Choice, 0, 0},
    {kCityBattle, 51, "gameAssist.new.citybattle1", {150, 270}, Choice, 0, 1},
    {kCityBattle, 52, "gameAssist.new.citybattle2", {150, 240}, Choice, 0, 2},
    {kCityBattle, 53, "gameAssist.new.citybattle3", {150, 210}, Choice, 0, 3},
    {kCityBattle, 54, "gameAssist.new.citybattle4", {150, 180}, Choice, 0, 4},
    {kCaravans, kFreeRefresh, "gameAssist.new.business.refresh.free", {140, 270}, Flag, 0},
    {kCaravans, kGoldRefresh, "gameAssist.new.business.refresh.gold", {140, 240}, Flag, 1},
    {kWorldBoss, kDoublesBossRewards, "world.boss.battle.text69", {200, 300}, Flag, 0},
};

constexpr Piece kCritCaption[] = {label("gameAssist.new.workshop.crit0", {260, 260}, 16, kHeadingInk)};
constexpr Piece kTavernCaptions[] = {
    label("gamesimple.jg2", {70, 335}, 14).boxed(100),
    label("gameAssist.new.traven.cost", {70, 160}, 14).boxed(100),
};
constexpr Piece kCaravanPieces[] = {
    label("gameAssist.new.business.refresh", {100, 330}, 14, kHeadingInk).boxed(100),
    label("gameAssist.new.business.exist", {420, 300}, 14).boxed(600, 0, Align::Left),
    label("gameAssist.new.business.dispatch", {100, 200}, 14, kHeadingInk).boxed(100),
    label("gameAssist.new.business.dispatch.buy", {300, 170}, 18).boxed(300, 0, Align::Left),
};

i64 batchesBought() { return GlobelValue::etchedHouseCaravanInfo.batchesBought; }

int chosenEliteLayer() {
  for (int layer = 1; layer <= kEliteLayers; ++layer) {
    if (option(kElite, layer) == 1) return layer;
  }
  return 0;
}

bool isTicked(const SwitchRow& row) {
  if (row.kind == Fixed) return true;
  if (row.kind == Flag) return option(row.chore, row.slot) != 0;
  if (row.kind == Choice) return option(row.chore, row.slot) == row.value;
  if (row.chore == kElite) return chosenEliteLayer() == row.slot;
  const auto& tavern = GlobelValue::s_autoTavernConfigInfo;
  switch (row.tag) {
    case kCrit1: return GlobelValue::workShopInfo.critSelect == 1;
    case kCrit2: return GlobelValue::workShopInfo.critSelect == 2;
    case kSmeltCrit: return GlobelValue::s_loadSmeltInfo.critSelected == 1;
    case kSmeltGold: return GlobelValue::s_loadSmeltInfo.goldSelected == 1;
    case kGenerals: return tavern.isGeneral;
    case kAllVisitors: return tavern.isNpc;
    case kBuysTalks: return tavern.autobuyCount;
    default: return holds(tavern.npcList, row.value);
  }
}

// The options of one of the assistant's chores. Every way out saves them.
class GameAssistantSettingLayer : public ModalLayer {
 public:
  static GameAssistantSettingLayer* create(int type) { return make<GameAssistantSettingLayer>(type); }
  explicit GameAssistantSettingLayer(int type) : type_(type) {
    withFiles(this, {{"UI/a/a170.png", "UI/a/a1137.png", "UI/a/a1138.png"}}, &GameAssistantSettingLayer::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addShell();
    if (type_ == kTower) {
      ask(this, Packet_C2S_LoadTrialsTowerInfo(), &GameAssistantSettingLayer::waitData);
    } else if (type_ == kCaravans) {
      ask(this, Packet_C2S_EtchedHouseCaravanDispatchInfo(), &GameAssistantSettingLayer::waitData);
    } else {
      initUI();
    }
  }

  void waitData(float) {
    if (take(this, {type_ == kTower ? kTowerAnswer : kCaravanAnswer})) initUI();
  }

  void menuCloseCallback(Object* = nullptr) override {
    SaveConfigAndSend();
    removeFromParent();
  }

 private:
  TapCallback byTag() { return {this, &GameAssistantSettingLayer::ItemMenuCallback}; }

  // It stands before the answer, so that the player can leave while waiting.
  void addShell() {
    addFrame({.back = "UI/a/a1137.png", .dim = 120, .closeInset = 5});
    closeButton->setTag(kClose);
    const float middle = background->width() / 2, top = background->height();
    label(background, "gameAssist.new.set", {middle, top - 13}, 16);
    buttons_ = addMenuTo(background, 10);
    button(buttons_, {"c47", "button.sure", {middle, 40}, kOk, 16}, byTag());
    strip_ = picture(background, "UI/a/a1138.png", {5, top - 50}, kLeft);
    label(strip_, CCDataTools::getAssistantData(type_).text("name"), {10, strip_->height() / 2}, 16, kHeadingInk,
          kLeft);
  }

  void initUI() {
    for (const SwitchRow& row : kSwitches) {
      if (row.chore == type_) createSwitchItem(row);
    }
    const float middle = background->width() / 2;
    switch (type_) {
      case kWorkshop:
      case kSmelting: addPieces(background, kCritCaption); break;
      case kHunt:
        choice_ = addOption(kHuntTexts, 300, kHuntKind, numberedText(kHuntTexts, option(kHunt, 0)), 10);
        break;
      case kJars: choice_ = addOption(kJarTexts, 300, kJarKind, numberedText(kJarTexts, option(kJars, 0) + 1LL)); break;
      case kDevelopment: addDevelopment(); break;
      case kDraws: label(background, "gameAssist.new.appoint.autosell.set", {middle, 170}, 16, kHeadingInk); break;
      case kTower:
        floor_ = addTowerField("gamesimple.tower2", 300, 28, towerFloors(storedOr(0, INT32_MAX)));
        runs_ = addTowerField("gamesimple.tower3", 240, 30, orderedRuns());
        break;
      case kTavern:
        addPieces(background, kTavernCaptions);
        label(background, "gameAssist.new.traven.tip", {middle, 75}, 12, kRed);
        break;
      case kElite:
        label(strip_,
              gameText("gamesimple.run.challenge.counts", GlobelValue::s_dailyinfoReturn.superCampaignCounts[0]),
              {90, strip_->height() / 2}, 16, kRed, kLeft);
        break;
      case kCaravans: addCaravans(); break;
    }
  }

  // What is ordered for every day may stay, though today he couldn't have so much.
  Count orderedRuns() const {
    Count runs = towerRuns(storedOr(1, 5));
    runs.most = [ordered = runs.start, today = runs.most] { return std::max(ordered, today()); };
    return runs;
  }
  static i64 mostCaravans() { return std::max<i64>(option(kCaravans, 2, kSaved), getBusinessMaxDispatchNum()); }

  int storedOr(int slot, int usual) const { return option(type_, slot) ? option(type_, slot) : usual; }

  Label* addBox(const Text& caption, Vec at) {
    picture(background, "UI/a/a170.png", at);
    return label(background, caption, at, 14);
  }

  Label* addOption(const char* caption, float y, int tag, const std::string& shown, float size = 14) {
    addBox(caption, {200, y});
    return optionButton(buttons_, shown, {330, y}, tag, size, byTag());
  }

  CountField* addField(Count rule, Vec at) {
    const Rect box = picture(background, "c401.png", at)->boundingBox();
    CountField* field = countField(background, std::move(rule));
    field->addInput(at, box, 20, kCentre);
    return field;
  }

  CountField* addTowerField(const char* caption, float y, int minusTag, Count rule) {
    addBox(caption, {140, y});
    CountField* field = addField(std::move(rule), {270, y});
    field->addMinus(buttons_, {.looks = "c63", .at = {370, y}, .tag = minusTag});
    field->addPlus(buttons_, {.looks = "c63", .at = {440, y}, .tag = minusTag + 1});
    return field;
  }

  void addDevelopment() {
    choice_ =
        addOption("gamesimple.tz2", 300, kDevelopmentKind, numberedText(kDevelopmentTexts, option(type_, 0) + 3LL));
    strength_ = addOption("gamesimple.tz6", 250, kStrength, numberedText(kDevelopmentTexts, option(type_, 1) + 7LL));
    costKind_ = addBox({}, {200, 200});
    picture(background, "c401.png", {330, 200});
    cost_ = label(background, {}, {330, 200}, 14);
    RefreshCCKFCost();
  }

  void RefreshCCKFCost() { showDevelopmentCost(costKind_, cost_); }

  void addCaravans() {
    addPieces(background, kCaravanPieces);
    cost_ = textBlock(background, {}, {540, 130}, 14, kRed, {300, 0, Align::Left});
    purchase_ = addField({.start = 0, .least = 0, .most = mostCaravans}, {200, 130});
    purchase_->whenTyped = [this](i64 typed) { return takePurchase(typed); };
    for (bool more : {false, true}) {
      auto* step =
          button(buttons_, {.looks = "c63", .at = {more ? 350.f : 295.f, 130}, .tag = kFewerCaravans + more}, byTag());
      picture(step, more ? "d388.png" : "d386.png", {step->width() / 2, step->height() / 2});
      step->setScale(0.8f);
    }
    TextFieldNumCallback3(option(kCaravans, 2));
  }

  static i64 getBusinessDiapatchCost(i64 dispatches) {
    return kCaravanBatchPrice.sum(batchesBought(), dispatches / kBatch);
  }

  static i64 getBusinessMaxDispatchNum() {
    const i64 left = std::max<i64>(CCDataTools::getBusinessDiapatchMaxNum() - batchesBought(), 0);
    return kBatch * std::min(left, kCaravanBatchPrice.affordable(player::gold(), batchesBought()));
  }

  // Gives what the field is to show.
  i64 takePurchase(i64 entered) {
    const i64 wanted = std::max<i64>(entered, 0) / kBatch * kBatch, granted = std::min(wanted, mostCaravans());
    if (wanted > granted && batchesBought() >= CCDataTools::getBusinessDiapatchMaxNum()) toast("dialog.travel.text22");
    setOption(kCaravans, 2, int(granted));
    cost_->setText(gameText("gameAssist.new.business.dispatch.cost", getBusinessDiapatchCost(granted)));
    return granted;
  }

  void TextFieldNumCallback3(i64 entered) { purchase_->set(takePurchase(entered)); }

  void createSwitchItem(const SwitchRow& row) {
    auto* item = make<OptionSwitch>("c206_3.png", "c206_4.png", kTickTag, isTicked(row),
                                    TapCallback(this, [this, &row] { ItemSwitchCallcack(row); }));
    buttons_->add(item, row.at, 0, row.tag);
    item->setEnabled(row.kind != Fixed);
    label(item, row.key, {35, item->height() / 2}, 18, {243, 243, 218}, kLeft);
  }

  void SetSwitchType(int tag, bool on) { buttons_->child<OptionSwitch>(tag)->set(on); }
  bool getSwitchType(int tag) const { return buttons_->child<OptionSwitch>(tag)->on(); }

  void ItemSwitchCallcack(const SwitchRow& row) {
    const bool on = !getSwitchType(row.tag);
    if (type_ == kTavern) return switchTavern(row.tag, on);
    if (type_ == kLevy) {
      setOption(kLevy, 0, on ? row.value : 1 - row.value);
    } else if (row.kind != Own) {
      setOption(type_, row.slot, row.kind == Flag ? on : row.value);
    } else if (type_ == kElite) {
      for (int layer = 1; layer <= kEliteLayers; ++layer) setOption(kElite, layer, on && layer == row.slot);
    } else if (type_ == kWorkshop) {
      GlobelValue::workShopInfo.critSelect = on ? row.tag - kCrit1 + 1 : 0;
      Packet_C2S_WorkshopSelectCrit::of(GlobelValue::workShopInfo.critSelect).send();
    } else {
      auto& smelting = GlobelValue::s_loadSmeltInfo;
      (row.tag == kSmeltCrit ? smelting.critSelected : smelting.goldSelected) = on;
      row.tag == kSmeltCrit ? Packet_C2S_SmeltSelectCrit().send() : Packet_C2S_SmeltSelectGold().send();
    }
    for (const SwitchRow& each : kSwitches) {
      if (each.chore == type_) SetSwitchType(each.tag, isTicked(each));
    }
  }

  void switchTavern(int tag, bool on) {
    auto& tavern = GlobelValue::s_autoTavernConfigInfo;
    SetSwitchType(tag, on);
    if (tag == kGenerals) tavern.isGeneral = on;
    if (tag == kSpecialGeneral) tavern.isSpecialGeneral = on;
    if (tag == kBuysTalks) tavern.autobuyCount = on;
    if (tag < kAllVisitors || tag > kLastVisitor) return;
    bool all = true;
    for (int visitor = kFirstVisitor; visitor <= kLastVisitor; ++visitor) {
      if (tag == kAllVisitors) SetSwitchType(visitor, on);
      all = all && getSwitchType(visitor);
    }
    tavern.isNpc = all;
    SetSwitchType(kAllVisitors, all);
  }

  void ItemMenuCallback(Object* sender) {
    switch (static_cast<Node*>(sender)->tag()) {
      case kOk: return menuCloseCallback();
      case kHuntKind: return choose(kHuntTexts, 1, 0, 12);
      case kJarKind: return choose(kJarTexts, 0, 1, 18);
      case kDevelopmentKind: return choose(kDevelopmentTexts, 0, 3, 18);
      case kFewerCaravans: return TextFieldNumCallback3(purchase_->value() - kBatch);
      case kMoreCaravans: return TextFieldNumCallback3(purchase_->value() + kBatch);
      case kStrength:
        if (flipDevelopmentStrength()) strength_->setText(numberedText(kDevelopmentTexts, option(type_, 1) + 7));
        return RefreshCCKFCost();
    }
  }

  // One of three keys from `first` on, for slot 0.
  void choose(const char* texts, int first, int shift, float size) {
    const ChooseItemLayer::Chosen chosen(this, [=, this](ChooseItemLayer* chooser, int key) {
      setOption(type_, 0, key);
      choice_->setText(numberedText(texts, i64{key} + shift));
      chooser->removeFromParent();
    });
    make<ChooseItemLayer>(ChooseItemLayer::numbered(texts, first, first + 2, shift), chosen, option(type_, 0), size)
        ->show();
  }

  void SaveConfigAndSend() {
    if (floor_) setOption(kTower, 0, int(floor_->value()));
    if (runs_) setOption(kTower, 1, int(runs_->value()));
    if (purchase_) purchase_->value();  // takes over what is still being typed
    if (type_ == kTavern) {
      auto& wanted = GlobelValue::s_autoTavernConfigInfo.npcList;
      for (const SwitchRow& row : kSwitches) {  // the tavern knows others, too
        if (row.chore != kTavern || !row.value) continue;
        std::erase(wanted, row.value);
        if (getSwitchType(row.tag)) wanted.push_back(row.value);
      }
      GlobelValue::sendGameConfig();
    }
    saveEdits();
  }

  int type_;
  Menu* buttons_ = nullptr;
  Sprite* strip_ = nullptr;
  Label *choice_ = nullptr, *strength_ = nullptr, *costKind_ = nullptr, *cost_ = nullptr;
  CountField *floor_ = nullptr, *runs_ = nullptr, *purchase_ = nullptr;
};

const Door kDoor = door(
    "GameAssistantSettingLayer",
    [](const Open& open) -> Node* {
      // Without the assistant's screen below it, the working copy is a stale one.
      if (!findNamed<Node>("GameAssistantDialogNew")) beginEditing();
      return GameAssistantSettingLayer::create(jsonInt(open.p, "type"));
    },
    R"({"type": 26})");

}  // namespace
}  // namespace management
