#include "protocol/general.h"
#include "protocol/requests/challenge_cup.h"
#include "pvp/cup/solo_general.h"
#include "pvp/cup/top_64.h"
#include "pvp/cup/top_8.h"
#include "state/containers.h"
#include "state/data_utils.h"
#include "state/open_requests.h"
#include "state/player.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"

namespace pvp {
namespace {

using namespace Protocol;
using cup::calendar;
using G = GlobelValue;

constexpr u32 kJoinAnswer = Packet_S2C_JoinChallengeCup::kId, kBetAnswer = Packet_S2C_ChipMoney::kId,
              kRewardAnswer = Packet_S2C_GetChallengeCupReward::kId, kPhaseChanged = Packet_S2C_ChallengeCupResult::kId,
              kBetOutcome = Packet_S2C_ChipInStat::kId, kDareAnswer = Packet_S2C_DareChallenger::kId,
              kNamesBegin = Packet_S2C_ChallengeNameBegin::kId, kNamesLoaded = Packet_S2C_ChallengeNameEnd::kId,
              kAutoBetState = Packet_S2C_AutoChipMoneyState::kId;
enum Tag { kChat = 1, kReports, kApply, kBet, kRules, kDare, kCollect, kAutoBet = 10, kAutoRemind };
enum StatusPicture { kMayApply = 704, kFighting = 718, kSignedUp = 741, kKnockedOut = 742, kNotSignedUp = 743 };
constexpr int kWindowTag = 987654, kBoxZ = 55, kCaptionZ = 9999, kWordTag = 20;
constexpr i64 kStake = 5000;
constexpr float kPatience = 15;
constexpr u8 kTold = 255;  // in place of a dare's outcome and of a reward's kind
constexpr const char *kWarning = "0xffff33", *kSuccess = "0x33cc00";
constexpr Colour kPanelInk{255, 255, 51};

void say(const Text& text, const char* colour) { toast(text, colour, {400, 320}); }
std::string cupText(int number) { return gameText(strf("dialog.challenge.text%d", number)); }

std::string rankText(size_t rank) {
  constexpr int kTexts[] = {11, 10, 9, 8, 5, 7, 6};
  return rank < std::size(kTexts) ? cupText(kTexts[rank]) : "";
}

std::string betOutcomeText() {
  constexpr int kTexts[] = {35, 34, 36};
  const size_t stage = G::challengeChipStat - cup::kLastEight;
  return cupText(32) + (stage < std::size(kTexts) ? cupText(kTexts[stage]) : "") + cupText(33);
}

enum RewardKind { kForBet, kForRank };

std::string rewardText(const Packet_S2C_GetChallengeCupReward& reward) {
  constexpr int kChampion = 6;
  const auto amount = [](u32 count, int unit) { return std::to_string(count) + cupText(unit); };
  const std::string always = amount(reward.reward1, 30) + amount(reward.reward3, 31);
  const std::string extras = (reward.reward2 ? amount(reward.reward2, 29) : "") + amount(reward.reward5, 41);
  if (reward.kind == kForBet) return cupText(40) + always + extras;
  const std::string rank = reward.rank < kChampion    ? cupText(25) + rankText(reward.rank)
                           : reward.rank == kChampion ? cupText(28)
                                                      : "";
  return rank + "," + cupText(26) + always + (reward.reward5 ? extras : "");
}

const char* phaseTitle() {
  constexpr const char* kTitles[] = {"d720.png", "d721.png", "d688.png", "d719.png", "d723.png", "d722.png"};
  const size_t phase = calendar().phase;
  if (phase == cup::kNoCup) return "d689.png";
  if (phase == cup::kSignUp && calendar().getRemainApplyTime() > 0) return "d687.png";
  return phase < std::size(kTitles) ? kTitles[phase] : nullptr;
}

i64 secondsToNextStep() {
  if (calendar().phase == cup::kNoCup) return calendar().untilNextCup.left();
  const i64 toApply = calendar().getRemainApplyTime();
  return toApply > 0 ? toApply : calendar().untilNextPhase.left();
}

bool betMayBeCollected() {
  const bool hasBet = calendar().chippedFlag || !calendar().chipName.empty();
  return hasBet && among<int>(calendar().phase, {cup::kLastFour, cup::kLastTwo}) && !calendar().rewardFlag;
}

void resumeSceneMusic() {
  for (const char* scene : {"CCMainCtiyScene", "CResourceScene", "CCSeaCityScene"}) {
    if (runningSceneIs(scene)) return playSceneMusic("Sound/zhucheng.mp3");
  }
  for (const char* scene : {"CCGameCampainSence", "CWorldScene", "CAreaScene"}) {
    if (runningSceneIs(scene)) return playSceneMusic("Sound/fuben.mp3");
  }
}

// The knock-out tournament of 64: the challenge cup with its bets, or the king's war.
class CCChallengeCupDialog : public ModalLayer {
  using Self = CCChallengeCupDialog;

