/*
 * Draws the match from m_json and m_sidePlayers: a banner with a line for each team, the
 * challenger's panel and both formations on a slanted grid. addScreen builds the whole tree and
 * calls the other methods. It stops early while the title is missing, since the team lines and the
 * countdown depend on it. The table kSides holds what differs between the sides, so the same code
 * draws both.
 */
#include "teambattle/battlefield/battlefield.h"
#include "ui/flows/countries.h"

namespace teambattle {
namespace {

using Field = CCMultiBattleAreaDialog;

// What tells the two sides apart. The places along the banner are those of country, role, name and size.
struct Side {
  float countryX, roleX, nameX, sizeX;
  Vec origin;
  const char* soldier;
  bool mirrored;
};
constexpr Side kSides[] = {
    {40, 70, 160, 260, {-156, -20}, "TZBH_1.png", false},
    {600, 570, 480, 385, {588, 462}, "TZBB_2.png", true},
};

// Turns a point of the square grid into one on the slanted ground. A step of 45 along x gives
// about (36.9, -25.8), and the same step along y gives (36.9, 25.8).
Vec getAxesPos(Vec onGrid) {
  constexpr double kSlant = 0.6108652;  // 35 degrees
  return {(onGrid.x + onGrid.y) * std::cos(kSlant), (onGrid.y - onGrid.x) * std::sin(kSlant)};
}

Node* getBattleTeam(const Side& side) {
  Node* block = make<Node>();
  // Sixteen soldiers in four rows of four, 8 apart on the grid. Counting down adds the one at (24,
  // 24) first and the one at (0, 0) last.
  for (int n = 15; n >= 0; --n) picture(block, side.soldier, getAxesPos({n % 4 * 8, n / 4 * 8}));
  return block;
}

// The limit counts bytes and the cut counts characters. With 12 and 3, a name of four three-byte
// characters stays whole, while one of five is cut to three and gets the dots.
std::string shortened(const std::string& text, size_t mostBytes, int keptCharacters) {
  return text.size() > mostBytes ? TextTools::substr(text, 0, keptCharacters) + "..." : text;
}

void addBonus(Node* block, const char* frame, Vec at, i64 bonus) {
  Sprite* badge = picture(block, frame, at);
  label(badge, std::to_string(bonus), {25, badge->height() / 2}, 16);
  badge->setScale(0.7f);
}

}  // namespace

void Field::addScreen() {
  static constexpr Piece kClose[] = {textButton("c48", "multibattle.text2", {740, 25}, kCloseTag, kStraw)};
  Menu* menu = addButtons(kClose, addMenuTo<MyMenu>(this, kMenuZ));
  Sprite* field = picture(this, "TDZBS.png", kScreenCentre);
  Sprite* banner = picture(field, "UI/a/a697.png", {400, 440}, kCentre, 10);
  // The close button is already in place by now. The countdown label is not, and OnTick checks for
  // that.
  if (!hasTitle()) return m_pMaskLayer->setVisible(false);

  m_countdownLabel = label(banner, {}, {322, -50}, 13);
  if (jsonBool(m_json, "show_challenger")) {
    addChallenger(field, menu);
  } else {
    label(banner, "multibattle.area.text8", {322, -150}, 18);
  }
  for (int side : {1, 2}) {
    addTeamLine(banner, side);
    addFormation(field, side);
  }
}

void Field::addTeamLine(Node* banner, int side) {
  constexpr float kY = 48;
  const Side& places = kSides[side - 1];
  const Json::Value& team = teamItem(side);
  const bool attacks = side == attackingSide();
  // The colour follows the role and not the side: green for the attackers, red for the defenders.
  const Colour colour = attacks ? kGreen : kRed;
  const std::string name = teamName(withServer(jsonText(team, "server_name"), jsonText(team, "team_leader")));
  if (const CountryLook* country = countryLook(jsonInt(team, "team_country")))
    label(banner, country->name, {places.countryX, kY}, 16, kYellow);
  label(banner, attacks ? "multibattle.area.text1" : "multibattle.area.text2", {places.roleX, kY}, 13, colour);
  label(banner, shortened(name, 27, 8), {places.nameX, kY}, 13, colour);
  label(banner, headCount(jsonInt64(team, "team_number")), {places.sizeX, kY}, 13, colour);
}

void Field::addChallenger(Node* field, Menu* menu) {
  static constexpr Piece kFight[] = {textButton("c232", "multibattle.area.text5", {400, 230}, kFightTag, kStraw)};
  Sprite* panel = picture(field, "UI/a/a694.png", kScreenCentre);
  label(panel, "multibattle.area.text3", {175, 135}, 16, kStraw);
  label(panel, jsonText(m_json, "challenge_name"), {305, 135}, 16, kYellow);
  if (const i64 power = jsonInt64(m_json, "challenge_power"); power > 0)
    label(panel, gameText("multibattle.area.text4", power), {445, 135}, 16);
  label(panel, gameText("multibattle.area.text6", jsonInt(m_json, "challenge_left_times")), {305, 40}, 13, kGreen);
  addButtons(kFight, menu);
}

void Field::addFormation(Node* field, int side) {
  constexpr int kSpacing = 45;
  const Side& looks = kSides[side - 1];
  const i64 bonus = jsonInt64(teamItem(side), "team_add");
  Node* ground = field->add(make<Node>(), looks.origin);
  for (int i = 0; i < kTeamSize; ++i) {
    const int column = i % kColumns, row = kLines - 1 - i / kColumns;
    const auto& fighter = m_sidePlayers[side][looks.mirrored ? row * kColumns + column : i];
    if (!fighter || fighter->userName.empty()) continue;
    Node* block = ground->add(getBattleTeam(looks), getAxesPos({column * kSpacing, row * kSpacing}));
    label(block, shortened(fighter->userName, 12, 3), {20, 8}, 13);
    // The bonus belongs to the team, so either every block of the side gets both badges, with the
    // same number, or none does.
    if (bonus <= 0) continue;
    addBonus(block, "d666.png", {0, -8}, bonus);
    addBonus(block, "d392.png", {25, -8}, bonus);
  }
}

}  // namespace teambattle
