#include "activity/special_battle/rebel_board.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace activity {

// Lets the player pick the reward that a slot of the special battle holds.
class CCSpecialBattleSelectRewardDialog : public CCDialogUiExt<CCSpecialBattleSelectRewardDialog> {
 public:
  void OnInit() override {
    picture(this, "UI/a/a518.png", kScreenCentre);
    Menu* menu = addMenuTo(this, 1000);
    for (const Json::Value& candidate : jsonList(m_json, "rwardStr")) addCandidate(menu, candidate);
    rewardItemCallback(jsonInt(m_json, "curIndex"));
    button(menu, {"c235", "dialog.specialBattle.text8", {400, 90}, 1, 16, {255, 249, 162}},
           {this, &CCSpecialBattleSelectRewardDialog::confirm});
  }

 private:
  void addCandidate(Menu* menu, const Json::Value& candidate) {
    const int index = marks_.size();
    const Button look{.looks = "c54_1.png", .at = {index % 4 * 100 + 280, 350 - index / 4 * 100}, .tag = index, .z = 1};
    SpriteItem* item = button(menu, look, {this, [=, this] { rewardItemCallback(index); }});
    item->normalImage()->setScale(0.752f);
    const Vec middle = item->contentSize().centre() - Vec{15, 15};
    item->add(rewardCell({.picture = jsonText(candidate, "img")}, {63, 63}), middle, 1);
    label(item, jsonText(candidate, "name") + "*" + jsonText(candidate, "num"), {item->width() / 2, -20}, 16,
          {0, 255, 0});
    marks_.emplace_back(picture(item, "c51.png", middle, kCentre, 666))->setVisible(false);
  }

  void rewardItemCallback(int index) {
    if (index < 0 || index >= std::ssize(marks_)) return;
    if (chosen_) marks_[*chosen_]->setVisible(false);
    marks_[index]->setVisible(true);
    chosen_ = index;
  }

  void confirm() {
    if (chosen_ && RebelBoard::pThis) RebelBoard::pThis->changeReward(*chosen_);
    removeFromParent();
  }

  std::vector<Sprite*> marks_;
  std::optional<int> chosen_;
};

static const Door kDoor = door<CCSpecialBattleSelectRewardDialog>(
    "CCSpecialBattleSelectRewardDialog",
    R"({"curIndex": "1", "rwardStr": [{"img": "Image/Item/item1021.png", "name": "精铁", "num": "5"},
                                      {"img": "Image/Item/item1031.png", "name": "归元丹", "num": "2"}]})");

}  // namespace activity
