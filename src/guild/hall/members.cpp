#include "config/lookups/type_lookups.h"
#include "engine/quick_taps.h"
#include "guild/hall/editors.h"
#include "guild/hall_page.h"
#include "guild/parts.h"
#include "guild/standing.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"
#include "ui/flows/one_line.h"
#include "ui/kit/kept.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"

namespace guild {

namespace {

constexpr u32 kFired = Packet_S2C_FireMember::kId, kJoined = Packet_S2C_ConfirmApply::kId,
              kMemberLeft = Packet_S2C_DeleteCropsMember::kId;
constexpr int kPerPage = 12, kColumns = 3;
constexpr float kRowY = 39;

enum Action { kFire = 1, kAdvance, kHandOver };

constexpr Piece kBottomRow[] = {
    label("dialog.ci.member", {20, kRowY}, 16, kCream, kLeft),
    button(kPlainButton, "dialog.ci.advance", {505, kRowY}).tagged(kAdvance).hidden(),
    button(kPlainButton, "dialog.cg.text13", {615, kRowY}).tagged(kHandOver).hidden(),
    button(kRedButton, "dialog.ci.delete", {730, kRowY}).tagged(kFire).hidden(),
};

const std::vector<u64>& memberIds() { return GuildStore::cropsMemberIds.memberIds; }
u64 ownId() { return GuildStore::cropsMemberIds.selfId; }
const CropsMemberInfo* memberOf(u64 id) { return findOwned(GuildStore::cropsMemberInfoMap, u32(id)); }
Pager memberPages() { return pagesOf(memberIds().size(), kPerPage, GuildStore::cropsMemberPage); }

std::span<const u64> pageIds() {
  const Pager pager = memberPages();
  return std::span(memberIds()).subspan(pager.first(), pager.end() - pager.first());
}

const CropsMemberInfo* viceLeader() {
  for (const auto& [key, member] : GuildStore::cropsMemberInfoMap) {
    if (member && member->position == kViceLeader) return member;
  }
  return nullptr;
}

Packet_C2S_LoadCropsInfoPerPage ownRecordRequest() {
  Packet_C2S_LoadCropsInfoPerPage request;
  request.guildIds = {u32(player::guildId())};
  return request;
}

}  // namespace

// The player's guild and its board, along the top.
class CropInfos : public Layer, public CreateOk {
 public:
  CropInfos() {
    picture(this, "UI/a/a180.png", {}, kBottomLeft);
    emblemBox_ = picture(this, "UI/a/a178.png", {50, 45});
    for (int row = 0; row < std::ssize(values_); ++row) {
      label(this, gameText(strf("dialog.ci.info%d", row)), {100, 70 - 25 * row}, 14, kCream, kLeft);
      values_[row] = label(this, {}, {175, 70 - 25 * row}, 14, kWhite, kLeft);
    }
    label(this, "dialog.ci.declaration", {345, 72}, 14, kCream, kLeft);
    board_ = textBlock(this, {}, {345, 34}, 14, kWhite, {325, 50, Align::Left}, kLeft);
    board_->setVisible(showsFreeTexts());
    edit_ = button(addMenuTo(this, 1), {"c62", "dialog.ci.updata", {725, 45}}, {this, &CropInfos::menuNoticeCallback});
    edit_->setVisible(false);
  }

  void updateInfo() {
    const CropsInfo* own = ownGuild();
    if (!own) return;
    emblemBox_->removeAllChildren();
    emblemBox_->add(emblemOf(*own), emblemBox_->contentSize().centre())->setScale(0.8f);
    values_[0]->setText(nameOf(own->cropsId));
    values_[1]->setText(std::to_string(own->level));
    values_[2]->setText(own->cropOwnerName);
    board_->setText(inOneLine(own->board));
    edit_->setVisible(isOfficer() && showsFreeTexts());
  }

  void menuNoticeCallback(Object*) {
    if (const CropsInfo* own = ownGuild())
      ancestor<HallPage>()->openPopUp(make<ModifyMsgDialog>(this, "dialog.cg.text26", own->board));
  }

  void createOk(std::string text) override {
    if (!ownGuild()) return;
    Packet_C2S_UpdateBoardMessage::of(text).send();
    ownGuild()->board = std::move(text);
    updateInfo();
  }

