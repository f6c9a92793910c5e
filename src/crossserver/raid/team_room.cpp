#include "crossserver/raid/team_room.h"

#include "state/player.h"
#include "ui/flows/countries.h"
#include "ui/kit/with_files.h"
#include "ui/old_kit/check_box_item.h"
#include "ui/widgets/count_down_widgets.h"
#include "ui/widgets/scroll_views.h"
#include "ui/widgets/stretched.h"

namespace crossserver {
namespace {

using Room = CreateTeamDialog;

constexpr int kAskAllReady = 112, kAnswerReady = 113, kReadyQuestionZ = 150, kReadyQuestionTag = 4117;
constexpr int kVipToBuy = 4, kResetGold = 1000, kInvitePause = 20, kServerOnlyStep = 2;
constexpr size_t kMemberRows = 8;
constexpr Colour kLime = Colour::hex(0x62f501);
constexpr const char* kLimits[] = {"milleniumprison.nolimit", "milleniumprison.samecorps",
                                   "milleniumprison.samecountry"};

constexpr Piece kPaging[] = {
    button("c56", "", {340, 40}, calls<&Room::leftArrowClick>),
    button("c56", "", {460, 40}, calls<&Room::rightArrowClick>),
    picture("d360.png", {340, 40}, kCentre, 11),
    picture("d361.png", {460, 40}, kCentre, 11),
};
constexpr Piece kLonerButtons[] = {
    button("c47", "crossBattle.text6", {720, 40}, calls<&Room::createTeamClick>).font(20),
};
constexpr Piece kLeaderButtons[] = {
    button({"c47_1.png", "c47_2.png", "c47_3.png"}, "crossBattle.text8", {80, 40}, calls<&Room::inviteClick>).font(20),
    button("c48", "crossBattle.text9", {200, 40}, calls<&Room::disTeamClick>).font(20),
    button("c47", "crossBattle.text10", {600, 40}, calls<&Room::kickClick>).font(20),
    button("c48", "crossBattle.text11", {720, 40}, calls<&Room::fightClick>).font(20),
};
constexpr Piece kMemberButtons[] = {
    button("c47", "crossBattle.text17", {600, 40}, calls<&Room::quitClick>).font(20),
};

CCMenuItemCheckBox* checkBox(Menu* menu, const char* plain, const char* ticked, Vec at, TapCallback tap) {
  return menu->add(CCMenuItemCheckBox::itemFromNormalSprite(spriteOf(plain), spriteOf(ticked), std::move(tap)), at);
}

std::string limitOf(const CBMgr::Team& team) {
  if (team.countryLimit == 0) return gameText(team.corpsLimit ? "chat.crops" : kLimits[0]);
  return countryName(team.countryLimit);
}

bool isSame(const std::optional<CBMgr::Member>& one, const CBMgr::Member& other) {
  return one && one->playerId == other.playerId && one->server == other.server;
}

const Door kDoor = door(
    Room::kName, [](const Open& open) -> Node* { return make<Room>(jsonInt(open.p, "raidId")); }, R"({"raidId": 1})");

}  // namespace

CreateTeamDialog::CreateTeamDialog(int raidId) : m_raidId(raidId) {
  const Files files{{"UI/a/a1214.png", "UI/a/a127_1.png", "UI/a/a979_{1..2}.png", "UI/a/a972.png", "UI/a/d1161.png",
                     "UI/a/a202_1.png", "UI/a/a980_1.png", "UI/a/a641.png", "UI/a/a982_1.png", "UI/a/a981_1.png",
                     "UI/a/a129_1.png", "UI/a/a1029.png", "UI/a/a1030_2.png"}};
  withFiles(this, files, &Room::resCheck);
}

void CreateTeamDialog::resCheck(bool ok, int) {
  if (!loaded(this, ok)) return;
  initUI();
  refreshConfig();
  refreashProgress();
  refreshTeamList();
  tryRefreshPlayerList();
  name_.emplace(kName, this);
}

// ---- Building

void CreateTeamDialog::initUI() {
  addFrame({.back = "UI/a/a325.png", .title = "crossBattle.text1", .titleSize = 22, .closeInset = 24});
  addPieces(this, kPaging);
  pageText_ = label(this, "1/1", {400, 40}, 18);
  addProgressPanel();
  addTeamsPanel();
  addOwnPanel();
  addButtonRows();
}

void CreateTeamDialog::addProgressPanel() {
  Node* panel = picture(this, "UI/a/a127_1.png", {30, 65}, kBottomLeft);
  Menu* buttons = addMenuTo(panel, 1);
  auto mode = [&](int raidId, const char* caption, float share) {
    auto* box = checkBox(buttons, "c485_1.png", "c485_2.png", {panel->width() * share, panel->height() - 24},
                         {this, [=, this] { modeClick(raidId); }});
    label(box, caption, box->contentSize().centre(), 16, raid::kCaption);
    return box;
  };
  normalMode_ = mode(CBMgr::kNormalRaid, "crossBattle.text77", 0.26f);
  hardMode_ = mode(CBMgr::kHardRaid, "crossBattle.text78", 0.74f);
  progressBg_ = picture(panel, "UI/a/a1214.png", panel->contentSize().centre());
  progressText_ = label(panel, {}, {8, 25}, 12, kCream, kLeft);
  button(buttons, {.looks = "c350", .text = "crossBattle.text76", .at = {panel->width() - 60, 25}, .size = 12},
         {this, &Room::buyTimesClick});
}

void CreateTeamDialog::addTeamsPanel() {
  Node* panel = add(stretched("UI/a/a127_1.png", {}, {332, 372}), {400, 65 + 186});
  resetLabel_ = label(panel, {}, {166, 360}, 14, kLime);
  addTicker(panel);
  teamRows_ = panel->add(make<Node>(), {});
  Node* noTeams = panel->add(make<Node>(), {});
  noTeams->showWhile({this, [] { return raidState().teamSize() == 0; }});
  picture(noTeams, "UI/a/a980_1.png", {166, 190});
  noTeams->add(stretched("UI/a/a641.png", {}, {310, 29}), {166, 50});
  label(noTeams, "crossBattle.text2", {166, 50}, 18);
}

void CreateTeamDialog::addTicker(Node* panel) {
  constexpr Size kView{302, 16};
  auto* view = panel->add(make<CCScrollViewFix>(kView), {15, 334});
  view->setContentSize(kView);
  view->setTouchEnabled(false);
  auto tipsActionBack = [=](Node* text) {
    if (text->position().x < 0) text->setX(kView.width * 1.5f);
  };
  Vec at = kView.centre();
  for (const char* key : {"crossBattle.text110", "crossBattle.text111"}) {
    label(view, key, at, 14)
        ->runAction(act::forever(
            act::sequence({act::delay(5), act::moveBy(3, {-kView.width, 0}), act::call({this, tipsActionBack})})));
    at.x += kView.width;
  }
}

void CreateTeamDialog::addOwnPanel() {
  Node* panel = picture(this, "UI/a/a127_1.png", {770, 65}, kBottomRight);
  const Vec top{panel->width() / 2, panel->height()};
  members_ = panel->add(make<Node>(), top);
  options_ = panel->add(make<Node>(), top);
  for (Node* part : {options_, static_cast<Node*>(closeButton)})
    part->showWhile({this, [] { return !raidState().hasTeam(); }});

  MenuItem* toggle =
      button(addMenuTo(options_), {.looks = "UI/a/a194.png", .at = {-70, -45}}, {this, &Room::serverLimitClick});
  serverTick_ = picture(toggle, "d471.png", toggle->contentSize().centre(), kCentre, 1);
  serverTick_->setVisible(false);
  // The server knows it only together with another limit.
  for (Node* part :
       std::initializer_list<Node*>{toggle, label(options_, "crossBattle.text5", {-50, -45}, 16, kCream, kLeft)})
    part->showWhile({this, [this] { return limit_ != 0; }});

  label(options_, "crossBattle.text3", {-90, -100}, 16, kCream, kLeft);
  picture(options_, "UI/a/a202_1.png", {36, -100});
  label(options_, std::to_string(raidLayer(m_raidId).needLevel), {36, -100}, 16);
  addLimitChoice();
}

void CreateTeamDialog::addLimitChoice() {
  label(options_, "crossBattle.text4", {-90, -150}, 16, kCream, kLeft);
  MenuItem* selector = button(addMenuTo(options_), {"UI/a/a202_1.png", kLimits[0], {36, -150}, Node::kNoTag, 16},
                              {this, &Room::arrowDownClick});
  limitText_ = captionOf(selector);
  picture(selector, "d361.png", {selector->width() - 14, selector->height() / 2}, kCentre, 1);

  dropDown_ = options_->add(stretched("UI/a/a171.png", {}, {112, 105}), {36, -220});
  dropDown_->setVisible(false);
  Menu* choices = addMenuTo(dropDown_);
  for (int i = 0; const char* key : kLimits) {
    auto* box =
        checkBox(choices, "c59_1_01.png", "c59_2_01.png", {56, 87 - 35 * i}, {this, [=, this] { downBtnClick(i); }});
    label(box, key, box->contentSize().centre(), 16);
    limitChoices_.push_back(box);
    ++i;
  }
}

void CreateTeamDialog::addButtonRows() {
  addPieces(this, kLonerButtons)->showWhile({this, [] { return !raidState().hasTeam(); }});
  addPieces(this, kLeaderButtons)->showWhile({this, [] { return raidState().isTeamLeader(); }});
  Menu* members = addPieces(this, kMemberButtons);
  members->showWhile({this, [] { return raidState().hasTeam() && !raidState().isTeamLeader(); }});
  readyLabel_ =
      captionOf(button(members, {"c48", "crossBattle.text18", {720, 40}, Node::kNoTag, 20}, {this, &Room::readyClick}));
}

// ---- Redrawing

// The ticked picture is the dull one, so the current mode's box is not ticked.
void CreateTeamDialog::refreshConfig() {
  normalMode_->setIsChecked(m_raidId == CBMgr::kHardRaid);
  hardMode_->setIsChecked(m_raidId != CBMgr::kHardRaid);
}

void CreateTeamDialog::refreashProgress() {
  progressBg_->removeAllChildren();
  for (size_t i = 0; const auto& object : raidMap(m_raidId).objects) {
    Node* strip =
        picture(progressBg_, "UI/a/a1030_2.png", {progressBg_->width() / 2, progressBg_->height() - 35 * (i + 1)});
    const Colour colour = raid::objectColour(m_raidId, i++);
    const std::string left = std::to_string(raidState().getNpcAttackNum(m_raidId, object.ident)) + "/3";
    label(strip, object.name, {8, strip->height() / 2}, 14, colour, kLeft);
    label(strip, left, {strip->width() - 8, strip->height() / 2}, 14, colour, kRight);
  }
  progressText_->setText(gameText("crossBattle.text7") +
                         raid::clearedText(raidState().getProgress(m_raidId), m_raidId));
  resetLabel_->setText(raid::repeatsText());
}

void CreateTeamDialog::tryRefreshPlayerList() {
  members_->removeAllChildren();
  if (raidState().hasTeam()) refreshPlayerList();
}

void CreateTeamDialog::refreshPlayerList() {
  const auto& members = raidState().m_members;
  label(members_, gameText("crossBattle.text12") + " " + std::to_string(members.size()) + "/5", {0, -20}, 16, kLime);
  Menu* rows = addMenuTo(members_);
  for (size_t i = 0; i < std::min(members.size(), kMemberRows); ++i) addMemberRow(rows, members[i], i);
  const CBMgr::Member* self = raidState().getSelfPlayer();
  readyLabel_->setText(gameText(self && self->ready ? "crossBattle.text19" : "crossBattle.text18"));
}

void CreateTeamDialog::addMemberRow(Menu* rows, const CBMgr::Member& member, int row) {
  auto* box =
      checkBox(rows, "c59_1.png", "c59_2.png", {0, -55 - 40 * row}, {this, [=, this] { playerNumClick(member); }});
  const bool leads = raidState().isLeader(member);
  box->setIsChecked(!leads && isSame(ticked_, member));
  box->setEnabled(!leads);
  const float y = box->height() / 2;
  label(box, "[" + member.server + "]" + member.name + " lv" + std::to_string(member.level), {8, y}, 12,
        member.status ? raid::kAway : kCream, kLeft);
  if (leads) {
    picture(box, "UI/a/d1161.png", {box->width() - 42, y}, kCentre, 1);
    label(box, "crossBattle.text15", {box->width() - 32, y}, 12, kGold, kLeft);
  } else {
    picture(box, member.ready ? "d470.png" : "d469.png", {box->width() - 22, y}, kCentre, 1);
  }
}

bool CreateTeamDialog::checkTeamInfo() {
  for (int i = pager_.first(); i < pager_.end(); ++i) {
    long long id = 0;
    if (raidState().getTeam(i, id) || id == 0) continue;
    raidHub().teamInfoReq(id);
    return false;
  }
  return true;
}

void CreateTeamDialog::refreshTeamList() {
  pager_.setCount(raidState().teamSize());
  if (!checkTeamInfo()) return;
  pageText_->setText(pager_.text());
  teamRows_->removeAllChildren();
  for (int i = pager_.first(); i < pager_.end(); ++i) {
    long long id = 0;
    const CBMgr::Team* team = raidState().getTeam(i, id);
    joinRows_.put(i - pager_.first(), team ? team->teamId : 0);
    if (team) addTeamRow(*team, i - pager_.first());
  }
}

void CreateTeamDialog::addTeamRow(const CBMgr::Team& team, int row) {
  Node* plate = picture(teamRows_, "UI/a/a982_1.png", {166, 277 - 110 * row});
  std::string name = "[" + team.leaderServer + "]" + team.leaderName;
  if (team.firstClearFlag) name += "(" + gameText("crossBattle.text109") + ")";
  label(plate, name, {12, 82}, 14, kPaleYellow, kLeft);
  label(plate, std::to_string(team.memberCount) + "/5", {255, 82}, 16);
  picture(plate, "UI/a/a981_1.png", {10, 50}, kLeft);
  label(plate, gameText("crossBattle.text14") + " " + raid::clearedText(team.passMask, m_raidId), {18, 50}, 14, kCream,
        kLeft);
  picture(plate, "UI/a/a129_1.png", {10, 22}, kLeft);
  label(plate, "crossBattle.text4", {18, 22}, 14, kCream, kLeft);
  label(plate, limitOf(team), {100, 22}, 14, kWhite, kLeft);
  button(addMenuTo(plate), {"c47", "crossBattle.text13", {255, 36}},
         {this, [this, id = team.teamId] { joinClick(joinRows_.meant(id)); }});
}

// ---- Taps

void CreateTeamDialog::menuCloseCallback(Object*) {
  name_.reset();
  removeFromParent();
  raidState().reset();  // a team that is only now founded or joined would hold him unseen
  CBMsg::leaveBattleReq();
}

void CreateTeamDialog::turnPage(int by) {
  if (pager_.turn(by)) joinRows_.clear();
  refreshTeamList();
}

void CreateTeamDialog::modeClick(int raidId) {
  refreshConfig();
  if (raidId == m_raidId || raidState().hasTeam()) return;
  if (raidId == CBMgr::kHardRaid && !raidState().isPass(CBMgr::kNormalRaid)) return toast("crossBattle.text92");
  menuCloseCallback();
  CBMsg::enterBattleReq(raidId);
}

void CreateTeamDialog::buyTimesClick() {
  if (player::accountVip() < kVipToBuy) return toast("crossBattle.text53", kToastGreen);
  if (raidState().hasTeam()) return toast("crossBattle.text88", kToastGreen);
  if (raidState().isReset(m_raidId)) return toast("crossBattle.text89", kToastGreen);
  if (player::gold() < kResetGold) return toast("error.train.error3", kToastGreen);
  question(this, {.text = gameText("crossBattle.text90", raidLayer(m_raidId).name), .yes = [this](bool) {
                    awaitAnswers(this, {CBMsg::kTimesBought}, &Room::waitTimes);
                    CBMsg::buyTimesReq();
                  }});
}

void CreateTeamDialog::waitTimes(float) { take(this, {CBMsg::kTimesBought}); }

void CreateTeamDialog::downBtnClick(int limit) {
  limit_ = limit;
  limitText_->setText(gameText(kLimits[limit]));
  for (int i = 0; auto* box : limitChoices_) box->setIsChecked(i++ == limit);
  dropDown_->setVisible(false);
}

void CreateTeamDialog::createTeamClick() {
  if (!raidState().canCreateTeam(m_raidId)) return toast("crossBattle.text102");
  CBMsg::creatTeamReq(limit_ != 0 && serverTick_->visible() ? limit_ + kServerOnlyStep : limit_);
}

void CreateTeamDialog::joinClick(long long teamId) {
  if (raidState().hasTeam()) return toast("crossBattle.text16");
  const CBMgr::Team* team = raidState().getTeam(teamId);
  if (!team) return;
  if (team->corpsLimit && int(team->corpsLimit) != player::guildId()) return toast("crossBattle.text59");
  if (team->countryLimit && int(team->countryLimit) != player::country()) return toast("crossBattle.text60");
  CBMsg::joinTeamReq(teamId);
}

void CreateTeamDialog::playerNumClick(const CBMgr::Member& member) {
  ticked_ = isSame(ticked_, member) ? std::nullopt : std::optional(member);
  tryRefreshPlayerList();
}

void CreateTeamDialog::kickClick() {
  for (const auto& member : raidState().m_members) {
    if (isSame(ticked_, member) && !raidState().isLeader(member)) raid::askToKick(this, member);
  }
  ticked_.reset();
  tryRefreshPlayerList();
}

void CreateTeamDialog::fightClick() {
  const CBMgr& state = raidState();
  const bool allReady = std::all_of(state.m_members.begin(), state.m_members.end(),
                                    [&](const auto& each) { return each.ready || state.isLeader(each); });
  if (allReady) return state.m_members.size() < CBMgr::kTeamSize ? toast("crossBattle.text21") : CBMsg::fightUIReq();
  spend(this, {.kind = kAskAllReady,
               .purse = Spend::kOwnTest,
               .pay = CBMsg::askMemberReadyReq,
               .box = {.text = "crossBattle.text112", .z = kReadyQuestionZ}});
}

void CreateTeamDialog::askWhetherReady() {
  if (!parent() || parent()->childByTag(kReadyQuestionTag)) return;
  spend(this, {.kind = kAnswerReady,
               .purse = Spend::kOwnTest,
               .pay = [] { CBMsg::readyReq(1); },
               .box = {.text = "crossBattle.text113", .z = kReadyQuestionZ, .tag = kReadyQuestionTag}});
}

void CreateTeamDialog::inviteClick(Object* sender) {
  PBWaitNode::addWait(static_cast<MenuItem*>(sender), kInvitePause);
  CBMsg::sendInvite();
}

void CreateTeamDialog::readyClick() {
  const CBMgr::Member* self = raidState().getSelfPlayer();
  CBMsg::readyReq(self && self->ready ? 0 : 1);
}

}  // namespace crossserver
