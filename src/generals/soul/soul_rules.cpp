#include "generals/soul/soul_sub_dialog.h"

namespace generals {
namespace {

constexpr int kCloseTag = 1;

// The text of the rules, which scrolls.
class CCNewGeneralSoulInstructionView : public CCDialogViewUiExt {
 public:
  using CCDialogViewUiExt::OnInit;

  void OnInit(float& extent, bool&) override {
    const Label* text = addMultiLineLabel(m_pContentNode, game_str("generalsoul.instruction4"), 705, {30, 10}, kWhite,
                                          Align::Left, 16, kTopLeft);
    extent += text->height() + 35;
  }
};

// Explains the soul beasts.
class CCNewGeneralSoulInstructionDialog : public SoulSubDialog<CCNewGeneralSoulInstructionDialog> {
 public:
  void OnInit() override {
    button(beginBuild(), {.looks = "c272", .at = {768, 423}, .tag = kCloseTag}, getHandler());
    Sprite* background = picture(this, "UI/a/a654.png", kScreenCentre);
    label(background, "generalsoul.instruction2", {background->width() / 2, background->height() - 13}, 16,
          {255, 255, 176});
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.bRestoreOffset = true,
                     .pos = {40, 60},
                     .size = {725, 340},
                     .pView = make<CCNewGeneralSoulInstructionView>()});
  }

  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }
};

const Door kDoor = door<CCNewGeneralSoulInstructionDialog>("CCNewGeneralSoulInstructionDialog");

}  // namespace
}  // namespace generals
