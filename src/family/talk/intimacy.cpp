// How the talk screen shows her intimacy growing.

#include "config/fight_power.h"
#include "config/lookups/beauty_lookups.h"
#include "family/beauties/beauty_tab.h"
#include "family/talk/effect_panels.h"
#include "family/talk/speech_bubble.h"
#include "family/talk/talk_screen.h"
#include "protocol/beauties.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/wearer.h"
#include "ui/kit/animations.h"
#include "ui/kit/kit.h"

namespace family {

using G = GlobelValue;
using Talk = BeatyTalkLayer;

namespace {

constexpr float kFullBar = 1.185f, kTick = 0.02f;
constexpr int kCountTicks = 200, kGiftLines = 2;

// The fight power is reckoned from these records, which the server does not send again.
void noteLevel(const Beauty& beauty, u32 level) {
  if (auto* intimate = findBy(G::bosomFriendInfo.friends, &Protocol::BosomFriendInfo::npcId, u32(beauty.id))) {
    intimate->favour = level;
  }
  if (!beauty.isWife()) return;
  G::s_idBosomFriendPersonalInfo[beauty.id].level = level;
  if (G::bosomFriendPersonalInfo.npcId == u32(beauty.id)) G::bosomFriendPersonalInfo.level = level;
}

}  // namespace

void Talk::addBar() {
  bar_ = picture(panel_, "b31.png", {170, 80}, kCentre, 9);
  barFill_ = picture(bar_, "b30.png", {25, bar_->height() / 2}, kLeft, 10);
  barLabel_ = label(bar_, {}, bar_->contentSize().centre(), 18, kWhite, kCentre, 100);
  showPoints();
}

void Talk::showPoints() {
  const bool top = shown_.level >= kTopIntimacy;
  const i64 need = beauty_.pointsToLeave(shown_.level);
  const float share = top ? 1 : need == 0 ? 0 : std::min(float(shown_.points) / need, 1.f);
  barFill_->setScaleX(share * kFullBar);
  barLabel_->setText(top ? "-/-" : std::to_string(shown_.points) + "/" + std::to_string(need));
}

void Talk::createAttSprite() {
  const bool shown = !attributes_ || attributes_->visible();
  if (attributes_) attributes_->removeFromParent();
  const Colour wifeValues = beauty_.quality() == 1 ? Colour{255, 68, 221} : kWhite;
  Node* effects = meeting_.wifeMode ? wifeEffectPanel(beauty_, shown_.level, wifeValues)
                                    : beautyEffectPanel(beauty_, shown_.level, shownHappiness_, {255, 255, 176}, true);
  attributes_ = panel_->add(effects, {440, 200}, 3);
  attributes_->setVisible(shown);
}

void Talk::showHappiness() {
  if (happiness_) happiness_->removeFromParent();
  const bool happy = shownHappiness_ > 0 && !BeautyTab::isDirectory(ownerLayer);
  Node* icon = happy ? happinessIcon(beauty_, shownHappiness_, 255) : happinessIcon(beauty_, std::nullopt, 100);
  happiness_ = panel_->add(icon, {330, 290}, 100);
}

void Talk::levelUp(const Protocol::Packet_S2C_BosomFriendTalk& answer) {
  const int talkType = answer.famousId;
  const Intimacy before = beauty_.intimacy();
  const std::string line = BeautyLookups::getTalkContent(BeautyLookups::getDearByLvl(before.level), 0, talkType,
                                                         beauty_.record.integer("temperaType"));
  i64 gain = 0;
  if (before.level < kTopIntimacy) {
    const bool critical = answer.critical & 1;
    gain = critical ? answer.critical >> 1 : BeautyLookups::getIntimacyScoreById(talkType);
    toast(gameText(critical ? "wifeandson.addlovenumbercrit" : "wifeandson.addlovenumber", gain), kToastGreen);
  }
  grow(gain);
  showLayer1::say(beauty_, line);
  if (meeting_.wifeMode || before.level != 0) return;
  G::bosomFriendNpcInfo.levels +=
      ";" + std::to_string(beauty_.id) + "," + std::to_string(love_.points * 256 + love_.level);
  if (BeautyTab::isDirectory(ownerLayer)) static_cast<BeautyTab*>(ownerLayer.get())->refreshWoman();
}

void Talk::sendLevelUp(i64 gain) {
  const bool wife = meeting_.wifeMode, liked = beauty_.record.integer("famousType") == chosenFamous;
  if (!wife) toast(gameText("wifeandson.addDear") + std::to_string(gain));
  if (wife || liked || !beauty_.isFamous() || beauty_.isIntimate()) showLoveHeartAnim();
  const bool courted = !wife && beauty_.isFamous() && beauty_.intimacy().level < kIntimateFrom;
  const std::string line = courted
                               ? BeautyLookups::getWomenSpeak(beauty_.record.text("temperaType") + (liked ? "1" : "2"))
                               : BeautyLookups::getWifeTalkContent(0, kGiftLines, wife);
  grow(gain);
  showLayer1::say(beauty_, line);
}

void Talk::grow(i64 gain) {
  gain = std::clamp<i64>(gain, 0, std::numeric_limits<i32>::max());
  shown_ = beauty_.intimacy();
  love_ = beauty_.grown(shown_, gain);
  beauty_.store(love_);
  if (love_.level != shown_.level) {
    noteLevel(beauty_, love_.level);
    if (auto* tab = dynamic_cast<BeautyTab*>(ownerLayer.get())) tab->refreshWoman();
    reportPower();
  }

  gainLeft = gain;
  gainStep = gain >= 2 * kCountTicks ? gain / kCountTicks : 1;
  createAttSprite();
  showPoints();
  schedule(&Talk::numAddAnimationSchedule, kTick);
}

void Talk::numAddAnimationSchedule(float) {
  const i64 step = std::min(gainStep, gainLeft);
  gainLeft -= step;
  const int levelBefore = shown_.level;
  shown_ = beauty_.grown(shown_, step);
  showPoints();
  if (shown_.level != levelBefore) {
    createAttSprite();
    playOnce(bar_, {"JYT_%02d.png", 12, 1.2f}, {bar_->width() / 2 - 5, bar_->height() + 20}, 100);
  }
  if (gainLeft > 0 && shown_.level < kTopIntimacy) return;
  unschedule(&Talk::numAddAnimationSchedule);
  if (giveHeld && love_.level < kTopIntimacy) giveFamousCallback();
}

void Talk::showLoveHeartAnim() {
  if (body_) playOnce(body_, {"ax_%02d.png", 12, 1.2f}, {body_->width() / 2, 150}, 100);
}

void Talk::happyLevelUpListenner(float) {
  // It may be another woman's, whose screen has closed.
  if (!std::exchange(G::s_happyLevelUp, false) || G::bosomFriendTalk.npcId != u32(beauty_.id)) return;
  const auto arrived = [this](Node* glow) {
    glow->removeFromParent();
    shownHappiness_ = beauty_.happiness();
    showHappiness();
    createAttSprite();
  };
  Sprite* glow = playOnce(this, {"yk_%02d.png", 14, 1}, {210, 70}, 100, {this, arrived});
  glow->setAnchor(kBottomLeft);
  glow->runAction(act::moveTo(1, {110, 10}));
  if (auto* intimate = findBy(G::bosomFriendInfo.friends, &Protocol::BosomFriendInfo::npcId, u32(beauty_.id))) {
    intimate->happyLv = beauty_.happiness();
  }
  if (auto* tab = dynamic_cast<WonBeautiesTab*>(ownerLayer.get())) tab->refreshWoman();
  reportPower();
}

void Talk::reportPower() const {
  addPower(beauty_.isWife() ? FightPower::wifeAboutForce() : FightPower::bosomFriendAboutForce());
}

}  // namespace family
