#include "city/building_dialog.h"

#include "city/amounts.h"
#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/city_defense.h"
#include "protocol/levy.h"
#include "protocol/requests/city.h"
#include "state/data_utils.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/data_tools.h"
#include "ui/entries/place.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace city {
namespace {

using Dialog = CCMainCtiyDialog;

constexpr u32 kDraftAnswer = Packet_S2C_DraftFreeSoldierRes::kId, kHarvestAnswer = Packet_S2C_FramHarvest::kId;
constexpr int kHarvestItem = 1, kFreeDraftItem = 2;
constexpr int kFiveLevelsFrom = 10, kAwardsFrom = 100;  // levels of the city
constexpr const char *kHarvestSheet = "Image/harvest.plist", *kHarvestSound = "Sound/15-Reap.mp3",
                     *kDraftSound = "Sound/12-Conscription.mp3";

// The window behind an item of a building.
struct Function {
  enum Tabs { kWithTabs, kPlain };
  static constexpr int kAnyItem = -1;

  int building, item;
  const char* window;
  Tabs tabs = kWithTabs;
  int z = 50;
};
constexpr Function kFunctions[] = {
    {0, 1, "CCCollectionDialog"_door},
    {0, 2, "CCOfficialDialog"_door},
    {0, 3, "UnderlingsDialog"_door},
    {4, Function::kAnyItem, "CSmeltingDialog"_door},
    {6, 1, "CCGeneralDialog"_door},
    {6, 2, "CCTrainDialog"_door},
    {6, 3, "CCRecruitDialog"_door},
    {6, 4, "CCFormationDialog"_door},
    {7, 1, "CCDraftDialog"_door},
    {8, 1, "CCTechDialog"_door},
    {9, 1, "CCStorageDialog"_door},
    {9, 2, "CCNewMallDialog"_door},
    {9, 3, "CCIntensifyDialog"_door},
    {9, 4, "CCNewAppointDialog"_door},
    {10, 1, "CCMarketDialog"_door},
    {11, 1, "CTravelDialog"_door},
    {11, 2, "CCEtchedsStorageDialog"_door},
    {11, 3, "CEtchItemDialog"_door},
    {11, 4, "CCEtchedsUpgradeDialog"_door},
    {13, 1, "CCPatrolDialog"_door},
    {14, 1, "CCPatrolDialog"_door},
    {15, 1, "CCPatrolDialog"_door},
    {16, 1, "CCPatrolDialog"_door},
    {18, 1, "CCWorkShopDialogNew"_door},
    {18, 2, "CSmeltingDialog"_door},
    {19, 1, "CCTowerFightDialog"_door},
    {19, 2, "CCSmeltDilaog"_door},
    {19, 3, "CCGeneralChooseDialog"_door},
    {19, 4, "CCNewGeneralSoulDialog"_door, Function::kPlain},
    {21, 1, "SeaTradeDialog"_door},
    {21, 2, "AutoSeaTradeLayer"_door, Function::kPlain, 255},
    {21, 3, "CCSeaTrainDialog"_door},
    {30, 1, "CMilitaryOfficeBase"_door},
    {30, 2, "CMilitaryDispatchBase"_door},
    {32, 1, "GeneralAppointStageDialog"_door},
};

std::vector<int> tabsOf(int buildingId, XmlRecord item) {
  constexpr int kPadding = 0, kMallTab = 3, kAwardsTab = 53;
  std::vector<int> row;
  for (const std::string& id : TextTools::mySplit(item.chars("menusId"), ',')) row.push_back(config::toInt(id));
  if (buildingId == player::kTrainingGround && player::cityLevel() >= kAwardsFrom) row.push_back(kAwardsTab);
  if (buildingId == player::kSmithy && GlobelValue::s_isSpecialVersion) std::erase(row, kMallTab);
  if (row.empty()) row.push_back(kPadding);
  return row;
}

XmlRecords linesOf(const std::string& hyperText) { return CCDataTools::getGameHyperText(hyperText).children("String"); }

std::string thisAndNextLevel(const char* key, int amount, const char* nextKey, int nextAmount) {
  return strf("%s%d\n%s%d", gameText(key).c_str(), amount, gameText(nextKey).c_str(), nextAmount);
}

// The cost stands beside its badge; the two are centred under their button.
void showCost(Label* label, int cost) {
  label->setText(std::to_string(cost));
  Node* badge = label->parent();
  badge->setPosition({badge->parent()->width() / 2 - (label->width() + 20) / 2, -10});
}

void showWait(TextNode* countdown, i64 seconds) {
  countdown->setVisible(seconds > 0);
  if (seconds > 0) countdown->setText(CCDataUitls::getTimeMiniteStr(seconds));
}

const Door kDoor = door(
    "CCMainCtiyDialog", [](const Open& open) -> Node* { return make<Dialog>(jsonInt(open.p, "id")); }, R"({"id": 0})");

}  // namespace

