#include "citywar/tournament/tournament_window.h"

#include "citywar/tournament/history_list.h"
#include "citywar/tournament/result_panel.h"
#include "citywar/tournament/rewards.h"
#include "platform/clock.h"
#include "protocol/account.h"
#include "protocol/formation.h"
#include "protocol/requests/activities.h"
#include "protocol/requests/formations.h"
#include "protocol/requests/tournament.h"
#include "protocol/wishes.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/kit/animations.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/replay.h"

namespace citywar::tournament {
namespace {

using namespace Protocol;
using G = GlobelValue;
using Self = NewCityBattle;

constexpr int kStanding = Packet_S2C_TournamentLoad::kId, kEntered = Packet_S2C_TournamentEnterMatch::kId,
              kResult = Packet_S2C_TournamentBattleResult::kId,
              kOwnResult = Packet_S2C_TournamentMyBattleResultNotify::kId,
              kCancelled = PackeT_S2C_TournamentCancelMatch::kId,
              kSwitchSaved = Packet_S2C_TournamentSaveFormation::kId, kHistory = Packet_S2C_TournamentLoadLog::kId;
constexpr int kLastCall = 30;
constexpr int kLevelForBeauties = 100, kLevelForCredit = 80, kLevelForBlessing = 200;
constexpr float kPatience = 30;
constexpr char kEntryLost[] = "entryLost";
constexpr int kTipZ = 100, kResultZ = 1001;
constexpr char kRestingFigure[] = "QT182_2_0039.png";
constexpr Colour kLemon{245, 245, 0}, kStraw{255, 241, 83};

enum Tag {
  kRanks = 321,
  kClose,
  kEnter,
  kHelp,
  kFormation,
  kExchange = 327,
  kSwitchOn = 329,
  kSwitchOff,
  kBlessingInfo,
  kBlessing,
  kRewards,
};

constexpr Piece kInfoCaptions[] = {
    label("new.city.battle.text02", {60, 310}, 16, kCream),
    label("new.city.battle.text03", {60, 285}, 16, {255, 255, 97}),
    label("new.city.battle.text04", {60, 260}, 16, kStraw),
    label("new.city.battle.text05", {60, 240}, 16, kCream),
    label("new.city.battle.text06", {60, 140}, 16, kCream),
    label("new.city.battle.text07", {60, 115}, 16, kCream),
    label("new.city.battle.text06", {60, 15}, 16, kCream),
};

constexpr struct {
  Tag tag;
  const char *looks, *word;
  float fromMiddle;
} kIcons[] = {
    {kFormation, "c286", "d900.png", -270},
    {kBlessing, "c431", "d1203.png", -180},
    {kRewards, "c507", "d1343.png", -90},
    {kExchange, "c315", "d932.png", 180},
};

bool isOpenForMatches() { return i64{G::s_tournamentLoad.endTime} - kLastCall > now(Clock::Arena); }

i64 secondsToReset() {
  constexpr int kHour = 3600, kResetHour = 3;
  const std::tm today = clocks::local(now(Clock::Arena));
  const i64 sinceMidnight = today.tm_hour * kHour + today.tm_min * 60 + today.tm_sec;
  return std::max<i64>((today.tm_wday * 24 + kResetHour) * kHour - sinceMidnight, 0);
}

bool jundgeTip() {
  const auto& blessing = G::s_BlessInfos;
  return blessing.weekAwardClaimed == 0 || i32(blessing.awardedLevel) < i32(blessing.level);
}

bool jundgeTipReward() {
  return bool(matchRewards().findIf([](XmlRecord entry) { return claimOfMatchReward(entry) == Claim::Ready; }));
}

void openFormation() {
  std::vector row{13, 14, 78, 0, 15, 16, 17};
  if (player::cityLevel() >= kLevelForBeauties) row.push_back(53);
  openTab(15, {.z = 60, .row = row});
}

void openExchange() {
  openTab(73, {.tag = 73, .row = player::cityLevel() >= kLevelForCredit ? std::vector{72, 73} : std::vector{73}});
}

void openBlessing() {
  if (player::cityLevel() < kLevelForBlessing) return toast("fight.force.text21");
  openWindow("CCBlessShow"_door);
}

const Door kDoor = door<NewCityBattle>("NewCityBattle");

}  // namespace

// ---- Building

Self::NewCityBattle() {
  for (const std::string& sheet : Files{{"Image/Anim/182_{1..6}.plist", "Image/WorldBoss/QT221.plist"}}.paths())
    sheets_.load(sheet);
}

void Self::OnInit() {
  Sprite* background = picture(this, "UI/a/a864.png", kScreenCentre);
  Sprite* title = picture(background, "UI/a/a864_1.png", {background->width() / 2, background->height() - 30});
  picture(title, "d1056.png", title->contentSize().centre());
  addInfoPanel(background);
  addMiddle(background);
  addButtons(background->contentSize());

  AddCmdIdObserver(kStanding, kEntered, kCancelled, kHistory, kSwitchSaved, kOwnResult, kResult);
  if (!G::isloadFormationInfo) Packet_C2S_AllFormationInfo().send();
  if (!G::isloadBosomFormationInfo) Packet_C2S_LoadAllBosomFriendBattle().send();
  if (player::cityLevel() >= kLevelForBlessing)
    askThen(this, Packet_C2S_Bless_Infos(), [this] { blessingTold_ = true; });
  updateInfo();
  showTips(0);
  schedule(&Self::showTips, 1);
}

void Self::OnInitScrollView(std::vector<InitViewStu>& views) {
  views.push_back(
      {.bRestoreOffset = true, .pos = {590, 140}, .size = {200, 240}, .pView = make<NewCityBattleListView>(this)});
}

void Self::addInfoPanel(Sprite* background) {
  Sprite* panel = picture(background, "UI/a/a864_2.png", {107, background->height() / 2 - 3});
  addPieces(panel, kInfoCaptions);
  tierNameLabel = label(panel, {}, {140, 310}, 16, kLemon);
  scoreAtlas = addLabelAtlas(panel, {105, 285}, kLeft, "0", "UI/atlas_d873.png", 22, 26);
  scoreAtlas->setScale(0.7f);
  nextScoreLabel = label(panel, {}, {120, 260}, 16, kStraw);
  for (int y : {140, 15}) countdown(label(panel, {}, {160, y}, 16, kLime), secondsToReset, CCDataUitls::getTimeDayStr);
  for (int i = 0; i < std::ssize(rankRewardSlots); ++i) {
    integralRewardSlots[i] = picture(panel, "d1052.png", {60 + 60 * i, 195});
    rankRewardSlots[i] = picture(panel, "d1052.png", {60 + 60 * i, 70});
  }
}

void Self::addMiddle(Sprite* background) {
  const Vec middle = background->contentSize().centre(), corner = background->contentSize().corner();
  Sprite* rules = picture(background, "UI/a/a864_4.png", middle - Vec{0, 85});
  textBlock(rules, "new.city.battle.text24", {40, rules->height() / 2 - 10}, 12, {177, 221, 205}, {300, 40}, kTopLeft);
  label(background, "new.city.battle.text08", middle + Vec{-85, -8}, 14, kSand);
  label(background, "new.city.battle.text09", middle + Vec{55, -8}, 14, kLime);

  figureSprite = picture(background, kRestingFigure, {400, 320});
  const float x = figureSprite->width() / 2;
  playForever(figureSprite, {"QT182_5_%04d.png", 23, 1}, {x, figureSprite->height() - 50});
  playForever(figureSprite, {"QT182_6_%04d.png", 23, 1}, {x, 16});

  label(background, "new.city.battle.text12", corner - Vec{152, 65}, 16, kSand);
  limitLabel = label(background, {}, corner - Vec{45, 64}, 16, kLemon);
  Sprite* side = picture(background, "UI/a/a864_3.png", {corner.x - 105, middle.y + 15});
  label(side, "new.city.battle.text14", {side->width() / 2, side->height() - 12}, 16, kLemon);
}

void Self::addButtons(Size background) {
  Menu* menu = addMenuTo<MyMenu>(this);
  const auto add = [&](const Button& spec) { return button(menu, spec, getHandler()); };
  const Vec middle = background.centre();
  add({"UI/huyou.png", {}, {100, background.height - 30}, kBlessingInfo});
  add({"c350", "new.city.battle.text01", {65, 415}, kRanks, 16, {255, 255, 97}});
  for (const auto& [tag, word, inset] : {std::tuple{kClose, "d667.png", 70}, {kHelp, "d668_1.png", 140}}) {
    MenuItem* item = add({"c210", {}, {background.width - inset, 50}, tag});
    picture(item, word, item->contentSize().centre());
  }
  for (const auto& icon : kIcons) {
    MenuItem* item = add({icon.looks, {}, {middle.x + icon.fromMiddle, 45}, icon.tag});
    item->setScale(0.8f);
    picture(item, icon.word, {item->width() / 2, 20});
  }
  add({{"c405_3.png", "c405_2.png"}, {}, {middle.x, 45}, kSwitchOn});
  add({{"c406_3.png", "c406_2.png"}, {}, {middle.x + 90, 45}, kSwitchOff});
  add({"c281", "new.city.battle.text10", middle - Vec{0, 60}, kEnter, 16, kSand})->enableWhile({this, [this] {
                                                                                                  return !isMatch;
                                                                                                }});
}

// Also on the way back from a replay.
void Self::onEnter() {
  CCDialogUiExt::onEnter();
  Packet_C2S_TournamentLoad().send();
  Packet_C2S_TournamentLoadRank().send();
  Packet_C2S_TournamentLoadLog().send();
  Packet_C2S_TournamentIntegralInfos().send();
}

// ---- The standing

void Self::updateInfo() {
  const auto& standing = G::s_tournamentLoad;
  const XmlRecord tier = CCDataTools::gettegralRwardTournament(standing.integral);
  tierNameLabel->setText(tier.text("name"));
  scoreAtlas->setText(std::to_string(standing.integral));
  nextScoreLabel->setText(tier ? std::to_string(tier.integer64("integralLimit") + 1) : "-");
  const auto fill = [](const Slots& slots, const XmlRecords& rewards, Colour countColour) {
    for (Sprite* slot : slots) slot->removeAllChildren();
    for (size_t i = 0; i < std::min(slots.size(), rewards.size()); ++i) showReward(slots[i], rewards[i], countColour);
  };
  fill(integralRewardSlots, tier.children("Reward"), kCream);
  fill(rankRewardSlots, CCDataTools::getRwardByRankRwardTornament(standing.rank), kWhite);
  limitLabel->setText(std::to_string(standing.limitCount) + "/" +
                      std::to_string(meritLimit(standing.integral, player::cityLevel())));
}

void Self::showTips(float) {
  playTip(blessingTold_ && jundgeTip(), {220, 45}, blessTipSprite);
  playTip(jundgeTipReward(), {310, 45}, rewardTipSprite);
}

void Self::playTip(bool show, Vec at, Weak<Sprite>& slot) {
  if (show && !slot) {
    slot = playForever(this, {"QT221_%04d.png", 12, 2}, at, kTipZ);
    slot->setScale(0.8f);
  } else if (!show && slot) {
    slot->removeFromParent();
  }
}

// ---- Taps and answers

void Self::OnClick(int tag) {
  if (isMatch && tag != kEnter && tag != kHelp) return toast("new.city.battle.text20");
  switch (tag) {
    case kRanks: openWindow("NewCityBattleRank"_door); break;
    case kClose: Close(); break;
    case kEnter: enterMatch(); break;
    case kHelp: openWindow("NewCityBattleHelp"_door); break;
    case kFormation: openFormation(); break;
    case kExchange: openExchange(); break;
    case kSwitchOn: saveFormation(1); break;
    case kSwitchOff: saveFormation(0); break;
    case kBlessingInfo: openWindow("CCHuYouDialog"_door, {.z = 255}); break;
    case kBlessing: openBlessing(); break;
    case kRewards: openWindow("CNewCityBattleReward"_door); break;
  }
}

void Self::saveFormation(int state) {
  saveFormationState = state;
  Packet_C2S_TournamentSaveFormation::of(state).send();
}

void Self::enterMatch() {
  if (isMatch) return;
  if (!isOpenForMatches()) return toast("new.city.battle.error.text02");
  isMatch = true;
  Packet_C2S_TournamentEnterMatch::of(G::allFormationInfo.defaultFormationId).send();
  scheduleOnce(kEntryLost, kPatience, [this] { rest(); });
}

bool Self::OnCmdIdObserver(int id) {
  switch (id) {
    case kStanding: updateInfo(); break;
    case kEntered:
      unschedule(std::string(kEntryLost));
      if (G::s_tournamentEnterMatch.result != 0) rest();
      break;
    case kHistory: RefreshView(0); break;
    case kCancelled: rest(); break;
    case kSwitchSaved:
      if (G::s_tournamentSaveFormation.result == 0 && saveFormationState >= 0)
        toast(saveFormationState == 1 ? "new.city.battle.text22" : "new.city.battle.text23", "0x33cc00");
      break;
    case kResult:
      replayArmed_ = true;
      if (G::s_tournamentBattleResult.resultCode != 0) {
        rest();
      } else if (!figureSprite->hasAction(kOwnResult)) {  // the clash may run already, and only its end frees him
        figureSprite->stopAllActions();
        figureSprite->runAction(act::forever(Frames{"QT182_1_%04d.png", 24, 1}.action()));
      }
      break;
    case kOwnResult:
      figureSprite->stopAllActions();
      figureSprite->runAction(
          act::sequence({Frames{"QT182_2_%04d.png", 41, 3}.action(), act::call({this, &Self::playEffect})}),
          kOwnResult);
      break;
  }
  Answers::clear(id);
  return true;
}

// ---- The result

void Self::playEffect() {
  const auto& result = G::s_tournamentBattleResult;
  auto* overlay = add(make<ColourLayer>(kBlack, 125, kDesignSize), {}, kResultZ);
  overlay->add(createBattleInfo(result.resultA), {190, 221});
  overlay->add(createBattleInfo(result.resultB), {610, 221});
  const bool won = result.resultA.playerId == player::myId() && result.resultA.serverCode == G::localServerId.serverId;
  const Frames effect = won ? Frames{"QT182_4_%04d.png", 53, 2.5f} : Frames{"QT182_3_%04d.png", 51, 2.5f};
  playOnce(overlay, effect, {400, 360}, kResultZ, {this, [this, overlay] {
                                                     overlay->removeFromParent();
                                                     enterBattleWait();
                                                   }});
}

// No match is under way, or none any more.
void Self::rest() {
  isMatch = false;
  figureSprite->stopAllActions();
  figureSprite->setFrameNamed(kRestingFigure);
}

void Self::enterBattleWait() {
  rest();
  const auto& result = G::s_tournamentBattleResult;
  if (std::exchange(replayArmed_, false)) playReport({.id = reportId(result.battleId), .host = result.reportHost});
}

}  // namespace citywar::tournament
