/*
 * Shows up to three goals side by side, each as a button that leads to its reward or to the place
 * where it is done. A goal not yet reached turns the window into a detail view, whose button goes
 * where the task's type points. A reached goal asks the server for its reward, and the window
 * closes when the answer is there. The button tags carry the data from step to step: the task's
 * ident on a goal, the type on the detail button.
 */
#include "config/cost_types.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "daily/parts.h"
#include "daily/tasks/task_tables.h"
#include "protocol/requests/tasks.h"
#include "protocol/tasks.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/entries/entries.h"
#include "ui/entries/place.h"

using namespace Protocol;

namespace daily {
namespace {

using Goals = std::vector<NewTaskInfo>;

constexpr u8 kReached = 1;
constexpr int kWorldMapTasks[] = {4, 9}, kAreaMapTask = 31;
// The number of icons is also the limit on goals, because the constructor trims to it. The columns
// in addGoal must have as many entries.
constexpr const char* kGoalIcons[] = {"d808_2.png", "d808_1.png", "d808_3.png"};

// The window in which tasks of some types are done.
struct Way {
  std::vector<int> types;
  Place place;
  int level = 0;
  // May stay null only where neither a level nor a campaign is asked for, as it is shown when one
  // of them is lacking.
  const char* refusal = nullptr;
  int campaign = 0;  // that must have been passed
};

// The table is built anew on each call, because the guild tabs depend on whether the player has a
// guild now. The match is returned as a copy, since the table is local. For a type that isn't
// listed the result is empty, and chooseDoTask then leaves the window as it is.
std::optional<Way> wayOf(int type) {
  const std::vector<int> guildTabs = player::hasGuild() ? std::vector{22, 23, 24, 25} : std::vector{22};
  const Way ways[] = {
      {{1}, {"CampaginDialog"_door}},
      {{10}, tabPlace(14)},  // training
      {{13}, {.window = "CCMainCtiyDialog"_door, .p = jsonOf({{"id", 0}})}},
      {{16}, tabPlace(22, 50, guildTabs), 11, "targettask.tips11"},
      {{19, 21, 32, 39}, tabPlace(13)},  // generals
      {{28}, tabPlace(6)},               // appointment
      {{30}, {"CCDailyActiveLayer"_door}},
      {{34}, tabPlace(7)},                                  // research
      {{41}, tabPlace(37), 100, "targettask.tips100", 19},  // caravans
      {{42}, {"CCPlayJarDialog"_door}, 21, "targettask.tips20"},
      {{43}, {"CCHuntingDialog"_door}, 20, "targettask.tips20"},
      {{44}, {"CCWorkShopDialogNew"_door}, 35, "targettask.tips35"},
      {{45}, {"CCPatrolDialog"_door, 50, 21}, 60, "targettask.tips60"},
      {{46}, {.window = "CCChallengeCupDialog"_door, .p = jsonOf({{"value", 0}})}, 60, "targettask.tips60"},
  };
  for (const Way& way : ways) {
    if (holds(way.types, type)) return way;
  }
  return std::nullopt;
}

// A young lord's next goals: what each asks, the way there, and its reward.
class TargetTaskDialog : public ModalLayer {
 public:
  TargetTaskDialog(int count, Goals goals)
      : ModalLayer({.back = "UI/a/a340.png", .closeAt = {660, 380}}), goals_(std::move(goals)) {
    // A count of 5 with two goals gives 2, and a negative count gives 0. The result never exceeds
    // the present size, so resize only shortens.
    goals_.resize(std::clamp<int>(count, 0, std::min(goals_.size(), std::size(kGoalIcons))));
    heading_ = label(background, "targettask.head", {background->width() / 2, background->height() - 30}, 18);
    goalsMenu_ = addMenuTo(background, 10);
    withTaskTables(this, [this] {
      for (size_t i = 0; i < goals_.size(); ++i) addGoal(i);
    });
  }