void Dialog::open(int buildingId) { runningScene()->addChild(make<Dialog>(buildingId), 50); }

Dialog::CCMainCtiyDialog(int buildingId)
    : ModalLayer({.back = "UI/a/a151.png", .menuZ = 1}),
      buildingId_(buildingId),
      record_(CCDataTools::getMainCityDialogInfo(buildingId)) {
  if (!frames::findReal("jz022s.png")) sheets_.load("maincity/MainCityS.plist");
  Answers::clear(kDraftAnswer);
  Answers::clear(kHarvestAnswer);

  closeButton->setPosition(kScreenCentre + background->contentSize().centre() + Vec{5, -30});
  Sprite* panel = picture(background, "UI/a/a155.png", {318, 255});
  Sprite* frame = picture(panel, "d464.png", {103, 125}, kCentre, 1);
  picture(background, "UI/a/a156.png", {318, 85});
  picture(panel, "UI/a/a157.png", {background->width() / 2 + 60, 75});
  if (record_) {
    const std::string icon = record_.text("icon");
    picture(frame, icon.substr(0, icon.find('_')) + "s.png", frame->contentSize().centre());
    label(background, record_.text("title"), {background->width() / 2, background->height() - 18}, 22, kPaleYellow);
    addFunctions();
    addDescription(panel);
    if (buildingId != kAppointStage) addUpgrade(panel);
  }
  toasts_ = add(make<CCNoticeLayer>(false), {}, 5);
  farmCountdown_ = addCountdown({310, 170});
  barracksCountdown_ = addCountdown({500, 170});
  updateTimer(0);
  schedule(&Dialog::updateTimer, 1);

  if (buildingId == player::kMainBuilding) {
    setMainCityLockUi(background);
    CCProgress::closeProgress();
  }
}

void Dialog::onEnter() {
  ModalLayer::onEnter();
  frames::loadSheet(kHarvestSheet);
  for (const char* sound : {kHarvestSound, kDraftSound}) audio::preloadEffect(soundFile(sound));
}

void Dialog::onLeave() {
  frames::unloadSheet(kHarvestSheet);
  for (const char* sound : {kHarvestSound, kDraftSound}) audio::unloadEffect(soundFile(sound));
  ModalLayer::onLeave();
}

void Dialog::say(const Text& text, std::string_view colour) { toast(text, colour, kScreenCentre, toasts_); }

// ---- What it shows.

MenuItem* Dialog::getMenuItem(Menu* menu, int position, int index, const std::string& text, TapCallback callback) {
  const Vec at{position % 3 * 190 + 203, 167 - position / 3 * 70};
  return button(menu, {{"c47_1.png", "c47_2.png", "c47_3.png"}, text, at, index + 1, 18, kWhite, position},
                std::move(callback));
}