 private:
  Node* emblemBox_;
  Label *values_[3], *board_;
  MenuItem* edit_;
};

// A page of members' names.
class CropInfoList : public Layer {
 public:
  explicit CropInfoList(Callback<> chosen) : chosen_(std::move(chosen)) {
    picture(this, "UI/a/a145.png", {}, kBottomLeft);
    menu_ = addMenuTo(this, 1);
  }

  void updateInfos() {
    menu_->removeAllChildren();
    rows_.clear();
    ids_.clear();
    for (u64 id : pageIds()) {
      const CropsMemberInfo* member = memberOf(id);
      if (!member) continue;
      const int row = rows_.size();
      rows_.push_back(button(menu_,
                             {.looks = {"c203_1.png", "c203_2.png", "c203_2.png"},
                              .text = member->name,
                              .at = {103 + 170 * (row % kColumns), 223 - 60 * (row / kColumns)},
                              .tag = row,
                              .colour = positionColour(member->position)},
                             {this, &CropInfoList::menuCallback}));
      ids_.push_back(id);
    }
    choose(choice_.among(ids_));
  }

  void menuCallback(Object* row) { choose(tagOf(row)); }

  // The buttons act on him without a question, so news of others must not put anybody else under them.
  int pageOfChosen(int shown) const { return choice_.pageAmong(memberIds(), kPerPage, shown); }
  void beginPage() { choice_.restart(); }

  // 0 for nobody, and for one who has left since.
  u64 selectedId() const {
    return selected_ >= 0 && selected_ < std::ssize(ids_) && holds(memberIds(), ids_[selected_]) ? ids_[selected_] : 0;
  }

 private:
  void choose(int row) {
    selected_ = chooseOne(rows_, selected_, row);
    if (selectedId()) choice_.set(selectedId());
    chosen_();
  }

  Callback<> chosen_;
  Choice choice_;
  Menu* menu_;
  std::vector<MenuItem*> rows_;
  std::vector<u64> ids_;
  int selected_ = -1;
};

// The player's guild with its members, and what his position lets him do about them.
class CCCropInfoDialog : public HallPage {
 public:
  CCCropInfoDialog();

  void menuCallback(Object* sender);
  void menuPageCallback(Object* sender);
  void updatePageInfo();
  void loadMembers(float);
  void waitRes(float);
  void waitMsg(float);
  void listener(float);

 private:
  MenuItem* action(Action tag) const { return actions_->child<MenuItem>(tag); }
  void loadPage();
  void showPage();
  void showChosen();
  void offerAdvance(const CropsMemberInfo* own);

