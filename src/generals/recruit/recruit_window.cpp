#include "config/lookups/store_lookups.h"
#include "generals/pages/fading_text.h"
#include "generals/pages/list_window.h"
#include "generals/recruit/candidates_panel.h"
#include "protocol/character.h"
#include "protocol/general.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/generals/info_column.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr u32 kRecruitedAnswer = Packet_S2C_CruiteGeneral_Res::kId,
              kDismissedAnswer = Packet_S2C_DismissGeneralRes::kId;
constexpr int kBoxZ = 100;
constexpr int kListZ = 1;  // its count line stands on the panel of the candidates

// Where the player takes generals into his service for silver, and lets them go.
class CCRecruitDialog : public ListWindow, public OnOk {
 public:
  explicit CCRecruitDialog(u32 generalToSelect);

  void loadGenerals(float);
  void loadRecruitGenerals(float);
  void preLoadVoice(float);
  void watchNewCandidates(float);
  void onOk(bool) override;
  void waitRes(float);

 private:
  void recruit();
  void offerDismissal();
  void send(const Packet& request);
  void showMsg(const char* key) { fadingText(this, key, {500, 420}, 24, {255, 0, 0}); }

  NewRecruitePanel* candidates_;
  u32 toDismiss_ = 0;
  Sheets sheets_;
  ScreenSound joined_{"Sound/23-With.mp3"}, talk1_{"Sound/24-Talk1.mp3"}, talk2_{"Sound/25-Talk2.mp3"};
};

const Door kDoor =
    door("CCRecruitDialog", [](const Open& o) -> Node* { return make<CCRecruitDialog>(jsonInt(o.p, "generalId")); });

CCRecruitDialog::CCRecruitDialog(u32 generalToSelect) {
  static constexpr Piece kButtons[] = {
      button("c47", "dialog.recruit.dismiss", {220, 35}, calls<&CCRecruitDialog::offerDismissal>),
      button("c48", "dialog.recruit.rcruit", {640, 50}, calls<&CCRecruitDialog::recruit>),
  };
  addList(em_GeneralType::Recruit, GlobelValue::recruitGeneralIndex, kListZ);
  m_generalsPanel->showGeneralNums = true;
  m_generalsPanel->updateGeneralNums();
  candidates_ = add(make<NewRecruitePanel>(), {301, 10});
  candidates_->setInfoPanel(addCard(CCGeneralInfoPanelNew::kRestricted));
  candidates_->generalToSelect = generalToSelect;
  addPieces(this, kButtons);

  if (!GlobelValue::isloadRecruitGenerals) Packet_C2S_GetRecruitGeneral_Ids().send();
  if (!GlobelValue::isLoadItems) Packet_C2S_EquipmentLoadAll().send();
  schedule(&CCRecruitDialog::loadGenerals);
  schedule(&CCRecruitDialog::loadRecruitGenerals);
  schedule(&CCRecruitDialog::preLoadVoice, 0.05f);
  watchAnswers<Packet_S2C_AddCruitedGenaral>(this, &CCRecruitDialog::watchNewCandidates, 1);
}

void CCRecruitDialog::loadGenerals(float) {
  if (!GlobelValue::isloadGenerals) return;
  unschedule(&CCRecruitDialog::loadGenerals);
  showGenerals();
  m_generalsPanel->updateGeneralNums();
  m_generalsPanel->updateExWeaponStar();
}

void CCRecruitDialog::loadRecruitGenerals(float) {
  if (!GlobelValue::isloadRecruitGenerals) return;
  unschedule(&CCRecruitDialog::loadRecruitGenerals);
  candidates_->updateRecruitePanel();
}

void CCRecruitDialog::preLoadVoice(float) {
  unschedule(&CCRecruitDialog::preLoadVoice);
  sheets_.load("Image/Anim/Tavern.plist");
  for (const ScreenSound* sound : {&joined_, &talk1_, &talk2_}) sound->preload();
}

void CCRecruitDialog::watchNewCandidates(float) {
  if (take<Packet_S2C_AddCruitedGenaral>(this)) candidates_->updateRecruitePanel();
}

void CCRecruitDialog::recruit() {
  const u32 id = candidates_->selectGeneralId;
  if (id == 0) return showMsg("dialog.recruit.rcruit.error1");
  if (roster::findListed(id)) return;  // he has joined, and the list without him is on its way
  if (player::silver() < StoreLookups::getGeneralInfo(id).integer("cost"))
    return showMsg("dialog.recruit.rcruit.error2");
  if (std::ssize(GlobelValue::generalList) >= CCGeneralsPanel::generalLimit()) {
    notice("dialog.recruit.dismiss.text4", kBoxZ);
    return;
  }
  send(Packet_C2S_RecruitGeneral::of(id));
}

void CCRecruitDialog::offerDismissal() {
  const SGeneralInfo* general = roster::findListed(m_generalsPanel->selectGeneralId);
  if (!general || !GlobelValue::isLoadItems) return;  // before that he seems to wear nothing
  if (general->appointmentMark) return toast("generalAppoint.error.dismiss", kToastGreen);
  // The list may be sorted anew while the box is open, and then another general has the chosen row.
  toDismiss_ = general->generalId;
  question(this, {.z = kBoxZ, .yes = [this](bool ticked) { onOk(ticked); }})
      ->setGeneralOp("dialog.recruit.dismiss.text1", toDismiss_, "dialog.recruit.dismiss.text2");
}

void CCRecruitDialog::onOk(bool) {
  if (!GlobelValue::getGeneralItems(toDismiss_).empty()) {
    notice("dialog.recruit.dismiss.text3", kBoxZ);
    return;
  }
  send(Packet_C2S_DismissGeneral::of(toDismiss_));
}

void CCRecruitDialog::send(const Packet& request) {
  GlobelValue::recruitGeneralIndex = m_generalsPanel->selectIndex;
  ask(this, request, {kDismissedAnswer, kRecruitedAnswer}, &CCRecruitDialog::waitRes);
}

void CCRecruitDialog::waitRes(float) {
  const u32 answer = take(this, {kDismissedAnswer, kRecruitedAnswer}, {.any = true});
  if (!answer) return;
  if (answer == kRecruitedAnswer) {
    joined_.play();
    m_generalsPanel->showChosen();  // the button below the card means him, not who has just joined
  }
  showGenerals();
  m_generalsPanel->updateGeneralNums();
  askThen(this, Packet_C2S_GetRecruitGeneral_Ids(), [this] { candidates_->updateRecruitePanel(); });
}

}  // namespace
}  // namespace generals
