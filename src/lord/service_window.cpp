#include "lord/colours.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace lord {
namespace {

constexpr const char* kBack = "UI/a/a1063.png";

// How to reach the customer service.
class CCServiceMMDialog : public ModalLayer {
 public:
  CCServiceMMDialog() { withFiles(this, {{kBack}}, &CCServiceMMDialog::resCheck); }

  void resCheck(bool ok, int) {
    if (loaded(this, ok)) initUI();
  }

  void initUI() {
    addFrame({.back = kBack, .close = nullptr});
    const Vec middle = background->contentSize().centre();
    label(background, "serviceMM.title", {middle.x, background->height() - 35}, 16, kPaleYellow);
    picture(background, "f_word.png", middle);
    button(addMenuTo(background, 1), {"c48", "serviceMM.btn.close", {middle.x, 60}, kNoTag, 18, kStraw},
           {this, &CCServiceMMDialog::removeCallBack});
  }

  void removeCallBack() { removeFromParent(); }
};

const Door kDoor = door<CCServiceMMDialog>("CCServiceMMDialog");

}  // namespace
}  // namespace lord
