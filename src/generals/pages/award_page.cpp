/*
 * Shows the list of generals with the award panel and keeps a progress indicator up until the
 * generals are there. The scheduled loadGenerals polls the global flag; once it is set, it stops
 * the polling, closes the indicator and fills the list.
 */
#include "generals/award/award_panel.h"
#include "generals/pages/list_window.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"

namespace generals {
namespace {

// The page on which the player rewards his generals.
class CCAwardDialog : public ListWindow {
 public:
  CCAwardDialog() {
    CCProgress::openProgress();
    addList(em_GeneralType::Award, GlobelValue::g_AwardGenerlIndex);
    m_generalsPanel->setGeneralAwardPanel(add(make<GeneralAwardPanel>(), {}));
    schedule(&CCAwardDialog::loadGenerals);
  }

  void loadGenerals(float) {
    if (!GlobelValue::isloadGenerals) return;
    unschedule(&CCAwardDialog::loadGenerals);
    CCProgress::closeProgress();
    showGenerals();
    m_generalsPanel->updateExWeaponStar();
  }
};

const Door kDoor = door<CCAwardDialog>("CCAwardDialog");

}  // namespace
}  // namespace generals
