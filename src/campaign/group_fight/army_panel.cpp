#include "campaign/group_fight/army_panel.h"

#include "campaign/attack/army_sheet.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

namespace campaign {
namespace {

constexpr int kMaterialReward = 24;

Run dropOf(XmlRecord army) {
  if (const XmlRecord drop = army.child("DropItem")) {
    const XmlRecord item = CCDataTools::getItemInfo(drop.integer("itemId"));
    return {item.text("name"), qualityColour(item.integer("qualityType"))};
  }
  const XmlRecord reward = army.child("Reward");
  if (reward.integer("costType") != kMaterialReward) return {};
  return {CCDataTools::getMaterialInfo(reward.integer("value")).text("name")};
}

}  // namespace

ArmyGroupInfo::ArmyGroupInfo() {
  picture(this, "UI/a/a127.png", {}, kBottomLeft);
  for (int i = 0; i < std::ssize(values_); ++i) {
    Sprite* row = picture(this, "UI/a/a129.png", {100, 333 - 35 * i});
    label(row, gameText("dialog.af.info" + std::to_string(i)), {45, row->height() / 2}, 15);
    values_[i] = label(row, {}, {128, row->height() / 2}, 15);
  }
  updateInfo();
}

void ArmyGroupInfo::updateInfo() {
  const XmlRecord army = GlobelValue::army, legion = army.child("Legion"), item = army.child("DropItem");
  const Run values[] = {
      {army.text("name"), kPaleYellow},
      {CCDataTools::getTeamType(legion.integer("teamType")).text("name"), kPaleYellow},
      {army.text("level"), kPaleYellow},
      {legion.text("maxVictory"), kPaleYellow},
      {army.text("baseMerit"), kPaleYellow},
      {std::to_string(CCDataTools::mySplit(army.text("troops"), ',').size()), kPaleYellow},
      {legion.text("minPlayer") + "-" + legion.text("maxPlayer"), {51, 204, 0}},
      dropOf(army),
      {chanceOf(item ? item : army.child("Reward")), kPaleYellow},
  };
  for (size_t i = 0; i < values_.size(); ++i) {
    values_[i]->setText(values[i].text.str());
    values_[i]->setColour(values[i].colour);
  }
}

}  // namespace campaign
