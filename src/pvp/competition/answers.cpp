#include "state/answers.h"
#include "engine/notifications.h"
#include "net/receive_queue.h"
#include "platform/clock.h"
#include "pvp/competition/battle_list.h"
#include "pvp/competition/competition_window.h"
#include "pvp/competition/hero_story.h"
#include "pvp/competition/record_pages.h"
#include "ui/data_tools.h"
#include "ui/kit/countdown.h"

using namespace Protocol;

namespace pvp {
namespace {

constexpr i32 kLastPiece = -1;
constexpr char kBeatenColour[] = "0x00dc00", kLostColour[] = "0xdc0000";

auto* battleList() { return findNamed<CCompetitionBattleRecordDlg>("CCompetitionBattleRecordDlg"); }
CHeroStory* story() { return findNamed<CHeroStory>("CHeroStory"); }

void recMsg_3499(const Packet_S2C_CompetitionSignupRes& m) {
  competition().signedUp = m.signedUp;
  hub().sendMsg_1228(1);
}

void recMsg_3501(const Packet_S2C_CompetitionSaveRes& m) {
  if (m.result) say(competitionText(69));
}

void recMsg_3503(const Packet_S2C_CompetitionRobAttackSideNotice&) { hub().askAgainFor(hub().pkMode); }

void recMsg_3504(const Packet_S2C_CompetitionCheerRes& m) {
  say(cheeredNow(m.roundBits) ? "dialog.challenge.text14" : "dialog.challenge.text15");
  hub().sendMsg_1227();
  hub().sendMsg_1230();
}

void recMsg_3506(const Packet_S2C_CompetitionFightPair& m) {
  competition().fightPair = m;
  if (auto* window = mainWindow()) window->initPK(hub().pkMode);
}

// Two zones may have been asked for one after the other.
void recMsg_3507(const Packet_S2C_CompetitionFightPlayers& m) {
  if (std::exchange(competition().bracketIsWhole, false)) competition().init32Player();
  for (const SimplePlayerData& player : m.players) competition().addSimplePlayer(player);
}

void recMsg_3508(const Packet_S2C_CompetitionFightPlayersEnd&) {
  if (std::exchange(competition().bracketIsWhole, true)) competition().init32Player();
  if (auto* window = mainWindow()) window->refresh();
}

void recMsg_3509(const Packet_S2C_CompetitionStatus& m) {
  competition().init32Player();
  competition().init(m);
  if (competition().isKnockout()) {
    hub().sendMsg_1227();  // the city shows whether he may cheer
    return hub().sendMsg_1224(competition().playerType);
  }
  if (auto* window = mainWindow()) window->preInit();
}

// The stages that he passed without a match get a row too.
void recMsg_3510(const Packet_S2C_CompetitionFightHistory& m) {
  std::vector<FightRecord> records = m.records;
  const CompetitionMgr& state = competition();
  if (state.hasStatus && state.signedUp && state.stage != kOver && state.stage != kSignUp) {
    const int reached = records.empty() ? state.stage : records.back().stage;
    for (int stage = kSignUp; stage > reached; --stage) {
      FightRecord& passed = records.emplace_back();
      passed.stage = stage;
      for (FightGame& game : passed.games) game.result = kGameNotPlayed, game.reportId = kNoReport;
    }
  }
  if (auto* page = findNamed<CCompetitionRecordDlg>("CCompetitionRecordDlg")) page->updateRecord(records);
}

void recMsg_3511(const Packet_S2C_CompetitionCheerHistory& m) {
  if (auto* page = findNamed<CCompetitionInspireDlg>("CCompetitionInspireDlg")) page->updateRecord(m.records);
  competition().cheerRecords = m.records;
}

void recMsg_3513(const Packet_S2C_CompetitionSignupNum& m) {
  competition().signupNums = m.counts;
  if (auto* window = mainWindow()) window->refreshEnter();
}

void recMsg_3514(const Packet_S2C_CompetitionServerTime& m) {
  const std::pair<const char*, i64> times[] = {{"openTime", competition().openTime},
                                               {"closeTime", competition().closeTime},
                                               {"scheduleTime", competition().scheduleTime},
                                               {"competitionTime", m.competitionTime},
                                               {"serverTime", now(Clock::KeepAlive)}};
  for (const auto& [name, time] : times) {
    const std::tm t = clocks::local(time);
    logDebug("%s = %d.%d,%d:%d:%d", name, t.tm_mon, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec);
  }
}

void recMsg_3516(const Packet_S2C_CompetitionBattleRecord& m) {
  if (auto* list = battleList()) list->append(m.records);
}

void recMsg_3517(const Packet_S2C_CompetitionBattleRecordEnd&) {
  if (auto* list = battleList()) list->onMsg();
}

void announce(const JsonType::Goods& good) {
  if (good.rewardType == kSkinReward) return;
  if (good.rewardType == kSpecialGeneralReward) competition().superGeneralItems.emplace_back().id = good.rewardId;
  const auto texts = CCDataTools::getRewardIconPathAndNameAndCount1(good.rewardType, good.rewardId, good.rewardCount);
  if (!texts[1].empty()) say(gameText("athletics.exchange.text13", texts[1], good.rewardCount));
}

void recMsg_3518(const Packet_S2C_CompetitionExchange& m) {
  const auto& pages = goodsOf(m.kind);
  if (const auto page = pages.find(m.groupKey); page != pages.end() && m.index < page->second.size())
    announce(page->second[m.index]);
  hub().sendMsg_1236();
  hub().askForShop(hub().shownShop);
}

void recMsg_3519(const Packet_S2C_CompetitionConfigJson& m) {
  CompetitionMgr& state = competition();
  if (state.configIsWhole) state.configText.clear();  // a new text begins
  state.configText += m.text;
  state.configIsWhole = m.piece == kLastPiece;
  if (auto* window = mainWindow(); window && state.configIsWhole) window->preInit();
}

void recMsg_3521(const Packet_S2C_CompetitionPointsInfo& m) {
  competition().integral = m.integral;
  competition().points = m.points;
}

void recMsg_3522(const Packet_S2C_CompetitionLike& m) {
  Answers::shared().raise(CompetitionMsg::kLikeAnswer);
  if (!story()) return;
  story()->noteLike(m);
  const auto reward = CCDataTools::getRewardIconPathAndNameAndCount1(m.rewardType, m.rewardId, m.rewardCount);
  say(gameText("dialog.challenge.text26") + " " + reward[1] + "*" + reward[2]);
}

void recMsg_3523(const Packet_S2C_CompetitionExchangeInfo& m) {
  competition().exchangeInfo = m;
  Answers::shared().raise(CompetitionMsg::kShopAnswer);
}

void recMsg_3524(const Packet_S2C_CompetitionChallenge& m) {
  CHeroStory* window = story();
  if (!window) return;
  if (m.result) {
    window->addFighted(m.playerId, m.server);
    toast("dialog.heroStory.text18", kBeatenColour);
    if (const auto* hero = window->getHeroInfo(m.playerId, m.server))
      toast(competitionText(125 + hero->group), kBeatenColour);
  } else {
    toast("dialog.heroStory.text19", kLostColour);
  }
  competition().startBattle(m.reportId);
}

void recMsg_3525(const Packet_S2C_CompetitionChallengeInfo& m) {
  if (!story()) return;
  story()->opponent = m;
  story()->refresh();
}

void recMsg_3526(const Packet_S2C_CompetitionChallengeID& m) {
  if (!story()) return;
  story()->likesUsed = {m.likesFirst, m.likesSecond};
  story()->beaten = m.beaten;
}

void recMsg_3527(const Packet_S2C_CompetitionChallengeInfos& m) {
  if (!story()) return;
  for (const HeroStoryPlayerData& hero : m.heroes) {
    if (story()->getHeroInfo(hero.playerId, hero.server)) continue;  // asked for twice, he stays with the one he chose
    story()->heroes[hero.group].push_back(hero);
    if (hero.group == 0) hub().sendMsg_1240(hero.playerId, hero.server);
  }
}

void recMsg_3528(const Packet_S2C_CompetitionAutoSignUpInfo& m) { competition().autoSignUp = m.on; }

void recMsg_3529(const Packet_S2C_CompetitionAutoSignUpAck& m) {
  competition().autoSignUp = m.on;
  if (auto* window = mainWindow(); window && m.on && !competition().signedUp) window->enterCallback();
}

void recMsg_4127(const Packet_S2C_CrossBattle_ItemInfo& m) { competition().superGeneralItems = m.goods; }

[[maybe_unused]] const bool kHub = ReadBufferBank::addHub([] { hub().registMsgHandle(); });

}  // namespace

CompetitionMsg* CompetitionMsg::getInstance() {
  static auto* const instance = new CompetitionMsg;
  return instance;
}

template <class Message>
void CompetitionMsg::on(u32 id, void (*act)(const Message&)) {
  notifications::observe(std::to_string(id), {this, [act](Object* posted) {
                                                if (auto* buffer = dynamic_cast<Dedude::Buffer*>(posted))
                                                  act(read<Message>(*buffer));
                                              }});
}

// 3505 and 3512 come too, and tell nothing that is shown.
void CompetitionMsg::registMsgHandle() {
  on(Packet_S2C_CompetitionSignupRes::kId, recMsg_3499);
  on(Packet_S2C_CompetitionSaveRes::kId, recMsg_3501);
  on(Packet_S2C_CompetitionRobAttackSideNotice::kId, recMsg_3503);
  on(Packet_S2C_CompetitionCheerRes::kId, recMsg_3504);
  on(Packet_S2C_CompetitionFightPair::kId, recMsg_3506);
  on(Packet_S2C_CompetitionFightPlayers::kId, recMsg_3507);
  on(Packet_S2C_CompetitionFightPlayersEnd::kId, recMsg_3508);
  on(Packet_S2C_CompetitionStatus::kId, recMsg_3509);
  on(Packet_S2C_CompetitionFightHistory::kId, recMsg_3510);
  on(Packet_S2C_CompetitionCheerHistory::kId, recMsg_3511);
  on(Packet_S2C_CompetitionSignupNum::kId, recMsg_3513);
  on(Packet_S2C_CompetitionServerTime::kId, recMsg_3514);
  on(Packet_S2C_CompetitionBattleRecord::kId, recMsg_3516);
  on(Packet_S2C_CompetitionBattleRecordEnd::kId, recMsg_3517);
  on(Packet_S2C_CompetitionExchange::kId, recMsg_3518);
  on(Packet_S2C_CompetitionConfigJson::kId, recMsg_3519);
  on(Packet_S2C_CompetitionPointsInfo::kId, recMsg_3521);
  on(Packet_S2C_CompetitionLike::kId, recMsg_3522);
  on(Packet_S2C_CompetitionExchangeInfo::kId, recMsg_3523);
  on(Packet_S2C_CompetitionChallenge::kId, recMsg_3524);
  on(Packet_S2C_CompetitionChallengeInfo::kId, recMsg_3525);
  on(Packet_S2C_CompetitionChallengeID::kId, recMsg_3526);
  on(Packet_S2C_CompetitionChallengeInfos::kId, recMsg_3527);
  on(Packet_S2C_CompetitionAutoSignUpInfo::kId, recMsg_3528);
  on(Packet_S2C_CompetitionAutoSignUpAck::kId, recMsg_3529);
  on(Packet_S2C_CrossBattle_ItemInfo::kId, recMsg_4127);
}

void CompetitionMsg::unRegistMsgHandle() { notifications::stopObservingAll(this); }

}  // namespace pvp