 public:
  explicit CCChallengeCupDialog(char mode) : cup_(cup::ofMode(mode)) {
    setTag(kWindowTag);
    G::isFirstInKingReport = true;
    G::hasKingReport = false;  // of a fight that was told while the window was closed
    withFiles(this, {{"UI/a/a366.png", "UI/a/a394.png", "UI/a/a365.png", "UI/a/a373.png", "UI/a/a649.png"}},
              &Self::resCheck);
  }

  void resCheck(bool ok, int) {
    if (!loaded(this, ok)) return;
    clearOwned(cup_.players);
    cup_.dare.lost = cup_.reward.kind = kTold;
    addFrame({.back = isChallenge() ? "UI/a/a366.png" : "UI/a/a394.png"});
    add(make<CCSoloGeneral>(), {80, 400}, 111);
    addTitle();
    addButtons();
    picture(this, "d695.png", {400, 23});
    if (isChallenge()) addPanels();

    for (u32 id : {kPhaseChanged, kNamesBegin, kNamesLoaded, kDareAnswer, kRewardAnswer, kBetOutcome, kAutoBetState}) {
      Answers::clear(id);
    }
    ask(this, Packet_C2S_EnterChallengeCup::of(cup_.type), &Self::preloadInfo, {.layer = true});
    watchAnswers(this, {kDareAnswer}, &Self::waitPersonBattle, 0.5f);
    if (!isChallenge()) return;
    schedule(&Self::waitReward, 1);
    schedule(&Self::waitAutoChipState);
  }

  void onEnter() override {
    ModalLayer::onEnter();
    playSceneMusic("Sound/38-Arena.mp3");
  }

  void onLeave() override {
    resumeSceneMusic();
    ModalLayer::onLeave();
  }

  void menuCloseCallback(Object*) override {
    Packet_C2S_CloseChallenge::of(cup_.type).send();
    removeFromParent();
  }

  void preloadInfo(float seconds) {
    if (take<Packet_S2C_EnterChallengeCup>(this)) {
      loadMissingRounds();
      showBracket();
      schedule(&Self::updateTimer, 1);
      updateTimer(0);
    } else if ((m_preloadElapsed += seconds) > kPatience) {
      unschedule(&Self::preloadInfo);
      toast("notice.socket.error4", kToastYellow, {400, 300});
    }
  }

  void updateTimer(float) {
    if (take(this, {kPhaseChanged})) {
      showBracket();
      // The news name neither whom the server has cheered for in his name nor, at the end, the champion and his place.
      if (isChallenge() && calendar().phase >= cup::kLastEight)
        askThen(this, Packet_C2S_EnterChallengeCup::of(cup_.type), [this] { updateStatus(); });
    }
    showPhaseTitle();
    m_dareCdLabel->setVisible(dareWait() > 0);
    m_dareCdLabel->setText(CCDataUitls::getTimeMiniteStr(std::max<i64>(dareWait(), 0)));
    m_countdownLabel->setVisible(secondsToNextStep() > 0);
    m_countdownLabel->setText(CCDataUitls::getTimeHourStr(secondsToNextStep()));
    m_statusItem->child<Sprite>(kWordTag)->setFrameNamed(strf("d%d.png", standing()));
  }

