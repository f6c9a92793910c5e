// The page at work by itself. A step sends one request, and its answer brings the next step.

#include "generals/tavern/tavern_page.h"
#include "protocol/general.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/widgets/general_tools.h"

namespace generals {
namespace {

constexpr float kStepSeconds = 0.8f;

Protocol::AutoTavernConfig& settings() { return GlobelValue::s_autoTavernConfigInfo; }

}  // namespace

void CCTarvernDialog::autoTalkWithNPCExt() {
  captionOf(runButton_)->setText(gameText("dialog.tavern.text26"));
  autoTalkWithNPC(0);
}

void CCTarvernDialog::stopAutoTalkWithNPC() {
  unschedule(&CCTarvernDialog::autoTalkWithNPC);
  captionOf(runButton_)->setText(gameText("dialog.tavern.text14"));
  talkDialog_ = nullptr;
  running_ = false;
  settings().count = 0;
}

void CCTarvernDialog::autoTalkWithNPC(float) {
  unschedule(&CCTarvernDialog::autoTalkWithNPC);
  closeTalk();
  m_iDrinkNum = settings().count;
  if (m_iDrinkNum <= 0) {
    stopAutoTalkWithNPC();
    return toast("dialog.tavern.text33");
  }
  running_ = true;
  if (autoTalk()) return;
  if (mayMeetImmortal()) return requestImmortal();
  if (settings().isDrink && !affords(tavernPrice(kInviting.price))) return;
  pending_ = settings().isDrink ? kInvite : kLook;
  onOk(dontAskAgain(kWarningQuestion));
}

// False when nobody here is worth a talk.
bool CCTarvernDialog::autoTalk() {
  chosenGeneral_ = kNobody;
  for (int seat = 0; seat < std::ssize(visitors_); ++seat) {
    const int kind = visitors_[seat].kind, id = visitors_[seat].npcId;
    const XmlRecord record = visitorRecord(kind, id);
    const bool wanted = kind == kVisitingGeneral ? settings().isGeneral != 0
                        : kind == kAttributeNpc
                            ? record && getNPCConfigId(id) != kNobody
                            : kind >= kSpecialVisitor && kind != kEmptySeat && settings().isSpecialGeneral;
    if (!wanted) continue;
    if (kind == kAttributeNpc) {
      const Grant grant = Grant::of(record);
      chosenGeneral_ = getAutoTalkGeneralId(grant.effect, grant.value);
      if (chosenGeneral_ == kNobody) {
        toast(gameText("dialog.tavern.text35", grant.name()));
        stopAutoTalkWithNPC();
        return true;
      }
    }
    seat_ = seat;
    pending_ = kTalk;
    onOk(dontAskAgain(kTalkQuestion));
    return true;
  }
  return false;
}

int CCTarvernDialog::getNPCConfigId(int npcId) { return holds(settings().npcList, npcId) ? npcId : kNobody; }

int CCTarvernDialog::getAutoTalkGeneralId(int effectType, int effectValue) {
  const PointKind* kind = PointKind::of(effectType);
  for (int id : settings().generalList) {
    const Protocol::SGeneralInfo* general = roster::findListed(id);
    if (kind && general && effectValue <= kind->room(*general)) return id;
  }
  return kNobody;
}

void CCTarvernDialog::autoTalked() {
  const int kind = lastTalk_.kind;
  if (kind == kAttributeNpc) return chosenGeneral_ == kNobody ? stopAutoTalkWithNPC() : sendAddAttrMsg(chosenGeneral_);
  if (kind == kVisitingGeneral) talkDialog_ = openTalk(lastTalk_.npcId, kind);
  if (kind == kVisitingGeneral || kind >= kSpecialVisitor) endTurn();
}

void CCTarvernDialog::autoAllocated(u32 generalId) {
  const XmlRecord npc = visitorRecord(kAttributeNpc, lastTalk_.npcId);
  toast(gameText("dialog.tavern.text25", GeneralTools::getGeneralName(generalId), npc.text("name"),
                 Grant::of(npc).text()),
        kToastGreen);
  endTurn();
}

void CCTarvernDialog::endTurn() {
  --settings().count;
  scheduleStep();
}

void CCTarvernDialog::scheduleStep() { schedule(&CCTarvernDialog::autoTalkWithNPC, kStepSeconds); }

}  // namespace generals
