/*
 * Supplies the pieces that both messenger windows build on: rows with avatars, bars, messages
 * through the Java side and the panel with today's invitations. A message is started by
 * sendMessage and then polled with messageWasSent, while web requests are polled through
 * FriendRows::ended. The waiting layer that sendMessage opens is left for the caller to close.
 */
#include "friends/friend_rows.h"

#include "platform/java_tools.h"
#include "ui/kit/figures.h"
#include "ui/kit/list.h"
#include "ui/resources/resource_manager.h"

namespace friends {
namespace {

constexpr float kRowHeight = 70;
constexpr int kInvitesADay = 30;
constexpr char kNoAvatar[] = "avatar.jpg";

// The address is the friend's choice, and its last piece becomes the name of a file.
std::string avatarFile(const std::string& url) {
  // An address that ends in "/me.png" becomes "Image/Kakao/me.png". A last piece that begins with
  // a dot or holds a backslash yields an empty string, and addAvatar then uses the stock picture.
  const auto pieces = TextTools::mySplit(url, '/');
  const bool usable = !pieces.empty() && !pieces.back().starts_with('.') && pieces.back().find('\\') == url.npos;
  return usable ? "Image/Kakao/" + pieces.back() : "";
}

}  // namespace

std::string fieldOf(const Record& record, const char* name) {
  const auto found = record.find(name);
  return found == record.end() ? "" : found->second;
}

void addAvatar(Node* row, const std::map<std::string, Record>& friends, const std::string& userId, float x) {
  // A user who is not among the friends has an empty address, which leads to the stock picture as
  // well.
  const std::string url = friends.contains(userId) ? fieldOf(friends.at(userId), "profile_image_url") : "";
  const std::string file = avatarFile(url);
  Sprite* avatar = CCReourceManager::sharedReourceManager()->spriteWithFileKakao(
      file.empty() ? kNoAvatar : file, {110, 110}, file.empty() ? "" : url, kNoAvatar);
  if (avatar) row->add(avatar, {x, row->height() / 2})->setScale(0.45f);
}

ProgressTimer* addBar(Node* groove, const char* picture, float inset) {
  auto* bar = groove->add(make<ProgressTimer>(spriteOf(picture)), {inset, groove->height() / 2});
  bar->setAnchor(kLeft);
  return bar;
}

void fillBar(ProgressTimer* bar, float percent) { bar->runAction(act::progress(0.2f, bar->percent(), percent)); }

void sendMessage(const char* method, const std::string& userId, const std::string& text) {
  CCProgress::openProgress();
  JavaTools::setInfo(method, userId + "," + text);
}

std::optional<bool> messageWasSent() {
  const std::string outcome = JavaTools::getInfo("getIsSendKakaoMsgSuc");
  return outcome.empty() ? std::nullopt : std::optional(outcome == "true");
}

// The cell function captures the plate and the fill function by value, because rows may be built
// after this call has returned. The plate pointer must therefore outlive the list; the callers
// pass literals.
void FriendRows::addRows(Size view, const char* plate, int count, std::function<void(int, Sprite*)> fill) {
  list(this, {.view = view,
              .grid = {.dy = kRowHeight, .x0 = view.width / 2, .y0 = 1},
              .count = count,
              .cell = [plate, fill](int index) {
                Sprite* row = spriteOf(plate);
                row->setAnchor(kTop);
                fill(index, row);
                return row;
              }});
}

// An empty result means that the request is still running, so the poll is left scheduled.
bool FriendRows::ended(const std::string& result, const TimerId& poll) {
  if (result.empty()) return false;
  unschedule(poll);
  CCProgress::closeProgress();
  return true;
}

InviteProgressPanel::InviteProgressPanel(Vec origin, const Layout& layout) : origin_(origin) {
  picture(this, "UI/a/a486.png", origin, kBottomLeft);
  label(this, layout.title, layout.titleAt, 16, {255, 255, 99});
  label(this, "kakao.dialog.text3", layout.hintAt, 16);
  bar_ = addBar(picture(this, "b11.png", layout.barAt), "b32.png", 6);
  count_ = figureLabel(this, strf("0/%d", kInvitesADay), layout.countAt);
}

void InviteProgressPanel::updateInvitedNum() {
  const int invited = GameUserData::s_invited_count_today;
  count_->setText(strf("%d/%d", invited, kInvitesADay));
  // The clamp keeps the bar within 0 to 100 although the text shows the true count. With 7
  // invitations the integer division gives 700 / 30 = 23; with 45 the bar stops at 100.
  fillBar(bar_, std::clamp(invited, 0, kInvitesADay) * 100 / kInvitesADay);
}

// This may be called from a poll of the very view that it replaces, so such a caller must not
// touch its own members afterwards.
void InviteProgressPanel::showView(Node* view) {
  if (view_) view_->removeFromParent();
  view_ = add(view, origin_ + Vec{0, 88});
  updateInvitedNum();
}

}  // namespace friends
