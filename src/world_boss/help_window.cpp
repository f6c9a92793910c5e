#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace world_boss {

class WorldBossBattleHelpView : public CCDialogViewUiExt {
 public:
  using CCDialogViewUiExt::OnInit;

  void OnInit(float& extent, bool&) override {
    const Label* rules = textBlock(m_pContentNode, "world.boss.battle.help.text02", {110, 10}, 14, {255, 254, 210},
                                   {705, 0, Align::Left}, kTopLeft);
    extent += int(rules->height()) + 35;
  }
};

// The rules of the fight.
class WorldBossBattleHelp : public CCDialogUiExt<WorldBossBattleHelp> {
 public:
  void OnInit() override {
    Sprite* panel = picture(this, "UI/a/a158.png", kScreenCentre);
    label(panel, "world.boss.battle.help.text01", {panel->width() / 2, panel->height() - 20}, 16, {250, 251, 163});
    button(addMenuTo(panel), {.looks = "c272", .at = {595, 380}}, {this, [this] { Close(); }});
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {110, 60}, .size = {580, 340}, .pView = make<WorldBossBattleHelpView>()});
  }
};

static const Door kDoor = door<WorldBossBattleHelp>("WorldBossBattleHelp");

}  // namespace world_boss
