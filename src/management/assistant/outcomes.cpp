#include "management/assistant/assistant_window.h"
#include "management/assistant/chores.h"
#include "management/assistant/option_chooser.h"
#include "management/assistant/options.h"
#include "ui/data_tools.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/scroll_views.h"

namespace management {
namespace {

using Data = GameAssistantDataNew;

constexpr Size kOutcomeView{510, 270}, kStripView{400, 70};
constexpr float kOutcomeHeight = 85, kIconStep = 65;

std::map<std::string, i64> totalsByPicture(int type) {
  std::map<std::string, i64> totals;
  for (const SReward& reward : getRewards(type)) {
    const auto shown = CCDataTools::getRewardIconPathAndNameAndCount3(reward.type, reward.amount, false);
    if (shown.size() < 3 || shown[0].empty()) continue;
    logDebug("costType=%d,value=%lld,num=%d,path=%s", reward.type, (long long)reward.amount, int(reward.count),
             shown[0].c_str());
    const i64 written = cappedProduct(config::toInt64(shown[2]), shown[2].ends_with('W') ? 10000 : 1);
    const i64 amount = reward.count > 0 ? reward.count : written;
    if (amount != 0) totals[shown[0]] = cappedSum(totals[shown[0]], amount);
  }
  return totals;
}

void addRewardStrip(Node* row, int type) {
  const auto totals = totalsByPicture(type);
  auto* strip = row->add(make<CCScrollViewFix>(kStripView), {100, 5});
  strip->setDirection(ScrollView::kHorizontal);
  strip->setContentSize({std::max(kIconStep * totals.size(), kStripView.width), kStripView.height});
  float x = 0;
  for (const auto& [path, total] : totals) {
    strip->container()->add(resources().spriteWithFile(path), {x + 30, 35})->stretchTo({60, 60});
    label(strip->container(), std::to_string(total), {x + 60, 5}, 12, kWhite, {1, 0});
    x += kIconStep;
  }
}

// What each chore of a run has brought, as the answers come in; or the last run once more.
class GameAssistantAutoLayer : public ModalLayer {
 public:
  explicit GameAssistantAutoLayer(OutcomeMode mode) : mode_(mode) {
    withFiles(this, {{"UI/a/a173.png", "UI/a/a1132.png", "UI/a/a1133.png"}}, &GameAssistantAutoLayer::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

  void waitAssistResult(float) {
    if (Data::assistResults.empty()) return;
    ShowReward(Data::assistResults.begin()->first);
    Data::assistResults.erase(Data::assistResults.begin());
  }

 private:
  void initUI() {
    addFrame({.back = "UI/a/a173.png", .close = nullptr});
    const auto [wide, high] = background->contentSize();
    label(background, "gameAssist.new.autoFinish", {wide / 2, high - 12}, 14);
    view_ = background->add(make<CCScrollViewFix>(kOutcomeView), {20, 65});
    view_->setDirection(ScrollView::kVertical);
    rows_ = view_->container()->add(make<Node>(), {});
    button(addMenuTo(background, 10), {"c47", "button.sure", {wide / 2, 40}, 1, 16},
           {this, &GameAssistantAutoLayer::ItemMenuCallback});
    mode_ == OutcomeMode::Run ? Begin() : ShowLog();
  }

  void Begin() {
    Data::assistResults.clear();
    Data::assistLog.clear();
    for (int type : Data::choresOfHisLevel()) {
      if (isOn(type, kSaved) && Data::assistStats[type] == 0) PerformAssistAction(type);
    }
    schedule(&GameAssistantAutoLayer::waitAssistResult);
  }

  static void PerformAssistAction(int type) {
    if (const auto request = choreRequest(type)) request->send();
  }

  void ShowLog() {
    for (const auto& entry : Data::assistLog) ShowReward(entry.first);
  }

  void ShowReward(int type) {
    rows_->add(CreateSingleAction(type), {255, -used_ - 42});
    used_ += kOutcomeHeight;
    const float high = std::max(used_, kOutcomeView.height);
    rows_->setY(high);
    view_->setContentSize({kOutcomeView.width, high});
    view_->setContentOffset({});
  }

  static Node* CreateSingleAction(int type) {
    Sprite* row = spriteOf("UI/a/a1133.png");
    const float middle = row->height() / 2;
    picture(row, "UI/a/a1132.png", {45, middle});
    label(row, CCDataTools::getAssistantData(type).text("name"), {45, middle}, 16);
    const auto result = Data::assistResults.find(type);
    if (result != Data::assistResults.end() && result->second != 0) {
      label(row, numberedText("gameAssist.new.err", result->second), {300, middle}, 16, kRed);
    } else {
      addRewardStrip(row, type);
    }
    return row;
  }

  void ItemMenuCallback() {
    if (auto* chores = findNamed<GameAssistantDialogNew>(GameAssistantDialogNew::kName)) chores->CheckState();
    removeFromParent();
  }

  OutcomeMode mode_;
  float used_ = 0;
  CCScrollViewFix* view_ = nullptr;
  Node* rows_ = nullptr;
};

const Door kDoor = door(
    "GameAssistantAutoLayer",
    [](const Open& open) -> Node* { return make<GameAssistantAutoLayer>(OutcomeMode(jsonInt(open.p, "mode"))); },
    R"({"mode": 1})");

}  // namespace
}  // namespace management
