#include "protocol/character.h"
#include "protocol/city.h"
#include "protocol/requests/city.h"
#include "state/draft.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "state/window_statics.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/count_field.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"

using namespace Protocol;

namespace army {
namespace {

enum DraftButton { kMinus = 1, kPlus, kMost, kDraft, kFreeDraft, kAutomatic };
constexpr Colour kTitle{255, 255, 99}, kNoWait{62, 168, 187}, kWaiting{51, 204, 255};
constexpr Looks kStepLooks{"c63_1.png", "c63_2.png", "c62_3.png"}, kDraftLooks{"c47_1.png", "c47_2.png", "c47_3.png"};
constexpr Vec kValueAt{155, 13};

Sprite* addPanel(Node* parent, const char* file, Vec at, const char* title, Vec titleFromTop) {
  Sprite* panel = picture(parent, file, at, kBottomLeft);
  label(panel, title, Vec{panel->width() / 2, panel->height()} + titleFromTop, 14, kTitle);
  return panel;
}

Sprite* addBox(Node* panel, Vec at, const char* caption) {
  Sprite* box = picture(panel, "UI/a/a142.png", at, kBottomLeft);
  label(box, caption, {39, 13}, 16, kCream);
  return box;
}

TextNode* addNumber(Node* box, std::string text = "") { return figureLabel(box, std::move(text), kValueAt); }

// The barracks: drafts soldiers for food, or a batch for nothing.
class CCDraftDialog : public CCDialogBase1, public DraftDialogStatics {
 public:
  CCDraftDialog() {
    Answers::clear(Packet_S2C_DraftRes::kId);
    Answers::clear(Packet_S2C_DraftFreeSoldierRes::kId);
    measure();
    addPaidDraft();
    addFreeDraft();
    field_->onChange({this, &CCDraftDialog::showCount});
    updateTimer(0);
    schedule(&CCDraftDialog::updateTimer, 1);
    scheduleOnce("preLoadVoice", 0.05f, [this] { sound_.preload(); });
  }

  void menuCallback(Object* sender) {
    const int tag = static_cast<Node*>(sender)->tag();
    if (most_ == 0 && tag != kFreeDraft && tag != kAutomatic) {
      notice(player::food() > 0 ? "Dialog.draft.text2" : "Dialog.draft.text1");
      return;
    }
    if ((tag == kDraft || tag == kFreeDraft) && !draft::allowed()) {
      notice("cities.battle.text109");
      return;
    }
    switch (tag) {
      case kMinus: field_->minus(); break;
      case kPlus: field_->plus(); break;
      case kMost: field_->most(); break;
      case kDraft: draftForFood(); break;
      case kFreeDraft: draftForFree(); break;
      case kAutomatic: isAutoDraft = !isAutoDraft; break;
    }
    GlobelValue::draftNum = field_->value();
  }

  i64 TextFieldDraftNumCallback(i64 typed) {
    const int count = field_->rule().clamp(typed);
    logDebug("draft num:%d", count);
    return count;
  }

  void updateTimer(float) {
    const i64 left = player::left(Slot::FreeDraft);
    if (left == 0) setCooldown(Slot::FreeDraft, 0);
    wait_->setColour(left > 0 ? kWaiting : kNoWait);
    wait_->setText(left > 0 ? clockText(left)
                            : gameText("Dialog.draft.freedraft1") + std::to_string(GlobelValue::freeDraftTimes) +
                                  gameText("Dialog.draft.freedraft2"));
  }

  void waitRes(float) {
    if (!take<Packet_S2C_DraftRes>(this)) return;
    GlobelValue::draftNum = 0;
    most_ = GlobelValue::maxDraftNum;  // as the answer says: the new purse may come after it
    field_->set(0);
    sound_.play();
  }

  // The soldiers themselves come in another answer, before or after this one.
  void waitFreeRes(float) {
    if (player::soldiers() <= soldiersBefore_ || !take<Packet_S2C_DraftFreeSoldierRes>(this)) return;
    toast(gameText("draft.free.soldier.tip", player::soldiers() - soldiersBefore_), kToastGreen);
    sound_.play();
    measure();
    field_->set(count_);
    updateTimer(0);
  }

