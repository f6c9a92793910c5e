#include "ui/kit/kit.h"

namespace campaign {
namespace {

constexpr int kFirstRule = 6, kLastRule = 11;

// The rules of the elite campaign.
class CCSuperCampaignIntroDialog : public ModalLayer {
 public:
  CCSuperCampaignIntroDialog() : ModalLayer({.back = "UI/a/a495.png", .close = nullptr}) {
    picture(this, "UI/a/a494.png", {400, 400})->stretchTo({316, 32});
    label(this, "dialog.supercampaign.text5", {400, 400}, 18, kPaleYellow);
    for (int rule = kFirstRule; rule <= kLastRule; ++rule) {
      label(this, gameText("dialog.supercampaign.newtext" + std::to_string(rule)),
            {180, 360 - 30 * (rule - kFirstRule)}, 16, kWhite, kLeft);
    }
    button(menu, {"c48", "dialog.supercampaign.text12", {400, 130}}, {this, &ModalLayer::menuCloseCallback});
  }
};

const Door kDoor = door<CCSuperCampaignIntroDialog>("CCSuperCampaignIntroDialog");

}  // namespace
}  // namespace campaign
