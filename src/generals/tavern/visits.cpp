// Talks, looks and invites: the questions before them, their requests and their answers.

#include "generals/tavern/tavern_page.h"
#include "protocol/requests/generals.h"
#include "protocol/training.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"

using namespace Protocol;

namespace generals {
namespace {

constexpr u32 kLookAnswer = Packet_S2C_TavernLookForOtherCity::kId, kTalkAnswer = Packet_S2C_TavernTalkWithNpc::kId,
              kInviteAnswer = Packet_S2C_TavernInviteForDrink::kId,
              kAllocationAnswer = Packet_S2C_TavernAllocatePoints::kId,
              kImmortalAnswer = Packet_S2C_TavernRequestImmortal::kId,
              kSpecialAnswer = Packet_S2C_ExtraTavernGeneralState::kId,
              kRecruitableAnswer = Packet_S2C_AddCruitedGenaral::kId;
constexpr int kFreeBoxZ = 2048, kCostBoxZ = 100031;
constexpr int kDiscountKind = 13, kInGold = 1, kFreeTalks = 6;

Question withTick(Text text = {}) {
  return {.text = std::move(text), .z = kCostBoxZ, .tick = true, .caption = "wifeandson.nonoitce222"};
}

bool talkIsFree() { return GlobelValue::s_tavernLoadTavernInfo.talkTimes < kFreeTalks; }

i64 talkPrice() { return tavernPrice(std::min<i64>(5 * i64{GlobelValue::s_tavernLoadTavernInfo.talkTimes} - 25, 50)); }

}  // namespace

const CCTarvernDialog::Renewal CCTarvernDialog::kLooking{
    .free = kFreeLook,
    .paid = kPaidLook,
    .send = kLook,
    .question = 60,
    .price = 10,
    .freeKey = "dialog.tavern.text8",
    .priceKey = "dialog.tavern.lookForOtherCity",
    .freeADay = freeLooksADay,
    .used = &Packet_S2C_TavernFreeExpireTime::looksUsed,
};
const CCTarvernDialog::Renewal CCTarvernDialog::kInviting{
    .free = kFreeInvite,
    .paid = kPaidInvite,
    .send = kInvite,
    .question = 61,
    .price = 50,
    .freeKey = "dialog.tavern.text9",
    .priceKey = "dialog.tavern.drink",
    .freeADay = freeInvitesADay,
    .used = &Packet_S2C_TavernFreeExpireTime::invitesUsed,
};

bool CCTarvernDialog::Renewal::isFree() const {
  return GlobelValue::s_tavernFreeExpireTime.*used < u32(freeADay(player::cityLevel()));
}

i64 tavernPrice(i64 gold) { return GlobelValue::s_getDiscountedValue(kDiscountKind, int(gold)); }

void CCTarvernDialog::updateTalkNum(i64 used) {
  talksLabel_->setText(std::to_string(std::max<i64>(kFreeTalks - used, 0)));
}

// ---- Before a request.

bool CCTarvernDialog::affords(i64 price) {
  if (price <= player::gold()) return true;
  toast("rider.label.goldNotEnough");
  if (running_) stopAutoTalkWithNPC();
  return false;
}

void CCTarvernDialog::askBefore(Action action, Question box) {
  pending_ = action;
  box.yes = [this](bool ticked) { onOk(ticked); };
  question(this, std::move(box));
}

void CCTarvernDialog::askPrice(Action action, int questionId, const char* key, std::function<i64()> price) {
  pending_ = action;
  if (dontAskAgain(questionId)) return onOk(true);
  Question box = withTick();
  box.fill = [=](CCOKDialog& on) { on.costNotice1(key, price(), kInGold); };
  askBefore(action, std::move(box));
}

void CCTarvernDialog::offer(const Renewal& renewal) {
  if (!renewal.isFree())
    return askPrice(renewal.paid, renewal.question, renewal.priceKey,
                    [gold = renewal.price] { return tavernPrice(gold); });
  askBefore(renewal.free, {.text = renewal.freeKey, .z = kFreeBoxZ});
}

void CCTarvernDialog::confirm(const Renewal& renewal, bool ticked) {
  const bool paid = pending_ == renewal.paid, warningOff = dontAskAgain(kWarningQuestion);
  const bool unasked = paid && dontAskAgain(renewal.question);
  if (paid) {
    setDontAskAgain(renewal.question, ticked);
    if (!affords(tavernPrice(renewal.price))) return;
  }
  pending_ = renewal.send;
  const auto send = [this, &renewal, unasked](bool warnNoMore) {
    if (unasked) tellUnasked(renewal.question, tavernPrice(renewal.price));
    onOk(warnNoMore);
  };
  if ((paid && warningOff) || findSpecialNpc() == 0) return send(warningOff);
  Question warning = withTick("dialog.recruit.teshurenwu");
  warning.yes = send;
  question(this, std::move(warning));
}

int CCTarvernDialog::findSpecialNpc() const {
  for (const auto& [kind, id] : visitors_) {
    if (kind == kEmptySeat) continue;
    if (kind == kVisitingGeneral || kind >= kSpecialVisitor) return kind;
    if (visitorRecord(kind, id).integer("npcType") == kAttributeNpc) return kAttributeNpc;
    if (GlobelValue::g_tavernActivityState && activityNpc(id)) return kAttributeNpc;
  }
  return 0;
}

void CCTarvernDialog::menuNPCTalkCallBack(Object* sender) {
  const int seat = static_cast<Node*>(sender)->tag();
  if (running_ || busy() || visitors_[seat].kind == kEmptySeat) return;
  seat_ = seat;
  if (!talkIsFree()) return askPrice(kTalk, kTalkQuestion, "dialog.tavern.talkNpc", talkPrice);
  pending_ = kTalk;
  onOk(dontAskAgain(kTalkQuestion));
}

void CCTarvernDialog::onOk(bool ticked) {
  switch (pending_) {
    case kFreeLook:
    case kPaidLook: return confirm(kLooking, ticked);
    case kFreeInvite:
    case kPaidInvite: return confirm(kInviting, ticked);
    case kLook:
      if (running_ && !affords(tavernPrice(kLooking.price))) return;
      setDontAskAgain(kWarningQuestion, ticked);
      return request(Packet_C2S_lookForOtherCity(), kLookAnswer, {.layer = !running_, .busy = &asking_});
    case kInvite:
      setDontAskAgain(kWarningQuestion, ticked);
      return request(Packet_C2S_InviteForDrink(), kInviteAnswer, {.layer = !running_, .busy = &asking_});
    case kTalk: talk(); return setDontAskAgain(kTalkQuestion, ticked);  // so no toast repeats the question
    case kNothing: return;
  }
}

// ---- Requests.

// Those to what he ordered before he left here the last time have come by now, and are not for this page.
void CCTarvernDialog::hearAnswers() {
  const AnswerIds answers{kImmortalAnswer, kLookAnswer,       kInviteAnswer,     kTalkAnswer,
                          kSpecialAnswer,  kAllocationAnswer, kRecruitableAnswer};
  for (u32 id : answers) Answers::clear(id);
  watchAnswers(this, answers, &CCTarvernDialog::msgReceiveCallBack);
}

// This wait only holds the locks; the poll reads all answers.
void CCTarvernDialog::request(const Packet& packet, u32 answer, AskOpt options) {
  askThen(this, packet, {answer}, {}, options);
}

void CCTarvernDialog::requestImmortal() {
  request(Packet_C2S_TavernRequestImmortal(), kImmortalAnswer, {.busy = &asking_});
}

void CCTarvernDialog::talk() {
  if (seat_ == kNobody || (!talkIsFree() && !affords(talkPrice()))) return;
  const TavernNpcInfo& visitor = visitors_[seat_];
  if (visitor.kind != kAttributeNpc) tellTalkPrice();
  request(Packet_C2S_TavernTalkWithNpc::of(visitor.kind, visitor.npcId), kTalkAnswer, {.busy = &asking_});
}

void CCTarvernDialog::tellTalkPrice() const {
  if (!running_ && !talkIsFree()) tellUnasked(kTalkQuestion, talkPrice());
}

void CCTarvernDialog::sendAddAttrMsg(int generalId) {
  if (lastTalk_.kind == kAttributeNpc) tellTalkPrice();  // he stays, and is paid, until he has taught somebody
  request(Packet_C2S_TavernAllocatePoints::of(generalId, lastTalk_.npcId, lastTalk_.kind), kAllocationAnswer,
          {.busy = &allocating_});
}

// ---- Answers.

void CCTarvernDialog::msgReceiveCallBack(float) {
  if (take(this, {kImmortalAnswer})) {
    lastProgress_ = 0;
    onVisitors(GlobelValue::s_tavernRequestImmortal.npcs, GlobelValue::s_tavernRequestImmortal.progress);
  } else if (take(this, {kLookAnswer})) {
    updateCityName(GlobelValue::s_tavernLookForOtherCity.cityId);
    onVisitors(GlobelValue::s_tavernLookForOtherCity.npcs, GlobelValue::s_tavernLookForOtherCity.progress);
  } else if (take(this, {kInviteAnswer})) {
    onVisitors(GlobelValue::s_tavernInviteForDrink.npcs, GlobelValue::s_tavernInviteForDrink.progress);
  } else if (take(this, {kTalkAnswer})) {
    onTalked();
  }
  if (take(this, {kSpecialAnswer})) onSpecialVisitor();
  if (take(this, {kAllocationAnswer})) onAllocated();
  take(this, {kRecruitableAnswer});
}

void CCTarvernDialog::onVisitors(const std::vector<TavernNpcInfo>& visitors, u32 progress) {
  visitors_ = visitors;
  updateGeneralInfo();
  updateProcess(progress, kFullProgress);
  if (running_) scheduleStep();
}

void CCTarvernDialog::onTalked() {
  const auto& answer = GlobelValue::s_tavernTalkWithNpc;
  updateTalkNum(GlobelValue::s_tavernLoadTavernInfo.talkTimes = std::max<int>(answer.talkTimes, 0));
  lastTalk_ = {answer.npcKind, answer.npcId};

  const int kind = lastTalk_.kind;
  if (kind != kAttributeNpc) dismissSelected();
  if (running_) return autoTalked();
  if (kind < kSpecialVisitor) openTalk(lastTalk_.npcId, kind);
}

void CCTarvernDialog::onSpecialVisitor() {
  const auto& answer = GlobelValue::s_extraTavernGeneralState;
  if (answer.immortalState == 0) return;
  closeTalk();
  openTalk(answer.generalId, CCDataTools::getGameNPCDialog(answer.generalId).integer("npcType"));
  stopAutoTalkWithNPC();
}

void CCTarvernDialog::onAllocated() {
  const auto& answer = GlobelValue::s_tavernAllocatePoints;
  updateTalkNum(GlobelValue::s_tavernLoadTavernInfo.talkTimes = answer.talkTimes);
  dismissSelected();
  running_ ? autoAllocated(answer.generalId) : toast("dialog.recruit.addSuccess", kToastGreen);
}

void CCTarvernDialog::dismissSelected() {
  const int seat = std::exchange(seat_, kNobody);
  if (seat == kNobody) return;
  visitorItems_[seat]->setVisible(false);
  visitors_[seat] = {kEmptySeat, ~u32{0}};
}

Node* CCTarvernDialog::openTalk(int id, int kind) {
  return openWindow("TalkDialogExt", {.z = kDialogZ, .p = jsonOf({{"id", id}, {"kind", kind}}), .opener = this});
}

void CCTarvernDialog::closeTalk() {
  if (Node* dialog = std::exchange(talkDialog_, nullptr)) dialog->removeFromParent();
}

}  // namespace generals