 private:
  void addPaidDraft() {
    Sprite* panel = addPanel(this, "UI/a/a172.png", {12, 170}, "draft1", {-30, -20});
    field_ = countField(addBox(panel, {66, 150}, "draftnum"),
                        {.start = GlobelValue::draftNum, .least = 0, .most = [this] { return most_; }, .step = 10000});
    field_->addInput({90, 4}, {95, 5, 150, 30}, 18, kBottomLeft);
    field_->whenTyped = [this](i64 typed) { return TextFieldDraftNumCallback(typed); };
    share_ = addNumber(addBox(panel, {66, 90}, "soldiery"));
    food_ = addNumber(addBox(panel, {333, 90}, "foodnum"));
    food_->setColour(kGreen);
    label(panel, "Dialog.draft.text3", {335, 50}, 16, kCream);

    const TapCallback tap{this, &CCDraftDialog::menuCallback};
    Menu* buttons = panel->add(make<MyMenuNotPass>(), {365, 165});
    for (auto [tag, x, sign] : {std::tuple{kMinus, 10, "d386.png"}, {kPlus, 150, "d388.png"}}) {
      MenuItem* step = button(buttons, {kStepLooks, {}, {x, 0}, tag}, tap);
      picture(step, sign, step->contentSize().centre());
    }
    button(buttons, {"c48", "max", {310, 0}, kMost, 18, kTitle}, tap);
    MenuItem* draft = button(buttons, {kDraftLooks, "draft1", {310, -60}, kDraft}, tap);
    draft->enableWhile({this, [this] { return count_ != 0; }});
    buttons->add(make<TickBox>(isAutoDraft, tap), {-263, -116}, 0, kAutomatic);
  }

  void addFreeDraft() {
    Sprite* panel = addPanel(this, "UI/a/a215.png", {12, 10}, "draft2", {-25, -18});
    addNumber(addBox(panel, {66, 58}, "draftnum1"), std::to_string(draft::freeBatch()));
    wait_ = label(addBox(panel, {333, 58}, "draftcd"), {}, kValueAt, 16);
    button(addMenuTo(panel), {kDraftLooks, "draft2", {680, 70}, kFreeDraft}, {this, &CCDraftDialog::menuCallback})
        ->enableWhile({this, &CCDraftDialog::mayDraftForFree});
  }

  void measure() { most_ = GlobelValue::maxDraftNum = draft::most(); }

  void showCount(i64 count) {
    count_ = count;
    share_->setText(strf("%d/%d", count_, most_));
    food_->setText(std::to_string(count_ / draft::kSoldiersPerFood));
  }

  void draftForFood() {
    if (field_->value() == 0) return;
    ask<Packet_S2C_DraftRes>(this, Packet_C2S_Draft::of(draft::kForFood, count_, 0), &CCDraftDialog::waitRes);
  }

  bool mayDraftForFree() const {
    return GlobelValue::freeDraftTimes != 0 && player::left(Slot::FreeDraft) == 0 && draft::freeBatchFits();
  }

  void draftForFree() {
    soldiersBefore_ = player::soldiers();
    Answers::clear(Packet_S2C_UpdateBenefit::kId);
    awaitAnswers<Packet_S2C_DraftRes>(this, &CCDraftDialog::waitRes);
    ask<Packet_S2C_DraftFreeSoldierRes>(this, Packet_C2S_Draft::of(draft::kFree, GlobelValue::maxDraftNum, 0),
                                        &CCDraftDialog::waitFreeRes);
  }

  int count_ = 0, most_ = 0;
  i64 soldiersBefore_ = 0;

  CountField* field_;
  TextNode *share_, *food_, *wait_;
  ScreenSound sound_{"Sound/12-Conscription.mp3"};
};

const Door kDoor = door<CCDraftDialog>("CCDraftDialog");

}  // namespace
}  // namespace army
