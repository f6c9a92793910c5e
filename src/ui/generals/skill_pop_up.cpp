#include "ui/generals/skill_pop_up.h"

#include "config/lookups/skill_lookups.h"
#include "config/lookups/store_lookups.h"
#include "protocol/battle.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "ui/generals/info_column.h"
#include "ui/generals/info_list.h"
#include "ui/kit/kit.h"
#include "ui/kit/replay.h"

namespace {

constexpr float kTextWidth = 385, kBorder = 3;
constexpr Colour kButtonInk{255, 255, 176};

Node* frameOf(float height) {
  auto* frame = make<NineSlice>(spriteOf("UI/a/a328.png")->frame());
  const Size whole = frame->contentSize();
  frame->setMiddle({{kBorder, kBorder}, {whole.width - 2 * kBorder, whole.height - 2 * kBorder}});
  frame->setContentSize({whole.width > 0 ? whole.width : kTextWidth, height});
  return frame;
}

Node* popUpFor(const Open& open) {
  CCSkillInfoDialog* popUp;
  if (const int generalId = jsonInt(open.p, "generalId")) {
    popUp = make<CCSkillInfoDialog>(dynamic_cast<CCGeneralInfoPanelNew*>(open.opener), generalId);
  } else {
    popUp = make<CCSkillInfoDialog>();
    popUp->showSkillInfo(jsonInt(open.p, "skillId"), jsonInt(open.p, "level"), false);
  }
  if (popUp->isEmpty()) popUp->runAction(act::remove());  // no touch would ever close it
  return popUp;
}

const Door kDoor = door("CCSkillInfoDialog", popUpFor, R"({"generalId": 1})");

}  // namespace

CCSkillInfoDialog::CCSkillInfoDialog(CCGeneralInfoPanelNew* card, int generalId)
    : card_(card ? card->infoList : nullptr), generalId_(generalId) {
  const XmlRecord general = StoreLookups::getGeneralInfo(generalId);
  if (!general) return;
  const auto* own = roster::findGeneral(generalId);
  showSkillInfo(own ? own->skillId : general.integer("skillId"), own ? own->skillLevel : 0, true);
}

void CCSkillInfoDialog::showSkillInfo(int skillId, int level, bool withDemonstration) {
  const XmlRecord skill = StoreLookups::getSkillInfo(skillId);
  if (!skill) return;
  fitToScreen(this);
  claimTouches(0, true);
  removeAllChildren();

  Label* description = labelOf(SkillLookups::getSkillTotalDesByIdAndLvl(skillId, level, skill.text("tooltip")), 14,
                               kWhite, {kTextWidth, 0, Align::Left});
  const int height = description->height();
  frame_ = add(frameOf(height + 110), kScreenCentre);
  const float middle = frame_->width() / 2;
  label(frame_, skill.text("name"), {middle, frame_->height() - 20}, 18, {19, 135, 221});
  frame_->add(description, {middle, height / 2 + 70}, 1);
  if (!withDemonstration) return;

  Menu* menu = addMenuTo(frame_, 2);
  const TapCallback tap{this, &CCSkillInfoDialog::menuCallBack};
  const Looks looks{"c47_1.png", "c47_2.png", "c47_3.png"};
  button(menu, {looks, "dialog.general.showSkill", {middle - 100, 35}, 1, 15, kButtonInk}, tap);
  button(menu, {looks, "dialog.general.showSkill100", {middle + 100, 35}, 100, 15, kButtonInk}, tap);
}

void CCSkillInfoDialog::menuCallBack(Object* sender) {
  const auto* item = dynamic_cast<Node*>(sender);
  if (!item) return;
  ask(this, Protocol::Packet_C2S_GeneralBattleDemo::of(generalId_, item->tag()), &CCSkillInfoDialog::runBattleSence);
}

void CCSkillInfoDialog::runBattleSence(float) {
  if (!take<Protocol::Packet_S2C_BattleRes>(this)) return;
  playReport(Replay::announced());
  if (card_) card_->closeDialog();
  closeDialog();
}

bool CCSkillInfoDialog::onTouchBegan(const Touch& touch) {
  if (frame_ && frame_->containsWorldPoint(touch.location)) return true;
  closeDialog();
  return false;
}