  // The goals menu is hidden and the heading reused for the task's title. The new button carries
  // the type and not the id, as chooseDoTask needs nothing else.
  void chooseTask(Object* sender) {
    const XmlRecord task = StoreLookups::getTaskInfo(static_cast<Node*>(sender)->tag());
    const float middle = background->width() / 2;
    goalsMenu_->setVisible(false);
    heading_->setText(taskTitle(task));
    Sprite* panel = picture(background, "UI/a/a326.png", {middle, 150});
    textBlock(panel, taskDescription(task), panel->contentSize().centre(), 16, kWhite, {350, 0, Align::Left});
    const int type = task.integer("taskType");
    button(addMenuTo(background, 10), {"c68", TypeLookups::getTaskType(type).text("name"), {middle, 40}, type},
           {this, &TargetTaskDialog::chooseDoTask});
  }

  void chooseDoTask(Object* sender) {
    const int type = static_cast<Node*>(sender)->tag();
    // Map tasks are sorted out first, since they are features to enter and have no row in wayOf.
    if (type == kAreaMapTask) {
      enter(Feature::AreaMap, this);
    } else if (holds(kWorldMapTasks, type)) {
      enter(Feature::WorldMap, this);
      removeFromParent();
    } else if (const std::optional<Way> way = wayOf(type)) {
      // The window may be gone after this call, so what follows uses the local way and no members.
      removeFromParent();
      // Type 41, for example, needs city level 100 and campaign 19 passed. A campaign of 0 asks
      // for none.
      const bool locked = player::cityLevel() < way->level || (way->campaign && !player::pass(way->campaign));
      locked ? notice(way->refusal) : way->place.open();
    }
  }

  // Looks through the rewards before anything is sent, so a single one that doesn't fit its store
  // refuses the whole gift.
  void chooseGift(Object* sender) {
    const int id = static_cast<Node*>(sender)->tag();
    for (XmlRecord reward : StoreLookups::getTaskInfo(id).children("Reward")) {
      const int type = reward.integer("costType");
      if (type == cost_type::kSilver && tooMuchSilver(reward.integer64("value")))
        return toast("dialog.intensify.error3");
      if (type == cost_type::kFood && tooMuchFood(reward.integer64("value"))) return toast("world.reachFoodMax");
    }
    claimedId_ = id;
    logDebug("get gift ,targetTaskDialog.cpp 177 : %d ", id);
    ask(this, Packet_C2S_DrawNewTaskReward::of(id), &TargetTaskDialog::waitGift);
  }

  // The rows are gathered from claimedId_ while the window still stands. After removeFromParent
  // only these local rows are read.
  void waitGift(float) {
    if (!take<Packet_S2C_DrawNewTaskReward>(this)) return;
    std::vector<RewardRow> rows;
    for (XmlRecord reward : StoreLookups::getTaskInfo(claimedId_).children("Reward")) {
      if (auto row = oneOrAmount(reward.integer("costType"), reward.integer64("value"), Shorten::Never))
        rows.push_back(row);
    }
    removeFromParent();
    toast(rewardsText(rows), kToastGreen);
  }

 private:
  // An unknown task is skipped but keeps its index, so its column stays empty and the other goals
  // don't move.
  void addGoal(size_t index) {
    const XmlRecord task = StoreLookups::getTaskInfo(goals_[index].taskId);
    if (!task) return;
    const bool reached = goals_[index].taskState == kReached;
    const float columns[] = {100, background->width() / 2, background->width() - 100};
    MenuItem* item = button(goalsMenu_, {"c55", {}, {columns[index], 150}, task.ident()},
                            {this, reached ? &TargetTaskDialog::chooseGift : &TargetTaskDialog::chooseTask});
    picture(item, reached ? "d808_4.png" : kGoalIcons[index], {50, 50});
    label(item, reached ? gameText("targettask.getgift") : taskTitle(task), {50, 0}, 16);
  }

  Goals goals_;
  Label* heading_;
  Menu* goalsMenu_;
  int claimedId_ = 0;
};

// Goals carried by the opener come before the global ones. The constructor takes them by value, so
// trimming leaves the source whole.
const Door kDoor = door("TargetTaskDialog", [](const Open& open) -> Node* {
  const Goals& goals = open.carried<Goals>() ? *open.carried<Goals>() : GlobelValue::targetTask.tasks;
  return make<TargetTaskDialog>(jsonInt(open.p, "count", goals.size()), goals);
});

}  // namespace
}  // namespace daily
