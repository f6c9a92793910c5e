#include "campaign/map/campaign_scene.h"

namespace campaign {
namespace {

// Where the road forks: lets the player choose which of the open campaigns comes next.
class CCNextCampaginDialog : public ModalLayer {
 public:
  CCNextCampaginDialog(const std::vector<int>& campaignIds, int kind)
      : ModalLayer({.back = "UI/a/a317.png", .closeAt = {629, 339}}), kind_(kind) {
    label(this, "lk.nextcam.text1", {400, 290}, 18);
    for (int i = 0; i < std::ssize(campaignIds); ++i) {
      campaignButton(menu, campaignIds[i], {335 + 120 * i, 220}, {this, &CCNextCampaginDialog::menuCamEnterCallback});
    }
  }

  void menuCamEnterCallback(Object* sender) { goToCampaign(static_cast<Node*>(sender)->tag(), kind_); }

 private:
  int kind_;
};

const Door kDoor = door(
    "CCNextCampaginDialog",
    [](const Open& open) -> Node* {
      std::vector<int> ids;
      for (const Json::Value& id : jsonList(open.p, "campaignIds")) ids.push_back(intIn(id));
      return make<CCNextCampaginDialog>(ids, jsonInt(open.p, "type"));
    },
    R"({"campaignIds": [3, 36], "type": 1})");

}  // namespace
}  // namespace campaign
