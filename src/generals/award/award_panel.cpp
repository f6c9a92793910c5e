#include "generals/award/award_panel.h"

#include "protocol/bag.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "protocol/warehouse.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/widgets/general_tools.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr int kAwardQuestion = 105, kBoxZ = 50, kHelpZ = 100, kSeniorBoxZ = 2048;
constexpr float kPatience = 5;
constexpr int kPelletIcon = 7, kNoStock = -1, kSilverTag = 4, kRewardTag = 5;

// A button's tag is its place here, from 1; the server counts from 0.
struct Feeding {
  float x;
  const char *name, *lack;
  int stock;
  const ForPlayer<int>* cost;
};
constexpr Feeding kFeedings[] = {
    {210, "allactivity.baozi", "dialog.award.text6", 0, &GeneralAwardPanel::ms_costBaozi},
    {305, "allactivity.rou", "dialog.award.text7", 1, &GeneralAwardPanel::ms_costMeat},
    {400, "allactivity.jiu", "dialog.award.text8", 2, &GeneralAwardPanel::ms_costWine},
    {495, "allactivity.yinliang", "dialog.award.text9", kNoStock, &GeneralAwardPanel::ms_costSilver},
    {580, "dialog.award.reward", "dialog.award.text10", 3, &GeneralAwardPanel::ms_costReward},
};

int roundedUp(double amount) { return int(std::clamp<double>(std::ceil(amount), 0, INT32_MAX)); }

// Buns, meat, wine and tokens; then what the senior levels take.
auto& stocks() { return GlobelValue::g_RewardGeneralResourceInfo.counts; }

SeniorAmounts seniorStocks(u32 last) { return {stocks()[4], stocks()[5], stocks()[6], last}; }

u32 pellets() { return GlobelValue::s_AddPelletNum.pelletValues[Packet_S2C_CrossBattle_AddPellet::kAwardPellets]; }

MyMenuLongPress* addHoldMenu(Node* parent) {
  auto* menu = addMenuTo<MyMenuLongPress>(parent);
  menu->setNeedLong(true);
  menu->setIsNeedRelseaseLong(true);
  return menu;
}

void addAwardButton(Menu* menu, TapCallback tap) {
  button(menu, {.looks = "c281", .text = "dialog.award.text1", .at = {375, 200}, .size = 15, .colour = {255, 247, 28}},
         std::move(tap));
}

}  // namespace

GeneralAwardPanel::GeneralAwardPanel()
    : normal_(add(make<NormalAwardSheet>(), {})), senior_(add(make<SeniorAwardSheet>(kPelletIcon), {})) {
  senior_->setVisible(false);
  addButtons();
  watchAnswers<Packet_S2C_CrossBattle_AddPellet>(this, &GeneralAwardPanel::waitNewRewardInfo, 0.1f);
  ask(this, Packet_C2S_LoadRewardResourceInfo(), &GeneralAwardPanel::waitResInfo);
}

void GeneralAwardPanel::addButtons() {
  Menu* menu = addHoldMenu(normal_);
  int tag = 0;
  for (const Feeding& feeding : kFeedings) {
    MenuItem* item = button(menu, {.looks = "c243", .at = {feeding.x, 130}, .tag = ++tag},
                            {this, &GeneralAwardPanel::menuEatCallback});
    picture(item, strf("d784_%d.png", tag), item->contentSize().centre() + Vec{0, 10});
    label(item, feeding.name, {item->width() / 2, 20}, 16);
  }
  button(addMenuTo(normal_), {"c47", "cities.battle.text129", {710, 30}}, {this, &GeneralAwardPanel::menuItemExplain});
  addAwardButton(addHoldMenu(senior_->nextLevel), {this, &GeneralAwardPanel::awardCallback});
}

void GeneralAwardPanel::menuItemExplain() { openWindow("GeneralAwardExplain", {.z = kHelpZ}); }

// ---- Showing.

void GeneralAwardPanel::updateGeneralInfo(int generalId) {
  const bool same = std::exchange(generalId_, generalId) == generalId;
  if (!same) informed_ = false;
  const XmlRecord general = CCDataTools::getGeneralInfo(generalId);
  logDebug("generalId=%d,generalInfo=%x", generalId, unsigned(uintptr_t(general.get())));
  normal_->showGeneral(generalId, GeneralTools::getGeneralName(generalId));
  senior_->showGeneral(generalId, general.text("name"));
  if (generalId == 0 || (same && feeding_)) return;  // the answer to the feeding tells his level
  ask(this, Packet_C2S_LoadRewardGeneralInfo::of(generalId), &GeneralAwardPanel::waitGeneralInfo);
}

void GeneralAwardPanel::waitGeneralInfo(float) {
  const auto& info = GlobelValue::g_RewardGeneralInfo;
  if (int(info.generalId) != generalId_ || !take<Packet_S2C_LoadRewardGeneralInfo>(this)) return;
  logDebug("%u", info.exp);
  level_ = std::min<u32>(info.level, kLastSeniorLevel);
  showStage(info.level, info.exp);
  informed_ = true;
}

