#include "pvp/competition/duel_view.h"

#include "ui/items/label_line.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/stretched.h"

namespace pvp {
namespace {

using Protocol::CheerRecord, Protocol::PlayerDetail;

constexpr int kRobStep = 5, kMaskBits = 8;

// Never kept: the next list of his cheers takes the place of this one.
const CheerRecord* calCheerRecord() {
  for (const CheerRecord& record : competition().cheerRecords) {
    if (record.stage == competition().stage) return &record;
  }
  return nullptr;
}

bool isFor(const CheerRecord& cheer, const PlayerDetail& fighter) {
  return cheer.playerId == fighter.playerId && cheer.server == fighter.server;
}

bool wonRound(const PlayerDetail& fighter, int round, int played) {
  const int bit = played - 1 - round;
  return bit < kMaskBits && fighter.roundsWon >> bit & 1;
}

Run dialogPart(int number) { return inOwnColour(strf("dialog.competition.dlg%d", number)); }

Node* boxLine(const std::vector<Run>& runs, Vec at, float size = 14) {
  Node* line = make<MultiColourLabel>(runs, size);
  line->setPosition(at);
  return line;
}

std::vector<Node*> cheerQuestion(const PlayerDetail& fighter) {
  const CompetitionMgr& state = competition();
  const i64 wait = state.countdown + (state.phase == kBeforeStage ? state.roundSeconds() : 0);
  const std::string time = std::to_string(wait / 3600) + gameText("dialog.activity.activityleft.hour") +
                           std::to_string(wait % 3600 / 60) + gameText("dialog.activity.activityleft.minute");
  Node* gain = boxLine({dialogPart(11), dialogPart(12), dialogPart(state.isLocal ? 5 : 10)}, {280, 250});
  gain->setAnchor(kLeft);
  return {boxLine({dialogPart(2), {"[" + fighter.name + "]", kBrightGreen}, dialogPart(3)}, {400, 270}), gain,
          centredLabel(dialogPart(state.round == 1 ? 6
                                  : state.isLocal  ? 8
                                                   : 7)
                           .text,
                       {400, 230}, kAsh),
          centredLabel(gameText("dialog.competition.dlg13", time), {400, 210}, {230, 0, 0})};
}

void addCheerHint(Menu* menu, Vec at, bool right) {
  Label* second = labelOf(competitionText(148), 11, kAsh);
  Node* bubble = stretched("UI/a/a1120.png", {}, {second->width() + 8, 40});
  label(bubble, competitionText(147), {4, 29}, 11, kAsh, kLeft);
  bubble->add(second, {4, 11})->setAnchor(kLeft);
  bubble->setAnchor(right ? kBottomRight : kBottomLeft);
  bubble->setVisible(false);
  MenuItem* item =
      button(menu, {.looks = "c455", .at = at}, {bubble, [bubble] { bubble->setVisible(!bubble->visible()); }});
  item->add(bubble, {item->width() / 2, item->height()}, 1);
}

}  // namespace

CCompetitionPK::CCompetitionPK(PKType type, Callback<Node*> close) : type_(type) {
  hub().sendMsg_1236();
  addSide(pair_.first, false);
  addSide(pair_.second, true);
  addCentre();
  if (competition().isKnockout()) {
    button(addMenuTo(this, 1),
           {.looks = "c48", .text = competitionText(49), .at = {400, 30}, .size = 14, .colour = kSand},
           {this, [this, close] { close(this); }});
  }
  if (!isLive()) return;
  tick();
  schedule(&CCompetitionPK::tick, 1);
}

const PlayerDetail* CCompetitionPK::self() const {
  return competition().isSelf(pair_.first)    ? &pair_.first
         : competition().isSelf(pair_.second) ? &pair_.second
                                              : nullptr;
}

int CCompetitionPK::robPercent(int robCount) { return kRobStep * (2 * (robCount / 5) + (robCount % 5 != 0)); }

void CCompetitionPK::addCentre() {
  Sprite* centre = picture(this, "UI/a/a1079.png", {400, 190});
  const float middle = centre->width() / 2;
  picture(centre, "UI/a/a1080.png", {middle, 70});
  caption_ = label(centre, competitionText(113), {middle, 70}, 16, kSand);
  timeLeft_ = label(centre, {}, {middle, 120}, 16, kLime);
  labelRow(centre, {{competitionText(135), kSand}, {strf("%d%%", bothPresent() ? robPercent() : 0), kRed}},
           {middle, 30}, 12);
  if (bothPresent()) addScore(centre);
}

void CCompetitionPK::addScore(Node* centre) {
  const Vec at = middleOf(centre) + Vec{0, 55};
  picture(centre, "d871_13.png", at);
  const int played = pair_.first.roundsPlayed;
  for (const Fighter* fighter : {&pair_.first, &pair_.second}) {
    int wins = 0;
    for (int round = 0; round < played; ++round) wins += wonRound(*fighter, round, played);
    picture(centre, strf("d871_%02d.png", wins ? wins : 10), at + Vec{fighter == &pair_.first ? -35 : 35, 0});
  }
}

void CCompetitionPK::addSide(const Fighter& fighter, bool right) {
  static constexpr int kBackdropOfCamp[] = {2, 1, 3};
  const bool present = !fighter.name.empty();
  if (present) {
    const int look = fighter.camp >= 1 && fighter.camp <= 3 ? kBackdropOfCamp[fighter.camp - 1] : right ? 2 : 1;
    add(resources().spriteWithFile(strf("UI/a/a%d_%d.png", right ? 1280 : 1279, look)), {right ? 800 : 0, 480}, -1)
        ->setAnchor(right ? kTopRight : kTopLeft);
  }
  Sprite* panel = picture(this, "UI/a/a1078.png", {right ? 490 : 310, 205}, right ? kLeft : kRight);
  const float middle = panel->width() / 2;
  picture(panel,
          !bothPresent()       ? "d1220_1.png"
          : fighter.isAttacker ? "d897_1.png"
                               : "d897_2.png",
          {middle, panel->height() - 48});
  if (!present) return;
  keepWithin(label(panel, withServer(fighter.server, fighter.name), {middle, panel->height() - 18}, 16, kSand),
             panel->width() - 10);
  addFigures(panel, fighter);
  Sprite* rounds = picture(panel, "UI/a/a1081.png", {middle, 22}, kBottom);
  if (isLive() && &fighter == self()) {
    button(addMenuTo(rounds),
           {.looks = "c48", .text = competitionText(136), .at = {rounds->width() / 2, 30}, .size = 14},
           {this, &CCompetitionPK::robCallback});
  } else if (bothPresent()) {
    addRounds(rounds, fighter);
  }
  if (fighter.cheerCount >= 0) addCheering(panel, fighter, right);
}

void CCompetitionPK::addFigures(Node* panel, const Fighter& fighter) {
  const std::vector<Run> rows[] = {
      {{std::to_string(fighter.level)}},
      {{std::to_string(fighter.power)}},
      {{std::to_string(fighter.wins) + competitionText(64), kLime},
       {std::to_string(fighter.losses) + competitionText(66), kRed}},
  };
  for (int i = 0; i < std::ssize(rows); ++i) {
    Sprite* row = picture(panel, "UI/a/a562.png", {panel->width() / 2, panel->height() - 82 - 35 * i});
    label(row, competitionText(37 + i), {10, row->height() / 2}, 16, kAsh, kLeft);
    colouredLine(row, rows[i], {80, row->height() / 2}, 16);
  }
}

void CCompetitionPK::addRounds(Node* panel, const Fighter& fighter) {
  const int stage = isLive() ? stage_ : decidedIn();
  const bool five = competition().hasLongMatches(stage);
  label(panel, competitionText(55), {45, 45}, 14, kAsh);
  label(panel, stageName(stage), {45, 15}, 14, kAsh);
  Menu* menu = addMenuTo(panel);
  for (int round = 0; round < (five ? 5 : 3); ++round) {
    const float x = 45 + (round + 1) * (five ? 30 : 50);
    label(panel, std::to_string(round + 1), {x, 45}, 14, kAsh);
    if (round >= fighter.roundsPlayed) continue;
    const bool won = wonRound(fighter, round, fighter.roundsPlayed);
    textButton(menu, competitionText(won ? 64 : 66), {x, 15}, 18, won ? kLime : kRed,
               {this,
                [this, round] {
                  if (round < std::ssize(pair_.reportIds)) competition().startBattle(pair_.reportIds[round]);
                }})
        ->setTag(round);
  }
}

void CCompetitionPK::addCheering(Node* panel, const Fighter& fighter, bool right) {
  const Vec at{panel->width() / 2, -22};
  Menu* menu = addMenuTo(panel, 1);
  button(menu, {{"c232_1.png", "c232_2.png", "c232_3.png"}, competitionText(51), at, right},
         {this, [this, &fighter] { cheerCallback(fighter); }});
  addCheerHint(menu, at + Vec{70, 0}, right);
  labelRow(panel, {{competitionText(111), kSand}, {std::to_string(fighter.cheerCount)}}, {at.x, 11}, 18);

  const CheerRecord* cheer = calCheerRecord();
  if (cheer && !isFor(*cheer, fighter)) return;
  const bool cheered = cheer && cheeredNow(cheer->roundBits);
  if (cheered || isLive()) picture(panel, cheered ? "d1219.png" : "d1219_1.png", at - Vec{90, 0});
}

void CCompetitionPK::tick(float) {
  const CompetitionMgr& state = competition();
  const i64 left = (self() ? state.phaseCountdown : state.cheerCountdown) % 3600;
  // Until the stage begins only the window's clock counts, which has room for hours.
  timeLeft_->setText(state.phase == kBeforeStage ? "" : strf("%02d:%02d", int(left / 60), int(left % 60)));
  // For a spectator all that comes before the fight is the time to cheer.
  const bool watching = !self() && (state.phase == kRobbing || state.phase == kPreparing);
  caption_->setText(competitionText(113 + (watching ? kCheering : state.phase)));
}

void CCompetitionPK::cheerCallback(const Fighter& fighter) {
  const CompetitionMgr& state = competition();
  if (!isLive()) return say(competitionText(146));
  if (state.phase == kFighting) return say(competitionText(145));
  if (const CheerRecord* cheer = calCheerRecord()) {
    if (cheeredNow(cheer->roundBits)) return say(competitionText(144));
    if (!isFor(*cheer, fighter)) return say("dialog.competition.dlg9");
  }
  if (state.round > 1 && (state.isLocal ? state.points : state.integral) < state.cheerPrice())
    return say(competitionText(state.isLocal ? 167 : 166));
  question(this, {.yes = [fighter](bool) { hub().sendMsg_1223(fighter.playerId, fighter.server); }})
      ->setLabels(cheerQuestion(fighter));
}

void CCompetitionPK::robCallback() {
  const CompetitionMgr& state = competition();
  if (state.phase != kRobbing) return say(competitionText(state.phase == kBeforeStage ? 137 : 139));
  if (state.round != 1 && state.round != state.roundCount) return say(competitionText(142));
  if (!self()) return;
  if (self()->isAttacker) return say(competitionText(138));
  const auto offer = [this](CCOKDialog& box) {
    Node* line = boxLine(
        {{competitionText(140), kSand}, {strf("%d%%", robPercent() + kRobStep), kRed}, {competitionText(141), kSand}},
        {320, 270}, 16);
    line->setAnchor(kLeft);
    box.setLabels({line});
  };
  question(this, {.yes = [](bool) { hub().sendMsg_1222(); }, .fill = offer});
}

}  // namespace pvp
