/*
 * Runs the prison's first screen, where the player looks through the bosses and goes on to the
 * teams that fight one. The layer first waits for its pictures, then settles which boss to show,
 * and after that moves by request and answer: the arrows ask for a boss's counts, the attack
 * button for his teams. Both paths share preBossIdent and the GlobelValue records that the answers
 * fill. A followed chat invitation skips the counts and asks for the teams at once.
 */
#include "campaign/prison/prison_scene.h"

#include "config/lookups/tower_lookups.h"
#include "protocol/npc_teams.h"
#include "protocol/requests/towers.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/dialog/socket_error_layer.h"

using namespace Protocol;

namespace campaign {
namespace {

using Self = CCMilleniumPrisonLayer;

constexpr int kOpeningLevel = 100;
enum Tag { kPrevious = 1, kNext, kAttack };

// The millennium prison, where teams fight a boss together.
class CCMilleniumPrisonScene : public Scene {
 public:
  CCMilleniumPrisonScene() {
    addChild(make<CCSocketErrorLayer>());
    addChild(make<CCMilleniumPrisonLayer>());
  }
};

const Door kDoor = door<CCMilleniumPrisonScene>(kPrisonScene);

// A boss number that the configuration does not know is ignored, so the present choice stays.
void takeToldBoss() {
  const int boss = GlobelValue::KnightTowerNumInfo.bossIdent;
  if (TowerLookups::getKingTowerBossXML(boss)) PrisonStatics::preBossIdent = boss;
}

}  // namespace

CCMilleniumPrisonLayer::CCMilleniumPrisonLayer() {
  withFiles(this, {{"UI/a/a462.png", "UI/a/a464.png", "Image/knighttower219*"}}, &Self::waitDownloadBackImageRes);
}

void CCMilleniumPrisonLayer::waitDownloadBackImageRes(bool ok, int) {
  if (!loaded(this, ok, Fail::Leave)) return;
  // The sheet has to be in place before build(), which already draws a portrait.
  sheets_.load("Image/knighttower219.plist");
  build();
  // Below city level 100 the arrows and the attack button are disabled and the boss's details
  // hidden, while chat and exit stay usable. This must follow build(), which creates these nodes.
  if (player::cityLevel() < kOpeningLevel) {
    for (int tag : {kPrevious, kNext, kAttack}) menu->child<MenuItem>(tag)->setEnabled(false);
    for (Node* part : std::array<Node*, 4>{portrait_, bossLine_, costLine_, teamsLine_}) part->setVisible(false);
  }
  // The later source wins: the boss last told by the server gives way to the one in an invitation.
  // If the result has no record, boss 1 is shown.
  takeToldBoss();
  const auto invitation = prisonInvitation();
  if (invitation) preBossIdent = invitation->boss;
  if (!chosenBoss()) preBossIdent = 1;
  showBoss();
  watchAnswers<Packet_S2C_KnightTowerTeamNum>(this, &Self::waitCostLabrefresh);
  invitation ? askForTeams() : askForCounts();
}

void CCMilleniumPrisonLayer::build() {
  static constexpr Piece kLayout[] = {
      picture("d759.png", {400, 435}),
      label("milleniumprison.toplib", {400, 435}, 18, kCream),
      picture("UI/a/a464.png", {400, 85}),
      button("c235", "milleniumprison.attack", {400, 42}, calls<&Self::menuAttackCallback>)
          .font(18, kCream)
          .tagged(kAttack),
  };
  addFrame({.back = "UI/a/a462.png", .close = nullptr});
  addPieces(this, kLayout, {.menu = menu});
  addChatAndExit();
  addArrow(kPrevious, "d724.png", "d840_1.png", {190, 300});
  addArrow(kNext, "d725.png", "d840_2.png", {590, 300});
  portrait_ = picture(this, bossPortrait(), {390, 320});
  bossLine_ = label(this, {}, {400, 120}, 18, kPaleYellow);
  costLine_ = label(this, {}, {290, 88}, 18, {0, 255, 0});
  teamsLine_ = label(this, {}, {510, 88}, 18, {0, 255, 204});
}

void CCMilleniumPrisonLayer::addArrow(int tag, const char* sign, const char* caption, Vec at) {
  MenuItem* item = button(menu, {.looks = "c261", .at = at, .tag = tag}, {this, &Self::menuCrossCallback});
  picture(item, sign, item->contentSize().centre(), kCentre, 1);
  picture(item, caption, {item->width() / 2, -16});
}

void CCMilleniumPrisonLayer::showBoss() {
  portrait_->setFrameNamed(bossPortrait());
  bossLine_->setText(chosenBoss().text("name") + "Lv" + chosenBoss().text("lvLimit"));
  teamsLine_->setText(gameText("milleniumprison.armynum") + ":" +
                      std::to_string(GlobelValue::KnightTowerNumInfo.count));
  // The cost is one more than the told number: 0 gives 1 order, and 2 gives 3.
  const i64 orders = i64(GlobelValue::KnightTowerNumInfo.num) + 1;
  costLine_->setText(gameText("milleniumprison.costpei") + ":" + std::to_string(orders));
}

void CCMilleniumPrisonLayer::askForCounts() {
  ask(this, Packet_C2S_KnightTowerTeamNum::of(preBossIdent), &Self::waitLoadTeamNumRes, {.layer = true});
}

// The answer names a boss itself, and if he is known he replaces the local choice, so that
// portrait and counts belong together.
void CCMilleniumPrisonLayer::waitLoadTeamNumRes(float) {
  if (!take<Packet_S2C_KnightTowerTeamNum>(this)) return;
  takeToldBoss();
  showBoss();
}

// Handles the counts that the reward window asks for when it closes. The flag is lowered only once
// an answer has been taken, so it survives the calls that find none.
void CCMilleniumPrisonLayer::waitCostLabrefresh(float) {
  if (take<Packet_S2C_KnightTowerTeamNum>(this) && std::exchange(isCostFresh, false)) showBoss();
}

// Keeps the choice between 1 and the highest boss open at the player's city level, and at either
// end the tap does nothing. The picture is not changed here: showBoss() runs when the counts for
// the new boss arrive.
void CCMilleniumPrisonLayer::menuCrossCallback(Object* sender) {
  const bool back = static_cast<Node*>(sender)->tag() == kPrevious;
  if (back ? preBossIdent <= 1 : preBossIdent >= TowerLookups::getKnightTowerBossNum(player::cityLevel())) return;
  preBossIdent += back ? -1 : 1;
  askForCounts();
}

void CCMilleniumPrisonLayer::menuAttackCallback(Object*) {
  // The same rule as the cost line, which shows num + 1: with num at 2 an attack costs 3 orders,
  // so a player who has 2 is turned away.
  if (i64(GlobelValue::KnightTowerNumInfo.num) >= player::orders()) return toast("milleniumprison.militoryOrderlack");
  askForTeams();
}

void CCMilleniumPrisonLayer::askForTeams() {
  // Emptied before the request, so that teams of a boss seen earlier are not taken for those of
  // this one.
  GlobelValue::knightTowerTeamVec.clear();
  GlobelValue::knightTeamPlayerVec.clear();
  ask(this, Packet_C2S_KnightTowerTeamNumInfo::of(preBossIdent), &Self::waitLoadTeamInfoRes, {.layer = true});
}

void CCMilleniumPrisonLayer::waitLoadTeamInfoRes(float) {
  if (!take<Packet_S2C_KnightTowerTeamInfo>(this)) return;
  // The invited team may have disbanded or filled its fight by now. The invitation is then
  // dropped, and the hall opens only if there are other teams to show. If the team is found, the
  // flag stays raised.
  if (const auto invitation = prisonInvitation(); invitation && prisonTeamIndex(invitation->teamId) < 0) {
    GlobelValue::m_chatAutoJoinTeam = false;
    toast("lk.campass.text6");
    if (GlobelValue::knightTowerTeamVec.empty()) return;
  }
  GlobelValue::isFirstInConnectKnightTower = true;
  openWindow("CCMilleniumPrisonArmyFightLayer", {.z = 0, .opener = this});
}

}  // namespace campaign
