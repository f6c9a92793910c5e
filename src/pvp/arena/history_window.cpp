#include "pvp/arena/arena_window.h"
#include "state/player.h"
#include "ui/kit/countdown.h"
#include "ui/kit/door_names.h"
#include "ui/kit/list.h"
#include "ui/kit/replay.h"
#include "ui/widgets/menu_items.h"
#include "ui/widgets/text_fit.h"

using namespace Protocol;

namespace pvp {
namespace {

constexpr Size kView{350, 360};
constexpr float kLineWidth = 250, kTextSize = 16;
constexpr int kSummaryZ = 1500;
constexpr char kTopDuelClosed[] = "CCAthleticsHistoryDialog::menuCloseCallback";

template <class... Values>
std::string historyText(int number, const Values&... values) {
  return gameText(strf("athletics.history.text%d", number), values...);
}

std::string timeSince(u32 time) {
  constexpr i64 kMinute = 60, kHour = 3600, kDay = 24 * kHour;
  const i64 gone = std::max<i64>(now(Clock::Arena) - time, 1);
  if (gone >= kDay) return historyText(5, gone / kDay);
  if (gone >= kHour) return historyText(4, gone / kHour);
  return gone >= kMinute ? historyText(3, gone / kMinute) : historyText(2, gone);
}

// One of three texts that follow each other: for places gained, kept and lost.
std::string rankChangeText(int firstText, i64 gained) {
  return historyText(firstText + (gained > 0 ? 0 : gained == 0 ? 1 : 2), std::abs(gained));
}

std::string duelText(const AthleticsBattleInfo& battle) {
  switch (arena::duelOf(battle)) {
    case arena::Duel::Won: return historyText(14) + historyText(17, battle.duelNumber);
    case arena::Duel::None: return historyText(15) + historyText(18);
    case arena::Duel::Lost: return historyText(16) + historyText(18);
    default: return "";
  }
}

std::string resultText(const AthleticsBattleInfo& battle, const Json::Value& points) {
  std::string text = historyText(battle.won == 1 ? 19 : 21);
  if (battle.attacked == 1) text += historyText(22, jsonInt(points, battle.won == 1 ? "win" : "failed"));
  return text + rankChangeText(23, battle.placesGained);
}

// What does not fit behind `start` goes on a second line.
void addLineAutoBreak(Node* entry, std::vector<Run> start, const std::string& text, Vec left) {
  float room = kLineWidth;
  for (const Run& run : start) room -= measureText(run.text.str(), kTextSize).width;
  const std::string fitting(fittingStart(text, room, kTextSize));
  start.push_back({fitting});
  colouredLine(entry, start, left, kTextSize);
  label(entry, text.substr(fitting.size()), left - Vec{0, 30}, kTextSize, kWhite, kLeft);
}

// The player's latest battles beside those that changed the top three.
class CCAthleticsHistoryDialog : public ModalLayer {
 public:
  explicit CCAthleticsHistoryDialog(CCAthleticsDialog* owner)
      : ModalLayer({.dim = kDim, .close = "c316"}), owner_(owner) {
    const Rect right = addPanel(513, "athletics.res.text43")->boundingBox();
    addPanel(170, "athletics.history.text1");
    const Sprite* corner = picture(this, "d933.png", {right.right(), right.top()}, kTopLeft);
    closeButton->setPosition(corner->boundingBox().centre());
    InitUi();
    InitTopThreeUi();
  }

  void InitUi() {
    const auto& battles = arena::info().battles;
    const Json::Value points = arena::settings("free_integral");
    addList({0, 58}, {.dy = 210, .y0 = 30}, battles.size(),
            [this, battles, points](int i) { return ownEntry(battles[battles.size() - 1 - i], points); });
  }

  void InitTopThreeUi() {
    auto fights = GlobelValue::s_athleticsBattleSaveList.results;
    std::stable_sort(fights.begin(), fights.end(), [](const auto& a, const auto& b) { return a.time > b.time; });
    addList({343, 58}, {.dy = 100, .x0 = 150, .y0 = 20}, fights.size(),
            [this, fights](int i) { return topEntry(fights[i]); });
  }

  void menuCloseCallback(Object* = nullptr) override {
    if (owner_) owner_->showHistoryExpandBtn(true, false);
    removeFromParent();
  }

 private:
  Sprite* addPanel(float x, const char* title) {
    Sprite* panel = picture(this, "UI/a/a651.png", {x, 245});
    Sprite* bar = picture(panel, "d726.png", {panel->width() / 2, panel->height()});
    label(bar, title, middleOf(bar), 18, kSand);
    return panel;
  }

