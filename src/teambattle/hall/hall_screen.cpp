#include "engine/text_field.h"
#include "teambattle/hall/hall.h"

namespace teambattle {
namespace {

using Hall = CCMultiBattleDialog;

constexpr Colour kAmber{255, 204, 102};
constexpr Vec kStagePanelAt{520, 262};

constexpr Piece kHeader[] = {
    picture("UI/a/a699.png", kScreenCentre),
    picture("UI/a/a572.png", {420, 450}),
    picture("d947.png", {250, 450}),
    picture("d944.png", {610, 460}),
};
constexpr const char* kStageBadges[] = {"d945_1.png", "d945_2.png", "d945_4.png", "d945_5.png"};

struct Figure {
  const char *caption, *key;
};
constexpr Figure kOwnFigures[] = {
    {"multibattle.text4", "team_leader"}, {"multibattle.text5", "team_id"},
    {"multibattle.text6", "team_number"}, {"multibattle.text7", "team_combat_efficiency"},
    {"multibattle.text8", "team_score"},  {"multibattle.text9", "team_rank"},
};

struct Shortcut {
  const char *looks, *icon;
};
constexpr Shortcut kShortcuts[] = {
    {"c286", "d900.png"}, {"c287", "d901.png"}, {"c288", "d902.png"}, {"c289", "d903.png"}, {"c290", "d904.png"},
};

}  // namespace

void Hall::OnInit() {
  static constexpr Piece kMatchButtons[] = {
      textButton("c48", "multibattle.text26", {70, 122}, kRulesTag, kYellow),
      textButton("c48", "multibattle.text27", {190, 122}, kRankingTag, kYellow),
  };
  AddCmdIdObserver(kPlayerState, kAllTeams, kPhaseCountdown, kRecorded, kTeamChanged, kMemberChanged, kCoolDown,
                   kTeamDissolved, kMatchList, kRanking, kMemberLeft, kBattleFailed, kOtherTeams);
  if (std::exchange(stale_, false)) askForAll();
  if (!hasStage()) return m_pMaskLayer->setVisible(false);

  screenArrived();
  Menu* menu = addMenuTo(this, kMenuZ);
  addHeader(menu);
  addOwnTeam(menu);
  if (stage() == kSignUp) {
    addTeamPanel(menu);
  } else {
    addPanelTitle(picture(this, "UI/a/a691.png", kStagePanelAt), "multibattle.text25", 15);
    addButtons(kMatchButtons, menu);
  }
  addShortcuts(menu);
}

void Hall::OnInitScrollView(std::vector<InitViewStu>& views) {
  if (!hasStage()) return;
  if (turned_) joinRows.clear();
  const bool stays = !std::exchange(turned_, false);
  if (stage() == kSignUp) {
    views.push_back(
        {.bRestoreOffset = stays, .pos = {274, 174}, .size = {495, 224}, .pView = makeTeamView(), .nTag = kViewTag});
  } else {
    views.push_back({.bRestoreOffset = true,
                     .pos = {262, 99},
                     .size = {520, 300},
                     .pView = makeScheduleView(),
                     .nTag = kScheduleTag});
  }
}

void Hall::addHeader(Menu* menu) {
  static constexpr Piece kClose[] = {textButton("c63", "multibattle.text2", {760, 452}, kCloseTag)};
  addPieces(this, kHeader);
  picture(this, kStageBadges[stage()], {400, 450});
  m_countdownLabel = label(this, {}, {555, 440}, 16, kStraw);
  addButtons(kClose, menu);
}

void Hall::addOwnTeam(Menu* menu) {
  static constexpr Piece kDetails[] = {textButton("c208", "multibattle.text10", {130, 193}, kOwnTeamTag)};
  label(this, jsonBool(m_json, "has_signed") ? "multibattle.text21" : "multibattle.text29", {130, 435}, 16, kGreen);
  Sprite* panel = picture(this, "UI/a/a687.png", {130, 288});
  addPanelTitle(panel, "multibattle.text3", 15, kWhite);
  const Json::Value& team = jsonMember(m_json, "signed_info");
  if (team.empty()) {
    label(panel, "multibattle.text28", panel->contentSize().centre() - Vec{0, 5}, 16, kAmber);
    return;
  }
  float y = 212;
  for (const auto& [caption, key] : kOwnFigures) {
    const bool isCount = std::string_view(key) == "team_number";
    const i64 count = jsonInt64(team, key);
    label(panel, caption, {110, y}, 16, kWhite, kRight);
    label(panel, isCount ? headCount(count) : jsonText(team, key), {110, y}, 16,
          isCount && count != kTeamSize ? kRed : kAmber, kLeft);
    y -= 28;
  }
  addButtons(kDetails, menu);
}

void Hall::addTeamPanel(Menu* menu) {
  static constexpr Piece kPieces[] = {
      textButton("c63", "multibattle.text1", {675, 452}, kHelpTag),
      textButton("c232", "multibattle.text19", {575, 113}, kSearchTag),
      label("multibattle.text11", {25, 150}, 14, {102, 255, 0}, kTopLeft).boxed(210, 0, Align::Left),
  };
  static constexpr Piece kCreate[] = {textButton("c208", "multibattle.text20", {700, 113}, kCreateTag)};
  Sprite* panel = picture(this, "UI/a/a684.png", kStagePanelAt);
  addPanelTitle(panel, "multibattle.text12", 15);
  addButtons(kPieces, menu);
  if (!jsonBool(m_json, "has_signed")) addButtons(kCreate, menu);
  addTick(menu, kOwnCountryTag, {300, 153}, "check_flag", "multibattle.text15");
  addTick(menu, kOtherServersTag, {625, 153}, "check_flag_other_server", "multibattle.text45");

  label(panel, "multibattle.text18", {50, 20}, 16, kWhite, kLeft);
  m_searchField = addTextField(panel, jsonText(m_json, "search_name"), {192, 20}, {130, 5, 125, 30}, kCentre, false, 12,
                               {}, "", 9);

  Sprite* plate = picture(panel, "d938.png", {265, 59});
  m_pageLabel = label(plate, {}, plate->contentSize().centre(), 16);
  refreshPageOrderInfo();
  pageButton(menu, false, {455, 153}, kPreviousTag, getHandler())->setScale(0.5f);
  pageButton(menu, true, {583, 153}, kNextTag, getHandler())->setScale(0.5f);
}

void Hall::addTick(Menu* menu, int tag, Vec at, const char* key, const char* caption) {
  TickBox* box = menu->add(make<TickBox>(jsonBool(m_json, key), getHandler()), at, 0, tag);
  label(box, caption, {49, box->height() / 2}, 14, kSkyBlue, kLeft);
}

void Hall::addShortcuts(Menu* menu) {
  for (int i = 0; const auto& [looks, icon] : kShortcuts) {
    SpriteItem* item =
        button(menu, {.looks = looks, .at = {145 + 128 * i, 47}, .tag = kFormationTag + i}, getHandler());
    picture(item, icon, {54, 20}, kBottom, 1);
    ++i;
  }
}

}  // namespace teambattle
