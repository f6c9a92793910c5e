#include "generals/pages/list_window.h"
#include "generals/soldiers/soldiers_panel.h"
#include "protocol/military_office.h"
#include "protocol/requests/military_office.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

namespace generals {
namespace {

// The first page of the generals' window: who a general is, and the soldiers that he leads.
class CCGeneralDialog : public ListWindow {
 public:
  CCGeneralDialog() {
    withFiles(
        this,
        {{"UI/a/a{1082..1083}.png", "UI/a/a1030_1.png", "UI/a/a{1084..1087}.png", "UI/a/a1163.png", "UI/a/a1162.png"}},
        &CCGeneralDialog::resCheck);
  }

  void resCheck(bool ok, int) {
    if (loaded(this, ok)) initUI();
  }
  void initUI();
  void loadGenerals(float);

 private:
  // Its panels play these; the page keeps them for as long as it is open.
  Sheets sheets_;
  ScreenSound upgraded_{"Sound/19-Transfer.mp3"}, reincarnated_{"Sound/20-Reincarnation.mp3"};
};

const Door kDoor = door<CCGeneralDialog>("CCGeneralDialog");

void CCGeneralDialog::initUI() {
  GlobelValue::g_reinforcedMenu = true;
  sheets_.load("Image/Anim/TransferSoldier.plist");
  sheets_.load("Image/Anim/ReinSuc.plist");
  addList(em_GeneralType::General, GlobelValue::generaldefaultIndex);
  m_generalsPanel->setSoldierPanel(add(make<GeneralSoldiersPanel>(m_generalsPanel), {301, 255}));
  addCard();
  ask(this, Protocol::Packet_C2S_ExtraEliteForceSoldierList(), &CCGeneralDialog::loadGenerals,
      {.every = 0.05f, .layer = true});
}

void CCGeneralDialog::loadGenerals(float) {
  if (!GlobelValue::isloadGenerals || !take<Protocol::Packet_S2C_ExtraEliteForceSoldierList>(this, {.keep = true}))
    return;
  showGenerals();
  m_generalsPanel->updateExWeaponStar();
}

}  // namespace
}  // namespace generals
