#include "guild/parts.h"
#include "guild/standing.h"
#include "guild/team_battles/limits.h"
#include "guild/team_battles/sign_up.h"
#include "protocol/requests/guild.h"
#include "state/containers.h"
#include "state/own_player.h"
#include "ui/kit/kit.h"

namespace guild {

namespace {

constexpr u8 kJoin = 1, kQuit = 255;
constexpr int kPerPage = 12, kColumns = 3, kPlaces = 50, kLimitsZ = 100, kMarkTag = 20;
constexpr int kFirstJoinText = 15, kFirstQuitText = 25;
constexpr float kRowY = -30, kWidestName = 160;

enum Action { kRemove = 102, kJoinOrQuit, kLimits };

constexpr Piece kOfficersButtons[] = {
    button(kPlainButton, "dialog.crop.apply.text5", {75, kRowY})
        .tagged(kRemove)
        .enabledWhile(asks<&CropWarApplyList::mayRemove>),
    button("c47", "dialog.crop.apply.text7", {666, kRowY}).tagged(kLimits),
};

// A request that ends with the guild and the chosen battle.
template <class Request, class... First>
Request aboutBattle(First... first) {
  using Page = CropWarApplyDialog;
  return Request::of(first..., player::guildId(), Page::ms_world_area_id, Page::ms_hour, Page::ms_minute);
}

// Members sign up for all of the guild's battles.
bool isShown(const auto& change) {
  using Page = CropWarApplyDialog;
  return int(change.areaId) == Page::ms_world_area_id && change.hour == Page::ms_hour &&
         change.minute == Page::ms_minute;
}

bool battleIsChosen() {
  return player::hasGuild() && CropWarApplyDialog::ms_world_area_id != CropWarApplyDialog::kNoArea;
}

}  // namespace

CropWarApplyList::CropWarApplyList(CropInfoPanel* panel) : panel_(panel) {
  const Sprite* back = picture(this, "UI/a/a145.png", {}, kBottomLeft);
  title_ = label(this, {}, {back->width() / 2, back->height() - 12}, 14, kPaleYellow);
  names_ = addMenuTo(this, 1);
  Menu* row = addMenuTo(this, 1);
  const TapCallback tapped{this, &CropWarApplyList::menuCallback};
  pages_ = {row, {215, kRowY}, {350, kRowY}, tapped};
  joinCaption_ = captionOf(
      button(row, {"c47", "dialog.crop.apply.text6", {485, kRowY}, kJoinOrQuit, 18, {191, 195, 119}}, tapped));
  coolDown_ = label(this, {}, {720, kRowY}, 18, {51, 255, 255}, kLeft);
  if (isOfficer()) addPieces(this, kOfficersButtons, {.owner = this, .menu = row, .byTag = tapped});

  watchAnswers<Packet_S2C_AddMemberMutilBattle>(this, &CropWarApplyList::listenCropAddMember);
  watchAnswers<Packet_S2C_DelMemberMutiBattle>(this, &CropWarApplyList::listenCropRemoveMember);
  schedule(&CropWarApplyList::listenLeftCdTime);
}

void CropWarApplyList::updateWarApplyList() {
  if (battleIsChosen())
    ask<Packet_S2C_LoadMemberInfoFromMutilBattle>(this, aboutBattle<Packet_C2S_LoadAllMemberInfoFromMutilBattle>(),
                                                  &CropWarApplyList::waitList);
}

void CropWarApplyList::waitList(float) {
  if (!take<Packet_S2C_LoadMemberInfoFromMutilBattle>(this)) return;
  applicants_ = GuildStore::g_loadMemberInfoFromMuilBattle.players;
  choice_.restart();
  pager_.page = 0;
  updateList();
}

bool CropWarApplyList::signedUp() const {
  return findIf(applicants_, [](const PlayerInfo_T& each) { return isMe(each.name); });
}

void CropWarApplyList::updateList() {
  pager_.per = kPerPage;
  pager_.setCount(applicants_.size());
  pager_.page = choice_.pageAmong(applicants_, kPerPage, pager_.page, &PlayerInfo_T::playerId);
  showPage();
  joinCaption_->setText(gameText(signedUp() ? "dialog.crop.apply.text14" : "dialog.crop.apply.text6"));
  title_->setText(CropWarApplyDialog::ms_crop_name + strf("(%d/%d)", pager_.count, kPlaces));
}

void CropWarApplyList::showPage() {
  names_->removeAllChildren();
  for (int i = pager_.first(); i < pager_.end(); ++i) {
    const int k = i - pager_.first();
    const Vec at{k % kColumns * 175 + 110, 200 - k / kColumns * 55};
    MenuItem* name = button(names_, {"c59", applicants_[i].name, at, i, 18, positionColour(applicants_[i].position)},
                            {this, &CropWarApplyList::menuNameCallback});
    if (name->width() > kWidestName) narrow(name, kWidestName / name->width());
  }
  pages_.text->setText(pager_.text());
  selected_ = -1;
  const auto shown = std::span(applicants_).subspan(pager_.first(), pager_.end() - pager_.first());
  const int row = choice_.among(shown, &PlayerInfo_T::playerId);
  if (row != Choice::kNone && choice_.is(shown[row].playerId)) return mark(pager_.first() + row);
  panel_->updateMemberInfo(nullptr);
  if (row != Choice::kNone) menuNameCallback(names_->childByTag(pager_.first() + row));
}

void CropWarApplyList::mark(int applicant) {
  if (Node* former = names_->childByTag(selected_)) former->removeChildByTag(kMarkTag);
  selected_ = applicant;
  Node* name = names_->childByTag(applicant);
  name->add(spriteOf("c59_2.png"), name->contentSize().centre(), 0, kMarkTag);
}

void CropWarApplyList::menuNameCallback(Object* sender) {
  auto* name = dynamic_cast<Node*>(sender);
  if (!name || name->tag() == selected_ || !battleIsChosen()) return;
  mark(name->tag());
  choice_.set(applicants_.at(selected_).playerId);
  ask<Packet_S2C_LoadSingleMemberFromMutiBattle>(
      this, aboutBattle<Packet_C2S_LoadSingleMemberFromMutilBattle>(applicants_.at(selected_).playerId),
      &CropWarApplyList::waitLoadMemberInfo);
}

void CropWarApplyList::waitLoadMemberInfo(float) {
  if (take<Packet_S2C_LoadSingleMemberFromMutiBattle>(this) && selected_ >= 0)
    panel_->updateMemberInfo(GuildStore::g_cropsMemberInfo);
}

void CropWarApplyList::menuCallback(Object* sender) {
  if (GuildStore::mutiBattleMsgs.empty() || !player::hasGuild()) return;
  switch (tagOf(sender)) {
    case kJoinOrQuit: return joinOrQuit();
    case kRemove: return removeSelected();
    case kLimits: return showOnScene(make<CropApplyLimitDialog>(), kLimitsZ);
    default:
      if (!pager_.turn(PageButtons::stepOf(sender))) return;
      choice_.restart();
      showPage();
  }
}

void CropWarApplyList::joinOrQuit() {
  if (!battleIsChosen()) return;
  if (player::left(Slot::GuildApplication) > 0) return toast("dialog.crop.apply.text35", kToastGreen);
  const auto order = aboutBattle<Packet_C2S_RequestJoinOrQuitMutilBattle>(signedUp() ? kQuit : kJoin);
  const auto send = [this, order] {
    ask<Packet_S2C_HandleJoinOrQuitRes>(this, order, &CropWarApplyList::waitHandleJoinOrQuitRes);
  };
  if (signedUp()) return send();
  askThen<Packet_S2C_HasApplyedMutiBattle>(this, aboutBattle<Packet_C2S_HasJoinedMutiBattle>(), send);
}

void CropWarApplyList::waitHandleJoinOrQuitRes(float) {
  if (!take<Packet_S2C_HandleJoinOrQuitRes>(this)) return;
  const auto& answer = GuildStore::g_handleJoinOrQuitRes;
  const int text = answer.result + (answer.kind == kJoin ? kFirstJoinText : kFirstQuitText);
  toast(gameText("dialog.crop.apply.text" + std::to_string(text)), kToastGreen);
}

bool CropWarApplyList::mayRemove() const { return selected_ >= 0 && !isMe(applicants_.at(selected_).name); }

void CropWarApplyList::removeSelected() {
  aboutBattle<Packet_C2S_RemoveMemberFromMutilBattle>(applicants_[selected_].playerId).send();
}

void CropWarApplyList::listenCropAddMember(float) {
  if (!take<Packet_S2C_AddMemberMutilBattle>(this)) return;
  const auto& added = GuildStore::g_addMemberMutilBattle;
  if (!isShown(added)) return;
  upsert(applicants_, &PlayerInfo_T::playerId, {added.memberId, added.position, added.memberName});
  updateList();
}

void CropWarApplyList::listenCropRemoveMember(float) {
  if (!take<Packet_S2C_DelMemberMutiBattle>(this) || !isShown(GuildStore::g_delMemberMutiBattle)) return;
  eraseEntry(applicants_, findBy(applicants_, &PlayerInfo_T::playerId, GuildStore::g_delMemberMutiBattle.memberId));
  updateList();
}

void CropWarApplyList::listenLeftCdTime(float) {
  const i64 left = player::left(Slot::GuildApplication);
  coolDown_->setText(left > 0 ? strf("%02d:%02d", int(left / 60), int(left % 60)) : "");
  if (!std::exchange(coolDownTold_, left > 0) && left > 0) toast("dialog.crop.apply.text36", kToastYellow);
}

}  // namespace guild
