#include "generals/soul/soul_page.h"

#include "config/lookups/soul_lookups.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/countdown.h"
#include "ui/kit/kit.h"

using namespace Protocol;

namespace generals {
namespace {

using Page = CCNewGeneralSoulDialog;

constexpr int kInfoAnswer = Packet_S2C_GeneralSoulInfo::kId;
constexpr int kLockAgainBox = 1, kFirstLockBox = 2, kLongerLockBox = 3;
constexpr int kLockingAnimation = 1, kUnlockingAnimation = 2;
constexpr int kLockFrames = 18, kStepFrames = 12;
constexpr float kLockingSeconds = 0.9f;  // that its animation takes
constexpr int kLevelPieceTag = 2;
constexpr int kJustEndedSeconds = 5;

std::string bonusOf(const Beast& beast, XmlRecord level) {
  std::string value = level.text("value");
  std::erase(value, ' ');
  return beast.percent ? TextTools::doubleToString(std::atof(value.c_str()) * 100) : value;
}

const Door kDoor = door<Page>("CCNewGeneralSoulDialog");

}  // namespace

// ---- Files and answers.

void Page::OnInit() {
  withFiles(
      this,
      {{"Image/GeneralSoul*", "Image/GeneralSoul1*", "UI/a/a145.png", "UI/a/a318.png", "UI/a/a654.png",
        "Image/Anim/QT146*", "Image/Anim/QT147_1*", "Image/Anim/QT147_2*", "Image/Anim/QT148*", "Image/Anim/QT149*"}},
      &Page::onResourceLoaded);
}

void Page::onResourceLoaded(bool ok, int) {
  if (!loaded(this, ok)) return;
  sheets_.load("Image/GeneralSoul.plist");
  sheets_.load("Image/GeneralSoul1.plist");
  AddCmdIdObserver(kInfoAnswer);
  OnInitUi();
}

void Page::OnUninit() {
  m_beastNodes.clear();
  m_beastHighlights.clear();
  m_beastLabels.clear();
  m_tipLines.clear();
  m_lockBtn = m_skipAnimTick = m_tipPanel = nullptr;
  m_lockTimeLabel = nullptr;
}

bool Page::OnCmdIdObserver(int cmdId) {
  if (cmdId != kInfoAnswer) return true;
  if (!m_json.isMember("reset_type")) expectReset(kNoReset);
  for (const Beast& beast : kBeasts) {
    if (jsonInt(m_json, "reset_type") > kResetAll) m_json[beast.lastLevelKey()] = levelOf(beast);
    m_json[beast.prefix] = GlobelValue::generalSoulInfo.*beast.experience;
  }
  m_json["info_received"] = true;
  m_json["lock_timestamp"] = GlobelValue::generalSoulInfo.lockEnd;
  m_json["soul"] = to_str(player::soul());
  m_json["gold"] = to_str(player::gold());
  m_json["coin"] = to_str(player::silver());
  updateLockLeftTime();
  parseSoulInfo();
  Refresh();
  return true;
}

void Page::parseSoulInfo() {
  for (const Beast& beast : kBeasts) {
    m_json[beast.key("_next_level_get")] = false;
    m_json[beast.key("_next_level_exp")] = 0;
    m_json[beast.key("_next_level_buffer")] = "";
    m_json[beast.key("_buffer")] = "0";
  }
  for (XmlRecord soul : SoulLookups::getNewGeneralSoulItems()) {
    if (const Beast* beast = beastOf(soul.ident())) readLevels(*beast, soul);
  }
}

void Page::readLevels(const Beast& beast, XmlRecord soul) {
  m_json[beast.key("_desc")] = soul.text("desc");
  const int experience = jsonInt(m_json, beast.prefix);
  for (XmlRecord level : soul.children("Level")) {
    if (experience >= level.integer("exp")) {
      m_json[beast.key("_level")] = level.ident();
      m_json[beast.key("_buffer")] = bonusOf(beast, level);
    } else if (!jsonBool(m_json, beast.key("_next_level_get"))) {
      m_json[beast.key("_next_level_get")] = true;
      m_json[beast.key("_next_level_exp")] = level.integer("exp");
      m_json[beast.key("_next_level_buffer")] = bonusOf(beast, level);
    }
    m_json[beast.key("_max_level")] = level.ident();
  }
}

bool Page::isAllMaxLvl() const {
  return std::all_of(std::begin(kBeasts), std::end(kBeasts),
                     [this](const Beast& beast) { return levelOf(beast) == jsonInt(m_json, beast.key("_max_level")); });
}

// ---- The lock.

bool Page::hasLock() const { return jsonInt(m_json, "lock_timestamp") != Beast::Info::kNoLock; }
bool Page::lockElapsed() const { return hasLock() && jsonInt64(m_json, "lock_left_time") <= 0; }

i64 Page::updateLockLeftTime() {
  const i64 left = jsonInt(m_json, "lock_timestamp") - now(Clock::Server);
  m_json["lock_left_time"] = Json::Int64(left);
  return left;
}

void Page::OnTick() {
  if (!jsonBool(m_json, "info_received") || !hasLock()) return;
  const i64 left = updateLockLeftTime();
  if (!m_lockTimeLabel) return;
  if (left >= 0) return m_lockTimeLabel->setText(clockText(left));
  // It was over before the page was built.
  if (left < -kJustEndedSeconds && m_lockTimeLabel->text().empty()) return;
  m_json["info_received"] = false;  // the ticks rest until the server has spoken again
  m_lockTimeLabel->setText({});
  m_lockBtn->setVisible(false);
  addAnimation(this, "Image/Anim/QT147_2.plist", kCircleCentre, "QT147_2_00", kLockFrames, kUnlockingAnimation, false);
}

void Page::OnOKDialog(int id, bool, bool cancelled) {
  if (cancelled) return;
  // What he wanted to begin anew is over by now, and he may reset.
  if (id == kLongerLockBox && updateLockLeftTime() <= 0) return OnClick(kLockAgainTag);
  if (id == kFirstLockBox || id == kLongerLockBox) Packet_C2S_GeneralSoulLock().send();
  if (id != kLockAgainBox) return;
  if (m_lockBtn) m_lockBtn->setVisible(false);
  addAnimation(this, "Image/Anim/QT147_1.plist", kCircleCentre, "QT147_1_00", kLockFrames, kLockingAnimation, false);
  // The answer would end the animation, and he may leave before that.
  runningScene()->scheduleOnce("lock souls", kLockingSeconds, [] { Packet_C2S_GeneralSoulLock().send(); });
}

// ---- Buttons.

void Page::OnClick(int tag) {
  if ((tag == kInjectTag || tag == kResetTag) && isAllMaxLvl()) return toast("generalsoul.text22", kToastGreen);
  switch (tag) {
    case kCloseTag: return Close();
    case kInjectTag: openWindow("CCNewGeneralSoulInjectDialog", {.opener = this}); break;
    case kResetTag:
      if (!lockElapsed()) return toast("generalsoul.text19");
      openWindow("CCNewGeneralSoulResetDialog", {.opener = this});
      break;
    case kLockAgainTag: addOkDialogToScene(kLockAgainBox, game_str("generalsoul.text13")); break;
    case kLockTag:
      hasLock() ? addOkDialogToScene(kLongerLockBox, game_str("generalsoul.text18"))
                : addOkDialogToScene(kFirstLockBox, game_str("generalsoul.text14"));
      break;
    case kRulesTag: openWindow("CCNewGeneralSoulInstructionDialog", {.opener = this}); break;
    case kSkipTag: return toggleSkip();
  }
}

void Page::toggleSkip() {
  const bool skips = !jsonBool(m_json, "skip_anim_flag");
  m_json["skip_anim_flag"] = skips;
  m_skipAnimTick->setVisible(skips);
  if (!skips) return;
  expectReset(kNoReset);
  Refresh();  // which ends a replay that is running
}

// ---- The replay after a reset.

void Page::expectReset(int resetCode) {
  m_json["animation_has_started"] = false;
  m_json["reset_type"] = resetCode;
}

void Page::showLvlUpAnimation() {
  const int resetCode = jsonInt(m_json, "reset_type");
  if (resetCode == kNoReset || jsonBool(m_json, "skip_anim_flag") || jsonBool(m_json, "animation_has_started")) return;
  m_json["animation_has_started"] = true;

  for (const Beast& beast : kBeasts) {
    const int from = beast.resetCode == resetCode ? jsonInt(m_json, beast.lastLevelKey()) : 0;
    showLevel(beast, std::min(from, levelOf(beast)));
    continueCount(beast);
  }
}

void Page::showLevel(const Beast& beast, int level) {
  m_json[beast.shownLevelKey()] = level;
  m_beastLabels[beast.tag - 1]->child<Label>(kLevelPieceTag)->setText("LV" + to_str(level));
}

void Page::continueCount(const Beast& beast) {
  if (jsonInt(m_json, beast.shownLevelKey()) >= levelOf(beast)) return;
  addAnimation(this, "Image/Anim/QT148.plist", beast.place, "QT148_00", kStepFrames, beast.stepATag, false);
}

void Page::OnAnimationEnd(int tag) {
  if (tag == kUnlockingAnimation) Packet_C2S_GeneralSoulInfo().send();
  for (const Beast& beast : kBeasts) {
    const int stepBTag = beast.stepATag + 1;
    if (tag == beast.stepATag) {
      removeAnimation(tag);
      showLevel(beast, jsonInt(m_json, beast.shownLevelKey()) + 1);
      addAnimation(this, "Image/Anim/QT149.plist", beast.place, "QT149_00", kStepFrames, stepBTag, false);
    } else if (tag == stepBTag) {
      removeAnimation(tag);
      continueCount(beast);
    }
  }
}

}  // namespace generals
