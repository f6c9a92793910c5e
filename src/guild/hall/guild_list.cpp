#include "guild/hall/editors.h"
#include "guild/hall/emblem_grid.h"
#include "guild/hall_page.h"
#include "guild/standing.h"
#include "protocol/requests/guild.h"
#include "state/data_utils.h"
#include "ui/kit/countdown.h"
#include "ui/kit/figures.h"
#include "ui/kit/kit.h"
#include "ui/widgets/text_input.h"

namespace guild {

namespace {

constexpr u32 kCreated = Packet_S2C_CreateCrops::kId, kAccepted = Packet_S2C_ConfirmApply::kId,
              kDisbandInfo = Packet_S2C_UpdateDisbandInfo::kId, kDisbanded = Packet_S2C_DisbandCrops::kId;
constexpr u32 kLastingLevel = 30;  // from here on a guild can't be disbanded
constexpr int kSearchCharacters = 9, kNoHitZ = 55;
constexpr float kNarrow = 0.7f, kRowY = 39;

enum Action { kJoin = 1, kWithdraw, kLeave, kCreate, kDeclare, kCancelDisband };
enum Search { kSearch, kCancelSearch };

i64 disbandSeconds() {
  const auto& info = GuildStore::updateDisbandInfo;
  return Stamped{info.secondsLeft, info.receivedAt}.left(now());
}

template <int kState>
bool hasState(Object*) {
  return player::guildState() == kState;
}
template <int kState>
bool hasOtherState(Object*) {
  return player::guildState() != kState;
}
bool mayJoin(Object*) { return player::guildState() == kNoGuild && player::left(Slot::LeaveGuild) < 1; }
// Only its record tells whether it is his own, which he would disband.
bool mayLeave(Object*) { return player::guildState() == kMember && ownGuild() && disbandSeconds() < 1; }
bool isDisbanding(Object*) { return player::guildState() == kMember && disbandSeconds() >= 1; }
bool mayDeclare(Object*) { return isOfficer() && showsFreeTexts(); }

constexpr Piece kActions[] = {
    button(kPlainButton, "dialog.cg.join", {560, kRowY})
        .tagged(kJoin)
        .shownWhile(hasOtherState<kApplied>)
        .enabledWhile(mayJoin),
    button(kPlainButton, "dialog.cg.text2", {560, kRowY}).tagged(kWithdraw).shownWhile(hasState<kApplied>),
    button(kRedButton, "dialog.cg.exit", {688, kRowY}).tagged(kLeave).shownWhile(mayLeave),
    button(kRedButton, "dialog.cg.text1", {688, kRowY})
        .tagged(kCreate)
        .shownWhile(hasOtherState<kMember>)
        .enabledWhile(hasState<kNoGuild>),
    button(kPlainButton, "dialog.cg.text24", {300, kRowY}).tagged(kDeclare).shownWhile(mayDeclare),
    button(kRedButton, "dialog.cg.text28", {688, kRowY}).tagged(kCancelDisband).shownWhile(isDisbanding),
};

}  // namespace

// All guilds of the server: search them, join, leave or found one.
class CCCropsGroupWorldDialog : public HallPage, public OnOk, public CreateOk {
 public:
  CCCropsGroupWorldDialog();

  void updatePageInfos();
  void menuCallback(Object* sender);
  void menuCallback1(Object* sender);
  void menuSearchCallback(Object* sender);
  void loadCrops(float);
  void waitRes(float);
  void waitMembership(float);
  void listener(float);
  void onOk(bool) override;
  bool createOk(std::string name, std::string declaration) override;
  void createOk(std::string text) override;

 private:
  MenuItem* addSearchButton(Menu* row, const char* caption, float x, Search tag);
  void loadPage(bool waitingLayer = true);
  void showTimes();
  void join();
  void withdraw();
  void leave();
  void askAboutMembership(const Packet& request);

