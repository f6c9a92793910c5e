#include "citywar/defence_entry/team_window.h"

#include "protocol/city_defense.h"
#include "protocol/requests/city_defense.h"
#include "state/answers.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "state/own_player.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/kit/with_files.h"

namespace citywar::defence {
namespace {

using namespace Protocol;
using G = GlobelValue;
using Self = BattleTeamDialog;

constexpr u32 kAttended = Packet_S2C_CityDefenseBattlePlayerAttendResponse::kId,
              kJoined = Packet_S2C_CityDefenseBattlePlayerAttendNotice::kId,
              kLeft = Packet_S2C_CityDefenseBattlePlayerQuitNotice::kId,
              kFormation = Packet_S2C_CityDefenseBattleFormation::kId, kField = Packet_S2C_CityDefenseBattleField::kId,
              kWaitList = Packet_S2C_CityDefenseBattleWaitList::kId;
constexpr int kBattleBoxZ = 1038;

constexpr Piece kLayout[] = {
    picture("UI/a/a492.png", kScreenCentre),
    picture("d864.png", {400, 380}),
    label("cities.battle.text8", {265, 370}, 18, {255, 255, 99}),
    label("cities.battle.text9", {535, 370}, 18, {255, 255, 99}),
};

const Files kBattleFiles{{"UI/f/CCZDZ.jpg", "UI/f/CCZDZ_2.jpg", "UI/a/a497.png", "Image/CityBattle/GZ{001..009}*",
                          "Image/CityBattle/ZD06_{1..4}_01.png", "Image/CityBattle/ZD{101..105}*",
                          "Image/CityBattle/ZD{201..205}*", "Image/CityBattle/citybattle_zd*"}};

constexpr auto isOwn = [](const auto& player) { return isMeByServerName(player.playerName, player.serverName); };
bool ownBattleRuns() {
  constexpr int kFighting = 0;
  return G::s_cityDefenseBattleStatus.status == kFighting && findIf(G::s_cityBattleFormation.players, isOwn);
}

}  // namespace

Self::BattleTeamDialog(int tier) : tier(tier) {
  withFiles(this, {{"UI/a/a492.png", "UI/a/a318_1.png"}}, &Self::resourceCheck);
}

void Self::resourceCheck(bool ok, int) {
  if (!ok) return stopTouches();
  addPieces(this, kLayout);
  countLabel = figureLabel(this, "1/20", {100, 400});
  countLabel->setColour(kCream);
  leftSlotMarks = addPlaces(165, "d866_1.png");
  rightSlotMarks = addPlaces(525, "d866_2.png");

  Answers::clear(kFormation);
  // It runs already if he has put it off.
  ownBattleRuns() ? offerBattle() : watchAnswers(this, {kFormation}, &Self::waitBattleBegin);
  if (tier == kSignedUp || !G::s_cityBattleWaitPlayerList.players.empty()) return showTeams();
  G::m_cityBattleSceneEnterLvl = tier;
  ask(this, Packet_C2S_CityDefenseBattleAttend::of(tier), {kAttended, kWaitList}, &Self::waitAttendRes,
      {.layer = true});
}

Self::Plates Self::addPlaces(float left, const char* plate) {
  Plates plates;
  for (int i = 0; i < std::ssize(plates); ++i) {
    Sprite* place = picture(this, "d866.png", {left + 115 * (i / 5), 320 - 57 * (i % 5)});
    plates[i] = picture(place, plate, place->contentSize().centre());
    plates[i]->setVisible(false);
  }
  return plates;
}

void Self::waitAttendRes(float) {
  if (take(this, {kAttended, kWaitList})) showTeams();
}

void Self::showTeams() {
  updateTeamInfos();
  watchAnswers(this, {kJoined, kLeft}, &Self::refreshTeams, 0.1f);
}

void Self::refreshTeams(float) {
  if (take(this, {kJoined, kLeft}, {.any = true})) updateTeamInfos();
}

// The list alternates between the sides. Nobody's name shows but the player's own.
void Self::updateTeamInfos() {
  const auto& waiting = G::s_cityBattleWaitPlayerList.players;
  countLabel->setText(strf("%zu/%d", waiting.size(), kTeamSize));
  const auto* found = findIf(waiting, isOwn);
  const size_t own = found ? found - waiting.data() : waiting.size();
  const size_t ownSide = own < waiting.size() ? own % 2 : 0;

  for (size_t k = 0; k < kTeamSize; ++k) {
    const bool ally = k % 2 == ownSide;
    Sprite* plate = (ally ? leftSlotMarks : rightSlotMarks)[k / 2];
    plate->removeAllChildren();
    plate->setVisible(k < waiting.size());
    if (k >= waiting.size()) continue;
    const std::string number =
        gameText(ally ? "cities.battle.text14" : "cities.battle.text13") + std::to_string(k / 2 + 1);
    label(plate, k == own ? std::string(waiting[k].playerName) : number, plate->contentSize().centre(), 16,
          kPaleYellow);
  }
}

void Self::waitBattleBegin(float) {
  if (!take(this, {kFormation})) return;
  unschedule(&Self::waitBattleBegin);
  G::s_isFirstInGame = false;
  offerBattle();
}

void Self::offerBattle() {
  if (G::s_isAutoEnterCityBattle) return enterBattle();
  question(this, {.text = "cities.battle.text90",
                  .form = Question::Line,
                  .z = kBattleBoxZ,
                  .ok = "cities.battle.text90_1",
                  .cancel = "cities.battle.text90_2",
                  .yes = [this](bool) { enterBattle(); }});
}

void Self::enterBattle() { withFiles(this, kBattleFiles, &Self::cityBattleFightResource); }

void Self::cityBattleFightResource(bool ok, int) {
  if (!ok) return;
  ask(this, Packet_C2S_CityDefenseBattleReEnter(), {kField, kFormation}, &Self::waitReEnterCityBattle, {.layer = true});
}

void Self::waitReEnterCityBattle(float) {
  if (take(this, {kField, kFormation})) go("CityBattleFightScene"_door, {.fade = 0});
}

}  // namespace citywar::defence
