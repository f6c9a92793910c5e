#include "activity/season_pass/task_tab.h"

#include "activity/season_pass/pass_data.h"
#include "protocol/requests/activities.h"
#include "state/globel_value.h"
#include "ui/entries/shortcuts.h"
#include "ui/kit/animations.h"

namespace activity {
namespace {

using namespace Protocol;
using Self = PassportTaskLayer;

constexpr i32 kTaken = -1;
constexpr int kTopZ = 255;
constexpr float kButtonX = 600;
constexpr Colour kPale{255, 255, 176};
constexpr const char* kRowPicture = "UI/a/a668_1.png";

void addTaskRewards(Label* caption, XmlRecord task) {
  Vec at{caption->width() + 40, 10};
  for (XmlRecord reward : task.children("Reward")) {
    const RewardRow row =
        lookedUp({u32(reward.integer("costType")), u32(reward.integer("multiplyLv")), u32(reward.integer("num"))});
    if (!row.picture.empty()) {
      caption->add(bareIcon(row, 48), at);
      label(caption, reward.text("value"), at - Vec{0, 40}, 12, kWhite, kBottom);
    }
    at.x += 50;
  }
}

}  // namespace

const PassTasks kDayTasks{true,
                          GlobelValue::s_passportDaylyTaskInfo.tasks,
                          PassportTZData::getDayTaskInfo,
                          Packet_S2C_PassportDaylyTaskInfo::kId,
                          "passport.text21",
                          "passport.text26",
                          "c48",
                          "passport.text27",
                          kButtonX};
const PassTasks kWeekTasks{false,
                           GlobelValue::s_passportWeekTaskInfo.tasks,
                           PassportTZData::getWeekTaskInfo,
                           Packet_S2C_PassportWeekTaskInfo::kId,
                           "passport.text21_1",
                           "passport.text26_1",
                           "c235",
                           "passport.text25",
                           570};

bool hasTaskFinished(const PassTasks& kind) {
  return std::any_of(kind.tasks.begin(), kind.tasks.end(), [&](const PassPortTaskInfo& task) {
    const XmlRecord record = kind.record(task.taskId);
    return record && task.state >= record.integer("taskData");
  });
}

PassportTaskLayer::PassportTaskLayer(const PassTasks& kind) : kind_(kind) {
  Sprite* ground = picture(this, "UI/a/a393.png", {});
  ground->setPosition(ground->contentSize().centre() + Vec{10, 30});
  ground->setScaleY(0.89f);
  const Size row = spriteOf(kRowPicture)->contentSize();
  rows_ = list(this, {.pos = {50, 65},
                      .view = {ground->width() - 10, ground->height() - 90},
                      .grid = {.dy = row.height + 5, .x0 = row.width / 2, .y0 = row.height / 2},
                      .id = [this](int i) { return shown_[i].taskId; },
                      .cell = [this](int i) { return createSingleTask(shown_[i]); }});
  RefreshTasks();
  button(addMenuTo<MyMenu>(this, kTopZ), {"c48", "passport.onekey.finish", {80, 30}, kNoTag, 18, kPale},
         {this, &Self::ItemOneKeyCallBack});
  label(this, kind.hint, {770, 30}, 18, kPale, kRight);
  watchAnswers(this, {kind.listAnswer}, &Self::waitList);
  watchAnswers<Packet_S2C_PassportGetTaskReward>(this, &Self::waitClaimed);
}

// His progress and new tasks also come unasked.
void PassportTaskLayer::waitList(float) {
  if (take(this, {kind_.listAnswer})) RefreshTasks();
}

void PassportTaskLayer::RefreshTasks() {
  shown_ = kind_.tasks;
  std::erase_if(shown_, [this](const PassPortTaskInfo& task) { return !kind_.record(task.taskId); });
  rows_->reload(shown_.size());
}

Node* PassportTaskLayer::createSingleTask(const PassPortTaskInfo& task) {
  const XmlRecord record = kind_.record(task.taskId);
  Sprite* row = spriteOf(kRowPicture);
  const float middle = row->height() / 2;
  Sprite* frame = picture(row, "UI/a/a221.png", {70, middle});
  frame->add(bareIcon({.picture = "Image/TaskIcon/" + record.text("icon")}, 72), frame->contentSize().centre());
  const int target = record.integer("taskData");
  textBlock(row, record.text("detail") + strf("(%d/%d)", task.state == kTaken ? target : task.state, target),
            {75 + frame->width() / 2, middle}, 16, kWhite, {200, 0, Align::Left}, kLeft);
  addTaskRewards(label(row, "passport.text19", row->contentSize().centre(), 16), record);
  addButtons(row, task);
  return row;
}

void PassportTaskLayer::addButtons(Node* row, const PassPortTaskInfo& task) {
  const XmlRecord record = kind_.record(task.taskId);
  const float y = row->height() / 2;
  const int id = task.taskId;
  Menu* menu = listMenu(row);
  if (task.state == kTaken) {
    picture(row, "d892.png", {kButtonX, y});
  } else if (task.state >= record.integer("taskData")) {
    MenuItem* item =
        button(menu, {"c48", kind_.claimCaption, {kind_.claimX, y}, id, 18, kWhite}, {this, &Self::ItemGetReward});
    playForever(item, {"QT093_%04d.png", 12, 1}, item->contentSize().centre())->setScaleXY(1.6f, 0.65f);
  } else if (finishMode_) {
    button(menu, {kind_.finishLooks, "passport.finish.soon", {kButtonX, y}, id, 18, kWhite},
           {this, &Self::ItemFinishCallBack});
  } else {
    button(menu, {"c47", "passport.text24", {550, y}, record.integer("taskId"), 18, kWhite},
           {this, &Self::ItemGotoCallBack});
    button(menu, {.looks = "c450", .at = {635, y}, .tag = id}, {this, &Self::ItemRefreshCallback});
  }
}

void PassportTaskLayer::ItemOneKeyCallBack(Object* sender) {
  finishMode_ = !finishMode_;
  if (Label* caption = captionOf(static_cast<Node*>(sender)))
    caption->setText(gameText(finishMode_ ? "passport.onekey.cancel" : "passport.onekey.finish"));
  RefreshTasks();
}

void PassportTaskLayer::ItemGotoCallBack(Object* sender) {
  ancestor<ModalLayer>()->removeFromParent();
  MyFunctionOpen::sharedFunctionOpen()->OpenFunction(static_cast<Node*>(sender)->tag());
}

bool PassportTaskLayer::isUnderWay(int id) const {
  const int target = kind_.record(id).integer("taskData");
  return std::ranges::any_of(kind_.tasks, [=](const PassPortTaskInfo& task) {
    return int(task.taskId) == id && task.state != kTaken && task.state < target;
  });
}

// A task may be done while he is asked; then nothing is paid for it, and its reward stays.
void PassportTaskLayer::confirm(const char* text, int id, std::function<void()> then) {
  const auto yes = [this, id, then](bool) {
    if (isUnderWay(id)) then();
  };
  question(this, {.text = text, .form = Question::CentredBlock, .z = kTopZ, .yes = yes});
}

void PassportTaskLayer::ItemRefreshCallback(Object* sender) {
  const int id = static_cast<Node*>(sender)->tag();
  confirm(kind_.replaceQuestion, id, [this, id] {
    const auto send = [this](const Packet& request) { askThen(this, request, {kind_.listAnswer}, nullptr); };
    kind_.daily ? send(Packet_C2S_PassportRefreshDailyTask::of(id)) : send(Packet_C2S_PassportRefreshWeekTask::of(id));
  });
}

void PassportTaskLayer::ItemFinishCallBack(Object* sender) {
  if (i32(GlobelValue::s_passportInfo.secretOrders) <= 0) return toast("passport.onekey.finish.lack", kToastGreen);
  const int id = static_cast<Node*>(sender)->tag();
  confirm("passport.onekey.finish.tip", id, [this, id] {
    askThen(this, Packet_C2S_PassportUseSecretorder::of(id, kind_.daily), [this] { RefreshTasks(); });
  });
}

void PassportTaskLayer::ItemGetReward(Object* sender) {
  Packet_C2S_PassportGetTaskReward::of(kind_.daily, static_cast<Node*>(sender)->tag()).send();
}

// It names the task: he may have claimed another one since.
void PassportTaskLayer::waitClaimed(float) {
  if (!take<Packet_S2C_PassportGetTaskReward>(this)) return;
  const auto& claimed = GlobelValue::s_passportGetTaskReward;
  const auto row = std::ranges::find(shown_, claimed.taskId, &PassPortTaskInfo::taskId);
  if ((claimed.daily != 0) != kind_.daily || row == shown_.end()) return;
  Menu* menu = rows_->cell(row - shown_.begin())->child<Menu>();
  Node* item = menu->childByTag(claimed.taskId);
  if (!item) return;
  if (kind_.daily) {
    picture(menu->parent(), "d892.png", item->position());
  } else {
    button(menu, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "passport.text28", item->position(), kNoTag, 18, kWhite}, {})
        ->setEnabled(false);
  }
  item->removeFromParent();
}

}  // namespace activity