void GeneralAwardPanel::showStage(u32 toldLevel, u32 toldExp) {
  const int level = std::min<u32>(toldLevel, kLastSeniorLevel), exp = std::min<u32>(toldExp, INT32_MAX);
  const bool senior = level >= ms_topArmiesLevel;
  normal_->setVisible(!senior);
  senior_->setVisible(senior);
  senior ? updateGeneralAwardInfo2(level, exp) : updateGeneralAwardInfo(level, exp);
}

void GeneralAwardPanel::updateGeneralAwardInfo(int level, int exp) {
  const bool last = level >= ms_topArmiesLevel;
  const int needed = last ? ms_topArmiesLevel : std::max(0, CCDataTools::getArmiesLevelXml(level).integer("exp"));
  if (last) exp = needed;
  normal_->showLevel(level, exp, needed, last);
  updateCostNum(needed - exp);
  if (level <= level_) return;
  level_ = level;
  downloadRes();
}

void GeneralAwardPanel::updateGeneralAwardInfo2(int level, int) {
  level_ = level;
  senior_->showLevel(level);
  senior_->showStocks(seniorStocks(pellets()));
}

void GeneralAwardPanel::updateCostNum(int missingExp) {
  ms_costBaozi = roundedUp(missingExp / 3.0);
  ms_costMeat = roundedUp(missingExp / 9.0);
  ms_costWine = roundedUp(missingExp / 25.0);
  ms_costSilver = roundedUp(missingExp / 10.0 * 400000);
  ms_costReward = roundedUp(missingExp / 10.0);
}

void GeneralAwardPanel::waitResInfo(float) {
  if (take<Packet_S2C_LoadRewardGeneralResourceInfo>(this)) showStocks();
}

void GeneralAwardPanel::waitNewRewardInfo(float) {
  if (take<Packet_S2C_CrossBattle_AddPellet>(this)) senior_->showStocks(seniorStocks(pellets()));
}

void GeneralAwardPanel::showStocks() {
  for (int i = 0; i < NormalAwardSheet::kStocks; ++i) normal_->showStock(i, stocks()[i]);
  senior_->showStocks(seniorStocks(pellets()));
}

void GeneralAwardPanel::downloadRes() {
  withFiles(this, {{"Image/ChildTrain/jyt*"}}, &GeneralAwardPanel::playAwardUpLevelEffect);
}

void GeneralAwardPanel::playAwardUpLevelEffect(bool ok, int) {
  if (!loaded(this, ok, Fail::Say)) return;
  sheets_.load("Image/ChildTrain/jyt.plist");
  Sprite* bar = normal_->bar;
  playOnce(bar, {"JYT_%02d.png", 12, 1.2f}, {bar->width() / 2 - 5, bar->height() + 20}, 10);
}

// ---- Taps and holds.

// A hold repeats its step every frame, once the player has ticked the question away.
bool GeneralAwardPanel::isSingleStep(Object* sender, void (GeneralAwardPanel::*repeat)(float)) {
  auto* item = static_cast<MenuItem*>(sender);
  const auto* menu = item->ancestor<MyMenuLongPress>();
  const bool holds = menu->getIsLong() && dontAskAgain(kAwardQuestion), released = menu->getIsReleaseLong();
  logDebug(released ? "release long press" : holds ? "long press" : "short press");
  held_ = holds && !released ? item : nullptr;
  if (held_) schedule(repeat);
  return !holds && !released;
}

bool GeneralAwardPanel::isStillHeld(void (GeneralAwardPanel::*repeat)(float)) {
  if (held_ && held_->isSelected() && held_->visibleWithAncestors()) return true;
  unschedule(repeat);
  return false;
}

void GeneralAwardPanel::confirmThen(Saying text, int z, std::function<void()> step) {
  if (dontAskAgain(kAwardQuestion)) return step();
  if (box_) return;
  const auto yes = [this, step](bool ticked) {
    box_ = nullptr;
    setDontAskAgain(kAwardQuestion, ticked);
    step();
  };
  box_ =
      question(this, {.text = std::move(text), .z = z, .tick = true, .caption = "wifeandson.nonoitce222", .yes = yes});
}

// ---- Feeding.

void GeneralAwardPanel::menuEatCallback(Object* sender) {
  if (level_ >= ms_topArmiesLevel) return toast("dialog.award.error1");
  if (!isSingleStep(sender, &GeneralAwardPanel::autoEatProp) || !informed_) return;
  const int tag = static_cast<Node*>(sender)->tag();
  const Feeding& feeding = kFeedings[tag - 1];
  const auto offer = [&feeding] {
    return gameText("dialog.epiphqny.text31", std::to_string(*feeding.cost) + gameText(feeding.name));
  };
  confirmThen(offer, kBoxZ, [this, tag] { eatProp(tag); });
}

void GeneralAwardPanel::autoEatProp(float) {
  if (isStillHeld(&GeneralAwardPanel::autoEatProp)) eatProp(held_->tag());
}

