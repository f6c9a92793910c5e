#include "family/prices.h"
#include "family/school/school_window.h"
#include "family/training/comment_card.h"
#include "family/training/training_panel.h"
#include "protocol/requests/equipment.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "ui/kit/animations.h"
#include "ui/widgets/general_tools.h"

namespace family {
namespace {

using namespace Protocol;

constexpr u32 kProjectsAnswer = Packet_S2C_GeneralSchoolProjectInfo::kId,
              kTrainedAnswer = Packet_S2C_GeneralSchoolProjectTrain::kId;
enum Outcome { kTrained = 2, kFirstPeriodDone, kMovesOn };
enum Prompt { kTrainPrompt = 36, kRefreshPrompt };
enum Discount {
  kRefreshDiscount = 22,
  kTrainDiscount,
  kRestartDiscount,
  kAttributesDiscount = 29,
  kSkillDiscount,
  kReawakenDiscount
};
enum Rebuild : u32 { kRestart = 1, kNewAttributes, kNewSkill, kReawaken };
enum TalkKind { kTalkOfMovingOn = 8, kTalkOfGraduating, kTalkOfTeacher = 11 };
constexpr int kRefreshPrice = 20, kBestRank = 3, kLastPaidPosition = 3;
constexpr int kReawakenPrice = 100;
constexpr u32 kLastSeriesTraining = 47;
constexpr int kBoxZ = 100;

const auto& offer() { return GlobelValue::generalSchoolProjectInfo; }
bool oneKeyRuns() { return GlobelValue::oneKeyTrainStatus == 1; }
int discounted(int discount, int price) { return GlobelValue::s_getDiscountedValue(discount, price); }

}  // namespace

// A way for a graduate to go back to school.
struct ChooseTeacherBefore::Relearning {
  Rebuild kind;
  int discount, price;
  const char *refusal, *question;
};

bool ChooseTeacherBefore::canPay(i64 gold) {
  if (player::gold() >= gold) return true;
  toast("error.train.error3");
  stopOneKey();
  return false;
}

void ChooseTeacherBefore::confirmUnlessTicked(int prompt, Saying text, std::function<void()> then) {
  if (dontAskAgain(prompt) || oneKeyRuns()) return then();
  question(this, {.text = std::move(text),
                  .form = Question::Line,
                  .tick = true,
                  .caption = "wifeandson.nonoitce222",
                  .yes = [=](bool ticked) {
                    then();  // first, or it would tell him the price that he has just read
                    setDontAskAgain(prompt, ticked);
                  }});
}

void ChooseTeacherBefore::askForChild(int position, std::function<void()> then) {
  askThen(this, Packet_C2S_GeneralSchoolChildInfo::of(position), std::move(then), {.layer = true});
}

// ---- Training.

void ChooseTeacherBefore::toTrain() {
  if (projectMenu_->children().empty()) return stopOneKey();
  const int blessing = blessing_ && blessing_->ticked() ? kBlessingPrice : 0;
  if (freeTrainings_ >= 1) {
    if (canPay(blessing)) train();
  } else if (canPay(discounted(kTrainDiscount, testedTrainingPrice()) + blessing)) {
    const auto price = [=] {
      return discounted(kTrainDiscount, quotedTrainingPrice(offer().trainedToday)) +
             discounted(kBlessingDiscount, blessing);
    };
    confirmUnlessTicked(
        kTrainPrompt, [price] { return gameText("wifeandson.nonoitce6", price()); },
        [=, this] {
          if (childIndex_ > kLastPaidPosition) return stopOneKey();
          if (selection_ != kNothing && !oneKeyRuns()) tellUnasked(kTrainPrompt, price());
          train();
        });
  }
}

void ChooseTeacherBefore::train() {
  if (selection_ == kNothing) return toast("wifeandson.firstchooseproject");
  const Child* child = childAt(childIndex_);
  if (!child) return stopOneKey();
  if (child->stage == ChildStage::kSecondPeriod) return trainSeries(*child);
  ask(this, Packet_C2S_GeneralSchoolProjectTrain::of(childIndex_, selection_), {kTrainedAnswer, kProjectsAnswer},
      &ChooseTeacherBefore::trainProjectSchedule, {.layer = true});
  clearSelection();
}

void ChooseTeacherBefore::trainProjectSchedule(float) {
  const u32 outcome = GlobelValue::generalSchoolProjectTrain.outcome;
  // The last training of the period need not bring new projects.
  const bool last = arrived(this, kTrainedAnswer) && outcome == kFirstPeriodDone;
  if (!take(this, {kTrainedAnswer, kProjectsAnswer}, {.any = last})) return;
  const bool inFirstPeriod = childOrBlank(childIndex_).stage == ChildStage::kFirstPeriod;
  if (inFirstPeriod && last) return finishFirstPeriod();
  if (inFirstPeriod && outcome == kTrained) {
    showProjectResult();
  } else {
    showFreeTrainings(freeTrainings_ - 1);
  }
  if (inFirstPeriod && outcome == kMovesOn) {
    stopOneKey();
    askForChild(childIndex_, [this] { changeTo2(); });
  }
  if (oneKeyRuns()) --GlobelValue::oneKeyTrainTimes > 0 ? trainBestProject() : stopOneKey();
}

void ChooseTeacherBefore::showProjectResult() {
  const auto& result = GlobelValue::generalSchoolProjectTrain;
  const auto& before = GlobelValue::preGeneralSchoolProjectInfo.projectIds;
  const XmlRecord project =
      result.projectIndex < before.size() ? CCDataTools::getHobbyById(before[result.projectIndex]) : XmlRecord();
  playResult(result.success == 1);
  refreshJindu();
  refreshMenu(kResultColours);
  showFreeTrainings(i64{kFreeTrainings} - offer().trainedToday - (project ? 1 : 0));
  if (project)
    commentOnChild(childOrBlank(childIndex_), {project.child(result.success == 1 ? "Success" : "Failed").content()});
}

void ChooseTeacherBefore::playResult(bool success) {
  playOnce(infoPanel_, {success ? "xlcg_%02d.png" : "xlsb_%02d.png", 12, 1.2f}, infoPanel_->contentSize().centre(),
           200);
}

void ChooseTeacherBefore::finishFirstPeriod() {
  stopOneKey();
  Child& child = *childAt(childIndex_);
  child.stage = ChildStage::kFaceChoice;
  if (auto* school = ancestor<SchoolDialog>()) school->showCard(childIndex_, ChildCardMode::FaceChoice);
  commentOnChild(child, {gameText("wifeandson.choseface")}, ChildComment{gameText("wifeandson.choseface1")});
}

void ChooseTeacherBefore::changeTo2() {
  const Child* child = childAt(answeredChild());
  if (!child) return;
  if (auto* school = ancestor<SchoolDialog>()) school->showCard(answeredChild(), ChildCardMode::Grades);
  commentOnChild(*child, {CCDataTools::getWifeTalkContent(0, kTalkOfMovingOn, 0), "Image/General/WJ737.jpg"},
                 ChildComment{CCDataTools::getWifeTalkContent(0, kTalkOfMovingOn, 1)});
}

void ChooseTeacherBefore::trainSeries(const Child& child) {
  stopOneKey();
  const auto request = Packet_C2S_GeneralSchoolProjectTrainStage4::of(childIndex_, selection_);
  if (child.trainCount < kLastSeriesTraining)
    return askThen(this, request, [this] { toTrainS2Schedule(); }, {.layer = true});
  request.send();
  clearSelection();
  if (child.trainCount == kLastSeriesTraining) askForChild(childIndex_, [this] { lastTrainSchedule(); });
}

void ChooseTeacherBefore::toTrainS2Schedule() {
  showFreeTrainings(i64{kFreeTrainings} - offer().trainedToday);
  refreshJindu();
  playResult(true);
  const Child child = childOrBlank(childIndex_);
  const std::vector<std::string> texts = CCDataTools::getDetailSeriesVectorById(selection_);
  clearSelection();
  if (texts.size() >= 2) {
    commentOnChild(child, {texts[0], GeneralTools::getGeneralHeadIconPath(child.teacherId)},
                   ChildComment{texts[1], childPortraitFile(child)});
  }
  if (childAt(offer().childIndex)) Packet_C2S_GeneralSchoolChildInfo::of(offer().childIndex).send();
}

// ---- Graduating.

void ChooseTeacherBefore::lastTrainSchedule() {
  const Child* child = childAt(answeredChild());
  if (!child) return;
  if (child->oldOccupationType == 0) return makeGeneral(answeredChild());
  if (auto* school = ancestor<SchoolDialog>()) school->showCard(answeredChild(), ChildCardMode::Numbers);
}

void ChooseTeacherBefore::makeGeneral(int position) {
  askThen(this, Packet_C2S_GeneralSchoolMakeGeneral::of(position, 0), [this] { firstOutSchedule(); }, {.layer = true});
}

void ChooseTeacherBefore::firstOutSchedule() {
  Child* child = childAt(answeredChild());
  if (!child) return;
  child->stage = ChildStage::kGraduated;
  GlobelValue::isloadRecruitGenerals = false;
  if (const XmlRecord general = CCDataTools::getGeneralInfo(child->generalId))
    general.set("skillId", std::to_string(child->skillId));
  if (auto* school = ancestor<SchoolDialog>()) {
    school->list()->CreateChildren();
    school->showGraduate(answeredChild());
  }
  commentOnChild(*child, {CCDataTools::getWifeTalkContent(0, kTalkOfGraduating, 1)});
}

// ---- Other projects, another teacher.

void ChooseTeacherBefore::reProject() {
  const auto text = [] {
    if (!offer().refreshCharged) return gameText("wifeandson.refreshnomoney");
    return gameText("wifeandson.refreshprojectnotice1") + std::to_string(discounted(kRefreshDiscount, kRefreshPrice)) +
           gameText("wifeandson.refreshprojectnotice2");
  };
  if (!offer().refreshCharged && !oneKeyRuns()) {
    question(this, {.text = text, .form = Question::Line, .yes = [this](bool) { refreshProjects(); }});
  } else if (canPay(kRefreshPrice)) {
    confirmUnlessTicked(kRefreshPrompt, text, [this] {
      if (!oneKeyRuns()) tellUnasked(kRefreshPrompt, discounted(kRefreshDiscount, kRefreshPrice));
      refreshProjects();
    });
  }
}

void ChooseTeacherBefore::refreshProjects() {
  askThen(this, Packet_C2S_GeneralSchoolProjectRefresh::of(childIndex_), [this] { reProjectSchudule(); },
          {.layer = true});
}

void ChooseTeacherBefore::reProjectSchudule() {
  refreshMenu(kOfferColours);
  if (oneKeyRuns()) trainBestProject();
}

void ChooseTeacherBefore::chooseTeacher() {
  const auto open = [this] { openWindow("ChooseTeacher", forChild(childIndex_, kBoxZ, this)); };
  if (view_ == View::NoTeacher) return open();
  if (!canPay(kTeacherPrice)) return;
  confirmUnlessTicked(
      kTeacherPrompt,
      gameText("wifeandson.reteachernotice1") + std::to_string(kTeacherPrice) + gameText("wifeandson.reteachernotice2"),
      open);
}

void ChooseTeacherBefore::chooseTeacherOver() {
  init(View::Training);
  const Child child = childOrBlank(childIndex_);
  commentOnChild(child, {CCDataTools::getWifeTalkContent(0, kTalkOfTeacher, 0),
                         GeneralTools::getGeneralHeadIconPath(child.teacherId)});
}

// ---- The one-key run.

void ChooseTeacherBefore::startOneKey(int trainings) {
  GlobelValue::oneKeyTrainTimes = trainings;
  GlobelValue::oneKeyTrainStatus = 1;
  CNoTouchProgress::openProgress();
  trainBestProject();
}

void ChooseTeacherBefore::trainBestProject() {
  for (const Node* item : projectMenu_->children()) {
    if (CCDataTools::getHobbyById(item->userData()).integer("effectValue") != kBestRank) continue;
    selection_ = item->tag();
    return toTrain();
  }
  reProject();
}

void ChooseTeacherBefore::stopOneKey() {
  if (!oneKeyRuns()) return;
  GlobelValue::oneKeyTrainStatus = GlobelValue::oneKeyTrainTimes = 0;
  CNoTouchProgress::closeProgress();
}

// ---- Starting anew.

static int restartPrice() { return discounted(kRestartDiscount, 200); }

void ChooseTeacherBefore::reStudy() {
  question(this, {.text =
                      [this] {
                        return gameText("wifeandson.refreshxunlian2", restartPrice(), childOrBlank(childIndex_).name);
                      },
                  .form = Question::Line,
                  .yes =
                      [this](bool) {
                        // It may have begun anew under the question: no answer names this order.
                        if (view_ != View::Training || !canPay(restartPrice())) return;
                        Packet_C2S_GeneralSchoolChildRebuild::of(childIndex_, u32{kRestart}).send();
                        askForChild(childIndex_, [this] { reStudySchedule(answeredChild()); });
                      }});
}

void ChooseTeacherBefore::reStudySchedule(int position) {
  const Child* child = childAt(position);
  if (!child) return;
  childIndex_ = position;
  forgetGenerals();
  init(View::NoTeacher);
}

void ChooseTeacherBefore::reStudyBack() {
  offerRelearning({kRestart, kRestartDiscount, 50, "wifeandson.can.not.restudy", "wifeandson.restudytips2_1"});
}
void ChooseTeacherBefore::reStudyAttr() {
  offerRelearning(
      {kNewAttributes, kAttributesDiscount, 2000, "wifeandson.can.not.restudyAttr", "wifeandson.restudyAttrtips2_1"});
}
void ChooseTeacherBefore::reStudySkill() {
  offerRelearning(
      {kNewSkill, kSkillDiscount, 500, "wifeandson.can.not.restudySkill", "wifeandson.restudySkilltips2_1"});
}

bool ChooseTeacherBefore::isLocked() const {
  const bool locked = childOrBlank(childIndex_).lockFlag != 0;
  if (locked) toast("wifeandson.saybyebye.error2");
  return locked;
}

void ChooseTeacherBefore::offerRelearning(const Relearning& how) {
  if (isLocked()) return;
  const Child child = childOrBlank(childIndex_);
  if (child.generalId && !GlobelValue::getGeneralItems(child.generalId).empty())
    return void(notice(how.refusal, kBoxZ));
  question(this, {.text = [=] { return gameText(how.question, child.name, discounted(how.discount, how.price)); },
                  .yes =
                      [this, how, stage = child.stage](bool) {
                        // The child may have gone back to school under the question in another way.
                        if (childOrBlank(childIndex_).stage == stage) relearn(how);
                      }});
}

void ChooseTeacherBefore::relearn(const Relearning& how) {
  Child* child = childAt(childIndex_);
  if (!child || !canPay(discounted(how.discount, how.price))) return;
  const auto request = Packet_C2S_GeneralSchoolChildRebuild::of(childIndex_, u32{how.kind});
  forgetGenerals();  // now, for he may leave the school before the answer
  if (how.kind == kRestart) {
    askThen<Packet_S2C_GeneralSchoolRebuild>(this, request, [this] { outGeneralSchedule(); });
    Packet_C2S_GeneralSchoolChildInfo::of(childIndex_).send();  // or he would pay anew when he comes back
  } else {
    child->oldOccupationType = child->occupationType;
    child->oldSkillId = child->skillId;
    ask(this, request, {kChildrenAnswer, kOneChildAnswer}, &ChooseTeacherBefore::reStudyScheduleExt);
  }
  CCDataTools::ResetFormations();  // whoever is back at school fights in none
}

void ChooseTeacherBefore::outGeneralSchedule() {
  const auto& answer = GlobelValue::generalSchoolRebuild;
  Child* child = childAt(answer.childIndex);
  if (!child) return;
  child->generalId = answer.generalId;
  child->trainCount = 0;
  Packet_C2S_EquipmentLoadAll().send();
  Packet_C2S_AllGeneralInfo().send();
  askForChild(answer.childIndex, [this] { reStudySchedule(answeredChild()); });
}

void ChooseTeacherBefore::reStudyScheduleExt(float) {
  if (take(this, {kChildrenAnswer, kOneChildAnswer}, {.any = true})) reStudySchedule(childIndex_);
}

// ---- Awakening.

void ChooseTeacherBefore::awakenCallBack() {
  if (isLocked()) return;
  const Child child = childOrBlank(childIndex_);
  const bool again = child.stage > ChildStage::kAwakened;
  if (!again && child.stage != ChildStage::kGraduated) return;
  const char* key = again ? "wifeandson.restudytips.awake2" : "wifeandson.restudytips.awake1";
  const auto offer = [=] { return gameText(key, child.name, discounted(kReawakenDiscount, kReawakenPrice)); };
  CCOKDialog* box = question(this, {.text = offer, .form = Question::CentredBlock, .yes = [this](bool) { awaken(); }});
  if (again) textBlock(box, "wifeandson.restudytips.awake2.tip", {400, 250}, 15, {230, 0, 0}, {420});
}

void ChooseTeacherBefore::awaken() {
  const Child child = childOrBlank(childIndex_);
  if (child.stage == ChildStage::kGraduated) {
    askThen(this, Packet_C2S_GeneralSchoolAwakeInfo::of(child.slot, 0), [this] { awakenScheduleExt(); });
  } else if (child.stage > ChildStage::kAwakened && canPay(discounted(kReawakenDiscount, kReawakenPrice))) {
    ask(this, Packet_C2S_GeneralSchoolChildRebuild::of(childIndex_, u32{kReawaken}), {kChildrenAnswer, kOneChildAnswer},
        &ChooseTeacherBefore::awakenSchedule);
  }
}

void ChooseTeacherBefore::awakenSchedule(float) {
  if (take(this, {kChildrenAnswer, kOneChildAnswer}, {.any = true})) chooseAgain();
}

void ChooseTeacherBefore::awakenScheduleExt() {
  if (Child* child = childAt(childIndex_)) child->stage = ChildStage::kAwakening;
  chooseAgain();
}

void ChooseTeacherBefore::chooseAgain() {
  if (auto* school = ancestor<SchoolDialog>()) school->list()->chooseChild(childIndex_);
}

}  // namespace family
