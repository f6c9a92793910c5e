#include "generals/epiphany/stage_window.h"

namespace generals {
namespace {

// The epiphany of the third stage, which takes precious stones.
class CCThirdEpiphqnyDialog : public EpiphanyStage {
 public:
  explicit CCThirdEpiphqnyDialog(const Open& open) : EpiphanyStage(open) {
    epiphanyAt = {328, 346};
    withFiles(this, {{"UI/a/a401_4.png", "Image/ResType/meiri{09..11}.jpg"}}, &CCThirdEpiphqnyDialog::resCheck);
  }

 private:
  void addPage() override { addFrame({"UI/a/a401_4.png"}); }

  void addFoods(Menu* buttons) override {
    for (int i = 0; i < 3; ++i) {
      const int kind = kAmber + i;
      const std::string icon = strf("Image/ResType/meiri%02d.jpg", 9 + i);
      picture(this, icon, {140, rowY(i)});
      addBar(kind, "b41.png", strf("b41_%d.png", i + 1), {234, rowY(i)});
      picture(this, icon, {285 + 110 * i, kStockY});
      addStock(kind, this, {315 + 110 * i, kStockY});
      if (isOwned) createEatFoodButton(buttons, kind, {285 + 125 * i, kFoodButtonY});
    }
  }

  void offerSource(int) override { offerJar(); }
};

const Door kDoor = door(
    "CCThirdEpiphqnyDialog", [](const Open& o) -> Node* { return make<CCThirdEpiphqnyDialog>(o); },
    R"({"generalId": 1, "owned": true, "quality": 3})");

}  // namespace
}  // namespace generals