  void addList(Vec at, Grid grid, int count, std::function<Node*(int)> entry) {
    list(this, {.pos = at, .view = kView, .grid = grid, .count = count, .cell = std::move(entry)});
  }

  void addLink(Menu* links, const Text& text, Vec at, std::function<void()> tap) {
    textButton(links, text, at, 18, kGreen, {this, std::move(tap)});
  }

  Node* ownEntry(const AthleticsBattleInfo& battle, const Json::Value& points) {
    arena::pairReports(battle.challengeReport, battle.personalReport);
    Node* entry = make<Node>();
    picture(entry, battle.won == 1 ? "d936_1.png" : "d936_2.png", {20, 0});
    label(entry, rankChangeText(9, battle.placesGained), {8, -32}, kTextSize, battle.placesGained > 0 ? kGreen : kRed,
          kLeft);
    std::vector<Run> who{{historyText(battle.attacked == 1 ? 12 : 13)}};
    who.insert(battle.attacked == 1 ? who.end() : who.begin(), {battle.opponent.playerName, kLime});
    addLineAutoBreak(entry, who, duelText(battle), {60, 10});
    addLineAutoBreak(entry, {}, resultText(battle, points), {60, -57});
    label(entry, timeSince(battle.time), {60, -117}, kTextSize, kWhite, kLeft);
    label(entry, historyText(8), {-10, -140}, kTextSize, kWhite, kLeft);

    Menu* links = listMenu(entry);
    const TapCallback card{this, [this, battle] { arena::askAndShowCard(this, battle.opponent); }};
    links->add(TransparentMenuItem::create({150, 24}, card), {135, 10})->setAnchor(kCentre);
    if (arena::duelOf(battle) != arena::Duel::None)
      addLink(links, historyText(6), {285, -30}, [battle] { arena::playDuel(battle.challengeReport); });
    addLink(links, historyText(6), {285, -98}, [battle] { arena::playBattle(battle.personalReport); });
    addLink(links, historyText(7), {285, -148}, [this, battle] { toggleSummary(battle); });
    return entry;
  }

  Node* topEntry(const AthleticsBattleResult& fight) {
    Node* entry = make<Node>();
    label(entry, timeSince(fight.time), {-135, 0}, kTextSize, kWhite, kLeft);
    label(entry, "athletics.topthree.text1", {0, -23}, kTextSize, kOrange);
    if (fight.place >= 1 && fight.place <= 3)
      label(entry, gameText(strf("athletics.topthree.text%u", fight.place + 1)), {0, -69}, kTextSize, kOrange);

    Menu* links = listMenu(entry);
    const auto addName = [&](const AthleticsPlayerId& who, float y) {
      addLink(links, who.playerName, {0, y}, [this, who] { arena::askAndShowCard(this, who); });
    };
    addName({0, fight.attackerServerName, fight.attackerName}, 0);
    addName({0, fight.defenderServerName, fight.defenderName}, -46);
    addLink(links, "athletics.topthree.text5", {120, -34.5f}, [this, fight] {
      arena::playBattleAfterDuel(this, kTopDuelClosed, fight.challengeReport, fight.personalReport);
      arena::playDuel(fight.challengeReport, {}, kTopDuelClosed);
    });
    return entry;
  }

  void toggleSummary(const AthleticsBattleInfo& battle) {
    const bool wasShown = summary_ && summary_->parent() && summary_->visible();
    if (summary_) summary_->removeFromParent();
    if (wasShown) return;
    std::string attacker = player::name(), defender = battle.opponent.playerName;
    if (battle.attacked != 1) std::swap(attacker, defender);
    Json::Value p = jsonOf({{"title", gameText("chat.show_athletics_report")}});
    for (const auto& line : {reportId(battle.challengeReport), reportId(battle.personalReport), attacker, defender})
      p["lines"].append(line);
    summary_ = makeWindow("CCItemReportArea"_door, {.p = p});
    if (summary_) add(summary_.get(), {385, 100}, kSummaryZ);
  }

  Weak<CCAthleticsDialog> owner_;
  Weak<Node> summary_;
};

const Door kDoor = door("CCAthleticsHistoryDialog", [](const Open& open) -> Node* {
  return make<CCAthleticsHistoryDialog>(dynamic_cast<CCAthleticsDialog*>(open.opener));
});

}  // namespace
}  // namespace pvp
