#include "mail/list_panel.h"

#include "mail/compose_panel.h"
#include "mail/reading_panel.h"
#include "platform/utf8.h"
#include "protocol/requests/mail.h"
#include "state/answers.h"
#include "state/data_utils.h"
#include "ui/flows/one_line.h"

using namespace Protocol;

namespace mail {
namespace {

constexpr int kBoxZ = 60, kFirstTickTag = -10;
enum PageTag { kPageUp = 1, kPageDown = 2 };
enum ActionTag { kDelete = 1, kDeleteAll = 2, kWrite = 3 };

constexpr const char* kKindNames[] = {"dialog.mail.type.player", "dialog.mail.type.sys", "dialog.mail.type.battle",
                                      "dialog.mail.type.sys"};

u64 newestId() { return MailStore::mailIdTypes.empty() ? 0 : MailStore::mailIdTypes.front()->mailId; }

std::string startOf(const std::string& text, size_t characters) { return inOneLine(utf8::substr(text, 0, characters)); }

}  // namespace

CCMailListPanel::CCMailListPanel(int listType, CCMailInfoPanel* info)
    : listType_(listType), newestBefore_(newestId()), info_(info) {
  using Self = CCMailListPanel;
  static constexpr Looks kAction{"c48_1.png", "c48_2.png", "c47_3.png"};
  static constexpr Piece kLayout[] = {
      button("c56", "", {426, 310}, calls<&Self::menuPageCallback>).tagged(kPageUp),
      button("c56", "", {426, 130}, calls<&Self::menuPageCallback>).tagged(kPageDown),
      picture("d360.png", {426, 310}, kCentre, 1),
      picture("d361.png", {426, 130}, kCentre, 1),
      button(kAction, "dialog.mail.delete", {106, 35}, calls<&Self::menuItemCallback>).tagged(kDelete),
      button(kAction, "dialog.mail.alldelete", {226, 35}, calls<&Self::menuItemCallback>).tagged(kDeleteAll),
  };
  const Sprite* back = picture(this, "UI/a/a234.png", {}, kBottomLeft);
  Menu* menu = addMenuTo(this);
  addPieces(this, kLayout, {.menu = menu});
  if (mayWrite()) button(menu, {"c47", "dialog.mail.new", {348, 35}, kWrite}, {this, &Self::menuItemCallback});
  for (int i = 0; i < kRows; ++i) addRow(menu, i);
  emptyLabel_ = label(this, "dialog.mail.text1", back->contentSize().centre(), 20);
  emptyLabel_->setVisible(false);
  pageLabel_ = add(make<BitmapLabel>("", "fonts/arial16.fnt"), {426, 220});

  Answers::clear(Packet_S2C_NewMail::kId);
  Answers::clear(Packet_S2C_DelMailRes::kId);
  Answers::clear(Packet_S2C_MailListIds::kId);
  loadMailInfos();
  schedule(&Self::myListener, 0.5f);
}

void CCMailListPanel::addRow(Menu* menu, int index) {
  const float y = 365 - 67 * index;
  Row& row = rows_[index];
  row.item = button(menu, {"UI/a/a229.png", {}, {226, y}, index}, {this, &CCMailListPanel::menuCallback});
  row.icon = picture(row.item, "d334.png", {28, row.item->height() / 2}, kCentre, 1);
  row.state = label(row.icon, {}, {row.icon->width() / 2, 35}, 16);
  row.title = label(row.item, {}, {55, 48}, 16, kYellow, kLeft);
  row.date = label(row.item, {}, {270, 48}, 16, {255, 102, 0});
  row.preview = label(row.item, {}, {55, 20}, 16, kWhite, kLeft);
  row.marker = picture(row.item, "d604.png", row.item->contentSize().centre(), kCentre, 2);
  row.tick = menu->add(make<TickBox>(false, TapCallback(this, &CCMailListPanel::menuStatusCallback)), {28, y}, 0,
                       kFirstTickTag - index);
  row.item->setVisible(false);
  row.tick->setVisible(false);
}

void CCMailListPanel::openMailTo(const std::string& recipient) {
  if (!reply_) return;
  reply_->open();
  reply_->reply(recipient, "");
}

// ---- The page.

std::vector<u64> CCMailListPanel::idsOfPage() {
  std::vector<u64> ids;
  for (const MailIdTypes* entry : MailStore::mailIdTypes) {
    if (listType_ == kAllMails || entry->mailType == listType_) ids.push_back(entry->mailId);
  }
  pager_.setCount(ids.size());
  return {ids.begin() + pager_.first(), ids.begin() + pager_.end()};
}

void CCMailListPanel::loadMailInfos() {
  // The end of a load does not say which one it ends, so only one is out at a time.
  loadAgain_ = loading_;
  if (loading_) return;
  Packet_C2S_RecvMail request;
  for (u64 id : idsOfPage()) {
    if (!loadedMail(id)) request.mailIds[request.count++] = id;
  }
  if (request.count == 0) return updatePageInfo();
  ask(this, request, &CCMailListPanel::waitRes, {.layer = true, .busy = &loading_});
}

void CCMailListPanel::waitRes(float) {
  if (take<Packet_S2C_MailEnd>(this)) loadAgain_ ? loadMailInfos() : updatePageInfo();
}

void CCMailListPanel::myListener(float) {
  const bool deleted = take<Packet_S2C_DelMailRes>(this);
  if (deleted) CCProgress::closeProgress();
  const bool listed = take<Packet_S2C_MailListIds>(this);
  const bool arrived = take<Packet_S2C_NewMail>(this);
  const auto isSeen = [this](const MailIdTypes* letter) {
    return listType_ == kAllMails || letter->mailType == listType_ || letter->mailId <= newestBefore_;
  };
  if (arrived && std::ranges::all_of(MailStore::mailIdTypes, isSeen)) MailStore::isHasNewMail = false;
  if (arrived || deleted || listed) loadMailInfos();
}

void CCMailListPanel::updatePageInfo() {
  shown_ = idsOfPage();
  std::erase_if(shown_, [](u64 id) { return !loadedMail(id); });
  emptyLabel_->setVisible(pager_.count == 0);
  pageLabel_->setText(pager_.text());

  if (selected_ && !loadedMail(*selected_)) unselect();
  const bool writing = reply_ && reply_->visible();
  // When a letter has gone, none is chosen: a second "delete" would take one that he hasn't looked at.
  if (begins_ && !writing && !shown_.empty()) return select(0);
  showRows();
}

void CCMailListPanel::showRows() {
  for (size_t i = 0; i < kRows; ++i) {
    const MailInfo* letter = i < shown_.size() ? loadedMail(shown_[i]) : nullptr;
    rows_[i].item->setVisible(letter);
    rows_[i].tick->setVisible(letter);
    if (letter) fillRow(rows_[i], *letter);
  }
}

void CCMailListPanel::fillRow(const Row& row, const MailInfo& letter) {
  const bool read = letter.readFlag != 0;
  row.icon->setFrameNamed(read ? "d334.png" : "d333.png");
  row.state->setText(gameText(read ? "dialog.mail.readed" : "dialog.mail.notRead"));
  row.state->setColour(read ? kWhite : kPaleYellow);
  const std::string kind = letter.mailType < std::size(kKindNames) ? gameText(kKindNames[letter.mailType]) : "";
  row.title->setText("[" + kind + "] " + startOf(letter.title, 6));
  row.date->setText(std::to_string(letter.year) + gameText(strf("playerinfo.year.season%d", letter.season)) + " " +
                    CCDataUitls::getTimeHourStr(letter.dayTime));
  row.preview->setText(startOf(letter.content, 16));
  row.marker->setVisible(selected_ == letter.mailId);
  row.tick->setTicked(ticked_.contains(letter.mailId));
}

void CCMailListPanel::menuCallback(Object* row) { select(tagOf(row)); }

void CCMailListPanel::select(int row) {
  MailInfo* letter = loadedMail(shown_.at(row));
  if (!letter) return;
  selected_ = letter->mailId;
  begins_ = false;
  info_->updateInfo(letter->mailId);
  info_->setVisible(true);
  if (reply_) reply_->close();
  if (letter->readFlag == 0) {
    Packet_C2S_ReadMail::of(letter->mailId).send();
    letter->readFlag = 1;
  }
  showRows();
}

void CCMailListPanel::unselect() {
  selected_.reset();
  info_->clearInfos();
}

void CCMailListPanel::menuStatusCallback(Object* tickBox) {
  const u64 id = shown_.at(kFirstTickTag - tagOf(tickBox));
  if (!ticked_.erase(id)) ticked_.insert(id);
}

void CCMailListPanel::menuPageCallback(Object* button) {
  if (pager_.turn(tagOf(button) == kPageUp ? -1 : 1)) {
    unselect();
    ticked_.clear();
    begins_ = true;
  }
  loadMailInfos();
}

// ---- Deleting.

void CCMailListPanel::menuItemCallback(Object* button) {
  pendingAction_ = tagOf(button);
  if (pendingAction_ == kWrite) return openMailTo("");
  if (pendingAction_ == kDelete) {
    doomed_ = tickedOr(selected_);
    if (doomed_.empty()) return;
    if (std::any_of(doomed_.begin(), doomed_.end(), holdsReward)) return toast("dialog.mail.error4");
  }
  question(this, {.text = pendingAction_ == kDelete ? "dialog.mail.text5" : "dialog.mail.text6",
                  .form = Question::Line,
                  .z = kBoxZ,
                  .yes = [this](bool ticked) { onOk(ticked); }});
}

std::vector<u64> CCMailListPanel::tickedOr(std::optional<u64> otherwise) const {
  std::vector<u64> ids;
  std::copy_if(ticked_.begin(), ticked_.end(), std::back_inserter(ids), loadedMail);
  if (ids.empty() && otherwise) ids.push_back(*otherwise);
  return ids;
}

void CCMailListPanel::onOk(bool) {
  if (pendingAction_ == kDelete) return sendDeletions(std::exchange(doomed_, {}));
  MailStore::delMailType = listType_;
  Packet_C2S_DelAllMail::of(listType_).send();
  CCProgress::openProgress();
}

void CCMailListPanel::deleteAfterClaim(u64 claimed) { sendDeletions({claimed}); }

void CCMailListPanel::sendDeletions(const std::vector<u64>& ids) {
  for (u64 id : ids) {
    if (!loadedMail(id) || holdsReward(id)) continue;
    Packet_C2S_DelMail::of(id).send();
    ticked_.erase(id);
    CCProgress::openProgress();
  }
}

}  // namespace mail
