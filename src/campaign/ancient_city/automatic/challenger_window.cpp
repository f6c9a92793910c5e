#include "campaign/ancient_city/automatic/sweep.h"
#include "ui/kit/replay.h"

namespace campaign::ancient {
namespace {

// Another player stands in the way of the automatic walk.
class CCAncientCityMeetPlayerDialog : public ModalLayer {
 public:
  CCAncientCityMeetPlayerDialog(int cityId, Sweep* battle) : battle_(battle) {
    addChallengerCard(this, cityId, {this, &CCAncientCityMeetPlayerDialog::challenge},
                      {this, &CCAncientCityMeetPlayerDialog::refuse});
  }

  void waitBattle(float) {
    if (!take(this, {kBattleReport, kFought})) return;
    playReport(Replay::announced());
    toastGains(challengeLoot());
    walkOn();
  }

 private:
  void challenge() {
    awaitAnswers(this, {kBattleReport, kFought}, &CCAncientCityMeetPlayerDialog::waitBattle);
    sendChallenge(true);
  }

  void refuse() {
    sendChallenge(false);
    walkOn();
  }

  void walkOn() {
    if (battle_) battle_->sendMoveMsg();
    removeFromParent();
  }

  Weak<Sweep> battle_;
};

const Door kDoor = door(
    "CCAncientCityMeetPlayerDialog",
    [](const Open& open) -> Node* {
      return make<CCAncientCityMeetPlayerDialog>(jsonInt(open.p, "value"), dynamic_cast<Sweep*>(open.opener));
    },
    kExampleCity);

}  // namespace
}  // namespace campaign::ancient
