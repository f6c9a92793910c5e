#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace generals {
namespace {

// The rules of the appointment stage.
class GeneralAppointStageInstructDialog : public ModalLayer {
 public:
  GeneralAppointStageInstructDialog() {
    withFiles(this, {{"UI/a/a126{5..7}.png"}}, &GeneralAppointStageInstructDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok, Fail::Remove)) initUI();
  }

 private:
  void initUI() {
    addFrame({.back = "UI/a/a1265.png", .close = "c272", .closeInset = 10});
    const auto [width, height] = background->contentSize();
    label(background, "generalAppoint.instruct0", {width / 2, height - 14}, 18, kCream);
    addSection("generalAppoint.instruct1", height - 50);
    for (int line = 1; line <= 8; ++line) addLine(line, 350 - 28 * (line - 1));
    addSection("generalAppoint.instruct2", 105);
    addLine(9, 70);
    addLine(10, 42);
  }

  void addSection(const char* caption, float y) {
    Sprite* bar = picture(background, "UI/a/a1266.png", {0, y}, kLeft);
    label(bar, caption, {10, bar->height() / 2}, 16, {242, 215, 163}, kLeft);
  }

  void addLine(int number, float y) {
    Sprite* bullet = picture(background, "UI/a/a1267.png", {20, y});
    label(bullet, gameText(strf("generalAppoint.instruct.text%d", number)), {20, bullet->height() / 2}, 16, kWhite,
          kLeft);
  }
};

const Door kDoor = door<GeneralAppointStageInstructDialog>("GeneralAppointStageInstructDialog");

}  // namespace
}  // namespace generals