// Also when the city has grown, which may add some.
void Dialog::addFunctions() {
  const XmlRecords items = record_.children("Item");
  for (int index = 0, position = 0; index < items.count(); ++index) {
    menu->removeChildByTag(index + 1);
    const int stage = items[index].integer("passcam");
    if (items[index].integer("lvlLimit") > player::cityLevel() || (stage != 0 && !player::pass(stage))) continue;
    getMenuItem(menu, position++, index, items[index].text("label"), {this, &Dialog::menuCallback});
  }
}

void Dialog::addDescription(Node* panel) {
  const XmlRecords lines = linesOf(record_.text("desc"));
  if (lines.empty()) return;
  Label* name = label(panel, "<" + lines[0].content() + ">", {200, 150}, 18, {156, 201, 176}, kBottomLeft);
  if (buildingId_ != kAppointStage) {
    levelLabel_ = label(name, Text(), {name->width(), name->height() / 2}, 18, kWhite, kLeft);
  }
  float top = 140;
  for (int i = 1; i < lines.count(); ++i) {
    top -= textBlock(panel, lines[i].content(), {320, top}, 12, kWhite, {250, 0, Align::Left}, kTop)->height() + 5;
  }
}

void Dialog::addUpgrade(Node* panel) {
  addUpgradeButton("lvlup", 80, {this, &Dialog::menuLvlupCallback}, costLabel_);
  fiveLevelsItem_ = addUpgradeButton("lvlup5", 160, {this, &Dialog::menuLvlup5Callback}, fiveCostLabel_);
  timeLabel_ = label(panel, Text(), {10, 40}, 15, kGreen, kLeft);
  noteLabel_ = label(panel, Text(), {200, 50}, 12, kWhite, kLeft);
  showLevel();
}

MenuItem* Dialog::addUpgradeButton(const char* key, float belowTop, TapCallback tap, Label*& cost) {
  const Rect frame = background->boundingBox();
  const Vec at{frame.right() - 100, frame.top() - belowTop};
  MenuItem* item = button(menu, {.looks = {"c48_1.png", "c48_2.png", "c47_3.png"}, .at = at, .z = 1}, std::move(tap));
  item->add(make<Label>(gameText(key), 18, Size{}, Align::Centre, "Thonburi"), item->contentSize().centre())
      ->setColour(kCream);
  Sprite* badge = picture(item, "f70.png", {});
  cost = label(badge, Text(), {badge->width(), badge->height() / 2}, 15, kWhite, kLeft);
  return item;
}

TextNode* Dialog::addCountdown(Vec at) {
  TextNode* countdown = add(make<BitmapLabel>("00 : 00", kSmallDigits), at);
  countdown->setColour({51, 204, 255});
  countdown->setVisible(false);
  return countdown;
}

void Dialog::showLevel() {
  if (!costLabel_) return;
  costs_ = upgradeCosts(buildingId_);
  const std::string level = std::to_string(player::buildingLevel(buildingId_));
  if (levelLabel_) levelLabel_->setText("<" + level + gameText("dialog.cg.text18") + ">");
  showCost(costLabel_, costs_.one);
  showCost(fiveCostLabel_, costs_.five);
  fiveLevelsItem_->setVisible(player::cityLevel() >= kFiveLevelsFrom);
  timeLabel_->setText(linesOf("castle.lvup.need")[1].content() + CCDataUitls::getTimeHourStr(costs_.seconds, true));
  buildDescription(noteLabel_, buildingId_);
}

void Dialog::buildDescription(Label* label, int buildingId) {
  constexpr int kSoldiersPerLevel = 1500;
  const int level = player::buildingLevel(buildingId);
  if (buildingId == player::kTrainingGround) {
    label->setText(gameText("intro.drillGround.text1") + std::to_string(int(level * 60 * 1.1)));
  } else if (buildingId == player::kBarracks) {
    label->setText(thisAndNextLevel("intro.barracks.text1", level * kSoldiersPerLevel, "intro.barracks.text2",
                                    (level + 1) * kSoldiersPerLevel));
  } else if (buildingId == player::kMarket) {
    label->setText(thisAndNextLevel("intro.market.text2", getTradeFoodNum(level), "intro.market.text3",
                                    getTradeFoodNum(level + 1)));
  }
}

