#include "family/awakening/awakening_panel.h"
#include "family/prices.h"
#include "family/school/school_window.h"
#include "protocol/requests/family.h"
#include "ui/kit/animations.h"

namespace family {
namespace {

constexpr u32 kStateAnswer = Protocol::Packet_S2C_GeneralSchoolAwakeInfo::kId,
              kStudyAnswer = Protocol::Packet_S2C_GeneralSchoolAwakeTrain::kId;
enum Prompt {
  kRefreshPrompt = 78,
  kUnlockPrompt,
  kMaterialsPrompt,
  kPaidPrompt = 82,
  kBestRowPrompt = 84,
  kStopPrompt = 90
};
enum Discount { kRefreshDiscount = 22, kSkillDiscount = 32, kUnlockDiscount };
constexpr int kBoxZ = 60, kGoldUnit = 1, kGoodKind = 2, kBestKind = 3;
constexpr u32 kLastStudyFrom = 588;
constexpr float kStudyEffectX[] = {393, 523, 653, 773};

const auto& state() { return GlobelValue::generalSchoolAwakeInfo; }
int refreshPrice() { return GlobelValue::s_getDiscountedValue(kRefreshDiscount, 20); }

XmlRecord studyIn(int slot) {
  const std::vector<int> studies = awakeningStudies();
  return size_t(slot) < studies.size() ? CCDataTools::getAwakenInfoById(studies[slot]) : XmlRecord();
}

}  // namespace

// ---- Asking and waiting.

void CCAwakenDialog::confirm(int prompt, Question box, std::function<void()> then) {
  if (run_ || dontAskAgain(prompt)) return then();
  box.z = kBoxZ;
  box.tick = true;
  box.caption = "wifeandson.nonoitce222";
  box.yes = [=, row = awakeningStudies()](bool ticked) {
    if (awakeningStudies() == row) then();  // else another one has come under the question
    setDontAskAgain(prompt, ticked);        // last, so no toast repeats the price that he has just read
  };
  question(this, std::move(box));
}

void CCAwakenDialog::confirmPrice(int prompt, const char* key, std::function<int()> price, std::function<void()> then) {
  confirm(prompt, {.fill = [=](CCOKDialog& box) { box.costNotice1(key, price(), kGoldUnit); }}, std::move(then));
}

bool CCAwakenDialog::canPay(i64 gold) {
  if (player::gold() >= gold) return true;
  closeAutoAwaken();
  toast("rider.label.goldNotEnough");
  return false;
}

void CCAwakenDialog::askBlocked(const Protocol::Packet& request, AnswerIds answers, std::function<void()> then) {
  block();
  const auto takeIt = [this, then] {
    unschedule("give up");
    then();
  };
  askThen(this, request, answers, takeIt, {.busy = &asking_});
  schedule("give up", 0, [this](float) {
    if (asking_) return;  // else it has been refused without a word
    closeAutoAwaken();
    unblock();
  });
}

void CCAwakenDialog::block() { CNoTouchProgressExt::openProgress(); }

void CCAwakenDialog::unblock() {
  unschedule("give up");
  CNoTouchProgressExt::closeProgress();
}

void CCAwakenDialog::onLeave() {
  Layer::onLeave();
  closeAutoAwaken();
  unblock();
}

void CCAwakenDialog::askRow(bool refresh) {
  const Child* child = childAt(childIndex_);
  if (!child) return closeAutoAwaken();
  askBlocked(Protocol::Packet_C2S_GeneralSchoolAwakeInfo::of(child->slot, refresh), {kStateAnswer},
             [this] { loadAwakenInfoExt(); });
}

void CCAwakenDialog::chooseAgain() {
  if (auto* school = ancestor<SchoolDialog>()) school->list()->chooseChild111(childIndex_);
}

// ---- Studying.

void CCAwakenDialog::studyCallBack(int slot) {
  if (studyPrice() == 0) return studyCallBackExt(slot);
  confirmPrice(
      kPaidPrompt, "wifeandson.awaken.text30", [] { return studyPrice(); },
      [this, slot] {
        if (canPay(studyPrice())) studyCallBackExt(slot);
      });
}

void CCAwakenDialog::studyCallBackExt(int slot) {
  if (!slots_[slot]) return closeAutoAwaken();
  if (slot == kSpecialSlot) return takeSpecialSlot();
  for (XmlRecord cost : studyIn(slot).children("Cost")) {
    if (materialCount(cost.integer("costType")) >= cost.integer("minValue")) continue;
    closeAutoAwaken();
    return toast("wifeandson.awaken.text29");
  }
  const auto offer = [this, slot] { return gameText("wifeandson.awaken.text28", materialsFor(slot)); };
  confirm(kMaterialsPrompt, {.text = offer}, [=, this] {
    costText_ = materialsFor(slot);
    const auto begin = [=, this](bool) {
      if (!run_) tellUnasked(kPaidPrompt, studyPrice());
      study(slot);
    };
    if (state().progress < kLastStudyFrom) return begin(true);
    question(this,
             {.text = "wifeandson.awaken.lastawake", .z = kBoxZ, .yes = begin, .no = [this] { closeAutoAwaken(); }});
  });
}

std::string CCAwakenDialog::materialsFor(int slot) const {
  std::string list;
  for (XmlRecord cost : studyIn(slot).children("Cost")) {
    const int amount = cost.integer("minValue");
    const auto texts = CCDataTools::getRewardIconPathAndNameAndCount(cost.integer("costType"), amount);
    if (texts.size() == 3) list += (list.empty() ? "" : ",") + texts[1] + "*" + std::to_string(amount);
  }
  return list;
}

void CCAwakenDialog::takeSpecialSlot() {
  if (specialSlot() < 0) {
    const auto discounted = [] { return GlobelValue::s_getDiscountedValue(kUnlockDiscount, kUnlockPrice); };
    return confirmPrice(kUnlockPrompt, "wifeandson.awaken.text26", discounted, [=, this] {
      // Once it has been unlocked under the question, the same order buys the skill in it.
      if (specialSlot() >= 0 || !canPay(kUnlockPrice)) return;
      if (!run_) tellUnasked(kUnlockPrompt, discounted());
      study(kSpecialSlot);
    });
  }
  const int price = skillPrice(specialSlot());
  if (!canPay(price)) return;
  const auto learn = [this, skill = specialSlot()](bool) {
    if (specialSlot() != skill) return;
    skillStudySent_ = true;
    study(kSpecialSlot);
  };
  if (run_ || price == 0) return learn(true);
  const auto offer = [] {
    const int due = GlobelValue::s_getDiscountedValue(kSkillDiscount, skillPrice(specialSlot()));
    return gameText("wifeandson.awaken.text27", due);
  };
  question(this, {.text = offer, .z = kBoxZ, .yes = learn});
}

void CCAwakenDialog::study(int slot) {
  const Child* child = childAt(childIndex_);
  if (!child) return closeAutoAwaken();
  selectedSlot_ = slot;
  askBlocked(Protocol::Packet_C2S_GeneralSchoolAwakeTrain::of(child->slot, slot), {kStudyAnswer, kStateAnswer},
             [this] { waitstudyCallBack(); });
}

void CCAwakenDialog::waitstudyCallBack() {
  if (slots_[selectedSlot_]) slots_[selectedSlot_]->removeFromParent();
  if (const u32 event = GlobelValue::generalSchoolAwakeTrain.specialEvent) {
    unblock();
    openWindow("CCAwakenSpecialEvtDilog",
               {.z = kSchoolZ, .p = jsonOf({{"child", childIndex_}, {"event", int(event)}}), .opener = this});
    return;
  }
  playOnce(effects_, {"QT131_00%02d.png", 20, 1}, {kStudyEffectX[selectedSlot_] - (specialSlot() ? 60 : 0), 423}, 0,
           {this, [this] { waitstudyCallBackExt(); }});
}

void CCAwakenDialog::waitstudyCallBackExt() {
  block();
  effects_->removeAllChildren();
  const u32 completed = GlobelValue::generalSchoolAwakeTrain.combination;
  if (const XmlRecord combination = completed ? CCDataTools::getEventHitInfo().byIdent(completed) : XmlRecord()) {
    const int type = combination.integer("eventRewardType");
    const std::string reward = type ? CCDataTools::getEventRewardInfo(type).text("name") : combinationGift(combination);
    toast(gameText("wifeandson.awaken.text31", reward), kToastGreen);
  }
  if (selectedSlot_ != kSpecialSlot) {
    toast(gameText("wifeandson.awaken.text33", costText_), kToastGreen);
    if (hits_[selectedSlot_]) toast("wifeandson.awaken.text34", kToastGreen);
  }
  if (std::exchange(skillStudySent_, false)) toast("wifeandson.awaken.text36", kToastGreen);
  loadAwakenInfoExt();
}

// ---- A new row, and giving up.

void CCAwakenDialog::refreshCallBack() {
  const XmlRecord first = studyIn(0);
  if (!first) return;
  if (first.integer("effectValue") != kBestKind) return refreshCallBackExt();
  confirm(kBestRowPrompt, {.text = "wifeandson.awaken.text32"}, [this] { refreshCallBackExt(); });
}

void CCAwakenDialog::refreshCallBackExt() {
  if (!state().freeRefreshUsed) return askRow(true);
  confirmPrice(kRefreshPrompt, "wifeandson.awaken.text23", refreshPrice, [this] {
    if (!canPay(refreshPrice())) return;
    if (!run_) tellUnasked(kRefreshPrompt, refreshPrice());
    askRow(true);
  });
}

void CCAwakenDialog::stopAwakeCallBack() {
  confirm(kStopPrompt, {.text = gameText("wifeandson.awaken.text60", 10)}, [this] {
    if (const Child* child = childAt(childIndex_)) {
      ask(this, Protocol::Packet_C2S_GeneralSchoolChildReBuildSkill::of(child->slot),
          {kChildrenAnswer, kOneChildAnswer}, &CCAwakenDialog::waitStopAwakeMsg);
    }
  });
}

void CCAwakenDialog::waitStopAwakeMsg(float) {
  if (!take(this, {kChildrenAnswer, kOneChildAnswer}, {.any = true})) return;
  std::string text = gameText("wifeandson.awaken.text67");
  for (int i = 0; i64 refund : awakeningRefunds(state().progress)) {
    if (i) text += ",";
    text += gameText(strf("wifeandson.awaken.text%d", 61 + i++), refund);
  }
  toast(text, kToastGreen);
  chooseAgain();
}

// ---- The one-key run.

void CCAwakenDialog::setAutoAwakenInfo(int count, int mode, bool unlockSpecial, bool studySkill) {
  run_ = Run{count, mode, unlockSpecial, studySkill};
}

void CCAwakenDialog::beginAutoAwaken() {
  if (!run_ || run_->left <= 0 || GlobelValue::oneKeyTrainStatus == 0) return closeAutoAwaken();
  const std::optional<int> slot = nextAutoSlot();
  if (!slot) return refreshCallBackExt();
  --run_->left;
  studyCallBack(*slot);
}

std::optional<int> CCAwakenDialog::nextAutoSlot() const {
  if (slots_[kSpecialSlot] && (specialSlot() < 0 ? run_->unlockSpecial : run_->studySkill)) return kSpecialSlot;
  if (run_->mode == kFirstSlot) return 0;
  const std::optional<int> good = run_->mode == kGoodOrBest ? getAwakenItemsByType(kGoodKind) : std::nullopt;
  return good ? good : getAwakenItemsByType(kBestKind);
}

std::optional<int> CCAwakenDialog::getAwakenItemsByType(int kind) const {
  for (int slot = 0; slot < kSpecialSlot; ++slot) {
    if (studyIn(slot).integer("effectValue") == kind) return slot;
  }
  return std::nullopt;
}

void CCAwakenDialog::closeAutoAwaken() {
  if (!std::exchange(run_, std::nullopt)) return;
  GlobelValue::oneKeyTrainStatus = 0;
  CNoTouchProgress::closeProgress();
}

}  // namespace family