  CropInfos* guild_;
  CropInfoPanel* panel_;
  CropInfoList* grid_;
  Menu* actions_;
  PageButtons pages_;
  Label *count_, *requirementCaption_, *requirement_;
};

CCCropInfoDialog::CCCropInfoDialog() {
  guild_ = add(make<CropInfos>(), {13, 340});
  panel_ = add(make<CropInfoPanel>(), {559, 70});
  grid_ = add(make<CropInfoList>(Callback<>{this, &CCCropInfoDialog::showChosen}), {13, 70});
  actions_ = addPieces(this, kBottomRow, {.byTag = {this, &CCCropInfoDialog::menuCallback}});
  pages_ = {addMenuTo(this, 1), {175, kRowY}, {275, kRowY}, {this, &CCCropInfoDialog::menuPageCallback}};
  count_ = label(this, {}, {75, kRowY}, 16, kFigureGreen, kLeft);
  requirementCaption_ = label(this, "dialog.ci.devote", {312, kRowY}, 14, kCream, kLeft);
  requirement_ = label(this, {}, {415, kRowY}, 14, kFigureGreen, kLeft);
  offerAdvance(nullptr);

  ask<Packet_S2C_LoadCropsInfoPerPageEnd>(this, ownRecordRequest(), &CCCropInfoDialog::waitRes);
  clearOwned(GuildStore::cropsMemberInfoMap);
  GuildStore::isLoadCropsMemberIds = false;  // the page is one of the list that comes now
  Packet_C2S_LoadAllCropsMemberId().send();
  schedule(&CCCropInfoDialog::loadMembers);
  watchAnswers(this, {kJoined, kExitAnswer, kMemberLeft, kFired}, &CCCropInfoDialog::listener, 0.5f);
}

void CCCropInfoDialog::waitRes(float) {
  if (!take<Packet_S2C_LoadCropsInfoPerPageEnd>(this)) return;
  guild_->updateInfo();
  updatePageInfo();
  showChosen();  // the rights depend on who the owner is
}

void CCCropInfoDialog::loadMembers(float) {
  if (!GuildStore::isLoadCropsMemberIds) return;
  unschedule(&CCCropInfoDialog::loadMembers);
  loadPage();
}

void CCCropInfoDialog::loadPage() {
  Packet_C2S_LoadCropsMemberInfoPerPage missing;
  for (u64 id : pageIds()) {
    if (!memberOf(id)) missing.memberIds.push_back(id);
  }
  missing.memberIds.empty() ? showPage() : ask(this, missing, &CCCropInfoDialog::waitMsg);
}

void CCCropInfoDialog::waitMsg(float) {
  if (take<Packet_S2C_LoadCropsMemberInfoPerPage>(this)) showPage();
}

void CCCropInfoDialog::showPage() {
  grid_->updateInfos();
  updatePageInfo();
}

void CCCropInfoDialog::updatePageInfo() {
  pages_.text->setText(memberPages().text());
  if (const CropsInfo* own = ownGuild()) count_->setText(strf("%d/%d", own->memberCount, own->memberLimit));
}

void CCCropInfoDialog::menuPageCallback(Object* sender) {
  GuildStore::cropsMemberPage += PageButtons::stepOf(sender);
  grid_->beginPage();
  loadPage();
}

void CCCropInfoDialog::showChosen() {
  quickTaps::cameUp();  // the buttons below now mean another man
  const u64 id = grid_->selectedId();
  const CropsMemberInfo *chosen = id ? memberOf(id) : nullptr, *vice = viceLeader();
  panel_->updateMemberInfo(chosen);

  // His own record may stand on another page.
  const bool self = id == ownId(), playerIsVice = isMember() && ownPosition() == kViceLeader;
  const bool safeFromVice = chosen && (chosen == vice || (ownGuild() && chosen->name == ownGuild()->cropOwnerName));
  const bool seesFire = isOwner() || playerIsVice || (vice && safeFromVice && !self);
  offer(action(kFire), chosen && seesFire, !self && (isOwner() || (playerIsVice && !safeFromVice)));
  offer(action(kHandOver), chosen && isOwner(), !self);
  offerAdvance(self ? chosen : nullptr);
}

void CCCropInfoDialog::offerAdvance(const CropsMemberInfo* own) {
  const bool canRise = own && own->position != kLeader;
  const XmlRecord next = canRise ? TypeLookups::getPositionTypeXml(own->position - 1) : XmlRecord();
  offer(action(kAdvance), own, next && i64(own->rank) <= next.integer("lowRank"));
  requirementCaption_->setVisible(canRise);
  requirement_->setText(next.text("lowRank"));
}

void CCCropInfoDialog::menuCallback(Object* sender) {
  const u64 id = grid_->selectedId();
  if (id == 0) return;
  if (tagOf(sender) == kAdvance) {
    askThen(this, Packet_C2S_AdvancePosition::of(player::guildId(), ownId()), [this] {
      guild_->updateInfo();
      showPage();
    });
  } else if (tagOf(sender) == kFire) {
    Packet_C2S_FireMember::of(id).send();
  } else if (id != ownId()) {
    askThen(this, Packet_C2S_TransferCropsPosition::of(id), [this] {
      showPage();
      ask<Packet_S2C_LoadCropsInfoPerPageEnd>(this, ownRecordRequest(), &CCCropInfoDialog::waitRes);
    });
  }
}

void CCCropInfoDialog::listener(float) {
  if (takeExit()) return unschedule(&CCCropInfoDialog::listener);
  bool changed = false;
  while (take(this, {kJoined, kMemberLeft, kFired}, {.any = true})) changed = true;
  if (!changed) return;
  GuildStore::cropsMemberPage = grid_->pageOfChosen(GuildStore::cropsMemberPage - 1) + 1;
  loadPage();
}

static const Door kDoor = door<CCCropInfoDialog>("CCCropInfoDialog");

}  // namespace guild