void GeneralAwardPanel::eatProp(int tag) {
  if (feeding_ || box_ || !informed_) return;
  const Feeding& feeding = kFeedings[tag - 1];
  if ((feeding.stock == kNoStock ? player::silver() : stocks()[feeding.stock]) < *feeding.cost)
    return refuseFeeding(tag);
  ask(this, Packet_C2S_RewardGeneral::of(generalId_, tag - 1), &GeneralAwardPanel::waitRewardGeneral,
      {.busy = &feeding_});
}

void GeneralAwardPanel::refuseFeeding(int tag) {
  held_ = nullptr;  // or he would be told again every frame
  const char* lack = kFeedings[tag - 1].lack;
  if (tag == kSilverTag) return toast(lack);
  if (tag == kRewardTag) return toast(lack, kToastRed, {400, 320});
  const auto toJars = [this](bool) {
    if (parent()) parent()->removeFromParent();
    openWindow("CCPlayJarDialog"_door);
  };
  box_ = question(this, {.text = lack, .z = kBoxZ, .yes = toJars});
}

void GeneralAwardPanel::waitRewardGeneral(float) {
  if (!take<Packet_S2C_RewardGeneral>(this)) return;
  const auto& fed = GlobelValue::g_RewardGeneral;
  logDebug("num:%d", int(fed.countLeft));
  if (fed.kind < std::size(kFeedings) && kFeedings[fed.kind].stock != kNoStock) {
    stocks()[kFeedings[fed.kind].stock] = fed.countLeft;
    showStocks();
  }
  if (int(fed.generalId) == generalId_) showStage(fed.level, fed.exp);
}

// ---- The senior levels.

void GeneralAwardPanel::awardCallback(Object* sender) {
  if (isSingleStep(sender, &GeneralAwardPanel::autoAwardGeneral)) awardGeneral();
}

void GeneralAwardPanel::autoAwardGeneral(float) {
  if (isStillHeld(&GeneralAwardPanel::autoAwardGeneral)) awardGeneral();
}

void GeneralAwardPanel::awardGeneral() {
  if (!informed_ || feeding_ || box_ || level_ >= kLastSeniorLevel) return;
  const SeniorAmounts owned = seniorStocks(pellets()), needed = seniorCostOf(level_ + 1);
  if (!std::equal(owned.begin(), owned.end(), needed.begin(), std::greater_equal())) {
    held_ = nullptr;
    return toast("etched.zhuzao.text11");
  }
  confirmThen("dialog.awardNew.text6", kSeniorBoxZ, [this] { sendSeniorStep(); });
}

void GeneralAwardPanel::sendSeniorStep() {
  awaitAnswers<Packet_S2C_LoadRewardGeneralResourceInfo>(this, &GeneralAwardPanel::waitResInfo);
  ask<Packet_S2C_LoadRewardGeneralInfo>(this, Packet_C2S_StoreReward::of(generalId_, 1),
                                        &GeneralAwardPanel::waitGeneralInfo, {.busy = &feeding_, .giveUp = kPatience});
  Packet_C2S_GeneralInfos::of(generalId_).send();
}

// ---- The reduced panel.

GeneralNewAwardPanel::GeneralNewAwardPanel() : sheet_(add(make<SeniorAwardSheet>(kPelletIcon - 1), {})) {
  addAwardButton(addMenuTo(sheet_->nextLevel), {this, &GeneralNewAwardPanel::awardCallback});
  ask(this, Packet_C2S_LoadRewardResourceInfo(), &GeneralNewAwardPanel::waitResInfo);
}

void GeneralNewAwardPanel::waitResInfo(float) {
  if (take<Packet_S2C_LoadRewardGeneralResourceInfo>(this)) sheet_->showStocks(seniorStocks(stocks()[7]));
}

void GeneralNewAwardPanel::updateGeneralInfo(int generalId) {
  generalId_ = generalId;
  sheet_->showGeneral(generalId, CCDataTools::getGeneralInfo(generalId).text("name"));
}

void GeneralNewAwardPanel::awardCallback() {
  if (generalId_ == 0) return;
  ask<Packet_S2C_ReceiveReward>(this, Packet_C2S_StoreReward::of(generalId_, 1),
                                &GeneralNewAwardPanel::waitNewRewardInfo);
}

void GeneralNewAwardPanel::waitNewRewardInfo(float) {
  if (!take<Packet_S2C_ReceiveReward>(this)) return;
  ask(this, Packet_C2S_LoadRewardGeneralInfo::of(generalId_), &GeneralNewAwardPanel::waitGeneralInfo);
}

void GeneralNewAwardPanel::waitGeneralInfo(float) {
  const auto& info = GlobelValue::g_RewardGeneralInfo;
  if (int(info.generalId) == generalId_ && take<Packet_S2C_LoadRewardGeneralInfo>(this))
    level = std::min<u32>(info.level, kLastSeniorLevel);
}

}  // namespace generals
