#include "army/dispatch/task_pieces.h"

#include "state/military_office.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/resources/resource_manager.h"

namespace army {
namespace {

constexpr float kRewardSide = 70;
constexpr Vec kNameOffset{0, -45};

void addMaterial(Node* parent, XmlRecord reward, Vec at) {
  const int id = reward.integer("value");
  parent->add(materialPicture(CCDataTools::getShipImagePath(id), kRewardSide), at);
  label(parent, std::to_string(materialPaid(reward.integer("num"))), at + Vec{kRewardSide, -kRewardSide} / 2, 16,
        kWhite, kBottomRight);
  label(parent, CCDataTools::getMaterialName(id), at + kNameOffset, 16, kTaskInk);
}

void addBonus(Node* parent, XmlRecord reward, Vec at) {
  parent->add(materialPicture("Image/Material/JRBD_020.png", kRewardSide), at);
  label(parent, gameText("MilitaryDispatch.reward2.rate", reward.number("rate") * 100), at + Vec{0, kRewardSide / 2},
        16, {27, 255, 10}, kTop);
  label(parent, "MilitaryDispatch.reward2.name", at + kNameOffset, 16, kTaskInk);
}

}  // namespace

i64 materialPaid(i64 ofTable) { return ofTable * (1000 + player::buildingLevel(player::kMilitaryOffice)) / 1000; }

XmlRecords taskRewards(int quality) { return CMilitaryMgr::getDispatchRewardInfo(quality).children("Reward"); }

void addTaskRewards(Node* parent, int quality, Vec materialAt, Vec bonusAt) {
  const XmlRecords rewards = taskRewards(quality);
  for (XmlRecord reward : {rewards[0], rewards[1]}) {
    if (reward.integer("costType") == kMaterialReward) addMaterial(parent, reward, materialAt);
    if (reward.integer("costType") == kBonusReward) addBonus(parent, reward, bonusAt);
  }
}

std::string rewardShareText(int quality, int fulfilled) {
  const double share = CMilitaryMgr::getDispatchRewardCount(quality, fulfilled);
  return gameText("MilitaryDispatch.chooseGeneral.reward") + TextTools::doubleToString(share * 100) + "%";
}

Sprite* getSoldierTypeSprite(int type) {
  const std::string frame = CCDataTools::getBattleFlagSoldierPath(type);
  return frame.empty() ? make<Sprite>() : spriteOf(frame);
}

Sprite* materialPicture(const std::string& file, float side) {
  Sprite* sprite = resources().spriteWithFile(file, CCReourceManager::kStandByPicture);
  sprite->stretchTo({side, side});
  return sprite;
}

}  // namespace army
