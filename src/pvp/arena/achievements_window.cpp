#include "pvp/arena/arena_window.h"
#include "ui/kit/list.h"

using namespace Protocol;

namespace pvp {
namespace {

constexpr u32 kWithProgress = 1, kWithoutProgress = 2;
enum State : u32 { kNotReached = 1, kReached = 2, kClaimed = 3 };
constexpr Size kView{488, 369.6f};
constexpr float kRowPitch = 112;
constexpr Colour kInk{255, 253, 212};

std::string goalText(const AthleticsAchievementInfo& goal) {
  const u32 progress = GlobelValue::s_loadAthleticsAchievementInfo.progress;
  if (goal.kind == kWithoutProgress) return gameText("athletics.achievement.text6", goal.target);
  if (goal.kind != kWithProgress) return "";
  return gameText(progress < goal.target ? "athletics.achievement.text8" : "athletics.achievement.text5", goal.target,
                  progress);
}

// The arena's goals, each worth points once.
class CCAthleticsAchievement : public ModalLayer {
 public:
  explicit CCAthleticsAchievement(CCAthleticsDialog* owner) : owner_(owner) {
    withFiles(this, {{"UI/a/a160.png", "UI/a/a1246.png"}}, &CCAthleticsAchievement::ResCheck);
  }

  void ResCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a1246.png", .close = "c272", .closeInset = 20});
    for (int column = 0; float x : {90, 245, 420})
      label(background, gameText(strf("athletics.achievement.text%d", column++)), {x, background->height() - 35}, 20,
            kSand);
    ask(this, Packet_C2S_AthleticsIntergralSystem(), &CCAthleticsAchievement::loadAchievementInfo);
  }

  void loadAchievementInfo(float) {
    if (!take<Packet_S2C_LoadAthleticsAchievementInfo>(this, {.keep = true})) return;
    const auto goals = GlobelValue::s_loadAthleticsAchievementInfo.achievements;
    list(background, {.pos = {7, 15},
                      .view = kView,
                      .grid = {.dy = kRowPitch, .x0 = kView.width / 2, .y0 = kRowPitch / 2},
                      .count = int(goals.size()),
                      .cell = [this, goals](int i) { return createItem(goals[i]); }});
  }

  Node* createItem(const AthleticsAchievementInfo& goal) {
    Sprite* row = spriteOf("UI/a/a160.png");
    const float middle = row->height() / 2;
    label(row, goalText(goal), {75, middle}, 18, kInk);
    label(row, gameText("athletics.achievement.text7", goal.reward), {row->width() / 2 + 10, middle}, 18, kInk);
    const char* caption = goal.state == kClaimed ? "athletics.achievement.text4" : "athletics.achievement.text3";
    button(listMenu(row),
           {.looks = {"c235_1.png", "c235_2.png", "c235_3.png"}, .text = caption, .at = {408, middle}, .size = 20},
           {this, [this, goal](Object* sender) { claim(goal, static_cast<MenuItem*>(sender)); }})
        ->setEnabled(goal.state == kReached);
    return row;
  }

 private:
  void claim(const AthleticsAchievementInfo& goal, MenuItem* item) {
    item->setEnabled(false);
    captionOf(item)->setText(gameText("athletics.achievement.text4"));
    askThen(this, Packet_C2S_AthleticsRewardAchievement::of(goal.kind, goal.index), [this] {
      if (owner_) owner_->RefreshInfo();
    });
  }

  Weak<CCAthleticsDialog> owner_;
};

const Door kDoor = door("CCAthleticsAchievement", [](const Open& open) -> Node* {
  return make<CCAthleticsAchievement>(dynamic_cast<CCAthleticsDialog*>(open.opener));
});

}  // namespace
}  // namespace pvp