int Dialog::getTradeFoodNum(int level) {
  if (level <= 100) return level * 4000;
  if (level <= 200) return level * 20000 - 1600000;
  return std::min(level, 250) * 200000 - 37600000;
}

// ---- Functions.

void Dialog::menuCallback(Object* sender) {
  const XmlRecord item = record_.children("Item")[static_cast<Node*>(sender)->tag() - 1];
  const int id = item.integer("id");
  if (buildingId_ == player::kFarm && id == kHarvestItem) return harvest();
  if (buildingId_ == player::kBarracks && id == kFreeDraftItem) return draftForFree();
  openFunction(item);
}

void Dialog::openFunction(XmlRecord item) {
  for (const Function& function : kFunctions) {
    if (function.building != buildingId_) continue;
    if (function.item != item.integer("id") && function.item != Function::kAnyItem) continue;
    const int tab = function.tabs == Function::kWithTabs ? item.integer("default") : Place::kNoTabs;
    if (Place{function.window, function.z, tab, tabsOf(buildingId_, item)}.open()) removeFromParent();
    return;
  }
}

void Dialog::harvest() {
  if (OpenRequests::shared().isOut({kHarvestAnswer})) return;
  if (player::left(Slot::Harvest) > 0) return say("maincity.dialog.error7");
  ask(this, Packet_C2S_FramHarvest(), &Dialog::waitRes);
}

void Dialog::harvested() {
  if (GlobelValue::harvest.result != 0) return say("build.panel.text9");
  playOnce(this, {"QT_SL_%02d.png", 10, 0.8f}, kScreenCentre, 101, {this, &Dialog::animCallback})->setScale(1.2f);
  audio::playEffect(soundFile(kHarvestSound));
  say(gameText("build.panel.text7") + std::to_string(GlobelValue::harvest.amount) + gameText("build.panel.text8"),
      "0x33CC00");
}

void Dialog::draftForFree() {
  if (OpenRequests::shared().isOut({kDraftAnswer})) return;
  if (!draft::allowed()) {
    notice("cities.battle.text109");
    return;
  }
  if (!draft::freeBatchFits()) return say("Draft.freesoldiry");
  soldiersBefore_ = player::soldiers();
  Answers::clear(Packet_S2C_UpdateBenefit::kId);
  ask(this, Packet_C2S_Draft::of(draft::kFree, draft::freeBatch(), 0), {kDraftAnswer}, &Dialog::waitRes,
      {.every = 0.5f});
}

void Dialog::waitRes(float) {
  if (take(this, {kHarvestAnswer})) harvested();
  // The soldiers come with an answer of their own.
  if (player::soldiers() > soldiersBefore_ && take(this, {kDraftAnswer})) {
    toast(gameText("draft.free.soldier.tip", player::soldiers() - soldiersBefore_), kToastGreen);
    audio::playEffect(soundFile(kDraftSound));
    updateTimer(0);
  }
}

void Dialog::updateTimer(float) {
  auto enable = [this](int tag, bool enabled) {
    if (auto* item = menu->child<MenuItem>(tag)) item->setEnabled(enabled);
  };
  if (buildingId_ == player::kFarm) {
    const i64 wait = player::left(Slot::Harvest);
    enable(kHarvestItem, player::harvestLeft() != 0 && wait == 0);
    showWait(farmCountdown_, wait);
  } else if (buildingId_ == player::kBarracks) {
    const i64 wait = player::left(Slot::FreeDraft);
    enable(kFreeDraftItem, GlobelValue::freeDraftTimes != 0 && draft::freeBatchFits() && wait == 0);
    showWait(barracksCountdown_, wait);
  }
}

}  // namespace city
