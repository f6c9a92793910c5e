#include "protocol/character.h"
#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/generals_panel.h"
#include "ui/generals/navy_breakthrough.h"
#include "ui/generals/navy_card.h"
#include "ui/generals/training_panels.h"
#include "ui/kit/kit.h"

namespace sea {
namespace {

// Where generals are trained for the sea.
class CCSeaTrainDialog : public CCDialogBase1 {
 public:
  CCSeaTrainDialog() {
    constexpr Vec kListAt{12, 11};
    generals_ =
        add(make<CCGeneralsPanel>(kListAt, GlobelValue::trainGenerlIndex, em_GeneralType::SeaTraining, true, true),
            kListAt);
    generals_->setZ(1);  // its count line lies over the breakthrough panel
    generals_->showTrainNums = true;
    generals_->updateSeaTrainNums();
    training_ = add(make<CSeaTrainInfoPanel>(), {142, 11});
    generals_->setSeaTrainInfoPanel(training_.get());
    breakthrough_ =
        add(make<CSeaSuddenFightPanel>(generals_, Callback<float>{this, &CCSeaTrainDialog::trainTimer}), {479, 11});
    card_ = add(make<CSeaGenInfoPanel>(), {142, 293});
    generals_->setSeaGenInfoPanel(card_);
    card_->suddenFightPanel = breakthrough_;
    if (!GlobelValue::isloadGenerals) Protocol::Packet_C2S_AllGeneralInfo().send();
    schedule(&CCSeaTrainDialog::loadGenerals);
  }

  // A training panel that could not fetch its pictures has gone, and is not waited for.
  void loadGenerals(float) {
    if (!GlobelValue::isloadGenerals || (training_ && !training_->isLoaded)) return;
    unschedule(&CCSeaTrainDialog::loadGenerals);
    generals_->updateGenerals(GlobelValue::generalList, false);
    generals_->setMainGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
    if (training_) training_->updateInfo(generals_->selectGeneralId);
    trainTimer(0);
    CCProgress::closeProgress();
    schedule(&CCSeaTrainDialog::trainTimer, 1);
  }

  void trainTimer(float) {
    int inTraining = 0;
    for (const Protocol::SGeneralInfo* general : GlobelValue::generalList) {
      const bool trains = general->getTrainNavyLeftTime() > 0;
      inTraining += trains;
      generals_->setGeneralStatus(general->generalId, trains);
    }
    GlobelValue::charInfo.seaTrainingCount = inTraining;
    if (const auto* chosen = roster::findListed(generals_->selectGeneralId)) {
      if (training_) training_->updateTrainTime(chosen->getTrainNavyLeftTime());
      card_->updateExp(chosen->generalId);
      breakthrough_->updateInfo(chosen->generalId);  // its price falls while he learns
    }
    generals_->updateSeaTrainNums();
  }

 private:
  CCGeneralsPanel* generals_;
  Weak<CSeaTrainInfoPanel> training_;
  CSeaGenInfoPanel* card_;
  CSeaSuddenFightPanel* breakthrough_;
};

const Door kDoor = door<CCSeaTrainDialog>("CCSeaTrainDialog");

}  // namespace
}  // namespace sea
