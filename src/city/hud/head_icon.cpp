#include "city/hud/head_icon.h"

#include "city/hud/hud_windows.h"
#include "protocol/master.h"
#include "state/globel_value.h"
#include "state/lord_level.h"
#include "ui/data_tools.h"
#include "ui/kit/pieces.h"
#include "ui/resources/resource_manager.h"

namespace city {
namespace {

const Door kDoor = door<MyHeadIcon>("MyHeadIcon");
constexpr HudWindow kPlayerInfo{"CCPlayerInfoDialog"_door};

constexpr const char* kStandBy = CCReourceManager::kStandByPicture;
constexpr std::string_view kNoHead = "Image/";

int masterLevel() { return i16(GlobelValue::s_loadMasterExp.level); }

}  // namespace

MyHeadIcon::MyHeadIcon() {
  initFromFrameImage("f214_1.png", "f214_1.png", nullptr, {});
  const Vec middle = contentSize().centre();
  ring_ = add(make<ProgressTimer>(spriteOf("UI/f214_2.png"), ProgressTimer::Kind::Clockwise), middle, 0, kRingTag);
  levelLabel_ = add(labelOf("", 14, {51, 204, 255}), middle - Vec{0, 15}, 0, kLevelTag);
  const std::string path = CCDataTools::getMasterHeadIconPath();
  head_ = add(path == kNoHead ? spriteOf(kStandBy) : resources().spriteWithFile(path, kStandBy), middle, -1);
  head_->setScale(0.57f);
  updateExp();
  schedule(&MyHeadIcon::waitMsg);
}

void MyHeadIcon::activate() {
  if (enabled()) kPlayerInfo.open();
}

void MyHeadIcon::updateExp() {
  ring_->setPercent(100.f * i32(GlobelValue::s_loadMasterExp.exp) / std::max(lordLevelExperience(masterLevel()), 1));
}

void MyHeadIcon::updateMasterLvl(int level) {
  if (std::exchange(shownLevel_, level) == level) return;
  levelLabel_->setText(gameText("playerinfo.accname") + ":" + std::to_string(level));
}

void MyHeadIcon::waitMsg(float) {
  updateMasterLvl(masterLevel());
  if (std::exchange(GlobelValue::s_isNeedUpdateExp, false)) updateExp();
  if (!std::exchange(GlobelValue::s_changeMasterHead, false)) return;
  if (const std::string path = CCDataTools::getMasterHeadIconPath(); path == kNoHead) {
    head_->setFrameNamed(kStandBy);
  } else {
    resources().spriteChangeFile(head_, path, kStandBy);
  }
}

}  // namespace city
