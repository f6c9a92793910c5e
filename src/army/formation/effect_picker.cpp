#include "army/formation/effect_picker.h"

#include "army/formation/formation_window.h"
#include "protocol/beauties.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace army {
namespace {

constexpr int kEffects = 6, kChosenTag = 331;
constexpr Vec kTitleAt{65, 110};

int effectOf(const BosomFriendInfo& beauty) {
  return CCDataTools::getGirlProperty(std::to_string(beauty.npcId)).integer("attrType");
}

}  // namespace

BosomEffectSelcetNode* BosomEffectSelcetNode::create() {
  auto* picker = make<BosomEffectSelcetNode>();
  withFiles(picker, {{"UI/a/a1163.png"}}, &BosomEffectSelcetNode::resCheck);
  return picker;
}

void BosomEffectSelcetNode::resCheck(bool ok, int) {
  if (loaded(this, ok, Fail::Remove)) initUI();
}

void BosomEffectSelcetNode::initUI() {
  picture(this, "UI/a/a1163.png", kTitleAt)->stretchTo({125, 32});
  label(this, "changeformation.zhiji.attr", kTitleAt, 18);
  Menu* menu = addMenuTo(this);
  for (int i = 0; i < kEffects; ++i) {
    MenuItem* item = button(menu,
                            {.looks = {"c350_1.png", "c350_2.png", "c350_3.png"},
                             .at = {i % 2 == 0 ? 35 : 95, 80 - 30 * (i / 2)},
                             .tag = i + 1},
                            {this, &BosomEffectSelcetNode::ItemEffectCallback});
    item->stretchTo({67, 46});
    const Vec middle = item->contentSize().centre();
    item->add(spriteOf("c350_2.png"), middle, 1, kChosenTag)->setVisible(false);
    picture(item, CCDataTools::getBattleFlagEffectPath(i + 1), middle, kCentre, 2)
        ->setScaleXY(1 / item->scaleX(), 1 / item->scaleY());
    buttons_.push_back(item);
  }
  checkAllBosom();
}

void BosomEffectSelcetNode::checkAllBosom() {
  std::set<int> given;
  for (const BosomFriendInfo& beauty : GlobelValue::bosomFriendInfo.friends) given.insert(effectOf(beauty));
  for (MenuItem* item : buttons_) {
    item->setEnabled(given.contains(item->tag()));
    if (!item->enabled()) setChooseState(item, false);
  }
}

void BosomEffectSelcetNode::setChooseState(Node* button, bool chosen) {
  button->childByTag(kChosenTag)->setVisible(chosen);
}

bool BosomEffectSelcetNode::getChooseState(const Node* button) { return button->childByTag(kChosenTag)->visible(); }

void BosomEffectSelcetNode::ItemEffectCallback(Object* sender) {
  for (MenuItem* item : buttons_) setChooseState(item, item == sender && !getChooseState(item));
  resetBosom();
}

void BosomEffectSelcetNode::chooseNone() {
  for (MenuItem* item : buttons_) setChooseState(item, false);
}

void BosomEffectSelcetNode::resetBosom() {
  Packet_S2C_BosomFriendInfo shown = GlobelValue::bosomFriendInfo;
  const auto chosen = std::find_if(buttons_.begin(), buttons_.end(), getChooseState);
  if (chosen != buttons_.end())
    std::erase_if(shown.friends, [&](const BosomFriendInfo& beauty) { return effectOf(beauty) != (*chosen)->tag(); });
  if (auto* window = dynamic_cast<CCFormationDialog*>(parent())) window->generalsPanel()->updateBosomFriend(shown);
}

}  // namespace army
