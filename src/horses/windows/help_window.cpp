#include "horses/windows/views.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace horses {
namespace {

constexpr int kCloseTag = 200;

class CCHorseNoticeInstructionView : public InstructionView {
 public:
  CCHorseNoticeInstructionView() : InstructionView({.x = 110, .width = 550, .size = 16, .colour = kWhite}) {}
};

// The rules of the stable.
class HorseHelpDialog : public CCDialogUiExt<HorseHelpDialog> {
 public:
  void OnInit() override {
    Sprite* back = picture(this, "UI/a/a158.png", kScreenCentre);
    label(back, "horse.info.text27", {back->width() / 2, back->height() - 20}, 16, {250, 253, 179});
    button(addMenuTo<MyMenu>(back), {.looks = "c272", .at = {595, 380}, .tag = kCloseTag}, getHandler());
  }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {110, 60}, .size = {580, 340}, .pView = make<CCHorseNoticeInstructionView>()});
  }

  void OnClick(int) override { Close(); }
};

const Door kDoor = door<HorseHelpDialog>("HorseHelpDialog");

}  // namespace
}  // namespace horses