  void updateStatus() {
    if (!isChallenge()) return;
    m_countLabel->setText(std::to_string(calendar().championWins) + cupText(4));
    m_secondNameLabel->setText(calendar().championName);
    m_rankLabel->setText(rankText(calendar().ownRank));
  }

  void mainItemCallback(Object* sender) {
    switch (static_cast<Node*>(sender)->tag()) {
      case kChat: return void(openWindow("CCChatDialog"_door, {.z = kBoxZ}));
      case kReports: return void(openWindow("CCChallengeBattleDialog", {.z = kBoxZ}));
      case kRules: return void(openWindow("CCChallengeIntroDialog", {.z = kBoxZ}));
      case kApply: return apply();
      case kBet: return offerBet();
      case kDare: return dare();
      case kCollect: return offerToCollect();
      case kAutoBet: return ask(this, Packet_C2S_AUTOCHIPMONEY(), &Self::waitAutoChipState);
      case kAutoRemind: G::isAutoRemind = static_cast<TickBox*>(sender)->ticked(); return G::sendGameConfig();
    }
  }

  void waitRes(float) {
    const u32 answer = take(this, {kJoinAnswer, kBetAnswer}, {.any = true});
    if (answer == kJoinAnswer) {
      G::challengeJoin.result ? say(cupText(13), kToastRed) : say(cupText(12), kSuccess);
    } else if (answer == kBetAnswer) {
      G::chipMoney.result ? say(cupText(15), kToastRed) : say(cupText(14), kSuccess);
    }
  }

  void waitPersonBattle(float) {
    if (take(this, {kDareAnswer}) && cup_.dare.lost != kTold) {  // else it was the other cup's
      const auto fight = cup_.dare;
      cup_.dare.lost = kTold;
      if (fight.reportId != 0) cup::replay(cup_, fight.reportId);
      if (fight.lost == 1) say(cupText(fight.result == 1 ? 22 : 21), kWarning);
      if (fight.lost == 0) say(cupText(fight.result == 0 ? 20 : 24), kWarning);
    } else if (std::exchange(G::hasKingReport, false)) {
      cup::replay(cup_, G::kingreportId);
    }
  }

  void waitReward(float) {
    const auto show = [this](const std::string& text, float size, Colour colour) {
      removeChild(outcome_);
      outcome_ = textBlock(this, text, {630, 425}, size, colour, {180, 100}, kCentre, 10);
    };
    if (take(this, {kBetOutcome})) {
      show(betOutcomeText(), 16, {255, 255, 0});
    } else if (take(this, {kRewardAnswer}) && cup_.reward.kind <= kForRank) {  // else it was the other cup's
      show(rewardText(cup_.reward), cup_.reward.kind == kForBet ? 16 : 14, {51, 204, 0});
      cup_.reward.kind = kTold;
    }
  }

  void waitAutoChipState(float) {
    if (take(this, {kAutoBetState})) m_autoBetTick->setTicked(G::g_autoChipMoneyState.state == 1);
  }

 private:
  bool isChallenge() const { return cup_.type == Cup::kChallenge; }
  i64 dareWait() const { return i64(cup_.dareWait) + cup_.dareStamp - now(); }

  void addTitle() {
    m_titleFrame = picture(this, "d691.png", {425, 440}, kCentre, 4);
    const float middle = m_titleFrame->height() / 2;
    picture(m_titleFrame, isChallenge() ? "d686.png" : "d729.png", {60, middle + 5});
    label(m_titleFrame, "dialog.challenge.text1", {245, middle + 10}, 15);
    m_countdownLabel = figureLabel(m_titleFrame, "00:00:00", {258, middle - 10});
    m_countdownLabel->setScale(1.2f);
    m_countdownLabel->setVisible(false);
    m_dareCdLabel = figureLabel(this, "00:00", {580, 102}, 10);
    m_dareCdLabel->setVisible(false);
  }

  MenuItem* addButton(Tag tag, const char* word, float x) {
    MenuItem* item = button(menu, {.looks = "c224", .at = {x, 70}, .tag = tag}, {this, &Self::mainItemCallback});
    picture(item, word, middleOf(item), kCentre, 1)->setTag(kWordTag);
    return item;
  }

