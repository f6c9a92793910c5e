#include "family/beauties/beauty_tab.h"
#include "family/beauties/search_screen.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace family {

// The women whom the player has won.
class IntimateDialog : public WonBeautiesTab {
 public:
  IntimateDialog() : WonBeautiesTab(false) {}

 private:
  void init() override {
    button(buttons, {"c47", "wifeandson.saybaybay", {60, 35}}, {this, &IntimateDialog::byeCallback});
    button(buttons, {"c47", "wifeandson.saybaybayExt", {170, 35}}, {this, &IntimateDialog::byeCallbackExt1});
    addOneKeyButton();
    addHelpAndBack(230, 740);
    picture(picture(this, "UI/a/a475.png", {520, 250}, kCentre, 3), "UI/a/a473.png", {265, 32});
    Node* birth = GlobelValue::isHasNewChild == 1 ? makeWindow("NewChildBornLayer"_door, {.opener = this}) : nullptr;
    if (!birth) {
      TalkFindLayer::replace(nullptr, this);
    } else if (!birth->parent()) {
      add(birth, {}, BeatyTalkLayer::kZ);
    }
    refreshWoman();
  }
};

static const Door kDoor = door<IntimateDialog>("IntimateDialog");

}  // namespace family
