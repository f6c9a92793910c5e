#include "pvp/competition/brackets.h"

#include "pvp/competition/screens.h"

namespace pvp {
namespace {

const CompetitionMgr::Entrant* playerAt(int node) { return competition().getPlayerInTree(node); }

// Whether the one of a match's two players who left first, or else the lower one, has a fight to show.
bool hasFight(int node) {
  const auto *left = playerAt(2 * node), *right = playerAt(2 * node + 1);
  return left && right && (left->outStage > right->outStage ? left : right)->fightRef >= 0;
}

// The pieces of a tree that is drawn from both edges towards the middle.
class BracketPieces : public Node {
 protected:
  explicit BracketPieces(Callback<int> openMatch) : openMatch_(std::move(openMatch)) {}

  void clearTree() {
    if (tree) tree->removeFromParent();
    tree = add(make<Node>(), {});
    matches_ = addMenuTo(tree, 1);
  }

  void addPlayer(int node, Vec at) {
    const auto* player = playerAt(node);
    const bool own = player && competition().isSelf(*player);
    picture(tree, own ? "UI/a/a1071_2.png" : "UI/a/a1071_1.png", at, kCentre, 1)->setFlipX(isOnRight(at));
    if (player) label(tree, player->name, at, 12, kSand);
  }

  void addMatch(int node, Vec at, const char* look) {
    button(matches_, {.looks = look, .at = at, .tag = node}, {this, [this, node] { openMatch_(node); }})
        ->setEnabled(playerAt(2 * node) || playerAt(2 * node + 1));
  }
  void addMatch(int node, Vec at) { addMatch(node, at, hasFight(node) ? "c434_2.png" : "c434_1.png"); }

  // The way from a node to the next, lit if its player has won there too. `turns`: up or down at its end.
  void addLine(int node, const char* look, Vec from, bool turns = true) {
    if (!playerAt(node) || playerAt(node) != playerAt(node / 2)) return;
    const bool rises = node % 2 == 1;
    Sprite* line = picture(tree, look, from, {isOnRight(from) ? 1.f : 0.f, !turns ? 0.5f : rises ? 0.f : 1.f});
    line->setFlipX(isOnRight(from));
    line->setFlipY(turns && rises);
  }

  MenuItem* addCheerButton(float y, const Text& caption, TapCallback tap) {
    return button(addMenuTo(this, 1), {.looks = "c235", .text = caption, .at = {400, y}, .colour = kSand},
                  std::move(tap));
  }

  static bool isOnRight(Vec at) { return at.x > kScreenCentre.x; }
  static float fromEdge(float x, bool right) { return right ? kDesignSize.width - x : x; }

  Node* tree = nullptr;

 private:
  Callback<int> openMatch_;
  Menu* matches_ = nullptr;
};

// A quarter of the 32 players, down to its winner.
class CCompetition8Players : public BracketPieces {
 public:
  CCompetition8Players(Callback<int> openMatch, int* quarter)
      : BracketPieces(std::move(openMatch)), quarter_(*quarter) {
    setY(-5);
    picture(this, "UI/a/a1073.png", {400, 235}, kCentre, -1);
    picture(this, "UI/a/a1077.png", {400, 310});
    title_ = label(this, {}, {400, 310}, 22, kYellow);
    Menu* arrows = addMenuTo(this, 1);
    button(arrows, {.looks = "c435", .at = {280, 310}}, {this, [this] { turn(-1); }});
    button(arrows, {.looks = "c435", .at = {520, 310}}, {this, [this] { turn(1); }})->setRotation(180);
    addCheerButton(100, competitionText(51), {this, [] { hub().sendMsg_1230(); }});
    refresh();
  }

  void refresh() {
    title_->setText(competitionText(110, numberWord(quarter_)));
    clearTree();
    const int top = quarter_ + 3;
    for (int i = 0; i < 8; ++i) {
      const float y = 272 - 50.5f * (i % 4);
      addPlayer(8 * top + i, {fromEdge(64, i >= 4), y});
      addLine(8 * top + i, "UI/a/a1074_1.png", {fromEdge(97, i >= 4), y});
    }
    for (int i = 0; i < 4; ++i) {
      const Vec at{fromEdge(191, i >= 2), i % 2 ? 147 : 247};
      addMatch(4 * top + i, at);
      addLine(4 * top + i, "UI/a/a1074_2.png", at);
    }
    for (int i = 0; i < 2; ++i) {
      const Vec at{fromEdge(274, i), 197};
      addMatch(2 * top + i, at);
      addLine(2 * top + i, "UI/a/a1074_3.png", at, false);
    }
    addMatch(top, {400, 195}, hasFight(top) ? "UI/a/a1072_1.png" : "UI/a/a1072.png");
  }

 private:
  void turn(int by) {
    quarter_ = std::clamp(quarter_ + by, 1, 4);
    refresh();
  }

  int& quarter_;
  Label* title_;
};

// The last four, and the champion.
class CCompetition4Players : public BracketPieces {
 public:
  explicit CCompetition4Players(Callback<int> openMatch) : BracketPieces(std::move(openMatch)) {
    picture(this, "UI/a/a1075.png", {400, 260}, kCentre, -1);
    const bool heroesWait = competition().stage == kOver && !competition().isLocal;
    addCheerButton(130, heroesWait ? gameText("dialog.heroStory.text1") : competitionText(51),
                   {this, &CCompetition4Players::cheerCallback});
    clearTree();
    for (int node = 4; node < 8; ++node) {
      const Vec at{fromEdge(97, node >= 6), node % 2 ? 146 : 298};
      addPlayer(node, at);
      addLine(node, "UI/a/a1076_1.png", at);
    }
    for (int node : {2, 3}) {
      const Vec at{fromEdge(173, node == 3), 222};
      addMatch(node, at);
      addLine(node, "UI/a/a1076_2.png", at, false);
    }
    addMatch(1, {400, 220}, playerAt(2) || playerAt(3) ? "UI/a/a1072_1.png" : "UI/a/a1072.png");
    if (const auto* champion = playerAt(1)) label(tree, champion->name, {400, 220}, 18, kSand);
  }

  void cheerCallback() {
    if (competition().stage != kOver) return hub().sendMsg_1230();
    if (competition().isLocal) return toast(competitionText(143));
    openWindow("CHeroStory");
  }
};

}  // namespace

Node* makeBracket(Callback<int> openMatch, int* quarter) {
  if (competition().stage <= kSemiFinal) return make<CCompetition4Players>(std::move(openMatch));
  return make<CCompetition8Players>(std::move(openMatch), quarter);
}

}  // namespace pvp