  TickBox* addTickBox(Tag tag, bool ticked, Vec at) {
    auto* box = menu->add(make<TickBox>(ticked, TapCallback(this, &Self::mainItemCallback)), at, 2, tag);
    box->setScale(0.6f);
    return box;
  }

  void addButtons() {
    addButton(kChat, "d702.png", 85);
    addButton(kReports, "d703.png", 200);
    m_statusItem = addButton(kApply, "d704.png", 605);
    m_statusItem->enableWhile({this, &Self::mayApply});
    m_statusItem->showWhile({this, [this] { return !listIsFull(); }});
    addButton(kDare, "d744.png", 605)->showWhile({this, &Self::listIsFull});
    addTickBox(kAutoRemind, G::isAutoRemind, {600, 435});
    label(this, "dialog.challenge.text52", {620, 435}, 16, {190, 190, 15}, kLeft, kCaptionZ);
    if (!isChallenge()) return;
    addButton(kRules, "d707.png", 490);
    addButton(kBet, "d706.png", 720)->showWhile({this, std::not_fn(betMayBeCollected)});
    addButton(kCollect, "d705.png", 720)->showWhile({this, betMayBeCollected});
    m_autoBetTick = addTickBox(kAutoBet, false, {280, 90});
    label(this, "dialog.challenge.text45", {300, 90}, 16, kWhite, kLeft, kCaptionZ);
    label(this, "dialog.challenge.text46", {260, 65}, 16, {255, 0, 0}, kLeft, kCaptionZ);
  }

  void addPanels() {
    const auto addPanel = [this](float x, const char* icon, const char* caption, Colour ink) {
      Sprite* panel = picture(this, "d692.png", {x, 25});
      const float y = panel->height() / 2;
      picture(panel, icon, {25, y});
      label(panel, caption, {75, y}, 16, kPanelInk);
      return std::pair(label(panel, {}, {190, y}, 16, ink), label(panel, {}, {290, y}, 16, ink));
    };
    std::tie(m_secondNameLabel, m_countLabel) = addPanel(220, "d693.png", "dialog.challenge.text2", kPanelInk);
    const auto [name, rank] = addPanel(580, "d694.png", "dialog.challenge.text3", kPaleYellow);
    name->setText(player::name());
    m_rankLabel = rank;
  }

  void loadMissingRounds() {
    constexpr int kRounds = 6;
    const int decided = (1 << std::min<int>(calendar().phase, kRounds)) - 1;
    if (const int missing = decided & ~cup_.roundsFought) {
      Answers::clear(cup::kBattlesLoaded);
      Packet_C2S_LoadCupBattle::of(cup_.type, missing).send();
    } else {
      G::isFirstInKingReport = false;
      Answers::shared().raise(cup::kBattlesLoaded);
    }
  }

  void showBracket() {
    if (calendar().phase >= cup::kLastEight) {
      removeChild(std::exchange(m_top64Layer, nullptr));
      if (!m_top8Layer) m_top8Layer = add(make<Challenge8Layer>(cup_.type), {}, 3);
    } else if (!m_top64Layer) {
      removeChild(std::exchange(m_top8Layer, nullptr));
      m_top64Layer = add(make<Challenge64Layer>(cup_.type), {}, 3);
      Packet_C2S_RequestTop64::of(cup_.type).send();
    }
    updateStatus();
  }

  void showPhaseTitle() {
    m_titleFrame->removeChild(std::exchange(m_phaseTitle, nullptr));
    if (const char* title = phaseTitle()) {
      m_phaseTitle = picture(m_titleFrame, title, {160, m_titleFrame->height() / 2 - 5});
    }
  }

