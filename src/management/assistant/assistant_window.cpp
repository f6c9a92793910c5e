#include "management/assistant/assistant_window.h"

#include "management/assistant/chores.h"
#include "management/assistant/options.h"
#include "protocol/requests/ancient_city.h"
#include "protocol/secretary.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/list.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace management {
namespace {

using Data = GameAssistantDataNew;

constexpr int kStartTag = 1, kLogTag = 2, kTickTag = 111, kDoneTag = 1450;
constexpr int kFrameOnlyChore = 31;  // its button opens a window without options
constexpr int kWithOptions[] = {kLevy,  kWorkshop, kHunt,  kJars,       kSmelting, kDevelopment,    kDraws,    kPirates,
                                kTower, kTavern,   kElite, kCityBattle, kCaravans, kFrameOnlyChore, kWorldBoss};

void addDrops(Node* row, const std::string& drops) {
  float x = 36;
  for (size_t from = 0; from < drops.size(); x += 62) {
    const size_t end = std::min(drops.find(',', from), drops.size());
    const std::string icon = CCDataTools::getRewardInfo(config::toInt(drops.substr(from, end - from))).text("icon1");
    if (!icon.empty()) row->add(resources().spriteWithFile(icon), {x, 38})->stretchTo({60, 60});
    from = end + 1;
  }
}

const Door kDoor = door<GameAssistantDialogNew>("GameAssistantDialogNew");

}  // namespace

GameAssistantDialogNew::GameAssistantDialogNew() {
  beginEditing();
  withFiles(this, {{"UI/a/a136.png", "UI/a/a1130.png", "UI/a/a1131.png", "UI/a/a1134.png"}},
            &GameAssistantDialogNew::resCheck);
}

GameAssistantDialogNew::~GameAssistantDialogNew() { saveEdits(); }

void GameAssistantDialogNew::resCheck(bool ok, int) {
  if (loaded(this, ok, Fail::Remove)) initUI();
}

void GameAssistantDialogNew::initUI() {
  addFrame({.back = "UI/a/a136.png", .closeInset = 5});
  const auto [wide, high] = background->contentSize();
  label(background, "gamesimple.text1", {wide / 2, high - 18}, 18);
  shown_ = Data::choresOfHisLevel();
  rows_ = list(background, {.pos = {10, 60},
                            .view = {wide - 20, high - 110},
                            .grid = {2, 330, 110, 165, 55},
                            .count = int(shown_.size()),
                            .cell = [this](int i) { return createAssistItem(shown_[i]); }});

  Menu* commands = addMenuTo(background, 10);
  const TapCallback byTag(this, &GameAssistantDialogNew::ItemMenuCallback);
  button(commands, {"c47", "gameAssist.new.auto", {wide / 2, 35}, kStartTag}, byTag);
  commands->add(make<LabelItem>(labelOf("button.log", 16), byTag), {wide - 80, 35}, 0, kLogTag);

  CheckState();
}

Node* GameAssistantDialogNew::createAssistItem(int type) {
  const XmlRecord record = CCDataTools::getAssistantData(type);
  Sprite* row = spriteOf("UI/a/a1130.png");
  row->setTag(type);
  const auto [wide, high] = row->contentSize();
  label(row, record.text("name"), {8, high - 18}, 16, kHeadingInk, kLeft);
  addDrops(row, record.text("drop"));

  Menu* buttons = listMenu(row);
  if (holds(kWithOptions, type)) {
    button(buttons, {.looks = "c443", .at = {wide - 5, high - 5}, .tag = type},
           {this, &GameAssistantDialogNew::ItemSettingCallback})
        ->setAnchor({1, 1});
  }
  auto* box = make<OptionSwitch>("c206_3.png", "c206_4.png", kTickTag, isOn(type),
                                 TapCallback(this, &GameAssistantDialogNew::ItemSwitchCallback));
  buttons->add(box, {wide - 100, high - 3}, 0, type)->setAnchor({0.5f, 1});
  label(box, "gamesimple.text8", {box->width() + 20, box->height() / 2}, 14);
  return row;
}

void GameAssistantDialogNew::ItemSwitchCallback(Object* sender) {
  auto* box = static_cast<OptionSwitch*>(sender);
  switchOn(box->tag(), box->flip());
}

void GameAssistantDialogNew::ItemSettingCallback(Object* sender) {
  openWindow("GameAssistantSettingLayer",
             {.z = kAssistantZ, .p = jsonOf({{"type", static_cast<Node*>(sender)->tag()}})});
}

void GameAssistantDialogNew::ItemMenuCallback(Object* sender) {
  const bool run = static_cast<Node*>(sender)->tag() == kStartTag;
  if (run) saveEdits();
  openWindow("GameAssistantAutoLayer",
             {.z = kAssistantZ, .p = jsonOf({{"mode", int(run ? OutcomeMode::Run : OutcomeMode::Log)}})});
}

void GameAssistantDialogNew::CheckState() {
  Packet_C2S_RequestDailyinfo().send();  // the elites that are left
  Packet_C2S_SecretaryNewCheck request;
  request.choreTypes.assign(std::begin(Data::AssistTypes), std::end(Data::AssistTypes));
  // A run leaves out what is done, so it can't be started before the marks are there.
  ask(this, request, &GameAssistantDialogNew::waitCheckState, {.layer = true});
}

void GameAssistantDialogNew::waitCheckState(float) {
  if (!take<Packet_S2C_SecretaryNewCheck>(this)) return;
  const auto& done = GlobelValue::s_s_secretNewCheck.done;
  for (size_t i = 0; i < std::min(done.size(), std::size(Data::AssistTypes)); ++i) {
    const int type = Data::AssistTypes[i];
    Data::assistStats[type] = done[i];
    Node* row = rows_->cell(std::find(shown_.begin(), shown_.end(), type) - shown_.begin());
    if (!row) continue;
    Node* mark = row->childByTag(kDoneTag);
    if (!mark) mark = row->add(spriteOf("UI/a/a1131.png"), {row->width() / 2, row->height() / 2}, 0, kDoneTag);
    mark->setVisible(done[i] != 0);
  }
}

}  // namespace management
