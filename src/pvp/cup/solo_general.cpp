#include "pvp/cup/solo_general.h"

#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "pvp/arena/arena.h"
#include "state/generals.h"
#include "ui/data_tools.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/general_tools.h"

namespace pvp {
namespace {

constexpr int kPickerZ = 111, kPickerForCup = 2;

}  // namespace

CCSoloGeneral::CCSoloGeneral() {
  Sprite* frame = picture(this, "UI/a/a649.png", {});
  label(frame, "dialog.challenge.text48", {frame->width() / 2, frame->height() + 5}, 16, {255, 218, 0});
  m_powerLabel = label(frame, {}, {frame->width() / 2, 0}, 16, kSand);
  button(addMenuTo(this), {.looks = "c232", .text = "dialog.challenge.text50", .at = {0, -90}, .colour = kWhite},
         {this, &CCSoloGeneral::menuCallBack});
  setSoloGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
}

void CCSoloGeneral::setSoloGeneral(int id) {
  if (m_headPicture) m_headPicture->removeFromParent();
  m_headPicture = nullptr;
  if (roster::findGeneral(id) && CCDataTools::getGeneralInfo(id)) {
    m_headPicture = add(resources().spriteWithFile(GeneralTools::getGeneralHeadIconPath(id), "d756.png"), {});
  }
  m_powerLabel->setText(gameText("dialog.challenge.text49", arena::duelStrength(id, arena::equipmentBonus())));
}

void CCSoloGeneral::menuCallBack() {
  Boxed<Callback<int>> chosen({this, &CCSoloGeneral::chooseSoloGeneral});
  openWindow("CCAthleticsChooseDialog", {.z = kPickerZ, .p = jsonOf({{"mode", kPickerForCup}}), .with = &chosen});
}

void CCSoloGeneral::chooseSoloGeneral(int id) {
  ask(this, Protocol::Packet_C2S_SetMainGeneral::of(id), &CCSoloGeneral::waitChooseSoloGeneral, {.every = 0.1f});
}

void CCSoloGeneral::waitChooseSoloGeneral(float) {
  if (take<Protocol::Packet_S2C_SetMainGeneral>(this)) setSoloGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
}

}  // namespace pvp