  StatusPicture standing() const {
    const bool signedUp = calendar().joinedFlag;
    if (calendar().phase > cup::kLastTwo) return kMayApply;
    if (calendar().phase == cup::kSignUp && calendar().getRemainApplyTime() > 0)
      return signedUp ? kSignedUp : kMayApply;
    if (!signedUp) return kNotSignedUp;
    return calendar().phase != cup::kSignUp && cup_.knockedOut ? kKnockedOut : kFighting;  // in the last cup, perhaps
  }
  bool mayApply() const {
    const bool told =
        calendar().cupType == cup_.type && (calendar().phase != cup::kSignUp || Answers::isRaised(cup::kListAnswer));
    return told && standing() == kMayApply;
  }
  bool listIsFull() const { return mayApply() && calendar().phase == cup::kSignUp && cup_.top64.count >= cup::kPlaces; }

  void apply() {
    if (G::allGeneralInfo.mainGeneralId == 0) return say("dialog.challenge.error6", kWarning);
    if (calendar().getRemainApplyTime() == 0) return say("dialog.challenge.error1", kWarning);
    if (calendar().joinedFlag) return;
    ask(this, Packet_C2S_JoinChallengeCup::of(cup_.type), &Self::waitRes);
  }

  void dare() {
    if (m_daring || !m_top64Layer || cup_.top64.myPos != cup::kNoPlace) return;
    if (dareWait() > 0) return say("dialog.challenge.error2", kWarning);
    if (m_top64Layer->getDarePos() < 0) return say("dialog.challenge.error7", kToastRed);
    cup_.daredPlace = m_top64Layer->getDarePos();
    // The answer doesn't name the place, so he dares no other one before it has come.
    askThen(this, Packet_C2S_DareChallenger::of(cup_.type, u8(cup_.daredPlace)), nullptr,
            {.busy = &m_daring, .giveUp = OpenRequest::kLongestSilence});
  }

  void offerBet() {
    if (calendar().phase < cup::kLastEight) return say("dialog.challenge.text16", kToastRed);
    if (calendar().phase > cup::kLastEight) return say("dialog.challenge.text17", kToastRed);
    if (calendar().chippedFlag) return say("dialog.challenge.text37", kToastRed);
    if (!m_top8Layer || m_autoBetTick->ticked()) return;
    if (m_top8Layer->getChoosePos() < 0) return say("dialog.challenge.error7", kToastRed);
    question(this, {.text = "dialog.challenge.text42", .z = kBoxZ, .yes = [this](bool) { bet(); }});
  }

  void bet() {
    if (calendar().chippedFlag) return;  // it has been placed under the question
    if (player::silver() < kStake) return void(notice("dialog.challenge.text19", kBoxZ));
    if (!m_top8Layer) return;
    const size_t picked = m_top8Layer->getChoosePos();
    if (picked >= G::challengeBattles8.size()) return;
    const ChallengeBattleInfo& battle = G::challengeBattles8[picked];
    if (battle.winnerCountry == 0) return say("dialog.challenge.error7", kToastRed);
    calendar().chipName = battle.winnerName;
    ask(this, Packet_C2S_ChipMoney::of(Cup::kChallenge, battle.winnerPos), &Self::waitRes);
  }

  void offerToCollect() {
    if (calendar().rewardFlag) return say(betOutcomeText(), "0xff3300");
    if (!betMayBeCollected()) return;
    question(this, {.text = cupText(calendar().phase == cup::kLastFour ? 43 : 44), .z = kBoxZ, .yes = [this](bool) {
                      Packet_C2S_GetChallengeCupReward::of(cup_.type).send();
                    }});
  }

  Cup cup_;
  Challenge8Layer* m_top8Layer = nullptr;
  Challenge64Layer* m_top64Layer = nullptr;
  bool m_daring = false;
  float m_preloadElapsed = 0;
  MenuItem* m_statusItem = nullptr;
  Label *m_secondNameLabel = nullptr, *m_countLabel = nullptr, *m_rankLabel = nullptr, *outcome_ = nullptr;
  BitmapLabel *m_countdownLabel = nullptr, *m_dareCdLabel = nullptr;
  Sprite *m_titleFrame = nullptr, *m_phaseTitle = nullptr;
  TickBox* m_autoBetTick = nullptr;
};

const Door kDoor = door("CCChallengeCupDialog",
                        [](const Open& open) -> Node* { return make<CCChallengeCupDialog>(jsonInt(open.p, "value")); });

}  // namespace
}  // namespace pvp
