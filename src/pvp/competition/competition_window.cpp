#include "pvp/competition/competition_window.h"

#include "pvp/competition/brackets.h"
#include "pvp/competition/duel_view.h"
#include "pvp/competition/sign_up.h"
#include "ui/kit/countdown.h"

namespace pvp {
namespace {

using Window = CCompetitionDlg;

constexpr int kLitTag = 20;
constexpr const char* kZonePictures[] = {"d1214", "d1213", "d1215"};

// The pictures that spell a stage's name, from the final on.
constexpr const char* kStageWords[][4] = {
    {"d1210_07.png", "d1210_03.png"},
    {"d1210_06.png", "d1210_07.png", "d1210_03.png"},
    {"d1209_08.png", "d1210_05.png"},
    {"d1209_01.png", "d1209_06.png", "d1210_05.png"},
    {"d1209_03.png", "d1209_02.png", "d1210_05.png"},
    {"d1209_06.png", "d1209_04.png", "d1210_05.png"},
    {"d1209_01.png", "d1209_02.png", "d1209_08.png", "d1210_05.png"},
    {"d1210_01.png", "d1210_02.png", "d1210_03.png"},
};

bool signUpIsOpen() { return competition().stage == kSignUp && competition().dayFlag; }

const Door kDoor = door<Window>("CCompetitionDlg");

}  // namespace

Window::CCompetitionDlg() : ModalLayer({.back = "UI/a/a1070.png", .closeAt = {800, 480}}) {
  closeButton->setAnchor(kTopRight);
  preInit();
}

void Window::preInit() {
  if (!competition().hasStatus) return;
  if (!competition().configIsWhole) return hub().sendMsg_1235();
  if (competition().isKnockout()) hub().sendMsg_1227();
  competition().calRoundAndCountdown();
  if (!std::exchange(ready_, true)) initUI();
  refresh();
  extraShow();
}

void Window::initUI() {
  titleBar_ = picture(this, "UI/a/a1064.png", {400, 480}, kTop);
  banner_ = picture(this, "UI/a/a1065_1.png", {245, 480}, kTop);
  Sprite* clock = picture(this, "d1217.png", {544, 455});
  timeLeft_ =
      label(clock, clockText(competition().countdown), {clock->width() + 10, clock->height() / 2}, 18, kLime, kLeft);
  schedule(&Window::tick, 1);

  zones_ = addMenuTo(this);
  for (int i = 0; i < std::ssize(kZones); ++i) {
    MenuItem* item = button(
        zones_,
        {strf("%s_2.png", kZonePictures[i]), competitionText(1 + i), {210 + 190 * i, 395}, kZones[i], 18, kDarkInk},
        {this, [this, i] { onZone(kZones[i]); }});
    item->add(spriteOf(strf("%s_1.png", kZonePictures[i])), middleOf(item), 1, kLitTag);
    captionOf(item)->setZ(2);
  }
  init5Btn();
  addToolButton(this, menu);
  content_ = add(make<Node>(), {});
}

void Window::init5Btn() {
  static constexpr Piece kButtons[] = {
      button("c433", "dialog.competition.text104", {175, 350}, calls<&Window::openRules>).font(18, kSand),
      button("c433", "dialog.competition.text105", {260, 350}, calls<&Window::toggleSchedule>).font(18, kSand),
      button("c432", "dialog.competition.text106", {400, 350}, calls<&Window::openBattles>).font(18, kSand),
      button("c433", "dialog.competition.text39", {540, 350}, calls<&Window::openOwnMatches>).font(18, kSand),
      button("c433", "dialog.competition.text51", {625, 350}, calls<&Window::openCheers>).font(18, kSand),
  };
  fiveButtons_ = addPieces(this, kButtons, {.menu = addMenuTo(this)});
}

void Window::refresh() {
  if (!ready_) return;
  const CompetitionMgr& state = competition();
  drawnOpen_ = state.dayFlag;
  drawnRound_ = state.round;
  banner_->setFile(strf("UI/a/a1065_%d%s.png", state.stage == kSignUp ? 2 : 1, state.isLocal ? "" : "_1"));
  lightOn(state.playerType);
  zones_->setVisible(!signUpIsOpen());
  fiveButtons_->setVisible(!signUpIsOpen());
  initTitle();

  if (duel_) hub().askAgainFor(duel_->getPKType());
  content_->removeAllChildren();
  showStack_.clear();
  duel_ = nullptr;
  signUp_ = nullptr;
  schedule_ = nullptr;

  if (signUpIsOpen()) {
    hub().sendMsg_1228(1);
    signUp_ = content_->add(make<SignUpCards>(Callback<>(this, &Window::enterCallback)), {});
  } else if (state.isKnockout()) {
    if (std::exchange(quartersZone_, state.playerType) != state.playerType) quarter_ = 1;
    addShowNode(makeBracket({this, &Window::pkReq}, &quarter_));
  }
}

void Window::initTitle() {
  titleBar_->removeAllChildren();
  if (competition().stage == kOver) return;
  if (signUpIsOpen()) return void(picture(titleBar_, "d1211.png", middleOf(titleBar_)));
  float x = 40;
  const auto addWord = [&](std::string_view name) {
    x += picture(titleBar_, name, {x, titleBar_->height() / 2}, kLeft)->width();
  };
  for (const char* word : kStageWords[competition().stage - kFinal]) {
    if (word) addWord(word);
  }
  x += 15;
  addWord("d1210_08.png");
  addWord(strf("d1209_0%d.png", int(competition().round)));
  addWord("d1210_09.png");
}

void Window::extraShow() {
  const CompetitionMgr& state = competition();
  if (!ready_ || state.isKnockout() || signUpIsOpen()) return;
  if (!state.signedUp) return toggleSchedule();
  state.stage == kSignUp ? openOwnMatches() : hub().sendMsg_1220();
}

void Window::tick(float) {
  CompetitionMgr& state = competition();
  state.calRoundAndCountdown();
  if ((drawnOpen_ && !state.dayFlag) || drawnRound_ != state.round) {
    refresh();
    extraShow();
  }
  timeLeft_->setText(clockText(state.countdown));
}

void Window::onZone(CompetitionType zone) {
  if (!competition().isKnockout()) return say(competitionText(120));
  if (duel_) removeShowNode(duel_);  // he turns to the bracket
  lightOn(zone);
  competition().playerType = zone;
  hub().sendMsg_1224(zone);
}

void Window::lightOn(CompetitionType zone) {
  for (Node* item : zones_->children()) item->childByTag(kLitTag)->setVisible(item->tag() == zone);
}

void Window::toggleSchedule() {
  const bool inSight = schedule_ && schedule_->visible();  // a new duel may have come over it
  if (schedule_) removeShowNode(schedule_);
  if (inSight) return;
  schedule_ = initGameSchedule(jsonMember(parseJson(competition().configText), "schedule"));
  addShowNode(schedule_);
}

void Window::openOwnMatches() {
  if (ownMatches_) ownMatches_->removeFromParent();
  ownMatches_ = openInside(this, "CCompetitionRecordDlg");
}

void Window::addShowNode(Node* view) {
  if (!showStack_.empty()) showStack_.back()->setVisible(false);
  showStack_.push_back(content_->add(view, view->position()));
}

void Window::removeShowNode(Node* view) {
  std::erase(showStack_, view);
  view->removeFromParent();
  if (view == schedule_.get()) schedule_ = nullptr;
  if (view == duel_.get()) duel_ = nullptr;
  if (!showStack_.empty()) showStack_.back()->setVisible(true);
}

void Window::refreshEnter() {
  if (signUp_) signUp_->refresh();
}

void Window::enterCallback() {
  if (!competition().isLocal) return toast(competitionText(175));
  hub().sendMsg_1219();
}

void Window::pkReq(int node) {
  const CompetitionMgr& state = competition();
  const auto *left = state.getPlayerInTree(2 * node), *right = state.getPlayerInTree(2 * node + 1);
  if (const auto* winner = state.getPlayerInTree(node)) {
    // A player's duel is his latest, so only the loser's is this match.
    const auto* loser = winner == left ? right : left;
    if (left && right) hub().sendMsg_1225(loser->playerId, loser->server);
    return;
  }
  const auto* either = left ? left : right;
  if (!either) return;
  if (either->fightRef >= 0) return hub().sendMsg_1230();
  if (state.isSelf(*either) || (right && state.isSelf(*right))) return hub().sendMsg_1220();
  hub().sendMsg_1225(either->playerId, either->server);
}

void Window::initPK(PKType type) {
  if (!ready_) return;
  if (duel_) removeShowNode(duel_);
  const CompetitionMgr& state = competition();
  const auto& pair = state.fightPair;
  if (pair.first.name.empty() && pair.second.name.empty()) return say(competitionText(170));
  if (type == PKType::Own && (state.isSelf(pair.first) ? pair.first : pair.second).resultStage >= state.stage)
    return schedule_ ? void() : toggleSchedule();
  duel_ = make<CCompetitionPK>(type, Callback<Node*>(this, &Window::removeShowNode));
  addShowNode(duel_);
}

}  // namespace pvp
