#include "protocol/requests/military_office.h"
#include "state/military_office.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/count_field.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace army {
namespace {

constexpr int kCard = 83;
constexpr i64 kSecondsPerCard = 28800;

// Spends acceleration cards on the count-down of an elite force.
class CMilitaryClearCdCardDialog : public PBDialogBase {
 public:
  explicit CMilitaryClearCdCardDialog(int soldierId) : soldierId_(soldierId) {
    withFiles(this, {{"UI/a/a318.png", "UI/a/a1332.png"}}, &PBDialogBase::resCheck);
  }

  void initUI() override {
    static constexpr Piece kLayout[] = {
        picture("d1387.png", {200, 300}),
        picture("d1315.png", {200, 300}),
        picture("Image/Material/JRBD_021.png", {200, 300}),
        label("MilitarySkill.lvup.accelrateCard.name", {320, 330}, 20, kWhite, kLeft),
    };
    addBackGround("UI/a/a1332.png", true, true);
    addTitle(gameText("MilitarySkill.lvup.accelrateCard"), 20);
    addPieces(m_pBackground, kLayout);
    addValue("notice.havenum", {320, 290})->setText(std::to_string(owned()));
    time_ = addValue("notice.leftTime", {270, 220});
    addControls();
    schedule(&CMilitaryClearCdCardDialog::tickTime, 1);
    scheduleOnce("first tick", 0, [this] { tickTime(0); });
  }

  void tickTime(float) { military().getCDLeftTime(soldierId_) > 0 ? showTime() : removeFromParent(); }

 private:
  static i64 owned() { return CMilitaryMgr::materialsOwned(kCard); }
  i64 needed() const { return (military().getCDLeftTime(soldierId_) - 1) / kSecondsPerCard + 1; }

  Label* addValue(const char* key, Vec at) {
    const float end = label(m_pBackground, gameText(key) + ":", at, 20, kWhite, kLeft)->boundingBox().right();
    return label(m_pBackground, {}, {end + 5, at.y}, 20, kWhite, kLeft);
  }

  void addControls() {
    const float middle = m_bgSize.width / 2;
    const Rect box = picture(m_pBackground, "UI/a/a318.png", {middle, 155})->boundingBox();
    // Without any card one is chosen all the same, so that he is told what he lacks.
    count_ = countField(m_pBackground,
                        {.start = needed(), .most = [this] { return std::max<i64>(std::min(needed(), owned()), 1); }});
    count_->addInput(box.centre(), box, 26, kCentre);
    count_->addMinus(m_pMenu, {"c63", {}, {140, 155}});
    count_->addPlus(m_pMenu, {"c63", {}, {490, 155}});
    count_->addMost(m_pMenu, {"c62", "button.max", {560, 155}});
    count_->onChange({this, [this](i64 cards) {
                        chosen_ = cards;
                        showTime();
                      }});
    button(m_pMenu, {"c47", "button.sure", {middle - 150, 50}, kNoTag, 16}, {this, [this] { useCards(); }});
    button(m_pMenu, {"c47", "button.cancel", {middle + 150, 50}, kNoTag, 16}, {this, &PBDialogBase::ItemCloseCallBack});
  }

  void showTime() {
    time_->setText(shortClockText(std::max<i64>(military().getCDLeftTime(soldierId_) - chosen_ * kSecondsPerCard, 0)));
  }

  void useCards() {
    if (count_->value() > owned()) return toast("MilitarySkill.lvup.accelrateCard.lack", kToastRed, {400, 270});
    const EliteForceSoldier* soldier = military().getSoldier(soldierId_);
    if (soldier && soldier->state == CMilitaryMgr::kTraining) {
      Packet_C2S_ExtraTrainMilitaryMasionCd::of(soldierId_, chosen_).send();
    } else if (soldier && soldier->state != CMilitaryMgr::kReady) {
      Packet_C2S_ExtraTrainMilitaryMasionUnlockCd::of(soldierId_, chosen_).send();
    }
    removeFromParent();
  }

  int soldierId_;
  i64 chosen_ = 1;
  Label* time_ = nullptr;
  CountField* count_ = nullptr;
};

const Door kDoor = door(
    "CMilitaryClearCdCardDialog",
    [](const Open& o) -> Node* { return make<CMilitaryClearCdCardDialog>(jsonInt(o.p, "soldierId")); },
    R"({"soldierId": 2})");

}  // namespace
}  // namespace army
