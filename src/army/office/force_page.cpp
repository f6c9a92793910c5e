/*
 * Draws one elite force and sends the player's orders for it. The constructor only subscribes to
 * events and asks for the pictures; initUI makes the widgets once those have loaded, and setData
 * merely stores what the next refresh will show. refresh redraws from military() and the tables,
 * while tick runs ten times a second for the waiting times. The mode decides which buttons show
 * and what the main one does. Orders go out as packets, dialogs or windows, and changes come back
 * as events.
 */
#include "army/office/force_page.h"

#include "army/office/force_card.h"
#include "protocol/requests/military_office.h"
#include "state/answers.h"
#include "state/events.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

using namespace Protocol;

namespace army {
namespace {

constexpr u32 kTopLevel = 20;
constexpr int kIconTag = 111, kPopUpZ = 255;
constexpr Looks kGreyable{"c47_1.png", "c47_2.png", "c47_3.png"};

SoldierRates ratesAt(int soldierId, int level) {
  return ratesOf(CCDataTools::getEliteSoldierLevelUpInfo(soldierId, level));
}

}  // namespace

CMilitarySkill::CMilitarySkill() {
  notifications::observe(events::kEliteTrainingPaid, {this, &CMilitarySkill::refresh});
  notifications::observe(events::kEliteSkillsReset,
                         {this, [this](Object* id) { skillReset_.countReset(events::payload<u32>(id)); }});
  notifications::observe(events::kEliteChanged, {this, &CMilitarySkill::refresh});
  notifications::observe(events::kEliteForcesCame, {this, &CMilitarySkill::refresh});
  withFiles(this, {{"UI/a/a1087.png", "UI/a/a1274_1.png", "UI/a/a1311.png"}}, &CMilitarySkill::resCheck);
}

void CMilitarySkill::resCheck(bool ok, int) {
  if (ok) initUI();
}

void CMilitarySkill::initUI() {
  panel_ = picture(this, "UI/a/a1311.png", {}, kBottomLeft);
  menu_ = addMenuTo(panel_, 1);
  addHeader();
  // Reads mode_ at the click, so a setData that changes the mode needs no new button.
  auto act = [this] { mode_ == CMSType::Command ? AssumeCallback() : unlockCallback(); };
  main_ = button(menu_, {kGreyable, "MilitaryOffice.text8", {panel_->width() - 60, 340}, kNoTag, 16}, {this, act});
  main_->setScale(0.9f);
  for (int slot = 0; slot < CMilitaryMgr::kSkillSlots; ++slot) skills_.push_back(addSkillRow(slot));
  for (int index = 0; index < kSoldierRates; ++index) rates_.push_back(addRateRow(index));
  addCountdown();
  // tick uses widgets that have no value before they are made, so it may only be scheduled after
  // all of them.
  schedule(&CMilitarySkill::tick, 0.1f);
  tick(0);  // also while no force is chosen
  refresh();
}

void CMilitarySkill::addHeader() {
  const float width = panel_->width(), top = panel_->height();
  resetButton_ = button(menu_, {{"c350_1.png", "c350_2.png", "c350_3.png"}, "button.reset", {50, top + 20}, kNoTag, 16},
                        {this, &CMilitarySkill::resetMilitaryCallback});
  resetWait_ = label(panel_, {}, {resetButton_->boundingBox().right() + 40, top + 20}, 16, {165, 245, 92}, kLeft);
  picture(resetWait_, "d1338.png", {-20, 10});
  rules_ = button(menu_, {"c423", {}, {width - 100, top + 20}}, {this, &CMilitarySkill::checkSkillCallback});
  name_ = label(panel_, {}, {width / 2, top - 10}, 16, kTitleYellow);
  button(menu_, {"c423", {}, name_->position() + Vec{60, 0}}, {this, &CMilitarySkill::ItemBackgroundCallback})
      ->setScale(0.7f);
  skillResetWait_ = label(panel_, {}, {width - 40, top - 105}, 14, {0, 230, 0});
}

// The slot doubles as the tag of the raise button, which skillCallback reads back. Slot 0 stands
// at height 230, slot 1 at 140.
CMilitarySkill::SkillRow CMilitarySkill::addSkillRow(int slot) {
  const float y = 230 - 90 * slot;
  SkillRow row;
  row.icon = button(menu_, {"c501", {}, {50, y}, slot}, {});
  row.level = label(row.icon, {}, {row.icon->width() / 2, 18}, 16, kPaleYellow);
  row.description = textBlock(panel_, {}, {95, y}, 14, kWhite, {350, 0, Align::Left}, kLeft);
  row.raise = button(menu_, {kGreyable, "MilitaryOffice.text8", {500, y}, slot, 16},
                     {this, [this](Object* sender) { skillCallback(static_cast<Node*>(sender)); }});
  row.need = label(row.raise, {}, {row.raise->width() / 2, -8}, 14, {255, 145, 70});
  return row;
}

// Rates fill two columns row by row: index 0 is at 130, 350, index 1 at 330, 350 and index 2 at
// 130, 320. The current value ends at x 140, where the top value begins, so both read as one text
// such as 12/30.
CMilitarySkill::RateRow CMilitarySkill::addRateRow(int index) {
  Sprite* row = picture(panel_, "UI/a/a1087.png", {130 + 200 * (index % 2), 350 - 30 * (index / 2)});
  const float y = row->height() / 2;
  label(row, gameText("wifeandson.xiaoguo" + std::to_string(index + 1)), {80, y}, 14, kPaleYellow);
  return {label(row, {}, {18, y}, 14), label(row, {}, {140, y}, 14, kParchment, kRight),
          label(row, {}, {140, y}, 14, {242, 0, 0}, kLeft)};
}

// All parts hang on one node, so tick can hide them together. The fill is anchored at its left
// edge, with the spare width of the groove split evenly, so scaling shortens it from the right.
void CMilitarySkill::addCountdown() {
  constexpr Vec kClock{70, 380}, kBar = kClock + Vec{120, 0};
  countdown_ = panel_->add(make<Node>(), {}, 1);
  picture(countdown_, "d1338.png", kClock);
  Sprite* groove = picture(countdown_, "b60_1.png", kBar);
  fill_ = picture(groove, "b60_2.png", {}, kLeft);
  fill_->setPosition({(groove->width() - fill_->width()) / 2, groove->height() / 2});
  timeLeft_ = label(countdown_, {}, kBar, 14, kRed, kCentre, 11);
  button(addMenuTo(countdown_), {"c09", {}, kBar + Vec{100, 0}}, {this, &CMilitarySkill::clearCDCallback})
      ->setAnchor(kLeft);
}

void CMilitarySkill::setData(int soldierId, CMSType mode, int generalId) {
  soldierId_ = soldierId;
  mode_ = mode;
  generalId_ = generalId;
}

void CMilitarySkill::refresh() {
  const XmlRecord force = CCDataTools::getEliteforceInfo(soldierId_);
  // Events and the owner can call this before the pictures have loaded, when the widgets do not
  // exist yet; initUI calls it again afterwards.
  if (!panel_ || !force) return;
  const EliteForceSoldier* own = military().getSoldier(soldierId_);
  name_->setText(force.text("name"));
  rules_->setVisible(mode_ != CMSType::Command);
  resetButton_->setVisible(mode_ == CMSType::Office && own && own->state != CMilitaryMgr::kUnlocking && own->level > 1);
  showMainButton(own);
  // An owned force shows its own rates against those at level 20, any other its rates at level 1
  // against the same top.
  if (own) {
    refreshAttValue(ratesOf(*own), ratesAt(soldierId_, kTopLevel));
  } else {
    showAttExpected(soldierId_);
  }
  for (int slot = 0; slot < CMilitaryMgr::kSkillSlots; ++slot) showSkill(force, slot);
  tick(0);
}

// Command mode is settled first, whatever the state: the caption depends on whether this general
// already commands the force. In the other modes an owned force that is not ready disables the
// button, and so does a ready one at level 20. A force not owned leaves it enabled.
void CMilitarySkill::showMainButton(const EliteForceSoldier* own) {
  const char* caption = mode_ == CMSType::Unlock ? "MilitaryOffice.text1" : "MilitaryOffice.text8";
  bool enabled = true;
  if (mode_ == CMSType::Command) {
    const bool commands = own && own->commander == u32(generalId_);
    caption = commands ? "MilitarySoldier.downCommander" : "MilitarySoldier.assumeCommander";
  } else if (own && own->state != CMilitaryMgr::kReady) {
    caption = own->state == CMilitaryMgr::kUnlocking ? "MilitaryOffice.text26" : "MilitaryOffice.text25";
    enabled = false;
  } else if (own) {
    caption = "MilitaryOffice.text8";
    enabled = own->level < kTopLevel;
  }
  captionOf(main_)->setText(gameText(caption));
  main_->setEnabled(enabled);
}

void CMilitarySkill::showSkill(XmlRecord force, int slot) {
  const SkillRow& row = skills_[slot];
  const int level = military().skillLevel(soldierId_, slot);
  const XmlRecord skill = CCDataTools::getSkillInfo(CMilitaryMgr::getEliteSkillId(force, slot, level));
  // The icon is added anew on each refresh; without removing the tagged one first, icons would
  // pile up on the button.
  row.icon->removeChildByTag(kIconTag);
  Sprite* icon = resources().spriteWithFile(CMilitaryMgr::getEliteSkillIconPath(force, slot));
  row.icon->add(icon, row.icon->contentSize().centre(), 1, kIconTag)->setScale(0.75f);
  row.level->setText("Lv." + std::to_string(level));
  row.description->setText("[" + skill.text("name") + "]" + skill.text("tooltip"));
  row.raise->setVisible(mode_ != CMSType::Command);
  row.need->setText(CMilitaryMgr::getEliteSkillIsMaxLv(slot, level)
                        ? gameText("MilitarySkill.lvup.max")
                        : gameText("MilitarySkill.lvup.needLv", force.text("name"),
                                   CMilitaryMgr::getEliteSkillUpNeedLv(slot, level + 1)));
}

void CMilitarySkill::refreshAttValue(const SoldierRates& current, const SoldierRates& top) {
  for (int index = 0; index < kSoldierRates; ++index) {
    rates_[index].current->setText(TextTools::doubleToString(current[index]));
    rates_[index].top->setText("/" + TextTools::doubleToString(top[index]));
    showGrade(rates_[index].grade, index, top[index]);
  }
}

void CMilitarySkill::showAttExpected(int soldierId) {
  refreshAttValue(ratesAt(soldierId, 1), ratesAt(soldierId, kTopLevel));
}

void CMilitarySkill::tick(float) {
  const EliteForceSoldier* own = military().getSoldier(soldierId_);
  // The -1 stands for no reset time and hides the label, as does a time that has passed.
  const i64 skillWait = own && own->resetTime ? own->resetTime - now(Clock::KeepAlive) : -1;
  skillResetWait_->setVisible(skillWait >= 0);
  if (skillWait >= 0) skillResetWait_->setText(clockText(skillWait));

  countdown_->setVisible(own && own->state != CMilitaryMgr::kReady && mode_ != CMSType::Command);
  if (countdown_->visible()) {
    const i64 left = military().getCDLeftTime(soldierId_), all = military().getCDMaxTime(soldierId_);
    timeLeft_->setText(clockText(left));
    // With 30 left of 120 the bar shrinks to a quarter. A total of 0 is not divided by, and more
    // time left than the total still gives a full bar.
    fill_->setScaleX(all > 0 ? std::min(float(left) / all, 1.f) : 0);
    // Asks once, at the tick where the time goes from above 0 to 0: exchange then returns the old
    // true and stores false, so later ticks stay quiet.
    if (std::exchange(waiting_, left > 0) && left == 0) askWhatHasBecome();
  } else {
    waiting_ = false;
  }

  const i64 resetWait = resetWaitLeft();
  resetButton_->setEnabled(resetWait == 0);
  resetWait_->setVisible(resetWait > 0);
  if (resetWait > 0) resetWait_->setText(clockText(resetWait) + gameText("MilitarySkill.reset.cd.left1"));
}

// The answer with the force list raises kEliteForcesCame, which refreshes this page with the new
// state.
void CMilitarySkill::askWhatHasBecome() {
  Packet_C2S_ExtraEliteForceSoldierList().send();
  Packet_C2S_ExtraEliteForcePosList().send();
}

void CMilitarySkill::unlockCallback() {
  if (!CCDataTools::getEliteforceInfo(soldierId_)) return;
  if (mode_ == CMSType::Unlock) unlock_.offer(soldierId_);
  if (mode_ == CMSType::Office) levelUp_.offer(soldierId_);
}

void CMilitarySkill::AssumeCallback() {
  const EliteForceSoldier* own = military().getSoldier(soldierId_);
  if (!own) return;
  if (own->commander == u32(generalId_)) {
    // Cleared before sending, so that an earlier answer with this id is not left standing for the
    // new request. The other branch does the same.
    Answers::clear(Packet_S2C_ExtraMilitaryMasionGeneralDown::kId);
    Packet_C2S_ExtraMilitaryMasionGeneralDown::of(generalId_).send();
  } else {
    Answers::clear(Packet_S2C_ExtraMilitaryMansionGeneral::kId);
    Packet_C2S_ExtraMilitaryMansionGeneral::of(soldierId_, generalId_).send();
  }
  // Closes the whole window around the page without waiting for the answer. It has to stay last,
  // since removing the parent may destroy this page as well.
  parent()->removeFromParent();
}

// The JSON keys are those that EliteSkill::of reads. The window with the story takes soldierId
// alone, so position can stay 0 for it.
void CMilitarySkill::open(const char* window, int slot) {
  openWindow(window, {.z = kPopUpZ, .p = jsonOf({{"soldierId", soldierId_}, {"position", slot}})});
}

void CMilitarySkill::clearCDCallback() {
  if (mode_ != CMSType::Command) open("CMilitaryClearCdCardDialog");
}

// A force still to be unlocked, or being unlocked, gives only a message. In Office mode a force
// that is not owned does nothing.
void CMilitarySkill::skillCallback(Node* sender) {
  if (mode_ == CMSType::Command) return;
  const EliteForceSoldier* own = military().getSoldier(soldierId_);
  if (mode_ == CMSType::Unlock || (own && own->state == CMilitaryMgr::kUnlocking)) return toast("MilitaryOffice.text9");
  if (own && CCDataTools::getEliteforceInfo(soldierId_)) open("CMilitarySkillLvUPLayer", sender->tag());
}

void CMilitarySkill::checkSkillCallback() { open("CMilitaryRuleLayer"); }
void CMilitarySkill::ItemBackgroundCallback() { open("CMilitarySoldierBackgroundLayer"); }

}  // namespace army