  CropsGroupList* grid_;
  PageButtons pages_;
  MenuItem* cancelSearch_;
  TextFieldTTFDefaultTest* searchField_;
  TextNode *coolDown_, *disbanding_;
  std::set<u32> asked_;  // a record that never comes is not asked for again
};

CCCropsGroupWorldDialog::CCCropsGroupWorldDialog() {
  grid_ = add(make<CropsGroupList>(add(make<CropsGroupInfo>(), {13, 334})), {13, 67});
  addPieces(this, kActions, {.byTag = {this, &CCCropsGroupWorldDialog::menuCallback1}});

  Menu* row = addMenuTo(this, 1);
  pages_ = {row, {380, kRowY}, {480, kRowY}, {this, &CCCropsGroupWorldDialog::menuCallback}};
  pages_.setEnabled(false);
  addSearchButton(row, "dialog.cg.search", 130, kSearch);
  cancelSearch_ = addSearchButton(row, "dialog.cg.cancelSearch", 205, kCancelSearch);
  cancelSearch_->setVisible(false);
  picture(this, "UI/a/a122.png", {10, kRowY}, kLeft)->setScaleX(0.6f);
  searchField_ = add(make<TextFieldTTFDefaultTest>(16), {}, 1);
  searchField_->setTextCount(kSearchCharacters);
  searchField_->place({14, kRowY}, kLeft, {10, 20, 100, 35});

  coolDown_ = figureLabel(this, "", {285, kRowY}, kLabelZ);
  coolDown_->setColour({51, 204, 255});
  disbanding_ = label(this, {}, {600, 455}, 18, {255, 51, 0});

  CCProgress::openProgress();
  if (!GuildStore::isLoadCrops) Packet_C2S_LoadCrops().send();
  schedule(&CCCropsGroupWorldDialog::loadCrops);
  watchAnswers(this, {kAccepted, kExitAnswer, kCreated, kDisbanded}, &CCCropsGroupWorldDialog::listener, 0.5f);
}

MenuItem* CCCropsGroupWorldDialog::addSearchButton(Menu* row, const char* caption, float x, Search tag) {
  MenuItem* item = button(row, {"c47", caption, {x, kRowY}, tag}, {this, &CCCropsGroupWorldDialog::menuSearchCallback});
  narrow(item, kNarrow);
  return item;
}

void CCCropsGroupWorldDialog::loadCrops(float) {
  if (!GuildStore::isLoadCrops) return;
  unschedule(&CCCropsGroupWorldDialog::loadCrops);
  CCProgress::closeProgress();
  loadPage(false);
}

// A member needs only the page and his own guild. Whoever is looking for one gets the records of all.
void CCCropsGroupWorldDialog::loadPage(bool waitingLayer) {
  Packet_C2S_LoadCropsInfoPerPage missing;
  std::vector<u32> wanted = isMember() ? grid_->pageIds() : guildsNamed();
  if (isMember()) wanted.insert(wanted.begin(), player::guildId());
  for (u32 id : wanted) {
    if (missing.guildIds.size() == CropsGroupList::kPerPage) break;
    if (!recordOf(id) && asked_.insert(id).second) missing.guildIds.push_back(id);
  }
  pages_.setEnabled(missing.guildIds.empty());
  if (!missing.guildIds.empty()) return ask(this, missing, &CCCropsGroupWorldDialog::waitRes, {.layer = waitingLayer});
  updatePageInfos();
  grid_->updateInfos();
}

void CCCropsGroupWorldDialog::waitRes(float) {
  if (take<Packet_S2C_LoadCropsInfoPerPageEnd>(this)) loadPage();
}

void CCCropsGroupWorldDialog::updatePageInfos() { pages_.text->setText(grid_->pager().text()); }

void CCCropsGroupWorldDialog::menuCallback(Object* sender) {
  grid_->turn(PageButtons::stepOf(sender));
  loadPage();
}

void CCCropsGroupWorldDialog::menuSearchCallback(Object* sender) {
  const bool searches = tagOf(sender) == kSearch;
  if (searches && searchField_->text().empty()) return;
  cancelSearch_->setVisible(searches);
  if (searches) {
    const std::vector<u32> found = guildsNamed(searchField_->text());
    if (found.empty()) notice("dialog.cg.text30", kNoHitZ);
    grid_->setSearchData(found);
  } else {
    searchField_->setText({});
    grid_->cleanSearchData();
  }
  loadPage();
}

void CCCropsGroupWorldDialog::menuCallback1(Object* sender) {
  switch (tagOf(sender)) {
    case kJoin: return join();
    case kWithdraw: return withdraw();
    case kLeave: return leave();
    case kCreate: return openPopUp(make<CreateCropsDialog>(this));
    case kCancelDisband: return askAboutMembership(Packet_C2S_CancelDisbadnCrops());
    case kDeclare:
      if (const CropsInfo* own = ownGuild())
        openPopUp(make<ModifyMsgDialog>(this, "dialog.cg.text25", own->declaration));
  }
}

void CCCropsGroupWorldDialog::join() {
  const CropsInfo* guild = recordOf(grid_->selected());
  if (!guild || !GuildStore::cropsIdNamesMap.contains(guild->cropsId)) return;
  if (int(guild->country) != player::country()) return void(notice("dialog.cg.error1"));
  askThen(this, Packet_C2S_ApplyJoinCrops::of(guild->cropsId), [] {
    if (player::guildState() == kApplied) notice("dialog.cg.text22");
  });
}

void CCCropsGroupWorldDialog::withdraw() {
  askThen(this, Packet_C2S_ApplyExitCrops(), [] {
    if (player::guildState() == kNoGuild) notice("dialog.cg.text23");
  });
}

void CCCropsGroupWorldDialog::leave() {
  if (isOwner() && ownGuild()->memberCount > 1) return void(notice("dialog.cg.error2"));
  if (isOwner() && ownGuild()->level >= kLastingLevel) return void(notice("dialog.cg.text29"));
  auto* box = make<CCOKDialog>(this, false);
  isOwner() ? box->setStr(gameText("dialog.cg.text12")) : box->setStr1(gameText("dialog.cg.text11"));
  openPopUp(box);
}

void CCCropsGroupWorldDialog::onOk(bool) { askAboutMembership(Packet_C2S_ExitCrops()); }

// This only holds the waiting layer; the listener shows what has come of it.
void CCCropsGroupWorldDialog::askAboutMembership(const Packet& request) {
  if (player::hasGuild())
    ask(this, request, {kDisbandInfo, kExitAnswer}, &CCCropsGroupWorldDialog::waitMembership, {.layer = true});
}

void CCCropsGroupWorldDialog::waitMembership(float) { take(this, {kDisbandInfo, kExitAnswer}, {.any = true}); }

bool CCCropsGroupWorldDialog::createOk(std::string name, std::string declaration) {
  const auto& guilds = GuildStore::cropsIdNamesVector;
  TextTools::trim(name);
  const bool taken = std::any_of(guilds.begin(), guilds.end(), [&](auto* guild) { return guild->name == name; });
  const char* refusal = player::silver() < kFoundingSilver     ? "dialog.cg.text19"
                        : taken                                ? "dialog.cg.text21"
                        : name.empty()                         ? "dialog.cg.error3"
                        : TextTools::trim(declaration).empty() ? "dialog.cg.error5"
                                                               : nullptr;
  if (refusal) return notice(refusal), false;
  Packet_C2S_CreateCrops::of(name, declaration).send();
  return true;
}

void CCCropsGroupWorldDialog::createOk(std::string text) {
  if (!player::hasGuild()) return;
  Packet_C2S_DeclareMessage::of(text).send();
  if (CropsInfo* own = ownGuild()) own->declaration = std::move(text);
  grid_->updateInfo();
}

void CCCropsGroupWorldDialog::listener(float) {
  if (take(this, {kAccepted})) {
    // All members hear of a new one. Only who is new himself gets a member's tabs.
    if (m_vecTagIds.size() <= 1) return reopenHall();
    loadPage(false);
  }
  if (takeExit()) return unschedule(&CCCropsGroupWorldDialog::listener);
  if (take(this, {kCreated})) {
    if (GuildStore::isCreateCrops) {
      notice("dialog.cg.text20", kPopUpZ, this);  // its OK brings a member's tabs
      grid_->choose(player::guildId());
    }
    grid_->followChosen();
    loadPage();
  }
  if (take(this, {kDisbanded})) {
    grid_->followChosen();
    loadPage();
  }
  showTimes();
}

void CCCropsGroupWorldDialog::showTimes() {
  const i64 barred = player::left(Slot::LeaveGuild), disbanding = disbandSeconds();
  coolDown_->setText(barred > 0 ? CCDataUitls::getTimeHourStr(barred) : "");
  disbanding_->setText(disbanding > 0 ? gameText("dialog.cg.text27") + CCDataUitls::getTimeHourStr(disbanding) : "");
}

static const Door kDoor = door<CCCropsGroupWorldDialog>("CCCropsGroupWorldDialog");

}  // namespace guild
